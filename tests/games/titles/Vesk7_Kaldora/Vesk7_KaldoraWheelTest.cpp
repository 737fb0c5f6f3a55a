/*
 * Drives the wheel frame by frame, without a casino around it. The fixture wires ring, rotation
 * controller and spin data on an object that stays inactive until Cut has given it its wedges. One
 * test throws the wheel and compares where it comes to rest with the stop angles, the other feeds
 * server data to the forwarders and watches the summary. Both count events, in stops and sums, to
 * tell a finished spin from a wheel that was merely put in place.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/GameTest.h"
#include "games/titles/Vesk7_Kaldora/Vesk7Wheel.h"

namespace Games::Vesk7_Kaldora {

class Vesk7_KaldoraWheelTest : public Shared::GameTest {
 protected:
  Vesk7_KaldoraWheelTest() {
    controller->wheelCenter = &pivot;
    controller->wheelSpinInfo = &info;
    info.maxRotationSpeed = 400;
    info.acceleration = 250;
    info.wheelInfo = {4, 3};
    ring->pivotPoint = &pivot;
    ring->wheelRotationController = controller;
  }
  // Widths are shares of the circle and should add up to 1. Call it once in a test, after adding
  // the other components, because it wakes the object and adds a listener that counts into stops.
  void Cut(const std::vector<float>& widths) {
    ring->wheelSegments.clear();
    for (const float width : widths) {
      auto& wedge = pivot.AddChild("Wedge").Add<Vesk7WheelSegment>();
      wedge.normalizedWedgeAngle = width;
      wedge.wedgeParent = &wedge.Owner();
      ring->wheelSegments.push_back(&wedge);
    }
    object.SetActive(true);
    ring->WheelSpinComplete.Add({&caller, [this] { ++stops; }});
    Frames(1);
  }

  // Members are made in this order, and the later ones are added to object, so it has to stay
  // first.
  SceneObject& object = stage.AddChild("Wheel", false);
  SceneObject& pivot = object.AddChild("Pivot");
  Shared::WheelSpinInfo& info = object.Add<Shared::WheelSpinInfo>();
  Ref<Vesk7WheelRotationController> controller = &object.Add<Vesk7WheelRotationController>();
  Ref<Vesk7WheelRing> ring = &object.Add<Vesk7WheelRing>();
  Object caller;
  int stops = 0;
};

// However it is thrown, and whenever the player has had enough.
TEST_F(Vesk7_KaldoraWheelTest, StopsWhereTheWedgeBegins) {
  Cut({0.1f, 0.2f, 0.3f, 0.05f, 0.35f});
  // A wedge begins at 360 less the widths before it: wedge 2 has 0.1 and 0.2 before it, which
  // makes 360 - 0.3 * 360 = 252.
  const float angles[] = {360, 324, 252, 144, 126};
  for (int wedge = 0; wedge < 5; ++wedge) {
    EXPECT_NEAR(ring->GetStopAngle(wedge), angles[wedge], 0.001f);
    for (const bool clockwise : {true, false}) {
      for (const bool isSlammed : {false, true}) {
        SCOPED_TRACE(fmt::format("wedge {}, {}, {}", wedge, clockwise, isSlammed));
        stops = 0;
        ring->SegmentOffset = wedge;
        ring->SpinWheel(clockwise ? 200 : -200,
                        clockwise ? Shared::WheelRotation::Clockwise : Shared::WheelRotation::CounterClockwise, false);
        Frames(60);
        EXPECT_EQ(stops, 0);
        if (isSlammed) {
          ring->SlamWheel(false);
          ring->SlamWheel(true);  // it stands already
        } else {
          // The limit keeps a wheel that never stops from hanging the test; stops then stays 0 and
          // the next check fails.
          for (int frame = 0; frame < 1200 && stops == 0; ++frame) Frames(1);
        }
        // A slammed wheel reports no completed spin, so whoever slams it must not wait for
        // WheelSpinComplete.
        EXPECT_EQ(stops, isSlammed ? 0 : 1);
        EXPECT_NEAR(std::remainder(pivot.LocalAngles().z - angles[wedge], 360.0f), 0, 0.05f);
      }
    }
  }
}

// It stands on its wedge at once. Coins are counted for a while, free games begin without delay.
TEST_F(Vesk7_KaldoraWheelTest, SumsUpForWhoComesBack) {
  auto& wheelData = stage.Add<Shared::WheelBonusParametersForwarder>();
  auto& gamesData = stage.Add<Shared::FreeGamesParametersForwarder>();
  auto& elements = object.Add<Vesk7WheelBonusPresentationElements>();
  elements.bonusParametersForwarder = &wheelData;
  elements.FreeGames = &object.AddChild("FreeGames");
  elements.standardSummaryObjects = {&object.AddChild("Coins")};
  for (const int count : {5, 10, 15}) {
    elements.freeGamesAwarded.push_back({count, &elements.FreeGames->AddChild(std::to_string(count))});
  }
  auto& wheel = object.Add<Vesk7Wheel>();
  wheel.wheelParentObject = &object;
  wheel.wheelRing = ring;
  wheel.wheelBonusPresentationElements = &elements;
  wheel.wheelParametersForwarder = &wheelData;
  wheel.freeGamesParameters = &gamesData;
  wheel.summaryScreenDuration = 3;
  int sums = 0;
  wheel.WheelSummaryComplete.Add({&caller, [&] { ++sums; }});
  Cut({0.1f, 0.2f, 0.3f, 0.4f});
  // Cut adds children and segments in the same order, so child 2 is the wedge that the server's
  // stop 2 means.
  Label& slice = pivot.Children()[2]->Add<Label>();
  slice.text = "7\nFREE";
  ring->wheelSegments[2].As<Vesk7WheelSegment>()->number = &slice;

  wheelData.ForwardData(FromJson(R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":2,"WedgeBaseValue":1200}}})"));
  // Only the first line of the label gives way to the value, here 7 to 1200.
  EXPECT_EQ(slice.text, "1200\nFREE");
  for (const int games : {0, 10}) {
    SCOPED_TRACE(games);
    sums = 0;
    gamesData.ForwardData(
        FromJson(fmt::format(R"({{"SpinResult":{{"FreeGamesParameters":{{"FreeGamesAwarded":{}}}}}}})", games)));
    wheel.StartPowerhitSummary();
    Frames(2);
    // Two frames are enough for free games to report, while coins are still being counted.
    EXPECT_EQ(sums, games > 0 ? 1 : 0);
    EXPECT_NEAR(std::remainder(pivot.LocalAngles().z - 252, 360.0f), 0, 0.01f);
    EXPECT_EQ(elements.FreeGames->Active(), games > 0);
    EXPECT_EQ(elements.standardSummaryObjects[0]->Active(), games == 0);
    // This outlasts the summary of the coins, and shows that free games do not report a second
    // time.
    Frames(240);
    EXPECT_EQ(sums, 1);
    EXPECT_EQ(stops, 0);
  }
  std::string shown;
  // Joins the names of the active images, so a second one left on would show up as well.
  for (const auto& label : elements.freeGamesAwarded) shown += label.LabelImage->Active() ? label.LabelImage->name : "";
  EXPECT_EQ(shown, "10");
  EXPECT_EQ(slice.text, "10\nFREE") << "what the server gives";
}

}  // namespace Games::Vesk7_Kaldora
