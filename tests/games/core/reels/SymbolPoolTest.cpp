#include "SpinningReels.h"
#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"

namespace Games::Shared {

namespace {

struct Sparkle : Component, virtual ISymbol {
  void OnSpawn() override { ++spawned; }
  void OnRemoval() override { --spawned; }
  int spawned = 0;
};
const Registered<Sparkle> registeredSparkle;

// Its picture is missing, for instance.
struct Faulty : Component, virtual ISymbol {
  void OnSpawn() override { throw std::runtime_error("no picture"); }
  void OnRemoval() override { throw std::runtime_error("no picture"); }
};
const Registered<Faulty> registeredFaulty;

struct FaultyReel : Reel {
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override {
    Reel::SpawnSymbol(mount, symbolName);
    throw std::runtime_error("no value for " + symbolName);
  }
};

}  // namespace

class SymbolPoolOnReelsTest : public ReelArea {};

TEST_F(SymbolPoolOnReelsTest, LendsSymbolsAndTakesThemBack) {
  SceneObject& reel = stage.AddChild("Reel");
  const Ref<Symbol> first = pool.GetSymbol("A", reel, true), second = pool.GetSymbol("A", reel, true);
  EXPECT_TRUE(first->Running());
  first->Owner().localScale = glm::vec3(2);
  for (const auto& symbol : {first, second, first}) EXPECT_TRUE(pool.MoveSymbolIntoPool(*symbol));
  EXPECT_FALSE(first->Running());
  EXPECT_EQ(pool.GetSymbol("A", reel, true), second);
  EXPECT_EQ(pool.GetSymbol("A", reel, true), first);
  EXPECT_EQ(first->Owner().localScale, glm::vec3(1));
  EXPECT_NE(pool.GetSymbol("A", reel, true), first);
  for (int again = 0; again < 2; ++again) EXPECT_FALSE(pool.GetSymbol("unknown", reel, true));
  EXPECT_EQ(TakeLog(), "No symbol \"unknown\" among those of the game: its places on the reels stay empty\n");
  pool.saveUnusedSymbols = false;
  EXPECT_FALSE(pool.MoveSymbolIntoPool(*first));
}

TEST_F(SymbolPoolOnReelsTest, KnowsTheSymbolsOfItsList) {
  pool.symbolInfo = {{"Z", 3, {}}, {"A", 2, {}}};
  pool.CleanSymbolPool();
  EXPECT_FALSE(pool.SymbolSupported("Z"));
  EXPECT_TRUE(pool.SymbolSupported("G"));
  EXPECT_EQ(pool.symbolInfo.front().maxCount, 2);
}

TEST_F(SymbolPoolOnReelsTest, FillsReelsThatWaitForTheServer) {
  SceneObject& area = stage.AddChild("Reels", false);
  auto& container = area.Add<ReelContainer>();
  container.symbolPool = &pool;
  container.reels = {&AddReel(0)};
  area.SetActive(true);
  pool.reelContainers = {&container};
  pool.symbolInfo[0].maxCount = 2;
  Frames(1);
  EXPECT_EQ(Window(*container.reels[0]), "AABCD");
  container.Initialize(3, {strip}, {}, {0});
  EXPECT_EQ(Window(*container.reels[0]), "GABCD");
}

TEST_F(SymbolPoolOnReelsTest, TellsThePartsOfASymbol) {
  auto& symbol = *symbols.Child("A")->Get<Symbol>();
  auto& sparkle = symbol.Owner().Add<Sparkle>();
  symbol.subSymbols = {&sparkle, nullptr};
  Reel& reel = AddReel(0);
  reel.Initialize(0, pool, strip, false);
  const Ref<Sparkle> shown = reel.GetSymbol(0)->GetSubSymbol<Sparkle>();
  EXPECT_EQ(shown->spawned, 1);
  reel.SetReelStop(3);
  EXPECT_EQ(shown->spawned, 0);
  EXPECT_FALSE(reel.GetSymbol(0)->GetSubSymbol<Sparkle>());
}

TEST_F(SpinningReels, LandWithSymbolsThatFail) {
  auto& symbol = *symbols.Child("A")->Get<Symbol>();
  symbol.subSymbols = {&symbol.Owner().Add<Faulty>()};
  reels.reels[3] = &AddReel<FaultyReel>(3);
  Begin();
  for (int spin = 0; spin < 2; ++spin) {
    StartSpin();
    reels.SetReelStops({0, 2, 6, 0});
    Frames(600);
    EXPECT_EQ(reels.State(), ReelState::Stopped);
    EXPECT_EQ(Window(ReelAt(0)), "GABCD");
    EXPECT_EQ(Window(ReelAt(3)), "GABCD");
  }
  EXPECT_NE(TakeCaught(), "");
}

class SymbolPoolTest : public WorldTest {};

TEST_F(SymbolPoolTest, SymbolsLoseTheirMultiplierWhenTheyLeave) {
  auto& symbol = stage.Add<DynamicMultiplierSymbol>();
  for (const int multiplier : {2, 3}) {
    symbol.multiplierObjectsMappings.push_back({multiplier, {&stage.AddChild(std::to_string(multiplier), false)}});
  }
  symbol.commonMultiplierObjects = {&stage.AddChild("Frame", false)};
  const auto shown = [&] {
    std::string names;
    for (const auto& part : stage.Children()) names += part->Active() ? part->name : "";
    return names;
  };
  symbol.SetupForMultiplier(3);
  EXPECT_EQ(shown(), "3Frame");
  EXPECT_EQ(symbol.CurrentMultiplier, 3);
  symbol.SetupForMultiplier(2);
  EXPECT_EQ(shown(), "2Frame");
  symbol.OnRemoval();
  EXPECT_EQ(shown(), "");
  symbol.SetupForMultiplier(2);
  symbol.SetupForMultiplier(4);  // there is none
  EXPECT_EQ(shown(), "");
}

}  // namespace Games::Shared
