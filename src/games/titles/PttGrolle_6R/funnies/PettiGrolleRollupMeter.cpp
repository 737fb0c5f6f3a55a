/*
 * Counts up the worth of one comic strip, either as coins through the base meter or as a
 * multiplier that climbs with one sound for each step. SetData fixes the kind and the end value,
 * and pickOrder decides which multiplier label lights up, so both belong before
 * PerformDelayAction, which starts the count. A multiplier's Rollup ends through InterruptReset,
 * the same way that an interruption takes, so the label shows the end value in both cases.
 */
#include "PettiGrolleRollupMeter.h"

#include "engine/scenes/Switch.h"
#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"

namespace Games::PttGrolle_6R {

static const Registered<PettiGrolleRollupMeter> registeredPettiGrolleRollupMeter;

void PettiGrolleRollupMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(pickButton, multiplierText, dimValue, dimMultiplier, multiplierIncrementAudio));
}

void PettiGrolleRollupMeter::SetValue(std::int64_t value) {
  TextRollupMeter::SetValue(value);
  displayStartValue = 0;
  displayEndValue = value;
}

void PettiGrolleRollupMeter::SetData(bool multiplier, std::int64_t value) {
  isMultiplier = multiplier;
  SetValue(value);
  const Ref<Label>& missed = isMultiplier ? dimMultiplier : dimValue;
  if (missed) missed->text = isMultiplier ? Format("{0}x", value) : GetFormattedText(value, false);
}

// Coins and multiplier do not show together, and of the multiplier labels only the one at
// pickOrder, counted from 0, lights up.
void PettiGrolleRollupMeter::EnableTextAreas() {
  for (const Ref<Label>& text : textComponents) Switch(text, !isMultiplier);
  for (size_t i = 0; i < multiplierText.size(); ++i) {
    Switch(multiplierText[i], isMultiplier && static_cast<int>(i) == pickOrder);
  }
}

void PettiGrolleRollupMeter::SetMultiplierText(std::int64_t value) const {
  WriteInto(multiplierText, Format("{0}x", value));
}

// A strip without a button counts as not picked.
bool PettiGrolleRollupMeter::ShowDim() {
  if (pickButton && pickButton->Picked()) return false;
  Switch(isMultiplier ? dimMultiplier : dimValue, true);
  return true;
}

void PettiGrolleRollupMeter::PerformDelayAction(const DelayCallback& delayFinished) {
  EnableTextAreas();
  if (isMultiplier) SetMultiplierText(1);
  TextRollupMeter::PerformDelayAction(delayFinished);
}

// Beyond the last sound it shows the whole number at once.
Routine PettiGrolleRollupMeter::Rollup(float rollupDuration) {
  if (!isMultiplier) {
    co_await TextRollupMeter::Rollup(rollupDuration);
    co_return;
  }
  // With a value of 5 and three sounds this gives 3: the label counts 1x, 2x, 3x, and
  // InterruptReset then puts 5x. A negative value gives no steps.
  const size_t steps =
      std::min(static_cast<size_t>(std::max<std::int64_t>(displayEndValue, 0)), multiplierIncrementAudio.size());
  // All clips are loaded before the first step, so that the count does not halt between two of
  // them.
  loadedMultiplierAudio = 0;
  for (size_t i = 0; i < steps; ++i) {
    multiplierIncrementAudio[i]->Load(true, {this, &PettiGrolleRollupMeter::IncrementLoaded});
  }
  while (loadedMultiplierAudio < steps) co_await NextFrame();
  for (size_t i = 0; i < steps; ++i) {
    SetMultiplierText(static_cast<std::int64_t>(i) + 1);
    multiplierIncrementAudio[i]->Play(1);
    if (const auto clip = multiplierIncrementAudio[i]->clip) co_await Seconds(clip->Length());
    multiplierIncrementAudio[i]->Unload();
  }
  InterruptReset(true);
}

void PettiGrolleRollupMeter::InterruptReset(bool callDelayFinished) {
  EnableTextAreas();
  if (isMultiplier) {
    // The count may have been cut off at any step, so each sound is asked by itself whether it
    // plays and whether its clip is loaded.
    for (const Ref<AudioHolder>& sound : multiplierIncrementAudio) {
      if (!sound) continue;
      if (sound->isPlaying) sound->Stop(true);
      if (sound->IsClipLoaded()) sound->Unload();
    }
    SetMultiplierText(displayEndValue);
  }
  loadedMultiplierAudio = 0;
  TextRollupMeter::InterruptReset(callDelayFinished);
}

void PettiGrolleRollupMeter::Cleanup() {
  Switch(dimMultiplier, false);
  Switch(dimValue, false);
  for (const Ref<Label>& text : textComponents) Switch(text, false);
  for (const Ref<Label>& text : multiplierText) Switch(text, false);
}

}  // namespace Games::PttGrolle_6R
