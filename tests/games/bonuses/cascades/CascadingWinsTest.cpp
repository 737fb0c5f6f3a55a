#include "FromJson.h"
#include "games/bonuses/cascades/CascadingWinController.h"
#include "games/core/GameTest.h"
#include "games/core/data/conditions/WinConditions.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

namespace {

// Remembers what the meter was told: "total+win".
class MeterCabinet : public TestCabinet {
 public:
  void SetSpinResult(const SpinResult& result) override {
    told += FormatNumber(result.TotalWinnings) + "+" + FormatNumber(result.SpinWinnings) + " ";
  }
  float PlayWinRollupAnimation() override {
    WinRollupCompleteEvent(false);
    return 0;
  }
  std::string told;
};

class Control : public Vorq::Cabinet::GameLayer {
 public:
  bool GameHasControl() const override { return true; }
};

// Reels that fall when the test says so.
class TestReels : public ReelController {
 public:
  void CascadeReels(const SymbolNames&, const std::vector<std::vector<int>>&, float, float, float,
                    const Event<>& cascadeFinished, bool) override {
    ++falls;
    finished = cascadeFinished;
  }
  void SlamCascades() override { finished = {}; }
  void SnapSymbolWindow(const SymbolNames& window, const std::vector<int>& offsets) override {
    shown = window[0][0] + std::to_string(offsets[0]);
  }
  int falls = 0;
  Event<> finished;
  std::string shown;
};

// A win of 100, and falls that win 50, 20 and nothing.
const char* const spin = R"({"Location":{"Scene":"BaseGame"},"SpinResult":{
  "Winnings":{"Total":170,"WaysWins":{"0":{"WinType":5,"WinName":"A","Amount":100}}},
  "CascadingReels":{
    "0":{"NewSymbolWindow":{"0":["X","Y"]},"RemovedSymbols":[[0,0],[0,1],[2],[1,2,3]],"NewWins":{"WaysWins":{"0":{"WinType":5,"WinName":"B","Amount":50}}}},
    "1":{"NewSymbolWindow":{"0":["Y","Z"]},"RemovedSymbols":[[0,1]],"NewWins":{"WaysWins":{"0":{"WinType":5,"WinName":"C","Amount":20}}}},
    "2":{"NewSymbolWindow":{"0":["Z","Z"]},"RemovedSymbols":[],"NewWins":{},"WasBonusTriggered":true}}}})";

class CascadingWinsTest : public GameTest {
 protected:
  CascadingWinsTest() {
    ICabinetManager::Use<MeterCabinet>();
    IGameLayer::Use<Control>();
    reels.reelContainer = &container;
    container.reels = {&area.AddChild("Reel").Add<Reel>()};
    auto& pool = area.Add<SymbolPool>();
    pool.symbolList = &area.Add<SymbolList>();
    container.symbolPool = &pool;
    controller.winsForwarder = &forwarder;
    controller.reelController = &reels;
    controller.updateWinsListeners = {&wins};
    controller.postCascadePauseTime = 0;
    controller.hasCascadesCondition = &has;
    wins.wins = {{"C", WinType::WaysWin}};
    step.cascadingWinController = &controller;
    step.cascadeWinCycle = &show;
    area.SetActive(true);
    Frames(1);
    TestStep::diary.clear();
  }
  MeterCabinet& Meter() { return dynamic_cast<MeterCabinet&>(*ICabinetManager::Instance()); }
  void Hear(const std::string& outcome) {
    forwarder.PreDataForwarded("machine/spin");
    forwarder.ForwardData(FromJson(outcome));
    controller.AllDataForwarded("machine/spin");
  }
  std::string Told() { return std::exchange(Meter().told, ""); }
  void Perform() {
    finished = 0;
    step.PerformDelayAction({&listener, [this](IDelayElement&) { ++finished; }});
  }
  void Fall() { reels.finished.Take()(); }

  SceneObject& area = stage.AddChild("Game", false);
  ReelContainer& container = area.Add<ReelContainer>();
  TestReels& reels = area.Add<TestReels>();
  CascadingWinsForwarder& forwarder = area.Add<CascadingWinsForwarder>();
  SetableCondition& has = area.Add<SetableCondition>();
  WinCondition& wins = area.Add<WinCondition>();
  TestStep& show = area.AddChild("show").Add<TestStep>();
  CascadingWinController& controller = area.Add<CascadingWinController>();
  DelayedCascadeWins& step = area.Add<DelayedCascadeWins>();
  Object listener;
  int finished = 0;
};

}  // namespace

TEST_F(CascadingWinsTest, LetsWinsAndFallsTakeTurns) {
  Hear(spin);
  EXPECT_TRUE(has.Passes());
  Perform();
  EXPECT_EQ(Told(), "100+100 ");
  EXPECT_EQ(reels.falls, 0) << "the win is still shown";
  EXPECT_FALSE(Casino().popupsAllowed);
  show.Finish();
  EXPECT_EQ(controller.CurrentCascadeData()->removedSymbols, (std::vector<std::vector<int>>{{0, 1}}));
  Fall();
  EXPECT_EQ(Told(), "150+50 ");
  EXPECT_FALSE(wins.Passes());
  show.Finish();
  for (const char* late : {"machine/presentationComplete", "bonus/pick"}) controller.AllDataForwarded(late);
  Fall();
  EXPECT_EQ(Told(), "170+20 ");
  EXPECT_TRUE(wins.Passes());
  show.Finish();
  EXPECT_TRUE(controller.CurrentCascadeData()->wasBonusTriggered);
  EXPECT_EQ(finished, 0);
  Fall();
  EXPECT_EQ(Told(), "170+0 ");
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(reels.falls, 3);
  EXPECT_EQ(reels.shown, "Z-3");
  EXPECT_FALSE(Casino().popupsAllowed);
  controller.Cleanup();
  EXPECT_TRUE(Casino().popupsAllowed);
}

// Whenever he interrupts it: the meter has the whole sum, the reels the last window, and nothing goes on.
TEST_F(CascadingWinsTest, EndsWithTheWholeSum) {
  const char* const told[] = {"100+100 170+70 ", "100+100 170+70 ", "100+100 150+50 170+20 ", "100+100 150+50 170+20 ",
                              "100+100 150+50 170+20 170+0 "};
  for (int steps = 0; steps < 5; ++steps) {
    SCOPED_TRACE(steps);
    Hear(spin);
    Perform();
    for (int i = 0; i < steps; ++i) i % 2 == 0 ? show.Finish() : Fall();
    step.InterruptReset(true);
    EXPECT_EQ(Told(), told[steps]);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(reels.shown, "Z-3");
    Meter().WinRollupCompleteEvent(false);
    controller.Cleanup();
    EXPECT_TRUE(Casino().popupsAllowed);
    reels.finished.Take()();
    show.Finish();
    Frames(60);
    EXPECT_EQ(Told(), "");
  }
}

TEST_F(CascadingWinsTest, EndsWhereNothingFalls) {
  Hear(R"({"SpinResult":{"Winnings":{"Total":30,"WaysWins":{"0":{"WinType":5,"WinName":"A","Amount":30}}}}})");
  EXPECT_FALSE(has.Passes());
  Perform();
  show.Finish();
  EXPECT_EQ(Told(), "30+30 30+0 ");
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(reels.falls, 0);
  controller.Cleanup();
  EXPECT_TRUE(Casino().popupsAllowed);
}

// What lies on a reel wins there, whichever fall has brought it, and goes to no symbol that vanishes with the next one.
TEST_F(CascadingWinsTest, PutsThingsOnSymbolsThatStay) {
  auto& overlays = area.Add<CascadingWinsOverlayDataForwarder>();
  class Window : public Component, public virtual IDataReceived<SymbolNames> {};
  auto& window = area.Add<Window>();
  overlays.symbolWindowForwarder = &window;
  overlays.symbolPriorities = {"WILD_X", "A", "K"};
  auto& wins = area.AddChild("Wins").Add<CascadingWinsForwarder>();
  wins.overlayDataForwarder = &overlays;
  std::string places;
  wins.ForwardCascadeWins.Add({&listener, [&](const Counted<CascadesData>& data) {
                                 for (const auto& cascade : data->cascadeWins) {
                                   for (const auto& win : cascade.winData) {
                                     for (const auto& at : win->SymbolLocations)
                                       places += std::to_string(at.reel) + "." + std::to_string(at.row) + " ";
                                   }
                                 }
                               }});
  Frames(1);
  const INetworkData reply =
      FromJson(R"({"SpinResult":{"Overlays":{"PresentationPosition":{"0":["Orb",""],"1":["Orb"]}},
    "Winnings":{"Total":9},"CascadingReels":{
      "0":{"NewSymbolWindow":{"0":["K","A","WILD"],"1":["K","A","K"],"2":["A","A","A"]},"RemovedSymbols":[[0,2],[1,0],[1,1],[1,2]],"Overlays":{"PresentationPosition":{"2":["Orb"]}},"NewWins":{}},
      "1":{"NewSymbolWindow":{"0":["K","A","WILD"],"1":["K","A","K"],"2":["A","A","A"]},"RemovedSymbols":[[2,0],[2,1]],"Overlays":{"PresentationPosition":{}},
           "NewWins":{"OverlayWins":{"0":{"WinType":4,"WinName":"Orbs","Amount":9,"Locations":[[2,0],[0,0],[1,0]]},
                                     "1":{"WinType":4,"WinName":"Nowhere"}}}}}}})");
  wins.PreDataForwarded("machine/spin");
  overlays.PreDataForwarded("machine/spin");
  wins.ForwardData(reply);
  EXPECT_EQ(places, "") << "it waits for the overlays";
  window.DataReceived({{"K", "A", "WILD"}, {"K", "A", "K"}, {"A", "A", "A"}});
  overlays.ForwardData(reply["SpinResult"]);
  // The wild goes, so the A has it. Of the second reel all go: then the best one will do.
  EXPECT_EQ(places, "2.2 0.1 1.1 ");
}

}  // namespace Games::Shared
