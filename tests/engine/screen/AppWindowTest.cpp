#include <SDL.h>

#include <csignal>

#include "WorldTest.h"
#include "engine/input/Input.h"
#include "engine/screen/AppWindow.h"
#include "engine/screen/ScreenOrientation.h"
#include "platform/MainThread.h"
#include "platform/Time.h"
#include "platform/device/Device.h"
#include "platform/device/WallClock.h"
#include "platform/sound/AudioOutput.h"

using AppWindowTest = WorldTest;

TEST_F(AppWindowTest, WhatCountsDownGoesOnWhileTheDeviceSleeps) {
  int wakes = 0;
  std::string told;
  const Platform::Notice<>::Listener hearsWoke{Platform::Device::Woke, [&] { ++wakes; }};
  const Platform::Notice<bool>::Listener hearsPaused{Platform::Device::Paused,
                                                     [&](bool paused) { told += paused ? "away " : "back "; }};
  double answered = 0;  // a message may tell the server's time
  const auto receive = [&] {
    answered = Clock::RealNow();
    Clock::SetTimeScale(1);
  };
  const auto window = Make<AppWindow>("Test", glm::ivec2(400, 300), false);
  window->Step();
  Clock::SetTimeScale(0);  // until a message comes
  Platform::WallClock::slept += 3600;
  Platform::PostToMainThread(receive);
  window->Step();
  EXPECT_NEAR(answered, 3600, 2);
  EXPECT_NEAR(Clock::RealNow(), 3600, 2);
  EXPECT_LT(Clock::Now(), 2);
  EXPECT_EQ(Clock::TimeScale(), 1);
  EXPECT_EQ(wakes, 1);
  EXPECT_EQ(told, "away back ");

  World::Instance().SetPaused(true);
  for (int i = 0; i < 4; ++i) {
    Platform::WallClock::slept += 3;  // minimised, it has few frames
    Platform::PostToMainThread(receive);
    window->Step();
  }
  EXPECT_NEAR(answered, 3612, 2);
  World::Instance().SetPaused(false);
  window->Step();
  EXPECT_NEAR(Clock::RealFrameTime(), 12, 1);
  EXPECT_NEAR(Clock::RealNow(), 3612, 2);
  EXPECT_LT(Clock::Now(), 2);
  EXPECT_EQ(wakes, 1);
}

// The game may go slowly there, but an hour takes an hour. A tap still counts from when it was made.
TEST_F(AppWindowTest, WhatCountsDownKeepsTimeOnASlowDevice) {
  double lastTouch = 0;
  const auto window = Make<AppWindow>("Test", glm::ivec2(400, 300), false);
  World::Instance().ReadyToDraw.Add({&stage, [&] {
                                       if (Input::Pressed()) lastTouch = Clock::RealNow();
                                     }});
  for (int frame = 0; frame < 20; ++frame) {
    Platform::WallClock::slept += 0.5;
    window->Step();
  }
  EXPECT_NEAR(Clock::RealNow(), 10, 1.5);
  EXPECT_NEAR(Clock::Now(), 2, 0.1);

  const double before = Clock::RealNow();
  Input::Press(0, {});
  Platform::WallClock::slept += 3;
  window->Step();
  EXPECT_NEAR(lastTouch, before, 0.2);
  EXPECT_NEAR(Clock::RealNow(), before + 3, 1.1);
}

// Otherwise somebody on a distant machine would wait for a window that never comes.
TEST_F(AppWindowTest, SaysWhenThereIsNoDisplay) {
  std::signal(SIGINT, SIG_DFL);  // whoever runs the tests in the background ignores it
  for (const char* const name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"}) unsetenv(name);
  const auto window = Make<AppWindow>("Test", glm::ivec2(400, 300));
  const char* const driver = SDL_GetCurrentVideoDriver();
  const bool isSeen = driver && driver != std::string_view("offscreen");
  if (isSeen) GTEST_SKIP() << "it has found one all the same: " << driver;
  EXPECT_EQ(TakeLog(), "Playing without a window: there is no display\n");
  EXPECT_TRUE(window->Step());
  std::raise(SIGINT);
  EXPECT_FALSE(window->Step());
}

// Without a graphics card only what has changed is painted. It looks as if all had been.
TEST_F(AppWindowTest, KeepsUpWithWhatMoves) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  const auto window = Make<AppWindow>("Test", glm::ivec2(400, 300));
  stage.AddChild("Camera").Add<Camera>();
  Sprite coin(R"(<svg width="40" height="40"><circle cx="20" cy="20" r="20" fill="#fc0"/></svg>)");
  std::vector<Ref<SceneObject>> coins;
  for (int frame = 0; frame < 60; ++frame) {
    if (frame % 4 == 0) {
      coins.push_back(&stage.AddChild("Coin"));
      coins.back()->Add<SpriteRenderer>().sprite = &coin;
    }
    if (frame % 12 == 0) coins[coins.size() / 2]->SetActive(false);
    for (size_t i = 0; i < coins.size(); i += 3) coins[i]->localPosition = {i * 20 - 150, frame * 9 - 250, 0};
    coins.back()->Get<SpriteRenderer>()->color = {1, 1, 1, static_cast<float>(frame % 4) / 4};
    ASSERT_TRUE(window->Step());
    const Picture shown = window->Shown(), whole = Picture::OfScreen();
    ASSERT_EQ(shown.Size(), whole.Size());
    for (int y = 0; y < 300; ++y) {
      for (int x = 0; x < 400; ++x) ASSERT_EQ(shown.At({x, y}), whole.At({x, y})) << frame << ": " << x << ", " << y;
    }
  }
}

// His profile names a sound server that isn't running, and the app goes on looking for it.
TEST_F(AppWindowTest, HearsThePlayerWhereNobodyHearsIt) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "nowhere", 1);
  const auto window = Make<AppWindow>("Test", glm::ivec2(400, 300));
  Platform::AudioOutput::Volume();
  for (int minute = 0; minute < 5; ++minute) {
    Platform::Time::Advance(61);
    window->Step();
  }
  EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS));
  EXPECT_EQ(TakeLog(), "This device has no loudspeakers that could be used.\n");
}

TEST_F(AppWindowTest, StaysWithinTheDisplay) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);  // 1024 x 768
  Make<AppWindow>("Test", glm::ivec2(2048, 1000))->Step();
  EXPECT_EQ(Screen::Size(), glm::vec2(1024, 500));
  const auto window = Make<AppWindow>("Test", glm::ivec2(1000, 500));
  ScreenOrientation::Turn(true);
  window->Step();
  EXPECT_EQ(Screen::Size(), glm::vec2(384, 768));
  ScreenOrientation::Turn(false);
  window->Step();
  EXPECT_EQ(Screen::Size(), glm::vec2(1000, 500));
}
