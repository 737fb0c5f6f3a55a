/*
 * Runs a pick game of several rounds, in which currentRound selects both the flow and the value
 * from the server. A round goes through intro, idle, pick, reveal and outro, each stage started by
 * the callback of the one before. After the final pick a consolation may be shown, and then a
 * summary reveals the winning amounts before the others. The picked indices are the state that is
 * saved, and for a returning player the round and the total are worked out from them again.
 */
#include "EyeExamPickController.h"

#include "EyeExamRounds.h"
#include "HospitalChargesMeters.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::PttGrolle_6R {

using namespace DataForwarderUtility;

static const Registered<EyeExamPickController> registeredEyeExamPickController;

void EyeExamPickController::Describe(Fields& fields) {
  PickControllerBase::Describe(fields);
  fields(NAMED(pickButtons, cosolationFlow, idleController, introSlammedCondition, roundFlows));
}

// An index outside the rounds gives nullptr, so callers may ask for a round that has no value.
Counted<EyeExamValue> EyeExamPickController::GetPickValue(int roundIndex) const {
  const auto index = static_cast<size_t>(roundIndex);
  return roundIndex >= 0 && index < roundValues.size() ? roundValues[index] : nullptr;
}

// The buttons stay disabled until EnterIdle, after the intro. AddUnique keeps a second call from
// registering the handlers twice, and Cleanup removes the same two.
void EyeExamPickController::Initialize() {
  pickButtons->EnableAll(false);
  pickButtons->OnPickSelected.AddUnique(this, &EyeExamPickController::OnPickSelected);
  pickButtons->OnPickSelectedFlowComplete.AddUnique(this, &EyeExamPickController::OnPickSelectedFlowComplete);
}

void EyeExamPickController::Cleanup() {
  pickButtons->OnPickSelected.Remove(this, &EyeExamPickController::OnPickSelected);
  pickButtons->OnPickSelectedFlowComplete.Remove(this, &EyeExamPickController::OnPickSelectedFlowComplete);
  pickedIndices.clear();
  roundValues.clear();
  SetTotalPickSum(0);
  consolationPay = 0;
  currentRound = 0;
  TellEach(roundFlows, "Cleanup", [](EyeExamRoundPresentation& round) { round.Cleanup(); });
}

void EyeExamPickController::HandleServerData(const INetworkData& data) {
  const INetworkData values = Find(data, "PickValues", DataType::IntArray),
                     successes = Find(data, "SuccessfulPicks", DataType::BoolArray);
  if (values && successes) {
    const std::vector<std::int64_t> coins = values.GetLongArrayData();
    const std::vector<bool> successful = successes.GetBoolArrayData();
    // Values and successes belong together by index, so lists of unequal length are ignored and
    // the earlier values stay. No more values are kept than there are flows: five amounts for
    // three flows give three.
    if (coins.size() == successful.size()) {
      roundValues.clear();
      for (size_t i = 0; i < std::min(coins.size(), roundFlows.size()); ++i) {
        roundValues.push_back(MakeCounted<EyeExamValue>(coins[i], successful[i], -1));
      }
    }
  }
  // The present pay is passed as the fallback, so data without this entry does not reset it.
  consolationPay = LongAt(data, "ConsolationPay", consolationPay);
}

// Summed anew each time, so calling it twice adds nothing twice. Successful rounds of 50 and 80, a
// failed one of 20 and a consolation of 10 give 130, and 140 once the final pick is made.
void EyeExamPickController::UpdateWinTotal() {
  std::int64_t sum = 0;
  for (size_t i = 0; i < std::min(pickedIndices.size(), roundValues.size()); ++i) {
    if (roundValues[i]->Successful) sum += roundValues[i]->Value;
  }
  SetTotalPickSum(sum + (FinalPickSelected() ? consolationPay : 0));
}

// One letter after another

void EyeExamPickController::OnIntroComplete() { StartRound(introSlammedCondition && introSlammedCondition->Passes()); }

void EyeExamPickController::StartRound(bool slam) {
  if (idleController) idleController->StartIdle(static_cast<int>(currentRound));
  // The round's index is checked by at(), which throws when there is no flow for it.
  roundFlows.at(currentRound)->PlayIntro({this, &EyeExamPickController::EnterIdle}, slam);
}

// The same buttons serve each round, so they are cleaned up before they are enabled again.
void EyeExamPickController::EnterIdle() {
  HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowEyeExamIdle);
  HospitalChargesSceneConstants::ShowOnChart(&HospitalChargesChartMeter::ShowEyeExamTriggered);
  TellEach(pickButtons->PickButtons(), "EnterIdle", [](IPickButton& button) {
    button.Cleanup();
    button.Enable(true);
    button.EnterIdle();
  });
  roundFlows.at(currentRound)->PlayIdle();
  if (idleController) idleController->StartIdle(static_cast<int>(currentRound));
}

void EyeExamPickController::ExitIdle() {
  HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowCurrentAward);
  TellEach(pickButtons->PickButtons(), "ExitIdle", [](IPickButton& button) {
    button.Enable(false);
    // The picked button is left out, so that the end of idling does not disturb its own pick
    // presentation.
    if (!button.Picked()) button.ExitIdle();
  });
  if (idleController) idleController->Cleanup();
}

// Idling ends first, which disables the buttons against a second pick in this round. The index
// must be stored before the total is computed, as the sum covers as many rounds as there are
// picks, and listeners are told last so that they read the new state.
void EyeExamPickController::OnPickSelected(IPickButton& button) {
  ExitIdle();
  pickedIndices.push_back(button.PickIndex());
  roundValues.at(currentRound)->SetPickIndex(button.PickIndex());
  UpdateWinTotal();
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
}

void EyeExamPickController::OnPickSelectedFlowComplete(IPickButton&) {
  roundFlows.at(currentRound)->PlayReveal({this, &EyeExamPickController::OnRoundRevealComplete});
}

void EyeExamPickController::OnRoundRevealComplete() {
  roundFlows.at(currentRound)->PlayOutro({this, &EyeExamPickController::OnRoundPresentationComplete});
}

void EyeExamPickController::OnRoundPresentationComplete() {
  if (!FinalPickSelected()) {
    // Read before the round advances, because it belongs to the one that just ended. A player who
    // slammed the reveal gets the next intro slammed as well.
    const bool slam = roundFlows.at(currentRound)->RevealSlammed();
    ++currentRound;
    return StartRound(slam);
  }
  if (consolationPay < 1) return PlayOutro();
  HospitalChargesSceneConstants::Instance()->chartMeter->ShowEyeExamSummary(consolationPay);
  cosolationFlow->PerformDelayAction({this, &EyeExamPickController::ConsolationShown});
}

// What they were worth

void EyeExamPickController::PlayOutro() {
  // The summary can be slammed from its first amount on, so the listener is set before that amount
  // is shown.
  HospitalChargesSceneConstants::Instance()->slamInput.Listen({this, &EyeExamPickController::SlamSummaryReveal});
  RevealLitSummaryAmount(0);
}

// Gives the running total up to and including this round: with 50 won, a failed round and 30 won,
// index 0 gives 50 and index 2 gives 80.
std::int64_t EyeExamPickController::SetupSummaryReveal(size_t index) {
  currentSummaryRevealIndex = index;
  std::int64_t sum = 0;
  for (size_t i = 0; i <= index; ++i) {
    if (roundValues[i]->Successful) sum += roundValues[i]->Value;
  }
  return sum;
}

// Looks for the next successful round from start on, passing over failed ones. When none is left,
// or none was won at all, the dim amounts follow.
void EyeExamPickController::RevealLitSummaryAmount(size_t start) {
  size_t index = start;
  while (index < RoundsShown() && !roundValues[index]->Successful) ++index;
  if (index >= RoundsShown()) {
    StartRoutine(RevealDimSummaryAmounts());
    return;
  }
  HospitalChargesSceneConstants::Instance()->chartMeter->ShowEyeExamSummary(SetupSummaryReveal(index));
  roundFlows[index]->ShowCreditAmount({this, &EyeExamPickController::SummaryAmountShown});
}

// Failed rounds appear one by one with a pause before each, and leave the chart's total alone. The
// slam listener goes before the base class ends the game, so a late slam can't end it again.
Routine EyeExamPickController::RevealDimSummaryAmounts() {
  for (size_t i = 0; i < RoundsShown(); ++i) {
    if (roundValues[i]->Successful) continue;
    co_await Seconds(HospitalChargesSceneConstants::Instance()->eyeExamConstants->creditRevealTiming);
    roundFlows[i]->SlamCreditAmount();
  }
  CleanupAmountReveal();
  PickControllerBase::PlayOutro();
}

void EyeExamPickController::CleanupAmountReveal() const {
  HospitalChargesSceneConstants::Instance()->slamInput.Ignore();
}

// Stopping the routine keeps the dim amounts from finishing the game a second time. The chart
// jumps to the full total, which after the final pick includes the consolation.
void EyeExamPickController::SlamSummaryReveal() {
  CleanupAmountReveal();
  StopRoutines();
  for (size_t i = 0; i < RoundsShown(); ++i) roundFlows[i]->SlamCreditAmount();
  HospitalChargesSceneConstants::Instance()->chartMeter->ShowEyeExamSummary(TotalPickSum());
  PickControllerBase::PlayOutro();
}

// The player comes back

INetworkData EyeExamPickController::PowerhitData() const {
  return Integration::ObjectData(featureName, {Integration::IntArrayData("Picks", pickedIndices)});
}

// The values from the server must be there already, since picks beyond their number are cut off.
// Each remaining pick is put back into its value and shown by its flow.
void EyeExamPickController::HandlePowerhitData(const INetworkData& data) {
  if (const INetworkData picks = Find(data, "Picks", DataType::IntArray)) {
    pickedIndices = picks.GetIntArrayData();
    if (pickedIndices.size() > roundValues.size()) pickedIndices.resize(roundValues.size());
    for (size_t i = 0; i < std::min(pickedIndices.size(), roundFlows.size()); ++i) {
      roundValues[i]->SetPickIndex(pickedIndices[i]);
      roundFlows[i]->PresentPowerhitPick(*roundValues[i]);
    }
  }
  // Two picks with more to come lead to index 2, the third round. If the third was the final one,
  // the index stays at 2, on the round last played.
  currentRound = pickedIndices.size() - (FinalPickSelected() ? 1 : 0);
  if (currentRound < roundFlows.size()) roundFlows[currentRound]->SetupAfterPowerhit(FinalPickSelected());
  UpdateWinTotal();
}

// The intro is not repeated: an unfinished game waits for a pick at once, a finished one goes
// straight to the summary.
void EyeExamPickController::OnActivePowerhitControl() {
  PickControllerBase::OnActivePowerhitControl();
  FinalPickSelected() ? PlayOutro() : EnterIdle();
}

}  // namespace Games::PttGrolle_6R
