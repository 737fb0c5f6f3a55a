#include <fmt/format.h>

#include "FromJson.h"
#include "TestCabinet.h"
#include "WorldTest.h"
#include "cabinet/dash/SpinButton.h"
#include "casino/lobby/LobbyTest.h"
#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/reels/ReelArea.h"
#include "tools/qa/testing/GameTestingManager.h"
#include "tools/qa/tests/GameSpecificTests.h"

namespace Games::Shared::UnitTesting {
namespace {

using Integration::CabinetInterface::ICabinetManager;

// A game that is open and waits for the player.
struct OpenGame final : Vorq::Casino::TestGameLayer {
  bool Loaded() const override { return true; }
  bool GameHasControl() const override { return true; }
};

struct GameScene final : Component, virtual Integration::IScene {
  std::string SceneName() const override { return "BaseGame"; }
  void ShowScene() override {}
  void HideScene() override {}
};

struct Thing final : Component, virtual IColliderHandler, virtual IOffer {
  void OnColliderClick() override { touched.insert(Owner().name); }
  bool WaitsForThePlayer() const override { return isOffered; }
  bool isOffered = false;
  static inline std::set<std::string> touched;
};

// The hand of the testers beside a game, a lobby and a cabinet.
class TestInputHelperTest : public WorldTest {
 protected:
  TestInputHelperTest() {
    Integration::IGameLayer::Use<OpenGame>();
    stage.Add<GameScene>();
  }
  static Thing& Put(SceneObject& scene, const char* name) {
    SceneObject& thing = scene.AddChild(name);
    thing.Add<BoxCollider2D>();
    return thing.Add<Thing>();
  }
  std::string Play(ITestInputHelper& hand, int frames) {
    for (int i = 0; i < frames; ++i) {
      Frames(1);
      hand.SimulateInput();
    }
    std::string names;
    for (const std::string& each : std::exchange(Thing::touched, {})) names += each + " ";
    return names;
  }
};

// A machine with an outcome that could be asked for.
class SpinTestTest : public WorldTest {
 protected:
  SpinTestTest() {
    Integration::IGameLayer::Use<OpenGame>();
    ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    stage.Add<GameTestingManager>().HearServer(FromJson(R"({"command":"machine/info","data":{"machineInfo":{
        "CheatCodes":[{"CheatName":"Match 3 >Trigger >Random","CheatCode":7}]}}})"));
  }
  static void CountAWin(float seconds) {
    ICabinetManager::Instance()->WinRollupStartedEvent(seconds);
    ICabinetManager::Instance()->WinRollupCompleteEvent(false);
  }
};

// One that wins a jackpot with three alike. The machine says which level, what it pays, and what was picked.
class Match3JackpotTestTest : public SpinTestTest {
 protected:
  Match3JackpotTestTest() {
    stage.Add<TransitionController>();
    stage.AddChild("Spin").Add<Vorq::Cabinet::SpinButton>();
    test.Load(
        R"({ "components": [ { "Games.Shared.UnitTesting.Match3JackpotTest": { "onlyWhereOffered": true } } ] })");
  }

  std::string Complaints(const char* level, int paid, const char* picks, int celebrated) {
    const Ref<Match3JackpotTest> match = test.Get<Match3JackpotTest>();
    std::string complaints;
    Object hearer;
    match->OnTestComplete.Add({&hearer, [&](const TestResult& result) {
                                 for (const TestMessage& each : result.Messages()) {
                                   if (each.Type == TestMessageType::Error) complaints += each.Message + " ";
                                 }
                               }});
    const auto hear = [&](const std::string& command, const std::string& data) {
      match->OnServerMessageEvent(command, FromJson(R"({"data":)" + data + "}"));
    };
    match->Perform();
    hear("machine/spin/cheat",
         R"({"spinResult":{"Location":{"Game":"Base"},"NextLocation":{"Game":"PickThreeBonus"}}})");
    hear("machine/spin",
         fmt::format(R"({{"spinResult":{{"Location":{{"Game":"PickThreeBonus"}},"NextLocation":{{"Game":"Base"}},
        "Modules":{{"PT":{{"Progressives":{{"Level1":{{"Triggered":false}},"{}":{{"Triggered":true}}}}}}}},
        "SpinResult":{{"Winnings":{{"OverlayWins":[{{"Amount":500,"ProgressiveLevelName":"Level{}"}}]}},
                       "PickThreeBonusParameters":{{"Picks":{}}}}}}}}})",
                     level, paid, picks));
    if (celebrated > 0) hear("ProgressiveJackpotHit", fmt::format(R"({{"topAwardWin":{}}})", celebrated));
    CountAWin(1);
    EXPECT_TRUE(match->IsActive()) << "the server has not heard yet that the bonus was seen";
    hear("machine/presentationComplete", "{}");
    CountAWin(1);
    EXPECT_FALSE(match->IsActive());
    return complaints;
  }

  SceneObject& test = stage.AddChild("Three alike");
};

}  // namespace

TEST_F(TestInputHelperTest, KeepsOffTheCasinoAroundTheGame) {
  SceneObject& cabinet = World::Instance().Root().AddChild("Start");
  for (const char* name : {"BuyCoins", "SignOut", "BonusSlamButton"}) Put(cabinet, name);
  for (const char* name : {"Chest", "Leave"}) Put(stage, name);
  TestInputHelper hand;
  VIPInputHelper other;
  for (TestInputHelper* each : {&hand, static_cast<TestInputHelper*>(&other)}) {
    each->IgnoreColliders({"Leave"});
    each->Initialize();
  }
  EXPECT_EQ(Play(hand, 100), "Chest ");
  EXPECT_EQ(Play(other, 100), "BonusSlamButton Chest ");
  hand.SetEnabled(false);
  EXPECT_EQ(Play(hand, 10), "");
}

TEST_F(TestInputHelperTest, HearsFromTheSceneWhatToLeaveAlone) {
  Put(stage, "Chest");
  Put(stage, "Leave").isOffered = true;
  SceneObject& object = stage.AddChild("Hand");
  object.Load(
      R"({ "components": [ { "Games.Shared.UnitTesting.TestInputHelperComponent": { "ignoredColliders": [ "Leave" ] } } ] })");
  TestInputHelperComponent& hand = *object.Get<TestInputHelperComponent>();
  hand.Initialize();
  EXPECT_EQ(Play(hand, 100), "Chest ");
  hand.SetEnabled(false);
  EXPECT_EQ(Play(hand, 10), "");
}

TEST_F(TestInputHelperTest, LooksAgainWhereThingsToPickComeLate) {
  TorveLissaTestInputHelper hand;
  hand.Initialize();
  Put(stage, "Door");
  auto& locations = stage.Add<GameLocationManager>();
  locations.SetGameLocation("Base", "Base", false);
  EXPECT_EQ(Play(hand, 100), "");
  locations.SetGameLocation("PickBonus", "Base", true);
  EXPECT_EQ(Play(hand, 100), "Door ");
}

// It leaves the outcome to the server, and waits until a spin has won something at home.
TEST_F(SpinTestTest, PlaysAGameThatBringsNoTests) {
  auto& test = stage.AddChild("Test").Add<DefaultSpinTest>();
  std::string ends, notes;
  Object hearer;
  test.OnTestComplete.Add({&hearer, [&](const TestResult& result) {
                             ends += result.Passed() ? "passed " : "failed ";
                             for (const TestMessage& each : result.Messages()) notes += each.Message + ", ";
                           }});
  test.Perform();
  EXPECT_EQ(std::exchange(ends, ""), "failed ");
  EXPECT_EQ(std::exchange(notes, ""), "Reel Container Not Found, ");

  SceneObject& machine = stage.AddChild("Machine", false);
  auto& reels = machine.Add<ReelContainer>();
  reels.symbolPool = &machine.Add<SymbolPool>();
  reels.symbolPool->symbolList = &machine.Add<SymbolList>();
  machine.SetActive(true);
  stage.AddChild("Spin").Add<Vorq::Cabinet::SpinButton>();
  test.Perform();
  CountAWin(1);
  EXPECT_TRUE(test.IsActive()) << "that was the win of the spin before";
  for (const char* next : {"FreeGames", "Base"}) {
    test.OnServerMessageEvent("machine/spin",
                              FromJson(std::string(R"({"data":{"spinResult":{"Location":{"Game":"Base"},)") +
                                       R"("NextLocation":{"Game":")" + next + "\"}}}}"));
    test.OnServerMessageEvent("machine/presentationComplete", FromJson("{}"));
    EXPECT_TRUE(test.IsActive());
    CountAWin(1);
  }
  EXPECT_EQ(ends, "passed ");
  EXPECT_EQ(notes.find("cheat"), std::string::npos) << notes;
}

class GameTestsTest : public ReelArea {};

// A reel shows A, B and C. WW is on no strip: it flies over the reels.
TEST_F(GameTestsTest, TestersCompareWhatReelsCanShow) {
  Integration::IGameLayer::Use<OpenGame>();
  ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
  stage.Add<GameTestingManager>();
  auto& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  reels.reels = {&AddReel(0)};
  reels.symbolPool = &pool;
  reels.Owner().SetActive(true);
  Frames(1);
  reels.Initialize(3, {strip}, {}, {0});
  stage.AddChild("Spin").Add<Vorq::Cabinet::SpinButton>();
  auto& test = stage.AddChild("Test").Add<SymbolWindowTest>();
  bool isContent = false;
  test.OnTestComplete.Add({&writer, [&](const TestResult& result) { isContent = result.Passed(); }});
  for (const auto& [told, matches] :
       {std::pair(R"("A","B","C")", true), {R"("A","WW","C")", true}, {R"("A","C","C")", false}}) {
    test.Perform();
    test.OnServerMessageEvent("machine/spin", FromJson(fmt::format(R"({{"data":{{"spinResult":{{
        "Location":{{"Game":"Base"}},"NextLocation":{{"Game":"Base"}},"SpinResult":{{"SymbolWindow":{{"0":[{}]}}}}}}}}}})",
                                                                   told)));
    ICabinetManager::Instance()->WinRollupStartedEvent(1);
    ICabinetManager::Instance()->WinRollupCompleteEvent(false);
    EXPECT_FALSE(test.IsActive());
    EXPECT_EQ(isContent, matches) << told;
  }
}

TEST_F(Match3JackpotTestTest, ComparesWhatWasPickedPaidAndCelebrated) {
  const char* const differ = "Progressive levels did not match! ";
  EXPECT_EQ(Complaints("Level3", 3, "[2,0,2,1,2]", 500), "");
  EXPECT_EQ(Complaints("Level2", 3, "[2,0,2,1,2]", 500), differ);
  EXPECT_EQ(Complaints("Level3", 3, "[0,1,0,1]", 500), differ);
  EXPECT_EQ(Complaints("Level3", 3, "[2,2,2]", 400), "Jackpot popup win didn't match spin response win! ");
  EXPECT_EQ(Complaints("Level3", 3, "[2,2,2]", 0), "Jackpot hit event did not occur. ");
}

}  // namespace Games::Shared::UnitTesting
