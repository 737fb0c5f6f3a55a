/*
 * Runs the reveals that follow the picks. BeginBobberReveals stores the values, mixes what the
 * picked floats have brought into one list and starts the first reveal; the end of each
 * celebration counts revealsCompleted up and starts the next, and after the last one the other
 * floats show their values dim. A tap leaves this chain and snaps to the final state. Both ways
 * end in FireRevealsComplete, so the one that is taken must first shut off the other.
 */
#include "MRZ2BobberRevealController.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::MarrOzzo_5R_720W {

using Integration::NumberAbbreviationUtility;

static const Registered<MRZ2BobberRevealController> registeredMRZ2BobberRevealController;

// "1.5 MILLION"
static std::string InCapitals(std::int64_t coins) {
  std::string text = NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 4, false, "0.#");
  // Taken as unsigned char because toupper is undefined for negative values other than EOF.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return text;
}

void MRZ2BobberRevealController::Describe(Fields& fields) {
  fields(NAMED(slamInputDetector, rng, ozzoController, coinsWonText, bobberRevealSlamFlow, fishValue,
               unpickedRevealTiming, dimRevealClip, bobberDisplays));
  fields("_presentingBobberDelay, _setCoinsWonDelay", presentingBobberDelay, setCoinsWonDelay);
}

void MRZ2BobberRevealController::Cleanup(bool resetBobbers) {
  EnableSlamInput(false);
  unpickedReveal.Stop();
  // Unhooked before the lists are emptied: a celebration that ends later would otherwise start the
  // reveal of the unpicked floats.
  if (ozzoController)
    ozzoController->OnOzzoCelebrationComplete.Remove(this, &MRZ2BobberRevealController::OnIndividualRevealComplete);
  ShowCoinsWon(false);
  ShowFishValue(false);
  reveals.clear();
  revealsCompleted = pickCount = 0;
  bobberValues.clear();
  pickedIndices.clear();
  for (const auto& display : bobberDisplays) {
    if (display) display->ResetDisplay(resetBobbers);
  }
}

// What there is

const MRZ2TotalBobberValue* MRZ2BobberRevealController::ValueOf(int bobberIndex) const {
  const auto found = std::ranges::find(bobberValues, bobberIndex, &MRZ2TotalBobberValue::BobberIndex);
  return found == bobberValues.end() ? nullptr : &*found;
}

Ref<BobberPickDisplay> MRZ2BobberRevealController::Display(int bobberIndex) const {
  return bobberIndex >= 0 && bobberIndex < static_cast<int>(bobberDisplays.size()) ? bobberDisplays[bobberIndex]
                                                                                   : nullptr;
}

// Counts in the mixed order: with 50, 200 and 100 in the list, 2 reveals make 250. A count beyond
// the list gives the whole sum.
std::int64_t MRZ2BobberRevealController::GetTotalWin(int currentReveals) const {
  std::int64_t total = 0;
  for (size_t i = 0; i < reveals.size() && static_cast<int>(i) < currentReveals; ++i) total += CreditsOf(reveals[i]);
  return total;
}

void MRZ2BobberRevealController::SetDisplayValues(const BobberValues& newBobberValues, int newPickCount) {
  bobberValues = newBobberValues;
  // Clamped because the count also indexes the list: -1 becomes 0, and 5 with three entries
  // becomes 3.
  pickCount = std::clamp(newPickCount, 0, static_cast<int>(bobberValues.size()));
  pickedIndices.clear();
  // The place in the list decides, not the index: entries for floats 4, 1 and 0 with a count of 2
  // mean that 4 and 1 were picked.
  for (int i = 0; i < pickCount; ++i) pickedIndices.push_back(bobberValues[i].BobberIndex);
  for (const MRZ2TotalBobberValue& value : bobberValues) {
    const auto display = Display(value.BobberIndex);
    if (display) display->SetMeter(IsPicked(value.BobberIndex) ? 0 : value.TotalCredits, false);
  }
}

void MRZ2BobberRevealController::GenerateRevealList(bool) {
  reveals.clear();
  for (int i = 0; i < pickCount; ++i) {
    const auto& values = bobberValues[i].IndividualValues;
    reveals.insert(reveals.end(), values.begin(), values.end());
  }
  const int count = static_cast<int>(reveals.size());
  if (!rng || count == 0) return;
  const std::vector<int> draws = rng->GetRandomValues(count, 0, count, 0);
  // With A, B, C and the draws 2, 0, 1 the list turns into C B A, then B C A, then B A C. Without
  // rng it keeps the order of the picks.
  for (int i = 0; i < count; ++i) std::swap(reveals[i], reveals[draws[i]]);
}

// One after another

void MRZ2BobberRevealController::BeginBobberReveals(const BobberValues& newBobberValues, bool isLastSpin,
                                                    int newPickCount) {
  SetDisplayValues(newBobberValues, newPickCount);
  revealsCompleted = 0;
  GenerateRevealList(isLastSpin);
  EnableSlamInput(true);
  if (!reveals.empty()) return StartNextBobberReveal();
  unpickedReveal = StartRoutine(DisplayUnpickedValues());
}

void MRZ2BobberRevealController::Celebrate(MRZ2PickValueType type, std::int64_t value) {
  if (!ozzoController) return OnIndividualRevealComplete();
  // Hooked up before the animation starts, so that an end reported at once is heard too.
  ozzoController->OnOzzoCelebrationComplete.AddUnique(this, &MRZ2BobberRevealController::OnIndividualRevealComplete);
  ozzoController->PlayOzzoRevealAnimation(type, value);
}

void MRZ2BobberRevealController::StartNextBobberReveal() {
  const Counted<MRZ2PickValue> next = reveals.at(revealsCompleted);
  const std::int64_t coins = CreditsOf(next);
  std::int64_t before = 0;
  for (int i = 0; i < revealsCompleted; ++i) {
    // A float can have several values, so its meter rolls to its own sum so far: with 100 revealed
    // there earlier, 50 more makes 150.
    if (reveals[i]->BobberIndex == next->BobberIndex) before += CreditsOf(reveals[i]);
  }
  if (const auto display = Display(next->BobberIndex)) display->SetMeter(before + coins, true);
  ShowFishValue(true, coins);
  if (presentingBobberDelay) presentingBobberDelay->SetParameter(next->BobberIndex);
  if (setCoinsWonDelay) {
    // One more than revealsCompleted, because this reveal is not counted until its celebration
    // ends.
    setCoinsWonDelay->SetParameter(InCapitals(GetTotalWin(revealsCompleted + 1)));
  }
  // Has to come last: without Ozzo it calls OnIndividualRevealComplete directly, which starts the
  // next reveal from within this one.
  Celebrate(next->Type, coins);
}

void MRZ2BobberRevealController::OnIndividualRevealComplete() {
  if (ozzoController) {
    ozzoController->OnOzzoCelebrationComplete.Remove(this, &MRZ2BobberRevealController::OnIndividualRevealComplete);
  }
  ShowFishValue(false);
  if (++revealsCompleted < static_cast<int>(reveals.size())) return StartNextBobberReveal();
  unpickedReveal = StartRoutine(DisplayUnpickedValues());
}

Routine MRZ2BobberRevealController::DisplayUnpickedValues() {
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    if (IsPicked(i)) continue;
    SnapBobberDisplays(i, false);
    if (dimRevealClip) {
      dimRevealClip->Stop(true);
      dimRevealClip->Play();
    }
    // The last float is waited for as well: five floats with two picked take 3 x 0.25 = 0.75 s.
    co_await Seconds(unpickedRevealTiming);
  }
  // Off before the end is reported, or a tap after it could report the end a second time.
  EnableSlamInput(false);
  FireRevealsComplete();
}

void MRZ2BobberRevealController::ShowFishValue(bool show, std::int64_t value) {
  if (!fishValue) return;
  if (show) fishValue->text = ShortCoins(value);
  fishValue->Owner().SetActive(show);
}

void MRZ2BobberRevealController::ShowCoinsWon(bool show) {
  if (!coinsWonText) return;
  if (show) coinsWonText->SetText(InCapitals(GetTotalWin(static_cast<int>(reveals.size()))));
  coinsWonText->Owner().SetActive(show);
}

void MRZ2BobberRevealController::FireRevealsComplete() {
  ShowCoinsWon(false);
  OnBobberRevealsComplete();
}

// The player is in a hurry

void MRZ2BobberRevealController::EnableSlamInput(bool enable) {
  if (!slamInputDetector) return;
  if (enable) {
    slamInputDetector->Initialize();
    slamInputDetector->SlamInputReceived.AddUnique(this, &MRZ2BobberRevealController::OnRevealsSlammed);
    slamInputDetector->Enable(true);
  } else {
    slamInputDetector->SlamInputReceived.Remove(this, &MRZ2BobberRevealController::OnRevealsSlammed);
    slamInputDetector->Enable(false);
  }
}

void MRZ2BobberRevealController::OnRevealsSlammed() {
  // The order matters. The input goes off so that a second tap does not start the flow again, the
  // routine stops so that it does not report the end as well, and Ozzo is unhooked before he is
  // stopped so that his end cannot start another reveal.
  EnableSlamInput(false);
  unpickedReveal.Stop();
  if (ozzoController) {
    ozzoController->OnOzzoCelebrationComplete.Remove(this, &MRZ2BobberRevealController::OnIndividualRevealComplete);
    ozzoController->StopOzzoCelebration();
  }
  SnapAllReveals();
  if (setCoinsWonDelay) {
    setCoinsWonDelay->SetParameter(InCapitals(GetTotalWin(static_cast<int>(reveals.size()))));
    setCoinsWonDelay->PerformDelayAction({});
  }
  bobberRevealSlamFlow->PerformDelayAction({this, &MRZ2BobberRevealController::SlamFlowComplete});
}

void MRZ2BobberRevealController::SnapAllReveals(const BobberValues& newBobberValues, int newPickCount) {
  ShowFishValue(false);
  // A list with a positive count replaces what is stored. Otherwise the stored values stay, and
  // the sum of all reveals comes up.
  if (!newBobberValues.empty() && newPickCount > 0) {
    SetDisplayValues(newBobberValues, newPickCount);
    GenerateRevealList(false);
  } else {
    ShowCoinsWon(true);
  }
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    const MRZ2TotalBobberValue* value = ValueOf(i);
    // Picked meters may stand at 0 or at part of their sum here, so they get the whole of it
    // before they are snapped into view.
    if (IsPicked(i) && value && bobberDisplays[i]) bobberDisplays[i]->SetMeter(value->TotalCredits, false);
    SnapBobberDisplays(i, IsPicked(i));
  }
}

void MRZ2BobberRevealController::SnapBobberDisplays(int bobberIndex, bool lit) {
  if (const auto display = Display(bobberIndex)) display->EnableWinMeter(true, true, !lit);
}

}  // namespace Games::MarrOzzo_5R_720W
