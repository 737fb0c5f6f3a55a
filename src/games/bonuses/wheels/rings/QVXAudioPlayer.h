#pragma once

#include <deque>
#include <map>

#include "QVXParametersForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/HeldClips.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::SharedBonuses::QVX {

enum class AudioType {
  WheelDing,
  WheelReveal,
  ChasingFlameEffect,
  ButtonPress,
  BuildMeterScaleUp,
  MeterPulse,
  MeterRollup,
  Anticipation
};

// All that is heard of the rings: what their parts ask for, a tone for each ring that turns, and somebody who comments
// on them.
class QVXAudioPlayer : public Component {
 public:
  struct Sound {
    void Describe(Fields& fields) { fields(NAMED(clip, defaultVolume)); }

    Ref<AudioClip> clip;
    float defaultVolume = 1;
  };
  // One of several that take turns for a type.
  struct QVXAudio {
    void Describe(Fields& fields) { fields(NAMED(type, audioPlayer)); }

    AudioType type = AudioType::WheelDing;
    Sound audioPlayer;
  };
  enum class RingAudioType { Inner, Middle, Outer };
  struct QVXRingAudio {
    void Describe(Fields& fields) { fields(NAMED(ring, spinSound, stopSound, spinPlayLength, spinFadeLength)); }

    RingAudioType ring = RingAudioType::Inner;
    Sound spinSound, stopSound;
    float spinPlayLength = 0, spinFadeLength = 0;  // in seconds
  };

  void Describe(Fields& fields) override;

  virtual void LoadAudio();
  virtual void UnloadAudio();

  // In the place of what still sounds of that type. Never the same twice in a row where there are several.
  void Play(AudioType type);
  void Stop(AudioType type);
  void FadeAudio(AudioType type, float fadeLength);
  // While the player waits for that ring. It fades after its time, and somebody may say something.
  void PlayRingSound(WheelRingValues ring);
  void StopRingSound(WheelRingValues ring);

  float delayBeforeWheelDialog = 1.25f;
  std::vector<QVXAudio> genericAudio;
  std::vector<QVXRingAudio> ringAudio;  // the first of each ring counts
  std::vector<Sound> wheelSpinDialogs;
  std::vector<Ref<Component>> audioUsers;  // that ask for sounds

 protected:
  void OnStarted() override;
  void OnDestroyed() override { UnloadAudio(); }

 private:
  using Player = Owned<GameLayerAudioPlayer>;
  struct RingPlayers {
    Player spin, stop;
    float playLength = 0, fadeLength = 0;
    RoutineHandle fade;
  };

  static Player MakePlayer(const Sound& sound);
  Routine Fade(Ref<GameLayerAudioPlayer> player, float delay, float seconds);
  void PlayWheelDialog();
  void ShuffleDialogs();
  void EndWheelDialogs();
  Routine Speak(Ref<GameLayerAudioPlayer> dialog);

  std::map<AudioType, std::vector<Player>> sounds;
  std::map<AudioType, size_t> previousSoundsPlayed;
  std::map<WheelRingValues, RingPlayers> rings;
  WheelRingValues playingRing = WheelRingValues::InnerWheelRing;
  std::vector<Player> dialogs;
  std::deque<int> availableWheelDialogs, recentlyPlayedWheelDialog;
  RoutineHandle speaking;
};

// A part of the rings that is heard.
class IQVXAudioUser {
 public:
  virtual ~IQVXAudioUser() = default;
  virtual void SetAudioPlayer(Ref<QVXAudioPlayer> player) { AudioPlayer = player; }

 protected:
  void PlayAudio(AudioType type) const {
    if (AudioPlayer) AudioPlayer->Play(type);
  }

  Ref<QVXAudioPlayer> AudioPlayer;  // without one it is silent
};

// Plays one of several sounds, and lets a flow wait for its end.
class QVXDelayedRandomAudio : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(noRepeats, audioClips)); }

  void Cleanup() override { Finish(); }

  bool noRepeats = false;
  std::vector<Ref<AudioClip>> audioClips;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  Routine DelayForTime() override;
  void Rest() override;
  virtual void AfterGameLoaded();

 private:
  HeldClips heldClips;
  Ref<AudioClip> playingClip;
  int playbackInstance = -1;
  int previous = -1;  // what played last
};

}  // namespace Games::SharedBonuses::QVX
