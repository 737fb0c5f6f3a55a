#pragma once

#include "foundation/audio/Sound.h"
#include "integration/cabinet/CustomRollup.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::CustomRollup;

// Celebrates a win on the dash while it is counted: the greater the win, the longer. Games may bring sounds of their
// own.
class WinMeterAnimator : public Component {
 public:
  void Describe(Fields& fields) override;

  // Returns how many seconds the celebration takes.
  float PlayWinAnimation(int winThresholdId);
  void StopWinAnimation();

  void SetCustomRollupSounds(Ref<AudioClip> rollup, Ref<AudioClip> terminator);
  void AddCustomRollupSound(const Counted<CustomRollup>& rollup);
  void RemoveCustomRollupSound(const Counted<CustomRollup>& rollup);
  // For the next celebration only.
  void ToggleMuteRollupSounds(bool mute) { muteRollupSounds = mute; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Clips = std::vector<Ref<AudioClip>>;

  // Called by the clips: where the end of the celebration begins, and at its end.
  void WinAnimEndStart();
  void WinAnimComplete() { StopLoop(); }

  void Rest();
  Counted<CustomRollup> GetMatchingCustomRollup(int winThresholdId) const;
  Routine PlayCustomRollupSounds(Counted<CustomRollup> rollup);
  Ref<AudioClip> TerminatorSound() const;
  void PlayLoop(const Ref<AudioClip>& clip, bool loop);
  void StopLoop();

  Ref<Animator> winAnimator;
  std::vector<std::string> winAnimationNames;  // from the smallest win to the greatest
  Clips winLoopSounds, winCompleteSounds;      // the same
  Ref<AudioClip> customRollupSound, customRollupTerminatorSound;
  std::vector<Counted<CustomRollup>> customRollupSounds;

  size_t currentAnimation = 0;
  Counted<CustomRollup> currentCustomRollup;
  size_t currentClip = 0;      // of the custom ones
  Ref<AudioClip> currentLoop;  // what plays while the win is counted
  bool muteRollupSounds = false;
  RoutineHandle sequence;
};

}  // namespace Vorq::Cabinet
