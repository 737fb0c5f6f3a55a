#include "AppTest.h"

class GameWindowTest : public AppTest {
 protected:
  // In pixels.
  Rect Place(const char* name) {
    const Rect area = player->Find(name)->Rect()->WorldRect();
    const auto toScreen = [](glm::vec2 point) { return glm::vec2(Camera::Main()->WorldToScreen({point, 0})); };
    return {toScreen(area.min), toScreen(area.max)};
  }
};

// To be looked at: build/road/window-*.png.
TEST_F(GameWindowTest, LiesBetweenTheBarAndTheDashOnEveryScreen) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size);
    player->Watch(0.5f);
    const Rect machine = Place("Machine");
    EXPECT_LE(machine.max.y, Place("TopHud(Clone)").min.y + 1);
    EXPECT_GE(machine.min.y, Place("Dash(Clone)").max.y - 1);
    EXPECT_GE(machine.min.x, -1);
    EXPECT_LE(machine.max.x, static_cast<float>(size.x) + 1);
    Look("window-" + std::to_string(size.x));
  }
}

TEST_F(GameWindowTest, MakesRoomForTheDashWithoutAJump) {
  Start();
  EnterTheLobby();
  ASSERT_TRUE(player->WaitFor("Carousel_Game_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player->Tap("Carousel_Game_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  Rect before = Place("Machine");
  for (int frame = 0; frame < 60; ++frame) {
    player->Frame();
    const Rect now = Place("Machine");
    ASSERT_LT(glm::distance(now.min, before.min) + glm::distance(now.max, before.max), 20) << "frame " << frame;
    before = now;
  }
}
