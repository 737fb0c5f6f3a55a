#pragma once

#include "engine/routines/Clock.h"
#include "engine/scenes/Component.h"

namespace Engine {

// Stands beside a button that spends, deletes or shuts out, or says yes to a question. When it comes up under a finger
// that taps on and on, it hears that only after a pause, as nobody has read it before:
//
//   { "name": "Delete", "template": "ButtonRed", "components": [ { "Engine.AfterPause": {} } ] }
class AfterPause final : public Component {
 public:
  double CameUpAt() const { return cameUpAt; }  // by the real clock

 protected:
  void OnEnabled() override { cameUpAt = Clock::RealNow(); }

 private:
  double cameUpAt = 0;
};

}  // namespace Engine
