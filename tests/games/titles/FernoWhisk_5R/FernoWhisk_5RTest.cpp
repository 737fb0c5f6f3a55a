/*
 * Tests the parts of the auction one by one: the wheel's data, the saved picks, the meters, the
 * arm, the lights and the pick scene. A test adds a component to the stage, hands it JSON or a
 * made-up win, starts it with a callback that counts in done, and lets frames pass. Comparing done
 * before and after tells whether a step ended at once, later, or more than once.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/titles/FernoWhisk_5R/FWKPickBonusSceneController.h"
#include "games/titles/FernoWhisk_5R/FWKPickValues.h"
#include "games/titles/FernoWhisk_5R/FWKReels.h"
#include "games/titles/FernoWhisk_5R/FWKWheelSceneController.h"
#include "games/titles/FernoWhisk_5R/FWKWheelWedgeDataForwarder.h"

namespace Games::FernoWhisk_5R {
namespace {

class FernoWhisk_5RTest : public TouchedButtons {
 protected:
  FernoWhisk_5RTest() { Open(); }

  // Makes the object inactive, lets prepare fill in the fields, and only then switches it on and
  // runs a frame. A component that needs its references at the start would otherwise find them
  // empty. Calls may be nested: prepare can add further objects of its own.
  template <class T>
  T& Add(const std::function<void(T&)>& prepare = {}, const char* name = "Object") {
    SceneObject& object = stage.AddChild(name, false);
    T& component = object.Add<T>();
    if (prepare) prepare(component);
    object.SetActive(true);
    Frames(1);
    return component;
  }
  // So many bids, and so many coins for each line.
  Ref<GenericDataForwarder> Bids(int bids, int perLine) {
    auto& forwarder = Add<GenericDataForwarder>();
    // The names are what the readers ask for, and the paths are where the values lie in the JSON
    // below.
    forwarder.dataPieces = {{.name = "Initiations", .paths = {"Bids"}, .type = Integration::DataType::Int},
                            {.name = "CreditsPerLine", .paths = {"Line"}, .type = Integration::DataType::Int}};
    forwarder.ForwardData(FromJson(fmt::format(R"({{"Bids":{},"Line":{}}})", bids, perLine)));
    return &forwarder;
  }
  // Each call of the callback adds one to done, so tests compare it with the count before and need
  // not reset it.
  DelayCallback Done() {
    return {&writer, [this](IDelayElement&) { ++done; }};
  }

  int done = 0;
};

}  // namespace

TEST_F(FernoWhisk_5RTest, ReadsTheTurnsOfTheWheelInTheirOrder) {
  auto& wheel = Add<FWKWheelBonusParametersForwarder>();
  int told = 0;
  wheel.DataReceived.Add({&writer, [&](const IWheelBonusParameters&) { ++told; }});
  // A reply without WheelBonusParameters tells the listeners nothing.
  wheel.ForwardData(FromJson(R"({"SpinResult":{"Winnings":{}}})"));
  EXPECT_EQ(told, 0);
  // The rounds come out of order on purpose. Sorted as numbers they are 0, 1, 2, 10 and become
  // turns 0 to 3; sorted as text, 10 would come before 2.
  wheel.ForwardData(FromJson(R"({"SpinResult":{"WheelBonusParameters":{"BetMultiplier":20,"Rounds":{
      "0":{"LandedWedges":[{"WedgeBaseValue":5}]}, "2":{"LandedWedges":[{"WedgeBaseValue":7,"WedgeType":"SubBonus"}]},
      "10":{"LandedWedges":[]}, "1":{"LandedWedges":[{"WedgeBaseValue":6,"WedgeType":"Credit"}]}},
      "GemAwards":[{"Spins":[0,2]},{"Spins":[1]},{"TotalValue":90}]}}})"));
  EXPECT_EQ(told, 1);
  const FWKWheelBonusParameters& read = *wheel.Parameters();
  std::string turns;
  for (int turn = -1; turn < 5; ++turn) {
    turns +=
        fmt::format("{}{} for {}, ", read.WinOf(turn, 2), read.HasSubBonus(turn) ? " in a box" : "", read.GemOf(turn));
  }
  // A win is base value times BetMultiplier times the argument: 5 * 20 * 2 = 200 for turn 0. The
  // gem is the one whose Spins list the turn, so turn 2 belongs to gem 0 again. Turns outside the
  // rounds, and the one with no wedges, win 0 and have gem -1.
  EXPECT_EQ(turns, "0 for -1, 200 for 0, 240 for 1, 280 in a box for 0, 0 for -1, 0 for -1, ");
  // From turn 1 on: 240 + 280 + 0.
  EXPECT_EQ(read.WinsFrom(1, 2), 520);
}

// What was saved of gems, boxes and wheel is one state. The boxes are forgotten with the next turn, and all of it when
// the game closes: another player may be next.
TEST_F(FernoWhisk_5RTest, SavesTheWholeAuctionTogether) {
  auto& gems = Add<FWKBonusPickDataHolder>(
      [](auto& holder) {
        holder.bonusPickType = FWKBonusPickDataHolder::BonusPickType::GemPick;
        holder.makePickRequest = false;
        // The word template is needed because the type of holder depends on auto.
        holder.pickValueDataHolder = &holder.Owner().template Add<FWKLongPickValueDataHolder>();
      },
      "GemPickDataHolder");
  // Lists the names in the last request the server got, so it may be called only after one was
  // sent.
  const auto saved = [&] {
    std::string all;
    for (const INetworkData& each : Server().requests.back()["params"]["PowerHitData"]["GameData"].ChildData())
      all += each.Name() + " ";
    return all;
  };
  gems.ForwardData(FromJson(R"({"GemAwards":[{"Spins":[0,2]},{"Spins":[1]},{"Spins":[]},{"Spins":[3]}]})"));
  // Without AvailablePicks the count comes from GemAwards, and 2 is the number of awards before
  // the empty one.
  EXPECT_EQ(gems.CurrentCycleData()->PicksPerCycle, 2);
  gems.ForwardData(FromJson(R"({"AvailablePicks":[3],"GemAwards":[{"Spins":[0]}]})"));
  // AvailablePicks goes before the awards: 3 picks, though there is one award.
  EXPECT_EQ(gems.CurrentCycleData()->PicksPerCycle, 3);
  gems.SavePickedIndex(4);
  gems.RequestPickData();
  EXPECT_TRUE(gems.Passes());
  EXPECT_EQ(saved(), "GemPickDataHolder ");
  // A box is saved and then the wheel is asked for its next turn, so the box must be missing from
  // the request while the gems remain.
  FWKBonusPickDataHolder::AddPowerhitData("SubBonusPickDataHolder", {});
  FWKBonusPickDataHolder::SendRazazeWheelPowerHitRequest(1, false);
  EXPECT_EQ(saved(), "GemPickDataHolder WheelParameters ");
  gems.Owner().Destroy();
  Frames(1);
  // The saved state is static and outlives the holder, so it has to be emptied when the holder is
  // destroyed.
  EXPECT_TRUE(FWKBonusPickDataHolder::GenerateCombinedPowerHitData().empty());
}

// Prices rise bid by bid. Who is in a hurry sees them at once, and nobody waits for a wheel that the machine describes
// otherwise.
TEST_F(FernoWhisk_5RTest, RaisesThePricesOnTheWheel) {
  const auto bids = Bids(3, 10);
  auto& wedges = Add<FWKWheelWedgeDataForwarder>([&](auto& forwarder) {
    // One forwarder serves for both references, as it holds the bids and the coins for each line.
    forwarder.creditsPerLineForwarder = forwarder.bonusInitiationsDataForwarder = bids;
    for (int i = 0; i < 2; ++i) forwarder.creditWedges.push_back(&Add<FWKWheelRollupMeter>());
  });
  auto& step = Add<FWKDelayedSetWheelWedgeValues>([&](auto& set) {
    set.wedgeForwarder = &wedges;
    set.rollupTime = 0.2f;
    set.timeBetweenRollups = 0.1f;
  });
  const auto prices = [&] {
    return fmt::format("{} {}", wedges.creditWedges[0]->CurrentDisplayValue(),
                       wedges.creditWedges[1]->CurrentDisplayValue());
  };
  // No wheel has been described yet, so two meters face no values. The step logs that and ends at
  // once.
  step.PerformDelayAction(Done());
  EXPECT_EQ(done, 1);
  EXPECT_NE(TakeLog().find("does not match the number of credit values"), std::string::npos);

  wedges.ForwardData(FromJson(R"({"Wheel":[{"CreditValue":5},{"CreditValue":20}]})"));
  // The first description stays in force. With this one both prices would end at 1 * 10 * 3 = 30.
  wedges.ForwardData(FromJson(R"({"Wheel":[{"CreditValue":1},{"CreditValue":1}]})"));
  step.PerformDelayAction(Done());
  std::set<std::string> seen;
  for (int frame = 0; frame < 100 && done == 1; ++frame) {
    Frames(1, 0.05f);
    seen.insert(prices());
  }
  // The prices rise from one bid to three in three even steps, without fractions: 5 * 10 = 50 goes
  // over 83 and 116 to 150, and 200 goes over 333 and 466 to 600. The pause of 0.1 seconds is two
  // frames long, so each rest can be seen between the rolling values.
  for (const char* const price : {"83 333", "116 466", "150 600"})
    EXPECT_TRUE(seen.contains(price)) << fmt::format("{}", seen);
  EXPECT_EQ(done, 2);

  step.PerformDelayAction(Done());
  Frames(2, 0.05f);
  // After 0.1 seconds the first rollup of 0.2 is still running. The interruption jumps to the last
  // prices and still calls the callback.
  step.InterruptReset(true);
  EXPECT_EQ(prices(), "150 600");
  EXPECT_EQ(done, 3);
}

// The fatter the purse, the more often it seems to be over.
TEST_F(FernoWhisk_5RTest, TeasesWithAFatPurse) {
  // Each purse with the values at which its meter rests. A part is rounded down and then
  // multiplied, so 1250 in four gives 312, 624 and 936, and the last stop is the purse itself, not
  // 1248.
  const std::pair<int, std::vector<std::int64_t>> purses[] = {
      {80, {80}}, {500, {250, 500}}, {750, {250, 500, 750}}, {1250, {312, 624, 936, 1250}}};
  for (const auto& [purse, stops] : purses) {
    SCOPED_TRACE(purse);
    auto& meter = Add<FWKPauseTeaseRollupMeter>([](auto& each) {
      each.Owner().template Add<Label>();
      each.rollupTime = 0.5f;
    });
    meter.SetFinalDisplayValue(purse, 1, 1);
    const int before = done;
    meter.PerformDelayAction(Done());
    std::vector<std::int64_t> rests;
    std::int64_t last = -1;
    for (int frame = 0, still = 0; frame < 200 && done == before; ++frame) {
      Frames(1, 0.05f);
      // Counts the frames in which the value has not changed. Testing for exactly 3 records a long
      // rest once.
      still = std::exchange(last, meter.CurrentDisplayValue()) == last ? still + 1 : 0;
      if (still == 3) rests.push_back(last);
    }
    // The callback may come before the last value has stood for three frames, so it is added here
    // if it is missing.
    if (rests.empty() || rests.back() != last) rests.push_back(last);
    EXPECT_EQ(rests, stops);
    EXPECT_EQ(done, before + 1);
    meter.PerformDelayAction(Done());
    Frames(3, 0.05f);
    meter.InterruptReset(true);
    EXPECT_EQ(meter.CurrentDisplayValue(), purse);
  }
}

TEST_F(FernoWhisk_5RTest, SwingsTheArmOnlyWhereItHasToGo) {
  const auto picks = MakeCounted<IPickCycleData>();
  // Gem 3 is straight ahead at 0 degrees and each place beside it is 30 away, so gem 6 lies at -90
  // and gem 0 at 90. The repeated 6 needs no swing.
  picks->PreviouslyPickedIndices = {3, 6, 6, 0};
  auto& arm = Add<FWKWheelPointerController>([&](auto& pointer) { pointer.wheelArm = &stage.AddChild("Arm"); });
  arm.SetGemPicks(picks);
  std::string swings;
  for (int gem = 0; gem < 4; ++gem) {
    arm.SetGemIndex(gem);
    const int before = done;
    arm.PerformDelayAction(Done());
    // If the callback has come before any frame passed, the arm had nowhere to go.
    swings += done > before ? "stays" : "swings";
    Frames(20, 0.1f);
    EXPECT_EQ(done, before + 1);
    // The remainder brings the angle between -180 and 180, so 270 reads as -90.
    swings += fmt::format(" at {}, ", std::lround(std::remainder(arm.wheelArm->LocalAngles().z, 360.0f)));
  }
  EXPECT_EQ(swings, "stays at 0, swings at -90, stays at -90, swings at 90, ");
}

// Only stickers light the reels. Whoever shows the win need not wait for the lights.
TEST_F(FernoWhisk_5RTest, LightsTheReelsOfSoldThings) {
  auto& lights = Add<FWKProgressiveTracerController>([&](auto& each) {
    for (int reel = 0; reel < 5; ++reel) each.tracerObjects.push_back(&stage.AddChild("Light", false));
  });
  const auto lit = [&](WinType type) {
    const auto win = MakeCounted<IWinData>();
    win->WinType = type;
    // The first number of a location is the reel, so reels 1 and 3 are to light up.
    win->SymbolLocations = {{1, 0}, {3, 2}};
    lights.Display(win, {&writer, [this](auto&, auto&) { ++done; }});
    std::string reels;
    for (const auto& light : lights.tracerObjects) reels += light->Active() ? '*' : '-';
    lights.Stop(win);
    return reels;
  };
  EXPECT_EQ(lit(WinType::LineWin) + " " + lit(WinType::OverlayWin) + " " + lit(WinType::LineWin), "----- -*-*- -----");
  // The callback has come in each of the three calls without a frame passing, even while lights
  // were on.
  EXPECT_EQ(done, 3);
}

// A server that knows only one thing to pick needs no names for it.
TEST_F(FernoWhisk_5RTest, HasOneThingToPickWithoutAName) {
  AddButtons<PickButton>(2);
  auto& scene = Add<FWKPickBonusSceneController>([&](auto& controller) {
    auto& single = controller.Owner().template Add<SequentialPickBonusPresentation>();
    single.pickButtonContainer = container;
    controller.pickPresenation = &single;
  });
  // Adds 10 where the intro adds 1, so done tells which of them was called: 1 after the intro, 11
  // after a single touch has ended the picking.
  scene.AllPlayElementsFinished.Add({&writer, [this] { done += 10; }});
  scene.PerformSceneIntro({}, {&writer, [this] { ++done; }});
  EXPECT_EQ(done, 1);
  container->EnableAll(true);
  Touch(1);
  EXPECT_EQ(done, 11);
}

}  // namespace Games::FernoWhisk_5R
