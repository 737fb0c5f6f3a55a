/*
 * Checks how a viewport on the canvas becomes an area of the screen, in fractions from 0 to 1, and
 * how objects with the same viewport number follow it. Painter stands in for a real follower and
 * records the area it is given. Other tests look at the choice of a framing by screen shape, at
 * cameras kept within bounds and at the size of an orthographic view. The last one puts the parts
 * together and saves pictures. The screen's size is set before the frames that work with it.
 */
#include "TestContent.h"
#include "WorldTest.h"
#include "engine/drawing/Picture.h"
#include "engine/screen/ScreenOrientation.h"
#include "foundation/viewports/AspectRatioController.h"
#include "foundation/viewports/CameraSizer.h"
#include "foundation/viewports/CameraViewportRestricter.h"
#include "foundation/viewports/VirtualViewport.h"

namespace Foundation {
namespace {

// Writes down where it was told to render.
class Painter : public VirtualObject {
 public:
  // The base class must describe its fields too, since viewportNumber and transitionTime in the
  // JSON are not among the ones added here.
  void Describe(Fields& fields) override {
    VirtualObject::Describe(fields);
    fields(NAMED(ratio, overscan));
  }
  float AspectRatio() const override { return ratio; }
  glm::vec3 Overscan() const override { return overscan; }
  float GetFixedCameraAspectRatio(const ViewportSetup&) const override { return ratio; }
  glm::vec3 GetOverscan(const ViewportSetup&) const override { return overscan; }
  Rect VirtualRect() const override { return rect; }
  void SetVirtualRect(const Rect& value) override {
    rect = value;
    ++updates;
  }
  // Switches the whole object, so a test can tell from Active whether this one is to render.
  void SetRendering(bool doRender) override { Owner().SetActive(doRender); }

  Rect rect;
  int updates = 0;
  float ratio = 0;
  glm::vec3 overscan{0};
};
const Registered<Painter> registeredPainter;

class VirtualViewportTest : public WorldTest {
 protected:
  // A viewport in the right half of a canvas of 1000 by 500.
  void LoadViewport() {
    Screen::Set({1000, 500});
    // Both halves carry the number 1. While Right is active its area counts, and when it is
    // switched off Left takes its place.
    stage.Load(R"({ "children": [ { "name": "Camera", "components": [ { "Engine.Camera": { "isMain": true } } ] },
        { "name": "Canvas", "components": [ { "Engine.Canvas": {} } ], "children": [
            { "name": "Right", "rect": { "anchorMin": [0.5, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
              "components": [ { "Foundation.VirtualViewport": { "viewportNumber": 1 } } ] },
            { "name": "Left", "rect": { "anchorMin": [0, 0], "anchorMax": [0.5, 1], "sizeDelta": [0, 0] },
              "components": [ { "Foundation.VirtualViewport": { "viewportNumber": 1 } } ] } ] } ] })");
  }
  // The given fields are placed behind a comma, so they must hold at least one field.
  Painter& AddPainter(const std::string& fields) {
    SceneObject& object = stage.AddChild("Painter");
    object.Load(R"({ "components": [ { "Foundation.(anonymous namespace).Painter": { "viewportNumber": 1, )" + fields +
                " } } ] }");
    return *object.Get<Painter>();
  }
  SceneObject& Viewport(const char* name) { return *stage.Child("Canvas")->Child(name); }
};

void ExpectRect(const Rect& rect, const Rect& expected) {
  for (int axis = 0; axis < 2; ++axis) {
    EXPECT_NEAR(rect.min[axis], expected.min[axis], 0.0001f);
    EXPECT_NEAR(rect.max[axis], expected.max[axis], 0.0001f);
  }
}

}  // namespace

TEST_F(VirtualViewportTest, GivesItsAreaToThoseWhoFollow) {
  // The area is 500 by 500 pixels. A ratio of 0 leaves it whole. Ratio 0.5 makes it 250 wide, a
  // quarter of the screen, around the middle 0.75: 0.625 to 0.875. Ratio 2 makes it 250 high, half
  // the screen. The overscan of 100 in z reaches 0.25 further left, half the area's width, but not
  // past the screen's edge at 1. The 20 in x moves the narrow area by 0.05, a fifth of its width
  // of 0.25.
  const struct {
    const char* painter;
    Rect area;
  } cases[] = {
      {R"("ratio": 0)", {{0.5f, 0}, {1, 1}}},
      {R"("ratio": 0.5)", {{0.625f, 0}, {0.875f, 1}}},
      {R"("ratio": 2)", {{0.5f, 0.25f}, {1, 0.75f}}},
      {R"("overscan": [0, 0, 100])", {{0.25f, 0}, {1, 1}}},
      {R"("ratio": 0.5, "overscan": [20, 0, 0])", {{0.675f, 0}, {0.925f, 1}}},
  };
  LoadViewport();
  std::vector<Painter*> painters;
  for (const auto& c : cases) painters.push_back(&AddPainter(c.painter));
  Frames(3);
  for (size_t i = 0; i < painters.size(); ++i) {
    SCOPED_TRACE(cases[i].painter);
    ExpectRect(painters[i]->rect, cases[i].area);
    EXPECT_EQ(painters[i]->updates, 2);  // once more when the other viewport came
  }
  Viewport("Right").SetActive(false);
  // No frame lies between, so the change of viewport must reach the followers within SetActive.
  ExpectRect(painters[0]->rect, {{0, 0}, {0.5f, 1}});
  // A moved edge is noticed with the next frame: 100 of 1000 pixels make 0.1.
  Viewport("Left").Rect()->SetOffsets({100, 0}, {0, 0});
  Frames(1);
  ExpectRect(painters[0]->rect, {{0.1f, 0}, {0.5f, 1}});
}

TEST_F(VirtualViewportTest, GlidesWhenTheAreaChanges) {
  LoadViewport();
  Painter& painter = AddPainter(R"("transitionTime": 0.5)");
  Frames(3, 0.125f);
  // Three frames are 0.375 seconds, less than the transition time, so the first area is taken
  // without a glide.
  ExpectRect(painter.rect, {{0.5f, 0}, {1, 1}});
  Viewport("Right").SetActive(false);
  Frames(1, 0.125f);
  // The left edge is on its way from 0.5 to 0 and stands halfway.
  ExpectRect(painter.rect, {{0.25f, 0}, {0.75f, 1}});
  // Switching the painter off must not leave it between two areas; it gets the final one at once.
  painter.Owner().SetActive(false);
  ExpectRect(painter.rect, {{0, 0}, {0.5f, 1}});
}

TEST_F(VirtualViewportTest, ChoosesTheFramingThatComesClosest) {
  Screen::Set({1000, 500});
  LoadViewport();
  // The ratios are listed out of order on purpose of the check: the nearest must win, not the
  // first or the next larger. The controller stays inactive until its children are loaded.
  stage.Load(R"({ "children": [ { "name": "Controller", "active": false,
      "components": [ { "Foundation.ScreenAspectRatioController": { "screenRatios": [
          { "screenAspectRatio": 2, "virtualObject": "Wide" }, { "screenAspectRatio": 1.33, "virtualObject": "Narrow" },
          { "screenAspectRatio": 1.77, "virtualObject": "Middle" } ] } } ],
      "children": [
        { "name": "Wide", "components": [ { "Foundation.(anonymous namespace).Painter": { "viewportNumber": 1 } } ] },
        { "name": "Middle", "components": [ { "Foundation.(anonymous namespace).Painter": { "viewportNumber": 1 } } ] },
        { "name": "Narrow", "components": [ { "Foundation.(anonymous namespace).Painter": { "viewportNumber": 1 } } ] } ] } ] })");
  SceneObject& controller = *stage.Child("Controller");
  controller.SetActive(true);
  const struct {
    glm::vec2 screen;
    // 1500 by 1000 is 1.5, which is 0.17 from 1.33 and 0.27 from 1.77, so Narrow. 1.6 is 0.17 from
    // 1.77 and 0.27 from 1.33, so Middle. 3 and 0.5 lie outside the list and take its ends.
    const char* framing;
  } cases[] = {{{1500, 1000}, "Narrow"}, {{1600, 1000}, "Middle"}, {{3000, 1000}, "Wide"}, {{500, 1000}, "Narrow"}};
  for (const auto& c : cases) {
    Screen::Set(c.screen);
    Frames(4);
    // Exactly one child may be active, the chosen one.
    for (const auto& child : controller.Children()) EXPECT_EQ(child->Active(), child->name == c.framing) << c.framing;
    ExpectRect(controller.Child(c.framing)->Get<Painter>()->rect, {{0.5f, 0}, {1, 1}});
  }
  controller.SetActive(false);
  // Narrow was chosen last, and it has to go off together with the controller.
  EXPECT_FALSE(controller.Child("Narrow")->Active());
}

TEST_F(VirtualViewportTest, KeepsCamerasOffTheEdgesOfOddScreens) {
  stage.Load(R"({ "components": [ { "Engine.Camera": {} }, { "Foundation.CameraViewportRestricter": {} } ] })");
  const struct {
    glm::vec2 screen;
    // An empty safe area means the whole screen. In the first case the view runs from pixel 140 to
    // 2360, 2220 wide around 1250, the middle of the safe area. The square screen keeps 750 of its
    // 1000 rows, a shape of 4 to 3. The last two shapes lie within the bounds and stay whole.
    Rect safeArea, viewport;
  } cases[] = {
      {{2400, 1080}, {{100, 0}, {2400, 1080}}, {{0.058333f, 0}, {0.983333f, 1}}},
      {{1000, 1000}, {}, {{0, 0.125f}, {1, 0.875f}}},
      {{2048, 1536}, {}, {{0, 0}, {1, 1}}},
      {{1920, 1080}, {}, {{0, 0}, {1, 1}}},
  };
  for (const auto& c : cases) {
    Screen::Set(c.screen, c.safeArea);
    Frames(1);
    ExpectRect(stage.Get<Camera>()->viewport, c.viewport);
  }

  // A form that stands keeps its shape in a window that the player has pulled wide, and gives the room back.
  ScreenOrientation::Turn(true);
  Screen::Set({2000, 1000});
  Frames(1);
  // Upright, the view is 750 of the 2000 pixels wide at a height of 1000, which is 3 to 4: 625 /
  // 2000 = 0.3125.
  ExpectRect(stage.Get<Camera>()->viewport, {{0.3125f, 0}, {0.6875f, 1}});
  ScreenOrientation::Turn(false);
  Frames(1);
  ExpectRect(stage.Get<Camera>()->viewport, {{0, 0}, {1, 1}});
}

TEST_F(VirtualViewportTest, SizesTheViewSoThatTheStageFitsTheViewport) {
  Screen::Set({2000, 1000});
  stage.Load(R"({ "children": [ { "name": "Game", "rect": { "sizeDelta": [1600, 900] },
      "components": [ { "Foundation.CameraSizer_Orthographic": { "cameraToSize": "Camera", "viewportNumber": 1 } } ],
      "children": [ { "name": "Camera", "components": [ { "Engine.Camera": {} } ] } ] } ] })");
  SceneObject& game = *stage.Child("Game");
  const Camera& camera = *game.Child("Camera")->Get<Camera>();
  // The camera waits for its first render area before it runs.
  EXPECT_FALSE(camera.Running());
  game.Get<CameraSizer_Orthographic>()->UpdateRenderArea({{0, 0.1f}, {1, 0.9f}}, {1, 2});
  EXPECT_TRUE(camera.Running());
  // The area has 0.8 of the screen's height and must hold 900 units, so half the view is 450 / 0.8
  // = 562.5. The width has room to spare.
  EXPECT_FLOAT_EQ(camera.orthographicSize, 562.5f);
  EXPECT_NEAR(glm::length(camera.Owner().localPosition), 0, 0.001f);
}

// To be looked at: build/viewport-*.png. The reels keep to the window between the strips, on every screen.
TEST_F(VirtualViewportTest, ShowsAGameInItsWindow) {
  const Bundle settings = LoadContent("settings"), gallery = LoadContent("engine_gallery");
  // Window leaves 130 free on the left, 80 above and 150 below. Its centre therefore moves by 130
  // / 2 = 65 to the right and by (150 - 80) / 2 = 35 upwards. The main camera draws layer 0 and
  // the game's camera layer 1, so each leaves out what belongs to the other.
  stage.Load(R"({ "children": [
    { "name": "Camera", "components": [ { "Engine.Camera": { "isMain": true, "layers": [0] } } ] },
    { "name": "Canvas", "components": [ { "Engine.Canvas": {} }, { "Engine.CanvasScaler": {} } ], "children": [
        { "name": "Top", "rect": { "anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1], "sizeDelta": [0, 80] },
          "components": [ { "Engine.ColorRect": { "color": "#3A2A7A" } } ] },
        { "name": "Dash", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 0], "pivot": [0.5, 0], "sizeDelta": [0, 150] },
          "components": [ { "Engine.ColorRect": { "color": "#7A2A5A" } } ] },
        { "name": "Side", "rect": { "anchorMin": [0, 0], "anchorMax": [0, 1], "pivot": [0, 0], "sizeDelta": [130, -230] },
          "position": [0, 150], "components": [ { "Engine.ColorRect": { "color": "#2A5A7A" } } ] },
        { "name": "Window", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [-130, -230] }, "position": [65, 35],
          "components": [ { "Foundation.VirtualViewport": { "viewportNumber": 1 } } ] } ] },
    { "name": "Game", "layer": 1, "position": [5000, 0],
      "components": [ { "Engine.Camera": { "layers": [1], "orthographicSize": 300, "depth": 1 } },
                      { "Foundation.CameraRenderer": { "viewportNumber": 1 } } ],
      "children": [
        { "name": "Frame", "layer": 1, "components": [ { "Engine.LineRenderer": { "isClosed": true, "width": 12,
            "points": [[-400, -290], [-400, 290], [400, 290], [400, -290]], "startColor": "#FF3", "endColor": "#FF3" } } ] },
        { "name": "A", "layer": 1, "position": [-250, 0], "scale": 2.5, "components": [ { "Engine.SpriteRenderer": { "sprite": "coin" } } ] },
        { "name": "B", "layer": 1, "scale": 2.5, "components": [ { "Engine.SpriteRenderer": { "sprite": "gem" } } ] },
        { "name": "C", "layer": 1, "position": [250, 0], "scale": 2.5, "components": [ { "Engine.SpriteRenderer": { "sprite": "coin" } } ] } ] } ] })",
             &gallery);
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {1024, 768}, {1480, 720}}) {
    Screen::Set(size);
    Frames(4);
    Picture::OfScreen().Save("build/viewport-" + std::to_string(size.x) + ".png");
    const Rect window = Viewport("Window").Rect()->WorldRect();
    // The window's corners are in world units of the canvas. Going through the main camera and
    // dividing by the screen's size gives the fractions in which a camera's viewport is written.
    const auto onScreen = [](glm::vec2 place) {
      return glm::vec2(Camera::Main()->WorldToScreen({place, 0})) / Screen::Size();
    };
    ExpectRect(stage.Child("Game")->Get<Camera>()->viewport, {onScreen(window.min), onScreen(window.max)});
  }
}

}  // namespace Foundation
