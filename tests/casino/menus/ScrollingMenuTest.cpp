#include "WorldTest.h"
#include "casino/menus/ScrollingMenu.h"
#include "engine/input/Input.h"
#include "engine/ui/ColorRect.h"

namespace Vorq::Casino {
namespace {

// A menu with 300 units of room and views of 100 each, on a screen of the same size. It begins with a margin of 10.
class ScrollingMenuTest : public WorldTest {
 protected:
  ScrollingMenuTest() {
    Screen::Set({300, 300});
    stage.AddChild("Camera").Add<Camera>();
  }

  template <class Menu>
  Menu& Open(int viewCount) {
    const bool isColumn = std::same_as<Menu, VerticalScrollingMenu>;
    const std::string begin = isColumn ? "Up" : "Left", end = isColumn ? "Down" : "Right";
    const std::string place = isColumn ? R"("anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1])"
                                       : R"("anchorMin": [0, 0], "anchorMax": [0, 1], "pivot": [0, 0.5])";
    const auto arrow = [&](const std::string& name, const char* anchor) {
      return R"({ "name": ")" + name + R"(", "rect": { "anchorMin": )" + anchor + R"(, "anchorMax": )" + anchor +
             R"(, "pivot": )" + anchor + R"(, "sizeDelta": [40, 40] }, "components": [ { "Engine.ColorRect": {} },
             { "Foundation.AnalyticButton": {} } ] })";
    };
    SceneObject& canvas = stage.AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.Load(
        R"({ "children": [ { "name": "Menu", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
        "components": [ { "Vorq.Casino.)" +
        std::string(isColumn ? "Vertical" : "Horizontal") +
        R"(ScrollingMenu": { "window": "Window", "menuContainer": "Window/Views",
            "scroll)" +
        begin + R"(Button": "Begin", "scroll)" + begin + R"(ButtonContainer": "Begin",
            "scroll)" +
        end + R"(Button": "End", "scroll)" + end + R"(ButtonContainer": "End" } } ],
        "children": [
          { "name": "Window", "rect": { )" +
        place + R"(, "sizeDelta": [0, 0] }, "components": [ { "Engine.ColorRect": {} } ], "children": [
            { "name": "Views", "rect": { )" +
        place + R"(, "sizeDelta": [0, 0] }, "components": [ { "Engine.LinearLayoutGroup": {
                "isColumn": )" +
        (isColumn ? "true" : "false") + R"(, "padding": { "top": 10, "left": 10 } } } ] } ] },
          )" +
        arrow("Begin", isColumn ? "[0.5, 1]" : "[0, 0.5]") + ", " + arrow("End", isColumn ? "[0.5, 0]" : "[1, 0.5]") +
        " ] } ] }");
    SceneObject& object = *canvas.Child("Menu");
    views = object.Child("Window")->Child("Views");
    for (int i = 0; i < viewCount; ++i) views->AddChild("View").EnsureRect();
    Menu& menu = *object.Get<Menu>();
    menu.MenuScrollCompleteEvent.Add({&stage, [this] { ++completed; }});
    Frames(2);
    return menu;
  }
  // How far the menu has been scrolled.
  float Way() const {
    const glm::vec2 place = views->Rect()->AnchoredPosition();
    return std::abs(place.x) + std::abs(place.y);
  }
  std::string Arrows() const {
    const SceneObject& menu = *views->Parent()->Parent();
    return std::string(menu.Child("Begin")->Active() ? "<" : "") + (menu.Child("End")->Active() ? ">" : "");
  }
  void Tap(glm::vec2 place) {
    Input::Press(0, place);
    Frames(1);
    Input::Release(0, place);
    Frames(30);
  }
  void Drag(glm::vec2 from, glm::vec2 step, int steps) {
    Input::Press(0, from);
    for (int i = 1; i <= steps; ++i) {
      Input::Move(0, from + step * static_cast<float>(i));
      Frames(1);
    }
    Input::Release(0, from + step * static_cast<float>(steps));
    Frames(1);
  }

  Ref<SceneObject> views;
  int completed = 0;
};

}  // namespace

TEST_F(ScrollingMenuTest, IsNoLongerThanWhatIsInIt) {
  VerticalScrollingMenu& menu = Open<VerticalScrollingMenu>(2);
  EXPECT_EQ(views->Parent()->Rect()->Size().y, 210);
  EXPECT_EQ(Arrows(), "");
  Drag({150, 250}, {0, 30}, 5);
  EXPECT_EQ(Way(), 0) << "there is nothing to scroll to";

  for (int i = 0; i < 4; ++i) views->AddChild("View").EnsureRect();
  menu.SwitchOn(false);
  menu.UpdateMenuLayout(false);
  EXPECT_EQ(views->Parent()->Rect()->Size().y, 300) << "also while it is held still";
  menu.SwitchOn(true);
  menu.ScrollToIndex(5, 0);
  Frames(1);
  EXPECT_EQ(Way(), 310);
  EXPECT_EQ(Arrows(), "<");
  while (views->Children().size() > 4) {
    views->Children().back()->Destroy();
    Frames(1);
  }
  Frames(2);
  EXPECT_EQ(Way(), 110) << "no gap opens behind the last view";
}

TEST_F(ScrollingMenuTest, IsWholeInItsFirstPicture) {
  HorizontalScrollingMenu& menu = Open<HorizontalScrollingMenu>(1);
  const auto length = [&] { return views->Parent()->Rect()->Size().x; };
  menu.Owner().SetActive(false);
  views->AddChild("View").EnsureRect();
  Frames(1);
  menu.Owner().SetActive(true);
  Frames(1);
  EXPECT_EQ(length(), 210);

  SceneObject& copy = menu.Owner().Copy(*menu.Owner().Parent());
  copy.SetActive(false);
  copy.Child("Window")->Rect()->SetSize(0, 300);
  copy.Get<HorizontalScrollingMenu>()->UpdateMenuLayout(true);
  EXPECT_EQ(copy.Child("Window")->Rect()->Size().x, 300) << "nobody knows yet how long it will be";
}

// The arrows lie over the views, so each stops where the next view can be seen whole beside them.
TEST_F(ScrollingMenuTest, ArrowsBringTheNextViewIntoSight) {
  SceneObject& up = *Open<VerticalScrollingMenu>(5).Owner().Child("Begin");
  up.Rect()->SetPivot({0.5f, 0});
  up.localScale.y = -1;  // the picture of the other one, turned over
  EXPECT_EQ(Arrows(), ">");
  std::vector<float> stops;
  for (int i = 0; i < 3; ++i) {
    Tap({150, 20});
    stops.push_back(Way());
  }
  EXPECT_EQ(stops, (std::vector<float>{50, 150, 210}));
  EXPECT_EQ(Arrows(), "<");
  EXPECT_EQ(completed, 3);
  stops.clear();
  for (int i = 0; i < 3; ++i) {
    Tap({150, 280});
    stops.push_back(Way());
  }
  EXPECT_EQ(stops, (std::vector<float>{170, 70, 0}));
  EXPECT_EQ(Arrows(), ">");

  stops.clear();
  for (const float notch : {-1.0f, -1.0f, 1.0f}) {
    Input::TurnWheel(notch);
    Frames(30);
    stops.push_back(Way());
  }
  EXPECT_EQ(stops, (std::vector<float>{50, 150, 70})) << "the wheel of the mouse does the same";
}

TEST_F(ScrollingMenuTest, BringsAnyViewIntoSight) {
  VerticalScrollingMenu& menu = Open<VerticalScrollingMenu>(5);
  EXPECT_EQ(menu.ScrollToIndex(1, 0), 0) << "it is there already";
  EXPECT_EQ(menu.ScrollToIndex(5, 0), 0) << "there is none";
  const float before = views->Children()[3]->WorldPosition().y;
  const float way = menu.ScrollToIndex(3, 0.2f);
  EXPECT_TRUE(menu.Scrolling());
  Frames(20);
  EXPECT_FALSE(menu.Scrolling());
  EXPECT_NEAR(views->Children()[3]->WorldPosition().y, before - way, 0.01f);
  menu.Owner().SetActive(false);
  menu.ScrollToIndex(0, 0.2f);
  EXPECT_EQ(Way(), 0) << "nobody sees it, so it is there at once";
}

TEST_F(ScrollingMenuTest, FollowsOneFinger) {
  VerticalScrollingMenu& menu = Open<VerticalScrollingMenu>(5);
  Input::Press(0, {150, 100});
  Input::Move(0, {150, 120});
  Frames(1);
  Input::Press(1, {50, 200});
  Input::Move(1, {50, 100});
  Input::Move(0, {150, 160});
  Frames(1);
  EXPECT_EQ(Way(), 40) << "from where the drag began";
  Input::Release(0, {150, 160});
  EXPECT_TRUE(menu.Scrolling());
  Frames(1);
  EXPECT_FALSE(menu.Scrolling());
  Frames(10);
  EXPECT_EQ(Way(), 40);
  Drag({150, 100}, {0, 100}, 8);
  EXPECT_EQ(Way(), 210) << "not beyond its end";
}

TEST_F(ScrollingMenuTest, ARowFliesOnWhenItIsThrown) {
  HorizontalScrollingMenu& menu = Open<HorizontalScrollingMenu>(30);
  Drag({250, 150}, {-20, 0}, 10);
  const float thrown = Way();
  Frames(60);
  const float rest = Way();
  EXPECT_GT(rest, thrown + 50);
  Frames(30);
  EXPECT_EQ(Way(), rest);

  Input::Press(0, {150, 150});
  Input::Move(0, {100, 150});
  Frames(1);
  Input::Move(0, {50, 150});
  Frames(20);
  const float held = Way();
  Input::Release(0, {50, 150});
  Frames(60);
  EXPECT_NEAR(Way(), held, 1) << "a finger that rests throws nothing";

  EXPECT_EQ(Arrows(), "<>");
  Tap({290, 150});
  EXPECT_EQ(std::fmod(Way(), 100), 10) << "the view at the right edge is whole";
  menu.HideNavigationArrows(true);
  EXPECT_EQ(Arrows(), "");
}

TEST_F(ScrollingMenuTest, ATouchStopsAFlyingRowAndIsNoTapOnAView) {
  struct Tapped final : Component, virtual IPointerHandler {
    void OnPointerClick(const PointerEvent&) override { ++taps; }
    int taps = 0;
  };
  Open<HorizontalScrollingMenu>(30);
  for (const auto& view : views->Children()) {
    view->Add<ColorRect>();
    view->Add<Tapped>();
  }
  const auto taps = [&] {
    int sum = 0;
    for (const Tapped* const view : views->AllBelow<Tapped>()) sum += view->taps;
    return sum;
  };
  Drag({250, 150}, {-20, 0}, 10);
  Frames(5);
  const float before = Way();
  Tap({150, 250});
  EXPECT_NEAR(Way(), before, 30);
  EXPECT_EQ(taps(), 0);
  Tap({150, 250});
  EXPECT_EQ(taps(), 1);
}

}  // namespace Vorq::Casino
