/*
 * Opens an envelope and takes it through a chain of callbacks: the opening clip, the chart and the
 * nurse, the sound of the item, the reactions of both characters, and finally the caller's
 * callback. SlamReveal can cut in and bring about the end state at once. What the envelope holds
 * is not stored here but looked up by pickIndex in the shared scene constants whenever a stage
 * needs it. isRevealing tells late callbacks whether the reveal still goes on. The delayed step at
 * the end lets flows start these presentations by type.
 */
#include "EnvelopePresentation.h"

#include "CharacterReactionController.h"
#include "EyeExamRounds.h"
#include "HospitalChargesMeters.h"
#include "TypoPickController.h"
#include "games/core/TellEach.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::PttGrolle_6R {

using AnimationExtensions::EnsureClip;
using Kind = PettiGrolleEnvelopeType;
using Chart = HospitalChargesChartMeter;

static const Registered<EnvelopePickConstants> registeredEnvelopePickConstants;
static const Registered<EnvelopeConstants> registeredEnvelopeConstants;
static const Registered<EnvelopePresentation> registeredEnvelopePresentation;
static const Registered<DelayedEnvelopePresentation> registeredDelayedEnvelopePresentation;

// The order decides when several marks are set: a value that ends both the game and the round is
// NotCovered. A sub feature is recognised by comparing its name with those of the three
// controllers, and a name that none of them has throws.
Kind KindOfEnvelope(const PettiGrollePickValue& value) {
  if (value.EndsGame) return Kind::NotCovered;
  if (value.EndsRound) return Kind::WrongBill;
  if (!value.SubFeature) return Kind::Default;
  const auto scene = HospitalChargesSceneConstants::Instance();
  const std::string name = value.SubFeature->FeatureName();
  const auto is = [&](const auto& controller) { return controller && controller->FeatureName() == name; };
  if (is(scene->xRayPickController)) return Kind::XRay;
  if (scene->eyeExamConstants && is(scene->eyeExamConstants->pickController)) return Kind::EyeExam;
  if (is(scene->typoPickController)) return Kind::Typo;
  throw std::logic_error("Invalid pick in Petti Grolle Vidizovu Dovarud Bonus = See EnvelopePresentation");
}

// What is charged

void EnvelopeConstants::Describe(Fields& fields) {
  fields(NAMED(xRayEnvelopeValueFormat, typoEnvelopeName, eyeExamEnvelopeName, eyeExamMeterDisplay, xRayEnvelopeName,
               notCoveredEnvelopeName, envelopeOpenAudio, envelopeConstants, otherNurseReactions));
}

// The modulo brings a number of any size into the list: with three things for this envelope, 7
// gives index 1. A negative number turns into a large unsigned one, so the index still fits. The
// empty list is handled first, since a modulo by zero is undefined.
Ref<EnvelopePickConstants> EnvelopeConstants::GetEnvelopeDisplay(int pickIndex, int randomNumber) const {
  std::vector<Ref<EnvelopePickConstants>> things;
  std::ranges::copy_if(envelopeConstants, std::back_inserter(things),
                       [&](const auto& thing) { return thing && thing->pickIndex == pickIndex; });
  return things.empty() ? nullptr : things[static_cast<size_t>(randomNumber) % things.size()];
}

// The first entry of that type wins, and a type without an entry gives an empty DelayObject.
DelayObject EnvelopeConstants::GetNurseReaction(PettiGrolleEnvelopeType type) const {
  const auto found = std::ranges::find(otherNurseReactions, type, &NonDefaultNurseReaction::type);
  return found == otherNurseReactions.end() ? DelayObject() : found->flow;
}

// An envelope

void EnvelopePresentation::Describe(Fields& fields) {
  fields(NAMED(pickIndex, animationComponent, openAnimation, dimAnimation, resetAnimation, closedEnvelope, openEnvelope,
               dimEnvelope, valueDisplay, dimValueDisplay));
}

Counted<PettiGrollePickValue> EnvelopePresentation::Value() const {
  return HospitalChargesSceneConstants::Instance()->pickController->GetPickValue(pickIndex);
}

Ref<EnvelopePickConstants> EnvelopePresentation::Item() const {
  const auto scene = HospitalChargesSceneConstants::Instance();
  return scene->envelopes->GetEnvelopeDisplay(pickIndex, scene->randomNumberGenerator->GetRandomValue(pickIndex));
}

// At most one look is left active. When the wanted one is not set, the others are still switched
// off.
void EnvelopePresentation::Show(const Ref<SceneObject>& look) const {
  for (const Ref<SceneObject>& each : {closedEnvelope, openEnvelope, dimEnvelope}) {
    if (each) each->SetActive(each == look);
  }
}

void EnvelopePresentation::StayOpen() const {
  if (EnsureClip(animationComponent, openAnimation)) animationComponent->Pose(openAnimation->name);
  Show(openEnvelope);
}

void EnvelopePresentation::PlayReveal(const Event<>& callback) {
  const auto scene = HospitalChargesSceneConstants::Instance();
  revealCallback = callback;
  // The flag and the slam listener are set before anything can finish, because CleanupReveal,
  // which each way to the end goes through, undoes both.
  isRevealing = true;
  scene->slamInput.Listen({this, &EnvelopePresentation::SlamReveal});
  const auto value = Value();
  // An ordinary item lets the player pick the next envelope while this one is still opening. The
  // other kinds leave the buttons as they are.
  if (value && KindOfEnvelope(*value) == Kind::Default) {
    TellEach(scene->pickController->pickButtons->AvailablePickButtons(), "Enable",
             [](IPickButton& button) { button.Enable(true); });
  }
  valueDisplay->SetupPickedDisplay(value, Item());
  // A component that isn't running can't carry the opening routine, so the envelope goes straight
  // to its end state and the callback comes before PlayReveal returns.
  if (!Running()) return SlamReveal();
  StartRoutine(Open());
}

Routine EnvelopePresentation::Open() {
  if (const auto sound = HospitalChargesSceneConstants::Instance()->envelopes->envelopeOpenAudio) sound->Play();
  if (EnsureClip(animationComponent, openAnimation)) {
    animationComponent->Play(openAnimation->name);
    co_await Seconds(openAnimation->length);
  }
  StayOpen();
  OnEnvelopeOpen(false);
}

// Both ways of opening meet here to update the chart. Only the unhurried one goes on to the nurse,
// since SlamReveal finishes the reveal by itself. Without a value the unhurried way ends at once,
// so that its caller isn't left waiting.
void EnvelopePresentation::OnEnvelopeOpen(bool slammed) {
  const auto scene = HospitalChargesSceneConstants::Instance();
  const auto value = Value();
  if (!value) return slammed ? void() : OnCharacterReactionComplete();
  const auto item = Item();
  const Kind kind = KindOfEnvelope(*value);
  switch (kind) {
    case Kind::NotCovered:
      HospitalChargesSceneConstants::ShowOnChart(&Chart::ShowNotCoveredTriggered);
      break;
    case Kind::WrongBill:
      HospitalChargesSceneConstants::ShowOnChart(&Chart::ShowWrongBillTriggered);
      break;
    case Kind::XRay:
      HospitalChargesSceneConstants::ShowOnChart(&Chart::ShowXRayTriggered);
      break;
    case Kind::EyeExam:
      HospitalChargesSceneConstants::ShowOnChart(&Chart::ShowEyeExamTriggered);
      break;
    case Kind::Typo:
      if (!scene->typoPickController->HasRequiredData()) valueDisplay->StartTypoIdle();
      HospitalChargesSceneConstants::ShowOnChart(&Chart::ShowTypoTriggered);
      break;
    case Kind::Default:
      if (!scene->chartMeter || !item) break;
      scene->chartMeter->ShowDefaultEnvelopeDisplay(item->meterText.empty() ? item->envelopeText : item->meterText,
                                                    value->PickSum());
  }
  if (slammed) return;
  const bool isThing = kind == Kind::Default;
  // An ordinary item brings its own reaction, while the special kinds share one for each type.
  activeChararcterDelay = !isThing ? scene->envelopes->GetNurseReaction(kind) : item ? item->nurseReaction : nullptr;
  // The local copy holds the step during the call: if it finishes at once, NurseIsDone empties the
  // member before PerformDelayAction has returned.
  const DelayObject reaction = activeChararcterDelay;
  reaction->PerformDelayAction({this, &EnvelopePresentation::NurseIsDone});
}

void EnvelopePresentation::OnNurseRevealComplete() {
  activeChararcterDelay = {};
  const auto value = Value();
  const auto item = Item();
  // Only ordinary items have a sound and reactions to their amount. For the special kinds the
  // reveal is over once the nurse is done.
  if (!value || KindOfEnvelope(*value) != Kind::Default) return OnCharacterReactionComplete();
  if (!item || !item->itemSound) return PlayCharacterReactions();
  item->itemSound->Load(true, {this, &EnvelopePresentation::OnItemSoundLoaded});
}

void EnvelopePresentation::OnItemSoundLoaded(AudioHolder& audioToPlay) {
  // Loading can outlast the reveal. After a slam the sound is given back unplayed, as SlamReveal
  // could not stop what was not yet in activeAudio.
  if (!isRevealing) return audioToPlay.Unload();
  activeAudio = &audioToPlay;
  audioToPlay.Play(1, {this, &EnvelopePresentation::OnItemSoundComplete});
}

void EnvelopePresentation::OnItemSoundComplete(AudioHolder& audio) {
  audio.Unload();
  activeAudio = {};
  PlayCharacterReactions();
}

void EnvelopePresentation::PlayCharacterReactions() {
  if (!isRevealing) return;
  // Set before Play, which may call back at once. Set afterwards, the flag would stay true with no
  // reaction running, and a later slam would act on it.
  performingCharacterReactions = true;
  const auto reactions = HospitalChargesSceneConstants::Instance()->characterReactions;
  if (!reactions) return OnCharacterReactionComplete();
  reactions->Play(Value()->PickSum(), {this, &EnvelopePresentation::OnCharacterReactionComplete});
}

void EnvelopePresentation::OnCharacterReactionComplete() {
  performingCharacterReactions = false;
  // The cleanup comes before the callback, so whatever the callback starts finds this envelope
  // finished and its slam listener gone.
  CleanupReveal();
  revealCallback.Take()();
}

void EnvelopePresentation::CleanupReveal() {
  StopRoutines();
  // The exchange makes a repeated cleanup harmless to others: the slam input belongs to the whole
  // scene, and a second Ignore could remove a listener that was set in the meantime.
  if (std::exchange(isRevealing, false)) HospitalChargesSceneConstants::Instance()->slamInput.Ignore();
  activeAudio = {};
}

// Stops each stage that may be running and puts the final state in its place. The stages are
// interrupted without reporting back, so the chain does not continue, and the caller is told once,
// at the very end.
void EnvelopePresentation::SlamReveal() {
  const auto scene = HospitalChargesSceneConstants::Instance();
  const DelayObject reaction = std::exchange(activeChararcterDelay, {});
  // False keeps the nurse's step from reporting, which would otherwise lead on to the item's
  // sound.
  reaction->InterruptReset(false);
  valueDisplay->SetupPickedDisplay(Value(), Item());
  OnEnvelopeOpen(true);
  if (const auto sound = std::exchange(activeAudio, {})) {
    sound->Stop(false);
    sound->Unload();
  }
  const auto opening = scene->envelopes->envelopeOpenAudio;
  if (opening && opening->isPlaying) opening->Stop(true);
  // Slam drops the callback that was handed to the reactions, which is why this method has to call
  // revealCallback itself.
  if (std::exchange(performingCharacterReactions, false)) scene->characterReactions->Slam();
  StayOpen();
  scene->SetCharactersIdle();
  CleanupReveal();
  revealCallback.Take()();
}

// The routine is stopped before the pose, so it can't later carry on to the chart and the nurse.
// The caller is not called back from here.
void EnvelopePresentation::InterruptReveal() {
  StopRoutines();
  StayOpen();
}

// The closed look appears at once in both cases; animate only decides whether the clip runs or is
// merely posed.
void EnvelopePresentation::PlayReset(bool animate) {
  if (EnsureClip(animationComponent, resetAnimation)) {
    if (animate) {
      animationComponent->Play(resetAnimation->name);
    } else {
      animationComponent->Pose(resetAnimation->name);
    }
  }
  Show(closedEnvelope);
}

// Restores an envelope picked before the player came back. A sub feature counts as played with a
// sum above 0 or a multiplier above 1: sum 0 with multiplier 3 shows its result, sum 0 with
// multiplier 1 stays as just picked.
void EnvelopePresentation::DisplayPowerhitPick() {
  SlamReveal();
  const auto value = Value();
  if (!value) return;
  const bool hasBeenPlayed = value->SubFeature && (value->PickSum() > 0 || value->Multiplier() > 1);
  if (hasBeenPlayed || value->EndsGame) UpdateSubBonusDisplay();
}

void EnvelopePresentation::UpdateSubBonusDisplay() {
  const auto value = Value();
  if (value && (value->SubFeature || value->EndsGame)) valueDisplay->SetupPostSubBonusDisplay(value, Item());
}

void EnvelopePresentation::PlayDim() {
  if (dimValueDisplay) dimValueDisplay->SetupPickedDisplay(Value(), Item());
  if (EnsureClip(animationComponent, dimAnimation)) animationComponent->Play(dimAnimation->name);
}

// As a step

void DelayedEnvelopePresentation::PerformDelayAction(const DelayCallback& delayFinished) {
  // The callback is stored first because a reveal can finish inside PlayReveal, and Revealed then
  // needs it. Only Selected takes time; the other types do their work in InterruptReset and are
  // over at once.
  waiting.Add(delayFinished);
  if (type != EnvelopePresentationType::Selected || !envelope) return InterruptReset(true);
  envelope->PlayReveal({this, &DelayedEnvelopePresentation::Revealed});
}

// Revealed ends here too. For Selected that means a second InterruptReveal on an envelope that is
// already open, which merely poses it again.
void DelayedEnvelopePresentation::InterruptReset(bool callDelayFinished) {
  if (envelope) {
    switch (type) {
      case EnvelopePresentationType::Selected:
        envelope->InterruptReveal();
        break;
      case EnvelopePresentationType::Reset:
        envelope->PlayReset(false);
        break;
      case EnvelopePresentationType::PowerhitSelected:
        envelope->DisplayPowerhitPick();
        break;
      case EnvelopePresentationType::UnpickedReveal:
        envelope->PlayDim();
        break;
      case EnvelopePresentationType::UpdateSubBonusDisplay:
        envelope->UpdateSubBonusDisplay();
        break;
    }
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

}  // namespace Games::PttGrolle_6R
