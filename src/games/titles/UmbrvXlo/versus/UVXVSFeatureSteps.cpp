/*
 * Holds two steps of the feature: one spins a section again, the other writes the totals. Both
 * listen to their forwarders from OnCreated on and keep what a reply brings until the step runs.
 * The respin step ends not in PerformDelayAction but in OnRespinReelsStopped, whether the reels
 * stop by themselves or are slammed.
 */
#include "UVXVSFeatureSteps.h"

#include "games/core/WriteInto.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::UmbrvXlo {

static const Registered<UVXVSFeatureRespinDelay> registeredUVXVSFeatureRespinDelay;
static const Registered<UVXVSSetVSSummaryScreenValuesDelay> registeredUVXVSSetVSSummaryScreenValuesDelay;

// Another spin

void UVXVSFeatureRespinDelay::Describe(Fields& fields) {
  fields(NAMED(reelController, reelContainer, vsReelSceneController, vsFeatureDataForwarder, smartSoundController));
}

void UVXVSFeatureRespinDelay::OnCreated() {
  vsFeatureDataForwarder->DataReceived.Add(this, &UVXVSFeatureRespinDelay::OnVSFeatureDataReceived);
}

void UVXVSFeatureRespinDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  savedDelayFinished = delayFinished;
  reelController->PrepareSpin();
  if (smartSoundController) smartSoundController->ResetOverlayData();
  const int spin = vsReelSceneController->CurrentSpinIndex();
  // With three respins, spins 1 and 2 take their own lists, while spin 3 equals numberOfRespins
  // and takes -1, the stops of the reply itself. The scene has already moved its index on by now.
  reelController->SetRespinReelStops(spin == numberOfRespins ? -1 : spin);
  reelController->reelContainer->AllReelsStopped.AddUnique(this, &UVXVSFeatureRespinDelay::OnRespinReelsStopped);
  if (reelContainer) {
    // The qualified name calls the base version even where a derived container overrides Spin.
    reelContainer->ReelContainer::Spin();
  } else {
    reelController->Spin();
  }
}

void UVXVSFeatureRespinDelay::OnRespinReelsStopped() {
  reelController->reelContainer->AllReelsStopped.Remove(this, &UVXVSFeatureRespinDelay::OnRespinReelsStopped);
  FlowUtility::ProcessDelayFinishedEvent(*this, savedDelayFinished, true);
}

void UVXVSFeatureRespinDelay::InterruptReset(bool callDelayFinished) {
  // The stop that the slam brings about ends the step, so the callback must be gone before it.
  if (!callDelayFinished) savedDelayFinished = {};
  reelController->Slam();
}

// The summary

void UVXVSSetVSSummaryScreenValuesDelay::Describe(Fields& fields) {
  fields(NAMED(zoziduWinValueTextAreas, duvodWinValueTextAreas, zoziduWinsForwarder, duvodWinsForwarder));
}

void UVXVSSetVSSummaryScreenValuesDelay::OnCreated() {
  zoziduWinsForwarder->ForwardWins.Add(this, &UVXVSSetVSSummaryScreenValuesDelay::OnZoziduWins);
  duvodWinsForwarder->ForwardWins.Add(this, &UVXVSSetVSSummaryScreenValuesDelay::OnDuvodWins);
}

void UVXVSSetVSSummaryScreenValuesDelay::Perform() {
  WriteInto(duvodWinValueTextAreas, FormatNumber(duvodTotalWinValue, "n0"));
  WriteInto(zoziduWinValueTextAreas, FormatNumber(zoziduTotalWinValue, "n0"));
  Finish();
}

}  // namespace Games::UmbrvXlo
