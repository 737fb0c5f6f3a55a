/*
 * Tests when the player may touch symbols: the button is active while the game is idle and goes
 * away during an effect, a spin or a win rollup. The parts stay inactive until the game is open
 * and their fields are set.
 */
#include "games/core/effects/SymbolTouchController.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

namespace {

// The diary gets the symbol's name for Perform and "/" for Cleanup. The button stays away for the
// 1 returned here and then for the pause of 0.5.
struct Giggle : SymbolTouchEffectBase {
  float Perform(Symbol& symbol) override {
    diary += symbol.symbolName;
    return 1;
  }
  void Cleanup() override { diary += "/"; }
  std::string diary;
};

class SymbolTouchTest : public PlayedGame {
 protected:
  SymbolTouchTest() {
    touch.reelContainer = &stage.AddChild("Reels", false).Add<ReelContainer>();
    touch.buttons = {{{&button}}};
    giggle.applicableSymbols = {"A"};
    touch.touchEffects = {&giggle};
    touch.pauseBetweenInput = 0.5f;
    symbol.symbolName = "A";
  }
  bool CanTouch() const { return button.Owner().Active(); }

  SceneObject& parts = stage.AddChild("Parts", false);
  SymbolTouchController& touch = parts.Add<SymbolTouchController>();
  Giggle& giggle = parts.Add<Giggle>();
  Button& button = stage.AddChild("Button").Add<Button>();
  Symbol& symbol = stage.AddChild("A").Add<Symbol>();
};

}  // namespace

TEST_F(SymbolTouchTest, AnswersBetweenSpinsOnly) {
  Open();
  Frames(2);
  parts.SetActive(true);
  Frames(2);
  EXPECT_FALSE(CanTouch());  // until something has told that the game is idle
  Casino().PopupQueueFinishedEvent();
  ASSERT_TRUE(CanTouch());
  touch.PerformSymbolTouchEffect(&symbol);
  EXPECT_FALSE(CanTouch());
  Frames(80);
  EXPECT_FALSE(CanTouch());
  Frames(20);
  EXPECT_EQ(giggle.diary, "A/");
  EXPECT_TRUE(CanTouch());
  touch.PerformSymbolTouchEffect(&symbol);
  // The start of a spin cuts the effect short.
  touch.reelContainer->FirstReelStarted();
  EXPECT_EQ(giggle.diary, "A/A/");
  EXPECT_FALSE(CanTouch());
  // The rollup outlasts the reels, so their stop isn't enough.
  Cabinet().WinRollupStartedEvent(1);
  touch.reelContainer->AllReelsStopped();
  EXPECT_FALSE(CanTouch());
  Cabinet().WinRollupCompleteEvent(false);
  EXPECT_TRUE(CanTouch());
}

}  // namespace Games::Shared
