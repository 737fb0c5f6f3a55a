#include <SDL.h>

#include "Leaks.h"
#include "LogTest.h"
#include "engine/screen/WindowPainter.h"
#include "platform/device/Device.h"

using WindowPainterTest = LogTest;

// Otherwise a part of the screen would stay black, and nobody heard of it.
TEST_F(WindowPainterTest, SaysOnceWhatACardRefuses) {
  const __lsan::ScopedDisabler driverKeepsMemory;
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("SDL_RENDER_DRIVER", "opengl", 1);
  ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
  SDL_Window* const window = SDL_CreateWindow("Test", 0, 0, 40, 30, 0);
  DrawList list;
  const Pixel white(255, 255, 255, 255);
  const DrawList::Vertex besideItsTexture[] = {
      {{0, 0}, white, {0, 0}}, {{9, 0}, white, {2, 0}}, {{0, 9}, white, {0, 2}}};
  const int triangle[] = {0, 1, 2};
  WindowPainter painter(*window);
  // A server chooses by these what it sends.
  EXPECT_NE(Platform::Device::About().graphicsDevice, "opengl");
  EXPECT_GT(Platform::Device::About().graphicsMemory, 0);
  for (int frame = 0; frame < 3; ++frame) {
    list.Add(Patch::White().texture, {{0, 0}, {40, 30}}, besideItsTexture, triangle);
    painter.Paint(list);
  }
  EXPECT_EQ(TakeLog(),
            "The graphics card leaves something out: Values of 'uv' out of bounds 2.000000 0.000000 at 1/3\n");
}
