#include <gtest/gtest.h>

#include <array>
#include <atomic>

#include "platform/Workers.h"

TEST(WorkersTest, SharesWorkAndWaitsForAllOfIt) {
  for (int round = 0; round < 200; ++round) {
    std::array<std::atomic<int>, 20> done{};
    Platform::Workers::Share(20, [&](int part) { ++done[part]; });
    for (const auto& times : done) EXPECT_EQ(times, 1);
  }
}
