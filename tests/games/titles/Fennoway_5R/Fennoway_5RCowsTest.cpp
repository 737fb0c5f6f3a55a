/*
 * Checks a field of 25 one-cell reels and the two wilds, WX and WY, that walk across it. The
 * fixture wires reels, symbol pool, controller and meter by hand; the tests then feed the
 * controller server replies as JSON, spin where needed, and read landing order, symbols,
 * directions and meter. A cell's number is column * 5 + row, and cell 12, at column 2 and row 2,
 * is the barn, where a cow counts as off the reels. New places are compared with the ones before,
 * so the order of the replies matters.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/Fennoway_5R/FnwReelContainer.h"
#include "games/titles/Fennoway_5R/GrizzelThrummMoveDelay.h"

namespace Games::Fennoway_5R {
namespace {

// Shows a new value at once instead of counting up to it, so a test can read the meter right after
// UpdateTotalCows.
struct CowMeter : MeterBase {
  void SetValue(std::int64_t value) override { SetCurrentDisplayValue(value); }
  void ChangeValue(std::int64_t value) override { SetValue(value); }
};

// A pasture of 25 cells.
class Fennoway_5RCowsTest : public ReelArea {
 protected:
  Fennoway_5RCowsTest() {
    auto& list = stage.AddChild("More", false).Add<SymbolList>();
    for (const std::string name : {"A", "B", "C", "D", "E", "F", "G", "WX", "WY"}) {
      list.allSymbolReferences.push_back(&list.Owner().AddChild(name).Add<Symbol>());
      // Of these names just WX and WY are longer than one letter, so they alone get an entry in
      // symbolInfo.
      if (name.size() > 1) pool.symbolInfo.push_back({name, 0, {}});
    }
    pool.symbolList = &list;
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    reels.rowCount = 5;
    for (int i = 0; i < 25; ++i) {
      reels.reels.push_back(&AddReel(i));
      reels.reels.back()->spinDuration = 0.2f;
    }
    // Switched on only now, when the pool, its symbols and the 25 reels are in place.
    reels.Owner().SetActive(true);
    cows.reelContainer = &reels;
    cows.cowsRemainingMeter = &meter;
    parts.SetActive(true);
    Frames(1);
    reels.Initialize(1, SymbolNames(25, strip), {}, std::vector<int>(25));
  }
  void Spin() {
    reels.PrepareSpin();
    reels.Spin();
    reels.SetReelStops(std::vector<int>(25));
  }
  // Which cells land together, one wave after another.
  std::string Waves() {
    std::string waves;
    Object listener;
    bool landed = false;
    reels.ReelBounced.Add({&listener, [&](int reel) {
                             waves += std::to_string(reel) + " ";
                             landed = true;
                           }});
    while (!Is(reels.State(), ReelState::Stopped)) {
      Frames(1);
      // Cells that bounce within the same frame are one wave, so the slash comes once after such a
      // frame: 1 and 5 give "1 5 / ".
      if (std::exchange(landed, false)) waves += "/ ";
    }
    return waves;
  }
  void Say(const std::string& wilds) { cows.ForwardData(FromJson(wilds)); }
  // Wild2XLoc is the place of WX and Wild3XLoc that of WY, so Stand(3, 1, 1, 2) puts them on cells
  // 16 and 7.
  void Stand(int wxColumn, int wxRow, int wyColumn, int wyRow) {
    Say(fmt::format(
        R"({{ "SpinNum": 3, "Wild2XLoc": {{ "Column": {}, "Row": {} }}, "Wild3XLoc": {{ "Column": {}, "Row": {} }} }})",
        wxColumn, wxRow, wyColumn, wyRow));
  }
  std::string At(int reel) { return reels.Reel(reel)->GetSymbol(0)->symbolName; }

  // These are initialized in the order of their declaration and before the constructor's body, so
  // parts must come before the meter and the controller that are added to it.
  FnwReelContainer& reels = stage.AddChild("Reels", false).Add<FnwReelContainer>();
  SceneObject& parts = stage.AddChild("Parts", false);
  CowMeter& meter = parts.Add<CowMeter>();
  GrizzelThrummController& cows = parts.Add<GrizzelThrummController>();
};

// The cells of one wave share the sum of column and row: 3, 7, 11 and 15 all have the sum 3.
constexpr char allWaves[] = "0 / 1 5 / 2 6 10 / 3 7 11 15 / 4 8 12 16 20 / 9 13 17 21 / 14 18 22 / 19 23 / 24 / ";

}  // namespace

TEST_F(Fennoway_5RCowsTest, TheCellsLandInWavesFromCornerToCorner) {
  Spin();
  EXPECT_EQ(Waves(), allWaves);

  // Also when somebody has held them for a while.
  Spin();
  Frames(30);
  reels.SpinForever(true, std::vector<int>());
  Frames(60);
  reels.SpinForever(false, std::vector<int>());
  const std::string waves = Waves();
  // Waves hears only what lands after it is called, so the text is compared with the end of the
  // full order.
  EXPECT_TRUE(std::string(allWaves).ends_with(waves)) << waves;
}

TEST_F(Fennoway_5RCowsTest, OneCellThatIsTouchedLeavesTheOthersTheirOrder) {
  Spin();
  Frames(8);
  ASSERT_TRUE(reels.reels[1]->IsSpinning());
  reels.reels[1]->OnColliderDown();
  // Cell 1 is missing because its bounce is not heard while Waves listens. Its partner 5 still
  // lands as the second wave.
  EXPECT_EQ(Waves(), "0 / 5 / 2 6 10 / 3 7 11 15 / 4 8 12 16 20 / 9 13 17 21 / 14 18 22 / 19 23 / 24 / ");
}

TEST_F(Fennoway_5RCowsTest, StandWhereTheServerSaysAndWalkFromThere) {
  Stand(3, 1, 1, 2);
  cows.OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_EQ(At(16), "WX");
  EXPECT_EQ(At(7), "WY");
  EXPECT_EQ(meter.CurrentDisplayValue(), 2);

  // WX goes from column 3, row 1 to the barn, which is left and down, and that is her outro. WY
  // goes from column 1, row 2 to cell 1, left and up, and stays out.
  Stand(2, 2, 0, 1);
  EXPECT_EQ(cows.WxDirection(), GrizzelDirection::LeftDown);
  EXPECT_EQ(cows.WyDirection(), GrizzelDirection::LeftUp);
  EXPECT_TRUE(cows.IsWxOutro());
  EXPECT_FALSE(cows.IsWyOutro());
  cows.UpdateTotalCows();
  EXPECT_EQ(meter.CurrentDisplayValue(), 1);
  Spin();
  Waves();
  EXPECT_EQ(At(16) + At(7) + At(1), "AAWY");

  Stand(2, 2, 2, 2);
  EXPECT_TRUE(cows.AreAllOffReel());
  cows.UpdateTotalCows();
  EXPECT_EQ(meter.CurrentDisplayValue(), 0);
}

// Then nobody has left the barn yet, and the free games go on.
TEST_F(Fennoway_5RCowsTest, AreInTheBarnUntilBothHaveAPlace) {
  // Two replies lack a place, and the third has a row beyond the five. Its cell number would be 3
  // * 5 + 9 = 24, which still exists, so the number alone does not show that the place is wrong.
  for (const char* wilds : {R"({ "SpinNum": 0 })", R"({ "Wild2XLoc": { "Column": 3, "Row": 1 } })",
                            R"({ "Wild2XLoc": { "Column": 3, "Row": 9 }, "Wild3XLoc": { "Column": 1, "Row": 1 } })"}) {
    Stand(2, 2, 2, 2);
    Say(wilds);
    EXPECT_FALSE(cows.AreAllOffReel()) << wilds;
    EXPECT_TRUE(cows.CurrentPositions().IsWxCenter() && cows.CurrentPositions().IsWyCenter()) << wilds;
  }
}

TEST_F(Fennoway_5RCowsTest, AStepEndsWithItsSoundOrItsWayWhicheverIsLonger) {
  static const Bundle clips("cows", {{"Walk.clip.json", R"({ "length": 0.5 })"}});
  auto& sound = stage.AddChild("S").Add<TestStep>();
  auto& move = parts.AddChild("Move", false).Add<GrizzelThrummMoveDelay>();
  move.grizzelThrummController = &cows;
  move.movementAudioDelay = &sound;
  // One clip is enough, as WX walks one row up in both rounds, from 2 to 1 and then from 1 to 0.
  move.moveUpClip = clips.Get<Clip>("Walk");
  for (int i = 0; i < 25; ++i) {
    move.grizzelThrummReels.push_back(&move.Owner().AddChild("Cow", false).Add<ClipPlayer>());
  }
  move.Owner().SetActive(true);
  Frames(1);
  Object caller;
  const DelayCallback done{&caller, [](IDelayElement&) {}};
  Stand(3, 2, 1, 2);
  for (const bool isSoundLonger : {true, false}) {
    Stand(3, isSoundLonger ? 1 : 0, 1, 2);  // the other one stays
    move.PerformDelayAction(done);
    // The walk of 0.5 seconds is still going after 15 frames and over after 35. In the first round
    // the sound holds the step beyond that, in the second the sound ends first and the walk holds
    // it.
    Frames(15);
    if (!isSoundLonger) sound.Finish();
    EXPECT_TRUE(move.IsAwaited());
    Frames(20);
    EXPECT_EQ(move.IsAwaited(), isSoundLonger);
    sound.Finish();
    EXPECT_FALSE(move.IsAwaited());
  }
}

}  // namespace Games::Fennoway_5R
