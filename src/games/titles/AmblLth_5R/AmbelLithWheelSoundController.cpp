/*
 * Plays a click as the wheel passes the edge angles of its wedges. A spin's start registers the
 * angles and fills the pool of clips; each angle reached then draws a random clip and starts a
 * short cooldown. The end of the spin takes the angles and the handler off the wheel again and
 * silences the clips.
 */
#include "AmbelLithWheelSoundController.h"

#include "engine/Contains.h"

namespace Games::AmblLth_5R {

static const Registered<AmbelLithWheelSoundController> registeredAmbelLithWheelSoundController;

std::vector<float> AmbelLithWheelSoundController::GetWedgeAngles(int wedgeCount) {
  std::vector<float> angles;
  // Eight wedges give 0, 45, 90 and so on up to 315. A count of 0 gives an empty list.
  for (int i = 0; i < wedgeCount; ++i) angles.push_back(360 / static_cast<float>(wedgeCount) * static_cast<float>(i));
  return angles;
}

void AmbelLithWheelSoundController::OnCreated() {
  for (const int wedges : {6, 7, 8, 9}) wedgeAngles[wedges] = GetWedgeAngles(wedges);
  if (!wheel) return;
  wheel->WheelSpinStarted.Add(this, &AmbelLithWheelSoundController::WheelOnWheelSpinStarted);
  wheel->WheelSpinComplete.Add(this, &AmbelLithWheelSoundController::WheelOnWheelSpinComplete);
}

void AmbelLithWheelSoundController::PlayWheelTickSounds(int wedgeCount) {
  notPlayingClips = wheelClickSounds;
  // A count other than 6 to 9 finds no entry, so operator[] adds an empty one and that spin has no
  // clicks.
  currentAngles = wedgeAngles[wedgeCount];
  wheel->AddEventAngles(currentAngles);
  wheel->AngleReached.AddUnique(this, &AmbelLithWheelSoundController::WheelOnAngleReached);
}

void AmbelLithWheelSoundController::WheelOnAngleReached(float angle) {
  // The angle must be one of this spin's own; others that the wheel reports are passed over.
  if (coolDown || !Contains(currentAngles, angle)) return;
  const Ref<AudioHolder> holder = GetNotPlayingClip();
  if (!holder) return;
  coolDown = true;
  StartRoutine(
      WaitForCooldown(holder, GameLayerAudio::Grouping().PlayClip(holder->clipId, {.volume = holder->volume})));
}

Ref<AudioHolder> AmbelLithWheelSoundController::GetNotPlayingClip() {
  if (notPlayingClips.empty()) return {};
  const auto chosen = notPlayingClips.begin() + Random::Shared().Range(0, static_cast<int>(notPlayingClips.size()));
  const Ref<AudioHolder> holder = *chosen;
  notPlayingClips.erase(chosen);
  return holder;
}

Routine AmbelLithWheelSoundController::WaitForCooldown(Ref<AudioHolder> holder, int id) {
  co_await Seconds(0.03f);
  coolDown = false;
  notPlayingClips.push_back(holder);
  co_await Seconds(0.37f);
  // Cuts the click off 0.4 seconds after it began. The clip went back into the pool at 0.03 and
  // may be sounding again, so the id picks out this one playback.
  if (holder) GameLayerAudio::Grouping().StopPlayback(holder->clipId, id);
}

void AmbelLithWheelSoundController::StopWheelTickSounds() {
  StopRoutines();
  // Stopping the routines may end one before it clears the flag, which would mute the next spin.
  // Its delayed stop is lost too, hence the loop over the sounds below.
  coolDown = false;
  wheel->AngleReached.Remove(this, &AmbelLithWheelSoundController::WheelOnAngleReached);
  wheel->RemoveEventAngles(std::exchange(currentAngles, {}));
  for (const auto& sound : wheelClickSounds) {
    if (sound) sound->StopAll(false);
  }
}

}  // namespace Games::AmblLth_5R
