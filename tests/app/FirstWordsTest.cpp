#include "AppTest.h"
#include "platform/Files.h"
#include "platform/device/Device.h"
#include "practice/server/Json.h"

using Practice::Json;

// The app at a server that says something unusual to everybody who comes.
class FirstWordsTest : public AppTest {
 protected:
  FirstWordsTest() {
    const auto here = std::filesystem::current_path() / "practice";
    std::filesystem::create_directories(practice / "server");
    std::filesystem::create_directory_symlink(here / "content", practice / "content");
    std::filesystem::copy(here / "server/data", practice / "server/data", std::filesystem::copy_options::recursive);
  }

  // One of its tables reads differently.
  void Change(const std::string& table, const std::function<void(Json& table)>& change) {
    const auto file = practice / "server/data" / table;
    Json changed = Json::Read(file);
    change(changed);
    Platform::WriteFile(file, changed.Write());
  }
  void StartThere() {
    strange.emplace(practice);
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = strange->Url()});
    player.emplace(*world);
    app->Start();
  }

  const std::filesystem::path practice = folder.path / "practice";
  std::optional<Practice::PracticeServer> strange;
};

TEST_F(FirstWordsTest, DamagedValuesKeepNobodyOut) {
  Change("casino.json", [](Json& casino) {
    casino["greeting"]["SplashScreenEvent"] = {{"serverVersion", Json::List()}, {"assetId", Json::Object()}};
    casino["login"]["serverVersion"] = Json::Object();
    casino["login"]["preloadIds"] = 7;
  });
  Change("carousel.json", [](Json& carousel) {
    carousel["rooms"][0]["slots"][1]["assetId"] = Json::Object();
    carousel["rooms"][0]["slots"].Add(7);
    carousel["rooms"][1]["type"] = Json::List();
  });
  StartThere();
  EnterTheLobby();
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Player()->CoinBalance(), strange->Coins());
  EXPECT_NE(TakeLog(), "");
}

TEST_F(FirstWordsTest, WhoeverMustUpdateTheAppIsLedToTheNewOne) {
  for (const std::string address : {"https://www.quenbury.example/update", ""}) {
    Change("casino.json", [&](Json& casino) {
      casino["greeting"] = {{"TriggerUserMessagePopup",
                             {{"terminate", true},
                              {"message", "There is a new version with more games."},
                              {"cta", "GET IT"},
                              {"actionUrl", address}}}};
    });
    StartThere();
    ASSERT_TRUE(player->WaitFor("UserMessage"));
    player->Watch(1);
    Look("loading-must update");
    ASSERT_TRUE(player->Tap("Button"));
    const std::string& opened = Platform::Device::requests.link;
    EXPECT_TRUE(address.empty() ? opened.starts_with("market://") : opened == address) << opened;
    player->Watch(1);
    EXPECT_TRUE(player->Find("UserMessage")) << "there is nothing else to do here";
    Kill();
    strange.reset();
  }
}
