#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/HeldClips.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// The music of a wheel bonus. It may begin in the base game, when the bonus is won, and goes on in the wheel's scene.
class WheelMusicController {
 public:
  // In place of what played before.
  static void LoadMusic(const Ref<AudioClip>& clip);
  // As soon as it is loaded.
  static void PlayMusic(const Ref<AudioClip>& clip, bool loop, float volume);
  static void SetMusicVolume(float volumeLevel);
  static float GetCurrentVolume();
  static bool CheckForIsPlaying();
  static void StopMusic();
};

// Starts the music of the bonus that a spin has won, behind the bell that announces it.
class DelayedWheelMusic final : public TimedStep, public virtual ICleanup {
 public:
  struct WinAudioEntry {
    std::string winName;
    Ref<AudioClip> winAudio;
    WinType winType = WinType::Unknown;
    void Describe(Fields& fields) { fields(NAMED(winName, winAudio, winType)); }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override { WheelMusicController::StopMusic(); }

  bool fadeIn = true;
  float musicFadeInSpeed = 0.2f;  // of the volume, each second
  Ref<WinsForwarder> winsForwarder;
  std::vector<WinAudioEntry> winAudioEntries;  // the last one that fits
  Ref<AudioClip> bonusBell;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override {}  // the music goes on

 private:
  void ProcessWins(const WinList& winList);

  Ref<AudioClip> audioClip;
};

// Lets the music of the summary play to its end in the base game, as long as the player stays there.
class WheelSummaryMusicUnloader : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(summaryMusic)); }

  Ref<AudioClip> summaryMusic;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual Routine UnloadSummaryMusicWhenComplete();

 private:
  HeldClips held;
  bool isPlaying = false;
};

}  // namespace Games::Shared
