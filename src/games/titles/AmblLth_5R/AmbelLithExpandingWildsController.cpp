/*
 * Keeps one flag per reel from the server's reply and acts on it when that reel stops, bounces or
 * is slammed, so the reply has to be read before the reel lands. A normal landing starts a routine
 * that holds the other reels, swaps the symbols row by row under a reveal clip and then lifts the
 * hold. A slam swaps the rows in one go instead. Both ways end with WildExpansionFinished and
 * SpinForever(false), without which the hold would stay.
 */
#include "AmbelLithExpandingWildsController.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "engine/animation/Skeleton.h"
#include "games/bonuses/overlays/ReplaceSymbol.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::AmblLth_5R {

using namespace AnimationExtensions;

static const Registered<AmbelLithExpandingWildsController> registeredAmbelLithExpandingWildsController;

void AmbelLithExpandingWildsController::Describe(Fields& fields) {
  fields(NAMED(expandingWildForwarder, wildReelObjects, wildRevealClip, wildResetClip, reelContainer, overlayController,
               WILD_SYMBOL_ID, wildSwapDelayTimes, wildExpansionSoundDelay, stopWildExpansionSoundDelay));
}

void AmbelLithExpandingWildsController::OnCreated() {
  for (const WildReelObject& wild : wildReelObjects) {
    // A reel without a component still gets its empty entry, because the index here is the reel's
    // number. Skipping it would shift the reels after it.
    auto& symbols = expandingWilds.emplace_back();
    if (!wild.animationComponent) continue;
    for (Symbol* const symbol : wild.animationComponent->Owner().AllBelow<Symbol>(true)) symbols.push_back(symbol);
  }
}

void AmbelLithExpandingWildsController::OnStarted() {
  using This = AmbelLithExpandingWildsController;
  if (expandingWildForwarder) {
    expandingWildForwarder->onDataReceived.Add(this, &This::ExpandingWildForwarderOnOnDataReceived);
  }
  // The handlers below use reelContainer unchecked, which holds because they are hooked up only
  // when it is set.
  if (!reelContainer) return;
  reelContainer->ReelStopped.Add(this, &This::ReelContainerOnReelStopped);
  reelContainer->ReelBounced.Add(this, &This::ReelContainerOnReelBounced);
  reelContainer->Slammed.Add(this, &This::ReelContainerOnSlammed);
  reelContainer->FirstReelStarted.Add(this, &This::ReelContainerOnFirstReelStarted);
}

void AmbelLithExpandingWildsController::ExpandingWildForwarderOnOnDataReceived(const ForwarderData& expandingWildData) {
  // Cleared first, so that a reply without this entry leaves no flags from the spin before.
  expandingWild = {};
  const auto reels = expandingWildData.FetchData<std::vector<INetworkData>>("ExpandingWilds");
  for (size_t reel = 0; reels && reel < std::min(reels->size(), expandingWild.size()); ++reel) {
    // A reel expands if its entry has children; what they contain is not read. Three entries with
    // children in the second alone give false, true, false, false, false.
    expandingWild[reel] = !Integration::ChildrenOf((*reels)[reel]).empty();
  }
}

void AmbelLithExpandingWildsController::AllDataForwarded(const std::string& command) {
  // Other commands return here, since their swaps are made as the reels land.
  if (command != ServerCommands::GetMachineInfo) return;
  for (int reel = 0; reel < std::ssize(expandingWild); ++reel) {
    for (int row = 0; row < rows && Expands(reel); ++row) CheckSymbolSwap(reel, row);
  }
}

// The spin

void AmbelLithExpandingWildsController::ReelContainerOnFirstReelStarted() {
  StopRoutines();  // after a slam a wild may still grow
  reelContainerSlammed = false;
  // StopSound acts only on a set flag, so a slam in this spin cannot stop a sound left from the
  // last one.
  expansionSoundPlaying = {};
}

void AmbelLithExpandingWildsController::ReelContainerOnReelStopped(int reelIndex) {
  // After a full slam the bounce handler does the swap, without clip or sound.
  if (!Expands(reelIndex) || reelContainerSlammed) return;
  reelContainer->SpinForever(true, std::vector<int>());
  const auto reel = static_cast<size_t>(reelIndex);
  // Stays 0 without a reveal clip. The rows are then paced by wildSwapDelayTimes alone.
  float seconds = 0;
  if (reel < wildReelObjects.size()) {
    const WildReelObject& wild = wildReelObjects[reel];
    if (wild.reelParentObject) wild.reelParentObject->SetActive(true);
    if (EnsureClip(wild.animationComponent, wildRevealClip)) {
      wild.animationComponent->Play(wildRevealClip->name);
      seconds = wildRevealClip->length;
    }
  }
  StartRoutine(SwapWildsOnReel(reelIndex, seconds));
  PlaySound(reelIndex);
}

// Where the player is in a hurry, it has filled its reel when that lands.
void AmbelLithExpandingWildsController::ReelContainerOnReelBounced(int reelIndex) {
  if (!Expands(reelIndex)) return;
  reelContainerSlammed ? SlamSwapOnReel(reelIndex) : reelContainer->SpinForever(true, std::vector<int>());
}

// With the default delays the rows swap 0.75, 1.25, 1.5 and 1.75 seconds after landing, so the
// waits are 0.75, 0.5, 0.25 and 0.25. A clip of 2 seconds leaves 0.25 to wait, then 0.75 more to
// make up the full second, and the hold ends at 2.75. A clip of 5 seconds ends the hold at 5.
Routine AmbelLithExpandingWildsController::SwapWildsOnReel(int reelIndex, float revealTime) {
  static constexpr float shortest = 1;  // that the others wait after the last row
  float passed = 0;
  for (int row = rows - 1; row >= 0; --row) {
    // Row 3 takes the first delay and row 0 the fourth. The times count from the landing, so they
    // must not decrease, and at() throws if there are fewer than four.
    const float due = wildSwapDelayTimes.at(static_cast<size_t>(rows - 1 - row));
    co_await Seconds(due - passed);
    passed = due;
    SwapRow(reelIndex, row);
  }
  const float remaining = std::max(0.0f, revealTime - passed);
  co_await Seconds(remaining);
  WildExpansionFinished(reelIndex);
  if (remaining < shortest) co_await Seconds(shortest - remaining);
  reelContainer->SpinForever(false, std::vector<int>());
}

void AmbelLithExpandingWildsController::SwapRow(int reelIndex, int row) {
  CheckSymbolSwap(reelIndex, row);
  // The symbols are listed from the lowest up while rows count from the top: row 3 is symbol 0,
  // row 0 is symbol 3.
  const auto reel = static_cast<size_t>(reelIndex), symbol = static_cast<size_t>(rows - 1 - row);
  // Without such a symbol only the animation is left out; the symbol on the reel has been swapped
  // by then.
  if (reel >= expandingWilds.size() || symbol >= expandingWilds[reel].size() || !expandingWilds[reel][symbol]) return;
  Skeleton* const figure = expandingWilds[reel][symbol]->Owner().GetBelow<Skeleton>(true);
  if (figure) figure->SetAnimation(0, figure->FindAnimation("WW_Smart"), false);
}

void AmbelLithExpandingWildsController::CheckSymbolSwap(int reelIndex, int symbolRow) {
  ReplaceSymbol(*reelContainer, overlayController, reelIndex, symbolRow, WILD_SYMBOL_ID);
}

void AmbelLithExpandingWildsController::WildExpansionFinished(int reelIndex) {
  if (reelIndex >= std::ssize(wildReelObjects)) return;
  const WildReelObject& wild = wildReelObjects[static_cast<size_t>(reelIndex)];
  if (wild.animationComponent) {
    wild.animationComponent->Stop();
    if (EnsureClip(wild.animationComponent, wildResetClip)) {
      // Sampling sets the reset pose at once, before the parent is hidden, so the next reveal does
      // not start from where this one was stopped.
      SampleAnimationWithoutPlaying(wild.animationComponent, wildResetClip);
    }
  }
  if (wild.reelParentObject) wild.reelParentObject->SetActive(false);
}

// A slam may come before the reply does. Only what has landed is known to have a wild; the other reels follow as they
// land.
void AmbelLithExpandingWildsController::ReelContainerOnSlammed(int reelIndexSlammed) {
  // A negative index means that the whole container was slammed. The |= keeps that when a slam of
  // a single reel follows.
  reelContainerSlammed |= reelIndexSlammed < 0;
  for (int reel = 0; reel < std::ssize(expandingWild); ++reel) {
    if (!Expands(reel) || (reelIndexSlammed >= 0 && reel != reelIndexSlammed)) continue;
    // Comes before the check for spinning, but does nothing on a reel whose sound has not begun.
    StopSound(reel);
    if (!reelContainer->Reel(reel)->IsSpinning()) SlamSwapOnReel(reel);
  }
}

void AmbelLithExpandingWildsController::SlamSwapOnReel(int reelIndex) {
  for (int row = rows - 1; row >= 0; --row) CheckSymbolSwap(reelIndex, row);
  WildExpansionFinished(reelIndex);
  reelContainer->SpinForever(false, std::vector<int>());
}

// It sounds as long as it grows

void AmbelLithExpandingWildsController::PlaySound(int reelIndex) {
  if (!HasSound(reelIndex)) return;
  // Sounds exist for reels 1 to 3 and are stored from 0, so reel 1 uses entry 0.
  const auto sound = static_cast<size_t>(reelIndex - 1);
  if (sound < wildExpansionSoundDelay.size()) wildExpansionSoundDelay[sound]->PerformDelayAction({});
  expansionSoundPlaying[sound] = true;
}

void AmbelLithExpandingWildsController::StopSound(int reelIndex) {
  if (!HasSound(reelIndex)) return;
  const auto sound = static_cast<size_t>(reelIndex - 1);
  // The exchange clears the flag as it reads it, so a second slam does not stop the same sound
  // twice.
  if (!std::exchange(expansionSoundPlaying[sound], false) || sound >= stopWildExpansionSoundDelay.size()) return;
  stopWildExpansionSoundDelay[sound]->PerformDelayAction({});
}

}  // namespace Games::AmblLth_5R
