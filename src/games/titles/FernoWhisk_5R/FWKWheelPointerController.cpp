/*
 * Swings an arm to the gem that is next in the player's order and moves the lights along with it.
 * SetGemPicks has to come first, then SetGemIndex chooses the target, and the step carries out the
 * swing. Rest puts arm and lights into their final state, whether or not the swing has run to its
 * end, and Cleanup returns to the state before the first gem.
 */
#include "FWKWheelPointerController.h"

namespace Games::FernoWhisk_5R {

static const Registered<FWKWheelPointerController> registeredFWKWheelPointerController;

void FWKWheelPointerController::Describe(Fields& fields) {
  fields(NAMED(wheelArm, wheelArmAudio, litGemObjects, activeGemObjects, animationTime));
}

// Between -180 and 180: from one side to the other it goes over the top, as the gems lie there.
static float AngleOf(const SceneObject& arm) { return std::remainder(arm.LocalAngles().z, 360.0f); }

void FWKWheelPointerController::OnStarted() {
  // The end equals the start until a gem is chosen, and Cleanup needs the default to go back to.
  if (wheelArm) wheelPointerDefaultRotation = wheelPointerEndRotation = AngleOf(*wheelArm);
}

void FWKWheelPointerController::PointTo(float angle) {
  if (!wheelArm) return;
  glm::vec3 angles = wheelArm->LocalAngles();
  angles.z = angle;
  wheelArm->SetLocalAngles(angles);
}

static void Show(const std::vector<Ref<SceneObject>>& objects, int gem, bool show) {
  // An index of -1 is ignored, so callers needn't check whether there was a last gem.
  if (gem >= 0 && gem < static_cast<int>(objects.size()) && objects[static_cast<size_t>(gem)])
    objects[static_cast<size_t>(gem)]->SetActive(show);
}

void FWKWheelPointerController::SetGemIndex(int newIndex) {
  const bool exists =
      pickedGems && newIndex >= 0 && newIndex < static_cast<int>(pickedGems->PreviouslyPickedIndices.size());
  if (!exists) return;
  // The new index counts the picks, while the stored one is the gem's place. With picks 5 and 1,
  // index 1 leads to place 1 and so to 90 - 30 = 60 degrees. Place 3 lies at 0 degrees.
  lastGemIndex = std::exchange(currentGemIndex, pickedGems->PreviouslyPickedIndices[static_cast<size_t>(newIndex)]);
  wheelPointerEndRotation = static_cast<float>(90 - 30 * currentGemIndex);
}

void FWKWheelPointerController::Perform() {
  static constexpr int whereItRests = 3;
  // Spins for the same gem follow each other without a swing, and so does a first gem at the
  // resting place.
  const bool isThere = currentGemIndex == lastGemIndex || (lastGemIndex < 0 && currentGemIndex == whereItRests);
  if (isThere || !wheelArm || !Owner().ActiveInScene()) return Finish();
  if (wheelArmAudio) wheelArmAudio->PerformDelayAction({});
  LeaveLastGem();
  StartRoutine(Swing());
}

void FWKWheelPointerController::LeaveLastGem() {
  Show(litGemObjects, lastGemIndex, true);
  Show(activeGemObjects, lastGemIndex, false);
}

Routine FWKWheelPointerController::Swing() {
  const float start = AngleOf(*wheelArm);
  for (float elapsed = 0; elapsed < animationTime;) {
    co_await NextFrame();
    elapsed += Clock::FrameTime();
    // The share is capped at 1, so a long frame can't carry the arm past the gem. From 60 to -30
    // degrees it passes through 0.
    PointTo(glm::mix(start, wheelPointerEndRotation, std::min(elapsed / animationTime, 1.0f)));
  }
  Finish();
}

void FWKWheelPointerController::Rest() {
  StopRoutines();
  if (wheelArmAudio) wheelArmAudio->InterruptReset(true);
  if (currentGemIndex < 0) return;
  // The last gem comes before the current one. If both are the same, the later calls win, and it
  // ends up active and not lit.
  LeaveLastGem();
  PointTo(wheelPointerEndRotation);
  Show(activeGemObjects, currentGemIndex, true);
  Show(litGemObjects, currentGemIndex, false);
}

void FWKWheelPointerController::Cleanup() {
  StopRoutines();
  PointTo(wheelPointerDefaultRotation);
  for (const auto* objects : {&litGemObjects, &activeGemObjects}) {
    for (int gem = 0; gem < static_cast<int>(objects->size()); ++gem) Show(*objects, gem, false);
  }
  // With both at -1 the next gem counts as the first again, and Rest leaves the arm alone until
  // one is chosen.
  lastGemIndex = currentGemIndex = -1;
}

}  // namespace Games::FernoWhisk_5R
