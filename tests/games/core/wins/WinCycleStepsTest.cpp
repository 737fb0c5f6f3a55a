#include "games/core/steps/StepTest.h"
#include "games/core/wins/WinCycleSteps.h"

namespace Games::Shared {

// Writes down which wins it shows ("1") and stops ("1/"). The shown ones are done when the test says so.
class Lamp : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override {
    diary += std::to_string(win->WinIndex);
    waiting.emplace_back(win, complete);
    if (isQuick) Finish();
  }
  void Stop(const Counted<IWinData>& win) override { diary += std::to_string(win->WinIndex) + "/"; }
  void Finish() {
    for (const auto& [win, complete] : std::exchange(waiting, {})) complete(*this, win);
  }

  bool isQuick = true;
  std::vector<std::pair<Counted<IWinData>, WinCyclePresentationCallback>> waiting;
  static inline std::string diary;
};
static const Registered<Lamp> registeredLamp;

namespace {

class WinCycleStepsTest : public WorldTest {
 protected:
  WinCycleStepsTest() { Lamp::diary = ""; }

  template <class Step>
  Step& Load(const std::string& step) {
    stage.Load(R"({ "children": [ { "name": "Steps", "components": [ { "Games.Shared.Lamp": {} },
                    { "Games.Shared.)" + step + R"(": { "presentationElements": ["."], "minWinDisplayTime": 1,
                                                        "minDisplayTime": 1, "timeBetweenWins": 0.5 } } ] } ] })");
    TakeLog();  // each step has one of the two times
    return *stage.GetBelow<Step>();
  }
  Lamp& TheLamp() { return *stage.GetBelow<Lamp>(); }
  static WinList Wins(int count) {
    WinList wins;
    for (int i = 0; i < count; ++i) {
      wins.push_back(MakeCounted<IWinData>());
      wins.back()->WinIndex = i + 1;
    }
    return wins;
  }
  DelayCallback finished{&stage, [](IDelayElement&) { Lamp::diary += "."; }};
};

}  // namespace

TEST_F(WinCycleStepsTest, ShowsOneWinAfterAnother) {
  auto& step = Load<CycleWinsStep>("CycleWinsStep");
  step.PerformDelayAction(finished);
  EXPECT_EQ(Lamp::diary, ".") << "without wins it is done at once";

  step.UpdateWinsList(Wins(2));
  step.PerformDelayAction(finished);
  Frames(1);
  EXPECT_EQ(Lamp::diary, ".1");
  Frames(70);
  EXPECT_EQ(Lamp::diary, ".11/");
  Frames(100);
  EXPECT_EQ(Lamp::diary, ".11/22/.");
}

TEST_F(WinCycleStepsTest, WaitsForElementsThatTakeLonger) {
  auto& step = Load<CycleWinsStep>("CycleWinsStep");
  TheLamp().isQuick = false;
  step.UpdateWinsList(Wins(1));
  step.PerformDelayAction(finished);
  Frames(200);
  EXPECT_EQ(Lamp::diary, "1");
  TheLamp().Finish();
  Frames(2);
  EXPECT_EQ(Lamp::diary, "11/.");
}

TEST_F(WinCycleStepsTest, StopsEverythingWhenTheNextSpinBegins) {
  auto& step = Load<AllWinsStep>("AllWinsStep");
  step.UpdateWinsList(Wins(3));
  step.PerformDelayAction(finished);
  Frames(2);
  step.InterruptReset(false);
  Frames(200);
  EXPECT_EQ(Lamp::diary, "1231/2/3/");
}

}  // namespace Games::Shared
