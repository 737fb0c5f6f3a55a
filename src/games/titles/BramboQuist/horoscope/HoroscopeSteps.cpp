/*
 * Plays the ring's turns one after another with their rollups, and animates the signs before,
 * during and after the pick. In the loop step a turn runs from PlayRound through StartRollups and
 * PlayRollups to EndRound, which starts the next turn or finishes the step. A tap cuts the running
 * stage short, snaps the ring to its result and rejoins the same path after a short pause.
 * RoundNumber carries the progress and is saved so that a returning player can resume. Both steps
 * read rounds, spins and the picked index from the shared animation controller, so its data has to
 * be there first.
 */
#include "HoroscopeSteps.h"

#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::BramboQuist {

using Integration::IntData;

static const Registered<HoroscopePresentationLoopDelay> registeredHoroscopePresentationLoopDelay;
static const Registered<HoroscopeAnimationDelay> registeredHoroscopeAnimationDelay;

// The turns of the ring

void HoroscopePresentationLoopDelay::Describe(Fields& fields) {
  fields(NAMED(pickAnimationController, reelSpinMusic, rollupSound, rollupTerm, powerHit));
  fields("dashButtonController", dashButtons.detector);
}

void HoroscopePresentationLoopDelay::Perform() {
  totalBet = Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
  // With powerHit set the step starts no turn. It restores the picture of the last finished one
  // and ends at once.
  if (powerHit) {
    ShowPreviousRound();
  } else if (RoundNumber < pickAnimationController->RoundCount()) {
    return StartHoroscopePresentation(RoundNumber);
  } else {
    RoundNumber = 0;  // the player is back and has seen them all
  }
  Finish();
}

void HoroscopePresentationLoopDelay::Rest() {
  dashButtons.Ignore();
  StopRoutines();
  EndSound(reelSpinMusic);
}

void HoroscopePresentationLoopDelay::RegisterSlamButton(bool enable,
                                                        void (HoroscopePresentationLoopDelay::*slamCallback)()) {
  enable ? dashButtons.Listen({this, slamCallback}) : dashButtons.Ignore();
}

void HoroscopePresentationLoopDelay::LookFor(bool looking) const {
  Switch(pickAnimationController->logo, !looking);
  Switch(pickAnimationController->lookForMessage, looking);
}

Routine HoroscopePresentationLoopDelay::PlayRound(int round) {
  HoroscopePickAnimationController& ring = *pickAnimationController;
  LookFor(true);
  ring.Spin();
  // Counts the turns left after this one: with 5 rounds, round 0 shows 4 and round 4 shows 0.
  Write(ring.BonusSpins, std::to_string(ring.RoundCount() - 1 - round));
  BeginSound(reelSpinMusic);
  RegisterSlamButton(true, &HoroscopePresentationLoopDelay::OnSlamReels);
  co_await Seconds(2);
  ring.Stop(false, round);
  Switch(ring.centerSignMessage, false);
  co_await Seconds(1.5f);
  // The wheel has stopped, so this turn already counts as shown, although its rollups are still to
  // come. RoundNumber has not moved yet, and passing the round makes up for that.
  SavePowerHitData(false, round);
  LookFor(false);
  // Has to come before StartRollups, which may register its own tap handler. The other way round,
  // this would silence the new one.
  RegisterSlamButton(false, &HoroscopePresentationLoopDelay::OnSlamReels);
  EndSound(reelSpinMusic);
  StartRollups(round);
}

void HoroscopePresentationLoopDelay::StartRollups(int round) {
  pickAnimationController->presentingSymbol = 0;
  // Without a lucky place there is nothing to skip, so no tap is taken. PlayRollups still runs,
  // waits 0.4 seconds and ends the round.
  if (!pickAnimationController->LuckyPlaces(round).empty()) {
    RegisterSlamButton(true, &HoroscopePresentationLoopDelay::OnSlamRollups);
  }
  StartRoutine(PlayRollups(round));
}

// Bet by bet, as far as somebody likes to wait for it. A win of less than a bet is counted all the same.
Routine HoroscopePresentationLoopDelay::PlayRollups(int round) {
  HoroscopePickAnimationController& ring = *pickAnimationController;
  presentingSymbols.clear();
  const std::vector<std::int64_t> wins = At(ring.ZodiacSignRoundWins, round);
  int next = 0;
  for (const int place : ring.LuckyPlaces(round)) {
    const std::int64_t won = At(wins, next++);
    // One entry per whole bet won, from 1 to 5. With a bet of 100, a win of 250 gives 2 entries,
    // 50 gives 1 and 900 gives 5. No win or no bet gives none, which also avoids a division by
    // zero.
    const std::int64_t units = won > 0 && totalBet > 0 ? std::clamp<std::int64_t>(won / totalBet, 1, 5) : 0;
    presentingSymbols.insert(presentingSymbols.end(), static_cast<size_t>(units), place);
  }
  Random::Shared().Shuffle(presentingSymbols);
  ring.RollupSymbols(round, presentingSymbols, false);
  // Allows 1.5 seconds per entry and a short rest, so 3 entries wait 4.9 seconds. The list must
  // not change between here and RollupSymbols, or the wait no longer fits.
  co_await Seconds(static_cast<float>(presentingSymbols.size()) * 1.5f + 0.4f);
  RegisterSlamButton(false, &HoroscopePresentationLoopDelay::OnSlamRollups);
  EndRound();
}

void HoroscopePresentationLoopDelay::EndRound() {
  // Moves on before saving, so the value matches the one PlayRound saved: after round 0 both are
  // 1. The reset to 0 below comes after the save, so what is stored still says that all turns were
  // shown.
  ++RoundNumber;
  SavePowerHitData(false, -1);
  if (RoundNumber < pickAnimationController->RoundCount()) return StartHoroscopePresentation(RoundNumber);
  RoundNumber = 0;
  Finish();
}

void HoroscopePresentationLoopDelay::OnSlamReels() {
  LookFor(false);
  EndSound(reelSpinMusic);
  if (const auto message = pickAnimationController->centerMessageAnimator) message->Stop();
  Switch(pickAnimationController->centerSignMessage, false);
  RegisterSlamButton(false, &HoroscopePresentationLoopDelay::OnSlamReels);
  // The step's own routine and those of the ring both have to stop before the snap. A PlayRound
  // left waiting would stop the ring again and start the rollups a second time.
  StopRoutines();
  pickAnimationController->StopRoutines();
  pickAnimationController->SnapStopSpin(RoundNumber);
  StartRoutine(GoOnWithRollups());
}

Routine HoroscopePresentationLoopDelay::GoOnWithRollups() {
  co_await Seconds(0.4f);
  StartRollups(RoundNumber);
}

void HoroscopePresentationLoopDelay::OnSlamRollups() {
  // Stops PlayRollups before it can reach EndRound by itself. Otherwise the round would end twice
  // and RoundNumber would skip a turn.
  StopRoutines();
  EndSound(rollupSound);
  EndSound(rollupTerm);
  Sound(rollupTerm);
  pickAnimationController->StopRoutines();
  RegisterSlamButton(false, &HoroscopePresentationLoopDelay::OnSlamRollups);
  pickAnimationController->presentingSymbol = 0;
  for (const int place : pickAnimationController->LuckyPlaces(RoundNumber)) {
    pickAnimationController->SnapValues(RoundNumber, place);
  }
  Switch(pickAnimationController->centerSignMessage, false);
  StartRoutine(GoOnAfterRollups());
}

Routine HoroscopePresentationLoopDelay::GoOnAfterRollups() {
  co_await Seconds(0.6f);
  EndRound();
}

void HoroscopePresentationLoopDelay::ShowPreviousRound() const {
  if (RoundNumber <= 0) return;
  HoroscopePickAnimationController& ring = *pickAnimationController;
  ring.presentingSymbol = 0;
  // RoundNumber is the next turn, so the one to show is one lower. With 5 rounds and RoundNumber
  // 2, round 1 is snapped into place and 3 turns remain, the same number PlayRound(1) had written.
  ring.SnapStopSpin(RoundNumber - 1);
  for (const int place : ring.LuckyPlaces(RoundNumber - 1)) ring.SnapValues(RoundNumber - 1, place);
  ring.SnapTotal(RoundNumber);
  Write(ring.BonusSpins, std::to_string(ring.RoundCount() - RoundNumber));
}

void HoroscopePresentationLoopDelay::SavePowerHitData(bool, int round) const {
  // The saved number is how many turns have been shown. During round 2 RoundNumber is 2, so
  // passing the round saves 3; after EndRound it is 3, and -1 saves 3 again. The upper bound
  // includes RoundCount, so the end of the last turn is kept, while a number outside the range
  // counts as 0. The first parameter has no effect.
  const bool isAmongThem = RoundNumber >= 1 && RoundNumber <= pickAnimationController->RoundCount();
  PowerHitFlows::Save({IntData("currentRound", (isAmongThem ? RoundNumber : 0) + (round == -1 ? 0 : 1)),
                       IntData("pickedIndex", pickAnimationController->playerSelectedIndex)});
}

// The signs

void HoroscopeAnimationDelay::Describe(Fields& fields) {
  fields(NAMED(pickAnimationController, symbolSounds, symbolVO, spinsVO, bonusSpinsWonMsg, DelayAction));
}

void HoroscopeAnimationDelay::Perform() {
  switch (DelayAction) {
    case DelayType::IntroAnimationFlash:
      pickAnimationController->PlayAllIntroFlashing();
      return Finish();
    case DelayType::Reset:
      pickAnimationController->ResetAllSymbols();
      return Finish();
    case DelayType::Powerhit:
      if (pickAnimationController->playerSelectedIndex >= 0) {
        WriteSpins(false);
        PoseSigns();
        pickAnimationController->ShowPickedSign(true);
      }
      return Finish();
    case DelayType::Reveal:
      return RevealPick();
  }
}

void HoroscopeAnimationDelay::WriteSpins(bool alsoInTheMiddle) const {
  const HoroscopePickAnimationController& ring = *pickAnimationController;
  // The shorter list sets the limit, so missing spins or missing labels are not read past their
  // end.
  for (size_t sign = 0; sign < std::min(ring.PickButtonValues.size(), ring.ZodiacSpins.size()); ++sign) {
    const std::string spins = std::to_string(ring.ZodiacSpins[sign]);
    Write(ring.PickButtonValues[sign], spins);
    if (static_cast<int>(sign) != ring.playerSelectedIndex) continue;
    Write(ring.BonusSpins, spins);
    if (alsoInTheMiddle) Write(ring.BonusSpinsCenterMessage, spins);
  }
}

void HoroscopeAnimationDelay::SetFlashSpeed(float speed) const {
  for (const Ref<ClipPlayer>& sign : pickAnimationController->PickButtonAnimationSymbols) {
    if (const auto state = sign ? sign->State(FlashPrompt) : nullptr) state->speed = speed;
  }
}

void HoroscopeAnimationDelay::PlayOnSign(int sign, const std::string& clip) const {
  if (const auto player = At(pickAnimationController->PickButtonAnimationSymbols, sign)) player->Play(clip);
}

// As they stand once the player has picked.
void HoroscopeAnimationDelay::PoseSigns() const {
  int sign = 0;
  for (const Ref<ClipPlayer>& player : pickAnimationController->PickButtonAnimationSymbols) {
    const bool isPicked = sign++ == pickAnimationController->playerSelectedIndex;
    if (player) player->Pose(isPicked ? Selected : Unselected);
  }
}

void HoroscopeAnimationDelay::RevealPick() {
  const int picked = pickAnimationController->playerSelectedIndex;
  // Set before the early exit below, because the flashing is halted even without a pick and Rest
  // uses this flag to know that it must run again.
  isRevealing = true;
  WriteSpins(true);
  SetFlashSpeed(0);
  if (picked == -1) return Finish();
  PlayOnSign(picked, Selected);
  Sound(At(symbolSounds, picked));
  Sound(At(symbolVO, picked));
  pickAnimationController->ShowPickedSign(true);
  Component::StartRoutine(Announce());
  StartRoutine(StepBack());
}

Routine HoroscopeAnimationDelay::Announce() {
  co_await Seconds(0.85f);
  const int spins = At(pickAnimationController->ZodiacSpins, pickAnimationController->playerSelectedIndex);
  // The first voice line is for two turns, so 2 spins play entry 0 and 5 spins play entry 3.
  Sound(At(spinsVO, spins - 2));
}

Routine HoroscopeAnimationDelay::StepBack() {
  co_await Seconds(0.3f);
  Switch(bonusSpinsWonMsg, true);
  for (const int sign : unSelectedOrder) {
    if (sign != pickAnimationController->playerSelectedIndex) PlayOnSign(sign, Unselected);
    // The pause also runs for the picked sign, so the tempo does not reveal a gap. Twelve entries
    // take 1.2 seconds, and with the waits around them the step lasts about 6 seconds.
    co_await Seconds(0.1f);
  }
  if (const auto message = pickAnimationController->centerMessageAnimator) message->Play("BonusSpinsWon_FlashPrompt");
  co_await Seconds(4.5f);
  Finish();
}

void HoroscopeAnimationDelay::Rest() {
  StopRoutines();
  // Brings the signs to their final look wherever the reveal was cut off. The flag is cleared in
  // the same go, so another call stops the routines but does not pose the signs again.
  if (!std::exchange(isRevealing, false)) return;
  SetFlashSpeed(1);
  WriteSpins(false);
  PoseSigns();
}

}  // namespace Games::BramboQuist
