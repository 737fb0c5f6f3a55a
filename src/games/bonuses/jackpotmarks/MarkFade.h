#pragma once

#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// How marks go and come back. KingStackFade goes as FadeOut does, but may look otherwise.
enum class GMJPlayType { KingStackFade, FadeOut, FadeIn, SnapOn, SnapOff };

// Takes the marks off some reels, where a king stack wants to be seen, or brings them back. It waits for the slowest.
class MarkFade : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  bool useIndicatedReels = false;  // else those of the king stack
  int startingReel = 0, endingReel = 0;
  GMJPlayType playType = GMJPlayType::FadeOut;
  Ref<KingStackController> kingStackController;

 protected:
  Routine DelayForTime() override;

  virtual std::vector<int> Reels() const;
  // Returns how many seconds it takes; nothing to wait for at 0 or below.
  virtual float Fade(int reel) = 0;
};

}  // namespace Games::Shared
