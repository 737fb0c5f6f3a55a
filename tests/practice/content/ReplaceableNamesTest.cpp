#include <filesystem>
#include <set>

#include "TestContent.h"
#include "WorldTest.h"
#include "platform/Files.h"

namespace {

using Names = std::set<std::string, std::less<>>;

class ReplaceableNamesTest : public WorldTest {
 protected:
  static constexpr char shared[] = "practice/content/games_shared", games[] = "practice/content/games";

  ReplaceableNamesTest() { Platform::Log::prints = false; }  // most templates lack what only a game brings along

  static Names ListedNames() {
    Names names;
    SceneLoader().Read(Platform::ReadFile(std::string(shared) + "/Replaceable.json"), [&](const ContentValue& list) {
      for (size_t kind = 0; kind < list.Size(); ++kind) {
        for (size_t i = 0; i < list[kind].Size(); ++i) {
          std::string name;
          if (list[kind][i].Read(name)) names.insert(name);
        }
      }
    });
    return names;
  }

  static Names FileNames(const char* folder) {
    Names names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string name = file.path().filename();
      if (file.is_regular_file()) names.insert(name.substr(0, name.find('.')));
    }
    return names;
  }

  // Which of the names a template looks up in the game. There every name has a file, which is of no use and says so.
  Names AskedBy(const std::string& name, const Names& all) {
    std::map<std::string, std::string> texts;
    Bundle::Files files;
    for (const std::string& each : all) {
      files[each + ".svg"] = "";
      files[each + ".prefab.json"] = texts[each] =
          R"({ "template": "games_shared/)" + each + R"(", "asked for )" + each + R"(": 0 })";
    }
    const Bundle game("game", files);
    stage.AddChild("Anything", false).Load(R"({ "template": "games_shared/)" + name + R"(" })", &game, "scene");
    const std::string log = TakeLog();
    Names asked;
    for (const std::string& each : all) {
      const bool isAsked = log.find("game/" + each + ".svg cannot be read") != log.npos ||
                           log.find("cannot take its asked for " + each + "\n") != log.npos;
      if (isAsked) asked.insert(each);
    }
    return asked;
  }
};

}  // namespace

// Whoever lets a shared template ask for "Flame" changes each game that has a flame of its own, and nothing is logged.
TEST_F(ReplaceableNamesTest, AreAllThatSharedTemplatesLookUpInTheGame) {
  const Bundle sharedBundle = LoadContent("games_shared");
  const Names listed = ListedNames(), ofGames = FileNames(games);
  Names all = FileNames(shared), askedByAny;
  all.insert(ofGames.begin(), ofGames.end());
  for (const auto& file : std::filesystem::recursive_directory_iterator(shared)) {
    const std::string name = file.path().filename(), ending = ".prefab.json";
    if (!name.ends_with(ending)) continue;
    for (const std::string& asked : AskedBy(name.substr(0, name.size() - ending.size()), all)) {
      askedByAny.insert(asked);
      EXPECT_TRUE(listed.contains(asked))
          << name << " takes \"" << asked << "\" from the game when that has one. Write \"games_shared/" << asked
          << "\" there, or put the name on the list in Replaceable.json if that is meant.";
    }
  }
  for (const std::string& name : listed) {
    EXPECT_TRUE(askedByAny.contains(name)) << "No shared template asks for \"" << name << "\", which is on the list.";
  }
}
