#pragma once

#include "engine/Engine.h"
#include "engine/animation/Skeleton.h"

namespace Games::KlVnr_5R {

// A wild that multiplies wins, in one place over the reels.
class KalVenorWildOverlay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlay, winAnimation, multiplierText)); }

  // The animation is that of the multiplier, whose first frame shows it.
  void EnableMultiplier(int mult, const std::string& animation, bool snap);
  // Changes into another one in the middle of its movement.
  void SwapMultiplier(int mult, const std::string& oldAnimation, const std::string& newAnimation);
  void PlayWin(const std::string& animation);
  void StopWin();
  void DisableAll(bool cleanup);
  // Comes with a clip, or goes with one.
  void Show(const std::string& introClip);
  void Hide(const std::string& outroClip);

  bool IsActive() const { return active; }

  bool activeLastSpin = false;
  int currentMult = -1;

  Ref<ClipPlayer> overlay;
  Ref<Skeleton> winAnimation;
  Ref<Label> multiplierText;  // for figures that don't show it themselves

 private:
  Routine Swap(int mult, std::string oldAnimation, std::string newAnimation);
  Routine GoWith(std::string outroClip);
  void SetMultiplier(int mult);
  TrackEntry& Play(const std::string& animation, bool loops);
  void Freeze(TrackEntry& entry);

  bool active = false;
};

}  // namespace Games::KlVnr_5R
