#pragma once

#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/content/ContentValue.h"
#include "engine/math/Easing.h"
#include "engine/objects/Ref.h"

namespace Engine {

class Component;

// Calls an operation of the components that stand beside the player of the clip.
struct ClipEvent {
  float time = 0;
  std::string operation;
  std::optional<ContentValue> argument = {};
};

// What moves one thing of one object.
struct ClipTrack {
  struct Key {
    float time;
    Easing easing;  // how it gets there from the key before
    glm::vec4 numbers;
    ContentValue value;
  };

  std::string path;       // to the object, from the one that plays the clip
  std::string component;  // its class, where that is said
  std::string field;
  int part = -1;    // the only number of it that moves
  int numbers = 0;  // how many the keys have; 0 for what jumps from key to key
  std::vector<Key> keys;
  mutable bool isReported = false;  // somebody has nothing for it to move
};

// A movement that is made once and played by many: how a popup comes in, how a reel bounces.
//
//   PopupShow.clip.json
//   { "length": 0.5, "loops": false,
//     "tracks": {
//       "Panel": { "position": [ [0, [0, -700]], [0.4, [0, 0], "OutBack"] ], "color.a": [ [0, 0], [0.2, 1] ] },
//       "Panel/Rays": { "angle": [ [0, 0], [0.5, 90] ], "active": [ [0, false], [0.1, true] ] } },
//     "events": [ [0, "KFA_PlaySound", "whoosh"], [0.5, "AnimationComplete"] ] }
//
// A track belongs to the object at that path, "." being the one that plays, and names what it moves there: "position",
// "scale", "angle", "active", or any field of its components. "Engine.Image.color" says which component is meant,
// "position.x" and "color.a" mean one number of it. A key has a time, a value and how to get there from the key before.
// Numbers, vectors and colours move from key to key, all else jumps.
//
// "easing": "InOutSine" is how all get there that don't say it. Without a length the clip ends with its last key or
// event. The parts of a figure are known by their names alone, wherever they hang: "wing".
class Clip final : public Asset {
 public:
  Clip() = default;
  explicit Clip(const AssetFile& file);

  float length = 0;
  bool loops = false;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;

  bool Calls(std::string_view operation) const;
  // The events passed on the way from one time to another, forwards or backwards, in their order. One where the way
  // ends is among them; one where it begins has been passed before, unless that is the very start of the clip. What
  // plays in rounds passes each event once a round, and its time grows on.
  std::vector<ClipEvent> EventsBetween(double from, double to, bool inRounds) const;

  // Where texts in the clip look for pictures and sounds.
  SceneLoader Loader() const { return SceneLoader(bundle, file); }

 private:
  void ReadTrack(const std::string& path, std::string_view name, const ContentValue& keys);
  void ReadEvent(const ContentValue& event);

  Easing easing = Easing::Linear;
  const Bundle* bundle = nullptr;
  std::string file;
  std::shared_ptr<const void> content;  // into which values and arguments point
};

}  // namespace Engine
