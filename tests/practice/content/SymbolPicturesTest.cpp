#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/sprites/PictureFile.h"
#include "engine/sprites/SvgText.h"
#include "platform/Files.h"
#include "practice/server/SvgLetters.h"

namespace {

constexpr std::string_view meant = "<!-- Meant to go beyond its page: ";

// How many pixels a drawing goes beyond its page, where it would be cut off in a straight line.
int Beyond(const std::string& drawing) {
  constexpr int margin = 20;
  const glm::ivec2 size = glm::round(Engine::PictureFile(drawing).Size());
  const size_t end = drawing.find('>', drawing.find("<svg"));
  std::string_view box = Engine::Attribute(std::string_view(drawing).substr(0, end), " viewBox=\"");
  glm::vec2 corner(0), page(size);
  if (!box.empty()) {
    for (float* number : {&corner.x, &corner.y, &page.x, &page.y}) *number = Engine::NumberAt(box);
  }
  const glm::vec2 around = page / glm::vec2(size) * static_cast<float>(margin);
  std::string larger = drawing;
  if (const size_t former = drawing.find(" viewBox="); former < end) larger.insert(former + 1, "former-");
  larger.insert(larger.find('>', larger.find("<svg")),
                fmt::format(R"( viewBox="{} {} {} {}" preserveAspectRatio="none")", corner.x - around.x,
                            corner.y - around.y, page.x + 2 * around.x, page.y + 2 * around.y));
  const auto drawn = Engine::PictureFile(larger).Load(size + 2 * margin);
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
