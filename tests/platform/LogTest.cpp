#include <gtest/gtest.h>

#include <thread>

#include "platform/Log.h"

using Platform::Log;
using Platform::LogLevel;

TEST(LogTest, TellsEveryListenerOnTheMainThread) {
  std::string heard;
  const auto main = std::this_thread::get_id();
  const auto hear = [&](LogLevel level, const std::string& text) {
    EXPECT_EQ(std::this_thread::get_id(), main);
    heard += text + (level == LogLevel::Warning ? "?" : "!");
  };
  const Log::Listener first(Log::Written, hear);
  auto second = std::make_unique<Log::Listener>(Log::Written, hear);
  std::thread([] { Log::Warning("a"); }).join();
  EXPECT_EQ(heard, "");
  Platform::RunPosted();
  EXPECT_EQ(heard, "a?a?");

  second.reset();
  Log::prints = false;
  Log::Error("b");
  EXPECT_EQ(heard, "a?a?b!");
}

TEST(LogTest, AListenerMayWriteFailOrEnd) {
  std::string heard;
  std::unique_ptr<Log::Listener> first = std::make_unique<Log::Listener>(Log::Written, [&](LogLevel, const auto& text) {
    first.reset();
    Log::Warning("not heard");
    heard += text;
    throw std::runtime_error("not heard either");
  });
  const Log::Listener second(Log::Written, [&](LogLevel, const std::string& text) { heard += text; });
  Log::Warning("a");
  Log::Warning("b");
  EXPECT_EQ(heard, "aab");
}
