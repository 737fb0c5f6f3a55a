/*
 * Runs three kinds of message cycle, and the steps that command them, on messages whose parts are
 * test steps writing to a diary. The parts that come and go finish at once unless a test holds
 * them open, while the idle part waits for Finish, so a test decides when a turn ends. Diary hands
 * over what was written since it was last asked, and a bare call drops entries that don't matter.
 * The last entries of an expected string therefore tell where the cycle stands for the next lines.
 * Time counts only where a cycle waits by itself or clips are played.
 */
#include "games/core/conditions/SetableCondition.h"
#include "games/core/messages/BasicMessageCycle.h"
#include "games/core/messages/MessageController.h"
#include "games/core/messages/MessageCycleController.h"
#include "games/core/messages/MessageCycleSteps.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

namespace {

// Messages A, B and C. "+A" has come, "=A" stays, "-A" goes; "/" behind a step says that it was cut short.
class MessagesTest : public StepTest {
 protected:
  // Builds a message with a condition of its own, which passes at first and can be shut by name
  // later. Playing a part writes its name; snapping writes only the name with a slash, so "+A+A/"
  // is a part begun and then cut short, but "+A/" one put in place at once.
  MessageCycleMessage& Message(const std::string& name, bool stays = true) {
    auto& message = stage.AddChild(name).Add<MessageCycleMessage>();
    message.messageName = name;
    condition[name] = &stage.AddChild("Condition").Add<SetableCondition>();
    condition[name]->SetPasses(true);
    message.messageCondition = condition[name];
    message.messages = {{MessageType::FadeIn, &Part("+" + name, false)},
                        {MessageType::Idle, &Part("=" + name, stays)},
                        {MessageType::FadeOut, &Part("-" + name, false)}};
    return message;
  }
  TestStep& Part(const std::string& name, bool takesTime) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = !takesTime;
    return step;
  }
  // The name has to be that of a part made before, sign included, as the result is used without a
  // check.
  TestStep& At(const std::string& name) { return *stage.Child(name)->Get<TestStep>(); }

  std::map<std::string, Ref<SetableCondition>> condition;
};

// The manager sits on an inactive child until its messages and the rules are set. Switching it on
// writes nothing and leaves A as the current message, so the first turn of a started cycle is
// "-A+B=B".
class MessageCycleTest : public MessagesTest {
 protected:
  MessageCycleTest() {
    messages.messages = {&Message("A"), &Message("B"), &Message("C")};
    messages.gameRulesController = &rules;
    messages.Owner().SetActive(true);
  }

  GameRulesController& rules = stage.AddChild("Rules", false).Add<GameRulesController>();
  MessageCycleManager& messages = stage.AddChild("Messages", false).Add<MessageCycleManager>();
};

// A game's own, whose feature needs their place for a while.
class HidingMessages : public MessageCycleManager {
 public:
  // Turning is forbidden first, then the current message is snapped away, and only then are the
  // running parts stopped. That is why "-B/" comes before "=B/" in the diary.
  void Hide() {
    canCycle = false;
    SnapMessage(Current(), MessageType::FadeOut, false);
    StopAllDelays(false);
  }
  // Goes back to the beginning whatever was shown before: A is current and put in place at once, B
  // is next, and the cycle moves straight on to it.
  void Show() {
    SetCurrentIndex(0);
    SetNextIndex(1);
    SnapMessage(Current(), MessageType::FadeIn, true);
    StartCycle(currentMessageState == MessageState::Start);
  }
};

}  // namespace

TEST_F(MessageCycleTest, TakeTurnsUntilTheyAreStopped) {
  int rounds = 0;
  messages.IterationComplete.Add({&caller, [&] { ++rounds; }});
  messages.preCycleWaitDelay = &Step('W');
  messages.PerformDelayAction(Done());
  Step('W').Finish();
  EXPECT_EQ(Diary(), "W-A+B=B");
  // C is shut before its turn, so it is never brought in, and the step past the end of the list to
  // A completes the one round that is counted.
  condition["C"]->SetPasses(false);
  At("=B").Finish();
  EXPECT_EQ(Diary(), "-B-C/-C/-C/+A=A") << "C has its condition against it";
  EXPECT_EQ(rounds, 1);
  Frames(1);
  condition["A"]->SetPasses(false);
  At("=A").Finish();
  EXPECT_EQ(Diary(), "-A+B=B") << "a message that has come stays its time";
  messages.InterruptReset(false);
  EXPECT_EQ(Diary(), "W/=B/");
  // The idle part was cut short, so finishing it now must not bring on another turn.
  At("=B").Finish();
  EXPECT_EQ(Diary(), "");
}

TEST_F(MessageCycleTest, MakeWayForAnother) {
  auto& swap = stage.Add<DelayedChangeMessageCycleDisplay>();
  swap.messageCycleManager = &messages;
  swap.message = &Message("X");
  messages.PerformDelayAction(Done());
  Diary();
  swap.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "=B/-B+X.") << "and the cycle waits";
  swap.Cleanup();
  // The second call has nothing left to take back; otherwise X would go and B would come twice.
  swap.Cleanup();
  EXPECT_EQ(Diary(), "-X+B=B");
  At("=B").Finish();
  EXPECT_EQ(Diary(), "-B+C=C");

  swap.PerformDelayAction(Done());
  // Y has taken the place of X in the meantime, so the step no longer owns what is shown and its
  // Cleanup must leave Y alone.
  messages.SwapTo(Ref<MessageCycleMessage>(&Message("Y")), false);
  Diary();
  swap.Cleanup();
  EXPECT_EQ(Diary(), "") << "a question to the player stays until he has answered it";
}

// The player was asked to spin, has done so, and now has to pick.
TEST_F(MessageCycleTest, ComeBackWithOneThatIsStillTrue) {
  const Ref<MessageCycleMessage> other(&Message("X"));
  messages.PerformDelayAction(Done());
  for (const bool snap : {false, true}) {
    messages.SwapTo(other, false);
    // The message that X covered is shut, so the way back leads to the next that passes. From B
    // that is C; in the second round C is shut as well as B, and the search goes round to A.
    condition[snap ? "C" : "B"]->SetPasses(false);
    Diary();
    messages.SwapBack(snap);
    EXPECT_EQ(Diary(), snap ? "-X/+A/=A" : "-X+C=C");
  }
}

// Who comes back into a pick finds its question there before the game has begun to talk.
TEST_F(MessageCycleTest, BeginBehindAnotherWhenThatHasGone) {
  messages.SwapTo(Ref<MessageCycleMessage>(&Message("X")), true);
  Diary();
  // X still covers the cycle, so the start shows nothing yet, but it is remembered: after SwapBack
  // the idle part of A runs without another call.
  messages.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "");
  messages.SwapBack(true);
  EXPECT_TRUE(Diary().ends_with("=A"));
}

// A spin begins while one message goes. The next one is there already, so that is what has to make way.
TEST_F(MessageCycleTest, MakeWayInTheMiddleOfAChange) {
  auto& swap = stage.Add<DelayedChangeMessageCycleDisplay>();
  swap.messageCycleManager = &messages;
  swap.message = &Message("X");
  messages.PerformDelayAction(Done());
  // Held open, "-B" keeps the change half done: B is still going while C has already come.
  At("-B").finishesAtOnce = false;
  At("=B").Finish();
  Diary();
  swap.PerformDelayAction(Done());
  EXPECT_TRUE(Diary().ends_with("+C/-C+X."));
}

TEST_F(MessageCycleTest, StopOnlyOnceInTheMiddleOfAChange) {
  messages.PerformDelayAction(Done());
  At("-B").finishesAtOnce = false;
  At("=B").Finish();
  // This already cuts the running parts short. The swap that follows must not do so again, so no
  // slash appears in what it writes.
  messages.InterruptReset(false);
  Diary();
  messages.SwapTo(Ref<MessageCycleMessage>(&Message("X")), false);
  EXPECT_EQ(Diary(), "-C+X") << "C has come already, and would stay behind X";
}

// The next spin begins while they come back from the last one.
TEST_F(MessageCycleTest, MakeWayAgainOnTheirWayBack) {
  auto& swap = stage.Add<DelayedChangeMessageCycleDisplay>();
  swap.messageCycleManager = &messages;
  swap.message = &Message("X");
  messages.PerformDelayAction(Done());
  // The way back is held at either of its two parts. While B is coming, it is cut short and sent
  // away again; while X is still going, the step reports first and X returns after that.
  for (const char* moment : {"+B", "-X"}) {
    swap.PerformDelayAction(Done());
    At(moment).finishesAtOnce = false;
    swap.Cleanup();
    Diary();
    swap.PerformDelayAction(Done());
    At(moment).Finish();
    const std::string course = Diary();
    EXPECT_EQ(course, moment == std::string("+B") ? "+B/-B+X." : ".+X") << moment;
    // The part has to finish by itself again, so that the Cleanup below runs through and the next
    // round starts with B in place.
    At(moment).finishesAtOnce = true;
    swap.Cleanup();
  }
}

// Free games show one of their own hints with each spin. When the next one began while it went, it lay over the title.
TEST_F(MessageCycleTest, MakeWayAgainForOneOfThem) {
  auto& swap = stage.Add<DelayedChangeMessageCycleDisplay>();
  swap.messageCycleManager = &messages;
  // The hint is C, which also belongs to the cycle, so the same parts serve the swap and the
  // turns. Spinning again cuts its going short and brings it back, without touching B.
  swap.message = messages.messages[2];
  messages.PerformDelayAction(Done());
  swap.PerformDelayAction(Done());
  At("-C").finishesAtOnce = false;
  swap.Cleanup();
  Diary();
  swap.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "-C/+C.") << "and nothing else";
}

// The player goes to the free games while they come back. He doesn't find the other one half-gone afterwards.
TEST_F(MessageCycleTest, AreBackWhenTheirSceneIsSeenAgain) {
  auto& swap = stage.Add<DelayedChangeMessageCycleDisplay>();
  swap.messageCycleManager = &messages;
  swap.message = &Message("X");
  messages.PerformDelayAction(Done());
  swap.PerformDelayAction(Done());
  At("-X").finishesAtOnce = false;
  swap.Cleanup();
  Diary();
  // Switching the object off completes the change at once: X is put away and B put in place.
  // Switching it on then has only the idle part of B to start.
  messages.Owner().SetActive(false);
  EXPECT_EQ(Diary(), "-X/-X/+B/");
  messages.Owner().SetActive(true);
  EXPECT_EQ(Diary(), "=B") << "and they go on";
}

TEST_F(MessageCycleTest, HideBehindTheRules) {
  // The cycle has moved on to B by the time the rules open, so the A that appears when they close
  // can only come from this setting.
  messages.defaultMessage = messages.messages[0];
  messages.PerformDelayAction({});
  Diary();
  rules.Opened();
  EXPECT_EQ(Diary(), "=B/-B/");
  rules.Closed();
  EXPECT_EQ(Diary(), "+A/=A") << "the default message is back, and the cycle goes on from there";
}

TEST_F(MessageCycleTest, StayHiddenBehindTheRules) {
  // The messages are put away before the rules open, so closing the rules must not bring any back.
  messages.SnapOffAllMessages();
  rules.Opened();
  Diary();
  rules.Closed();
  EXPECT_EQ(Diary(), "") << "a feature will show them";
}

TEST_F(MessageCycleTest, ShowTheOneThatIsAskedFor) {
  messages.PerformDelayAction({});
  Diary();
  messages.SetNextMessage(3, false, false);  // there is none after C
  EXPECT_EQ(messages.NextDelayIndex(), 0);
  // The last argument makes the change happen now: B is cut short and put away, C put in its
  // place, and the cycle goes straight on from C to A.
  messages.SetNextMessage(2, false, true);
  EXPECT_EQ(messages.CurrentDelayIndex(), 0) << "it has gone on";
  EXPECT_EQ(Diary(), "=B/-B/+C/-C+A=A");
}

TEST_F(MessageCycleTest, LetAFramePassWhenNobodyStays) {
  // With no idle part waiting, the turns would follow each other without end within one call. A
  // turn writes about six characters, so the limit of 50 allows some eight before the cycle has to
  // let a frame pass.
  for (const char* name : {"=A", "=B", "=C"}) At(name).finishesAtOnce = true;
  messages.PerformDelayAction({});
  EXPECT_LT(Diary().size(), 50u);
  Frames(1);
  EXPECT_NE(Diary(), "");
}

TEST_F(MessagesTest, ComeBackInTheWayOfTheirGame) {
  auto& messages = stage.AddChild("Messages", false).Add<HidingMessages>();
  messages.messages = {&Message("A"), &Message("B"), &Message("C")};
  messages.Owner().SetActive(true);
  messages.PerformDelayAction({});
  Diary();
  messages.Hide();
  At("=B").Finish();
  EXPECT_EQ(Diary(), "-B/=B/");
  messages.Show();
  EXPECT_EQ(Diary(), "+A/-A+B=B") << "the first one is there at once, and they go on from it";
}

TEST_F(MessagesTest, TakeTurnsInALighterWay) {
  SceneObject& object = stage.AddChild("Cycle", false);
  auto& cycle = object.Add<BasicMessageCycle>();
  cycle.messages = {&Message("A"), &Message("B"), &Message("C")};
  object.SetActive(true);
  // Unlike the manager, this cycle writes when it is switched on: it puts all messages away and
  // then the first in place, so that StartCycle has only to begin the idle part.
  EXPECT_EQ(Diary(), "-A/-B/-C/+A/");
  cycle.StartCycle();
  condition["B"]->SetPasses(false);
  At("=A").Finish();
  // A turn is taken in the frame after the idle part has finished, not within Finish.
  Frames(1);
  EXPECT_EQ(Diary(), "=A-A+C=C");
  cycle.PauseAndCrossFade(&Message("X"));
  At("=C").Finish();
  Frames(3);
  EXPECT_EQ(Diary(), "=C/-C+X");
  // With no message named, the cycle returns to C, the one that X had replaced.
  cycle.CrossFadeAndResume({});
  EXPECT_EQ(Diary(), "-X+C=C");
  cycle.StopCycle();
  Frames(3);
  EXPECT_EQ(Diary(), "=C/");

  cycle.StartCycle();
  // Held open, "+A" lets the cycle be stopped after C has gone and before A is fully there.
  At("+A").finishesAtOnce = false;
  At("=C").Finish();
  Frames(1);
  cycle.StopCycle();
  EXPECT_EQ(Diary(), "=C-C+A+A/");
  cycle.StartCycle();
  EXPECT_EQ(Diary(), "=A") << "stopped in the middle of a change, it goes on from the one that has come";
  // Without a cross-fade the next message waits until "-A" is done. Stopped during that, the cycle
  // still has A as its current message and starts from it again.
  cycle.crossFade = false;
  At("-A").finishesAtOnce = false;
  At("=A").Finish();
  Frames(1);
  cycle.StopCycle();
  cycle.StartCycle();
  EXPECT_EQ(Diary(), "-A-A/=A") << "the next one had yet to come";
}

// A message that takes turns with itself is on its way back when another one steps in.
TEST_F(MessagesTest, MakeWayInALighterWay) {
  auto& cycle = stage.AddChild("Cycle").Add<BasicMessageCycle>();
  cycle.messages = {&Message("A")};
  // Here the only message has to go before it can come again, and "+A" held open below leaves it
  // on its way in when X arrives.
  cycle.crossFade = false;
  cycle.StartCycle();
  At("+A").finishesAtOnce = false;
  At("=A").Finish();
  Frames(1);
  Diary();
  cycle.PauseAndCrossFade(&Message("X"));
  EXPECT_EQ(Diary(), "+A/-A+X");
}

TEST_F(MessagesTest, TakeTurnsInOlderGames) {
  auto& cycle = stage.AddChild("Cycle").Add<MessageCycleController>();
  cycle.waitToStartIdleTime = 1;
  // Without the loop, each performance waits a second, changes one message and reports.
  cycle.loop = false;
  cycle.resetNextAnimationCondition = &stage.Add<SetableCondition>();
  stage.Get<SetableCondition>()->SetPasses(true);
  cycle.messages.resize(2);
  cycle.messages[0].delay = {&Part("+A", false), &Part("-A", false)};
  cycle.messages[1].delay = {&Part("+B", false), &Part("-B", false)};
  cycle.PerformDelayAction(Done());
  Frames(50);
  // The wait starts again here, so 100 frames in all bring nothing, while the 20 that follow make
  // 70 since the restart and pass the second.
  cycle.RestartCurrentWait();
  Frames(50);
  EXPECT_EQ(Diary(), "");
  Frames(20);
  EXPECT_EQ(Diary(), "+A.");
  cycle.PerformDelayAction(Done());
  Frames(70);
  EXPECT_EQ(Diary(), "-A+B.");
  cycle.PerformDelayAction(Done());
  cycle.InterruptReset(false);
  cycle.PerformDelayAction(Done());
  Frames(70);
  EXPECT_EQ(Diary(), "+A.") << "cut short, it begins anew";
}

// The player spins while one makes room for the next, or has read the rules.
TEST_F(MessagesTest, GiveWayInOlderGames) {
  auto& cycle = stage.AddChild("Cycle", false).Add<MessageCycleController>();
  auto& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  auto& rules = stage.AddChild("Rules", false).Add<GameRulesController>();
  cycle.reelContainer = &reels;
  cycle.gameRulesController = &rules;
  cycle.gameRulesClosedResetDelay = &Part("first", false);
  cycle.crossfadeDelays = false;
  cycle.messages.resize(2);
  // The first part brings a message and the second takes it away. As "-A" stays open and there is
  // no cross-fade, B can't come until something ends it, which is what the starting reels do.
  cycle.messages[0].delay = {&Part("+A", false), &Part("-A", true)};
  cycle.messages[0].isDefaultMessage = true;
  cycle.messages[1].delay = {&Part("+B", false), &Part("-B", false)};
  cycle.Owner().SetActive(true);
  // Cuts off what runs, starts anew and lets 310 frames go by, a little over five seconds, which
  // is long enough for the next change to begin.
  const auto play = [&] {
    cycle.InterruptReset(false);
    cycle.PerformDelayAction({});
    Frames(60 * 5 + 10);
    return Diary();
  };
  EXPECT_EQ(play(), "-A");
  reels.AllReelsStarted();
  EXPECT_EQ(Diary(), "-A/+B+B/") << "it is there at once";
  Frames(60 * 6);
  EXPECT_EQ(Diary(), "") << "while the reels turn it stays";
  EXPECT_TRUE(play().starts_with("-B+A"));
  rules.Closed();
  EXPECT_EQ(Diary(), "first");
  EXPECT_EQ(play(), "-A");
}

TEST_F(MessagesTest, MayBeSingleClips) {
  const Bundle clips("clips", {{"First.clip.json", R"({ "tracks": { ".": { "position.x": [ [0, 0], [1, 1] ] } } })"},
                               {"Second.clip.json", R"({ "tracks": { ".": { "position.x": [ [0, 1], [1, 2] ] } } })"}});
  // Messages of the same name share one player, made on first use, so the second clip carries on
  // from where the first leaves the object.
  const auto message = [&](const char* name, const char* clip) {
    if (!stage.Child(name)) stage.AddChild(name).Add<ClipPlayer>();
    return DelayedAnimations::AnimationPairing{stage.Child(name)->Get<ClipPlayer>(), clips.Get<Clip>(clip)};
  };
  // How far the intro has come, which message is read that takes turns, and which one of those that follow each other.
  const auto shown = [&] {
    std::string places;
    for (const char* name : {"Intro", "Turns", "Games"}) {
      // The first clip goes from 0 to 10 and the second from 10 to 20, each in a second, so 5 and
      // 15 mean half way.
      places += std::to_string(std::lround(stage.Child(name)->localPosition.x * 10)) + " ";
    }
    return places;
  };
  SceneObject& object = stage.AddChild("Controller", false);
  auto& controller = object.Add<MessageController>();
  controller.introMessage = message("Intro", "First");
  controller.cyclicalMessages = {message("Turns", "First"), message("Turns", "Second")};
  controller.sequentialMessages = {message("Games", "First"), message("Games", "Second")};
  object.SetActive(true);
  Frames(1);

  // Looks once after 0.5 seconds and again after 1.5, when clips of one second have ended. The
  // diary comes last and shows whether the step has reported by then.
  const auto next = [&] {
    controller.NextCyclicalMessage();
    controller.NextSequentialMessage();
    controller.PerformDelayAction(Done());
    Frames(2, 0.25f);
    const std::string halfWay = shown();
    Frames(4, 0.25f);
    return halfWay + "- " + shown() + Diary();
  };
  EXPECT_EQ(next(), "5 10 10 - 10 10 10 .") << "the intro comes over messages that are there";
  EXPECT_EQ(next(), "10 15 15 - 10 20 20 .");
  // The messages that take turns start over with the first clip, from 5 to 10, while those that
  // follow each other stay at their last, 20.
  EXPECT_EQ(next(), "10 5 20 - 10 10 20 .") << "there is no third game";
  controller.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "nothing has changed";
  controller.Reset();
  controller.NextSequentialMessage();
  controller.ForceDisplayCurrentMessages();
  EXPECT_EQ(shown(), "10 10 10 ");

  // This clip starts half a second before the other one. At the next look it has ended at 20 while
  // the other is at 5, and in the end both performances have reported.
  controller.NextSequentialMessage();
  controller.PerformDelayAction(Done());
  Frames(2, 0.25f);
  controller.NextCyclicalMessage();
  controller.PerformDelayAction(Done());
  Frames(2, 0.25f);
  EXPECT_EQ(shown(), "10 5 20 ") << "one comes while another is still coming";
  Frames(4, 0.25f);
  EXPECT_EQ(shown() + Diary(), "10 10 20 ..");
}

TEST_F(MessageCycleTest, DoWhatFlowsAskOfThem) {
  using enum DelayedMessageCycleAction::Action;
  auto& step = stage.Add<DelayedMessageCycleAction>();
  step.messageCycleManager = &messages;
  // The calls below build on each other, as each acts on the message the one before has left.
  // Every step reports at once, even where the cycle runs on: the "=B" begun by StartCycle is cut
  // only by StopCycle.
  const auto after = [&](DelayedMessageCycleAction::Action action) {
    step.action = action;
    step.PerformDelayAction(Done());
    return Diary();
  };
  EXPECT_EQ(after(StartCycle), "-A+B=B.");
  EXPECT_EQ(after(FadeOutCurrentMessage), "-B.");
  EXPECT_EQ(after(FadeInCurrentMessage), "+B.");
  EXPECT_EQ(after(SnapOffCurrentMessage), "-B/.");
  EXPECT_EQ(after(SnapOnCurrentMessage), "+B/.");
  EXPECT_EQ(after(StopCycle), "=B/.");
  EXPECT_EQ(after(SnapOffAllMessages), "-A/-B/-C/.");
}

TEST_F(MessageCycleTest, GoToTheOneThatAFlowNames) {
  messages.PerformDelayAction({});
  Diary();
  auto& next = stage.Add<DelayedChangeMessageCycleIndex>();
  next.messageCycleManager = &messages;
  // Only the next index changes, so B stays its time and is then followed by A instead of C.
  next.newIndex = 0;
  next.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "in its turn";
  At("=B").Finish();
  EXPECT_EQ(Diary(), "-B+A=A");
  auto& named = stage.Add<DelayedSetMessageCycleMessage>();
  named.messageCycleManager = &messages;
  named.messageToSwapTo = "C";
  named.InterruptReset(false);
  EXPECT_EQ(Diary(), "=A/-A+C") << "also when the flow only passes over it";
  messages.PerformDelayAction({});
  EXPECT_EQ(Diary(), "+C/-C+A=A") << "and they take turns again from there";
  // The new start has made C part of the ordinary turns again, so neither call finds a swap to
  // undo.
  messages.InterruptSwap(false);
  messages.SwapBack(false);
  EXPECT_EQ(Diary(), "") << "there is nothing to take back any more";
}

// A feature may take as long as it likes. After it a message that has stayed too long makes way without a wait.
TEST_F(MessageCycleTest, MayStayDuringAFeature) {
  messages.nonIdleWaitTime = 1;
  messages.preCycleWaitDelay = &Step('W');
  auto& feature = stage.Add<DelayedStopMessageCycleNonIdleTimer>();
  feature.messageCycleManager = &messages;
  // First the feature is still on: 90 frames, 1.5 seconds, pass without being counted, and the
  // cycle begins with its wait. Then Cleanup lets the time count, another 1.5 seconds exceed the
  // limit of 1, and the message goes without "W".
  for (const bool isOver : {false, true}) {
    feature.PerformDelayAction(Done());
    Frames(90);
    if (isOver) {
      feature.Cleanup();
      Frames(90);
    }
    Diary();
    messages.PerformDelayAction({});
    EXPECT_EQ(Diary().substr(0, 1), isOver ? "-" : "W");
    messages.StopCycle(false);
  }
}

TEST_F(MessagesTest, DoWhatFlowsAskOfThemInALighterWay) {
  using enum DelayedBasicMessageCycleAction::Action;
  auto& cycle = stage.AddChild("Cycle").Add<BasicMessageCycle>();
  cycle.messages = {&Message("A"), &Message("B")};
  auto& step = stage.Add<DelayedBasicMessageCycleAction>();
  step.basicMessageCycle = &cycle;
  Diary();
  const auto after = [&](DelayedBasicMessageCycleAction::Action action, MessageCycleMessage* message = nullptr) {
    step.action = action;
    step.messageForAction = message;
    step.PerformDelayAction(Done());
    return Diary();
  };
  EXPECT_EQ(after(Start), "=A.");
  EXPECT_EQ(after(Pause), ".");
  // Pausing doesn't cut the idle part. It may finish, but its turn is held back and taken in the
  // frame after Unpause.
  At("=A").Finish();
  Frames(3);
  EXPECT_EQ(Diary(), "") << "it stays";
  EXPECT_EQ(after(Unpause), ".");
  Frames(1);
  EXPECT_EQ(Diary(), "-A+B=B");
  EXPECT_EQ(after(PauseAndCrossFade, &Message("X")), "=B/-B+X.");
  EXPECT_EQ(after(CrossFadeAndResume, &*cycle.messages[0]), "-X+A=A.");
  EXPECT_EQ(after(Stop), "=A/.");
  // The message asked for is already the current one, so it only comes in again and nothing is
  // sent away.
  EXPECT_EQ(after(PauseAndCrossFade, &*cycle.messages[0]), "+A.");
  EXPECT_EQ(after(SnapAndResume, &*cycle.messages[1]), "-A/+B/=B.");
}

}  // namespace Games::Shared
