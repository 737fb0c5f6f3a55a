#pragma once

#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/core/data/generic/GenericDataForwarder.h"

// What all darts have come to.
namespace Games::MidvoLarro {

// The bill: what was hit, how many times the bear pays it, and the sum.
class ScoreBoardValueDisplay : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(bonusParametersForwarder, preMultipliedTexts, multiplierTexts, totalBonusTexts));
  }

  Ref<Shared::GenericDataForwarderBase> bonusParametersForwarder;
  std::vector<Ref<Label>> preMultipliedTexts, multiplierTexts, totalBonusTexts;

 protected:
  void OnCreated() override;

 private:
  void BonusParametersForwarder_onDataReceived(const Shared::ForwarderData& data);
};

// Writes the sum when it is time for it.
class TotalWonDisplay : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusParametersForwarder, winAmountTextDisplays)); }

  Ref<Shared::GenericDataForwarderBase> bonusParametersForwarder;
  std::vector<Ref<Shared::WinAmountTextDisplay>> winAmountTextDisplays;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void BonusParametersForwarder_onDataReceived(const Shared::ForwarderData& data);

  std::int64_t totalCredits = 0;
};

}  // namespace Games::MidvoLarro
