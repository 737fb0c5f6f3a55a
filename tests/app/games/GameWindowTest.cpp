/*
 * Opens a game through the lobby and measures where its machine lies on the screen. One test
 * resizes the screen and compares the machine with the bar, the dash and the screen's edges; the
 * other follows it frame by frame once the game has loaded. Both measure through Place, so the
 * named object must already be there.
 */
#include "app/AppTest.h"

class GameWindowTest : public AppTest {
 protected:
  // In pixels.
  Rect Place(const char* name) {
    const Rect area = player->Find(name)->Rect()->WorldRect();
    // Y grows upwards here, so the bar's min.y is its lower edge.
    const auto toScreen = [](glm::vec2 point) { return glm::vec2(Camera::Main()->WorldToScreen({point, 0})); };
    return {toScreen(area.min), toScreen(area.max)};
  }
};

// To be looked at: build/road/window-*.png.
TEST_F(GameWindowTest, LiesBetweenTheBarAndTheDashOnEveryScreen) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  const struct {
    glm::ivec2 size;
    Rect safeArea;
  } screens[] = {{{1334, 750}, {}}, {{2048, 1536}, {}}, {{2960, 1440}, {}},
                 {{2400, 750}, {}}, {{750, 1334}, {}},  {{2400, 1080}, {{130, 40}, {2400, 1080}}}};
  for (const auto& [size, safeArea] : screens) {
    SCOPED_TRACE(size.x);
    Screen::Set(size, safeArea);
    player->Watch(0.5f);
    const Rect machine = Place("Machine"), bar = Place("TopHud(Clone)");
    EXPECT_NEAR(machine.Size().x / machine.Size().y, 1130 / 640.0f, 0.02f);
    // An empty safe area starts at 0; the last screen's starts at 130, so its bar may begin at 129
    // at the earliest.
    EXPECT_GE(bar.min.x, safeArea.min.x - 1);
    EXPECT_LE(machine.max.y, bar.min.y + 1);
    EXPECT_GE(machine.min.y, Place("Dash(Clone)").max.y - 1);
    EXPECT_GE(machine.min.x, -1);
    EXPECT_LE(machine.max.x, static_cast<float>(size.x) + 1);
    for (const char* beside : {"Cat", "CoinPot"}) {
      const float middle = Camera::Main()->WorldToScreen(player->Find(beside)->WorldPosition()).x;
      EXPECT_GT(middle, Place("Main").min.x) << beside;
      EXPECT_LT(middle, Place("Main").max.x) << beside;
    }
    const Picture screen = Picture::OfScreen();
    // Two pixels inwards: 1334x750 gives 1332, 748 as the far corner.
    for (const glm::ivec2 corner : {glm::ivec2(1, 1), size - 2, glm::ivec2(1, size.y - 2), glm::ivec2(size.x - 2, 1)}) {
      const auto pixel = screen.At(corner);
      EXPECT_GT(pixel.r + pixel.g + pixel.b, 0) << "black beside the game, at " << corner.x << ", " << corner.y;
    }
    Look("window-" + std::to_string(size.x) + "x" + std::to_string(size.y));
  }
}

TEST_F(GameWindowTest, MakesRoomForTheDashWithoutAJump) {
  Start();
  EnterTheLobby();
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  Rect before = Place("Machine");
  for (int frame = 0; frame < 60; ++frame) {
    player->Frame();
    const Rect now = Place("Machine");
    // Adds the ways of two opposite corners since the previous frame: 12 pixels each make 24 and
    // fail, while a slow drift passes however far it goes.
    ASSERT_LT(glm::distance(now.min, before.min) + glm::distance(now.max, before.max), 20) << "frame " << frame;
    before = now;
  }
}
