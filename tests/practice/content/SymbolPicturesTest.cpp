#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/sprites/Svg.h"
#include "platform/Files.h"
#include "practice/server/SvgLetters.h"

namespace {

constexpr std::string_view meant = "<!-- Meant to go beyond its page: ";

// How many pixels a drawing goes beyond its page, where it would be cut off in a straight line.
int Beyond(const std::string& drawing) {
  constexpr int margin = 20;
  const Engine::SvgTree tree(drawing);
  tree.Root().Set({{"overflow", "visible"}});
  const glm::ivec2 size = glm::round(Engine::PictureFile(drawing).Size()), larger = size + 2 * margin;
  constexpr const char* page =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="-{2} -{2} {0} {1}">{3}</svg>)";
  const auto drawn = Engine::PictureFile(fmt::format(page, larger.x, larger.y, margin, tree.Text())).Load(larger);
  int beyond = 0;
  for (int y = 0; y < drawn.size.y; ++y) {
    for (int x = 0; x < drawn.size.x; ++x) {
      const bool isSeen = drawn.pixels[static_cast<size_t>(y * drawn.size.x + x)].a > 128;  // more than a shadow
      const int across = std::max(margin - x, x + 1 - margin - size.x),
                down = std::max(margin - y, y + 1 - margin - size.y);
      if (isSeen) beyond = std::max({beyond, across, down});
    }
  }
  return beyond;
}

void CollectIds(const Engine::SvgNode& element, std::vector<std::string>& ids) {
  if (const std::string id = element.All()["id"]; !id.empty()) ids.push_back(id);
  for (const Engine::SvgNode& each : element.Children()) CollectIds(each, ids);
}

}  // namespace

TEST(SymbolPicturesTest, FitTheirPages) {
  constexpr int unseen = 2;  // half of an outline
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("practice/content/games")) {
    if (file.path().extension() != ".svg" || file.path().parent_path().filename() != "symbols") continue;
    ++count;
    const std::string drawing = Platform::ReadFile(file.path());
    if (drawing.find(meant) != drawing.npos) continue;
    EXPECT_LE(Beyond(Practice::WithOutlines(drawing)), unseen)
        << file.path() << " is cut off. Let its viewBox hold all of it, or write " << meant << "why. -->";
  }
  EXPECT_GT(count, 0);
}

// A drawing program renames the second one, and then no clip finds it.
TEST(SymbolPicturesTest, GiveEachNameOnce) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("practice/content")) {
    if (file.path().extension() != ".svg") continue;
    std::vector<std::string> ids;
    CollectIds(Engine::SvgTree(Platform::ReadFile(file.path())).Root(), ids);
    std::ranges::sort(ids);
    const auto twice = std::ranges::adjacent_find(ids);
    EXPECT_EQ(twice, ids.end()) << file.path() << " has several " << *twice;
  }
}
