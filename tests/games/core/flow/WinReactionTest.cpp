/*
 * Checks that the step a win sets off depends on the win divided by the bet per line. The fixture
 * fills in its thresholds while the object is inactive and then activates it. To() runs one
 * reaction and returns the diary, emptying it for the next call.
 */
#include "games/core/GameTest.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/steps/WinReactionDelay.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// The bet is 100 on each line.
struct CabinetWithABet : TestCabinet {
  DashConfiguration GetCurrentDashConfiguration() const override { return {.WagerPerLine = 100}; }
};

// Somebody who nods (a), whistles (b, c) or cheers (d).
class WinReactionTest : public GameTest {
 protected:
  WinReactionTest() {
    ICabinetManager::Use<CabinetWithABet>();
    SceneObject& object = stage.AddChild("Somebody", false);
    reaction = &object.Add<WinReactionDelay>();
    reaction->delayThresholds = {
        {20, {{{}, Step("d")}}}, {0, {{{}, Step("a")}}}, {5, {{{}, Step("c"), 2}, {{}, Step("b"), 1}}}};
    object.SetActive(true);
  }
  Ref<TestStep> Step(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = true;
    return &step;
  }
  std::string To(std::int64_t win) {
    reaction->SetParameter(win);
    reaction->PerformDelayAction({&caller, [](IDelayElement&) { TestStep::diary += "."; }});
    return std::exchange(TestStep::diary, "");
  }

  Ref<WinReactionDelay> reaction;
  Object caller;
};

}  // namespace

// At 100 a line, 2000 is exactly 20 bets and reaches "d", while 700 is 7 bets and draws from the
// pair at 5, without repeating the last one. A negative win meets no threshold, yet the callback
// still comes.
TEST_F(WinReactionTest, IsTheGreaterTheMoreHasBeenWon) {
  EXPECT_EQ(To(499), "a.") << "four bets on a line, and a bit";
  EXPECT_EQ(To(499), "a.") << "there is no other";
  EXPECT_EQ(To(2000), "d.");
  EXPECT_EQ(To(-100), ".");
  std::string last;
  for (int i = 0; i < 6; ++i) {
    const std::string now = To(700);
    EXPECT_TRUE(now == "b." || now == "c.") << now;
    EXPECT_NE(now, last);
    last = now;
  }
}

TEST_F(WinReactionTest, ComesAgainWhenNobodyElseMay) {
  auto& never = stage.Add<SetableCondition>();
  // The thresholds were written as 20, 0, 5, so index 1 is the pair at 5 only because activation
  // has sorted them.
  reaction->delayThresholds[1].delays[1].condition = &never;  // c
  EXPECT_EQ(To(700), "b.");
  EXPECT_EQ(To(700), "b.");
}

}  // namespace Games::Shared
