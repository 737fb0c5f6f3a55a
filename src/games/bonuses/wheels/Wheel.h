#pragma once

#include "WheelBonusPresentationElements.h"
#include "WheelMusic.h"

namespace Games::Shared {

// The wheel of a bonus. It turns to the wedge that the server has named, lets that one grow, and shows what the player
// has won. Games derive wheels of their own with jackpots and other summaries.
class Wheel : public Component, public virtual IWheel {
 public:
  struct WheelHub {
    Ref<SceneObject> wheelCenterParentGameObject;
    void Describe(Fields& fields) { fields(NAMED(wheelCenterParentGameObject)); }
  };

  void Describe(Fields& fields) override;

  virtual void DisplayGeometry(bool enable);

  // Until the player spins
  virtual void AllowTouchAndDragAnimation(bool allow);
  virtual void StartTouchAndDragDelay();
  virtual void InterruptTouchAndDragDelay();
  virtual void PlayWheelZoom();

  // As soon as the game has control.
  virtual void SpinWheels(float initialSpeed, WheelRotation rotation);
  virtual void SnapWheels();
  virtual void ResetWheelElements();
  virtual void OnWheelRotationChanged(float angle) { wheelRing->RotateWheel(angle); }

  // What the player wants to see no more of.
  virtual WheelBonusSlam GetWheelSlamState() const;
  virtual void SlamWheels() { wheelRing->SlamWheel(); }
  virtual void SlamWedge();
  virtual void SlamSummary();

  // For a player who left while the wheel was turning: he has seen the wedge, or never will.
  virtual void StartPowerhitSummary() { StartSummary(true); }
  // The player has seen everything.
  Event<> WheelSummaryComplete;

  virtual void PreloadAudio() { sounds.Hold(wheelEnterSound); }
  virtual void LoadAudio();
  virtual void UnloadAudio();
  virtual void PlayWheelEnterSound() { Play(wheelEnterSound); }
  virtual void PlayBonusMusic();
  virtual void StopBonusMusic() { WheelMusicController::StopMusic(); }
  virtual void PlayBonusTerminatorMusic() { Play(wheelTerminatorMusic); }
  virtual void PlayWedgeLandedMusic() { Play(wheelWedgeLandedMusic); }
  virtual void StopSummaryMusic();
  virtual void CrossfadeBonusAndSummaryMusic();

  float glowDelayTime = 2;
  float summaryScreenDuration = 7;
  Ref<SceneObject> wheelParentObject;
  Ref<WheelRing> wheelRing;
  WheelHub center;
  Ref<WheelBonusPresentationElements> wheelBonusPresentationElements;
  Ref<WheelBonusParametersForwarder> wheelParametersForwarder;
  bool useLegacyCrossFadeBehavior = true;  // the new music then comes more slowly than the old one goes
  float musicAndSummaryCrossFadeTime = 0.5f;
  Ref<AudioClip> wheelBonusMusic;
  Ref<AudioClip> wheelTerminatorMusic;
  Ref<AudioClip> wheelWedgeLandedMusic;
  Ref<AudioClip> wheelEnterSound;
  Ref<AudioClip> summaryMusic;

 protected:
  void OnStarted() override;

  virtual void WheelRing_WheelSpinComplete();
  virtual void WheelParametersForwarder_ParametersRecieved(const IWheelBonusParameters& newData);
  // What stands on the wedge that wins is what the server gives for it.
  void WriteWedge(std::int64_t value) const;
  virtual void WheelBonusPresentationElements_WedgeSlammedEvent();
  virtual void WheelBonusPresentationElements_SummarySlammedEvent();
  virtual void FireSummaryComplete() { WheelSummaryComplete(); }
  // Whether it may creep over a few wedges in the end.
  virtual bool MayTease() const { return false; }
  virtual Routine HandleWheelSummary(bool skipWedgeDisplay);
  virtual Routine FadeMusic(int clipId, int playbackInstance, float startingVolume, float destinationVolume,
                            float duration);
  virtual Routine FadeOutBonusMusic2(float duration);

  IWheelBonusParameters wheelData;
  int summaryMusicPlayback = -1;

 private:
  void StartSummary(bool skipWedgeDisplay) { StartRoutine(UntilOver(HandleWheelSummary(skipWedgeDisplay))); }
  Routine UntilOver(Routine summary);
  int Play(const Ref<AudioClip>& clip, float volume = 1);

  HeldClips sounds;
};

}  // namespace Games::Shared
