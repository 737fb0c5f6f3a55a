/*
 * Limits the symbol count for win animations, plays baskets through a sprite player below their
 * symbol, cycles through the wins of the free games, and tests a number from received data.
 * DelayedPlayBonusSymbolAnimations asks the win cycle controller to start the baskets and waits
 * for the seconds it returns. The controller passes the locations of the bonus win to the symbol
 * animation controller, which prepares each cell and plays it. Those sprite players stay switched
 * on until the animation controller is itself performed as a step.
 */
#include "WaysWins.h"

namespace Games::SorelLinne {

static const Registered<SorelLinneSymbolAnimationController> registeredSorelLinneSymbolAnimationController;
static const Registered<SorelLinneFreeGamesSymbolAnimationController>
    registeredSorelLinneFreeGamesSymbolAnimationController;
static const Registered<SorelLinneFreeGamesWinCycleController> registeredSorelLinneFreeGamesWinCycleController;
static const Registered<DelayedPlayBonusSymbolAnimations> registeredDelayedPlayBonusSymbolAnimations;
static const Registered<BonusSpriteSequencePlayer> registeredBonusSpriteSequencePlayer;
static const Registered<WinThresholdCondition> registeredWinThresholdCondition;

static constexpr int mostSymbols = 5;
static const std::string bonusSymbol = "BN";

// The limit must be the same here and in UpdateCurrentAnimation, or the time waited would belong
// to another animation than the one played. A win of seven symbols is looked up as five in both.
float SorelLinneSymbolAnimationController::GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                                                      const std::string& winName) const {
  return LegacySymbolAnimationController::GetSymbolAnimationDuration(symbolName, std::min(symbolCount, mostSymbols),
                                                                     winName);
}

void SorelLinneSymbolAnimationController::UpdateCurrentAnimation(Cell& cell, int symbolCount,
                                                                 const std::string& winName, bool playIntros) {
  LegacySymbolAnimationController::UpdateCurrentAnimation(cell, std::min(symbolCount, mostSymbols), winName,
                                                          playIntros);
}

// Baskets

void SorelLinneFreeGamesSymbolAnimationController::AnimateBonusSymbols(
    const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) {
  for (const SymbolLocation& location : symbolsToAnimate) {
    Cell* const cell = CellAt(location);
    // The count is that of all locations passed in, including those that turn out to have no cell
    // or no basket. It is not limited to five on this path.
    const bool plays = cell && UpdateBonusAnimation(*cell, static_cast<int>(symbolsToAnimate.size()), winName);
    if (plays) PlaySymbolAnimation_Implementation(*cell);
  }
}

bool SorelLinneFreeGamesSymbolAnimationController::UpdateBonusAnimation(Cell& cell, int symbolCount,
                                                                        const std::string& winName) {
  if (cell.symbol->symbolName != bonusSymbol) return false;
  const Ref<SpriteSequencePlayer> player = cell.symbol->Owner().GetBelow<SpriteSequencePlayer>(true);
  if (!player) return false;
  // The cell now points at the player below the symbol. PerformDelayAction later recognises it by
  // its owner, which is not the symbol's own object.
  cell.sprites = player;
  player->Owner().SetActive(true);
  // The first fitting entry is taken, so narrow entries have to stand before general ones. An
  // empty symbolName, a count of -1 and an empty winName each fit everything.
  const auto entry =
      std::find_if(symbolAnimationEntries.begin(), symbolAnimationEntries.end(), [&](const SymbolAnimationEntry& each) {
        return (each.symbolName.empty() || each.symbolName == bonusSymbol) &&
               (each.symbolCount == -1 || each.symbolCount == symbolCount) &&
               winName.find(each.winName) != std::string::npos;
      });
  const bool found = entry != symbolAnimationEntries.end();
  // Without a fitting entry the defaults are played, and the result is still true.
  cell.sequence = found ? entry->winAnimationSequence : defaultSpriteSequence;
  cell.resetSequence = found ? entry->resetSprite : defaultSpriteReset;
  // Keeps a loop from an earlier animation of this cell from following the basket's sequence.
  cell.loopSequence = nullptr;
  return true;
}

void SorelLinneFreeGamesSymbolAnimationController::ResetAnimation(Cell& cell) {
  if (cell.symbol->symbolName == bonusSymbol) {
    // For a basket the animation is only stopped, and its object stays switched on. Switching it
    // off is left to PerformDelayAction.
    StopSymbolAnimation_Implementation(cell);
  } else {
    SorelLinneSymbolAnimationController::ResetAnimation(cell);
  }
}

void SorelLinneFreeGamesSymbolAnimationController::PerformDelayAction(const DelayCallback& delayFinished) {
  for (auto& reel : cells) {
    for (Cell& cell : reel) {
      const bool isBasket = cell.symbol && cell.symbol->symbolName == bonusSymbol;
      // The owners are compared because a cell's sprites may also sit on the symbol itself, and
      // switching that object off would make the whole symbol disappear.
      if (isBasket && cell.sprites && &cell.sprites->Owner() != &cell.symbol->Owner()) {
        cell.sprites->Owner().SetActive(false);
      }
    }
  }
  // Called within the same call, so this step takes no time in its sequence.
  delayFinished(*this);
}

// The win cycle

void SorelLinneFreeGamesWinCycleController::Describe(Fields& fields) {
  WinCycleController::Describe(fields);
  fields(NAMED(waysSymbolAnimationController));
}

float SorelLinneFreeGamesWinCycleController::PlayBonusAnimations() {
  // UpdateBonusWin has to come first: bonusWin is read below only after it has reported one.
  if (!waysSymbolAnimationController || !UpdateBonusWin()) return 0;
  waysSymbolAnimationController->AnimateBonusSymbols(bonusWin->symbolLocations, bonusWin->name);
  // The time asked for is that of three baskets, however many are moving.
  return symbolAnimationController ? symbolAnimationController->GetSymbolAnimationDuration(bonusSymbol, 3, "") : 0;
}

void SorelLinneFreeGamesWinCycleController::ShowAllWinningPaylines() {
  if (!paylineContainer) return;
  for (const PatternCycleItem& win : cyclingWinPatterns) {
    paylineContainer->ShowWinBoxes(win.paylineIndex, win.symbolLocations, win.scatterPay);
  }
}

Routine SorelLinneFreeGamesWinCycleController::CycleWins() {
  // Without wins the end is reported at once, so that whoever waits for the cycle is not held up.
  if (cyclingWinPatterns.empty()) {
    winsCycling = false;
    InvokeWinCycleFinished();
    co_return;
  }
  winsCycling = true;
  const bool areSeveral = cyclingWinPatterns.size() > 1;
  winToggleCount = areSeveral ? 2 : 0;
  // A display time of 0 skips the joint showing together with the pause after it, and the cycle
  // begins directly. With several wins, 2 seconds and a delay of 0.5, the first single win comes
  // after 2.5 seconds.
  if (areSeveral && allPaylinesDisplayTime > 0) {
    ShowAllWinningPaylines();
    co_await Seconds(allPaylinesDisplayTime);
    if (paylineContainer) paylineContainer->HideAllWinBoxes();
    co_await Seconds(delayBetweenWins);
  }
  if (areSeveral && paylineContainer) paylineContainer->HideAllWinBoxes();
  co_await CycleAllWins();
}

void DelayedPlayBonusSymbolAnimations::Perform() {
  const float duration = winCycleController ? winCycleController->PlayBonusAnimations() : 0;
  // No baskets, no controller and an animation without length all arrive here as 0, and the step
  // ends without starting a routine.
  if (duration == 0) return Finish();
  StartRoutine(WaitToCallDelayedFinished(duration));
}

Routine DelayedPlayBonusSymbolAnimations::WaitToCallDelayedFinished(float duration) {
  co_await Seconds(duration);
  Finish();
}

void DelayedPlayBonusSymbolAnimations::Rest() {
  // The wait is ended before the animations, so that it cannot call Finish after the step has been
  // put to rest.
  StopRoutines();
  if (symbolAnimationController) symbolAnimationController->StopAnimations(false);
}

// Pictures and numbers

void BonusSpriteSequencePlayer::Describe(Fields& fields) {
  SpriteSequencePlayer::Describe(fields);
  fields(NAMED(disableResetSprite));
}

void BonusSpriteSequencePlayer::OnDisabled() {
  // The picture is set only if resetting on disable is switched on and both picture and renderer
  // exist; otherwise the last sprite stays. The base's OnDisabled is not called.
  if (resetSequenceOnDisable && disableResetSprite && SpriteRenderer()) SpriteRenderer()->sprite = disableResetSprite;
}

void WinThresholdCondition::OnCreated() {
  if (dataForwarder) dataForwarder->onDataReceived.Add(this, &WinThresholdCondition::DataForwarder_onDataReceived);
}

void WinThresholdCondition::DataForwarder_onDataReceived(const ForwarderData& data) {
  const int received = data.FetchData<int>(pathName).value_or(0);
  // Both inequalities are strict: with a value of 10, a received 10 passes only as Equals. A
  // missing number counts as 0 and so passes LessThan for any positive value.
  SetPasses(condition == Condition::GreaterThan ? received > value
            : condition == Condition::LessThan  ? received < value
                                                : received == value);
}

}  // namespace Games::SorelLinne
