#include "Skeleton.h"

#include <algorithm>
#include <cmath>

#include "engine/sprites/Figure.h"
#include "engine/ui/Image.h"

namespace Engine {

static const Registered<Skeleton> registeredSkeleton;

void Skeleton::Describe(Fields& fields) {
  fields(NAMED(still, animations, setupPose, startingAnimation, loop, timeScale, mixDuration, slots, skin));
}

void Skeleton::OnCreated() {
  const Figure* figure = still && still->sprite && Owner().Children().empty() ? still->sprite->Parts() : nullptr;
  if (figure) MakeParts(*figure);
  // Somebody may have been here before, when nothing was there to be moved yet.
  if (startingAnimation && !Current(0)) SetAnimation(0, startingAnimation, loop);
  for (const Track& each : tracks) {
    if (each.entry) each.entry->Begin();
  }
}

void Skeleton::MakeParts(const Figure& figure) {
  std::vector<SceneObject*> made;
  for (const Figure::Part& part : figure.parts) {
    const bool hangs = part.parent >= 0;
    SceneObject& object = (hangs ? *made[static_cast<size_t>(part.parent)] : Owner()).AddChild(part.name);
    const glm::vec2 above = hangs ? figure.parts[static_cast<size_t>(part.parent)].joint : glm::vec2(0);
    object.localPosition = glm::vec3(part.joint - above, 0);
    made.push_back(&object);
    slots.push_back(&object);
    parts.push_back({&object, {object.localPosition}, part.picture, {}});
    object.Add<SpriteRenderer>().sprite = part.picture;
  }
  for (Attachment& each : skin) {
    const auto slot = std::find_if(slots.begin(), slots.end(), [&](const auto& one) { return one->name == each.part; });
    if (slot != slots.end()) each.slot = static_cast<int>(slot - slots.begin());
  }
}

void Skeleton::StandAsDrawn() {
  for (const Part& part : parts) {
    if (!part.object) continue;
    part.object->localPosition = part.drawn.position;
    part.object->localRotation = part.drawn.rotation;
    part.object->localScale = part.drawn.scale;
  }
}

// What no animation moves goes back to where it is drawn, all else to where the animations have it by now.
void Skeleton::Mix(float seconds) {
  mixLeft = std::max(mixLeft - seconds, 0.0f);
  const float share = Ease(Easing::InOutSine, 1 - mixLeft / mixDuration);
  for (const Part& part : parts) {
    if (!part.object) continue;
    SceneObject& object = *part.object;
    object.localPosition = glm::mix(part.before.position, object.localPosition, share);
    object.localRotation = glm::slerp(part.before.rotation, object.localRotation, share);
    object.localScale = glm::mix(part.before.scale, object.localScale, share);
  }
}

void Skeleton::OnEnabled() {
  if (!still) return;
  for (const Part& part : parts) {
    SpriteRenderer* picture = part.object ? part.object->Get<SpriteRenderer>() : nullptr;
    if (!picture) continue;
    picture->color = still->color;
    picture->material = still->material;
    picture->sortingLayer = still->sortingLayer;
    picture->sortingOrder = still->sortingOrder;
  }
  still->SwitchOn(false);
}

void Skeleton::OnDisabled() {
  if (still) still->SwitchOn(true);
}

Ref<Clip> Skeleton::FindAnimation(std::string_view name) const {
  const auto found = std::find_if(animations.begin(), animations.end(),
                                  [&](const Ref<Clip>& each) { return each && each->name == name; });
  return found == animations.end() ? nullptr : *found;
}

TrackEntry& Skeleton::SetAnimation(int track, Ref<Clip> animation, bool loops) {
  if (const Ref<TrackEntry> before = Current(track)) {
    mixLeft = mixDuration;
    Interrupted(*before);
  }
  ClearTrack(track);
  if (track >= static_cast<int>(tracks.size())) tracks.resize(track + 1);
  for (Part& part : parts) {
    if (!part.object) continue;
    part.before = {part.object->localPosition, part.object->localRotation, part.object->localScale};
    part.object->Get<SpriteRenderer>()->sprite = part.picture;
  }
  StandAsDrawn();
  for (const Track& each : tracks) {
    if (each.entry) each.entry->Begin();
  }
  auto entry = Make<TrackEntry>(animation ? animation : setupPose, loops);
  TrackEntry& started = *entry;
  tracks[track] = {std::move(entry)};
  Started(started);
  return started;
}

void Skeleton::AddEmptyAnimation(int track) {
  if (Current(track)) {
    tracks[track].emptyFollows = true;
  } else {
    SetEmptyAnimation(track);
  }
}

void Skeleton::ClearTrack(int track) {
  if (!Current(track)) return;
  const Owned<TrackEntry> ended = std::move(tracks[track].entry);
  tracks[track].emptyFollows = false;
  Ended(*ended);
}

void Skeleton::ClearTracks() {
  for (int i = 0; i < static_cast<int>(tracks.size()); ++i) ClearTrack(i);
}

Ref<TrackEntry> Skeleton::Current(int track) const {
  return track < static_cast<int>(tracks.size()) ? tracks[track].entry.get() : nullptr;
}

void Skeleton::Animate() { Advance(Clock::FrameTime()); }

void Skeleton::Advance(float seconds) {
  if (mixLeft > 0) StandAsDrawn();
  for (int i = 0; i < static_cast<int>(tracks.size()); ++i) AdvanceTrack(i, seconds * timeScale);
  if (mixLeft > 0) Mix(seconds);
}

// A handler may play something else, which is then shown from the next frame on.
void Skeleton::AdvanceTrack(int track, float seconds) {
  const Ref<TrackEntry> entry = Current(track);
  if (!entry) return;
  std::vector<ClipRun::Passed> passed;
  const float roundBefore = std::floor(entry->NormalizedTime());
  const bool goesOn = entry->Advance(double(seconds) * entry->timeScale, passed);
  entry->Show(Owner());
  for (const auto& each : passed) {
    if (entry) KeyFrame(*entry, each.event);
  }
  if (!entry) return;
  const bool isNewRound = entry->loops && std::floor(entry->NormalizedTime()) != roundBefore;
  if (!isNewRound && (goesOn || entry->isComplete)) return;
  entry->isComplete = !entry->loops;
  Completed(*entry);
  if (!entry || !tracks[track].emptyFollows) return;
  SetEmptyAnimation(track);
  for (int i = 0; i < static_cast<int>(tracks.size()); ++i) {  // or all would stand as drawn for a frame
    if (const Ref<TrackEntry> other = Current(i)) other->Show(Owner());
  }
}

// A slot is an object with a picture, in the scene or on a canvas.
static Ref<Sprite>* PictureOf(const std::vector<Ref<SceneObject>>& slots, int slot) {
  if (slot < 0 || slot >= static_cast<int>(slots.size()) || !slots[slot]) return nullptr;
  if (const auto image = slots[slot]->Get<Image>()) return &image->sprite;
  const auto renderer = slots[slot]->Get<SpriteRenderer>();
  return renderer ? &renderer->sprite : nullptr;
}

Ref<Sprite> Skeleton::GetAttachment(int slot) const {
  const Ref<Sprite>* picture = PictureOf(slots, slot);
  return picture ? *picture : nullptr;
}

void Skeleton::SetAttachment(int slot, Ref<Sprite> sprite) {
  Ref<Sprite>* picture = PictureOf(slots, slot);
  if (!picture) return;
  *picture = sprite;
  for (Part& part : parts) {
    if (part.object == slots[slot]) part.picture = sprite;
  }
}

}  // namespace Engine
