#pragma once

#include "BZB7DataForwarder.h"
#include "games/core/flow/requests/DelayedSendPresentationCompleteRequest.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/steps/DelayObject.h"

// What the player sees when the light has stopped. Lists with something for each prize are in the order of the ring.
namespace Games::BZB7 {

using Shared::DelayCallback;
using Shared::Step;

// The prize flashes, and a hammer strikes a bell.
class BZB7SummaryButtonFlashAnimation : public Step {
 public:
  static constexpr int PROGRESSIVE_BUTTON_INDEX = BZB7BonusProgressiveHitCondition::PROGRESSIVE_WIN_INDEX;

  void Describe(Fields& fields) override;

  Ref<BZB7DataForwarder> dataForwarder;
  Ref<Clip> dimAnimation;  // comes first
  Ref<Clip> flashAnimation, progressiveFlashAnimation;
  Ref<AudioClip> strikeSound, strikeJackpotSound;
  float strikeSoundVolume = 1, strikeJackpotSoundVolume = 1;
  int numberOfStrikeSounds = 3;         // for the jackpot the last one is another
  float strikeSoundRepeatDelay = 0.5f;  // seconds from one to the next
  std::vector<Ref<ClipPlayer>> valueButtons;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { sounds.ReleaseAll(); }
  void Perform() override { StartRoutine(PlayAnimationsAndSounds()); }
  void Rest() override;

 private:
  Ref<ClipPlayer> PrizeButton() const;
  bool IsJackpot() const { return dataForwarder->PrizeIndex == PROGRESSIVE_BUTTON_INDEX; }
  float BurstTime() const;
  Routine PlayAnimationsAndSounds();
  Routine PlaySounds();

  Shared::HeldClips sounds;
  std::pair<int, int> playback{-1, -1};  // the last sound and its playback
};

// What the prize is worth comes to the middle, and stays there until the clean-up.
class BZB7SummaryWinAnimation : public Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;

  Ref<BZB7DataForwarder> dataForwarder;
  Ref<ClipPlayer> valueAnimator;
  bool PlayLastFrameOnly = false;
  std::vector<Ref<Clip>> winValueAnimationClips;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Ref<Clip> PrizeClip() const;
  Routine PlayValueAnimation();
};

// Writes what the server has said of the prize, as soon as that is known.
class BZB7SummaryTextController : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void UpdateTextValues();

  Ref<BZB7DataForwarder> dataForwarder;
  Ref<Label> bonusAwardAmount, progressiveAwardAmount, lineBetAmount, totalWinAmount;

 protected:
  void OnStarted() override;
};

// Shows what the bonus has paid, tells the server that the player has seen it, and fades out with the music.
class BZB7BonusSummaryFadeOut : public Step {
 public:
  static constexpr int PROGRESSIVE_WIN_INDEX = BZB7BonusProgressiveHitCondition::PROGRESSIVE_WIN_INDEX;

  struct MultiplierSummaryFields {
    void Describe(Fields& fields);

    Ref<Clip> fadeOutAnimationClip;
    std::vector<Ref<Label>> awardLabel, lineBetLabel;
    Ref<Label> awardValue, lineBetValue, totalWinValue;
  };
  struct ProgressiveSummaryFields {
    void Describe(Fields& fields);

    Ref<Clip> fadeOutAnimationClip;
    std::vector<Ref<Label>> bonusBrisqelLabel, youWonText, jackpotLabel;
    Ref<Label> progressiveAwardValue;
  };

  void Describe(Fields& fields) override;

  void EnableSummaryObjects(bool enable);
  bool ProgressiveWon() const { return dataForwarder && dataForwarder->PrizeIndex == PROGRESSIVE_WIN_INDEX; }

  Ref<BZB7DataForwarder> dataForwarder;
  Ref<ClipPlayer> animationComponent;
  Ref<Shared::DelayedSendPresentationCompleteRequest> presentationCompleteRequest;
  Ref<Shared::DelayedAudio> musicTerminator;  // the last that is heard
  Ref<Shared::LegacyDelayedFadeAudio> fadeOutBonusMusic;
  Shared::DelayObject cleanupMusic;
  MultiplierSummaryFields multiplierSummaryFields;
  ProgressiveSummaryFields progressiveSummaryFields;
  std::vector<Ref<SceneObject>> buttons;  // shown with the prize

 protected:
  void Perform() override;
  void Rest() override;

 private:
  const Ref<Clip>& FadeOutClip() const;
  void RequestAnswered(Shared::IDelayElement&) { StartRoutine(PlayAnimation()); }
  Routine PlayAnimation();

  bool isShown = false;
};

}  // namespace Games::BZB7
