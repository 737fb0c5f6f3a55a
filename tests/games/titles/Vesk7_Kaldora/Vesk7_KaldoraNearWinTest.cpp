/*
 * Checks which symbol is animated when a further hit lands. With one hit the greeting goes to the
 * symbol on the first reel, with two to the landed symbol itself. Greeting wraps the animation so
 * that a test can hand it a hit count and a symbol directly.
 */
#include "games/core/reels/ReelController.h"
#include "games/core/reels/SpinningReels.h"
#include "games/titles/Vesk7_Kaldora/Vesk7AnticipationSmartAnimation.h"

namespace Games::Vesk7_Kaldora {

namespace {

struct Greeting final : Vesk7AnticipationSmartAnimation {
  bool Greet(int hits, const Ref<Shared::Symbol>& symbol) {
    Shared::AnticipationStatus status;
    status.anticipationHitCount = hits;
    return PlaySymbolAnimation(status, symbol);
  }
};
const Registered<Greeting> registeredGreeting;

}  // namespace

class Vesk7_KaldoraNearWinTest : public Shared::SpinningReels {};

// Wherever the first one has landed. The second one is greeted itself.
TEST_F(Vesk7_KaldoraNearWinTest, GreetsTheFirstOnTheFirstReel) {
  const Bundle clips("moves", {{"One.clip.json", R"({ "length": 1 })"}, {"Two.clip.json", R"({ "length": 1 })"}});
  for (const char* clip : {"One", "Two"}) {
    // The loop comes by twice, and both clips must end up in the same player.
    if (!symbols.Child("A")->Get<ClipPlayer>()) symbols.Child("A")->Add<ClipPlayer>();
    symbols.Child("A")->Get<ClipPlayer>()->Add(clips.Get<Clip>(clip));
  }
  auto& controller = parts.Add<Shared::ReelController>();
  controller.reelContainer = &reels;
  auto& greeting = parts.Add<Greeting>();
  greeting.reelController = &controller;
  greeting.smartAnimationClips = {{"A", {clips.Get<Clip>("One"), clips.Get<Clip>("Two")}}};
  // Stop 0 shows the symbol A on the first three reels, stop 2 another one on the last.
  Begin({0, 0, 0, 2});
  const auto player = [&](int reel) { return ReelAt(reel).GetSymbol(0)->Get<ClipPlayer>(); };
  const auto greets = [&](int hits, int reel) { return greeting.Greet(hits, ReelAt(reel).GetSymbol(0)); };
  EXPECT_TRUE(greets(1, 1));
  EXPECT_TRUE(player(0)->IsPlaying("One"));
  EXPECT_FALSE(player(1)->IsPlaying());
  EXPECT_TRUE(greets(2, 2));
  EXPECT_TRUE(player(2)->IsPlaying("Two"));
  EXPECT_FALSE(greets(1, 3)) << "it is no such symbol";
  EXPECT_FALSE(greeting.Greet(1, {}));
  // Now the first reel shows no A, so a single hit on the second reel finds nobody to greet.
  Spin({2, 0, 0, 0});
  EXPECT_FALSE(greets(1, 1)) << "the first reel has none";
}

}  // namespace Games::Vesk7_Kaldora
