#include "FromJson.h"
#include "app/AppTest.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "games/bonuses/wheels/WheelMusic.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/scenes/ReelSceneController.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/rules/GameRulesPaytable.h"
#include "integration/INetworkManager.h"

using namespace Integration;

// Whatever the server says of a spin, the player can go on, with the balance that it has named last.
class StrangeReplyTest : public AppTest {
 protected:
  // The player is told that the game has ended, and finds it where the server stands.
  void OpenItAgain() {
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Accept"));
    ASSERT_TRUE(player->WaitUntil([] { return IGameLayer::Instance()->Loaded(); }));
    ComeHome();
    ExpectTheBalanceOfTheServer();
    TakeComplaints();
  }
  // It may say what is wrong with the reply. Whatever else fails is a fault.
  void TakeComplaints() {
    TakeLog();
    std::istringstream caught(TakeCaught());
    for (std::string line; std::getline(caught, line);) {
      EXPECT_NE(line.find("\" in a message "), std::string::npos) << line;
    }
  }
  // In place of the true answer, which gets lost.
  void SpinAndReceive(const std::string& data) {
    server.DealNext({"loss"});  // it may come after all
    server.SetSilent(true);
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.5f);
    server.SetSilent(false);
    const auto message = FromJson(R"({"command":"machine/spin","requestId":"strange )" + std::to_string(++replies) +
                                  R"(","data":)" + data + "}");
    INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->ServerMessageEvent(message);
    player->Watch(2);
  }

  int replies = 0;
};

TEST_F(StrangeReplyTest, WithoutStopsEndsTheSpin) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  const struct {
    const char* data;
    std::int64_t coins;
  } cases[] = {
      {R"({"spinResult":{"SpinResult":{"Winnings":{"Total":0}}},"player":{"coins":50000}})", 50'000},
      {R"({"spinResult":{"SpinResult":{"ReelStops":[1,2]}},"player":{"coins":70000}})", 70'000},
      {R"({"spinResult":{"SpinResult":{"ReelStops":"here"}},"player":{"coins":90000}})", 90'000},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.data);
    SpinAndReceive(c.data);
    EXPECT_NE(TakeLog(), "");
    EXPECT_FALSE(State()->SpinActive());
    EXPECT_EQ(Player()->CoinBalance(), c.coins);
    Spin("loss");
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
  SpinAndReceive(cases[0].data);
  TakeLog();
  player->Tap("Home");
  EXPECT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }, 5)) << "he may leave";
}

// What still shows the last win fails, such as the animation of a symbol.
struct WinsThatFail : Component, virtual Games::Shared::IWinCycle, virtual Games::Shared::ISymbolAnimationController {
  bool StartWinCycle() override { return false; }
  void StopWinCycle() override { throw std::runtime_error("no such clip"); }
  void ClearWins() override {}
  void SetSymbolWindow(const SymbolWindow&) override { throw std::runtime_error("no such symbol"); }
  void AnimateSymbols(const std::vector<Games::Shared::SymbolLocation>&, const std::string&) override {}
  float GetSymbolAnimationDuration(const std::string&, int, const std::string&) const override { return -1; }
  void StopAnimations(bool) override { throw std::runtime_error("no such animation"); }
};

TEST_F(StrangeReplyTest, ComesThoughTheLastWinCannotEnd) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  auto& scene = *Scenes::Instance().Find("BaseGame")->GetBelow<Games::Shared::ReelSceneController>();
  auto& wins = scene.Owner().Add<WinsThatFail>();
  scene.winCycleController = &wins;
  scene.symbolAnimationController = &wins;
  for (int spin = 0; spin < 2; ++spin) {
    Spin("loss");
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
  EXPECT_NE(TakeCaught(), "");
}

// The same as when the server has refused the spin: the player is in the lobby, and may open the game again.
TEST_F(StrangeReplyTest, WithoutAnOutcomeEndsTheGame) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  for (const char* data : {"null", "{}", R"({"spinResult":[]})"}) {
    SCOPED_TRACE(data);
    SpinAndReceive(data);
    TakeComplaints();
    EXPECT_FALSE(Integration::IGameLayer::Instance()->Loaded());
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
    EXPECT_FALSE(player->Find("Handle")) << "the column of the game has stayed";
    ASSERT_TRUE(player->Tap("Accept"));
    ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
    player->Watch(1.5f);
    Spin("loss");
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
}

// One wrong value costs no more than itself. What cannot be understood at all is asked again.
TEST_F(StrangeReplyTest, WithOneWrongValueIsPlayedAllTheSame) {
  const struct {
    const char *command, *path, *value;
  } cases[] = {{"machine/info", "data.player", "5"},
               {"machine/info", "data.player.level", "{}"},
               {"machine/spin", "command", "null"},
               {"machine/spin", "command", "\"Zork\""},
               {"machine/spin", "data.spinResult.Location.Game", "\"Zork\""},
               {"machine/spin", "data.player.coins", "-1"},
               {"machine/spin", "data.player.level", "[]"}};
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.path) + " " + c.value);
    if (IGameLayer::Instance()->Loaded()) GoHome();
    server.DistortNext(c.command, c.path, c.value);
    TapTheGame();
    player->Watch(3);
    while (player->Tap("Accept")) player->Watch(2);  // when it could not be opened
    ASSERT_TRUE(player->WaitUntil([] { return IGameLayer::Instance()->Loaded(); }));
    player->Watch(1.5f);
    for (int spin = 0; spin < 2; ++spin) Spin("loss");
    ExpectTheBalanceOfTheServer();
    TakeComplaints();
  }
}

// The server knows a bonus that this version of the game does not have: the player spins on.
TEST_F(StrangeReplyTest, WithAnUnknownPlaceKeepsThePlayerWhereHeIs) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  server.DistortNext("machine/spin", "data.spinResult.NextLocation.Game", "\"Zork\"");
  for (int spin = 0; spin < 2; ++spin) Spin("loss");
  EXPECT_EQ(server.Coins(), 99'600);
  ExpectTheBalanceOfTheServer();
  TakeLog();  // it names the place
}

// Such a bonus has been paid already. What the player never gets to see there, he has all the same.
TEST_F(StrangeReplyTest, WithAnUnknownBonusKeepsNoPrizeBack) {
  Start();
  EnterTheLobby();
  OpenTheGame("MidvoLarro");
  server.DistortNext("machine/spin", "data.spinResult.NextLocation.Game", "\"Zork\"");
  Spin("darts, one round");
  ExpectTheBalanceOfTheServer();
  TakeLog();  // it names the place
}

// From a feature the player finds home only when the server tells the way. Otherwise he opens the game again, where it
// goes on.
TEST_F(StrangeReplyTest, ThatLeadsNowhereKeepsNobodyInAFeature) {
  const struct {
    const char *outcome, *path, *value;
  } cases[] = {{"free games", "data.spinResult.Location", "{}"},
               {"free games", "data.spinResult.NextLocation.Game", "\"Zork\""},
               {"versus", "data.spinResult.NextLocation", "5"},
               {"versus", "data.spinResult.SpinResult.DuvodGame.ReelStops", "[1]"}};
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("UmbrvXlo");
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.outcome) + " " + c.path);
    server.DealNext({c.outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    if (c.outcome == std::string("versus")) {
      ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
      player->Tap(OpenPicks().front()->GameObject());
    }
    player->Watch(0.3f);  // until the server has answered that
    server.DistortNext("machine/spin", c.path, c.value);
    const auto isAsked = [&] {
      return Practice::ComeHome(*player, 0) || player->Find("Accept") || !player->Tap("Spin");
    };
    ASSERT_TRUE(player->WaitUntil(isAsked, 60, 0.5f));
    OpenItAgain();
  }
}

// The server has begun free games, and the player spins on at home.
TEST_F(StrangeReplyTest, ThatHidesTheWayIntoFreeGamesKeepsNobodyOut) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame();
  server.DistortNext("machine/spin", "data.spinResult.NextLocation", "{}");
  Spin("free games");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Accept"));
  OpenItAgain();
}

// A feature waits for what the reply should have brought. The player taps, nothing happens, and he is let out.
TEST_F(StrangeReplyTest, WithoutWhatAFeatureNeedsLocksNobodyIn) {
  const struct {
    const char *game, *outcome, *path, *value;
  } cases[] = {{"ZnKra_5R", "free games", "ReelStops", "[1]"},
               {"ZnKra_5R", "free games", "FreeGamesParameters.FreeGamesRemaining", "-9"},
               {"IvrKss_5R", "pick", "PickBonus.Rounds.0", "{}"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.game) + " " + c.path);
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(c.game);
    server.DealNext({c.outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.3f);  // until the server has answered that
    server.DistortNext("machine/spin", std::string("data.spinResult.SpinResult.") + c.path, c.value);
    const auto isAsked = [&] {
      Practice::ComeHome(*player, 0);
      return player->Find("Accept") || !player->Tap("Spin");
    };
    ASSERT_TRUE(player->WaitUntil(isAsked, 90, 0.5f));
    OpenItAgain();
    Kill();
  }
}

// The bonus has asked for what it holds, and the server has said that elsewhere. It is paid, and the player goes on.
TEST_F(StrangeReplyTest, WithoutWhatABonusHasAskedForEndsTheBonus) {
  const struct {
    const char *game, *outcome, *path;
    int choices;  // before that reply
  } cases[] = {{"GimboRella", "two buckets", "OrderPick", 1},
               {"GimboRella", "two buckets", "BucketBonusParameters", 2},
               {"SkelliMore", "three buoys", "TrapPick", 0},
               {"SkelliMore", "three buoys", "BuoyBonus", 1},
               {"DOV_GiftBox", "parcels", "GiftBoxParameters", 0},
               {"Vesk7_Kaldora", "wheel 1", "WheelBonusParameters", 0},
               {"ZnKra_5R", "wheel 1: coins", "WheelBonusParameters", 0},
               {"CynDrsl_5R", "5 free games", "AvailablePicks", 0},
               {"_WrenfoldVIP_QVX", "rings", "QVXParameters", 2}};
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  server.Give("GameUnlock", 1);  // some open late
  player->Watch(0.5f);
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.game) + " " + c.path);
    OpenTheGame(c.game);
    server.DealNext({c.outcome});
    const std::int64_t before = server.Coins(), bet = 200;
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.3f);  // until the server has answered that
    const std::string path = std::string("data.spinResult.SpinResult.") + c.path;
    if (c.choices == 0) server.DistortNext("machine/spin", path, "null");
    for (int choice = 1; choice <= c.choices; ++choice) {
      ASSERT_TRUE(player->WaitUntil([] { return !Games::Shared::IOffer::AllWaiting().empty(); }));
      player->Watch(0.5f);
      if (choice == c.choices) server.DistortNext("machine/spin", path, "null");
      Practice::TakesWhatIsOffered(*player);
      player->Watch(0.5f);
    }
    ComeHome();
    EXPECT_NE(TakeLog().find(" goes on without "), std::string::npos);
    EXPECT_FALSE(Games::Shared::WheelMusicController::CheckForIsPlaying());
    const auto isCounted = [&] {
      return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Win/Amount")) == server.Coins() - before + bet;
    };
    EXPECT_TRUE(player->WaitUntil(isCounted, 5)) << TextOf("Win/Amount");
    Spin("loss");
    ExpectTheBalanceOfTheServer();
    GoHome();
  }
}

// Not every server names scenes, and this game hears only of wins on its own reels.
TEST_F(StrangeReplyTest, WithoutASceneShowsItsWins) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("TubbleNRoo_5R");
  Object hearer;
  size_t wins = 0;
  Scenes::Instance()
      .Find("BaseGame")
      ->GetBelow<Games::Shared::WinsForwarder>()
      ->ForwardWins.Add({&hearer, [&](const Games::Shared::WinList& list) { wins = list.size(); }});
  server.DistortNext("machine/spin", "data.spinResult.Location", R"({"Game":"Base"})");
  Spin("win");
  EXPECT_GT(wins, 0u);
}

// It names reels and rows that aren't there.
TEST_F(StrangeReplyTest, ThatMissesTheReelsEndsTheSpin) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("DOV_GiftBox");
  server.DistortNext("machine/spin", "data.spinResult.SpinResult.Overlays.MathPosition",
                     R"({"0": [[], [], [], [], [], ["Letter"]], "-1": [["Letter"]], "9": [["Letter"]]})");
  Spin("three chain letters");
  ExpectTheBalanceOfTheServer();
  TakeComplaints();
}

// A number that is far too large must not take all of the memory, nor all of the player's time.
TEST_F(StrangeReplyTest, WithAHugeNumberIsPlayedAllTheSame) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("GlmBrsk");
  server.DistortNext("machine/spin", "data.spinResult.SpinResult.ReelHeights.0", "2147483647");
  Spin("loss");
  ExpectTheBalanceOfTheServer();
  GoHome();

  server.DistortNext("machine/info", "data.machineInfo.Paylines.Patterns.0", "[1000000000, 1, 1, 1, 1]");
  OpenTheGame();
  for (const auto* line : player->Find("GameRules")->AllBelow<Games::Shared::PaylineDiagram>(true)) {
    EXPECT_LE(line->rows, 5);
  }
  Spin("loss");
  GoHome();

  // He comes back into a bonus. Its coins have been paid, whatever is known of his picks.
  for (const auto& [name, value] : {std::pair("CurrentCycle", "1000000000"), std::pair("PickedIndices", "[3, 3]")}) {
    SCOPED_TRACE(name);
    OpenTheGame("GimboRella");
    server.DealNext({"two buckets"});
    ASSERT_TRUE(player->Tap("Spin"));
    for (int pick = 0; pick < 2; ++pick) {
      ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
      player->Tap(OpenPicks().front()->GameObject());
      player->Watch(0.5f);
    }
    Kill();
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    server.DistortNext("machine/info", std::string("data.machineInfo.PowerHitData.GameData.") + name, value);
    OpenTheGame("GimboRella");
    ComeHome();
    ExpectTheBalanceOfTheServer();
    GoHome();
  }
  TakeComplaints();
}

// What it should tell of a pick is damaged. The pick has been made all the same, and its coins are there in the end.
TEST_F(StrangeReplyTest, ThatHidesAPickLetsThePlayerPickOn) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("BartoLindle");
  for (const int damaged : {1, 2}) {
    SCOPED_TRACE(damaged);
    server.DealNext({"three toolboxes"});
    ASSERT_TRUE(player->Tap("Spin"));
    for (int pick = 1; pick <= damaged; ++pick) {
      ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
      player->Watch(0.5f);
      if (pick == damaged) server.DistortNext("machine/spin", "data.spinResult.SpinResult.HandyManBonus", "null");
      player->Tap(OpenPicks().front()->GameObject());
      player->Watch(0.5f);
    }
    ComeHome();
    ExpectTheBalanceOfTheServer();
    TakeComplaints();
  }
}

// He drums on the table meanwhile.
TEST_F(StrangeReplyTest, IsNotSuspectedWhenThePlayerThinksForLong) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  for (const auto& [game, outcome] : {std::pair("IvrKss_5R", "pick"), std::pair("DOV_GiftBox", "parcels")}) {
    SCOPED_TRACE(game);
    OpenTheGame(game);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    const auto isAsked = [&] {
      return std::ranges::any_of(player->FindAll<Games::Shared::IOffer>(),
                                 [](const auto* offer) { return offer->WaitsForThePlayer(); });
    };
    ASSERT_TRUE(player->WaitUntil(isAsked));
    for (int taps = 0; taps < 60; ++taps) {
      player->Tap("Coins");
      player->Watch(2);
    }
    EXPECT_TRUE(isAsked());
    ComeHome();
    ExpectTheBalanceOfTheServer();
    GoHome();
  }
}

// Nobody has understood the answer to the last spin, and the player opens another game. It has three reels.
TEST_F(StrangeReplyTest, ToALeftGameMovesNoReelsOfTheNext) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame();
  server.DistortNext("machine/spin", "command", "null");
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.5f);
  PressBackKey();
  ASSERT_TRUE(player->Tap("Accept"));
  EXPECT_NE(TakeLog(), "");
  OpenTheGame("TrpOstrano7");
  player->Watch(8);  // in which unanswered requests are sent again
  ExpectTheBalanceOfTheServer();
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}

// Four strips for five reels: the game is not opened, and the player may try again.
TEST_F(StrangeReplyTest, WithoutAStripOpensNoGame) {
  Start();
  EnterTheLobby();
  server.SetSilent(true);
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil([] { return Scenes::Instance().Find("BaseGame"); }));
  player->Watch(1);
  server.SetSilent(false);
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerMessageEvent(FromJson(
          R"({"command":"machine/info","requestId":"strange","data":{"machineId":"IvrKss_5R","machineInfo":{
              "Reels":{"Rows":3,"Strips":{"0":["M1"],"1":["M1"],"2":["M1"],"3":["M1"]}}}}})"));
  player->Watch(2);
  EXPECT_NE(TakeLog(), "");
  EXPECT_FALSE(Integration::IGameLayer::Instance()->Loaded());
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  if (!Integration::IGameLayer::Instance()->Loaded()) OpenTheGame();
  Spin("loss");
}

// One of the two games that are played side by side.
TEST_F(StrangeReplyTest, WithoutAStripForAPartOfItOpensNoGame) {
  Start();
  EnterTheLobby();
  const std::string strips = "data.machineInfo.ZoziduGame.Reels.Strips";
  for (const auto& [place, value] : {std::pair(strips, R"({"0": []})"), {strips + ".1", "[]"}, {strips + ".1", "7"}}) {
    SCOPED_TRACE(place + " " + value);
    server.DistortNext("machine/info", place, value);
    ASSERT_TRUE(TapTheGame("UmbrvXlo"));
    ASSERT_TRUE(player->WaitFor("Accept", 10));
    EXPECT_FALSE(Integration::IGameLayer::Instance()->Loaded());
    EXPECT_NE(TakeLog(), "");
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Accept"));
    player->Watch(1);
  }
}

// Whole reels of one symbol, and then a spin that says nothing of such: the reels show what the server has dealt.
TEST_F(StrangeReplyTest, WithoutStacksForgetsTheLastOnes) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  OpenTheGame("NmbrFrGms");
  Spin("four king stacks");
  Object watcher;
  std::vector<std::string> dealt, shown;
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerMessageEvent.Add({&watcher, [&](const INetworkData& reply) {
                                  const INetworkData window = reply["data"]["spinResult"]["SpinResult"]["SymbolWindow"];
                                  if (window) dealt = window["0"].GetStringArrayData();
                                }});
  server.DistortNext("machine/spin", "data.spinResult.SpinEffects", "{}");
  Spin("loss");
  const auto* reels = Scenes::Instance().Find("BaseGame")->GetBelow<Games::Shared::ReelContainer>();
  for (const auto& symbol : reels->reels.at(0)->DisplayingSymbols()) shown.push_back(symbol->symbolName);
  EXPECT_EQ(shown, dealt);
}

// Whoever has asked for something gets his buttons back, and is not held by a wheel that turns for ever.
TEST_F(StrangeReplyTest, ThatNobodyCanReadIsAsGoodAsRefused) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  CloseAllPopups();
  const struct {
    const char *path, *value;
  } answers[] = {{"data", "null"}, {"data.delivered", "5"}, {"data.delivered.winningIndex", "99"}};
  for (const auto& answer : answers) {
    SCOPED_TRACE(std::string(answer.path) + " " + answer.value);
    server.DistortNext(ServerCommands::DailyBonusCollect, answer.path, answer.value);
    ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
    ASSERT_TRUE(player->WaitFor("Turn"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Turn"));
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("DailyBonus(Clone)") || player->Find("Result"); }, 30));
    CloseAllPopups();
    server.PassTime(24 * 60 * 60);
    player->Watch(2);
    CloseAllPopups();
    TakeComplaints();
  }

  server.DistortNext(ServerCommands::HourlyBonusCollect, "data", "null");
  ASSERT_TRUE(player->Tap("Footer_PeriodicBonus(Clone)"));
  player->Watch(1);
  OpenTheGame();
}
