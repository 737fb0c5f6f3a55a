#include "PictureSheet.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "engine/animation/Skeleton.h"

namespace {

struct FigureCase {
  const char* game;
  const char* drawing;
  const char* clip;
};
void PrintTo(const FigureCase& figure, std::ostream* out) { *out << figure.drawing << figure.clip; }

class FiguresTest : public WorldTest, public testing::WithParamInterface<FigureCase> {};

}  // namespace

// Each movement finds all the parts that it names, and ends as the drawing stands. To be looked at:
// build/figures/*.png.
TEST_P(FiguresTest, ComeAlive) {
  const Bundle game = LoadContent(GetParam().game);
  Screen::Set({400, 500});
  stage.AddChild("View").Add<Camera>();
  SceneObject& figure = stage.AddChild(GetParam().drawing, false);
  figure.Load(R"({ "components": [ { "Engine.SpriteRenderer": { "sprite": "." } },
                                   { "Engine.Skeleton": { "still": ".", "animations": [ ")" +
                  std::string(GetParam().clip) + R"(" ] } } ] })",
              &game);
  figure.SetActive(true);
  Frames(1);
  PictureSheet sheet(6);
  sheet.Add();
  const auto skeleton = figure.Get<Skeleton>();
  const auto clip = skeleton->FindAnimation(GetParam().clip);
  ASSERT_TRUE(clip);
  skeleton->SetAnimation(0, clip, false);
  for (int i = 1; i < 12; ++i) {
    Frames(1, clip->length / 11);
    sheet.Add();
  }
  std::filesystem::create_directories("build/figures");
  sheet.Save("build/figures/" + std::string(GetParam().clip) + ".png");
  for (const auto& slot : skeleton->slots) {
    EXPECT_NEAR(slot->localScale.x, 1, 0.001) << slot->name;
    EXPECT_NEAR(slot->localScale.y, 1, 0.001) << slot->name;
  }
}

INSTANTIATE_TEST_SUITE_P(
    Games, FiguresTest,
    testing::Values(FigureCase{"game_ivrkss_5r", "M1", "Kiss"}, FigureCase{"game_ivrkss_5r", "BN", "Surprise"},
                    FigureCase{"game_ivrkss_5r", "WD", "Sunshine"}, FigureCase{"game_ivrkss_5r", "cat", "CatWaits"},
                    FigureCase{"game_klvnr_5r", "M1", "Roar"}, FigureCase{"game_klvnr_5r", "WD", "Burn"},
                    FigureCase{"game_klvnr_5r", "hatchling", "HatchlingWaits"},
                    FigureCase{"game_trpostrano7", "WD", "Twirl"}),
    [](const auto& info) { return info.param.clip; });
