#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/MazzoRin/WildExpansion.h"

namespace Games::MazzoRin {

using namespace Shared;

namespace {

// Lines that some of the reels have no part in any more.
class Lines : public Component, public virtual IAnticipationPattern, public virtual IAnticipationPatternLogic {
 public:
  const IAnticipationPatternLogic& operator[](int) override { return *this; }
  void UpdateSymbolWindow(const SymbolNames&) override {}
  void UpdateStoppedReels(const StoppedReels&, int) override {}
  void UpdateStoppedReels(const StoppedReels&) override {}
  int HitsAwayFromWin() const override { return 0; }
  int HitsOccurred() const override { return 0; }
  int ReelHitsOccurred() const override { return 0; }
  bool IsContributing(int reel) const override { return reel != lost; }
  bool CanContribute(int) const override { return false; }
  std::vector<int> ContributingSymbols(int) const override { return {}; }
  std::vector<int> PotentialSymbols(int) const override { return {}; }

  int lost = -1;
};

class MazzoRinFireTest : public ReelArea {
 protected:
  MazzoRinFireTest() {
    pool.symbolList->allSymbolReferences.back()->symbolName = WildExpansionController::WILD_SYMBOL_ID;
    pool.CleanSymbolPool();
    container.symbolPool = &pool;
    for (int index = 0; index < 2; ++index) {
      reels[index] = &AddReel(index);
      auto& fire = fires.AddChild("Fire").Add<WildExpansionController>();
      fire.reelContainer = &container;
      fire.reel = reels[index];
      fire.wildStackMultiplierDataForwarder = &multipliers;
      fire.expandingSymbolsForwarder = &expansions;
      fire.lineWinPatternObjects.push_back(&lines);
      monitor.wildExpansionControllers.push_back(&fire);
    }
    monitor.wildStackMultiplierDataForwarder = &multipliers;
    Frames(1);
    for (int index = 0; index < 2; ++index) reels[index]->Initialize(0, pool, {"A", "B", "C", "D", "E", "F"}, false);
    fires.SetActive(true);
    Frames(1);
  }

  void Reply(const std::string& told) {
    monitor.PreDataForwarded("spin");
    for (const auto& fire : monitor.wildExpansionControllers) fire->PreDataForwarded("spin");
    multipliers.ForwardData(FromJson(told));
    isOver = false;
    monitor.PerformDelayAction({&writer, [this](IDelayElement&) { isOver = true; }});
  }
  WildExpansionController& Fire(int reel) { return *monitor.wildExpansionControllers[static_cast<size_t>(reel)]; }
  std::string Shown(int reel) { return Window(*reels[reel]).substr(1, 6); }

  static constexpr const char* burnt = "WWWWWW";
  SceneObject& fires = stage.AddChild("Fires", false);
  ReelContainer& container = fires.Add<ReelContainer>();
  WildStackMultiplierDataForwarder& multipliers = stage.Add<WildStackMultiplierDataForwarder>();
  ExpandingSymbolsForwarder& expansions = stage.Add<ExpandingSymbolsForwarder>();
  WildExpansionPresentationMonitor& monitor = fires.Add<WildExpansionPresentationMonitor>();
  Lines& lines = stage.Add<Lines>();
  Reel* reels[2];
  bool isOver = false;
};

}  // namespace

TEST_F(MazzoRinFireTest, GoesOnWhenAllReelsHaveBurnt) {
  Reply("{}");
  EXPECT_TRUE(isOver) << "nothing burns";

  Reply(R"({"0": {"Multiplier": 1}, "1": {"Multiplier": 1}, "7": {"Multiplier": 2}})");
  EXPECT_TRUE(Fire(0).HandleReelStopped());
  Frames(200);
  EXPECT_EQ(Shown(0), burnt);
  EXPECT_FALSE(isOver) << "the second reel has not landed yet";
  lines.lost = 1;
  EXPECT_FALSE(Fire(1).HandleReelStopped()) << "no line can win with it";
  EXPECT_TRUE(isOver);
  EXPECT_NE(Shown(1), burnt);

  monitor.wildExpansionControllers.erase(monitor.wildExpansionControllers.begin());
  Reply(R"({"1": {"Multiplier": 1}})");
  EXPECT_FALSE(isOver) << "the list may leave out reels that never burn";
}

TEST_F(MazzoRinFireTest, AnImpatientPlayerFindsTheReelsWild) {
  for (const int frames : {0, 10, 40}) {
    for (Reel* reel : reels) reel->Initialize(0, pool, {"A", "B", "C", "D", "E", "F"}, false);
    Reply(R"({"0": {"Multiplier": 1}, "1": {"Multiplier": 1}})");
    Fire(0).HandleReelStopped();
    Frames(frames);
    Fire(0).Slam();
    Fire(1).Slam();
    EXPECT_TRUE(isOver) << frames;
    EXPECT_EQ(Shown(0) + Shown(1), std::string(burnt) + burnt) << frames;
    Frames(200);
    EXPECT_EQ(Shown(0), burnt) << frames;
  }
}

}  // namespace Games::MazzoRin
