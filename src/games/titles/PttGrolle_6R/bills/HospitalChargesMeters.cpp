/*
 * Fills in the labels of the two signs and plays the clip for what each has to show. The win meter
 * asks its pick controller for the sum and chooses between a clip with coins and one without,
 * while the chart meter shows the texts it is given. Both go back to their empty look before a new
 * clip starts. The two steps at the end let a flow do the same through the scene constants.
 */
#include "HospitalChargesMeters.h"

#include "EnvelopePresentation.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::PttGrolle_6R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<HospitalChargesMeterBase> registeredHospitalChargesMeterBase;
static const Registered<HospitalChargesChartMeter> registeredHospitalChargesChartMeter;
static const Registered<DelayedHospitalChargesMeter> registeredDelayedHospitalChargesMeter;
static const Registered<DelayedXRaySummaryMeter> registeredDelayedXRaySummaryMeter{"DelayedXRaySummaryMeter"};

static void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->text = text;
}

// All that has been won

void HospitalChargesMeterBase::Cleanup() {
  currentDisplayValue = 0;
  SampleAnimationWithoutPlaying(meterAnimationPlayer, emptyMeter);
}

void HospitalChargesMeterBase::UpdateMeterAmount() {
  if (!pickController) return;
  // Taken before the labels are checked, because Show chooses its clip by this value even where
  // there are no labels.
  currentDisplayValue = pickController->TotalPickSum();
  if (!coinText || !multiplierText) return;
  const int times = pickController->GlobalMultiplier();
  coinText->text = ShortCoins(currentDisplayValue);
  // A multiplier of 1 changes nothing and is left blank; 3 is written as "3x".
  multiplierText->text = times >= 2 ? Format("{0}x", times) : "";
}

void HospitalChargesMeterBase::Show(const char* withCoins, const char* withoutCoins) {
  // Has to come before the update, since it sets the value to 0; the other way round the clip with
  // coins would never be chosen. Without a controller the value stays 0.
  Cleanup();
  UpdateMeterAmount();
  if (meterAnimationPlayer) meterAnimationPlayer->Play(currentDisplayValue > 0 ? withCoins : withoutCoins);
}

// What the last envelope held

void HospitalChargesChartMeter::Describe(Fields& fields) {
  fields(NAMED(itemNameText, itemValueText, xRayItemNameText, xRayItemValueText, meterAnimationPlayer));
}

void HospitalChargesChartMeter::Cleanup() {
  SampleAnimationWithoutPlaying(meterAnimationPlayer, "MeterChart_Cycle_AllOff");
}

void HospitalChargesChartMeter::Show(const char* clip) {
  // Everything off first, so that nothing from the last clip remains where the new one does not
  // reach.
  Cleanup();
  if (meterAnimationPlayer) meterAnimationPlayer->Play(clip);
}

void HospitalChargesChartMeter::ShowDefaultEnvelopeDisplay(const std::string& itemName, std::int64_t pickValue) {
  Write(itemNameText, itemName);
  Write(itemValueText, ShortCoins(pickValue));
  Show("MeterChart_Cycle_RegularEnvelope");
}

void HospitalChargesChartMeter::ShowEyeExamSummary(std::int64_t eyeExamWin) {
  const auto scene = HospitalChargesSceneConstants::Instance();
  const EnvelopeConstants& names = *scene->envelopes;
  // The meter's own text for the exam goes first; where it is empty the name of the envelope
  // serves.
  const bool isNamed = !names.eyeExamMeterDisplay.empty();
  ShowDefaultEnvelopeDisplay(isNamed ? names.eyeExamMeterDisplay : names.eyeExamEnvelopeName, eyeExamWin);
}

void HospitalChargesChartMeter::ShowXRaySummary(const std::string& itemName, int itemValue) {
  Write(xRayItemNameText, itemName);
  Write(xRayItemValueText, Format("{0}x", itemValue));
  Show("MeterChart_Cycle_X-RayBonusObject");
}

// As steps

void DelayedHospitalChargesMeter::InterruptReset(bool) {
  // Perform only finishes, so the sign is set here. The X-ray state changes both signs, the other
  // one only the sum.
  if (state == HCWinMeterState::CurrentAward) {
    HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowCurrentAward);
  } else {
    HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowXRayIdle);
    HospitalChargesSceneConstants::ShowOnChart(&HospitalChargesChartMeter::ShowXRayTriggered);
  }
  // True whatever the caller has passed, so that those who wait go on.
  Step::InterruptReset(true);
}

void DelayedXRaySummaryMeter::Rest() {
  const auto scene = HospitalChargesSceneConstants::Instance();
  if (!scene || !scene->chartMeter) return;
  const auto xRay = scene->xRayPickController.As<IPickControllerMultiplier>();
  // A missing controller, or one without a multiplier, counts as 1 and shows "1x".
  scene->chartMeter->ShowXRaySummary(itemName, xRay ? xRay->GlobalMultiplier() : 1);
}

}  // namespace Games::PttGrolle_6R
