#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/DovCrestle_5R/furnishing/Multipliers.h"
#include "games/titles/DovCrestle_5R/househunting/HouseSummary.h"

namespace Games::DovCrestle_5R {
namespace {

// Without a cabinet.
class Bet : public BetInfoForwarder {
  void OnCreated() override {}
};

class DovCrestle_5RTest : public StepTest {
 protected:
  Label& Text(const std::string& text = "") {
    Label& label = stage.AddChild("Text").Add<Label>();
    label.text = text;
    return label;
  }
};

// The picked house gets the first offer, the others the following ones, until there are no more.
TEST_F(DovCrestle_5RTest, DealsTheOffers) {
  SceneObject& object = stage.AddChild("Houses", false);
  auto& bet = object.Add<Bet>();
  auto& offers = object.Add<HouseHuntingBonusPickValueDataHolder>();
  offers.betInfoForwarder = &bet;
  object.SetActive(true);
  IBetInfo info;
  info.TotalWager = 500;
  bet.ForwardParsedData(info);
  const char* const three =
      R"({"AvailablePicks":[{"MultiplierAward":3,"OfferRejected":true},{"MultiplierAward":10,"OfferRejected":false},{"MultiplierAward":2,"OfferRejected":false}]})";
  offers.ParseCycleData(0, FromJson(three));
  info.TotalWager = 1000;
  bet.ForwardParsedData(info);
  offers.ParseCycleData(0, FromJson(R"({"Other":1})"));
  offers.ParseCycleData(1, FromJson(three));

  auto& shown = object.Add<HouseHuntingPickValueDisplay>();
  for (int i = 0; i < 5; ++i) {
    shown.pickMeterDelays.push_back(&stage.AddChild("Meter").Add<HHDelayedUpdatePickedMeter>());
    shown.pickDisplays.push_back({i, {&Text("-")}});
  }
  const auto written = [&](int round) {
    std::string all;
    offers.ForwardPickValueData(round, {&object});
    for (const auto& display : shown.pickDisplays) all += std::exchange(display.textAreas[0]->text, "-") + " ";
    return all;
  };
  EXPECT_FALSE(offers.RequestDataForPicks(0, {}, {}));
  ASSERT_TRUE(offers.RequestDataForPicks(0, {4}, std::vector{0, 1, 2, 3}));
  EXPECT_EQ(written(0), "5K 1K - - 1.5K ");
  EXPECT_EQ(offers.CalculateCycleWin(0), 1500) << "a rejected offer pays, too";
  EXPECT_EQ(offers.RejectedBefore(1), std::vector{4});
  ASSERT_TRUE(offers.RequestDataForPicks(1, {3}, std::vector{4, 0, 1, 2}));
  EXPECT_EQ(written(1), "10K 2K - 3K - ") << "nobody bids for a house that has split";
  EXPECT_EQ(shown.pickMeterDelays[4]->MeterTotalValue, 1500);
}

// Two houses on one reel share its meter, and the bill is exact, also for sums that don't go into twenty steps.
TEST_F(DovCrestle_5RTest, AddsUpTheHousesOfAReel) {
  Label &first = Text(), &second = Text(), &total = Text();
  std::vector<Ref<HHDelayedUpdatePickedMeter>> meters;
  for (Label* const meter : {&first, &first, &second}) {
    meters.push_back(&stage.AddChild("Meter").Add<HHDelayedUpdatePickedMeter>());
    meters.back()->meter = meter;
  }
  const std::int64_t coins[] = {1010, 500, 7};
  for (size_t i = 0; i < meters.size(); ++i) {
    meters[i]->neighbours = meters;
    meters[i]->AddPickValue(coins[i]);
  }
  for (const auto& meter : meters) meter->PerformDelayAction(Done());
  EXPECT_EQ(first.text + " " + second.text, "1,510 7");

  auto& bill = stage.AddChild("Bill").Add<HHSummaryScreenRollupDelay>();
  bill.meters = meters;
  bill.summaryValue = &total;
  Diary();
  bill.PerformDelayAction(Done());
  Frames(114);
  EXPECT_EQ(first.text, "500") << "the second house has yet to be counted";
  Frames(420);
  EXPECT_EQ(total.text + Diary(), "1,517.");
  EXPECT_EQ(first.text + second.text, "00");
  bill.UpdateTextSize(8);
  EXPECT_EQ(total.fontSize, 70);
  EXPECT_EQ(total.Owner().localScale.y, 2);
}

TEST_F(DovCrestle_5RTest, ShortensTheTotal) {
  auto& step = stage.AddChild("Short").Add<DelayedAbbreviateSummaryValue>();
  std::string shortened;
  for (const char* const total : {"1,234,567", "999", "a lot"}) {
    step.meter = &Text(total);
    step.PerformDelayAction({});
    shortened += step.meter->text + " ";
  }
  EXPECT_EQ(shortened, "1.2M 999 0 ");
}

}  // namespace
}  // namespace Games::DovCrestle_5R
