/*
 * Runs a pick game that goes on until the crown is found, with a ladder of multipliers that
 * follows the last pick. ParseBonusData builds the values and works out how many picks lead to the
 * crown. OnPickSelected then lights the ladder entry for the pick, or runs the whole ladder first
 * once ten picks are made. litEntry remembers which entry is lit, so Light can reset it before it
 * lights another, and a returning player gets ladder and buttons rebuilt from pickedIndices.
 */
#include "BQTCrownHuntPickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTCrownHuntPickController> registeredBQTCrownHuntPickController;

void BQTCrownHuntPickController::Describe(Fields& fields) {
  BQTTop5PickController::Describe(fields);
  fields(NAMED(buttonPressed, squareSound, revealXSound, crownSound, multSound, buttonAnimations, revealXClip,
               revealCrownClip, multiplierAnimations, multIdleAnimation, multResetAnimation, multiplierText,
               baseCreditsText, finalCreditsText, rollupInfoText));
}

void BQTCrownHuntPickController::SetTextAreas(std::int64_t multiplier) const {
  const bool isKnown = multiplier >= 1;
  // The total already contains the multiplier, so the base is found by dividing: a total of 1000
  // at 5X shows a base of 200. The check for at least 1 keeps zero out of the division.
  const std::int64_t base = isKnown ? bonusTotalValue / multiplier : 0;
  Write(multiplierText, isKnown ? std::to_string(multiplier) + "X" : "000");
  Write(finalCreditsText, isKnown ? Format("{0:n0}", bonusTotalValue) : "000");
  Write(baseCreditsText, isKnown ? Format("{0:n0}", base) : "000");
  if (!rollupInfoText) return;
  rollupInfoText->SetValue(0);
  if (isKnown) rollupInfoText->ChangeValue(base);
}

void BQTCrownHuntPickController::ParseBonusData(const INetworkData& node) {
  pickCount = 1;
  bool isFound = false;
  const INetworkData picks = Find(node, "Rounds\\0\\AvailablePicks", DataType::ObjectArray);
  for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
    const INetworkData crown = Find(pick, "HasCrown", DataType::Bool);
    const bool hasCrown = crown && crown.GetBoolData();
    const std::int64_t multiplier = LongAt(pick, "Multiplier");
    availablePicks.push_back(MakeCounted<BQTCrownHuntPickValue>(multiplier, hasCrown));
    // The texts are worked out from bonusTotalValue, so that has to be set before the picks are
    // parsed.
    if (hasCrown) SetTextAreas(multiplier);
    isFound |= hasCrown;
    // Counts the picks before the crown on top of the starting 1. With the crown in third place
    // the count goes 2, 3 and stays at 3. isFound must be updated first, or the crown itself would
    // be counted twice.
    pickCount += !isFound;
  }
}

void BQTCrownHuntPickController::Initialize() {
  BQTTop5PickController::Initialize();
  // The lit entry is reset before litEntry forgets it, or it would stay lit into the next game.
  PlayFromStart(At(multiplierAnimations, litEntry), multResetAnimation);
  litEntry = -1;
  SetTextAreas(-1);
}

void BQTCrownHuntPickController::EnterIdle() {
  // The idle flow and the buttons start once per idle phase, but whether picks are allowed is
  // checked again on each call.
  if (!std::exchange(isIdle, true)) {
    idleFlow->PerformDelayAction({});
    for (const Ref<IPickButton>& button : pickButtons->AvailablePickButtons()) button->EnterIdle();
  }
  EnablePickButtons(HasRequiredData());
}

// The ladder

// A number beyond it lights its end.
int BQTCrownHuntPickController::EntryOfLastPick() const {
  const auto* const value = pickedIndices.empty() ? nullptr : ValueOf<BQTCrownHuntPickValue>(pickedIndices.back());
  const int entries = static_cast<int>(multiplierAnimations.size());
  // Entry 0 stands for 2x, so a value of 5 lights entry 3. Without a pick or without a ladder the
  // answer is -1.
  return value && entries > 0 ? std::clamp(static_cast<int>(value->Value) - 2, 0, entries - 1) : -1;
}

bool BQTCrownHuntPickController::Light(int entry) {
  if (entry == litEntry) return false;
  PlayFromStart(At(multiplierAnimations, litEntry), multResetAnimation);
  PlayFromStart(At(multiplierAnimations, entry), multIdleAnimation);
  litEntry = entry;
  return true;
}

void BQTCrownHuntPickController::OnPickSelected(IPickButton& button) {
  BQTTop5PickController::OnPickSelected(button);
  isSlammed = false;
  Sound(buttonPressed);
  if (FinalPickSelected()) Sound(squareSound);
  const int entry = EntryOfLastPick();
  // From the tenth pick on the ladder runs through before it settles. Earlier picks light their
  // entry directly and sound only when the entry changes.
  if (entry >= 0 && pickedIndices.size() >= 10) {
    RegisterSlamButton({this, &BQTCrownHuntPickController::SetSlammed});
    StartRoutine(CycleLadder(entry));
  } else if (entry >= 0 && Light(entry)) {
    Sound(multSound);
  }
  StartRoutine(RevealSounds(FinalPickSelected()));
}

Routine BQTCrownHuntPickController::RevealSounds(bool isFinal) {
  if (!isFinal) Sound(revealXSound);
  co_await Seconds(0.5f);
  if (isFinal) Sound(crownSound);
}

// Whoever has looked for so long sees it run down and up again.
Routine BQTCrownHuntPickController::CycleLadder(int stopEntry) {
  const int entries = static_cast<int>(multiplierAnimations.size());
  // With 9 entries this makes 18 steps of 0.1 seconds: entries 8 to 0, then 0 to 8. A tap is
  // noticed at the next step, and the lines after the loop still light the right entry.
  for (int step = 0; step < 2 * entries && !isSlammed; ++step) {
    const bool isDown = step < entries;
    Light(isDown ? entries - 1 - step : step - entries);
    isDown ? BeginSound(multSound) : Sound(multSound);
    co_await Seconds(0.1f);
  }
  UnregisterSlamButton();
  Light(stopEntry);
  Sound(multSound);
  isSlammed = false;
}

// The player comes back

void BQTCrownHuntPickController::HandlePowerhitData(const INetworkData& node) {
  BQTTop5PickController::HandlePowerhitData(node);
  Tell(isFinalPickCondition, FinalPickSelected());
  if (const int entry = EntryOfLastPick(); entry >= 0) Light(entry);
}

void BQTCrownHuntPickController::OnActivePowerhitLoad() {
  BQTTop5PickController::OnActivePowerhitLoad();
  for (const int picked : pickedIndices) {
    // Just the last pick can be the crown, and only when no picks are left.
    const bool isCrown = FinalPickSelected() && picked == pickedIndices.back();
    ShowClip(At(buttonAnimations, picked), isCrown ? revealCrownClip : revealXClip);
  }
}

}  // namespace Games::BramboQuist
