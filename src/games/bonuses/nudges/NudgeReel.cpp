#include "NudgeReel.h"

namespace Games::Shared {

static const Registered<NudgeReel> registeredNudgeReel{"Assets.Games.Shared.ReelNudge.Control.NudgeReel"};

void NudgeReel::PlayNudge(int nudgeDistance, float speed) {
  const int length = ReelStripLength();
  if (length > 0) reelStopIndex = ((reelStopIndex + nudgeDistance) % length + length) % length;
  if (length == 0 || !CanTurn() || !Running() || speed <= 0) return SlamNudge();
  isNudging = true;
  spinAnimation->speed = nudgeDistance < 0 ? speed : -speed;  // whichever way the reel has turned before
  // The clip moves the ring on by one place after another, and goes round as often as there are.
  const float places = static_cast<float>(std::abs(nudgeDistance)) / static_cast<float>(MountPoints());
  StartRoutine(MonitorReelNudge(places * spinAnimation->Length()));
}

Routine NudgeReel::MonitorReelNudge(float nudgeTime) {
  if (nudgeTime > 0) co_await Seconds(nudgeTime / std::abs(spinAnimation->speed));
  SlamNudge();
}

void NudgeReel::SlamNudge() {
  StopRoutines();
  isNudging = false;
  if (spinAnimation) spinAnimation->speed = 0;
  SetReelLocation();
  InvokeReelNudgeComplete();
}

void NudgeReel::Update() {
  if (isNudging) return ApplyReelLocation(false);
  LegacyReel::Update();
}

}  // namespace Games::Shared
