/*
 * Shows the wins of a spin one after another, the best paid first, and again until it is stopped
 * or the wins are cleared. Forwarded wins are gathered in cyclingWinPatterns and sorted;
 * StartWinCycle or PerformDelayAction then starts the routine CycleWins. That shows all wins in
 * turn, or only the one in bonusWin when a feature is about to begin. For each win lights, symbols
 * and a line of text are set off together. The end of the first pass is reported and lets go who
 * waits, while the showing may go on.
 */
#include "WinCycleController.h"

#include <fmt/format.h>

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<WinCycleController> registeredWinCycleController;

void WinCycleController::Describe(Fields& fields) {
  fields(NAMED(paylineContainer, winsForwarder, gameRulesController, featureNameDataForwarder, transitionController));
  fields(NAMED(winToggleCount, winDisplayTime, overrideWinDisplayTime, delayBetweenWins, allPaylinesDisplayTime,
               loopSymbolAnimations, showPaylineAndBoxesForBonusComplete));
  fields(NAMED(bonusWinNames, overrideBonusWinDisplayTime, showPaylineAndBoxesForBonusInit,
               onlyPlayBonusMoviesOnInitiation, loopBonusInitiatedSymbolAnimations, bonusInitiationWinNamePostfix,
               playInitiationThenLoop));
  fields("symbolAnimationControllerComponent", symbolAnimationController);
  fields("bonusInitiationCycleConditionComponent", playBonusInitiationConditional);
}

void WinCycleController::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinCycleController::WinsForwarder_ForwardWins);
  if (gameRulesController) gameRulesController->Opened.Add(this, &WinCycleController::GameRulesController_Opened);
}

// Who asks while the wins are shown already doesn't wait for them.
void WinCycleController::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  if (cyclingWinPatterns.empty() || !StartWinCycle()) InterruptReset(true);
}

void WinCycleController::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

bool WinCycleController::StartWinCycle() {
  // winsCycling is true during the first pass only, so a start during later passes is accepted and
  // begins anew. The result is also true when there are no wins; CycleWins then just reports the
  // end.
  if (!Running() || winsCycling) return false;
  StopRoutines();  // those of the last spin may still be shown
  StartRoutine(CycleWins());
  return true;
}

void WinCycleController::StopWinCycle() {
  // Lights and symbols stay as they are, and callers waiting in DelayFinished aren't called.
  StopRoutines();
  winsCycling = false;
}

void WinCycleController::ClearWins() {
  // The loops of the cycle ask for these two, so a running one ends by itself at its next check.
  cyclingWinPatterns.clear();
  bonusWin.reset();
}

// The wins

void WinCycleController::WinsForwarder_ForwardWins(const WinList& wins) {
  for (const auto& win : wins) {
    if (win->WinType == WinType::OverlayWin) continue;
    AddWinToWinCycle(
        {.paylineIndex = win->WinIndex,
         .symbolLocations = win->SymbolLocations,
         .pay = win->AwardValue,
         .multiplier = win->PayMultiplier,
         .animationDuration = DisplayTime(*win),
         .name = win->WinName,
         .scatterPay = win->WinType == WinType::ScatterWin || win->WinType == WinType::BonusTriggerScatterWin,
         .waysPay = win->WinType == WinType::WaysWin});
  }
  SortWins();
}

void WinCycleController::SortWins() {
  // Pays of 5, 20 and 5 become 20, 5 and 5, and the two equal ones keep the order they came in.
  std::stable_sort(cyclingWinPatterns.begin(), cyclingWinPatterns.end(),
                   [](const PatternCycleItem& a, const PatternCycleItem& b) { return a.pay > b.pay; });
}

float WinCycleController::DisplayTime(const IWinData& win) const {
  const bool isBonus = std::find(bonusWinNames.begin(), bonusWinNames.end(), win.WinName) != bonusWinNames.end();
  const bool asLongAsItMoves = overrideWinDisplayTime || (isBonus && overrideBonusWinDisplayTime);
  if (win.WinName.empty() || !symbolAnimationController || !asLongAsItMoves) return winDisplayTime;
  const float duration = symbolAnimationController->GetSymbolAnimationDuration(
      win.WinName, static_cast<int>(win.SymbolLocations.size()), win.WinName);
  // With a winDisplayTime of 2 a duration of 3.5 gives 3.5, while -1, for no animation found,
  // gives 2.
  return duration > 0 ? duration : winDisplayTime;
}

// What triggers a feature

bool WinCycleController::BonusInitiated() {
  bonusWin.reset();
  // The condition replaces the look at locations and transitions altogether. Either way
  // UpdateBonusWin comes last, so bonusWin is set only when the rest holds.
  if (playBonusInitiationConditional) return playBonusInitiationConditional->Passes() && UpdateBonusWin();
  if (!featureNameDataForwarder || !transitionController) return false;
  const std::string current = featureNameDataForwarder->CurrentLocation();
  const std::string next = featureNameDataForwarder->NextLocation();
  const bool isLeaving = transitionController->TransitionPending() || transitionController->TransitionInProgress();
  return !current.empty() && !next.empty() && current != next && isLeaving && UpdateBonusWin();
}

bool WinCycleController::UpdateBonusWin() {
  bonusWin = FetchBonusWin();
  return bonusWin.has_value();
}

auto WinCycleController::FetchBonusWin() const -> std::optional<PatternCycleItem> {
  // The list is sorted by pay, so the best paid bonus win is found first.
  for (const PatternCycleItem& win : cyclingWinPatterns) {
    if (IsBonusWin(win)) return win;
  }
  return {};
}

bool WinCycleController::IsBonusWin(const PatternCycleItem& win) const {
  return std::find(bonusWinNames.begin(), bonusWinNames.end(), win.name) != bonusWinNames.end();
}

// What is seen of a win

void WinCycleController::ShowLights(const PatternCycleItem& win, bool asPayline) {
  if (!paylineContainer) return;
  if (asPayline) {
    paylineContainer->ShowPayline(win.paylineIndex, win.symbolLocations);
  } else {
    paylineContainer->ShowWinBoxes(win.paylineIndex, win.symbolLocations, win.scatterPay);
  }
}

// Needs the same asPayline as ShowLights had for this win, or the other kind of light is put out
// and this one stays.
void WinCycleController::HideLights(const PatternCycleItem& win, bool asPayline) {
  if (!paylineContainer) return;
  if (asPayline) {
    paylineContainer->HidePayline(win.paylineIndex);
  } else {
    paylineContainer->HideWinBoxes(win.symbolLocations);
  }
}

void WinCycleController::AnimateSymbols(const PatternCycleItem& win, const std::string& name) {
  if (symbolAnimationController) symbolAnimationController->AnimateSymbols(win.symbolLocations, name);
}

void WinCycleController::StopAnimations() {
  if (symbolAnimationController) symbolAnimationController->StopAnimations(false);
}

void WinCycleController::ShowAllWinningPaylines() {
  if (!paylineContainer) return;
  for (const PatternCycleItem& win : cyclingWinPatterns) paylineContainer->ShowPayline(win.paylineIndex, {});
}

// The best win moves last, so that symbols it shares with others move for it.
void WinCycleController::StartAllAnimations(bool start) {
  if (!start) return StopAnimations();
  for (auto win = cyclingWinPatterns.rbegin(); win != cyclingWinPatterns.rend(); ++win) {
    if (!onlyPlayBonusMoviesOnInitiation || !IsBonusWin(*win)) AnimateSymbols(*win, win->name);
  }
}

void WinCycleController::HandleWinDisplayEvent(const PatternCycleItem& win) {
  if (!WinDisplayed || win.paylineIndex == -1 || !paylineContainer) return;
  const Color color = paylineContainer->GetPaylineColor(win.paylineIndex);
  // Turns a colour part from 0 to 1 into a byte: 0.5 gives 127.5, rounded to 128, which is written
  // as 80 in hex.
  const auto part = [](float value) { return static_cast<int>(std::lround(value * 255)); };
  std::string text = fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>LINE {}", part(color.r), part(color.g),
                                 part(color.b), part(color.a), win.paylineIndex + 1);
  if (win.pay >= 0) text += fmt::format(" PAYS {}", win.pay);
  if (win.multiplier >= 2) text += fmt::format(" X {}", win.multiplier);
  WinDisplayed(text + "</color>", WIN_DISPLAY_ALIGN_LEFT);
}

// The course of it

void WinCycleController::FinishFirstPass() {
  // Comes before the event, so that a listener can already start the cycle again; StartWinCycle
  // would refuse otherwise.
  winsCycling = false;
  InvokeWinCycleFinished();
  InterruptReset(true);
}

Routine WinCycleController::CycleWins() {
  if (cyclingWinPatterns.empty()) {
    winsCycling = false;
    InvokeWinCycleFinished();
    co_return;
  }
  winsCycling = true;
  if (allPaylinesDisplayTime > 0) {
    ShowAllWinningPaylines();
    co_await Seconds(allPaylinesDisplayTime);
  }
  if (paylineContainer) paylineContainer->HideAllPaylines(true);
  // Asked only after all lines have had their time, so a transition that has begun meanwhile
  // counts.
  if (BonusInitiated()) {
    co_await CycleBonusInitiation(true);
  } else {
    co_await CycleAllWins();
  }
}

bool WinCycleController::HasPayline(const PatternCycleItem& win) const {
  if (win.scatterPay) return false;
  // Scatter wins have been ruled out above. A bonus win goes by the two switches, even if it pays
  // by ways; other ways wins get boxes.
  return IsBonusWin(win) ? showPaylineAndBoxesForBonusInit || showPaylineAndBoxesForBonusComplete : !win.waysPay;
}

Routine WinCycleController::CycleAllWins() {
  if (loopSymbolAnimations) StartAllAnimations(true);
  // Also a pass whose wins have been cleared by now ends the step.
  for (bool isFirstPass = true; isFirstPass || !cyclingWinPatterns.empty(); isFirstPass = false) {
    for (size_t i = 0; i < cyclingWinPatterns.size(); ++i) {
      // A copy, with the size asked anew each time, because the wins can be cleared during the
      // waits below.
      const PatternCycleItem win = cyclingWinPatterns[i];
      const bool isBonus = IsBonusWin(win);
      const bool asPayline = HasPayline(win);
      // winToggleCount counts the repeats: 2 gives three showings, 0 gives one.
      for (int showing = 0; showing <= winToggleCount; ++showing) {
        ShowLights(win, asPayline);
        if (!loopSymbolAnimations && !(onlyPlayBonusMoviesOnInitiation && isBonus)) AnimateSymbols(win, win.name);
        HandleWinDisplayEvent(win);
        co_await Seconds(win.animationDuration);
        // A single win without a pause stays lit and moving, since it would be shown again right
        // away.
        if (cyclingWinPatterns.size() != 1 || delayBetweenWins > 0) {
          HideLights(win, asPayline);
          if (!loopSymbolAnimations) StopAnimations();
        }
        if (delayBetweenWins > 0) co_await Seconds(delayBetweenWins);
      }
      InvokeSingleIterationComplete();
      if (WaitsBetweenWins() || i + 1 >= cyclingWinPatterns.size()) co_await NextFrame();
    }
    if (isFirstPass) {
      FinishFirstPass();
      co_await NextFrame();  // who has heard of it may have ended the cycle
    }
  }
}

Routine WinCycleController::CycleBonusInitiation(bool fireEventsOneIteration) {
  co_await PlayBonusInitiation(true);
  // With a loop the end of the first pass is reported from there, and otherwise from here, so that
  // it isn't sent twice.
  if (playInitiationThenLoop && bonusWin) {
    co_await PlayBonusInitiation(false);
  } else if (fireEventsOneIteration) {
    FinishFirstPass();
  }
}

Routine WinCycleController::PlayBonusInitiation(bool playIntroOnce) {
  for (bool isFirst = true; bonusWin; isFirst = false) {
    // A copy, since ClearWins may empty bonusWin during the wait.
    const PatternCycleItem win = *bonusWin;
    if (showPaylineAndBoxesForBonusInit) ShowLights(win, !win.scatterPay);
    // A win "Bonus" with the postfix "Intro" asks for "BonusIntro". In the table of
    // LegacySymbolAnimationController an entry for "Bonus" fits that too, because a part is
    // enough, so the entry for the intro has to stand before it.
    AnimateSymbols(win, playIntroOnce ? win.name + bonusInitiationWinNamePostfix : win.name);
    HandleWinDisplayEvent(win);
    co_await Seconds(win.animationDuration);
    if (showPaylineAndBoxesForBonusInit) HideLights(win, !win.scatterPay);
    if (!loopBonusInitiatedSymbolAnimations) StopAnimations();
    InvokeSingleIterationComplete();
    if (delayBetweenWins > 0) co_await Seconds(delayBetweenWins);
    if (playIntroOnce) co_return;
    if (isFirst) {
      FinishFirstPass();
      co_await NextFrame();
    }
  }
}

}  // namespace Games::Shared
