#pragma once

#include "PickControllerWithIdleButtonsBase.h"

namespace Games::Shared {

// What lies behind a button: coins, or something that multiplies them. Games add to it.
struct BasicPickValue {
  BasicPickValue(std::int64_t value, bool isMultiplier) : Value(value), IsMultiplier(isMultiplier) {}
  virtual ~BasicPickValue() = default;

  const std::int64_t Value;
  const bool IsMultiplier;
};

// How a plain list of numbers is meant.
enum class PickType { CreditAmount, Multiplier, Mixed };

// The player picks once.
class SinglePickController : public PickControllerWithIdleButtonsBase<BasicPickValue>,
                             public virtual IPickControllerMultiplier {
 public:
  void Describe(Fields& fields) override;

  int GlobalMultiplier() const override { return globalMultiplier; }
  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override { return pickedIndices.size() == 1; }
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Cleanup() override;

  PickType pickType = PickType::CreditAmount;

 protected:
  void CalculateWin() override;
  void OnOutroComplete() override {
    availablePicks.clear();  // the next time there are others to ask for
    PickControllerWithIdleButtonsBase::OnOutroComplete();
  }
  virtual void SetGlobalMultiplier(int multiplier) { globalMultiplier = multiplier; }

 private:
  int globalMultiplier = 1;
};

// Several rounds, each played by a controller of its own. Their coins add up, and their multipliers multiply all of
// them.
class MultiRoundPickController : public PickControllerBase, public virtual IPickControllerMultiplier {
 public:
  struct RoundData {
    std::int64_t TotalWin = 0;
    int GlobalMultiplier = 1;
  };

  void Describe(Fields& fields) override;

  int GlobalMultiplier() const override { return globalMultiplier; }
  int CurrentRound() const { return currentRoundIndex; }
  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !serverData.empty(); }
  bool FinalPickSelected() const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Initialize() override;
  void Cleanup() override;
  bool IsActiveOnFeature(const std::string& feature) const override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;

  Ref<IPickController> singleRoundController;
  DelayObject betweenRoundFlow;
  Ref<PowerhitRNG> powerhitRNG;

 protected:
  void OnIntroComplete() override { StartRound(); }

  // Games may choose another one for each round.
  virtual Ref<IPickController> SingleRoundController() const { return singleRoundController; }
  virtual void OnSubPresentationComplete(IPickController& round);
  virtual void StartRound();
  // Follows the controller of a round, or no longer.
  void HearRound(IPickController& round);
  void IgnoreRound(IPickController& round);
  // What the rounds have won together.
  virtual void UpdateAward();

  std::vector<INetworkData> serverData;  // by round
  std::vector<RoundData> previousRoundsData;
  int currentRoundIndex = 0;
  bool pendingServerData = false;  // a round waits for it
  bool startedOnPowerhit = false;

 private:
  void RoundDataChanged(IPickController&) { InvokePowerhitDataChanged(); }
  void RoundAwardUpdated(IPickController&) { UpdateAward(); }
  void BetweenRoundsShown(IDelayElement&) { StartRound(); }
  INetworkData CurrentRoundData() const;

  int globalMultiplier = 1;
};

}  // namespace Games::Shared
