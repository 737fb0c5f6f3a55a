/*
 * Checks where a RectTransform puts its rectangle inside a parent, and when it tells other
 * components that it has changed. Sizes can be read right after a change or a load, while
 * OnRectChanged comes with the next frame, so tests that count it let a frame pass and set the
 * counter to 0 first. The rest is about what becomes of a position in a copy or under a new
 * parent.
 */
#include "WorldTest.h"

namespace {

struct Case {
  const char* name;
  const char* rect;
  Rect expected;  // seen from the middle of a parent of 400 x 200
};

class Watcher : public Component {
 public:
  int changes = 0;

 protected:
  void OnRectChanged() override { ++changes; }
};
const Registered<Watcher> registeredWatcher;

class RectTransformTest : public WorldTest {
 protected:
  RectTransformTest() { parent.SetSizeDelta({400, 200}); }

  RectTransform& parent = stage.AddChild("Parent").Add<RectTransform>();
};
class RectPlacementTest : public RectTransformTest, public testing::WithParamInterface<Case> {};

}  // namespace

TEST_P(RectPlacementTest, FollowsItsParent) {
  const std::string content = std::string(R"({ "children": [ { "name": "Child", "rect": )") + GetParam().rect + "} ] }";
  parent.Owner().Load(content);
  RectTransform& child = *parent.Owner().Child("Child")->Rect();
  const glm::vec2 position(child.Owner().localPosition);
  EXPECT_EQ(position + child.LocalRect().min, GetParam().expected.min);
  EXPECT_EQ(position + child.LocalRect().max, GetParam().expected.max);
  const glm::vec2 min = child.OffsetMin(), max = child.OffsetMax();
  // Setting the offsets that were just read must leave the object where it is.
  child.SetOffsets(min, max);
  EXPECT_EQ(glm::vec2(child.Owner().localPosition), position);
}
// With Strip the anchors span the full width, so sizeDelta is added to it: 400 - 20 = 380, from
// -190 to 190. Vertically both anchors are at the lower edge, -100, and with a pivot of 0 the 40
// go upwards from there. Corner hangs by its own upper right corner from that of the parent, at
// (200, 100).
INSTANTIATE_TEST_SUITE_P(
    Placements, RectPlacementTest,
    testing::Values(Case{"Centre", R"({ "sizeDelta": [100, 50] })", {{-50, -25}, {50, 25}}},
                    Case{"Corner",
                         R"({ "anchorMin": [1, 1], "anchorMax": [1, 1], "pivot": [1, 1], "sizeDelta": [30, 20] })",
                         {{170, 80}, {200, 100}}},
                    Case{"Strip",
                         R"({ "anchorMin": [0, 0], "anchorMax": [1, 0], "pivot": [0.5, 0], "sizeDelta": [-20, 40] })",
                         {{-190, -100}, {190, -60}}},
                    Case{"Stretched",
                         R"({ "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] })",
                         {{-200, -100}, {200, 100}}}),
    [](const auto& info) { return info.param.name; });

TEST_F(RectTransformTest, HasItsSizeOnceItIsLoadedWhereverItStands) {
  stage.Load(R"({ "children": [ { "name": "Plain", "children": [ { "name": "Sign", "rect": { "sizeDelta": [300, 50] },
      "children": [ { "name": "Nail", "children": [ { "name": "Tag", "rect": { "sizeDelta": [30, 5] } } ] } ] } ] } ] })");
  // No frame has passed since loading, and Plain and Nail have no rect of their own; the sizes
  // must be right even so.
  const SceneObject& sign = *stage.Child("Plain")->Child("Sign");
  EXPECT_EQ(sign.Rect()->Size(), glm::vec2(300, 50));
  EXPECT_EQ(sign.Child("Nail")->Child("Tag")->Rect()->Size(), glm::vec2(30, 5));
}

TEST_F(RectTransformTest, TakesAlongThoseBelowAndTellsOnceAFrame) {
  SceneObject& object = parent.Owner().AddChild("Child");
  auto& child = object.Add<RectTransform>();
  child.StretchToParent();
  auto& watcher = object.Add<Watcher>();
  Frames(1);
  watcher.changes = 0;
  parent.SetSizeDelta({300, 100});
  parent.SetSizeDelta({600, 100});
  EXPECT_EQ(child.Size(), glm::vec2(600, 100));
  Frames(2);
  EXPECT_EQ(watcher.changes, 1);
  parent.SetPivot({0, 0});  // the same size in another place
  // The parent is now 600 x 100 and counts from its lower left corner, so its middle, to which the
  // child is stretched, is at (300, 50).
  EXPECT_EQ(object.localPosition, glm::vec3(300, 50, 0));
}

// The column beside a game fits itself to the screen whenever that has changed it. On some phones it never came to
// rest, and could not be scrolled.
TEST_F(RectTransformTest, IsNotChangedByTheSizeThatItHas) {
  SceneObject& object = parent.Owner().AddChild("Child");
  auto& child = object.Add<RectTransform>();
  child.StretchToParent();
  auto& watcher = object.Add<Watcher>();
  for (float height = 700; height < 800; ++height) {
    const float scale = height / 750;
    parent.SetSizeDelta({188 * scale, height});
    const glm::vec2 size = glm::vec2(1500, height) / scale;
    // The child is stretched, so its size depends on that of the parent and may come back with its
    // last digits rounded. At a height of 700 the scale is 0.933 and the width 1607.14..., which
    // has no exact float. Setting it again, for both axes or for the first alone, must not count
    // as a change.
    child.SetSize(size);
    Frames(1);
    watcher.changes = 0;
    child.SetSize(size);
    child.SetSize(0, size.x);
    Frames(1);
    EXPECT_EQ(watcher.changes, 0) << height;
  }
}

TEST_F(RectTransformTest, KeepsItsPlaceInACopy) {
  SceneObject& object = parent.Owner().AddChild("Child");
  auto& child = object.Add<RectTransform>();
  child.SetAnchors({1, 0}, {1, 0});
  child.SetAnchoredPosition({-10, 5});
  RectTransform& copy = *object.Copy(parent.Owner()).Rect();
  EXPECT_EQ(copy.AnchoredPosition(), glm::vec2(-10, 5));
  EXPECT_EQ(copy.Owner().localPosition, object.localPosition);
  SceneObject& elsewhere = stage.AddChild("Elsewhere");
  copy.Owner().SetParent(elsewhere);
  // Below the parent the anchor was its lower right corner, (200, -100). Elsewhere has no
  // rectangle, so the anchor falls on its origin and the anchored position is all that remains.
  EXPECT_EQ(copy.Owner().localPosition, glm::vec3(-10, 5, 0));
}

TEST_F(RectTransformTest, MovesBetweenParentsInEitherWay) {
  SceneObject& turned = stage.AddChild("Turned");
  turned.localPosition = {100, 0, 0};
  turned.localScale = glm::vec3(2);
  turned.SetLocalAngles({0, 0, 90});
  SceneObject& object = stage.AddChild("Object");
  object.localPosition = {100, 10, 0};
  object.SetParent(turned, SceneObject::Keep::WorldPlacement);
  // Seen from the turned parent, (100, 10) is (0, 10) away, turned back (10, 0), and halved by the
  // scale of 2 it is (5, 0).
  EXPECT_NEAR(glm::distance(object.localPosition, glm::vec3(5, 0, 0)), 0, 1e-4);
  EXPECT_NEAR(glm::distance(object.WorldPosition(), glm::vec3(100, 10, 0)), 0, 1e-4);
  EXPECT_NEAR(object.localScale.x, 0.5, 1e-5);
  object.SetParent(stage);
  // Without WorldPlacement the local values are kept, and the object jumps in the world.
  EXPECT_NEAR(glm::distance(object.localPosition, glm::vec3(5, 0, 0)), 0, 1e-4);
}
