#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/picks/rounds/SinglePickController.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/IDataForwarderPathSettings.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

class TypoPickRequest;

// There may be a mistake in an amount. The player takes it as it stands, or has it corrected without knowing to what:
// the server tells the other amount only when he has decided.
class TypoPickController final : public SinglePickController {
 public:
  void Describe(Fields& fields) override;

  int GlobalMultiplier() const override { return 1; }
  bool HasRequiredData() const override { return declineValue > 0; }
  bool IsActiveOnFeature(const std::string& name) const override;
  Counted<BasicPickValue> GetPickValue(int pickIndex) const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Cleanup() override;

  std::int64_t AcceptValue() const { return acceptValue; }
  // What the envelope shows by now.
  std::int64_t CurrentDisplay() const { return HasRequiredData() ? TotalPickSum() : acceptValue; }
  // Takes the amount that stands on the envelope.
  void SetAcceptedAmount(const INetworkData& data, bool cleanupOldData);
  // The request has been refused: he may decide again.
  void TakeBack();

  std::string gameLocation = "TypoSubBonus";  // the server calls it so, too
  Ref<TypoPickRequest> pickRequestManager;
  Ref<SetableCondition> hasDataCondition;   // both amounts are known
  Ref<SetableCondition> goodPickCondition;  // he has chosen the better one
  std::vector<Ref<Label>> acceptValueTextAreas, declineValueTextAreas;

 protected:
  void InvokePowerhitDataChanged() override {}  // his choice goes along with the request
  void AssignPickValues() override { CalculateWin(); }
  void CalculateWin() override;
  void EnterIdle() override;
  void OnPickSelected(IPickButton& button) override;

 private:
  void SetAmountText() const;
  static void Tell(const Ref<SetableCondition>& condition, bool passes);

  std::int64_t acceptValue = -1, declineValue = -1;  // below 0 nobody has told it
};

// Takes his choice to the server, and the two amounts back.
class TypoPickRequest final : public Component,
                              public virtual IDataForwarder,
                              public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override { fields(NAMED(topPickController, powerhitRNG, typoPickController)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& node) override;
  void MakePickRequest(bool accept);

  Ref<IPickController> topPickController;
  Ref<PowerhitRNG> powerhitRNG;
  Ref<TypoPickController> typoPickController;

 private:
  void OnServerError(const INetworkData& error);
};

}  // namespace Games::PttGrolle_6R
