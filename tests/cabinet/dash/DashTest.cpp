#include "FromJson.h"
#include "app/AppTest.h"
#include "cabinet/dash/DashController.h"
#include "casino/TestFit.h"
#include "casino/events/ClientEvents.h"
#include "engine/math/Random.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ButtonMedia.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/cabinet/WonSoFar.h"
#include "network/requests/game/ReturnToLobby.h"

using namespace Integration;
using namespace Integration::CabinetInterface;
using namespace Vorq::Casino;

// The dash under a game of the running app. Its pictures are in build/dash.
class DashTest : public AppTest {
 protected:
  void SetUp() override {
    std::filesystem::create_directories("build/dash");
    Start();
    EnterTheLobby();
    OpenTheGame();
  }
  static void Look(const std::string& name) { Picture::OfScreen().Save("build/dash/" + name + ".png"); }

  static Ref<ICabinetManager> Cabinet() { return ICabinetManager::Instance(); }
  std::string Amount(const char* meter) { return player->Find(meter)->Child("Amount")->Get<Label>()->text; }
  static bool IsEnabled(DashButtonType type) { return Cabinet()->DashButtons()->GetButtons(type)[0]->Enabled(); }
  // Something that the server says of its own accord.
  static void Tell(const std::string& message) {
    const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(message));
  }
  static bool GameHoldsSpin() {
    return !Cabinet()->DashButtons()->ButtonIsAvailable(typeid(CabinetLayerCategory), "Spin");
  }

  // Auto-play runs and the game counts a win, for which it has claimed the spin button.
  void WinInAutoPlay() {
    server.DealNext({"line", "loss", "loss", "loss"});
    ASSERT_TRUE(player->Tap("Spin", 1.2f));
    ASSERT_TRUE(Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
    ASSERT_TRUE(player->WaitUntil(&GameHoldsSpin));
  }
  void ExpectThePlayerCanSpin() {
    ASSERT_TRUE(player->WaitUntil([] { return IsEnabled(DashButtonType::Spin) && !GameHoldsSpin(); }));
    if (Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled) player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    player->Watch(1);
    const std::int64_t coins = server.Coins();
    Spin("loss");
    EXPECT_EQ(server.Coins(), coins - 200);
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
};

TEST_F(DashTest, TakesTheBetThroughTheUnlockedStops) {
  using enum DashButtonType;
  EXPECT_EQ(Amount("Bet"), "200");
  player->Tap("DecreaseBet");
  EXPECT_EQ(Amount("Bet"), "100");
  EXPECT_FALSE(IsEnabled(DecreaseBet));
  player->Tap("DecreaseBet");
  EXPECT_EQ(Amount("Bet"), "100");
  for (const char* bet : {"200", "500", "1,000", "1,000"}) {
    player->Tap("IncreaseBet");
    EXPECT_EQ(Amount("Bet"), bet);
  }
  EXPECT_FALSE(IsEnabled(IncreaseBet)) << "the next one opens at level 10";
  player->Tap("DecreaseBet");
  player->Tap("MaxBet");
  EXPECT_EQ(Amount("Bet"), "1,000");
  EXPECT_TRUE(IsEnabled(DecreaseBet));
  server.DealNext({"loss"});
  player->Tap("MaxBet");  // many tap twice
  EXPECT_EQ(server.Coins(), 100'000);
  player->Watch(0.7f);
  player->Tap("MaxBet");  // at the maximum bet it spins
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Player()->CoinBalance(), 99'000);
}

TEST_F(DashTest, TellsOfTheNextBetWhileThereIsOne) {
  player->Tap("NextBetUnlock");
  EXPECT_TRUE(player->Find("NextBetTooltip/NextStop"));
  server.Give("PlayerLevel", 20);
  Spin("loss");
  CloseAllPopups();
  player->Tap("NextBetUnlock");
  EXPECT_TRUE(player->Find("NextBetTooltip/Paylines")) << "how the lines pay is always worth knowing";
  EXPECT_FALSE(player->Find("NextBetTooltip/NextStop"));
  player->Watch(0.5f);
  Look("lines alone");
}

TEST_F(DashTest, OpensWithTheBetThatThePlayerHasPlayed) {
  player->Tap("IncreaseBet");
  Spin("loss");
  player->Tap("IncreaseBet");
  // Without a way through the lobby. At the second one this bet plays for jackpots that it shares with others.
  for (const std::string game : {"MrkTlss_5R", "KlVnr_5R"}) {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<LaunchGameEvent>(game), true);
    ASSERT_TRUE(player->WaitUntil([&] { return IGameLayer::Instance()->GameName() == game; }));
    player->Watch(3);
    EXPECT_EQ(Amount("Bet"), "500") << game;
  }
  GoHome();
  OpenTheGame();
  EXPECT_EQ(Amount("Bet"), "500") << "more was only chosen";
}

TEST_F(DashTest, OpensAHigherBetAsSoonAsItIsUnlocked) {
  player->Tap("MaxBet");
  EXPECT_FALSE(IsEnabled(DashButtonType::IncreaseBet));
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":4}})");
  player->Tap("IncreaseBet");
  EXPECT_EQ(Amount("Bet"), "2,000");
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":1}})");
  EXPECT_EQ(Amount("Bet"), "200") << "the server would refuse more";
}

// An offer with higher bets may end meanwhile.
TEST_F(DashTest, FreeGamesGoOnWithTheBetThatHasWonThem) {
  player->Tap("MaxBet");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return Cabinet()->GetCurrentDashConfiguration().FreePlay; }, 30));
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":1}})");
  player->Watch(15);
  EXPECT_TRUE(Cabinet()->GetCurrentDashConfiguration().FreePlay);
  EXPECT_EQ(Amount("Bet"), "1,000");
  Kill();
  server.DistortNext("MaxBetStopUpdate", "data.index", "1");
  Start();
  EnterTheLobby();
  OpenTheGame();
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":1}})");
  EXPECT_TRUE(Cabinet()->GetCurrentDashConfiguration().FreePlay);
  EXPECT_EQ(Amount("Bet"), "1,000");
  ComeHome();
  EXPECT_EQ(Amount("Bet"), "200");
}

// On a slow line the cabinet is still on its way when the player has signed in.
TEST_F(DashTest, KnowsWhatTheServerHasSaidBeforeItWasThere) {
  Kill();
  Start();
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  ASSERT_TRUE(player->WaitUntil([&] { return bool(gameServer->ServerMessageEvent); }));
  ASSERT_FALSE(Cabinet()->IsInitialized());
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":"?"}})");
  Tell(R"({"command":"GenericAccountConfig",
      "data":{"player":{"nextBetStopUnlocked":{"level":77,"totalWager":5000000}}}})");
  EnterTheLobby();
  OpenTheGame();
  player->Tap("NextBetUnlock");
  const auto tooltip = player->FindAll<Vorq::Cabinet::NextBetUnlockTooltip>().at(0);
  EXPECT_EQ(tooltip->nextBetStopCoinAmount->text, "5,000,000 at level 77");
  EXPECT_NE(TakeCaught().find("\"index\" in a message is a text"), std::string::npos);
}

// The jackpots of this game want more than the lowest bet.
TEST_F(DashTest, TellsWhatTheBetBrings) {
  player->Tap("NextBetUnlock");
  const auto tooltip = player->FindAll<Vorq::Cabinet::NextBetUnlockTooltip>().at(0);
  EXPECT_EQ(tooltip->numLinesText->text + ", " + tooltip->perLineText->text, "5 LINES, 40 coins on each");
  const auto isEnticed = [&] { return player->Find("BetUp_Jackpots(Clone)/Bubble") != nullptr; };
  EXPECT_FALSE(player->WaitUntil(isEnticed, 20));
  player->Tap("DecreaseBet");
  EXPECT_EQ(tooltip->perLineText->text, "20 coins on each");
  ASSERT_TRUE(player->WaitUntil(isEnticed, 20));
  player->Watch(1);
  Look("more for a higher bet");
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_FALSE(isEnticed());
}

TEST_F(DashTest, MakesRoomWhereTheGameWantsIt) {
  using enum GamePanelDisplayMode;
  const auto panel = Cabinet()->GamePanelManager();
  const auto place = [&] { return player->Find("Bottom")->Rect()->Size().y; };
  const float height = place();
  EXPECT_GT(height, 50);
  for (const auto behavior : {DisplayModeChangeBehavior::Instant, DisplayModeChangeBehavior::Animate}) {
    for (const auto mode : {HideBottomHud, InvisibleBottomHud}) {
      panel->ChangeDisplayMode(mode, behavior);
      player->Watch(0.6f);
      EXPECT_EQ(player->Find("Spin"), nullptr);
      EXPECT_EQ(place(), mode == HideBottomHud ? 0 : height) << NameOf(mode) << " " << NameOf(behavior);
      panel->ChangeDisplayMode(Default, behavior);
      player->Watch(0.6f);
      EXPECT_NE(player->Find("Spin"), nullptr);
      EXPECT_EQ(place(), height);
    }
  }
  Spin("loss");
  EXPECT_EQ(server.Coins(), 99'800);
}

// The server puts other stops among them, and counts on with its own numbers.
TEST_F(DashTest, KeepsTheBetWhenTheServerChangesTheStops) {
  const auto offer = [](const char* added) {
    Tell(fmt::format(R"({{"command":"BetStopsUpdate","data":{{"BetStops":[{}
      {{"totalWager":100,"serverIndex":0}},{{"totalWager":200,"serverIndex":1}},{{"totalWager":500,"serverIndex":2}}]}}}})",
                     added));
  };
  const auto expectTheBet = [&] {
    EXPECT_EQ(Amount("Bet"), "200");
    EXPECT_EQ(Cabinet()->GetCurrentDashConfiguration().TotalWager, 200);
    EXPECT_EQ(Cabinet()->GetCurrentDashConfiguration().ServerBetIndex, 1);
  };
  offer(R"({"totalWager":50,"serverIndex":7},)");
  expectTheBet();
  player->Tap("IncreaseBet");
  EXPECT_EQ(Amount("Bet"), "500");
  Spin("loss");
  EXPECT_EQ(Amount("Bet"), "500") << "the player has chosen it since";
  player->Tap("DecreaseBet");

  server.DealNext({"loss"});
  player->Tap("Spin");
  offer("");
  offer(R"({"totalWager":50,"serverIndex":7},{"totalWager":60,"serverIndex":8},)");
  AwaitTheEndOfTheSpin();
  expectTheBet();
}

TEST_F(DashTest, ShowsWhatASuperBetCosts) {
  Tell(R"({"command":"TriggerSuperBetActive","data":{"suppressPopup":true,"BetStops":[
      {"totalWager":1000,"serverIndex":0},{"totalWager":2000,"serverIndex":1},{"totalWager":5000,"serverIndex":2}]}})");
  EXPECT_EQ(Cabinet()->GetCurrentDashConfiguration().TotalWager, 2000);
  EXPECT_EQ(Amount("Bet"), "2,000");
  EXPECT_TRUE(player->Find("SuperBet/Ribbon"));
  Tell(R"({"data":{"player":{"accountId":"another"}}})");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("SuperBet/Ribbon"); }, 2)) << "it is not his";
}

// A higher level may bring a higher threshold, too.
TEST_F(DashTest, ShowsWhatTakingPartInAJackpotCosts) {
  const auto hear = [&](const char* message) {
    player->FindAll<Vorq::Cabinet::DashController>().at(0)->UpdateData(FromJson(message));
  };
  const auto expectTheBet = [&](const char* shown, std::int64_t wager) {
    EXPECT_EQ(Cabinet()->GetCurrentDashConfiguration().TotalWager, wager);
    EXPECT_EQ(Amount("Bet"), shown);
  };
  hear(R"({"command":"MaxBetStopUpdate","data":{"index":2,"casinoMinBetIndices":{"Roses":1}}})");
  hear(R"({"command":"machine/info","data":{"machineId":"Roses","casinoProgressiveActive":true,
      "casinoModuleMachineInfo":{},"machineInfo":{"bonusBetPremium":1.1,
          "BetStops":[{"totalWager":100},{"totalWager":200},{"totalWager":500}]}}})");
  player->Tap("IncreaseBet");
  expectTheBet("220", 220);
  hear(R"({"command":"MaxBetStopUpdate","data":{"index":2,"casinoMinBetIndices":{"Roses":2}}})");
  expectTheBet("200", 200);
}

TEST_F(DashTest, OpensAMachineWhateverItsLastBonusSays) {
  player->FindAll<Vorq::Cabinet::DashController>().at(0)->UpdateData(
      FromJson(R"({"command":"machine/info","data":{"machineId":"Roses",
          "machineInfo":{"BetStops":[{"totalWager":1,"serverIndex":0},{"totalWager":2,"serverIndex":1}]},
          "lastSpin":{"NextLocation":{"UseSameBet":true},"BetInformation":{"BetStopIndex":1},
              "SpinResult":{"Wheel":{"TotalBaseGameWin":"much"},"Picks":{"TotalBaseGameWin":4,"TotalBonusWin":[]}}}}})"));
  EXPECT_EQ(Amount("Bet"), "2");
}

// Many a server tells with a bonus only what that has won.
TEST_F(DashTest, CountsOnWhereABetWasLeft) {
  const auto dash = player->FindAll<Vorq::Cabinet::DashController>().at(0);
  const auto expectWins = [&](const std::string& said, const char* back, const char* afterNextReply) {
    SCOPED_TRACE(said);
    dash->UpdateData(FromJson(R"({"command":"machine/info","data":{"machineId":"Roses","player":{"coins":1000},
        "machineInfo":{"PowerHitData":{},"BetStops":[{"totalWager":1}]},"wasPresentationCompleteCalled":false,)" +
                              said + "}}"));
    EXPECT_EQ(Amount("Win"), back);
    dash->UpdateData(FromJson(R"({"command":"machine/spin","data":{"player":{"coins":1090},
        "spinResult":{"SpinResult":{"Winnings":{"Total":90}}}}})"));
    Cabinet()->SetSpinResult({.TotalWinnings = 90, .SpinWinnings = 90});
    Cabinet()->PlayWinRollupAnimation();
    Cabinet()->SlamRollup();
    EXPECT_EQ(Amount("Win"), afterNextReply);
  };
  const std::string paidSpin = R"("SpinResult":{"Winnings":{"Total":50,"PaylineWins":{"3":{"Amount":50}},
      "OrbWins":{"Locations":[[4]]}}})";
  const std::string gift = R"("lastSpin":{"Location":{"Game":"Gifts"},"SpinResult":{"Winnings":{"Total":700})";
  expectWins(R"("lastSpin":{"NextLocation":{"Game":"Gifts"},)" + paidSpin + "}", "50", "140");
  expectWins(gift + R"(}},"machineStates":{"Base":{"data":{)" + paidSpin + "}}}", "50", "840");
  expectWins(gift + R"(,"Gifts":{"TotalBaseGameWin":50,"TotalBonusWin":700}}})", "50", "840");
  expectWins(gift + R"(,"NextGifts":{"TotalBaseGameWin":750,"TotalBonusWin":0}}})", "750", "840");
  const auto beforeFreeGames = [](const std::string& told) {
    const auto spin = FromJson(R"({"Location":{"Game":"Gifts"},"SpinResult":{"Winnings":{"Total":700},)" + told + "}}");
    return Integration::CabinetInterface::WonSoFar(spin).before;
  };
  EXPECT_EQ(beforeFreeGames(R"("FreeGamesParameters":{"TotalBaseGameWin":750,"FreeGamesUsed":0})"), 50)
      << "the player has yet to see his gift";
  EXPECT_EQ(beforeFreeGames(R"("Gifts":{"TotalBaseGameWin":50},"FreeGamesParameters":{"FreeGamesUsed":0})"), 50);
}

// Prizes that stay on the reels are told of with each reply. Some servers pay as they go, others all of it in the end.
TEST_F(DashTest, CountsABonusOnceWheneverItPays) {
  const auto dash = player->FindAll<Vorq::Cabinet::DashController>().at(0);
  const auto spin = [](int win, int told) {
    return R"({"Location":{"Game":"Orbs"},"NextLocation":{"Game":"Orbs","UseSameBet":true},"SpinResult":{
        "Winnings":{"Total":)" +
           std::to_string(win) + R"(},"Orbs":{"TotalBaseGameWin":50,"TotalBonusWin":)" + std::to_string(told) + "}}}";
  };
  for (const bool paysInTheEnd : {true, false}) {
    SCOPED_TRACE(paysInTheEnd);
    dash->UpdateData(FromJson(R"({"command":"machine/info","data":{"machineId":"Roses","player":{"coins":1000},
        "machineInfo":{"BetStops":[{"totalWager":1}]},"lastSpin":)" +
                              spin(0, 600) + "}}"));
    dash->UpdateData(
        FromJson(R"({"command":"machine/spin","data":{"player":{"coins":1000},"spinResult":)" + spin(0, 600) + "}}"));
    const int win = paysInTheEnd ? 700 : 100;
    dash->UpdateData(FromJson(R"({"command":"machine/spin","data":{"player":{"coins":)" + std::to_string(1000 + win) +
                              R"(},"spinResult":)" + spin(win, 700) + "}}"));
    Cabinet()->SetSpinResult({.TotalWinnings = 700, .SpinWinnings = static_cast<double>(win)});
    Cabinet()->PlayWinRollupAnimation();
    Cabinet()->SlamRollup();
    EXPECT_EQ(Amount("Win"), "750");
  }
}

// The bonus in which he came back has brought nothing more. It has no part in what his next bet wins.
TEST_F(DashTest, CountsTheNextBetByItself) {
  const auto dash = player->FindAll<Vorq::Cabinet::DashController>().at(0);
  const auto reply = [&](int coins, const std::string& result) {
    dash->UpdateData(FromJson(R"({"command":"machine/spin","data":{"player":{"coins":)" + std::to_string(coins) +
                              R"(},"spinResult":{"SpinResult":)" + result + "}}}"));
  };
  dash->UpdateData(FromJson(R"({"command":"machine/info","data":{"machineId":"Roses","player":{"coins":1000},
      "machineInfo":{"BetStops":[{"totalWager":1}]},"lastSpin":{"Location":{"Game":"Orbs"},
          "NextLocation":{"Game":"Orbs","UseSameBet":true},
          "SpinResult":{"Winnings":{"Total":0},"Orbs":{"TotalBaseGameWin":0,"TotalBonusWin":600}}}}})"));
  Cabinet()->SetFreePlay(false);
  Cabinet()->StartSpinEvent();
  reply(999, R"({"Winnings":{"Total":0}})");
  reply(1099, R"({"Winnings":{"Total":100},"Orbs":{"TotalBaseGameWin":0,"TotalBonusWin":100}})");
  reply(1139, R"({"Winnings":{"Total":40}})");
  Cabinet()->SetSpinResult({.TotalWinnings = 40, .SpinWinnings = 40});
  Cabinet()->PlayWinRollupAnimation();
  Cabinet()->SlamRollup();
  EXPECT_EQ(Amount("Win"), "140");
}

// Coins of players who have been here for years.
TEST_F(DashTest, HasRoomForGreatNumbers) {
  Tell(R"({"command":"BetStopsUpdate","data":{"BetStops":[{"totalWager":5},{"totalWager":12500000000}]}})");
  Tell(R"({"command":"GenericAccountConfig","data":{"cardCollectUnlockLevel":1}})");
  Tell(R"({"command":"MaxBetStopUpdate","data":{"index":1}})");
  Cabinet()->EnableDash(false);
  player->Tap("DecreaseBet");
  player->Tap("IncreaseBet");
  Cabinet()->SetSpinResult({.TotalWinnings = 987'654'321'000, .SpinWinnings = 987'654'321'000});
  Cabinet()->PlayWinRollupAnimation();  // passed over, because the player went on to another bet
  Cabinet()->PlayWinRollupAnimation();
  player->Watch(1);
  Look("notification");
  player->Watch(3.5f);
  Look("great numbers");
  for (const char* meter : {"Bet", "Win"}) {
    const SceneObject& amount = *player->Find(meter)->Child("Amount");
    EXPECT_LE(amount.Get<Label>()->TextBounds().Size().x, amount.Rect()->Size().x) << meter;
  }
}

TEST_F(DashTest, CountsAWinAlsoAfterTheBetWasChanged) {
  player->Tap("IncreaseBet");
  server.DealNext({"line"});
  player->Tap("Spin");
  ASSERT_TRUE(player->WaitUntil([] { return Cabinet()->WinAnimationPlaying(); }));
  player->Watch(0.3f);
  const std::string counting = Amount("Win");
  Look("counting");
  EXPECT_TRUE(player->WaitUntil([] { return !Cabinet()->WinAnimationPlaying(); }));
  EXPECT_NE(counting, Amount("Win"));
  EXPECT_EQ(Amount("Win"), "1,500");
}

TEST_F(DashTest, SpinsOnAndOnAfterALongPress) {
  server.DealNext({"loss", "loss", "loss", "loss"});
  player->Tap("Spin", 0.7f);  // the press was long enough to go on by itself
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == 100'000 - 3 * 200; }));
  player->Tap("Spin", 0.7f);  // to stop it, any press will do
  AwaitTheEndOfTheSpin();
  player->Watch(3);
  EXPECT_EQ(server.Coins(), 100'000 - 3 * 200) << "a tap ends it";
  EXPECT_TRUE(IsEnabled(DashButtonType::MaxBet));
}

// He holds a tablet with one hand, and plays with the other.
TEST_F(DashTest, SpinsWhileAThumbRestsOnTheScreen) {
  const glm::vec2 spin(Camera::Main()->WorldToScreen(player->Find("Spin")->WorldPosition()));
  Input::Press(0, {5, 400});
  for (const std::int64_t left : {99'800, 99'600}) {
    server.DealNext({"loss"});
    Input::Press(1, spin);
    player->Watch(0.1f);
    Input::Release(1, spin);
    player->Watch(0.1f);
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(server.Coins(), left);
  }
}

// He holds the button for a moment, lets go, and moves the mouse away.
TEST_F(DashTest, APressThatWasLongEnoughIsHeardWhereverThePointerGoes) {
  server.DealNext({"loss", "loss"});
  player->Tap("Spin", 0.6f);
  Input::Move(0, {10, 10});
  EXPECT_TRUE(player->WaitUntil([] { return Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled; }, 1));
}

TEST_F(DashTest, ForgetsAFingerThatSlidesOffTheButton) {
  const glm::vec2 spin(Camera::Main()->WorldToScreen(player->Find("Spin")->WorldPosition()));
  Input::Press(0, spin);
  player->Watch(0.7f);
  Input::Move(0, spin + glm::vec2(0, 300));
  player->Watch(1);
  Input::Release(0, spin + glm::vec2(0, 300));
  player->Watch(0.2f);
  EXPECT_EQ(server.Coins(), 100'000);
  Spin("loss");
  EXPECT_EQ(server.Coins(), 99'800);
}

// Auto-play has begun, and the finger leaves the button before it is lifted. That is no tap, but the next one is.
TEST_F(DashTest, EndsAutoPlayWithTheFirstTap) {
  server.DealNext({"loss", "loss", "loss", "loss"});
  const glm::vec2 spin(Camera::Main()->WorldToScreen(player->Find("Spin")->WorldPosition()));
  Input::Press(0, spin);
  player->Watch(1.2f);
  ASSERT_TRUE(Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
  Input::Move(0, spin + glm::vec2(0, 300));
  player->Watch(0.2f);
  Input::Release(0, spin + glm::vec2(0, 300));
  player->Watch(0.2f);
  EXPECT_TRUE(Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
  player->Tap("Spin");
  EXPECT_FALSE(Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
}

// Pressed before the next spin begins, and lifted after that: it would be one too many.
TEST_F(DashTest, TheNextSpinWaitsForAFingerOnTheButton) {
  server.DealNext({"loss", "loss", "loss", "loss"});
  const glm::vec2 spin(Camera::Main()->WorldToScreen(player->Find("Spin")->WorldPosition()));
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  const auto hold = [&] {
    ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }));
    Input::Press(0, spin);
    player->Watch(8);
  };
  hold();
  EXPECT_EQ(server.Coins(), 99'800);
  Input::Move(0, spin + glm::vec2(0, 300));
  EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 1)) << "he has thought better of it";
  Input::Release(0, spin + glm::vec2(0, 300));
  hold();
  EXPECT_EQ(server.Coins(), 99'600);
  Input::Release(0, spin);
  player->Watch(8);
  EXPECT_EQ(server.Coins(), 99'600);
  Spin("loss");
  EXPECT_EQ(server.Coins(), 99'400);
}

// It takes the rest of the tap, and auto-play would bet on when it closes.
TEST_F(DashTest, APopupOverTheFingerEndsAutoPlay) {
  const glm::vec2 spin(Camera::Main()->WorldToScreen(player->Find("Spin")->WorldPosition()));
  server.DealNext({"loss", "loss", "loss"});
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }));
  Input::Press(0, spin);
  player->Frame();
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  queue->AddClientEventToQueue(MakeCounted<TriggerUnderMaintenanceEvent>("We are back soon."), false);
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 20));
  Input::Release(0, spin);
  player->Watch(1);
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(8);
  EXPECT_EQ(server.Coins(), coins);
}

TEST_F(DashTest, OpensTheWayHomeWhenAutoPlayEndsBetweenTwoSpins) {
  const auto isHomeOpen = [&] { return player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState(); };
  server.DealNext({"loss", "loss", "loss", "loss"});
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
  player->Watch(0.1f);
  ASSERT_TRUE(player->Tap("Spin", 0.02f));
  ASSERT_FALSE(Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
  player->Tap("Spin", 0.02f);  // many tap twice
  player->Watch(0.1f);
  EXPECT_FALSE(State()->SpinActive());
  EXPECT_TRUE(player->WaitUntil(isHomeOpen, 5));
}

// A child plays with it: any button at any time, for a moment or longer.
TEST_F(DashTest, TakesWhatComes) {
  Random random(7);
  const char* const buttons[] = {"Spin", "Spin", "DecreaseBet", "IncreaseBet", "NextBetUnlock", "MaxBet"};
  // A level may have opened something, with a notice. Behind it auto-play waits, and goes on.
  const auto isReady = [&] {
    player->TapTop("Close");
    if (Cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled) player->Tap("Spin");
    return IsEnabled(DashButtonType::MaxBet);
  };
  for (int round = 0; round < 3; ++round) {
    for (int i = 0; i < 30; ++i) {
      player->Tap(buttons[random.Range(0, 6)], random.Range(0.05f, 1.3f));
      player->Watch(random.Range(0.0f, 1.0f));
    }
    player->Watch(1);
    // Out of a bonus, too.
    for (int tries = 0; tries < 20 && !Practice::ComeHome(*player, 3); ++tries) isReady();
    player->Watch(3);
    ASSERT_TRUE(player->WaitUntil(isReady, 10));
    ASSERT_EQ(Player()->CoinBalance(), server.Coins());
    const std::int64_t coins = server.Coins();
    Spin("loss");
    ASSERT_NE(server.Coins(), coins) << "round " << round;  // a level may have brought some
    ASSERT_TRUE(player->WaitUntil(isReady, 5));
  }
}

TEST_F(DashTest, FitsEveryScreen) {
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size);
    const auto look = [&](const char* moment) {
      const std::string name = std::to_string(size.x) + "x" + std::to_string(size.y) + "-" + moment;
      SCOPED_TRACE(name);
      Look(name);
      ExpectToFit(*player->Find("Dash(Clone)"));
      float end = -std::numeric_limits<float>::infinity();
      for (const char* part : {"DecreaseBet", "Bet", "IncreaseBet", "NextBetUnlock", "Info", "Win", "MaxBet", "Spin"}) {
        const Rect place = player->Find(std::string("Dash(Clone)/") + part)->Rect()->WorldRect();
        EXPECT_GE(place.min.x, end - 0.2f * place.Size().x) << part << " lies behind what is left of it";
        end = place.max.x;
      }
    };
    player->Watch(0.5f);
    look("ready");
    player->Tap("MaxBet");
    player->Watch(0.5f);
    look("max bet");
    player->Tap("DecreaseBet");
    player->Tap("DecreaseBet");
    player->Tap("NextBetUnlock");
    player->Watch(0.5f);
    look("next bet");
    server.DealNext({"line", "loss"});
    player->Tap("Spin");
    player->Watch(0.3f);
    look("spinning");
    ASSERT_TRUE(player->WaitUntil([] { return Cabinet()->WinAnimationPlaying(); }));
    player->Watch(0.8f);
    look("winning");
    AwaitTheEndOfTheSpin();
    player->Watch(1);
    player->Tap("Spin", 1.2f);
    look("auto");
    player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    player->Watch(1);
  }
}

TEST_F(DashTest, LeavesAButtonToTheGameUntilItGivesItBack) {
  const ControlCategory game = typeid(GameLayerCategory);
  const auto pictureOf = [&](const char* button) { return player->Find(button)->Get<Image>()->sprite; };
  const Ref<Sprite> own = pictureOf("MaxBet"), other = pictureOf("Spin");
  Cabinet()->SetGameControlledBehavior(game, DashButtonType::MaxBet, true);
  Cabinet()->SetGameControlledBehavior(game, DashButtonType::MaxBet, true);
  Cabinet()->SetGameControlledSkin(game, DashButtonType::MaxBet,
                                   CreateButtonMediaContainers(other, other, other, other));
  EXPECT_EQ(pictureOf("MaxBet"), other);
  for (const char* bet : {"200", "200", "1,000"}) {  // two claims take two releases
    player->Tap("MaxBet");
    EXPECT_EQ(Amount("Bet"), bet);
    Cabinet()->SetGameControlledBehavior(game, DashButtonType::MaxBet, std::nullopt);
  }
  EXPECT_EQ(pictureOf("MaxBet"), own);
}

// It would look as if the player could spin.
TEST_F(DashTest, DoesNotLeaveSpinLitForNothing) {
  const ControlCategory game = typeid(GameLayerCategory);
  const auto isLit = [&] { return player->Find("Spin")->Get<Foundation::AnalyticButton>()->EnabledState(); };
  Cabinet()->DisableDash();
  Cabinet()->SetGameControlledBehavior(game, DashButtonType::Spin, true);
  EXPECT_TRUE(isLit());
  Cabinet()->SetGameControlledBehavior(game, DashButtonType::Spin, std::nullopt);
  EXPECT_FALSE(isLit());
  Cabinet()->EnableDash(true);

  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  Cabinet()->DisableDash();
  EXPECT_TRUE(isLit()) << "auto-play can be stopped at any time";
  Cabinet()->StopAutoPlay();
  EXPECT_FALSE(isLit());
  AwaitTheEndOfTheSpin();
  ExpectThePlayerCanSpin();
}

// What a game has claimed in the middle of a win comes back, whatever happens.

TEST_F(DashTest, GetsItsButtonBackFromAGameThatIsClosed) {
  WinInAutoPlay();
  INetworkManager::Send(ReturnToLobby());
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player->Watch(2);
  EXPECT_FALSE(GameHoldsSpin());
  OpenTheGame();
  ExpectThePlayerCanSpin();
}

TEST_F(DashTest, ForgetsWhatAClosedGameHasWantedOfIt) {
  const auto pictureOf = [&](const char* button) { return player->Find(button)->Get<Image>()->sprite; };
  const Ref<Sprite> spin = pictureOf("Spin"), maxBet = pictureOf("MaxBet");
  Cabinet()->SetGameControlledSkin(typeid(GameLayerCategory), DashButtonType::MaxBet,
                                   CreateButtonMediaContainers(spin, spin, spin, spin));
  EXPECT_EQ(pictureOf("MaxBet"), spin);
  Cabinet()->SetRollupEnabled(false);
  Cabinet()->SetForceSpinButtonTextureName("Stop");
  Cabinet()->FlashWinMeter(true, 0.2f, 0);
  INetworkManager::Send(ReturnToLobby());
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player->Watch(2);
  OpenTheGame();
  EXPECT_EQ(pictureOf("Spin"), spin);
  EXPECT_EQ(pictureOf("MaxBet"), maxBet) << "the game never held it";
  Spin("line");
  EXPECT_EQ(Amount("Win"), "600");
  EXPECT_FALSE(player->WaitUntil([&] { return !player->Find("Win")->Child("Amount")->Active(); }, 1)) << "it blinks";
}

TEST_F(DashTest, GetsItsButtonBackWhenTheConnectionIsLost) {
  WinInAutoPlay();
  server.DropConnections();
  player->Watch(2);
  ExpectThePlayerCanSpin();
}

TEST_F(DashTest, GetsItsButtonBackWhenAPopupOpens) {
  WinInAutoPlay();
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  queue->AddClientEventToQueue(MakeCounted<TriggerUnderMaintenanceEvent>("We are back soon."), false);
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)"));
  const std::int64_t coins = server.Coins();
  player->Watch(4);
  Look("popup");
  EXPECT_FALSE(GameHoldsSpin());
  EXPECT_EQ(server.Coins(), coins) << "auto-play waits";
  player->Tap("Okay");
  player->Watch(1);
  ExpectThePlayerCanSpin();
}
