#pragma once

#include "HoldAndRespinExtensionData.h"
#include "games/bonuses/kingstacks/KingStackReel.h"
#include "games/bonuses/respins/HeldReelContainer.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/IReelController.h"

namespace Games::Shared {

// A symbol with an amount on it, or the name of a jackpot. Those of the reels have what the server says of their place;
// those that only pass by show something likely.
class CreditSymbol : public Symbol {
 public:
  struct ProgressiveLabel {
    void Describe(Fields& fields) { fields(NAMED(progLevel, labelObject)); }

    int progLevel = 0;  // from 1 on
    Ref<SceneObject> labelObject;
  };

  void Describe(Fields& fields) override;

  void UpdateReelStopIndex(int reelPosition, int symbolIndex);
  // Coins, or -2 for the second jackpot.
  void SetSymbolText(std::int64_t value);

  Ref<DynamicExtension::HoldAndRespinDataForwarder> respinDataForwarder;  // only where symbols stay
  Ref<SymbolCreditAmountDataForwarder> creditAmountDataForwarder;
  std::vector<Ref<Label>> creditText;
  std::vector<ProgressiveLabel> progressiveLabels;
};

// Tells such symbols as they come which place of the strip they show.
template <class AnyReel>
class WithCreditSymbols : public AnyReel {
 protected:
  using AnyReel::SpawnSymbol;
  void SpawnSymbol(typename AnyReel::MountedSymbol& mount, int symbolReelStripIndex) override {
    AnyReel::SpawnSymbol(mount, symbolReelStripIndex);
    if (const auto symbol = mount.symbol.template As<CreditSymbol>()) {
      symbol->UpdateReelStopIndex(this->reelIndex, mount.symbolReelStripIndex);
    }
  }
};

class CreditSymbolReel : public WithCreditSymbols<Shared::Reel> {
 public:
  void SetReelStrip(const std::vector<std::string>& strip) {
    if (!strip.empty()) reelStrip = strip;
  }
};

// Whole stacks of a symbol may come between them.
class KingStackCreditSymbolReel : public WithCreditSymbols<KingStackReel> {};

// Gives the symbols in view their amounts when a game opens.
class CreditSymbolInitializer : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(reelContainer, reelStopsDataForwarder, holdAndRespinDataForwarder, creditAmountDataForwarder));
  }

  void AllDataForwarded(const std::string& command) override;

  Ref<IReelContainer> reelContainer;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  Ref<DynamicExtension::HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<SymbolCreditAmountDataForwarder> creditAmountDataForwarder;
};

namespace DynamicExtension {

// The cells over another scene. The server says on which strip each one turns next, and where it stands afterwards.
class HoldAndRespinReelContainer : public HeldReelContainer {
 public:
  void Describe(Fields& fields) override;

  using HeldReelContainer::Initialize;
  virtual void Initialize() { ShowCells(false); }
  // With the strips on which they have stopped, not those of the next turn.
  virtual void InitializeAfterPowerhit() { ShowCells(true); }
  // Only those turn of which the server says that they are open. Of the others it doesn't say where they stop.
  void PrepareSpin() override;
  // They come from what the server says of the cells.
  void SetReelStops(const std::vector<int>&) override;

  Ref<HoldAndRespinDataForwarder> dataForwarder;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void OnHoldAndRespinDataReceived(bool isMachineInfo) { SetReelStops({}); }

 private:
  void DataReceived(bool isMachineInfo) { OnHoldAndRespinDataReceived(isMachineInfo); }
  void ShowCells(bool asTheyStopped);
};

}  // namespace DynamicExtension

// Hears nothing while the dice roll: that reply is theirs.
class FLPHoldAndRespinReelContainer : public DynamicExtension::HoldAndRespinReelContainer {
 protected:
  void OnHoldAndRespinDataReceived(bool isMachineInfo) override;
};

// Locks the cells that hold something as soon as the server says so. They land all the same.
class ReelLockStatusController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(holdAndRespinDataForwarder, reelContainer)); }

  Ref<DynamicExtension::HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<ReelContainer> reelContainer;

 protected:
  void OnCreated() override;

 private:
  void LockReels(bool);
};

// Shows and turns the cells.
class HoldAndRespinReelController : public Component, public virtual IReelController, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, dataForwarder)); }

  int Count() const { return reelContainer->ReelCount(); }
  Ref<IReelContainer> ReelContainer() const override { return reelContainer; }
  bool IsSpinning() const override;
  bool WillLand() const override { return reelContainer->WillLand(); }
  void PrepareSpin() override;
  void Spin() override;
  bool Slam() override;
  void CancelSpin() override { reelContainer->CancelSpin(); }
  void Initialize(bool firstPlay);
  void EnableReelContainer(bool enable);

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<DynamicExtension::HoldAndRespinReelContainer> reelContainer;
  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void PrepareNextSpin();
  void DataReceived(bool isMachineInfo);
};

}  // namespace Games::Shared
