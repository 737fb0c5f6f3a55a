#include "AppWindow.h"

#include <SDL.h>

#include <thread>

#include "Screen.h"
#include "View.h"
#include "WindowPainter.h"
#include "engine/scenes/World.h"
#include "platform/Log.h"
#include "platform/device/Device.h"

namespace Engine {

AppWindow::AppWindow(std::string title, glm::ivec2 size, bool isVisible)
    : title(std::move(title)), size(size), isVisible(isVisible) {}

AppWindow::~AppWindow() = default;

void AppWindow::OnCreated() {
  lastFrame = std::chrono::steady_clock::now();
  Screen::Set(size);
  if (!isVisible) return;
  if (SDL_Init(SDL_INIT_VIDEO) == 0) {
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  }
  if (!window) return Platform::Log::Warning(std::string("Playing without a window: ") + SDL_GetError());
  painter = std::make_unique<WindowPainter>(*window);
  Platform::Device::hasWindow = true;
  TellScreen();
  World::Instance().ReadyToDraw.Add(this, &AppWindow::Draw);
}

void AppWindow::OnDestroyed() {
  painter.reset();
  if (window) SDL_DestroyWindow(window);
  if (isVisible) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool AppWindow::Step() {
  const float seconds = WaitForFrame();
  if (window) {
    ReceiveEvents();
    TellScreen();
  }
  World::Instance().Step(seconds);
  if (painter && !World::Instance().IsPaused()) {
    painter->Paint(list);
    painter->Present();
  }
  return !isClosed && !Platform::Device::requests.quit;
}

// A display that shows 60 pictures a second sets the pace by itself. After a long pause the world goes on where it was.
float AppWindow::WaitForFrame() {
  using namespace std::chrono;
  std::this_thread::sleep_until(lastFrame + (painter ? 15ms : 16667us));
  const auto now = steady_clock::now();
  const float seconds = duration<float>(now - std::exchange(lastFrame, now)).count();
  return std::min(seconds, 0.1f);
}

void AppWindow::ReceiveEvents() {
  World& world = World::Instance();
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) isClosed = true;
    if (event.type == SDL_APP_LOWMEMORY) Platform::Device::LowMemory();
    if (event.type == SDL_WINDOWEVENT) {
      painter->Forget();
      world.SetPaused(SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) world.SetFocused(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) world.SetFocused(true);
    }
    input.Receive(event, *this);
  }
}

void AppWindow::TellScreen() const {
  float dpi = 0;
  if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dpi, nullptr, nullptr) != 0) dpi = Screen::Dpi();
  Screen::Set(painter->Size(), {}, dpi);
}

glm::vec2 AppWindow::ToScreen(glm::vec2 windowPoint) const {
  glm::ivec2 points = size;
  if (window) SDL_GetWindowSize(window, &points.x, &points.y);
  const glm::vec2 share = windowPoint / glm::vec2(points);
  return glm::vec2(share.x, 1 - share.y) * Screen::Size();
}

void AppWindow::Draw() { View::DrawAll(list); }

Picture AppWindow::Shown() const {
  if (!painter) return Picture::OfScreen();
  painter->Paint(list);
  return painter->Read();
}

}  // namespace Engine
