/*
 * Shows what each character awards, presents these awards one at a time, and marks the characters
 * who are sure to be called. CharacterAwardController needs UpdateData first, as slots are checked
 * against that data; it then fills in the numbers and passes credits to the total window and
 * multipliers to their own. PresentCharacterAward holds off further ones until
 * StopCharacterAwardPresentation. GuaranteedCallController treats the slots as a ring, brings
 * marks in and out with routines, and can work out from the calls so far which marks still stand.
 */
#include "GossipAwards.h"

#include "../ClipParts.h"
#include "../GabbloWirthUtilities.h"

namespace Games::GabbloWirth {

using enum GossipBonusAwardType;

static const Registered<CharacterAwardAnimations> registeredCharacterAwardAnimations;
static const Registered<CharacterAwardValues> registeredCharacterAwardValues;
static const Registered<CharacterAwardController> registeredCharacterAwardController;
static const Registered<GuaranteedCallsTextController> registeredGuaranteedCallsTextController;
static const Registered<GuaranteedCallController> registeredGuaranteedCallController;

// The numbers of one neighbour

void CharacterAwardAnimations::Describe(Fields& fields) {
  fields(NAMED(creditDimAnimation, creditLitAnimation, creditFlashAnimation, callsFlashAnimation,
               callsAndMultiplierDimAnimation, callsAndMultiplierLitAnimation));
}

void CharacterAwardValues::Describe(Fields& fields) {
  fields(NAMED(callsValuesParent, callsValues, callsAnimation, creditValuesParent, creditValues, creditAnimation,
               multiplierValuesParent, multiplierValues, multiplierAnimation, characterAwardAnimations));
}

void CharacterAwardValues::SetCallsValue(int calls) {
  Write(callsValues, Format(calls == 1 ? "+{0} CALL" : "+{0} CALLS", calls));
}
void CharacterAwardValues::SetCreditValue(std::int64_t credits) {
  Write(creditValues, GabbloWirthUtilities::GetCreditDisplayValue(credits));
}
void CharacterAwardValues::SetMultiplierValue(int multiplier) { Write(multiplierValues, Format("{0}X", multiplier)); }

void CharacterAwardValues::ShowValue(const Ref<SceneObject>& parent, const Ref<ClipPlayer>& animation,
                                     const Ref<Clip>& clip, bool show) {
  Switch(parent, show);
  // The cast gives both branches the type void, as the conditional operator needs. Hiding stops
  // the player, whatever clip it was given.
  show ? void(PlayFromStart(animation, clip)) : StopClips(animation);
}

void CharacterAwardValues::ShowCreditsValue(bool show, bool dim) {
  // The clips are looked up before it is known whether to show or hide, so
  // characterAwardAnimations must be set even for hiding.
  const auto& clips = *characterAwardAnimations;
  ShowValue(creditValuesParent, creditAnimation, dim ? clips.creditDimAnimation : clips.creditLitAnimation, show);
}

void CharacterAwardValues::ShowCallsValue(bool show, bool dim) {
  const auto& clips = *characterAwardAnimations;
  ShowValue(callsValuesParent, callsAnimation,
            dim ? clips.callsAndMultiplierDimAnimation : clips.callsAndMultiplierLitAnimation, show);
}

void CharacterAwardValues::ShowMultiplierValue(bool show, bool dim) {
  const auto& clips = *characterAwardAnimations;
  ShowValue(multiplierValuesParent, multiplierAnimation,
            dim ? clips.callsAndMultiplierDimAnimation : clips.callsAndMultiplierLitAnimation, show);
}

void CharacterAwardValues::Flash(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip, bool start) {
  if (start) {
    PlayFromStart(animation, clip);
  } else {
    StopClips(animation);
    // Stopping alone would leave the numbers as they were in the middle of the flash. Sampling the
    // clip at time 0 puts them back to its beginning.
    AnimationExtensions::SampleAnimationWithoutPlaying(animation, clip, 0);
  }
}

void CharacterAwardValues::FlashCreditsValue(bool start) {
  // The number must be visible before it can flash. The lit clip started here gives way at once to
  // the flash on the same player. Ending the flash does not hide the number.
  if (start) ShowCreditsValue(true, false);
  Flash(creditAnimation, characterAwardAnimations->creditFlashAnimation, start);
}

void CharacterAwardValues::FlashCreditsAndCallsValue(bool start) {
  FlashCreditsValue(start);
  if (start) ShowCallsValue(true, false);
  Flash(callsAnimation, characterAwardAnimations->callsFlashAnimation, start);
}

// Those of all

void CharacterAwardController::Describe(Fields& fields) {
  fields(NAMED(characterAwardValues, totalBonusTextController, multiplierWindowController, currentCallData));
}

void CharacterAwardController::UpdateData(const IGossipBonusParameters& data) {
  gossipBonusData = data;
  SetupWasAwarded();
}

void CharacterAwardController::SetupWasAwarded() {
  // Starting from false drops the marks of earlier data. With four characters and the callers 2, 3
  // and 0, only slot 1 stays false. Somebody who calls twice is simply marked again.
  wasAwarded.assign(static_cast<size_t>(gossipBonusData.Characters()), false);
  for (int call = 0; call < gossipBonusData.Callers(); ++call) {
    wasAwarded[static_cast<size_t>(gossipBonusData.CallerOf(call))] = true;
  }
}

CharacterAwardValues* CharacterAwardController::ValuesOf(int slot) const {
  // The smaller count wins: with five sets of numbers and four characters, slot 4 gives nothing.
  // The methods that index the data by slot rely on this check, and StopCharacterAwardPresentation
  // relies on -1 giving nothing.
  const int slots = std::min(static_cast<int>(characterAwardValues.size()), gossipBonusData.Characters());
  return slot >= 0 && slot < slots ? characterAwardValues[static_cast<size_t>(slot)].Get() : nullptr;
}

void CharacterAwardController::UpdateCharacterText(int slot) {
  CharacterAwardValues* const values = ValuesOf(slot);
  if (!values) return;
  const std::int64_t award = gossipBonusData.CharacterAwardValues[static_cast<size_t>(slot)];
  values->SetCreditValue(award);
  values->SetCallsValue(gossipBonusData.ExtraCalls[static_cast<size_t>(slot)]);
  // The same award is written as credits and as a multiplier, so 3 also becomes "3X". The award
  // type decides later which of the labels is shown.
  values->SetMultiplierValue(static_cast<int>(award));
}

void CharacterAwardController::ShowCharacterAward(int slot, bool dim) {
  CharacterAwardValues* const values = ValuesOf(slot);
  if (!values) return;
  UpdateCharacterText(slot);
  // A multiplier returns here, so its award does not appear as credits as well.
  if (TypeOf(slot) == Multiplier) return values->ShowMultiplierValue(true, dim);
  if (TypeOf(slot) == CallsAndCredits) values->ShowCallsValue(true, dim);
  values->ShowCreditsValue(true, dim);
}

bool CharacterAwardController::ShowCharacterAward(int slot) {
  // ValuesOf is asked first, which keeps the slot within wasAwarded. Where it gives nothing, the
  // call below does nothing either and the result is false.
  const bool awarded = ValuesOf(slot) && wasAwarded[static_cast<size_t>(slot)];
  ShowCharacterAward(slot, !awarded);
  return awarded;
}

void CharacterAwardController::ShowAllCharacterAwards() {
  for (int slot = 0; slot < gossipBonusData.Characters(); ++slot) ShowCharacterAward(slot);
}

void CharacterAwardController::ShowCharacterAwards(int numberOfCharacters) {
  // Calls are counted here, not slots, and CallerOf turns one into the other. The count is capped:
  // 7 asked for with five characters shows calls 0 to 4. They are lit without a look at
  // wasAwarded.
  for (int call = 0; call < std::min(numberOfCharacters, gossipBonusData.Characters()); ++call) {
    ShowCharacterAward(gossipBonusData.CallerOf(call), false);
  }
}

void CharacterAwardController::ShowGuaranteedCalls(int slot) {
  CharacterAwardValues* const values = ValuesOf(slot);
  if (!values) return;
  values->SetCallsValue(gossipBonusData.ExtraCalls[static_cast<size_t>(slot)]);
  values->ShowCallsValue(true, false);
}

void CharacterAwardController::HideAllCharacterAwards() {
  for (const auto& values : characterAwardValues) {
    if (!values) continue;
    values->ShowCreditsValue(false, false);
    values->ShowMultiplierValue(false, false);
    values->ShowCallsValue(false, false);
  }
}

bool CharacterAwardController::HasMultiplied(int slot) const {
  // With five characters a multiplier counts as used up once five calls have been presented.
  // TypeOf throws for a slot outside the data, so callers must have checked the slot.
  return TypeOf(slot) == Multiplier && currentCallData->CallsPresented() >= gossipBonusData.Characters();
}

float CharacterAwardController::PresentCharacterAward(int slot) {
  CharacterAwardValues* const values = ValuesOf(slot);
  // The order matters: HasMultiplied may only be asked after the slot has proved valid. A refused
  // call returns 0 and leaves a running presentation as it is.
  if (presentingIndex != -1 || !values || HasMultiplied(slot)) return 0;
  presentingIndex = slot;
  UpdateCharacterText(slot);
  if (TypeOf(slot) == Multiplier) {
    values->ShowMultiplierValue(true, false);
    const std::int64_t times = gossipBonusData.CharacterAwardValues[static_cast<size_t>(slot)];
    return multiplierWindowController->ShowMultiplierWindow(static_cast<int>(times));
  }
  TypeOf(slot) == CallsAndCredits ? values->FlashCreditsAndCallsValue(true) : values->FlashCreditsValue(true);
  // The total rolls from the value before this call to the one with it, so currentCallData must
  // already stand at the call being presented.
  return totalBonusTextController->ShowAndRollupCredits(currentCallData->PreviousCallTotalBonusValue(),
                                                        currentCallData->CurrentCallTotalBonusValue());
}

void CharacterAwardController::StopCharacterAwardPresentation(bool slam, bool lastCall) {
  // Clearing the index lets the next presentation start. When none is running the slot is -1,
  // ValuesOf gives nothing, and the call ends without effect.
  const int slot = std::exchange(presentingIndex, -1);
  CharacterAwardValues* const values = ValuesOf(slot);
  if (!values) return;
  if (TypeOf(slot) == Multiplier) {
    // After the last call the multiplier window stays open. The total window below is likewise
    // left alone then, unless the presentation is slammed, where SlamAwardPresentation is told
    // about the last call.
    if (!lastCall) multiplierWindowController->HideMultiplierWindow();
    return;
  }
  TypeOf(slot) == CallsAndCredits ? values->FlashCreditsAndCallsValue(false) : values->FlashCreditsValue(false);
  if (slam) {
    totalBonusTextController->SlamAwardPresentation(lastCall);
  } else if (!lastCall) {
    totalBonusTextController->HideTotalBonusWindow();
  }
}

void CharacterAwardController::SlamCharacterAwardPresentation(bool lastCall) {
  StopRoutines();
  StopCharacterAwardPresentation(true, lastCall);
}

// Who is sure to be called

void GuaranteedCallsTextController::ShowGuaranteedCallsWindow() {
  Switch(background, true);
  Switch(guaranteedCallsRoot, true);
}

void GuaranteedCallsTextController::SetExtraCalls(int currentExtraCalls) {
  Switch(moreCallsToToggle, true);
  Write(moreCallsTextObjects, Format(currentExtraCalls == 1 ? "{0} MORE CALL!" : "{0} MORE CALLS!", currentExtraCalls));
}

void GuaranteedCallsTextController::HideGuaranteedCallsWindow() {
  for (const auto& part : {background, guaranteedCallsRoot, moreCallsToToggle}) Switch(part, false);
}

void GuaranteedCallController::Describe(Fields& fields) {
  fields(NAMED(textController, outlineController, animators, animateIn, animateOut));
  // The names in the data differ from those of the members here, so they are written out instead
  // of coming from NAMED.
  fields("onAnimateInMono, onAnimateOutMono", onAnimateIn, onAnimateOut);
}

Ref<SpriteSequencePlayer> GuaranteedCallController::AnimatorOf(int slot) const {
  return slot >= 0 && slot < static_cast<int>(animators.size()) ? animators[static_cast<size_t>(slot)] : nullptr;
}

float GuaranteedCallController::AnimateAllCallsIn(int firstIndex, int numberOfCalls) {
  StartRoutine(AnimateIn(firstIndex, numberOfCalls));
  // This must match the waits in AnimateIn, one for each call and one more at the end. With a
  // sequence of 0.5 seconds, three calls take 2 seconds.
  return DurationOf(animateIn) * static_cast<float>(numberOfCalls + 1);
}

Routine GuaranteedCallController::AnimateIn(int firstIndex, int numberOfCalls) {
  textController->ShowGuaranteedCallsWindow();
  int slot = firstIndex;
  for (int call = 1; call <= numberOfCalls; ++call) {
    outlineController->SetOutlineColor(slot, outlineController->GuaranteedCallColor());
    outlineController->SetOutlineActive(slot, true);
    if (const auto animator = AnimatorOf(slot)) animator->Play(animateIn);
    onAnimateIn->PerformDelayAction({});
    co_await Seconds(DurationOf(animateIn));
    // The number goes up only after the mark has come in, so the text counts 1, 2, 3 along with
    // the marks.
    textController->SetExtraCalls(call);
    slot = GossipBonusUtilities::GetNextCharacterIndex(slot, static_cast<int>(animators.size()));
  }
  // One more sequence length leaves time to read the final number before the window goes.
  co_await Seconds(DurationOf(animateIn));
  textController->HideGuaranteedCallsWindow();
}

float GuaranteedCallController::AnimateCharacterOut(int slot) {
  StartRoutine(AnimateOut(slot));
  return DurationOf(animateOut);
}

Routine GuaranteedCallController::AnimateOut(int slot) {
  const Ref<SpriteSequencePlayer> animator = AnimatorOf(slot);
  if (animator) animator->Play(animateOut);
  onAnimateOut->PerformDelayAction({});
  // The animator is switched off only when its sequence has run out, or the way out would not be
  // seen.
  co_await Seconds(DurationOf(animateOut));
  Switch(animator, false);
}

void GuaranteedCallController::ShowGuaranteedCall(int slot) {
  const Ref<SpriteSequencePlayer> animator = AnimatorOf(slot);
  if (!animator || !animateIn) return;
  Switch(animator, true);
  // Holding the last frame of the way in gives the look of a finished mark without playing it.
  // That frame is taken from animateIn, which is why nothing is shown without the sequence.
  animator->HoldFrame(animateIn, animateIn->Count() - 1);
}

void GuaranteedCallController::HideAllGuaranteedCalls() {
  for (const auto& animator : animators) {
    if (animator) animator->Stop();
    Switch(animator, false);
  }
}

void GuaranteedCallController::InterruptAndHide() {
  // The routines must end first. A waiting AnimateIn would otherwise go on to bring in marks and
  // write the text after all has been hidden.
  StopRoutines();
  HideAllGuaranteedCalls();
  textController->HideGuaranteedCallsWindow();
}

void GuaranteedCallController::SetAsGuaranteedCall(std::vector<bool>& marks, int slot, int calls) {
  const int slots = static_cast<int>(marks.size());
  // Counting from 1 leaves out the slot itself, unless the calls go all the way round. With five
  // slots, 3 calls from slot 3 mark 4, 0 and 1. The cap spares further rounds, which would mark
  // the same slots, and with no slots the loop does not run, so nothing is divided by zero.
  for (int call = 1; call <= std::min(calls, slots); ++call) marks[static_cast<size_t>((slot + call) % slots)] = true;
}

std::vector<bool> GuaranteedCallController::MarksAfter(int pickedIndex, int callsPresented,
                                                       const std::vector<int>& extraCalls) {
  const int slots = static_cast<int>(extraCalls.size());
  std::vector<bool> marks(extraCalls.size());
  int caller = pickedIndex;
  // The calls are played again from the picked one. A caller first adds marks behind himself, then
  // the next in the ring loses his, since his turn has come. With the extra calls 3, 0, 1, 0, 0
  // from slot 0, the first call marks 1, 2 and 3 and clears 1; the second adds none and clears 2,
  // so after two calls only 3 is marked.
  for (int call = 0; call < callsPresented && slots > 0; ++call) {
    SetAsGuaranteedCall(marks, caller, extraCalls.at(static_cast<size_t>(caller)));
    caller = GossipBonusUtilities::GetNextCharacterIndex(caller, slots);
    marks.at(static_cast<size_t>(caller)) = false;
  }
  return marks;
}

void GuaranteedCallController::SnapOnGuaranteedCalls(int pickedIndex, int callsPresented, int totalCalls,
                                                     const std::vector<int>& extraCalls) {
  const std::vector<bool> marks = MarksAfter(pickedIndex, callsPresented, extraCalls);
  const int slots = static_cast<int>(marks.size());
  // The look ahead begins one call later, because MarksAfter has already cleared whoever comes
  // right after the presented calls. With 2 presented of 5 in all, calls 3, 4 and 5 are checked,
  // so a mark beyond the last call is not shown. Marks are only added here; old ones must be
  // hidden beforehand.
  for (int call = callsPresented + 1; call <= totalCalls && slots > 0; ++call) {
    const int slot = GossipBonusUtilities::GetIndexAfterCalls(pickedIndex, call, slots);
    if (marks.at(static_cast<size_t>(slot))) ShowGuaranteedCall(slot);
  }
}

}  // namespace Games::GabbloWirth
