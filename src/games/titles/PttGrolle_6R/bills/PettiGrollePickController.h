#pragma once

#include "games/bonuses/picks/rounds/SinglePickController.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

class EnvelopePresentation;

// What is in an envelope: coins, a wrong bill, which ends the round, a charge that is not covered, which ends it all,
// or something else to play.
struct PettiGrollePickValue final {
  PettiGrollePickValue(std::int64_t value, bool endsRound, bool endsGame)
      : EndsRound(endsRound), EndsGame(endsGame), pickValue(value) {}
  PettiGrollePickValue(const Ref<IPickController>& subFeature, const INetworkData& serverData);

  // Of something that is still played, what it has won by now.
  std::int64_t PickSum() const { return SubFeature && pickValue < 0 ? SubFeature->TotalPickSum() : pickValue; }
  int Multiplier() const;
  void UpdateWinAmounts(std::int64_t amount, int multiplier);

  const bool EndsRound = false, EndsGame = false;
  const Ref<IPickController> SubFeature;
  const INetworkData FeautureServerData;

 private:
  std::int64_t pickValue = -1;
  int pickMultiplier = 1;  // below 0 until it has been played
};

// One bill of the hospital. The player opens its envelopes until one of them ends it, and plays what comes out of them.
// The server has decided about all of them before the first one.
class PettiGrollePickController final : public PickControllerWithIdleButtonsBase<PettiGrollePickValue>,
                                        public virtual IPickControllerMultiplier {
 public:
  void Describe(Fields& fields) override;

  int GlobalMultiplier() const override { return globalMultiplier; }
  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override;
  bool FinalPickSelected() const override;
  bool IsActiveOnFeature(const std::string& nameToCheck) const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  std::vector<Ref<IPickController>> subFeatures;  // what there may be to play in an envelope
  std::vector<Ref<EnvelopePresentation>> envelopePresentations;

 protected:
  void OnPickSelected(IPickButton& button) override;
  void OnPickButtonFlowComplete(IPickButton& button) override;
  void CalculateWin() override;
  void EnterIdle() override;
  void ExitIdle() override;

 private:
  struct FeatureWin {
    std::string FeatureName;
    std::int64_t TotalWin = 0;
    int GlobalMultiplier = 1;
  };

  Ref<IPickController> SubFeatureOf(const std::string& name) const;
  const FeatureWin* WinOf(const Ref<IPickController>& feature) const;
  void HandOverData(const PettiGrollePickValue& value, bool cleanupOldData) const;
  void StartSubFeature(const Ref<IPickController>& feature);
  void RegisterToFeature(IPickController& feature, bool subscribe);
  void FeatureDataChanged(IPickController&) { InvokePowerhitDataChanged(); }
  void FeatureAwardUpdated(IPickController&);
  void OnSubFeatureComplete(IPickController& feature);

  std::vector<FeatureWin> completedFeatures;  // in their order
  Ref<IPickController> currentFeature;
  int globalMultiplier = 1;
};

}  // namespace Games::PttGrolle_6R
