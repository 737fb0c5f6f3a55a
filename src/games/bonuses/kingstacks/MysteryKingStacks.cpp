/*
 * Covers the symbols of king stacks while the reels turn, and uncovers them as a step. A reply
 * fills currentStackPositionAndSizes, which is then asked for each spawned symbol that can hide
 * and for the window of covered names. When a reel stops with a hidden symbol the condition
 * passes; PerformDelayAction reveals such symbols and counts them in symbolsRevealing until the
 * last callback ends the step. The stacks must be known before their symbols spawn, or these
 * appear uncovered.
 */
#include "MysteryKingStacks.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<MysteryKingStackSymbol> registeredMysteryKingStackSymbol;
static const Registered<AnimationMysteryKingStackSymbol> registeredAnimationMysteryKingStackSymbol;
static const Registered<MysteryKingStacksController> registeredMysteryKingStacksController;

// The symbols

void MysteryKingStackSymbol::RevealValue(const Event<>& callback) {
  // Stored before PlayReveal, which may call it at once, as the base version does.
  revealCallback = callback;
  // The value counts as shown from the start of the reveal, not from its end, so a symbol being
  // uncovered isn't picked a second time.
  valueHidden = false;
  PlayReveal();
}

void AnimationMysteryKingStackSymbol::Describe(Fields& fields) {
  MysteryKingStackSymbol::Describe(fields);
  fields(NAMED(animationPlayer, mysteryObject, revealClip));
}

void AnimationMysteryKingStackSymbol::HideValue() {
  MysteryKingStackSymbol::HideValue();
  // A reveal still waiting would take the new cover off again.
  reveal.Stop();
  if (mysteryObject) mysteryObject->SetActive(true);
  AnimationExtensions::SampleAnimationWithoutPlaying(animationPlayer, revealClip, 0);
}

void AnimationMysteryKingStackSymbol::PlayReveal() {
  reveal.Stop();
  if (animationPlayer && revealClip) {
    animationPlayer->Stop();
    animationPlayer->Play(revealClip->name);
  }
  // The routine is only for an object active in the scene. Otherwise the symbol is uncovered at
  // once and the callback still made, or the controller's count would never reach zero.
  if (Owner().ActiveInScene()) {
    reveal = StartRoutine(Uncover());
  } else {
    SnapReveal();
    InvokeRevealComplete();
  }
}

Routine AnimationMysteryKingStackSymbol::Uncover() {
  if (revealClip) co_await Seconds(revealClip->length);
  // The cover goes before the callback, because the last callback makes the controller snap all
  // symbols, this one too. SnapReveal then finds the cover off and leaves the player alone.
  if (mysteryObject) mysteryObject->SetActive(false);
  InvokeRevealComplete();
}

void AnimationMysteryKingStackSymbol::SnapReveal() {
  MysteryKingStackSymbol::SnapReveal();
  reveal.Stop();
  if (mysteryObject && !mysteryObject->Active()) return;  // it may be dancing with the same player
  AnimationExtensions::SampleAnimationWithoutPlaying(animationPlayer, revealClip);
  if (mysteryObject) mysteryObject->SetActive(false);
}

// Where they are

// Also the place behind the stack is covered. What lies before the strip's beginning is at its end.
bool MysteryKingStacksController::MysteryStackData::Covers(int place, int stripLength) const {
  // A stack of 4 at place 10 with 2 extra covers 8 to 14, where 14 is the place behind it. At
  // place 1 with 3 extra, first is -2, so on a strip of 30 places 28 and 29 are covered as well.
  const int first = ReelStripIndex - ExtraMysterySymbols;
  return (place >= first && place <= ReelStripIndex + SymbolCount) || (first < 0 && place >= stripLength + first);
}

void MysteryKingStacksController::Describe(Fields& fields) {
  fields(NAMED(mysterySymbolName, kingStackForwarder, reelStopsForwarder, symbolWindowForwarder, reels));
}

void MysteryKingStacksController::OnStarted() {
  for (const auto& reel : reels) {
    if (!reel) continue;
    reel->SymbolSpawned.Add(this, &MysteryKingStacksController::OnSymbolSpawned);
    reel->SpinStarted.Add(this, &MysteryKingStacksController::OnReelSpinStarted);
    reel->SpinStopped.Add(this, &MysteryKingStacksController::OnReelSpinStopped);
  }
  if (!kingStackForwarder) return;
  kingStackForwarder->onDataReceived.Add(this, &MysteryKingStacksController::OnKingStacksDataReceived);
}

// The server counts each place without the reel's other stacks.
void MysteryKingStacksController::OnKingStacksDataReceived(const ForwarderData& data) {
  // Stacks last for one reply. A reel for which nothing was sent gets an empty list.
  currentStackPositionAndSizes.clear();
  for (const auto& reel : reels) {
    auto& stacks = currentStackPositionAndSizes[reel->ReelIndex()];
    const auto sent = data.FetchData<std::vector<INetworkData>>("KingStacksReel" + std::to_string(reel->ReelIndex()));
    for (const INetworkData& each : sent.value_or(std::vector<INetworkData>())) {
      const INetworkData behind = each["BehindMystery"];
      // BehindMystery is one more than the extra symbols: 3 gives 2, and a missing one gives 0.
      stacks.push_back({each["Index"].GetIntData(), each["Amount"].GetIntData(), behind ? behind.GetIntData() - 1 : 0});
    }
    // The shift below adds up the stacks that lie before, so they must be in the order of the
    // strip. Those with equal places stay as sent.
    std::stable_sort(stacks.begin(), stacks.end(), [](const MysteryStackData& a, const MysteryStackData& b) {
      return a.ReelStripIndex < b.ReelStripIndex;
    });
    int before = 0;
    for (MysteryStackData& stack : stacks) {
      // With 4 symbols at 5 and 3 symbols at 12, the first stays at 5 and the second moves to 16.
      stack.ReelStripIndex += before;
      before += stack.SymbolCount;
    }
  }
}

bool MysteryKingStacksController::CheckSymbolInStack(int reelIndex, int reelStripIndex, int reelStripCount) const {
  const auto stacks = currentStackPositionAndSizes.find(reelIndex);
  return stacks != currentStackPositionAndSizes.end() &&
         std::any_of(stacks->second.begin(), stacks->second.end(),
                     [&](const MysteryStackData& stack) { return stack.Covers(reelStripIndex, reelStripCount); });
}

std::vector<Ref<IMysteryKingStackSymbol>> MysteryKingStacksController::SymbolsOn(const Reel& reel) {
  std::vector<Ref<IMysteryKingStackSymbol>> symbols;
  for (const Ref<Symbol>& symbol : reel.DisplayingSymbols()) {
    if (const auto mystery = symbol.As<IMysteryKingStackSymbol>()) symbols.push_back(mystery);
  }
  return symbols;
}

void MysteryKingStacksController::OnSymbolSpawned(const SymbolSpawnEventArgs& spawned) {
  const auto symbol = spawned.SymbolReference.As<IMysteryKingStackSymbol>();
  if (!symbol) return;
  // Covers are only for a reel in motion. A symbol spawned in another state shows its value, even
  // inside a stack, and so does one outside the stacks.
  const bool turns = HasAny(spawned.ReelState, ReelState::Spinning | ReelState::Splicing | ReelState::Bouncing |
                                                   ReelState::Slamming | ReelState::SpinForever);
  if (turns && CheckSymbolInStack(spawned.ReelIndex, spawned.CurrentReelStripIndex, spawned.ReelStripCount)) {
    symbol->HideValue();
  } else {
    symbol->SnapReveal();
  }
}

void MysteryKingStacksController::OnReelSpinStopped(int reelIndex) {
  for (const auto& reel : reels) {
    if (!reel || reel->ReelIndex() != reelIndex) continue;
    const auto symbols = SymbolsOn(*reel);
    const bool isCovered =
        std::any_of(symbols.begin(), symbols.end(), [](const auto& symbol) { return symbol->ValueHidden(); });
    // Sets only true: a reel that stops later without covered symbols must not undo what an
    // earlier one found. The start of a spin sets it back.
    if (isCovered) SetPasses(true);
  }
}

void MysteryKingStacksController::AllDataForwarded(const std::string&) {
  const bool isKnown = symbolWindowForwarder && reelStopsForwarder && !symbolWindowForwarder->SymbolWindow().empty() &&
                       !reelStopsForwarder->ReelStops().empty();
  if (isKnown) MysterySymbolWindowCalculated(GetMysterySymbolWindow());
}

SymbolNames MysteryKingStacksController::GetMysterySymbolWindow() const {
  SymbolNames window = symbolWindowForwarder->SymbolWindow();
  const std::vector<int>& stops = reelStopsForwarder->ReelStops();
  // Ends with the shortest of the three, so a reel without a stop or a window column is left as it
  // is.
  for (size_t reel = 0; reel < std::min({window.size(), stops.size(), reels.size()}); ++reel) {
    const int length = static_cast<int>(reels[reel]->ReelStrip().size());
    for (size_t row = 0; row < window[reel].size(); ++row) {
      // Stop plus row can lie beyond the strip, such as 29 + 2 on 30 symbols, so it is turned into
      // a place on the strip before it is compared.
      const int place = reels[reel]->GetSafeReelStripIndex(stops[reel] + static_cast<int>(row));
      if (CheckSymbolInStack(reels[reel]->ReelIndex(), place, length)) window[reel][row] = mysterySymbolName;
    }
  }
  return window;
}

// Uncovering them

void MysteryKingStacksController::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  // Symbols may finish inside the loop. Two that do so take the count from 1 to 2, 1, 2, 1, and
  // only the call after the loop brings it to 0. With nothing covered that call ends the step at
  // once.
  symbolsRevealing = 1;  // until all have begun
  for (const auto& reel : reels) {
    for (const auto& symbol : SymbolsOn(*reel)) {
      if (!symbol->ValueHidden()) continue;
      ++symbolsRevealing;
      symbol->RevealValue({this, &MysteryKingStacksController::OnMysterySymbolRevealed});
    }
  }
  OnMysterySymbolRevealed();
}

void MysteryKingStacksController::OnMysterySymbolRevealed() {
  // After an interrupt the count is 0, so a late callback makes it -1 and doesn't end the step
  // again.
  if (--symbolsRevealing == 0) InterruptReset(true);
}

void MysteryKingStacksController::InterruptReset(bool callDelayFinished) {
  symbolsRevealing = 0;
  for (const auto& reel : reels) {
    // Also symbols still being uncovered are snapped; as that calls nobody back, this doesn't run
    // into itself.
    for (const auto& symbol : SymbolsOn(*reel)) symbol->SnapReveal();
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
