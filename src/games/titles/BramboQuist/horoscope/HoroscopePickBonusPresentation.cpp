/*
 * Turns the bonus answer into the ring's rounds and steers the single pick, the turns after it and
 * the return of a player who left midway. Forwarder and presentation share one ring controller,
 * and its selected index tells whether a pick has been made, with -1 for none. The round saved
 * during the turns comes back through HandlePowerHitData, which must run before the loop steps if
 * they are to resume at the right turn.
 */
#include "HoroscopePickBonusPresentation.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<HoroscopePickBonusDataForwarder> registeredHoroscopePickBonusDataForwarder;
static const Registered<HoroscopePickBonusPresentation> registeredHoroscopePickBonusPresentation;
static const Registered<HoroscopeBonusSceneController> registeredHoroscopeBonusSceneController;

void HoroscopePickBonusDataForwarder::ForwardData(const INetworkData& node) {
  HoroscopePickAnimationController& ring = *pickAnimationController;
  const INetworkData parameters = Find(node, "HoroscopeBonusParameters");
  ring.ZodiacSpins.clear();
  ring.ClearRoundData();
  const INetworkData rounds = Find(parameters, "Rounds");
  // The old spins and rounds are cleared by now, so an answer without rounds leaves the summary
  // labels as they were and raises no data event.
  if (!rounds) return;
  for (const INetworkData& round : rounds.ChildData()) {
    const INetworkData signs = Find(round, "ZodiacSigns", DataType::IntArray);
    const INetworkData wins = Find(round, "ZodiacWin", DataType::IntArray);
    ring.AddRoundData(ring.RoundCount(), signs ? signs.GetIntArrayData() : std::vector<int>());
    ring.AddRoundWinData(ring.RoundCount(), wins ? wins.GetLongArrayData() : std::vector<std::int64_t>());
  }
  for (const Ref<Label>& summary : {ring.SummaryValue1, ring.SummaryValue2}) {
    Write(summary, Format("{0:n0}", LongAt(parameters, "TotalBonusWin")));
  }
  ring.SetPlayerSelectedIndex(static_cast<int>(LongAt(parameters, "PlayerPickIndex", -1)));
  if (const INetworkData spins = Find(parameters, "ZodiacSpins", DataType::IntArray)) {
    ring.ZodiacSpins = spins.GetIntArrayData();
  }
  data = IPickBonusData{{}, 0, 0};
  InvokeDataReceivedEvent();
}

void HoroscopePickBonusPresentation::Describe(Fields& fields) {
  PickBonusPresentation::Describe(fields);
  fields(NAMED(horoscopePresentationController, powerhitLoopDelay, powerhitLoopDelay2, powerhitIntroFlow));
}

void HoroscopePickBonusPresentation::OnPickSelected(IPickButton& button) {
  if (!awaitsAnswer) {
    // The index goes first because SavePowerHitData reads it back from the ring. While RoundNumber
    // is 0, this saves round 0 together with the new pick.
    horoscopePresentationController->SetPlayerSelectedIndex(button.PickIndex());
    powerhitLoopDelay->SavePowerHitData(false, -1);
  }
  PickBonusPresentation::OnPickSelected(button);
}

void HoroscopePickBonusPresentation::OnSlamInput() {
  for (PickFlow& flow : pickFlows) flow.SelectionFlow.Interrupt();
}

// The next horoscope is another one.
void HoroscopePickBonusPresentation::Cleanup() {
  PickBonusPresentation::Cleanup();
  horoscopePresentationController->SetPlayerSelectedIndex(-1);
}

void HoroscopePickBonusPresentation::AllDataForwarded(const std::string& command) {
  if (awaitsAnswer && Integration::IsSpin(command)) horoscopePresentationController->WithholdWhatIsToCome();
  PickBonusPresentation::AllDataForwarded(command);
}

void HoroscopePickBonusPresentation::HandlePowerHitData(const INetworkData& powerHitData) {
  horoscopePresentationController->WithholdWhatIsToCome();
  if (!powerHitData) return;
  const int round = static_cast<int>(LongAt(powerHitData, "GameData\\currentRound"));
  // Both loop steps need the number: one with powerHit set shows the turn before it, one without
  // goes on from it.
  powerhitLoopDelay->RoundNumber = powerhitLoopDelay2->RoundNumber = round;
}

void HoroscopePickBonusPresentation::OnPowerHitControlFlowComplete(IDelayElement&) {
  // Without a pick the selection starts, either at once or after the intro has been shown again.
  // With one, flow 0 takes over, the flow all signs share, and TurnsShown then completes the
  // picks.
  PickFlow* const flow = AllPicksMade() ? FlowOf(0) : nullptr;
  if (!flow && !replayIntroOnPowerhitWithNoPicks) return StartPickSelectionProcess();
  if (!flow) return powerhitIntroFlow->PerformDelayAction({this, &HoroscopePickBonusPresentation::IntroShownAgain});
  flow->PowerhitSelectedFlow->PerformDelayAction({this, &HoroscopePickBonusPresentation::TurnsShown});
}

}  // namespace Games::BramboQuist
