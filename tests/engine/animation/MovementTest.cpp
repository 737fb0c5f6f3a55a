#include "TestContent.h"
#include "WorldTest.h"
#include "engine/drawing/Picture.h"

namespace {

// To be looked at: build/movement-*.png, moments of a panel that comes and goes, a button that pulses and a burst of
// coins.
class MovementTest : public WorldTest {
 protected:
  void Film(const std::string& name, int moments, int framesBetween) {
    for (int i = 0; i < moments; ++i) {
      Frames(framesBetween);
      Picture::OfScreen().Save("build/movement-" + name + std::to_string(i) + ".png");
    }
  }
  const Bundle settings = LoadContent("settings"), gallery = LoadContent("engine_gallery");
};

}  // namespace

TEST_F(MovementTest, BringsAPanelWithCoinsAndTakesItAway) {
  Screen::Set({667, 375});
  Scenes::Instance().Load("Movement");
  Frames(2);
  auto& animator = *World::Instance().Root().GetBelow<Animator>();
  animator.Play("Show");
  Film("show", 6, 8);
  SceneObject& coins = World::Instance().Root().GetBelow<ParticleSystem>(true)->Owner();
  coins.SetActive(true);
  Film("coins", 6, 15);
  EXPECT_TRUE(coins.Get<ParticleSystem>()->IsAlive());
  Frames(60);
  EXPECT_FALSE(coins.Get<ParticleSystem>()->IsAlive());
  animator.Play("Hide");
  Film("hide", 3, 8);
}
