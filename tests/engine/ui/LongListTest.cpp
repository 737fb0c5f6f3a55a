/*
 * Drives a list that makes rows only for what is in sight, through touches, the wheel, code and
 * its scrollbar. NumberList supplies the rows and counts how many are made and bound; each row
 * remembers the number it was last given, and Rows() turns what is on screen into a string.
 * Touches go through Input and need frames to act, whereas ResetItems and ScrollTo fill the rows
 * at once.
 */
#include <fmt/format.h>

#include "WorldTest.h"
#include "engine/input/Input.h"
#include "engine/ui/ColorRect.h"
#include "engine/ui/LongList.h"

namespace {

class NumberRow final : public ListRow {
 public:
  int shown = -1;
};

// Numbers, of which each tenth is twice as high and has a row of its own kind.
class NumberList final : public LongList {
 public:
  // A row is made once but bound each time it gets an item, so the two counters tell reuse from
  // new work.
  int made = 0, bound = 0;
  // Lets a test step in while the list is still filling its rows.
  std::function<void(int)> whenBound = [](int) {};

 protected:
  ListRow& CreateViewsHolder(int itemIndex) override {
    ++made;
    // The name marks the kind of row, and IsRecyclable compares it with the item to be shown.
    SceneObject& object = Owner().AddChild(itemIndex % 10 == 0 ? "Tenth" : "Other");
    object.EnsureRect();
    object.Add<ColorRect>();
    return object.Add<NumberRow>();
  }
  void UpdateViewsHolder(ListRow& row) override {
    ++bound;
    dynamic_cast<NumberRow&>(row).shown = row.ItemIndex();
    whenBound(row.ItemIndex());
  }
  bool IsRecyclable(const ListRow& row, int itemIndex) const override {
    return (row.Owner().name == "Tenth") == (itemIndex % 10 == 0);
  }
  void CollectItemsSizes(std::vector<float>& sizes) const override {
    // The other sizes stay as the list has set them, which is 100 here.
    for (size_t i = 0; i < sizes.size(); i += 10) sizes[i] = 200;
  }
};

// On a screen of 300 x 500 units, all of which is the list's but for the bar at its right.
class LongListTest : public WorldTest {
 protected:
  LongListTest() {
    Screen::Set({300, 500});
    stage.AddChild("Camera").Add<Camera>();
    SceneObject& canvas = stage.AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.Load(R"({ "children": [
      { "name": "List", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [-40, 0] },
        "components": [ { "Engine.ColorRect": {} }, { "Engine.ClipRect": {} } ] },
      { "name": "Bar", "rect": { "anchorMin": [1, 0], "anchorMax": [1, 1], "pivot": [1, 0.5], "sizeDelta": [20, 0] },
        "components": [ { "Engine.ColorRect": {} }, { "Engine.Scrollbar": { "handle": "Handle" } } ],
        "children": [ { "name": "Handle", "rect": { "sizeDelta": [20, 20] } } ] } ] })");
    SceneObject& object = *canvas.Child("List");
    // The canvas must have its size before the list is added, for the list goes by the height of
    // its rect.
    Frames(1);
    list = &object.Add<NumberList>();
  }
  // What is in sight, from top to bottom, with the place of its upper edge below that of the list.
  std::string Rows() const {
    // Rows are reused in any order, so they are sorted by their place and not by their order among
    // the children.
    std::map<int, int> tops;
    for (const NumberRow* const row : list->Owner().AllBelow<NumberRow>()) {
      const Rect place = row->Owner().Rect()->RectIn(list->Owner());
      tops[static_cast<int>(std::lround(list->Owner().Rect()->LocalRect().max.y - place.max.y))] = row->shown;
    }
    std::string text;
    for (const auto& [top, shown] : tops) text += fmt::format("{}:{} ", top, shown);
    return text;
  }
  // Leaves the finger down, so that a test decides when to let go and whether it rests before
  // that.
  void Drag(glm::vec2 from, float way, int steps) {
    Input::Press(0, from);
    for (int i = 1; i <= steps; ++i) {
      Input::Move(0, from + glm::vec2(0, way * static_cast<float>(i) / static_cast<float>(steps)));
      Frames(1);
    }
  }

  Ref<NumberList> list;
};

}  // namespace

TEST_F(LongListTest, MakesOnlyTheRowsInSight) {
  list->ResetItems(1000);
  EXPECT_EQ(Rows(), "0:0 200:1 300:2 400:3 ");
  // Steps of 7 meet tenths and others in changing mixtures, which would make the list create more
  // rows if it didn't reuse them.
  for (int i = 0; i < 1000; i += 7) list->ScrollTo(i);
  list->ScrollTo(999);
  EXPECT_EQ(Rows(), "0:995 100:996 200:997 300:998 400:999 ");
  EXPECT_LE(list->made, 8) << "as many as fit, one more, and two of the rarer kind";

  const int bound = list->bound;
  Frames(10);
  EXPECT_EQ(list->bound, bound) << "a list that rests costs nothing";
  list->Refresh();
  EXPECT_EQ(list->bound, bound + 5);

  list->ResetItems(2);
  EXPECT_EQ(Rows(), "0:0 200:1 ") << "no farther down than the list reaches now";
  list->ResetItems(0);
  EXPECT_EQ(Rows(), "");
}

TEST_F(LongListTest, IsPulledAndThrown) {
  list->ResetItems(1000);
  // Ten steps of 25 move the list by only 225, as the first one is used up in telling a drag from
  // a tap. Row 0 is 200 high, so row 1 begins at 200 - 225 = -25.
  Drag({100, 100}, 250, 10);
  EXPECT_EQ(Rows(), "-25:1 75:2 175:3 275:4 375:5 475:6 ") << "the rows follow the finger once it drags";
  // The finger stays where it is long enough to lose its speed; without these frames the release
  // would throw the list.
  Frames(20);
  Input::Release(0, {100, 350});
  Frames(60);
  EXPECT_EQ(list->Offset(), 225) << "a finger that rests throws nothing";

  Drag({100, 100}, 300, 6);
  Input::Release(0, {100, 400});
  Frames(30);
  const float flown = list->Offset();
  EXPECT_GT(flown, 1000);
  Input::Press(0, {100, 100});
  Frames(1);
  Input::Release(0, {100, 100});
  Frames(1);
  const float stopped = list->Offset();
  Frames(30);
  EXPECT_EQ(list->Offset(), stopped) << "a touch stops it";

  list->ScrollTo(0);
  // The list is at its start, so pulling the other way takes the offset below 0.
  Drag({100, 400}, -300, 10);
  EXPECT_LT(list->Offset(), -50);
  Input::Release(0, {100, 100});
  Frames(90);
  EXPECT_EQ(list->Offset(), 0) << "it comes back from beyond its end";
}

// On a phone that shows few pictures a second it hardly moved.
TEST_F(LongListTest, FliesAsFarOnASlowDevice) {
  list->ResetItems(1000);
  const auto fling = [&](int framesInASecond) {
    const float frame = 1 / static_cast<float>(framesInASecond);
    list->ScrollTo(0);
    Input::Press(0, {100, 100});
    Frames(1, frame);
    // The finger goes 2000 units a second for 0.11 seconds and ends at 100 + 220 = 320, whatever
    // the frame rate. At 20 frames that is only two moves before the last one, which comes
    // together with the release.
    for (float time = frame; time < 0.11f; time += frame) {
      Input::Move(0, {100, 100 + 2000 * time});
      Frames(1, frame);
    }
    Input::Move(0, {100, 320});
    Input::Release(0, {100, 320});
    // Four seconds at each rate, so that the flights are compared after the same time.
    Frames(4 * framesInASecond, frame);
    return list->Offset();
  };
  const float usual = fling(60);
  for (const int framesInASecond : {20, 24, 30, 45}) {
    EXPECT_NEAR(fling(framesInASecond) / usual, 1, 0.25f) << framesInASecond;
  }
}

TEST_F(LongListTest, IsStoppedWithoutATapOnARow) {
  struct Tapped final : Component, virtual IPointerHandler {
    void OnPointerClick(const PointerEvent&) override { ++taps; }
    int taps = 0;
  };
  list->ResetItems(1000);
  Frames(1);
  int taps = 0;
  const auto tap = [&] {
    // Rows may have been made since the last tap, so each is given a counter, or has its old one
    // cleared, before the finger comes down.
    for (const NumberRow* const row : list->Owner().AllBelow<NumberRow>()) row->Owner().Ensure<Tapped>().taps = 0;
    Input::Press(0, {100, 250});
    Frames(10);
    Input::Release(0, {100, 250});
    Frames(1);
    for (const Tapped* const row : list->Owner().AllBelow<Tapped>()) taps += row->taps;
  };
  Drag({100, 100}, 300, 5);
  Input::Release(0, {100, 400});
  Frames(5);
  tap();
  EXPECT_EQ(taps, 0) << "it only stops the list";
  Frames(60);
  tap();
  EXPECT_EQ(taps, 1);
}

TEST_F(LongListTest, FollowsWheelAndCode) {
  list->ResetItems(100);
  // The wheel turns what lies under the pointer, so this has to be over the list first. Two
  // notches make 200 units.
  Input::Move(0, {100, 100});
  Input::TurnWheel(-2);
  Frames(30);
  EXPECT_EQ(list->Offset(), 200);
  int moves = 0;
  list->ScrollPositionChanged.Add({&stage, [&] { ++moves; }});
  list->ScrollTo(11, 0.5f);
  Frames(15);
  // The way is made in steps over half a second, not in one jump at its end.
  EXPECT_GT(moves, 10);
  Frames(20);
  EXPECT_EQ(Rows(), "0:11 100:12 200:13 300:14 400:15 ");

  Screen::Set({300, 250});
  Frames(2);
  EXPECT_EQ(Rows(), "0:11 100:12 200:13 ") << "a smaller screen shows fewer";
}

// A row that changes the list while it is shown must not leave it half filled.
TEST_F(LongListTest, MayChangeWhileItFillsItsRows) {
  list->whenBound = [&](int index) {
    // The count keeps this from happening again: the shorter list binds its own row 2 and would
    // otherwise reset itself without end.
    if (index == 2 && list->ItemCount() == 1000) list->ResetItems(4);
  };
  list->ResetItems(1000);
  EXPECT_EQ(Rows(), "0:0 200:1 300:2 400:3 ");
  list->whenBound = [](int) {};
  list->Owner().SetActive(false);
  list->ResetItems(1);
  EXPECT_EQ(Rows(), "");
  list->Owner().SetActive(true);
  EXPECT_EQ(Rows(), "0:0 ") << "filled while nobody saw it";
}

TEST_F(LongListTest, BarShowsTheWayAndLeads) {
  SceneObject& canvas = *list->Owner().Parent();
  const Ref<SceneObject> handle = canvas.Child("Bar")->Child("Handle");
  // The canvas has its middle at 0, so 250 is the upper edge of a screen 500 high.
  const auto top = [&] { return std::lround(250 - handle->Rect()->WorldRect().max.y); };
  Scrollbar& bar = *canvas.Child("Bar")->Get<Scrollbar>();
  int wanted = -1;
  bar.ValueChanged.Add({&stage, [&](float value) { wanted = static_cast<int>(std::lround(value * 100)); }});
  // A fifth of 500 makes a handle of 100. That leaves a way of 400, and half of it puts the
  // handle's top at 200.
  bar.Show(0.2f, 0.5f);
  EXPECT_EQ(handle->Rect()->Size().y, 100);
  EXPECT_EQ(top(), 200);

  Input::Press(0, {290, 250});
  Frames(1);
  EXPECT_EQ(wanted, -1) << "the finger holds the handle where it is";
  // Down by 200 is all the way that is left, so the value reaches 1.
  Input::Move(0, {290, 50});
  Frames(1);
  EXPECT_EQ(wanted, 100);
  Input::Release(0, {290, 50});
  Frames(1);
  // 450 is 50 below the upper edge, just where the middle of the handle lies when its top is at 0.
  Input::Press(0, {290, 450});
  Frames(1);
  EXPECT_EQ(wanted, 0) << "a press beside it brings its middle there";
  Input::Release(0, {290, 450});
  Frames(1);
  // With everything in sight there is nothing to scroll, and the handle goes.
  bar.Show(1, 0);
  EXPECT_FALSE(handle->Active());
}
