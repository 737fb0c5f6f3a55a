/*
 * Shows the outcome of a pick: amounts go onto the houses and into the reel meters, then the
 * picked house keeps its offer or splits. The picks list reaches both the value display and the
 * reveal step, and the offerRejected flag stored from it decides which branch WaitForReveals
 * takes. OnPickSelected must have set currentPickIndex before Perform runs, and Rest sets it back
 * to -1, so a pick serves one reveal.
 */
#include "HouseReveal.h"

#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"
#include "platform/Log.h"

namespace Games::DovCrestle_5R {

using Integration::NumberAbbreviationUtility;

static const Registered<HHDelayedUpdatePickedMeter> registeredHHDelayedUpdatePickedMeter;
static const Registered<HouseHuntingPickValueDisplay> registeredHouseHuntingPickValueDisplay;
static const Registered<HouseHuntingBonusDelayedRevealPick> registeredHouseHuntingBonusDelayedRevealPick;

// The meters

void HHDelayedUpdatePickedMeter::AddPickValue(std::int64_t value) {
  pickValue = value;
  // Only the running total grows here. The label keeps its old text until Perform writes ReelTotal
  // to it.
  MeterTotalValue += value;
}

std::int64_t HHDelayedUpdatePickedMeter::ReelTotal() const {
  std::int64_t total = MeterTotalValue;
  for (const auto& each : neighbours) {
    // Sharing a reel means pointing at the same label. The step skips itself because its own total
    // is already in: with 300 here and 200 from a neighbour on that label, the result is 500, even
    // if the neighbours list contains this step too.
    if (each && each.Get() != this && each->meter == meter) total += each->MeterTotalValue;
  }
  return total;
}

void HHDelayedUpdatePickedMeter::Perform() {
  if (meter) meter->text = Format("{0:n0}", ReelTotal());
  Finish();
}

void HHDelayedUpdatePickedMeter::Cleanup() {
  MeterTotalValue = pickValue = 0;
  if (meter) meter->text = "0";
}

void HouseHuntingPickValueDisplay::UpdatePickValueData(const Picks& picksData) {
  for (size_t i = 0; i < picksData.size(); ++i) {
    const auto& [index, offer] = picksData[i];
    const bool hasMeter = index >= 0 && index < static_cast<int>(pickMeterDelays.size());
    // Only the first entry of the list counts towards a meter; later entries are merely written on
    // their houses. The meter is found by position, the text areas below by their pickIndex.
    if (i == 0 && hasMeter) pickMeterDelays[static_cast<size_t>(index)]->AddPickValue(offer.PickValue);
    const auto display = std::ranges::find(pickDisplays, index, &HouseHuntingBonusTextAreaDisplay::pickIndex);
    if (display == pickDisplays.end()) continue;
    WriteInto(display->textAreas, ShortCoins(offer.PickValue));
  }
}

// The house

void HouseHuntingAnimationHolder::Describe(Fields& fields) {
  fields(NAMED(selectedClip, dimCreditsClip, dimCreditsORClip, litCreditsClip, carOnClip, carOffClip, houseIdleClip,
               houseFlipClip, houseSplitClip, houseOfferRejectedClip, houseResetClip));
}

void HouseHuntingBonusDelayedRevealPick::OnCreated() {
  if (!pickButtonContainer) return;
  pickButtonContainer->OnPickSelected.Add(this, &HouseHuntingBonusDelayedRevealPick::OnPickSelected);
}

void HouseHuntingBonusDelayedRevealPick::UpdatePickValueData(const Picks& picksData) {
  for (const auto& [index, offer] : picksData) {
    // Indices without a display are skipped, as the list is indexed directly on the next line.
    if (index < 0 || index >= static_cast<int>(pickDisplays.size())) continue;
    pickDisplays[static_cast<size_t>(index)].offerRejected = offer.OfferRejected;
  }
}

static bool IsSeen(const HouseHuntingBonusRevealDisplay& house) {
  return house.parentObject && house.parentObject->ActiveInScene();
}

bool HouseHuntingBonusDelayedRevealPick::InPlay(size_t house) const {
  const auto& buttons = pickButtonContainer->PickButtons();
  // The button count is checked before the button is read. The display is read unchecked, so
  // callers must pass an index below pickDisplays.size().
  return IsSeen(pickDisplays[house]) && house < buttons.size() && !buttons[house]->Picked();
}

void HouseHuntingBonusDelayedRevealPick::DimOthers() const {
  for (size_t i = 0; i < pickDisplays.size(); ++i) {
    const auto& house = pickDisplays[i];
    // The current pick is left out, since its front shows the lit credits. After Rest has set the
    // index to -1, no house is left out on that account.
    if (static_cast<int>(i) == currentPickIndex || !InPlay(i)) continue;
    PlayFromStart(house.foregroundAnimation,
                  house.offerRejected ? pickAnimations.dimCreditsORClip : pickAnimations.dimCreditsClip);
  }
}

void HouseHuntingBonusDelayedRevealPick::Perform() {
  if (currentPickIndex < 0) {
    Platform::Log::Warning("Invalid pick index");
    // Finishing at once keeps the flow from waiting for a reveal that has no house.
    return Finish();
  }
  TimedStep::Perform();
}

Routine HouseHuntingBonusDelayedRevealPick::WaitForReveals() {
  // The entry is found by its pickIndex, but the loop below and DimOthers compare currentPickIndex
  // with positions. Both must agree, so each entry belongs at the place that its pickIndex names.
  const auto picked = std::ranges::find(pickDisplays, currentPickIndex, &HouseHuntingBonusRevealDisplay::pickIndex);
  if (picked == pickDisplays.end()) co_return;
  const Ref<HouseSymbolHolder> holder = picked->houseSymbolHolder;
  const Ref<ClipPlayer> house = holder->GetActiveHouse();
  const Ref<ClipPlayer> front = picked->foregroundAnimation;
  co_await Seconds(PlayFromStart(front, pickAnimations.selectedClip) + 0.55f);

  PlayFromStart(front, pickAnimations.carOffClip);
  if (picked->offerRejected) {
    holder->PlayHouseSplit();
    // The wait lasts for the split clip, so the rejected look does not cut it off.
    co_await Seconds(PlayFromStart(house, pickAnimations.houseSplitClip));
    PlayFromStart(house, pickAnimations.houseOfferRejectedClip);
    holder->PlayOfferRejected();
    if (picked->dimmerObject) picked->dimmerObject->SetActive(true);
  } else {
    holder->PlayActiveHouseSound();
    PlayFromStart(house, pickAnimations.houseIdleClip);
  }

  PlayFromStart(front, pickAnimations.litCreditsClip);
  for (size_t i = 0; i < pickDisplays.size(); ++i) {
    if (static_cast<int>(i) != currentPickIndex && InPlay(i)) {
      PlayFromStart(pickDisplays[i].foregroundAnimation, pickAnimations.carOffClip);
    }
  }
  co_await Seconds(1.5f);
  DimOthers();
  co_await Seconds(1);
}

void HouseHuntingBonusDelayedRevealPick::Rest() {
  TimedStep::Rest();
  // Cleared before DimOthers, which from here on goes by InPlay alone.
  currentPickIndex = -1;
  const auto& buttons = pickButtonContainer->PickButtons();
  DimOthers();
  for (size_t i = 0; i < pickDisplays.size() && i < buttons.size(); ++i) {
    const auto& house = pickDisplays[i];
    // Brings up the dimmer for every visible house that was picked and rejected, not just the
    // latest, so the end state holds even if WaitForReveals never got as far as its own dimmer.
    if (IsSeen(house) && house.offerRejected && buttons[i]->Picked() && house.dimmerObject) {
      house.dimmerObject->SetActive(true);
    }
  }
}

}  // namespace Games::DovCrestle_5R
