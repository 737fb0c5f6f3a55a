#pragma once

#include <cstdint>
#include <optional>
#include <vector>

union SDL_Event;

namespace Engine {

class AppWindow;

// Hands on to Input what a window receives.
class WindowInput {
 public:
  WindowInput();
  void Receive(const SDL_Event& event, const AppWindow& window);

 private:
  int PointerOf(std::int64_t finger);
  void LetGo();

  std::vector<std::optional<std::int64_t>> fingers;  // that are down, by their pointers
};

}  // namespace Engine
