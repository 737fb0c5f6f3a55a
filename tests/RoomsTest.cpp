#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

namespace {

using Rooms = std::map<std::string, std::set<std::string>>;  // each with those that it includes

Rooms RoomsOf(const std::string& floor) {
  Rooms rooms;
  for (const auto& file : std::filesystem::recursive_directory_iterator("src/" + floor)) {
    const std::string path = file.path().string().substr(5 + floor.size());
    if (!file.is_regular_file() || path.find('/') == path.npos) continue;
    auto& included = rooms[path.substr(0, path.find('/'))];
    std::ifstream lines(file.path());
    const std::string start = "#include \"" + floor + "/";
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with(start))
        included.insert(line.substr(start.size(), line.find('/', start.size()) - start.size()));
    }
  }
  for (auto& [room, included] : rooms) included.erase(room);
  return rooms;
}

// The rooms that include each other in a circle, and those that stand on them: what is left when the lowest rooms are
// taken away again and again.
std::string Circles(Rooms rooms) {
  for (size_t before = 0; before != rooms.size();) {
    before = rooms.size();
    std::erase_if(rooms, [&](const auto& room) {
      return std::ranges::none_of(room.second, [&](const std::string& other) { return rooms.contains(other); });
    });
  }
  std::string names;
  for (const auto& [room, included] : rooms) names += room + " ";
  return names;
}

}  // namespace

// Whoever opens a room has to know only those below it.
TEST(RoomsTest, StandOneAboveTheOther) {
  EXPECT_EQ(Circles({{"hub", {"popups"}}, {"popups", {"model"}}, {"model", {}}}), "");
  EXPECT_EQ(Circles({{"hub", {"popups"}}, {"popups", {"model"}}, {"model", {"popups"}}}), "hub model popups ");
  for (const char* floor : {"casino", "games/core"}) EXPECT_EQ(Circles(RoomsOf(floor)), "") << floor;
}

// Who adds a command waits for his own feature to compile, and not for all that see a header of others.
TEST(RoomsTest, NameCommandsWhereTheyAreSpoken) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    const std::string path = file.path().string();
    const bool isSpeaker = path.starts_with("src/casino/features/") || path.starts_with("src/network/requests/");
    if (file.path().extension() != ".h" || isSpeaker || path.starts_with("src/base/commands/")) continue;
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) {
      EXPECT_FALSE(line.starts_with("#include \"base/commands/")) << path << ": include it in the .cpp";
    }
  }
}
