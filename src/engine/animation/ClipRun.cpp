#include "ClipRun.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/objects/Guard.h"

namespace Engine {

float ClipRun::NormalizedTime() const { return Length() > 0 ? static_cast<float>(time / Length()) : 1; }

bool ClipRun::Advance(double seconds, std::vector<Passed>& passed) {
  if (!clip) return false;
  if (seconds == 0) return true;
  const double from = time;
  time += seconds;
  if (!loops) time = std::clamp(time, 0.0, double(clip->length));
  const bool begins = !std::exchange(hasBegun, true);
  if (time == from && !begins) return loops;  // it stays at its end, or has no length
  for (ClipEvent& event : clip->EventsBetween(from, time, loops)) passed.push_back({clip, std::move(event)});
  return loops || (seconds > 0 ? time < clip->length : time > 0);
}

void ClipRun::Show(SceneObject& object) {
  if (!clip) return;
  const double length = clip->length;
  const double within = loops && length > 0 ? time - std::floor(time / length) * length : time;
  target.Show(*clip, object, static_cast<float>(within));
}

void ClipRun::GiveWay(const ClipRun& next, SceneObject& object, bool isBackwards) {
  if (clip && next.clip && !loops) target.Show(*clip, object, isBackwards ? 0 : clip->length, next.clip.Get());
}

static void Call(Component& player, const ClipRun::Passed& passed) {
  const auto& [clip, event] = passed;
  const SceneLoader loader = clip->Loader();
  const auto& components = player.Owner().Components();
  bool known = false;
  for (size_t i = 0; clip && i < components.size(); ++i) {
    Component& component = *components[i];
    known |= !Guard(component, event.operation.c_str(), [&] {
      known |= component.Call(event.operation, event.argument ? &*event.argument : nullptr, loader);
    });
  }
  if (!known) throw std::runtime_error("nothing here has the operation " + event.operation);
}

// When an operation switches the player off, what would have come later does not come.
void ClipRun::Call(Component& player, const std::vector<Passed>& passed) {
  const bool wasRunning = player.Running();
  for (const Passed& each : passed) {
    if (!each.clip || player.Running() != wasRunning) return;
    Guard(player, "clip event", [&] { Engine::Call(player, each); });
  }
}

}  // namespace Engine
