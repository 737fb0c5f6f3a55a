/*
 * Hands made-up SDL events to WindowInput and checks what Input reports and what a touched object
 * hears once a frame has passed. The window is 400 x 200, and its size turns the places of SDL
 * into those of the engine. Toucher notes the number of a finger for a press, ^ for a release and
 * ! for a click.
 */
#include <SDL.h>

#include "WorldTest.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/input/WindowInput.h"
#include "engine/screen/AppWindow.h"
#include "engine/ui/ColorRect.h"

namespace {

class Toucher : public Component, public virtual IPointerHandler {
 public:
  std::string pointers;

 protected:
  void OnPointerDown(const PointerEvent& event) override { pointers += std::to_string(event.id); }
  void OnPointerUp(const PointerEvent&) override { pointers += "^"; }
  void OnPointerClick(const PointerEvent&) override { pointers += "!"; }
};

class WindowInputTest : public WorldTest {
 protected:
  const Owned<AppWindow> window = Make<AppWindow>("Test", glm::ivec2(400, 200), false);
  WindowInput input;

  Toucher& LayTable() {
    SceneObject& table = stage.AddChild("Table");
    stage.AddChild("Camera").Add<Camera>();
    table.Add<ColorRect>();
    return table.Add<Toucher>();
  }
  // SDL gives the places of fingers as fractions of the window, from 0 to 1, counted from the top.
  void Touch(SDL_EventType type, SDL_FingerID finger, float x, float y) {
    SDL_Event event{};
    event.tfinger.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = x;
    event.tfinger.y = y;
    input.Receive(event, *window);
  }
};

}  // namespace

TEST_F(WindowInputTest, CountsPlacesFromTheLowerLeft) {
  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = 100;
  event.button.y = 50;
  input.Receive(event, *window);
  Frames(1);
  EXPECT_TRUE(Input::Pressed());
  // SDL counts from the top, so 50 becomes 200 - 50 = 150. The finger below is at 0.5 * 400 = 200
  // and 200 - 0.1 * 200 = 180.
  EXPECT_EQ(Input::Position(), glm::vec2(100, 150));
  Touch(SDL_FINGERMOTION, 7, 0.5f, 0.1f);
  Frames(1);
  EXPECT_EQ(Input::Position(), glm::vec2(200, 180));
}

TEST_F(WindowInputTest, GivesFingersTheLowestFreeNumber) {
  Toucher& toucher = LayTable();
  Touch(SDL_FINGERDOWN, 70, 0.5f, 0.5f);
  Touch(SDL_FINGERDOWN, 0, 0.5f, 0.5f);
  Touch(SDL_FINGERUP, 70, 0.5f, 0.5f);
  Touch(SDL_FINGERDOWN, 71, 0.5f, 0.5f);
  Touch(SDL_FINGERDOWN, 72, 0.5f, 0.5f);
  Frames(1);
  // Finger 70 gets 0 and finger 0 gets 1. Lifting 70 frees its 0 for 71, and 72 gets 2.
  EXPECT_EQ(toucher.pointers, "01^!02");
}

// A spin button that stayed pressed while the app was away would play on by itself.
TEST_F(WindowInputTest, NothingStaysPressedInAMinimisedWindow) {
  Toucher& toucher = LayTable();
  Touch(SDL_FINGERDOWN, 7, 0.5f, 0.5f);
  Touch(SDL_FINGERDOWN, 8, 0.5f, 0.5f);
  Frames(1);
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_MINIMIZED;
  input.Receive(event, *window);
  Frames(1);
  // Both fingers are released, but there is no click, for nobody has lifted them.
  EXPECT_EQ(toucher.pointers, "01^^");
  EXPECT_FALSE(Input::Held());
}

TEST_F(WindowInputTest, BackButtonIsEscape) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = SDLK_AC_BACK;
  input.Receive(event, *window);
  Frames(1);
  EXPECT_TRUE(Input::Pressed(Key::Escape) && Input::Held(Key::Escape));
  event.type = SDL_KEYUP;
  input.Receive(event, *window);
  Frames(1);
  EXPECT_FALSE(Input::Pressed(Key::Escape) || Input::Held(Key::Escape));
}
