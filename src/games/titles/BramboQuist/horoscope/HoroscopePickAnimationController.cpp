/*
 * Turns a ring of signs round by round and counts the coins for the places where the player's sign
 * comes up. Signs and wins are stored per round first; then come the spin, the stop and the
 * rollup, each as a routine or as a snap that jumps to its result. currentTotalWin is the sum
 * counted so far, and CountOn passes it to the cabinet and holds back the rest from the balance.
 * It must therefore be raised before each CountOn. presentingSymbol walks through the wins of a
 * round when places are counted whole.
 */
#include "HoroscopePickAnimationController.h"

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::BramboQuist {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<HoroscopePickAnimationController> registeredHoroscopePickAnimationController;

void HoroscopePickAnimationController::Describe(Fields& fields) {
  fields(NAMED(PickButtonAnimationSymbols, AllAnimationSymbols, symbolSigns, PickButtonValues, SymbolRollupValues,
               BonusSpins, BonusSpinsCenterMessage, yourLuckySigns, summarySigns, messagingSigns, centerMessagingSigns,
               centerSignMessage, logo, lookForMessage, centerMessageAnimator, rollupSound, rollupTerm, SummaryValue1,
               SummaryValue2, wonBefore));
}

// The two lists share the round as their index, so they are emptied together.
void HoroscopePickAnimationController::ClearRoundData() {
  ZodiacSignRounds.clear();
  ZodiacSignRoundWins.clear();
}

std::vector<int> HoroscopePickAnimationController::LuckyPlaces(int round) const {
  const std::vector<int> signs = At(ZodiacSignRounds, round);
  std::vector<int> places;
  for (int place = 0; place < std::min(PlaceCount(), static_cast<int>(signs.size())); ++place) {
    // If the signs are 4, 7, 4, 1 and the player has 4, the places are 0 and 2.
    if (signs[static_cast<size_t>(place)] == playerSelectedIndex) places.push_back(place);
  }
  return places;
}

std::int64_t HoroscopePickAnimationController::WinAt(int round, int symbol) const {
  const std::vector<int> places = LuckyPlaces(round);
  const auto found = std::ranges::find(places, symbol);
  // Wins are stored only for lucky places, so the position among these is the index, not the place
  // itself. With places 0 and 2 and wins 50 and 120, place 2 is at position 1 and wins 120. A
  // place that is not lucky wins 0.
  return found == places.end() ? 0 : At(At(ZodiacSignRoundWins, round), static_cast<int>(found - places.begin()));
}

// The ring

void HoroscopePickAnimationController::HideSigns(int place) const {
  for (const Ref<SceneObject>& sign : At(symbolSigns, place).symbolSigns) Switch(sign, false);
}

void HoroscopePickAnimationController::Clear(int place) const {
  HideSigns(place);
  if (const auto label = At(SymbolRollupValues, place)) label->Owner().SetActive(false);
}

void HoroscopePickAnimationController::ShowSign(int round, int place) const {
  const std::vector<int> signs = At(ZodiacSignRounds, round);
  if (place >= static_cast<int>(signs.size())) return;
  const int sign = signs[static_cast<size_t>(place)];
  const auto symbol = At(AllAnimationSymbols, place);
  // The spin clip has to end before the place is posed with its result.
  if (symbol) symbol->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(symbol,
                                                     sign == playerSelectedIndex ? RevealSelected : RevealUnselected);
  Switch(At(At(symbolSigns, place).symbolSigns, sign), true);
}

Routine HoroscopePickAnimationController::SpinSymbols() {
  for (int place = 0; place < PlaceCount(); ++place) {
    Clear(place);
    // The ninth place also takes away the centre message, just before its own spin starts.
    if (place == 8) {
      if (centerMessageAnimator) centerMessageAnimator->Stop();
      Switch(centerSignMessage, false);
    }
    if (const auto symbol = At(AllAnimationSymbols, place)) symbol->Play(SpinName);
    // Places start a tenth of a second apart, so the turn runs around the ring.
    co_await Seconds(0.1f);
  }
}

void HoroscopePickAnimationController::Stop(bool snap, int round) {
  if (snap) return SnapStopSpin(round);
  StartRoutine(StopSymbols(round));
}

Routine HoroscopePickAnimationController::StopSymbols(int round) {
  for (int place = 0; place < PlaceCount(); ++place) {
    ShowSign(round, place);
    co_await Seconds(0.1f);
  }
}

void HoroscopePickAnimationController::SnapStopSpin(int round) {
  // ShowSign only switches a sign on and hides no other, so every place is cleared first.
  for (int place = 0; place < PlaceCount(); ++place) Clear(place);
  ResetAllSymbols();
  // A round just past the end shows the last one: with 3 rounds, round 3 shows round 2.
  const int shown = round < RoundCount() ? round : round - 1;
  for (int place = 0; place < PlaceCount(); ++place) ShowSign(shown, place);
}

void HoroscopePickAnimationController::ResetAllSymbols() const {
  for (const Ref<ClipPlayer>& symbol : AllAnimationSymbols) {
    if (symbol) symbol->Stop();
    AnimationExtensions::SampleAnimationWithoutPlaying(symbol, Reset, 0);
  }
}

void HoroscopePickAnimationController::PlayAllIntroFlashing() const {
  for (const Ref<ClipPlayer>& symbol : PickButtonAnimationSymbols) {
    if (symbol) symbol->Play(FlashPrompt);
  }
}

// The coins

void HoroscopePickAnimationController::ShowAsWinner(int place) const {
  if (const auto label = At(SymbolRollupValues, place)) label->Owner().SetActive(true);
  const auto symbol = At(AllAnimationSymbols, place);
  if (symbol) symbol->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(symbol, RevealSelectedRollup);
}

void HoroscopePickAnimationController::RollMeter(int place, std::int64_t from, std::int64_t to, float duration) const {
  const auto label = At(SymbolRollupValues, place);
  TextRollupMeter* const meter = label ? label->Get<TextRollupMeter>() : nullptr;
  if (!meter) return;
  // The start value goes in first, then the target; the meter counts from one to the other.
  meter->SetValue(from);
  meter->ChangeValue(to);
  meter->RollupToChangedValue(duration);
}

void HoroscopePickAnimationController::ShowValue(int place, std::int64_t value) const {
  const auto label = At(SymbolRollupValues, place);
  if (!label) return;
  if (auto* const meter = label->Get<TextRollupMeter>()) {
    meter->InterruptReset(false);
    meter->SetValue(value);
  }
  // Written to the label as well, so the final value also stands at a place without a meter.
  label->text = ShortCoins(value);
}

void HoroscopePickAnimationController::WithholdWhatIsToCome() const {
  std::int64_t all = 0;
  for (const auto& wins : ZodiacSignRoundWins) all = std::accumulate(wins.begin(), wins.end(), all);
  // Withholds the wins of all rounds less what is counted. With 50 and 120 in one round and 30 in
  // the next, 150 are held back once the first 50 have been counted.
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(all - currentTotalWin);
}

float HoroscopePickAnimationController::CountOn(std::int64_t won) {
  WithholdWhatIsToCome();
  // The coins from before the bonus, or 0 if there are none to read. With 100 before and 170
  // counted, the total is 270, while SpinWinnings is only the latest win.
  const std::int64_t before = wonBefore ? wonBefore->LastData().FetchData<std::int64_t>("Before").value_or(0) : 0;
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetIncrementScore(true);
  cabinet->SetSpinResult(
      {.TotalWinnings = static_cast<double>(before + currentTotalWin), .SpinWinnings = static_cast<double>(won)});
  // CountOn runs once per win, perhaps before the last rollup has ended; AddUnique keeps the
  // handler from being added twice. The handler removes itself when the rollup completes.
  cabinet->WinRollupCompleteEvent.AddUnique(this, &HoroscopePickAnimationController::OnRollupComplete);
  return cabinet->PlayWinRollupAnimation();
}

void HoroscopePickAnimationController::OnRollupComplete(bool) {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &HoroscopePickAnimationController::OnRollupComplete);
}

void HoroscopePickAnimationController::RollupSymbols(int round, std::vector<int> symbolOrder, bool slammed) {
  StartRoutine(RollupUnits(round, std::move(symbolOrder), slammed));
}

// The order is taken by value, because the routine goes on after its caller has returned.
Routine HoroscopePickAnimationController::RollupUnits(int round, std::vector<int> symbolOrder, bool slammed) {
  totalBet = ICabinetManager::Instance()->GetCurrentTotalWager();
  std::map<int, std::int64_t> values;
  for (size_t i = 0; i < symbolOrder.size(); ++i) {
    const int place = symbolOrder[i];
    const bool isLast = std::find(symbolOrder.begin() + i + 1, symbolOrder.end(), place) == symbolOrder.end();
    // Every turn but a place's last brings one bet, and the last brings the remainder. With a bet
    // of 50 and a win of 120, an order of 2, 2, 2 gives 50, 50 and 20. A place that stands there
    // once gets its win whole.
    const std::int64_t before = values[place], won = isLast ? WinAt(round, place) - before : totalBet;
    values[place] += won;
    currentTotalWin += won;
    ShowAsWinner(place);
    const float duration = CountOn(won);
    if (slammed) {
      ICabinetManager::Instance()->SlamRollup();
    } else {
      // The meter takes at most a second, so it is done when the wait below ends.
      RollMeter(place, before, values[place], std::min(duration, 1.0f));
      BeginSound(rollupSound);
      co_await Seconds(1);
    }
    EndSound(rollupSound);
    ShowValue(place, values[place]);
    // A slammed count skips every wait, so the whole order is counted in one go.
    if (slammed) continue;
    Sound(rollupTerm);
    co_await Seconds(0.5f);
  }
}

Routine HoroscopePickAnimationController::RollupWin(int round, int symbol, bool slammed) {
  // The amount comes from presentingSymbol and the place from symbol, so places must be presented
  // in the order of LuckyPlaces, beginning with presentingSymbol at 0.
  const std::int64_t won = At(At(ZodiacSignRoundWins, round), presentingSymbol);
  ShowAsWinner(symbol);
  currentTotalWin += won;
  const float duration = CountOn(won);
  if (slammed) {
    ICabinetManager::Instance()->SlamRollup();
  } else {
    RollMeter(symbol, 0, won, duration);
    co_await Seconds(1);
  }
  ShowValue(symbol, won);
  if (!slammed) co_await Seconds(0.5f);
  // Moves on only at the very end, so if SnapValues cuts this routine off it still finds the same
  // win.
  ++presentingSymbol;
}

void HoroscopePickAnimationController::SnapValues(int round, int symbol) {
  StopRoutines();
  ShowAsWinner(symbol);
  const std::vector<std::int64_t> wins = At(ZodiacSignRoundWins, round);
  const std::int64_t won = At(wins, presentingSymbol);
  ShowValue(symbol, won);
  // Summed anew, because the routine just stopped may or may not have added its win already. With
  // 170 from earlier rounds, wins of 50 and 120 and presentingSymbol at 1, the total is 340 either
  // way.
  currentTotalWin = WonBefore(round);
  for (int i = 0; i <= presentingSymbol; ++i) currentTotalWin += At(wins, i);
  CountOn(won);
  ICabinetManager::Instance()->SlamRollup();
  ++presentingSymbol;
}

std::int64_t HoroscopePickAnimationController::WonBefore(int round) const {
  std::int64_t won = 0;
  // The given round itself is not included, so round 0 gives 0.
  for (int earlier = 0; earlier < round; ++earlier) {
    for (const std::int64_t each : At(ZodiacSignRoundWins, earlier)) won += each;
  }
  return won;
}

void HoroscopePickAnimationController::SnapTotal(int round) {
  currentTotalWin = WonBefore(round);
  // The sum also goes out as the latest win, since all of it is counted in one step.
  CountOn(currentTotalWin);
  ICabinetManager::Instance()->SlamRollup();
}

void HoroscopePickAnimationController::ShowPickedSign(bool shown) const {
  for (const auto* const signs : {&yourLuckySigns, &summarySigns, &messagingSigns, &centerMessagingSigns}) {
    Switch(At(*signs, playerSelectedIndex), shown);
  }
  if (BonusSpins) BonusSpins->Owner().SetActive(shown);
}

void HoroscopePickAnimationController::Cleanup() {
  // Routines end first, or one still waiting could show a sign or a value again after the
  // clearing. The round data and the player's sign are kept; ClearRoundData empties the former.
  StopRoutines();
  for (int place = 0; place < PlaceCount(); ++place) Clear(place);
  currentTotalWin = 0;
  ResetAllSymbols();
  for (const Ref<ClipPlayer>& sign : PickButtonAnimationSymbols) {
    AnimationExtensions::SampleAnimationWithoutPlaying(sign, FlashPrompt, 0);  // the one that was picked has grown
  }
  if (BonusSpins) BonusSpins->Owner().SetActive(false);
  // Every sign is switched off, not just the picked one, so this works whatever
  // playerSelectedIndex holds.
  for (const auto* const signs : {&yourLuckySigns, &summarySigns, &messagingSigns, &centerMessagingSigns}) {
    for (const Ref<SceneObject>& sign : *signs) Switch(sign, false);
  }
}

}  // namespace Games::BramboQuist
