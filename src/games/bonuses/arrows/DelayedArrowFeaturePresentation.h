#pragma once

#include "ArrowFeatureForwarder.h"
#include "VoQMultiplierObject.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Somebody who shoots.
struct BowObject {
  Ref<ClipPlayer> animationComponent;
  Ref<SpriteSequencePlayer> bowSequencePlayer;
  std::vector<Ref<Clip>> targetAnimationClipsOrdered;  // a shot at each target that he reaches

  void Describe(Fields& fields) { fields(NAMED(animationComponent, bowSequencePlayer, targetAnimationClipsOrdered)); }
};

// A place to shoot from. One of the first three there does.
struct BowsReelObject {
  std::vector<BowObject> bowObjectsOrdered;

  void Describe(Fields& fields) { fields(NAMED(bowObjectsOrdered)); }
};

// Up to three arrows, one after another, at a row of nine targets. Each hit shows its number there, and together they
// multiply what the spin has won. The numbers stay until they are cleaned up. A slam ends only the shot that is seen.
//
// The first place reaches the targets from 5 on, the others all of them.
class DelayedArrowFeaturePresentation : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ArrowFeatureForwarder> arrowFeatureForwarder;
  Ref<MultiSlamInputDetector> slamInputDetector;
  std::vector<BowsReelObject> bowsReelObjects;
  std::vector<Ref<SceneObject>> targetObjectsOrdered;
  std::vector<Ref<VoQMultiplierObject>> multiplierObjectsOrdered;
  // For the first, second and third arrow.
  DelayObject reel2BowSmartDelay, reel3BowSmartDelay, reel4BowSmartDelay;
  DelayObject incrementSoundDelay, targetHitDelay, onFireBowDelay, slamSoundDelay;
  DelayObject multiplierPlayDelay, multiplierCleanUpDelay, totalMultiplierPlayDelay, totalMultiplierCleanUpDelay;
  Ref<AudioHolder> multiplierAudioHolder, totalMultiplierAudioHolder;
  std::vector<Ref<AudioClip>> multiplierClips;               // of the numbers from 2 on
  std::string totalMultiplierString = "[x]TimesMultiplier";  // names the sound of a total
  std::vector<Ref<AudioClip>> totalMultiplierClips;
  Ref<Clip> bowEnterAnimationClip, bowExitAnimationClip;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

  // Which place each arrow comes from.
  virtual void DetermineReelsToPlayOn();
  virtual void SetWithTotalMultiplier(int) {}
  virtual void StartArrowPresentation();
  virtual void ArrowPresentationFinished();
  virtual void OnSlamDetected();
  virtual void PlayReelBowSmartSound() { SmartDelayOf(currentArrowIndex)->PerformDelayAction({}); }
  // After the last arrow, lets all that has been hit glow.
  virtual void CheckForWinCycleStart();
  virtual void PlayArrowPresentation(const BowObject& bow) { StartRoutine(Shoot(bow)); }

  // False when there is nothing to see.
  bool Prepare();
  void CalculatePresentationInfo();
  bool HasNextArrow(int index) const;
  bool IsHigh(int arrow) const { return (*arrowParams.TargetIDs)[arrow] >= 5; }
  int Target() const { return (*arrowParams.TargetIDs)[currentArrowIndex] - 1; }
  void ArrowFeatureForwarderOnDataReceived(const IArrowFeatureParameters& told) { arrowParams = told; }

  const BowObject* ChooseBow(int arrow) const;  // nullptr when there is none
  const Ref<Clip>& ShotOf(const BowObject& bow) const;
  DelayObject& SmartDelayOf(int arrow);
  void NoteHit();
  // The number comes to the target, or grows there. Returns how many seconds that takes.
  float ShowNumber();
  void Glow();
  // What a slam ends: the shot, with its number on the target.
  void EndShot();
  void HideBows();
  // Whatever a slam ends now. A shot, unless it is said.
  template <class T = DelayedArrowFeaturePresentation>
  void ListenForSlam(void (T::*handler)() = &DelayedArrowFeaturePresentation::OnSlamDetected) {
    slamHandler = static_cast<SlamMethod>(handler);
    TakeSlams();
  }
  void DisableSlamming();
  float PlayMultiplierAudio(bool playTotalMultiplier);  // returns how many seconds there is to hear
  Routine WaitToPlayTotalMultiplierClip(float timeToWait);

  IArrowFeatureParameters arrowParams;
  int currentArrowIndex = 0;
  std::array<int, IArrowFeatureParameters::Arrows> multipliers{};  // the number of each arrow
  std::array<int, IArrowFeatureParameters::Arrows> reelsToPlayOn{};
  std::array<bool, IArrowFeatureParameters::Targets> multiplierCurrentlyDisplaying{};
  std::vector<int> targetIndexesToPlayWinCycle;

 private:
  using SlamMethod = void (DelayedArrowFeaturePresentation::*)();

  Routine Shoot(BowObject bow);
  void TakeSlams();
  void SlamHandler() { (this->*slamHandler)(); }

  SlamMethod slamHandler = nullptr;

  std::vector<Ref<ClipPlayer>> targetAnimationComponentsOrdered;
  std::vector<Ref<SpriteSequencePlayer>> targetSpriteSequencesObjectsOrdered;
};

}  // namespace Games::Shared
