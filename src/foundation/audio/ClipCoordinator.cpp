/*
 * Counts references and playbacks per clip and settles the consequences of a change in a later
 * frame. Loading, unloading and the end of a playback go through Change, which files a request.
 * Update passes requests from earlier frames to Settle, which runs the waiting callbacks and drops
 * a clip that nobody needs.
 */
#include "ClipCoordinator.h"

namespace Foundation {

using State = AudioClip::State;

static const Registered<ClipCoordinator> registeredClipCoordinator;

ClipCoordinator::ClipReference& ClipCoordinator::Change(int clipId) {
  requests.push_back({clipId});
  return clips[clipId];
}

int ClipCoordinator::LoadClipReference(const Ref<AudioClip>& clip, const Loaded& callback) {
  ClipReference& reference = Change(clip->SoundId());
  reference.clip = clip;
  ++reference.references;
  reference.loaded.Add(callback);
  clip->LoadData();
  return clip->SoundId();
}

void ClipCoordinator::UnloadClipReference(int clipId, const Unloaded& callback) {
  ClipReference& reference = Change(clipId);
  // A failed load has already set the count to 0, and its holders may still give their references
  // back.
  reference.references = std::max(0, reference.references - 1);
  reference.unloaded.Add(callback);
}

Ref<AudioClip> ClipCoordinator::GetClip(int clipId) const {
  const auto found = clips.find(clipId);
  if (found == clips.end() || found->second.references == 0) return {};
  const Ref<AudioClip>& clip = found->second.clip;
  return clip && clip->DataState() == State::Loaded ? clip : nullptr;
}

void ClipCoordinator::IncrementPlayCount(int clipId) { ++clips[clipId].playCount; }
void ClipCoordinator::DecrementPlayCount(int clipId) { --Change(clipId).playCount; }

void ClipCoordinator::Update() {
  // The list is emptied first, so that requests filed by callbacks land in the new one and wait
  // for a later frame.
  for (const Request& request : std::exchange(requests, {})) {
    if (request.frame == Clock::Frame() || !Settle(request.clipId)) requests.push_back(request);
  }
}

// False while the clip is still being loaded. Callbacks may ask for it again, or let go of it, which is then settled in
// the next frame.
bool ClipCoordinator::Settle(int clipId) {
  const auto found = clips.find(clipId);
  if (found == clips.end()) return true;
  ClipReference& clip = found->second;
  // An entry without a clip counts as failed, so that its request does not wait for ever.
  const State state = clip.clip ? clip.clip->DataState() : State::Failed;
  if (state == State::Loading) return false;

  if (state == State::Failed) clip.references = 0;
  const bool wasNeeded = clip.IsNeeded();
  clip.loaded.Take()(clipId, state == State::Loaded);
  if (wasNeeded || clip.IsNeeded()) return true;

  if (clip.clip) clip.clip->UnloadData();
  clip.unloaded.Take()(clipId);
  // The callback may have loaded the clip again, and then the entry must stay.
  if (!clip.IsNeeded()) clips.erase(found);
  return true;
}

}  // namespace Foundation
