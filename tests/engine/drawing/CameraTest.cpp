#include "WorldTest.h"

namespace {

class CameraTest : public WorldTest {
 protected:
  static void ExpectNear(glm::vec3 one, glm::vec3 two) {
    EXPECT_NEAR(one.x, two.x, 0.001f);
    EXPECT_NEAR(one.y, two.y, 0.001f);
    EXPECT_NEAR(one.z, two.z, 0.001f);
  }
};

}  // namespace

// A game is drawn into the right half of the screen, the casino around it in pixels.
TEST_F(CameraTest, ConvertsBetweenScreenAndWorld) {
  Screen::Set({2000, 1000});
  SceneObject& place = stage.AddChild("Game");
  place.localPosition = {30, 0, -10};
  Camera& game = place.Add<Camera>();
  game.viewport = {{0.5f, 0}, {1, 0.8f}};
  game.orthographicSize = 20;
  EXPECT_FLOAT_EQ(game.AspectRatio(), 1000 / 800.0f);
  ExpectNear(game.ScreenToWorld({1500, 400, 10}), {30, 0, 0});
  ExpectNear(game.ScreenToWorld({2000, 800, 10}), {55, 20, 0});
  ExpectNear(game.WorldToScreen({55, 20, 5}), {2000, 800, 15});

  Camera& casino = stage.AddChild("Casino").Add<Camera>();
  casino.isMain = true;
  EXPECT_EQ(Camera::Main(), &casino);
  ExpectNear(casino.ScreenToWorld(game.WorldToScreen({30, 0, 0})), {500, -100, 10});
}

TEST_F(CameraTest, TellsWhenTheScreenIsAnother) {
  class Listener : public Object {
   public:
    void Hear() { ++count; }
    int count = 0;
  } listener;
  Screen::Changed.Add(&listener, &Listener::Hear);
  Screen::Set({2400, 1080}, {{100, 0}, {2400, 1080}});
  Screen::Set({2400, 1080}, {{100, 0}, {2400, 1080}});
  EXPECT_EQ(listener.count, 1);
  EXPECT_EQ(Screen::SafeArea().min.x, 100);
  Screen::Set({1080, 2400});
  EXPECT_EQ(listener.count, 2);
  EXPECT_EQ(Screen::SafeArea(), (Rect{{0, 0}, {1080, 2400}}));
}
