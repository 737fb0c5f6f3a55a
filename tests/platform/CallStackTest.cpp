#include <gtest/gtest.h>

#include "platform/CallStack.h"

struct Place {
  [[gnu::noinline]] static std::string Here(int) { return Platform::CallStack(); }
};

TEST(CallStackTest, NamesTheCallersFromTheLastOn) {
  EXPECT_TRUE(Place::Here(1).starts_with("Place.Here()\nCallStackTest_")) << Place::Here(1);
}
