#pragma once

#include "CrashingWildSpin.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {

// The wilds that lie over the reels move in their wins as symbols do, until the clean-up. There may be another one of
// it for players who come back from the bonus to which they have led.
class QRLCrashingWildWinCycleDelay : public Step, public virtual ICleanup, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void AllDataForwarded(const std::string& command) override;

  Ref<QRLCollidingWildObjectContainer> container;
  Ref<WinsForwarder> winsForwarder;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  std::string scatterWinName = "SC", bonusWinName = "BN";
  bool isBonusCompleteCycle = false;
  Ref<ReelContainer> reelContainer;
  bool excludeOverlayFromWild = false;  // what lies on the single wild doesn't make it move

 protected:
  void OnCreated() override;
  void Perform() override;

  const ICrashingWildParameters& Parameters() const { return container->crashingWildParameters; }
  // What the single wild shows behind the bonus.
  Ref<Clip> BonusCompleteClip() const;
  // Where bonus symbols lie beneath the wilds of the full reel, if they are in its win.
  std::vector<Ref<ClipPlayer>> ShowBonusOverlays() const;

  std::string roamingWildSymbolName;  // of the single wild, while it is in a win
  bool fullStackPartOfWin = false, fullStackPartOfBonus = false;
  bool singleWildPartOfWin = false, singleWildPartOfBonus = false;

 private:
  void WinsReceived(const WinList& wins) { winDataList = wins; }
  void PlaySingleWild() const;
  void PlayScatterWin() const;

  WinList winDataList;
};

// Clears all of it for the next spin.
class QRLCrashingWildCleanup : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(container, reelSpinDelay, deactivateWild)); }

  Ref<QRLCollidingWildObjectContainer> container;
  Ref<QRLCrashingWildReelSpinDelay> reelSpinDelay;
  bool deactivateWild = true;  // else the single one stays

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
