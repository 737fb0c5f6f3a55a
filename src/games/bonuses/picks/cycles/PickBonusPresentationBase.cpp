/*
 * Runs a pick bonus as a chain of flows, each started with a callback that leads to the next
 * stage. A pick is saved in the data holder, stops the idle flow and plays the flow of its index.
 * Once no pick flow is playing and no picks remain, the cycle completes and leads to another round
 * or to the summary. The derived classes differ in how they treat overlapping picks, deselection
 * and the last button. One further class wraps a whole presentation as a single step of another
 * flow.
 */
#include "PickBonusPresentationBase.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<SequentialPickBonusPresentation> registeredSequentialPickBonusPresentation;
static const Registered<SimultaneousPickBonusPresentation> registeredSimultaneousPickBonusPresentation;
static const Registered<AutoFinalSequentialPickPresentation> registeredAutoFinalSequentialPickPresentation;
static const Registered<DelayedPickPresentation> registeredDelayedPickPresentation;

void PickBonusPresentationBase::Describe(Fields& fields) {
  fields(NAMED(dataHolder, pickButtonContainer, restartIdleAfterSelectedFlow, introFlow, idleFlow, stopIdleFlow,
               pickCycleCompleteFlow, roundInitializeFlow, roundCleanupFlow, summaryFlow, outroFlow, powerhitLoadedFlow,
               powerhitControlFlow, pickFlows, pickPowerHitFlows));
}

void PickBonusPresentationBase::StartDelay(const DelayObject& delayToStart, const DelayCallback& finished) {
  delayToStart->PerformDelayAction(finished);
}

void PickBonusPresentationBase::InterruptDelay(const DelayObject& delayToInterrupt, bool callDelayFinished) {
  delayToInterrupt->InterruptReset(callDelayFinished);
}

// Its owner

void PickBonusPresentationBase::Initialize() {
  // Both showing a host and restoring a player's picks call this. The second call must do nothing,
  // or the listeners would be added twice.
  if (std::exchange(initialized, true)) return;
  std::vector<int> indices;
  for (const Ref<IPickButton>& button : pickButtonContainer->PickButtons()) {
    if (button) indices.push_back(button->PickIndex());
  }
  if (dataHolder) {
    dataHolder->SetAvailablePickIndices(indices, -1);
    dataHolder->NothingCame.Add(this, &PickBonusPresentationBase::GoOnWithout);
  }
  pickButtonContainer->OnPickSelected.Add(this, &PickBonusPresentationBase::OnPickSelected);
}

void PickBonusPresentationBase::Cleanup() {
  // Undoes Initialize only if it ran, and clears the flag so that the bonus can be set up again.
  if (!std::exchange(initialized, false)) return;
  numSelectedFlowsPlaying = 0;
  for (const Ref<IPickButton>& button : pickButtonContainer->PickButtons()) {
    if (button) button->SetPicked(false);
  }
  if (dataHolder) {
    dataHolder->ResetData();
    dataHolder->NothingCame.Remove(this, &PickBonusPresentationBase::GoOnWithout);
  }
  pickedIndices.clear();
  pickButtonContainer->OnPickSelected.Remove(this, &PickBonusPresentationBase::OnPickSelected);
}

// The chain

void PickBonusPresentationBase::StartPresentation() {
  StartDelay(introFlow, {this, &PickBonusPresentationBase::OnIntroDelayComplete});
}

void PickBonusPresentationBase::StartRound() {
  StartDelay(roundInitializeFlow, {this, &PickBonusPresentationBase::OnRoundInitializeCompleted});
}

void PickBonusPresentationBase::StartIdleFlow() { StartDelay(idleFlow); }

void PickBonusPresentationBase::StopIdleFlow() {
  // The idle flow is broken off before the flow that puts the buttons back to rest, so the two
  // don't overlap.
  InterruptDelay(idleFlow, true);
  StartDelay(stopIdleFlow);
}

// The flow of a bonus that was cleaned up meanwhile doesn't count any more.
void PickBonusPresentationBase::OnPickSelectedFlowCompleted(IDelayElement&) {
  // Only the last flow to end goes on: with two playing, the first end leaves 1 and returns, the
  // second reaches 0. Testing for 0 first keeps the count from going negative.
  if (numSelectedFlowsPlaying == 0 || --numSelectedFlowsPlaying != 0) return;
  if (picksRemaining == 0) {
    PickCycleComplete();
  } else if (restartIdleAfterSelectedFlow) {
    StartIdleFlow();
  }
}

void PickBonusPresentationBase::PickCycleComplete() {
  StartDelay(pickCycleCompleteFlow, {this, &PickBonusPresentationBase::OnPickCycleCompleteCompleted});
}

void PickBonusPresentationBase::OnPickCycleCompleteCompleted(IDelayElement&) {
  // The final cycle goes straight to the summary and skips roundCleanupFlow, as does a bonus
  // without a data holder.
  if (!dataHolder || dataHolder->IsFinalCycle()) return StartSummary();
  StartDelay(roundCleanupFlow, {this, &PickBonusPresentationBase::OnRoundCleanupCompleted});
}

void PickBonusPresentationBase::OnRoundCleanupCompleted(IDelayElement&) {
  // When the data holder has no further cycle to start, the bonus still ends properly through the
  // summary.
  if (!dataHolder || !dataHolder->StartNextCycle()) return StartSummary();
  StartRound();
}

void PickBonusPresentationBase::StartSummary() {
  StartDelay(summaryFlow, {this, &PickBonusPresentationBase::OnSummaryCompleted});
}

void PickBonusPresentationBase::StartOutro() {
  StartDelay(outroFlow, {this, &PickBonusPresentationBase::OnOutroCompleted});
}

// What shows the picks would wait for ever.
void PickBonusPresentationBase::GoOnWithout() {
  // Interrupted without their callbacks, the flows don't complete the cycle as well. The end is
  // then told directly, past summary and outro.
  for (const DelayObject& flow : pickFlows) InterruptDelay(flow, false);
  InvokeAllPicksComplete();
}

// Picks

bool PickBonusPresentationBase::Refuse(IPickButton& pickButton) const {
  // No picks remaining counts as used up only after something was picked. Before the first pick a
  // count of 0 lets the touch through.
  const bool usedUp = dataHolder && picksRemaining == 0 && !pickedIndices.empty();
  // Clearing the flag is the refusal itself: the button reads it after the event and plays no
  // selection flow.
  if (usedUp) pickButton.SetPicked(false);
  return usedUp;
}

void PickBonusPresentationBase::TakePick(IPickButton& pickButton) {
  if (dataHolder) {
    // The index is saved before the request, so that the data holder knows the pick when it asks
    // for its data.
    dataHolder->SavePickedIndex(pickButton.PickIndex());
    dataHolder->RequestPickData();
  }
  StopIdleFlow();
  PlayPickFlow(pickFlows, pickButton.PickIndex());
}

// A button without a flow has shown itself at once, and the bonus goes on from it.
void PickBonusPresentationBase::PlayPickFlow(const std::vector<DelayObject>& flows, int pickIndex) {
  // The range is tested while the index is still signed, since -1 turned into size_t would be
  // huge. With three flows, index 3 has none and gets an empty DelayObject.
  const bool hasFlow = pickIndex >= 0 && pickIndex < static_cast<int>(flows.size());
  const DelayObject flow = hasFlow ? flows[static_cast<size_t>(pickIndex)] : DelayObject();
  // Counted before the flow starts, because a flow that ends at once would otherwise find 0 and be
  // ignored.
  ++numSelectedFlowsPlaying;
  flow->PerformDelayAction({this, &PickBonusPresentationBase::OnPickSelectedFlowCompleted});
}

void SequentialPickBonusPresentation::Describe(Fields& fields) {
  PickBonusPresentationBase::Describe(fields);
  fields(NAMED(interruptPreviousPick));
}

void SequentialPickBonusPresentation::OnPickSelected(IPickButton& pickButton) {
  if (Refuse(pickButton)) return;
  if (interruptPreviousPick && numSelectedFlowsPlaying > 0 && !pickedIndices.empty()) {
    // Read before TakePick saves the new index, so the last entry is still the earlier pick.
    const int previous = pickedIndices.back();
    if (previous >= 0 && previous < static_cast<int>(pickFlows.size())) {
      pickFlows[static_cast<size_t>(previous)]->InterruptReset(false);
      // The interrupted flow won't call back, so its count is taken away by hand. TakePick then
      // raises it to 1, and the end of the new flow moves the bonus on.
      numSelectedFlowsPlaying = 0;
    }
  }
  TakePick(pickButton);
}

void SimultaneousPickBonusPresentation::Describe(Fields& fields) {
  PickBonusPresentationBase::Describe(fields);
  fields(NAMED(deselectedFlows));
}

void SimultaneousPickBonusPresentation::Initialize() {
  // Must be asked before the base method, which sets the flag; afterwards the listener would never
  // be added.
  if (!Initialized()) {
    PickButtonContainer()->OnPickDeSelected.Add(this, &SimultaneousPickBonusPresentation::OnPickDeselected);
  }
  PickBonusPresentationBase::Initialize();
}

void SimultaneousPickBonusPresentation::Cleanup() {
  // The base method clears the flag, so the listener has to go first.
  if (Initialized()) {
    PickButtonContainer()->OnPickDeSelected.Remove(this, &SimultaneousPickBonusPresentation::OnPickDeselected);
  }
  PickBonusPresentationBase::Cleanup();
}

void SimultaneousPickBonusPresentation::OnPickSelected(IPickButton& pickButton) {
  if (!Refuse(pickButton)) TakePick(pickButton);
}

void SimultaneousPickBonusPresentation::OnPickDeselected(IPickButton& pickButton) {
  if (dataHolder) dataHolder->DeSelectPickIndex(pickButton.PickIndex());
  StopIdleFlow();
  // Deselection flows share the counter with the pick flows, so the cycle can't complete while one
  // is still playing.
  PlayPickFlow(deselectedFlows, pickButton.PickIndex());
}

void AutoFinalSequentialPickPresentation::OnPickSelectedFlowCompleted(IDelayElement& delay) {
  SequentialPickBonusPresentation::OnPickSelectedFlowCompleted(delay);
  // Takes the last pick for the player when there is no choice left: one pick remaining and one
  // button unpicked. With one pick but two buttons, the player still chooses.
  if (picksRemaining != 1) return;
  const auto left = PickButtonContainer()->AvailablePickButtons();
  if (left.size() != 1) return;
  // The flag is set by hand because OnPickSelected is called directly. The button raises no event,
  // and its own selection flow doesn't play.
  left.front()->SetPicked(true);
  OnPickSelected(*left.front());
}

// The player comes back

void PickBonusPresentationBase::HandlePowerHitData(const INetworkData& powerHitData) {
  if (!dataHolder) return;
  dataHolder->RequestPowerhitData(powerHitData);
  for (const int index : pickedIndices) {
    // Marks the button without raising a pick event, so nothing is requested or played again. An
    // index without a button is skipped.
    if (const Ref<IPickButton> button = pickButtonContainer->Item(index)) button->SetPicked(true);
  }
}

void PickBonusPresentationBase::LoadOnPowerHit() {
  StartDelay(powerhitLoadedFlow, {this, &PickBonusPresentationBase::OnPowerhitLoadFlowComplete});
}

void PickBonusPresentationBase::OnPowerhitLoadFlowComplete(IDelayElement&) {
  // Goes over a copy, so a flow that changes pickedIndices can't upset the loop. These flows have
  // no callback and don't touch the count of playing flows.
  for (const int index : std::vector(pickedIndices)) {
    const bool hasFlow = index >= 0 && index < static_cast<int>(pickPowerHitFlows.size());
    if (hasFlow) pickPowerHitFlows[static_cast<size_t>(index)]->PerformDelayAction({});
  }
}

void PickBonusPresentationBase::RunOnPowerHit() {
  StartDelay(powerhitControlFlow, {this, &PickBonusPresentationBase::OnPowerHitControlFlowComplete});
}

void PickBonusPresentationBase::ResumeAfterPowerHit() {
  if (playSummaryOnPowerhit) {
    StartSummary();
  } else if (picksRemaining != 0) {
    StartIdleFlow();
  } else {
    // The player left after the last pick of a cycle, so the bonus goes on from the end of that
    // cycle.
    PickCycleComplete();
  }
}

// As a step

void DelayedPickPresentation::PerformDelayAction(const DelayCallback& delayFinished) {
  // Stored first, so that the caller is called back even when there is no presentation to play.
  delayComplete.Add(delayFinished);
  if (!pickPresentation) return InterruptReset(true);
  // The local copy keeps the calls below on one presentation, even if the field changes meanwhile.
  const auto presentation = pickPresentation;
  // Listens before starting, since the presentation could end at once.
  presentation->AllPicksComplete.AddUnique(this, &DelayedPickPresentation::OnPickPresentationComplete);
  presentation->Initialize();
  performPowerHit ? presentation->RunOnPowerHit() : presentation->StartPresentation();
}

void DelayedPickPresentation::InterruptReset(bool callDelayFinished) {
  // The presentation is released before the callbacks run, so one that starts this step again
  // finds it cleaned up.
  Cleanup();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void DelayedPickPresentation::Cleanup() {
  if (!pickPresentation) return;
  // Stops listening first, so that nothing told while stopping comes back as a completed bonus.
  pickPresentation->AllPicksComplete.Remove(this, &DelayedPickPresentation::OnPickPresentationComplete);
  pickPresentation->StopPresentation();
  pickPresentation->Cleanup();
}

}  // namespace Games::Shared
