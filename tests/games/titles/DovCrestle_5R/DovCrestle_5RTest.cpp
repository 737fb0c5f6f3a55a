/*
 * Tests the parts of DovCrestle_5R one by one on a bare stage: offers and their meters, the bill,
 * the houses dealt anew, the mystery multiplier and the agent's gestures and lines. Most of them
 * are steps: PerformDelayAction starts one, Done() leaves a dot in the diary when it ends, and
 * Diary() reads and empties it. Waiting is counted in frames, sixty to a second.
 */
#include <ranges>
#include <set>

#include "FromJson.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/DovCrestle_5R/furnishing/Characters.h"
#include "games/titles/DovCrestle_5R/furnishing/Multipliers.h"
#include "games/titles/DovCrestle_5R/househunting/HouseSummary.h"
#include "games/titles/DovCrestle_5R/househunting/HousesOnReels.h"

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
  // The wager changes between the rounds, which shows that an offer is worth what was bet when it
  // was parsed: 3 * 500 = 1.5K in round 0, 3 * 1000 = 3K in round 1.
  info.TotalWager = 1000;
  bet.ForwardParsedData(info);
  // A reply without picks must leave round 0 alone; its 5K, 1K and 1.5K are still expected below.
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
    // Puts the dash back after reading, so a house without an offer in the next round doesn't show
    // its old one.
    for (const auto& display : shown.pickDisplays) all += std::exchange(display.textAreas[0]->text, "-") + " ";
    return all;
  };
  EXPECT_FALSE(offers.RequestDataForPicks(0, {}, {}));
  // House 4 is picked and gets the first offer, 1.5K. Houses 0 and 1 get 5K and 1K, and then the
  // offers have run out.
  ASSERT_TRUE(offers.RequestDataForPicks(0, {4}, std::vector{0, 1, 2, 3}));
  EXPECT_EQ(written(0), "5K 1K - - 1.5K ");
  EXPECT_EQ(offers.CalculateCycleWin(0), 1500) << "a rejected offer pays, too";
  EXPECT_EQ(offers.RejectedBefore(1), std::vector{4});
  // House 4 leads the rest but was rejected in round 0, so it is passed over and its offer isn't
  // lost: house 0 gets the 10K and house 1 the 2K.
  ASSERT_TRUE(offers.RequestDataForPicks(1, {3}, std::vector{4, 0, 1, 2}));
  EXPECT_EQ(written(1), "10K 2K - 3K - ") << "nobody bids for a house that has split";
  // The meter of the split house keeps its 3 * 500 from round 0.
  EXPECT_EQ(shown.pickMeterDelays[4]->MeterTotalValue, 1500);
}

// Two houses on one reel share its meter, and the bill is exact, also for sums that don't go into twenty steps.
TEST_F(DovCrestle_5RTest, AddsUpTheHousesOfAReel) {
  Label &first = Text(), &second = Text(), &total = Text();
  std::vector<Ref<HHDelayedUpdatePickedMeter>> meters;
  // The first two meters write into the same text. They know each other as neighbours, and so it
  // reads 1010 + 500 = 1,510 instead of the last value written.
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
  // Drops the dots of the three meters, so the one expected below belongs to the bill alone.
  Diary();
  bill.PerformDelayAction(Done());
  Frames(114);
  // The 1010 of the first house have moved to the bill, and the shared text keeps the 500 of its
  // neighbour.
  EXPECT_EQ(first.text, "500") << "the second house has yet to be counted";
  Frames(420);
  EXPECT_EQ(total.text + Diary(), "1,517.");
  EXPECT_EQ(first.text + second.text, "00");
  bill.UpdateTextSize(8);
  EXPECT_EQ(total.fontSize, 70);
  EXPECT_EQ(total.Owner().localScale.y, 2);
}

// Whoever is in a hurry sees them at once. A house that has split keeps its looks, and no two of the others are alike.
TEST_F(DovCrestle_5RTest, DealsTheHousesAnew) {
  auto& buttons = stage.AddChild("Buttons").Add<PickButtonContainer>();
  auto& respin = stage.AddChild("Respin").Add<DelayedDisplayPickHouses>();
  respin.pickButtonContainer = &buttons;
  for (int i = 0; i < 5; ++i) {
    SceneObject& house = stage.AddChild("House");
    buttons.pickButtons.push_back(&house.Add<PickButton>());
    auto& holder = house.Add<HouseSymbolHolder>();
    for (int design = 0; design < 9; ++design) {
      holder.HouseAnimations.push_back(&house.AddChild("Design", false).Add<ClipPlayer>());
    }
    respin.OverlayHouses.push_back(&holder);
  }
  respin.OverlayHouses.push_back(&stage.AddChild("Spare").Add<HouseSymbolHolder>());  // without a button
  const auto design = [&](size_t house) {
    const auto& designs = respin.OverlayHouses[house]->HouseAnimations;
    // The place of the design on show, or 9 if there is none. Houses without one would thus be
    // alike and fail the check for four different ones.
    return std::ranges::find(designs, respin.OverlayHouses[house]->GetActiveHouse()) - designs.begin();
  };
  respin.OverlayHouses[2]->ShowHouse(7);
  buttons.pickButtons[2]->SetPicked(true);
  // The designs could differ by luck in a single round, hence twenty.
  for (int round = 0; round < 20; ++round) {
    respin.PerformDelayAction(Done());
    // Interrupted before a frame has passed: the houses have to be there already, and the step
    // reports its end exactly once.
    respin.InterruptReset(true);
    EXPECT_EQ(design(2), 7);
    EXPECT_EQ((std::set{design(0), design(1), design(3), design(4)}.size()), 4u);
    EXPECT_EQ(Diary(), ".");
  }
  for (const auto& button : buttons.pickButtons) button->SetPicked(true);
  // All five are picked, which would leave the player without a choice, so the step opens them all
  // again.
  respin.PerformDelayAction({});
  EXPECT_EQ(respin.CountActivePickButtons(), 5) << "there has to be one to pick";
}

// The mystery is known a second after its floor has won, and is one again afterwards.
TEST_F(DovCrestle_5RTest, RevealsTheMysteryMultiplier) {
  SceneObject& object = stage.AddChild("Times", false);
  auto& data = stage.AddChild("Data").Add<GenericDataForwarder>();
  data.dataPieces = {{.name = "Multipliers", .paths = {"Multipliers"}, .type = Integration::DataType::IntArray},
                     {.name = "MysteryMultiplier", .paths = {"Mystery"}, .type = Integration::DataType::Int}};
  auto& times = object.Add<DovoCrestleMultiplierController>();
  times.multipliersForwarder = times.mysteryMultiplierForwarder = &data;
  times.mysteryMultiplierHit = &object.Add<SetableCondition>();
  for (int i = 0; i < 3; ++i) times.multipliers.push_back({{}, &Text(), {}});
  object.SetActive(true);
  // A multiplier of 0 marks the mystery floor, shown as "?". Its value comes separately, here 5.
  data.ForwardData(FromJson(R"({"Multipliers":[2,0,3],"Mystery":5})"));
  const auto shown = [&] {
    std::string all;
    for (const auto& floor : times.multipliers) all += floor.litText->text + " ";
    return all;
  };
  EXPECT_EQ(shown(), "2x ? 3x ");
  int complete = 0;
  const auto display = [&](int line, int multiplier) {
    const auto win = MakeCounted<IWinData>();
    win->WinType = WinType::LineWin;
    win->WinIndex = line;
    win->PayMultiplier = multiplier;
    times.Display(win, {&caller, [&](IWinCyclePresentationElement&, const Counted<IWinData>&) { ++complete; }});
    return win;
  };
  display(2, 3);
  // This win on the mystery floor pays just 1x, so it reveals nothing. The next one names a floor
  // that doesn't exist. Both still have to call back, or the presentation of wins would wait
  // forever.
  display(1, 1);
  display(7, 5);
  EXPECT_EQ(complete, 3);
  EXPECT_FALSE(times.mysteryMultiplierHit->Passes());
  const auto win = display(1, 5);
  EXPECT_TRUE(times.mysteryMultiplierHit->Passes());
  // 50 frames are about 0.8 seconds and 20 more make almost 1.2, so the reveal lies in between.
  // The condition passes from the start, and the callback comes with the reveal.
  Frames(50);
  EXPECT_EQ(shown(), "2x ? 3x ");
  Frames(20);
  EXPECT_EQ(shown(), "2x 5x 3x ");
  EXPECT_EQ(complete, 4);
  // Takes the very win that was displayed, and hides the value again.
  times.Stop(win);
  EXPECT_EQ(shown(), "2x ? 3x ");
  EXPECT_FALSE(times.mysteryMultiplierHit->Passes());
}

// Asked again before he has finished, he begins anew, and nobody who waits for him is forgotten.
TEST_F(DovCrestle_5RTest, AnswersAllWhoWaitForHim) {
  const Owned<Clip> nod = Make<Clip>();
  nod->name = "Nod";
  nod->length = 0.5f;
  auto& agent = stage.AddChild("Agent").Add<DVCBasicCharacterAnimation>();
  agent.characterAnimationPlayer = &agent.Owner().Add<ClipPlayer>();
  agent.characterAnimation = nod;
  agent.PerformDelayAction(Done());
  Frames(20);
  agent.PerformDelayAction(Done());
  Frames(20);
  // The nod lasts 30 frames. After 40 the first one would be over, but the second call has started
  // it anew at 20, so it ends at 50 and answers both callers then.
  EXPECT_EQ(Diary(), "");
  Frames(20);
  EXPECT_EQ(Diary(), "..");
}

class Agent : public DVCWinCharacterAnimation {
 public:
  std::string NextLine() {
    Ref<Clip> clip;
    Ref<DVCCharacterDialog> dialog;
    // Asks just for the choice of clip and dialog, without playing them.
    GetPlayParameters(clip, dialog);
    return dialog ? dialog->DialogDisplay() : "";
  }
};

TEST_F(DovCrestle_5RTest, NeverRepeatsHimself) {
  auto& locations = stage.AddChild("Locations").Add<GameLocationManager>();
  auto& agent = stage.AddChild("Agent").Add<Agent>();
  const auto line = [&](const char* text) {
    auto& dialog = stage.AddChild("Line").Add<DVCCharacterDialog>();
    dialog.dialogDisplay = text;
    return Ref<DVCCharacterDialog>(&dialog);
  };
  locations.SetGameLocation("FreeGames", "FreeGames", false);
  agent.basicWinDialogs = {line("A")};
  EXPECT_EQ(agent.NextLine() + agent.NextLine(), "AA") << "he has nothing else to say";
  agent.basicWinDialogs = {line("A"), line("B"), line("C")};
  agent.gameOverDialogs = {line("SOLD")};
  // Starts with "A", the line said last before the lists were changed, so the very first choice is
  // checked as well.
  for (std::string last = "A"; const int i : std::views::iota(0, 30)) {
    const std::string next = agent.NextLine();
    EXPECT_NE(next, last) << i;
    last = next;
  }
  // Leaving the free games for the base game makes him choose from gameOverDialogs instead of the
  // basic ones.
  locations.SetGameLocation("FreeGames", "Base", false);
  EXPECT_EQ(agent.NextLine(), "SOLD");
  agent.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "without a voice and a gesture it is over at once";
}

TEST_F(DovCrestle_5RTest, ShortensTheTotal) {
  auto& step = stage.AddChild("Short").Add<DelayedAbbreviateSummaryValue>();
  std::string shortened;
  // Millions are shortened to one decimal, three digits stay as they are, and a text that isn't a
  // number counts as 0.
  for (const char* const total : {"1,234,567", "999", "a lot"}) {
    step.meter = &Text(total);
    step.PerformDelayAction({});
    shortened += step.meter->text + " ";
  }
  EXPECT_EQ(shortened, "1.2M 999 0 ");
}

}  // namespace
}  // namespace Games::DovCrestle_5R
