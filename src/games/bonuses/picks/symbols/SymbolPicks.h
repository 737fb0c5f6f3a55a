#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/cycles/PickBonusHosts.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/Symbol.h"

// Picks on the reels themselves.
namespace Games::Shared {

// Where symbols of these names show, reel by reel, from the top.
std::vector<SymbolLocation> PlacesOf(const std::vector<std::string>& names, const SymbolNames& window);
// The one on which a button is to lie. When there is none, the log says who has asked, and for what.
Ref<Symbol> SymbolForPick(const Ref<ReelContainerBase>& reelContainer, SymbolLocation place, const std::string& asker);

// The part of a symbol that makes it a button.
class SymbolPickButton : public PickButtonPresentation, public virtual ISymbol {
 public:
  void OnSpawn() override {}
  void OnRemoval() override {}

  void SetPickIndex(int index) { pickIndex = index; }
};

// The symbols of certain names are buttons while the reels rest, as long as enough of them show. They are numbered reel
// by reel, from the top.
class SymbolPickButtonContainer : public PickButtonContainerBase, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  const Buttons& PickButtons() const override { return pickButtons; }
  void AllDataForwarded(const std::string& command) override;

  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<ReelContainerBase> reelContainer;
  std::vector<std::string> symbolNames;
  int minSymbolCount = 3;

 protected:
  void OnStarted() override;

 private:
  void SymbolWindowChanged(const SymbolNames& window, bool changed);
  void RegisterButtons();
  void DropButtons();

  std::vector<SymbolLocation> pickSymbolLocations;
  Buttons pickButtons;
};

// A pick whose buttons the game lays on the bonus symbols that have triggered it. Those that are left over are hidden.
class BonusSymbolPickFeatureController : public PickFeatureController {
 public:
  void Describe(Fields& fields) override;

  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;

  std::string bonusSymbol = "BN";
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<ReelContainerBase> reelContainer;

 protected:
  void OnStarted() override;
  virtual void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation);

 private:
  void SymbolWindowChanged(const SymbolNames& window, bool changed);
  void SetPickButtonPositions();

  std::vector<SymbolLocation> bonusSymbolLocations;
};

}  // namespace Games::Shared
