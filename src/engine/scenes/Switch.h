#pragma once

#include "engine/objects/Ref.h"

namespace Engine {

// Shows or hides what not every scene has: an object, or that of a component.
template <class Part>
void Switch(const Ref<Part>& part, bool on = true) {
  if (!part) return;
  if constexpr (requires { part->SetActive(on); }) {
    part->SetActive(on);
  } else {
    part->Owner().SetActive(on);
  }
}

}  // namespace Engine
