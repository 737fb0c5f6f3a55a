#pragma once

#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/bonuses/picks/symbols/SymbolPicks.h"
#include "games/core/conditions/SetableCondition.h"

// Three traps on the reels: the one that the player opens says how many buoys are his.
namespace Games::SkelliMore {

using namespace Shared;

// One of the pictures that a symbol has for what it holds.
struct PickAmountDisplay {
  void Describe(Fields& fields) { fields(NAMED(pickAmount, litDisplay, dimDisplay)); }
  void Enable(int amount, bool dim) const;

  int pickAmount = 0;
  Ref<SceneObject> litDisplay, dimDisplay;
};

class ZazedazSymbolPickButton final : public SymbolPickButton {
 public:
  void Describe(Fields& fields) override;
  void OnSpawn() override { Cleanup(); }
  void Cleanup() override;

  void DisplayPickAmount(int amount, bool dim);
  void RunPowerhitUnpickedFlow() { powerhitUnpickedFlow->PerformDelayAction({}); }

  std::vector<PickAmountDisplay> pickAmounts;
  DelayObject powerhitUnpickedFlow;
};

class ZazedazPreBonusPickController final : public PickControllerWithIdleButtonsBase<int> {
 public:
  void Describe(Fields& fields) override;

  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override { return pickedIndices.size() == 1; }
  INetworkData PowerhitData() const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  Ref<SetableCondition> pickNotMadeCondition;

 protected:
  void OnDisabled() override;
  void PlayIntro() override;
  void OnPickSelected(IPickButton& pick) override;
  void CalculateWin() override {}  // it only leads to where there is something to win

 private:
  void RevealAmounts(bool comesBack);
};

}  // namespace Games::SkelliMore
