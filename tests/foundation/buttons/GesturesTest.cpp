/*
 * Plays finger input into a simulated world and checks which gestures, pages or button events come
 * out of it. Cover puts one component on an area that fills the screen. The tests then alternate
 * Input calls with Frames, because time has to pass between press, move and release for durations
 * and speeds to mean anything. Gestures are described by short scripts that Do plays character by
 * character, while pages and buttons are driven by hand.
 */
#include "WorldTest.h"
#include "engine/input/Input.h"
#include "foundation/buttons/GestureComponent.h"
#include "foundation/buttons/LongPressSpriteButton.h"
#include "foundation/buttons/TouchDragComponent.h"

namespace Foundation {
namespace {

class Pages : public TouchDragComponent {
 protected:
  // Sets the pages up at creation, so a test can ask for the current page as soon as Cover
  // returns.
  void OnCreated() override { SetupPages(); }
};
// The content in LeafsThroughPages names this class with its namespaces, the anonymous one
// included, so moving or renaming it means changing that string too.
const Registered<Pages> registeredPages;

// A screen of 1000 by 500 that one thing covers.
class GesturesTest : public WorldTest {
 protected:
  // The component is passed as a JSON member, name and settings without outer braces, and the
  // children as a bare comma-separated list, since both are pasted into the text below.
  SceneObject& Cover(const std::string& component, const std::string& children = "") {
    Screen::Set({1000, 500});
    stage.Load(R"({ "children": [ { "name": "Camera", "components": [ { "Engine.Camera": {} } ] },
        { "name": "Canvas", "components": [ { "Engine.Canvas": {} } ], "children": [
            { "name": "Area", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
              "components": [ { "Engine.ColorRect": {} }, { )" +
               component + R"( } ], "children": [ )" + children + " ] } ] } ] }");
    Frames(1, 0.01f);
    return *stage.Child("Canvas")->Child("Area");
  }
  // The finger goes there within a tenth of a second.
  void Drag(int pointer, glm::vec2 from, glm::vec2 to) {
    // Five steps of 0.02 seconds, the last exactly on the target: 600 to 350 goes by 550, 500, 450
    // and 400. Pressing and releasing is left to the caller.
    for (int i = 1; i <= 5; ++i) {
      Input::Move(pointer, glm::mix(from, to, static_cast<float>(i) / 5));
      Frames(1, 0.02f);
    }
  }
};

struct Script {
  // GoogleTest finds this by its name and prints the script's name for a failing parameter.
  friend void PrintTo(const Script& script, std::ostream* out) { *out << script.name; }

  const char* name;
  // Fingers: 'd' and 'e' go down, 'u' and 'v' up; digits let tenths of a second pass; an arrow drags all that are down.
  // An 'x' takes away what they touch, or brings it back.
  const char* fingers;
  // The expected names in the order heard, each followed by a space, as the listener writes them.
  const char* gestures;
  // TapAndHold stands for switching nothing off, so a script cannot switch off that gesture
  // itself.
  GestureType off = GestureType::TapAndHold;
};
class GestureScriptTest : public GesturesTest, public testing::WithParamInterface<Script> {
 protected:
  // Plays one character. 'd' and 'u' belong to pointer 0, which starts at x 400, 'e' and 'v' to
  // pointer 1, which starts at 600. Whatever is not listed is taken for a digit, so '3' runs three
  // frames of 0.1 seconds.
  void Do(char step) {
    switch (step) {
      case 'd':
      case 'e':
        positions[step - 'd'] = {400.0f + 200.0f * static_cast<float>(step - 'd'), 250};
        return Input::Press(step - 'd', positions[step - 'd']);
      case 'u':
      case 'v':
        Input::Release(step - 'u', positions[step - 'u']);
        // A lifted finger is forgotten, or later arrows would go on moving it.
        positions.erase(step - 'u');
        return Frames(1, 0.01f);
      case 'x': {
        SceneObject& area = *stage.Child("Canvas")->Child("Area");
        return area.SetActive(!area.Active());
      }
      case '<':
        return Move({-60, 5}, {-60, 5});
      case '_':
        return Move({5, -100}, {5, -100});
      case '~':
        return Move({30, 5}, {30, 5});
      case '/':
        return Move({60, 60}, {60, 60});
      // The fingers close in from 200 apart to 140; the opposite sign below spreads them to 260.
      case ')':
        return Move({30, 0}, {-30, 0});
      case '(':
        return Move({-30, 0}, {30, 0});
      default:
        return Frames(step - '0', 0.1f);
    }
  }
  // Pointer 0 takes the first way and the other pointer the second, in four frames of 0.01
  // seconds. A '<' thus moves by -15 and 1.25 in each frame.
  void Move(glm::vec2 one, glm::vec2 other) {
    for (int i = 0; i < 4; ++i) {
      // Both fingers move before the frame runs, so that it sees them move together.
      for (auto& [pointer, position] : positions) {
        position += (pointer == 0 ? one : other) / 4.0f;
        Input::Move(pointer, position);
      }
      Frames(1, 0.01f);
    }
  }
  std::map<int, glm::vec2> positions;
};

}  // namespace

TEST_P(GestureScriptTest, IsRecognised) {
  // Becomes the settings "EnablePinch": "Mobile", "EnableSpread": "Mobile" and so on, separated by
  // commas.
  std::string all;
  for (const char* type : {"Pinch", "Spread", "DoubleSwipeDown", "DoubleSwipeLeft", "SwipeDown", "SwipeLeft",
                           "SwipeRight", "SwipeUp", "Tap", "DoubleTaps", "TapAndHold"}) {
    all += (all.empty() ? R"("Enable)" : R"(, "Enable)") + std::string(type) + R"(": "Mobile")";
  }
  auto& area = *Cover(R"("Foundation.GestureComponent": { )" + all + " }").Get<GestureComponent>();
  std::string heard;
  Object writer;
  area.Gesture.Add({&writer, [&](GestureType type) { heard += std::string(NameOf(type)) + " "; }});
  if (GetParam().off != GestureType::TapAndHold) area.DisableGestures({GetParam().off});
  for (const char* step = GetParam().fingers; *step; ++step) Do(*step);
  EXPECT_EQ(heard, GetParam().gestures);
}
// The closing 3 gives a tap time to be told from a double tap: "dudu3" is one DoubleTap, "du3du3"
// two Taps. A way of 30 still counts as a tap and one of 60 as a swipe, but not diagonally. In
// "Vanishes" the finger is lifted while the area is inactive, so just the second press is heard.
INSTANTIATE_TEST_SUITE_P(Scripts, GestureScriptTest,
                         testing::Values(Script{"Tap", "du3", "Tap "}, Script{"TwoTaps", "dudu3", "DoubleTap "},
                                         Script{"ThreeTaps", "dududu3", "DoubleTap "},
                                         Script{"TwoSlowTaps", "du3du3", "Tap Tap "},
                                         Script{"Hold", "d6u3", "TapAndHold "}, Script{"ShortMove", "d~u3", "Tap "},
                                         Script{"Swipe", "d<u3", "SwipeLeft "},
                                         Script{"SwipeDown", "d_u3", "SwipeDown "}, Script{"Diagonal", "d/u3", "Tap "},
                                         Script{"TwoFingers", "de_uv3", "DoubleSwipeDown "},
                                         Script{"Pinch", "de)uv3", "Pinch "}, Script{"Spread", "de(uv3", "Spread "},
                                         Script{"SpreadOff", "de(uvde)uv3", "Pinch ", GestureType::Spread},
                                         Script{"Vanishes", "d1xux3du3", "Tap "}),
                         [](const auto& info) { return info.param.name; });

TEST_F(GesturesTest, LeafsThroughPages) {
  SceneObject& area =
      Cover(R"("Foundation.(anonymous namespace).Pages": { "rulePagesContainers": ["A", "B", "C"], "pageWidth": 900 })",
            R"({ "name": "A", "rect": {} }, { "name": "B", "rect": {} }, { "name": "C", "rect": {} })");
  auto& pages = *area.Get<Pages>();
  // Waits two seconds, then checks that the current page, and no other, lies within 1 of the
  // middle.
  const auto settled = [&] {
    Frames(100, 0.02f);
    for (int i = 0; i < 3; ++i)
      EXPECT_EQ(std::abs(area.Children()[i]->localPosition.x) < 1, i == pages.CurrentPageIndex());
    return pages.CurrentPageIndex();
  };
  // Each row starts on the page where the row before ended. With pages 900 wide, 250 to the left
  // falls short of the half and springs back, while 600 turns the page.
  const struct {
    const char* name;
    float from, to;
    int page;
  } cases[] = {
      {"less than half", 600, 350, 0}, {"more than half", 900, 300, 1}, {"on to the last", 900, 300, 2},
      {"past the last", 900, 300, 2},  {"and back", 100, 700, 1},
  };
  for (const auto& c : cases) {
    Input::Press(0, {c.from, 250});
    Frames(1, 0.02f);
    Drag(0, {c.from, 250}, {c.to, 250});
    // The finger rests for 0.4 seconds before it is lifted, so that the distance decides and not
    // the speed.
    Frames(20, 0.02f);
    Input::Release(0, {c.to, 250});
    EXPECT_EQ(settled(), c.page) << c.name;
  }
  pages.GoToPage(true);
  EXPECT_EQ(settled(), 2);
  // Only 200 to the right, less than half a page, but quick enough to turn back from page 2 to 1.
  Input::Press(0, {300, 250});
  Frames(1, 0.02f);
  Input::Move(0, {320, 250});
  Frames(1, 0.02f);
  Input::Release(0, {500, 250});  // a flick
  EXPECT_EQ(settled(), 1);
  Input::Press(0, {600, 250});
  Frames(1, 0.02f);
  Drag(0, {600, 250}, {350, 250});
  area.SetActive(false);
  Input::Release(0, {350, 250});
  Frames(1, 0.02f);
  area.SetActive(true);
  EXPECT_EQ(settled(), 1) << "nobody has heard that the finger was lifted";
}

TEST_F(GesturesTest, AButtonMayBeHeld) {
  auto& button = *Cover(R"("Foundation.LongPressSpriteButton": { "PressThreshold": 1 })").Get<LongPressSpriteButton>();
  std::string heard;
  Object writer;
  button.LongPressEvent.Add({&writer, [&](IAnalyticButton&) { heard += "long "; }});
  button.ClickEvent.Add({&writer, [&](IAnalyticButton&) { heard += "click "; }});
  // Against a threshold of one second, 0.5 seconds is a click and 1.5 a long press, whose release
  // adds no click.
  for (const int tenths : {5, 15, 5}) {
    Input::Press(0, {500, 250});
    Frames(tenths, 0.1f);
    Input::Release(0, {500, 250});
    Frames(1, 0.1f);
  }
  EXPECT_EQ(heard, "click long click ");
  Input::Press(0, {500, 250});
  Frames(5, 0.1f);
  button.Disable();
  // With the 0.5 seconds before, this would be past the threshold if the button still counted.
  Frames(10, 0.1f);
  EXPECT_EQ(heard, "click long click ") << "it is not to be pressed any more";
}

}  // namespace Foundation
