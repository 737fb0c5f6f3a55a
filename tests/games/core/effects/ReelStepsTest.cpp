/*
 * Tests the steps and triggers that answer to reels or change them, on four spinning reels. A test
 * adds a component, sets its fields and calls Begin; then it spins, stops or slams the reels and
 * looks at what came of it. Triggers are given TestStep objects that write to one shared static
 * diary, so the order of its entries is the order of events. Other steps are performed directly,
 * and a callback tells when they are over.
 */
#include "base/commands/play/Machines.h"
#include "engine/input/Collider2D.h"
#include "games/core/effects/ReelSpinTriggers.h"
#include "games/core/effects/ReelSteps.h"
#include "games/core/effects/ReelStopSmartAnimation.h"
#include "games/core/effects/SymbolSteps.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

namespace {

class ReelStepsTest : public SpinningReels {
 protected:
  ReelStepsTest() { controller.reelContainer = &reels; }

  // A TestStep notes its object's name when it begins, and the name with a "/" when it is ended: "
  // turning", later " turning/". The leading space keeps the entries apart.
  DelayObject Step(const std::string& name) { return &stage.AddChild(" " + name).Add<TestStep>(); }
  // Reading empties the diary, so an expectation covers just what happened since the last one.
  std::string Diary() { return std::exchange(TestStep::diary, ""); }
  template <class T>
  T& Trigger(const std::string& name) {
    T& trigger = parts.Add<T>();
    trigger.reelController = &controller;
    trigger.delay = Step(name);
    return trigger;
  }
  // Runs a step that is over at once.
  void Run(IDelayElement& step) {
    bool isOver = false;
    step.PerformDelayAction({&caller, [&](IDelayElement&) { isOver = true; }});
    EXPECT_TRUE(isOver);
  }

  Object caller;
  ReelController& controller = parts.Add<ReelController>();
};

}  // namespace

// Setting registerOnStart to false doesn't keep "late" from running, and it comes before "all"
// although it was added later. With executeOnAnyReelStopped the step runs for the first reel that
// stops and not again for the other three, as the diary of the second spin shows.
TEST_F(ReelStepsTest, BeginWhenReelsStartAndStop) {
  Trigger<FirstReelSpinStartDelay>("first");
  Trigger<ReelSpinStartDelay>("all");
  Trigger<ReelSpinStartDelayController>("turning");
  Trigger<ReelSpinStopDelay>("end");
  Trigger<ReelSpinStopDelay>("stop").executeOnAnyReelStopped = true;
  Trigger<ReelSpinStartDelay>("late").registerOnStart = false;
  Begin();
  StartSpin();
  EXPECT_EQ(Diary(), " first late all turning");
  // Waits for the first reel alone. "turning" hasn't been ended by then, and "end" isn't due
  // before all reels rest.
  reels.SetReelStops({2, 2, 2, 2});
  while (reels.reels[0]->IsAnimating()) Frames(1);
  EXPECT_EQ(Diary(), " stop");
  WaitForAll();
  EXPECT_EQ(Diary(), " turning/ end");
  Spin({0, 0, 0, 0});
  EXPECT_EQ(Diary(), " first late all turning stop turning/ end");
}

// The reply is there before the reels start.
TEST_F(ReelStepsTest, ChangeWhatLiesOverReelsAsSoonAsAllTurn) {
  auto& moments = parts.Add<SpinMomentsDelay>();
  moments.reelContainer = &reels;
  moments.lastSpinEnds = Step("gone");
  moments.replyIsDue = Step("due");
  Begin();
  // The reply by itself writes nothing. StartSpin lets both steps run, the one for the end of the
  // last spin first.
  moments.AllDataForwarded(ServerCommands::GetSpinResult);
  EXPECT_EQ(Diary(), "");
  StartSpin();
  EXPECT_EQ(Diary(), " gone due");
}

TEST_F(ReelStepsTest, BeginForSomeReels) {
  auto& events = parts.Add<ReelEventDelay>();
  events.reelContainer = &reels;
  events.reelStartedDelay = Step("start");
  events.reelBouncedDelay = Step("land");
  events.reelStoppedDelay = Step("stop");
  events.reelSlammedDelay = Step("slam");
  // Two of the four reels are listed, hence two starts and two pairs of landing and stop.
  events.applicableReels = {1, 3};
  for (int i = 0; i < 4; ++i) ReelAt(i).Owner().Add<ClipPlayer>().Add(TestClips().Get<Clip>("ReelWind"));
  Begin();
  Spin({2, 2, 2, 2});
  EXPECT_EQ(Diary(), " start start land stop land stop");
  // The list tells which of its reels is the last, so each event is noted once.
  events.fireOnLastReelOnly = true;
  Spin({2, 2, 2, 2});
  EXPECT_EQ(Diary(), " start land stop");
  events.applicableReels = {};
  StartSpin();
  reels.SetReelStops({2, 2, 2, 2});
  reels.Slam();
  WaitForAll();
  EXPECT_EQ(Diary(), " slam land stop");  // without a list nobody knows which start is the last
}

TEST_F(ReelStepsTest, LetReelsLandInGroups) {
  auto& groups = parts.Add<DelayedReelStopController>();
  groups.reelContainer = &reels;
  // The delay goes to the first reel of a group: reel 0 gets 0.5, and reel 1 beside it gets 0.
  // Reel 2 is locked, and reel 3 then gets 1 and not the 1.5 given for its own group.
  groups.ReelGroups = {{{0, 1}}, {{2}}, {{3}}};
  groups.reelStopDelays = {0.5f, 1, 1.5f};
  ReelAt(2).locked = true;
  Begin();
  Run(groups);
  EXPECT_EQ(ReelAt(0).SpinDuration(), 0.5f);
  EXPECT_EQ(ReelAt(1).SpinDuration(), 0);
  EXPECT_EQ(ReelAt(3).SpinDuration(), 1);
}

TEST_F(ReelStepsTest, HoldStopAndPlaceReels) {
  auto& hold = parts.Add<DelayedSpinForever>();
  hold.reelContainer = &reels;
  hold.spinForever = true;
  auto& wait = parts.Add<DelayedWaitForReelStop>();
  wait.reel = &ReelAt(3);
  auto& slam = parts.Add<DelayedReelsStop>();
  slam.reelController = &controller;
  auto& place = parts.Add<DelayedSetReelStops>();
  place.reelContainer = &reels;
  place.reelStopsToSet = {1, 2, 3, 4};
  Begin();
  Run(wait);  // it rests
  StartSpin();
  reels.SetReelStops({2, 2, 2, 2});
  // The stops are known already, yet the reels turn for 300 more frames. Cleanup lets them go, and
  // the slam can bring them to rest.
  Run(hold);
  bool hasStopped = false;
  wait.PerformDelayAction({&caller, [&](IDelayElement&) { hasStopped = true; }});
  Frames(300);
  EXPECT_FALSE(hasStopped);
  hold.Cleanup();
  Frames(10);
  Run(slam);
  Frames(2);
  EXPECT_TRUE(hasStopped);
  // The window begins one symbol before the stop. Stop 2 is C, so it reads from B; stop 4 is E, so
  // it reads from D, past G and round to A.
  EXPECT_EQ(Window(ReelAt(1)), "BCDEF");
  Run(place);
  EXPECT_EQ(Window(ReelAt(1)), "BCDEF");
  EXPECT_EQ(Window(ReelAt(3)), "DEFGA");
}

TEST_F(ReelStepsTest, MoveSymbolsBeforeOthers) {
  auto& lift = parts.Add<DelayedSetSymbolZ>();
  lift.reels = {&ReelAt(0)};
  lift.applicableSymbols = {"A"};
  // The -1 is added to the z that the symbol has. Its neighbour isn't an A and stays at 0.
  lift.offsetCurrentZ = true;
  lift.zValue = -1;
  auto& order = parts.Add<DelayedSetSymbolSortingOrder>();
  order.reels = {&ReelAt(0)};
  order.sortingOrder = 7;
  // Added to the pattern of A before Begin, so that the symbols made from it for the reels carry
  // it. It is inactive, and the sorting order must reach it all the same.
  symbols.Child("A")->AddChild("Glow", false).Add<SpriteRenderer>();
  Begin();
  SceneObject& symbol = ReelAt(0).GetSymbol(0)->Owner();
  Run(lift);
  EXPECT_EQ(symbol.localPosition.z, -1);
  EXPECT_EQ(ReelAt(0).GetSymbol(1)->Owner().localPosition.z, 0);
  Run(order);
  EXPECT_EQ(symbol.Child("Glow")->Get<SpriteRenderer>()->sortingOrder, 7);
  lift.Cleanup();
  EXPECT_EQ(symbol.localPosition.z, 0);
}

TEST_F(ReelStepsTest, ChangeOneReelForASpin) {
  auto& step = parts.Add<DelayedSetReelSpinSpeed>();
  step.reel = &ReelAt(1);
  // Both values are factors on the reel's usual speeds: 2 doubles the spin, 0.5 halves the bounce.
  step.modifiedSpinSpeed = 2;
  step.modifiedBounceSpeed = 0.5f;
  Begin();
  const float speed = ReelAt(1).SpinSpeed(), bounce = ReelAt(1).BounceSpeed();
  StartSpin();
  Run(step);
  EXPECT_FLOAT_EQ(ReelAt(1).SpinSpeed(), speed * 2);
  EXPECT_FLOAT_EQ(ReelAt(1).BounceSpeed(), bounce / 2);
  EXPECT_FLOAT_EQ(ReelAt(2).SpinSpeed(), speed);
  reels.SetReelStops({2, 2, 2, 2});
  WaitForAll();
  // Nothing is called on the step to undo the change, so it must be gone by itself when the next
  // spin starts.
  StartSpin();
  EXPECT_FLOAT_EQ(ReelAt(1).SpinSpeed(), speed);
}

TEST_F(ReelStepsTest, LetThePlayerTouchSymbols) {
  for (const std::string& name : strip) symbols.Child(name)->AddChild("Area").Add<BoxCollider2D>();
  auto& step = parts.Add<DelayedEnableSymbolColliders>();
  step.reelContainer = &reels;
  step.applicableSymbolNames = {"A", "C"};
  Begin();
  // Names the visible symbols whose collider is on. The collider sits on a child, hence the search
  // below the symbol.
  const auto touchable = [&] {
    std::string names;
    for (const auto& symbol : ReelAt(3).DisplayingSymbols()) {
      if (symbol->Owner().GetBelow<Collider2D>()->SwitchedOn()) names += symbol->symbolName;
    }
    return names;
  };
  // Symbols outside the list keep what they have: B can still be touched while A and C can't.
  step.enable = false;
  Run(step);
  EXPECT_EQ(touchable(), "B");
  step.enable = true;
  Run(step);
  EXPECT_EQ(touchable(), "ABC");
}

TEST_F(ReelStepsTest, WaitForTheFlipBooksOfSymbolsThatHaveLanded) {
  Sprite picture;
  std::vector<Ref<SpriteSequence>> books;
  for (const char* name : {"Shine", "Blink"}) {
    auto& book = stage.AddChild(name).Add<SpriteSequence>();
    book.sequenceName = name;
    book.frameRate = 0.1f;
    book.sprites = {&picture, &picture};
    books.push_back(&book);
  }
  for (const std::string& name : strip) {
    symbols.Child(name)->Add<SpriteRenderer>();
    symbols.Child(name)->Add<SpriteSequencePlayer>().spriteSequences = books;
  }
  auto& moves = parts.Add<ReelSmartSpriteSequence>();
  moves.reelContainer = &reels.Owner();
  // A is in both entries, and the first that names it counts. Stop 0 shows A, B and C, so A plays
  // Shine, B plays Blink and C plays nothing.
  moves.smartAnimations = {{{"A"}, "Shine"}, {{"A", "B"}, "Blink"}};
  Begin();
  const auto playing = [&] {
    std::string names;
    for (const auto& symbol : ReelAt(0).DisplayingSymbols()) {
      const auto& player = *symbol->Get<SpriteSequencePlayer>();
      names += player.IsPlaying() ? player.currentSequence->sequenceName + " " : "- ";
    }
    return names;
  };
  Spin({0, 2, 2, 2});
  EXPECT_EQ(playing(), "Shine Blink - ");
  bool isOver = false;
  moves.PerformDelayAction({&caller, [&](IDelayElement&) { isOver = true; }});
  Frames(60);
  EXPECT_FALSE(isOver);
  // After 60 frames the step is still waiting. Interrupting it calls the callback and stops the
  // books on the symbols.
  moves.InterruptReset(true);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(playing(), "- - - ");
}

}  // namespace Games::Shared
