/*
 * Runs a bonus in which each pick is followed by a search among the buttons that are left.
 * ParseBonusData turns the server's rounds into roundsPicks, which the later steps read. A pick
 * goes through its animation, then Search, then OnPaparazziSearchComplete, which returns to idle
 * for another pick or, after the last one, leads to the outro. Timed steps wait in routines; a
 * slam can cut the search, the caught animation and the reveals short, and its handlers stop the
 * routines before moving on.
 */
#include "BQTPaparazziPickController.h"

#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTPaparazziPickController> registeredBQTPaparazziPickController;

void BQTPaparazziPickController::Describe(Fields& fields) {
  BQTTop5PickController::Describe(fields);
  fields(NAMED(buttonPressed, caughtCamera, MultiplierGreaterThan1X, FirstPickMadeCondition, baseCreditsText,
               creditsWonText, multiplierText, finalCreditsText, finalCreditsTextNoMult, waitBetweenPaparazziSearches,
               buttonIdleClip, buttonSelectGreenStarClip, buttonSelectPurpleStarLitClip, buttonSelectPurpleStarDimClip,
               buttonPaparazziSearchClip, buttonPaparazziCaughtClip, buttonDimClip, buttonResetClip));
}

// Null stands for a missing round or entry, or for a value of another type, as dynamic_cast on a
// pointer fails without throwing. Search relies on this when a round holds fewer values than there
// are buttons.
const BQTPaparazziPickValue* BQTPaparazziPickController::RoundValue(size_t round, size_t entry) const {
  if (round >= roundsPicks.size() || entry >= roundsPicks[round].size()) return nullptr;
  return dynamic_cast<const Value*>(&*roundsPicks[round][entry]);
}

void BQTPaparazziPickController::ParseBonusData(const INetworkData& node) {
  roundsPicks.clear();
  pickValues.clear();
  std::vector<INetworkData> rounds;
  if (const INetworkData all = Find(node, "Rounds")) rounds = all.ChildData();
  // Names are compared as numbers, so "10" comes after "2", which text order would reverse. The
  // index in roundsPicks has to agree with the number of picks made before that round.
  std::ranges::stable_sort(rounds, {}, [](const INetworkData& round) { return std::atoi(round.Name().c_str()); });
  std::int64_t multiplier = 1;
  for (const INetworkData& round : rounds) {
    auto& values = roundsPicks.emplace_back();
    const INetworkData picks = Find(round, "AvailablePicks", DataType::ObjectArray);
    for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
      // The presence of an integer PickValue marks coins, so a pick worth 0 coins is still no
      // multiplier.
      const bool isCoins = bool(Find(pick, "PickValue", DataType::Int));
      const std::int64_t times = isCoins ? 0 : LongAt(pick, "Multiplier");
      const INetworkData ends = Find(pick, "EndsBonus", DataType::Bool);
      // Just the first entry of a round multiplies the total, as it is the one the player gets;
      // the others are what was left. Factors of 0 or less are passed over, so they can't make the
      // divisor below 0.
      if (values.empty() && times > 0) multiplier *= times;
      pickValues.push_back(LongAt(pick, "PickValue"));
      values.push_back(MakeCounted<Value>(isCoins ? pickValues.back() : times, times > 0, ends && ends.GetBoolData()));
    }
  }
  if (!roundsPicks.empty()) availablePicks = roundsPicks.front();
  pickCount = static_cast<int>(roundsPicks.size());
  Write(multiplierText, std::to_string(multiplier) + "X");
  Tell(MultiplierGreaterThan1X, multiplier > 1);
  for (const Ref<Label>& text : {finalCreditsText, finalCreditsTextNoMult}) {
    Write(text, Format("{0:n0}", bonusTotalValue));
  }
  // A total of 6000 whose rounds begin with 2X and 3X gives a multiplier of 6, and 1000 is shown
  // as the base.
  Write(baseCreditsText, Format("{0:n0}", bonusTotalValue / multiplier));
}

void BQTPaparazziPickController::AssignPickValues() {
  assignedPicks.clear();
  if (roundsPicks.empty()) return;
  const auto& values = roundsPicks.front();
  size_t next = 0;
  const auto assign = [&](int pickIndex) {
    if (next < values.size()) assignedPicks[pickIndex] = values[next++];
  };
  for (const int picked : pickedIndices) assign(picked);
  // Until the final pick just the picked buttons receive a value; after it the rest are dealt out
  // in button order, as far as the values go.
  if (!FinalPickSelected()) return;
  for (const auto& button : pickButtons->AvailablePickButtons()) assign(button->PickIndex());
}

void BQTPaparazziPickController::Initialize() {
  BQTTop5PickController::Initialize();
  roundsPicks.clear();
}

void BQTPaparazziPickController::EnterIdle() {
  // Being idle already is no error: the exchange keeps the flow and the clips from starting again,
  // while enabling the buttons follows HasRequiredData on each call.
  if (!std::exchange(isIdle, true)) {
    idleFlow->PerformDelayAction({});
    for (const Ref<IPickButton>& button : pickButtons->AvailablePickButtons()) button->EnterIdle();
    PlayOnAvailable(buttonIdleClip);
  }
  EnablePickButtons(HasRequiredData());
}

// A pick

void BQTPaparazziPickController::OnPickSelected(IPickButton& button) {
  currentTotalWin = 0;
  Sound(buttonPressed);
  // This comes before the base call, while pickedIndices still holds the earlier picks alone: they
  // turn purple, and the new one gets the green star below.
  for (size_t i = 0; i < pickedIndices.size(); ++i) {
    PlayFromStart(ButtonAnimation(pickedIndices[i]), buttonSelectPurpleStarLitClip);
  }
  for (size_t i = 0; i <= pickedIndices.size(); ++i) currentTotalWin += At(pickValues, static_cast<int>(i));
  Write(creditsWonText, CoinsWon(currentTotalWin));
  Tell(FirstPickMadeCondition, true);
  BQTTop5PickController::OnPickSelected(button);
  const float length = PlayFromStart(ButtonAnimation(button.PickIndex()), buttonSelectGreenStarClip);
  StartRoutine(WaitAndCall(length, &BQTPaparazziPickController::OnPickAnimationComplete));
}

// Both functions passed in here soon call StopRoutines, so nothing that must still run may follow
// the call.
Routine BQTPaparazziPickController::WaitAndCall(float seconds, void (BQTPaparazziPickController::*next)()) {
  co_await Seconds(seconds);
  (this->*next)();
}

void BQTPaparazziPickController::OnPickAnimationComplete() {
  StopRoutines();
  RegisterSlamButton({this, &BQTPaparazziPickController::OnPararazziSearchSlammed});
  StartRoutine(Search());
}

// First they look anywhere, then where the server says.
Routine BQTPaparazziPickController::Search() {
  // The new pick is already counted, so the first pick searches round 0. With no pick at all the
  // unsigned subtraction would wrap to a huge index.
  const size_t round = pickedIndices.size() - 1;
  PlayOnAvailable(buttonResetClip);
  const IPickButtonContainer::Buttons available = pickButtons->AvailablePickButtons();
  // Shuffling works on a copy because the order of available is needed below to match buttons with
  // values.
  IPickButtonContainer::Buttons teasers = available;
  Random::Shared().Shuffle(teasers);
  if (teasers.size() > 2) teasers.resize(2);
  for (const auto& button : teasers) ShowClip(ButtonAnimation(button->PickIndex()), buttonPaparazziSearchClip, 0);
  if (!teasers.empty()) co_await Seconds(waitBetweenPaparazziSearches);
  for (const auto& button : teasers) PlayFromStart(ButtonAnimation(button->PickIndex()), buttonResetClip);

  std::vector<int> targets;
  // Entry 0 belongs to the button just picked, so entry i goes with available[i - 1]. With buttons
  // 1, 3 and 4 left, an entry 2 that ends the bonus sends the search to button 3. After the final
  // pick there are no targets.
  for (size_t i = 1; !FinalPickSelected() && i <= available.size(); ++i) {
    const Value* const value = RoundValue(round, i);
    if (value && value->EndsBonus) targets.push_back(available[i - 1]->PickIndex());
  }
  if (!targets.empty()) {
    for (const int target : targets) ShowClip(ButtonAnimation(target), buttonPaparazziSearchClip, 0);
    co_await Seconds(waitBetweenPaparazziSearches);
    float length = 0;
    // The last length serves for all targets, since they play the same clip.
    for (const int target : targets) length = PlayFromStart(ButtonAnimation(target), buttonPaparazziSearchClip);
    co_await Seconds(length);
    for (const int target : targets) PlayFromStart(ButtonAnimation(target), buttonResetClip);
  }
  OnPaparazziSearchComplete();
}

void BQTPaparazziPickController::OnPararazziSearchSlammed() {
  PlayOnAvailable(buttonResetClip);
  OnPaparazziSearchComplete();
}

// Both the end of Search and a slam arrive here, so running routines and the slam button are
// cleared before the next step is chosen.
void BQTPaparazziPickController::OnPaparazziSearchComplete() {
  StopRoutines();
  UnregisterSlamButton();
  if (!FinalPickSelected()) return EnterIdle();
  PlayOnAvailable(buttonDimClip);
  // Entry 0 of the last round is what the final pick gave. If it is absent or doesn't end the
  // bonus, the outro follows without the caught animation.
  const Value* const last = RoundValue(pickedIndices.size() - 1, 0);
  if (!last) Platform::Log::Warning("PREVIOUS PICK NOT FOUND");
  if (!last || !last->EndsBonus) return PlayOutro();
  const float length = PlayFromStart(ButtonAnimation(pickedIndices.back()), buttonPaparazziCaughtClip);
  Sound(caughtCamera);
  // Slam and timer share one target, and PlayOutro stops the routines, so a slam doesn't leave the
  // timer to start the outro again.
  RegisterSlamButton({this, &BQTPaparazziPickController::Caught});
  StartRoutine(WaitAndCall(length, &BQTPaparazziPickController::Caught));
}

// What was missed

void BQTPaparazziPickController::PlayOutro() {
  StopRoutines();
  if (!pickedIndices.empty()) ShowClip(ButtonAnimation(pickedIndices.back()), buttonSelectGreenStarClip);
  RegisterSlamButton({this, &BQTPaparazziPickController::OnUnpickedRevealsSlammed});
  BQTTop5PickController::PlayOutro();
}

Routine BQTPaparazziPickController::RevealUncpickedValues() {
  bool isFirst = true;
  // The loop walks over a copy of the list, which stays valid while the routine waits between
  // buttons. The last pick is left out, as PlayOutro has already shown it; five buttons thus mean
  // four reveals with at most three pauses. At least one pick must have been made, for back() to
  // have an entry.
  for (const Ref<IPickButton>& button : IPickButtonContainer::Buttons(pickButtons->PickButtons())) {
    if (!button || button->PickIndex() == pickedIndices.back()) continue;
    if (!std::exchange(isFirst, false) && unpickedRevealTiming > 0) co_await Seconds(RevealPause());
    PlayFromStart(ButtonAnimation(button->PickIndex()),
                  IsPicked(button->PickIndex()) ? buttonSelectGreenStarClip : buttonSelectPurpleStarDimClip);
  }
  UnregisterSlamButton();
  PlayOutroFlow();
}

// Stopping the routine first keeps it from reaching PlayOutroFlow as well. Buttons that it had
// already revealed play their clip once more.
void BQTPaparazziPickController::OnUnpickedRevealsSlammed() {
  StopRoutines();
  UnregisterSlamButton();
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (!button || button->PickIndex() == pickedIndices.back()) continue;
    PlayFromStart(ButtonAnimation(button->PickIndex()),
                  IsPicked(button->PickIndex()) ? buttonSelectGreenStarClip : buttonSelectPurpleStarDimClip);
  }
  PlayOutroFlow();
}

// The player comes back

void BQTPaparazziPickController::HandlePowerhitData(const INetworkData& node) {
  BQTTop5PickController::HandlePowerhitData(node);
  // The next round is the one to offer: after two picks that is roundsPicks[2]. Once the final
  // pick is made it goes back to the first round, from which AssignPickValues deals.
  const size_t round = FinalPickSelected() ? 0 : pickedIndices.size();
  if (round < roundsPicks.size()) availablePicks = roundsPicks[round];
}

void BQTPaparazziPickController::OnActivePowerhitLoad() {
  BQTTop5PickController::OnActivePowerhitLoad();
  currentTotalWin = 0;
  if (pickedIndices.empty()) return;
  Tell(FirstPickMadeCondition, true);
  // Someone who returns finds the stars as OnPickSelected left them: the latest pick green, the
  // earlier ones lit purple.
  for (size_t i = 0; i < pickedIndices.size(); ++i) {
    currentTotalWin += At(pickValues, static_cast<int>(i));
    const bool isLast = i + 1 == pickedIndices.size();
    ShowClip(ButtonAnimation(pickedIndices[i]), isLast ? buttonSelectGreenStarClip : buttonSelectPurpleStarLitClip);
  }
  Write(creditsWonText, CoinsWon(currentTotalWin));
}

void BQTPaparazziPickController::Cleanup() {
  BQTTop5PickController::Cleanup();
  currentTotalWin = 0;
  pickValues.clear();
  Tell(FirstPickMadeCondition, false);
  Tell(MultiplierGreaterThan1X, false);
  roundsPicks.clear();
  PlayOnAll(buttonResetClip);
}

}  // namespace Games::BramboQuist
