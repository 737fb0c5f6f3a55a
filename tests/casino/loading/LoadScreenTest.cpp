#include <fmt/format.h>

#include "TestCasinoBundles.h"
#include "WorldTest.h"
#include "app/AppTest.h"
#include "casino/loading/LoadScreenController.h"
#include "casino/manager/CasinoManager.h"
#include "engine/screen/Screen.h"
#include "platform/storage/Settings.h"

// The first that a player sees, on screens of every shape.
class LoadScreenTest : public AppTest, public testing::WithParamInterface<glm::vec2> {
 protected:
  void LookAt(const char* state) { Look(fmt::format("loading-{}x{} {}", GetParam().x, GetParam().y, state)); }
  // How far the bar has come, from 0 to 1.
  float Filled() {
    SceneObject* const bar = player->Find("LoadingBar(Clone)");
    return bar ? bar->Child("Fill")->Get<Image>()->fillAmount : -1;
  }
};

INSTANTIATE_TEST_SUITE_P(, LoadScreenTest,
                         testing::Values(glm::vec2(1334, 750), glm::vec2(2048, 1536), glm::vec2(2960, 1440)),
                         [](const auto& test) { return fmt::format("{}x{}", test.param.x, test.param.y); });

TEST_P(LoadScreenTest, ItsBarComesWithTheLoadingAndNeverStandsStill) {
  server.SetSilent(true);
  Start();
  Screen::Set(GetParam());
  player->Watch(0.4f);
  LookAt("connecting");
  EXPECT_TRUE(player->Find("LoadingScreen/Status"));
  EXPECT_FALSE(player->Find("LoadingBar(Clone)")) << "nobody has answered yet";
  server.DropConnections();
  server.SetSilent(false);
  server.DamageNextAnswer("account/login/guest");  // so it takes long
  ASSERT_TRUE(player->WaitFor("LoadingBar(Clone)"));
  player->Watch(0.4f);
  LookAt("loading");
  float before = Filled();
  for (int second = 0; second < 12; ++second) {
    player->Watch(1);
    EXPECT_NE(Filled(), before) << "after " << second << " seconds";
    before = Filled();
  }
  EnterTheLobby();
  TakeLog();  // it says what was lost
}

TEST_P(LoadScreenTest, AsksWhetherToTryAgain) {
  server.FailNextDownload("casino_tophud");
  Start();
  Screen::Set(GetParam());
  ASSERT_TRUE(player->WaitFor("AssetsFailed"));
  player->Watch(1);
  LookAt("failed");
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(0.5f);
  LookAt("again");
  EnterTheLobby();
  EXPECT_NE(TakeLog().find("casino_tophud can't be loaded"), std::string::npos);
}

class LoadScreenInAppTest : public AppTest {};

// What nothing goes on without is tried again by itself.
TEST_F(LoadScreenInAppTest, ThePlayerComesInThoughTheFirstDownloadsFail) {
  using Practice::PracticeServer;
  for (const char* bundle :
       {"manifest", "application_appsettings", "cabinet_core_content", "cabinet_configuration_default"}) {
    for (const auto fail : {&PracticeServer::FailNextDownload, &PracticeServer::DamageNextDownload}) {
      SCOPED_TRACE(bundle);
      remove_all(folder.path / "cache");
      (server.*fail)(bundle);
      Start();
      EnterTheLobby();
      Kill();
    }
  }
  EXPECT_NE(TakeLog().find("bundles/manifest can't be loaded"), std::string::npos);
  server.RefuseNext("application/assetMap");
  Start();
  EnterTheLobby();
  OpenTheGame();
}

// The server had published it damaged, and takes it back.
TEST_F(LoadScreenInAppTest, ABundleThatIsTakenBackIsLoadedAnew) {
  server.DistortNext("application/assetMap", "data.assetMapTimestamp", R"("noon")");
  Start();
  EnterTheLobby();
  EXPECT_EQ(Platform::Settings::GetText("LastAssetMapTimestamp"), "noon");
  for (const char* const takenBack : {R"(["casino_tophud"])", R"(["*"])"}) {
    Quit();
    server.DistortNext("application/assetMap", "data.clearBundles", takenBack);
    server.FailNextDownload("casino_tophud");
    Start();
    ASSERT_TRUE(player->WaitFor("AssetsFailed")) << "the old one is still there";
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Button"));
    EnterTheLobby();
  }
  EXPECT_NE(TakeLog().find("casino_tophud can't be loaded"), std::string::npos);
}

class LoadScreenPartsTest : public WorldTest {};

// Whatever its scene leaves out, the casino opens behind it.
TEST_F(LoadScreenPartsTest, ABareLoadingScreenDoesItsWork) {
  using namespace Vorq::Casino;
  Integration::ICasinoManager::Use<CasinoManager>();
  Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
  auto& screen = stage.AddChild("Screen").Add<LoadScreenController>();
  int hidden = 0;
  screen.LoadScreenHiddenEvent.Add({&screen, [&] { ++hidden; }});
  Frames(2);
  screen.SetState(CasinoLoadingState::LoadingAssets);
  screen.Hide();
  EXPECT_EQ(hidden, 1);
}
