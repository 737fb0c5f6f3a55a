#include <fmt/format.h>

#include "FromJson.h"
#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/bonuses/freegames/FreeGamesDash.h"
#include "games/bonuses/freegames/FreeGamesGameplayController.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {
namespace {

// Free games on the reels of the base game.
class FreeGamesFeatureTest : public PlayedGame {
 protected:
  FreeGamesFeatureTest() {
    Open();
    SceneObject& object = stage.AddChild("Feature", false);
    forwarder = &object.Add<FreeGamesParametersForwarder>();
    feature = &object.Add<FreeGamesGameplayController>();
    feature->featureName = "More";
    feature->reelController = &Reels();
    feature->freeGamesDataForwarder = forwarder;
    feature->setFeatureStarted = &object.Add<SetableCondition>();
    feature->currentSceneFreeGamesCondition = feature->setFeatureStarted;
    feature->slamDetector = &object.Add<DashButtonSlamInputDetector>();
    auto& button = object.Add<DashButtonController>();
    button.controlType = DashButtonType::Spin;
    feature->slamDetector->dashButton = &button;
    feature->sendExpectedGameData = true;
    for (const auto& [flow, name] :
         std::initializer_list<std::pair<DelayObject*, const char*>>{{&feature->transitionInFlow, "in "},
                                                                     {&feature->preSpinFlow, "before "},
                                                                     {&feature->postSpinFlow, "after "},
                                                                     {&feature->summaryFlow, "summary "},
                                                                     {&feature->transitionOutFlow, "out "},
                                                                     {&feature->powerHit.loadedFlow, "loaded "},
                                                                     {&feature->powerHit.controlFlow, "back "}}) {
      auto& step = object.AddChild(name).Add<TestStep>();
      step.finishesAtOnce = true;
      *flow = &step;
    }
    feature->onFeatureComplete.Add({&writer, [](const std::string& name) { TestStep::diary += "end of " + name; }});
    object.SetActive(true);
  }

  void Left(int games) {
    forwarder->ForwardData(
        FromJson(fmt::format(R"({{"SpinResult":{{"FreeGamesParameters":{{"FreeGamesRemaining":{}}}}}}})", games)));
  }
  void Reply(int left) {
    Left(left);
    Answer("Base");
    feature->AllDataForwarded("machine/spin");
  }

  Ref<FreeGamesParametersForwarder> forwarder;
  Ref<FreeGamesGameplayController> feature;
  Object writer;
};

}  // namespace

TEST_F(FreeGamesFeatureTest, GoRoundUntilNoneIsLeft) {
  Left(1);
  Frames(1);
  feature->TransitionToFeature();
  EXPECT_EQ(Diary(), "in before prepare spin ");
  ASSERT_EQ(Server().requests.size(), 1u);
  const INetworkData spin = Server().requests[0]["params"];
  EXPECT_EQ(spin["ExpectedGame"].GetStringData(), "More");
  EXPECT_TRUE(spin["PowerHitData"]["GameData"]);
  EXPECT_TRUE(feature->PerformPlay() && feature->Slam()) << "they spin by themselves";
  EXPECT_EQ(Diary(), "");

  Reply(1);
  Reels().Stop();
  EXPECT_EQ(Diary(), "stop after before prepare spin ") << "the server has added one";
}

TEST_F(FreeGamesFeatureTest, AreTakenUpWhereThePlayerHasLeft) {
  for (const auto& [left, course] :
       {std::pair(2, "loaded back before prepare spin "), {0, "loaded back summary out end of More"}}) {
    Left(left);
    Frames(1);
    feature->LoadOnPowerHit({});
    feature->RunOnPowerHit({});
    EXPECT_EQ(Diary(), course);
    if (left == 0) continue;
    Reply(0);
    Cabinet().GameControlInvokedEvent(DashButtonType::Spin);
    EXPECT_EQ(Diary(), "stop after summary out end of More") << "the spin button lands the reels";
    Cabinet().GameControlInvokedEvent(DashButtonType::Spin);
    EXPECT_EQ(Diary(), "");
    EXPECT_FALSE(feature->setFeatureStarted->Passes());
  }
}

// A server that is wrong about them keeps nobody in front of the meter.
TEST_F(FreeGamesFeatureTest, AreCountedInSecondsHoweverManyThereAre) {
  auto& counter = stage.Add<FreeGamesCounter>();
  counter.freeGamesForwarder = forwarder;
  counter.rollupTiming = 0.1f;
  Frames(1);
  for (const char* awarded : {"9223372036854775807", "-9223372036854775808", "5"}) {
    SCOPED_TRACE(awarded);
    forwarder->ForwardData(FromJson(fmt::format(
        R"({{"SpinResult":{{"FreeGamesParameters":{{"FreeGamesAwarded":{},"FreeGamesUsed":1}}}}}})", awarded)));
    bool isOver = false;
    counter.RollupTotalGamesText({&writer, [&] { isOver = true; }});
    Frames(110, 0.11f);
    EXPECT_TRUE(isOver);
    counter.MatchData();
  }
}

TEST_F(FreeGamesFeatureTest, LeadDashAndMessages) {
  SceneObject& object = stage.AddChild("Dash", false);
  auto& autoPlay = object.Add<FreeGamesEnableAutoPlay>();
  autoPlay.freeGamesDataForwarder = forwarder;
  auto& dash = object.Add<FreeGamesDashDataUpdater>();
  dash.winsForwarder = &object.Add<WinsForwarder>();
  dash.retriggerWinNames = {"More"};
  auto& messages = object.Add<FreeGames::MessageController>();
  messages.freeGamesParametersForwarder = forwarder;
  messages.spinIsCyclicalIndex = messages.spinIsSequentialIndex = true;
  messages.cyclicalMessages.resize(3);
  messages.sequentialMessages.resize(4);
  object.SetActive(true);
  Frames(1);
  const auto played = [&](int used, int left) {
    forwarder->ForwardData(FromJson(fmt::format(
        R"({{"SpinResult":{{"FreeGamesParameters":{{"FreeGamesUsed":{},"FreeGamesRemaining":{}}}}}}})", used, left)));
    autoPlay.PerformDelayAction({});
    return fmt::format("{} {} {}", Cabinet().autoPlay, messages.CyclicalMessageIndex(),
                       messages.SequentialMessageIndex());
  };
  EXPECT_EQ(played(2, 3), "spin 2 2");
  const auto win = MakeCounted<IWinData>();
  win->WinName = "More";
  dash.winsForwarder->ForwardWins({win});
  EXPECT_EQ(Cabinet().autoPlay, "off") << "until they have been announced";
  EXPECT_EQ(played(4, 1), "spin 1 4");
  EXPECT_EQ(played(5, 0), "off 2 4");
}

}  // namespace Games::Shared
