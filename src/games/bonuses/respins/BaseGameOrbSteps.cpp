/*
 * Lets orbs on the reels give way to the symbols beneath them, as timed steps of a flow. Perform
 * asks the subclass's MoveOrbs to start the animations and takes the longest of their lengths as
 * the time to wait. Both steps subscribe to their sources of wins in OnStarted, so wins must have
 * been forwarded before MoveOrbs runs, or it finds none to act on. The second step also follows
 * the win cycle: Display, Stop and Cleanup move the same orbs again, without waiting.
 */
#include "BaseGameOrbSteps.h"

#include "games/core/media/animation/AnimatorEvents.h"

namespace Games::Shared {

static const Registered<DelayedFadeGrandaVeloRespinsOrbs> registeredDelayedFadeGrandaVeloRespinsOrbs;
static const Registered<DelayedShrinkOverlayOrbsForWinCycle> registeredDelayedShrinkOverlayOrbsForWinCycle;

void BaseGameOrbStep::Perform() {
  // DelayForTime reads duration, so it is set before the base class begins its wait. Zero means
  // that nothing moved, or that it snapped into place, and the step finishes at once.
  duration = MoveOrbs();
  if (!WaitForAnimation || duration <= 0) return Finish();
  TimedStep::Perform();
}

Routine BaseGameOrbStep::DelayForTime() { co_await Seconds(duration); }

bool BaseGameOrbStep::HoldsLockedOrb(const SymbolLocation& place) const {
  return holdAndRespinDataForwarder &&
         holdAndRespinDataForwarder->OrbExistsAndLockedAtBaseGamePosition(place.reel, place.row);
}

bool BaseGameOrbStep::HoldsOrb(const SymbolLocation& place) const {
  // Either source is enough, and a forwarder that isn't set counts as having no orb.
  return HoldsLockedOrb(place) || (holdAndRespinSymbolValuesForwarder &&
                                   holdAndRespinSymbolValuesForwarder->ReelLocationHasValue(place.reel, place.row));
}

std::vector<SymbolLocation> BaseGameOrbStep::PlacesOf(const Ref<IReelContainer>& reels) {
  std::vector<SymbolLocation> places;
  // Without a container the list is empty, so callers loop over nothing and need no check of their
  // own. Rows are counted for each reel, as reels may differ in height.
  const auto symbols = reels ? reels->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  for (int reel = 0; reel < static_cast<int>(symbols.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(symbols[reel].size()); ++row) places.push_back({reel, row});
  }
  return places;
}

// Wins often share cells. Adding {1,1} and {2,0} to {0,1} and {1,1} gives three places, in the
// order in which they first came.
void BaseGameOrbStep::AddEachOnce(std::vector<SymbolLocation>& places, const std::vector<SymbolLocation>& others) {
  for (const SymbolLocation& place : others) {
    if (!std::ranges::count(places, place)) places.push_back(place);
  }
}

// Those that are in the way

void DelayedFadeGrandaVeloRespinsOrbs::Describe(Fields& fields) {
  BaseGameOrbStep::Describe(fields);
  fields(NAMED(animationType, Behavior, Fade, Snap, reelContainer, reelsToFadeOn, winsForwarder, winsFilter,
               fadeOnKingStackReels, kingStackController));
}

void DelayedFadeGrandaVeloRespinsOrbs::OnStarted() {
  // Behavior must be Wins by the time the step starts, because the subscription is made only here.
  if (Behavior == FadeBehavior::Wins && winsForwarder) {
    winsForwarder->ForwardWins.Add(this, &DelayedFadeGrandaVeloRespinsOrbs::WinsReceived);
  }
  if (fadeOnKingStackReels && kingStackController) {
    kingStackController->OnKingStacksUpdated.Add(this, &DelayedFadeGrandaVeloRespinsOrbs::OnKingStacksUpdated);
  }
}

void DelayedFadeGrandaVeloRespinsOrbs::OnKingStacksUpdated(KingStackController&, const KingStackInfo& info) {
  // The stack replaces whatever list was configured. Reels 1 to 3 give 1, 2 and 3, while a
  // negative first reel leaves the list empty, so that in Reels mode no orb moves.
  reelsToFadeOn.clear();
  for (int reel = info.stackFirstReel; reel >= 0 && reel <= info.stackLastReel; ++reel) reelsToFadeOn.push_back(reel);
}

float DelayedFadeGrandaVeloRespinsOrbs::MoveOrbs() {
  return Behavior == FadeBehavior::Wins ? FadeWinsBehavior() : FadeBehaviors();
}

float DelayedFadeGrandaVeloRespinsOrbs::FadeBehaviors() {
  float longest = 0;
  for (const SymbolLocation& place : PlacesOf(reelContainer)) {
    const bool counts = Behavior != FadeBehavior::Reels || std::ranges::count(reelsToFadeOn, place.reel) > 0;
    if (counts) longest = std::max(longest, Fades(place));
  }
  return longest;
}

float DelayedFadeGrandaVeloRespinsOrbs::FadeWinsBehavior() {
  float longest = 0;
  // The animations run side by side, so the longest counts and not the sum: 0.5 and 0.8 seconds
  // make 0.8.
  for (const SymbolLocation& place : GetUniqueLocationsFromWins()) longest = std::max(longest, Fades(place));
  return longest;
}

std::vector<SymbolLocation> DelayedFadeGrandaVeloRespinsOrbs::GetUniqueLocationsFromWins() const {
  std::vector<SymbolLocation> places;
  // The filter's result is used for this pass only, and Wins stays as it was received.
  for (const auto& win : winsFilter ? winsFilter->AdjustWinsList(Wins) : Wins)
    AddEachOnce(places, win->SymbolLocations);
  return places;
}

float DelayedFadeGrandaVeloRespinsOrbs::Fades(const SymbolLocation& place) {
  // The data is asked before the symbol. A cell without an orb adds 0, which leaves the longest
  // time unchanged.
  const auto orb = HoldsOrb(place) ? HoldAndRespinOverlaySymbol::At(reelContainer, place) : nullptr;
  if (!orb) return 0;
  const bool out = Fade == FadeDirection::Out;
  switch (animationType) {
    case Type::Fade:
      return out ? orb->FadeOutOrb(Snap) : orb->FadeInOrb(Snap);
    case Type::Shrink:
      return out ? orb->ShrinkOrbOverlay(Snap) : orb->GrowOrbOverlay(Snap);
    case Type::Idle:
      return orb->PlayIdleAnimation();
    case Type::Reset:
      return orb->ResetOverlayAnimation();
  }
  return 0;
}

// Those over the wins

void DelayedShrinkOverlayOrbsForWinCycle::Describe(Fields& fields) {
  BaseGameOrbStep::Describe(fields);
  fields(NAMED(baseGameObjects, OrbWinName, winsListModifier, playIdleOnNonWinningOrbs, winOrderInLayer,
               winOrderInLayerReset));
}

void DelayedShrinkOverlayOrbsForWinCycle::OnStarted() {
  if (!baseGameObjects || !baseGameObjects->baseGameWinsForwarder) return;
  baseGameObjects->baseGameWinsForwarder->ForwardWins.Add(this, &DelayedShrinkOverlayOrbsForWinCycle::WinsReceived);
}

std::vector<SymbolLocation> DelayedShrinkOverlayOrbsForWinCycle::GetListOfWinsSymbolLocations() {
  // The adjusted list is stored back, so a later call from MoveOrbs, Stop or Cleanup hands the
  // modifier its own earlier result until new wins arrive.
  if (winsListModifier && !winsData.empty()) winsData = winsListModifier->AdjustWinsList(winsData);
  std::vector<SymbolLocation> places;
  for (const auto& win : winsData) {
    // Only a win with both the orbs' name and the overlay type is left out, since orbs shouldn't
    // shrink for their own win. One that matches in just one of the two still counts.
    if (win->WinName != OrbWinName || win->WinType != WinType::OverlayWin) AddEachOnce(places, win->SymbolLocations);
  }
  return places;
}

float DelayedShrinkOverlayOrbsForWinCycle::ShrinkOrbOverlay(HoldAndRespinOverlaySymbol& orb, bool symbolInWin) const {
  if (symbolInWin) return orb.ShrinkOrbOverlay(false);
  // Both choices bring an orb back from its shrunken state, because PlayIdleAnimation resets it
  // first. Only the idle clip adds to the waiting time, as a reset returns 0.
  return playIdleOnNonWinningOrbs ? orb.PlayIdleAnimation() : orb.ResetOverlayAnimation();
}

void DelayedShrinkOverlayOrbsForWinCycle::ChangeOrderInLayer(HoldAndRespinOverlaySymbol& orb, bool reset) const {
  const int order = reset ? winOrderInLayerReset : winOrderInLayer;
  auto* const layer = order >= 0 ? orb.Owner().GetBelow<OrderInLayerAnimationEvent>() : nullptr;
  if (layer) layer->ChangeOrderInLayer(order);
}

float DelayedShrinkOverlayOrbsForWinCycle::MoveOrbs() {
  const std::vector<SymbolLocation> winning = GetListOfWinsSymbolLocations();
  float longest = 0;
  // Without wins nothing is touched, not even to reset it. With wins every cell is visited, so
  // that orbs outside of them return to rest while the others shrink.
  for (const SymbolLocation& place : winning.empty() ? winning : PlacesOf(Reels())) {
    const auto orb = HoldsOrb(place) ? HoldAndRespinOverlaySymbol::At(Reels(), place) : nullptr;
    if (!orb || !orb->OverlayEnabled()) continue;
    longest = std::max(longest, ShrinkOrbOverlay(*orb, std::ranges::count(winning, place) > 0));
  }
  return longest;
}

void DelayedShrinkOverlayOrbsForWinCycle::Display(const Counted<IWinData>& win,
                                                  const WinCyclePresentationCallback& complete) {
  for (const SymbolLocation& place : win->WinName == OrbWinName ? PlacesOf(Reels()) : std::vector<SymbolLocation>()) {
    const auto orb = HoldAndRespinOverlaySymbol::At(Reels(), place);
    if (!orb || !orb->OverlayEnabled()) continue;
    ChangeOrderInLayer(*orb, false);
    // An orb that made room for another win has to grow back. One still at full size can play its
    // win animation directly.
    if (orb->HasShrunk()) {
      orb->GrowOrbOverlay(false);
    } else {
      orb->PlayOrbWinAnimation();
    }
  }
  // This is called for wins of other names as well, and doesn't wait for the animations started
  // above.
  complete(*this, win);
}

void DelayedShrinkOverlayOrbsForWinCycle::Stop(const Counted<IWinData>& win) {
  if (!win || win->WinName != OrbWinName) return;
  const std::vector<SymbolLocation> winning = GetListOfWinsSymbolLocations();
  for (const SymbolLocation& place : PlacesOf(Reels())) {
    const auto orb = HoldsLockedOrb(place) ? HoldAndRespinOverlaySymbol::At(Reels(), place) : nullptr;
    if (!orb || !orb->OverlayEnabled()) continue;
    ChangeOrderInLayer(*orb, true);
    // An orb that Display has grown shrinks again here if it lies over another win.
    ShrinkOrbOverlay(*orb, std::ranges::count(winning, place) > 0);
  }
}

void DelayedShrinkOverlayOrbsForWinCycle::Cleanup() {
  for (const SymbolLocation& place : GetListOfWinsSymbolLocations()) {
    const auto orb = HoldsOrb(place) ? HoldAndRespinOverlaySymbol::At(Reels(), place) : nullptr;
    if (!orb) continue;
    ChangeOrderInLayer(*orb, true);
    // The reset also clears the orb's shrunken state. Otherwise the next ShrinkOrbOverlay would
    // take it for already small and do nothing.
    orb->ResetOverlayAnimation();
  }
}

}  // namespace Games::Shared
