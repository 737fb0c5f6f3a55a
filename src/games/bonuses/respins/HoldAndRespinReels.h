#pragma once

#include "HeldReelContainer.h"
#include "HoldAndRespinData.h"
#include "HoldAndRespinOrbSymbol.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

namespace Games::Shared {

// One cell. An orb that lands on it shows what the server says that it holds; those that pass show something likely.
class HoldAndRespinReel : public Shared::Reel {
 public:
  void Describe(Fields& fields) override;

  void SetReelToOrbSymbol() { SetReelToSymbol("OR"); }
  void SetReelToSymbol(const std::string& symbolID) { Reel::SpawnSymbol(0, symbolID); }
  // Shows the beginning of the strip when asked to. Otherwise it goes on turning.
  void ChangeReelStrip(const std::vector<std::string>& reelStripToUse, bool snapToColdStop);
  // On its only row; empty for any other symbol.
  Ref<HoldAndRespinOrbSymbol> Orb() const;

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinSymbolValuesForwarder> holdAndRespinSymbolValuesForwarder;

 protected:
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) override;
  virtual bool IsValidInfo(const IHoldAndRespinSymbolInfo& info) const { return info.HasWorth(); }
};

// The cells of a bonus that has a scene of its own. Those that have caught an orb are locked once all have stopped.
class HoldAndRespinReelContainer : public HeldReelContainer, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  const std::vector<int>& coldReelStops) override;
  void SetReelStops(const std::vector<int>& newReelStops) override;
  // Locks the cells that hold something, and turns the others to the beginning of their strips.
  void ShowCells();

  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinReelStripsDataForwarder> reelStripDataForwarder;

 protected:
  void OnStarted() override;

  void IndividualReelBouncedHandler(int reelIndex) override;
  virtual void OnAllReelsStopped();
  virtual void OnHoldAndRespinDataRecieved(const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters);

 private:
  IHoldAndRespinSymbolInfo InfoFor(int reelIndex) const;
  Ref<HoldAndRespinReel> Cell(int reelIndex) const;
};

}  // namespace Games::Shared
