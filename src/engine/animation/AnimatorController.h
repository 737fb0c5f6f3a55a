#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Clip.h"
#include "engine/assets/Asset.h"

namespace Engine {

// The name of a state or parameter, as a number that is quick to compare.
struct NameHash {
  constexpr explicit NameHash(int value) : value(value) {}
  constexpr NameHash(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    value = static_cast<int>(hash);
  }
  constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
  NameHash(const std::string& name) : NameHash(std::string_view(name)) {}
  friend constexpr bool operator==(NameHash, NameHash) = default;

  int value;
};

// The states of an animator, each with its clip. Many objects share one.
//
//   Popup.animator.json
//   { "states": [ { "name": "Idle" }, { "name": "Show", "clip": "PopupShow" }, { "name": "Hide", "clip": "PopupHide" }
//   ] }
//
// Parameters let code have a say: in the speed of a state, and in which one comes next.
//
//   { "parameters": [ { "name": "Direction", "value": 1 }, { "name": "end_clip" }, { "name": "Open", "isTrigger": true
//   } ],
//     "states": [ { "name": "Show", "clip": "MenuShow", "speedParameter": "Direction" },
//                 { "name": "Turn", "clip": "WheelTurn",
//                   "transitions": [ { "to": "Stop3", "exitTime": 1, "conditions": [ { "parameter": "end_clip",
//                   "value": 3 } ] } ] },
//                 … ],
//     "transitions": [ { "to": "Show", "conditions": [ { "parameter": "Open" } ] } ] }   // from any state
class AnimatorController final : public Asset {
 public:
  struct Parameter {
    std::string name;
    float value = 0;         // to begin with
    bool isTrigger = false;  // it is off again once a transition has followed it
    void Describe(Fields& fields);
  };
  struct Condition {
    enum class Comparison { Equal, NotEqual, Greater, Less };
    std::string parameter;
    Comparison is = Comparison::Equal;
    float value = 1;
    void Describe(Fields& fields);
  };
  struct Transition {
    std::string to;
    float exitTime = 0;  // how much of the clip must be over, as a share of it
    std::vector<Condition> conditions;
    void Describe(Fields& fields);
  };
  struct State {
    std::string name;
    Ref<Clip> clip;  // without one nothing moves
    float speed = 1;
    std::string speedParameter;  // multiplies the speed
    std::vector<Transition> transitions;
    void Describe(Fields& fields);
  };

  // The first one is where an animator begins.
  std::vector<State> states;
  std::vector<Parameter> parameters;
  std::vector<Transition> transitions;

  void Describe(Fields& fields);
  bool HasParameter(std::string_view name) const;
  // Each clip once.
  std::vector<Ref<Clip>> Clips() const;
};

}  // namespace Engine
