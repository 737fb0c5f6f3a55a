/*
 * Drives wilds with counters over a grid of four reels and three rows, with replies written as
 * JSON and the reels run frame by frame. A reply goes to the data forwarder, the controller is
 * then told that all data has come, and the spin brings the new counters into view. The tests
 * cover counters that have to come back when a spin is cancelled, the row on which a scarab lands,
 * and unlocked symbols that turn wild unless a wild with a counter lies on them.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "TestCabinet.h"
#include "base/commands/play/Machines.h"
#include "games/core/reels/SpinningReels.h"
#include "games/titles/SphrDvl_5R/scarabs/SymbolFlip.h"

namespace Games::SphrDvl_5R {
namespace {

// Four reels, and a place for a wild with a counter over each of their cells.
class SphrDvl_5RWildsTest : public SpinningReels {
 protected:
  SphrDvl_5RWildsTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    // It is inactive until the list is full and the pool knows it, so that the pool does not start
    // with an empty list.
    SceneObject& more = stage.AddChild("Exhibits", false);
    auto& list = more.Add<SymbolList>();
    for (const char* name : {"M1", "M2", "F1", "WW"}) {
      auto& symbol = more.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      list.allSymbolReferences.push_back(&symbol);
    }
    auto& exhibits = more.Add<SymbolPool>();
    exhibits.symbolList = &list;
    reels.symbolPool = &exhibits;
    more.SetActive(true);
    wilds.reelContainer = &reels;
    wilds.wildDataForwarder = &data;
    for (int reel = 0; reel < 4; ++reel) {
      auto& container = parts.AddChild("Reel").Add<DovelCountdownWildSymbolContainer>();
      for (int row = 0; row < 3; ++row) {
        auto& wild = container.Owner().AddChild("Wild", false).Add<DovelCountdownWildSymbol>();
        // The place in the list is the row, and the place of the container in wildGrid is the
        // reel, so both have to be filled in order.
        container.wildGridReel.push_back(&wild);
      }
      wilds.wildGrid.push_back(&container);
    }
  }

  void BeginWithExhibits() {
    reels.Owner().SetActive(true);
    parts.SetActive(true);
    Frames(1);
    const std::vector<std::string> exhibitStrip = {"M1", "M2", "F1"};
    // All four reels get the same strip and stop at 0, so each shows M1, M2 and F1 from the top.
    // The expected windows further down rest on this.
    reels.Initialize(3, SymbolNames(4, exhibitStrip), {}, {0, 0, 0, 0});
  }
  // One on the second reel, and one on the third.
  void Reply(int second, int third) {
    std::string list;
    for (const auto& [reel, left] : {std::pair(1, second), {2, third}}) {
      // A negative number leaves the wild out of the reply. Zero does not: such a wild is still
      // there for its last spin.
      if (left < 0) continue;
      // fmt needs the braces of the JSON doubled. The locations are columns 1 and 2 on row 1,
      // since columns count from 0.
      list +=
          (list.empty() ? "" : ", ") + fmt::format(R"({{ "Location": {{ "Column": {}, "Row": 1 }}, "SpinsRemaining": {},
                  "MaxLifeTime": 3, "Multiplier": 2, "Symbol": "CW" }})",
                                                   reel, left);
    }
    data.ForwardData(FromJson(R"({ "PersistentCdWilds": { "Base_CdWilds": [)" + list + "] } }"));
    wilds.AllDataForwarded(ServerCommands::GetSpinResult);
  }
  std::string Counters() const {
    std::string counters;
    for (const auto& wild : wilds.GetActiveWilds()) counters += std::to_string(wild->GetCounterValue()) + " ";
    return counters;
  }

  // Both are added before the body of the constructor runs, which then wires them. The parts are
  // activated in BeginWithExhibits, when everything is in place.
  CountdownWildDataForwarder& data = parts.Add<CountdownWildDataForwarder>();
  DovelCountdownWildController& wilds = parts.Add<DovelCountdownWildController>();
};

}  // namespace

// They count down before the server has heard of the spin.
TEST_F(SphrDvl_5RWildsTest, AreAsTheyWereWhenTheSpinWasRefused) {
  BeginWithExhibits();
  Reply(0, 2);
  Spin({0, 0, 0, 0});
  EXPECT_EQ(Counters(), "0 2 ");
  // The spin is refused once before the reels have started and once while they turn, and both ways
  // have to give back the same counters.
  for (const bool reelsHaveStarted : {false, true}) {
    reels.PrepareSpin();
    wilds.CountDown();
    // The wild at 0 leaves and the one at 2 goes to 1.
    EXPECT_EQ(Counters(), "1 ") << "the other one has left";
    if (reelsHaveStarted) reels.Spin();
    Frames(40);
    reels.CancelSpin();
    Frames(2);
    // Cancelling brings back the one that had left as well as the number of the other.
    EXPECT_EQ(Counters(), "0 2 ");
  }
  wilds.CountDown();
  // The count had gone from 2 to 1, but the reply says 3. The reply has the last word once the
  // spin lands.
  Reply(-1, 3);
  Spin({0, 0, 0, 0});
  EXPECT_EQ(Counters(), "3 ") << "wound up again, though no beetle has come";
  Reply(-1, -1);  // an empty list
  Spin({0, 0, 0, 0});
  EXPECT_EQ(Counters(), "");

  Reply(0, 2);
  Spin({0, 0, 0, 0});
  reels.PrepareSpin();
  wilds.CountDown();
  reels.Spin();
  // No new wilds were parsed before this call. It still marks the spin as answered, so what was
  // counted down must not be taken back.
  wilds.AllDataForwarded(ServerCommands::GetSpinResult);  // has nothing to say of them
  reels.SetReelStops({0, 0, 0, 0});
  WaitForAll();
  Frames(2);
  EXPECT_EQ(Counters(), "1 ") << "that spin was not refused";
}

TEST_F(SphrDvl_5RWildsTest, LandOnTheBestFreeRowOfTheLastReel) {
  auto& window = parts.AddChild("Window").Add<SymbolWindowForwarder>();
  auto& overlays = parts.AddChild("Overlays").Add<OverlayDataForwarder>();
  auto& scarabs = parts.AddChild("Scarabs").Add<DovelFreeGamesScarabDataForwarder>();
  window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  overlays.mathDeterminedPositions = true;
  overlays.symbolWindowForwarder = &window;
  scarabs.updatedSymbolWindow = &window;
  scarabs.overlayData = &overlays;
  // M1 and M2 share the first rank and F1 has the second. F2 is in neither, so its row is not to
  // be chosen.
  scarabs.symbolPriorites = {"M1 M2", "F1"};
  BeginWithExhibits();
  const auto land = [&] {
    // The reply names only the reel, 4. The row is worked out from the window and the priorities.
    scarabs.ForwardData(FromJson(R"({ "ScarabLevel": 2, "Winnings": { "ScarabWin": { "Locations": [[4]] } } })"));
    return scarabs.GetCurrentData().ScarabLocation;
  };
  window.ForwardData(
      FromJson(R"({ "SymbolWindow": { "0": [], "1": [], "2": [], "3": [], "4": ["F1", "M2", "F2", "M1"] } })"));
  // Each landing uses up its row: M2 on row 1, M1 on row 3, then F1 on row 0. After that no row is
  // left, which is told by -1.
  const SymbolLocation places[] = {{4, 1}, {4, 3}, {4, 0}, {4, -1}};
  for (const SymbolLocation& place : places) EXPECT_EQ(land(), place);
  // The orb lies on row 1, the second entry of the reel. That takes M2 out of the choice, and M1
  // on row 3 is next.
  overlays.ForwardData(FromJson(R"({ "Overlays": { "MathPosition": { "4": [ [], [ "Orb" ] ] } } })"));
  EXPECT_EQ(land(), (SymbolLocation{4, 3})) << "all rows are free again, but for that of the orb";
  overlays.ForwardData(FromJson(R"({ "Overlays": { "MathPosition": { "4": [] } } })"));
  // Taking the orb away does not give row 1 back. With row 3 used as well, F1 on row 0 is what
  // remains.
  EXPECT_EQ(land(), (SymbolLocation{4, 0})) << "that one has had its turn, too";
  scarabs.ForwardData(FromJson(R"({ "Winnings": {} })"));
  // A reply that does not name a level sets it to 0; the 2 from before is not kept.
  EXPECT_EQ(scarabs.GetCurrentData().ScarabLevel, 0);
}

// What a scarab unlocks is wild from the next spin on. A wild with a counter that has landed on it waits for it.
TEST_F(SphrDvl_5RWildsTest, ComeWhenTheirSymbolHasTurned) {
  auto& scarabs = parts.AddChild("Scarabs").Add<DovelFreeGamesScarabDataForwarder>();
  auto& games = parts.AddChild("Games").Add<DovelFreeGamesParameters>();
  auto& panel = parts.AddChild("Panel").Add<ScarabPresentationController>();
  auto& flip = parts.AddChild("Flip").Add<DovelSymbolSwapDelay>();
  panel.scarabData = &scarabs;
  panel.freeGamesParameters = &games;
  flip.reelContainer = &reels;
  flip.scarabWildController = &panel;
  flip.cdWildController = &wilds;
  wilds.scarabController = &panel;
  wilds.inFreeGames = true;
  wilds.canChangeBetStop = false;
  // With this name the wilds are read from "FreeGames_CdWilds", whereas the other tests send
  // theirs as "Base_CdWilds".
  data.featureName = "FreeGames";
  BeginWithExhibits();

  games.ForwardData(FromJson(R"({ "SpinResult": { "FreeGamesParameters": { "FreeGamesRemaining": 5 } } })"));
  const auto play = [&](int level, const char* wildsOfReply) {
    scarabs.ForwardData(FromJson(fmt::format(R"({{ "ScarabLevel": {} }})", level)));
    data.ForwardData(
        FromJson(fmt::format(R"({{ "PersistentCdWilds": {{ "FreeGames_CdWilds": [{}] }} }})", wildsOfReply)));
    wilds.AllDataForwarded(ServerCommands::GetSpinResult);
    Spin({0, 0, 0, 0});
    // The panel has to finish before the flip, which asks it for what has been unlocked.
    for (IDelayElement* step : {static_cast<IDelayElement*>(&panel), static_cast<IDelayElement*>(&flip)}) {
      bool isOver = false;
      step->PerformDelayAction({&writer, [&](IDelayElement&) { isOver = true; }});
      // The limit of 600 frames lets a step that does not end fail the test and not hang it.
      for (int frame = 0; frame < 600 && !isOver; ++frame) Frames(1);
      EXPECT_TRUE(isOver);
    }
  };
  play(1, "");
  EXPECT_EQ(panel.GetCurrentScarabLevel(), 1);
  // The level has just been reached, so M1 is still itself in this spin.
  EXPECT_EQ(reels.SymbolWindow()[1], (std::vector<std::string>{"M1", "M2", "F1"}));
  play(2, R"({ "Location": { "Column": 1, "Row": 0 }, "SpinsRemaining": 2 })");
  EXPECT_EQ(reels.SymbolWindow()[1], (std::vector<std::string>{"M1", "M2", "F1"})) << "the wild lies over it";
  // One spin later M1 on row 0 is wild. On the second reel it stays M1, because the wild with the
  // counter of 2 lies on that very cell.
  EXPECT_EQ(reels.SymbolWindow()[2], (std::vector<std::string>{"WW", "M2", "F1"}));
  EXPECT_EQ(Counters(), "2 ");
  scarabs.ForwardData(FromJson(R"({ "ScarabLevel": 3 })"));
  // Neither step has run for level 3, so the panel has to take the level straight from the data.
  panel.InterruptReset(false);
  EXPECT_EQ(panel.GetCurrentScarabLevel(), 3) << "the flow was cut short before it came to the scarab";
}

}  // namespace Games::SphrDvl_5R
