#pragma once

#include "IReelContainer.h"
#include "games/core/data/reels/PaylinesForwarder.h"

namespace Games::Shared {

// The reels of one area, as their controller drives them.
class ReelContainerBase : public Component, public virtual IReelContainer {
 public:
  // Sets the reels up for a machine. They show their cold stops.
  virtual void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                          const std::vector<int>& coldReelStops) = 0;
  virtual void PrepareSpin() = 0;
  virtual void Spin() = 0;
  virtual void SetReelStops(const std::vector<int>& newReelStops) = 0;
  virtual void Slam() = 0;
  virtual void CancelSpin() = 0;
  // Keeps these reels scrolling without landing, or lets them land again. All of them when none is named.
  virtual void SpinForever(bool spinForever, const std::vector<int>& reelIndices) = 0;
  virtual void SpinForever(bool spinForever, int reelIndex) = 0;
  // Only reels that are driven by clips can do without a slam of their own.
  virtual void PreventIndividualReelSlam(bool prevent) {}
  // They spin, and each of them knows where to stop.
  virtual bool WillLand() const = 0;

  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override;
  SymbolNames SymbolWindow() const override;
  ReelState State() const override;

 protected:
  // Every event goes through one of these, so that a kind of its own may add to it or hold it back.
  virtual void InvokeFirstReelStarted() { FirstReelStarted(); }
  virtual void InvokeReelStarted(int reelIndex) { ReelStarted(reelIndex); }
  virtual void InvokeAllReelsStarted() { AllReelsStarted(); }
  virtual void InvokeReelBounced(int reelIndex) { ReelBounced(reelIndex); }
  virtual void InvokeReelStopped(int reelIndex) { ReelStopped(reelIndex); }
  virtual void InvokeAllReelsStopped() { AllReelsStopped(); }
  virtual void InvokeSlam(int reelIndex) { Slammed(reelIndex); }
};

}  // namespace Games::Shared
