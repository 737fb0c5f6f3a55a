#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "LocalServer.h"
#include "platform/Log.h"
#include "platform/MainThread.h"
#include "platform/Time.h"
#include "platform/net/NetSettings.h"

// A test that talks to a server on this machine. Whatever is logged counts as a fault, unless the test takes it.
class NetTest : public testing::Test {
 protected:
  ~NetTest() override { EXPECT_EQ(log, ""); }

  // Runs frames until something has happened. They take real time, because another thread takes part.
  void Until(const std::function<bool()>& hasHappened) {
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + std::chrono::seconds(30);
    while (!hasHappened()) {
      const auto start = steady_clock::now();
      ASSERT_LT(start, end) << "it never happened";
      Platform::RunPosted();
      EXPECT_LT(steady_clock::now() - start, std::chrono::seconds(5)) << "a frame hangs";
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  void Frames(int count) {
    Until([&] { return count-- == 0; });
  }
  std::string TakeLog() { return std::exchange(log, ""); }

  std::string log;
  const Platform::Log::Listener logListener{
      Platform::Log::Written, [this](Platform::LogLevel, const std::string& text) { log += text + "\n"; }};
};
