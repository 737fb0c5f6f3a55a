#include "ClipTarget.h"

#include <algorithm>

#include "Clip.h"
#include "engine/scenes/RectTransform.h"
#include "platform/Log.h"

namespace Engine {

static bool Moves(const Clip& clip, const ClipTrack& track) {
  return std::any_of(clip.tracks.begin(), clip.tracks.end(), [&](const ClipTrack& each) {
    const bool isSamePart = each.part == track.part || each.part < 0 || track.part < 0 || track.field == "angle";
    return isSamePart && each.path == track.path && each.field == track.field && each.component == track.component;
  });
}

// By index: an object that is switched on or off may start or pose clips.
void ClipTarget::Show(const Clip& clip, SceneObject& object, float time, const Clip* next) {
  if (std::exchange(isNew, false)) Find(clip, object);
  for (size_t i = 0; i < things.size(); ++i) {
    if (!things[i].life || !*things[i].life) continue;
    const bool isOwnSwitch = things[i].kind == Kind::Active && things[i].object == &object;
    if (next && (isOwnSwitch || Moves(*next, clip.tracks[i]))) continue;
    Write(things[i], clip.tracks[i], clip, time);
  }
  for (size_t i = 0; i < components.size(); ++i) {
    if (Component* component = components[i].Get()) component->Run<&Component::OnAnimated>("OnAnimated");
  }
}

static SceneObject* FindPart(const SceneObject& object, std::string_view name) {
  SceneObject* found = object.Child(name);
  for (size_t i = 0; !found && i < object.Children().size(); ++i) found = FindPart(*object.Children()[i], name);
  return found;
}

static SceneObject* FindPartAt(SceneObject& object, std::string_view path) {
  SceneObject* found = &object;
  while (found && !path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step != ".") found = FindPart(*found, step);
  }
  return found;
}

void ClipTarget::Find(const Clip& clip, SceneObject& object) {
  things.resize(clip.tracks.size());
  for (size_t i = 0; i < things.size(); ++i) {
    Thing& thing = things[i];
    const ClipTrack& track = clip.tracks[i];
    thing.key = -1;
    if (thing.life && *thing.life) continue;
    thing = {};
    thing.object = FindPartAt(object, track.path);
    if (thing.object && track.component.empty()) FindOwnField(thing, track);
    if (thing.object && !thing.life) FindComponentField(thing, track);
    if (thing.life || std::exchange(track.isReported, true)) continue;
    Platform::Log::Warning("The clip " + clip.name + " finds no " + track.field + " on " + object.name + "/" +
                           track.path);
  }
}

void ClipTarget::FindOwnField(Thing& thing, const ClipTrack& track) {
  SceneObject& object = *thing.object;
  const auto take = [&](Kind kind, glm::vec3& numbers) {
    thing.life = object.Life();
    thing.kind = kind;
    thing.numbers = &numbers[std::max(track.part, 0)];
    thing.count = track.part < 0 ? std::min(track.numbers, 3) : 1;
  };
  const bool isOne = track.numbers == 1 && track.part < 0;
  if (track.field == "active") take(Kind::Active, object.localPosition);
  if (track.field == "angle") take(Kind::Angle, object.localPosition);
  if (track.field == "position") take(object.Rect() ? Kind::RectPosition : Kind::Numbers, object.localPosition);
  if (track.field == "scale") take(isOne ? Kind::Scale : Kind::Numbers, object.localScale);
}

void ClipTarget::FindComponentField(Thing& thing, const ClipTrack& track) {
  for (const auto& component : thing.object->Components()) {
    if (!track.component.empty() && !component->IsNamed(track.component)) continue;
    thing.field = component->AllFields().Find(track.field);
    if (!thing.field) continue;
    thing.life = component->Life();
    thing.content = thing.field->In(component.get());
    const int numbers = track.part < 0 ? thing.field->numbers : 1;
    thing.kind = numbers > 0 && track.numbers == numbers ? Kind::Numbers : Kind::Content;
    thing.numbers = static_cast<float*>(thing.content) + std::max(track.part, 0);
    thing.count = numbers;
    const Ref<Component> owner = component;
    if (std::find(components.begin(), components.end(), owner) == components.end()) components.push_back(owner);
    return;
  }
}

static glm::vec4 Between(const ClipTrack::Key& from, const ClipTrack::Key& to, float time) {
  if (time <= from.time || &from == &to) return from.numbers;
  const float share = (time - from.time) / (to.time - from.time);
  return from.numbers + (to.numbers - from.numbers) * Ease(to.easing, share);
}

// The last key at that time; the first one before it.
static size_t KeyAt(const ClipTrack& track, float time) {
  size_t next = 0;
  while (next < track.keys.size() && track.keys[next].time <= time) ++next;
  return next > 0 ? next - 1 : 0;
}

static glm::vec4 NumbersAt(const ClipTrack& track, size_t key, float time) {
  return Between(track.keys[key], track.keys[std::min(key + 1, track.keys.size() - 1)], time);
}

// The angles belong together: one alone cannot be read back from how the object stands. What the clip doesn't turn is
// 0.
static glm::vec3 AnglesAt(const Clip& clip, const ClipTrack& track, float time) {
  glm::vec3 angles(0);
  for (const ClipTrack& each : clip.tracks) {
    if (each.path != track.path || each.field != track.field) continue;
    const glm::vec4 numbers = NumbersAt(each, KeyAt(each, time), time);
    if (each.part < 0 && each.numbers == 3) return numbers;
    angles[each.part < 0 ? 2 : std::min(each.part, 2)] = numbers.x;
  }
  return angles;
}

void ClipTarget::Write(Thing& thing, const ClipTrack& track, const Clip& clip, float time) {
  const auto& keys = track.keys;
  const size_t key = KeyAt(track, time);
  const glm::vec4 numbers = NumbersAt(track, key, time);
  SceneObject& object = *thing.object;
  switch (thing.kind) {
    case Kind::Numbers:
      for (int i = 0; i < thing.count; ++i) thing.numbers[i] = numbers[i];
      break;
    case Kind::RectPosition: {
      glm::vec3 position(object.Rect()->AnchoredPosition(), object.localPosition.z);
      for (int i = 0; i < thing.count; ++i) position[std::max(track.part, 0) + i] = numbers[i];
      object.Rect()->SetAnchoredPosition(position);
      object.localPosition.z = position.z;
      break;
    }
    case Kind::Scale:
      object.localScale = glm::vec3(numbers.x);
      break;
    case Kind::Angle:
      object.SetLocalAngles(AnglesAt(clip, track, time));
      break;
    case Kind::Active: {
      bool active = true;
      if (keys[key].value.Read(active)) object.SetActive(active);
      break;
    }
    case Kind::Content:
      if (std::exchange(thing.key, static_cast<int>(key)) == static_cast<int>(key)) break;
      if (!thing.field->load(thing.content, keys[key].value, clip.Loader())) clip.Loader().Refuse(track.field);
      break;
  }
}

}  // namespace Engine
