/*
 * Lays one overlay at most on each reel and starts the progressive win when three neighbours have
 * landed. ForwardData notes which reels have an overlay, and AllDataForwarded turns that into
 * places once the symbol window is known too. From then on each bounce of a reel shows its
 * overlay, while opening the machine shows them all at once. The steps at the end hide the
 * overlays and start or stop their win clips.
 */
#include "FishingProgressiveOverlayController.h"

#include <numeric>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::Shared {

static const Registered<FishingProgressiveOverlayController> registeredFishingProgressiveOverlayController;
static const Registered<HideOverlaysDelay> registeredHideOverlaysDelay{
    "Games.GmbRll_2_5R_1024W.Gimbo2HideOverlaysDelay"};
static const Registered<MarrelOzzoOverlayWinDelay> registeredMarrelOzzoOverlayWinDelay{
    "Games.GmbRll_2_5R_1024W.Gimbo2OverlayWinDelay"};
static const Registered<MarrelOzzoStopOverlayAnimationDelay> registeredMarrelOzzoStopOverlayAnimationDelay{
    "Games.MarrelOzzoWaysClones.MarrelOzzoStopOverlayAnimationDelay",
    "Games.GmbRll_2_5R_1024W.Gimbo2StopOverlayAnimationDelay"};

using namespace DataForwarderUtility;

static constexpr int enoughForWin = 3;

void FishingProgressiveOverlayController::Describe(Fields& fields) {
  fields(NAMED(reelContainerObject, symbolWindowForwarderObject, showProgressiveDelay, overlaySymbolObjects,
               symbolPriorities, smartSounds));
}

void FishingProgressiveOverlayController::OnCreated() {
  // If a symbol is listed twice, its last priority holds.
  for (const SymbolPriority& each : symbolPriorities) priorityDictionary[each.symbol] = each.priority;
  using Controller = FishingProgressiveOverlayController;
  if (symbolWindowForwarderObject)
    symbolWindowForwarderObject->SymbolWindowChanged.Add(this, &Controller::WindowChanged);
  if (!reelContainerObject) return;
  reelContainerObject->ReelBounced.Add(this, &Controller::ReelBounced);
  reelContainerObject->Slammed.Add(this, &Controller::Slammed);
}

// What the server says

void FishingProgressiveOverlayController::ForwardData(const INetworkData& node) {
  if (!Is(node, DataType::BoolArray)) return;
  newDataReceived = true;
  overlayPositions.clear();
  // For now 0 only means that there is an overlay. SetupOverlayPositions puts the real place
  // there, and -1 stays for none.
  for (const bool hasOverlay : node.GetBoolArrayData()) overlayPositions.push_back(hasOverlay ? 0 : -1);
  FillWinningReels();
}

// The longest row of neighbours. Of two, the first one.
void FishingProgressiveOverlayController::FillWinningReels() {
  winningProgressiveReels.clear();
  std::vector<int> row;
  for (int reel = 0; reel < static_cast<int>(overlayPositions.size()); ++reel) {
    if (overlayPositions[reel] < 0) {
      row.clear();
      continue;
    }
    row.push_back(reel);
    // Fewer than three give no win. With overlays on reels 0 to 2 and 4 to 6, the later three are
    // not longer, so 0 to 2 stay.
    if (row.size() >= enoughForWin && row.size() > winningProgressiveReels.size()) winningProgressiveReels = row;
  }
}

void FishingProgressiveOverlayController::AllDataForwarded(const std::string& command) {
  const bool opens = command == ServerCommands::GetMachineInfo;
  const bool spins = Integration::IsSpin(command);
  // The flag lets each set of positions be worked out once. A second pass over the same data is
  // stopped here.
  if (overlayPositions.empty() || symbolWindow.empty() || !newDataReceived || !(opens || spins)) return;
  newDataReceived = false;
  SetupOverlayPositions();
  if (opens) PlaceOverlaysOnReels();
}

void FishingProgressiveOverlayController::SetupOverlayPositions() {
  winningOverlayPositions.clear();
  // A slam noted earlier counts only while the reels are still slamming, so one from a former spin
  // is dropped.
  slammed = slammed && reelContainerObject && HasAny(reelContainerObject->State(), ReelState::Slamming);
  overlayReelsStopped = currentOverlaySmartIndex = 0;
  int above = 0;
  for (int reel = 0; reel < static_cast<int>(std::min(overlayPositions.size(), symbolWindow.size())); ++reel) {
    // Places count through the window reel by reel, from the top down. With four rows on each
    // reel, row 1 of reel 2 is 4 + 4 + 1 = 9, the index into overlaySymbolObjects.
    if (overlayPositions[reel] >= 0) overlayPositions[reel] = above + RowFor(reel);
    if (IsReelPartOfWin(reel)) winningOverlayPositions.push_back(overlayPositions[reel]);
    above += static_cast<int>(symbolWindow[reel].size());
  }
  // Makes up for the sound that Slammed() held back while the reply was still missing.
  if (slammed) PlaySmartSound(-1);
}

int FishingProgressiveOverlayController::RowFor(int reel) const {
  int best = 0, highest = std::numeric_limits<int>::min();
  for (int row = 0; row < static_cast<int>(symbolWindow[reel].size()); ++row) {
    const auto found = priorityDictionary.find(symbolWindow[reel][row]);
    // Of equal priorities the upper row wins. If no symbol on the reel has a priority, the overlay
    // goes to row 0.
    if (found != priorityDictionary.end() && found->second > highest) best = row, highest = found->second;
  }
  return best;
}

// On the reels

Ref<IOverlaySymbol> FishingProgressiveOverlayController::OverlayOn(int reel) const {
  const bool hasPlace = reel >= 0 && reel < static_cast<int>(overlayPositions.size()) && overlayPositions[reel] >= 0 &&
                        overlayPositions[reel] < static_cast<int>(overlaySymbolObjects.size());
  return hasPlace ? overlaySymbolObjects[overlayPositions[reel]] : nullptr;
}

void FishingProgressiveOverlayController::PlaceOverlayOnReel(int reel, bool animate) {
  const auto overlay = OverlayOn(reel);
  if (!overlay) return;
  overlay->DisplayOverlay(animate);
  // After a slam one sound stands for all the overlays, so the single reels are silent.
  if (animate && !slammed) PlaySmartSound(reel);
}

void FishingProgressiveOverlayController::PlaceOverlaysOnReels() {
  for (int reel = 0; reel < static_cast<int>(overlayPositions.size()); ++reel) PlaceOverlayOnReel(reel, false);
}

float FishingProgressiveOverlayController::HideAllOverlays(bool animate) {
  float longest = 0;
  for (const auto& overlay : overlaySymbolObjects) {
    // They leave together, so the longest time is the one to wait for.
    if (overlay && overlay->Displaying()) longest = std::max(longest, overlay->HideOverlay(animate));
  }
  return longest;
}

void FishingProgressiveOverlayController::PlayWinAnimation() {
  for (const int reel : winningProgressiveReels) {
    if (const auto overlay = OverlayOn(reel)) overlay->PlayWinAnimation();
  }
}

void FishingProgressiveOverlayController::StopWinAnimation() {
  // Goes over every reel with an overlay, not just the winning ones. FishingOverlaySymbol ignores
  // the call when its win isn't playing.
  for (int reel = 0; reel < static_cast<int>(overlayPositions.size()); ++reel) {
    if (const auto overlay = OverlayOn(reel)) overlay->StopWinAnimation();
  }
}

void FishingProgressiveOverlayController::ReelBounced(int reel) {
  // While newDataReceived is set, a 0 is still a mark and not a place, and OverlayOn would take
  // the first object for it.
  if (newDataReceived || !OverlayOn(reel)) return;
  ++overlayReelsStopped;
  PlaceOverlayOnReel(reel, true);
  // The count is a quick first test; three overlays may have landed with a gap between them.
  if (overlayReelsStopped >= enoughForWin && CanShowProgressiveWin()) showProgressiveDelay->PerformDelayAction({});
}

// Before the reply is there, nobody knows yet what lands.
void FishingProgressiveOverlayController::Slammed(int reel) {
  // Only a slam of all reels, which comes with a negative number, matters here.
  if (reel >= 0) return;
  slammed = true;
  const auto reels = reelContainerObject.As<ReelContainerBase>();
  if (!reels || reels->WillLand()) PlaySmartSound(-1);
}

bool FishingProgressiveOverlayController::HasLanded(int reel) const {
  return HasAny(reelContainerObject->Reel(reel)->State(), ReelState::Stopped | ReelState::Bouncing);
}

bool FishingProgressiveOverlayController::CanShowProgressiveWin() const {
  int row = 0;
  for (int reel = 0; reel < static_cast<int>(overlayPositions.size()) && row < enoughForWin; ++reel) {
    // A gap or a reel that still turns starts the count again. Overlays landed on 0, 1 and 3 reach
    // only 2, then 1.
    row = overlayPositions[reel] >= 0 && HasLanded(reel) ? row + 1 : 0;
  }
  return row >= enoughForWin;
}

// How it sounds

void FishingProgressiveOverlayController::PlaySound(int number) const {
  // Numbers past the end play the last sound, and negative ones play nothing.
  number = std::min(number, static_cast<int>(smartSounds.size()) - 1);
  if (number >= 0 && smartSounds[number]) smartSounds[number]->Play();
}

// As long as there may still be enough in a row. Reels that turn may bring one.
void FishingProgressiveOverlayController::PlaySmartSound(int reel) {
  if (reel < 0) {
    const auto overlays = std::ranges::count_if(overlayPositions, [](int position) { return position >= 0; });
    // Two overlays give sound 0, three give 1 and five give 3. With fewer than two it is silent.
    return PlaySound(static_cast<int>(overlays) - enoughForWin + 1);
  }
  int row = 1;
  bool anyBeside = false;
  const auto look = [&](int from, int step) {
    // Walks away from the reel and stops at the first one that has come to rest without an
    // overlay. Each reel passed adds one to the row.
    for (int each = from; each >= 0 && each < static_cast<int>(overlayPositions.size()); each += step, ++row) {
      const bool hasOverlay = overlayPositions[each] >= 0;
      const bool turns = HasAny(reelContainerObject->Reel(each)->State(),
                                ReelState::Spinning | ReelState::SpinForever | ReelState::Splicing);
      if (!turns && !hasOverlay) return;
      anyBeside |= hasOverlay && HasLanded(each);
    }
  };
  look(reel - 1, -1);
  // The right side is looked at only if the left doesn't settle it. When reel 2 lands after
  // overlays on 0 and 1, the row is 3 already.
  if (reel == 0 || row < enoughForWin || !anyBeside) look(reel + 1, 1);
  // The exchange stands first so that the flag is cleared even when a landed neighbour is enough.
  const bool isHeard = std::exchange(reelSlammed, false) || anyBeside;
  // The index moves on only when the row is long enough and heard, so the sounds climb in order
  // from one such landing to the next.
  if (row >= enoughForWin && isHeard) PlaySound(currentOverlaySmartIndex++);
}

// Steps

Routine HideOverlaysDelay::DelayForTime() {
  co_await Seconds(overlayController ? overlayController->HideAllOverlays(true) : 0);
}

void HideOverlaysDelay::Rest() {
  TimedStep::Rest();
  // Hides at once whatever still displays; overlays that have gone already are passed over.
  if (overlayController) overlayController->HideAllOverlays(false);
}

void MarrelOzzoOverlayWinDelay::Rest() {
  if (!progressiveController) return;
  // The overlays come first: showing one samples its intro on the same ClipPlayer, which would
  // disturb a win clip already playing.
  progressiveController->PlaceOverlaysOnReels();
  progressiveController->PlayWinAnimation();
}

void MarrelOzzoStopOverlayAnimationDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  if (overlayController) overlayController->StopWinAnimation();
  // Reports back within the same call, so this step takes no time.
  delayFinished(*this);
}

}  // namespace Games::Shared
