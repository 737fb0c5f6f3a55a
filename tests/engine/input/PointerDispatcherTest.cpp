/*
 * Plays presses, moves and releases into Input, lets frames pass and compares what the objects of
 * a small scene have heard, in order. The listeners write their name and the event into one shared
 * string, which Heard hands over and empties, so an expectation covers what has happened since the
 * last one. The scripts cover taps and drags that are spread over frames. The other tests deal
 * with taps on things that have just changed, several fingers, handlers that destroy their object,
 * and colliders.
 */
#include "WorldTest.h"
#include "engine/input/AfterPause.h"
#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/ui/ColorRect.h"

namespace PointerTest {

// Shared by all listeners, and it outlives a test, so the fixture empties it once the scene is
// loaded.
static std::string heard;

class Listener : public Component, public virtual IPointerHandler, public virtual IColliderHandler {
 protected:
  void Note(const char* event) { heard += (heard.empty() ? "" : ", ") + Owner().name + " " + event; }
};

// What a class overrides decides who hears an event. Tile takes no down, so a press on it goes to
// the List above it, while the click still comes back to Tile. Another override here would change
// the expected strings.
class Tile : public Listener {
 protected:
  void OnPointerClick(const PointerEvent&) override { Note("click"); }
  void OnPointerEnter(const PointerEvent&) override { Note("enter"); }
  void OnPointerExit(const PointerEvent&) override { Note("exit"); }
};
// The scene text names the class as PointerTest.Tile, with the namespace in front, so both names
// have to match it.
const Registered<Tile> registeredTile;

// Takes the press itself but no drag, so a drag that starts on it goes to the List around it.
class Button : public Tile {
 protected:
  void OnPointerDown(const PointerEvent&) override { Note("down"); }
  void OnPointerUp(const PointerEvent&) override { Note("up"); }
};
const Registered<Button> registeredButton;

class List : public Listener {
 protected:
  void OnPointerDown(const PointerEvent&) override { Note("down"); }
  void OnPointerUp(const PointerEvent&) override { Note("up"); }
  void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
  void OnDrag(const PointerEvent&) override { Note("drag"); }
  void OnEndDrag(const PointerEvent&) override { Note("end"); }
};
const Registered<List> registeredList;

// Takes both the drag and the click, so a drag doesn't cost it the click.
class Album : public List {
 protected:
  void OnPointerClick(const PointerEvent&) override { Note("click"); }
};
const Registered<Album> registeredAlbum;

class Symbol : public Listener {
 protected:
  void OnColliderDown() override { Note("down"); }
  void OnColliderUp() override { Note("up"); }
  void OnColliderClick() override { Note("click"); }
  void OnColliderEnter() override { Note("enter"); }
  void OnColliderExit() override { Note("exit"); }
  void OnColliderDrag() override { Note("drag"); }
};
const Registered<Symbol> registeredSymbol;

// Five things side by side, each 100 pixels wide, and two inside the first one.
constexpr const char* content = R"({ "children": [
  { "name": "Camera", "components": [ { "Engine.Camera": {} } ] },
  { "name": "Canvas", "components": [ { "Engine.Canvas": {} } ], "children": [
    { "name": "List", "position": [-200, 0], "components": [ { "Engine.ColorRect": {}, "PointerTest.List": {} } ], "children": [
      { "name": "Tile", "position": [-25, 0], "rect": { "sizeDelta": [50, 100] },
        "components": [ { "PointerTest.Tile": {} } ], "children": [
          { "name": "Picture", "components": [ { "Engine.ColorRect": {} } ], "rect": { "sizeDelta": [50, 100] } } ] },
      { "name": "Buy", "position": [25, 0], "rect": { "sizeDelta": [50, 100] },
        "components": [ { "Engine.ColorRect": {}, "PointerTest.Button": {} } ] } ] },
    { "name": "Album", "position": [-100, 0], "components": [ { "Engine.ColorRect": {}, "PointerTest.Album": {} } ] },
    { "name": "Panel", "position": [50, 0], "rect": { "sizeDelta": [200, 100] },
      "components": [ { "Engine.ColorRect": {}, "PointerTest.Tile": {} } ], "children": [
        { "name": "Spin", "position": [-50, 0], "components": [ { "Engine.ColorRect": {}, "PointerTest.Button": {} } ] } ] } ] },
  { "name": "Symbol", "position": [200, 0], "components": [ { "Engine.BoxCollider2D": {}, "PointerTest.Symbol": {} } ] }
] })";
// Where to touch them, in pixels from the left. The scene counts from the middle of a screen 500
// wide, so Buy, at 25 within a list at -200, is at 250 - 200 + 25 = 75. Spin covers the left half
// of Panel, from 200 to 300, so Panel itself is touched at 350.
constexpr float tile = 25, buy = 75, album = 150, spin = 250, panel = 350, symbol = 450;

static std::string Heard() { return std::exchange(heard, ""); }

class PointerDispatcherTest : public WorldTest {
 protected:
  PointerDispatcherTest() {
    Screen::Set({500, 100});
    stage.Load(content);
    heard.clear();
    Frames(1);
  }
  static glm::vec2 At(float x) { return {x, 50}; }
  // Looks among the direct children of Canvas only, and the name has to be there, since the result
  // is dereferenced unchecked.
  SceneObject& Find(const char* name) { return *stage.Child("Canvas")->Child(name); }
};

struct Script {
  // GoogleTest finds this by its name and prints the script with it when a test fails.
  friend void PrintTo(const Script& script, std::ostream* out) { *out << script.name; }

  const char* name;
  std::vector<float> path;  // where the pointer is pressed, moved and released
  const char* expected;
};
class PointerScriptTest : public PointerDispatcherTest, public testing::WithParamInterface<Script> {};

// Press, each move and release get a frame of their own. A path of one place is pressed and
// released there without a move.
TEST_P(PointerScriptTest, TellsTheRightOnesInOrder) {
  const auto& path = GetParam().path;
  Input::Press(0, At(path.front()));
  Frames(1);
  for (size_t i = 1; i < path.size(); ++i) {
    Input::Move(0, At(path[i]));
    Frames(1);
  }
  Input::Release(0, At(path.back()));
  Frames(1);
  EXPECT_EQ(Heard(), GetParam().expected);
}
// A drag begins at 10 pixels: 9 are still a tap. If the drag goes to another object than the
// press, as from Buy to List, the pressed one hears its up before the drag begins and gets no
// click. If List has taken both, its up waits for the release, and it is Tile that loses the
// click. Album drags itself and keeps the click. The first drag follows begin within the same
// frame, and a later move brings another.
INSTANTIATE_TEST_SUITE_P(
    Scripts, PointerScriptTest,
    testing::Values(
        Script{"Tap", {spin}, "Spin enter, Spin down, Spin up, Spin click"},
        Script{"TapThatNoChildTakes", {panel}, "Panel enter, Panel click"},
        Script{"TapOnPartOfAList", {tile}, "Tile enter, List down, List up, Tile click"},
        Script{"SlidesOff", {spin, panel}, "Spin enter, Spin down, Spin exit, Panel enter, Spin up"},
        Script{"SlidesOffAndBack",
               {spin, panel, spin},
               "Spin enter, Spin down, Spin exit, Panel enter, Panel exit, Spin enter, Spin up, Spin click"},
        Script{"HardlyMoves", {buy, buy + 9}, "Buy enter, Buy down, Buy up, Buy click"},
        Script{"DragTakesThePress",
               {buy, buy + 10, buy + 11},
               "Buy enter, Buy down, Buy up, List begin, List drag, List drag, List end"},
        Script{
            "DragTakesTheClick", {tile, tile + 10}, "Tile enter, List down, List begin, List drag, List up, List end"},
        Script{"DraggedItself",
               {album, album + 10},
               "Album down, Album begin, Album drag, Album up, Album click, Album end"}),
    [](const auto& info) { return info.param.name; });

TEST_F(PointerDispatcherTest, LiftedFingerStaysUntilTheNextPress) {
  Input::Press(0, At(spin));
  Input::Release(0, At(spin));
  // The second frame would bring an exit if lifting the finger ended the touch. It comes with the
  // next press elsewhere.
  Frames(2);
  EXPECT_EQ(Heard(), "Spin enter, Spin down, Spin up, Spin click");
  Input::Press(0, At(tile));
  Frames(1);
  EXPECT_EQ(Heard(), "Spin exit, Tile enter, List down");
}

// A hurried player taps on and on, and one of his taps has closed what he touched.
TEST_F(PointerDispatcherTest, WhoeverTapsOnDoesNotMeanWhatHeHasUncovered) {
  const auto tap = [this](float place, int framesBefore) {
    Frames(framesBefore);
    Input::Press(0, At(place));
    Input::Release(0, At(place));
    Frames(1);
  };
  tap(spin, 0);
  tap(spin, 5);
  EXPECT_EQ(Heard(), "Spin enter, Spin down, Spin up, Spin click, Spin down, Spin up, Spin click");
  Find("Panel").Child("Spin")->SetActive(false);
  // Panel lay under Spin and is now what the finger meets. The taps after 5, 15 and 30 frames are
  // swallowed, and the next one counts although the player has never stopped tapping.
  for (const int pause : {5, 15, 30}) tap(spin, pause);
  EXPECT_EQ(Heard().find("click"), std::string::npos);
  tap(spin, 30);
  EXPECT_EQ(Heard(), "Panel click") << "by now he has seen it";

  Find("Panel").Child("Spin")->SetActive(true);
  tap(spin, 40);
  EXPECT_EQ(Heard(), "Panel exit, Spin enter, Spin down, Spin up, Spin click") << "he has paused";
  // One frame between the taps is enough here, as neither Buy nor List has changed.
  tap(buy, 1);
  tap(tile, 1);
  EXPECT_EQ(Heard(),
            "Spin exit, Buy enter, Buy down, Buy up, Buy click, Buy exit, Tile enter, List down, List up, Tile click")
      << "neighbours have been there before";

  for (int i = 0; i < 3; ++i) tap(symbol, 5);
  // Panel is 200 wide, so it now reaches from 350 to 550 and covers the place of Symbol at 450.
  Find("Panel").localPosition.x = 200;  // takes the place of what is touched through its collider
  stage.Child("Symbol")->Get<BoxCollider2D>()->SwitchOn(false);
  // Throws away what the three taps have noted, so that their clicks aren't found below.
  Heard();
  tap(symbol, 5);
  EXPECT_EQ(Heard().find("click"), std::string::npos);
  tap(symbol, 60);
  EXPECT_NE(Heard().find("Panel click"), std::string::npos);
}

// He would have deleted what he only wanted to close.
TEST_F(PointerDispatcherTest, WhatCannotBeUndoneIsHeardOnlyAfterAPause) {
  const auto isHeard = [this](int framesBefore) {
    Frames(framesBefore);
    Input::Press(0, At(spin));
    Input::Release(0, At(spin));
    Frames(1);
    return Heard().find("click") != std::string::npos;
  };
  SceneObject& covering = *Find("Panel").Child("Spin");
  Find("Panel").Add<AfterPause>();
  EXPECT_TRUE(isHeard(0));
  covering.SetActive(false);
  // Without AfterPause a few taps would have been enough. Here tapping on doesn't help, however
  // long it lasts: twenty taps, 20 frames apart, are in vain until 40 frames pass without one.
  // After that, quick taps count again.
  for (int i = 0; i < 20; ++i) EXPECT_FALSE(isHeard(20));
  EXPECT_TRUE(isHeard(40));
  EXPECT_TRUE(isHeard(5)) << "he means it now";

  Find("Panel").SetActive(false);
  Frames(60);
  // Taps on the empty place count as tapping on, so Panel has to wait for a pause when it returns.
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(isHeard(20)) << "nothing is there";
  Find("Panel").SetActive(true);
  for (int i = 0; i < 5; ++i) EXPECT_FALSE(isHeard(20)) << "it has come under a finger that tapped on";
  EXPECT_TRUE(isHeard(40));
}

// A price may change in the very moment in which the player buys.
TEST_F(PointerDispatcherTest, APressOnWhatHasJustChangedWasMeantForWhatStoodThere) {
  const auto tap = [this](float place) {
    Input::Press(0, At(place));
    Input::Release(0, At(place));
    Frames(1);
    return Heard().find("click") != std::string::npos;
  };
  // The Tile belongs to Panel, yet the tap on Spin inside it is held back as well. Album, beside
  // it, isn't affected.
  PointerDispatcher::Renew(Find("Panel").Get<Tile>());
  EXPECT_FALSE(tap(spin));
  EXPECT_TRUE(tap(album)) << "nothing has changed there";
  Frames(40);
  EXPECT_TRUE(tap(spin));
}

TEST_F(PointerDispatcherTest, AListIsLeafedThroughAsQuicklyAsThePlayerLikes) {
  for (const bool isMoved : {false, true}) {
    // In the second round Buy has just vanished and the finger meets List instead. That would hold
    // back a click, but a drag has to come through at once.
    Find("List").Child("Buy")->SetActive(!isMoved);
    Input::Press(0, At(buy));
    Input::Move(0, At(buy - 15));
    Input::Release(0, At(buy - 15));
    Frames(5);
    EXPECT_NE(Heard().find("List drag"), std::string::npos);
  }
}

TEST_F(PointerDispatcherTest, FingersGoTheirOwnWays) {
  Input::Press(0, At(spin));
  Input::Press(1, At(album));
  Input::Release(1, At(album));
  Input::Release(0, At(spin));
  Frames(1);
  // Finger 1 comes and goes while finger 0 is down, and its release ends its own press only. The
  // events keep the order of the input, though all fall into one frame.
  EXPECT_EQ(Heard(), "Spin enter, Spin down, Album down, Album up, Album click, Spin up, Spin click");
}

// On a touch screen with a mouse. A list that had never heard of the end would take no more taps.
TEST_F(PointerDispatcherTest, ASecondPressEndsTheFirst) {
  Input::Press(0, At(tile));
  Input::Move(0, At(tile + 15));
  Frames(1);
  EXPECT_EQ(Heard(), "Tile enter, List down, List begin, List drag");
  Input::Press(0, At(spin));
  Frames(1);
  // The new press closes the old one first: List hears up and end before Spin hears down, and Tile
  // gets no click.
  EXPECT_EQ(Heard(), "Tile exit, Spin enter, List up, List end, Spin down");
  Input::Release(0, At(spin));
  // Nothing is pressed any more, so this second release must not be heard.
  Input::Release(0, At(spin));
  Frames(1);
  EXPECT_EQ(Heard(), "Spin up, Spin click");
}

TEST_F(PointerDispatcherTest, ClicksComeBeforeTheUpdatesThatSeeTheRelease) {
  class Menu : public Component, public virtual IPointerHandler {
   public:
    void OnPointerClick(const PointerEvent&) override { wasClicked = true; }
    void Update() override {
      // The flag is read and cleared only in a frame with a release, as && stops before it
      // otherwise, so one click excuses one release.
      if (Input::Released() && !std::exchange(wasClicked, false)) ++closings;
    }
    bool wasClicked = false;
    int closings = 0;
  };
  auto& menu = Find("Panel").Add<Menu>();
  for (const float place : {panel, spin, album}) {
    Input::Press(0, At(place));
    Frames(1);
    EXPECT_TRUE(Input::Pressed() && Input::Held());
    Input::Release(0, At(place));
    // Released still holds during the first frame after the release, so a second one has to pass
    // before it is false.
    Frames(2);
    EXPECT_FALSE(Input::Released() || Input::Held());
  }
  // The tap on Panel clicks the menu itself; those on Spin and Album go elsewhere and close it.
  EXPECT_EQ(menu.closings, 2);
}

TEST_F(PointerDispatcherTest, HandlersMayEndWhatIsTouched) {
  class Closer : public Component, public virtual IPointerHandler {
   public:
    void OnPointerDown(const PointerEvent&) override { PointerDispatcher::Send(&Owner(), PointerHook::Up); }
    void OnPointerUp(const PointerEvent& event) override {
      // Tells apart the two ways an up arrives: one without a pressed object is let pass, and one
      // with it ends the popup in the middle of its own release.
      if (!event.pressObject) return;
      Owner().SetActive(false);
      Owner().Destroy();
    }
    void OnPointerClick(const PointerEvent&) override { ADD_FAILURE() << "clicked after it was gone"; }
  };
  SceneObject& popup = Find("Album").AddChild("Popup");
  popup.Add<ColorRect>();
  popup.Add<Closer>();
  Input::Press(0, At(album));
  Frames(1);
  Input::Release(0, At(album));
  Frames(1);
  EXPECT_EQ(Find("Album").Child("Popup"), nullptr);
  EXPECT_EQ(Heard(), "");
}

TEST_F(PointerDispatcherTest, CollidersHearPressesOfTheirOwn) {
  Input::Press(0, At(symbol));
  Frames(1);
  Input::Release(0, At(symbol));
  Frames(1);
  EXPECT_EQ(Heard(), "Symbol enter, Symbol down, Symbol drag, Symbol up, Symbol click");

  Input::Press(0, At(symbol));
  Input::Move(0, At(panel));
  Frames(1);
  Input::Release(0, At(panel));
  Frames(1);
  // The press stays with Symbol after the pointer has left it: it hears drag and up, but no click,
  // as the release is elsewhere.
  EXPECT_EQ(Heard(), "Symbol down, Panel enter, Symbol exit, Symbol drag, Symbol up");

  stage.Child("Symbol")->Get<BoxCollider2D>()->SwitchOn(false);
  Input::Press(0, At(symbol));
  Frames(1);
  EXPECT_EQ(Heard(), "Panel exit");
}

TEST_F(PointerDispatcherTest, CollidersHaveShapes) {
  // A quarter turn takes (x, y) to (-y, x), so the circle's middle comes to (1000, 50). The arrow
  // points upwards, with its tip at 40 above the object, barbs at 20 to either side and 20 below,
  // and the notch at the object itself. At 10 to the right the barb reaches down to -10, so -8 is
  // inside, while -10 in the middle is outside.
  SceneObject& object = stage.AddChild("Arrow");
  object.SetLocalAngles({0, 0, 90});
  object.localPosition = {1000, 0, 0};
  auto& circle = object.Add<CircleCollider2D>();
  circle.radius = 5;
  circle.offset = {50, 0};
  auto& arrow = object.Add<PolygonCollider2D>();
  arrow.points = {{0, 0}, {-20, 20}, {40, 0}, {-20, -20}};
  using Found = std::vector<Collider2D*>;
  EXPECT_EQ(Collider2D::AllAt({1000, 50}), Found{&circle});
  EXPECT_EQ(Collider2D::AllAt({1000, 20}), Found{&arrow});
  EXPECT_EQ(Collider2D::AllAt({1000, -10}), Found{});  // between its barbs
  EXPECT_EQ(Collider2D::AllAt({1010, -8}), Found{&arrow});
}

}  // namespace PointerTest
