#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/wins/WinPresentationTest.h"
#include "games/titles/TsuraMkk_5R/DuelOverlays.h"
#include "games/titles/TsuraMkk_5R/DuelReel.h"
#include "games/titles/TsuraMkk_5R/DuelScene.h"

namespace Games::TsuraMkk_5R {

namespace {

// Says which reels are full of whom.
struct Stacks : DrvProgKingStackController {
  void Tell(const std::vector<std::string>& reels, int last, const std::string& symbol) {
    stackedReels = reels;
    kingStackInfo = {0, last, 0, symbol};
    FireOnKingStacksUpdated();
  }
};

// The last reel, and what the server says of it.
class TsuraMkk_5RSparksTest : public ReelArea {
 protected:
  TsuraMkk_5RSparksTest() {
    sparks.reelContainer = &reels;
    sparks.kingStackController = &stacks;
    sparks.progressiveDataController = &jackpot;
    sparks.validProgressiveSymbols = {"M3", "D3"};
    sparks.overlayReel = &reel;
    sparks.reelStopsDataForwarder = &stops;
    sparks.symbolWindowForwarder = &window;
    sparks.powerhitRNG = &stage.Add<PowerhitRNG>();
    sparks.Owner().SetActive(true);
    fencer.subSymbols = {&sparkling};
    sparkling.overlayObj = &ring;
    Frames(1);
  }

  // A spin whose reply says that, with one M3 on the last reel.
  void Spin(const std::vector<std::string>& stacked, int last, int won) {
    reels.FirstReelStarted();
    jackpot.OnProgressiveDataUpdated(won);
    stops.DataReceived({0, 0, 0, 0, 0});
    window.SymbolWindowChanged({{"F1"}, {"F1"}, {"F1"}, {"F1"}, {"F1", "M3"}}, false);
    stacks.Tell(stacked, last, "M3");
  }
  // Whether there are sparks around a symbol that comes in, on the first row in the end.
  bool Sparks(const std::string& symbol, ReelState state) {
    fencer.symbolName = symbol;
    fencer.Leave();
    reel.SymbolSpawned({4, state, 0, 0, 4, &fencer, false, 20});
    return ring.Active();
  }

  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  Reel& reel = AddReel(4);
  Stacks& stacks = stage.AddChild("Stacks", false).Add<Stacks>();
  TsuraProgressiveDataController& jackpot = stage.Add<TsuraProgressiveDataController>();
  ReelStopsDataForwarder& stops = stage.Add<ReelStopsDataForwarder>();
  SymbolWindowForwarder& window = stage.Add<SymbolWindowForwarder>();
  TsuraProgressiveOverlayController& sparks = stage.AddChild("Sparks", false).Add<TsuraProgressiveOverlayController>();
  Symbol& fencer = stage.AddChild("Fencer").Add<Symbol>();
  TsuraOverlaySymbol& sparkling = fencer.Owner().Add<TsuraOverlaySymbol>();
  SceneObject& ring = fencer.Owner().AddChild("Ring", false);
};

}  // namespace

TEST_F(TsuraMkk_5RSparksTest, FlyWhereHeHasWonOrWasNear) {
  const std::vector<std::string> waits = {"", "", "", "", "M3"}, all(5, "M3"), nobody(5);
  const struct {
    const char* what;
    std::vector<std::string> stacked;
    int last, won, chance;
    const char* symbol;
    bool lands, rests;
  } cases[] = {
      {"he was near", waits, 2, -1, 100, "M3", true, false},
      {"with his double", waits, 2, -1, 100, "D3", true, false},
      {"not in this spin", waits, 2, -1, -1, "M3", false, false},
      {"somebody else", waits, 2, -1, 100, "F1", false, false},
      {"nobody waits there", nobody, 2, -1, 100, "M3", false, false},
      {"all reels without a jackpot", all, 4, -1, 100, "M3", false, false},
      {"he has won", all, 4, 2, -1, "M3", true, true},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    sparks.noAnticipationOverlayChance = each.chance;
    Spin(each.stacked, each.last, each.won);
    EXPECT_EQ(Sparks(each.symbol, ReelState::Splicing), each.lands);
    EXPECT_EQ(Sparks(each.symbol, ReelState::None), each.rests);
    reels.FirstReelStarted();
    EXPECT_FALSE(Sparks(each.symbol, ReelState::Splicing)) << "nothing is known of the next spin";
  }
}

TEST_F(TsuraMkk_5RSparksTest, FlyAroundFourOfEightWhileItTurns) {
  const auto run = [&] {
    std::string seen;
    for (int i = 0; i < 12; ++i) seen += Sparks(i % 3 == 0 ? "D3" : "M3", ReelState::Spinning) ? '*' : '.';
    return seen;
  };
  sparks.preSpliceOverlayChance = 100;
  Spin(std::vector<std::string>(5), 3, -1);
  EXPECT_EQ(run(), "****....****");
  EXPECT_FALSE(Sparks("F1", ReelState::Spinning));

  sparks.preSpliceOverlayChance = -1;
  Spin(std::vector<std::string>(5), 3, -1);
  EXPECT_EQ(run(), "............");
  sparks.anticipationObject = &stage;
  EXPECT_EQ(run(), "****....****") << "the blades cross over it";
}

// On a strip from A to G.
class TsuraMkk_5RDuelTest : public ReelArea {
 protected:
  TsuraMkk_5RDuelTest() {
    auto& list = fencers.Add<SymbolList>();
    both.symbolList = &list;
    for (const char* const name : {"A", "B", "C", "D", "E", "F", "G", "M3", "D3"}) {
      list.allSymbolReferences.push_back(&fencers.AddChild(name).Add<Symbol>());
    }
    fencers.SetActive(true);
  }

  SceneObject& fencers = stage.AddChild("Fencers", false);
  SymbolPool& both = fencers.Add<SymbolPool>();
};

TEST_F(TsuraMkk_5RDuelTest, NobodyElseComesByInADuel) {
  auto& stacks = stage.AddChild("Stacks", false).Add<Stacks>();
  auto& reel = AddReel<TsuraProgressiveAnticipationReel>(4);
  reel.kingStackController = &stacks;
  Frames(1);
  reel.Initialize(0, both, strip, true);
  std::string seen;
  reel.SymbolSpawned.Add({&stage, [&](const SymbolSpawnEventArgs& spawned) {
                            if (Is(spawned.ReelState, ReelState::SpinForever))
                              seen += spawned.SymbolReference->symbolName[0];
                          }});
  for (const bool slams : {false, true}) {
    SCOPED_TRACE(slams);
    seen.clear();
    reel.PrepareSpin();
    reel.StartSpinProcess();
    reel.SpinForever(true);
    stacks.Tell({}, 3, "M3");
    reel.SetReelStop(2);
    reel.TrackSpinTime(true, true);
    for (int frame = 0; frame < 600 && seen.size() < 26; ++frame) Frames(1);
    EXPECT_EQ(seen.substr(0, 26),
              "MMMMMMMM"
              "DDDDDDDDD"
              "MMMMMMMMM");
    if (slams) {
      reel.SlamSpin(true, true, true);
    } else {
      reel.SpinForever(false);
    }
    Frames(120);
    EXPECT_EQ(Window(reel), "BCDEF") << "it lands where the server says";
  }
}

// A, a wild and C.
class TsuraMkk_5RFramesTest : public SymbolRowTest {};

TEST_F(TsuraMkk_5RFramesTest, AWildBringsItsOwn) {
  auto& boxes = stage.Add<TsuraWinBoxContainer>();
  for (int reel = 0; reel < 3; ++reel) {
    boxes.winBoxes.push_back({{&stage.AddChild("Box", false).Add<LineRenderer>()}});
  }
  const auto lit = [&] {
    std::string shown;
    for (const auto& reel : boxes.winBoxes) shown += reel.winBoxes[0]->Owner().Active() ? '1' : '0';
    return shown;
  };
  boxes.reelContainer = &row;
  boxes.defaultWildPosition = -1;
  row.cells[1].symbol->symbolName = "WM";
  SceneObject& wild = row.cells[1].symbol->Owner();
  wild.AddChild("wmwinbox", false).Add<SpriteRenderer>();
  const auto line = Win(0, {0, 1, 2});
  line->WinType = WinType::LineWin;
  boxes.Display(line, shown);
  EXPECT_EQ(TakeLog(), "Missing Wild Win Box!\n");
  EXPECT_EQ(lit(), "101");
  boxes.Stop(line);

  SceneObject& frame = wild.AddChild("Part", false).AddChild("WMWinBox", false);
  frame.Add<SpriteRenderer>();
  wild.AddChild("WMWinBox", false).Add<SpriteRenderer>();
  boxes.Display(line, shown);
  EXPECT_EQ(lit(), "101");
  EXPECT_TRUE(frame.Active());
  EXPECT_EQ(wild.localPosition.z, -52);
  boxes.Stop(line);
  EXPECT_EQ(lit(), "000");
  EXPECT_FALSE(frame.Active());
  EXPECT_EQ(wild.localPosition.z, -1);

  line->WinType = WinType::OverlayWin;
  boxes.Display(line, shown);
  EXPECT_EQ(lit(), "111") << "what lies on it has won";
}

class TsuraMkk_5RSceneTest : public WorldTest {};

TEST_F(TsuraMkk_5RSceneTest, SabersGlowInTheColorOfTheJackpot) {
  auto& colors = stage.Add<TsuraAnticipationColorController>();
  auto& saber = stage.AddChild("Saber").Add<SpriteRenderer>();
  auto& light = stage.AddChild("Light").Add<SpriteRenderer>();
  saber.color.a = 0.5f;
  colors.saberFXRenderers = {&saber};
  colors.colorChangeObjects = {&light};
  colors.progressiveColors = {{1, 0, 0}, {1, 1, 0}, {0, 0, 1}};
  colors.progressiveHueValues = {0, 1 / 6.0f, 2 / 3.0f};
  for (const int jackpot : {0, 1, 2}) {
    colors.UpdateProgressiveColors(jackpot);
    colors.UpdateProgressiveColors(5);
    colors.UpdateProgressiveColors(-1);
    const Color color = colors.progressiveColors[jackpot];
    EXPECT_EQ(light.color, color);
    EXPECT_NEAR(saber.color.r, color.r, 0.001f);
    EXPECT_NEAR(saber.color.g, color.g, 0.001f);
    EXPECT_NEAR(saber.color.b, color.b, 0.001f);
    EXPECT_EQ(saber.color.a, 0.5f);
  }
}

TEST_F(TsuraMkk_5RSceneTest, OpensInTheBonusThatWasWon) {
  const struct {
    const char *next, *saved, *opensIn;
  } cases[] = {{"GrandaVeloRespinsBonus", "{}", "GrandaVeloRespinsBonus"},
               {"FlambrelProgressivesBonus", "{}", "FlambrelProgressivesBonus"},
               {"FreeGames", "{}", "Base"},
               {"FreeGames", "null", "FreeGames"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.next);
    auto& places = stage.Add<TsuraFeatureNameDataForwarder>();
    places.ForwardData(
        FromJson(std::string(R"({ "command": "machine/info", "data": { "machineInfo": { "PowerHitData": )") +
                 each.saved + R"( }, "lastSpin": { "Location": { "Game": "Base" }, "NextLocation": { "Game": ")" +
                 each.next + R"(" } } } })"));
    EXPECT_EQ(places.CurrentLocation(), each.opensIn);
  }
}

}  // namespace Games::TsuraMkk_5R
