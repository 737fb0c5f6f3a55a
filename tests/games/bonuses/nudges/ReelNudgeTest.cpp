/*
 * Checks how reels slip from where they land to where the spin pays: how far and which way, when
 * the step reports its end, and what an interruption does before, during and after the landing.
 */
#include "NudgingReels.h"
#include "base/commands/play/Machines.h"

namespace Games::Shared {

class ReelNudgeTest : public NudgingReels {};

TEST_F(ReelNudgeTest, EndsWhereItPays) {
  // One reel goes down by one, one up by two past the end of its strip, and one stays.
  Land("[2,9,0]", "[1,1,0]");
  EXPECT_EQ(Seen(), "CDE CAB ABC ");
  Slip();
  Frames(30);
  EXPECT_EQ(told, "") << "the second one needs 0.8 seconds";
  // Together 55 frames, a little over 0.9 seconds, at 60 frames a second.
  Frames(25);
  EXPECT_EQ(told, ".");
  EXPECT_EQ(Seen(), "BCD BCD ABC ");
  EXPECT_FALSE(controller.NudgeIsDue());
  Land("[4,4,4]", "[4,4,4]");
  Slip();
  EXPECT_EQ(told, ".") << "nothing slips";
  EXPECT_EQ(Seen(), "EFG EFG EFG ");
}

// From 1 to 9 on ten symbols is 8 forward or 2 back, so -2 is taken. At 5 both ways are equal, and
// the plain difference with its sign turned is kept. A reel that stays has no entry.
TEST_F(ReelNudgeTest, TakesTheShortWayRoundTheStrip) {
  using Distances = std::map<int, int>;
  const std::tuple<const char*, const char*, Distances> cases[] = {
      {"[1,9,3]", "[9,1,3]", {{0, -2}, {1, 2}}},
      {"[0,5,2]", "[5,0,6]", {{0, -5}, {1, 5}, {2, 4}}},
      {"[1]", "[2,2,2]", {}},  // not for these reels
  };
  for (const auto& [first, last, distances] : cases) {
    Reply(first, last);
    EXPECT_EQ(controller.GetNudgeDistances(step.reels), distances) << first;
  }
  Reply("[1,1,1]", "[2,2,2]", ServerCommands::GetMachineInfo);
  EXPECT_TRUE(controller.GetNudgeDistances(step.reels).empty()) << "the game opens, and all is over";
}

TEST_F(ReelNudgeTest, IsOverAtOnceForWhoIsInAHurry) {
  Land("[2,2,2]", "[1,1,1]");
  Slip();
  Frames(5);
  step.InterruptReset(true);
  EXPECT_EQ(told, ".");
  EXPECT_EQ(Seen(), "BCD BCD BCD ");

  Land("[2,2,2]", "[1,1,1]");
  step.InterruptReset(false);
  EXPECT_EQ(Seen(), "BCD BCD BCD ") << "its flow was interrupted before it came to the step";

  reels.Spin();
  Frames(10);
  Reply("[5,5,5]", "[4,4,4]");
  step.InterruptReset(false);
  Frames(240);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
  EXPECT_EQ(Seen(), "FGA FGA FGA ") << "a spin that runs is left alone";
}

}  // namespace Games::Shared
