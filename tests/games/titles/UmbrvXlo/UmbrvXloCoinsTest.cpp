#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/UmbrvXlo/UVXWinEntry.h"
#include "games/titles/UmbrvXlo/coins/UVXOverlayCounters.h"
#include "games/titles/UmbrvXlo/coins/UVXOverlayDataForwarder.h"
#include "games/titles/UmbrvXlo/coins/UVXOverlaySteps.h"

namespace Games::UmbrvXlo {
namespace {

class WindowSource : public Component, public virtual IDataReceived<SymbolNames> {};

// The duvod's section: two reels on which M1, WW, M3 and F1 stand above each other, and a pool of coins.
class UmbrvXloCoinsTest : public ReelArea {
 protected:
  UmbrvXloCoinsTest() {
    auto& list = bed.Add<SymbolList>();
    auto& bedPool = bed.Add<SymbolPool>();
    bedPool.symbolList = &list;
    for (const std::string& name : ownStrip) {
      SceneObject& object = bed.AddChild(name);
      auto& symbol = object.Add<Symbol>();
      symbol.symbolName = name;
      auto& place = object.Add<UVXOverlaySymbol>();
      place.removeOverlayOnDespawn = true;
      symbol.subSymbols = {&place};
      object.AddChild("Picture");
      list.allSymbolReferences.push_back(&symbol);
    }
    bed.SetActive(true);
    SceneObject& wild = templates.AddChild("WW");
    SceneObject& multipliers = wild.AddChild("Multipliers");
    for (const char* times : {"2x", "3x"}) multipliers.AddChild(times);
    coins.WW = &wild;

    SceneObject& original = templates.AddChild("Coin");
    auto& coin = original.Add<UVXOverlay>();
    coin.symbolParent = &original.AddChild("Beneath");
    coin.reelContainer = &reels;
    const auto flow = [&](const char* name) -> DelayObject { return &original.AddChild(name).Add<TestStep>(); };
    for (const auto& [name, win] : {std::pair("VS", "vs "), std::pair("FreeGames", "free "),
                                    std::pair("Null", "blank "), std::pair("ProgMini", "jackpot ")}) {
      UVXOverlay::UVXOverlayComponents part;
      part.overlayName = name;
      part.onWinFlow = flow(win);
      coin.overlayComponents.push_back(part);
    }
    coin.setToVSCompleteDelay = flow("vs over ");
    coin.setToBonusCompleteDelay = flow("bonus over ");
    coin.symbolUnderCoinWinDelay = flow("beneath ");
    coin.FadeOutFireLoopDelay = flow("fade ");
    coinPool.overlayToClone = &coin;

    for (int i = 0; i < 2; ++i) reels.reels.push_back(&AddReel(i));
    reels.symbolPool = &bedPool;
    reels.allowSlamQueue = true;
    reels.Owner().SetActive(true);
    forwarder.symbolWindowForwarder = &window;
    forwarder.mathDeterminedPositions = true;
    coins.reelSection = UVXConstants::ReelSection::DUVOD;
    coins.reelContainer = &reels;
    coins.overlayDataForwarder = &forwarder;
    coins.overlayPool = &coinPool;
    coins.baseGameJumpingWildsForwarder = &jumps;
    for (const auto& reel : reels.reels) coins.overlayReels.push_back(reel);
    coins.OnOverlayLanded.Add({&writer, [this](const std::string& name) { landed += name + " "; }});
  }

  void Begin() {
    parts.SetActive(true);
    Frames(1);
    reels.Initialize(3, {ownStrip, ownStrip}, {}, {0, 0});
    TestStep::diary.clear();
  }
  void Answer(const std::string& positions, std::optional<int> stop = {}) {
    forwarder.PreDataForwarded("machine/spin");
    window.DataReceived(SymbolNames(2, {"", "", ""}));
    forwarder.ForwardData(FromJson(R"({"MathPosition":)" + positions + "}"));
    if (stop) reels.SetReelStops({*stop, *stop});
  }
  void StartSpin() {
    reels.PrepareSpin();
    reels.Spin();
  }
  void Spin(const std::string& positions, int stop = 0) {
    StartSpin();
    Answer(positions, stop);
    Frames(150);
  }

  Ref<UVXOverlay> CoinAt(int reel, int row) const {
    return reels.reels[reel]->GetSymbol(row)->Get<UVXOverlaySymbol>()->GetOverlayObject();
  }
  bool PictureIsSeen(int reel, int row) const {
    return reels.reels[reel]->GetSymbol(row)->Owner().Child("Picture")->Active();
  }
  std::string Diary() { return std::exchange(TestStep::diary, ""); }
  // Without the flows that were only interrupted.
  std::string Played() {
    std::string played;
    std::istringstream flows(Diary());
    for (std::string flow; std::getline(flows, flow, ' ');) {
      if (flow.starts_with('/')) {
        played.erase(played.substr(0, played.size() - 1).rfind(' ') + 1);
        flow.erase(0, 1);
      }
      if (!flow.empty()) played += flow + " ";
    }
    return played;
  }
  std::string Landed() { return std::exchange(landed, ""); }

  const std::vector<std::string> ownStrip{"M1", "WW", "M3", "F1", "F2", "F3", "F4"};
  SceneObject& bed = stage.AddChild("Bed", false);
  SceneObject& templates = stage.AddChild("Templates", false);
  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  SceneObject& parts = stage.AddChild("Parts", false);
  WindowSource& window = parts.Add<WindowSource>();
  UVXOverlayDataForwarder& forwarder = parts.Add<UVXOverlayDataForwarder>();
  UVXJumpingWildsDataForwarder& jumps = parts.Add<UVXJumpingWildsDataForwarder>();
  OverlayPool& coinPool = parts.AddChild("Pool").Add<OverlayPool>();
  UVXOverlayController& coins = parts.Add<UVXOverlayController>();
  std::string landed;
};

}  // namespace

TEST_F(UmbrvXloCoinsTest, AreReadRowByRow) {
  Begin();
  const struct {
    const char* positions;
    const char* told;
  } replies[] = {{R"({"1":[["VS","Null"]]})", "1.0VS 1.1Null "},
                 {R"({"1":[[],["VS"]]})", "1.1VS "},
                 {R"({"1":["VS",""]})", "1.-1VS "},
                 {"{}", ""}};
  for (const auto& [positions, expected] : replies) {
    Answer(positions);
    std::string told;
    for (const auto& each : coins.OverlayData()->OverlaySymbols) {
      told += fmt::format("{}.{}{} ", each->Column, each->Row, each->OverlayName);
    }
    EXPECT_EQ(told, expected) << positions;
  }
  forwarder.mathDeterminedPositions = false;
  Answer(R"({"1":[["VS"]]})");
  EXPECT_TRUE(coins.OverlayData()->OverlaySymbols.empty());
}

TEST_F(UmbrvXloCoinsTest, CarryWhatLiesBeneathThem) {
  Begin();
  StartSpin();
  jumps.ForwardData(FromJson(R"({"ZoziduGame":{"Multipliers":[[1,2]]},"DuvodGame":{"Multipliers":[[1,3]]}})"));
  Answer(R"({"0":[["VS"],["Null"],["FreeGames"]],"1":["VS"]})", 0);
  Frames(150);
  EXPECT_EQ(Landed(), "VS Null FreeGames ") << "one without a row is not laid";
  EXPECT_EQ(CoinAt(0, 0)->symbolBeneath->name, "M1");
  EXPECT_FALSE(PictureIsSeen(0, 0)) << "it is too large for the coin";
  EXPECT_TRUE(PictureIsSeen(0, 2));
  const auto multiplierOf = [](const UVXOverlay& coin) {
    std::string seen;
    for (const auto& each : coin.symbolBeneath->Child("Multipliers")->Children())
      seen += each->Active() ? each->name : "";
    return seen;
  };
  EXPECT_EQ(multiplierOf(*CoinAt(0, 1)), "3x");

  // A wild jumps beneath the third one.
  jumps.ForwardData(FromJson(R"({"DuvodGame":{"JumpingWilds":[[7,2],[7,1]],"Multipliers":[[2,2]]}})"));
  auto& update = stage.Add<UVXUpdateUnderCoinSymbolsDelay>();
  update.wildsDataForwarder = &jumps;
  update.overlayController = &coins;
  Frames(1);
  jumps.ForwardData(FromJson(R"({"DuvodGame":{"JumpingWilds":[[7,2],[7,1]],"Multipliers":[[2,2]]}})"));
  update.PerformDelayAction({});
  EXPECT_EQ(CoinAt(0, 2)->symbolBeneath->name, "WW");
  EXPECT_EQ(multiplierOf(*CoinAt(0, 2)), "2x");
  EXPECT_TRUE(CoinAt(0, 2)->isGoldWild);
  EXPECT_EQ(multiplierOf(*CoinAt(0, 1)), "3x") << "a wild stays the wild that it was";
  EXPECT_TRUE(CoinAt(0, 1)->isGoldWild);
  EXPECT_FALSE(CoinAt(0, 0)->isGoldWild);

  Diary();
  coins.SetOverlaysToVSCompleteText();
  EXPECT_EQ(Diary(), "vs over ");
  coins.SetOverlaysToBonusCompleteText();
  EXPECT_EQ(Diary(), "bonus over ");

  const auto first = reels.reels[0]->GetSymbol(0);
  StartSpin();
  EXPECT_TRUE(first->Owner().Child("Picture")->Active());
  Answer("{}", 3);
  Frames(150);
  EXPECT_TRUE(coins.GetActiveOverlays().empty());
  Diary();
}

TEST_F(UmbrvXloCoinsTest, LieThereWhenTheGameOpens) {
  Begin();
  Answer(R"({"0":[["VS"]],"1":[[],[],["FreeGames"]]})");
  coins.AllDataForwarded("machine/info");
  EXPECT_TRUE(CoinAt(0, 0));
  EXPECT_TRUE(CoinAt(1, 2));
  EXPECT_EQ(Landed(), "") << "nobody shall wait for a third one";
  coins.ReplaceProgressiveOverlays(1, 2);
  EXPECT_EQ(Landed(), "FreeGames ");
  TakeLog();  // another one was there
  Diary();
}

// Which coins turn when one kind of them has won.
TEST_F(UmbrvXloCoinsTest, PlayTheirPartInAWin) {
  auto& wins = stage.Add<WinsForwarder>();
  auto& player = stage.Add<UVXOverlayCoinAnimPlayer>();
  player.zoziduOverlayController = player.duvodOverlayController = &coins;
  player.zoziduReelContainer = player.duvodReelContainer = &reels;
  Begin();
  Spin(R"({"0":[["VS"],["Null"],["FreeGames"]],"1":[[],[],["ProgMini"]]})");
  const struct {
    const char* name;
    bool blanksToo;
    const char* played;
  } cases[] = {{"VS", false, "vs beneath "},
               {"VS", true, "vs blank beneath free jackpot "},
               {"FreeGames", false, "beneath free "},
               {"Prog", true, "vs blank beneath free jackpot "}};
  for (const auto& [name, blanksToo, played] : cases) {
    SCOPED_TRACE(name);
    player.overlayName = name;
    player.spinBlankCoins = blanksToo;
    player.duvodOverlayController = nullptr;
    Diary();
    player.PerformDelayAction({});
    EXPECT_EQ(Played(), played);
  }

  player.duvodOverlayController = &coins;
  player.winsForwarder = &wins;
  auto& listener = stage.Add<UVXOverlayCoinAnimPlayer>();
  listener.zoziduOverlayController = listener.duvodOverlayController = &coins;
  listener.zoziduReelContainer = listener.duvodReelContainer = &reels;
  listener.winsForwarder = &wins;
  Frames(1);
  const auto win = MakeCounted<UVXWinEntry>();
  win->ReelSection = "Duvod";
  win->SymbolLocations = {{0, 0}};
  wins.ForwardWins({win});
  listener.PerformDelayAction({});
  EXPECT_TRUE(CoinAt(0, 0)->IsInNormalWin);
  EXPECT_FALSE(CoinAt(0, 1)->IsInNormalWin);
  Diary();
}

// Three coins are needed, and there are two reels.
TEST_F(UmbrvXloCoinsTest, BurnWhileThereMayBeEnoughOfThem) {
  auto& fire = parts.Add<UVXOverlayAnimationController>();
  fire.overlayControllers = {&coins};
  fire.reelContainers = {&reels};
  fire.numberOfOverlaysRequiredForWin = 2;
  Begin();
  Spin(R"({"0":[["FreeGames"]],"1":[["FreeGames"]]})");
  EXPECT_EQ(Diary(), "");
  Spin(R"({"0":[["FreeGames"]]})");
  EXPECT_EQ(Played(), "fade ") << "when the second reel has stopped without one";
}

TEST_F(UmbrvXloCoinsTest, RidePastOnceOnEachReel) {
  auto& logic = parts.Add<UVXSpinByOverlayLogicController>();
  logic.overlayControllers = {&coins};
  logic.spinByProbabilityChance = std::vector<int>(8, 1);
  logic.OverlayNameWeights = {{0, "VS"}};
  coins.spinByOverlayLogicController = &logic;
  Begin();
  StartSpin();
  Frames(10);
  const auto ridingPast = [&] {
    std::string seen;
    for (const auto& reel : reels.reels) {
      for (const UVXOverlay* coin : reel->Owner().AllBelow<UVXOverlay>()) seen += coin->IsSpinBy ? "x" : "o";
      seen += " ";
    }
    return seen;
  };
  EXPECT_EQ(ridingPast(), "x x ");
  Answer(R"({"0":[["VS"]]})", 0);
  Frames(150);
  EXPECT_EQ(ridingPast(), "o  ");
  EXPECT_EQ(Landed(), "VS ");
  EXPECT_EQ(logic.GetSpinByOverlayName(), "") << "it has landed, and would be no surprise";
  StartSpin();
  EXPECT_EQ(logic.GetSpinByOverlayName(), "VS");
  Answer("{}", 0);
  Frames(150);
  Diary();
}

// The weights are thresholds, so that their order matters.
TEST_F(UmbrvXloCoinsTest, AreDrawnByTheirWeights) {
  struct Logic : UVXSpinByOverlayLogicController {
    using UVXSpinByOverlayLogicController::GetWeightedSelection;
  };
  const auto drawn = [](const Logic::Probabilities& list) {
    std::set<std::string> names;
    for (int i = 0; i < 500; ++i) names.insert(Logic::GetWeightedSelection(list));
    return names;
  };
  EXPECT_EQ(drawn({{10, "A"}, {20, "B"}}), (std::set<std::string>{"", "A", "B"}));
  EXPECT_EQ(drawn({{20, "A"}, {10, "B"}}), (std::set<std::string>{"", "B"}));
  EXPECT_EQ(drawn({}), std::set<std::string>{""});
}

}  // namespace Games::UmbrvXlo
