/*
 * Tests the two picking rounds against a played server: places on the reels, and ghosts at the
 * crater. A touch sends a request and closes the buttons, and the answer, a refusal or an answer
 * without picks decides which of them open again. Each fixture builds its objects inactive, wires
 * them, wakes them and then plays the server's part through Reply. The delays are test steps that
 * write their names into a diary, so the order of the presentation can be read as one text.
 */
#include "FromJson.h"
#include "base/TakeValue.h"
#include "engine/input/Collider2D.h"
#include "games/core/flow/PlayedGame.h"
#include "games/titles/WelMarrow/PickBonusSceneController.h"
#include "games/titles/WelMarrow/WelMarrowController.h"

namespace Games::WelMarrow {
namespace {

class WelMarrowPicksTest : public PlayedGame {
 protected:
  WelMarrowPicksTest() { Open(); }

  // The name goes into the diary as it is, which is why callers end it with a space.
  TestStep& Step(const std::string& name, bool finishesAtOnce = true) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = finishesAtOnce;
    return step;
  }
  static Button& AddButton(SceneObject& object) {
    object.Add<BoxCollider2D>();
    return object.Add<Button>();
  }
  // Takes the requests away as it reads them, so each call sees just what came since the last.
  // None at all or more than one gives "nothing", which also catches a pick that is sent twice.
  std::string Asked() {
    const auto requests = std::exchange(Server().requests, {});
    return requests.size() == 1 ? Integration::TextOf(requests[0]["params"]["ClientResponse"]["pick"]) : "nothing";
  }
  // What the server says to a pick.
  template <class Listener>
  void Tell(Listener& listener, IDataForwarder& forwarder, const std::string& parameters) {
    Answer("Base");
    forwarder.ForwardData(FromJson(R"({"SpinResult":{)" + parameters + "}}"));
    listener.AllDataForwarded("machine/spin");
  }
};

// Four places of the reels.
class WelMarrowPlacesTest : public WelMarrowPicksTest {
 protected:
  WelMarrowPlacesTest() {
    SceneObject& object = stage.AddChild("Picks", false);
    picks = &object.Add<WelMarrowController>();
    forwarder = &object.Add<PickToBonusDataForwarder>();
    picks->pickToBonusDataForwarder = forwarder;
    picks->preRevealDelay = &Step("pre ");
    picks->transitionToBonusDelay = &Step("away ");
    for (int place = 0; place < 4; ++place) {
      SceneObject& placeObject = object.AddChild("Place");
      auto& pick = placeObject.Add<PickToBonusPick>();
      pick.pickIndex = place;
      pick.button = &AddButton(placeObject);
      pick.pickResultsReceivedDelay = &Step(std::to_string(place) + " ");
      pick.pickValueTexts = {&placeObject.AddChild("Value").Add<Label>()};
      picks->pickToBonusPicks.push_back(&pick);
    }
    // Woken only now, so that the components start with their delays and places in position.
    object.SetActive(true);
    Frames(1);
  }
  void Begin() {
    picks->PerformDelayAction({&stage, [this](IDelayElement&) { isOver = true; }});
  }
  void Touch(int place) { picks->pickToBonusPicks[place]->button->HandleMouseDown(); }
  // The controller hears of the data before it arrives as well as after, in the order of a real
  // spin.
  void Reply(const std::string& parameters) {
    picks->PreDataForwarded("machine/spin");
    Tell(*picks, *forwarder, R"("PickToBonusDataParameters":{)" + parameters + "}");
  }
  // Which places may be touched: "0123".
  std::string OpenPlaces() {
    std::string open;
    // A button that does not run cannot be touched. After a pick of place 2 this gives "013".
    for (const auto& pick : picks->pickToBonusPicks) {
      if (pick->button->Running()) open += std::to_string(pick->pickIndex);
    }
    return open;
  }
  // Every place adds a space, even one without a value, so gaps stay visible.
  std::string Values() {
    std::string values;
    for (const auto& pick : picks->pickToBonusPicks) values += pick->pickValueTexts[0]->text + " ";
    return values;
  }

  Ref<WelMarrowController> picks;
  Ref<PickToBonusDataForwarder> forwarder;
  bool isOver = false;
};

// Three ghosts.
class WelMarrowCraterTest : public WelMarrowPicksTest {
 protected:
  WelMarrowCraterTest() {
    SceneObject& object = stage.AddChild("WMRBonus", false);
    bonus = &object.Add<PickBonusSceneController>();
    bonus->sceneName = "WMRBonus";
    forwarder = &object.Add<WelMarrowDataForwarder>();
    bonus->welMarrowDataForwarder = forwarder;
    for (const char* name : {"A", "B", "C"}) {
      SceneObject& ghostObject = object.AddChild(name);
      auto& ghost = ghostObject.Add<Ghost>();
      ghost.button = &AddButton(ghostObject.AddChild("Body"));
      ghost.winningGhostDelay = &Step(std::string(name) + " nice ");
      ghost.laserGhostPickedDelay = &Step(std::string(name) + " laser ");
      ghost.laserGhostNotPickedDelay = &Step(std::string(name) + " last ");
      bonus->ghosts.push_back(&ghost);
    }
    object.SetActive(true);
    Frames(1);
    bonus->ShowScene();
    bonus->PerformSceneIntro({}, {});
    bonus->AllPlayElementsFinished.Add({&stage, [this] { isOver = true; }});
    // Throws away what the intro may have written, so a test finds only its own steps.
    Diary();
  }
  void Touch(int ghost) { bonus->ghosts[ghost]->button->HandleMouseDown(); }
  // The picks are ready-made JSON with their quotes: "A","C" becomes "Picks":["A","C"]. They name
  // the ghosts picked so far, the new one included.
  void Reply(const std::string& name, const std::string& picks, bool isLaser) {
    Tell(*bonus, *forwarder,
         R"("WelMarrowBonusParameters":{"PickName":")" + name + R"(","TotalWelMarrowBonusWin":10,"Picks":[)" + picks +
             R"(],"FinalPick":)" + (isLaser ? "true}" : "false}"));
  }
  std::string OpenGhosts() {
    std::string open;
    for (const auto& ghost : bonus->ghosts) {
      if (ghost->button->Running()) open += ghost->Name();
    }
    return open;
  }

  Ref<PickBonusSceneController> bonus;
  Ref<WelMarrowDataForwarder> forwarder;
  bool isOver = false;
};

}  // namespace

TEST_F(WelMarrowPlacesTest, ShowsInTheEndWhatWasMissed) {
  EXPECT_EQ(OpenPlaces(), "");
  Begin();
  EXPECT_EQ(OpenPlaces(), "0123");
  Touch(2);
  EXPECT_EQ(Asked(), "2");
  EXPECT_EQ(OpenPlaces(), "");
  Reply(R"("Amount":1500,"FinalPick":false,"Picks":[2])");
  EXPECT_EQ(OpenPlaces(), "013");
  EXPECT_EQ(Diary(), "2 ");
  Touch(0);
  // Clears the request of this touch, or it would turn up in the list at the end of the test.
  Asked();
  const std::string all = R"("AvailablePicks":[{"Value":20},{"Value":30},{"Value":1500},{"Value":40}])";
  Reply(R"("Amount":20,"FinalPick":true,"Picks":[2,0],)" + all);
  EXPECT_EQ(Diary(), "0 pre away ");
  // Places 1 and 3 were never touched, and get their 30 and 40 from AvailablePicks by position.
  // 1500 is shortened to 1.5K.
  EXPECT_EQ(Values(), "20 30 1.5K 40 ");
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set");
}

// Whatever the server says instead of an answer.
TEST_F(WelMarrowPlacesTest, LetsThePlayerTryAgain) {
  Begin();
  // Three ways for a pick to fail: the request is refused, the list holds an error, or there is no
  // list. After each of them all four places must be open, as the next round touches place 1
  // again.
  const std::pair<const char*, std::function<void()>> mishaps[] = {
      {"refused", [&] { Server().Refuse(R"({"command":"machine/spin"})"); }},
      {"an error among the picks", [&] { Reply(R"("Amount":5,"Picks":["ERROR"])"); }},
      {"no picks", [&] { Reply(R"("Amount":5)"); }},
  };
  for (const auto& [name, mishap] : mishaps) {
    SCOPED_TRACE(name);
    Touch(1);
    EXPECT_EQ(Asked(), "1");
    mishap();
    EXPECT_EQ(OpenPlaces(), "0123");
  }
  Touch(1);
  Reply(R"("Amount":5,"Picks":[3])");
  // Place 3 closes though 1 was touched, because the list of the server counts and not the touch.
  EXPECT_EQ(OpenPlaces(), "012") << "the server has taken another one";
}

TEST_F(WelMarrowPlacesTest, GoesOnWhereThePlayerLeft) {
  // Ends in the middle of the object. The last value and the three closing braces follow in the
  // loop, one each for the parameters, the last spin and the whole.
  const std::string parameters =
      R"("Amount":30,"Picks":[0,1],"AvailablePicks":[{"Value":20},{"Value":30}],"FinalPick":)";
  for (const bool isFinal : {false, true}) {
    SCOPED_TRACE(isFinal);
    const std::string lastSpin =
        R"({"lastSpin":{"PickToBonusDataParameters":{)" + parameters + (isFinal ? "true}}}" : "false}}}");
    picks->PreDataForwarded("machine/info");
    forwarder->ForwardData(FromJson(lastSpin));
    picks->AllDataForwarded("machine/info");
    picks->OnPowerHitGameLoaded("PickToBonus", {}, {});
    // The two picks made earlier are shown while loading, before the round begins.
    EXPECT_EQ(Diary(), "0 0 /1 1 /");
    EXPECT_EQ(Values(), "20 30   ");
    Begin();
    EXPECT_EQ(OpenPlaces(), isFinal ? "" : "23");
    // With the final pick already made, beginning leads straight to the end and no place opens.
    EXPECT_EQ(Diary(), isFinal ? "pre away " : "");
    // The same controller serves the second pass, so the round left open here has to be reset
    // first.
    if (!isFinal) picks->InterruptReset(false);
  }
}

TEST_F(WelMarrowCraterTest, LetsThePlayerPickAgain) {
  Touch(0);
  EXPECT_EQ(Asked(), "A");
  EXPECT_EQ(OpenGhosts(), "");
  Server().Refuse(R"({"command":"machine/spin"})");
  EXPECT_EQ(OpenGhosts(), "ABC");
  Touch(1);
  EXPECT_EQ(Asked(), "B");
  Answer("Base");
  // The spin is answered but the forwarder got nothing, so the bonus has no pick to show and opens
  // the ghosts again.
  bonus->AllDataForwarded("machine/spin");  // nothing about ghosts
  EXPECT_EQ(OpenGhosts(), "ABC");
  Touch(1);
  Asked();
  Reply("B", R"("B")", true);
  EXPECT_EQ(Diary(), "B laser ");
  EXPECT_TRUE(isOver);
}

// A scene may hide the ghost before as soon as the next one is picked.
TEST_F(WelMarrowCraterTest, KnowsWhoLeavesWhenTheNextOneIsPicked) {
  auto& leaves = stage.AddChild("Leaves").Add<GhostActivationDelayController>();
  bonus->ghosts[1]->pickedGhostActivationDelayController = &leaves;
  // One controller serves both as the cleanup between picks and as the delay of ghost B. It
  // therefore has to know the ghost before, A, by the time B is touched.
  bonus->ghostSelectionCleanupDelay = &leaves;
  Touch(0);
  Reply("A", R"("A")", false);
  Touch(1);
  // The server has not answered the second touch yet, and A is already gone.
  EXPECT_FALSE(bonus->ghosts[0]->button->Owner().Active());
}

// The last one is asked for by itself. When that is refused, the player may do so.
TEST_F(WelMarrowCraterTest, DoesNotWaitForTheLastPick) {
  Touch(0);
  Reply("A", R"("A")", false);
  EXPECT_EQ(OpenGhosts(), "BC");
  Touch(2);
  // Empties the list, so that the next look finds only the request that the bonus sends by itself.
  Asked();
  Reply("C", R"("A","C")", false);
  // A and C are taken, which leaves B, and nobody has touched it.
  EXPECT_EQ(Asked(), "B");
  Server().Refuse(R"({"command":"machine/spin"})");
  EXPECT_EQ(OpenGhosts(), "B");
  Touch(1);
  EXPECT_EQ(Asked(), "B");
  Reply("B", R"("A","C","B")", true);
  // B ends with its "last" step and not with "laser", although the player touched it after the
  // refusal. What counts is that no other ghost was left.
  EXPECT_EQ(Diary(), "A nice C nice B last ");
  EXPECT_TRUE(isOver);
}

}  // namespace Games::WelMarrow
