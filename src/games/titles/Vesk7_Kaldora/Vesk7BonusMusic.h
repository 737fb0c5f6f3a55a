#pragma once

#include "games/core/steps/Step.h"

namespace Games::Vesk7_Kaldora {

enum class BonusMusicAction { PlayMusic, PlaySummaryMusic, StopMusic };

// The free games go on with the music of the wheel, and end it. This step starts, replaces or ends it.
class Vesk7BonusMusic : public Shared::Step {
 public:
  void Describe(Fields& fields) override;

  // The music still fades, and whoever waits hears when it has.
  void InterruptReset(bool callDelayFinished) override;

  Ref<AudioClip> BonusMusicClip, SummaryMusicClip;
  BonusMusicAction bonusMusicAction = BonusMusicAction::PlayMusic;
  float MusicFadeOutTime = 0.5f;
  bool PreloadBonusMusicClip = false;
  bool FadeOutSummaryMusic = false;  // else it is cut when something else comes

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;

  virtual Routine PlaySummaryMusic();
  virtual Routine StopMusic();

 private:
  Routine FadeOut();
  void Over();

  bool isFading = false;
};

}  // namespace Games::Vesk7_Kaldora
