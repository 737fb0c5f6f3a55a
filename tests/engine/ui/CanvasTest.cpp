/*
 * Checks how large a canvas becomes and how it is scaled for its camera, its viewport and the
 * screen. Canvases are added in code, and after later changes a frame must run before the new size
 * can be read.
 */
#include "WorldTest.h"
#include "engine/ui/CanvasScaler.h"

namespace {

class CanvasTest : public WorldTest {
 protected:
  CanvasTest() { Screen::Set({1600, 900}); }
};

}  // namespace

TEST_F(CanvasTest, RootFillsTheViewOfItsCameraInPixels) {
  Camera& camera = stage.AddChild("Camera").Add<Camera>();
  camera.Owner().localPosition = {70, 30, -10};
  camera.viewport = {{0, 0}, {0.5f, 1}};
  Canvas& root = stage.AddChild("Root").Add<Canvas>();
  // A canvas below another one leaves size and camera to the root and keeps the rect of an
  // ordinary object.
  Canvas& inner = root.Owner().AddChild("Panel").AddChild("Inner").Add<Canvas>();
  EXPECT_EQ(root.Owner().Rect()->Size(), glm::vec2(800, 900));
  EXPECT_EQ(root.Owner().WorldPosition(), glm::vec3(70, 30, 0));
  EXPECT_EQ(inner.Owner().Rect()->Size(), glm::vec2(100));
  EXPECT_EQ(inner.Root(), &root);
  EXPECT_EQ(inner.PixelRect(), (Rect{{0, 0}, {800, 900}}));
  EXPECT_EQ(inner.ViewCamera(), &camera);

  // The game's camera sees few units, each of them many pixels.
  Camera& game = stage.AddChild("Game").Add<Camera>();
  // Half the height is 4.5 units, so 900 pixels share 9 units and each gets a scale of 0.01.
  game.orthographicSize = 4.5f;
  root.camera = &game;
  Frames(1);
  EXPECT_EQ(root.Owner().Rect()->Size(), glm::vec2(1600, 900));
  EXPECT_EQ(root.Owner().localScale, glm::vec3(0.01f));
  Screen::Set({1000, 450});
  Frames(1);
  EXPECT_EQ(root.Owner().Rect()->Size(), glm::vec2(1000, 450));
}

TEST_F(CanvasTest, ScalerKeepsOneSideAsTheReferenceSays) {
  stage.AddChild("Camera").Add<Camera>();
  Canvas& canvas = stage.AddChild("Root").Add<Canvas>();
  auto& scaler = canvas.Owner().Add<CanvasScaler>();
  scaler.referenceSize = {800, 300};
  // The screen is 2 times as wide and 3 times as high as the reference. Between the two the
  // factors are mixed by powers: at 0.5 the scale is the root of 6, about 2.449, and 1600 / 2.449
  // gives 653.2.
  const std::pair<float, glm::vec2> cases[] = {
      {0.0f, {800, 450}}, {1.0f, {533.3333f, 300}}, {0.5f, {653.1973f, 367.4235f}}};
  for (const auto& [match, size] : cases) {
    scaler.matchWidthOrHeight = match;
    Frames(1);
    EXPECT_NEAR(canvas.Owner().Rect()->Size().x, size.x, 0.01f);
    EXPECT_NEAR(canvas.Owner().Rect()->Size().y, size.y, 0.01f);
  }
}
