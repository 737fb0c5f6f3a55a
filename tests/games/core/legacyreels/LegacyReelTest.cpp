/*
 * Runs three legacy reels through whole spins and checks what is seen, which state they end in and
 * in which order the game is told. The plain tests call the container directly and read the
 * symbols by height. The parameterized test plays a short script of letters through Do() and
 * compares the diary with the expected events. A spin needs Begin() first and then its stops,
 * unless it is cancelled.
 */
#include "LegacyReels.h"

namespace Games::Shared {

namespace {

class LegacyReelTest : public LegacyReels<> {};

struct LegacySpin {
  const char* name;
  const char* script;  // each letter is one thing that happens, a dot is half a second
  const char* events;
  // Seconds before each reel starts, counted from the start of the reel before it: with {0, 0.6,
  // 0} the third reel also waits for the second.
  std::vector<float> startDelays = {0, 0, 0};
};
void PrintTo(const LegacySpin& spin, std::ostream* out) { *out << spin.name; }

class LegacySpinTest : public LegacyReelTest, public testing::WithParamInterface<LegacySpin> {
 protected:
  void Do(char step) {
    switch (step) {
      case 's':
        return reels.Spin();
      case 'r':  // the server's reply
        return reels.SetReelStops({5, 5, 5});
      case 'x':
        return reels.Slam();
      case '0':  // the player touches that reel
        return ReelAt(0).OnColliderDown();
      case 'f':
        return reels.SpinForever(true, std::vector<int>{1});
      case 'e':
        return reels.SpinForever(false, std::vector<int>());
      case 'c':
        return reels.CancelSpin();
      case '.':
        return Frames(30);
      case '|':
        // Copies the bar into the diary, so the expected events show what came before and after
        // that moment of the script.
        diary += "| ";
    }
  }
};

}  // namespace

TEST_F(LegacyReelTest, ShowsItsStopWhereverThatIs) {
  Begin();
  for (int offset = 0; offset < 3; ++offset) {
    ReelAt(0).reelOffset = offset;
    // The two values always add up to 1, so all three settings must give the same picture. At
    // offset 2 the index is -1.
    ReelAt(0).symbolMountStopIndex = 1 - offset;
    for (int stop = 0; stop < 7; ++stop) {
      reels.Initialize(3, {strip, strip, strip}, {}, {stop, 0, 0});
      std::string expected;
      // Five places are seen, one above and one below the three rows. Adding 7 keeps the index
      // from going negative: stop 0 and row -1 give 6, so the picture is "GABCD".
      for (int row = -1; row <= 3; ++row) expected += strip[(stop + row + 7) % 7];
      EXPECT_EQ(Seen(0), expected) << offset;
      std::string displayed;
      for (const auto& symbol : ReelAt(0).DisplayingSymbolsWithHalfStops()) displayed += symbol->symbolName;
      EXPECT_EQ(displayed, expected) << offset;
    }
  }
}

// A clip or the places are missing in the content. The other reels turn, and the spin ends.
TEST_F(LegacyReelTest, LandsThoughSomeReelsCannotTurn) {
  reels.reels[0].spinAnimation = {};
  ReelAt(1).symbolMountPoints.clear();
  Begin();
  reels.Spin();
  Frames(60);
  reels.SetReelStops({2, 3, 4});
  Frames(120);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
  EXPECT_EQ(Seen(2), "DEFGA");
  diary.clear();
}

TEST_F(LegacyReelTest, WaitsForTheStopsOfItsOwnSpin) {
  Begin();
  reels.SetReelStops({5, 5, 5});  // of a free game that is played elsewhere
  reels.PrepareSpin();
  reels.Spin();
  // Two seconds pass without a landing, because stops that came before PrepareSpin() do not count
  // for this spin.
  Frames(120);
  EXPECT_EQ(reels.State(), ReelState::Spinning);
  reels.SetReelStops({2, 3, 4});
  Frames(120);
  EXPECT_EQ(Seen(2), "DEFGA");
  diary.clear();
}

TEST_F(LegacyReelTest, TurnsItsStripPastTheWindowBothWays) {
  for (const auto direction : {SpinDirection::FORWARD, SpinDirection::BACKWARD}) {
    reels.spinSettings.spinDirection = direction;
    Begin();
    reels.Spin();
    // The strip is written twice so that windows across its end, such as "GAB", are found too.
    const std::string round = "ABCDEFGABCDEFG";
    std::string order;
    for (int i = 0; i < 40; ++i) {
      Frames(1);
      const std::string window = Seen(0).substr(1, 3);
      EXPECT_NE(round.find(window), round.npos) << window;
      // Notes the top row only when it changes. The clip moves one position in 0.1 seconds, or 6
      // frames, so 40 frames give more than the four letters compared below.
      if (!order.ends_with(window[0])) order += window[0];
    }
    const bool forward = direction == SpinDirection::FORWARD;
    EXPECT_EQ(order.substr(0, 4), forward ? "AGFE" : "ABCD");
    reels.SetReelStops({2, 3, 4});
    for (std::string before = Seen(0).substr(1, 3), now; reels.State() != ReelState::Stopped; before = now) {
      Frames(1);
      now = Seen(0).substr(1, 3);
      // Going forward, "ABC" may become "GAB", so the lower two rows must be the former upper two.
      // Backward it becomes "BCD" and the comparison is turned round. A jump by two rows while
      // landing would fail here.
      const bool hasMoved = forward ? now.substr(1) == before.substr(0, 2) : now.substr(0, 2) == before.substr(1);
      EXPECT_TRUE(now == before || hasMoved) << before << " " << now;  // nothing changes while it is seen
    }
    EXPECT_EQ(Seen(0), "BCDEF");
    EXPECT_EQ(Seen(2), "DEFGA");
  }
}

TEST_P(LegacySpinTest, TellsTheGameInOrder) {
  for (size_t i = 0; i < reels.reels.size(); ++i) {
    reels.reels[i].startDelay = GetParam().startDelays[i];
    // With 0.2 seconds between landings and a bounce of 0.25, landings and stops interleave: land0
    // at 0, land1 at 0.2, stop0 at 0.25, land2 at 0.4, stop1 at 0.45 and stop2 at 0.65.
    reels.reels[i].stopDelay = i ? 0.2f : 0;
    reels.reels[i].windAnimation = clips.Get<Clip>("Wind");
    reels.reels[i].bounceAnimation = clips.Get<Clip>("Bounce");
  }
  Begin();
  for (const char* step = GetParam().script; *step; ++step) Do(*step);
  EXPECT_EQ(diary, GetParam().events);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
}

// A slam before the reply is told at once, but the reels land only when the stops arrive. If some
// reels still wait to start, a slam without a reply starts them early, and one with a reply lands
// them without a start. Touching a reel slams that one alone, so there is no "slam-1". A cancelled
// spin stops without landing and within the call itself, as no frame follows the "c". A reel that
// had not started then tells its stop after "end".
INSTANTIATE_TEST_SUITE_P(
    Spins, LegacySpinTest,
    testing::Values(
        LegacySpin{"Plain", "sr.|......", "first start0 start1 start2 all | land0 land1 stop0 land2 stop1 stop2 end "},
        LegacySpin{"LateReply", "s........|r....",
                   "first start0 start1 start2 all | land0 land1 stop0 land2 stop1 stop2 end "},
        LegacySpin{"Slammed", "sr.|x..",
                   "first start0 start1 start2 all | slam0 land0 slam1 land1 slam2 land2 slam-1 "
                   "stop0 stop1 stop2 end "},
        LegacySpin{
            "SlammedBeforeTheReply", "s.|x..|r..",
            "first start0 start1 start2 all | slam0 slam1 slam2 slam-1 | land0 land1 land2 stop0 stop1 stop2 end "},
        LegacySpin{"SlammedWhileSomeWait",
                   "sr.|x..",
                   "first start0 | slam0 land0 slam1 land1 slam2 land2 slam-1 stop0 stop1 stop2 end ",
                   {0, 2, 2}},
        LegacySpin{
            "SlammedWhileSomeWaitForTheReply",
            "s.|x..|r..",
            "first start0 | slam0 slam1 slam2 slam-1 start1 start2 all | land0 land1 land2 stop0 stop1 stop2 end ",
            {0, 2, 2}},
        LegacySpin{"TouchedWhileSomeWait",
                   "sr.|0.......",
                   "first start0 | slam0 land0 stop0 start1 start2 all land1 "
                   "land2 stop1 stop2 end ",
                   {0, 0.6f, 0}},
        LegacySpin{"Held", "sr.f........|e....",
                   "first start0 start1 start2 all land0 land2 stop0 stop2 | land1 stop1 end "},
        LegacySpin{"Cancelled", "s.|c", "first start0 start1 start2 all | stop0 stop1 stop2 end "},
        LegacySpin{"CancelledWhileOneWaits", "s.|c", "first start0 start1 | stop0 stop1 end stop2 ", {0, 0, 2}}),
    [](const auto& spin) { return spin.param.name; });

}  // namespace Games::Shared
