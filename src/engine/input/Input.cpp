/*
 * Collects what is reported between two frames in next and steps, until BeginFrame makes it the
 * state that the getters read and hands the pointer steps over in their order.
 */
#include "Input.h"

#include <utility>

#include "Touch.h"

namespace Engine {

void Input::Press(Key key) {
  next.pressedKeys |= Bit(key);
  next.heldKeys |= Bit(key);
}

void Input::Release(Key key) { next.heldKeys &= ~Bit(key); }

void Input::Add(const PointerStep& step) {
  if (step.pointer == 0) {
    next.position = step.position;
    next.pressed |= step.action == Action::Press;
    next.released |= step.action == Action::Release;
    next.held = step.action == Action::Move ? next.held : step.action == Action::Press;
  }
  // Only the last of several moves in a frame counts.
  const bool movesOn = step.action == Action::Move && !steps.empty() && steps.back().action == Action::Move &&
                       steps.back().pointer == step.pointer;
  // A step of another pointer in between keeps both moves, so the order among the pointers
  // survives.
  if (movesOn) {
    steps.back() = step;
  } else {
    steps.push_back(step);
  }
}

std::vector<Input::PointerStep> Input::BeginFrame() {
  now = next;
  for (const PointerStep& step : steps) Touch::count += step.action == Action::Press;
  // Only what belongs to a single frame is cleared; held, heldKeys and position carry over until
  // they change.
  next.pressed = next.released = false;
  next.pressedKeys = 0;
  next.wheel = 0;
  typedText = std::exchange(comingText, "");
  return std::exchange(steps, {});
}

}  // namespace Engine
