#include "FromJson.h"
#include "games/bonuses/wilds/ChangedSymbols.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {
namespace {

class ChangedSymbolsTest : public SpinningReels {
 protected:
  ChangedSymbolsTest() {
    changes.reelContainer = &reels;
    changes.wild = "G";
    changes.landsAs = "F";
    Begin();
  }
  void Reply(const std::string& json) { changes.ForwardData(FromJson(json)); }
  bool Perform() {
    isOver = false;
    changes.PerformDelayAction({&changes, [this](IDelayElement&) { isOver = true; }});
    return isOver;
  }
  std::string Shown(int reel) { return Window(ReelAt(reel)).substr(1, 3); }

  ChangedSymbols& changes = parts.Add<ChangedSymbols>();
  bool isOver = false;
};

}  // namespace

TEST_F(ChangedSymbolsTest, ComeOneAfterAnother) {
  Reply(R"({ "Changes": [{ "Loc": [0, 0] }, { "Loc": [2, 1], "Symbol": "C" }, { "Symbol": "A" }] })");
  EXPECT_FALSE(Perform());
  EXPECT_EQ(Shown(0), "ABC");
  while (Shown(0) == "ABC") Frames(1);
  EXPECT_EQ(Shown(0), "GBC");
  EXPECT_EQ(Shown(2), "ABC");
  while (!isOver) Frames(1);
  EXPECT_EQ(Shown(2), "ACC");
  EXPECT_TRUE(Perform()) << "they have come already";
}

TEST_F(ChangedSymbolsTest, AreInPlaceForWhoeverIsInAHurry) {
  Reply(R"({ "At": [1, 1], "Changes": [{ "Loc": [0, 0] }, { "Loc": [9, 9] }, { "Loc": [1, 2] }] })");
  EXPECT_FALSE(Perform());
  changes.InterruptReset(true);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Shown(0) + Shown(1), "GBCABG");
}

TEST_F(ChangedSymbolsTest, LieThereAsTheReelsLand) {
  for (const bool isInAHurry : {false, true}) {
    StartSpin();
    Reply(R"({ "Changes": [{ "Loc": [1, 2], "Symbol": "C" }] })");
    reels.SetReelStops({0, 0, 0, 0});
    if (isInAHurry) reels.Slam();
    WaitForAll();
    EXPECT_EQ(Shown(0) + Shown(1), "ABCABF");
    Perform();
    changes.InterruptReset(true);
    EXPECT_EQ(Shown(1), "ABC");
  }
}

TEST_F(ChangedSymbolsTest, AreThereForWhoeverComesBack) {
  Reply(R"({ "Changes": [{ "Loc": [0, 0] }, { "Loc": [2, 1], "Symbol": "C" }] })");
  changes.AllDataForwarded("machine/info");
  EXPECT_EQ(Shown(0) + Shown(2), "GBCACC");
  EXPECT_TRUE(Perform()) << "his next spin brings others, or none";

  Reply(R"({ "Changes": [{ "Loc": [0, 1] }] })");
  changes.OnDataPathFailed("machine/spin");
  EXPECT_TRUE(Perform()) << "the latest reply counts";
}

// He looks at a place, and leaves everything as it is.
TEST_F(ChangedSymbolsTest, NeedNotBeThere) {
  EXPECT_TRUE(Perform());
  Reply(R"({ "At": [1, 1] })");
  EXPECT_FALSE(Perform());
  while (!isOver) Frames(1);
  EXPECT_EQ(Shown(1), "ABC");
}

}  // namespace Games::Shared
