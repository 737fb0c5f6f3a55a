/*
 * Declares a pick screen with two sets of buttons and the labels, conditions and flows that follow
 * from the picks. The lists of flows, lure displays and picked conditions are indexed by the
 * pick's index. Two flags hold the lure buttons back until both the reply and the bonus flow have
 * come to an end.
 */
#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/rounds/PickControllerBase.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::MarrOzzo_5R_720W {

using namespace Shared;

// The player chooses a bonus, and then a lure, which says how many floats are his there. The server has decided that
// by then: he gets the same whichever lure he takes.
class MarrelOzzoPickScreen final : public Component, public virtual IPickController {
 public:
  // One flow for each point the choice can be at: no bonus yet, no lure yet, or both picked.
  struct PickStateFlow {
    void Describe(Fields& fields) { fields(NAMED(bonusPickFlow, lurePickFlow, summaryFlow)); }

    DelayObject bonusPickFlow, lurePickFlow, summaryFlow;
  };

  // What was in a lure.
  struct LureValueDisplay {
    // Only the labels are described; the format texts are read from them by Initialize.
    void Describe(Fields& fields) { fields(NAMED(litValues, dimValue)); }
    void Initialize();
    void SetValue(int value, bool lit) const;
    void RestoreTexts() const;

    std::vector<Ref<Label>> litValues;
    Ref<Label> dimValue;
    // Runs parallel to litValues, with an empty text for a missing label.
    std::vector<std::string> litFormatTexts;
    // Has no value until Initialize has run, even if there is no dim label.
    std::optional<std::string> dimFormatText;
  };

  struct LureValueCondition {
    void Describe(Fields& fields) { fields(NAMED(value, condition)); }
    // Also turns the condition off when the value differs, so an earlier award doesn't linger.
    void UpdateCondition(int awardedValue) const {
      if (condition) condition->SetPasses(awardedValue == value);
    }

    int value = 0;
    Ref<SetableCondition> condition;
  };

  void Describe(Fields& fields) override;

  std::string FeatureName() const override;
  INetworkData PowerhitData() const override;
  // The lure values arrive with the reply to the bonus pick, so this stays false until then.
  bool HasRequiredData() const override { return !availableLureValues.empty(); }
  bool FinalPickSelected() const override { return bonusPicked >= 0 && lurePicked >= 0; }
  std::int64_t TotalPickSum() const override { return 0; }
  void Initialize() override;
  void Play() override;
  bool IsActiveOnFeature(const std::string& feature) const override { return feature == FeatureName(); }
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  Ref<PickButtonContainer> bonusPickButtons, lurePickButtons;
  std::vector<LureValueDisplay> lureDisplays;
  std::vector<LureValueCondition> lureValueConditions;
  std::vector<Ref<SetableCondition>> lurePickedConditions;
  std::vector<DelayObject> bonusPickedFlows, lurePickFlows;
  PickStateFlow idleFlow, idleCleanup, powerhitLoadedFlow, powerhitControlFlow;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void OfferBonuses();
  void OfferLures();
  void OnBonusPicked(IPickButton& button);
  void BonusFlowComplete(IDelayElement&);
  void OnLurePicked(IPickButton& button);
  void LureFlowComplete(IDelayElement&) { OnPresentationComplete(*this); }
  void SetLureDisplayValues();
  void PickAnswered();
  void ReplyReceived(const INetworkData& reply);
  void PickRefused(const INetworkData& error);

  int bonusPicked = -1;
  int lurePicked = -1;
  bool initialized = false;
  // Raised before the pick is sent, lowered by the reply, a refusal or Cleanup.
  bool waitingForServerData = false;
  // Also raised for a restored round that goes straight to the lures.
  bool bonusPickedFlowComplete = false;
  std::vector<int> availableLureValues;  // that of the picked lure comes first
};

}  // namespace Games::MarrOzzo_5R_720W
