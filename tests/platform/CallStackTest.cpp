#include <gtest/gtest.h>

#include "platform/CallStack.h"

struct Place {
  [[gnu::noinline]] static std::string Here(int) { return Platform::CallStack(); }
  [[gnu::noinline]] static void Fails(int) { throw std::runtime_error("on purpose"); }
};

TEST(CallStackTest, NamesTheCallersFromTheLastOn) {
  EXPECT_TRUE(Place::Here(1).starts_with("Place.Here()\nCallStackTest_")) << Place::Here(1);
}

TEST(CallStackTest, KnowsWhereAnExceptionWasThrown) {
  try {
    Place::Fails(1);
  } catch (const std::exception&) {
    EXPECT_TRUE(Platform::CallStackOfLastThrow().starts_with("Place.Fails()\nCallStackTest_"))
        << Platform::CallStackOfLastThrow();
  }
}
