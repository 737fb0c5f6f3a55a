#include <fmt/format.h>

#include "WorldTest.h"
#include "engine/sprites/DrawnPictures.h"
#include "engine/sprites/Figure.h"
#include "platform/Files.h"
#include "practice/server/SvgLetters.h"

class SavedDrawingTest : public WorldTest {};

// robot.svg is the same drawing, as a drawing program has saved it.
TEST_F(SavedDrawingTest, LooksAndMovesAsBefore) {
  DrawnPictures::folder.clear();
  const PictureFile written(
      Practice::WithOutlines(R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="100"
      viewBox="0 0 100 50"><g transform="translate(10 0)"><g id="body" transform-origin="30 40">
        <g transform="scale(1 0.5)"><rect x="20" y="40" width="20" height="40" fill="#C00"/></g>
        <circle cx="30" cy="22" r="4" fill="#FC0"/>
        <text x="30" y="38" font-size="8" text-anchor="middle" fill="#FFF">A&amp;B</text>
        <g id="arm" transform-origin="40 25"><rect x="40" y="20" width="20" height="10" fill="#0C0"/></g>
      </g></g></svg>)svg"));
  const PictureFile saved(Practice::WithOutlines(Platform::ReadFile("tests/practice/pictures/robot.svg")));
  const auto look = [](const PictureFile& file) { return file.Load({400, 200}).pixels; };
  EXPECT_TRUE(look(saved) == look(written));
  EXPECT_EQ(look(saved)[116 * 400 + 160], Pixel(204, 0, 0, 255)) << "beside the letters";
  const auto parts = [](const PictureFile& file) {
    std::string all;
    for (const Figure::Part& part : Figure(file).parts) {
      if (!part.picture) continue;
      const glm::vec2 middle = part.picture->middle, size = part.picture->Size();
      all += fmt::format("{} on {} at {:.0f} {:.0f}, drawn {:.0f} {:.0f} from there, {:.0f} x {:.0f}\n", part.name,
                         part.parent, part.joint.x, part.joint.y, middle.x, middle.y, size.x, size.y);
    }
    return all;
  };
  EXPECT_EQ(parts(saved), parts(written));
  EXPECT_EQ(
      parts(saved),
      "body on -1 at -20 -30, drawn 0 22 from there, 42 x 46\narm on 1 at 0 -0, drawn 20 0 from there, 42 x 22\n");
}

// Words of another color, and lines, are elements within the text.
TEST_F(SavedDrawingTest, HasTheWordsOfATextWhereTheyBelong) {
  DrawnPictures::folder.clear();
  const auto look = [](const std::string& text) {
    return PictureFile(Practice::WithOutlines(R"(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="80">)" +
                                              text + "</svg>"))
        .Load({200, 80})
        .pixels;
  };
  const auto written = look(R"(<text x="100" y="30" font-size="20" text-anchor="middle" fill="#F00">FREE SPIN</text>
      <text x="100" y="60" font-size="20" text-anchor="middle" fill="#F00">TODAY</text>)");
  const auto saved = look(R"(<text style="font-size:20px;text-anchor:middle;fill:#ff0000;font-family:sans-serif">
      <tspan x="100" y="30">FREE <tspan style="fill:#f00">SPIN</tspan></tspan>
      <tspan x="100" y="60">TODAY</tspan>
    </text>)");
  int others = 0;
  for (size_t i = 0; i < written.size(); ++i) others += std::abs(written[i].a - saved[i].a) > 60;
  EXPECT_LE(others, 5) << "but for the space between two letters";
}
