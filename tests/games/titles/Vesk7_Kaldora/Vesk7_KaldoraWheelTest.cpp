#include "games/core/GameTest.h"
#include "games/titles/Vesk7_Kaldora/Vesk7WheelRing.h"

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
  void Cut(const std::vector<float>& widths) {
    ring->wheelSegments.clear();
    for (const float width : widths) {
      auto& wedge = pivot.AddChild("Wedge").Add<Vesk7WheelSegment>();
      wedge.normalizedWedgeAngle = width;
      ring->wheelSegments.push_back(&wedge);
    }
    object.SetActive(true);
    ring->WheelSpinComplete.Add({&caller, [this] { ++stops; }});
    Frames(1);
  }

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
          for (int frame = 0; frame < 1200 && stops == 0; ++frame) Frames(1);
        }
        EXPECT_EQ(stops, isSlammed ? 0 : 1);
        EXPECT_NEAR(std::remainder(pivot.LocalAngles().z - angles[wedge], 360.0f), 0, 0.05f);
      }
    }
  }
}

}  // namespace Games::Vesk7_Kaldora
