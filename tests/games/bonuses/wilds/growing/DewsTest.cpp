/*
 * Plays wilds that grow cell by cell on the third reel and compares its symbols after each reply.
 * Most tests spin two or more times, because a reply is shown as a change from the sets that the
 * one before has left. Others cancel a spin, or ask the classes that depend on the dews: the swap
 * of symbols during wins, the fade over a bonus and the cells that must stay free.
 */
#include "DewReels.h"
#include "games/bonuses/wilds/growing/DewSteps.h"
#include "games/bonuses/wilds/growing/DewWins.h"
#include "games/bonuses/wilds/growing/NextDews.h"
#include "games/core/data/BetInfoForwarder.h"

namespace Games::Shared {
namespace {

class DewsTest : public DewReels<> {};

// Two sets, one at the top and one at the bottom, that will both grow into row 1. Until then the
// middle keeps its own symbol and the reel reads "WX B WY ".
constexpr char bothEnds[] = R"({ "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" } ], "AddedRow": 0, "NextRow": 1 },
                                        { "ActiveWilds": [ { "Row": 2, "Name": "WY" } ], "AddedRow": 2, "NextRow": 1 } ] })";
// The reply to follow bothEnds: both sets have added row 1 and share its WZ. Neither names a next
// row, so they grow no further.
constexpr char met[] =
    R"({ "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" }, { "Row": 1, "Name": "WZ" } ], "AddedRow": 1 },
                                   { "ActiveWilds": [ { "Row": 2, "Name": "WY" }, { "Row": 1, "Name": "WZ" } ], "AddedRow": 1 } ] })";

}  // namespace

TEST_F(DewsTest, KnowFromWhereTheyGrow) {
  const struct {
    std::vector<int> rows;
    int next, from;
  } sets[] = {{{0, 1}, 2, 1}, {{3, 1}, 2, 3}, {{0}, 3, 0}, {{0, 1}, -1, -1}};
  // The source need not touch the next row: {0} grows to 3 from 0. With {3, 1} both rows are
  // equally near to 2 and the answer is 3. Without a next row, -1, there is no source either.
  for (const auto& [rows, next, from] : sets) {
    std::vector<IDewSet::Wild> wilds;
    for (const int row : rows) wilds.emplace_back(row, "WX");
    EXPECT_EQ(IDewSet(wilds, rows.back(), next).EpandingFromRow, from);
  }
}

TEST_F(DewsTest, ComeGrowMeetAndLeaveTogether) {
  SpinWith(bothEnds);
  EXPECT_EQ(Reel2(), "WX B WY ");
  SpinWith(met);
  EXPECT_EQ(Reel2(), "WX WZ WY ");
  EXPECT_FALSE(dews.PresentationInProgress());
  SpinWith("{}");  // both leave with this one
  EXPECT_EQ(Reel2(), "A B C ");
  EXPECT_FALSE(dews.PresentationInProgress());
}

// Nobody waits for ever, whatever the server says of them or does not.
TEST_F(DewsTest, EndWhateverTheReplySays) {
  // A reply without dews leaves the sets as they are, while one that omits a set removes it. A set
  // may also turn up with two rows at once on another reel, or in row 7 of a reel that shows
  // three. In each case the presentation has to end.
  const struct {
    const char* name;
    const char* reply;
    const char* reel;
  } replies[] = {
      {"Nothing", "", "WX B WY "},
      {"FewerThanBefore",
       R"({ "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" } ], "AddedRow": 0, "NextRow": 1 } ] })", "WX B C "},
      {"NewOnesWithSeveralRows",
       R"({ "2": [], "1": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" }, { "Row": 1, "Name": "WX" } ], "AddedRow": 1 } ] })",
       "A B C "},
      {"ARowThatIsNone",
       R"({ "2": [ { "ActiveWilds": [ { "Row": 7, "Name": "WX" } ], "AddedRow": 7, "NextRow": 8 } ] })", "A B C "},
  };
  for (const auto& [name, reply, reel] : replies) {
    SCOPED_TRACE(name);
    // Clears what the last reply has left, so that every round starts from the same two sets.
    dews.DeleteItems();
    SpinWith(bothEnds);
    SpinWith(reply);
    EXPECT_FALSE(dews.PresentationInProgress());
    EXPECT_EQ(Reel2(), reel);
  }
}

// There is no way to show that the first set meets the others as it must.
TEST_F(DewsTest, GoOnWhenThreeMeetAtOnce) {
  // The first set is to grow into row 1, where the second already sits, and the second into row 0:
  // they cross. The third heads for row 1 as well and overlaps with the first.
  SpinWith(R"({ "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" } ], "AddedRow": 0, "NextRow": 1 },
                       { "ActiveWilds": [ { "Row": 1, "Name": "WY" } ], "AddedRow": 1, "NextRow": 0 },
                       { "ActiveWilds": [ { "Row": 2, "Name": "WZ" } ], "AddedRow": 2, "NextRow": 1 } ] })");
  EXPECT_EQ(Reel2(), "WX WY WZ ");
  SpinWith(bothEnds);
  // The conflict is logged, and the sets of the new reply are shown all the same.
  EXPECT_EQ(TakeLog(), "DEW sets should never 'Cross' and 'Overlap' on the same expand.\n");
  EXPECT_FALSE(dews.PresentationInProgress());
  EXPECT_EQ(Reel2(), "WX B WY ");
}

TEST_F(DewsTest, AreBackWhenTheSpinWasRefused) {
  SpinWith(bothEnds);
  SpinWith(met);
  StartSpin();
  Frames(60);  // all reels turn, and both sets have left
  // No reply has come for this spin. Cancelling it must bring back the sets that left when the
  // reels started.
  reels.CancelSpin();
  Frames(2);
  EXPECT_EQ(Reel2(), "WX WZ WY ");
  SpinWith("{}");
  EXPECT_EQ(Reel2(), "A B C ");

  SpinWith(met);
  dews.AllDataForwarded("machine/spin");  // that reply has spoken of them
  // The second call ends a reply that brought no dews while no spin was running. It must not wipe
  // out what a later cancelled spin has to restore.
  dews.AllDataForwarded("machine/spin");  // of dice
  StartSpin();
  Frames(60);
  reels.CancelSpin();
  Frames(2);
  EXPECT_EQ(Reel2(), "WX WZ WY ") << "dice have been thrown before";

  StartSpin();
  // The same call during a spin means the opposite: the server has answered and named no dews, so
  // the old sets are gone for good.
  dews.AllDataForwarded("machine/spin");  // has nothing to say
  reels.SetReelStops({0, 0, 0, 0});
  WaitForAll();
  Frames(2);
  EXPECT_EQ(Reel2(), "A B C ") << "that spin was not refused";

  SpinWith(bothEnds);
  // Deleting also drops what would be restored, so the cancelled spin below brings nothing back.
  dews.DeleteItems();  // the player has chosen another bet
  StartSpin();
  Frames(60);
  reels.CancelSpin();
  Frames(2);
  EXPECT_EQ(Reel2(), "A B C ");
}

// A win of the scatters shows what lies beneath, one of a line the wilds.
TEST_F(DewsTest, ShowEachWinInItsOwnWindow) {
  auto& beneath = parts.AddChild("Beneath").Add<SymbolWindowForwarder>();
  auto& above = parts.AddChild("Above").Add<SubstringSymbolWindowForwarder>();
  beneath.retreivalType = above.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  above.startingIndex = 1;
  SceneObject& object = parts.AddChild("Swap", false);
  auto& swap = object.Add<DewSwapSymbolElement>();
  swap.reelContainer = &reels;
  swap.showSymbolWindowForwarder = &beneath;
  swap.hideSymbolWindowForwarder = &above;
  object.SetActive(true);
  SpinWith(bothEnds);
  beneath.ForwardData(FromJson(R"({ "SymbolWindow": { "0": [], "1": [], "2": ["A", "B", "C"] } })"));
  above.ForwardData(FromJson(R"({ "SymbolWindow": { "0": [], "1": [], "2": ["WX1", "B", "WY"] } })"));

  const auto scatters = MakeCounted<IWinData>(), line = MakeCounted<IWinData>();
  scatters->WinName = "SC";
  line->WinName = "M1";
  // Cell 9,9 lies outside the reels and has to be passed over.
  scatters->SymbolLocations = line->SymbolLocations = {{2, 0}, {2, 2}, {9, 9}};
  int shown = 0;
  const WinCyclePresentationCallback count{&writer, [&](auto&, auto&) { ++shown; }};
  // No frame passes after Display or Stop, so the symbols must change within the call.
  swap.Display(scatters, count);
  EXPECT_EQ(Reel2(), "A B C ");
  swap.Stop(scatters);
  EXPECT_EQ(Reel2(), "WX B WY ");
  swap.Display(scatters, count);
  // The scatters are not stopped first. The line's win has to bring the wilds back by itself.
  swap.Display(line, count);
  EXPECT_EQ(Reel2(), "WX B WY ");
  // Two displays of the scatters and one of the line, each calling back once.
  EXPECT_EQ(shown, 3);
}

// Some bonuses are played in several replies. What has led there is seen until the last of them.
TEST_F(DewsTest, FadeOverWhatHasWonABonus) {
  SceneObject& object = parts.AddChild("Fade", false);
  auto& wins = object.Add<WinsForwarder>();
  auto& fade = object.Add<DelayedBonusDewFade>();
  fade.dewController = &dews;
  fade.winsForwarder = &wins;
  fade.reelContainer = &reels;
  object.SetActive(true);
  SpinWith(bothEnds);
  const auto bonus = MakeCounted<IWinData>();
  bonus->WinName = "BN";
  bonus->SymbolLocations = {{2, 0}, {9, 9}};
  // The round with true comes second because it leaves BN on the reel, where the other expects the
  // wild untouched.
  for (const bool lasts : {false, true}) {
    fade.moduleWithBonus = lasts;
    wins.ForwardWins(WinList{bonus});
    // Announces the next reply, whose list of wins is empty. Only with moduleWithBonus is the
    // earlier bonus remembered beyond this point, so that its cell can be covered.
    fade.PreDataForwarded("machine/spin");
    wins.ForwardWins(WinList());
    fade.PerformDelayAction({});
    EXPECT_EQ(Reel2(), lasts ? "BN B WY " : "WX B WY ");
  }
}

// What else lies on the symbols keeps off the cells into which they grow.
TEST_F(DewsTest, KeepTheirNextCellFree) {
  const auto next = Make<NextDews>();
  auto& bets = parts.AddChild("Bets").Add<BetInfoForwarder>();
  // Has to follow the data before the reply goes out, as it learns of the next cells from that.
  next->Follow(&data, &bets);
  Reply(bothEnds);
  // Only the cell still to be entered counts. Row 0 is already taken by a wild, and reel 1 has no
  // set.
  EXPECT_TRUE(next->GrowInto(2, 1));
  EXPECT_FALSE(next->GrowInto(2, 0));
  EXPECT_FALSE(next->GrowInto(1, 1));
  Reply("{}");
  EXPECT_FALSE(next->GrowInto(2, 1));
}

}  // namespace Games::Shared
