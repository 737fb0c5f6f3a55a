#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Picture.h"
#include "engine/input/WindowInput.h"
#include "engine/objects/Object.h"

struct SDL_Window;

namespace Engine {

class WindowPainter;

// Where the app runs and is seen, 60 frames a second. Without a display it runs all the same.
//
//   World world;
//   const auto window = Make<AppWindow>("Casino", glm::ivec2(1334, 750));
//   Scenes::Instance().Load("Start");
//   while (window->Step()) {}
class AppWindow final : public Object {
 public:
  AppWindow(std::string title, glm::ivec2 size, bool isVisible = true);
  ~AppWindow() override;

  // One frame: what the player has done, the world's step, the picture. False once the player has closed the window, or
  // the app itself wants to end.
  bool Step();

  // From points of the window, as the device tells them, to pixels of the screen.
  glm::vec2 ToScreen(glm::vec2 windowPoint) const;

  // What the player sees now.
  Picture Shown() const;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void ReceiveEvents();
  void Turn();
  void Resize(glm::vec2 points);
  void TellScreen() const;
  void Draw();
  double WaitForFrame();
  void CatchUp(bool hasSlept);

  WindowInput input;
  std::string title;
  glm::ivec2 size;
  glm::ivec2 lyingSize;  // before the app has turned it upright
  bool wasMaximized = false;
  bool isVisible;
  bool isClosed = false;
  SDL_Window* window = nullptr;
  std::unique_ptr<WindowPainter> painter;
  DrawList list;
  double lastFrame = 0;
  double missedTime = 0;  // while the world rested or was slow
};

}  // namespace Engine
