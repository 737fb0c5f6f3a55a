#include "engine/drawing/Picture.h"
#include "engine/input/Input.h"
#include "games/core/GameTest.h"
#include "games/core/flow/scenes/ReelSceneController.h"
#include "games/core/media/steps/WaitSteps.h"
#include "games/core/reels/ReelContainer.h"
#include "platform/bundles/BundleArchive.h"
#include "practice/server/ContentServer.h"
#include "practice/server/Machine.h"

namespace Games::Shared {

namespace {

// What a reel shows in and around the window: how high each symbol stands there, and which it is.
using Column = std::map<float, std::string>;

// The reels of the first game, without what else that game has, opened on its machine of the practice server.
class BaseGameTest : public GameTest {
 protected:
  // The game ends before its clips and pictures do.
  void TearDown() override {
    Scenes::Instance().Find("BaseGame")->Destroy();
    Frames(1);
  }

  ReelContainer& Open() {
    stage.Add<Camera>().isMain = true;
    EXPECT_TRUE(IGameLayer::Instance()->Load("TestGame", {}));
    Frames(3);
    Describe("info");
    return *Scenes::Instance().Find("BaseGame")->GetBelow<ReelContainer>();
  }
  // The server's description of the machine.
  void Describe(const std::string& requestId) {
    const Practice::Json lastSpin = {{"SpinResult", {{"ReelStops", std::vector<int>(5)}}}};
    const Practice::Json data = {{"machineId", "TestGame"}, {"machineInfo", machine.Info()}, {"lastSpin", lastSpin}};
    Server().Send(Practice::Json{{"command", "machine/info"}, {"requestId", requestId}, {"data", data}}.Write());
    Frames(1);
  }

  void Play() { EXPECT_TRUE(IGameLayer::Instance()->PerformPlay({}, false)); }
  void Answer(const std::vector<int>& stops) {
    Practice::Json reply = {{"command", "machine/spin"}, {"requestId", std::to_string(++replies)}};
    reply["data"]["spinResult"]["SpinResult"]["ReelStops"] = stops;
    reply["data"]["spinResult"]["Location"]["Scene"] = "BaseGame";
    Server().Send(reply.Write());
  }
  void Touch(int reel) {
    const auto place = glm::vec2(Camera::Main()->WorldToScreen(reels.reels[reel]->Owner().WorldPosition()));
    Input::Press(0, place);
    Frames(1);
    Input::Release(0, place);
    Frames(1);
  }

  SceneObject& Window() const { return *reels.Owner().Parent(); }
  Column ColumnOf(const Reel& reel) const {
    Column column;
    for (const auto& mount : reel.symbolMounts) {
      const glm::vec3 place = Window().ToLocal(mount.mountPoint->WorldPosition());
      column[place.y] = mount.symbol && mount.symbol->Owner().ActiveInScene() ? mount.symbol->symbolName : "";
    }
    return column;
  }

  static Bundle Load(const std::string& name) {
    const auto archive = Platform::BundleArchive::Load(Practice::ContentFolders("practice/content").bundles.at(name));
    auto files = archive->Contents();
    const auto hasScenes = std::erase_if(files, [](const auto& file) { return file.first.ends_with(".scene.json"); });
    if (hasScenes) files["BaseGame.scene.json"] = plainGame;
    return Bundle(name, files, archive);
  }
  static constexpr char plainGame[] = R"({ "template": "games_shared/Game", "children": [
      { "name": "BaseGame", "children": [ { "name": "Symbols", "children": [ { "name": "Symbol",
        "copies": [ "M1", "M2", "M3", "F1", "F2", "F3", "F4", "WD", "SC", "FG", "BN", "JP" ] } ] } ] } ] })";

  const Bundle settings = Load("settings"), sprites = Load("casino_shared_sprites"),
               sounds = Load("casino_shared_audio"), fonts = Load("casino_shared_fonts"), shared = Load("games_shared"),
               game = Load("game_ivrkss_5r");
  const Practice::Machine machine{"practice/server/data/machines/IvrKss_5R.json"};
  int replies = 0;
  ReelContainer& reels = Open();
};

constexpr float pitch = 150;                    // from symbol to symbol
constexpr float edge = 1.5f * pitch;            // of the window, seen from its middle
constexpr float outside = edge + 0.5f * pitch;  // from here on nothing of a symbol is seen

// Nothing jumps: what is seen now was a little higher before, or has just come in at the top.
bool FollowsFrom(const Column& before, float height, const std::string& name) {
  static constexpr float up = 12, down = 45;  // in one frame
  if (height > outside - down) return true;
  return std::any_of(before.begin(), before.end(), [&](const auto& symbol) {
    return symbol.second == name && symbol.first > height - up && symbol.first < height + down;
  });
}

}  // namespace

TEST_F(BaseGameTest, SpinsWithoutAJumpOrAGap) {
  std::vector<Column> before;
  for (const auto& reel : reels.reels) before.push_back(ColumnOf(*reel));
  for (int spin = 0; spin < 3; ++spin) {
    Play();
    for (int frame = 0; frame == 0 || !Is(reels.State(), ReelState::Stopped); ++frame) {
      ASSERT_LT(frame, 300);
      if (frame == 20 + spin * 60) Answer({6 + spin, 2, 6, 14, 17});
      Frames(1);
      for (int reel = 0; reel < reels.ReelCount(); ++reel) {
        const Column now = ColumnOf(*reels.reels[reel]);
        ASSERT_GE(now.rbegin()->first, edge - pitch / 2 - 0.1f)
            << "a gap at the top of reel " << reel << ", frame " << frame;
        ASSERT_LE(now.begin()->first, pitch / 2 - edge + 0.1f)
            << "a gap at the bottom of reel " << reel << ", frame " << frame;
        for (auto each = now.begin(); each != now.end(); ++each) {
          const auto& [height, name] = *each;
          ASSERT_NE(name, "") << "reel " << reel << ", frame " << frame;
          const float below = each == now.begin() ? height - pitch : std::prev(each)->first;
          ASSERT_NEAR(height - below, pitch, 0.1f);
          if (std::abs(height) >= outside) continue;
          ASSERT_TRUE(FollowsFrom(before[reel], height, name)) << name << " on reel " << reel << ", frame " << frame;
        }
        before[reel] = now;
      }
    }
  }
  EXPECT_EQ(reels.SymbolWindow()[0], (std::vector<std::string>{"F4", "M3", "F2"}));
  EXPECT_EQ(reels.SymbolWindow()[4], (std::vector<std::string>{"F4", "F2", "M3"}));
}

// To be looked at: build/spin.png, one spin from left to right and from top to bottom.
TEST_F(BaseGameTest, ShowsASpin) {
  static constexpr glm::ivec2 machine(85, 97), size(430, 250);
  static constexpr int columns = 6, rows = 7, step = 4;
  Screen::Set({600, 400});
  Frames(1);
  Picture sheet({size.x * columns, size.y * rows});
  Play();
  for (int i = 0; i < columns * rows; ++i) {
    if (i == 6) Answer({5, 3, 15, 1, 6});
    const Picture shown = Picture::OfScreen();
    const glm::ivec2 corner(i % columns * size.x, i / columns * size.y);
    for (int y = 0; y < size.y; ++y) {
      for (int x = 0; x < size.x; ++x) sheet.Row(corner.y + y)[corner.x + x] = shown.At(machine + glm::ivec2(x, y));
    }
    Frames(i < 4 ? 2 : step);
  }
  sheet.Save("build/spin.png");
  EXPECT_TRUE(Is(reels.State(), ReelState::Stopped));
}

// Such a spin ends where the last one did, and the next one finds everything in order.
TEST_F(BaseGameTest, EndsASpinWhoseReplyNamesNoStops) {
  Play();
  Answer({6, 2, 6, 14, 5});
  Frames(300);
  const SymbolNames window = reels.SymbolWindow();
  for (const char* stops : {"{}", R"({"ReelStops":[1,2]})", R"({"ReelStops":"here"})", R"({"ReelStops":[]})"}) {
    for (const int spun : {0, 5, 60}) {
      Play();
      Frames(spun);
      Server().Send(R"({"command":"machine/spin","requestId":")" + std::to_string(++replies) +
                    R"(","data":{"spinResult":{"SpinResult":)" + stops + "}}}");
      EXPECT_NE(TakeLog(), "");
      Frames(2);
      EXPECT_TRUE(Is(reels.State(), ReelState::Stopped)) << stops;
      EXPECT_EQ(reels.SymbolWindow(), window);
    }
  }
  Play();
  Answer({7, 2, 6, 14, 5});
  Frames(300);
  EXPECT_TRUE(Is(reels.State(), ReelState::Stopped));
  EXPECT_NE(reels.SymbolWindow(), window);
}

TEST_F(BaseGameTest, SlamsTheReelThatIsTouchedAndWithTheButtonAll) {
  const auto landed = [&](int reel) {
    return HasAny(reels.reels[reel]->State(), ReelState::Bouncing | ReelState::Stopped);
  };
  Play();
  Frames(30);
  Touch(1);  // it remembers that until it knows where to land
  EXPECT_FALSE(landed(1));
  Answer({6, 2, 6, 14, 5});
  EXPECT_TRUE(landed(1));
  Touch(3);
  EXPECT_TRUE(landed(3));
  EXPECT_FALSE(landed(0) || landed(2) || landed(4));
  Cabinet().SlamSpinEvent();
  EXPECT_TRUE(landed(0) && landed(2) && landed(4));
  Frames(30);
  EXPECT_TRUE(Is(reels.State(), ReelState::Stopped));
  EXPECT_EQ(reels.SymbolWindow()[3], (std::vector<std::string>{"F1", "M3", "F4"}));
}

// What comes before a spin may take longer than the reply, and the button says STOP.
TEST_F(BaseGameTest, LandsReelsAsTheyStartWhenTheButtonWasPressedBefore) {
  auto& before = Window().AddChild("Before").Add<DelayedTime>();
  before.delayTime = 0.5f;
  Scenes::Instance().Find("BaseGame")->GetBelow<ReelSceneController>()->preSpinFlow = &before;
  Play();
  Answer({6, 2, 6, 14, 5});
  Frames(10);
  Cabinet().SlamSpinEvent();
  Frames(10);
  EXPECT_FALSE(Is(reels.State(), ReelState::Stopped)) << "they have yet to start";
  Frames(40);
  EXPECT_TRUE(Is(reels.State(), ReelState::Stopped));
  Play();
  Answer({7, 2, 6, 14, 5});
  Frames(60);
  EXPECT_FALSE(Is(reels.State(), ReelState::Stopped)) << "the next spin isn't stopped";
}

}  // namespace Games::Shared
