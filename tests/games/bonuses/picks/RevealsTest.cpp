/*
 * Drives a reveal loop, a running count of catches and a step over several things by hand, and
 * compares the order of what they do. Callbacks, the tap and the steps write into one diary that
 * reading empties, so an expectation covers only what happened since the previous one. An
 * upper-case step waits for Finish, a lower-case one is done at once, and a letter with a slash
 * marks a reset.
 */
#include "games/bonuses/picks/reveals/Catches.h"
#include "games/bonuses/picks/reveals/DelayedForEach.h"
#include "games/bonuses/picks/reveals/RevealLoop.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// What comes up one by one, with a step A before the first and a step B for each.
class RevealLoopTest : public StepTest {
 protected:
  struct Tap : Component, virtual ISlamInputDetector {
    void Initialize() override { TestStep::diary += "("; }
    void Cleanup() override { TestStep::diary += ")"; }
    void Enable(bool) override {}
  };

  RevealLoopTest() {
    loop.introDelay = &Step('A');
    loop.revealDelay = &Step('B');
    loop.slamDetector = &tap;
    loop.Showing.Add({&caller, [](int index) { TestStep::diary += " " + std::to_string(index); }});
    loop.HasSeen.Add({&caller, [](int seen) { TestStep::diary += "=" + std::to_string(seen); }});
    loop.Slammed.Add({&caller, [] { TestStep::diary += "!"; }});
    loop.Complete.Add({&caller, [] { TestStep::diary += " all"; }});
  }

  Tap& tap = stage.AddChild("Tap").Add<Tap>();
  RevealLoop loop;
};

// Things that do something together, in steps of their own.
struct Together : DelayedForEach<TestStep> {
  std::vector<Ref<TestStep>> Chosen() const override { return things; }
  void Begin(TestStep& thing, const DelayCallback& finished) override { thing.PerformDelayAction(finished); }
  void End(TestStep& thing) override { thing.InterruptReset(false); }
  WaitsFor Awaited() const override { return awaited; }
  bool EndTogether() const override { return endsTogether; }

  std::vector<Ref<TestStep>> things;
  WaitsFor awaited = WaitsFor::Last;
  bool endsTogether = true;
};

}  // namespace

TEST_F(RevealLoopTest, ShowsOneAfterAnother) {
  loop.Start(2);
  EXPECT_EQ(Diary(), "(A");
  Step('A').Finish();
  Step('B').Finish();
  EXPECT_EQ(Diary(), " 0B=1 1B");
  Step('B').Finish();
  EXPECT_EQ(Diary(), "=2A/B/) all");
  tap.SlamInputReceived();
  EXPECT_EQ(Diary(), "") << "the tap belongs to others again";

  // A start at index 3 leaves out step A, so the opening bracket is followed directly by 3 and its
  // step B.
  loop.Start(5, 3);
  EXPECT_EQ(Diary(), "( 3B") << "the player has seen three of them before he left";
  // Stop resets both steps and gives the tap back, but does not raise Complete.
  loop.Stop();
  EXPECT_EQ(Diary(), "A/B/)");
  // With nothing left to show, because the count is 0 or the start 7 lies beyond 2, the loop still
  // completes, and the tap is not even initialized.
  loop.Start(0);
  loop.Start(2, 7);
  EXPECT_EQ(Diary(), "A/B/) allA/B/) all");
}

TEST_F(RevealLoopTest, EndsWithATap) {
  loop.Start(4);
  tap.SlamInputReceived();
  EXPECT_EQ(Diary(), "(AA/B/!=4A/B/) all") << "already before the first one";

  // A tap now leads to index 2 instead of the end: from 1 it reports 2 as seen and shows index 2
  // with a step B of its own.
  loop.slamsTo = 2;
  loop.Start(4, 1);
  tap.SlamInputReceived();
  EXPECT_EQ(Diary(), "( 1BA/B/!=2 2B") << "the third one is not to be missed";
  tap.SlamInputReceived();
  EXPECT_EQ(Diary(), "") << "nor to be cut short";
  Step('B').Finish();
  tap.SlamInputReceived();
  EXPECT_EQ(Diary(), "=3 3BA/B/!=4A/B/) all");
}

TEST(CatchesTest, CountInTheOrderInWhichTheyComeUp) {
  // An entry sums its own key up to itself, so index 2 has 100 + 50 = 150 from two catches.
  // Total(3) adds the first three, 100 + 20 + 50 = 170, and a count beyond the end gives the whole
  // 175.
  const Catches<> catches({{7, 100}, {3, 20}, {7, 50}, {3, 5}});
  EXPECT_EQ(catches[2].total, 150);
  EXPECT_EQ(catches[2].count, 2);
  EXPECT_EQ(catches[3].total, 25);
  EXPECT_EQ(catches.Total(3), 170);
  EXPECT_EQ(catches.Total(9), 175);
  const auto latest = catches.Latest(2);
  EXPECT_EQ(latest.at(7).total, 100);
  EXPECT_EQ(latest.at(3).total, 20);
}

class DelayedForEachTest : public StepTest {};

TEST_F(DelayedForEachTest, WaitsForOneOfThem) {
  auto& together = stage.Add<Together>();
  together.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "there is nobody";
  together.things = {&Step('A'), &Step('B'), &Step('C')};
  together.PerformDelayAction(Done());
  // The end of A changes nothing, because the last thing, C, is awaited.
  Step('A').Finish();
  EXPECT_EQ(Diary(), "BAC");
  Step('C').Finish();
  EXPECT_EQ(Diary(), "A/B/C/.") << "the others end with it";
  together.awaited = Together::WaitsFor::First;
  // Step a is done as soon as it begins. B has to begin before it, or the end of a would come
  // while B is not yet running.
  together.things = {&Step('a'), &Step('B')};
  together.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "Baa/B/.");
  together.endsTogether = false;
  together.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "Ba.") << "the other one goes on";
  together.InterruptReset(false);
  EXPECT_EQ(Diary(), "a/B/");
}

}  // namespace Games::Shared
