#include "WindowInput.h"

#include <SDL.h>

#include <algorithm>

#include "Input.h"
#include "LineKeys.h"
#include "engine/screen/AppWindow.h"
#include "engine/screen/Screen.h"

namespace Engine {

WindowInput::WindowInput() {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // otherwise each finger is told once more as a mouse
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // who comes back from another window clicks once, not twice
}

static std::optional<Key> KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_SPACE:
      return Key::Space;
    default:
      return std::nullopt;
  }
}

// As if it had been typed, in one line.
static std::string Copied() {
  char* const copied = SDL_GetClipboardText();
  std::string text = copied;
  SDL_free(copied);
  std::ranges::replace_if(
      text, [](char letter) { return (letter >= 0 && letter < ' ') || letter == '\x7F'; }, ' ');
  return text;
}

// What a line of text makes of a key that is no letter.
static std::string TypedBy(const SDL_Keysym& key) {
  switch (key.sym) {
    case SDLK_BACKSPACE:
      return "\b";
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return "\n";
    case SDLK_TAB:
      return "\t";
    case SDLK_LEFT:
      return {LineKeys::left};
    case SDLK_RIGHT:
      return {LineKeys::right};
    case SDLK_HOME:
      return {LineKeys::home};
    case SDLK_END:
      return {LineKeys::end};
    case SDLK_DELETE:
      return {LineKeys::remove};
    case SDLK_v:
      return key.mod & (KMOD_CTRL | KMOD_GUI) ? Copied() : "";
    default:
      return "";
  }
}

void WindowInput::Receive(const SDL_Event& event, const AppWindow& window) {
  const auto finger = [&] { return glm::vec2(event.tfinger.x, 1 - event.tfinger.y) * Screen::Size(); };
  switch (event.type) {
    case SDL_MOUSEMOTION:
      return Input::Move(0, window.ToScreen({event.motion.x, event.motion.y}));
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Input::Press(0, window.ToScreen({event.button.x, event.button.y}));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Input::Release(0, window.ToScreen({event.button.x, event.button.y}));
    case SDL_MOUSEWHEEL:
      return Input::TurnWheel(event.wheel.preciseY - event.wheel.preciseX);
    case SDL_FINGERDOWN:
      return Input::Press(PointerOf(event.tfinger.fingerId), finger());
    case SDL_FINGERMOTION:
      return Input::Move(PointerOf(event.tfinger.fingerId), finger());
    case SDL_FINGERUP: {
      const int pointer = PointerOf(event.tfinger.fingerId);
      fingers[static_cast<size_t>(pointer)].reset();
      return Input::Release(pointer, finger());
    }
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    case SDL_KEYDOWN:
      Input::Type(TypedBy(event.key.keysym));
      if (const auto key = KeyOf(event.key.keysym.sym); key && !event.key.repeat) Input::Press(*key);
      return;
    case SDL_KEYUP:
      if (const auto key = KeyOf(event.key.keysym.sym)) Input::Release(*key);
      return;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) LetGo();
      return;
  }
}

// Whoever turns away lifts his fingers unseen. He has tapped on nothing then, so they leave the screen first.
void WindowInput::LetGo() {
  static constexpr glm::vec2 outside(-1);
  if (Input::Held()) Input::Release(0, outside);
  for (size_t pointer = 1; pointer < fingers.size(); ++pointer) {
    if (fingers[pointer]) Input::Release(static_cast<int>(pointer), outside);
  }
  fingers.clear();
}

// The first number that is free, so that a single finger is always pointer 0.
int WindowInput::PointerOf(std::int64_t finger) {
  auto pointer = std::find(fingers.begin(), fingers.end(), finger);
  if (pointer == fingers.end()) pointer = std::find(fingers.begin(), fingers.end(), std::nullopt);
  if (pointer == fingers.end()) pointer = fingers.emplace(pointer);
  *pointer = finger;
  return static_cast<int>(pointer - fingers.begin());
}

}  // namespace Engine
