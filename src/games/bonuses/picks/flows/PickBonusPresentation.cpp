/*
 * Leads the player through a pick bonus: intro, picking, reveals and summary. A pick closes the
 * buttons, starts its selection flow and is sent off; the reply first updates pickData through
 * OnPickDataReceived, and then AllDataForwarded starts the reveal. Flows of several picks may
 * overlap, so presentationStates tracks each one, while awaitsAnswer lets only one pick wait for
 * its reply. Initialize has to come before the rest, and Cleanup takes back what it set up.
 */
#include "PickBonusPresentation.h"

#include "base/commands/play/Machines.h"
#include "games/bonuses/picks/AwaitsReply.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::Shared {

using namespace ReelStateExtensions;

static const Registered<PickBonusPresentation> registeredPickBonusPresentation;

void PickBonusPresentation::Describe(Fields& fields) {
  fields(NAMED(allowFastPick, replayIntroOnPowerhitWithNoPicks, pickDataForwarder, slamInputDetector,
               pickButtonContainer, idleFlow, stopIdleFlow, buttonsEnabledFlow, buttonsDisabledFlow,
               finalPickSelectedFlow, finalPickDataReceivedFlow, introFlow, powerhitLoadedFlow, powerHitControlFlow,
               summaryFlow, pickFlows));
}

// Null when the scene has no flow for the pick; callers then go on without showing it.
PickFlow* PickBonusPresentation::FlowOf(int pickIndex) {
  const auto flow = std::find_if(pickFlows.begin(), pickFlows.end(),
                                 [&](const PickFlow& each) { return each.PickIndex == pickIndex; });
  return flow == pickFlows.end() ? nullptr : &*flow;
}

// Also true while no pick has a state, so picks without flows don't hold up the bonus.
bool PickBonusPresentation::AllPresentationFinished() const {
  return std::all_of(presentationStates.begin(), presentationStates.end(),
                     [](const auto& state) { return Complete(state.second); });
}

// Its owner

void PickBonusPresentation::Initialize() {
  // A second call does nothing, which keeps the handlers from being added twice.
  if (std::exchange(initialized, true)) return;
  ResetButtonPickedStatus();
  pickButtonContainer->OnPickSelected.Add(this, &PickBonusPresentation::OnPickSelected);
  pickDataForwarder->OnPickBonusDataReceived.Add(this, &PickBonusPresentation::OnPickDataReceived);
  EnablePickButtons(false);
}

void PickBonusPresentation::Cleanup() {
  // The flag falls before the flows are interrupted. Should they still call back,
  // OnWaitForRevealComplete and CheckFlowComplete then neither open buttons nor start the summary.
  if (!std::exchange(initialized, false)) return;
  SlamAllPlayingFlow();  // nothing of it may end in the next bonus
  ResetButtonPickedStatus();
  pickButtonContainer->OnPickSelected.Remove(this, &PickBonusPresentation::OnPickSelected);
  pickDataForwarder->OnPickBonusDataReceived.Remove(this, &PickBonusPresentation::OnPickDataReceived);
  pickData.reset();
  presentationStates.clear();
  awaitsAnswer = false;
  untoldPick.reset();
}

void PickBonusPresentation::StartPresentation() {
  introFlow->PerformDelayAction({this, &PickBonusPresentation::OnIntroFlowComplete});
}

void PickBonusPresentation::StartPickSelectionProcess() {
  EnablePickButtons(true);
  idleFlow->PerformDelayAction({});
  if (!slamInputDetector) return;
  slamInputDetector->Initialize();
  // Stays off until a reply arrives; AllDataForwarded turns it on.
  slamInputDetector->Enable(false);
  slamInputDetector->SlamInputReceived.AddUnique(this, &PickBonusPresentation::OnSlamInput);
}

void PickBonusPresentation::StopPresentation() {
  EnablePickButtons(false);
  if (!slamInputDetector) return;
  slamInputDetector->Cleanup();
  slamInputDetector->SlamInputReceived.Remove(this, &PickBonusPresentation::OnSlamInput);
}

// A pick

void PickBonusPresentation::OnPickSelected(IPickButton& pickButton) {
  if (awaitsAnswer || AwaitsReply()) return pickButton.SetPicked(false);  // he may pick again
  // Has to come before PlayPickSelected, or the flow of the new pick would be cut short along with
  // the older ones.
  SlamAllFastPlayFlow();
  EnablePickButtons(false);
  if (slamInputDetector) slamInputDetector->Enable(false);
  idleFlow->InterruptReset(false);
  stopIdleFlow->PerformDelayAction({});
  // Both are set before the pick is sent, since AllDataForwarded reads them to tell an answer from
  // other replies and to count a pick the reply left out.
  awaitsAnswer = true;
  untoldPick = pickButton.PickIndex();
  PlayPickSelected(pickButton.PickIndex());
  // pickData still describes the time before this pick, so 1 remaining means this is the last.
  if (pickData && pickData->PicksRemaining == 1) finalPickSelectedFlow->PerformDelayAction({});
  // AllDataForwarded gives up without pickData, so this lets the bonus go on even if the first
  // answer is damaged.
  if (!pickData) pickData = pickDataForwarder->Data();  // from the spin that has led here
  PowerHitFlows::SendPick(std::to_string(pickButton.PickIndex()), {});
}

void PickBonusPresentation::PlayPickSelected(int pickIndex) {
  PickFlow* const flow = FlowOf(pickIndex);
  if (!flow) return;
  // Marked before Play, so that a flow ending within that call finds the state it has to replace.
  // A pick without a flow gets no state.
  State& state = presentationStates[pickIndex];
  state = Add(state, State::SelectionPlaying);
  flow->SelectionFlow.Play(*this, {this, [this, pickIndex] { OnAllSelectionFlowComplete(pickIndex); }},
                           {this, [this, pickIndex] { OnWaitForSelectionFlowComplete(pickIndex); }});
}

// Starts a reveal that PlayPickReveal had put off. If the answer isn't here yet, nothing is
// pending and AllDataForwarded starts the reveal later.
void PickBonusPresentation::OnWaitForSelectionFlowComplete(int pickIndex) {
  State& state = presentationStates[pickIndex];
  if (!Has(state, State::RevealPending)) return;
  state = Remove(state, State::RevealPending);
  PlayPickReveal(pickIndex);
}

void PickBonusPresentation::OnAllSelectionFlowComplete(int pickIndex) {
  State& state = presentationStates[pickIndex];
  state = Replace(state, State::SelectionPlaying, State::SelectionComplete);
  CheckFlowComplete();
}

void PickBonusPresentation::OnPickDataReceived(const IPickBonusData& data) {
  // Leaving untoldPick set makes AllDataForwarded add the pick to the older data itself.
  if (untoldPick && data.PicksRemaining < 0 && data.PreviousPickedIndices.empty()) return;  // it is damaged
  pickData = data;
  untoldPick.reset();
}

void PickBonusPresentation::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command) || !pickData) return;
  // A reply may lack what it should tell of the pick. It has been made all the same, and the bonus goes on.
  if (const auto pick = std::exchange(untoldPick, std::nullopt)) {
    // With picks {4} and 2 remaining, an untold pick of 7 gives {4, 7} and 1 remaining, so
    // CurrentPick names the right button for the reveal.
    pickData->PreviousPickedIndices.push_back(*pick);
    --pickData->PicksRemaining;
  }
  const bool answered = std::exchange(awaitsAnswer, false);
  if (AllPicksMade()) {
    finalPickDataReceivedFlow->PerformDelayAction({});
  } else if (allowFastPick) {
    // Fast picking opens the buttons before the reveal has played; otherwise they wait for
    // OnWaitForRevealComplete.
    EnablePickButtons(true);
  }
  if (slamInputDetector) slamInputDetector->Enable(true);
  // A reveal reports back through its callbacks. Without a flow nobody would, so the same two
  // calls are made here, but only for the answer to a pick: another reply mustn't open the
  // buttons.
  if (PlayPickReveal(pickData->CurrentPick()) || !answered) return;
  OnWaitForRevealComplete();
  CheckFlowComplete();
}

// Returns whether the pick has a flow, so a reveal that is merely put off counts as well.
bool PickBonusPresentation::PlayPickReveal(int pickIndex) {
  PickFlow* const flow = FlowOf(pickIndex);
  if (!flow) return false;
  State& state = presentationStates[pickIndex];
  if (Has(state, State::SelectionPlaying) && !flow->SelectionFlow.WaitingDelaysComplete()) {
    state = Add(state, State::RevealPending);
    return true;
  }
  state = Add(state, State::RevealPlaying);
  flow->RevealFlow.Play(*this, {this, [this, pickIndex] { OnAllRevealComplete(pickIndex); }},
                        {this, [this] { OnWaitForRevealComplete(); }});
  return true;
}

// Another pick may have been made meanwhile. Its own answer opens the buttons again.
void PickBonusPresentation::OnWaitForRevealComplete() {
  if (initialized) EnablePickButtons(!AllPicksMade() && !awaitsAnswer);
}

void PickBonusPresentation::OnAllRevealComplete(int pickIndex) {
  State& state = presentationStates[pickIndex];
  state = Replace(state, State::RevealPlaying, State::RevealComplete);
  CheckFlowComplete();
}

// Each selection and reveal calls this at its end, and it acts only once every recorded pick is
// complete.
void PickBonusPresentation::CheckFlowComplete() {
  if (!initialized || !AllPresentationFinished()) return;
  if (slamInputDetector) slamInputDetector->Enable(false);
  if (AllPicksMade()) {
    // Closes the buttons and drops the slam handler before the summary begins.
    StopPresentation();
    PlaySummary();
  } else {
    stopIdleFlow->InterruptReset(false);
    idleFlow->PerformDelayAction({});
  }
}

void PickBonusPresentation::PlaySummary() {
  summaryFlow->PerformDelayAction({this, &PickBonusPresentation::OnSummaryFlowComplete});
}

void PickBonusPresentation::SlamAllPlayingFlow() {
  for (PickFlow& flow : pickFlows) {
    flow.SelectionFlow.Interrupt();
    flow.RevealFlow.Interrupt();
  }
}

// Uses the gentler interruption meant for fast picks, whereas SlamAllPlayingFlow interrupts
// everything during Cleanup.
void PickBonusPresentation::SlamAllFastPlayFlow() {
  for (PickFlow& flow : pickFlows) {
    flow.SelectionFlow.InterruptForFastPick();
    flow.RevealFlow.InterruptForFastPick();
  }
}

// The buttons

void PickBonusPresentation::EnablePickButtons(bool enable) {
  const auto& buttons = pickButtonContainer->PickButtons();
  // Whether the buttons are open is read from the buttons themselves. The flows play only on a
  // change, so closing closed buttons, as Initialize may do, starts none.
  const bool anyOpen = std::any_of(buttons.begin(), buttons.end(),
                                   [](const Ref<IPickButton>& button) { return button && button->Enabled(); });
  if (anyOpen != enable) {
    (enable ? buttonsDisabledFlow : buttonsEnabledFlow)->InterruptReset(false);
    (enable ? buttonsEnabledFlow : buttonsDisabledFlow)->PerformDelayAction({});
  }
  for (const Ref<IPickButton>& button : buttons) {
    // Picked buttons stay closed: with 2 of 5 picked, enabling opens the other 3.
    if (button) button->Enable(enable && !button->Picked());
  }
}

void PickBonusPresentation::ResetButtonPickedStatus() {
  for (const Ref<IPickButton>& button : pickButtonContainer->PickButtons()) {
    if (button) button->SetPicked(false);
  }
}

// The player comes back

void PickBonusPresentation::LoadOnPowerHit() {
  pickData = pickDataForwarder->Data();
  if (pickData) {
    for (const int index : pickData->PreviousPickedIndices) {
      // The mark keeps EnablePickButtons from opening these buttons again. An index without a
      // button is skipped.
      if (const Ref<IPickButton> button = pickButtonContainer->Item(index)) button->SetPicked(true);
    }
  }
  powerhitLoadedFlow->PerformDelayAction({this, &PickBonusPresentation::OnPowerhitLoadedFlowComplete});
}

void PickBonusPresentation::OnPowerhitLoadedFlowComplete(IDelayElement&) {
  if (!pickData) return;
  // Runs over a copy, so the loop holds even if pickData changes while the flows start.
  for (const int index : std::vector(pickData->PreviousPickedIndices)) {
    if (const PickFlow* const flow = FlowOf(index)) flow->PowerhitSelectedFlow->PerformDelayAction({});
  }
}

void PickBonusPresentation::RunOnPowerHit() {
  powerHitControlFlow->PerformDelayAction({this, &PickBonusPresentation::OnPowerHitControlFlowComplete});
}

// Resumes where the player left off: with every pick made only the summary is due, and with none
// made the intro may play again if the scene asks for it.
void PickBonusPresentation::OnPowerHitControlFlowComplete(IDelayElement&) {
  if (AllPicksMade()) {
    PlaySummary();
  } else if (replayIntroOnPowerhitWithNoPicks && NoPicksMade()) {
    introFlow->PerformDelayAction({this, &PickBonusPresentation::OnIntroFlowComplete});
  } else {
    StartPickSelectionProcess();
  }
}

}  // namespace Games::Shared
