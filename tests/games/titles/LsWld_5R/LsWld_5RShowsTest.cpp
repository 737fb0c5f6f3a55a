#include "games/core/steps/StepTest.h"
#include "games/titles/LsWld_5R/LSWStacks.h"

namespace Games::LsWld_5R {
namespace {

struct Stacks : KingStackController {
  void Find(const std::string& symbol) { kingStackInfo = {0, 2, 0, symbol}; }
};

}  // namespace

// Stacks of three reels, and steps that write down when they begin and end.
class LsWld_5RShowsTest : public StepTest {
 protected:
  TestStep& Named(const std::string& name) { return stage.AddChild(name).Add<TestStep>(); }

  Stacks& stacks = stage.Add<Stacks>();
};

TEST_F(LsWld_5RShowsTest, BelongToTheirSymbols) {
  auto& show = stage.AddChild("Show").Add<LSWKingStackAnimationController>();
  show.kingStackController = &stacks;
  const std::pair<const char*, DelayObject&> shows[] = {
      {"F5", show.F5SecondaryDelay}, {"F6", show.F6SecondaryDelay}, {"F7", show.F7SecondaryDelay},
      {"F8", show.F8SecondaryDelay}, {"F9", show.F9SecondaryDelay}, {"M1", show.M1SecondaryDelay},
      {"M2", show.M2SecondaryDelay}, {"M3", show.M3SecondaryDelay}, {"M4", show.M4SecondaryDelay}};
  // The pairs hold references to the fields of the controller, so assigning to delay wires the
  // controller itself, although the array is const.
  for (const auto& [symbol, delay] : shows) delay = &Named(symbol);
  show.stopAllSecondaryDelays = &Named("off");
  const auto play = [&](const std::string& symbol) {
    show.symbolObjects = {&stage.AddChild(symbol, false)};
    stacks.Find(symbol);
    show.PerformDelayAction(Done());
    // Read before a frame has passed: the step of the symbol has to begin at once, within
    // PerformDelayAction.
    const std::string begun = Diary();
    Frames(2);
    return begun + " " + Diary();
  };
  for (const auto& [symbol, delay] : shows) EXPECT_EQ(play(symbol), Format("{0} {0}/off.", symbol));
  EXPECT_EQ(play("M5"), " off.") << "nothing is on";
  // A symbol without a step is treated like the unknown M5: nothing begins, and only the step that
  // stops the others runs.
  show.M2SecondaryDelay = nullptr;
  EXPECT_EQ(play("M2"), " off.");
}

TEST_F(LsWld_5RShowsTest, AreHeardToPaySeveralTimes) {
  auto& told = stage.Add<GenericDataForwarder>();
  // Added to an inactive object, which is switched on only when its fields are wired.
  auto& step = stage.AddChild("Times", false).Add<LSWSymbolMultiplierController>();
  step.kingStackController = &stacks;
  step.multiplierForwarder = &told;
  step.multiplierInAudio = &Named("in ");
  step.multiplierMessageAudio = &Named("message ");
  step.multiplier3xAudio = &Named("3x");
  step.multiplier5xAudio = &Named("5x");
  step.multiplier10xAudio = &Named("10x");
  const Bundle clips("test_shows", {{"BN_MultiplierAwarded.clip.json", R"({ "length": 0.5 })"}});
  auto& award = stage.AddChild("Award", false).Add<ClipPlayer>();
  award.Add(clips.Get<Clip>("BN_MultiplierAwarded"));
  step.multiplierAnimation = &award;
  step.Owner().SetActive(true);
  Frames(1);
  stacks.Find("M2");
  for (const std::int64_t times : {3, 5, 10}) {
    ForwarderData data;
    data.AddData("Multiplier", times);
    // Hands the number over directly, so no reply has to be parsed. With 5, the diary must read
    // "in message 5x.", and the audio of 3 and 10 stays silent.
    told.onDataReceived(data);
    step.PerformDelayAction(Done());
    Frames(35);
    EXPECT_EQ(Diary(), Format("in message {0}x.", times));
  }
}

}  // namespace Games::LsWld_5R
