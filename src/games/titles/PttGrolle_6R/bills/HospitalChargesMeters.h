#pragma once

#include "HospitalChargesSceneConstants.h"
#include "engine/text/Label.h"
#include "games/bonuses/picks/rounds/SinglePickController.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/steps/Step.h"

// The two signs over the hospital's bill. Each has a clip for everything that it can show.
namespace Games::PttGrolle_6R {

// What all bills have brought so far, and in turn with it what the player may do now.
class HospitalChargesMeterBase final : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(multiplierText, coinText, pickController, meterAnimationPlayer));
  }

  void Cleanup() override;
  void UpdateMeterAmount();
  void ShowMainIdle() { Show("Meter_Cycle_Coins_Touch", "Meter_Cycle_Touch_Solo"); }
  void ShowCurrentAward() { Show("Meter_Cycle_Coins", emptyMeter); }
  void ShowTypoIdle() { Show("Meter_Cycle_Coins_Typo", "Meter_Cycle_Typo_Solo"); }
  void ShowEyeExamIdle() { Show("Meter_Cycle_Coins_EyeExam", "Meter_Cycle_EyeExam"); }
  void ShowXRayIdle() { Show("Meter_Cycle_Coins_X-Ray", "Meter_Cycle_X-Ray"); }

  Ref<Label> multiplierText, coinText;
  Ref<MultiRoundPickController> pickController;
  Ref<ClipPlayer> meterAnimationPlayer;

 private:
  static constexpr char emptyMeter[] = "Meter_Cycle_AllOff";

  void Show(const char* withCoins, const char* withoutCoins);

  std::int64_t currentDisplayValue = 0;
};

// What the last envelope held.
class HospitalChargesChartMeter final : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;
  void ShowIdle() { Show("MeterChart_Cycle_Touch_Solo"); }
  void ShowDefaultEnvelopeDisplay(const std::string& itemName, std::int64_t pickValue);
  void ShowEyeExamSummary(std::int64_t eyeExamWin);
  void ShowXRaySummary(const std::string& itemName, int itemValue);
  void ShowEyeExamTriggered() { Show("MeterChart_Cycle_EyeExamBonus"); }
  void ShowTypoTriggered() { Show("MeterChart_Cycle_Typo"); }
  void ShowXRayTriggered() { Show("MeterChart_Cycle_X-RayBonus"); }
  void ShowWrongBillTriggered() { Show("MeterChart_Cycle_WrongBill"); }
  void ShowNotCoveredTriggered() { Show("MeterChart_Cycle_NotCovered"); }

  Ref<Label> itemNameText, itemValueText;
  Ref<Label> xRayItemNameText, xRayItemValueText;
  Ref<ClipPlayer> meterAnimationPlayer;

 private:
  void Show(const char* clip);
};

// Lets a flow set the sign with the sum.
class DelayedHospitalChargesMeter final : public Step {
 public:
  enum class HCWinMeterState { CurrentAward, XRayIdle };

  void Describe(Fields& fields) override { fields(NAMED(state)); }
  // It is nothing but a look: whoever waits for it may go on, however it ends.
  void InterruptReset(bool callDelayFinished) override;

  HCWinMeterState state = HCWinMeterState::CurrentAward;

 protected:
  void Perform() override { Finish(); }
};

// Says how many times the X-ray makes everything pay.
class DelayedXRaySummaryMeter final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(itemName)); }

  std::string itemName;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::PttGrolle_6R
