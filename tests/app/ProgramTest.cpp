#include <gtest/gtest.h>

#include "app/Program.h"
#include "base/AppSettings.h"

// Otherwise players would be sent an app that plays on a casino of its own, and nobody would notice.
TEST(ProgramTest, PlaysOnTheServerOfItsSettingsUnlessAnotherIsNamed) {
  Integration::AppSettings::deployment.GameServer = "wss://casino.example";
  App::Program program("");
  ASSERT_TRUE(program.Read({"--game", "IvrKss_5R"}));
  EXPECT_EQ(program.options.gameServer, "wss://casino.example");
  ASSERT_TRUE(program.Read({"--server", "wss://other.example"}));
  EXPECT_EQ(program.options.gameServer, "wss://other.example");
}
