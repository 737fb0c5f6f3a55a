/*
 * Checks pick rounds from the server's reply to the end of the bonus: a touch gives a button its
 * value, the buttons left over are revealed, and the round reports that it is over. A round runs
 * alone, inside a controller that plays several in a row, or in a scene. The rounds share one set
 * of three buttons, and steps and listeners write to one diary, which the tests read to check the
 * order.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/rounds/PickControllerDisplays.h"
#include "games/bonuses/picks/rounds/PickControllerHosts.h"

namespace Games::Shared {
namespace {

// Three buttons, of which the player picks one in each round.
class PickControllersTest : public TouchedButtons {
 protected:
  PickControllersTest() {
    Open();
    AddButtons<PickButtonPresentation>(3, [](PickButtonPresentation& button) {
      // The name ends in a space because the step writes it into the diary, where it has to stand
      // apart from the next word.
      auto& missed = button.Owner().AddChild("missed" + std::to_string(button.pickIndex) + " ").Add<TestStep>();
      missed.finishesAtOnce = true;
      button.unpickedRevealFlow = &missed;
    });
    AddRound();
    Diary();
  }

  // Puts a new controller into the member round while the one before stays on the stage, which
  // lets a test act out a restart. The object is switched on last, when the round has its buttons
  // and its listener.
  void AddRound() {
    SceneObject& object = stage.AddChild("Round", false);
    round = &object.Add<SinglePickController>();
    round->featureName = "Round";
    round->pickButtons = container;
    round->autoRevealDimAmounts = true;
    round->OnPresentationComplete.Add({&writer, [](IPickController&) { TestStep::diary += "over "; }});
    object.SetActive(true);
  }

  // Connects a controller to the server.
  PickControllerForwarder& Connect(IPickController& controller) {
    SceneObject& object = stage.AddChild("Forwarder", false);
    auto& forwarder = object.Add<PickControllerForwarder>();
    forwarder.pickController = &controller;
    object.SetActive(true);
    Frames(1);
    return forwarder;
  }

  Ref<SinglePickController> round;
};

}  // namespace

// Whoever comes back has picked some already. They are marked before anything is shown.
TEST_F(PickControllersTest, FindHiddenButtonsByTheirPlaces) {
  SceneObject& hidden = stage.AddChild("Hidden", false);
  auto& buttons = hidden.Add<PickButtonContainer>();
  for (int i = 0; i < 3; ++i) buttons.pickButtons.push_back(&hidden.AddChild("Button").Add<PickButton>());
  // The object is still switched off here, so the container must find its button without having
  // been started.
  buttons.Item(2)->SetPicked(true);
  hidden.SetActive(true);
  EXPECT_EQ(buttons.PickedButtons(), IPickButtonContainer::Buttons{buttons.pickButtons[2]});
}

TEST_F(PickControllersTest, AskForWhatLiesBehindTheButtons) {
  auto& forwarder = Connect(*round);
  round->allowServerRequests = true;
  // The round was set up before requests were allowed, so it is taken down and initialised again
  // with the new setting.
  round->Cleanup();
  round->Initialize();
  GameController::Instance()->RequestManager().SendPresentationCompleteRequest();
  round->Play();
  Frames(2);
  EXPECT_EQ(Server().TakeRequests(), "machine/presentationComplete") << "one after the other";
  Answer("Base");
  Frames(2);
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  Touch(1);
  EXPECT_FALSE(IsOpen(0)) << "nobody knows yet what they hold";
  forwarder.ForwardData(FromJson(R"({"PickValues":[100,200,300]})"));
  Answer("Base");
  forwarder.AllDataForwarded("machine/spin");
  EXPECT_TRUE(IsOpen(0));
  // The touch on button 1 came too early and didn't count, so this is the one pick of the round.
  // The touch on button 0 then comes too late.
  Touch(2);
  Touch(0);
  Frames(2);
  EXPECT_EQ(Diary(), "missed0 missed1 over ");
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set");
  EXPECT_EQ(round->TotalPickSum(), 100);
  // Values are dealt in the order of picking, not by place: 100 goes to button 2, which was
  // picked, then 200 and 300 to buttons 0 and 1.
  EXPECT_EQ(round->GetPickValue(0)->Value, 200);
  EXPECT_EQ(round->GetPickValue(1)->Value, 300);
}

TEST_F(PickControllersTest, PlaySeveralRoundsAndComeBackToThem) {
  SceneObject& object = stage.AddChild("Rounds", false);
  auto& rounds = object.Add<MultiRoundPickController>();
  auto& total = object.Add<PickBonusTotalTextDisplay>();
  total.pickController = &rounds;
  total.textAreas = {&object.Add<Label>()};
  auto& values = object.Add<BasicPickValueDisplay>();
  values.pickController = round;
  values.displays = {{1, {&stage.AddChild("Value").Add<Label>()}}};
  auto& isLast = object.Add<FinalPickSelectedCondition>();
  isLast.pickController = &rounds;
  auto& triples = object.Add<PickMultiplierCondition>();
  triples.pickControllerObject = &rounds;
  triples.multiplierValue = 3;
  rounds.featureName = "Rounds";
  rounds.singleRoundController = round;
  object.SetActive(true);
  auto& forwarder = Connect(rounds);
  const INetworkData data = FromJson(
      R"({"Rounds":[{"PickValues":[2500,20,30]},{"PickValues":[{"PickValue":3,"PickType":"Multiplier"},{"PickValue":5},{"PickValue":6}]}]})");
  const auto shown = [&] { return total.textAreas[0]->text + " " + values.displays[0].textAreas[0]->text; };

  auto& host = stage.Add<PickFeatureController_Gen2>();
  host.pickController = &rounds;
  host.featureName = "Rounds";
  host.onFeatureComplete.Add({&writer, [](const std::string& name) { TestStep::diary += name + " complete"; }});
  host.TransitionToFeature();
  rounds.HandleServerData(data);
  EXPECT_EQ(shown(), "0 ");
  Touch(1);
  Frames(2);
  EXPECT_EQ(shown(), "2.5K 2.5K");
  EXPECT_EQ(Diary(), "missed0 missed2 over ");
  EXPECT_EQ(rounds.CurrentRound(), 1);
  EXPECT_FALSE(isLast.Passes() || triples.Passes());
  // Keeps the state from the latest request, as the server would hand it back after a restart.
  const INetworkData saved = Server().requests.back()["params"]["PowerHitData"];

  // The app is closed, and opened again.
  rounds.Cleanup();
  // The old round uses the same buttons as the new one, so it is cleaned up first. The display and
  // the outer controller must then both be pointed at the new round.
  round->Cleanup();
  AddRound();
  values.pickController = rounds.singleRoundController = round;
  forwarder.ForwardData(data);
  forwarder.AllDataForwarded("machine/info");
  forwarder.AllDataForwarded("BingoBetStopUpdate");  // other news may come while the game is still loading
  // The state is right but belongs to another feature, so the rounds must stay at 0.
  forwarder.OnPowerHitGameLoaded("Wheel", saved, {});
  EXPECT_EQ(rounds.CurrentRound(), 0);
  forwarder.OnPowerHitGameLoaded("Rounds", saved, {});
  forwarder.OnPowerHitGameReceivedControl("Rounds", saved, {});
  EXPECT_EQ(rounds.CurrentRound(), 1);
  EXPECT_EQ(shown(), "2.5K 2.5K");
  Touch(0);
  // The first value of the second round is a multiplier: 2500 times 3 makes 7500, shown as 7.5K.
  EXPECT_EQ(total.textAreas[0]->text, "7.5K");
  EXPECT_TRUE(isLast.Passes() && triples.Passes());
  Frames(2);
  EXPECT_EQ(Diary(), "missed1 missed2 over Rounds complete");
}

// The line was lost, and the player's last pick has ended the bonus all the same.
TEST_F(PickControllersTest, AreLeftOnce) {
  auto& scene = stage.AddChild("Scene").Add<PickControllerScene>();
  scene.pickController = round;
  int timesLeft = 0;
  scene.AllPlayElementsFinished.Add({&writer, [&] {
                                       ++timesLeft;
                                       scene.PerformSceneOutro({}, {});
                                     }});
  scene.TakeControl({GameControlReason::Transition});
  scene.ReleaseControl(GameControlReason::Server);
  // The release by the server and two completions follow each other here, and the listener starts
  // the outro from within its own call. It must still run just once.
  for (int replies = 0; replies < 2; ++replies) round->OnPresentationComplete(*round);
  EXPECT_EQ(timesLeft, 1);
}

}  // namespace Games::Shared
