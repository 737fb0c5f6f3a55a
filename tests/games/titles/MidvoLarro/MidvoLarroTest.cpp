#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/MidvoLarro/darts/BPPickValues.h"
#include "games/titles/MidvoLarro/darts/BPSteps.h"
#include "games/titles/MidvoLarro/darts/BPTotals.h"
#include "games/titles/MidvoLarro/holes/CACDisplays.h"
#include "games/titles/MidvoLarro/holes/CACPickValues.h"
#include "games/titles/MidvoLarro/shack/GameTriggeredCondition.h"

namespace Games::MidvoLarro {
namespace {

using namespace Shared;
using Integration::DataType;

class MidvoLarroTest : public StepTest {
 protected:
  Label& Text(const std::string& text = "") {
    Label& label = stage.AddChild("Text").Add<Label>();
    label.text = text;
    return label;
  }
  GenericDataForwarder& Forwarder(std::vector<DataPiece> pieces) {
    auto& forwarder = stage.AddChild("Forwarder").Add<GenericDataForwarder>();
    forwarder.dataPieces = std::move(pieces);
    return forwarder;
  }
  // A component that is created when all of it has been set.
  template <class T, class Set>
  T& Create(Set&& set) {
    SceneObject& object = stage.AddChild("Created", false);
    T& component = object.Add<T>();
    set(component);
    object.SetActive(true);
    return component;
  }
};

// Darts

TEST_F(MidvoLarroTest, ReadsWhatADartHits) {
  auto& targets = stage.AddChild("Targets");
  auto& holder = targets.Add<BPPickValueDataHolder>();
  auto& collect = targets.Add<CollectCondition>();
  collect.pickIndex = 4;
  auto& display = targets.Add<BPPickValueDisplay>();
  Label& value = Text();
  display.pickDisplays = {{4, {&value}}};
  const auto tell = [&] { holder.ForwardPickValueData(0, {&targets}); };

  holder.ParseCycleData(
      0, FromJson(R"({"AvailablePicks":[{"Award":100,"Collect":false},{"Award":1550,"Collect":true},{"Award":7}]})"));
  holder.ParseCycleData(0, FromJson(R"({"Other":1})"));
  EXPECT_EQ(holder.CalculateCycleWin(0), 0);
  ASSERT_TRUE(holder.RequestDataForPicks(0, {2, 4}, {}));
  tell();
  EXPECT_EQ(holder.CalculateCycleWin(0), 1650) << "what says COLLECT pays, too";
  EXPECT_EQ(value.text, "1.6K");
  EXPECT_TRUE(collect.Passes());
  ASSERT_TRUE(holder.RequestDataForPicks(0, {2}, {}));
  tell();
  EXPECT_FALSE(collect.Passes());
}

TEST_F(MidvoLarroTest, ShowsTheDartsThatAreLeft) {
  auto& darts = stage.AddChild("Darts").Add<DelayedUpdateDarts>();
  for (int i = 0; i < 3; ++i) darts.dartObjects.push_back(&stage.AddChild("Dart"));
  std::string shown;
  for (const std::vector<int>& picked : std::vector<std::vector<int>>{{}, {5}, {5, 1}, {5, 1, 2}, {5, 1, 2, 3}}) {
    darts.UpdatedPickedIndices(picked);
    darts.PerformDelayAction(Done());
    for (const auto& dart : darts.dartObjects) shown += dart->Active() ? '>' : '-';
    shown += ' ';
  }
  EXPECT_EQ(shown, ">>> >>- >-- --- --- ");
  EXPECT_EQ(Diary(), ".....");
}

struct Bear {
  const char* name;
  const char* multipliers;
  int rounds;
  const char* diary;  // "a" and "b" are shown, and a full stop ends each round
  int first = 0;      // where the player comes back
};

class MidvoLarroBearTest : public MidvoLarroTest, public testing::WithParamInterface<Bear> {};

// Twice in a row, as a player has more than one of these bonuses.
TEST_P(MidvoLarroBearTest, SaysWhenTheNextRoundIsWorthMore) {
  const Bear& game = GetParam();
  auto& constants =
      Forwarder({{.name = "BearMultiplierRounds", .paths = {"BearMultiplierRounds"}, .type = DataType::IntArray}});
  constants.ForwardData(FromJson(Format(R"({"BearMultiplierRounds":[{0}]})", game.multipliers)));
  auto& bear = Create<DelayedPresentMultiplier>([&](auto& step) {
    step.bonusConstants = &constants;
    step.multiplierPresentationDelays = {&Step('a'), &Step('b')};
  });
  for (int bonus = 0; bonus < 2; ++bonus) {
    for (int round = game.first; round < game.rounds; ++round) {
      for (int pick = 0; pick < 3; ++pick) {  // all is told anew with each pick
        bear.UpdataCurrentCycleIndex(round);
        bear.UpdateRoundsRemaining(game.rounds - round - 1);
      }
      bear.PerformDelayAction(Done());
    }
    EXPECT_EQ(Diary(), game.diary) << "bonus " << bonus;
  }
}

INSTANTIATE_TEST_SUITE_P(All, MidvoLarroBearTest,
                         testing::Values(Bear{"Grows", "1,1,2,2,3", 5, ".a..b.."},
                                         Bear{"GoesOn", "1,1,2,2,3", 5, "a..b..", 1},
                                         Bear{"EndsEarly", "1,1,2,3", 2, ".."},
                                         Bear{"RepeatsHimself", "1,1,2,3,5", 5, ".a.b.b.."},
                                         Bear{"KnowsTooFewRounds", "1,1", 4, "...."}),
                         [](const auto& info) { return info.param.name; });

TEST_F(MidvoLarroTest, WritesTheBill) {
  auto& parameters = Forwarder({{.name = "TotalWin", .paths = {"TotalWin"}, .type = DataType::Int, .use64Bit = true},
                                {.name = "Multiplier", .paths = {"Multiplier"}, .type = DataType::Int}});
  Label &before = Text(), &times = Text(), &total = Text(), &sum = Text();
  auto& won = stage.AddChild("Won").Add<WinAmountTextDisplay>();
  won.textAreas = {&sum};
  Create<ScoreBoardValueDisplay>([&](auto& board) {
    board.bonusParametersForwarder = &parameters;
    board.preMultipliedTexts = {&before};
    board.multiplierTexts = {&times};
    board.totalBonusTexts = {{}, &total};
  });
  auto& step = Create<TotalWonDisplay>([&](auto& display) {
    display.bonusParametersForwarder = &parameters;
    display.winAmountTextDisplays = {&won};
  });
  const auto bill = [&](const std::string& json) {
    parameters.ForwardData(FromJson(json));
    return before.text + " " + times.text + " " + total.text;
  };
  EXPECT_EQ(bill(R"({"TotalWin":3000,"Multiplier":3})"), "1K 3x 3K");
  EXPECT_EQ(bill(R"({"TotalWin":1550,"Multiplier":1})"), "1.5K 1x 1.5K") << "cut, not rounded";
  EXPECT_EQ(bill(R"({"TotalWin":1550,"Multiplier":0})"), "0 0x 1.5K");
  EXPECT_EQ(sum.text, "") << "not before its time";
  step.PerformDelayAction(Done());
  EXPECT_EQ(sum.text + Diary(), "1,550.");
}

// Holes

TEST_F(MidvoLarroTest, ReadsWhereTheRainbowEnds) {
  auto& holes = stage.AddChild("Holes");
  auto& holder = holes.Add<CACPickValueDataHolder>();
  auto& rainbow = holes.Add<RainbowPickCondition>();
  rainbow.pickIndex = 6;
  const auto found = [&](const std::string& json) {
    holder.ParseCycleData(0, FromJson(json));
    EXPECT_TRUE(holder.RequestDataForPicks(0, {3, 6}, {}));
    holder.ForwardPickValueData(0, {&holes});
    return Format("{0}{1}", holder.CalculateCycleWin(0), rainbow.Passes() ? " rainbow" : "");
  };
  EXPECT_EQ(found(R"({"AvailablePicks":[100,250,50],"Rainbows":[1]})"), "350 rainbow");
  EXPECT_EQ(found(R"({"AvailablePicks":[7,7,7]})"), "350 rainbow") << "half of the news is none";
  EXPECT_EQ(found(R"({"AvailablePicks":[100,300],"Rainbows":[]})"), "400");
}

TEST_F(MidvoLarroTest, CountsHolesAndEarlierRounds) {
  Label &holes = Text(), &plain = Text(), &words = Text("{0} FROM BEFORE");
  auto& left = stage.AddChild("Left").Add<SetPickHolesMeterDisplay>();
  left.textAreas = {{}, &holes};
  std::string said;
  for (const int picks : {2, 1, 0}) {
    left.UpdatePicksRemaining(picks);
    said += holes.text + ", ";
  }
  EXPECT_EQ(said, "SELECT 2 HOLES, SELECT 1 HOLE, SELECT 1 HOLE, ");

  auto& before = stage.AddChild("Before").Add<PowerHitWinAmountDelay>();
  before.textAreas = {{&plain, false}, {&words, true}, {}};
  const auto sum = [&](const std::vector<std::int64_t>& wins, int cycle) {
    before.UpdatePickCycleWinAmount(wins);
    before.UpdataCurrentCycleIndex(cycle);
    before.PerformDelayAction(Done());
    return plain.text + ", " + words.text;
  };
  EXPECT_EQ(sum({300, 500, 700}, 2), "800, 800 FROM BEFORE");
  EXPECT_EQ(sum({1200, 3400}, 5), "4,600, 4,600 FROM BEFORE") << "also the second time";
  EXPECT_EQ(sum({1200}, 0), "0, 0 FROM BEFORE");
}

// The way there

TEST_F(MidvoLarroTest, KnowsWhereASpinLeads) {
  auto& leads = stage.AddChild("Leads").Add<GameTriggeredCondition>();
  leads.gamePathDatas = {{"DartBonus", true}, {"HolesBonus", false}};
  const auto to = [&](const std::string& json) {
    leads.ForwardData(FromJson(json));
    return leads.Passes();
  };
  EXPECT_TRUE(to(R"({"Game":"DartBonus","Scene":"Elsewhere"})"));
  EXPECT_TRUE(to(R"({"Game":"Other","Scene":"HolesBonus"})"));
  EXPECT_FALSE(to(R"({"Game":"HolesBonus","Scene":"DartBonus"})"));
  EXPECT_FALSE(to(R"({"Game":"dartbonus"})"));
  EXPECT_FALSE(to(R"({"Scene":3})"));
}

}  // namespace
}  // namespace Games::MidvoLarro
