#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The keys that the app knows. Escape is also the back button of a phone.
enum class Key { Escape, Space };

// What the player does with mouse, fingers and keys, as it stands in this frame. Places are in pixels from the lower
// left corner of the screen.
class Input {
 public:
  // The primary pointer: the left mouse button, or the first finger.
  static bool Pressed() { return now.pressed; }    // in this frame
  static bool Released() { return now.released; }  // in this frame
  static bool Held() { return now.held; }
  static glm::vec2 Position() { return now.position; }

  // How far the wheel of the mouse was turned in this frame, in notches away from the player.
  static float Wheel() { return now.wheel; }

  static bool Pressed(Key key) { return now.pressedKeys & Bit(key); }  // in this frame
  static bool Held(Key key) { return now.heldKeys & Bit(key); }

  // What was typed in this frame. "\b" takes a letter back, "\n" ends the line.
  static const std::string& TypedText() { return typedText; }

  // Told by the window, or by a test, for the next frame. Pointer 0 is the mouse or the first finger.
  static void Press(int pointer, glm::vec2 position) { Add({Action::Press, pointer, position}); }
  static void Move(int pointer, glm::vec2 position) { Add({Action::Move, pointer, position}); }
  static void Release(int pointer, glm::vec2 position) { Add({Action::Release, pointer, position}); }
  static void TurnWheel(float notches) { next.wheel += notches; }
  static void Press(Key key);
  static void Release(Key key);
  static void Type(std::string_view text) { comingText += text; }

 private:
  friend class PointerDispatcher;

  enum class Action { Press, Move, Release };
  struct PointerStep {
    Action action;
    int pointer;
    glm::vec2 position;
  };
  struct State {
    bool pressed, released, held;
    glm::vec2 position;
    float wheel;
    unsigned pressedKeys, heldKeys;
  };

  static constexpr unsigned Bit(Key key) { return 1u << static_cast<int>(key); }
  static void Add(const PointerStep& step);
  // Begins a frame, and hands over what the pointers have done since the last one.
  static std::vector<PointerStep> BeginFrame();

  static inline State now{}, next{};
  static inline std::vector<PointerStep> steps;
  static inline std::string typedText, comingText;
};

}  // namespace Engine
