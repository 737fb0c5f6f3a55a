/*
 * Turns wheels with random throws, frame times and slams, and checks that they run smoothly and
 * stop on the wedge the server named. Two kinds are covered: a controller that plans phases of
 * speeding up, coasting, slowing down and creeping, and a wheel that runs through profiles loaded
 * from JSON. TurnLog watches the angle from frame to frame and Under reads the wedge at the end.
 * Both random sources have a fixed seed, so a failing spin comes again. The last tests let a
 * finger drag, tap and throw the wheel.
 */
#include "engine/input/Collider2D.h"
#include "engine/input/Input.h"
#include "games/bonuses/wheels/WheelPointerController.h"
#include "games/bonuses/wheels/WheelRing.h"
#include "games/bonuses/wheels/WheelSpinButton.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/core/GameTest.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

namespace {

class WheelLayer final : public Vorq::Cabinet::GameLayer {
 public:
  bool GameHasControl() const override { return true; }
};

// Watches a wheel that turns: it may not jump, and not turn back.
class TurnLog {
 public:
  explicit TurnLog(SceneObject& object) : object(object), before(object.LocalAngles().z) {}

  void Look(float seconds) {
    const float now = object.LocalAngles().z;
    // Takes the shorter way round, so from 359 to 1 is 2 and not -358. This holds while a frame
    // turns less than half a circle: 900 degrees a second at 15 frames is 60.
    float step = std::remainder(now - before, 360.0f);
    // Rounding in the angle is no movement and must not count as turning back.
    if (std::abs(step) < 0.02f) step = 0;
    const float speed = std::abs(step) / seconds;
    // Counts only after the first frame that moved, so the start from rest to the speed of the
    // throw is no jerk. The old speed is used here and replaced in the next line.
    if (fastest > 0) hardest = std::max(hardest, std::abs(speed - speedBefore));
    fastest = std::max(fastest, speedBefore = speed);
    if (step > 0) forwards = true;
    if (step < 0) backwards = true;
    before = now;
  }
  bool TurnsBothWays() const { return forwards && backwards; }

  float fastest = 0;  // in degrees a second
  float hardest = 0;  // change of that from one frame to the next

 private:
  SceneObject& object;
  float before, speedBefore = 0;
  bool forwards = false, backwards = false;
};

// The wedge under the pointer, and how far its middle is away from it.
std::pair<int, float> Under(const SceneObject& wheel, int wedges) {
  const float wedge = 360 / static_cast<float>(wedges),
              angle = wheel.LocalAngles().z + (wheel.LocalAngles().z < 0 ? 360 : 0);
  // Wedges lie against the angle: with 16 of 22.5 degrees, an angle of 337.5 gives place 1. At 0
  // the place is 16, which the remainder brings back to 0.
  const float place = (360 - angle) / wedge;
  return {static_cast<int>(std::lround(place)) % wedges, std::abs(place - std::round(place)) * wedge};
}

class WheelRotationTest : public GameTest {
 protected:
  WheelRotationTest() {
    IGameLayer::Use<WheelLayer>();
    controller.wheelCenter = &wheel;
    controller.wheelSpinInfo = &info;
    info.maxRotationSpeed = 400;
    info.acceleration = 250;
    info.wheelInfo = {4, 3};
    controller.WheelSpinComplete.Add({&caller, [this] { ++stops; }});
  }

  // Until the wheel has stopped, or a slam stops it.
  void Turn(float frame, float thrown, float slamAfter = 1000) {
    TurnLog log(wheel);
    stops = 0;
    float seconds = 0;
    // The 60 seconds end a wheel that does not stop; the default slam at 1000 lies beyond them and
    // so never comes.
    while (stops == 0 && seconds < 60) {
      if (seconds >= slamAfter) {
        controller.Slam(true);
        break;
      }
      Frames(1, frame);
      seconds += frame;
      log.Look(frame);
    }
    EXPECT_FALSE(log.TurnsBothWays());
    EXPECT_LE(log.fastest, std::max(thrown, 400.0f) + 1) << "it jumps";
    // At 1/60 of a second and a creep speed of 30 this allows 7.5 + 30 + 4 = 41.5 degrees a second
    // from one frame to the next.
    EXPECT_LE(log.hardest, 450 * frame + info.creepSpeed + 4) << "it jerks";
    // After a slam no frame has run, so the event must have come within the call, and once.
    EXPECT_EQ(stops, 1);
  }

  SceneObject& wheel = stage.AddChild("Wheel");
  WheelSpinInfo& info = stage.Add<WheelSpinInfo>();
  WheelRotationController& controller = stage.Add<WheelRotationController>();
  Object caller;
  int stops = 0;
  Random random{7};
};

}  // namespace

// Whatever the server says, however slow the device is and whenever the player has had enough.
TEST_F(WheelRotationTest, AlwaysStopsWhereTheServerSaid) {
  Frames(200, 0.0071f);  // the wheel finds out when in a frame the steps come
  // The wheel is not put back between spins, so each starts at the angle where the last one
  // stopped.
  for (int spin = 0; spin < 500; ++spin) {
    const int wedges = random.Range(2, 25), wedge = random.Range(0, wedges);
    const float frame = 1 / random.Range(15.0f, 144.0f);
    const bool clockwise = random.Range(0, 2) == 0, creeps = random.Range(0, 3) == 0;
    const float speed = random.Range(100.0f, 900.0f);
    controller.numberOfWheelSegments = wedges;
    info.maxCreepSegments = 3;
    info.creepSpeed = 30;
    controller.Spin(wedge, clockwise ? speed : -speed,
                    clockwise ? WheelRotation::Clockwise : WheelRotation::CounterClockwise, creeps);
    Turn(frame, speed, random.Range(0, 2) ? random.Range(0.0f, 9.0f) : 1000);
    const auto [under, off] = Under(wheel, wedges);
    ASSERT_EQ(under, wedge) << "spin " << spin;
    ASSERT_LT(off, 0.05f) << "spin " << spin;
  }
}

// The wheel turns already while the server thinks, for a short time or a long one.
TEST_F(WheelRotationTest, HearsOnItsWayWhereToStop) {
  for (int spin = 0; spin < 100; ++spin) {
    const int wedge = random.Range(0, 16);
    const bool clockwise = random.Range(0, 2) == 0;
    const float frame = 1 / random.Range(20.0f, 144.0f), speed = random.Range(100.0f, 900.0f);
    // Here -1 stands for a wedge not known yet; up to 12 seconds later UpdateSpin names it.
    controller.Spin(-1, clockwise ? speed : -speed,
                    clockwise ? WheelRotation::Clockwise : WheelRotation::CounterClockwise, false);
    Frames(static_cast<int>(random.Range(0.0f, 12.0f) / frame), frame);
    controller.UpdateSpin(wedge);
    Turn(frame, speed);
    // This test sets no number of wedges, so it counts on the 16 the controller starts with.
    const auto [under, off] = Under(wheel, 16);
    ASSERT_EQ(under, wedge) << "spin " << spin;
    ASSERT_LT(off, 0.05f) << "spin " << spin;
  }
}

// The plan alone, for many more.
TEST_F(WheelRotationTest, PlansTenThousandSpins) {
  // Derived to reach the planning and its four phases without running a frame.
  class Planner final : public WheelRotationController {
   public:
    // Where the last phase ends.
    double End(int wedge, float speed, Shared::WheelRotation rotation, float start) {
      wheelCenter->SetLocalAngles({0, 0, start});
      spinStartingAngle = start;
      // Settles how many segments to creep, and has to come before the plan that takes that
      // number.
      wheelSpinInfo->SetupData(rotation, true);
      SetupStateInfo(wedge, speed, rotation, wheelSpinInfo->SegmentsToCreep);
      double end = start, seconds = 0;
      for (const SpinStateInfo* each :
           {&accelerationStateInfo, &coastStateInfo, &decelerationStateInfo, &creepStateInfo}) {
        // No phase may turn against the rotation, also when the throw was faster than the wheel
        // may run.
        EXPECT_GE(each->SpinDistance * (rotation == Shared::WheelRotation::Clockwise ? 1 : -1), 0);
        end += each->SpinDistance;
        seconds += each->StateDuration;
      }
      EXPECT_GE(seconds, wheelSpinInfo->wheelInfo.minSpinTime);
      EXPECT_LT(seconds, 15);
      return end;
    }
  };
  auto& planner = stage.Add<Planner>();
  planner.wheelCenter = &wheel;
  planner.wheelSpinInfo = &info;
  info.maxCreepSegments = 4;
  info.creepSpeed = 40;
  for (int spin = 0; spin < 10000; ++spin) {
    const int wedge = random.Range(0, 16);
    const bool clockwise = random.Range(0, 2) == 0;
    const float speed = random.Range(0.0f, 1500.0f);
    const double end = planner.End(wedge, clockwise ? speed : -speed,
                                   clockwise ? WheelRotation::Clockwise : WheelRotation::CounterClockwise,
                                   random.Range(-180.0f, 360.0f));
    // Wedge 3 must end 67.5 degrees below a full turn, at 292.5 or -67.5. The sum is a double, so
    // this can be far stricter than the checks on a turning wheel.
    ASSERT_NEAR(std::remainder(end + 22.5 * wedge, 360), 0, 0.001);
  }
}

TEST_F(WheelRotationTest, TurnsOnUntilItIsSlammed) {
  controller.SpinForever(90, WheelRotation::Clockwise);
  Frames(300);
  EXPECT_EQ(controller.State(), SpinState::Infinite);
  controller.Slam(true);
  EXPECT_EQ(controller.State(), SpinState::Stopped);
  EXPECT_EQ(stops, 1);
  controller.Slam(true);
  EXPECT_EQ(stops, 1);
}

// Heavy, and in no hurry: the curve of its speed has a top and two slopes.
TEST_F(WheelRotationTest, SpeedsUpRunsAndSlowsDown) {
  controller.Spin(5, 180, WheelRotation::Clockwise, false);
  std::vector<float> speeds;
  float before = wheel.LocalAngles().z;
  while (stops == 0) {
    Frames(6);
    const float now = wheel.LocalAngles().z;
    // Six frames are a tenth of a second. Adding 720 keeps the difference positive when the angle
    // wraps.
    speeds.push_back(std::fmod(now - before + 720, 360.0f) / 0.1f);
    before = now;
  }
  const auto top = std::max_element(speeds.begin(), speeds.end());
  EXPECT_NEAR(speeds.front(), 180, 30);
  EXPECT_NEAR(*top, 400, 20);
  EXPECT_LT(speeds.back(), 20);
  const auto isSlope = [](auto from, auto to, auto order) { return std::is_sorted(from, to, order); };
  // The search goes backwards, and base() points just behind the last sample above 360. From there
  // on the speed may only fall.
  const auto lastTop = std::find_if(speeds.rbegin(), speeds.rend(), [](float speed) { return speed > 360; }).base();
  EXPECT_TRUE(isSlope(lastTop, speeds.end(), std::greater<>()));
}

namespace {

class TickStep final : public Step {
 public:
  int count = 0;

 protected:
  void Perform() override {
    ++count;
    Finish();
  }
};

// A wheel by profiles: it runs at the speed of the throw, goes on for as long as it must, and slows down.
class ProfileWheelTest : public GameTest {
 protected:
  ProfileWheelTest() {
    IGameLayer::Use<WheelLayer>();
    // The wheel runs as Run says, at the speed of the throw, until a stop is set. Slow then takes
    // 2 seconds down to 60 and Rest 2 more from 60 to 0; their speeds must meet at 60, or the
    // wheel would jerk. Twelve wedges make 30 degrees each, turned by an offset of 15.
    stage.Load(R"({ "children": [
      { "name": "Wheel", "components": [ { "Games.Shared.Wheel_Gen2": { "wedgeCount": 12, "rotationOffset": 15,
          "spinForeverProfile": "../Forever", "spinToStopProfile": "../Stop" } } ] },
      { "name": "Forever", "components": [ { "Games.Shared.SerializedWheelSpinProfile": { "spinElements": [ "Run" ] } } ],
        "children": [ { "name": "Run", "components": [ { "Games.Shared.SerializedWheelSpinElement": {
            "matchSpinButtonSpeed": true, "spinParameter": { "type": "Angle", "value": 360 } } } ] } ] },
      { "name": "Adjust", "components": [ { "Games.Shared.FinalStopAdjusmentProfile": { "matchSpinButtonSpeed": true,
            "spinParameter": { "type": "Angle", "value": 90 } } } ] },
      { "name": "Stop", "components": [ { "Games.Shared.SerializedWheelSpinProfile": { "spinElements": [ "Slow", "Rest" ] } } ],
        "children": [
          { "name": "Slow", "components": [ { "Games.Shared.SerializedWheelSpinElement": { "matchSpinButtonSpeed": true,
              "spinParameter": { "type": "Time", "value": 2 }, "accelerationParameter": { "type": "FinalSpeed", "value": 60 } } } ] },
          { "name": "Rest", "components": [ { "Games.Shared.SerializedWheelSpinElement": { "speed": 60,
              "spinParameter": { "type": "Time", "value": 2 }, "accelerationParameter": { "type": "FinalSpeed", "value": 0 } } } ] } ] } ] })");
    wheel = stage.Child("Wheel")->Get<Wheel_Gen2>();
    wheel->WheelSpinComplete.Add({&caller, [this](Wheel_Gen2&) { ++stops; }});
  }

  Ref<Wheel_Gen2> wheel;
  Object caller;
  int stops = 0;
  Random random{3};
};

}  // namespace

TEST_F(ProfileWheelTest, AlwaysStopsWhereTheServerSaid) {
  for (int spin = 0; spin < 500; ++spin) {
    const int wedge = random.Range(0, 12);
    const float frame = 1 / random.Range(15.0f, 144.0f), speed = random.Range(100.0f, 900.0f);
    wheel->stopAngleAdjustment = random.Range(0, 2) ? stage.Child("Adjust")->Get<FinalStopAdjusmentProfile>() : nullptr;
    wheel->useInvertedDirection = random.Range(0, 2) == 0;
    const bool slams = random.Range(0, 3) == 0;
    wheel->Spin(speed, random.Range(0, 2) ? WheelRotation::Clockwise : WheelRotation::CounterClockwise);
    TurnLog log(wheel->Owner());
    stops = 0;
    const float answer = random.Range(0.0f, 2.0f), slam = answer + (slams ? random.Range(0.0f, 4.0f) : 1000);
    bool isSlammed = false;
    for (float seconds = 0; stops == 0 && seconds < 60; seconds += frame) {
      if (wheel->SpinningForever()) {
        wheel->Slam();  // too early: nobody knows where
        if (seconds >= answer) wheel->SetWheelStop(wedge);
      } else if (seconds >= slam && !std::exchange(isSlammed, true)) {
        wheel->Slam();
      }
      Frames(1, frame);
      // After a slam the wheel may jump to its place, so the log looks away.
      if (!isSlammed) log.Look(frame);
    }
    EXPECT_FALSE(log.TurnsBothWays());
    EXPECT_LE(log.hardest, 450 * frame + 4) << "it jerks";
    ASSERT_EQ(stops, 1);
    // Wedge 3 ends at 15 - 3 * 30 = -75, or 285: less 15 that is 270, and 90 more make a full
    // turn.
    const float angle = std::fmod(wheel->CurrentAngle() - 15 + 360, 360.0f);
    ASSERT_NEAR(std::remainder(angle + 30 * static_cast<float>(wedge), 360.0f), 0, 0.05f);
  }
}

// In some games it stands as in a mirror.
TEST_F(ProfileWheelTest, FollowsTheHand) {
  stage.AddChild("View").Add<Camera>();
  wheel->Owner().Add<CircleCollider2D>().radius = 200;
  auto& button = stage.AddChild("Hand", false).Add<WheelSpinButton_Gen2>();
  button.wheel = wheel;
  button.Owner().SetActive(true);
  // The hand goes from above the middle to its upper left, 45 degrees. The point first touched
  // must follow it in the world both times, to 100 * sin 45 = 71 each way, though in the mirrored
  // scene the wheel's own angle has to turn the other way.
  for (const float side : {1.0f, -1.0f}) {
    stage.localScale = {side, 1, 1};
    wheel->Owner().SetLocalAngles({});
    button.SwitchOn(true);
    Input::Press(0, Screen::Size() / 2.0f + glm::vec2(0, 100));
    Frames(1, 0.02f);
    Input::Move(0, Screen::Size() / 2.0f + glm::vec2(-100, 100));
    Frames(1, 0.02f);
    const glm::vec3 touched = wheel->Owner().ToWorld({0, 100, 0});
    EXPECT_NEAR(touched.x, -71, 1) << side;
    EXPECT_NEAR(touched.y, 71, 1) << side;
    Input::Release(0, Screen::Size() / 2.0f + glm::vec2(-100, 100));
    Frames(1, 0.02f);
  }
}

TEST_F(ProfileWheelTest, IsSpunByTouchThrowAndPatience) {
  Camera& camera = stage.AddChild("View").Add<Camera>();
  wheel->Owner().Add<CircleCollider2D>().radius = 200;
  SceneObject& hand = stage.AddChild("Hand", false);
  auto& button = hand.Add<WheelSpinButton_Gen2>();
  button.wheel = wheel;
  button.touchCameras = {&camera};
  auto& ticks = hand.Add<WheelSpinAngleEventDelay>();
  ticks.spinButton = &button;
  ticks.eventAngles = {20, 40, 300};
  auto& tick = stage.AddChild("Tick").Add<TickStep>();
  ticks.delay = &tick;
  hand.SetActive(true);
  std::vector<SpinButtonPressedEventArgs> spins;
  button.ButtonPressEvent.Add({&caller, [&](const SpinButtonPressedEventArgs& spin) { spins.push_back(spin); }});
  const auto at = [](float degrees) {  // counterclockwise from the top
    const float angle = glm::radians(degrees);
    return Screen::Size() / 2.0f + 100.0f * glm::vec2(-std::sin(angle), std::cos(angle));
  };
  const auto tap = [&] {
    Input::Press(0, at(0));
    Frames(3);
    Input::Release(0, at(0));
    Frames(2);
  };
  tap();
  EXPECT_TRUE(spins.empty()) << "it is not the player's turn";
  button.SwitchOn(true);
  // Neither this move nor the taps may tick: the count of 2 after the drag below has no room for
  // more.
  wheel->Snap(40.0f);
  tap();
  wheel->Snap(0.0f);
  ASSERT_EQ(spins.size(), 1u);
  EXPECT_GE(spins[0].WheelSpeed, 180);
  EXPECT_LE(spins[0].WheelSpeed, 360);
  // A spin switches the button off, so it needs SwitchOn before it takes the next.
  tap();
  EXPECT_EQ(spins.size(), 1u);

  button.SwitchOn(true);
  Input::Press(0, at(0));
  Frames(1, 0.02f);
  // Steps of 5 degrees in 0.02 seconds make 250 a second, which is the speed expected at the
  // release. The 70 degrees in all pass the event angles 20 and 40 but not 300, hence two ticks.
  for (int i = 1; i <= 14; ++i) {
    Input::Move(0, at(static_cast<float>(i) * 5));
    Frames(1, 0.02f);
  }
  EXPECT_EQ(tick.count, 2);
  const float before = wheel->Owner().LocalAngles().z;
  EXPECT_GT(before, 50) << "it follows the hand";
  Input::Release(0, at(70));
  Frames(1, 0.02f);
  ASSERT_EQ(spins.size(), 2u);
  EXPECT_NEAR(spins[1].WheelSpeed, 250, 25);
  wheel->Spin(spins[1].WheelSpeed, spins[1].WheelRotation);
  Frames(3);
  EXPECT_GT(wheel->Owner().LocalAngles().z, before) << "it turns on as it was thrown";
  // Given a stop, the slam can end this spin before the wait begins.
  wheel->SetWheelStop(3);
  wheel->Slam();
  Frames(2);

  button.SwitchOn(true);
  // 29 seconds without a touch bring nothing; 1.5 more do, so the patience ends between 29 and
  // 30.5.
  Frames(290, 0.1f);
  EXPECT_EQ(spins.size(), 2u);
  Frames(15, 0.1f);
  EXPECT_EQ(spins.size(), 3u);
}

}  // namespace Games::Shared
