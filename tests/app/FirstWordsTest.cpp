#include "AppTest.h"
#include "platform/Files.h"
#include "platform/device/Device.h"
#include "platform/net/HttpRequest.h"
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
    casino["login"]["player"]["name"] = "half a letter: \xC3";
  });
  Change("play/carousel.json", [](Json& carousel) {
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
  EXPECT_NE(TakeCaught(), "");
}

// Half of it arrives, which is nothing. The line stands, so nobody says it again unasked.
TEST_F(FirstWordsTest, ALostWordKeepsNobodyOut) {
  for (const char* word : {"account/login/guest", "SplashScreenEvent", "application/assetMap"}) {
    SCOPED_TRACE(word);
    StartThere();
    strange->DamageNextAnswer(word);
    player.emplace(*world, 0.1f);
    const auto isInside = [&] { return player->Find("TopHud(Clone)") && !player->Find("LoadingScreen"); };
    EXPECT_TRUE(player->WaitUntil(isInside, 60));
    EXPECT_NE(TakeLog(), "");
    Quit();
    strange.reset();  // the app may just have dialed it once more
  }
}

// What the lobby shows comes twice. When one of both is wrong, there is still something to play.
TEST_F(FirstWordsTest, TheLobbyIsNeverEmpty) {
  const struct {
    const char *message, *path, *value;
  } cases[] = {{"account/login/guest", "data.carouselData.rooms", "[]"},
               {"CarouselUpdate", "data.rooms", "[null]"},
               {"CarouselUpdate", "data", "{}"},
               {"account/login/auto", "data", "null"},
               {"account/login/auto", "data.appToken", "{}"},
               {"account/login/auto", "data.appToken", "\"\""}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.message) + " " + c.path);
    server.DistortNext(c.message, c.path, c.value);
    Start();
    player.emplace(*world, 0.1f);
    EXPECT_TRUE(player->WaitFor("Carousel_Game_IvrKss_5R(Clone)", 60));
    OpenTheGame();
    TakeLog();  // it may say what was wrong
    Quit();
  }
}

// Holidays are seen from the first moment on.
TEST_F(FirstWordsTest, TheLoadingScreenWearsWhatTheServerHasChosen) {
  Change("casino.json", [](Json& casino) {
    casino["greeting"]["SplashScreenEvent"] = {{"assetId", "casino_shared_prefabs/Loader_LoadingSpinner"}};
  });
  StartThere();
  EXPECT_TRUE(player->WaitFor("LoadingScreen/Root/Skin/Loader_LoadingSpinner(Clone)"));
  EnterTheLobby();
}

TEST_F(FirstWordsTest, WhoeverMustUpdateTheAppIsLedToTheNewOne) {
  const std::pair<std::string, const char*> cases[] = {{"https://www.quenbury.example/update", "AppUpgrade"},
                                                       {"", "Popup_Message"}};
  for (const auto& [address, popup] : cases) {
    Change("casino.json", [&](Json& casino) {
      casino["greeting"] = {{"TriggerUserMessagePopup",
                             {{"terminate", true},
                              {"message", "There is a new version with more games."},
                              {"cta", "GET IT"},
                              {"assetId", std::string("application/") + popup},
                              {"actionUrl", address}}}};
    });
    StartThere();
    ASSERT_TRUE(player->WaitFor(popup));
    player->Watch(1);
    Look("loading-must update " + std::string(popup));
    ASSERT_TRUE(player->Tap("Button"));
    const std::string& opened = Platform::Device::requests.link;
    EXPECT_TRUE(address.empty() ? opened.starts_with("market://") : opened == address) << opened;
    player->Watch(1);
    EXPECT_TRUE(player->Find(popup)) << "there is nothing else to do here";
    Kill();
    strange.reset();
  }
}

// The server hears of it without the connection that this version does not get.
class SentForm final : public Platform::HttpRequest {
 public:
  explicit SentForm(const std::string& url) : url(url) {}
  void Send() override {
    sent += url.substr(url.rfind('/')) + "?" + post->bytes + " ";
    response.isDone = true;
  }
  void Abort() override {}

  static inline std::string sent;

 private:
  const std::string url;
};

TEST_F(FirstWordsTest, WhoeverUpdatesTheAppChoosesAPresent) {
  Change("casino.json", [&](Json& casino) {
    const Json::List presents = {{{"rewardType", "Coins"}, {"amount", 50000}},
                                 {{"rewardType", "Diamonds"}, {"amount", 20}},
                                 {{"rewardType", "PetFood"}, {"amount", 5}}};
    casino["greeting"] = {{"TriggerUserMessagePopup",
                           {{"terminate", true},
                            {"message", "Get the new version, and choose a present!"},
                            {"cta", "GET IT"},
                            {"playerRewardData", {{"actionType", "ForcedUpgrade"}, {"rewards", Json(presents)}}}}}};
  });
  StartThere();
  ASSERT_TRUE(player->WaitFor("AppUpgrade"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("PetFood"));
  player->Watch(0.5f);
  Look("loading-choose a present");
  Platform::HttpRequest::Make = [](const std::string& url) -> std::unique_ptr<Platform::HttpRequest> {
    return std::make_unique<SentForm>(url);
  };
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_EQ(SentForm::sent, "/set?accountId=&prizeType=PetFood ");
  EXPECT_TRUE(Platform::Device::requests.link.starts_with("market://"));
}

// The app where a bundle has been published with nothing of use in it.
class DamagedBundleTest : public FirstWordsTest, public testing::WithParamInterface<const char*> {
 protected:
  DamagedBundleTest() {
    const auto content = std::filesystem::current_path() / "practice/content", damaged = practice / "content";
    std::filesystem::remove(damaged);
    std::filesystem::create_directories(damaged);
    for (const auto& each : std::filesystem::directory_iterator(content)) {
      const auto name = each.path().filename();
      if (name != GetParam()) std::filesystem::create_symlink(each.path(), damaged / name);
    }
    std::filesystem::copy(content / GetParam(), damaged / GetParam());
    for (const auto& each : std::filesystem::directory_iterator(damaged / GetParam())) {
      const std::string name = each.path().filename();
      if (name.ends_with(".prefab.json") || name.ends_with(".data.json")) Platform::WriteFile(each.path(), "{}");
    }
    StartThere();
  }
  ~DamagedBundleTest() override { TakeLog(), TakeCaught(); }  // it says what is missing
};

// Who cannot play hears of it, and what to do.
class WithoutLobbyOrGames : public DamagedBundleTest {};
TEST_P(WithoutLobbyOrGames, ThePlayerIsToldToStartAgain) {
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_AssetLoad(Clone)"));
  player->Watch(1);
  Look(std::string("without ") + GetParam());
  ASSERT_TRUE(player->Tap("Accept"));
  EXPECT_TRUE(Platform::Device::requests.quit);
}
INSTANTIATE_TEST_SUITE_P(Bundle, WithoutLobbyOrGames, testing::Values("casino_carousel", "application_appsettings"));

class WithoutButtonsOrTopBar : public DamagedBundleTest {};
TEST_P(WithoutButtonsOrTopBar, GamesAreOpenedAndLeft) {
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Footer(Clone)") && !player->Find("LoadingScreen"); }));
  OpenTheGame();
  Look(std::string("game without ") + GetParam());
  if (GetParam() != std::string("casino_tophud")) {
    ASSERT_TRUE(player->Tap("Home"));
  } else {
    player->GoBack();
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Accept"));
  }
  EXPECT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); }));
}
INSTANTIATE_TEST_SUITE_P(Bundle, WithoutButtonsOrTopBar, testing::Values("casino_shared_prefabs", "casino_tophud"));
