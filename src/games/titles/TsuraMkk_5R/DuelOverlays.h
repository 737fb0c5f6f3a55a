#pragma once

#include "games/bonuses/kingstacks/progressives/StackRules.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::TsuraMkk_5R {

using namespace Shared;

// The sparks around a fencer on the last reel.
class TsuraOverlaySymbol : public Component, public virtual ISymbol {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayObj)); }

  const Ref<SceneObject>& GetOverlayObject() const { return overlayObj; }
  void EnableOverlayObject(bool enable) {
    if (overlayObj) overlayObj->SetActive(enable);
  }
  void OnSpawn() override {}
  void OnRemoval() override { EnableOverlayObject(false); }

  Ref<SceneObject> overlayObj;
};

// Also tells which jackpot a spin has won; -1 is none.
class TsuraProgressiveDataController : public DrvProgProgressiveDataController {
 public:
  Event<int> OnProgressiveDataUpdated;

 protected:
  void WinsForwarder_ForwardWins(const WinList& wins) override;
};

// Lets sparks fly on the last reel around the fencer who may win his jackpot there: in some spins while it turns,
// always where he has won, and sometimes where he was so near.
class TsuraProgressiveOverlayController : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  // "M3" and "D3" are the same fencer, alone and crossing blades with his double. Others have none.
  static std::string ConvertToSymbolOrDoubleSymbolName(const std::string& name);

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<ReelContainer> reelContainer;
  Ref<DrvProgKingStackController> kingStackController;
  Ref<TsuraProgressiveDataController> progressiveDataController;
  std::vector<std::string> validProgressiveSymbols;
  Ref<Reel> overlayReel;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<PowerhitRNG> powerhitRNG;
  int preSpliceOverlayChance = 35;       // while it turns, in percent
  int noAnticipationOverlayChance = 50;  // where he was near
  int reelToPlaceOverlays = 4;           // whose stack says who it is
  Ref<SceneObject> anticipationObject;   // active while the reel runs on

 protected:
  void OnStarted() override;

 private:
  void SpinStarts();
  void DetermineOverlaysPreAnticipation();
  void KingStacksUpdated(KingStackController& controller, const KingStackInfo& info);
  void ReelStopsReceived(const std::vector<int>&);
  void SymbolWindowChanged(const SymbolNames& window, bool);
  void ProgressiveDataUpdated(int progressiveIndex) { progressiveWon = progressiveIndex != -1; }
  void CalculateMatch();
  void SymbolSpawned(const SymbolSpawnEventArgs& spawned);
  void OverlayReelStopped(int);

  std::string ValidOrNone(const std::string& symbol) const;
  bool Matches(const std::string& symbol) const;
  // Whether a symbol that has landed has sparks without having won.
  bool WasNear(const std::string& symbol) const;
  bool NextOfRun();

  bool progressiveWon = false;
  std::string overlaySymbol;
  SymbolNames symbolWindow;
  bool kingStacksUpdated = false, reelStopsUpdated = false, symbolWindowUpdated = false;  // with this spin's reply
  bool finalSymbolsMatchOverlaySymbol = false;
  bool showOverlays = false, showNoAnticipationOverlays = false;
  bool full5Stack = false;
  int currentOverlaysInARow = 0;
  int numberOfSkippedSymbols = 0;
};

}  // namespace Games::TsuraMkk_5R
