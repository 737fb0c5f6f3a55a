#pragma once

#include "OverlayDataForwarder.h"
#include "OverlayPool.h"
#include "OverlaySymbol.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/SpinMoments.h"

namespace Games::Shared {

// Puts the overlays that the server names on the symbols of the reels, reel by reel as they land, and takes them off
// when the next spin is under way. When the game opens, those of the last spin are back.
class OverlayController : public Component, public virtual IAllDataForwardedListener {
 public:
  enum class PlaceTime { OnReelStopped, OnReelBounced, OnSymbolSpawn };
  enum class SetOverlayZIndexTiming { None, OnReelStopped, OnReelBounced };
  struct MultiOverlayPoolHolder {
    std::string overlayName;
    Ref<OverlayPool> overlayPool;
    void Describe(Fields& fields) { fields(NAMED(overlayName, overlayPool)); }
  };

  void Describe(Fields& fields) override;

  virtual void AddOverlaysToReels(bool instant);
  virtual void RemoveOverlaysFromReels(bool instant);
  // Empty when there is no such place, or no such overlay.
  virtual Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                          bool slammed);
  virtual void RemoveOverlayFromSymbol(int reel, int row, bool instant);
  void AllDataForwarded(const std::string& command) override;

  const Counted<IOverlayDataParameters>& OverlayData() const { return overlayData; }
  const std::vector<int>& SlammedReels() const { return slamedReels; }

  Ref<IReelContainer> reelContainer;
  Ref<OverlayPool> overlayPool;                           // for overlays of any name
  std::vector<MultiOverlayPoolHolder> multiOverlayPools;  // or one for each
  Ref<OverlayDataForwarderBase> overlayDataForwarder;
  bool removeOverlaysOnSpinStart = true;
  std::vector<Ref<Reel>> overlayReels;  // whose symbols are watched as they scroll in
  PlaceTime placeTime = PlaceTime::OnReelStopped;
  SetOverlayZIndexTiming manualOverlayZIndexTiming = SetOverlayZIndexTiming::None;
  float manualOverlayZIndex = -1;
  std::string manualOverlayZIndexObjectName;  // a path below the overlay; empty for the overlay itself

 protected:
  void OnStarted() override;

  virtual Ref<Overlay> GetOverlayFromPool(const std::string& overlayName);
  virtual void ReelContainerSpinStart();
  virtual void ReelContainerOnSlammed(int reelIndex) { slamedReels.push_back(reelIndex); }
  virtual void ReelContainerOnReelStopped(int reelIndex);
  virtual void ReelContainerOnReelBounce(int reelIndex);
  virtual void PlaceOverlayOnReel(int reelIndex);
  virtual void ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs);
  virtual Ref<Overlay> PlaceOverlayOnSpawnedSymbol(const SymbolSpawnEventArgs& spawnArgs);
  // Comes for each overlay of a reel that has landed.
  virtual void PerformAdditionalOverlayPresentation(int reelIndexOverlayPlaced) {}
  std::vector<Counted<IOverlaySymbolInfo>> OverlaysOn(int reelIndex) const;
  // Empty for a row that nobody sees.
  Ref<Symbol> SymbolAt(int reelIndex, int row) const;
  static Ref<OverlaySymbol> GetOverlaySymbol(const Ref<Symbol>& reelSymbol);
  void SetOverlayZIndex(const Ref<Overlay>& overlay) const;

  Counted<IOverlayDataParameters> overlayData;
  std::vector<std::vector<int>> spawnInOverlayIndices;   // [reel]: the rows whose symbols have yet to scroll in
  std::vector<Ref<OverlaySymbol>> activeOverlaySymbols;  // one entry for each overlay placed in this spin
  std::vector<int> slamedReels;                          // -1 for all

 private:
  void OverlayPositonsCalculated(const Counted<IOverlayDataParameters>& calculatedOverlayInformation);
  void SetReelOverlaysZIndex(int reelIndex) const;
  Ref<Overlay> Place(OverlaySymbol& symbol, const std::string& overlayName, bool instant, bool slammed);

  const Owned<SpinMoments> spin = Make<SpinMoments>();
};

}  // namespace Games::Shared
