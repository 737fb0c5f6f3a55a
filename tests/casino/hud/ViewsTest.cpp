#include "WorldTest.h"
#include "casino/hub/CasinoModel.h"
#include "casino/views/AnimationEvents.h"
#include "casino/views/GameLocationContextualComponent.h"
#include "casino/views/UrlImageLoader.h"
#include "engine/drawing/Picture.h"
#include "network/TestHttp.h"
#include "platform/Files.h"

namespace Vorq::Casino {
namespace {

class ViewsTest : public WorldTest {
 protected:
  // The names of the objects below the stage that are switched on.
  std::string Shown() {
    std::string names;
    for (const auto& child : stage.Children()) names += child->Active() ? child->name + " " : "";
    return names;
  }
};

}  // namespace

TEST_F(ViewsTest, FetchesThePictureThatWasWantedLast) {
  const TestHttp http;
  stage.Load(R"({ "components": [ { "Vorq.Casino.UrlImageLoader": {
                    "errorImageContainer": "Error", "imageContainer": "Photo", "spinnerContainer": "Spinner", "image": "Photo" } } ],
                  "children": [ { "name": "Error" }, { "name": "Photo", "rect": {}, "components": [ { "Engine.Image": {} } ] }, { "name": "Spinner" } ] })");
  auto& loader = *stage.Get<UrlImageLoader>();
  loader.SetImage("https://pictures/ada");
  loader.SetImage("https://pictures/grace");
  ASSERT_EQ(TestHttp::sent.size(), 1u);
  EXPECT_EQ(TestHttp::sent[0]->url, "https://pictures/grace");
  EXPECT_EQ(Shown(), "Spinner ");
  const std::string file = testing::TempDir() + "grace.png";
  const auto answer = [&](glm::ivec2 size) {
    Picture(size).Save(file);
    TestHttp::sent[0]->Answer(Platform::ReadFile(file));
    Frames(2);
  };
  answer({4096, 2048});
  EXPECT_EQ(Shown(), "Error ") << "the game would stand still for it";
  EXPECT_NE(TakeCaught(), "");
  loader.SetImage("https://pictures/grace");
  answer({8, 6});
  EXPECT_EQ(Shown(), "Photo ");
  EXPECT_EQ(stage.Child("Photo")->Get<Image>()->sprite->Size(), glm::vec2(8, 6));

  stage.SetActive(false);
  loader.SetImage("https://pictures/alan");
  EXPECT_TRUE(TestHttp::sent.empty()) << "nobody sees it";
  stage.SetActive(true);
  ASSERT_EQ(TestHttp::sent.size(), 1u);
  TestHttp::sent[0]->Fail("no line");
  Frames(2);
  EXPECT_EQ(Shown(), "Error ");
}

TEST_F(ViewsTest, ShowsWhatFitsThePartOfTheGame) {
  stage.Load(R"({ "components": [ { "Vorq.Casino.GameLocationContextualComponent": {
                    "gameLocationStrings": ["Base", "PickBonus"], "gameLocationAssets": ["Reels", "Chests"] } } ],
                  "children": [ { "name": "Reels" }, { "name": "Chests" } ] })");
  auto& views = *stage.Get<GameLocationContextualComponent>();
  views.ConfigureForGameLocation(Integration::GameLocation::FreeGames);
  EXPECT_EQ(Shown(), "Reels Chests ");
  views.ConfigureForGameLocation(Integration::GameLocation::PickBonus);
  EXPECT_EQ(Shown(), "Chests ");
}

TEST_F(ViewsTest, HoldsBackPopupsOnlyWhileItPlays) {
  ICasinoModel::Use<CasinoModel>();
  auto& celebration = stage.Add<SimpleAnimatedComponent>();
  auto& another = stage.Add<SimpleAnimatedComponent>();
  const auto waits = [] { return ICasinoModel::Instance()->WaitOnAnimation(); };
  celebration.AnimationStart();
  celebration.AnimationStart();  // from its beginning once more
  another.AnimationStart();
  celebration.AnimationComplete();
  EXPECT_TRUE(waits()) << "for the other one";
  another.AnimationComplete();
  EXPECT_FALSE(waits());
  celebration.AnimationStart();
  stage.SetActive(false);
  EXPECT_FALSE(waits());
}

}  // namespace Vorq::Casino
