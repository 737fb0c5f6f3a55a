/*
 * Puts the buttons and meters where the houses stand, and deals new houses before each pick.
 * PerformDelayAction resets the deal and starts Respin, which flips, resets and redeals the
 * houses, then either calls for a pick or hands over the last house. houseRespunIndex records how
 * far the deal has come, so InterruptReset can complete it at once from there. The callbacks
 * gathered in waiting are let go once the houses are dealt, or on an interrupt.
 */
#include "HousesOnReels.h"

#include <numeric>

#include "games/core/steps/FlowUtility.h"

namespace Games::DovCrestle_5R {

static const Registered<HHSymbolLocationsController> registeredHHSymbolLocationsController;
static const Registered<HouseHuntingBonusDelayedMovePickButtons> registeredHouseHuntingBonusDelayedMovePickButtons;
static const Registered<DelayedDisplayPickHouses> registeredDelayedDisplayPickHouses;

// Where they stand

void HouseHuntingBonusDelayedMovePickButtons::Describe(Fields& fields) {
  DelayedMovePickButtons::Describe(fields);
  fields(NAMED(meterAnimations, meterDelays));
}

void HouseHuntingBonusDelayedMovePickButtons::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  DelayedMovePickButtons::SetButtonPosition(buttonIndex, symbolLocation);
  ShowMeter(static_cast<size_t>(buttonIndex), static_cast<size_t>(symbolLocation.reel));
}

void HouseHuntingBonusDelayedMovePickButtons::ShowMeter(size_t button, size_t reel) const {
  // A negative reel has become a huge size_t by the cast in SetButtonPosition, so this check
  // catches it too.
  if (reel >= meterAnimations.size() || !meterAnimations[reel]) return;
  const auto step = button < meterDelays.size() ? meterDelays[button] : nullptr;
  // Buttons on the same reel get the same label, and that is how ReelTotal knows which totals to
  // add together.
  if (step && reel < step->meterList.size() && step->meterList[reel]) step->meter = step->meterList[reel];
  meterAnimations[reel]->Owner().SetActive(true);
}

// The respin

void DelayedDisplayPickHouses::Describe(Fields& fields) {
  fields(NAMED(OverlayHouses, PickButtonValues, PickButtonOR_Dims, pickBonusPresentation, revealPickDelay,
               pickButtonContainer, enablePickButtons, houseIntroAnimation, houseIdleAnimation));
}

static std::vector<int> AllHouses() {
  std::vector<int> houses(9);
  std::iota(houses.begin(), houses.end(), 0);
  return houses;
}

// Unlike all others, as long as there is such a one.
std::vector<int>::iterator DelayedDisplayPickHouses::DrawHouse() {
  // The draw removes nothing: the caller erases the returned iterator once it has used the design.
  // With nine designs, a tenth draw in one deal starts again from the full set and may repeat one.
  if (availableHouses.empty()) availableHouses = AllHouses();
  return availableHouses.begin() + Random::Shared().Range(0, static_cast<int>(availableHouses.size()));
}

// Those that have a button.
size_t DelayedDisplayPickHouses::Houses() const {
  // The smaller size keeps an index valid for both lists, as InPlay and Counts read the buttons
  // unchecked.
  return std::min(OverlayHouses.size(), pickButtonContainer->PickButtons().size());
}

bool DelayedDisplayPickHouses::InPlay(size_t house) const {
  return !pickButtonContainer->PickButtons()[house]->Picked();
}

bool DelayedDisplayPickHouses::Counts(size_t house) const {
  return InPlay(house) && pickButtonContainer->PickButtons()[house]->GameObject().ActiveInScene();
}

int DelayedDisplayPickHouses::CountActivePickButtons() const {
  int count = 0;
  for (size_t i = 0; i < Houses(); ++i) count += Counts(i);
  return count;
}

void DelayedDisplayPickHouses::PerformDelayAction(const DelayCallback& delayFinished) {
  // An earlier respin must stop first, or two routines would share the same index and pool of
  // designs.
  StopRoutines();
  waiting.Add(delayFinished);
  availableHouses = AllHouses();
  houseRespunIndex = 0;
  interrupt = pickLastInterrupt = true;
  // Has to come before Respin, which leaves picked houses out of the flip and the deal.
  if (CountActivePickButtons() == 0) BringBackHouses();
  StartRoutine(Respin());
}

// Without a house to pick the bonus would never end: those that have split are for sale again.
void DelayedDisplayPickHouses::BringBackHouses() const {
  for (const auto& button : pickButtonContainer->PickButtons()) {
    if (button->GameObject().ActiveInScene()) button->SetPicked(false);
  }
}

void DelayedDisplayPickHouses::ShowAsRejected(size_t house) const {
  const auto& holder = OverlayHouses[house];
  PlayFromStart(holder->GetActiveHouse(), "HH_OfferRejected");
  holder->StopCar();
  PlayFromStart(holder->Front(), "HH_Car_Off");
}

void DelayedDisplayPickHouses::RespinHouse(size_t house) {
  // A split house takes no design from the pool and keeps the one it shows.
  if (!InPlay(house)) return ShowAsRejected(house);
  const auto drawn = DrawHouse();
  const auto& holder = OverlayHouses[house];
  holder->ShowHouse(*drawn);
  holder->StopCar();
  PlayFromStart(holder->Front(), "HH_Car_Off");
  // Asked for only after ShowHouse, so that it is the new house that plays the intro.
  PlayFromStart(holder->GetActiveHouse(), houseIntroAnimation);
  // Erasing invalidates the iterator, so it comes last.
  availableHouses.erase(drawn);
}

void DelayedDisplayPickHouses::CallForPick(const char* clip) const {
  for (size_t i = 0; i < Houses(); ++i) {
    if (Counts(i)) PlayFromStart(OverlayHouses[i]->Front(), clip);
  }
}

Routine DelayedDisplayPickHouses::Respin() {
  const size_t houses = Houses();
  for (const auto& holder : OverlayHouses) {
    if (const auto front = holder->Front()) front->Stop();
  }
  for (const auto& value : PickButtonValues) {
    // The dimmer of a rejected offer stays up; the loop below removes it only from houses in play.
    if (value && value->name != "OfferRejected_Dim") value->SetActive(false);
  }
  for (size_t i = 0; i < houses; ++i) {
    const auto& holder = OverlayHouses[i];
    if (!InPlay(i)) {
      PlayFromStart(holder->Front(), "HH_Car_Off");
      continue;
    }
    holder->StopCar();
    const auto house = holder->GetActiveHouse();
    if (!house) continue;
    PlayFromStart(house, "HH_House_Flip");
    if (i < PickButtonOR_Dims.size() && PickButtonOR_Dims[i]) PickButtonOR_Dims[i]->SetActive(false);
    // Houses flip one after another: three in play take 2.7 seconds. Those without an active house
    // are passed over without a wait.
    co_await Seconds(0.9f);
  }
  for (size_t i = 0; i < houses; ++i) {
    const auto& holder = OverlayHouses[i];
    if (!InPlay(i)) {
      PlayFromStart(holder->Front(), "HH_Car_Off");
      continue;
    }
    holder->StopCar();
    PlayFromStart(holder->Front(), "HH_Car_On");
    co_await NextFrame();
    PlayFromStart(holder->GetActiveHouse(), "HH_House_Reset");
    holder->DriveCar();
    co_await Seconds(0.5f);
  }
  co_await Seconds(0.1f);
  for (size_t i = 0; i < houses; ++i) {
    houseRespunIndex = i;
    const bool isSeen = pickButtonContainer->PickButtons()[i]->GameObject().ActiveInScene();
    RespinHouse(i);
    // Moved on before the wait, so an interrupt during it goes on with the next house. Otherwise
    // house i would be dealt twice and use up a second design.
    houseRespunIndex = i + 1;
    if (isSeen) co_await Seconds(0.1f);
  }
  if (CountActivePickButtons() == 1) {
    co_await Seconds(0.5f);
    // The buttons are not enabled on this path, as there is nothing left to choose.
    co_return TakeLastHouse();
  }
  CallForPick("HH_PickMe_01");
  if (enablePickButtons) enablePickButtons->PerformDelayAction({});
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, true);
  co_await Seconds(3);
  // interrupt is still set, so this changes the call to the second clip. No house is dealt again,
  // because houseRespunIndex has already reached Houses().
  InterruptReset(true);
}

void DelayedDisplayPickHouses::TakeLastHouse() {
  const auto& buttons = pickButtonContainer->PickButtons();
  for (size_t i = 0; i < Houses(); ++i) {
    if (!Counts(i)) continue;
    const Ref<IPickButton> last = buttons[i];
    // Cleared before the callbacks run, so an InterruptReset from now on neither deals houses nor
    // calls for a pick.
    pickLastInterrupt = interrupt = false;
    FlowUtility::ProcessDelayFinishedEvent(*this, waiting, true);
    last->SetPicked(true);
    // Gives the reveal step its pick index, without which its Perform would finish with nothing
    // shown.
    if (revealPickDelay) revealPickDelay->ForcePickSelected(*last);
    if (pickBonusPresentation) pickBonusPresentation->ForceOnPickSelected(*last);
    return;
  }
}

void DelayedDisplayPickHouses::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  // The exchange lets the deal be completed only once. Interrupted during the flips, the index is
  // still 0 and every house is dealt here without waiting.
  if (std::exchange(interrupt, false)) {
    for (; houseRespunIndex < Houses(); ++houseRespunIndex) RespinHouse(houseRespunIndex);
    CallForPick("HH_PickMe_02");
  }
  if (enablePickButtons) enablePickButtons->InterruptReset(true);
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

// As it stands when the player comes back: the houses in play are any, those that have split are seen to have.
void DelayedDisplayPickHouses::Cleanup() {
  availableHouses = AllHouses();
  for (size_t i = 0; i < Houses(); ++i) {
    const auto drawn = DrawHouse();
    const auto& holder = OverlayHouses[i];
    holder->ShowHouse(*drawn);
    const auto* const displays = revealPickDelay ? &revealPickDelay->pickDisplays : nullptr;
    // A picked house without a display entry does not count as sold, and is shown as split.
    const bool isSold = displays && i < displays->size() && !(*displays)[i].offerRejected;
    if (InPlay(i) || isSold) continue;
    ShowAsRejected(i);
    if (const auto dimmer = holder->Dimmer()) dimmer->SetActive(true);
    // Only designs of split houses leave the pool, so no later house repeats them, while the
    // others may look alike.
    availableHouses.erase(drawn);
  }
}

}  // namespace Games::DovCrestle_5R
