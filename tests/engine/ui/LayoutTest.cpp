/*
 * Runs the layout groups over a table of cases and compares where the children end up. Each case
 * holds pieces of JSON that are put together into a group of 300 x 200 units; after a frame the
 * places of its children are written as one string and compared with the expected one. A second
 * frame must give the same string.
 */
#include <fmt/format.h>

#include "WorldTest.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/LinearLayoutGroup.h"

namespace {

// The group is a component's name with its settings, without the braces around them, and the
// children are the inside of a JSON array. The name becomes part of the test's name, so it must be
// unique and made of letters and digits.
struct Case {
  const char* name;
  const char* group;
  const char* children;
  const char* places;  // left, top, width and height of each, counted from the upper left corner of the group
};

class LayoutTest : public WorldTest, public testing::WithParamInterface<Case> {
 protected:
  // All children are listed, also those the layout passes over or that are switched off, so a case
  // can show that these were left where they were.
  static std::string PlacesIn(const SceneObject& group) {
    std::string places;
    const Rect area = group.Rect()->LocalRect();
    for (const auto& child : group.Children()) {
      Rect rect = child->Rect()->LocalRect();
      const glm::vec2 at(child->localPosition), scale(child->localScale);
      // A group that shrinks its children does so by their scale, which the local rect doesn't
      // contain. A rect from -145 to 145 at a scale of 0.5 covers only 145 units.
      rect = {rect.min * scale, rect.max * scale};
      places += fmt::format("{}{} {} {} {}", places.empty() ? "" : ", ", at.x + rect.min.x - area.min.x,
                            area.max.y - at.y - rect.max.y, rect.Size().x, rect.Size().y);
    }
    return places;
  }
};

// Takes any number of arguments because braces don't keep the preprocessor from splitting at the
// commas between the fields. The # turns them back into text with the commas in place.
#define SIZE(...) R"({ "rect": {}, "components": [ { "Engine.LayoutElement": )" #__VA_ARGS__ "} ] }"

}  // namespace

TEST_P(LayoutTest, PlacesChildren) {
  // Doubled braces are plain ones to fmt; the single pairs take the group and its children.
  stage.Load(
      fmt::format(R"({{ "rect": {{ "sizeDelta": [300, 200] }}, "components": [ {{ {} }} ], "children": [ {} ] }})",
                  GetParam().group, GetParam().children));
  Frames(1);
  EXPECT_EQ(PlacesIn(stage), GetParam().places);
  // Places that depend on the result of the last frame would creep or jump here, for instance if
  // shrunken sizes were shrunk again.
  Frames(1);
  EXPECT_EQ(PlacesIn(stage), GetParam().places) << "in the second frame";
}

// Shrinking: 290 + 20 + 290 is 600 in a width of 300, so all is halved, the gap too, and the
// second child begins at 145 + 10 = 155. Sharing: 300 - 60 - 30 leaves 210, split 1 to 2 into 70
// and 140, the latter on top of the preferred 30. Too little room: the least sizes take 150, and
// the other 150 cover half of what is wanted beyond them, giving 100 + 100 and 50 + 50. Growing
// cells: two rows could be 100 high each but stop at 80, and a largest width of 0 leaves the width
// alone.
INSTANTIATE_TEST_SUITE_P(
    Groups, LayoutTest,
    testing::Values(
        Case{"RowWithSizesOfItsChildren",
             R"("Engine.LinearLayoutGroup": { "spacing": 10, "padding": { "left": 5, "top": 20 } })",
             R"({ "rect": { "sizeDelta": [50, 40], "pivot": [0, 1] } }, { "rect": { "sizeDelta": [30, 60] } })",
             "5 20 50 40, 65 20 30 60"},
        Case{"RowToTheLowerRight", R"("Engine.LinearLayoutGroup": { "alignment": "LowerRight" })",
             R"({ "rect": { "sizeDelta": [50, 40] } }, { "rect": { "sizeDelta": [30, 60] } })",
             "220 160 50 40, 270 140 30 60"},
        Case{"WithoutRoomTheyShrink",
             R"("Engine.LinearLayoutGroup": { "spacing": 20, "alignment": "MiddleCenter", "shrinks": true })",
             R"({ "rect": { "sizeDelta": [290, 40] } }, { "rect": { "sizeDelta": [290, 40], "pivot": [1, 0.5] } })",
             "0 90 145 20, 155 90 145 20"},
        Case{"FlexibleOnesShareTheRest", R"("Engine.LinearLayoutGroup": {})",
             SIZE({"preferredWidth" : 60, "preferredHeight" : 50}) "," SIZE({
               "flexibleWidth" : 1,
               "flexibleHeight" : 1
             }) "," SIZE({"preferredWidth" : 30, "flexibleWidth" : 2, "preferredHeight" : 900}),
             "0 0 60 50, 60 0 70 200, 130 0 170 200"},
        Case{"TooLittleRoom", R"("Engine.LinearLayoutGroup": {})",
             SIZE({"minWidth" : 100, "preferredWidth" : 300}) "," SIZE({"minWidth" : 50, "preferredWidth" : 150}),
             "0 0 200 0, 200 0 100 0"},
        Case{"ColumnWithOneThatIsLeftAloneAndOneSwitchedOff",
             R"("Engine.LinearLayoutGroup": { "isColumn": true, "alignment": "UpperCenter", "spacing": 5 })",
             R"({ "rect": { "sizeDelta": [100, 30] } },
                { "rect": { "sizeDelta": [10, 10] }, "components": [ { "Engine.LayoutElement": { "ignoreLayout": true } } ] },
                { "rect": { "sizeDelta": [10, 10] }, "active": false }, { "rect": { "sizeDelta": [60, 30] } })",
             "100 0 100 30, 145 95 10 10, 145 95 10 10, 120 35 60 30"},
        Case{
            "ThePriorityDecides", R"("Engine.LinearLayoutGroup": {})",
            R"({ "rect": {}, "components": [ { "Engine.LayoutElement": { "preferredWidth": 90, "preferredHeight": 9, "layoutPriority": 0 } },
                                              { "Engine.LayoutElement": { "preferredWidth": 40 } } ] })",
            "0 0 40 9"},
        Case{
            "GroupsInGroups", R"("Engine.LinearLayoutGroup": { "isColumn": true })",
            R"({ "rect": {}, "components": [ { "Engine.LinearLayoutGroup": { "spacing": 4, "padding": { "top": 3 } } } ],
                  "children": [ { "rect": { "sizeDelta": [20, 30] } }, { "rect": { "sizeDelta": [20, 10] } } ] },)" SIZE(
                {"flexibleWidth" : 1, "flexibleHeight" : 1}),
            "0 0 44 33, 0 33 300 167"},
        Case{
            "GridWithFixedColumns",
            R"("Engine.GridLayoutGroup": { "constraintCount": 2, "cellSize": [100, 40], "spacing": [10, 20], "alignment": "UpperCenter" })",
            R"({ "rect": {} }, { "rect": {} }, { "rect": {} })", "45 0 100 40, 155 0 100 40, 100 60 100 40"},
        Case{"GridWithFixedRows",
             R"("Engine.GridLayoutGroup": { "constraintCount": 2, "hasFixedRows": true, "cellSize": [50, 50] })",
             R"({ "rect": {} }, { "rect": {} }, { "rect": {} })", "0 0 50 50, 50 0 50 50, 0 50 50 50"},
        Case{"GridWhoseCellsGrow",
             R"("Engine.GridLayoutGroup": { "constraintCount": 2, "cellSize": [100, 40], "largestCell": [0, 80] })",
             R"({ "rect": {} }, { "rect": {} }, { "rect": {} })", "0 0 100 80, 100 0 100 80, 0 80 100 80"}),
    [](const auto& each) { return each.param.name; });
