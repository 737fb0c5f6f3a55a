/*
 * Throws two dice between walls, hands the controller its result by hand and reads which sides
 * show and where the dice rest. A second group of tests spins reels, sends one number per reel
 * through the same kind of forwarder and reads where two overlays come to lie. In both the answer
 * goes in through onDataReceived after the throw or spin has begun, and the tests then step frames
 * until the end is reported or the reels have stopped. What is seen is packed into short strings,
 * so that one comparison covers presence, place and order.
 */
#include "cabinet/hosting/GameLayer.h"
#include "games/bonuses/jackpotmarks/dice/FLGDDiceThrowController.h"
#include "games/bonuses/jackpotmarks/dice/FLGDOverlays.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {

static ForwarderData Tell(const std::string& name, const std::vector<int>& numbers) {
  ForwarderData data;
  data.AddData(name, numbers);
  return data;
}

// A table with walls and two dice, whose sides have their numbers for names.
class GoldenDiceTest : public WorldTest {
 protected:
  // The table is inactive from its creation, so the hand has its forwarder, dice and places before
  // it wakes. Activate the table last when adding to this.
  GoldenDiceTest() {
    table.localScale = {2, 2, 1};  // a large screen
    hand.flgdDataForwarder = &answer;
    hand.die1 = &AddDie("Die_1", -60);
    hand.die2 = &AddDie("Die_2", 60);
    hand.endingPosition1 = &Place(-100, 0);
    hand.endingPosition2 = &Place(100, 0);
    hand.timeBeforeDiceTranslate = 0.5f;
    hand.DiceFinished.Add({&hand, [this] { isOver = true; }});
    // A wall beside the table is 40 wide and 600 high, one above or below it 900 wide and 40 high.
    // The inner faces lie at 400 and 250, and the walls overlap in the corners, so no gap is left
    // there.
    for (const auto& [x, y] : {std::pair(-420, 0), {420, 0}, {0, -270}, {0, 270}}) {
      auto& wall = table.AddChild("Wall").Add<Body>();
      wall.Owner().localPosition = {x, y, 0};
      wall.size = {x ? 40 : 900, y ? 40 : 600, 400};
      wall.mass = 0;
      wall.bounce = 1;
    }
    table.SetActive(true);
    Frames(1);
  }

  SceneObject& Place(float x, float y) {
    SceneObject& place = table.AddChild("Place");
    place.localPosition = {x, y, 0};
    return place;
  }
  FLGDDie& AddDie(const char* name, float x) {
    SceneObject& spot = hand.Owner().AddChild("Spot");
    spot.localPosition = {x, 0, 0};
    SceneObject& object = spot.AddChild(name);
    auto& body = object.Add<Body>();
    body.size = glm::vec3(84);
    body.mass = 0.01f;
    body.gravity = {};
    body.bounce = 0.9f;
    auto& die = object.Add<FLGDDie>();
    // Opposite sides add up to seven. The sides are pushed from 1 to 6, so index 0 holds side 1,
    // and each lies 42 from the middle, half the body's size of 84.
    for (const auto& [side, place] : {std::pair("1", glm::vec3(0, 0, 1)),
                                      {"2", {-1, 0, 0}},
                                      {"3", {0, -1, 0}},
                                      {"4", {0, 1, 0}},
                                      {"5", {1, 0, 0}},
                                      {"6", {0, 0, -1}}}) {
      auto& face = object.AddChild(side).Add<SpriteRenderer>();
      face.Owner().localPosition = place * 42.0f;
      die.faces.push_back(&face);
    }
    return die;
  }
  // The sides that the player sees.
  static std::string Shown(const Ref<FLGDDie>& die) {
    // The names of active sides are strung together, so a result of one digit also proves that no
    // other side is left on.
    std::string shown;
    for (const auto& face : die->faces) shown += face->Owner().Active() ? face->Owner().name : "";
    return shown;
  }

  // Members are made in this order and before the constructor's body, so the table must stay above
  // the hand, which is its child.
  SceneObject& table = stage.AddChild("Table", false);
  GenericDataForwarder& answer = stage.Add<GenericDataForwarder>();
  FLGDDiceThrowController& hand = table.AddChild("Hand").Add<FLGDDiceThrowController>();
  bool isOver = false;
};

TEST_F(GoldenDiceTest, RollsUntilItIsToldHowToFall) {
  // Each round pairs a side with the one opposite, so both dice pass through all six. The hand is
  // used again, hence the reset of it and of isOver.
  for (int side = 1; side <= 6; ++side) {
    SCOPED_TRACE(side);
    isOver = false;
    hand.ResetController();
    hand.Activate();
    hand.ThrowDice({static_cast<float>(side) * 80, side % 2 ? 50.0f : -200.0f, 0});
    Frames(200);
    EXPECT_GT(glm::length(hand.die1->Get<Body>()->velocity), 10) << "nobody has said";
    answer.onDataReceived(Tell("Dice", {side, 7 - side}));
    // The limit turns a throw that never ends into a failure instead of a hang.
    for (int i = 0; i < 1500 && !isOver; ++i) Frames(1);
    ASSERT_TRUE(isOver);
    Frames(1);
    EXPECT_EQ(Shown(hand.die1), std::to_string(side));
    EXPECT_EQ(Shown(hand.die2), std::to_string(7 - side));
    const float left = hand.die1->Owner().WorldPosition().x, right = hand.die2->Owner().WorldPosition().x;
    // The places lie at -100 and 100 on a table scaled by 2, which makes 200 in the world. A sum
    // of zero shows that the dice rest on opposite sides.
    EXPECT_EQ(std::abs(left), 200);
    EXPECT_EQ(left + right, 0);
  }
}

TEST_F(GoldenDiceTest, EndsWithoutAnAnswer) {
  hand.Activate();
  hand.ThrowDice({});
  Frames(30);
  // This answer has no "Dice" entry, and the throw has no force. Which sides come up is left open;
  // the end must still be reported, or the game would wait forever.
  answer.onDataReceived({});
  for (int i = 0; i < 1500 && !isOver; ++i) Frames(1);
  EXPECT_TRUE(isOver);
}

// "FLGDOverlays" becomes the reels with a die, and whether they open the table.
class GoldenDiceOverlaysTest : public SpinningReels {
 protected:
  struct Switch : ConditionalBase {};

  GoldenDiceOverlaysTest() {
    Integration::IGameLayer::Use<Vorq::Cabinet::GameLayer>();
    controller.FLGDDataForwarder = &data;
    controller.reelContainer = &reels;
    controller.progressiveAvailableCondition = &isAvailable;
    // C is named before B in the first group, yet B is expected below: within a group the row
    // decides, not the order of names. A ranks behind both.
    controller.symbolPriorities = {{{"C", "B"}}, {{"A"}}};
    for (auto* overlay : {&controller.overlay1, &controller.overlay2}) {
      overlay->overlayAnim = &stage.AddChild("Die", false).Add<ClipPlayer>();
    }
    // The columns begin at reel 1, so the first number of an answer belongs to reel 1. A row's
    // position is its reel and row, which lets SpinTo read the cell from an overlay.
    for (int reel = 1; reel < 4; ++reel) {
      auto& rows = controller.reelColumnStops.emplace_back().reelRows;
      for (int row = 0; row < 3; ++row) {
        rows.emplace_back(&stage.AddChild("Row"))->localPosition = {reel, row, 0};
      }
    }
    isAvailable.SetPasses(true);
    Begin();
  }
  std::string SpinTo(const std::vector<int>& dice) {
    StartSpin();
    data.onDataReceived(Tell("FLGDOverlays", dice));
    reels.SetReelStops({0, 0, 0, 0});
    WaitForAll();
    std::string seen;
    for (const auto* overlay : {&controller.overlay1, &controller.overlay2}) {
      const SceneObject& object = overlay->overlayAnim->Owner();
      if (object.Active())
        seen += std::to_string(std::lround(object.localPosition.x)) + "," +
                std::to_string(std::lround(object.localPosition.y)) + " ";
    }
    return seen + (controller.OverlayData().triggered ? "throw" : "");
  }

  GenericDataForwarder& data = stage.Add<GenericDataForwarder>();
  Switch& isAvailable = stage.Add<Switch>();
  FLGDOverlayController& controller = parts.Add<FLGDOverlayController>();
};

TEST_F(GoldenDiceOverlaysTest, OpensTheTableForNeighbours) {
  EXPECT_EQ(SpinTo({1, 1, 0}), "1,1 2,1 throw") << "B and C are as good, and B lies above";
  // Two dice with a reel between them are shown but open nothing; the trigger needs neighbours.
  EXPECT_EQ(SpinTo({1, 0, 1}), "1,1 3,1 ");
  EXPECT_EQ(SpinTo({0, 1, 1}), "2,1 3,1 throw");
  EXPECT_EQ(SpinTo({0, 0, 0}), "");
  isAvailable.SetPasses(false);
  EXPECT_EQ(SpinTo({1, 1, 0}), "1,1 2,1 ") << "the bet is too low";
}

// Something else wants to be seen for a while.
TEST_F(GoldenDiceOverlaysTest, MakesRoom) {
  auto& picture = controller.overlay1.overlayAnim->Owner().Add<SpriteRenderer>();
  auto& dim = picture.Owner().Add<SpriteDimEffect>();
  // Runs one step and tells whether the picture is darker than full red afterwards. The colour
  // carries over between calls, so it has to be back at 1 before the next one.
  const auto darkens = [&](FLPOverlayLight& step) {
    step.overlay1 = &dim;
    step.progressiveAvailableCondition = &isAvailable;
    step.PerformDelayAction({});
    return picture.color.r < 1;
  };
  auto& shade = stage.Add<FLGDOverlayDim>();
  EXPECT_FALSE(darkens(shade));
  shade.DimOverlays = true;
  EXPECT_TRUE(darkens(shade));
  shade.Cleanup();
  EXPECT_EQ(picture.color.r, 1);
  auto& fires = stage.Add<DelayedDimFLPOverlays>();
  fires.dim = true;
  EXPECT_FALSE(darkens(fires)) << "only its fire goes out";
  isAvailable.SetPasses(false);
  EXPECT_FALSE(darkens(shade)) << "it is dim anyway, by other means";

  SpinTo({1, 1, 0});
  auto& fade = stage.Add<FLGDOverlayFade>();
  fade.overlayController = &controller;
  fade.useIndicatedReels = true;
  // The spin laid the first overlay on reel 1 and the second on reel 2. A range from 1 to 1
  // therefore takes in the first alone.
  fade.startingReel = fade.endingReel = 1;
  fade.fadeOutAnimation = TestClips().Get<Clip>("ReelWind");
  bool isOver = false;
  fade.PerformDelayAction({&fade, [&](IDelayElement&) { isOver = true; }});
  // The step is unfinished after 15 frames and done by 35, so whatever waits for its callback is
  // held back while the clip plays.
  Frames(15);
  EXPECT_TRUE(controller.overlay1.overlayAnim->IsPlaying("ReelWind"));
  EXPECT_FALSE(controller.overlay2.overlayAnim->IsPlaying("ReelWind")) << "that one lies elsewhere";
  EXPECT_FALSE(isOver);
  Frames(20);
  EXPECT_TRUE(isOver);
}

}  // namespace Games::Shared
