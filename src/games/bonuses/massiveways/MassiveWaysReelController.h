#pragma once

#include "MassiveWaysReel.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/reels/ReelController.h"

namespace Games::Shared {

// Tells such reels how high the server wants each of them, and lets them fall together.
class MassiveWaysReelController : public ReelController {
 public:
  void Describe(Fields& fields) override;

  // The callback comes when the last reel is done. The removed rows are told reel by reel.
  void CascadeReels(const SymbolNames& newSymbolWindow, const std::vector<std::vector<int>>& removedSymbols,
                    float cascadeTime, float cascadeDelayTime, float cascadeStaggerTime, const Event<>& cascadeFinished,
                    bool snap) override;
  // Everything lies at once. Who waited for it is not called any more.
  void SlamCascades() override;

  Ref<GenericDataForwarder> reelHeightsForwarder;  // brings "ReelHeights"; without them the reels keep theirs
  float reelWindowHeight = 896;
  float reelTopPosition = 456;
  int reelHeightForSpeedCalculation = 4;  // the reels are as fast as if they had so many rows
  DelayObject cascadeStartedDelay;
  DelayObject cascadeCompletedDelay;
  DelayObject cascadeSlammedDelay;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDisabled() override;

  void Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  std::vector<int> coldReelStops) override;
  void SetReelStops(const std::vector<int>& reelStops) override;
  virtual void SetReelHeights(bool initialize);

  std::vector<int> defaultVisibleReelHeights;
  std::vector<int> newVisibleReelHeights;

 private:
  void OnReelSizesReceived(const ForwarderData& data);
  std::vector<Ref<MassiveWaysReel>> Reels() const;  // empty where a reel is of another kind
  Routine WaitForCascade(float seconds);
  void CompleteCascade();

  Event<> cascadeComplete;
};

// Gives reels other heights without a word of the server. Those that turn have them when they land.
class DelayedSetMassiveWaysReelHeights : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reels, reelHeights)); }

  std::vector<Ref<MassiveWaysReel>> reels;
  std::vector<int> reelHeights;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
