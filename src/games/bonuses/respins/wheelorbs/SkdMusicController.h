#pragma once

#include "SkdReels.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// The music of the bonus with wheels in its orbs. It grows as the cells fill up, always at the end of a round, and ends
// with a last chord.
class SkdMusicController : public Component, public virtual ICleanup, public virtual IPowerhitListener {
 public:
  struct BonusMusicLevel {
    void Describe(Fields& fields) { fields(NAMED(level, loopHolder, termHolder)); }

    int level = 0;  // 1, 2 or 3
    Ref<AudioHolder> loopHolder;
    Ref<AudioHolder> termHolder;  // how it ends
  };

  void Describe(Fields& fields) override { fields(NAMED(musicLevels, dataForwarder, reelContainer)); }

  // Fades in, or is there at once.
  void StartInitialBgm(float fadeDuration, bool snap, const Event<>& callback);
  void PlayTerminator(const Event<>& callback);
  void FadeBgm(float endVol, float duration) { StartFade(endVol, duration, {}); }
  void SetBgmVolume(float newVolume);
  // Takes that of the game that has led here.
  void UpdateBgmClips(const std::vector<BonusMusicLevel>& levels);
  int GetNextLevel(int currentLevel);

  void Cleanup() override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  bool IsWinCycle = false;

  std::vector<BonusMusicLevel> musicLevels;
  Ref<SkdDataForwarder> dataForwarder;
  Ref<SkdReelContainer> reelContainer;

 protected:
  void OnCreated() override;

 private:
  const BonusMusicLevel* LevelCalled(int level) const;
  void Begin(int level, float startVolume, const Event<>& begun);
  void PlayLoop(const Ref<AudioHolder>& loop);
  void StopLoop();
  Routine ContinueOrStartNextBgm(int currentLevel);
  void StartFade(float endVol, float duration, const Event<>& callback);
  Routine FadeBgmRoutine(float endVol, float duration, Event<> callback);
  void ReelBounced(int reelIndex);

  int unlockedReels = 0;
  bool hasSpunReels = false;
  bool snapped = false;
  Ref<AudioHolder> channel;  // the loop that plays
  float volume = 1;
  RoutineHandle fade;
};

class DelayedSkdStartBgm : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fadeInDuration)); }
  void InterruptReset(bool callDelayFinished) override;

  float fadeInDuration = 0;

 protected:
  void Perform() override;
};

class SkdFadeBgmDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(musicController, endVol, duration)); }

  Ref<SkdMusicController> musicController;
  float endVol = 0.5f;
  float duration = 1;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine Wait();
};

// Its chord is heard to its end.
class DelayedSkdPlayTerminator : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(musicController)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

  Ref<SkdMusicController> musicController;
};

}  // namespace Games::Shared
