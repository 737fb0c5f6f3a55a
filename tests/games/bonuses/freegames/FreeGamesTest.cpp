#include <fmt/format.h>

#include "FromJson.h"
#include "games/bonuses/freegames/FreeGamesConditions.h"
#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/bonuses/freegames/FreeGamesMeters.h"
#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/bonuses/freegames/FreeGamesWinCycle.h"
#include "games/bonuses/freegames/MultiplierController.h"
#include "games/core/GameTest.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

class FreeGamesTest : public GameTest {
 protected:
  // Of a reply: {"SpinResult":{"FreeGamesParameters":{...}}}
  void Reply(const std::string& parameters, const std::string& more = "") {
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"FreeGamesParameters":{)" + parameters + "}}" + more + "}"));
  }
  Ref<Label> Text(const char* name) { return &stage.AddChild(name).Add<Label>(); }
  DelayCallback Done() {
    return {&writer, [](IDelayElement&) { TestStep::diary += "."; }};
  }
  TestStep& Step(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = std::islower(name[0]);
    return step;
  }
  std::string Diary() { return std::exchange(TestStep::diary, ""); }

  MultiplierForwarder& forwarder = stage.Add<MultiplierForwarder>();
  Object writer;
};

class Meter : public MeterBase {
 public:
  void SetValue(std::int64_t value) override { told += fmt::format("={} ", value); }
  void ChangeValue(std::int64_t value) override { told += fmt::format(">{} ", value); }
  std::string told;

 protected:
  void OnEnabled() override {}
};

class Flame : public Component, public virtual IMultiplierDisplayElement {
 public:
  void SetMultiplier(int multiplier) override { told += std::to_string(multiplier) + " "; }
  std::string told;
};

class Mover : public Component, public virtual ISymbolAnimationController {
 public:
  void SetSymbolWindow(const SymbolWindow&) override {}
  void AnimateSymbols(const std::vector<SymbolLocation>&, const std::string& name) override { TestStep::diary += name; }
  void StopAnimations(bool) override { TestStep::diary += "/"; }
  float GetSymbolAnimationDuration(const std::string&, int, const std::string&) const override { return 0; }
};

}  // namespace

TEST_F(FreeGamesTest, AreCountedByTheServer) {
  std::string told;
  forwarder.MultiplierRecieved.Add({&writer, [&](int multiplier) { told += fmt::format("x{} ", multiplier); }});
  forwarder.DataReceived.Add({&writer, [&](const IFreeGamesParameters& games) {
                                told += fmt::format("{}/{} left {} more {} most {} won {}+{}", games.FreeGamesUsed,
                                                    games.FreeGamesAwarded, games.FreeGamesRemaining,
                                                    games.AdditionalFreeGamesAwarded, games.MaxFreeGames,
                                                    games.TotalBaseGameWin, games.TotalBonusWin);
                              }});
  const std::pair<const char*, const char*> replies[] = {
      {R"({"SpinResult":{"FreeGamesParameters":{"FreeGamesAwarded":10,"FreeGamesUsed":3}}})",
       "x0 3/10 left 7 more 0 most 0 won 0+0"},
      {R"({"MaxFreeGames":20,"SpinResult":{}})", ""},
      {R"({"MaxFreeGames":30})", "3/10 left 7 more 0 most 30 won 0+0"},
      {R"({"SpinResult":{"FreeGamesParameters":{"FreeGamesAwarded":"8","FreeGamesUsed":1,"FreeGamesRemaining":5,
           "AdditionalFreeGamesAwarded":4,"CheatedMaxFreeGames":5,"FreeGamesMultiplier":3,
           "TotalBaseGameWin":9000000000,"TotalFreeGamesWin":7}}})",
       "x3 1/0 left 5 more 4 most 5 won 9000000000+7"},
      {R"({"SpinResult":{"FreeGamesParameters":{}}})", "x0 0/0 left 0 more 0 most 30 won 0+0"},
      {R"({"SpinResult":7})", ""},
      {"{}", ""},
  };
  for (const auto& [reply, expected] : replies) {
    forwarder.ForwardData(FromJson(reply));
    EXPECT_EQ(std::exchange(told, ""), expected) << reply;
  }
  forwarder.ForwardData({});
  forwarder.Cleanup();
  EXPECT_EQ(forwarder.CurrentData().MaxFreeGames, 0);
}

TEST_F(FreeGamesTest, LeadTheirFlows) {
  SceneObject& object = stage.AddChild("Conditions", false);
  const auto add = [&]<class T>(T& condition, ComparisonTypes comparison, std::int64_t value) -> T& {
    condition.forwarder = &forwarder;
    condition.comparison = comparison;
    condition.compareValue = value;
    return condition;
  };
  using enum ComparisonTypes;
  const IConditional* const conditions[] = {
      &add(object.Add<FreeGamesRemainingConditional>(), Equal, 0),
      &add(object.Add<FreeGamesUsedConditional>(), LessThanEqualTo, 3),
      &add(object.Add<FreeGamesRetriggerAmountConditional>(), Equal, 5),
      &add(object.Add<FreeGamesWinAmountCondition>(), GreaterThan, 1000),
      &add(object.Add<FreeGamesRetriggeredCondition>(), GreaterThan, 0),
  };
  auto& threshold = object.Add<FreeGamesWinThresholdCondition>();
  auto& bets = object.Add<BetInfoForwarder>();
  threshold.freeGamesForwarder = &forwarder;
  threshold.betForwarder = &bets;
  threshold.threshold = 10;
  object.SetActive(true);
  const auto passing = [&] {
    std::string all;
    for (const IConditional* each : conditions) all += each->Passes() ? "+" : "-";
    return all + (threshold.Passes() ? "+" : "-");
  };
  EXPECT_EQ(passing(), "------");
  Reply(R"("FreeGamesAwarded":8,"FreeGamesUsed":3,"AdditionalFreeGamesAwarded":5,"TotalFreeGamesWin":1000)");
  EXPECT_EQ(passing(), "-++-+-");
  bets.ForwardBetInfo({.TotalWager = 100});
  EXPECT_EQ(passing(), "-++-++");
  threshold.bonusBetPremium = 0.5f;  // fifteen times the bet
  Reply(R"("FreeGamesAwarded":8,"FreeGamesUsed":8,"TotalFreeGamesWin":1499)");
  EXPECT_EQ(passing(), "+--+--");
}

TEST_F(FreeGamesTest, CountUpWhenMoreAreWon) {
  SceneObject& object = stage.AddChild("Counter", false);
  auto& counter = object.Add<FreeGamesCounter>();
  counter.freeGamesForwarder = &forwarder;
  counter.totalGamesAwardedText = {Text("Total"), {}};
  counter.gamesUsedText = {Text("Used")};
  counter.gamesRemainingText = {Text("Left")};
  object.SetActive(true);
  Frames(1);
  const auto shown = [&] {
    return counter.gamesUsedText[0]->text + " of " + counter.totalGamesAwardedText[0]->text + ", " +
           counter.gamesRemainingText[0]->text;
  };
  counter.IncrementGamesPlayed();
  EXPECT_NE(TakeLog(), "");
  Reply(R"("FreeGamesAwarded":10,"FreeGamesUsed":4)");
  counter.MatchData();
  EXPECT_EQ(shown(), "4 of 10, 6");
  counter.IncrementGamesPlayed();
  EXPECT_EQ(shown(), "5 of 10, 5");

  Reply(R"("FreeGamesAwarded":13,"FreeGamesUsed":5)");
  auto& step = stage.Add<DelayedFreeGamesCounterAction>();
  step.freeGamesMeters = &counter;
  step.action = DelayedFreeGamesCounterAction::AvailableActions::RollupTotalGamesText;
  step.PerformDelayAction(Done());
  EXPECT_EQ(shown() + Diary(), "5 of 11, 5");
  Frames(2, 0.21f);
  EXPECT_EQ(shown() + Diary(), "5 of 13, 5.");
  EXPECT_FALSE(counter.RollingUp());

  Reply(R"("FreeGamesAwarded":60)");
  step.PerformDelayAction(Done());
  step.InterruptReset(true);
  EXPECT_EQ(shown() + Diary(), "5 of 60, 5.");
  step.action = DelayedFreeGamesCounterAction::AvailableActions::Reset;
  step.PerformDelayAction(Done());
  EXPECT_EQ(shown() + Diary(), "0 of 0, 0.");
}

// By whatever forwarder the counter hears of them.
TEST_F(FreeGamesTest, AreLeftAlsoWhenNobodySaysHowMany) {
  auto& counter = stage.Add<ToldFreeGamesCounter>();
  counter.gamesRemainingText = {Text("Left")};
  const auto hear = [&](const std::vector<std::pair<std::string, std::int64_t>>& numbers) {
    ForwarderData data;
    for (const auto& [name, number] : numbers) data.AddData(name, number);
    counter.UpdateData(data);
    counter.MatchData();
    return counter.gamesRemainingText[0]->text;
  };
  EXPECT_EQ(hear({{"FreeGamesAwarded", 10}, {"FreeGamesUsed", 4}}), "6");
  EXPECT_EQ(hear({{"FreeGamesAwarded", 10}, {"FreeGamesUsed", 5}, {"FreeGamesRemaining", 3}}), "3");
}

// Each as long as its share of the win's count, unless that takes its time.
TEST_F(FreeGamesTest, CountUpWithTheWin) {
  SceneObject& object = stage.AddChild("Counter", false);
  auto& counter = object.Add<FreeGamesCounter>();
  counter.freeGamesForwarder = &forwarder;
  counter.totalGamesAwardedText = {Text("Total")};
  counter.rollupWithWinMeter = true;
  object.SetActive(true);
  Frames(1);
  Reply(R"("FreeGamesAwarded":10)");
  counter.MatchData();
  const auto countTo = [&](const std::string& games, float secondsOfTheWin) {
    Reply("\"FreeGamesAwarded\":" + games);
    Integration::CabinetInterface::ICabinetManager::Instance()->WinRollupStartedEvent(secondsOfTheWin);
    auto& step = stage.Add<DelayedFreeGamesCounterAction>();
    step.freeGamesMeters = &counter;
    step.action = DelayedFreeGamesCounterAction::AvailableActions::WaitRollupComplete;
    step.PerformDelayAction(Done());
    int frames = 0;
    for (; TestStep::diary.empty() && frames < 100; ++frames) Frames(1, 0.1f);
    EXPECT_EQ(Diary(), ".");
    EXPECT_EQ(counter.totalGamesAwardedText[0]->text, games);
    return frames;
  };
  EXPECT_NEAR(countTo("14", 4), 30, 3);
  counter.dontExceedRollupTiming = true;
  EXPECT_NEAR(countTo("18", 4), 6, 3);
  EXPECT_EQ(countTo("18", 4), 0);
}

TEST_F(FreeGamesTest, AreShownOnMeters) {
  SceneObject& object = stage.AddChild("Meters", false);
  auto& meters = object.Add<FreeGames::MetersController>();
  auto& now = object.Add<Meter>();
  auto& left = object.Add<Meter>();
  auto& all = object.Add<Meter>();
  auto& won = object.Add<Meter>();
  meters.freeGamesParametersForwarder = &forwarder;
  meters.currentGameMeter = &now;
  meters.remainingGamesMeter = &left;
  meters.totalGamesMeter = &all;
  meters.totalWinMeter = &won;
  object.SetActive(true);
  const auto told = [&] {
    std::string text;
    for (Meter* meter : {&now, &left, &all, &won}) text += std::exchange(meter->told, "") + "| ";
    return text;
  };
  Reply(R"("FreeGamesAwarded":15,"FreeGamesUsed":4,"AdditionalFreeGamesAwarded":5,"TotalBaseGameWin":20,
           "TotalFreeGamesWin":300)");
  EXPECT_EQ(told(), "=4 | =11 | =10 >15 | >320 | ");
  meters.PerformDelayAction(Done());
  EXPECT_EQ(told() + Diary(), "=5 | =10 | =15 >15 | >320 | .");
}

TEST_F(FreeGamesTest, TellTheNextMultiplierAhead) {
  SceneObject& object = stage.AddChild("Multiplier", false);
  auto& controller = object.Add<MultiplierController>();
  auto& flame = object.Add<Flame>();
  controller.multiplierForwarder = &forwarder;
  controller.multiplierSequence = {2, 3, 5};
  controller.multiplierDisplayObjects = {&flame, {}};
  object.SetActive(true);
  for (const int played : {0, 1, 2, 3}) {
    Reply(fmt::format(R"("FreeGamesUsed":{},"FreeGamesMultiplier":7)", played));
    controller.PerformDelayAction({});
  }
  EXPECT_EQ(flame.told, "2 3 5 7 ");

  controller.multiplierSequence.clear();
  object.SetActive(false);
  object.SetActive(true);
  controller.PerformDelayAction({});
  EXPECT_EQ(flame.told, "2 3 5 7 7 ") << "without a list the last one stays, also for who comes back";
}

// The player starts them himself, or they start when he hesitates.
TEST_F(FreeGamesTest, AreAnnounced) {
  SceneObject& object = stage.AddChild("Intro", false);
  auto& intro = object.Add<FreeGames::IntroScreenController>();
  auto& start = object.Add<FreeGames::PressToStartController>();
  intro.freeGamesParametersForwarder = &forwarder;
  intro.pressToStartController = &start;
  intro.initiatedGamesText = Text("Number");
  intro.introMono = &Step("intro ");
  intro.outroMono = &Step("outro ");
  object.SetActive(true);
  Frames(1);
  Reply(R"("FreeGamesAwarded":12)");
  intro.PerformDelayAction(Done());
  EXPECT_EQ(Diary() + intro.initiatedGamesText->text, "intro outro .12");

  intro.idleMono = &Step("Idle ");
  for (const bool hesitates : {false, true, false}) {
    intro.PerformDelayAction(Done());
    Frames(1, 29);
    EXPECT_EQ(Diary(), "intro Idle ");
    hesitates ? Frames(2, 1) : start.InputReceived();
    EXPECT_EQ(Diary(), hesitates ? "outro ." : "Idle /outro .");
  }
  TestStep& slow = Step("Slow ");
  intro.introMono = &slow;
  intro.PerformDelayAction(Done());
  intro.InterruptReset(true);
  slow.Finish();
  EXPECT_EQ(Diary(), "Slow .") << "who interrupts it has seen enough";
}

TEST_F(FreeGamesTest, CountUpOnAScreenThatComesLater) {
  Reply(R"("FreeGamesAwarded":3)");
  SceneObject& screen = stage.AddChild("Screen", false);
  auto& step = screen.Add<DelayedBonusValueRollup>();
  step.freeGamesParametersForwarder = &forwarder;
  step.valuesToRollup = {Text("Number")};
  screen.SetActive(true);
  step.PerformDelayAction(Done());
  std::string seen;
  for (int i = 0; i < 4; ++i) {
    seen += step.valuesToRollup[0]->text;
    Frames(1, 0.21f);
  }
  EXPECT_EQ(seen + Diary(), "0123.");
}

TEST_F(FreeGamesTest, TellOfMoreAndOfTheirLimit) {
  SceneObject& object = stage.AddChild("Retrigger", false);
  auto& screen = object.Add<FreeGames::RetriggerScreenController>();
  screen.freeGamesParametersForwarder = &forwarder;
  screen.standardRetriggerScreenMono = &Step("more ");
  screen.limitRetriggerScreenMono = &Step("all ");
  screen.numGamesRetriggeredText = {Text("Number")};
  object.SetActive(true);
  screen.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
  const std::pair<const char*, const char*> limits[] = {{"0", "more ."}, {"51", "more ."}, {"50", "all ."}};
  for (const auto& [limit, shown] : limits) {
    Reply(R"("FreeGamesAwarded":50,"AdditionalFreeGamesAwarded":5)", std::string(R"(,"MaxFreeGames":)") + limit);
    screen.PerformDelayAction(Done());
    EXPECT_EQ(Diary() + screen.numGamesRetriggeredText[0]->text, shown + std::string("5")) << limit;
  }
}

TEST_F(FreeGamesTest, AreSummedUp) {
  SceneObject& object = stage.AddChild("Summary", false);
  auto& summary = object.Add<FreeGames::MultiInitiationSummaryScreenController>();
  summary.freeGamesParametersForwarder = &forwarder;
  summary.creditWinnerMono = &Step("winner ");
  summary.bonusCompleteMono = &Step("over ");
  summary.totalWinText = Text("Total");
  summary.unmultipliedValue = Text("Each");
  object.SetActive(true);
  Frames(1);
  summary.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "over over /.");
  Reply(R"("TotalFreeGamesWin":1234567)");
  summary.ForwardData(IntData("Count", 3));
  summary.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "winner winner /.");
  EXPECT_EQ(summary.totalWinText->text + " " + summary.unmultipliedValue->text, "1,234,567 411,522");
}

// Nothing ends the sum in its first second; hidden in it, it can still be ended later.
TEST_F(FreeGamesTest, SumsStayForASecond) {
  auto& summary = stage.AddChild("Summary").Add<FreeGames::Vesk7SummaryScreenController>();
  summary.bonusCompleteMono = &Step("Over ");
  Frames(1);
  summary.PerformDelayAction(Done());
  summary.InterruptReset(true);
  Frames(1, 0.9f);
  EXPECT_EQ(Diary(), "Over ");
  Frames(2, 0.2f);
  EXPECT_EQ(Diary(), "Over /.");
  summary.PerformDelayAction(Done());
  summary.Owner().SetActive(false);
  summary.Owner().SetActive(true);
  Frames(2, 1);
  summary.InterruptReset(true);
  EXPECT_EQ(Diary(), "Over .");
}

// In older games more of them are a win like any other at first, and then go on to be shown until the next game.
TEST_F(FreeGamesTest, ShowWhatHasBroughtMore) {
  auto& wins = stage.Add<WinsForwarder>();
  SceneObject& object = stage.AddChild("Cycle", false);
  auto& cycle = object.Add<FreeGamesWinCycleController>();
  cycle.symbolAnimationController = &stage.Add<Mover>();
  cycle.winsForwarder = &wins;
  cycle.bonusWinNames = {"More"};
  cycle.playInitiationThenLoop = true;
  auto& step = object.Add<RetriggerWinCycleDelay>();
  step.winCycleController = &cycle;
  object.SetActive(true);
  Frames(1);

  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "there are no more";
  const auto more = MakeCounted<IWinData>();
  more->WinName = "More";
  wins.ForwardWins({more});
  cycle.PerformDelayAction(Done());
  Frames(32);
  EXPECT_EQ(Diary(), "More.More");
  cycle.StopWinCycle();

  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "More");
  Frames(32);
  EXPECT_EQ(Diary(), "/More.");
  Frames(62);
  EXPECT_EQ(Diary(), "/More/More") << "it goes on";
  step.Cleanup();
  step.Cleanup();
  Frames(62);
  EXPECT_EQ(Diary(), "/");
  object.SetActive(false);
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "nobody sees it";
}

TEST_F(FreeGamesTest, PutWhatTheyHaveWonOnTheDashAgain) {
  ICabinetManager::Use<DiaryCabinet>();
  auto& step = stage.Add<DelayedInitializeFreeGamesWinMeterValue>();
  step.ForwardData(FromJson(R"({"TotalFreeGamesWin":9000000000})"));
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
  EXPECT_EQ(dynamic_cast<DiaryCabinet&>(Cabinet()).diary, "9000000000/9000000000 count slam ");
}

}  // namespace Games::Shared
