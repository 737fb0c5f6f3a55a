#pragma once

#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

class EyeExamIdleController;
class EyeExamRoundPresentation;
class HospitalChargesSceneConstants;

// A letter of the eye chart, and what reading it is worth.
struct EyeExamValue {
  EyeExamValue(std::int64_t value, bool successful, int pickIndex)
      : Value(value), Successful(successful), PickIndex(pickIndex) {}
  void SetPickIndex(int pickIndex) { PickIndex = pickIndex; }

  const std::int64_t Value;
  const bool Successful;
  int PickIndex;  // the button that the player has pressed, or -1
};

// The doctor points at one letter after another: is it an M or an N? What the player has read correctly pays. In the
// end the chart shows what all letters were worth.
class EyeExamPickController final : public PickControllerBase, public virtual IPickValueHolder<EyeExamValue> {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !roundValues.empty(); }
  bool FinalPickSelected() const override { return HasRequiredData() && pickedIndices.size() == roundValues.size(); }
  Counted<EyeExamValue> GetPickValue(int roundIndex) const override;
  void Initialize() override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  Ref<IPickButtonContainer> pickButtons;  // left and right
  DelayObject cosolationFlow;
  Ref<EyeExamIdleController> idleController;
  Ref<SetableCondition> introSlammedCondition;
  std::vector<Ref<EyeExamRoundPresentation>> roundFlows;

 protected:
  void OnIntroComplete() override;
  void PlayOutro() override;

 private:
  void StartRound(bool slam);
  void EnterIdle();
  void ExitIdle();
  void OnPickSelected(IPickButton& button);
  void OnPickSelectedFlowComplete(IPickButton& button);
  void OnRoundRevealComplete();
  void OnRoundPresentationComplete();
  void ConsolationShown(IDelayElement&) { PlayOutro(); }
  void UpdateWinTotal();

  size_t RoundsShown() const { return std::min(roundValues.size(), roundFlows.size()); }
  std::int64_t SetupSummaryReveal(size_t index);
  void RevealLitSummaryAmount(size_t start);
  void SummaryAmountShown(IDelayElement&) { RevealLitSummaryAmount(currentSummaryRevealIndex + 1); }
  Routine RevealDimSummaryAmounts();
  void SlamSummaryReveal();
  void CleanupAmountReveal() const;

  size_t currentRound = 0;
  std::vector<int> pickedIndices;  // the button of each round
  std::vector<Counted<EyeExamValue>> roundValues;
  std::int64_t consolationPay = 0;
  size_t currentSummaryRevealIndex = 0;
};

}  // namespace Games::PttGrolle_6R
