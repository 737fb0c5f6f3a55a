#include "app/AppTest.h"
#include "casino/lobby/SlotItem.h"

// The whole lobby, to be looked at: build/road/lobby-1334x750.png and its sisters.
class LobbyOnScreensTest : public AppTest {
 protected:
  Rect PlaceOf(std::string_view name) {
    SceneObject* const object = player->Find(name);
    return object ? object->Rect()->WorldRect() : Rect();
  }
  Rect FirstGame() {
    const auto games = player->FindAll<Vorq::Casino::SlotItem>();
    return games.empty() ? Rect() : games[0]->Owner().Rect()->WorldRect();
  }
};

TEST_F(LobbyOnScreensTest, LeavesNothingCoveredOrCutOff) {
  Start();
  EnterTheLobby();
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}, {2400, 700}, {1280, 800}}) {
    const std::string name = std::to_string(size.x) + "x" + std::to_string(size.y);
    Screen::Set(size);
    player->Watch(1);
    Look("lobby-" + name);
    const float hudBottom = PlaceOf("TopHud(Clone)").min.y, footerTop = PlaceOf("Footer(Clone)").max.y;
    const Rect tile = FirstGame(), settings = PlaceOf("Settings");
    EXPECT_LT(tile.max.y, hudBottom) << name;
    EXPECT_GT(tile.min.y, footerTop) << name;
    EXPECT_GT(tile.min.x, PlaceOf("Rooms").max.x) << name;
    EXPECT_LT(settings.max.x, static_cast<float>(size.x)) << name;
    EXPECT_LE(settings.max.y, static_cast<float>(size.y)) << name;
    player->Tap("Settings");
    player->Watch(0.5f);
    Look("lobby-menu-" + name);
    player->Tap("Badge");
    player->Watch(0.5f);
    Look("lobby-level-" + name);
    EXPECT_TRUE(TextOf("Coins(Clone)").ends_with(" +200")) << name;
    player->Tap("Emblem");
    player->Watch(0.5f);
  }
}
