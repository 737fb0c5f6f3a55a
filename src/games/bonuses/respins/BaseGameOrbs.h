#pragma once

#include "HoldAndRespinData.h"
#include "HoldAndRespinOrbSymbol.h"
#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/overlays/OverlayController.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"

// Orbs on the reels of the base game. They lie over the symbols, which win as if they weren't there. Some are printed
// on the strips and scroll along; when enough of them lead to the bonus, the server names those that stay.
namespace Games::Shared {

class GrandaVeloRespinsOverlayDataForwarder : public OverlayDataForwarderBase,
                                              public virtual IAllDataForwardedListener {
 public:
  struct GrandaVeloRespinsOverlaySymbolInfo : IOverlaySymbolInfo {
    GrandaVeloRespinsOverlaySymbolInfo(int progressiveLevel, std::int64_t creditValue, int column, int row)
        : IOverlaySymbolInfo(column, row, ""), ProgressiveLevel(progressiveLevel), CreditValue(creditValue) {}

    int ProgressiveLevel;
    std::int64_t CreditValue;
  };
  struct GrandaVeloRespinsNonLockingOrbInfo {
    int ProgressiveLevel = -1;
    std::int64_t CreditValue = 0;
    int ReelStripPosition = 0;
    int ReelIndex = 0;
  };

  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  // Null when there is none.
  Counted<GrandaVeloRespinsOverlaySymbolInfo> GetOverlayInfoForSymbol(int reel, int row) const;
  const GrandaVeloRespinsNonLockingOrbInfo* GetNonLockingOrbInfo(int reelIndex, int reelStop) const;
  bool ReelStripLocationHasValue(int reelIndex, int reelStop) const {
    return GetNonLockingOrbInfo(reelIndex, reelStop);
  }

  Ref<ReelStopsDataForwarder> baseGameReelStopForwarder;
  Ref<IReelContainer> baseGameReelContainer;
  Ref<KingStackController> kingStackController;  // changes the strips, so the orbs wait for it
  std::vector<GrandaVeloRespinsNonLockingOrbInfo> NonLockingOrbSymbols;

 protected:
  void OnStarted() override;

  void CalculateOverlayPositions() override {}  // the server has said where they are
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& node) override;
  virtual Counted<IOverlaySymbolInfo> CreateSymbolInfo(bool locked, int progressiveLevel, std::int64_t creditValue,
                                                       int column, int row) const;
  virtual bool NonLockingOrbOnSymbolWindow(int reelIndex, int reelStripPosition) const;
  virtual int GetSymbolRowIndex(int reelIndex, int reelStripPosition) const;

 private:
  void OnKingStacksUpdated(KingStackController&, const KingStackInfo&) { CalculateNonLockingOrbPositions(); }
  void CalculateNonLockingOrbPositions();
  void ReadLockedOrbs(const INetworkData& positions);
  void ReadPrintedOrbs(const INetworkData& reels);

  bool calculateNonLockingOrbPositions = false;
};

// The same for a window in which every cell is a reel of its own.
class IndividualReelsGVRDataForwarder : public GrandaVeloRespinsOverlayDataForwarder {
 public:
  void Describe(Fields& fields) override;

  std::vector<int> reelHeights;  // the cells of each column

 protected:
  Counted<IOverlaySymbolInfo> CreateSymbolInfo(bool locked, int progressiveLevel, std::int64_t creditValue, int column,
                                               int row) const override;
};

// Knows from these overlays where orbs lie, not from the strips.
class HoldAndRespinIndividualReelsSymbolValuesForwarder : public HoldAndRespinSymbolValuesForwarder {
 public:
  void Describe(Fields& fields) override;

  bool ReelLocationHasValue(int reelIndex, int rowIndex) const override;

  Ref<GrandaVeloRespinsOverlayDataForwarder> overlayDataForwarder;

 protected:
  void OnStarted() override;

 private:
  void OverlaysReceived(const Counted<IOverlayDataParameters>& overlays) { overlayDataParameters = overlays; }

  Counted<IOverlayDataParameters> overlayDataParameters;
};

// An orb that lies over a symbol.
class GrandaVeloRespinsOverlay : public Overlay {
 public:
  void Describe(Fields& fields) override;

  virtual void SetSymbolValue(std::int64_t creditValue, int progressiveLevel) {
    face.Show(creditValue, progressiveLevel);
  }
  void PlayDimFlow() { DimFlow->PerformDelayAction({}); }

  OrbFace face;
  DelayObject DimFlow;  // dims or lights it, as the condition says
  Ref<ConditionalBase> JackpotAvailabilityCondition;

 protected:
  void OnStarted() override;
  void OnEnabled() override;

 private:
  void JackpotAvailabilityConditionChanged(bool) { PlayDimFlow(); }
};

class GrandaVeloRespinsOverlayController : public OverlayController {
 public:
  Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                  bool slammed) override;

 protected:
  using OverlayController::PlaceOverlayOnReel;
  void ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs) override;
  Ref<Overlay> PlaceOverlayOnSpawnedSymbol(const SymbolSpawnEventArgs& spawnArgs) override;

 private:
  Ref<GrandaVeloRespinsOverlayDataForwarder> Forwarder() const;
  void SetOverlayValue(const Ref<Overlay>& overlay, int reel, int row) const;
};

// Puts the orbs back on the reels, for a player who comes home from their bonus.
class DelayedHoldAndRespinEnableBaseGameOverlays : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayController, instant)); }

  Ref<OverlayController> overlayController;
  bool instant = true;

 protected:
  void Perform() override;
};

// The part of a symbol that finds the orb on it, whether it is drawn there or lies over it, and lets it shrink, grow
// and fade. What returns a number says how many seconds that takes.
class HoldAndRespinOverlaySymbol : public Component, public virtual ISymbol {
 public:
  void Describe(Fields& fields) override;

  // By column and row, also where every cell is a reel of its own. Null when nothing is there.
  static Ref<HoldAndRespinOverlaySymbol> At(const Ref<IReelContainer>& reels, const SymbolLocation& place);

  bool SetHoldAndRespinOrbOverlay();
  void SetSymbolValue(const IHoldAndRespinSymbolData& symbolInfo);
  void EnableOverlay(bool enable);
  bool OverlayEnabled();
  float ResetOverlayAnimation();
  float ShrinkOrbOverlay(bool snap);
  float GrowOrbOverlay(bool snap);
  float FadeOutOrb(bool snap);
  float FadeInOrb(bool snap);
  float PlayIdleAnimation();
  void PlayOrbWinAnimation();
  bool HasShrunk() const { return hasShrunk; }

  void OnSpawn() override {}
  void OnRemoval() override {}

  Ref<Clip> shrinkAnimationClip, growAnimationClip;
  Ref<Clip> fadeOutAnimationClip, fadeInAnimationClip;
  Ref<Clip> smallFadeOutAnimationClip, smallFadeInAnimationClip;  // of one that has shrunk
  Ref<Clip> idleAnimationClip, winAnimationClip;

 protected:
  void OnDisabled() override;
  // A game may have others for some of its symbols.
  virtual Ref<Clip> ShrinkClip() const { return shrinkAnimationClip; }
  virtual Ref<Clip> GrowClip() const { return growAnimationClip; }

 private:
  float Animate(const Ref<Clip>& clip, bool snap);

  Ref<HoldAndRespinOrbSymbol> holdAndRespinOverlay;
  bool hasShrunk = false;
  bool fadedOut = false;
};

// Puts the orbs in view to rest when a spin begins, and can show one by itself.
class HoldAndRespinBaseGameOverlayController : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(baseGameObjects, holdAndRespinDataForwarder, holdAndRespinSymbolValuesForwarder));
  }

  void ResetAllVisibleOrbs();
  void UpdateOverlayValue(const SymbolLocation& location);

  Ref<HoldAndRespinBaseGameObjectContainer> baseGameObjects;
  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinSymbolValuesForwarder> holdAndRespinSymbolValuesForwarder;

 protected:
  void OnStarted() override;
};

// Adds what the orbs have paid to the bonus that they have led to.
class GrandaVeloRespinsDashDataUpdater : public BonusCompleteDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  std::string GrandaVeloRespinsWinName = "BORB";

 protected:
  double GetBonusTotalWin(const std::string& bonusWinName) const override;
};

}  // namespace Games::Shared
