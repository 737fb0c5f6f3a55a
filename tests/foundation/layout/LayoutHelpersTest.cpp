/*
 * Loads small layouts from JSON and checks the sizes, order and animations that the layout helpers
 * give them. Changes are made through the components or the rectangle, mostly followed by a frame
 * in which the layout is worked out anew. The expected numbers follow from the sizes in the
 * content, so the two have to be changed together.
 */
#include "TestClips.h"
#include "WorldTest.h"
#include "foundation/layout/AspectRatioAnimatorAdjuster.h"
#include "foundation/layout/GridLayoutCellSizeAdjuster.h"
#include "foundation/layout/HideableLayoutElement.h"

namespace Foundation {

class LayoutHelpersTest : public WorldTest {};

TEST_F(LayoutHelpersTest, AHiddenElementLeavesItsRoomToOthers) {
  // The row is 300 wide. The meter asks for 120 and the flexible rest takes what remains, 180.
  stage.Load(
      R"({ "rect": { "sizeDelta": [300, 100] }, "components": [ { "Engine.LinearLayoutGroup": {} } ], "children": [
      { "name": "Meter", "rect": {}, "components": [ { "Foundation.HideableLayoutElement": { "preferredWidth": 120 } } ] },
      { "name": "Rest", "rect": {}, "components": [ { "Engine.LayoutElement": { "flexibleWidth": 1 } } ] } ] })");
  auto& meter = *stage.Child("Meter")->Get<HideableLayoutElement>();
  // Runs a frame first, so that the width read is the one after the last change.
  const auto rest = [&] {
    Frames(1);
    return stage.Child("Rest")->Rect()->Size().x;
  };
  EXPECT_EQ(rest(), 180);
  meter.SetHidden(true);
  // A width set while hidden takes no room yet; it counts once the element is shown, leaving 300 -
  // 200 = 100.
  meter.SetPreferredWidth(200);
  EXPECT_EQ(rest(), 300);
  meter.SetHidden(false);
  EXPECT_EQ(rest(), 100);
  // Goes back to the 120 from the content, not to the width set last.
  meter.ResetLayout();
  EXPECT_EQ(rest(), 180);
  // Both are now flexible with the same weight and share the 300 evenly.
  meter.ReplicateLayout(*stage.Child("Rest")->Get<LayoutElement>());
  EXPECT_EQ(rest(), 150);
}

TEST_F(LayoutHelpersTest, CellsFillTheirGrid) {
  stage.Load(R"({ "rect": { "sizeDelta": [320, 200] }, "components": [
      { "Engine.GridLayoutGroup": { "constraintCount": 3, "spacing": [10, 10] } },
      { "Foundation.GridLayoutCellSizeWidthAdjuster": { "CellAspectRatio": [4, 3] } } ] })");
  // Three columns with two gaps of 10 leave (320 - 20) / 3 = 100 for each, and 4:3 makes that 75
  // high. At a width of 170 it is 50 by 37.5.
  EXPECT_EQ(stage.Get<GridLayoutGroup>()->cellSize, glm::vec2(100, 75));
  stage.Rect()->SetSize({170, 200});
  Frames(1);
  EXPECT_EQ(stage.Get<GridLayoutGroup>()->cellSize, glm::vec2(50, 37.5f));
}

// A smaller z stands further left. B and C have the same z and keep the order of the children.
TEST_F(LayoutHelpersTest, SortsARowByDepth) {
  stage.Load(R"({ "rect": {}, "components": [ { "Foundation.HorizontalZSortedLayoutGroup": {} } ], "children": [
      { "name": "A", "rect": { "sizeDelta": [10, 10] }, "position": [0, 0, 2] },
      { "name": "B", "rect": { "sizeDelta": [10, 10] }, "position": [0, 0, 1] },
      { "name": "C", "rect": { "sizeDelta": [10, 10] }, "position": [0, 0, 1] } ] })");
  Frames(1);
  const auto left = [&](const char* name) { return stage.Child(name)->localPosition.x; };
  EXPECT_LT(left("B"), left("C"));
  EXPECT_LT(left("C"), left("A"));
}

TEST_F(LayoutHelpersTest, ChangesTheAnimationsWithTheScreen) {
  const char* states = R"({ "states": [ { "name": "Idle" }, { "name": "Show", "clip": "test_clips/ViewShow" } ] })";
  TestClips();
  // The three controllers have the same states, so the one being played can go on after each
  // change.
  const Bundle bundle(
      "shapes", {{"Tablet.animator.json", states}, {"Phone.animator.json", states}, {"Long.animator.json", states}});
  Screen::Set({1024, 768});
  stage.Load(R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1] }, "components": [ { "Engine.Animator": {} },
      { "Foundation.AspectRatioAnimatorAdjuster": { "animator": ".", "aspectRatioAnimators": [
          { "AspectRatio": [2, 1], "Animator": "Long" }, { "AspectRatio": [4, 3], "Animator": "Tablet" },
          { "AspectRatio": [16, 9], "Animator": "Phone" } ] } } ] })",
             &bundle);
  Animator& animator = *stage.Get<Animator>();
  EXPECT_EQ(animator.Controller()->name, "Tablet");
  animator.Play("Show", 0.5f);
  // The closest ratio wins: 3000 by 1000 has no entry of its own and stays with 2:1.
  const struct {
    glm::vec2 screen;
    const char* animations;
  } cases[] = {{{1920, 1080}, "Phone"}, {{2000, 1000}, "Long"}, {{3000, 1000}, "Long"}, {{1024, 768}, "Tablet"}};
  for (const auto& c : cases) {
    Screen::Set(c.screen);
    stage.Rect()->SetSize(c.screen);
    Frames(1, 0.01f);
    EXPECT_EQ(animator.Controller()->name, c.animations);
    EXPECT_EQ(animator.CurrentState().name, "Show");
    // The clip started at 0.5 and has to go on from there with each new controller; starting over
    // would put it near 0.
    EXPECT_NEAR(animator.CurrentState().normalizedTime, 0.55f, 0.05f);
  }
}

}  // namespace Foundation
