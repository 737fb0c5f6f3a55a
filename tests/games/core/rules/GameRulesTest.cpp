#include "engine/drawing/Picture.h"
#include "engine/input/Input.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/rules/GameRulesMenuEvent.h"
#include "games/core/rules/GameRulesPaytable.h"

namespace Games::Shared {

namespace {

// A game with three pages of rules on a canvas that is 1920 units wide.
class GameRulesTest : public PlayedGame {
 protected:
  GameRulesTest() {
    Open();
    stage.Load(R"({ "children": [ { "name": "Rules",
      "components": [ { "Games.Shared.GameRulesController": { "gameRulesCanvas": "Canvas", "gameRulesDragComponent": "Canvas" } } ],
      "children": [ { "name": "Canvas", "active": false, "rect": { "sizeDelta": [1920, 900] },
        "components": [ { "Games.Shared.GameRulesDragComponent": { "rulePagesContainers": [ "Page*" ] } } ],
        "children": [ { "name": "Page", "copies": 3, "rect": { "sizeDelta": [1590, 900] } } ] } ] } ] })");
    stage.Child("Rules")->Get<GameRulesController>()->Closed.Add({&stage, [this] { shownWhenClosed = Shown(); }});
  }

  GameRulesController& Rules() { return *stage.Child("Rules")->Get<GameRulesController>(); }
  GameRulesDragComponent& Pager() { return *Canvas().Get<GameRulesDragComponent>(); }
  SceneObject& Canvas() { return *stage.Child("Rules")->Child("Canvas"); }
  float PlaceOf(int page) { return Canvas().Children()[static_cast<size_t>(page)]->localPosition.x; }
  static PointerEvent Touch(float x) { return {.id = 0, .position = {1000 + x, 400}, .pressObject = {}}; }
  // Over so many frames. Then the pages come to rest.
  void Drag(float way, int frames) {
    Pager().OnBeginDrag(Touch(0));
    for (int i = 1; i <= frames; ++i) {
      Pager().OnDrag(Touch(way * static_cast<float>(i) / static_cast<float>(frames)));
      Frames(1);
    }
    Pager().OnEndDrag(Touch(way));
    Frames(90);
  }

  std::string shownWhenClosed;
};

class PaylineDiagramTest : public WorldTest {};

}  // namespace

TEST_F(GameRulesTest, CoverTheGameUntilTheyAreClosed) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"by code", [&] { Rules().HideGameRules(); }},
      {"by the back key", [&] { Input::Press(Key::Escape); }},
      {"untouched", [&] { Frames(1, Rules().gameRulesInterruptTimer); }},
  };
  for (const auto& [name, close] : ways) {
    SCOPED_TRACE(name);
    Cabinet().ShowGameInfoEvent();
    Frames(2);
    EXPECT_TRUE(Canvas().ActiveInScene());
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(Cabinet().panel.displayMode, GamePanelDisplayMode::AllHudHidden);
    EXPECT_FALSE(Casino().popupsAllowed);
    EXPECT_FALSE(Game().AllowGameExit());
    close();
    Frames(3);
    Input::Release(Key::Escape);
    EXPECT_FALSE(Canvas().ActiveInScene());
    EXPECT_EQ(std::exchange(shownWhenClosed, ""), "BaseGame");
    EXPECT_EQ(Cabinet().panel.displayMode, GamePanelDisplayMode::Default);
    EXPECT_TRUE(Casino().popupsAllowed);
    EXPECT_TRUE(Game().AllowGameExit());
  }
}

// Those of a scene that is hidden could never be closed again.
TEST_F(GameRulesTest, OpenOnlyWhereTheyAreSeen) {
  Rules().Owner().SetActive(false);
  Cabinet().ShowGameInfoEvent();
  Frames(1);
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_TRUE(Game().AllowGameExit());
}

TEST_F(GameRulesTest, StayOpenWhileTheyAreTouched) {
  Rules().ShowGameRules();
  Frames(1);
  Pager().OnPointerDown({});
  Frames(1, 100);
  Pager().OnBeginDrag({});
  Pager().OnPointerUp({});
  Pager().OnEndDrag({});
  Frames(1, 59);
  EXPECT_TRUE(Canvas().ActiveInScene());
  Frames(3, 1);
  EXPECT_FALSE(Canvas().ActiveInScene());
}

TEST_F(GameRulesTest, TurnLikePages) {
  Rules().ShowGameRules();
  Frames(1);
  EXPECT_EQ(PlaceOf(2), 2 * 1757);
  const struct {
    const char* how;
    float way;
    int frames;
    int page;
  } drags[] = {{"not far enough", -300, 60, 0},  {"far enough", -1000, 60, 1},         {"a swipe", -200, 1, 2},
               {"beyond the last", -800, 30, 2}, {"a swipe back", 300, 6, 1},          {"to the first", 1000, 60, 0},
               {"beyond the first", 900, 30, 0}, {"to the last at once", -2700, 60, 2}};
  for (const auto& [how, way, frames, page] : drags) {
    Drag(way, frames);
    EXPECT_EQ(Pager().CurrentPageIndex(), page) << how;
    EXPECT_NEAR(PlaceOf(page), 0, 1) << how;
  }
  Pager().GoToPage(false);
  EXPECT_EQ(Pager().CurrentPageIndex(), 1);
  EXPECT_EQ(PlaceOf(1), 0);
}

TEST_F(GameRulesTest, StartTheStepsOfOtherParts) {
  const auto step = [&](const char* name) { return &stage.AddChild(name).Add<TestStep>(); };
  SceneObject& object = stage.AddChild("Menu");
  auto& menu = object.Add<GameRulesMenuEvent>();
  menu.gameRulesController = &Rules();
  menu.gameRulesOpenedDelays = {step("open "), {}};
  menu.gameRulesClosedDelays = {step("closed ")};
  Frames(1);
  Rules().ShowGameRules();
  EXPECT_EQ(Diary(), "open ");
  object.SetActive(false);
  Rules().HideGameRules();
  Frames(2);
  EXPECT_EQ(Diary(), "");
  object.SetActive(true);
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(Diary(), "closed ");
}

// A frame that two of three pages share.
TEST_F(GameRulesTest, MayShareADecoration) {
  stage.Load(R"({ "children": [ { "name": "Book", "rect": { "sizeDelta": [1920, 900] },
    "components": [ { "Games.Shared.HoldingGameRulesDragComponent": { "rulePagesContainers": [ "Page*" ],
        "ListOfHoldingPages": [ { "HoldingPageObject": "Frame", "FirstPage": 1, "LastPage": 2 } ] } } ],
    "children": [ { "name": "Page", "copies": 3, "rect": { "sizeDelta": [1590, 900] } }, { "name": "Frame" } ] } ] })");
  SceneObject& book = *stage.Child("Book");
  auto& pager = *book.Get<HoldingGameRulesDragComponent>();
  const auto frame = [&] {
    Frames(1);
    return book.Child("Frame")->localPosition.x;
  };
  EXPECT_EQ(frame(), 1757);
  pager.GoToPage(true);
  EXPECT_EQ(frame(), 0);
  const auto pull = [&](float way) {
    pager.OnBeginDrag(Touch(0));
    pager.OnDrag(Touch(way));
    Frames(60);
    const std::pair places(book.Children()[1]->localPosition.x, book.Child("Frame")->localPosition.x);
    pager.OnEndDrag(Touch(way));
    Frames(90);
    return places;
  };
  const auto [left, stays] = pull(-300);
  EXPECT_LT(left, -100);
  EXPECT_EQ(stays, 0) << "the next page has it, too";
  const auto [right, leaves] = pull(300);
  EXPECT_GT(right, 100);
  EXPECT_EQ(leaves, right) << "it leaves with its first page";
  pager.GoToPage(true);
  EXPECT_EQ(frame(), 0);
}

TEST_F(PaylineDiagramTest, LightsALineAsItLiesOnTheReels) {
  Screen::Set({8, 6});
  stage.AddChild("Camera").Add<Camera>();
  auto& diagram = stage.AddChild("Line").Add<PaylineDiagram>();
  diagram.Owner().EnsureRect().SetSizeDelta({8, 6});
  diagram.gap = 0;
  diagram.pattern = {0, 1, 1, 2};  // from the top
  const Picture picture = Picture::OfScreen();
  std::string lit;
  for (const int y : {1, 3, 5}) {
    for (const int x : {1, 3, 5, 7}) lit += picture.At({x, y}).r > 127 ? '#' : '.';
    lit += ' ';
  }
  EXPECT_EQ(lit, "#... .##. ...# ");
}

}  // namespace Games::Shared
