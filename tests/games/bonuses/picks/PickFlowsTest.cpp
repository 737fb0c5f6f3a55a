/*
 * Follows a pick from touch to reveal: the touch is shown, the server is asked, and what the
 * button holds appears when both the touch has been seen and the answer has come. The tests play
 * the server with Reply and end the steps with End. Each step writes its name into the diary when
 * it starts, and a slash after the name means that it was stopped, not that it finished.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/flows/PickBonusPresentation.h"

namespace Games::Shared {
namespace {

class TestSlam : public Component, public virtual ISlamInputDetector {
 public:
  void Initialize() override {}
  void Cleanup() override { enabled = false; }
  void Enable(bool enable) override { enabled = enable; }

  bool enabled = false;
};

// Three buttons. For each the touch is shown ("touch0") along with a sound that nobody waits for, then what it holds
// ("show0"). The test ends these steps; all others finish at once.
class PickFlowsTest : public TouchedButtons {
 protected:
  PickFlowsTest() {
    Open();
    SceneObject& object = stage.AddChild("Bonus", false);
    bonus = &object.Add<PickBonusPresentation>();
    bonus->pickButtonContainer = &AddButtons<PickButton>(3);
    bonus->pickDataForwarder = &object.Add<PickBonusDataForwarder>();
    bonus->slamInputDetector = slam = &object.Add<TestSlam>();
    for (const auto& [flow, name] :
         std::initializer_list<std::pair<DelayObject*, const char*>>{{&bonus->introFlow, "intro"},
                                                                     {&bonus->idleFlow, "idle"},
                                                                     {&bonus->finalPickSelectedFlow, "last"},
                                                                     {&bonus->finalPickDataReceivedFlow, "known"},
                                                                     {&bonus->powerHitControlFlow, "back"},
                                                                     {&bonus->summaryFlow, "summary"}}) {
      *flow = NewStep(name, true);
    }
    for (int i = 0; i < 3; ++i) {
      const std::string index = std::to_string(i);
      PickFlow& flow = bonus->pickFlows.emplace_back();
      flow.PickIndex = i;
      // The two flags are reversed between touch and sound: the reveal waits for the first and not
      // for the second.
      flow.SelectionFlow.flowElements = {{true, false, NewStep("touch" + index)},
                                         {false, true, NewStep("sound" + index)}};
      flow.RevealFlow.flowElements = {{true, false, NewStep("show" + index)}};
      flow.PowerhitSelectedFlow = NewStep("picked" + index, true);
    }
    bonus->AllPicksComplete.Add({&writer, [] { TestStep::diary += "over"; }});
    object.SetActive(true);
    Frames(1);
    Diary();
    Server().TakeRequests();
  }

  // The space at the end separates the names in the diary and is part of the object's name, which
  // is why End adds it again.
  DelayObject NewStep(const std::string& name, bool finishesAtOnce = false) {
    auto& step = stage.AddChild(name + " ").Add<TestStep>();
    step.finishesAtOnce = finishesAtOnce;
    return &step;
  }
  void End(const std::string& step) { stage.Child(step + " ")->Get<TestStep>()->Finish(); }
  void Start() {
    bonus->Initialize();
    bonus->StartPresentation();
    EXPECT_EQ(Diary(), "intro idle ");
  }
  // The server repeats the whole list of picks in each reply, so a test must pass the earlier ones
  // along with the new one.
  void Forward(const std::string& picks, int left) {
    bonus->pickDataForwarder->ForwardData(
        FromJson(R"({"PreviousPicks":[)" + picks + R"(],"PicksRemaining":)" + std::to_string(left) + "}"));
  }
  void Reply(const std::string& picks, int left) {
    Forward(picks, left);
    Answer("Base");
    bonus->AllDataForwarded("machine/spin");
  }
  std::string OpenButtons() const {
    std::string open;
    for (int i = 0; i < 3; ++i) open += IsOpen(i) ? '+' : '-';
    return open;
  }

  Ref<PickBonusPresentation> bonus;
  Ref<TestSlam> slam;
};

}  // namespace

TEST_F(PickFlowsTest, ShowWhatThePickHoldsOnceTheTouchWasSeen) {
  Start();
  // The first touch closes the buttons. The repeat and the touch on button 0 have no effect, and a
  // single request goes out.
  for (const int button : {1, 1, 0}) Touch(button);
  EXPECT_EQ(Diary(), "idle /touch1 sound1 ");
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  EXPECT_FALSE(container->Item(0)->Picked());
  Reply(R"({"PickIndex":1})", 1);
  EXPECT_EQ(Diary(), "") << "the touch is still being shown";
  End("touch1");
  EXPECT_EQ(Diary(), "show1 ");
  EXPECT_EQ(OpenButtons(), "---");
  End("show1");
  EXPECT_EQ(Diary(), "");
  // The buttons open again with the end of the reveal, although the sound still runs. The idle
  // step waits for the sound as well.
  EXPECT_EQ(OpenButtons(), "+-+");
  End("sound1");
  EXPECT_EQ(Diary(), "idle ");
  Touch(2);
  Reply(R"({"PickIndex":1},{"PickIndex":2})", 0);
  EXPECT_EQ(Diary(), "idle /touch2 sound2 last known ");
  ASSERT_TRUE(slam->enabled);
  slam->SlamInputReceived();
  // The slam stops the touch, which starts the reveal, and that is stopped in turn along with the
  // sound. The summary follows without another input.
  EXPECT_EQ(Diary(), "touch2 /show2 sound2 /show2 /summary over");
  EXPECT_EQ(OpenButtons(), "---");
}

TEST_F(PickFlowsTest, LetQuickPlayersGoOn) {
  bonus->allowFastPick = true;
  Start();
  Touch(0);
  End("touch0");
  Reply(R"({"PickIndex":0})", 2);
  EXPECT_EQ(Diary(), "idle /touch0 sound0 show0 ");
  Touch(1);
  // The next touch is taken while button 0 is still being revealed. It stops the old sound and
  // idle, but not the reveal, which End finishes below.
  EXPECT_EQ(Diary(), "sound0 /idle /touch1 sound1 ");
  End("show0");
  EXPECT_EQ(OpenButtons(), "---") << "the server hasn't answered yet";
  Reply(R"({"PickIndex":0},{"PickIndex":1})", 1);
  // With quick picks the answer alone opens the last button; the touch on button 1 is still being
  // shown.
  EXPECT_EQ(OpenButtons(), "--+");
}

TEST_F(PickFlowsTest, TakeUpABonusThatWasLeft) {
  struct Case {
    const char* picks;
    int left;
    const char* shown;
    const char* open;
  };
  // Without picks the intro is played again, because the flag below asks for it. Earlier picks are
  // marked in their order before the return step. Index 7 has neither button nor flow and is
  // passed over, and with none left the summary comes at once.
  const Case cases[] = {
      {"", 2, "back intro idle ", "+++"},
      {R"({"PickIndex":2})", 1, "picked2 back idle ", "++-"},
      {R"({"PickIndex":2},{"PickIndex":0},{"PickIndex":7})", 0, "picked2 picked0 back summary over", "---"}};
  bonus->replayIntroOnPowerhitWithNoPicks = true;
  for (const Case& each : cases) {
    Forward(each.picks, each.left);
    bonus->Initialize();
    bonus->LoadOnPowerHit();
    bonus->RunOnPowerHit();
    EXPECT_EQ(Diary(), each.shown);
    EXPECT_EQ(OpenButtons(), each.open);
    bonus->StopPresentation();
    bonus->Cleanup();
    Diary();
  }
}

// A pick that nothing is shown for, and a bonus that ends in the middle of a pick.
TEST_F(PickFlowsTest, NeverHang) {
  bonus->pickFlows.pop_back();
  Start();
  Touch(2);
  Reply(R"({"PickIndex":2})", 2);
  // Button 2 has lost its flow, so there is no step to wait for and the answer alone must open the
  // others.
  EXPECT_EQ(OpenButtons(), "++-");
  Touch(0);
  bonus->StopPresentation();
  bonus->Cleanup();
  Diary();
  // Answers the request of the pick that was broken off and starts with an empty list, so button 0
  // can be picked again.
  Reply("", 2);
  Start();
  Touch(0);
  EXPECT_EQ(Diary(), "idle /touch0 sound0 ");
}

}  // namespace Games::Shared
