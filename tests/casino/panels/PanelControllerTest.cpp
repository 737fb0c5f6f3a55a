#include "WorldTest.h"
#include "casino/TestScreen.h"
#include "casino/panels/CasinoCabinetPanelController.h"

namespace Vorq::Casino {
namespace {

// A strip 1334 units wide and 100 high.
class TestStrip : public CasinoComponentController {
 public:
  explicit TestStrip(const char* panel) : panel(panel) {}
  void DisableInteraction() override {}
  void EnableInteraction() override {}

  SceneObject& View() const { return *view; }
  int timesActive = 0;

 protected:
  const char* PanelId() const override { return panel; }
  void InitializeController() override {
    ScaleToWidth();
    view = &Container->AddChild("Strip");
    view->EnsureRect().SetSize({1334, 100});
  }
  void PanelActive() override { ++timesActive; }
  Ref<SceneObject> SizedContent() const override { return view; }

 private:
  const char* panel;
  Ref<SceneObject> view;
};

class PanelControllerTest : public WorldTest {
 protected:
  PanelControllerTest() {
    Screen::Set({1334, 750});
    Integration::CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
  }
};

}  // namespace

TEST_F(PanelControllerTest, KeepsItsViewsWhileAnotherHasThePanel) {
  const auto strip = Make<TestStrip>("UI_Bottom");
  EXPECT_FALSE(strip->View().ActiveInScene());
  strip->Show();
  EXPECT_TRUE(strip->View().ActiveInScene());
  EXPECT_EQ(strip->timesActive, 1);
  strip->Hide();
  Frames(2);
  EXPECT_FALSE(strip->View().ActiveInScene());
  strip->SetActive(true);
  EXPECT_TRUE(strip->View().ActiveInScene());
  EXPECT_EQ(strip->timesActive, 2);
}

TEST_F(PanelControllerTest, HasItsOwnUnitsOnEveryScreen) {
  const auto strip = Make<TestStrip>("UI_Bottom");
  strip->Show();
  for (const glm::vec2 size : {glm::vec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size);
    Frames(3);
    const Rect seen = strip->View().Rect()->WorldRect();
    EXPECT_NEAR(seen.Size().x / seen.Size().y, 13.34f, 0.01f) << size.x;
    EXPECT_NEAR(Camera::Main()->WorldToScreen({seen.max, 0}).x, size.x, 1) << "as wide as the screen";
  }
}

TEST_F(PanelControllerTest, StaysOutOfSightWhereThereIsNoSuchPanel) {
  const auto strip = Make<TestStrip>("UI_Nowhere");
  strip->Show();
  Frames(2);
  EXPECT_FALSE(strip->View().ActiveInScene());
  EXPECT_EQ(strip->timesActive, 0);
  strip->Hide();
}

}  // namespace Vorq::Casino
