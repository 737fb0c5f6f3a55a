#pragma once

#include "RespinController.h"
#include "games/core/flow/scenes/ReelSceneController.h"
#include "games/core/legacyreels/LegacyReelContainer.h"

namespace Games::Shared {

// In a respin only the server's reels turn, and they take their time.
class RespinReelContainer : public LegacyReelContainer {
 public:
  void Describe(Fields& fields) override;

  static constexpr float respinTime = 3;  // in seconds

  Ref<RespinController> respinController;

 protected:
  float SpinTime() const override {
    return respinController->IsPlaying() ? respinTime : LegacyReelContainer::SpinTime();
  }
  bool StaysLocked(int reel) const override;
  Routine DelaySpinStarts() override;
};

// A respin that the player has left goes on when he is back.
class RespinReelSceneController : public ReelSceneController {
 public:
  void Describe(Fields& fields) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;

  Ref<RespinController> respinController;
};

// The reels of a respin sound otherwise, and what turns them is heard from elsewhere.
class RespinReelAudioPlayer : public ReelAudioPlayer {
 public:
  void Describe(Fields& fields) override;

  Ref<RespinController> respinController;
  std::vector<Ref<AudioClip>> respinReelBounceSounds;
  std::vector<Ref<AudioClip>> defaultAudioClips;

 protected:
  void PlaySpinSound() override;
  void PlayReelBounceSound(int reelIndex) override;
  void ReelSlammed(int reelIndex) override;
  void AfterGameLoaded() override;

 private:
  void ChooseSounds() {
    reelBounceSounds.soundClips = respinController->IsPlaying() ? respinReelBounceSounds : defaultAudioClips;
  }
};

}  // namespace Games::Shared
