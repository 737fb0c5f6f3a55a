#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>

#include "platform/Log.h"

// A test in which whatever is logged counts as a fault, unless the test takes it.
class LogTest : public testing::Test {
 protected:
  ~LogTest() override { EXPECT_TRUE(log.empty()) << "This was logged, and the test did not expect it:\n" << log; }

  // What was logged since the last time, a line for each.
  std::string TakeLog() { return std::exchange(log, ""); }

 private:
  std::string log;
  const Platform::Log::Listener logListener{
      Platform::Log::Written, [this](Platform::LogLevel, const std::string& text) { log += text + "\n"; }};
};
