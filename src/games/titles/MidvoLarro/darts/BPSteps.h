#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

// Steps of a round of darts.
namespace Games::MidvoLarro {

// Shows the darts that the player still has in his hand.
class DelayedUpdateDarts : public Shared::Step, public virtual Shared::IPickedIndicesListener {
 public:
  static constexpr int PICKS_PER_ROUND = 3;

  void Describe(Fields& fields) override { fields(NAMED(dartObjects)); }

  void UpdatedPickedIndices(const std::vector<int>& pickedIndices) override { picksMade = int(pickedIndices.size()); }

  std::vector<Ref<SceneObject>> dartObjects;

 protected:
  void Perform() override;

 private:
  int picksMade = 0;
};

// The bear multiplies more from round to round. When the next one is worth more than this one, he says so in between.
class DelayedPresentMultiplier : public Shared::Step,
                                 public virtual Shared::ICurrentPickCycleIndexDataListener,
                                 public virtual Shared::IRoundsRemainingListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(bonusConstants, multiplierPresentationDelays, multiplierTexts, roundText));
  }

  void UpdataCurrentCycleIndex(int cycle) override;
  void UpdateRoundsRemaining(int rounds) override { roundsRemaining = rounds; }

  Ref<Shared::GenericDataForwarderBase> bonusConstants;
  std::vector<Shared::DelayObject> multiplierPresentationDelays;  // for each multiplier above 1, as they follow
  std::vector<Ref<Label>> multiplierTexts;                        // where they say it
  Ref<Label> roundText;  // what he pays in this round, on a sign that is gone where he doesn't multiply

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void BonusConstants_onDataReceived(const Shared::ForwarderData& newData);
  int MultiplierOf(int round) const;
  void WriteRound() const;
  void OnMultiplierPresentationComplete(Shared::IDelayElement&) { Finish(); }

  std::vector<std::int32_t> bearMultipliersPerRound;
  std::vector<std::int32_t> multipliersToPresent;
  int currentRound = 0;
  int roundsRemaining = 0;
};

}  // namespace Games::MidvoLarro
