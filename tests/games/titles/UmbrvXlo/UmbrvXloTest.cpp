#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/GameTest.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/UmbrvXlo/freegames/UVXFreeGamesReelSceneController.h"
#include "games/titles/UmbrvXlo/freegames/UVXFreeGamesSteps.h"
#include "games/titles/UmbrvXlo/sections/UVXReelContainer.h"
#include "games/titles/UmbrvXlo/wilds/UVXJumpingWildsSteps.h"
#include "games/titles/UmbrvXlo/wins/UVXWinBoxContainer.h"
#include "games/titles/UmbrvXlo/wins/UVXWinsForwarder.h"

namespace Games::UmbrvXlo {
namespace {

class UmbrvXloSectionWinsTest : public WorldTest {
 protected:
  UmbrvXloSectionWinsTest() {
    wins->zoziduOverlayDataForwarder = &stage.AddChild("Coins").Add<OverlayDataForwarder>();
    wins->duvodOverlayDataForwarder = &stage.AddChild("Coins").Add<OverlayDataForwarder>();
    wins->ForwardWins.Add({&writer, [this](const WinList& list) {
                             seen += "|";
                             for (const auto& win : list) {
                               seen += fmt::format(" {} {}", win.As<UVXWinEntry>()->ReelSection, win->WinName);
                               for (const auto& [reel, row] : win->SymbolLocations)
                                 seen += fmt::format(" {}{}", reel, row);
                             }
                           }});
    Frames(1);
  }
  void Coins(const Ref<OverlayDataForwarder>& forwarder, const std::vector<std::tuple<int, int, const char*>>& coins) {
    const auto data = MakeCounted<IOverlayDataParameters>();
    for (const auto& [reel, row, name] : coins) {
      data->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, name));
    }
    forwarder->DataReceived(data);
    forwarder->OverlayPositionsCalculated(data);
  }

  Object writer;
  std::string seen;
  Ref<UVXWinsForwarder> wins = &stage.AddChild("Wins").Add<UVXWinsForwarder>();
};

// Wilds that can jump two and five columns, and a place for each to land.
class UmbrvXloJumpingWildsTest : public WorldTest {
 protected:
  UmbrvXloJumpingWildsTest() {
    static const Bundle clips("jumps", {{"JumpingWilds_R2.clip.json", R"({ "length": 0.3 })"},
                                        {"JumpingWilds_R5.clip.json", R"({ "length": 0.6 })"},
                                        {"JumpingWilds_L1.clip.json", R"({ "length": 0.2 })"}});
    for (int i = 0; i < 16; ++i) {
      for (auto* jumpers : {&wilds->JumpingZoziduWilds, &wilds->JumpingDuvodWilds}) {
        SceneObject& jumper = stage.AddChild("Jumper", false);
        auto& player = jumper.AddChild("Pillow").Add<ClipPlayer>();
        for (const char* way : {"JumpingWilds_R2", "JumpingWilds_R5", "JumpingWilds_L1"})
          player.Add(clips.Get<Clip>(way));
        jumpers->push_back(&jumper);
      }
      for (auto* landed : {&wilds->ZoziduLandingWilds, &wilds->DuvodLandingWilds}) {
        auto& wild = stage.AddChild("Landed", false).Add<LandingWildObject>();
        for (const char* sign : {"2x", "3x"}) {
          wild.multiplierAnimations.push_back(&wild.Owner().AddChild(sign, false).Add<ClipPlayer>());
        }
        landed->push_back(&wild);
      }
    }
    wilds->OnJumpingWildLanded.Add({&writer, [this](int reel, int row, UVXConstants::ReelSection section) {
                                      seen += fmt::format("{}{}{} ", int(section), reel, row);
                                    }});
    Frames(1);
  }

  Object writer;
  std::string seen;  // section, reel and row of each landing
  Ref<UVXJumpingWildsController> wilds = &stage.AddChild("Wilds").Add<UVXJumpingWildsController>();
};

class UmbrvXloSectionReelsTest : public SpinningReels {};

class UmbrvXloSleepoverTest : public GameTest {
 protected:
  struct OtherScene : public Object, public virtual IScene {
    std::string SceneName() const override { return name; }
    void ShowScene() override {}
    void HideScene() override {}
    std::string name;
  };

  UmbrvXloSleepoverTest() { ICabinetManager::Use<DiaryCabinet>(); }
  std::string& Dash() { return dynamic_cast<DiaryCabinet&>(*ICabinetManager::Instance()).diary; }
  DelayObject Flow(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = true;
    return &step;
  }
  Ref<GenericDataForwarderBase> Value(std::int64_t value) {
    auto& forwarder = stage.AddChild("Value").Add<GenericDataForwarder>();
    forwarder.dataPieces = {{.name = "Win", .paths = {"Win"}, .type = DataType::Int, .use64Bit = true}};
    forwarder.ForwardData(FromJson(fmt::format(R"({{"Win":{}}})", value)));
    return &forwarder;
  }

  Object writer;
};

}  // namespace

TEST_F(UmbrvXloSectionWinsTest, WaitForTheCoinsOfBothBeds) {
  const INetworkData reply = FromJson(R"({ "SpinResult": { "Winnings": {
      "DuvodGame": { "WaysWins": { "0": { "WinType": 5, "WinName": "M1", "Amount": 5, "Locations": [[0, 0], [1, 3]] } } },
      "ZoziduGame": { "OverlayWins": { "0": { "WinType": 4, "WinName": "Progressive", "Locations": [[0, 0], [2, 0]] } } } } } })");
  wins->ForwardData(reply);
  Coins(wins->duvodOverlayDataForwarder, {});
  EXPECT_EQ(seen, "");
  Coins(wins->zoziduOverlayDataForwarder, {{0, 3, "ProgMini"}, {1, 1, "Null"}, {2, 2, "ProgMajor"}});
  EXPECT_EQ(seen, "| Zozidu Progressive 03 22 Duvod M1 00 13");
  wins->ForwardData(reply);
  EXPECT_EQ(seen.find('|', 1), seen.npos) << "the coins of the next spin are not known yet";
}

TEST_F(UmbrvXloSectionWinsTest, AreForgottenByASpinThatTellsOfNone) {
  Coins(wins->zoziduOverlayDataForwarder, {});
  Coins(wins->duvodOverlayDataForwarder, {});
  wins->ForwardData(FromJson(R"({ "SpinResult": {} })"));
  EXPECT_EQ(seen, "|");
}

TEST_F(UmbrvXloSectionWinsTest, CoinsWinTogether) {
  Ref<UVXWinBoxContainer> boxes[2];
  for (auto& each : boxes) {
    each = &stage.AddChild("Boxes", false).Add<UVXWinBoxContainer>();
    each->reelHeight = 2;
    for (int i = 0; i < 4; ++i) each->winBoxes.push_back(&each->Owner().AddChild("Box", false).Add<LineRenderer>());
  }
  boxes[0]->currentReelSectionOverlayDataForwarder = wins->zoziduOverlayDataForwarder;
  boxes[0]->oppositeReelSectionOverlayDataForwarder = wins->duvodOverlayDataForwarder;
  boxes[0]->oppositeReelSectionWinBoxContainer = boxes[1];
  for (auto& each : boxes) each->Owner().SetActive(true);
  Frames(1);
  Coins(wins->zoziduOverlayDataForwarder, {{0, 0, "VS"}, {1, 0, "Null"}});
  Coins(wins->duvodOverlayDataForwarder, {{1, 1, "VS"}});
  const auto lit = [&] {
    std::string all;
    for (const auto& each : boxes) {
      for (const auto& box : each->winBoxes) all += box->Owner().Active() ? '+' : '-';
    }
    return all;
  };
  const auto win = MakeCounted<UVXWinEntry>();
  win->WinType = WinType::OverlayWin;
  win->WinName = "VS";
  win->SymbolLocations = {{0, 0}};
  boxes[0]->Display(win, {});
  EXPECT_EQ(lit(), "+-+----+");
  boxes[0]->Stop(win);
  EXPECT_EQ(lit(), "--------");
}

TEST_F(UmbrvXloJumpingWildsTest, JumpAndLandOnce) {
  using enum UVXConstants::ReelSection;
  EXPECT_FLOAT_EQ(wilds->PlayJumpingWilds(ZOZIDU, 5, 9, 1), 0.6f) << "five columns";
  EXPECT_FLOAT_EQ(wilds->PlayJumpingWilds(ZOZIDU, 13, 5, 2), 0.3f) << "two columns";
  EXPECT_FLOAT_EQ(wilds->PlayJumpingWilds(DUVOD, 2, 14, 1), 0.2f) << "one column back";
  EXPECT_EQ(seen, "");
  Frames(25);
  EXPECT_EQ(seen, "032 111 ");
  EXPECT_TRUE(wilds->DuvodLandingWilds[5]->multiplierAnimations[0]->Owner().Active());

  // The player doesn't wait: all are there at once, and the last one lands on its own picture.
  IJumpingWildDataParameters jumps;
  jumps.duvodJumpingWildLocations = {{5, 9}, {13, 5}};
  wilds->ShowJumpingWildsInFinalPosition(jumps);
  EXPECT_EQ(seen, "032 111 121 ");
  Frames(30);
  EXPECT_EQ(seen, "032 111 121 ");

  wilds->PlayJumpingWilds(ZOZIDU, 5, 10, 1);
  wilds->HideJumpingWilds();
  Frames(60);
  for (const auto& wild : wilds->DuvodLandingWilds) EXPECT_FALSE(wild->Owner().Active());
  EXPECT_FALSE(wilds->JumpingZoziduWilds[5]->Active());
}

// The duvod's reels turn on until the last one of the zozidu lands, however long that takes.
TEST_F(UmbrvXloSectionReelsTest, LandOneBedAfterTheOther) {
  auto& others = stage.AddChild("Others", false).Add<UVXReelContainer>();
  others.symbolPool = &pool;
  others.zoziduReelContainer = &reels;
  for (const int i : {4, 5}) others.reels.push_back(&AddReel(i));
  others.Owner().SetActive(true);
  Begin();
  others.Initialize(3, {strip, strip}, {}, {0, 0});
  KeepDiary(others);
  others.PrepareSpin();
  StartSpin();
  others.Spin();
  others.SetReelStops({1, 2});
  Frames(150);
  EXPECT_EQ(diary.find("land"), diary.npos) << diary;
  reels.SetReelStops({0, 0, 0, 0});
  WaitForAll();
  EXPECT_EQ(diary.find("stop"), diary.npos) << diary;
  Frames(120);
  EXPECT_NE(diary.find("land0 stop0 land1 stop1 end"), diary.npos) << diary;
}

TEST_F(UmbrvXloSleepoverTest, ReceivesWhoComesFromTheVersusFeature) {
  auto& scene = stage.AddChild("Sleepover", false).Add<UVXFreeGamesReelSceneController>();
  scene.transitionInFlow = Flow("in ");
  scene.baseVsIntro = Flow("all ");
  scene.freeGamesVsIntro = Flow("some ");
  scene.freeGamesVsLastSpinIntro = Flow("none ");
  scene.winCycleFlow = Flow("wins ");
  scene.freeGamesForwarder = &stage.Add<FreeGamesParametersForwarder>();
  scene.AllPlayElementsFinished.Add({&writer, [] { TestStep::diary += "over "; }});
  scene.Owner().SetActive(true);
  Frames(1);
  OtherScene before;
  const struct {
    const char* from;
    std::int64_t gamesLeft;
    const char* seen;
  } cases[] = {{"BaseGame", 5, "in spins "},
               {"VSFeature", 88, "all spins "},
               {"VSFeature", 5, "some wins spins "},
               {"VSFeature", 0, "none rests over "}};
  for (const auto& [from, gamesLeft, seen] : cases) {
    before.name = from;
    IFreeGamesParameters games;
    games.FreeGamesRemaining = gamesLeft;
    scene.freeGamesForwarder->DataReceived(games);
    TestStep::diary.clear();
    scene.PerformSceneIntro(&before, {&writer, [&] { TestStep::diary += scene.AwaitsPlay() ? "spins " : "rests "; }});
    EXPECT_EQ(TestStep::diary, seen) << from << " " << gamesLeft;
  }
}

// The meter stands where it did before the last free game, and the next count adds the rest.
TEST_F(UmbrvXloSleepoverTest, BringsAlongWhatHasBeenWon) {
  auto& meter = stage.Add<UvxDelayedSetFgIntroWinMeter>();
  meter.fgWinsForwarder = &stage.Add<WinsForwarder>();
  meter.totalBonusAwardForwarder = Value(2000);
  meter.vsAwardForwarder = Value(400);
  meter.totalBonusAwardName = meter.vsAwardName = "Win";
  Frames(1);
  const auto win = MakeCounted<IWinData>();
  win->AwardValue = 50;
  meter.fgWinsForwarder->ForwardWins({win, win});
  meter.PerformDelayAction({});
  EXPECT_EQ(Dash(), "");
  meter.previousLocation = UvxDelayedSetFgIntroWinMeter::PreviousLocation::FreeGames_VS;
  meter.PerformDelayAction({});
  EXPECT_EQ(Dash(), "1500/1500 count slam 500/2000 ");
}

}  // namespace Games::UmbrvXlo
