#include <fmt/format.h>

#include "FromJson.h"
#include "app/AppTest.h"
#include "base/TakeValue.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/players/Account.h"
#include "casino/events/LaunchPopupEvent.h"
#include "casino/features/tournaments/TournamentPanelController.h"
#include "integration/INetworkManager.h"
#include "platform/MainThread.h"
#include "platform/net/HttpRequest.h"

using Platform::HttpRequest;

namespace {

// What is asked of such an address gets nowhere until the line is better.
std::string slowAddress;
std::unique_ptr<HttpRequest> (*makeRequest)(const std::string& url) = nullptr;

class SlowRequest final : public HttpRequest {
 public:
  explicit SlowRequest(const std::string& url) : url(url), request(makeRequest(url)) {}
  void Send() override {
    response = {};
    isSent = false;
    poller.emplace([this] { Poll(); });
  }
  void Abort() override {
    request->Abort();
    poller.reset();
    response.isDone = response.isNetworkError = true;
  }

 private:
  void Poll() {
    if (!slowAddress.empty() && url.find(slowAddress) != url.npos) return;
    if (!std::exchange(isSent, true)) {
      request->headers = headers;
      request->post = post;
      request->bundle = bundle;
      request->Send();
    }
    response = request->Response();
    if (response.isDone) poller.reset();
  }

  const std::string url;
  const std::unique_ptr<HttpRequest> request;
  std::optional<Platform::Poller> poller;
  bool isSent = false;
};

struct TestTournaments : Vorq::Casino::TournamentPanelController {
  void PausePositionNotificationAnimation(bool pause) override { isPaused = pause; }
  static inline bool isPaused = false;
};

class SlowLineTest : public AppTest {
 protected:
  SlowLineTest() {
    if (!makeRequest) makeRequest = HttpRequest::Make;
    HttpRequest::Make = [](const std::string& url) -> std::unique_ptr<HttpRequest> {
      return std::make_unique<SlowRequest>(url);
    };
  }
  void SignIn(const std::string& outcome) {
    server.DealAlways(outcome);
    Start();
    EnterTheLobby();
    CloseAllPopups();
  }
  static void Hear(const char* command, const char* data) {
    const auto line = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    line->ServerMessageEvent(FromJson(
        fmt::format(R"({{"command": "{0}", "type": "EVENT", "requestId": "{0}", "data": {1}}})", command, data)));
  }
};

}  // namespace

// The lobby waits for them a moment, and not for minutes. Then they don't come between the player and a game.
TEST_F(SlowLineTest, NewsWhosePicturesTakeLongComeOnTheNextWayHome) {
  slowAddress = "casino_bingo";
  Start();
  EnterTheLobby();
  server.Give("PlayerLevel", 5);  // now there is bingo
  const auto opensGifts = [&] {
    player->Tap("Close");  // other news
    player->Tap("Footer_Gifting(Clone)");
    return player->WaitFor("Popup_Gifting(Clone)", 1);
  };
  ASSERT_TRUE(player->WaitUntil(opensGifts, 60));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  slowAddress.clear();
  EXPECT_FALSE(player->WaitFor("Popup_Onboarding_TazzleBingo(Clone)", 5));
  OpenTheGame();
  GoHome();
  EXPECT_TRUE(player->WaitFor("Popup_Onboarding_TazzleBingo(Clone)", 1));
}

// He can't go on without an answer for ever, nor does he want to be led away later.
TEST_F(SlowLineTest, NewTermsAndALinkToAGameDoNotWaitForThat) {
  slowAddress = "casino_onboarding_privacypopup";
  SignIn("loss");
  Hear(ServerCommands::TriggerPrivacyPopup, R"({"id": "terms"})");
  player->Watch(12);
  slowAddress.clear();
  ASSERT_TRUE(player->WaitFor("Popup_Privacy(Clone)", 5));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  slowAddress = "casino_games_prltde_5r_unlocked";
  Hear(ServerCommands::DeeplinkIntoLocation, R"({"action": "LaunchGame", "machineId": "PrlTde_5R"})");
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }, 30));
}

// The game as well, and for all of them together.
TEST_F(SlowLineTest, NobodyWaitsLongerWhenThereIsMoreNews) {
  slowAddress = "casino_onboarding_facebook";
  SignIn("loss");
  OpenTheGame();
  for (const char* bundle : {"casino_onboarding_facebooklikeus", "casino_onboarding_facebooklogin"}) {
    Vorq::Casino::ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
        MakeCounted<Vorq::Casino::LaunchPopupEvent>(bundle, Integration::AssetData{bundle, "Popup"}), true);
  }
  player->Watch(12);
  const std::int64_t coins = server.Coins();
  Spin("loss");
  EXPECT_EQ(server.Coins(), coins - 200);
}

// It goes by itself, and lies behind the notice that something is loaded.
TEST_F(SlowLineTest, TheNoticeOfATournamentWaitsForPicturesToo) {
  slowAddress = "casino_onboarding_facebook";
  world.emplace();
  app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = server.Url()});
  Vorq::Casino::ITournamentPanelController::Use<TestTournaments>();
  player.emplace(*world);
  app->Start();
  EnterTheLobby();
  CloseAllPopups();
  EXPECT_FALSE(TestTournaments::isPaused);
  Vorq::Casino::ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<Vorq::Casino::LaunchPopupEvent>("news",
                                                  Integration::AssetData{"casino_onboarding_facebooklikeus", "Popup"}),
      true);
  player->Watch(1);
  EXPECT_TRUE(TestTournaments::isPaused);
  player->Watch(12);
  EXPECT_FALSE(TestTournaments::isPaused) << "the player has gone on";
}

// The top bar counts them when he hears of them, not while he waits.
TEST_F(SlowLineTest, CoinsComeWithTheNewsOfThem) {
  slowAddress = "casino_onboarding_integratedrewardsads";
  SignIn("loss");
  const auto shown = [&] { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")); };
  const std::int64_t coins = server.Coins();
  server.AdWatched("PeriodicBonus");
  player->Watch(15);
  ASSERT_TRUE(player->Tap("Footer_Gifting(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_Gifting(Clone)")) << "he has gone on";
  EXPECT_EQ(shown(), coins);
  slowAddress.clear();
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)"));
  EXPECT_EQ(shown(), coins);
}

// They came between a spin and the bonus that it has won, and have to wait until that is over.
TEST_F(SlowLineTest, NothingCoversABonusWhosePlayerHasToPick) {
  slowAddress = "casino_onboarding_integratedrewardsads";
  SignIn("loss");
  OpenTheGame();
  server.DealNext({"pick"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto state = Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  ASSERT_TRUE(player->WaitUntil([&] { return !state->SpinActive(); }));
  server.AdWatched("PeriodicBonus");
  ASSERT_TRUE(player->WaitUntil([&] { return state->GameSuppressingPopups(); }));
  slowAddress.clear();
  const auto isHome = [&] {
    if (player->Find("Popup_IntegratedRewardsAds_Reward(Clone)")) player->Tap("Close");
    return Practice::ComeHome(*player, 0);
  };
  EXPECT_TRUE(player->WaitUntil(isHome, 60, 0.25f));
}

// The server may not tell the time again for long.
TEST_F(SlowLineTest, TheClockGoesOnWhileNewsWaitsForItsPictures) {
  SignIn("loss");
  slowAddress = "game_klvnr_5r";
  server.SetSilent(true);
  const auto clock = [] { return Vorq::Casino::ICasinoModel::Instance()->ServerTime(); };
  const std::int64_t start = clock();
  const auto line = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  line->ServerMessageEvent(
      FromJson(R"({"command": "PreloadAssets", "data": {"assetIds": ["game_klvnr_5r"], "immediateLoad": false}})"));
  line->ServerMessageEvent(FromJson(fmt::format(R"({{"command": "News", "data": {{"serverTime": {}}}}})", start)));
  player->Watch(5);
  slowAddress.clear();
  player->Watch(2);
  EXPECT_GE(clock(), start + 6000);
}

// Where its pictures take long, another one does.
TEST_F(SlowLineTest, ThePresentsOfAFullBingoCardAreNotKeptWaiting) {
  SignIn("bingo bonus");
  ASSERT_TRUE(player->Tap("Footer_Bingo(Clone)"));
  ASSERT_TRUE(player->WaitFor("Play"));
  player->Watch(1.5f);
  slowAddress = "casino_onboarding_casinohost";
  server.DistortNext(ServerCommands::BingoCardBonusUpdate, "data.assetId", "\"casino_onboarding_casinohost/Presents\"");
  server.DealNext({"hit"});
  ASSERT_TRUE(player->Tap("Play"));
  EXPECT_TRUE(player->WaitFor("Balloons_Theme(Clone)", 25));
}
