/*
 * Shows one number out of a row of objects and animates it. Show switches the objects, and
 * activeMultiplier keeps the number that is meant, even while its animation still shows the one
 * before. The public methods stop a waiting Grow first, so that it can't change the number later.
 */
#include "VoQMultiplierObject.h"

#include "games/bonuses/suns/PlayClip.h"

namespace Games::Shared {

static const Registered<VoQMultiplierObject> registeredVoQMultiplierObject;

Ref<ClipPlayer> VoQMultiplierObject::Show(int multiplier) {
  Owner().SetActive(true);
  Ref<ClipPlayer> shown;
  for (size_t i = 0; i < multiplierNumbersOrdered.size(); ++i) {
    // The first entry stands for 2, so 3 shows the second one. A 1 or -1 matches none and hides
    // them all.
    const bool isIt = static_cast<int>(i) + 2 == multiplier;
    if (isIt) shown = multiplierNumbersOrdered[i];
    multiplierNumbersOrdered[i]->Owner().SetActive(isIt);
  }
  return shown;
}

float VoQMultiplierObject::PlayMultiplierTargetHit(int multiplier, bool increment) {
  StopRoutines();
  activeMultiplier = multiplier;
  const Ref<ClipPlayer> number = Show(multiplier);
  if (!increment) return PlayClip(number, "Multiplier_In");
  // Raised before the animation ends, so that Grow or an early loop shows the new number: a 2
  // plays its increment, then 3 appears.
  ++activeMultiplier;
  // A 1 is never seen: what follows it comes like a first hit.
  if (!number) return PlayClip(Show(activeMultiplier), "Multiplier_In");
  const float seconds = PlayClip(number, "Multiplier_Increment");
  StartRoutine(Grow(seconds));
  return seconds;
}

Routine VoQMultiplierObject::Grow(float seconds) {
  co_await Seconds(seconds);
  if (const auto number = Show(activeMultiplier)) number->Pose("Multiplier_Loop", 0);
}

void VoQMultiplierObject::SlamToMultiplier(int multiplier) {
  StopRoutines();
  activeMultiplier = multiplier;
  const Ref<ClipPlayer> number = Show(multiplier);
  if (!number) return;
  number->Stop();
  number->Pose("Multiplier_Loop", 0);
}

void VoQMultiplierObject::PlayMultiplierLoop() {
  StopRoutines();
  PlayClip(Show(activeMultiplier), "Multiplier_Loop");
}

void VoQMultiplierObject::DeactivateMultiplier() {
  StopRoutines();
  Show(activeMultiplier = -1);
  Owner().SetActive(false);
}

}  // namespace Games::Shared
