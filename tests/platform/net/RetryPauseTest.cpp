/*
 * Checks that the pause after three failures in a row ends when the app regains the focus, but not
 * when it loses it.
 */
#include "WorldTest.h"
#include "platform/net/RetryPause.h"

class RetryPauseTest : public WorldTest {};

TEST_F(RetryPauseTest, EndsWhenThePlayerComesBack) {
  Platform::RetryPause pause("server");
  for (int i = 0; i < 3; ++i) {
    pause.BeginAttempt();
    pause.Failed();
  }
  Frames(3, 0.5f);
  EXPECT_FALSE(pause.IsOver());
  World::Instance().SetFocused(false);
  EXPECT_FALSE(pause.IsOver());
  World::Instance().SetFocused(true);
  EXPECT_TRUE(pause.IsOver());
}
