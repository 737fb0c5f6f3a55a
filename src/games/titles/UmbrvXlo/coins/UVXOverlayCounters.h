#pragma once

#include "UVXOverlayController.h"
#include "games/core/reels/ReelContainer.h"

// Three coins are worth something. Whether there can be three of them is exciting while the reels land.
namespace Games::UmbrvXlo {

// Counts the coins that have landed in this spin, in both sections, and the reels that may bring more.
class UVXOverlayCounter : public Component {
 public:
  void Describe(Fields& fields) override;

  void ResetOverlayData() { numberOfOverlaysLanded = numberOfReelsStillSpinning = 0; }

  std::vector<Ref<UVXOverlayController>> overlayControllers;
  std::vector<Ref<ReelContainer>> reelContainers;  // a spin begins when the first one's reels have started
  int numberOfOverlaysRequiredForWin = 3;

 protected:
  void OnStarted() override;

  virtual void ReelsStarted() { ResetOverlayData(); }
  virtual void ReelStopped() {}
  virtual void OverlayLanded() = 0;
  bool IsWinPossible() const {
    return numberOfOverlaysLanded + numberOfReelsStillSpinning >= numberOfOverlaysRequiredForWin;
  }

  int numberOfOverlaysLanded = 0;
  int numberOfReelsStillSpinning = 0;

 private:
  void OnReelsStarted() { ReelsStarted(); }
  void OnReelStopped(int);
  void OnOverlayLanded(const std::string&);
  void CountSpinningReels();
};

// The coins burn until it is clear that there won't be enough of them.
class UVXOverlayAnimationController : public UVXOverlayCounter {
 protected:
  void ReelsStarted() override;
  void ReelStopped() override;
  void OverlayLanded() override;

 private:
  void StopAnimations() const;

  bool shouldStopAnimations = true;
};

// Each coin that lands sounds higher than the last one, as long as there may be enough of them.
class UVXOverlaySmartSoundController : public UVXOverlayCounter {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<AudioHolder>> smartSounds;

 protected:
  void OverlayLanded() override;
};

}  // namespace Games::UmbrvXlo
