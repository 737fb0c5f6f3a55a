#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Ref.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

class Clip;
struct ClipTrack;

// What a clip moves on one scene object and below it. It is looked up once, then written straight into its place.
class ClipTarget {
 public:
  // Where another clip takes over, what that moves itself is left to it.
  void Show(const Clip& clip, SceneObject& object, float time, const Clip* next = nullptr);
  // Before the clip starts: what was missing is looked for again, and what jumps is written again.
  void Renew() { isNew = true; }

 private:
  // Most things are a few numbers somewhere; the others need help.
  enum class Kind { Numbers, RectPosition, Scale, Angle, Active, Content };
  struct Thing {
    SceneObject* object = nullptr;
    std::shared_ptr<const bool> life;  // of what is moved; empty when it was not found
    Kind kind = Kind::Numbers;
    float* numbers = nullptr;
    int count = 0;
    const Fields::Field* field = nullptr;
    void* content = nullptr;
    int key = -1;  // that was written last
  };

  void Find(const Clip& clip, SceneObject& object);
  static void FindOwnField(Thing& thing, const ClipTrack& track);
  void FindComponentField(Thing& thing, const ClipTrack& track);
  static void Write(Thing& thing, const ClipTrack& track, const Clip& clip, float time);

  std::vector<Thing> things;               // one for each track
  std::vector<Ref<Component>> components;  // that have fields among them
  bool isNew = true;
};

}  // namespace Engine
