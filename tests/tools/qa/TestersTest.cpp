/*
 * Plays a tester who uses the debug panel in the running app, against the test server. The fixture
 * starts the app with the panel and enters the lobby; the tests then press buttons by the text on
 * them, or start GameTestingManager directly. An automatic run goes from its start through
 * AwaitTheReports to Reports, where the outcome for the games is read. Manager, log and server are
 * shared by the steps of a test, so a run has to be over before its reports are counted or the
 * balance is compared.
 */
#include "FromJson.h"
#include "GameNames.h"
#include "app/AppTest.h"
#include "integration/INetworkManager.h"
#include "network/WebSocketServerProxy.h"
#include "platform/device/Device.h"
#include "tools/qa/testing/GameTestingManager.h"

// Somebody who builds a game, with the testers' panel on his screen.
class TestersTest : public AppTest {
 protected:
  TestersTest() {
    // Has to be set before Start, so that the app finds it when it comes up.
    hasDebugPanel = true;
    Start();
    Vorq::Network::WebSocketServerProxy::isLogged = false;  // nobody reads it here
    player.emplace(*world, 0.05f);
    EnterTheLobby();
  }

  // What it says on a button, or beside a box that can be ticked.
  SceneObject* Saying(const std::string& text) {
    for (const auto* label : player->FindAll<Label>()) {
      if (label->text == text) return label->Owner().Parent();
    }
    return nullptr;
  }
  static Ref<Games::Shared::UnitTesting::GameTestingManager> Manager() {
    return Games::Shared::UnitTesting::GameTestingManager::Instance();
  }
  // Also content when no testing has begun, so call it only after something has started a run.
  void AwaitTheReports() {
    EXPECT_TRUE(player->WaitUntil([] { return !Manager()->TestingRunning(); }, 20'000, 1));
  }
  // A failed ASSERT leaves only this helper; the test that called it goes on with its next line.
  void Press(const std::string& text) {
    SceneObject* const object = Saying(text);
    ASSERT_TRUE(object) << text;
    ASSERT_TRUE(player->Tap(*object)) << text;
  }
};

using Games::Shared::UnitTesting::GameTestingManager;
using Games::Shared::UnitTesting::TestingMode;

TEST_F(TestersTest, ChoosesHowTheNextSpinEnds) {
  OpenTheGame();
  std::string dealt;
  Object watcher;
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent.Add({&watcher, [&](const Integration::INetworkData& reply) {
                                  // Replies without a CheatName are passed over. Each name is
                                  // followed by a comma and a space, hence the trailing one in the
                                  // expected text.
                                  const auto name = reply["data"]["spinResult"]["CheatName"];
                                  if (name) dealt += name.GetStringData() + ", ";
                                }});
  for (const char* outcome : {"free games", "big win"}) {
    Press("OUTCOMES");
    Press(outcome);
    Look(std::string("testers choose ") + outcome);
    player->Tap("Spin");
    ComeHome();
  }
  EXPECT_EQ(dealt, "free games, big win, ");
  ExpectTheBalanceOfTheServer();
}

TEST_F(TestersTest, WatchesOneOutcomeAfterAnother) {
  OpenTheGame();
  const std::int64_t coins = server.Coins();
  Press("OUTCOMES");
  // All three are ticked before play starts, so one automatic run has to work through them by
  // itself.
  for (const char* outcome : {"pick", "free games", "big win"}) Press(outcome);
  Press("Automate Play");
  SceneObject* const play = player->Find("AutomatedPlay");
  EXPECT_TRUE(player->WaitUntil([&] { return !play->Active(); }, 300)) << "it goes on when all have been seen";
  EXPECT_FALSE(State()->SpinActive());
  EXPECT_GT(server.Coins(), coins);
  ExpectTheBalanceOfTheServer();
}

TEST_F(TestersTest, HasCoinsFromTheMenu) {
  CloseAllPopups();
  const std::int64_t coins = server.Coins();
  Press("TOOLS");
  Press("Debug Menu");
  Look("testers menu");
  Press("Commands");
  Press("Coins");
  Press("100 thousand more");
  player->Watch(1);
  EXPECT_EQ(server.Coins(), coins + 100'000);
  ExpectTheBalanceOfTheServer();
}

TEST_F(TestersTest, SeesWhatRunsAndTakesTheLogAlong) {
  Press("TOOLS");
  for (const char* row : {"Version", "Build", "Environment", "Server", "Pictures", "Compression", "Frames", "Memory"}) {
    const std::string text = TextOf(std::string("Rows/") + row);
    // The closing tag is 8 characters long, so something must follow it: with the tag at 10, a
    // text of 18 fails (10 < 10) and one of 19 passes. A missing tag gives npos, which fails too.
    EXPECT_TRUE(text.find("</color>") < text.size() - 8 && text.find("%DT") == text.npos) << row << ": " << text;
  }
  Press("Copy Account Id");
  EXPECT_EQ(Platform::Device::requests.clipboard, Player()->AccountId());
  const auto openLog = [&] {
    for (const char* button : {"Debug Menu", "Session Log"}) Press(button);
  };
  openLog();
  Press("Create Session");
  openLog();
  // Read the id while the session is open; after Stop Log the field is empty, as the end of this
  // test checks.
  const std::string id = TextOf("Session/Id");
  Press("Stop Log");
  EXPECT_TRUE(TakeLog().starts_with("SessionId: " + id + " is in /")) << id;
  openLog();
  EXPECT_TRUE(Saying("Create Session"));
  EXPECT_EQ(TextOf("Session/Id"), "");
}

// Nobody has to win first.
TEST_F(TestersTest, SeesAGreatWinAtOnce) {
  OpenTheGame();
  for (const char* button : {"TOOLS", "Debug Menu", "Commands", "Messages"}) Press(button);
  Look("testers messages");
  Press("TestBigWin");
  Press("GreatWin");
  Press("Billion");
  EXPECT_TRUE(player->WaitFor("CollectWin"));
}

TEST_F(TestersTest, SeesMadeUpNewsAtOnce) {
  Press("TOOLS");
  // The second round shows that a message can be sent again after its popup was put aside. That
  // popup must be gone by then, or WaitFor would be content with the old one.
  for (int time = 0; time < 2; ++time) {
    for (const char* button : {"Debug Menu", "Commands", "Messages"}) Press(button);
    EXPECT_FALSE(Saying("TestSalesPopup")) << "this casino has no view for it";
    for (const char* button : {"TestOnboarding", "CasinoHost"}) Press(button);
    ASSERT_TRUE(player->WaitFor("Popup_Onboarding_CasinoHost(Clone)", 10)) << time;
    player->Watch(1);
    Practice::PutsAside(*player);
    player->Watch(1);
  }
}

TEST_F(TestersTest, SeesTheMessageThatHeHasChosenWhileOthersOfItsKindWait) {
  OpenTheGame();
  // Popups are held back while both messages arrive: first AddFacebook from the server, then the
  // tester's CasinoHost. Once they are allowed again, the later one has to show up within the
  // wait, although the other came first.
  Integration::ICasinoManager::Instance()->AllowPopups(false, false);
  Vorq::Casino::ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "TriggerOnboardingPopup", "type": "EVENT", "requestId": "waits",
                   "data": {"type": "AddFacebook", "accountId": "7"}})"));
  for (const char* button : {"TOOLS", "Debug Menu", "Commands", "Messages", "TestOnboarding", "CasinoHost"}) {
    Press(button);
  }
  Integration::ICasinoManager::Instance()->AllowPopups(true, false);
  EXPECT_TRUE(player->WaitFor("Popup_Onboarding_CasinoHost(Clone)", 10));
}

// All games in a single sitting, so that what one leaves behind is found in the next. Whoever presses so many buttons
// must not buy anything, or sign out.
TEST_F(TestersTest, FindNothingWrongWithAnyGame) {
  CloseAllPopups();
  Press("TOOLS");
  Press("Tests");
  Press("Games");
  Look("testers choose games");
  std::string failures, complaints, slips;
  // The fixture turned this off, but here the listener searches the logged traffic for forbidden
  // commands, and without it slips would stay empty whatever was sent.
  Vorq::Network::WebSocketServerProxy::isLogged = true;
  Platform::Log::prints = false;
  const Platform::Log::Listener hearer(Platform::Log::Written, [&](Platform::LogLevel level, const std::string& text) {
    // Anything above a plain log entry is a complaint, so a single line can land in more than one
    // of the three texts.
    if (level != Platform::LogLevel::Log) complaints += text + "\n";
    if (text.find(" FAILED</color>") != text.npos) failures += text + "\n";
    // Only the opening quote is part of the pattern, so any command that begins this way is
    // caught, whatever follows the slash.
    for (const char* command : {"\"ecommerce/", "\"account/login/", "\"account/logout/"}) {
      if (text.starts_with("app: ") && text.find(command) != text.npos) slips += text + "\n";
    }
    TakeLog();
  });
  Press("Short");
  AwaitTheReports();
  EXPECT_EQ(Manager()->Reports().size(), GameNames().size());
  EXPECT_EQ(failures, "");
  EXPECT_EQ(complaints, "");
  EXPECT_EQ(slips, "");
  ExpectTheBalanceOfTheServer();
  TakeLog();
}

TEST_F(TestersTest, PutAsideWhatTheLobbyOffers) {
  CloseAllPopups();
  Vorq::Casino::ICarouselController::Instance()->StartCarouselTutorial();
  ASSERT_TRUE(player->WaitFor("ShowRooms"));
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // Each piece starts with the quoted command name and goes on with its data, so it fits behind
  // "command": and needs just one more brace to close the message. Both arrive while the lobby's
  // tutorial is showing, before testing begins.
  for (
      const char* event :
      {R"("TriggerPetResourceAllocation", "data": {"assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": 2})",
       R"("TriggerUserMessagePopup", "data": {"assetId": "casino_offers/Popup_Message", "message": "For you!", "cta": "COLLECT",
              "playerRewardData": {"actionType": "Promo", "rewards": [{"rewardType": "Coins", "value": "Coins", "amount": 10000}]}})"}) {
    gameServer->ServerMessageEvent(
        FromJson(std::string(R"({"type": "EVENT", "requestId": "1", "command": )") + event + "}"));
  }
  Manager()->BeginTesting(TestingMode::Short, 5, {"IvrKss_5R"});
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }, 20));
  AwaitTheReports();
  EXPECT_EQ(TakeLog().find(" FAILED</color>"), std::string::npos);
}

// Nobody has told them how to close it.
TEST_F(TestersTest, GiveUpBeforeAPopupThatStays) {
  OpenTheGame();
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent(FromJson(R"({"type": "EVENT", "requestId": "1", "command": "TriggerPetResourceAllocation",
          "data": {"assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": 2}})"));
  ASSERT_TRUE(player->WaitFor("Popup_PowerUpSelect(Clone)"));
  SceneObject& popup = *player->Find("Popup_PowerUpSelect(Clone)");
  // With its buttons switched off the popup can't be closed by pressing them, so the run has to
  // end without getting past it.
  for (auto* const button : popup.AllBelow<Foundation::AnalyticButton>(true)) button->SetActive(false);
  Manager()->BeginTesting(TestingMode::Short, 5, {"IvrKss_5R"});
  AwaitTheReports();
  // Giving up still leaves a report for the game, and time has to run at its normal speed
  // afterwards.
  ASSERT_EQ(Manager()->Reports().size(), 1);
  EXPECT_EQ(Clock::TimeScale(), 1);
  TakeLog();
}

// Whoever asks for it during a spin doesn't have to wait for its end.
TEST_F(TestersTest, BeginOnceTheDashIsFree) {
  OpenTheGame();
  // This test doesn't call BeginTesting itself; the start is left to the manager's handler, which
  // is added here to the event of the cabinet. It must be added before the spin, so that the event
  // isn't missed.
  Integration::CabinetInterface::ICabinetManager::Instance()->EnablingControlEvent.Add(
      Manager().Get(), &GameTestingManager::OnEnableControlEvent);
  ASSERT_TRUE(player->Tap("Spin"));
  player->Frame();
  EXPECT_FALSE(Manager()->TestingRunning());
  EXPECT_TRUE(player->WaitUntil([] { return Manager()->TestingRunning(); }));
  // Cuts the run short, yet the game that was begun must still give its one report.
  Manager()->StopTestingAfterNextTest();
  AwaitTheReports();
  EXPECT_EQ(Manager()->Reports().size(), 1);
  TakeLog();
}

// Dice, two sets of reels, and things that are to be picked only later.
TEST_F(TestersTest, KnowGamesOfAnotherKind) {
  CloseAllPopups();
  const std::vector<std::string> games = {"RollaVeen", "TorveLissaPAR", "_WrenfoldVIP", "UmbrvXlo"};
  Manager()->BeginTesting(TestingMode::Full, 5, games);
  AwaitTheReports();
  EXPECT_EQ(Manager()->Reports().size(), games.size());
  // The count of passed tests must be the same 12 for each of these games, however different they
  // play.
  for (const auto& report : Manager()->Reports()) EXPECT_EQ(report.PassedTestCount, 12) << report.ToString();
  ExpectTheBalanceOfTheServer();
  TakeLog();
}

TEST_F(TestersTest, FindTheGameThatIsBroken) {
  CloseAllPopups();
  // Set before the run, as it spoils the download of the second game in the list below.
  server.FailNextDownload("game_prltde_5r");
  Manager()->BeginTesting(TestingMode::Short, 5, {"IvrKss_5R", "PrlTde_5R", "KlVnr_5R"});
  // Two reports mean that the first two games are done, so the error logged below, once the Spin
  // button is there, falls to the third.
  player->WaitUntil([&] { return Manager()->Reports().size() == 2; }, 300, 0.1f);
  player->WaitUntil([&] { return player->Find("Spin") != nullptr; });
  Platform::Log::Error("a picture is missing");
  AwaitTheReports();
  std::string failed;
  // One digit for each report, in their order: 0 for the first game, 1 for the failed download and
  // 1 for the logged error make "011".
  for (const auto& report : Manager()->Reports()) failed += std::to_string(report.FailedTestCount);
  EXPECT_EQ(failed, "011") << TakeLog();
  TakeLog();
}
