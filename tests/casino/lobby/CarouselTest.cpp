#include "FromJson.h"
#include "LobbyTest.h"
#include "WorldTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/lobby/promos/RotatingPromoItemContainer.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/popups/PopupCTAComponent.h"
#include "casino/popups/PopupController.h"
#include "engine/drawing/Picture.h"
#include "platform/LowerCase.h"
#include "practice/server/Json.h"

using namespace Integration;
using Practice::Json;

namespace Vorq::Casino {
namespace {

// Cards for which the player gets more from some moment on.
class TestCards : public TestLobbyModel, public virtual ICardCollectModel {
 public:
  Ref<ICardCollectModel> CardCollectModel() const override { return const_cast<TestCards*>(this); }
  std::optional<CardCollectPromoType> ActivePromotionType() const override { return promotion; }
  void BeginPromotion() {
    promotion = CardCollectPromoType::DoublePrize;  // without an end
    ActivePromotionStateChangedEvent();
  }

 private:
  std::optional<CardCollectPromoType> promotion;
};

// Tournaments whose rules the server tells late.
class TestTournaments : public TestLobbyModel, public virtual ITournamentModel {
 public:
  Ref<ITournamentModel> TournamentModel() const override { return const_cast<TestTournaments*>(this); }
  TournamentConfiguration GetTournamentConfigurationByType(TournamentType) const override { return rules; }

  TournamentConfiguration rules;
};

// Pays 10,000 coins for the connection with the social network.
class TestReward : public TestLobbyModel {
 public:
  std::int64_t AccountMergeReward() const override { return 10'000; }
};

// The lobby of the practice server on a screen.
class CarouselTest : public WorldTest {
 protected:
  CarouselTest() {
    Screen::Set({1334, 750});
    ContentBundles::heldBack.clear();
    ICasinoAssetBundleManager::Use<ContentBundles>();
    IGameLayer::Use<TestGameLayer>();
    INetworkManager::Use<TestLobbyServer>();
    ICasinoModel::Use<TestLobbyModel>();
    CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
  }

  static Json LobbyWith(const std::string& slots) {
    return Json::Parse(
        R"({"assetId": "casino_carousel/Carousel", "rooms": [{"type": "lobby", "assetId": "casino_carousel/Room_Lobby",
            "slots": [)" +
        slots + "]}]}");
  }
  // A news of the server that says nothing more.
  static void Hear(const std::string& command) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(R"({"command": ")" + command + R"(", "data": {}})"));
  }
  static void LevelUp(int level) {
    TestLobbyModel::level = level;
    Hear("LevelUp");
  }
  std::string StateOf(const char* id) const {
    return Tile(id).CarouselItemData().As<CarouselLockableItemData>()->State;
  }

  // The rooms of the practice casino. However its lobby is ordered, the games come first that are named here.
  static Json PracticeRooms() {
    Json carousel = Json::Read("practice/server/data/play/carousel.json");
    auto& tiles = carousel["rooms"][0]["slots"].Items();
    const auto place = [](const Json& tile) {
      static constexpr std::string_view first[] = {"IvrKss_5R", "Promotions", "KlVnr_5R", "ZnKra_5R"};
      return std::ranges::find(first, tile["id"].Text()) - std::begin(first);
    };
    std::ranges::stable_sort(tiles, {}, place);
    return carousel;
  }
  static void Bring(const Json& carousel = PracticeRooms()) {
    const Json message = {{"command", "CarouselUpdate"}, {"data", carousel}};
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(message.Write()));
  }
  void Open(const Json& carousel = PracticeRooms()) {
    Bring(carousel);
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
               fonts = LoadContent("casino_shared_fonts"), prefabs = LoadContent("casino_shared_prefabs"),
               carousel = LoadContent("casino_carousel"), comingSoon = LoadContent("casino_games_comingsoon"),
               ivrKss = LoadContent("casino_games_ivrkss_5r"), klVnr = LoadContent("casino_games_klvnr_5r"),
               znKra = LoadContent("casino_games_znkra_5r"), sevens = LoadContent("casino_games_trpostrano7");
  Owned<CarouselController> lobby;
  std::vector<std::string> selected;
};

}  // namespace

// To be looked at: build/lobby-1334x750.png and its sisters.
TEST_F(CarouselTest, FitsEveryScreen) {
  Open();
  const auto arrow = TestScreen::Find<CarouselControls>()->Owner().Child("Right")->Child("Right");
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2340, 1080}, {1024, 768}, {2960, 1440}, {2400, 700}}) {
    Screen::Set(size);
    Frames(4);
    Picture::OfScreen().Save("build/lobby-" + std::to_string(size.x) + "x" + std::to_string(size.y) + ".png");
    const Rect room = lobby->CarouselItemBounds(), first = Tile("IvrKss_5R").Owner().Rect()->WorldRect();
    float right = first.max.x;  // of those that can be seen as a whole
    for (const CarouselItem* const tile : List().Owner().AllBelow<CarouselItem>()) {
      const float end = tile->Owner().Rect()->WorldRect().max.x;
      if (end < room.max.x) right = std::max(right, end);
    }
    EXPECT_LE(right, arrow->Rect()->WorldRect().min.x) << size.x << ": the arrow lies on a tile";
    EXPECT_NEAR(first.min.x - room.min.x, room.max.x - right, 0.06f * room.Size().x) << size.x << ": not in the middle";
    lobby->MoveTo("GrandWheel", false);
    Frames(2);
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

  Drag({900, 400}, {-40, 0}, 8);
  Input::Release(0, {580, 400});
  Frames(3);
  Tap(Tile("KlVnr_5R"));
  EXPECT_EQ(selected, std::vector<std::string>()) << "neither a drag is a tap, nor a touch that stops the strip";
  Tap(Tile("KlVnr_5R"));
  EXPECT_EQ(selected, std::vector<std::string>{"KlVnr_5R"});
}

TEST_F(CarouselTest, FollowsTheWheelUpToItsEnds) {
  Open();
  const float start = PlaceOf(Tile("IvrKss_5R")).x, width = Tile("IvrKss_5R").ItemWidth();
  const auto turn = [&](float notches) {
    Input::TurnWheel(notches);
    Frames(90);
    return PlaceOf(Tile("IvrKss_5R")).x - start;
  };
  EXPECT_LT(turn(-1), -width * 0.9f);
  EXPECT_NEAR(turn(3), 0, 1);
  turn(-3);
  EXPECT_EQ(List().GetCurrentPage(), 1) << "three tiles are a page";
  turn(3);
  lobby->DisableInteraction();
  EXPECT_NEAR(turn(-1), 0, 1);
}

TEST_F(CarouselTest, TurnsPagesWithArrowsAndDots) {
  Open();
  const SceneObject& controls = TestScreen::Find<CarouselControls>()->Owner();
  const auto left = controls.Child("Left")->Child("Left")->Get<Foundation::AnalyticButton>();
  const auto right = controls.Child("Right")->Child("Right")->Get<Foundation::AnalyticButton>();
  const auto dots = controls.Child("Pages")->AllBelow<Foundation::AnalyticButton>();
  ASSERT_GT(dots.size(), 1u);
  EXPECT_FALSE(left->Running()) << "nothing is left of the beginning";
  for (size_t page = 1; page < dots.size(); ++page) {
    Tap(*right);
    Frames(90);
  }
  EXPECT_TRUE(Tile("GrandWheel").Running());
  EXPECT_FALSE(Tile("IvrKss_5R").Running()) << "what is out of sight costs nothing";
  EXPECT_FALSE(right->Running());
  EXPECT_FALSE(dots.back()->EnabledState());
  Tap(*dots[0]);
  Frames(90);
  EXPECT_TRUE(Tile("IvrKss_5R").Running());
  EXPECT_TRUE(dots.back()->EnabledState());
}

// An offer that ends brings a new lobby, and must not put another game under the finger.
TEST_F(CarouselTest, StaysWhereThePlayerIsWhenItsTilesChange) {
  Open();
  List().SetCurrentPage(1);
  Frames(90);
  const glm::vec2 place = PlaceOf(Tile("TrpOstrano7"));
  Bring();
  Frames(3);
  EXPECT_NEAR(PlaceOf(Tile("TrpOstrano7")).x, place.x, 1);
  const auto dots =
      TestScreen::Find<CarouselControls>()->Owner().Child("Pages")->AllBelow<Foundation::AnalyticButton>();
  EXPECT_FALSE(dots[1]->EnabledState()) << "the page that is shown";

  lobby->MoveTo("TrpOstrano7", false);  // as its game opens
  lobby->SetActive(false);
  Json withAnother = PracticeRooms();
  Json another = withAnother["rooms"][0]["slots"].Items().back();
  another["id"] = "PlayedLast";
  withAnother["rooms"][0]["slots"].AddFirst(another);
  Bring(withAnother);
  Frames(1);
  lobby->SetActive(true);
  Frames(3);
  EXPECT_NEAR(PlaceOf(Tile("TrpOstrano7")).x, place.x, 1) << "when he comes back from a game";
}

// The finger takes the strip as soon as it seems to stand, also when it has waited for that.
TEST_F(CarouselTest, CanBeDraggedOnceAPageHasTurned) {
  Open();
  const SceneObject& controls = TestScreen::Find<CarouselControls>()->Owner();
  for (const int wait : {5, 50}) {
    Tap(*controls.Child("Right")->Child("Right")->Get<Foundation::AnalyticButton>());
    Frames(wait);
    Input::Press(0, {700, 400});
    Frames(55 - wait);
    const float start = PlaceOf(Tile("GrandWheel")).x;
    for (int i = 1; i <= 12; ++i) {
      Input::Move(0, {700 + 12 * i, 400});
      Frames(1);
    }
    EXPECT_NEAR(PlaceOf(Tile("GrandWheel")).x - start, 144, 40) << wait;
    Input::Release(0, {844, 400});
    Frames(2);
    lobby->MoveTo("IvrKss_5R", false);
    Frames(2);
  }
}

// A slow device lets time pass in frames in which the game stands still.
TEST_F(CarouselTest, TurnsThePageToItsEndOnASlowDevice) {
  Open();
  const SceneObject& arrows = TestScreen::Find<CarouselControls>()->Owner();
  const auto turn = [&](const char* side, float timeScale) {
    Tap(*arrows.Child(side)->Child(side)->Get<Foundation::AnalyticButton>());
    Frames(3);
    Clock::SetTimeScale(timeScale);
    Frames(1);
    Clock::SetTimeScale(1);
    Frames(150);
    return PlaceOf(Tile("IvrKss_5R")).x;
  };
  const float there = turn("Right", 1), back = turn("Left", 1);
  EXPECT_NEAR(turn("Right", 0), there, 1);
  EXPECT_NEAR(turn("Left", 0), back, 1);
}

// Also when the strip is still on its way, and from where the wheel has brought it.
TEST_F(CarouselTest, EveryTapOnTheArrowIsAPage) {
  std::string slots;
  for (int i = 0; i < 14; ++i) {
    slots += std::string(i ? "," : "") + R"({"type": "ComingSoon", "id": "S)" + std::to_string(i) +
             R"(", "assetId": "casino_games_comingsoon/ComingSoon_Sevens", "data": {"state": "Locked"}})";
  }
  Open(LobbyWith(slots));
  const SceneObject& controls = TestScreen::Find<CarouselControls>()->Owner();
  const auto right = controls.Child("Right")->Child("Right")->Get<Foundation::AnalyticButton>();
  Tap(*right);
  Tap(*right);
  Frames(150);
  EXPECT_EQ(List().GetCurrentPage(), 2);
  Tap(*controls.Child("Left")->Child("Left")->Get<Foundation::AnalyticButton>());
  for (int i = 0; i < 2; ++i) {
    Frames(60);  // it seems to stand
    Input::TurnWheel(14);
    Frames(60);
    Tap(*right);
  }
  Frames(150);
  EXPECT_EQ(List().GetCurrentPage(), 1);
}

TEST_F(CarouselTest, SelectsTheTileThatIsTapped) {
  Open();
  Tap(Tile("IvrKss_5R"));
  Tap(Tile("KlVnr_5R"));
  lobby->DisableInteraction();
  Tap(Tile("IvrKss_5R"));
  lobby->EnableInteraction();
  lobby->MoveTo("ZnKra_5R", false);
  Frames(2);
  Tap(Tile("ZnKra_5R"));
  EXPECT_EQ(selected, (std::vector<std::string>{"IvrKss_5R", "KlVnr_5R", "ZnKra_5R"}));
}

TEST_F(CarouselTest, LeavesOutOnlyWhatIsDamaged) {
  Json carousel = PracticeRooms();
  carousel["rooms"][0]["slots"][0]["assetId"] = Json::Object();
  carousel["rooms"][0]["slots"].Add(7);
  carousel["rooms"][1]["type"] = Json::List();
  Open(carousel);
  EXPECT_NE(TakeLog(), "");
  EXPECT_EQ(ICasinoModel::Instance()->CarouselModel()->Rooms().size(), carousel["rooms"].Items().size() - 1);
  Tap(Tile("KlVnr_5R"));
  EXPECT_EQ(selected, std::vector<std::string>{"KlVnr_5R"});

  carousel["rooms"][0]["unlockLevel"] = "soon";
  const auto model = ICasinoModel::Instance()->CarouselModel().As<CarouselModel>();
  model->UpdateData(FromJson(Json({{"command", "CarouselUpdate"}, {"data", carousel}}).Write()));
  EXPECT_NE(TakeLog(), "");
  EXPECT_TRUE(model->CheckRoomForGameId("KlVnr_5R", CarouselRoomType::Lobby)) << "the room stays as it was";
  Bring(Json::Parse(R"({"assetId": "casino_carousel/Carousel",
                        "rooms": [{"type": "lobby", "assetId": "casino_carousel/Room_Lobby"}]})"));
  EXPECT_FALSE(model->CheckRoomForGameId("KlVnr_5R", CarouselRoomType::Lobby)) << "nothing is damaged: it is empty";
}

TEST_F(CarouselTest, SaysWhyAGameIsClosed) {
  Open(LobbyWith(R"({"type": "Slot", "id": "ZnKra_5R", "assetId": "casino_games_znkra_5r/Carousel_Game_ZnKra_5R",
                     "data": {"state": "UnderMaintenance", "message": "We are still polishing this one."}})"));
  const auto popups = Make<PopupController>();
  const auto game = Tile("ZnKra_5R").CarouselItemData().As<CarouselSlotItemData>();
  const auto reason = MakeCounted<TriggerUnderMaintenanceEvent>(game->UnderMaintenanceMessage);
  popups->CreatePopup(*reason->AssetData(), reason);
  popups->Show();
  Frames(30);
  Picture::OfScreen().Save("build/lobby-maintenance.png");
  const auto popup = TestScreen::Find<PopupCTAComponent>();
  EXPECT_EQ(popup->Owner().Child("Panel")->Child("Message")->Get<Label>()->text, "We are still polishing this one.");
  Tap(*popup->Owner().Child("Okay")->Get<Foundation::AnalyticButton>());
  Frames(30);
  EXPECT_FALSE(popups->PopupActive());
}

TEST_F(CarouselTest, ShowsHowFarAGameHasCome) {
  ContentBundles::heldBack = "casino_games_ivrkss_5r";
  Open();
  EXPECT_TRUE(dynamic_cast<CarouselItemLoading*>(&Tile("IvrKss_5R")));
  ContentBundles::heldBack.clear();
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
  EXPECT_EQ(shown(), "DownloadLoading") << "it has yet to come";
  Frames(20);
  Picture::OfScreen().Save("build/lobby-loading.png");
  lobby->ResetSlotItemState("IvrKss_5R");
  EXPECT_EQ(shown(), "Download");
  lobby->FinalizeSlotItemLoadingAnimation("IvrKss_5R");
  EXPECT_EQ(shown(), "");
}

TEST_F(CarouselTest, FramesAGameBetweenItsPictureAndItsMarks) {
  const Bundle tiles("tiles", {{"Game.prefab.json", R"({ "rect": { "sizeDelta": [300, 440] },
      "components": [ { "Vorq.Casino.SlotItem": {
        "LastPlayedBorderPrefab": "@casino_carousel/Border", "NewGameIcon": "Marks/New" } } ],
      "children": [ { "name": "Picture" }, { "name": "Marks", "children": [ { "name": "New" } ] } ] })"}});
  SceneObject& tile = tiles.Template("Game")->Copy(stage);
  tile.Get<SlotItem>()->SetDataModel(MakeCounted<CarouselSlotItemData>(FromJson(
      R"({"type": "Slot", "id": "IvrKss_5R", "assetId": "tiles/Game",
          "data": {"state": "Playable", "zeroSash": "LastPlayed"}})")));
  ASSERT_EQ(tile.Children().size(), 3u);
  EXPECT_EQ(tile.Child("Picture")->SiblingIndex(), 0);
  EXPECT_EQ(tile.Child("Marks")->SiblingIndex(), 2);
}

TEST_F(CarouselTest, LeadsToTheRoomsThatThePlayerHasReached) {
  Open();
  std::vector<CarouselRoomType> entered;
  lobby->ChangeRoomEvent.Add({lobby.get(), [&](CarouselRoomType room) { entered.push_back(room); }});
  const auto buttons = World::Instance().Root().AllBelow<CarouselRoomButton>();
  ASSERT_EQ(buttons.size(), 4u);
  Tap(*buttons[3]);
  Frames(15);
  Picture::OfScreen().Save("build/lobby-locked-room.png");
  EXPECT_EQ(entered, std::vector<CarouselRoomType>()) << "the classic room opens at level 15";
  Tap(*buttons[2]);
  Frames(8);
  Picture::OfScreen().Save("build/lobby-turning.png");
  Tap(*buttons[0]);  // while the other room is on its way in
  Frames(90);
  EXPECT_EQ(entered, (std::vector{CarouselRoomType::HighLimit, CarouselRoomType::Lobby}));
  EXPECT_TRUE(List().GetSingleItem("TrpOstrano7"));
  Tap(*buttons[0]);
  EXPECT_EQ(entered.size(), 3u) << "he may choose the room in which he is";

  LevelUp(15);
  Tap(*buttons[3]);
  Frames(90);
  EXPECT_EQ(entered.back(), CarouselRoomType::Classic);
  EXPECT_FALSE(List().GetSingleItem("IvrKss_5R"));
  ICasinoModel::Instance()->CarouselModel()->ForgetAccount();
  Frames(3);
  EXPECT_TRUE(List().GetSingleItem("IvrKss_5R")) << "whoever signs in next begins in the lobby";

  Bring(LobbyWith(""));
  Frames(3);
  EXPECT_EQ(World::Instance().Root().AllBelow<CarouselRoomButton>().size(), 1u) << "the other rooms are closed";
  EXPECT_FALSE(List().GetSingleItem("IvrKss_5R")) << "and this one is empty for now";
}

TEST_F(CarouselTest, StacksTilesOfHalfTheHeight) {
  const Bundle tiles("tiles", {{"Half.prefab.json", R"({ "rect": { "sizeDelta": [100, 100] },
                                                         "components": [ { "Vorq.Casino.CarouselItem": {} } ] })"},
                               {"Whole.prefab.json", R"({ "rect": { "sizeDelta": [200, 200] },
                                                          "components": [ { "Vorq.Casino.CarouselItem": {} } ] })"}});
  auto& list = stage.Add<HorizontalCarouselItemsList>();
  list.UpdateBounds({{-500, -200}, {500, 200}}, {{0, -200}, {440, 200}});
  const auto fill = [&](const std::vector<std::string>& views) {
    CarouselItems items;
    for (const std::string& view : views) {
      items.push_back(MakeCounted<CarouselItemData>(FromJson(
          R"({"type": "PromoNoAction", "id": "tile)" + std::to_string(items.size()) + R"(", "assetId": "tiles/)" +
          view + R"(", "iconSize": ")" + (view == "Half" ? "HalfSize" : "Default") + "\"}")));
    }
    list.SetDataModel(items);
  };
  fill({"Half", "Whole", "Half", "Half"});
  const auto placeOf = [&](const char* id) { return glm::vec2(list.GetSingleItem(id)->Owner().localPosition); };
  EXPECT_EQ(placeOf("tile0"), glm::vec2(50, 50));
  EXPECT_EQ(placeOf("tile2"), glm::vec2(50, -50)) << "it joins the one that was alone";
  EXPECT_EQ(placeOf("tile1"), glm::vec2(220, 0));
  EXPECT_EQ(placeOf("tile3"), glm::vec2(390, 50));
  fill({"Half", "Whole", "Whole", "Half"});
  EXPECT_GT(placeOf("tile3").x, placeOf("tile1").x) << "it comes forward by one tile, not to the first page";
  EXPECT_LT(placeOf("tile3").x, placeOf("tile2").x);
}

// Nobody looks for weeks whether the next one has its picture.
TEST_F(CarouselTest, HasAPosterForEveryNewGame) {
  const Bundle posters = LoadContent("casino_promo_lobby");
  const Json carousel = PracticeRooms();
  int count = 0;
  for (const Json& tile : carousel["rooms"][0]["slots"].Items()) {
    for (const Json& promotion : tile["data"]["promos"].Items()) {
      for (const Json& game : promotion["otherWeeks"].Items()) {
        const std::string& id = game["id"].Text();
        const Bundle picture = LoadContent("casino_games_" + Platform::LowerCase(id));
        EXPECT_EQ(game["assetId"].Text(), "casino_promo_lobby/New_" + id);
        EXPECT_TRUE(posters.Template("New_" + id)) << id;
        ++count;
      }
    }
  }
  EXPECT_GT(count, 0);
}

// To be looked at: build/lobby-promo-Deal.png and its sisters.
TEST_F(CarouselTest, GivesEachPromotionItsTurn) {
  const Bundle widgets = LoadContent("casino_widgets"), store = LoadContent("casino_store_shared"),
               posters = LoadContent("casino_promo_lobby");
  const auto promotion = [](const std::string& type, const std::string& id, const std::string& more) {
    return R"({"type": ")" + type + R"(", "id": ")" + id + R"(", "assetId": "casino_promo_lobby/)" + id +
           R"(", "data": {"expiryTime": 3600000, )" + more + "}}";
  };
  ICasinoModel::Use<TestCards>();
  Open(LobbyWith(
      R"({"type": "PromoPanel", "id": "Promotions", "assetId": "casino_carousel/PromoPanel", "data": {"promos": [)" +
      promotion("PromoDiscountPurchase", "Deal", R"("promoText": "For you alone!", "product": {"id": "deal",
          "storeId": "deal", "priceList": {"USD": {"currency": "USD", "amount": "$14.99", "salePrice": "$4.99"}},
          "deliverables": {"Coins": {"amount": 180000, "totalAmount": 288000}}})") +
      ", " + promotion("PromoCoinStore", "Sale", R"("promoText": "50% more coins")") + ", " +
      promotion("PromoCardCollect", "DoublePrize", R"("promoText": "Sets pay double!")") + "]}}"));
  ICasinoModel::Instance().As<TestCards>()->BeginPromotion();
  const auto shown = [] { return Ref<PromoItem>(World::Instance().Root().AllBelow<PromoItem>().front()); };
  std::string turns;
  for (const int wait : {40, 340, 340}) {
    Frames(wait);
    turns += shown()->Id() + " ";
    if (shown()->Id() == "Deal") {
      EXPECT_EQ(shown()->Owner().Child("Poster")->Child("Plate")->GetBelow<Label>()->text, "O$$4.99") << "as it is now";
    }
    Picture::OfScreen().Save("build/lobby-promo-" + shown()->Id() + ".png");
  }
  EXPECT_EQ(turns, "Deal Sale DoublePrize ");
  const auto hasBegun = [&] { return shown()->Owner().Child("Poster")->Child("Game")->Get<Image>()->color == Color(); };
  EXPECT_TRUE(hasBegun()) << "before its poster came";

  // The player buys the deal, and plays a game, which stands at the head of the room from now on.
  const auto hear = [](const std::string& command, const std::string& data) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(
        FromJson(R"({"command": ")" + command + R"(", "data": )" + data + "}"));
  };
  hear("PurchaseTimedPromo", R"({"id": "Deal"})");
  hear("CarouselZeroPositionUpdate", R"({"room": "lobby", "slot": {"data": {"entries": []}}})");
  Frames(40);
  EXPECT_EQ(shown()->Id(), "Sale") << "the deal is sold";
  Frames(340);
  EXPECT_EQ(shown()->Id(), "DoublePrize");
  EXPECT_TRUE(hasBegun()) << "and goes on";
  const glm::vec2 finger(Camera::Main()->WorldToScreen(shown()->Owner().WorldPosition()));
  Input::Press(0, finger);
  Frames(700);
  EXPECT_EQ(shown()->Id(), "DoublePrize") << "he is about to choose this one";
  Input::Release(0, finger);
  Frames(40);
  EXPECT_EQ(shown()->Id(), "Sale");
}

TEST_F(CarouselTest, ShowsSeveralGamesOnOneTile) {
  const Bundle tiles("tiles", {{"Group.prefab.json", R"({ "rect": { "sizeDelta": [600, 200] },
      "components": [ { "Vorq.Casino.SlotItemCollection": { "Containers": [ "First", "Second" ] } } ],
      "children": [ { "name": "First" }, { "name": "Second" } ] })"}});
  const auto game = [](const std::string& id, const std::string& view) {
    return R"({"type": "Slot", "id": ")" + id + R"(", "assetId": "x/)" + view +
           R"(", "data": {"state": "Locked", "unlockLevel": 7}})";
  };
  Open(LobbyWith(R"({"type": "SlotCollection", "id": "group", "assetId": "tiles/Group", "data": [)" +
                 game("IvrKss_5R", "Carousel_Game_IvrKss_5R") + ", " + game("ZnKra_5R", "Carousel_Game_ZnKra_5R") +
                 ", " + game("KlVnr_5R", "Carousel_Game_KlVnr_5R") + "]}"));
  const auto games = Tile("ZnKra_5R").Owner().AllBelow<SlotItem>();
  ASSERT_EQ(games.size(), 2u) << "there is room for two";
  Tap(*games[1]);
  EXPECT_EQ(selected, std::vector<std::string>{"ZnKra_5R"});
  LevelUp(7);
  EXPECT_EQ(games[1]->CarouselItemData().As<CarouselSlotItemData>()->State, CarouselSlotItemData::StatePlayable);
}

TEST_F(CarouselTest, ALevelOpensWhatWaitsForIt) {
  const auto game = [](const std::string& id, const std::string& bundle, const std::string& lock) {
    return R"({"type": "Slot", "id": ")" + id + R"(", "assetId": ")" + bundle + "/Carousel_Game_" + id +
           R"(", "data": {"state": "Locked", )" + lock + "}}";
  };
  ContentBundles::heldBack = "casino_games_znkra_5r";
  Open(LobbyWith(game("IvrKss_5R", "casino_games_ivrkss_5r", R"("unlockLevel": 10)") + ", " +
                 game("ZnKra_5R", "casino_games_znkra_5r", R"("unlockLevel": 10)") + ", " +
                 game("KlVnr_5R", "casino_games_klvnr_5r", R"("vipLevel": "Gold")") +
                 R"(, {"type": "ComingSoon", "id": "Soon", "assetId": "casino_games_comingsoon/ComingSoon_Wheel",
                       "data": {"state": "Locked"}})"));
  for (const char* id : {"IvrKss_5R", "Soon"}) {
    lobby->MoveTo(id, false);
    Tap(Tile(id));
    Frames(20);
    Picture::OfScreen().Save("build/lobby-tapped-" + std::string(id) + ".png");
    EXPECT_EQ(Tile(id).Owner().AllBelow<Foundation::SelfClosingReversableAnimatedComponent>().size(), 1u)
        << id << " says why it is closed";
    Frames(60);
  }
  LevelUp(10);
  ContentBundles::heldBack.clear();
  ICasinoAssetBundleManager::Instance()->BackgroundAssetBundleLoadCompleteEvent("casino_games_znkra_5r", true);
  Frames(60);
  const auto isLocked = [&](const char* id) { return !Tile(id).Owner().AllBelow<LockIcon>().empty(); };
  EXPECT_FALSE(isLocked("IvrKss_5R"));
  EXPECT_FALSE(isLocked("ZnKra_5R")) << "its pictures came late";
  EXPECT_TRUE(isLocked("KlVnr_5R")) << "no level of the player makes a VIP";
  EXPECT_TRUE(isLocked("Soon"));
}

TEST_F(CarouselTest, LeadsToTournaments) {
  const Bundle tiles("casino_tournaments", {{"Tile.prefab.json", R"({ "rect": { "sizeDelta": [300, 440] },
      "components": [ { "Engine.ColorRect": {} }, { "Vorq.Casino.TournamentSelectItem": { "InfoContainer": "Info" } } ], "children": [ { "name": "Info" } ] })"}});
  Open(LobbyWith(
      R"({"type": "TournamentSlot", "id": "Default", "assetId": "casino_elements_2/Tile",
          "data": {"state": "UnderMaintenance", "tournamentType": "Default", "message": "Soon!"}},
         {"type": "TournamentSlot", "id": "ZephRinn", "assetId": "casino_elements_2/Tile",
          "data": {"state": "Playable", "tournamentType": "ZephRinn"}})"));
  EXPECT_FALSE(Tile("Default").Owner().Child("Info")->Active()) << "it is closed";
  EXPECT_TRUE(Tile("ZephRinn").Owner().Child("Info")->Active());
  Tap(Tile("ZephRinn"));
  EXPECT_EQ(selected, std::vector<std::string>{"ZephRinn"});
  EXPECT_EQ(Tile("ZephRinn").CarouselItemData().As<CarouselTournamentSelectItemData>()->TournamentType,
            TournamentType::ZephRinn);
}

TEST_F(CarouselTest, SaysHowManyCompeteAsSoonAsItIsKnown) {
  const Bundle tiles = LoadContent("casino_tournaments"), store = LoadContent("casino_store_shared");
  ICasinoModel::Use<TestTournaments>();
  Open(LobbyWith(R"({"type": "TournamentSlot", "id": "Default", "assetId": "casino_tournaments/Tile",
                     "data": {"state": "Playable", "tournamentType": "Default"}})"));
  const auto players = [&] { return Tile("Default").Owner().Child("Info")->Child("Players")->Get<Label>()->text; };
  EXPECT_EQ(players(), "0 players");
  const auto tournaments = ICasinoModel::Instance().As<TestTournaments>();
  Hear("TournamentConfig");
  tournaments->rules.RoomSize = 50;
  tournaments->ITournamentModel::DataUpdateEvent();
  Frames(2);
  EXPECT_EQ(players(), "50 players");
}

// The server tells of the reward once, and of the tiles as often as they change.
TEST_F(CarouselTest, PromisesTheRewardForAConnectionAlsoOnNewTiles) {
  ICasinoModel::Use<TestReward>();
  Bring(LobbyWith(R"({"type": "PromoPanel", "id": "Promotions", "assetId": "a/b", "data": {"promos": [
      {"type": "PromoFacebookConnect", "id": "Connect", "assetId": "a/c"},
      {"type": "PromoFacebookConnect", "id": "Today", "assetId": "a/c", "data": {"accountMergeReward": 25000}}]}})"));
  const auto panel = ICasinoModel::Instance()->CarouselModel()->Rooms()[0].RoomItems[0].As<CarouselPromoPanelData>();
  EXPECT_EQ(panel->PromoItems[0]->AccountMergeReward, 10'000);
  EXPECT_EQ(panel->PromoItems[1]->AccountMergeReward, 25'000);
}

// A game is at the head of the room because the player played it last; then another one takes its place.
TEST_F(CarouselTest, ReplacesWhatStandsAtTheHeadOfARoom) {
  const auto game = [](const std::string& id, const std::string& more) {
    return R"({"type": "Slot", "id": ")" + id +
           R"(", "assetId": "tiles/Tile", "data": {"state": "Locked", "unlockLevel": 9)" + more + "}}";
  };
  const auto send = [](const std::string& message) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(message));
  };
  const Ref<ICarouselModel> model = ICasinoModel::Instance()->CarouselModel();
  const auto pulsing = [&] {
    std::string ids;
    for (const auto& item : model->GetRoomById("lobby").RoomItems) {
      ids += item->Id + (item.As<CarouselSlotItemData>()->PlayPulseAnimation ? "* " : " ");
    }
    return ids;
  };
  const std::string lastPlayed = R"(, "zeroSash": "LastPlayed")", isNew = R"(, "newGame": true)";
  send(
      R"({"command": "CarouselUpdate", "data": {"assetId": "a/b", "rooms": [{"type": "lobby", "assetId": "a/c", "slots": [)" +
      game("A", "") + R"(, {"type": "ZeroHole", "data": {"entries": [)" + game("B", lastPlayed) + "]}}, " +
      game("C", "") + R"(], "entries": [{"type": "ZeroHole", "data": {"entries": []}}, )" + game("N", isNew) + "]}]}}");
  EXPECT_EQ(pulsing(), "A B* C ");
  const auto replace = [&](const std::string& games) {
    send(R"({"command": "CarouselZeroPositionUpdate", "data": {"room": "lobby", "slot": {"data": {"entries": [)" +
         games + "]}}}}");
  };
  replace(game("D", isNew) + ", " + game("E", lastPlayed));
  EXPECT_EQ(pulsing(), "A D* E C ");
  EXPECT_TRUE(model->GetRoomById("lobby").RoomItems[2].As<CarouselSlotItemData>()->Downloaded);
  replace(game("E", lastPlayed));
  EXPECT_EQ(pulsing(), "A E* C ") << "whatever is new in the room's other list";
  replace("");
  EXPECT_EQ(pulsing(), "A C ");
  replace(game("F", ""));
  EXPECT_EQ(pulsing(), "A F C ");
  EXPECT_TRUE(model->CheckRoomForGameId("F", CarouselRoomType::Classic)) << "the lobby answers for a missing room";

  const auto hole = [&](const char* id) {
    return R"({"type": "ZeroHole", "data": {"entries": [)" + game(id, "") + "]}}";
  };
  const std::string holes = hole("G") + ", " + hole("H");
  send(
      R"({"command": "CarouselUpdate", "data": {"assetId": "a/b", "rooms": [{"type": "lobby", "assetId": "a/c", "slots": [)" +
      holes + R"(], "entries": [)" + holes + "]}]}}");
  replace(game("I", ""));
  EXPECT_EQ(pulsing(), "G I ") << "the last one changes";
}

// Each list has its own records of the games.
TEST_F(CarouselTest, AGameIsDownloadedForAllRoomsAndTournaments) {
  const std::string game = R"({"type": "Slot", "id": "A", "assetId": "tiles/Tile", "data": {"state": "Playable"}})";
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "CarouselUpdate", "data": {"assetId": "a/b", "rooms": [{"type": "lobby", "assetId": "a/c",
                   "slots": [)" +
               game + R"(], "entries": [)" + game + "]}]}}"));
  const Ref<ICarouselModel> model = ICasinoModel::Instance()->CarouselModel();
  const CarouselRoomData room = model->GetRoomById("lobby");
  EXPECT_FALSE(room.SubItems.at(0)->Downloaded);
  model->SetGameAsDownloaded("A");
  EXPECT_TRUE(room.RoomItems.at(0).As<CarouselSlotItemData>()->Downloaded);
  EXPECT_TRUE(room.SubItems.at(0)->Downloaded) << "tournaments ask which game it shall be";
}

// The server would never offer it again.
TEST_F(CarouselTest, DoesNotReportATutorialThatNobodyHasSeen) {
  Open();
  bool isComplete = false;
  lobby->TutorialCompleteEvent.Add({lobby.get(), [&] { isComplete = true; }});
  lobby->StartCarouselTutorial();
  EXPECT_FALSE(isComplete);
}

}  // namespace Vorq::Casino
