/*
 * Takes the player from round to round and shows which round it is and what has been won. Each
 * round's win already holds that of the rounds before, so totals here are the highest value and
 * not a sum. When play is restored, the door controller is told first, the base then takes in the
 * data, and the meters and conditions are set from the result.
 */
#include "TorveLissaMultiRoundPickController.h"

namespace Games::TorveLissaPAR {

static const Registered<TorveLissaMultiRoundPickController> registeredTorveLissaMultiRoundPickController;

void TorveLissaMultiRoundPickController::Describe(Fields& fields) {
  MultiRoundPickController::Describe(fields);
  fields(NAMED(winMeter, isFinalRoundCondition, isFirstRoundCondition, roundNumberMeter));
}

void TorveLissaMultiRoundPickController::TellRound() {
  // With 3 rounds in the data, index 2 is the last; without data no round counts as last.
  const bool isLast = HasRequiredData() && currentRoundIndex + 1 == static_cast<int>(serverData.size());
  if (isFinalRoundCondition) isFinalRoundCondition->SetPasses(isLast);
  if (isFirstRoundCondition) isFirstRoundCondition->SetPasses(currentRoundIndex == 0);
}

void TorveLissaMultiRoundPickController::StartRound() {
  if (HasRequiredData()) TellRound();
  MultiRoundPickController::StartRound();
}

std::int64_t TorveLissaMultiRoundPickController::WonBefore() const {
  std::int64_t won = 0;
  // Rounds of 100, 250 and 250 give 250, not 600. With no earlier rounds the result is 0.
  for (const RoundData& round : previousRoundsData) won = std::max(won, round.TotalWin);
  return won;
}

void TorveLissaMultiRoundPickController::UpdateAward() {
  SetTotalPickSum(std::max(WonBefore(), SingleRoundController()->TotalPickSum()));
  InvokeAwardUpdated();
}

void TorveLissaMultiRoundPickController::OnSubPresentationComplete(IPickController& round) {
  // The total is set before the base goes on, so that whatever it does next finds this round
  // included.
  SetTotalPickSum(std::max(WonBefore(), round.TotalPickSum()));
  MultiRoundPickController::OnSubPresentationComplete(round);
}

void TorveLissaMultiRoundPickController::PlayOutro() {
  const auto doors = Doors();
  const auto room = doors ? doors->CurrentPickPrefab() : nullptr;
  // The label belongs to the room the doors hold at present, so it is filled in here, before the
  // outro starts.
  if (room && room->summaryScreenValue) room->summaryScreenValue->text = Format("{0:N0}", TotalPickSum());
  MultiRoundPickController::PlayOutro();
}

void TorveLissaMultiRoundPickController::Cleanup() {
  MultiRoundPickController::Cleanup();
  ResetDoorPickRounds();
  SetRoundText();
  if (winMeter) winMeter->SetValue(0);
}

void TorveLissaMultiRoundPickController::ResetDoorPickRounds() {
  if (const auto doors = Doors()) doors->ResetRounds();
}

void TorveLissaMultiRoundPickController::SetRoundText() {
  if (roundNumberMeter) roundNumberMeter->SetValue(currentRoundIndex + 1);
}

void TorveLissaMultiRoundPickController::HandlePowerhitData(const INetworkData& data) {
  const auto doors = Doors();
  if (doors && HasRequiredData()) doors->SetCurrentlyPowerHit();
  MultiRoundPickController::HandlePowerhitData(data);
  if (winMeter) winMeter->SetValue(WonBefore());
  SetRoundText();
  TellRound();
}

}  // namespace Games::TorveLissaPAR
