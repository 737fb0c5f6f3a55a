/*
 * Takes the ring of neighbours from an empty stage through the chain of calls to the summed-up
 * total. The steps that need the bonus data each keep a copy that UpdateData hands them, while the
 * shared CurrentCallData says how many calls have been told, so the chain can go on where it
 * stopped. The calls run as nested routines, each waiting for the seconds that the stage and award
 * controllers return. A hurried player breaks them off through the quick results, which report
 * back by an event. The summary likewise ends when the total window raises its own event.
 */
#include "GossipSteps.h"

namespace Games::GabbloWirth {

static const Registered<DelayedGossipBonusSetup> registeredDelayedGossipBonusSetup;
static const Registered<DelayedFlipCharacters> registeredDelayedFlipCharacters;
static const Registered<DelayedGossipBonusPowerhitSetup> registeredDelayedGossipBonusPowerhitSetup;
static const Registered<DelayedPresentCalls> registeredDelayedPresentCalls;
static const Registered<DelayedPresentQuickResults> registeredDelayedPresentQuickResults;
static const Registered<DelayedPresentSummary> registeredDelayedPresentSummary;
static const Registered<DelayedGossipBonusCleanup> registeredDelayedGossipBonusCleanup;

// Before the pick

void DelayedGossipBonusSetup::Describe(Fields& fields) {
  fields(NAMED(characterSlotsController, dimController, characterAwardController, totalBonusTextController,
               outlinesController));
}

// All of this happens at once, without waiting. The dark is lifted here for the whole ring, and
// PresentChain lowers it again before the first call.
void DelayedGossipBonusSetup::Perform() {
  characterSlotsController->SetupCharacters();
  characterAwardController->HideAllCharacterAwards();
  dimController->DimCharacters(false);
  totalBonusTextController->HideTotalBonusWindow();
  outlinesController->SetAllOutlinesActive(false);
  Finish();
}

// The instant way never enters the timed one, so it ends within this call. Otherwise DelayForTime
// gives the wait, which is as long as the slowest neighbour takes.
void DelayedFlipCharacters::Perform() {
  if (!flipInstantly) return TimedStep::Perform();
  characterAnimationsController->FlipCharactersInstantly();
  Finish();
}

Routine DelayedFlipCharacters::DelayForTime() {
  const float longest = characterAnimationsController->FlipCharacters();
  co_await Seconds(longest);
}

// The player comes back

void DelayedGossipBonusPowerhitSetup::Describe(Fields& fields) {
  fields(NAMED(outlinesController, guaranteedCallController, characterAwardController, currentCallData));
}

// Puts back what the calls already told would have left: the outline of whoever was picked, the
// awards so far and the guaranteed marks still open. PresentChain starts from the same count, so
// both must see the same CurrentCallData.
void DelayedGossipBonusPowerhitSetup::Perform() {
  const int presented = currentCallData->CallsPresented();
  outlinesController->SetOutlineColor(gossipData.PickedIndex, outlinesController->SelectedColor());
  outlinesController->SetOutlineActive(gossipData.PickedIndex, true);
  characterAwardController->ShowCharacterAwards(presented);
  guaranteedCallController->SnapOnGuaranteedCalls(gossipData.PickedIndex, presented, gossipData.TotalCalls,
                                                  gossipData.ExtraCalls);
  Finish();
}

// The calls

void DelayedPresentCalls::Describe(Fields& fields) {
  fields(NAMED(characterAnimationsController, outlineController, dimController, messageBubbleController,
               arrowDisplayController, guaranteedCallController, characterAwardController, characterSlotsController,
               currentCallData));
  // These keys differ from the member names, so they are written out by hand, in the same order as
  // the members that follow.
  fields("onPresentQuckCallDelayMono, onPresentQuckCallInvalidDelayMono", onPresentQuickCall,
         onPresentQuickCallInvalid);
}

// Where nobody is there to begin, or the reply says nothing of him, there is nothing to tell.
void DelayedPresentCalls::Perform() {
  const auto picked = characterSlotsController->CharacterAt(gossipBonusData.PickedIndex);
  if (!picked || currentCallData->CallsPresented() < 0) return Finish();
  // Kept for the whole chain, because the bubbles speak the lines of whoever was picked, whoever
  // is calling.
  pickedCharacterMessages = picked->characterMessages;
  StartRoutine(PresentChain());
}

Routine DelayedPresentCalls::PresentChain() {
  const int presented = currentCallData->CallsPresented();
  guaranteedCalls =
      GuaranteedCallController::MarksAfter(gossipBonusData.PickedIndex, presented, gossipBonusData.ExtraCalls);
  dimController->DimCharacters(true);
  int caller = gossipBonusData.CallerOf(presented);
  // With 5 calls in all and 2 presented, this counts 3, 2, 1. PresentCall reads the first and the
  // last call from this counter.
  for (callsRemaining = gossipBonusData.TotalCalls - presented; callsRemaining > 0; --callsRemaining) {
    co_await PresentCall(caller);
    // Counted only after the call has played to its end, so one that is broken off does not count
    // as presented.
    currentCallData->IncrementCurrentCall();
    caller = GossipBonusUtilities::GetNextCharacterIndex(caller, gossipBonusData.Characters());
  }
  Finish();
}

Routine DelayedPresentCalls::PresentCall(int caller) {
  const int picked = gossipBonusData.PickedIndex;
  const int next = GossipBonusUtilities::GetNextCharacterIndex(caller, gossipBonusData.Characters());
  const int extraCalls = gossipBonusData.ExtraCalls.at(static_cast<size_t>(caller));
  const bool firstCall = callsRemaining == gossipBonusData.TotalCalls;
  lastCall = callsRemaining == 1;
  // With slot 2 picked and slot 5 making the last call, slot 2 is rung. If the last call is also
  // the only one, slot 2 is the caller himself and rings his neighbour instead.
  const int receiver = lastCall && caller != picked ? picked : next;  // nobody telephones himself
  // Slam and the quick results need both indices after this routine has been stopped, so they live
  // in the step, as lastCall does.
  currentCallerIndex = caller;
  currentReceiverIndex = receiver;
  outlineController->SetOutlineColor(
      caller, caller == picked ? outlineController->SelectedColor() : outlineController->ActiveCallerColor());
  outlineController->SetOutlineActive(caller, true);
  if (extraCalls > 0) {
    characterAwardController->ShowGuaranteedCalls(caller);
    // The new marks must be in before the receiver is tested below, so that a mark this call gives
    // him is also taken down by it.
    GuaranteedCallController::SetAsGuaranteedCall(guaranteedCalls, caller, extraCalls);
    const float comeIn = guaranteedCallController->AnimateAllCallsIn(receiver, extraCalls);
    co_await Seconds(comeIn);
  }
  if (lastCall) {
    const float wayBack = arrowDisplayController->DisplayArrowObjects(caller, picked);
    co_await Seconds(wayBack);
  }
  if (guaranteedCalls.at(static_cast<size_t>(receiver))) {
    // A mark is used up by the call it promised.
    guaranteedCalls[static_cast<size_t>(receiver)] = false;
    const float goesOut = guaranteedCallController->AnimateCharacterOut(receiver);
    co_await Seconds(goesOut);
  }
  co_await PresentTalk(caller, receiver, firstCall);
  const float award = characterAwardController->PresentCharacterAward(caller);
  co_await Seconds(award);
  characterAwardController->StopCharacterAwardPresentation(false, lastCall);
  // Whoever was picked keeps his frame through the whole chain.
  if (caller != picked) outlineController->SetOutlineActive(caller, false);
  // Before the last call the receiver stays lit and framed, since he is the next caller. After it,
  // a picked receiver is already lit. What remains is the single call, where the picked one was
  // the caller and has just gone dark, so the two change places.
  if (!lastCall || receiver == picked) co_return;
  // Whoever began the gossip stands there alone while it is summed up.
  outlineController->SetOutlineActive(receiver, false);
  dimController->SetDimState(receiver, true);
  dimController->SetDimState(picked, false);
}

// The answer overlaps the end of the ringing.
Routine DelayedPresentCalls::PresentTalk(int caller, int receiver, bool firstCall) {
  const auto slot = static_cast<size_t>(caller);
  // The picked one keeps his own colour even when he is called.
  if (receiver != gossipBonusData.PickedIndex) {
    outlineController->SetOutlineColor(receiver, outlineController->ActiveCallerColor());
  }
  outlineController->SetOutlineActive(receiver, true);
  dimController->SetDimState(caller, false);
  // A call of 3 seconds and an answer of 1 let the answer begin after 2, so both end together.
  // Where the answer is the longer, the difference is negative and the wait below becomes zero.
  const float rings = characterAnimationsController->PlayCallAnimation(caller) -
                      characterAnimationsController->GetAnswerDuration(receiver);
  co_await Seconds(std::max(0.f, rings));
  dimController->SetDimState(receiver, false);
  const float talks = characterAnimationsController->PlayAnswerAnimation(receiver);
  const GossipBonusAwardType type = gossipBonusData.AwardTypes.at(slot);
  // A caller whose award has already multiplied gets no bubble, but the talk still takes its time.
  const bool hasNews = !characterAwardController->HasMultiplied(caller);
  if (hasNews) {
    messageBubbleController->ShowMessageBubble(caller, type, gossipBonusData.CharacterAwardValues.at(slot));
  }
  if (hasNews && pickedCharacterMessages) {
    messageBubbleController->SetMessageText(*pickedCharacterMessages, firstCall, lastCall,
                                            type == GossipBonusAwardType::Multiplier);
  }
  co_await Seconds(talks);
  dimController->SetDimState(caller, true);
  messageBubbleController->HideMessageBubble();
}

// The player is in a hurry

void DelayedPresentCalls::Slam() {
  // The routines stop first, or a waiting call could light or show something again after the
  // tidying below.
  StopRoutines();
  guaranteedCallController->InterruptAndHide();
  arrowDisplayController->InterruptAndHide();
  characterAwardController->SlamCharacterAwardPresentation(lastCall);
  // All frames go out before the picked one is lit again, so the order matters.
  outlineController->SetAllOutlinesActive(false);
  outlineController->SetOutlineActive(gossipBonusData.PickedIndex, true);
  characterAnimationsController->SlamCharacterPresentation(currentCallerIndex);
  characterAnimationsController->SlamCharacterPresentation(currentReceiverIndex);
  messageBubbleController->HideMessageBubble();
  dimController->DimCharacters(true);
}

void DelayedPresentCalls::PresentQuickResults() {
  // A second request while the results are running is ignored.
  if (std::exchange(displayingQuickResults, true)) return;
  Slam();
  // No call has begun, so there is no slot to start from, and the results are complete at once.
  if (currentCallerIndex < 0) return SlamQuickResults();
  StartRoutine(PresentQuickResultsInTurn());
}

Routine DelayedPresentCalls::PresentQuickResultsInTurn() {
  static constexpr float QUICK_RESULT_DISPLAY_TIME = 0.25f, QUICK_RESULT_DISPLAY_TIME_INVALID = 0.25f;
  int slot = currentCallerIndex;
  // The test comes last because the current caller may be the picked one, and the walk would
  // otherwise end before it began. Starting at slot 4 with slot 2 picked, it goes on until it
  // meets 2, which is not shown again.
  do {
    const bool awarded = characterAwardController->ShowCharacterAward(slot);
    (awarded ? onPresentQuickCall : onPresentQuickCallInvalid)->PerformDelayAction({});
    co_await Seconds(awarded ? QUICK_RESULT_DISPLAY_TIME : QUICK_RESULT_DISPLAY_TIME_INVALID);
    slot = GossipBonusUtilities::GetNextCharacterIndex(slot, gossipBonusData.Characters());
  } while (slot != gossipBonusData.PickedIndex);
  SlamQuickResults();
}

void DelayedPresentCalls::SlamQuickResults() {
  // The flag is cleared before the event is raised, so each run reports its end once, whether it
  // ran out or was cut short. The routine itself also comes here, as its last act.
  if (!std::exchange(displayingQuickResults, false)) return;
  StopRoutines();
  QuickResultsPresentationComplete();
}

// The flag and the listener are set before the results start, because with no call begun the event
// is raised inside PresentQuickResults.
void DelayedPresentQuickResults::Perform() {
  delayActive = true;
  presentCalls->QuickResultsPresentationComplete.AddUnique(this, &DelayedPresentQuickResults::ResultsComplete);
  presentCalls->PresentQuickResults();
}

void DelayedPresentQuickResults::Rest() {
  if (!std::exchange(delayActive, false)) return;
  // Removed before the slam, whose event would otherwise call Finish on a step being put to rest.
  presentCalls->QuickResultsPresentationComplete.Remove(this, &DelayedPresentQuickResults::ResultsComplete);
  presentCalls->SlamQuickResults();
}

// The end

void DelayedPresentSummary::Describe(Fields& fields) {
  fields(NAMED(totalBonusTextController, characterAwardController, arrowDisplayController, multiplierWindowController));
}

// Walks the callers in the order of their calls and takes the first multiplier. One that belongs
// to a neighbour who never called does not count.
int DelayedPresentSummary::MultiplierAmongCallers() const {
  for (int call = 0; call < gossipBonusData.Callers(); ++call) {
    const auto slot = static_cast<size_t>(gossipBonusData.CallerOf(call));
    if (gossipBonusData.AwardTypes[slot] == GossipBonusAwardType::Multiplier) {
      return static_cast<int>(gossipBonusData.CharacterAwardValues[slot]);
    }
  }
  return 1;
}

void DelayedPresentSummary::Perform() {
  arrowDisplayController->HideArrowObjects();
  characterAwardController->ShowAllCharacterAwards();
  multiplierWindowController->HideMultiplierWindow();
  totalBonusTextController->SummaryComplete.AddUnique(this, &DelayedPresentSummary::SummaryComplete);
  const int multiplier = MultiplierAmongCallers();
  // The win already contains the multiplier, so it is passed on whole either way.
  if (multiplier == 1) return totalBonusTextController->PresentSoloCreditSummary(gossipBonusData.TotalGossipBonusWin);
  totalBonusTextController->PresentMultiplierSummary(gossipBonusData.TotalGossipBonusWin, multiplier);
}

void DelayedPresentSummary::Rest() {
  // The slam below raises SummaryComplete itself, so this step must stop listening first.
  totalBonusTextController->SummaryComplete.Remove(this, &DelayedPresentSummary::SummaryComplete);
  totalBonusTextController->SlamSummaryPresentation();
}

void DelayedGossipBonusCleanup::Perform() {
  // The call steps take their place in the chain from this data, so it may go only when they are
  // done.
  currentCallData->ClearData();
  Finish();
}

}  // namespace Games::GabbloWirth
