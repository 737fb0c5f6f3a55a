#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>

#include "platform/Log.h"

// A test in which whatever is logged counts as a fault, unless the test takes it.
class LogTest : public testing::Test {
 protected:
  ~LogTest() override {
    log += caught;
    EXPECT_TRUE(log.empty()) << "This was logged, and the test did not expect it:\n" << log;
  }

  // What was logged since the last time, a line for each, but not what the app has caught.
  std::string TakeLog() { return std::exchange(log, ""); }
  // The exceptions that it has caught since then. They are faults of the app, unless the test provokes them.
  std::string TakeCaught() { return std::exchange(caught, ""); }

 private:
  void Hear(Platform::LogLevel level, const std::string& text) {
    (level == Platform::LogLevel::Exception ? caught : log) += text + "\n";
  }

  std::string log, caught;
  const Platform::Log::Listener logListener{
      Platform::Log::Written, [this](Platform::LogLevel level, const std::string& text) { Hear(level, text); }};
};
