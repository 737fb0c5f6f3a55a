/*
 * Brings wilds onto the reels, keeps track of them and takes them away before the next spin. A
 * reply first clears the old data and then raises dataReceived, for which the routine started at
 * the spin is waiting. PlaceOverlayOnReel notes each place it fills in activeOverlaySymbols, and
 * slamming and removal work through that list. The delayed removal plays the outro, holds the spin
 * back for only a part of it, and raises a condition that can keep new wilds waiting until the old
 * ones have gone.
 */
#include "TW7Wilds.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::TarnWisk7s {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<TW7WildsOverlayController> registeredTW7WildsOverlayController;
static const Registered<TW7DelayedRemoveOverlays> registeredTW7DelayedRemoveOverlays;

static void Set(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

void TW7WildsOverlayController::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(baseGameSymbolWindowForwarder, hasWildsCondition, wildsPlayingOutroCondition, reelParents,
               waitBetweenOverlays, reelOverlayHolders, wildInAudioDelay, wildOutAudioDelay,
               wildInAudioPlayingCondition, wildIntroAnimation));
}

void TW7WildsOverlayController::OnStarted() {
  OverlayController::OnStarted();
  // Places that the scene has set are kept; they are searched for only when there are none.
  if (reelOverlayHolders.empty()) FindOverlayAnimations();
  ICabinetManager::Instance()->StartSpinEvent.Add(this, &TW7WildsOverlayController::OnCabinetSpinStarted);
  if (!baseGameSymbolWindowForwarder) return;
  baseGameSymbolWindowForwarder->SymbolWindowChanged.Add(this, &TW7WildsOverlayController::OnSymbolWindowChanged);
}

void TW7WildsOverlayController::FindOverlayAnimations() {
  reelOverlayHolders.clear();
  for (const auto& parent : reelParents) {
    const auto places = parent ? parent->AllBelow<OverlaySymbol>(true) : std::vector<OverlaySymbol*>();
    // A parent without places takes no index. If the second of three is empty, the third one's
    // places are found under reel 1.
    if (!places.empty()) reelOverlayHolders.push_back({{places.begin(), places.end()}});
  }
}

Ref<OverlaySymbol> TW7WildsOverlayController::PlaceAt(int reel, int row) const {
  if (reel < 0 || row < 0 || reel >= static_cast<int>(reelOverlayHolders.size())) return nullptr;
  const auto& places = reelOverlayHolders[reel].overlaySymbols;
  return row < static_cast<int>(places.size()) ? places[row] : nullptr;
}

// What the server says

// That a win has been shown is no news of a spin.
void TW7WildsOverlayController::PreDataForwarded(const std::string& command) {
  if (command == ServerCommands::PresentationComplete) return;
  // From here until AllDataForwarded a running AddWhenDue keeps waiting instead of using old
  // wilds.
  dataReceived = false;
  initiatingSymbolWindow.clear();
  overlayData = {};
  Set(hasWildsCondition, false);
}

void TW7WildsOverlayController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::PresentationComplete) return;
  OverlayController::AllDataForwarded(command);
  for (int reel = 0; reel < static_cast<int>(initiatingSymbolWindow.size()); ++reel) {
    if (const auto shown = reelContainer->Reel(reel)) shown->SnapSymbolWindow(initiatingSymbolWindow[reel], 0);
  }
  // When a game is loaded the wilds are simply there. Otherwise PerformDelayAction brings them out
  // with their intro.
  if (command == ServerCommands::GetMachineInfo) LetOutOfSevens(initiatingSymbolWindow, true);
  Set(hasWildsCondition, overlayData && !overlayData->OverlaySymbols.empty());
  // Raised last, since it tells AddWhenDue that overlayData can be used.
  dataReceived = true;
}

// They come

Ref<Overlay> TW7WildsOverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName,
                                                           bool instant, bool slammed) {
  const auto place = PlaceAt(reel, row);
  if (!place) return nullptr;
  // A wild of the same name that is already there is handed back, so the place isn't listed twice.
  if (const auto there = place->TryGetOverlay(overlayName)) return there;
  const auto overlay = GetOverlayFromPool(overlayName);
  // The place is listed only once there is an overlay to put on it.
  if (!overlay) return nullptr;
  activeOverlaySymbols.push_back(place);
  place->PlaceOverlayOnSymbol(*overlay, overlayName, instant, slammed);
  return overlay;
}

void TW7WildsOverlayController::PlayWildInAudio() {
  // Set before the sound starts: if the sound ended at once, its callback would otherwise come
  // first and the condition would stay true.
  Set(wildInAudioPlayingCondition, true);
  wildInAudioDelay->PerformDelayAction({this, &TW7WildsOverlayController::OnWildIntroAudioComplete});
}

void TW7WildsOverlayController::OnWildIntroAudioComplete(IDelayElement&) { Set(wildInAudioPlayingCondition, false); }

void TW7WildsOverlayController::AddOverlaysToReels(bool instant, bool slammed) {
  if (!overlayData || overlayData->OverlaySymbols.empty()) return;
  // Wilds that don't fly in have no sound, and one that is still playing is ended.
  if (instant || slammed) {
    wildInAudioDelay->InterruptReset(true);
  } else {
    PlayWildInAudio();
  }
  // The loop runs over a copy, so it isn't disturbed if the data changes while wilds are placed.
  for (const auto& wild : std::vector(overlayData->OverlaySymbols)) {
    PlaceOverlayOnReel(wild->Column, wild->Row, wild->OverlayName, instant, slammed);
  }
}

void TW7WildsOverlayController::ReelContainerSpinStart() {
  // Only the list is emptied here; no overlay is taken off its place.
  activeOverlaySymbols.clear();
  slamedReels.clear();
  // An earlier routine must not live on, or two of them would add wilds for one spin.
  adding.Stop();
  adding = StartRoutine(AddWhenDue(false));
}

// Reels that stop without a reply show what they did before.
Routine TW7WildsOverlayController::AddWhenDue(bool slammed) {
  while (!slammed && wildsPlayingOutroCondition && wildsPlayingOutroCondition->Passes()) co_await NextFrame();
  if (!slammed) co_await Seconds(waitBetweenOverlays);
  while (!dataReceived) {
    if (reelContainer->State() == ReelState::Stopped) co_return AddOverlaysToReels(true, false);
    co_await NextFrame();
  }
  AddOverlaysToReels(slammed, slammed);
}

// One slammed reel is enough: it may land before they would have come.
void TW7WildsOverlayController::ReelContainerOnSlammed(int reelIndex) {
  OverlayController::ReelContainerOnSlammed(reelIndex);
  // If wilds are there already, nothing has to be added. A negative index means all reels, and
  // only then are those in flight set down.
  if (!activeOverlaySymbols.empty()) {
    if (reelIndex < 0) SetDown();
    return;
  }
  // The patient routine is replaced by one that adds the wilds as soon as the data is there.
  adding.Stop();
  adding = StartRoutine(AddWhenDue(true));
}

// The wins wait for the end of their sound, and then nobody is still in the air.
void TW7WildsOverlayController::SetDown() {
  for (const auto& place : std::vector(activeOverlaySymbols)) {
    const auto wild = place ? place->OverlayObject() : nullptr;
    // Finishing the spawn flow early puts the wild into its final state.
    if (wild) wild->onSpawnFlow->InterruptReset(true);
  }
  // Passing true reports the end of the sound, so that OnWildIntroAudioComplete clears the
  // condition.
  wildInAudioDelay->InterruptReset(true);
}

// The first ones

void TW7WildsOverlayController::LetOutOfSevens(const SymbolNames& window, bool instant) {
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      // Each symbol whose name begins with "B" gets a wild on top; the symbol itself stays on the
      // reel.
      if (window[reel][row].starts_with('B')) PlaceOverlayOnReel(reel, row, "WW", instant, false);
    }
  }
}

void TW7WildsOverlayController::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  // Without an initiating window there is nothing to introduce, and the caller goes on at once.
  if (initiatingSymbolWindow.empty()) return InterruptReset(true);
  // The window above serves only as a sign; the wilds are placed by what the reels show now.
  LetOutOfSevens(reelContainer->SymbolWindow(), false);
  PlayWildInAudio();
  intro = StartRoutine(EndIntro());
}

Routine TW7WildsOverlayController::EndIntro() {
  co_await Seconds(wildIntroAnimation ? wildIntroAnimation->length : 0);
  InterruptReset(true);
}

void TW7WildsOverlayController::InterruptReset(bool callDelayFinished) {
  intro.Stop();
  // Once it is empty, the next PerformDelayAction passes straight through, so the intro plays once
  // for each such window.
  initiatingSymbolWindow.clear();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

// They go

std::vector<Ref<ClipPlayer>> TW7WildsOverlayController::RemoveOverlays(bool instant) {
  std::vector<Ref<ClipPlayer>> leaving;
  for (const auto& place : std::vector(activeOverlaySymbols)) {
    if (!place) continue;
    const auto overlay = place->OverlayObject();
    // Players are collected only for an outro. An instant removal returns an empty list, as nobody
    // has to wait for it.
    ClipPlayer* const player = overlay && !instant ? overlay->Get<ClipPlayer>() : nullptr;
    if (player) leaving.push_back(player);
    place->RemoveOverlayFromSymbol(instant);
  }
  // The list of places is kept, so that a later instant removal still finds the overlays that are
  // leaving. Cleanup and the next spin empty it.
  if (instant) {
    wildOutAudioDelay->InterruptReset(true);
  } else if (!activeOverlaySymbols.empty()) {
    wildOutAudioDelay->PerformDelayAction({});
  }
  return leaving;
}

void TW7WildsOverlayController::Cleanup() {
  // A routine that is still waiting would bring the wilds back after they were removed.
  adding.Stop();
  RemoveOverlays(true);
  activeOverlaySymbols.clear();
  slamedReels.clear();
}

void TW7DelayedRemoveOverlays::Describe(Fields& fields) {
  fields(
      NAMED(waitBeforeSpinStarts, wildsPlayingOutroCondition, overlayController, wildOutAnimation, wildResetAnimation));
}

void TW7DelayedRemoveOverlays::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (overlayController) activeOverlays = overlayController->RemoveOverlays(false);
  // If no wild has a clip to play, the spin isn't held up.
  if (activeOverlays.empty()) return InterruptReset(true);
  Set(wildsPlayingOutroCondition, true);
  StartRoutine(Outro());
}

Routine TW7DelayedRemoveOverlays::Outro() {
  co_await Seconds(waitBeforeSpinStarts);
  // The spin may go on before the wilds are gone. With a wait of 0.2 seconds and a clip of 1
  // second, the callback comes after 0.2 and the routine stays for the other 0.8.
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
  const float length = wildOutAnimation ? wildOutAnimation->length : 0;
  if (length > waitBeforeSpinStarts) co_await Seconds(length - waitBeforeSpinStarts);
  // An empty list tells InterruptReset that the outro has run to its end, so it neither resets a
  // clip nor removes anything. The callback has been given already, hence false.
  activeOverlays.clear();
  InterruptReset(false);
}

// Those that are still on their way are gone.
void TW7DelayedRemoveOverlays::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  Set(wildsPlayingOutroCondition, false);
  // The list is taken over and emptied first, so a call that comes back here during the loop finds
  // nothing to end twice.
  const auto interrupted = std::exchange(activeOverlays, {});
  for (const auto& player : interrupted) {
    if (!player) continue;
    if (const auto overlay = player->Get<Overlay>()) overlay->EndRemoval();
    AnimationExtensions::SampleAnimationWithoutPlaying(player, wildResetAnimation);
  }
  // Only an outro that was cut short needs this. It runs before the callback, so the wilds have
  // been told to go when the caller continues.
  if (!interrupted.empty() && overlayController) overlayController->RemoveOverlays(true);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::TarnWisk7s
