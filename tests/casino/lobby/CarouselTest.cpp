#include "LobbyTest.h"
#include "WorldTest.h"
#include "base/NetworkUtils.h"
#include "engine/drawing/Picture.h"
#include "practice/server/Message.h"

using namespace Integration;

namespace Vorq::Casino {
namespace {

// The lobby of the practice server on a screen.
class CarouselTest : public WorldTest {
 protected:
  CarouselTest() {
    Screen::Set({1334, 750});
    TestLobbyBundles::heldBack.clear();
    ICasinoAssetBundleManager::Use<TestLobbyBundles>();
    IGameLayer::Use<TestGameLayer>();
    INetworkManager::Use<TestLobbyServer>();
    ICasinoModel::Use<TestLobbyModel>();
    CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
  }

  void Open(const INetworkData& carousel = Practice::ReadTable("practice/server/data/carousel.json")) {
    Practice::Message message;
    message.Set("command", std::string_view("CarouselUpdate"));
    message.Set("data", carousel);
    ICasinoModel::Instance()->NetworkDataReceivedHandler(NetworkUtils::TransformResponseData(message.Text()));
    lobby = Make<CarouselController>();
    lobby->CarouselItemSelectEvent.Add({lobby.get(), [this](const auto& item) { selected.push_back(item->Id); }});
    lobby->SetActive(true);
    Frames(3);
  }
  HorizontalCarouselItemsList& List() const {
    for (auto* const room : World::Instance().Root().AllBelow<CarouselRoom>()) return room->ItemsList();
    throw std::logic_error("No room is shown.");
  }
  CarouselItem& Tile(const char* id) const { return *List().GetSingleItem(id); }
  static glm::vec2 PlaceOf(const Component& view) {
    return glm::vec2(Camera::Main()->WorldToScreen(view.Owner().WorldPosition()));
  }
  void Tap(const Component& view) {
    const glm::vec2 place = PlaceOf(view);
    Input::Press(0, place);
    Frames(2);
    Input::Release(0, place);
    Frames(2);
  }
  // Drags the finger in steps of one frame.
  void Drag(glm::vec2 from, glm::vec2 step, int steps) {
    Input::Press(0, from);
    Frames(1);
    for (int i = 1; i <= steps; ++i) {
      Input::Move(0, from + step * static_cast<float>(i));
      Frames(1);
    }
  }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               carousel = LoadContent("casino_carousel"), comingSoon = LoadContent("casino_games_comingsoon"),
               ivrKss = LoadContent("casino_games_ivrkss_5r"), klVnr = LoadContent("casino_games_klvnr_5r"),
               znKra = LoadContent("casino_games_znkra_5r");
  Owned<CarouselController> lobby;
  std::vector<std::string> selected;
};

}  // namespace

// To be looked at: build/lobby-1334x750.png and its sisters.
TEST_F(CarouselTest, FitsEveryScreen) {
  Open();
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2340, 1080}, {1024, 768}}) {
    Screen::Set(size);
    Frames(4);
    const std::string name = "build/lobby-" + std::to_string(size.x) + "x" + std::to_string(size.y);
    Picture::OfScreen().Save(name + ".png");
    lobby->MoveTo("GrandWheel", false);
    Frames(2);
    Picture::OfScreen().Save(name + "-end.png");
    const Rect tiles = lobby->CarouselItemBounds(), last = Tile("GrandWheel").Owner().Rect()->WorldRect();
    EXPECT_LE(last.max.x, tiles.max.x) << size.x;
    EXPECT_LE(last.max.y, tiles.max.y) << size.x;
    EXPECT_GE(last.min.y, tiles.min.y) << size.x;
    lobby->MoveTo("IvrKss_5R", false);
  }
}

TEST_F(CarouselTest, FollowsTheFingerFliesOnAndComesToRest) {
  Open();
  const float start = PlaceOf(Tile("IvrKss_5R")).x;
  const auto way = [&] { return PlaceOf(Tile("IvrKss_5R")).x - start; };
  Drag({900, 400}, {-12, 0}, 12);
  EXPECT_NEAR(way(), -144, 30);
  const float dragged = way();
  Input::Release(0, {756, 400});
  Frames(30);
  EXPECT_LT(way(), dragged - 50) << "it flies on";
  Frames(120);
  const float atRest = way();
  Frames(10);
  EXPECT_EQ(way(), atRest);

  Drag({400, 400}, {30, 0}, 30);
  EXPECT_GT(way(), 20) << "beyond its end it gives way";
  EXPECT_LT(way(), 300) << "but not much";
  Input::Release(0, {1300, 400});
  Frames(150);
  EXPECT_NEAR(way(), 0, 1);
  EXPECT_EQ(selected, std::vector<std::string>()) << "a drag is no tap";
}

TEST_F(CarouselTest, SelectsTheTileThatIsTapped) {
  Open();
  Tap(Tile("IvrKss_5R"));
  Tap(Tile("KlVnr_5R"));
  lobby->DisableInteraction();
  Tap(Tile("IvrKss_5R"));
  lobby->EnableInteraction();
  Tap(Tile("ZnKra_5R"));
  EXPECT_EQ(selected, (std::vector<std::string>{"IvrKss_5R", "KlVnr_5R", "ZnKra_5R"}));
}

TEST_F(CarouselTest, ShowsHowFarAGameHasCome) {
  TestLobbyBundles::heldBack = "casino_games_ivrkss_5r";
  Open();
  EXPECT_TRUE(dynamic_cast<CarouselItemLoading*>(&Tile("IvrKss_5R")));
  TestLobbyBundles::heldBack.clear();
  ICasinoAssetBundleManager::Instance()->BackgroundAssetBundleLoadCompleteEvent("casino_games_ivrkss_5r", true);
  Frames(1);
  const SceneObject& marks = *Tile("IvrKss_5R").Owner().Child("Marks");
  const auto shown = [&] {
    std::string names;
    for (const auto& mark : marks.Children()) names += mark->Active() ? mark->name : "";
    return names;
  };
  EXPECT_EQ(shown(), "Download");
  lobby->ShowSlotItemLoadingAnimation("IvrKss_5R");
  EXPECT_EQ(shown(), "Loading");
  Frames(20);
  Picture::OfScreen().Save("build/lobby-loading.png");
  lobby->ResetSlotItemState("IvrKss_5R");
  EXPECT_EQ(shown(), "Download");
  lobby->FinalizeSlotItemLoadingAnimation("IvrKss_5R");
  EXPECT_EQ(shown(), "");
}

TEST_F(CarouselTest, LeadsToTheRoomsThatThePlayerHasReached) {
  Open();
  std::vector<CarouselRoomType> entered;
  lobby->ChangeRoomEvent.Add({lobby.get(), [&](CarouselRoomType room) { entered.push_back(room); }});
  const auto buttons = World::Instance().Root().AllBelow<CarouselRoomButton>();
  ASSERT_EQ(buttons.size(), 3u);
  Tap(*buttons[2]);
  Frames(15);
  Picture::OfScreen().Save("build/lobby-locked-room.png");
  EXPECT_EQ(entered, std::vector<CarouselRoomType>()) << "the classic room opens at level 15";
  Tap(*buttons[1]);
  Frames(8);
  Picture::OfScreen().Save("build/lobby-turning.png");
  Tap(*buttons[0]);  // while the other room is on its way in
  Frames(90);
  EXPECT_EQ(entered, (std::vector{CarouselRoomType::HighLimit, CarouselRoomType::Lobby}));
  EXPECT_TRUE(List().GetSingleItem("LuckySevens"));

  TestLobbyModel::level = 15;
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      NetworkUtils::TransformResponseData(R"({"command": "RoomUnlocked", "data": {}})"));
  Tap(*buttons[2]);
  Frames(90);
  EXPECT_EQ(entered.back(), CarouselRoomType::Classic);
  EXPECT_FALSE(List().GetSingleItem("IvrKss_5R"));
}

}  // namespace Vorq::Casino
