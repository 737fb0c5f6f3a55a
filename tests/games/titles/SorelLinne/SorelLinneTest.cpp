/*
 * Tests the picks, meters, board, conditions and win display of a title one component at a time,
 * with JSON in place of a server. Data goes in through forwarders or direct updates, a delayed
 * step is started with PerformDelayAction, frames are run, and the result is read from labels and
 * active flags. A step that has finished leaves a full stop in the diary, and reading the diary
 * empties it, so each check sees only what came since the last one.
 */
#include "FromJson.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/SorelLinne/freegames/FreeGamesBanner.h"
#include "games/titles/SorelLinne/freegames/FreeGamesRetrigger.h"
#include "games/titles/SorelLinne/picks/FreeGamesPickValues.h"
#include "games/titles/SorelLinne/picks/PickScreen.h"
#include "games/titles/SorelLinne/sounds/HarvestSounds.h"
#include "games/titles/SorelLinne/wins/WaysWins.h"

namespace Games::SorelLinne {
namespace {

using Integration::DataType;

class SorelLinneTest : public StepTest {
 protected:
  // The cast drops a fraction of a frame, and the one added frame carries the time past the limit:
  // 6 seconds are 361 frames, and half a second is 31.
  void Pass(float seconds) { Frames(static_cast<int>(seconds * 60) + 1); }
  Label& Text() { return stage.AddChild("Text").Add<Label>(); }
  // A component that is created when all of it has been set.
  template <class T, class Set>
  T& Create(Set&& set) {
    // It stays inactive until set has run. On an active object the component could start with its
    // references still empty.
    SceneObject& object = stage.AddChild("Created", false);
    T& component = object.Add<T>();
    set(component);
    object.SetActive(true);
    return component;
  }
  GenericDataForwarder& Forwarder(const std::string& name, DataType type) {
    auto& forwarder = stage.AddChild("Forwarder").Add<GenericDataForwarder>();
    // The name is also the path, so a forwarder for "PayMultiplier" reads the field of that name
    // at the top of the reply.
    forwarder.dataPieces = {{.name = name, .paths = {name}, .type = type}};
    return forwarder;
  }
};

struct Deal {
  // It becomes part of the test's name, so it has to be unique and made of letters and digits.
  const char* name;
  const char* values;
  std::vector<int> picked, others;
  const char* shown;  // basket and value; "no" when the server has to be asked
  int win;
};

class SorelLinneDealTest : public SorelLinneTest, public testing::WithParamInterface<Deal> {};

TEST_P(SorelLinneDealTest, DealsWhatLiesInTheBaskets) {
  struct Listener : Component, virtual IPickValueDataListener<FreeGamesPickValueData> {
    void UpdatePickValueData(const Picks& picks) override {
      for (const auto& [index, value] : picks) shown += Format("{0}:{1} ", index, value.PickValue);
    }
    std::string shown;
  };
  const Deal& deal = GetParam();
  auto& baskets = stage.AddChild("Baskets");
  auto& holder = baskets.Add<FreeGamesPickValueDataHolder>();
  auto& listener = baskets.Add<Listener>();
  // Format fills in the numbered places and leaves the other braces of the JSON as they are, so
  // they are not doubled here.
  holder.ParseCycleData(0, FromJson(Format(R"({"AvailablePicks":[{0}]})", deal.values)));
  // A later reply without AvailablePicks must not take away the values that were parsed before.
  holder.ParseCycleData(0, FromJson(R"({"Other":1})"));
  const bool isKnown = holder.RequestDataForPicks(0, deal.picked, deal.others);
  holder.ForwardPickValueData(0, {&baskets});
  // When the request could not be met, what the listener heard is left out of the comparison.
  EXPECT_EQ(isKnown ? listener.shown : "no", deal.shown);
  EXPECT_EQ(holder.CalculateCycleWin(0), deal.win);
}

// The picked baskets are served first and the others take what is left: with 5, 10 and 15 and
// basket 2 picked, basket 2 gets 5 and baskets 0 and 1 get 10 and 15. The win counts the picked
// ones alone, hence 5. Others may go without a value, but two picks with a single value are
// unknown and win 0.
INSTANTIATE_TEST_SUITE_P(All, SorelLinneDealTest,
                         testing::Values(Deal{"All", "5,10,15", {2}, {0, 1}, "2:5 0:10 1:15 ", 5},
                                         Deal{"FewerValuesThanBaskets", "5", {0}, {1, 2}, "0:5 ", 5},
                                         Deal{"MoreValuesThanBaskets", "5,6,7,8", {1}, {0}, "1:5 0:6 ", 5},
                                         Deal{"TooFewForThePicks", "5", {0, 1}, {}, "no", 0}),
                         [](const auto& info) { return info.param.name; });

// Both picks of the stall are kept together, and one that begins anew leaves the other alone.
TEST_F(SorelLinneTest, KeepsAllPicksOfTheStall) {
  SorelLinnePickPowerhitHelper& kept = stage.AddChild("Kept").Add<SorelLinnePickPowerhitHelper>();
  const auto names = [&] {
    std::string all;
    for (const INetworkData& each : kept.GeneratePowerHitData()) {
      all += Format("{0}{1} ", each.Name(), each["CurrentCycle"].GetIntData());
    }
    return all;
  };
  kept.AddPowerhitData("Games", {Integration::IntData("CurrentCycle", 1)});
  kept.AddPowerhitData("Times", {Integration::IntData("CurrentCycle", 2)});
  // The same name again replaces the entry and keeps its place, so Games goes from 1 to 3 and
  // still stands before Times.
  kept.AddPowerhitData("Games", {Integration::IntData("CurrentCycle", 3)});
  EXPECT_EQ(names(), "Games3 Times2 ");
  kept.ResetPowerHitData("Times");
  EXPECT_EQ(names(), "Games3 ");
}

TEST_F(SorelLinneTest, CountsNewGamesIn) {
  auto& total = stage.AddChild("Total").Add<RichTextBasicMeter>();
  Label& label = Text();
  total.textComponent = &label;
  auto& parameters = stage.AddChild("Parameters").Add<FreeGamesParametersForwarder>();
  auto& meters = Create<SorelLinneFreeGamesMetersController>([&](auto& each) {
    each.freeGamesParametersForwarder = &parameters;
    each.totalGamesMeter = &total;
  });
  // The used and the remaining games add up to 15 in each reply, so the label can differ only by
  // what is held back.
  const auto tell = [&](int used, int added) {
    parameters.ForwardData(FromJson(Format(
        R"({"SpinResult":{"FreeGamesParameters":{"FreeGamesAwarded":15,"FreeGamesUsed":{0},"FreeGamesRemaining":{1},"AdditionalFreeGamesAwarded":{2}}}})",
        used, 15 - used, added)));
    return label.text;
  };
  EXPECT_EQ(tell(0, 0), "15");
  // Of the 15 games awarded, the 3 additional ones are held back, which leaves 12. The 4 used
  // games play no part in it.
  EXPECT_EQ(tell(4, 3), "12") << "not before they are picked";
  Label& count = Text();
  auto& rollup = Create<DelayedRetriggerPickRollup>([&](auto& step) {
    step.textArea = &count;
    step.metersController = &meters;
  });
  // The first entry is the one that counts, here the 3 of basket 2. The 9 of basket 0 must not be
  // added, and the order matters more than the index.
  rollup.UpdatePickValueData({{2, {3}}, {0, {9}}});
  rollup.PerformDelayAction(Done());
  // The first game is counted within the call itself: 12 becomes 13 before a frame has run. The
  // other two follow one by one, each within 0.35 seconds.
  EXPECT_EQ(count.text + " " + label.text, "1 13");
  Pass(0.35f);
  EXPECT_EQ(count.text + " " + label.text, "2 14");
  Pass(0.35f);
  EXPECT_EQ(count.text + " " + label.text + Diary(), "3 15.");
  rollup.UpdatePickValueData({});
  // Without picks the step still has to finish, and at once, or the flow would wait for it. The
  // label says 1 all the same.
  rollup.PerformDelayAction(Done());
  EXPECT_EQ(count.text + Diary(), "1.") << "nothing to count";
}

TEST_F(SorelLinneTest, TurnsTheBoard) {
  auto& multiplier = Forwarder("PayMultiplier", DataType::Int);
  auto& may = stage.AddChild("May").Add<SetableCondition>();
  may.SetPasses(true);
  std::vector<SceneObject*> sides;
  auto& board = Create<FreeGamesBannerController>([&](auto& each) {
    each.freeGamesForwarder = &multiplier;
    each.cycleConditional = &may;
    // emplace_back returns the pointer it has just stored, so the board and the test hold the same
    // four sides in the same order.
    for (int i = 0; i < 4; ++i) each.BannerObjects.push_back(sides.emplace_back(&stage.AddChild("Side")));
    for (const int times : {2, 3}) each.ListOfBannerMultipliers.push_back({times, &stage.AddChild("Times")});
  });
  const auto shown = [&] {
    std::string all;
    for (const auto* side : sides) all += side->Active() ? '#' : '-';
    return all;
  };
  Pass(6);
  EXPECT_EQ(shown(), "#---") << "nobody has said yet how many times";
  multiplier.ForwardData(FromJson(R"({"PayMultiplier":3})"));
  // A reply that does not name the multiplier leaves the last one standing, so the sign for 3
  // stays lit.
  multiplier.ForwardData(FromJson(R"({})"));
  EXPECT_FALSE(board.ListOfBannerMultipliers[0].multiplierObject->Active());
  EXPECT_TRUE(board.ListOfBannerMultipliers[1].multiplierObject->Active());
  // The board turns after about five seconds, once a multiplier is known. The six seconds before
  // did not turn it.
  Pass(5.1f);
  EXPECT_EQ(shown(), "-#--");
  // Four sides have the indexes 0 to 3, so 4 is one too many and has to be ignored.
  board.SnapToBanner(4);
  EXPECT_EQ(shown(), "-#--") << "there is no such side";
  may.SetPasses(false);
  // The first side is back without a frame in between, so the fall of the condition has to act at
  // once.
  EXPECT_EQ(shown(), "#---");
  may.SetPasses(true);
  Pass(6);
  EXPECT_EQ(shown(), "#---") << "until the next spin";
}

TEST_F(SorelLinneTest, ComparesWhatTheReplySays) {
  using Condition = WinThresholdCondition::Condition;
  auto& forwarder = Forwarder("WinThreshold", DataType::Int);
  std::vector<WinThresholdCondition*> conditions;
  // The order here fixes the order of the letters below: greater, less, equal.
  for (const Condition condition : {Condition::GreaterThan, Condition::LessThan, Condition::Equals}) {
    conditions.push_back(&Create<WinThresholdCondition>([&](auto& each) {
      each.dataForwarder = &forwarder;
      each.condition = condition;
      each.value = 10;
    }));
  }
  const auto passing = [&](const std::string& json) {
    forwarder.ForwardData(FromJson(json));
    std::string all;
    for (const auto* each : conditions) all += each->Passes() ? 'y' : 'n';
    return all;
  };
  EXPECT_EQ(passing(R"({"WinThreshold":11})"), "ynn");
  EXPECT_EQ(passing(R"({"WinThreshold":10})"), "nny");
  // A missing number does not keep the 10 of the reply before. It compares as less than 10.
  EXPECT_EQ(passing(R"({})"), "nyn");
}

// Several wins are framed together, and then each three times. Baskets wait for their own step.
TEST_F(SorelLinneTest, ShowsAHarvest) {
  auto& lines = stage.AddChild("Lines").Add<LegacyPaylineContainer>();
  lines.reelHeight = 1;
  for (int reel = 0; reel < 3; ++reel) {
    lines.winBoxes.push_back(&stage.AddChild("Box", false).Add<LineRenderer>());
  }
  auto& sequence = stage.AddChild("Jumps").Add<SpriteSequence>();
  // Two sprites at two a second make a jump of one second, which is what the wait of 1.1 seconds
  // further down relies on.
  sequence.frameRate = 2;
  sequence.sprites.resize(2);
  auto& symbols = stage.AddChild("Symbols").Add<SorelLinneFreeGamesSymbolAnimationController>();
  symbols.symbolAnimationEntries.resize(1);
  symbols.symbolAnimationEntries[0].symbolName = "BN";
  symbols.symbolAnimationEntries[0].winAnimationSequence = &sequence;
  auto& basket = stage.AddChild("Basket").Add<Symbol>();
  basket.symbolName = "BN";
  SceneObject& fruit = basket.Owner().AddChild("Fruit", false);
  fruit.Add<SpriteRenderer>();
  fruit.Add<BonusSpriteSequencePlayer>();
  symbols.SetSymbolWindow({{&basket}});
  auto& wins = stage.AddChild("Wins").Add<WinsForwarder>();
  auto& cycle = Create<SorelLinneFreeGamesWinCycleController>([&](auto& each) {
    each.paylineContainer = &lines;
    // One controller serves both the plain and the ways animations, and the jump uses it as well.
    each.symbolAnimationController = &symbols;
    each.waysSymbolAnimationController = &symbols;
    each.winsForwarder = &wins;
    each.bonusWinNames = {"More"};
    each.allPaylinesDisplayTime = 2;
  });
  const auto win = [](const std::string& name, int reel, std::int64_t award) {
    auto won = MakeCounted<IWinData>();
    won->WinType = WinType::WaysWin;
    won->WinName = name;
    // One cell on the top row is enough, and its reel tells which box has to light up.
    won->SymbolLocations = {{reel, 0}};
    won->AwardValue = award;
    return won;
  };
  const auto lit = [&] {
    std::string all;
    for (const auto& box : lines.winBoxes) all += box->Owner().Active() ? '#' : '-';
    return all;
  };
  auto& jump = stage.AddChild("Jump").Add<DelayedPlayBonusSymbolAnimations>();
  jump.symbolAnimationController = &symbols;
  jump.winCycleController = &cycle;

  wins.ForwardWins({win("Corn", 1, 50), win("Peas", 2, 20)});
  jump.PerformDelayAction(Done());
  // With no win called "More" in the list the step has nothing to play and must end within the
  // call.
  EXPECT_EQ(Diary(), ".") << "there is no basket";
  cycle.PerformDelayAction(Done());
  // Corn lies on reel 1 and Peas on reel 2, so boxes 1 and 2 are lit together for the first two
  // seconds.
  EXPECT_EQ(lit(), "-##");
  Pass(2.1f);
  // From here each win is alone. Corn is still framed 1.3 seconds after the change and Peas has
  // followed by 1.8, which leaves room for three showings of about half a second.
  EXPECT_EQ(lit(), "-#-");
  Pass(1.2f);
  EXPECT_EQ(lit(), "-#-") << "for the third time";
  Pass(0.5f);
  EXPECT_EQ(lit(), "--#");
  cycle.StopWinCycle();
  cycle.ClearWins();
  // The cycle may have left its mark in the diary. It is thrown away here so that the empty diary
  // below speaks of the jump alone.
  Diary();

  // A basket win pays nothing by itself, and an award of 0 must not keep the basket from jumping.
  wins.ForwardWins({win("More", 0, 0)});
  jump.PerformDelayAction(Done());
  EXPECT_TRUE(fruit.Active());
  EXPECT_EQ(Diary(), "");
  Pass(1.1f);
  EXPECT_EQ(Diary(), ".");
  // The end of the jump leaves the fruit as it is; after this step of the controller it has to be
  // hidden.
  symbols.PerformDelayAction(Done());
  EXPECT_FALSE(fruit.Active());
}

}  // namespace
}  // namespace Games::SorelLinne
