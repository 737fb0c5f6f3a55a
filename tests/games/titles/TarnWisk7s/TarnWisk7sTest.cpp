#include "TestCabinet.h"
#include "base/commands/play/Machines.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/TarnWisk7s/TW7KingStacks.h"
#include "games/titles/TarnWisk7s/TW7Wilds.h"
#include "games/titles/TitleClips.h"

namespace Games::TarnWisk7s {

using Integration::CabinetInterface::ICabinetManager;

namespace {

struct ToldWindow : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

// A reply says what the reels show and where they have won, and the sevens are found: "Mixed7s 1-3".
class TarnWisk7sStacksTest : public WorldTest {
 protected:
  TarnWisk7sStacksTest() {
    stacks.symbolWindowForwarder = &window;
    stacks.winsForwarder = &wins;
    stacks.kingStackForwarder = &data;
    stacks.wildSymbolNames = {"WW"};
    stacks.Owner().SetActive(true);
  }
  std::string Find(const SymbolNames& shown, const std::vector<int>& winning) {
    const auto win = MakeCounted<IWinData>();
    for (const int reel : winning) win->SymbolLocations.push_back({reel, 0});
    window.SymbolWindowChanged(shown, false);
    wins.ForwardWins({win});
    data.onDataReceived({});
    stacks.AllDataForwarded(ServerCommands::GetSpinResult);
    const KingStackInfo& found = stacks.GetKingStackInfo();
    if (!found.Exists()) return "";
    return found.stackedSymbol + " " + std::to_string(found.stackFirstReel) + "-" + std::to_string(found.stackLastReel);
  }

  ToldWindow& window = stage.Add<ToldWindow>();
  WinsForwarder& wins = stage.Add<WinsForwarder>();
  GenericDataForwarder& data = stage.Add<GenericDataForwarder>();
  TW7KingStackController& stacks = stage.AddChild("Stacks", false).Add<TW7KingStackController>();
};

// Wilds that fly over four reels, with a reply that the test sends.
class TarnWisk7sWildsTest : public SpinningReels {
 protected:
  TarnWisk7sWildsTest() {
    ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    SceneObject& original = stage.AddChild("Moth", false);
    original.Add<ClipPlayer>().Add(TitleClip("Out"));
    auto& overlay = original.Add<Overlay>();
    auto& leaving = original.AddChild("Leaving").Add<TestStep>();
    overlay.onRemovalFlow = &leaving;
    auto& pool = stage.Add<OverlayPool>();
    pool.overlayToClone = &overlay;

    wilds.reelContainer = &reels;
    wilds.overlayPool = &pool;
    wilds.overlayDataForwarder = &forwarder;
    wilds.baseGameSymbolWindowForwarder = &trigger;
    wilds.wildsPlayingOutroCondition = &leave;
    wilds.hasWildsCondition = &areThere;
    wilds.wildIntroAnimation = TitleClip("In");
    for (int reel = 0; reel < 4; ++reel) {
      SceneObject& places = parts.AddChild("Places");
      for (int row = 0; row < 3; ++row) places.AddChild("Place").Add<OverlaySymbol>();
      wilds.reelParents.push_back(&places);
    }
    goes.overlayController = &wilds;
    goes.wildsPlayingOutroCondition = &leave;
    goes.wildOutAnimation = TitleClip("Hit");  // half a second
    goes.waitBeforeSpinStarts = 0.2f;
    Begin();
  }

  void Answer(const std::vector<std::pair<int, int>>& places, const char* command = ServerCommands::GetSpinResult) {
    wilds.PreDataForwarded(command);
    const auto told = MakeCounted<IOverlayDataParameters>();
    for (const auto& [reel, row] : places)
      told->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, "WW"));
    forwarder.OverlayPositionsCalculated(told);
    wilds.AllDataForwarded(command);
  }
  void Press() {
    ICabinetManager::Instance()->StartSpinEvent();
    StartSpin();
  }
  std::string Seen() const {
    std::string seen;
    for (int reel = 0; reel < 4; ++reel) {
      for (int row = 0; row < 3; ++row) {
        if (wilds.PlaceAt(reel, row)->HasOverlay()) seen += std::to_string(reel) + std::to_string(row) + " ";
      }
    }
    return seen;
  }

  OverlayDataForwarder& forwarder = stage.Add<OverlayDataForwarder>();
  ToldWindow& trigger = stage.Add<ToldWindow>();
  SetableCondition& leave = stage.AddChild("Leave").Add<SetableCondition>();
  SetableCondition& areThere = stage.AddChild("AreThere").Add<SetableCondition>();
  TW7WildsOverlayController& wilds = parts.Add<TW7WildsOverlayController>();
  TW7DelayedRemoveOverlays& goes = parts.Add<TW7DelayedRemoveOverlays>();
};

}  // namespace

TEST_F(TarnWisk7sStacksTest, AreSewnOfSevensThatDoNotMatch) {
  const std::vector<std::string> red = {"M1", "M1"}, blue = {"M2", "M2"}, holes = {"BN", "M3"}, wild = {"WW", "WW"},
                                 small = {"F1", "F2"};
  const struct {
    SymbolNames shown;
    std::vector<int> winning;
    const char* stack;
  } cases[] = {
      {{red, red, red, small, small}, {0, 1, 2}, "M1 0-2"},
      {{small, red, blue, red, small}, {0, 1, 2, 3}, "Mixed7s 1-3"},
      {{red, holes, blue, red, small}, {0, 1, 2, 3}, "Mixed7s 0-3"},
      {{red, wild, blue, small, small}, {0, 1, 2}, "Mixed7s 0-2"},
      {{wild, red, {"M1", "WW"}, small, small}, {0, 1, 2}, "M1 0-2"},
      {{red, blue, small, red, blue}, {0, 1, 2}, ""},
      {{red, blue, {"F1", "F1"}, small, small}, {0, 1, 2}, ""},
  };
  for (const bool merges : {false, true}) {
    stacks.mergeOverlaySymbols = merges;  // only of names that stand on the reels
    for (const auto& each : cases) EXPECT_EQ(Find(each.shown, each.winning), each.stack) << each.stack;
    EXPECT_EQ(Find({holes, holes, holes, small, small}, {0, 1, 2}), "Mixed7s 0-2");
  }
  stacks.PreDataForwarded(ServerCommands::GetSpinResult);
  EXPECT_FALSE(stacks.GetKingStackInfo().Exists());
}

TEST_F(TarnWisk7sWildsTest, ComeWhileTheReelsTurnAndGoBeforeTheNextSpin) {
  Press();
  Frames(30);
  EXPECT_EQ(Seen(), "");
  Answer({{1, 0}, {3, 2}});
  EXPECT_TRUE(areThere.Passes());
  Frames(1);
  EXPECT_EQ(Seen(), "10 32 ");
  reels.SetReelStops({2, 2, 2, 2});
  WaitForAll();
  EXPECT_EQ(Seen(), "10 32 ");

  TestStep::diary.clear();
  goes.PerformDelayAction({&writer, [](IDelayElement&) { TestStep::diary += "."; }});
  EXPECT_EQ(Seen(), "");
  Frames(13);
  EXPECT_TRUE(TestStep::diary.ends_with(".")) << "the game goes on";
  Press();
  Answer({{0, 0}});
  EXPECT_TRUE(leave.Passes());
  Frames(12);
  EXPECT_EQ(Seen(), "") << "the last ones are still on their way";
  Frames(25);
  EXPECT_FALSE(leave.Passes());
  EXPECT_EQ(Seen(), "00 ");
  Answer({});
  EXPECT_FALSE(areThere.Passes());
}

// Whether all reels are slammed or one of them, before the reply is there or after it.
TEST_F(TarnWisk7sWildsTest, AreThereWhenReelsAreSlammed) {
  for (const int slammed : {-1, 2}) {
    for (const bool isEarly : {false, true}) {
      SCOPED_TRACE(std::to_string(slammed) + (isEarly ? " early" : ""));
      wilds.Cleanup();
      Press();
      if (isEarly) reels.Slammed(slammed);
      Answer({{2, 1}});
      if (!isEarly) reels.Slammed(slammed);
      Frames(1);
      EXPECT_EQ(Seen(), "21 ");
      reels.SetReelStops({0, 0, 0, 0});
      WaitForAll();
      EXPECT_EQ(Seen(), "21 ");
    }
  }
}

TEST_F(TarnWisk7sWildsTest, ComeOutOfTheSevensThatHaveLedThere) {
  const auto tell = [&](const char* command) {
    wilds.PreDataForwarded(command);
    trigger.SymbolWindowChanged({{"A", "B", "C"}, {"D", "E", "B"}, {"A", "A", "A"}, {"B", "C", "C"}}, false);
    wilds.AllDataForwarded(command);
  };
  TestStep::diary.clear();
  tell(ServerCommands::GetSpinResult);
  EXPECT_EQ(Window(ReelAt(1)).substr(1, 3), "DEB");
  EXPECT_EQ(Seen(), "");
  wilds.PerformDelayAction({&writer, [](IDelayElement&) { TestStep::diary += "."; }});
  EXPECT_EQ(Seen(), "01 12 30 ");
  EXPECT_EQ(TestStep::diary, "");
  Frames(40);
  EXPECT_EQ(TestStep::diary, ".");
  wilds.PerformDelayAction({&writer, [](IDelayElement&) { TestStep::diary += "!"; }});
  EXPECT_EQ(TestStep::diary, ".!") << "only once";

  wilds.Cleanup();
  EXPECT_EQ(Seen(), "");
  tell(ServerCommands::GetMachineInfo);
  EXPECT_EQ(Seen(), "01 12 30 ") << "for who comes back";
  wilds.PerformDelayAction({});
  Frames(40);
  EXPECT_EQ(Seen(), "01 12 30 ");
}

}  // namespace Games::TarnWisk7s
