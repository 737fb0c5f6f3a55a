#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/WinPresentationTest.h"
#include "games/titles/JorvaneSafari_5R/SafariChips.h"
#include "games/titles/JorvaneSafari_5R/SafariWins.h"

namespace Games::JorvaneSafari_5R {

namespace {

// Three reels with a wild in the middle, and one line over them.
class JorvaneSafari_5RWinsTest : public SymbolRowTest {
 protected:
  JorvaneSafari_5RWinsTest() {
    lines.reelHeight = 1;
    lines.reelContainer = &row;
    for (int reel = 0; reel < 3; ++reel) boxes.push_back(&AddLine());
    lines.winBoxes = boxes;
    auto& line = AddLine().Owner().Add<LegacyPayline>();
    for (int reel = 0; reel < 3; ++reel) line.winBoxes.push_back(boxes[reel]);
    lines.paylines = {&line};
    row.cells[1].symbol->symbolName = "WM";
    wild.Add<ClipPlayer>();
    Frames(1);
  }

  LineRenderer& AddLine() { return stage.AddChild("Line", false).Add<LineRenderer>(); }
  std::string Lit() const {
    std::string lit;
    for (const auto& box : boxes) lit += box->Owner().Active() ? '1' : '0';
    return lit;
  }

  std::vector<Ref<LineRenderer>> boxes;
  JorvaneSProgPaylineContainer& lines = stage.Add<JorvaneSProgPaylineContainer>();
  SceneObject& wild = row.cells[1].symbol->Owner();
};

}  // namespace

TEST_F(JorvaneSafari_5RWinsTest, FindsTheFrameOfAWild) {
  auto& first = wild.AddChild("First", false).Add<SpriteRenderer>();
  auto& known = wild.AddChild("Part").AddChild("WMWinBox", false).Add<SpriteRenderer>();
  auto& named = wild.AddChild("Mine", false).Add<SpriteRenderer>();
  const struct {
    const char* name;
    SpriteRenderer& frame;
  } cases[] = {{"", first}, {"Mine", named}, {"Nobody", known}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    lines.wildObjectName = each.name;
    lines.ShowPayline(0, {{0, 0}, {1, 0}, {2, 0}});
    EXPECT_EQ(Lit(), "101");
    for (const SpriteRenderer* const frame : {&first, &known, &named}) {
      EXPECT_EQ(frame->Owner().Active(), frame == &each.frame);
    }
    lines.HidePayline(0);
    EXPECT_FALSE(each.frame.Owner().Active());
  }
  lines.ShowWinBoxes(0, {{0, 0}, {1, 0}}, false);
  EXPECT_EQ(Lit(), "110") << "without a line all frames are plain";
}

TEST_F(JorvaneSafari_5RWinsTest, FramesAJackpotInsteadOfItsLine) {
  auto& wins = stage.Add<WinsForwarder>();
  auto& cycle = stage.AddChild("Cycle", false).Add<JorvaneSWinCycleController>();
  cycle.paylineContainer = &lines;
  cycle.winsForwarder = &wins;
  cycle.ignoreWait = true;
  cycle.Owner().SetActive(true);
  const auto jackpot = Win(0, {0, 1, 2}), line = Win(0, {0, 2});
  jackpot->WinType = line->WinType = WinType::LineWin;
  jackpot->WinName = "Prog3";
  jackpot->AwardValue = 100;
  wins.ForwardWins({line, jackpot});
  cycle.StartWinCycle();
  Frames(2);
  const auto& drawn = lines.paylines[0]->Owner();
  EXPECT_EQ(Lit(), "111");
  EXPECT_FALSE(drawn.Active());
  Frames(32);
  EXPECT_EQ(Lit(), "101");
  EXPECT_TRUE(drawn.Active());
}

// A chip that has faded stays small for whoever asks, until it lies on another symbol.
class JorvaneSafari_5RChipTest : public StepTest {};

TEST_F(JorvaneSafari_5RChipTest, FadesOnceAndComesBack) {
  auto& available = stage.AddChild("Available").Add<SetableCondition>();
  auto& chip = stage.AddChild("Chip").Add<JVSMatch3OverlayChip>();
  chip.jackpotAvailability = &available;
  chip.kingStackShrinkDelay = &Step('o');
  chip.kingStackDimShrinkDelay = &Step('d');
  chip.kingStackFadeInDelay = &Step('I');
  available.SetPasses(true);
  chip.OnSpawn(stage, "Match3", true, false);
  chip.FadeInKingStack(Done());
  EXPECT_EQ(Diary(), ".") << "it is there";
  chip.FadeOutKingStack(Done());
  chip.FadeOutKingStack(Done());
  EXPECT_EQ(Diary(), "o..");
  EXPECT_TRUE(chip.IsShrunk);
  chip.FadeInKingStack(Done());
  EXPECT_EQ(Diary(), "I") << "it takes its time";
  Step('I').Finish();
  EXPECT_EQ(Diary(), ".");
  EXPECT_TRUE(chip.IsShrunk);
  chip.OnSpawn(stage, "Match3", true, false);
  EXPECT_FALSE(chip.IsShrunk);
  available.SetPasses(false);
  chip.FadeOutKingStack({});
  EXPECT_EQ(Diary(), "d");
}

}  // namespace Games::JorvaneSafari_5R
