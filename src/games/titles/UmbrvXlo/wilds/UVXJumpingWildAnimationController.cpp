/*
 * Puts looping wilds over the places of a win while it is presented and hides them when it stops.
 * The latest jump data is kept as it arrives, and Display reads it to choose between the gold and
 * the plain clip and to find the multiplier, so the data has to come before the win is shown.
 */
#include "UVXJumpingWildAnimationController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXJumpingWildAnimationController> registeredUVXJumpingWildAnimationController;

void UVXJumpingWildAnimationController::Describe(Fields& fields) {
  fields(NAMED(reelSection, jumpingWildsDataForwarder, symbolWindowDataForwarder, wildLoopAnimationClip,
               goldWildLoopAnimationClip, wildObjects));
}

void UVXJumpingWildAnimationController::OnStarted() {
  if (!jumpingWildsDataForwarder) return;
  jumpingWildsDataForwarder->DataReceived.Add(this, &UVXJumpingWildAnimationController::OnJumpingWildsDataReceived);
}

// Empty where there is no wild.
Ref<LandingWildObject> UVXJumpingWildAnimationController::WildAt(const SymbolLocation& location) const {
  // SymbolsOf works on a win, so a temporary one with just this place is built; only a result of
  // exactly one WW counts as a wild.
  IWinData place;
  place.SymbolLocations = {location};
  const auto symbols = symbolWindowDataForwarder ? SymbolsOf(place, symbolWindowDataForwarder->SymbolWindow())
                                                 : std::vector<std::string>();
  // A negative location turns into a huge index here, which the size check below rejects.
  const auto index = static_cast<size_t>(UVXConstants::LocationOf(location.reel, location.row));
  return symbols == std::vector<std::string>{"WW"} && index < wildObjects.size() ? wildObjects[index] : nullptr;
}

void UVXJumpingWildAnimationController::Display(const Counted<IWinData>& win,
                                                const WinCyclePresentationCallback& complete) {
  const auto& landings = jumpingWildsData.JumpingWildLocations(reelSection);
  for (const SymbolLocation& place : win->SymbolLocations) {
    const auto wild = WildAt(place);
    // A wild that is already switched on keeps the clip and sign it has.
    if (!wild || wild->Owner().Active()) continue;
    const int location = UVXConstants::LocationOf(place.reel, place.row);
    // The second number of each pair is where the wild landed.
    const bool hasJumped = std::ranges::any_of(landings, [&](const auto& jump) { return jump.second == location; });
    wild->Show(hasJumped ? goldWildLoopAnimationClip : wildLoopAnimationClip,
               jumpingWildsData.MultiplierAt(reelSection, location));
  }
  // Reported at once, without waiting for the looping clips.
  complete(*this, win);
}

void UVXJumpingWildAnimationController::Stop(const Counted<IWinData>& win) {
  for (const SymbolLocation& place : win->SymbolLocations) {
    const auto index = static_cast<size_t>(UVXConstants::LocationOf(place.reel, place.row));
    if (index < wildObjects.size()) wildObjects[index]->Hide();
  }
}

}  // namespace Games::UmbrvXlo
