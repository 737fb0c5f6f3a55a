/*
 * Checks what marks the lines and symbols of a win: paylines, boxes around symbols, signs beside
 * the lines, and actions tied to a line. The marks are mostly children of the stage that start
 * inactive and have names of one letter, so Lit can give all that is lit as a single string, in
 * the order of the children. Containers are driven by Display and Stop as in a win cycle, or
 * directly by their own calls to show and hide.
 */
#include "WorldTest.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/Chiclets.h"
#include "games/core/wins/legacy/LegacyPaylineContainer.h"

namespace Games::Shared {

namespace {

class WinLightsTest : public WorldTest {
 protected:
  LineRenderer& AddLine(const std::string& name) { return stage.AddChild(name, false).Add<LineRenderer>(); }
  static Counted<IWinData> Win(WinType type, int index, std::vector<SymbolLocation> locations = {}) {
    const auto win = MakeCounted<IWinData>();
    win->WinType = type;
    win->WinIndex = index;
    win->SymbolLocations = std::move(locations);
    return win;
  }
  // The names of all that is lit.
  std::string Lit() const {
    // Only direct children of the stage count. Helpers hang below an object without a name, which
    // adds nothing to the string even while it is active.
    std::string lit;
    for (const auto& child : stage.Children()) lit += child->Active() ? child->name : "";
    return lit;
  }

  ColorsContainer& colors = stage.Add<ColorsContainer>();
  const Color red = colors.listOfColors.front();
  int reports = 0;
  const WinCyclePresentationCallback shown{
      &stage, [this](IWinCyclePresentationElement&, const Counted<IWinData>&) { ++reports; }};
};

struct Switch : ConditionalBase {};

}  // namespace

TEST_F(WinLightsTest, LightsTheLineOfAWin) {
  auto& container = stage.Add<PaylineContainer>();
  container.paylineColors = &colors;
  for (const char* name : {"a", "b", "c"}) {
    auto& line = AddLine(name).Owner().Add<Payline>();
    line.enableOffset = {0, 0, -2};
    container.paylines.push_back(&line);
  }
  colors.listOfColors.resize(2);
  const auto win = Win(WinType::LineWin, 2);
  container.Display(win, shown);
  EXPECT_EQ(Lit(), "c");
  EXPECT_EQ(container.paylines[2]->CurrentColor(), colors.listOfColors[1]) << "the last colour stands for all beyond";
  EXPECT_EQ(stage.Child("c")->localPosition.z, -2);
  EXPECT_FALSE(container.ShowPayline(2)) << "it is lit already";
  container.Stop(win);
  // A second stop must not take the offset away twice: z ends at 0, not at 2.
  container.Stop(win);
  EXPECT_EQ(Lit(), "");
  EXPECT_EQ(stage.Child("c")->localPosition.z, 0);

  container.Display(Win(WinType::ScatterWin, 1), shown);
  container.Display(Win(WinType::LineWin, 99), shown);
  EXPECT_EQ(Lit(), "");
  EXPECT_EQ(reports, 3) << "nobody waits for a line that isn't there";
  EXPECT_TRUE(container.ShowAllPaylines());
  EXPECT_FALSE(container.ShowAllPaylines());
  EXPECT_EQ(Lit(), "abc");
  EXPECT_TRUE(container.HideAllPaylines());
}

TEST_F(WinLightsTest, FramesTheSymbolsOfAnyWin) {
  auto& container = stage.Add<WinBoxContainer>();
  container.reelHeight = 2;
  for (const char* name : {"a", "b", "c", "d"}) container.winBoxes.push_back(&AddLine(name));
  container.listOfColorsContainer = {{WinType::LineWin, &colors}};
  // Boxes are counted reel by reel, at reel * reelHeight + row: {0, 1} is box 1 and {1, 0} is box
  // 2. Row 2 and reel 7 lie outside.
  const auto scatter = Win(WinType::ScatterWin, 0, {{0, 1}, {1, 0}, {0, 2}, {7, 0}});
  container.Display(scatter, shown);
  EXPECT_EQ(Lit(), "bc") << "and no frame for what cannot be seen";
  EXPECT_EQ(container.winBoxes[1]->startColor, Color());
  container.Display(Win(WinType::LineWin, 0, {{0, 1}}), shown);
  EXPECT_EQ(container.winBoxes[1]->startColor, red);
  container.Stop(scatter);
  EXPECT_EQ(Lit(), "");
  EXPECT_EQ(reports, 2);
}

TEST_F(WinLightsTest, FramesSymbolsOnReelsOfAnyHeight) {
  auto& container = stage.Add<WinBoxContainer_Gen2>();
  auto& condition = stage.Add<Switch>();
  auto& otherColors = stage.Add<ColorsContainer>();
  otherColors.listOfColors = {{0, 1, 1}};
  container.winBoxes = {{{&AddLine("a")}}, {{&AddLine("b"), &AddLine("c"), &AddLine("d")}}};
  // The first entry whose condition passes gives the colours, and one without a condition fits at
  // any time. While the switch is off the second entry is used; once it passes, the first comes
  // before it.
  container.colorContainers.resize(2);
  container.colorContainers[0].colors = &colors;
  container.colorContainers[0].condition = &condition;
  container.colorContainers[1].colors = &otherColors;
  EXPECT_EQ(container.Count(), 4);
  // Reel 0 has a single box, so its row 1 is left out, and row 2 of reel 1 is d.
  container.Display(Win(WinType::WaysWin, 0, {{0, 0}, {0, 1}, {1, 2}}), shown);
  EXPECT_EQ(Lit(), "ad");
  EXPECT_EQ(container.winBoxes[1].winBoxes[2]->startColor, otherColors.listOfColors[0]);
  condition.SetPasses(true);
  container.DisplayWinBox({1, 2}, WinType::WaysWin, 0);
  EXPECT_EQ(container.winBoxes[1].winBoxes[2]->startColor, red);
}

// Content has drawn one line. The machine has three, and the first one begins below.
TEST_F(WinLightsTest, FollowsTheLinesOfTheMachine) {
  auto& machine = stage.Add<PaylinesForwarder>();
  auto& boxes = stage.Add<WinBoxContainer>();
  boxes.reelHeight = 2;
  for (const char* name : {"a", "b", "c", "d"}) boxes.winBoxes.push_back(&AddLine(name));
  boxes.winBoxes[1]->Owner().localPosition = {0, -150, 0};
  boxes.winBoxes[2]->Owner().localPosition = {100, 0, 0};
  boxes.winBoxes[3]->Owner().localPosition = {100, -150, 0};
  SceneObject& object = stage.AddChild("", false);
  SceneObject& drawn = object.AddChild("Line", false);
  drawn.Add<LineRenderer>();
  auto& lines = object.Add<LegacyPaylineContainer>();
  lines.paylinesForwarder = &machine;
  lines.boxesOnTheWay = &boxes;
  lines.paylines = {&drawn.Add<LegacyPayline>()};
  lines.reelHeight = 2;
  auto& numbers = object.Add<HungBesideLines>();
  numbers.paylinesForwarder = &machine;
  for (int line = 0; line < 3; ++line) numbers.signs.push_back(&object.AddChild("Number"));
  object.SetActive(true);

  machine.PaylinesChanged({{1, 0}, {0, 0}, {0, 1}});
  EXPECT_EQ(drawn.Get<LineRenderer>()->points, (std::vector<glm::vec2>{{-50, -150}, {0, -150}, {100, 0}, {150, 0}}));
  EXPECT_TRUE(lines.ShowPayline(2, {{0, 0}, {1, 1}}));
  EXPECT_EQ(Lit(), "ad");
  std::vector<float> heights;
  for (const auto& number : numbers.signs) heights.push_back(number->localPosition.y);
  EXPECT_EQ(heights, (std::vector<float>{-75, 50, 100})) << "two lines begin above";
}

TEST_F(WinLightsTest, DoesMoreForALineThanToLightIt) {
  auto& container = stage.Add<PaylineContainer>();
  container.paylineColors = &colors;
  for (const char* name : {"a", "b"}) container.paylines.push_back(&AddLine(name).Owner().Add<Payline>());
  SceneObject& object = stage.AddChild("", false);
  auto& action = object.Add<PaylineDisplayAction>();
  action.paylineContainer = &container;
  action.associatedObjects = {&stage.AddChild("x", false), &stage.AddChild("y", false)};
  action.paylineShownDelay = &object.AddChild("+").Add<TestStep>();
  action.paylineHiddenDelay = &object.AddChild("-").Add<TestStep>();
  object.SetActive(true);
  TestStep::diary = "";
  // Index 1 picks both line b and object y. The plus comes from the step's diary, since the step
  // lies below the nameless object and isn't in Lit.
  container.ShowPayline(1);
  EXPECT_EQ(Lit() + TestStep::diary, "by+");
  container.HidePayline(1);
  EXPECT_EQ(Lit() + TestStep::diary, "+-");
}

}  // namespace Games::Shared
