#pragma once

#include "TalentShowPickedDolphin.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/meters/TextMeters.h"

// The show in rounds: the player picks trainers, and what they hold is the fish of his dolphin. With enough of it, it
// does the trick of the round.
namespace Games::MrSld_5R {

class TalentShowPickPromptSignController;

class TalentShowPickDataHolder : public PickDataHolder {
 public:
  void Describe(Fields& fields) override;

  int GetCurrentCycle() const { return currentCycle; }
  // A round counts when all its picks are made.
  std::int64_t GetWinAmountForRound(int round) const;
  // Up to the end of that round.
  std::int64_t GetYouHaveAmount(int round) const;
  // What lies in front of a trainer when the player comes back.
  int GetPowerhitFishCount(int trainerIndex) const;

  Event<int> OnPickCycleChanged;

  Ref<TalentShowPickedDolphinController> pickedDolphinController;

 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
  void SetCurrentCycleValue(int cycle) override;
};

class TalentShowPickDataValueHolder : public LongPickValueDataHolder {
 public:
  TalentShowPickDataValueHolder() { dealsAsFarAsItGoes = true; }
};

// How much fish the dolphin wants in each round.
class TalentShowThresholdDataForwarder : public Component,
                                         public virtual IDataForwarder,
                                         public virtual IDataReceived<std::vector<std::int64_t>> {
 public:
  void ForwardData(const INetworkData& node) override;

  std::int64_t GetThresholdValueForRound(int round) const;
  // One that asks for nothing.
  bool IsBonusRound(int round) const { return ThresholdValues && round >= static_cast<int>(ThresholdValues->size()); }

  std::optional<std::vector<std::int64_t>> ThresholdValues;
  int FirstRoundBetThresholdBaseValue = 0;  // for each coin that is bet on a line
};

// Tells when it has counted that far.
class RollupMeterWithThreshold : public TextRollupMeter {
 public:
  void SetThresholdValue(std::int64_t value) { thresholdValue = value; }
  void FireThresholdValueMet();

  Event<> ThresholdValueMet;

 protected:
  Routine Rollup(float rollupDuration) override;
  void ValueChanged(std::int64_t newMeterValue) override;

 private:
  std::int64_t thresholdValue = 0;
  bool eventFired = false;
};

// What each trainer holds: bright for those that were picked, dim for the others.
class TalentShowPickDataValueDisplay : public Component, public virtual IPickValueDataListener<std::int64_t> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas, rollupMeters, dimRollupMeters)); }

  void UpdatePickValueData(const Picks& pickData) override;
  static std::string GetTextForPick(std::int64_t value);

  std::vector<Ref<Label>> textAreas;
  std::vector<Ref<TextRollupMeter>> rollupMeters, dimRollupMeters;  // by trainer
};

// Writes on the sign what the dolphin wants in this round.
class DelayedUpdateTalentShowThresholdValue : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<Label> ThresholdValueText;
  Ref<TalentShowPickDataHolder> PickDataHolder;
  Ref<TalentShowThresholdDataForwarder> ThresholdDataForwarder;
  Ref<GenericDataForwarderBase> CreditsPerLineForwarder;
  Ref<SceneObject> BonusRoundThresholdText, TalentShowMessageObject;
  Ref<ClipPlayer> FlashAnimationComponent;
  Ref<Clip> FlashAnimation;
  Ref<TalentShowPickPromptSignController> PickPromptSignController;
  bool ManualUpdate = false;
  std::int64_t ManualValue = 0;
  bool SetToInitialThresholdValue = false;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void DisplayBonusRoundText();
  void SwitchBonusToDefaultMessage();
  std::int64_t Threshold() const;
};

// How many lines have led to the show.
class TalentShowInitiatingLinesConditional : public ConditionalBase {
 public:
  enum class Condition { GreaterThan, LessThan, Equals };

  void Describe(Fields& fields) override {
    fields(NAMED(initiatingLinesGenericForwarder, conditionalValue, comparisonCondition, dataName));
  }

  Ref<GenericDataForwarderBase> initiatingLinesGenericForwarder;
  int conditionalValue = 0;
  Condition comparisonCondition = Condition::GreaterThan;
  std::string dataName = "InitiatingLines";

 protected:
  void OnCreated() override;

 private:
  void DataReceived(const ForwarderData& data);
};

}  // namespace Games::MrSld_5R
