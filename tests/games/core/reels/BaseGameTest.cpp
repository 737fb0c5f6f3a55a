#include <fmt/format.h>

#include "engine/drawing/Picture.h"
#include "engine/input/Input.h"
#include "games/core/GameTest.h"
#include "games/core/reels/ReelController.h"
#include "platform/bundles/BundleArchive.h"
#include "practice/server/Machine.h"
#include "practice/server/Message.h"

namespace Games::Shared {

namespace {

// The first game as its bundle brings it, opened on a machine of the practice server.
class BaseGameTest : public GameTest {
 protected:
  BaseGameTest() {
    stage.Add<Camera>().isMain = true;
    EXPECT_TRUE(IGameLayer::Instance()->Load("TestGame", {}));
    Frames(3);
    Practice::Message info;
    info.Set("command", "machine/info");
    info.Set("requestId", "info");
    info.Set("data/machineId", "TestGame");
    info.Set("data/machineInfo", machine.Info());
    info.Set("data/lastSpin/SpinResult/ReelStops", std::vector<int>{0, 0, 0, 0, 0});
    Server().Send(info.Text());
    Frames(1);
  }

  void Play() { EXPECT_TRUE(IGameLayer::Instance()->PerformPlay()); }
  void Answer(const std::vector<int>& stops) {
    Practice::Message reply;
    reply.Set("command", "machine/spin");
    reply.Set("requestId", std::to_string(++replies));
    reply.Set("data/spinResult/SpinResult/ReelStops", stops);
    Server().Send(reply.Text());
  }

  static Bundle Load(const std::string& name) {
    const auto files = Platform::BundleArchive::Load("practice/content/" + name);
    return Bundle(name, files->Contents(), files);
  }
  const Bundle settings = Load("settings"), game = Load("game_ivrkss_5r");
  const Practice::Machine machine{"practice/server/data/machines/IvrKss_5R.json", {}};
  int replies = 0;
};

}  // namespace

// To be looked at: build/spin-*.png, one after another.
TEST_F(BaseGameTest, ShowsASpin) {
  Picture::OfScreen().Save("build/spin-000.png");
  Play();
  for (int frame = 1; frame < 200; ++frame) {
    if (frame == 30) Answer({6, 2, 6, 14, 5});
    Frames(1);
    if (frame % 10 == 0) Picture::OfScreen().Save(fmt::format("build/spin-{:03}.png", frame));
  }
}

}  // namespace Games::Shared
