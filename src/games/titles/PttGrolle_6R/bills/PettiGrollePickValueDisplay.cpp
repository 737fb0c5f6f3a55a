/*
 * Turns the content of an envelope into what is seen: either a card object is switched on, or a
 * name and an amount are written under textParent. SetupPickedDisplay shows the find itself,
 * SetupPostSubBonusDisplay what it has brought. Both clear the display first, so one face at most
 * is visible. The step further down walks through the envelopes still closed and starts their
 * reveal flows with a pause between them, or without pauses when it is interrupted.
 */
#include "PettiGrollePickValueDisplay.h"

#include "EnvelopePresentation.h"
#include "HospitalChargesMeters.h"
#include "TypoPickController.h"
#include "engine/scenes/Switch.h"
#include "games/core/WriteInto.h"

namespace Games::PttGrolle_6R {

static const Registered<PettiGrollePickValueDisplay> registeredPettiGrollePickValueDisplay;
static const Registered<PettiGrolleDelayedDisplayUnpicked> registeredPettiGrolleDelayedDisplayUnpicked;

static constexpr char plainValue[] = "Envelope_Value_ColorReset";
static constexpr char blackName[] = "Item_Text_ColorSet_Black";
static constexpr char blueName[] = "Item_Text_ColorSet_Blue";

static std::string NameOf(const Ref<EnvelopePickConstants>& item) { return item ? item->envelopeText : ""; }

void PettiGrollePickValueDisplay::Describe(Fields& fields) {
  fields(NAMED(notCovered, wrongBill, xRay, eyeExam, typo, textParent, itemText, valueText, valueTextAnimationPlayer,
               nameTextAnimationPlayer));
}

void PettiGrollePickValueDisplay::Cleanup() {
  for (const auto& each : {notCovered, wrongBill, textParent, eyeExam, xRay, typo}) Switch(each, false);
}

// Poses the clip instead of playing it, so the text takes its colours at once. What was running is
// stopped even if the clip can't be found.
void PettiGrollePickValueDisplay::SampleTextAnimation(const Ref<ClipPlayer>& player, const char* clip) {
  if (!player) return;
  player->Stop();
  if (player->Find(clip)) player->Pose(clip);
}

// Runs on the player of the value, so a later SampleTextAnimation on that player ends it.
void PettiGrollePickValueDisplay::StartTypoIdle() const {
  if (!valueTextAnimationPlayer) return;
  valueTextAnimationPlayer->Stop();
  valueTextAnimationPlayer->Play("Typo_ValueColorCycle");
}

void PettiGrollePickValueDisplay::ShowText(const std::string& itemName, const std::string& pickValue,
                                           const char* nameColor) const {
  SampleTextAnimation(nameTextAnimationPlayer, nameColor);
  Switch(textParent, true);
  if (itemText) itemText->text = itemName;
  WriteInto(valueText, pickValue);
}

void PettiGrollePickValueDisplay::SetupPickedDisplay(const Value& value, const Ref<EnvelopePickConstants>& item) {
  Cleanup();
  // Without a value the envelope stays blank, because Cleanup has already run.
  if (!value) return;
  const auto scene = HospitalChargesSceneConstants::Instance();
  switch (KindOfEnvelope(*value)) {
    case PettiGrolleEnvelopeType::NotCovered:
      return Switch(notCovered, true);
    case PettiGrolleEnvelopeType::WrongBill:
      return Switch(wrongBill, true);
    case PettiGrolleEnvelopeType::EyeExam:
      return Switch(eyeExam, true);
    case PettiGrolleEnvelopeType::XRay:
      return Switch(xRay, true);
    case PettiGrolleEnvelopeType::Typo:
      // Without a card the typo is written. CurrentDisplay gives the accepted amount until the
      // other one is known, and the chosen sum after that.
      if (typo) return Switch(typo, true);
      return ShowText(scene->envelopes->typoEnvelopeName, ShortCoins(scene->typoPickController->CurrentDisplay()),
                      blueName);
    case PettiGrolleEnvelopeType::Default:
      SampleTextAnimation(valueTextAnimationPlayer, plainValue);
      ShowText(NameOf(item), ShortCoins(value->PickSum()), blackName);
  }
}

void PettiGrollePickValueDisplay::SetupPostSubBonusDisplay(const Value& value, const Ref<EnvelopePickConstants>& item) {
  Cleanup();
  // Comes before the check for a value, so the colour cycle ends in any case.
  SampleTextAnimation(valueTextAnimationPlayer, plainValue);
  if (!value) return;
  const auto scene = HospitalChargesSceneConstants::Instance();
  const EnvelopeConstants& names = *scene->envelopes;
  const std::string won = ShortCoins(value->PickSum());
  switch (KindOfEnvelope(*value)) {
    case PettiGrolleEnvelopeType::XRay:
      ShowText(names.xRayEnvelopeName, Format(names.xRayEnvelopeValueFormat, value->Multiplier()), blueName);
      // Has to follow the plain pose at the top, which would otherwise replace the pink.
      return SampleTextAnimation(valueTextAnimationPlayer, "X-Ray_Value_ColorSetPink");
    case PettiGrolleEnvelopeType::NotCovered:
      // An amount below 1, the unset -1 included, leaves only the card; from 1 upwards the amount
      // is written in red.
      if (value->PickSum() < 1) return Switch(notCovered, true);
      return ShowText(names.notCoveredEnvelopeName, won, "Item_Text_ColorSet_Red");
    case PettiGrolleEnvelopeType::WrongBill:
      return Switch(wrongBill, true);
    case PettiGrolleEnvelopeType::EyeExam:
      return ShowText(names.eyeExamEnvelopeName, won, blueName);
    case PettiGrolleEnvelopeType::Typo:
      return ShowText(names.typoEnvelopeName, won, blueName);
    case PettiGrolleEnvelopeType::Default:
      return ShowText(NameOf(item), won, blackName);
  }
}

// Envelopes that nobody has opened

void PettiGrolleDelayedDisplayUnpicked::Perform() {
  if (pickButtons.empty()) return Finish();
  // A second start must not leave two walks running side by side.
  StopRoutines();
  StartRoutine(PlayUnselectedFlows());
}

Routine PettiGrolleDelayedDisplayUnpicked::PlayUnselectedFlows() {
  bool isFirst = true;
  // Walks over a copy, since the list may change while the routine waits.
  for (const auto& button : std::vector(pickButtons)) {
    if (!button || button->Picked()) continue;
    // Only closed envelopes after the first cost a pause: three of them at 0.25 seconds open at 0,
    // 0.25 and 0.5.
    if (!std::exchange(isFirst, false) && timeBetweenReveals > 0) co_await Seconds(timeBetweenReveals);
    if (button) button->PlayUnpickedRevealFlow();
  }
  Finish();
}

void PettiGrolleDelayedDisplayUnpicked::InterruptReset(bool callDelayFinished) {
  // Stopped first, or the routine would go on revealing after everything has been opened here.
  StopRoutines();
  for (const auto& button : std::vector(pickButtons)) {
    if (button && !button->Picked()) button->PlayUnpickedRevealFlow();
  }
  Step::InterruptReset(callDelayFinished);
}

}  // namespace Games::PttGrolle_6R
