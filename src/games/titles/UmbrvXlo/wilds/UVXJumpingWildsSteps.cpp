/*
 * Connects the jumping wilds to the steps and conditions of a flow. The steps that need jump data
 * keep a copy of what their forwarder last sent, so it has to arrive before they run; until then
 * they have no jumps to show. All of them act through the one shared controller.
 */
#include "UVXJumpingWildsSteps.h"

namespace Games::UmbrvXlo {

using enum UVXConstants::ReelSection;

static const Registered<UVXJumpingWildsDelay> registeredUVXJumpingWildsDelay;
static const Registered<UVXSnapOnJumpingWildsDelay> registeredUVXSnapOnJumpingWildsDelay;
static const Registered<UVXDisableJumpingWildsDelay> registeredUVXDisableJumpingWildsDelay;
static const Registered<UVXJumpingWildsConditional> registeredUVXJumpingWildsConditional;

void UVXJumpingWildsDelay::OnCreated() {
  if (!jumpingWildsDataForwarder) return;
  jumpingWildsDataForwarder->DataReceived.Add(this, &UVXJumpingWildsDelay::OnDataReceived);
}

void UVXJumpingWildsDelay::OnDataReceived(const IJumpingWildDataParameters& data) {
  jumps = data;
  // New data starts a new round of landings, so the rising sounds begin again.
  if (const auto wilds = UVXJumpingWildsController::Instance()) wilds->ResetCurrentLandedIndex();
}

Routine UVXJumpingWildsDelay::DelayForTime() {
  const auto wilds = UVXJumpingWildsController::Instance();
  // The jumps are looked up by the section they land in, so they start in the other one.
  const auto from = sectionWildsJumpTo == ZOZIDU ? DUVOD : ZOZIDU;
  float longestTime = 0;
  for (const auto& [start, landing] :
       IJumpingWildDataParameters::Pairs(jumps.JumpingWildLocations(sectionWildsJumpTo))) {
    if (!wilds) break;
    const int multiplier = jumps.MultiplierAt(sectionWildsJumpTo, landing);
    // PlayJumpingWilds returns without waiting, so all wilds are in the air together. Jumps of 1
    // and 1.5 seconds make the step wait 1.5.
    longestTime = std::max(longestTime, wilds->PlayJumpingWilds(from, start, landing, multiplier));
  }
  co_await Seconds(longestTime);
  co_await NextFrame();  // they land first, and are heard
}

void UVXSnapOnJumpingWildsDelay::OnStarted() {
  if (!jumpingWildsDataForwarder) return;
  jumpingWildsDataForwarder->DataReceived.Add(this, &UVXSnapOnJumpingWildsDelay::OnDataReceived);
}

void UVXSnapOnJumpingWildsDelay::Perform() {
  if (const auto wilds = UVXJumpingWildsController::Instance()) wilds->ShowJumpingWildsInFinalPosition(jumpData);
  // Finishes even without a controller, so the flow is not held up.
  Finish();
}

void UVXDisableJumpingWildsDelay::Perform() {
  if (const auto wilds = UVXJumpingWildsController::Instance()) wilds->HideJumpingWilds();
  Finish();
}

void UVXJumpingWildsConditional::OnCreated() {
  if (dataForwarder) dataForwarder->DataReceived.Add(this, &UVXJumpingWildsConditional::OnDataReceived);
}

void UVXJumpingWildsConditional::OnDataReceived(const IJumpingWildDataParameters& data) {
  // Jumps are listed under the section they land in, so those leaving ZOZIDU are found under
  // DUVOD.
  passes = !data.JumpingWildLocations(sectionWildsJumpFrom == ZOZIDU ? DUVOD : ZOZIDU).empty();
}

}  // namespace Games::UmbrvXlo
