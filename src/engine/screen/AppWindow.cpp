#include "AppWindow.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "Screen.h"
#include "ScreenOrientation.h"
#include "WindowPainter.h"
#include "engine/drawing/View.h"
#include "engine/routines/Clock.h"
#include "engine/scenes/World.h"
#include "platform/Log.h"
#include "platform/device/Device.h"
#include "platform/device/WallClock.h"

namespace Engine {

AppWindow::AppWindow(std::string title, glm::ivec2 size, bool isVisible)
    : title(std::move(title)), size(size), lyingSize(size), isVisible(isVisible) {}

AppWindow::~AppWindow() = default;

// Where there is none, SDL makes do with one that nobody sees. That is of use only to who has asked for it.
static bool HasDisplay() {
  if (SDL_GetHint(SDL_HINT_VIDEODRIVER) || SDL_GetCurrentVideoDriver() != std::string_view("offscreen")) return true;
  SDL_SetError("there is no display");
  return false;
}

void AppWindow::OnCreated() {
  lastFrame = Platform::WallClock::Elapsed();
  Screen::Set(size);
  if (!isVisible) return;
  if (SDL_Init(SDL_INIT_VIDEO) == 0 && HasDisplay()) {
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  }
  if (!window) return Platform::Log::Warning(std::string("Playing without a window: ") + SDL_GetError());
  SDL_PumpEvents();  // else its borders are unknown
  Resize(size);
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
  static constexpr double longestFrame = 0.1, longestHitch = 5, mostMissed = 1;  // seconds
  World& world = World::Instance();
  const double seconds = WaitForFrame();
  ReceiveEvents();
  if (window) {
    if (std::exchange(ScreenOrientation::isDue, false)) Turn();
    TellScreen();
  }
  const bool hasSlept = seconds > longestHitch;
  if (hasSlept) Platform::Device::Woke();
  const double step = world.IsPaused() ? seconds : std::min(seconds, longestFrame);
  missedTime += seconds - step;
  if (hasSlept && !world.IsPaused()) CatchUp(hasSlept);  // before messages of that time are read, which tell it
  world.Step(static_cast<float>(step));                  // what the player has done belongs to the time before
  if (!world.IsPaused() && missedTime > mostMissed) CatchUp(false);
  if (painter && !world.IsPaused()) {
    painter->Paint(list);
    painter->Present();
  }
  return !isClosed && !Platform::Device::requests.quit;
}

// About 60 pictures a second, of which each stands as long as the others: all that the display shows, or every second
// or third of a fast one. Where it is all, the display sets the pace by itself.
static double LeastFrameTime(SDL_Window& window) {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(&window), &mode);
  const int shown = std::max(mode.refresh_rate, 60);  // not all displays tell it
  const int share = (shown + 1) / 60;                 // some say 119 for 120
  return (share > 1 ? 1 : 0.9) * share / shown;
}

double AppWindow::WaitForFrame() {
  const double next = lastFrame + (window ? LeastFrameTime(*window) : 1 / 60.0);
  std::this_thread::sleep_for(std::chrono::duration<double>(next - Platform::WallClock::Elapsed()));
  const double now = Platform::WallClock::Elapsed();
  return now - std::exchange(lastFrame, now);
}

// After a sleep, or on a device that is too slow, the game goes on where it was, but not so the server's time and what
// counts down to it. So all that time passes in one frame in which the game stands still. After a sleep everybody is
// told, as when the player comes back to the app.
void AppWindow::CatchUp(bool hasSlept) {
  World& world = World::Instance();
  Clock::Hold(true);
  world.Step(static_cast<float>(std::exchange(missedTime, 0)));
  Clock::Hold(false);
  if (!hasSlept) return;
  world.SetPaused(true);
  world.SetPaused(false);
}

void AppWindow::ReceiveEvents() {
  World& world = World::Instance();
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) isClosed = true;
    if (event.type == SDL_APP_LOWMEMORY) Platform::Device::LowMemory();
    if (event.type == SDL_RENDER_TARGETS_RESET) painter->Forget();
    if (event.type == SDL_RENDER_DEVICE_RESET) {  // the graphics card has lost everything
      painter.reset();
      painter = std::make_unique<WindowPainter>(*window);
    }
    if (event.type == SDL_WINDOWEVENT) {
      painter->Forget();
      world.SetPaused(SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) world.SetFocused(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) world.SetFocused(true);
    }
    input.Receive(event, *this);
  }
}

// Upright it may not fill the display. Lying again it is as the player had it.
void AppWindow::Turn() {
  if (!ScreenOrientation::WantsPortrait()) {
    Resize(lyingSize);
    if (wasMaximized) SDL_MaximizeWindow(window);
    return;
  }
  wasMaximized = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
  if (wasMaximized) {
    SDL_RestoreWindow(window);
  } else {
    SDL_GetWindowSize(window, &lyingSize.x, &lyingSize.y);
  }
  Resize({lyingSize.y, lyingSize.x});
}

// In its shape it becomes smaller where the display has no room for it.
void AppWindow::Resize(glm::vec2 points) {
  SDL_Rect room{0, 0, static_cast<int>(points.x), static_cast<int>(points.y)};
  int top = 0, left = 0, bottom = 0, right = 0;
  SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room);
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  const glm::ivec2 corner(room.x + left, room.y + top), space(room.w - left - right, room.h - top - bottom);
  const glm::vec2 share = glm::vec2(space) / points;
  const glm::ivec2 fitting(points * std::min({1.0f, share.x, share.y})), place = corner + (space - fitting) / 2;
  glm::ivec2 present;
  SDL_GetWindowSize(window, &present.x, &present.y);
  if (fitting == present) return;
  SDL_SetWindowSize(window, fitting.x, fitting.y);
  SDL_SetWindowPosition(window, place.x, place.y);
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
  painter->Forget();
  painter->Paint(list);
  return painter->Read();
}

}  // namespace Engine
