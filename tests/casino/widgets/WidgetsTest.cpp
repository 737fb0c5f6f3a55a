#include "WidgetsTest.h"

#include "FromJson.h"
#include "casino/events/ClientEvents.h"
#include "casino/lobby/CarouselController.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/widgets/ModelWidget.h"

using namespace Integration;

namespace Vorq::Casino {
namespace {

static const Registered<TestWidgetButton> registeredTestWidgetButton;

class TestGames : public TestGameLayer {
 public:
  bool Loading() const override { return loading; }
  static inline bool loading = false;
};

// A feature that nobody else knows.
class RainModel final : public DataUpdateModel {
 public:
  void UpdateData(const INetworkData& message) override {
    if (TextOf(message["command"]) != "Rain") return;
    ++showers;
    DispatchDataUpdateEvent();
  }
  int showers = 0;
};
static const OwnModel<RainModel> rain;
class RainButton final : public ModelWidget<CasinoWidgetButton, RainModel> {
 public:
  int shown = -1;

 protected:
  void ModelUpdateHandler() override { shown = model->showers; }
};

// The places of the screen as the cabinet has them, and nothing else of it.
class WidgetsTest : public WorldTest {
 protected:
  WidgetsTest() {
    Screen::Set({1334, 750});
    ICasinoAssetBundleManager::Use<ContentBundles>();
    IGameLayer::Use<TestGames>();
    INetworkManager::Use<TestLobbyServer>();
    ICasinoModel::Use<CasinoModel>();
    CabinetInterface::ICabinetManager::Use<TestScreen>();
    IAnimationOverlayController::Use<AnimationOverlayController>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    const auto panels = CabinetInterface::ICabinetManager::Instance()->PanelLayoutManager();
    panels.As<Cabinet::PanelLayoutManager>()->SwitchPanelLayouts(*cabinet.Template("CabinetLayout"));
    State().SetCurrentScene(ApplicationScene::Lobby);
    Frames(1);
    Widgets().ClearWidgetTooltipQueue();  // some features have news as soon as they are there
  }

  static IApplicationStateModel& State() { return *ICasinoModel::Instance()->ApplicationStateModel(); }
  static IWidgetModel& Widgets() { return *ICasinoModel::Instance()->WidgetModel(); }
  void Offer(const std::string& buttonsOfFooter, const std::string& buttonsOfSide, bool forLobby = true) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(WidgetUpdate(buttonsOfFooter, buttonsOfSide, forLobby));
    Frames(2);  // the models tell of it at the end of the first, the next one lays it out
  }
  void OpenFooter() {
    footer = Make<FooterController>();
    footer->CasinoWidgetClickEvent.Add({footer.get(), [this](WidgetType type) { clicked.push_back(type); }});
    footer->Show();
    Frames(30);
    footer->EnableInteraction();
  }
  void OpenSide() {
    side = Make<CasinoWidgetPanelController>();
    side->CasinoWidgetClickEvent.Add({side.get(), [this](WidgetType type) { clicked.push_back(type); }});
    side->Show();
    Frames(30);
    side->EnableInteraction();
  }
  void EnterGame() {
    State().SetCurrentScene(ApplicationScene::Game);
    IGameLayer::Instance()->FinishedLoading("IvrKss_5R");
    Frames(30);
  }

  // The first object of that name that can be seen.
  static SceneObject* Find(std::string_view name, SceneObject& below = World::Instance().Root()) {
    if (!below.Active()) return nullptr;
    if (below.name == name) return &below;
    for (const auto& child : below.Children()) {
      if (SceneObject* const found = Find(name, *child)) return found;
    }
    return nullptr;
  }
  static CasinoWidgetButton* Button(const std::string& name) {
    SceneObject* const object = Find(name + "(Clone)");
    return object ? object->Get<CasinoWidgetButton>() : nullptr;
  }
  static glm::vec2 PlaceOf(SceneObject& object) {
    return glm::vec2(Camera::Main()->WorldToScreen({object.Rect()->WorldRect().Center(), 0}));
  }
  void Tap(const std::string& name) {
    SceneObject* const object = Find(name);
    ASSERT_TRUE(object) << name;
    Tap(PlaceOf(*object));
  }
  void Tap(glm::vec2 place) {
    Input::Press(0, place);
    Frames(2);
    Input::Release(0, place);
    Frames(2);
  }
  static void Look(const std::string& name) { Picture::OfScreen().Save("build/widgets-" + name + ".png"); }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               carousel = LoadContent("casino_carousel"), widgets = LoadContent("casino_widgets"),
               cabinet = LoadContent("cabinet_configuration_default");
  const TestWidgets features;
  Owned<FooterController> footer;
  Owned<CasinoWidgetPanelController> side;
  std::vector<WidgetType> clicked;
};

TEST_F(WidgetsTest, AButtonFindsTheModelOfItsFeature) {
  RainButton& button = stage.AddChild("Rain").Add<RainButton>();
  button.FindModel();
  EXPECT_EQ(button.shown, 0);
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(R"({"command": "Rain", "data": {}})"));
  Frames(2);
  EXPECT_EQ(button.shown, 1);
}

TEST_F(WidgetsTest, AButtonMayComeBeforeItsPromotion) {
  const Bundle fonts = LoadContent("casino_shared_fonts"), prefabs = LoadContent("casino_shared_prefabs");
  const auto hear = [](const std::string& message) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(message));
  };
  hear(R"({"command": "CasinoWidgetPanelUpdate", "data": {"forLobby": true, "lobbyFooter": [
      {"name": "Retention", "assetId": "casino_widgets/Footer_Retention"}]}})");
  OpenFooter();
  ASSERT_TRUE(Find("Clock"));
  hear(R"({"command": "RetentionIncentiveUpdate", "data": {"consecutiveDay": 1, "nextCollectTime": 3600000}})");
  Frames(2);
  EXPECT_NE(Find("Clock")->Get<Label>()->text, "");
}

// The menu folds up at once, and takes the tooltip with it.
TEST_F(WidgetsTest, NewsGoOnAfterAGameWasLeft) {
  Offer("", "Bingo Bonus");
  OpenSide();
  EnterGame();
  Widgets().AddWidgetTooltipToQueue(WidgetType::DailyBonus, false);
  Frames(60);
  ASSERT_TRUE(Button("Side_Bonus")->TooltipShowing());
  State().SetCurrentScene(ApplicationScene::Lobby);
  IGameLayer::Instance()->FinishedUnloading("IvrKss_5R");
  Frames(200);
  EXPECT_FALSE(Widgets().TooltipShown());
}

}  // namespace

TEST_F(WidgetsTest, TheFooterFollowsWhatTheServerOffers) {
  Offer("Bingo Cards! Gifts", "");
  OpenFooter();
  const Ref<CasinoWidgetButton> bingo = Button("Footer_Bingo"), cards = Button("Footer_Cards"),
                                gifts = Button("Footer_Gifts");
  ASSERT_TRUE(bingo && cards && gifts);
  EXPECT_LT(PlaceOf(bingo->Owner()).x, PlaceOf(cards->Owner()).x);
  EXPECT_TRUE(cards->Owner().Child("Look")->Child("Maintenance")->Active());
  EXPECT_FALSE(gifts->Owner().Child("Look")->Child("Maintenance")->Active());

  Offer("Gifts Missing Bonus Bingo", "");
  EXPECT_TRUE(bingo == Button("Footer_Bingo")) << "a button stays as long as its widget";
  EXPECT_FALSE(cards);
  EXPECT_LT(PlaceOf(gifts->Owner()).x, PlaceOf(Button("Footer_Bonus")->Owner()).x);
  EXPECT_LT(PlaceOf(Button("Footer_Bonus")->Owner()).x, PlaceOf(bingo->Owner()).x);
}

TEST_F(WidgetsTest, TapsOnTheFooterAreReportedUnlessTheFeatureRests) {
  Offer("Bingo Cards Gifts!", "");
  OpenFooter();
  Tap("Footer_Bingo(Clone)");
  Tap("Footer_Gifts(Clone)");
  EXPECT_EQ(clicked, std::vector{WidgetType::Bingo});
  const auto events = ICasinoModel::Instance()->EventQueueModel();
  EXPECT_EQ(
      events->GetQueuedEventByType("TriggerUnderMaintenancePopup", true).As<TriggerUnderMaintenanceEvent>()->Message(),
      "This feature is currently unavailable.");
  Tap("Footer_Cards(Clone)");
  EXPECT_TRUE(Button("Footer_Cards")->TooltipShowing()) << "it says itself that the feature is locked";
  EXPECT_EQ(clicked.back(), WidgetType::CardCollect);

  clicked.clear();
  footer->DisableWidgetButton({WidgetType::Bingo});
  Tap("Footer_Bingo(Clone)");
  footer->EnableWidgetButton({WidgetType::Bingo});
  footer->DisableInteraction();
  footer->EnableWidgetButton({WidgetType::Bingo});
  Tap("Footer_Bingo(Clone)");
  Offer("Bingo Bonus", "");
  Tap("Footer_Bonus(Clone)");
  EXPECT_TRUE(clicked.empty());
  footer->EnableInteraction();
  Tap("Footer_Bonus(Clone)");
  EXPECT_EQ(clicked, std::vector{WidgetType::DailyBonus});
}

// The one whose button comes first in the row is the first.
TEST_F(WidgetsTest, NewsInTheFooterAppearOneByOne) {
  Offer("Bingo Bonus Gifts", "");
  OpenFooter();
  Widgets().PauseWidgetTooltipQueue(true);
  Widgets().AddWidgetTooltipToQueue(WidgetType::Gifting, false);
  Widgets().AddWidgetTooltipToQueue(WidgetType::Bingo, false);
  EXPECT_FALSE(Button("Footer_Bingo")->TooltipShowing());
  Widgets().PauseWidgetTooltipQueue(false);
  footer->CheckForAndShowQueuedTooltips();
  Frames(30);
  Look("news");
  EXPECT_TRUE(Button("Footer_Bingo")->TooltipShowing());
  EXPECT_FALSE(Button("Footer_Gifts")->TooltipShowing());
  Frames(180);
  EXPECT_FALSE(Button("Footer_Bingo")->TooltipShowing());
  EXPECT_TRUE(Button("Footer_Gifts")->TooltipShowing());
  Offer("Bingo Bonus", "");
  EXPECT_FALSE(Widgets().TooltipShown()) << "its button has gone";
}

// The dash waits for the place of the footer.
TEST_F(WidgetsTest, TheFooterMakesRoomWhileItLeaves) {
  OpenFooter();
  const auto panels = CabinetInterface::ICabinetManager::Instance()->PanelLayoutManager();
  const Ref<CabinetInterface::IPanelRemote> dash = panels->RequestControl("UI_Bottom", panels->RequestUnboundControl());
  Frames(1);
  EXPECT_FALSE(dash->IsPoweredOn());
  footer->Hide();
  EXPECT_TRUE(dash->IsPoweredOn());
  Frames(3);
  EXPECT_TRUE(Find("Footer(Clone)")) << "still on its way out";
  footer->Show();  // the game has failed
  Frames(30);
  EXPECT_FALSE(Find("Footer(Clone)"));
  dash->UnBind(CabinetInterface::UnbindBehavior::PowerOff);
  Frames(30);
  ASSERT_TRUE(Find("Footer(Clone)"));
  EXPECT_EQ(Find("Footer(Clone)")->Get<CasinoWidgetButtonMenu>()->VisualState(), Foundation::ComponentState::Shown);
  EXPECT_NEAR(Find("Strip")->Rect()->WorldRect().min.y, -375, 1) << "at the lower edge again";
}

TEST_F(WidgetsTest, TheSideMenuUnfoldsInTheLobbyAndStaysOpenInAGame) {
  Offer("", "Bingo Bonus Gifts");
  OpenSide();
  EXPECT_FALSE(Button("Side_Bingo"));
  Tap("Open");
  Frames(30);
  EXPECT_TRUE(Button("Side_Bingo"));
  EXPECT_FALSE(Find("Open"));
  Tap("Side_Gifts(Clone)");
  Frames(30);
  EXPECT_EQ(clicked, std::vector{WidgetType::Gifting});
  EXPECT_TRUE(Button("Side_Bingo"));
  Tap(glm::vec2(300, 400));
  Frames(30);
  EXPECT_FALSE(Button("Side_Bingo")) << "a tap anywhere else folds it up";
  EXPECT_TRUE(Find("Hint")) << "the first time it says where to find it";
  Look("hint");

  EnterGame();
  EXPECT_TRUE(Button("Side_Bingo"));
  EXPECT_FALSE(Find("Open"));
  EXPECT_FALSE(Find("Close"));
  Tap(glm::vec2(300, 400));
  Frames(30);
  EXPECT_TRUE(Button("Side_Bingo"));
  State().SetCurrentScene(ApplicationScene::Lobby);
  IGameLayer::Instance()->FinishedUnloading("IvrKss_5R");
  Frames(30);
  EXPECT_FALSE(Button("Side_Bingo"));
  EXPECT_TRUE(Find("Open"));
}

TEST_F(WidgetsTest, TheSideMenuCanBeDragged) {
  Offer("", "Bingo Cards Bonus Quests Gifts Jackpot");
  OpenSide();
  Tap("Open");
  Frames(30);
  const glm::vec2 start = PlaceOf(Button("Side_Bonus")->Owner());
  Input::Press(0, start);
  for (int way = 0; way <= 60; way += 20) {
    Input::Move(0, start + glm::vec2(0, way));
    Frames(1);
  }
  Input::Release(0, start + glm::vec2(0, 60));
  Frames(30);
  Look("dragged");
  ASSERT_TRUE(Button("Side_Bonus")) << "a drag is no tap that folds it up";
  EXPECT_GT(PlaceOf(Button("Side_Bonus")->Owner()).y, start.y + 20);
  EXPECT_TRUE(clicked.empty());
}

// Without anything to offer there is no handle that leads nowhere, and games have the whole width.
TEST_F(WidgetsTest, TheSideTakesNoRoomForNothing) {
  OpenSide();
  const auto width = [] { return Find("Right")->Rect()->Size().x; };
  EXPECT_EQ(width(), 0);
  EXPECT_FALSE(Find("Open"));
  Offer("", "Bingo");
  Frames(30);
  EXPECT_NEAR(width(), 188, 0.1f);
  EXPECT_TRUE(Find("Open"));
  Offer("", "");
  Frames(30);
  EXPECT_EQ(width(), 0);
  EXPECT_FALSE(Find("Open"));

  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(R"({"command": "CasinoWidgetPanelUpdate", "data": {
      "sidePanel": [{"name": "SharedProgressive", "panelAssetId": "test_widgets/JackpotPanel"}]}})"));
  Frames(2);
  side->ShowDefaultPanel();
  Frames(30);
  EXPECT_NEAR(width(), 188, 0.1f) << "else it would lie over the game";
}

TEST_F(WidgetsTest, AGameThatIsLoadingShowsThatThereIsMoreInTheMenu) {
  OpenSide();
  TestGames::loading = true;
  Offer("", "Bingo Cards Bonus Quests Gifts Jackpot", false);
  TestGames::loading = false;
  side->DisableInteraction();
  EnterGame();
  side->Show();
  side->EnableInteraction();
  Frames(2);
  EXPECT_TRUE(Find("Up")) << "the menu runs back from its end";
  Frames(60);
  EXPECT_FALSE(Find("Up"));
  EXPECT_TRUE(Find("Down"));
}

// One panel takes the place of the menu, until the player goes back or it is no longer offered.
TEST_F(WidgetsTest, APanelOpensInPlaceOfTheMenu) {
  Offer("", "/Jackpot Bonus");
  OpenSide();
  EnterGame();
  Tap("Side_Jackpot(Clone)");
  Frames(30);
  EXPECT_TRUE(Find("JackpotPanel(Clone)"));
  EXPECT_FALSE(Button("Side_Bonus"));
  Tap("Title");
  EXPECT_EQ(clicked, std::vector{WidgetType::SharedProgressive}) << "the panel leads to the popup";
  Tap("Hide");
  Frames(30);
  EXPECT_FALSE(Find("JackpotPanel(Clone)"));
  EXPECT_TRUE(Button("Side_Bonus"));
  side->ShowDefaultPanel();
  Frames(30);
  EXPECT_FALSE(Find("JackpotPanel(Clone)")) << "the player wanted the menu";

  side->ShowWidgetPanel(WidgetType::SharedProgressive, true);
  Frames(30);
  Offer("", "Bonus", false);
  Frames(30);
  EXPECT_FALSE(Find("JackpotPanel(Clone)"));
  EXPECT_TRUE(Button("Side_Bonus"));
}

// The player may tap on its button before the panel is there.
TEST_F(WidgetsTest, APanelMayComeLaterThanItsButton) {
  const Bundle late{"late", {{"Panel.prefab.json", R"({ "components": [
      { "Engine.Animator": { "controller": "application/FromRight" } },
      { "Vorq.Casino.CasinoWidgetPanel": { "ComponentAnimator": ".", "widgetType": "Pet" } } ],
    "children": [ { "name": "Body" } ] })"}}};
  ContentBundles::heldBack = "late";
  OpenSide();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(
      R"({"command": "CasinoWidgetPanelUpdate", "data": {"forLobby": true, "lobbyFooter": [], "sidePanel": [
          {"name": "Pet", "assetId": "test_widgets/Side_Pet", "panelAssetId": "late/Panel"}]}})"));
  Frames(30);
  EnterGame();
  Tap("Side_Pet(Clone)");
  EXPECT_EQ(clicked, std::vector{WidgetType::Pet}) << "the feature opens instead";
  ContentBundles::heldBack.clear();
  const auto& loaded = Integration::ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent;
  loaded("another", true);
  loaded("late", true);
  Tap("Side_Pet(Clone)");
  Frames(30);
  EXPECT_TRUE(Find("Panel(Clone)"));
  EXPECT_EQ(clicked.size(), 1u);
}

// Afterwards the player's choice comes back. In the next game he has made another one.
TEST_F(WidgetsTest, AGameThatGoesTakesItsJackpotAlong) {
  Offer("", "/Jackpot /Bingo");
  OpenSide();
  EnterGame();
  side->ShowWidgetPanel(WidgetType::Bingo, true);
  side->ShowProgressivePanel(ProgressivePanelType::Shared);
  IGameLayer::Instance()->FinishedUnloading("IvrKss_5R");
  EnterGame();
  side->ShowWidgetPanel(WidgetType::SharedProgressive, true);
  side->ShowProgressivePanel(std::nullopt);
  Frames(30);
  EXPECT_TRUE(Find("JackpotPanel(Clone)"));
}

TEST_F(WidgetsTest, TheSideLeavesWhenAGameWantsTheScreen) {
  using enum CabinetInterface::GamePanelDisplayMode;
  using enum CabinetInterface::DisplayModeChangeBehavior;
  Offer("", "Bingo Bonus");
  OpenSide();
  EnterGame();
  const auto games = CabinetInterface::ICabinetManager::Instance()->GamePanelManager();
  const auto width = [] { return std::lround(Find("Right")->Rect()->Size().x); };
  for (const auto behavior : {Instant, Animate}) {
    games->ChangeDisplayMode(HideRightHud, behavior);
    Frames(30);
    EXPECT_EQ(width(), 0);
    EXPECT_FALSE(Button("Side_Bingo"));
    games->ChangeDisplayMode(Default, behavior);
    Frames(30);
    EXPECT_EQ(width(), 188);
    EXPECT_TRUE(Button("Side_Bingo"));
    games->ChangeDisplayMode(InvisibleRightHud, behavior);
    Frames(30);
    EXPECT_EQ(width(), 188) << "the game stays where it is";
    EXPECT_FALSE(Button("Side_Bingo"));
    games->ChangeDisplayMode(Default, behavior);
    Frames(30);
    EXPECT_TRUE(Button("Side_Bingo"));
  }
}

// A collected reward is answered with "account/login/collect", which is no login.
TEST_F(WidgetsTest, OnlyALoginTakesAwayTheJackpotOfTheGame) {
  State().SetCurrentScene(ApplicationScene::Game);
  const auto send = [](const std::string& message) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(message));
  };
  send(R"({"command":"CasinoWidgetPanelUpdate","data":{"forLobby":false,"sidePanel":[
      {"name":"GameProgressive","assetId":"test_widgets/Side_Jackpot"}]}})");
  send(R"({"command":"account/login/collect","data":{}})");
  EXPECT_EQ(Widgets().WidgetPanelMenuButtons().size(), 1u);
  send(R"({"command":"account/login/guest","data":{}})");
  EXPECT_EQ(Widgets().WidgetPanelMenuButtons().size(), 0u);
}

static const char ballStream[] = R"({
    "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
    "components": [ { "Vorq.Casino.PrefabParticleStreamAnimation": { "StreamParticlePrefab": "Ball", "MoveDuration": 0.5 } } ],
    "children": [ { "name": "Ball", "active": false, "rect": { "sizeDelta": [56, 56] } } ] })";

// What a spin wins flies to the button, over an open panel, and holds back the news.
TEST_F(WidgetsTest, BallsFlyToTheirButton) {
  const Bundle streams{"casino_shared_animation", {{"BingoBall_Stream.prefab.json", ballStream}}};
  Offer("", "/Jackpot Bingo Bonus");
  OpenSide();
  EnterGame();
  side->ShowWidgetPanel(WidgetType::SharedProgressive, true);
  Frames(30);
  ASSERT_FALSE(Button("Side_Bingo"));
  State().SetSpinActive(true);
  ICasinoModel::Instance()->BingoModel()->BingoBallsAwarded(3, 0);
  side->StartQueuedBingoBallAnimation();
  Frames(5);
  EXPECT_TRUE(Button("Side_Bingo"));
  EXPECT_TRUE(Widgets().TooltipQueuePaused());
  Frames(400);
  EXPECT_FALSE(Widgets().TooltipQueuePaused());
  EXPECT_FALSE(Button("Side_Bingo")) << "the panel is seen again";
  side->StartQueuedBingoBallAnimation();
  EXPECT_FALSE(Widgets().TooltipQueuePaused()) << "once is enough";
}

// So does what the pet finds, and the time that it gets.
TEST_F(WidgetsTest, WhatThePetFindsFliesToItsButton) {
  const Bundle streams{
      "casino_pet",
      {{"PowerUp_ExtraBingoBalls_Stream.prefab.json", ballStream}, {"Pet_PowerUp_Stream.prefab.json", ballStream}}};
  Offer("", "/Jackpot Bingo Pet");
  OpenSide();
  EnterGame();
  side->ShowWidgetPanel(WidgetType::SharedProgressive, true);
  Frames(30);
  const auto expectFlight = [this](const char* button) {
    Frames(5);
    EXPECT_TRUE(Button(button));
    EXPECT_TRUE(Widgets().TooltipQueuePaused());
    Frames(400);
    EXPECT_FALSE(Widgets().TooltipQueuePaused());
    EXPECT_FALSE(Button(button)) << "the panel is seen again";
  };
  const Rect pet{{0, 0}, {100, 100}};
  side->StartPetBingoBallAnimation(3, {.StartBounds = pet});
  expectFlight("Side_Bingo");
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::PetPowerUpAddTime,
      {.ParticleCount = 1, .EndPointId = UIAnimationPoint::PetPowerUpTimeAddedPanelTarget, .StartBounds = pet});
  expectFlight("Side_Pet");
}

// Where the jackpot of a game flies to.
TEST_F(WidgetsTest, AGameFindsThePlaceOfItsJackpot) {
  Offer("", "/Jackpot Bingo");
  OpenSide();
  EnterGame();
  EXPECT_EQ(side->ShowProgressiveIconForGameLayerAnimation(ProgressivePanelType::Shared)->name, "Side_Jackpot(Clone)");
  EXPECT_TRUE(Widgets().TooltipQueuePaused());
  side->ShowProgressivePanel(ProgressivePanelType::Shared);
  Frames(30);
  EXPECT_TRUE(Button("Side_Jackpot")) << "it is still on its way";
  IGameLayer::Instance()->SidePanelAnimationFinished();
  EXPECT_FALSE(Widgets().TooltipQueuePaused());
  Frames(30);
  EXPECT_FALSE(Button("Side_Jackpot"));
  side->ShowProgressiveIconForGameLayerAnimation(ProgressivePanelType::Shared);
  IGameLayer::Instance()->FinishedUnloading("IvrKss_5R");
  EXPECT_FALSE(Widgets().TooltipQueuePaused()) << "the game has gone in the middle of it";
}

// In the lobby the menu comes out for it, and folds up again.
TEST_F(WidgetsTest, NewsBringTheSideMenuOut) {
  Offer("", "Bingo Bonus");
  OpenSide();
  Widgets().AddWidgetTooltipToQueue(WidgetType::DailyBonus, false);
  Frames(60);
  ASSERT_TRUE(Button("Side_Bonus"));
  EXPECT_TRUE(Button("Side_Bonus")->TooltipShowing());
  Look("news-side");
  Frames(200);
  EXPECT_FALSE(Button("Side_Bonus"));
  Widgets().AddWidgetTooltipToQueue(WidgetType::DailyBonus, false);
  Frames(30);
  Tap(glm::vec2(300, 400));
  Frames(30);
  EXPECT_FALSE(Button("Side_Bonus"));
  Tap("Open");
  Frames(60);
  EXPECT_TRUE(Button("Side_Bonus")) << "this time the player wants it";
  Tap(glm::vec2(300, 400));
  Frames(30);

  Offer("", "/Jackpot Bonus");
  EnterGame();
  side->ShowWidgetPanel(WidgetType::SharedProgressive, true);
  Frames(30);
  Widgets().AddWidgetTooltipToQueue(WidgetType::DailyBonus, false);
  Frames(60);
  ASSERT_TRUE(Button("Side_Bonus")) << "the menu lies over the panel";
  EXPECT_TRUE(Find("Dim"));
  Frames(200);
  EXPECT_FALSE(Button("Side_Bonus"));
  EXPECT_TRUE(Find("JackpotPanel(Clone)"));
  EXPECT_FALSE(Find("Dim"));
}

// The list has moved by itself as the player reaches for a button.
TEST_F(WidgetsTest, NewsPutNoOtherButtonUnderTheFinger) {
  Offer("", "Bingo Cards Quests Gifts Bonus Prize Pet");
  OpenSide();
  EnterGame();
  EXPECT_FALSE(Find("Up"));
  Widgets().AddWidgetTooltipToQueue(WidgetType::MysteryBonus, false);
  Frames(12);
  EXPECT_TRUE(Find("Up"));
  Tap("Side_Prize(Clone)");
  EXPECT_TRUE(clicked.empty());
  Frames(60);
  Tap("Side_Prize(Clone)");
  EXPECT_EQ(clicked, std::vector{WidgetType::MysteryBonus});
}

}  // namespace Vorq::Casino
