/*
 * Drives the steps that fill the time between spins, and the reminder that repeats until it is
 * called off. Each test sets up named steps, finishes them by hand, lets frames pass and compares
 * the diary. There a bare name is a start and a name with a slash is an interruption. Reading the
 * diary empties it, so each expectation covers what happened since the last reading.
 */
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/NagController.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/idle/IdleController.h"
#include "games/core/idle/IdleManager.h"

namespace Games::Shared {

namespace {

class IdleTest : public PlayedGame {
 protected:
  TestStep& Step(const std::string& name) { return stage.AddChild(name).Add<TestStep>(); }
  template <class T>
  T& Idle() {
    SceneObject& object = stage.AddChild("Idle", false);
    return object.Add<T>();
  }

  TestReels& reels = stage.AddChild("Reels").Add<TestReels>();
};

}  // namespace

TEST_F(IdleTest, PassesTheTimeBetweenTheSpins) {
  auto& condition = stage.Add<SetableCondition>();
  auto& idle = Idle<IdleManager>();
  idle.reelContainer = &reels;
  TestStep &bow = Step("Bow"), &light = Step("Light"), &hint = Step("Hint");
  idle.idleDelays = {{&bow}, {&light, {}, true, true}, {&hint, &condition, false, true}};
  idle.Owner().SetActive(true);
  EXPECT_EQ(Diary(), "") << "the game is still being loaded";
  Open();
  Diary();
  Frames(1);
  condition.SetPasses(true);
  EXPECT_EQ(Diary(), "Hint");
  light.Finish();
  Frames(2);
  EXPECT_EQ(Diary(), "Light") << "again";

  reels.ReelStarted(0);
  EXPECT_EQ(Diary(), "Light/Hint/") << "only the bow is made to its end";
  // Bow is still running from before the spin, so it is missing from the next diary and starts
  // again only after its Finish().
  reels.AllReelsStopped();
  EXPECT_EQ(Diary(), "LightHint");
  bow.Finish();
  Frames(2);
  EXPECT_EQ(Diary(), "Bow");
  condition.SetPasses(false);
  EXPECT_EQ(Diary(), "Hint/");
}

TEST_F(IdleTest, PassesTheTimeInOlderGames) {
  Open();
  auto& idle = Idle<IdleController>();
  idle.reelContainer = &reels;
  TestStep &first = Step("A"), &second = Step("B"), &third = Step("C");
  idle.idleDelays = {{&first, true}, {&second, false}, {&third, true}};
  Diary();
  idle.Owner().SetActive(true);
  first.Finish();
  Frames(1);
  // B has begun and is not cut off by the spin. C must not follow while the reels turn, and the
  // stop leads back to A instead.
  reels.AllReelsStarted();
  Frames(1);
  EXPECT_EQ(Diary(), "AB");
  second.Finish();
  Frames(3);
  reels.AllReelsStopped();
  Frames(2);
  EXPECT_EQ(Diary(), "A") << "from the beginning";
}

TEST_F(IdleTest, RemindsThePlayerAgainAndAgain) {
  auto& reminder = stage.AddChild("Reminder").Add<NagController>();
  TestStep &first = Step("First"), &wiggle = Step("Wiggle");
  reminder.preNagElement = &first;
  reminder.nagElement = &wiggle;  // without a pause
  Diary();
  reminder.Nag(true);
  first.Finish();
  for (int i = 0; i < 2; ++i) {
    wiggle.Finish();
    Frames(2);
  }
  EXPECT_EQ(Diary(), "FirstWiggleWiggleWiggle");
  wiggle.Finish();
  // Both steps are interrupted although both have finished, and the two frames after that must
  // bring no further wiggle.
  reminder.Nag(false);
  Frames(2);
  EXPECT_EQ(Diary(), "Wiggle/First/");
}

}  // namespace Games::Shared
