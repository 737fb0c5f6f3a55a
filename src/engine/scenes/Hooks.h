#pragma once

#include <cstddef>

namespace Engine {

// The hooks that components have in every frame, in their order.
enum class FrameHook { FixedUpdate, Update, Animate, LateUpdate };
constexpr size_t frameHookCount = 4;

}  // namespace Engine
