#include "TestCabinet.h"
#include "WinPresentationTest.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/media/steps/ParticleSteps.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/legacy/BonusFrenzy.h"
#include "games/core/wins/legacy/LegacySymbolAnimationController.h"
#include "games/core/wins/legacy/WinCycleControlSteps.h"

namespace Games::Shared {

using namespace Integration::CabinetInterface;

namespace {

// Writes down the wins for which it moves symbols.
struct Mover : Component, virtual ISymbolAnimationController {
  void SetSymbolWindow(const SymbolWindow&) override {}
  void AnimateSymbols(const std::vector<SymbolLocation>&, const std::string& winName) override { diary += winName; }
  void StopAnimations(bool) override { diary += "/"; }
  float GetSymbolAnimationDuration(const std::string& name, int, const std::string&) const override {
    return name == "long" ? 2.5f : -1;
  }
  std::string diary;
};

}  // namespace

// Three lines with a frame on each reel, and a window of one row.
class LegacyWinsTest : public SymbolRowTest {
 protected:
  LegacyWinsTest() {
    for (int line = 0; line < 3; ++line) {
      SceneObject& object = AddLine("L" + std::to_string(line));
      auto& payline = object.Add<LegacyPayline>();
      for (int reel = 0; reel < 3; ++reel) payline.winBoxes.push_back(AddLine("-").Get<LineRenderer>());
      lines.paylines.push_back(&payline);
    }
    for (int reel = 0; reel < 3; ++reel) {
      lines.winBoxes.push_back(AddLine("B" + std::to_string(reel)).Get<LineRenderer>());
    }
    lines.reelHeight = 1;
    cycle.paylineContainer = &lines;
    cycle.symbolAnimationController = &mover;
    cycle.winsForwarder = &wins;
    cycle.Owner().SetActive(true);
    Frames(1);
  }

  SceneObject& AddLine(const std::string& name) {
    SceneObject& object = stage.AddChild(name, false);
    object.Add<LineRenderer>();
    return object;
  }
  static Counted<IWinData> Win(WinType type, int index, std::int64_t pay, const std::string& name) {
    const auto win = SymbolRowTest::Win(index, {0, 1});
    win->WinType = type;
    win->AwardValue = pay;
    win->WinName = name;
    return win;
  }
  std::string Lit() const {
    std::string lit;
    for (const auto& child : stage.Children()) {
      if (child->Active() && child->Get<LineRenderer>()) lit += child->name;
    }
    return lit;
  }

  LegacyPaylineContainer& lines = stage.Add<LegacyPaylineContainer>();
  Mover& mover = stage.Add<Mover>();
  WinsForwarder& wins = stage.Add<WinsForwarder>();
  WinCycleController& cycle = stage.AddChild("Cycle", false).Add<WinCycleController>();
  int ends = 0;
  const DelayCallback ended{&stage, [this](IDelayElement&) { ++ends; }};
};

TEST_F(LegacyWinsTest, ShowsTheBestWinFirstAndGoesOn) {
  std::string text;
  cycle.WinDisplayed.Add({&stage, [&](const std::string& line, int) { text = line; }});
  cycle.allPaylinesDisplayTime = 1;
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a"), Win(WinType::ScatterWin, 0, 100, "s"),
                    Win(WinType::LineWin, 2, 40, "b"), Win(WinType::OverlayWin, 0, 500, "o")});
  cycle.PerformDelayAction(ended);
  EXPECT_EQ(Lit(), "L0L1L2") << "all lines together";
  Frames(62);
  EXPECT_EQ(Lit(), "B0B1");
  EXPECT_EQ(text, "<color=#FFFFFFFF>LINE 1 PAYS 100</color>");
  Frames(32);
  EXPECT_EQ(Lit(), "L1--");
  Frames(32);
  EXPECT_EQ(Lit(), "L2--");
  EXPECT_EQ(ends, 0);
  Frames(32);
  EXPECT_EQ(ends, 1) << "all have been shown";
  EXPECT_EQ(Lit(), "B0B1") << "and they go on";
  EXPECT_EQ(mover.diary, "s/a/b/s");

  auto& interrupt = stage.Add<DelayedInterruptWinCycle>();
  interrupt.paylineContainer = &lines;
  interrupt.winCycleController = &cycle;
  interrupt.PerformDelayAction(ended);
  Frames(100);
  EXPECT_EQ(Lit(), "");
  EXPECT_EQ(ends, 2);
  cycle.PerformDelayAction(ended);
  EXPECT_EQ(ends, 3) << "there is nothing left to show";
}

TEST_F(LegacyWinsTest, ShowsOneWinMoreUnlessThereIsNone) {
  ICabinetManager::Use<TestCabinet>();
  auto& iteration = stage.Add<DelayedWinCycleIteration>();
  iteration.winCycleController = &cycle;
  iteration.PerformDelayAction(ended);
  EXPECT_EQ(ends, 1) << "nobody waits for nothing";
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a"), Win(WinType::LineWin, 2, 30, "b")});
  iteration.PerformDelayAction(ended);
  Frames(20);
  EXPECT_EQ(ends, 1);
  Frames(20);
  EXPECT_EQ(ends, 2);
}

// A spin that follows at once puts them away, and may need them again.
TEST_F(LegacyWinsTest, LightsNothingOnceItIsStopped) {
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a"), Win(WinType::LineWin, 2, 30, "b")});
  cycle.PerformDelayAction({&stage, [&](IDelayElement&) { cycle.StopWinCycle(); }});
  Frames(100);
  EXPECT_EQ(Lit(), "");
}

TEST_F(LegacyWinsTest, ShowsOnlyWhatTriggersAFeature) {
  struct Switch : ConditionalBase {};
  auto& bonus = stage.Add<Switch>();
  bonus.SetPasses(true);
  cycle.playBonusInitiationConditional = &bonus;
  cycle.bonusWinNames = {"FG"};
  cycle.bonusInitiationWinNamePostfix = "Intro";
  cycle.playInitiationThenLoop = true;
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a"), Win(WinType::ScatterWin, 0, 0, "FG")});
  cycle.PerformDelayAction(ended);
  Frames(32);
  EXPECT_EQ(ends, 0);
  Frames(32);
  EXPECT_EQ(ends, 1) << "after the first of the repetitions";
  Frames(32);
  EXPECT_EQ(mover.diary, "FGIntro/FG/FG/FG");
}

// Who opens the rules meanwhile sees them no more.
TEST_F(LegacyWinsTest, GoesOnWhenItsWinsAreClearedMeanwhile) {
  struct Switch : ConditionalBase {};
  auto& bonus = stage.Add<Switch>();
  cycle.playBonusInitiationConditional = &bonus;
  cycle.bonusWinNames = {"FG"};
  cycle.playInitiationThenLoop = true;
  cycle.allPaylinesDisplayTime = 0.5f;
  for (const bool beginsBonus : {false, true}) {
    bonus.SetPasses(beginsBonus);
    wins.ForwardWins({Win(WinType::ScatterWin, 0, 100, "FG")});
    cycle.PerformDelayAction(ended);
    Frames(beginsBonus ? 40 : 20);
    cycle.ClearWins();
    Frames(40);
  }
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(Lit(), "");
}

// The game goes on when the player has seen it once. The symbol that has led to the bonus has the clip, the others
// don't.
TEST_F(LegacyWinsTest, RepeatsWhatLeadsToABonusUntilTheFrenzy) {
  struct Switch : ConditionalBase {};
  struct Reels : Component, virtual IReelController {
    Ref<IReelContainer> ReelContainer() const override { return row; }
    bool IsSpinning() const override { return false; }
    bool WillLand() const override { return false; }
    void PrepareSpin() override {}
    void Spin() override {}
    bool Slam() override { return false; }
    void CancelSpin() override {}
    Ref<IReelContainer> row;
  };
  static const Bundle clips(
      "frenzy_clips",
      {{"Frenzy.clip.json",
        R"({ "length": 1, "tracks": { ".": { "scale": [ [0, [1, 1, 1]], [0.5, [2, 2, 1]], [1, [1, 1, 1]] ] } } })"}});
  auto& bonus = stage.Add<Switch>();
  bonus.SetPasses(true);
  auto& loop = stage.AddChild("Loop", false).Add<BonusLoopWinCycleController>();
  loop.paylineContainer = &lines;
  loop.symbolAnimationController = &mover;
  loop.winsForwarder = &wins;
  loop.playBonusInitiationConditional = &bonus;
  loop.bonusWinNames = {"FG"};
  loop.Owner().SetActive(true);
  int finished = 0;
  loop.WinCycleFinished.Add({&stage, [&] { ++finished; }});
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a"), Win(WinType::ScatterWin, 0, 0, "FG")});
  loop.PerformDelayAction(ended);
  for (int time = 0; time < 4; ++time) {
    Frames(20);
    EXPECT_EQ(Lit(), "B0B1") << "only what has led there";
    Frames(12);
  }
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(finished, 1);

  auto& reels = stage.Add<Reels>();
  reels.row = &row;
  auto& rampUp = stage.Add<DelayedBonusSymbolRampUp>();
  rampUp.reelController = &reels;
  rampUp.winCycleController = &loop;
  rampUp.symbolFrenzyClip = clips.Get<Clip>("Frenzy");
  for (Cell& cell : row.cells) cell.symbol->Owner().Add<ClipPlayer>();
  SceneObject &first = row.cells[0].symbol->Owner(), &second = row.cells[1].symbol->Owner();
  first.Get<ClipPlayer>()->Add(rampUp.symbolFrenzyClip);
  rampUp.PerformDelayAction(ended);
  Frames(30);
  EXPECT_GT(first.localScale.x, 1.5f);
  EXPECT_EQ(second.localScale.x, 1);
  EXPECT_EQ(ends, 1);
  Frames(32);
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(first.localScale.x, 1);
  Frames(100);
  EXPECT_EQ(Lit(), "") << "nothing is shown any more";
}

TEST_F(LegacyWinsTest, RunsAStepForCertainWinsOnly) {
  TestStep::diary = "";
  auto& delay = stage.AddChild("Delay", false).Add<WinDelay>();
  auto& step = stage.AddChild("S").Add<TestStep>();
  step.finishesAtOnce = true;
  delay.winsForwarder = &wins;
  delay.delayElement = &step;
  delay.wins = {{"a", WinType::LineWin}};
  delay.Owner().SetActive(true);
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a")});
  delay.PerformDelayAction(ended);
  delay.numRequiredSymbols = 5;
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a")});
  delay.PerformDelayAction(ended);
  EXPECT_EQ(TestStep::diary, "S");
  EXPECT_EQ(ends, 2);
  delay.numRequiredSymbols = -1;
  delay.Cleanup();
  wins.ForwardWins({Win(WinType::LineWin, 1, 40, "a")});
  delay.PerformDelayAction(ended);
  EXPECT_EQ(TestStep::diary, "SS") << "in the next spin, too";

  auto& top = stage.AddChild("Top", false).Add<TopAwardDelay>();
  top.delayElement = &step;
  top.winsForwarder = &wins;
  top.wins = delay.wins;
  top.winMultiplier = 30;
  top.Owner().SetActive(true);
  for (const int times : {15, 30}) {
    const auto win = Win(WinType::LineWin, 1, 40, "a");
    win->PayMultiplier = times;
    wins.ForwardWins({win});
    top.PerformDelayAction(ended);
  }
  EXPECT_EQ(TestStep::diary, "SSS") << "only at that multiplier";
}

// A scene may be hidden while a win is shown, and come back.
TEST_F(LegacyWinsTest, KeepsItsLinesWhileTheSceneIsAway) {
  lines.ShowPayline(1, {{2, 0}, {1, 0}});
  EXPECT_FALSE(lines.ShowPayline(1, {{0, 0}}));
  EXPECT_EQ(Lit(), "L1--");
  stage.SetActive(false);
  stage.SetActive(true);
  EXPECT_EQ(Lit(), "L1--");
  EXPECT_TRUE(lines.HideAllPaylines(true));
  EXPECT_EQ(Lit(), "");
  EXPECT_FALSE(lines.HideAllPaylines(true));

  lines.paylines[1]->outline = AddLine("Outline").Get<LineRenderer>();
  for (int time = 0; time < 2; ++time) {
    lines.ShowPayline(1, {});
    EXPECT_EQ(Lit(), "L1Outline");
    lines.HideAllPaylines(true);
    EXPECT_EQ(Lit(), "");
  }
}

// The first symbol has a short intro, the second a long one, and the third none.
TEST_F(LegacyWinsTest, MovesSymbolsByItsTable) {
  static const Bundle clips(
      "legacy_clips",
      {{"Short.clip.json",
        R"({ "length": 0.3, "tracks": { ".": { "scale": [ [0, [1, 1, 1]], [0.3, [2, 2, 1]] ] } } })"},
       {"Long.clip.json", R"({ "length": 1, "tracks": { ".": { "scale": [ [0, [1, 1, 1]], [1, [2, 2, 1]] ] } } })"},
       {"Loop.clip.json", R"({ "length": 1, "loops": true, "tracks": { ".": { "scale": [ [0, [3, 3, 1]] ] } } })"}});
  const auto clip = [](const char* name) { return clips.Get<Clip>(name); };
  auto& controller = stage.AddChild("Table").Add<LegacySymbolAnimationController>();
  controller.symbolAnimationOffset = 5;
  controller.symbolAnimationEntries.resize(3);
  auto& entries = controller.symbolAnimationEntries;
  entries[0].symbolName = "A";
  entries[0].winIntroAnimation = clip("Short");
  entries[1].symbolName = "B";
  entries[1].symbolCount = 3;
  entries[1].winIntroAnimation = clip("Long");
  for (auto& entry : entries) entry.winAnimation = clip("Loop");
  for (Cell& cell : row.cells) cell.symbol->Owner().Add<ClipPlayer>();
  const auto sizes = [&] {
    std::string all;
    for (const Cell& cell : row.cells) all += std::to_string(std::lround(cell.symbol->Owner().localScale.x));
    return all;
  };
  controller.AnimateSymbols({{0, 0}}, "win");
  EXPECT_EQ(row.cells[0].symbol->Owner().localPosition.z, 0) << "it doesn't know the window yet";
  controller.SetSymbolWindow(row.DisplayingSymbols());
  controller.AnimateSymbols({{0, 0}, {1, 0}, {2, 0}}, "win");
  EXPECT_EQ(row.cells[0].symbol->Owner().localPosition.z, -5);
  Frames(20);
  EXPECT_EQ(sizes(), "213") << "the first one waits for the second";
  controller.StopAnimations(false);
  EXPECT_EQ(row.cells[0].symbol->Owner().localPosition.z, 0);
  Frames(80);
  EXPECT_NE(sizes(), "333") << "no loop begins afterwards";
  controller.AnimateSymbols({{0, 0}, {1, 0}, {2, 0}}, "win");
  Frames(65);
  EXPECT_EQ(sizes(), "333") << "all loops begin with the end of the longest intro";
  EXPECT_EQ(controller.GetSymbolAnimationDuration("A", 3, ""), 1);
}

TEST_F(LegacyWinsTest, SparklesOnWinningSymbols) {
  auto& mover = stage.Add<ParticleWinAnimation>();
  mover.delayParticleEffectByTime = 0.5f;
  std::vector<ParticleSystem*> sparks;
  for (int reel = 0; reel < 2; ++reel) {
    SceneObject& symbol = row.cells[reel].symbol->Owner();
    SceneObject& object = symbol.AddChild("Sparks", false);
    sparks.push_back(&object.Add<ParticleSystem>());
    sparks.back()->playOnEnable = false;
    sparks.back()->loops = true;
    object.SetActive(true);
    symbol.Add<ParticlePlayer>().system = sparks.back();
  }
  const auto sparkling = [&] {
    std::string seen;
    for (const ParticleSystem* each : sparks) seen += each->IsEmitting() ? "*" : "-";
    return seen;
  };
  mover.SetSymbolWindow(row.DisplayingSymbols());
  mover.AnimateSymbols({{1, 0}, {2, 0}}, "a");
  EXPECT_EQ(sparkling(), "--");
  Frames(35);
  EXPECT_EQ(sparkling(), "-*");
  mover.StopAnimations(false);
  EXPECT_EQ(sparkling(), "--");
  mover.AnimateSymbols({{0, 0}}, "a");
  mover.StopAnimations(false);
  Frames(35);
  EXPECT_EQ(sparkling(), "--") << "the win is over before they have begun";
}

}  // namespace Games::Shared
