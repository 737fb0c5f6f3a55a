#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/core/anticipation/AnticipationController.h"
#include "games/core/anticipation/patterns/ScatterPattern.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/YorrinDl_5R/YorrinDellMultiplierWins.h"
#include "games/titles/YorrinDl_5R/YorrinDellSmartAnimationPresentation.h"

namespace Games::YorrinDl_5R {
namespace {

Ref<Clip> TestClip(const std::string& name) {
  static const Bundle clips("blossoms", {{"Float.clip.json", R"({ "length": 1.5 })"},
                                         {"Land.clip.json", R"({ "length": 1 })"},
                                         {"Sink.clip.json", R"({ "length": 1 })"}});
  return clips.Get<Clip>(name);
}

struct Wide : Component, virtual IConditional {
  bool Passes() const override { return passes; }
  bool passes = true;
};

// A branch with a blossom for 2 and one for 3 times. Symbols are called by their first letter: W2, W3, BW3.
class YorrinDl_5RBlossomsTest : public SpinningReels {
 protected:
  YorrinDl_5RBlossomsTest() {
    auto& list = stage.AddChild("More", false).Add<SymbolList>();
    for (const std::string name : {"A", "B", "C", "D", "E", "F", "G", "W2", "W3", "BW2", "BW3"}) {
      auto& symbol = list.Owner().AddChild(name).Add<Symbol>();
      symbol.Owner().Add<ClipPlayer>().Add(TestClip("Sink"));
      list.allSymbolReferences.push_back(&symbol);
      if (name.size() > 1) pool.symbolInfo.push_back({name, 0, {}});
    }
    pool.symbolList = &list;
    branch.floatingWildsDataForwarder = &data;
    branch.reelContainer = &reels;
    branch.winsForwarder = &wins;
    for (int i = 0; i < 2; ++i) {
      auto& blossom = parts.AddChild("Blossom").Add<FloatingWildController>();
      blossom.floatAnimation = &blossom.Owner().Add<ClipPlayer>();
      blossom.floatClips.assign(12, {TestClip("Float"), 0.4f});
      blossom.non43Condtiion = &wide;
      branch.floatAnimations.push_back(&blossom);
    }
    Begin({0, 0, 0, 0});
  }
  void Say(const std::string& blossoms) { data.ForwardData(FromJson(R"({ "at": )" + blossoms + "}")["at"]); }
  std::string Shown(int reel) { return Window(ReelAt(reel)).substr(1, Window(ReelAt(reel)).size() - 2); }
  bool Falls() const { return branch.IsAwaited(); }

  Object caller;
  Wide& wide = parts.Add<Wide>();
  WinsForwarder& wins = parts.Add<WinsForwarder>();
  FloatingWildsDataForwarder& data = parts.Add<FloatingWildsDataForwarder>();
  FloatingWildsController& branch = parts.Add<FloatingWildsController>();
  const DelayCallback done{&caller, [](IDelayElement&) {}};
};

struct WindowForwarder : Object, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

struct Mover : Component, virtual ISymbolAnimationPlayer {
  void PerformAnimation(Symbol&, const SymbolAnimationCallback&) override { ++moving; }
  void StopAnimation(Symbol&) override { --moving; }
  int moving = 0;
};

}  // namespace

TEST_F(YorrinDl_5RBlossomsTest, FallOneAfterAnother) {
  Say(R"([{ "Loc": [0, 0], "Mult": 2 }, { "Loc": [2, 0], "Mult": 3 }])");
  branch.PerformDelayAction(done);
  Frames(60);
  EXPECT_EQ(Shown(0), "ABC") << "it is on its way for 1.1 seconds, as the screen is wide";
  Frames(50);
  EXPECT_EQ(Shown(0), "W2BC");
  EXPECT_EQ(Shown(2), "ABC");
  Frames(120);
  EXPECT_EQ(Shown(2), "W3BC");
  EXPECT_FALSE(Falls());
}

TEST_F(YorrinDl_5RBlossomsTest, DoNotWaitForOneThatKnowsNoWay) {
  branch.floatAnimations[0]->floatClips.clear();
  Say(R"([{ "Loc": [0, 0], "Mult": 2 }, { "Loc": [1, 0], "Mult": 2 }, { "Loc": [2, 2], "Mult": 3 }])");
  branch.PerformDelayAction(done);
  EXPECT_NE(TakeLog().find("Yorrin Dell - Floating wild clip not found. Parent Object - "), std::string::npos);
  EXPECT_EQ(Shown(0) + Shown(1), "W2BCW2BC");
  EXPECT_TRUE(Falls());
  branch.InterruptReset(true);
  EXPECT_EQ(Shown(2), "ABW3");
  EXPECT_FALSE(Falls());
}

TEST_F(YorrinDl_5RBlossomsTest, LeaveABonusSymbolWhatItIs) {
  Say(R"([{ "Loc": [0, 1], "Mult": 3 }])");
  branch.AllDataForwarded(ServerCommands::GetMachineInfo);
  EXPECT_EQ(Shown(0), "ABW3C") << "the game has opened with it";
}

TEST_F(YorrinDl_5RBlossomsTest, BelongToAllWaysThatWin) {
  const auto win = [](WinType type, std::vector<SymbolLocation> places) {
    auto made = MakeCounted<IWinData>();
    made->WinType = type;
    made->SymbolLocations = std::move(places);
    return made;
  };
  const auto first = win(WinType::WaysWin, {{0, 0}, {1, 0}}), second = win(WinType::WaysWin, {{0, 1}});
  const auto scatter = win(WinType::ScatterWin, {{0, 2}});
  wins.ForwardWins({first, second, scatter});
  Say(R"([{ "Loc": [1, 0], "Mult": 2 }, { "Loc": [3, 2], "Mult": 3 }])");
  branch.AllDataForwarded(ServerCommands::GetSpinResult);
  EXPECT_EQ(first->SymbolLocations, (std::vector<SymbolLocation>{{0, 0}, {1, 0}, {3, 2}}));
  EXPECT_EQ(second->SymbolLocations, (std::vector<SymbolLocation>{{0, 1}, {3, 2}}));
  EXPECT_EQ(scatter->SymbolLocations.size(), 1);
  EXPECT_FALSE(branch.IsMultiplierNonWild({1, 0}));
  EXPECT_TRUE(branch.IsMultiplierNonWild({3, 2}));
  EXPECT_EQ(branch.WinDataWithMultipliers().size(), 3);

  branch.PreDataForwarded(ServerCommands::GetSpinResult);
  EXPECT_FALSE(branch.IsMultiplierNonWild({3, 2}));
  EXPECT_TRUE(branch.WinDataWithMultipliers().empty());
}

TEST_F(YorrinDl_5RBlossomsTest, MakeTheBearSneezeOnceMore) {
  auto& sneezes = parts.AddChild("Bear", false).Add<DelayPerFloatingWild>();
  auto& sneeze = stage.AddChild("a").Add<TestStep>();
  sneeze.finishesAtOnce = true;
  sneezes.floatingWildsDataForwarder = &data;
  sneezes.perWildDelay = &sneeze;
  sneezes.Owner().SetActive(true);
  TestStep::diary.clear();
  sneezes.PerformDelayAction(done);
  EXPECT_EQ(TestStep::diary, "");
  Say(R"([{ "Loc": [0, 0], "Mult": 2 }, { "Loc": [2, 1], "Mult": 3 }])");
  sneezes.PerformDelayAction(done);
  EXPECT_EQ(TestStep::diary, "aaa");
}

// Two A are wanted. They can only come on the first and on the third reel.
TEST_F(YorrinDl_5RBlossomsTest, PepperGivesUpWhenNoMoreComes) {
  WindowForwarder window;
  SceneObject& hopes = stage.AddChild("Hopes", false);
  auto& pattern = hopes.Add<ScatterPattern>();
  pattern.minHitsForWin = 2;
  pattern.winningSymbols = {"A"};
  pattern.inelligibleReels = {1, 3};
  auto& mover = hopes.Add<Mover>();
  auto& pepper = hopes.Add<YorrinDellSmartAnimationPresentation>();
  pepper.reelContainer = &reels;
  pepper.applicablePatterns = {&pattern};
  pepper.smartInfo = {{"", &mover, true}};
  pepper.smartResetClip = TestClip("Sink");
  auto& controller = hopes.Add<AnticipationController>();
  controller.reelContainer = &reels;
  controller.symbolWindowForwarder = &window;
  controller.allAnticipationPatterns = {&pattern};
  controller.bouncePresentationObjects = {&pepper};
  hopes.SetActive(true);
  Frames(1);

  StartSpin();
  window.SymbolWindowChanged({{"A", "B", "C"}, {"C", "D", "E"}, {"C", "D", "E"}, {"C", "D", "E"}}, false);
  reels.SetReelStops({0, 2, 2, 2});
  const auto sinks = [&] { return reels.Reel(0)->GetSymbol(0)->Get<ClipPlayer>()->IsPlaying("Sink"); };
  while (!ReelAt(1).IsIdle()) Frames(1);
  EXPECT_EQ(mover.moving, 1);
  EXPECT_FALSE(sinks());
  while (!ReelAt(2).IsIdle()) Frames(1);
  EXPECT_EQ(mover.moving, 0);
  EXPECT_TRUE(sinks());
}

}  // namespace Games::YorrinDl_5R
