/*
 * Shows the multiplier of each line on its holder, lights it when a win uses it, and keeps two
 * conditions in step with what was hit. Data handlers store the values, Display lights a known one
 * at once or reveals a mystery after a wait, and Stop or Cleanup puts labels, clips and conditions
 * back. Two smaller helpers tell when the free games are over and shorten a number on a meter.
 */
#include "Multipliers.h"

#include <charconv>

#include "games/core/data/ShortCoins.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::DovCrestle_5R {

static const Registered<DovoCrestleMultiplierController> registeredDovoCrestleMultiplierController;
static const Registered<DVCFreeGamesPowerHitScene> registeredDVCFreeGamesPowerHitScene;
static const Registered<DelayedAbbreviateSummaryValue> registeredDelayedAbbreviateSummaryValue;

void DovoCrestleMultiplierController::Describe(Fields& fields) {
  fields(NAMED(mysteryMultiplierHit, anyMultiplierHit, mysteryMultiplierForwarder, multipliersForwarder, multipliers,
               SymbolAnimationController, dimMultiplierClip, litMultiplierClip));
}

void DovoCrestleMultiplierController::OnCreated() {
  if (multipliersForwarder) {
    multipliersForwarder->onDataReceived.Add(this, &DovoCrestleMultiplierController::OnMultipliersDataReceived);
  }
  if (mysteryMultiplierForwarder) {
    mysteryMultiplierForwarder->onDataReceived.Add(this,
                                                   &DovoCrestleMultiplierController::OnMysteryMultiplierDataReceived);
  }
}

void DovoCrestleMultiplierController::OnMultipliersDataReceived(const ForwarderData& data) {
  // A reply without the list keeps the previous multipliers; the labels are written again either
  // way.
  if (const auto received = data.FetchData<std::vector<std::int32_t>>("Multipliers")) currentMultipliers = *received;
  if (!currentMultipliers.empty() && anyMultiplierHit) anyMultiplierHit->SetPasses(true);
  ResetMultipliers();
}

void DovoCrestleMultiplierController::OnMysteryMultiplierDataReceived(const ForwarderData& data) {
  // Only stored here: the number stays hidden behind the question mark until RevealMystery writes
  // it.
  currentMysteryMultiplier = data.FetchData<std::int32_t>("MysteryMultiplier").value_or(currentMysteryMultiplier);
}

static void Play(const DovoCrestleMultiplierHolder& holder, const Ref<Clip>& clip) {
  if (!holder.multiplierAnimation || !clip) return;
  holder.multiplierAnimation->Stop();
  holder.multiplierAnimation->Rewind(clip->name);
  // Stop and Rewind come first so that a clip already under way starts from its beginning.
  if (!holder.multiplierAnimation->Play(clip->name))
    holder.multiplierAnimation->Pose(clip->name);  // nobody sees it yet
}

void DovoCrestleMultiplierController::Display(const Counted<IWinData>& win,
                                              const WinCyclePresentationCallback& presentationCompleteCallBack) {
  const size_t position = static_cast<size_t>(std::max(win->WinIndex, 0));
  const bool isScatter = win->WinType == WinType::ScatterWin || win->WinType == WinType::BonusTriggerScatterWin;
  // Needs both a value and a holder at the position: with values 2, 0, 5 and three holders, index
  // 2 lights up at once, index 1 is a mystery and index 3 lights nothing. Scatter wins are left
  // out whatever their index.
  const bool hasPosition = !isScatter && position < std::min(currentMultipliers.size(), multipliers.size());
  if (win->PayMultiplier > 1 && hasPosition) {
    if (SymbolAnimationController) SymbolAnimationController->Display(win, presentationCompleteCallBack);
    if (anyMultiplierHit) anyMultiplierHit->SetPasses(true);
    if (currentMultipliers[position] < 1) {
      if (mysteryMultiplierHit) mysteryMultiplierHit->SetPasses(true);
      StartRoutine(RevealMystery(win, presentationCompleteCallBack));
      // Leaves without reporting, because RevealMystery calls the callback after the reveal.
      return;
    }
    Play(multipliers[position], litMultiplierClip);
  }
  presentationCompleteCallBack(*this, win);
}

// Win and callback are taken by value, since the routine outlives the call to Display that started
// it.
Routine DovoCrestleMultiplierController::RevealMystery(Counted<IWinData> win, WinCyclePresentationCallback complete) {
  co_await Seconds(MYSTERY_REVEAL_TIME);
  const auto& holder = multipliers[static_cast<size_t>(win->WinIndex)];
  // Read after the wait, so a mystery value that arrives in the meantime is the one shown. Only
  // the lit label changes; the dim one keeps its question mark.
  if (holder.litText) holder.litText->text = std::to_string(currentMysteryMultiplier) + "x";
  Play(holder, litMultiplierClip);
  complete(*this, win);
}

void DovoCrestleMultiplierController::HitNothing() const {
  if (mysteryMultiplierHit) mysteryMultiplierHit->SetPasses(false);
  if (anyMultiplierHit) anyMultiplierHit->SetPasses(false);
}

void DovoCrestleMultiplierController::Stop(const Counted<IWinData>& win) {
  if (SymbolAnimationController) SymbolAnimationController->Stop(win);
  // Must precede Cleanup, or a pending reveal could light a holder that has just been reset. A
  // reveal cut off here no longer calls its callback.
  StopRoutines();
  Cleanup();
}

void DovoCrestleMultiplierController::Cleanup() {
  HitNothing();
  ResetMultipliers();
}

std::string DovoCrestleMultiplierController::TextOf(size_t position) const {
  // A holder without a value reads "1x", a value of 3 reads "3x" and 0 reads "?".
  const int times = position < currentMultipliers.size() ? currentMultipliers[position] : 1;
  return times < 1 ? "?" : std::to_string(times) + "x";
}

void DovoCrestleMultiplierController::ResetMultipliers() const {
  for (size_t i = 0; i < multipliers.size(); ++i) {
    // The lit label is rewritten too, which turns a revealed mystery back into "?".
    for (const auto& label : {multipliers[i].dimText, multipliers[i].litText}) {
      if (label) label->text = TextOf(i);
    }
    Play(multipliers[i], dimMultiplierClip);
  }
}

bool DVCFreeGamesPowerHitScene::NoFreeGamesRemaining() const {
  const auto locations = GameLocationManager::Instance();
  // Both ends are checked, so only the step out of the free games counts, not a base spin that
  // follows another. Without location data the answer is false.
  return locations && locations->Data() && locations->Data()->NextLocation == "Base" &&
         locations->Data()->CurrentLocation == "FreeGames";
}

void DelayedAbbreviateSummaryValue::Perform() {
  std::string digits = meter->text;
  std::erase(digits, ',');
  std::int64_t value = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
  // The whole text has to be a number once the commas are gone. An empty text, one with other
  // characters such as "12.50", or a number too big for 64 bits counts as 0.
  if (error != std::errc() || end != digits.data() + digits.size()) value = 0;
  meter->text = ShortCoins(value);
  Finish();
}

}  // namespace Games::DovCrestle_5R
