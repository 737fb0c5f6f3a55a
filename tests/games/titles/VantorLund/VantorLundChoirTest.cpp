/*
 * Builds small parts of the game from bare components on a stage, with no server, and feeds them
 * parsed JSON or direct calls. The fifteen cells are numbered down each column, so cell 7 is
 * column 2, row 1, and each cell is a reel of its own. Forwarders pass the data on, reels and
 * sounds react, and the tests read back symbols, overlays, queues or a diary. Components that need
 * references at start are added inactive, wired up and then activated.
 */
#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/VantorLund/VantorExpandingWilds.h"
#include "games/titles/VantorLund/VantorRespinSteps.h"
#include "games/titles/VantorLund/VantorSounds.h"

namespace Games::VantorLund {
namespace {

class VantorLundChoirTest : public ReelArea {
 protected:
  template <class T>
  T& Add(const char* name) {
    return stage.AddChild(name).Add<T>();
  }
  // Strips of bottles, and of others.
  void PutChoir(IndividualReelContainer& choir, const std::vector<std::string>& symbols) {
    auto& list = stage.AddChild("More", false).Add<SymbolList>();
    for (const char* name : {"B1", "F1", "WW", "WB"}) {
      auto& symbol = list.Owner().AddChild(name).Add<VantorSymbol>();
      symbol.symbolName = name;
      // The overlay starts hidden, so HasSub is true only after the code under test has switched
      // it on.
      symbol.SubSymbolOverlay = &symbol.Owner().AddChild("Sub", false);
      list.allSymbolReferences.push_back(&symbol);
      pool.symbolInfo.push_back({name, 0, {}});
    }
    pool.symbolList = &list;
    choir.symbolPool = &pool;
    SymbolNames strips;
    // One reel and one strip for each cell. A strip holds a single symbol, so stop 0 is the one
    // stop there is and the symbol shown is known beforehand.
    for (int cell = 0; cell < 15; ++cell) {
      choir.reels.push_back(&AddReel<VantorReel>(cell));
      strips.push_back({symbols[cell]});
    }
    // The tests hand the choir over inactive; it is switched on once its pool and reels are in
    // place, and initialized a frame later.
    choir.Owner().SetActive(true);
    Frames(1);
    choir.Initialize(1, strips, {}, std::vector<int>(15));
  }
  static bool HasSub(const Reel& reel) { return reel.GetSymbol(0).As<VantorSymbol>()->SubSymbolOverlay->Active(); }
};

// Makes HasPotentialWinningPayline callable from the test; Sounds below does the same for
// GetWinAudio.
struct Smarts : VantorBonusSmartController {
  using VantorBonusSmartController::HasPotentialWinningPayline;
};

struct Sounds : VantorSymbolSoundController {
  using VantorSymbolSoundController::GetWinAudio;
};

struct Bets : Component, virtual IBetInfoForwarder {
  void ForwardParsedData(const IBetInfo& bet) override { ForwardBetInfo(bet); }
};

// A condition the test can flip by hand, standing for whether the dearer bet is on.
struct DearerBet : Component, virtual IConditional {
  bool Passes() const override { return isActive; }
  bool isActive = false;
};

}  // namespace

TEST_F(VantorLundChoirTest, RespinsArePlayedInTheirOrder) {
  auto& respins = Add<VantorRespinDataForwarder>("Respins");
  std::string told;
  Object listener;
  respins.RespinOverlayDataReceived.Add({&listener, [&](const Cells& marked) {
                                           // Notes how many cells are marked and whether reels are
                                           // waiting in the queue. The first data gives "2-", as
                                           // its own reels are not yet queued when listeners are
                                           // told; the second gives "0+", because 4 and 7 are
                                           // waiting by then.
                                           told += std::to_string(marked.size()) + (respins.ReelsInQueue() ? "+" : "-");
                                         }});
  respins.ForwardData(FromJson(R"({ "OverlayLocations": [1, 7], "ReelsToSpin": [4, 7] })"));
  respins.ForwardData(FromJson(R"({ "ReelsToSpin": [5] })"));
  EXPECT_EQ(told, "2-0+");
  respins.SetupForNextSpin();
  EXPECT_EQ(respins.ReelsToSpin, (Cells{4, 7}));
  // A refused spin must not use up its respin: the next setup yields 4 and 7 again, and 5 comes
  // after that.
  respins.SpinRefused();
  respins.SetupForNextSpin();
  EXPECT_EQ(respins.ReelsToSpin, (Cells{4, 7}));
  respins.SetupForNextSpin();
  EXPECT_EQ(respins.ReelsToSpin, Cells{5});
  EXPECT_EQ(respins.CheckNextInQueue(), std::nullopt);
  // With the queue empty, setting up clears ReelsToSpin, so the cells of the last respin are not
  // spun once more.
  respins.SetupForNextSpin();
  EXPECT_TRUE(respins.ReelsToSpin.empty());
}

TEST_F(VantorLundChoirTest, InARespinOnlyItsCellsTurnWhateverTheirOrder) {
  auto& respins = Add<VantorRespinDataForwarder>("Respins");
  auto& choir = stage.AddChild("Choir", false).Add<VantorRespinReelContainer>();
  choir.respinDataForwarder = &respins;
  choir.respinReelContainer = true;
  PutChoir(choir, std::vector<std::string>(15, "F1"));
  KeepDiary(choir);
  respins.ForwardData(FromJson(R"({ "OverlayLocations": [4], "ReelsToSpin": [7, 4] })"));
  respins.SetupForNextSpin();
  choir.PrepareSpin();
  choir.Spin();
  // One stop for two turning reels does not fit, so it must be ignored and nothing may land yet.
  // The two stops that follow are taken.
  choir.SetReelStops({0});  // not theirs
  EXPECT_FALSE(choir.WillLand());
  choir.SetReelStops({0, 0});
  Frames(150);
  // Both starting and landing follow the order of ReelsToSpin, 7 before 4, and not the order of
  // the cells.
  EXPECT_EQ(diary, "first start7 start4 all land7 stop7 land4 stop4 end ");
  // Cell 4 is among the OverlayLocations and gets its overlay; cell 7 turned too but is not
  // marked.
  EXPECT_TRUE(HasSub(*choir.reels[4]));
  EXPECT_FALSE(HasSub(*choir.reels[7]));
  EXPECT_EQ(choir.reels[4]->SpinDuration(), 0.5f);  // its own, as the choir sets none
}

TEST_F(VantorLundChoirTest, ArrowsPointToWhoHasNoHiccupsYet) {
  auto& cell = stage.AddChild("Cell4Anchor").AddChild("Arrows");
  for (const char* name : {"Up", "Right", "Down", "Left"}) cell.AddChild(name);
  auto& arrows = cell.Add<VantorReelArrows>();
  // Nothing but the anchor's name tells the arrows that they belong to cell 4. Its neighbours are
  // 3 above, 5 below, 1 to the left and 7 to the right; 5 and 1 are marked already, which leaves
  // Up and Right.
  arrows.AdjustAdjacentArrows({4, 5, 1});
  std::string seen;
  for (const auto& arrow : cell.Children()) seen += arrow->Active() ? arrow->name + " " : "";
  EXPECT_EQ(seen, "Up Right ");
}

TEST_F(VantorLundChoirTest, ABottleBehindTheConductorStaysSeen) {
  auto& choir = stage.AddChild("Choir", false).Add<IndividualReelContainer>();
  std::vector<std::string> symbols(15, "F1");
  symbols[6] = "B1";
  PutChoir(choir, symbols);
  auto& wilds = Add<VantorExpansionsForwarder>("Wilds");
  auto& change = Add<DelayedChangeExpandingWildsSymbols>("Change");
  change.expandingWildsForwarder = &wilds;
  change.reelContainer = &choir;
  auto& window = Add<VantorSymbolWindowForwarder>("Window");
  window.expandingWildsForwarder = &wilds;
  window.symbolWindowDimensions = {3, 3, 3, 3, 3};
  Frames(1);
  wilds.ForwardData(FromJson(R"({ "SpinEffects": { "SymbolExpansions": { "7": [6, 8] } } })"));
  change.PerformDelayAction({});
  // The expansion from cell 7 covers 6 and 8. The bottle in 6 becomes WB and keeps its overlay, F1
  // in 8 becomes plain WW, and cell 7 itself is not touched.
  EXPECT_EQ(choir.SymbolWindow()[2], (std::vector<std::string>{"WB", "F1", "WW"}));
  EXPECT_TRUE(HasSub(*choir.reels[6]));
  EXPECT_FALSE(HasSub(*choir.reels[8]));

  std::string strips;
  for (int cell = 0; cell < 15; ++cell) {
    strips += (cell ? ", \"" : "\"") + std::to_string(cell) + "\": [\"" +
              (cell == 7  ? "WE"
               : cell < 7 ? "B1"
                          : "F1") +
              "\"]";
  }
  window.ForwardData(FromJson("{ \"Reels\": { \"Strips\": {" + strips + "} } }"));
  window.ForwardData(FromJson(R"({ "SpinResult": { "ReelStops": [0,0,0,0,0,0,0,0,0,0,0,0,0,0,0] } })"));
  EXPECT_EQ(window.SymbolWindow()[1], (std::vector<std::string>{"B1", "B1", "B1"}));
  // The forwarder names WE in cell 7 as WW and the covered bottle in 6 as WB, while F1 in 8 keeps
  // its name. Column 1 has bottles too but no expansion, so they stay B1.
  EXPECT_EQ(window.SymbolWindow()[2], (std::vector<std::string>{"WB", "WW", "F1"}));

  // The next spin says nothing of him.
  const auto spin = FromJson(R"({ "SpinResult": { "ReelStops": [0,0,0,0,0,0,0,0,0,0,0,0,0,0,0] } })");
  // The wilds go first, since the window looks up the expansions when it works out its symbols.
  // This spin has none, so cell 6 must be B1 again and not WB from before.
  wilds.ForwardData(spin);
  window.ForwardData(spin);
  EXPECT_EQ(window.SymbolWindow()[2], (std::vector<std::string>{"B1", "WW", "F1"}));
}

TEST_F(VantorLundChoirTest, ABottlePopsOnlyWhereThreeMayStandInALine) {
  auto& choir = stage.AddChild("Choir", false).Add<IndividualReelContainer>();
  std::vector<std::string> symbols(15, "F1");
  for (const int cell : {1, 4, 8}) symbols[cell] = "B1";
  PutChoir(choir, symbols);
  PaylinesForwarder& lines = Add<PaylinesForwarder>("Lines");
  auto& smarts = Add<Smarts>("Smarts");
  smarts.reelContainer = &choir;
  smarts.paylineForwarder = &lines;
  Frames(1);
  // The bottles stand in column 0, row 1, column 1, row 1 and column 2, row 2. The first line runs
  // along row 1; the second takes row 0 twice and row 2 from then on.
  lines.PaylinesChanged({{1, 1, 1, 1, 1}, {0, 0, 2, 2, 2}});
  choir.FirstReelStarted();
  choir.ReelBounced(1);
  // The result is the number of bottles in line so far: 1 after cell 1 and 2 after cell 4. Once
  // cell 7 lands as F1 the line is broken and it drops to 0.
  EXPECT_EQ(smarts.HasPotentialWinningPayline(0, 1), 1);
  choir.ReelBounced(4);
  EXPECT_EQ(smarts.HasPotentialWinningPayline(1, 1), 2);
  choir.ReelBounced(7);  // the third one in the line is another
  EXPECT_EQ(smarts.HasPotentialWinningPayline(1, 1), 0);
  choir.ReelBounced(0);
  choir.ReelBounced(8);
  // Cell 8 is a bottle on the second line, but that line began with F1 in cell 0, so there is
  // nothing to pop for.
  EXPECT_EQ(smarts.HasPotentialWinningPayline(2, 2), 0);
}

TEST_F(VantorLundChoirTest, TheConductorIsHeardWithoutSoloistsWhenItIsWorthIt) {
  auto& conductor = Add<AudioHolder>("Conductor");
  auto& others = Add<AudioHolder>("Others");
  auto& bets = Add<Bets>("Bets");
  auto& dearer = Add<DearerBet>("Dearer");
  auto& sounds = stage.AddChild("Sounds", false).Add<Sounds>();
  sounds.winSounds = {{"WW", 3, &conductor}, {"", 3, &others}};
  sounds.betForwarder = &bets;
  sounds.threshold = 3;
  sounds.bonusBetPremium = 1.5f;
  sounds.bonusBetActiveCondition = &dearer;
  sounds.Owner().SetActive(true);
  Frames(1);
  bets.ForwardParsedData({.TotalWager = 100});

  IWinData win;
  win.SymbolLocations = {{0, 0}, {1, 0}, {2, 0}};
  const auto isConductorHeard = [&](std::int64_t coins, const std::string& last) {
    win.AwardValue = coins;
    // The sound is listed under WW although the window says WE, so the two must be treated as the
    // same symbol here.
    return sounds.GetWinAudio(win, {{"F1"}, {"WE"}, {last}}) == &conductor;
  };
  // The threshold of 3 times the wager of 100 makes 300, which is just enough; 299 is not.
  EXPECT_TRUE(isConductorHeard(300, "F1"));
  EXPECT_FALSE(isConductorHeard(299, "F1"));
  // Even 900 does not help when M1 is among the winning cells.
  EXPECT_FALSE(isConductorHeard(900, "M1"));
  dearer.isActive = true;
  // The premium raises the bar to 300 times 1.5, that is 450, so 449 falls short.
  EXPECT_FALSE(isConductorHeard(449, "F1"));
  EXPECT_TRUE(isConductorHeard(450, "F1"));
}

}  // namespace Games::VantorLund
