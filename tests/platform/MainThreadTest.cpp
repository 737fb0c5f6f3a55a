#include <thread>

#include "WorldTest.h"
#include "platform/MainThread.h"

class MainThreadTest : public WorldTest {};

TEST_F(MainThreadTest, RunsPostedWorkInOrderInTheNextFrame) {
  std::string order;
  std::thread([&] {
    Platform::PostToMainThread([&] { order += "a"; });
    Platform::PostToMainThread([&] {
      Platform::PostToMainThread([&] { order += "c"; });
      throw std::runtime_error("broken");
    });
    Platform::PostToMainThread([&] { order += "b"; });
  }).join();
  EXPECT_EQ(order, "");
  Frames(1);
  EXPECT_EQ(order, "ab");
  EXPECT_EQ(TakeCaught(), "broken\n");
  Frames(1);
  EXPECT_EQ(order, "abc");
}

TEST_F(MainThreadTest, PollersMayEndThemselvesAndEachOther) {
  std::string order;
  std::unique_ptr<Platform::Poller> first, second, third;
  first = std::make_unique<Platform::Poller>([&, letter = std::string("a")] {
    first.reset();
    second.reset();
    order += letter;
  });
  second = std::make_unique<Platform::Poller>([&] { order += "b"; });
  third = std::make_unique<Platform::Poller>([&] { order += "c"; });
  Frames(2);
  EXPECT_EQ(order, "acc");
}
