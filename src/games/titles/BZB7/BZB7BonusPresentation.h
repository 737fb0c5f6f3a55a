#pragma once

#include "BZB7DataForwarder.h"
#include "BZB7PowerHit.h"
#include "BZB7SpinButton.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/HeldClips.h"

namespace Games::BZB7 {

// A part of the light's run. In each it is slower than in the last.
struct BZB7BonusSpeedSetting {
  struct Tick {
    void Describe(Fields& fields) { fields(NAMED(clip, defaultVolume)); }

    Ref<AudioClip> clip;
    float defaultVolume = 1;
  };

  void Describe(Fields& fields) { fields(NAMED(applyCorrectionOffset, minTicks, maxTicks, speed, audio)); }

  bool applyCorrectionOffset = false;  // goes on for as many ticks as the light needs to end on its prize
  int minTicks = 0, maxTicks = 0;
  float speed = 0;  // of the clips: a tick lasts as long as a stop takes to light up
  Tick audio;
  int Count = 0;  // its ticks in this run
};

enum class FlashAnimationType { In, Out };

// A prize on the ring. It lights up, and goes dark.
class BZB7BonusStop : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(inAnimation, outAnimation, value)); }

  void LightComponent(bool lit);
  void StopAnimations();
  // Returns the seconds that it takes.
  float PlayFlashAnimation(float speed, FlashAnimationType presentationType);

  Ref<Clip> inAnimation, outAnimation;
  Ref<Label> value;  // what the prize pays
};

// The sound with which the bonus begins.
class BZB7BonusAudioData : public Shared::GameLayerAudioPlayer {};

// The bonus of the fairground booth: a light runs around a ring of prizes, slows down and stops on the one that the
// server has chosen. It sets off as soon as the player presses the button, and runs on until the answer is there.
class BZB7BonusPresentation : public Component {
 public:
  void Describe(Fields& fields) override;

  void BeginBonusIntro();
  // The light is back where it starts from.
  void ResetBonus();
  // Prepares a run that ends on that stop.
  void Setup(int stoppingIndex);
  // Ends the run at once.
  void Slam();
  // The server did not take the spin: the player has another one.
  void SpinRefused();
  // All of a reply has been heard. Had it no prize, the light would run for ever.
  void ReplyForwarded();

  int CycleCount() const { return static_cast<int>(bonusElements.size()); }  // ticks, once around the ring
  int GetNextIndex(int currentIndex) const { return currentIndex + 1 < CycleCount() ? currentIndex + 1 : 0; }
  int FindStopIndex(int startIndex, int moveCount) const;
  int TicksToStop(int stoppingIndex, int currentStop) const;
  int CurrentPosition() const { return currentPosition; }
  const Ref<BZB7SpinButton>& SpinButton() const { return spinButton; }

  Event<> onPresentationComplete;

  int startingPosition = 0;
  Ref<BZB7SpinButton> spinButton;
  Ref<BZB7DataForwarder> dataForwarder;
  Ref<BZB7BonusPowerHitController> powerhitController;
  std::vector<BZB7BonusSpeedSetting> speedSettings;
  std::vector<Ref<BZB7BonusStop>> bonusElements;  // in the order in which the light visits them
  BZB7BonusAudioData BonusIntroAudioData;         // its length is that of the intro
  Ref<ClipPlayer> BonusIntroAnimationObject, IdleTextAnimationObject, DimBackgroundAnimationObject;
  Ref<Clip> BonusIntroAnimationClip, IdleTextAnimationClip, DimBackgroundAnimationClip;
  float IdleTextAnimationDelay = 5;  // in seconds, until the player is asked to press the button

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnSpinButtonPressed(BZB7ButtonStates buttonState);
  void OnBonusDataReceived();
  void SetButton(BZB7ButtonStates state) const;
  void WaitForThePlayer();
  void StopIdleText();
  void PlayWithoutStop();
  void Play(int stopIndex);
  void Finish();
  void ShowPrizes() const;
  void Light(int stop);
  float Tick(const BZB7BonusSpeedSetting& phase);
  float PlayItem(int itemIndex, const BZB7BonusSpeedSetting& phase, FlashAnimationType presentationType) const;
  void CorrectForWaiting(int ticks);
  Routine Intro();
  Routine IdleText();
  Routine Chase();

  Shared::HeldClips tickSounds;
  RoutineHandle idleText;
  int currentPosition = 0;
  int endingPosition = -1;  // until the server has said it
  bool isPlaying = false;
};

}  // namespace Games::BZB7
