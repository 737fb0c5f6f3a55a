#pragma once

#include "DewController.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps for wilds that grow.
namespace Games::Shared {

class DelayedDewAction : public Step {
 public:
  // A player in a hurry sees the end of what he waits for.
  enum class DewAction { SetupOverlays, WaitForPresentation, DeleteItems, SlamInProgressPresentation, HandlePowerhit };

  void Describe(Fields& fields) override { fields(NAMED(dewController, action)); }

  Ref<DewController> dewController;
  DewAction action = DewAction::SetupOverlays;

 protected:
  void Perform() override;
  void Rest() override;
};

// Wilds on the reels that have come with another bet are dim.
class DimInvalidDews : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, dewDataForwarder)); }

  // Those that count. Without any, all are dim.
  void DimInvalid(const DewSets* dewData) const;

  Ref<ReelContainer> reelContainer;
  Ref<DewDataForwarder> dewDataForwarder;

 protected:
  void Perform() override;
};

// Bonus symbols that have won may lie under wilds. These fade, and one sees what has led to the bonus.
class DelayedBonusDewFade : public Step, public virtual ICleanup, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(dewController, winsForwarder, reelContainer, moduleWithBonus));
  }

  void PreDataForwarded(const std::string& command) override;
  void Cleanup() override;

  Ref<DewController> dewController;
  Ref<WinsForwarder> winsForwarder;
  Ref<ReelContainerBase> reelContainer;
  bool moduleWithBonus = false;  // the win lasts over several replies

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void WinsForwarder_ForwardWins(const WinList& wins);

  Counted<IWinData> bonusWin;
};

}  // namespace Games::Shared
