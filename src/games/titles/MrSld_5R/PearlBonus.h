#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/cycles/PickConditions.h"
#include "games/bonuses/picks/cycles/PickValueDataHolder.h"
#include "games/bonuses/picks/symbols/SymbolLocations.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/steps/TimedStep.h"

// The shells on the reels: the player opens some, and the pearls in them pay.
namespace Games::MrSld_5R {

using namespace Shared;

class PearlSymbolLocationsController : public SymbolLocationsController {
 public:
  PearlSymbolLocationsController() : SymbolLocationsController("B2") {}
};

// An arrow points at the shell, from where there is room.
class PearlPickButton : public PickButtonPresentation {
 public:
  void Describe(Fields& fields) override;

  void SetPosition(int rowIndex) { rowPositionIndex = rowIndex; }
  void EnableArrow();
  void DisableArrow();

  Ref<SceneObject> upArrow, downArrow;
  Ref<Clip> arrowIdleAnimation;

 private:
  void EnableAndStartAnimation(const Ref<SceneObject>& arrow, bool enable) const;

  int rowPositionIndex = -1;
};

// Lays the buttons on the shells, and tells each its row.
class PearlBonusDelayedMovePickButtons : public DelayedMovePickButtons {
 protected:
  void Perform() override;
  void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) override;
};

class DelayedEnablePickButtonArrows : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableArrows, pickButtons)); }

  bool enableArrows = true;
  Ref<PickButtonContainer> pickButtons;

 protected:
  void Perform() override;
};

// Counts up what a pearl pays, in one to four steps: nobody knows when it stops. On a shell that was not picked, it
// only shows what would have been.
class DelayedRollupWinAmount : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  void SetPickValue(std::int64_t value);

  Ref<TextRollupMeter> meter;
  Ref<Label> dimMeter;
  Ref<PickButtonCondition> buttonPickedCondition;
  float rollupDuration = 2;
  float timeBetweenRollupSteps = 1;
  std::vector<DelayObject> rollupStepDelays;  // one for each step

 protected:
  void Perform() override;
  void Rest() override;
  Routine DelayForTime() override;

 private:
  std::int64_t pickValue = 0;
};

// There may be more buttons than shells.
class PearlBonusPickValueDataHolder : public LongPickValueDataHolder {
 public:
  PearlBonusPickValueDataHolder() { dealsAsFarAsItGoes = true; }
};

struct TextAreaPickDisplay {
  void Describe(Fields& fields) { fields(NAMED(pickIndex, rollupWinAmount)); }

  int pickIndex = 0;
  Ref<DelayedRollupWinAmount> rollupWinAmount;
};

class PearlBonusPickValueDisplay : public Component, public virtual IPickValueDataListener<std::int64_t> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickDisplays)); }
  void UpdatePickValueData(const Picks& picksData) override;

  std::vector<TextAreaPickDisplay> pickDisplays;
};

// Compares what all pearls have paid with so many bets.
class PearlBonusWinThresholdConditional : public Component,
                                          public virtual IConditional,
                                          public virtual ITotalPickWinDataListener {
 public:
  enum class ThresholdType { LessThan, GreaterThen, Equal, NotEqual, LessThenOrEqual, GreaterThenOrEqual };

  void Describe(Fields& fields) override;

  bool Passes() const override;
  void UpdateTotalPickWin(std::int64_t win) override;

  Ref<BetInfoForwarder> betForwarder;
  float thresholdValue = 10;
  ThresholdType thresholdType = ThresholdType::LessThan;
  float bonusBetPremium = -1;  // so many times as much while the bonus bet is on; 0 and less: the same
  Ref<ConditionalBase> bonusBetActiveCondition;

 protected:
  void OnCreated() override;

 private:
  void OnBetInfoReceived(const IBetInfo& betInfo);
  void Change(std::int64_t& value, std::int64_t newValue);

  std::int64_t pickBonusWin = 0;
  std::int64_t betAmount = 0;
};

}  // namespace Games::MrSld_5R
