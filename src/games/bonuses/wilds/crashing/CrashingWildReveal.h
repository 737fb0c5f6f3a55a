#pragma once

#include "CrashingWildSpin.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"

namespace Games::Shared {

// Wilds that are bonus symbols or scatters as well show it as their reels land. After a crash the single one tells how
// many times it pays.
class QRLCrashingWildRevealDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(container, reelContainer, symbolWindowForwarder)); }

  Ref<QRLCollidingWildObjectContainer> container;
  Ref<ReelContainer> reelContainer;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

  virtual void ShowMultiplier();
  virtual Routine WaitForFadeOutToFinish(float fadeOut);
  virtual void ReelStopped(int reelIndex);
  // The single one shows what else it is, without a crash. Says how long that takes.
  virtual float RevealSingleWild(const std::string& symbolName);

  void ShowStackedWild(int reelIndex, int row, const std::string& symbolName, bool snap) const;
  void ResetScatterHybridAnimation() const;
  const ICrashingWildParameters& Parameters() const { return container->crashingWildParameters; }
  std::string SymbolAt(const SymbolLocation& location) const;

  int multiplierArrayIndex = -1;  // which of them is told
};

// Shows at once how it has ended.
class QRLCrashingWildSnapDisplay : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(container, symbolWindowForwarder, fGCrashingWildReelSpinDelay));
  }

  Ref<QRLCollidingWildObjectContainer> container;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<QRLFGCrashingWildReelSpinDelay> fGCrashingWildReelSpinDelay;  // which goes on from there

 protected:
  void Perform() override;

 private:
  void SnapSingleWild() const;
  void SnapStack() const;
};

// Whether the single wild or the others are on that reel.
class QRLWildLocationCondition : public ConditionalBase {
 public:
  enum class WildType { SINGLE_WILD, STACKED_WILD };

  void Describe(Fields& fields) override { fields(NAMED(container, wildType, reelToMatch, usePostCrashIfAvailable)); }
  bool Passes() const override;

  Ref<QRLCollidingWildObjectContainer> container;
  WildType wildType = WildType::SINGLE_WILD;
  int reelToMatch = 0;
  bool usePostCrashIfAvailable = false;
};

}  // namespace Games::Shared
