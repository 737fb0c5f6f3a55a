#pragma once

#include "LegacyAnticipationController.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Runs a step for the reel that may bring the win, and another one when that has come to its end.
class AnticipationSpinSound : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyAnticipationController> anticipationController;
  Ref<ReelContainerBase> reelContainer;
  DelayObject anticipationDelay;
  DelayObject anticipationTerminator;
  std::string patternId;
  int requiredAnticipationHits = 0;

 protected:
  void OnCreated() override;
  virtual void ReelSlammed(int reel);
  virtual void AllReelsStopped() { EndAnticipation(); }
  virtual void AnticipationSetup(const std::string& pattern, int possibleReelHits);
  virtual void AnticipationCleared() { EndAnticipation(); }
  virtual void EligibleReelStopped(const AnticipationStatus& status);
  virtual void OnAnticapationDelayComplete(IDelayElement&);
  virtual void OnAnticapationTerminatorComplete(IDelayElement&) {}

 private:
  void EndAnticipation();

  bool playingAnticipationSound = false;
  int anticipatingReelIndex = -1;
};

// Each symbol that lands has a sound of its own: the first, the second and so on.
class AnticipationSmartSound : public Component {
 public:
  struct SmartSound {
    Ref<AudioClip> smartSoundToPlay;
    float smartSoundVolume = 1;
    void Describe(Fields& fields) { fields(NAMED(smartSoundToPlay, smartSoundVolume)); }
  };

  void Describe(Fields& fields) override;

  Ref<IAnticipationController> anticipationController;
  std::string patternId;
  std::vector<SmartSound> smartSounds;
  bool smartSoundOnStop = false;  // when the reel is at rest; else when it has landed

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override { heldClips.ReleaseAll(); }
  virtual void EligibleReelFinished(const AnticipationStatus& status);
  // Keeps the sounds of so many symbols, and no others. Games that have several sets choose among them.
  virtual void LoadSmartSounds(int possibleReelHits);
  virtual void UnloadSmartSounds(int possibleReelHits);

  HeldClips heldClips;
};

}  // namespace Games::Shared
