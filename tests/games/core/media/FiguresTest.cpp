#include "PictureSheet.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "engine/animation/Skeleton.h"

namespace {

struct FigureCase {
  const char* game;
  const char* drawing;
  const char* clip;
  std::string Bundle() const { return std::string(game) == "games_shared" ? game : std::string("game_") + game; }
  std::string Name() const { return std::string(game) + "_" + drawing + clip; }
};
void PrintTo(const FigureCase& figure, std::ostream* out) { *out << figure.Name(); }

class FiguresTest : public WorldTest, public testing::WithParamInterface<FigureCase> {};

}  // namespace

// Each movement finds all the parts that it names, and ends as the drawing stands. To be looked at:
// build/figures/*.png.
TEST_P(FiguresTest, ComeAlive) {
  const Bundle game = LoadContent(GetParam().Bundle());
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
  sheet.Save("build/figures/" + GetParam().Name() + ".png");
  for (const auto& slot : skeleton->slots) {
    EXPECT_NEAR(slot->localScale.x, 1, 0.001) << slot->name;
    EXPECT_NEAR(slot->localScale.y, 1, 0.001) << slot->name;
  }
}

INSTANTIATE_TEST_SUITE_P(
    Games, FiguresTest,
    testing::Values(FigureCase{"ivrkss_5r", "M1", "Kiss"}, FigureCase{"ivrkss_5r", "BN", "Surprise"},
                    FigureCase{"ivrkss_5r", "WD", "Sunshine"}, FigureCase{"ivrkss_5r", "cat", "Waits"},
                    FigureCase{"klvnr_5r", "M1", "Roar"}, FigureCase{"klvnr_5r", "WD", "Burn"},
                    FigureCase{"klvnr_5r", "hatchling", "Waits"}, FigureCase{"trpostrano7", "WD", "Twirl"},
                    FigureCase{"nmbrfrgms", "M1", "Waits"}, FigureCase{"dov_giftbox", "M1", "Waits"},
                    FigureCase{"mrktlss_5r", "sheriff", "Waits"}, FigureCase{"wyndrll_5r", "M1", "Waits"},
                    FigureCase{"nkrlunemfg_5r", "M1", "Waits"}, FigureCase{"znkra_5r", "M1", "Yawn"},
                    FigureCase{"znkra_5r", "M2", "Snore"}, FigureCase{"znkra_5r", "M3", "Peek"},
                    FigureCase{"znkra_5r", "F6", "Alarm"}, FigureCase{"znkra_5r", "WW", "Nod"},
                    FigureCase{"znkra_5r", "porter", "Waits"}, FigureCase{"games_shared", "ferrick", "FerrickShrugs"},
                    FigureCase{"games_shared", "ferrick", "FerrickNods"},
                    FigureCase{"games_shared", "ferrick", "FerrickCheers"}),
    [](const auto& info) { return info.param.Name(); });
