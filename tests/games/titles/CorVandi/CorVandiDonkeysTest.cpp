#include <fmt/format.h>

#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/core/reels/SpinningReels.h"
#include "games/titles/CorVandi/CRVKingStacks.h"
#include "games/titles/CorVandi/CRVOnButtonPressed.h"

namespace Games::CorVandi {
namespace {

struct WindowForwarder : Object, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

Counted<IWinData> Win(const std::string& name, std::vector<SymbolLocation> places) {
  auto win = MakeCounted<IWinData>();
  win->WinType = WinType::LineWin;
  win->WinName = name;
  win->SymbolLocations = std::move(places);
  return win;
}

// Donkeys whose cells are 10 wide and 10 high.
class CorVandiDonkeysTest : public SpinningReels {
 protected:
  CorVandiDonkeysTest() {
    data.dataPieces = {{.name = "MathPosition", .paths = {"MathPosition"}, .type = Integration::DataType::Object}};
    donkeys.wildDataForwarder = &data;
    donkeys.winsForwarder = &wins;
    donkeys.currentReelContainer = &reels;
    donkeys.wildsCompletedMove = &there;
    donkeys.symbolXPositions = {0, 10, 20, 30, 40};
    donkeys.symbolYPositions = {70, 60, 50, 40, 30, 20, 10, 0};
    for (int i = 0; i < 17; ++i) {
      if (i % 3 == 0 && i < 15) donkeys.wildSymbolParentObjects.push_back(&parts.AddChild("Group"));
      auto& wild = (i < 15 ? *donkeys.wildSymbolParentObjects[i / 3] : parts).AddChild("Donkey");
      wild.Add<CRVWildOverlayHolder>().doNotChangePosition = true;
      donkeys.wildSymbolObjects.push_back(&wild);
    }
    for (int reel = 0; reel < 5; ++reel) {
      auto& paper = parts.AddChild("Paper");
      donkeys.expandingWildsReelObjects.push_back(&paper);
      for (int row = 1; row <= 8; ++row) {
        auto& cell = paper.AddChild("Row").AddChild("WW_AltColor (" + std::to_string(row) + ")", false);
        cell.Add<CRVWildOverlayHolder>().isExpandingWild = true;
        cell.AddChild("Wild_Multipliers").AddChild("5x", false);
      }
    }
    Begin();
  }
  void Say(const std::string& reels, const char* command = ServerCommands::GetSpinResult) {
    donkeys.PreDataForwarded(command);
    data.ForwardData(FromJson(R"({ "MathPosition": )" + reels + "}"));
    donkeys.AllDataForwarded(command);
  }
  // "1,2x3": on reel 1, row 2, for three times.
  std::string Donkeys() {
    std::string all;
    for (const auto& wild : donkeys.WildLocationList()) {
      all += fmt::format("{},{}x{}{} ", wild.rowNum, wild.heightNum, wild.multiplierValue,
                         wild.wildObject->Active() ? "" : " hidden");
    }
    return all;
  }
  glm::vec3 PlaceOf(int donkey) { return donkeys.wildSymbolObjects[donkey]->localPosition; }

  GenericDataForwarder& data = parts.Add<GenericDataForwarder>();
  WinsForwarder& wins = parts.Add<WinsForwarder>();
  SetableCondition& there = parts.Add<SetableCondition>();
  CRVMovingWildOverlays& donkeys = parts.Add<CRVMovingWildOverlays>();
};

}  // namespace

TEST_F(CorVandiDonkeysTest, StandWhereTheServerSays) {
  const struct {
    std::string reels, donkeys;
    std::vector<int> full;
  } cases[] = {
      {R"({ "1": [[], ["WW_3"], [], [], [], [], [], []] })", "1,1x3 ", {}},
      {R"({ "1": [["WW_10"], ["WW_BN"]], "4": [[], ["WW_2"]] })", "1,0x10 1,1x0 4,1x2 ", {}},
      {R"({ "0": [["EW_5"], [], [], ["WW_2"]], "2": [["WW_8"]] })", "0,3x2 0,3x2 hidden 0,3x2 hidden 2,0x8 ", {0}},
      {R"({ "x": [["WW_2"]], "7": [["WW_2"]], "3": "WW_2" })", "", {}},
  };
  for (const auto& each : cases) {
    Say(each.reels, ServerCommands::GetMachineInfo);
    EXPECT_EQ(Donkeys(), each.donkeys) << each.reels;
    EXPECT_EQ(donkeys.ReelsWithExpandingWilds(), each.full);
  }
  EXPECT_FALSE(donkeys.wildSymbolObjects[0]->Active()) << "there are none in the last one";

  const std::string full = R"([["WW_2"], ["WW_2"], ["WW_2"], ["WW_2"], ["WW_2"], ["WW_2"], ["WW_2"], ["WW_2"]])";
  Say(R"({ "0": )" + full + R"(, "1": )" + full + "}", ServerCommands::GetMachineInfo);
  EXPECT_EQ(donkeys.WildLocationList().size(), 15);
  EXPECT_NE(TakeLog().find("current Wild index is above 15."), std::string::npos);
}

TEST_F(CorVandiDonkeysTest, SpreadOverTheirReelWhenTheyHaveLanded) {
  Say(R"({ "1": [["EW_5"], ["EW_5"], ["WW_5"], ["WW_5"], ["WW_5"], ["EW_5"], ["EW_5"], ["EW_5"]] })");
  EXPECT_FALSE(there.Passes());
  Frames(30);
  EXPECT_NE(PlaceOf(0).x, 10) << "it is in the air";
  Frames(20);
  EXPECT_EQ(PlaceOf(0), glm::vec3(10, 50, 5 * 2 - 5 - 235));
  EXPECT_FALSE(there.Passes()) << "the reel is not full yet";
  const auto cell = [&](int row) { return donkeys.expandingWildsReelObjects[1]->Children()[row]->Children()[0].get(); };
  EXPECT_TRUE(cell(0)->Active());
  EXPECT_FALSE(cell(3)->Active()) << "a donkey stands there";
  Frames(60);
  EXPECT_TRUE(there.Passes());
  EXPECT_TRUE(cell(0)->Child("Wild_Multipliers")->Child("5x")->Active());
}

TEST_F(CorVandiDonkeysTest, AreThereAtOnceForWhoCannotWait) {
  Say(R"({ "3": [["WW_2"], ["WW_2"], ["WW_2"]] })");
  Frames(10);
  reels.Slammed(-1);
  EXPECT_TRUE(there.Passes());
  EXPECT_EQ(PlaceOf(2).x, 30);
  EXPECT_EQ(PlaceOf(2).y, 50);
  Frames(60);
  EXPECT_EQ(PlaceOf(2).y, 50);
}

// Those that come with the next spin start where the coins lay.
TEST_F(CorVandiDonkeysTest, BreakOutOfThreeCoins) {
  const std::string two = R"({ "0": [["WW_2"], ["WW_2"], ["WW_2"]], "4": [["WW_2"], ["WW_2"], ["WW_2"]] })";
  for (const bool hasCoins : {true, false, false}) {
    wins.ForwardWins(hasCoins ? WinList{Win("FE", {{1, 7}, {2, 7}, {3, 7}})} : WinList());
    Say(two);
    const bool breaksOut = !hasCoins && PlaceOf(3).x == 10 && PlaceOf(3).y == 0;
    if (hasCoins) {
      EXPECT_FALSE(breaksOut);
      Frames(60);
      continue;
    }
    static int spins = 0;
    EXPECT_EQ(breaksOut, spins++ == 0);
    Frames(60);
    EXPECT_EQ(PlaceOf(3).x, 40);
  }
}

// Each half of the reels has a stack of its own, and multiplies by the donkeys that stand in it.
TEST_F(CorVandiDonkeysTest, MultiplyTheKingStackOfTheirHalf) {
  WindowForwarder window;
  auto& both = stage.AddChild("Stacks", false);
  auto& stacks = both.Add<GenericDataForwarder>();
  static const Bundle clips("stacks", {{"M1_Stack.clip.json", R"({ "length": 2 })"}});
  std::vector<CRVKingStackController*> halves;
  std::vector<CRVKingStackAnimationController*> shows;
  for (const bool isBelow : {false, true}) {
    auto& half = both.AddChild("Half");
    halves.push_back(&half.Add<CRVKingStackController>());
    halves.back()->checkBottomHalf = isBelow;
    halves.back()->kingStackForwarder = &stacks;
    halves.back()->symbolWindowForwarder = &window;
    halves.back()->winsForwarder = &wins;
    halves.back()->wildSymbolNames = {"WW"};
    shows.push_back(&half.Add<CRVKingStackAnimationController>());
    shows.back()->kingStackController = halves.back();
    shows.back()->symbolStackAnimationClips = {clips.Get<Clip>("M1_Stack")};
    auto& numbers = half.AddChild("Times").AddChild("Numbers");
    for (const char* number : {"0x", "2x", "5x"}) numbers.AddChild(number, false).Add<Label>().text = number;
    shows.back()->multiplierParent = &half.Child("Times")->Add<ClipPlayer>();
  }
  both.SetActive(true);
  Frames(1);

  const std::vector<std::string> m1 = {"M1", "M1", "M1", "M1", "M1", "M1", "M1", "M1"},
                                 none = {"F1", "F2", "F1", "F2", "F1", "F2", "F1", "F2"};
  std::vector<std::string> withWild = m1;
  withWild[1] = withWild[5] = "WW";
  const INetworkData reels =
      FromJson(R"({ "MathPosition": { "1": [["WW_2"], [], [], [], [], ["WW_5"]], "3": [[], [], ["EW_3"]] } })");
  data.dataListeners = {shows[0], shows[1]};
  const auto seen = [&](int half) {
    shows[half]->PerformDelayAction({});
    std::string number;
    for (const auto& each : halves[half]->Owner().Child("Times")->Child("Numbers")->Children())
      number += each->Active() ? each->Get<Label>()->text : "";
    shows[half]->InterruptReset(false);
    return number;
  };
  for (const bool hasWon : {true, false}) {
    window.SymbolWindowChanged({none, m1, withWild, m1, none}, false);
    std::vector<SymbolLocation> places;
    for (int reel = 1; reel < 4; ++reel) places.insert(places.end(), {{reel, 0}, {reel, 7}});
    wins.ForwardWins({Win(hasWon ? "M1" : "F1", places)});
    stacks.onDataReceived(ForwarderData());
    data.ForwardData(reels);
    for (int half = 0; half < 2; ++half) {
      halves[half]->AllDataForwarded(ServerCommands::GetSpinResult);
      shows[half]->AllDataForwarded(ServerCommands::GetSpinResult);
    }
    EXPECT_EQ(halves[0]->GetKingStackInfo().Width(), hasWon ? 3 : 0);
    EXPECT_EQ(seen(0), hasWon ? "6x!" : "");
    EXPECT_EQ(seen(1), hasWon ? "5x" : "");
  }
}

TEST_F(CorVandiDonkeysTest, DoNotLikeToBeTouched) {
  auto& beast = stage.AddChild("Beast", false);
  static const Bundle clips("beast", {{"Wild_Reaction_bite.clip.json", R"({ "length": 1 })"},
                                      {"Wild_Reaction_flinch.clip.json", R"({ "length": 1 })"},
                                      {"Wild_Reaction_heeHaw.clip.json", R"({ "length": 1 })"},
                                      {"Wild_AnimationReset.clip.json", R"({ "length": 0 })"}});
  const std::vector<std::string> names = {"Wild_Reaction_bite", "Wild_Reaction_flinch", "Wild_Reaction_heeHaw"};
  auto& player = beast.Add<ClipPlayer>();
  for (const std::string& name : names) player.Add(clips.Get<Clip>(name));
  player.Add(clips.Get<Clip>("Wild_AnimationReset"));
  auto& button = beast.Add<Shared::Button>();
  beast.Add<CRVOnButtonPressed>().buttons = {&button};
  beast.SetActive(true);
  Frames(1);
  std::string last;
  for (int touch = 0; touch < 40; ++touch) {
    button.InvokeButtonPress();
    const auto now = std::ranges::find_if(names, [&](const std::string& name) { return player.IsPlaying(name); });
    ASSERT_NE(now, names.end()) << touch;
    EXPECT_NE(*now, last);
    last = *now;
    button.InvokeButtonPress();
    EXPECT_TRUE(player.IsPlaying(last)) << "it is busy";
    Frames(100);
  }
}

}  // namespace Games::CorVandi
