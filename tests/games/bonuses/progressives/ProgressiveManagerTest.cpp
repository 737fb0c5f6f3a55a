/*
 * Plays the server to the manager of progressive jackpots and checks what meters, listeners and
 * the steps of a game get to see. Say sends a JSON command, the manager keeps amounts, growth and
 * resets by bet stop, and Frames lets time pass so that it passes changes on to the registered
 * meters. NotedMeter records those calls in order, and the fixture collects the hits that are
 * raised. Amounts are lists indexed by bet stop, so most tests choose a different number for each
 * bet to show which one was read.
 */
#include "FromJson.h"
#include "games/bonuses/progressives/JackpotAvailability.h"
#include "games/bonuses/progressives/ProgressiveCelebrationStep.h"
#include "games/bonuses/progressives/ProgressiveDataExtractor.h"
#include "games/bonuses/progressives/ProgressiveHits.h"
#include "games/bonuses/progressives/ProgressiveManager.h"
#include "games/bonuses/progressives/ProgressiveMeterSteps.h"
#include "games/core/flow/PlayedGame.h"

namespace Vorq::Progressives {

using namespace Integration;
using CabinetInterface::DashButtonType;
using CabinetInterface::ICabinetManager;
using enum ProgressiveTriggerType;

namespace {

// Writes down what it is told.
class NotedMeter : public Component, public virtual IProgressiveMeter, public virtual IProgressiveAvailability {
 public:
  void SetMeter(std::int64_t amount) override { Note("=", amount, -1); }
  void ChangeMeter(std::int64_t amount, float, std::int64_t final) override { Note("", amount, final); }
  void SetAvailability(bool available) override { notes += available ? "open " : "closed "; }
  // Reading also empties the notes, so a test sees only what was told since its last look; shown
  // keeps its value.
  std::string Notes() { return std::exchange(notes, ""); }

  std::int64_t shown = 0;

 private:
  void Note(const char* how, std::int64_t amount, std::int64_t final) {
    // A negative final amount stands for none and is written without an arrow: 150 on its way to
    // 400 becomes "150->400 ", while SetMeter gives "=400 ".
    shown = amount;
    notes += how + std::to_string(amount) + (final < 0 ? " " : "->" + std::to_string(final) + " ");
  }
  std::string notes;
};

class ProgressiveManagerTest : public Games::Shared::GameTest {
 protected:
  ProgressiveManagerTest() {
    // The manager has to be installed before Jackpots can ask for the instance.
    IProgressiveManager::Use<ProgressiveManager>();
    Jackpots().Init();
    Jackpots().ProgressiveHit.Add(
        {&stage, [this](const IProgressiveHit& hit) { hits += hit.Name + " " + std::to_string(hit.Amount) + " "; }});
  }

  static IProgressiveManager& Jackpots() { return *IProgressiveManager::Instance(); }
  void Say(const std::string& command, const std::string& data) {
    // The data goes in as raw JSON without quotes, so callers pass a complete object.
    Server().Send(R"({"command": ")" + command + R"(", "data": )" + data + "}");
  }
  // The growths are amounts per hour: 3600 adds one each second and 36000 adds ten.
  void SayUpdate(const std::string& type, const std::string& amounts, const std::string& growths = "[0, 0, 0]",
                 const std::string& name = "Major") {
    Say("ProgressiveJackpotUpdate", R"({"currentState": {"Game": {"GameTriggered": {"levels": {")" + name +
                                        R"(": {"type": ")" + type +
                                        R"(", "mechanism": "Standard", "amountByBetStop": )" + amounts +
                                        R"(, "growthPerHourByBetStop": )" + growths + "}}}}}}");
  }
  void SayHit(const std::string& command, const std::string& type, const std::string& trigger = "GameTriggered") {
    // Every hit sent from here is worth 5000 and restarts the jackpot at 10, 20 or 30 by bet stop,
    // numbers that the tests count on.
    Say(command, R"({"machineId": "Game", "byTrigger": {")" + trigger + R"(": {"Major": {"type": ")" + type +
                     R"(", "betStopResets": [10, 20, 30], "amount": 5000}}}})");
  }
  void OpenGame(int betStop) {
    Say("machine/info", R"({"machineInfo": {"DefaultBetStop": )" + std::to_string(betStop) + "}}");
  }
  // Watches a jackpot of the game; without a bet stop that of the player's bet.
  NotedMeter& Watch(std::optional<int> betStop = {}, const std::string& name = "Major") {
    auto& meter = stage.AddChild("Meter").Add<NotedMeter>();
    // The type of the last argument selects the overload. An int names a fixed bet stop, while a
    // bool asks for a jackpot that moves with the bet: false follows the player's bet and true the
    // highest one allowed. A 0 must therefore stay an int, or it would follow the player.
    const int jackpot = betStop ? Jackpots().GetProgressiveIdentifier("Game", name, GameTriggered, *betStop)
                                : Jackpots().GetProgressiveIdentifier("Game", name, GameTriggered, false);
    Jackpots().RegisterProgressiveMeter(jackpot, &meter);
    Jackpots().RegisterProgressiveAvailabilityListener(jackpot, &meter);
    return meter;
  }

  std::string hits;
};

}  // namespace

TEST_F(ProgressiveManagerTest, GrowsBetweenTheWordsOfTheServer) {
  // Registered before the server has said anything about the jackpot, and still told as soon as
  // the amounts arrive.
  NotedMeter& early = Watch(0);
  SayUpdate("Linked", "[1000, 2000, 3000]", "[3600, 0, 36000]");
  EXPECT_EQ(early.Notes(), "=1000 ");
  NotedMeter &still = Watch(1), &fast = Watch(2);
  // Two and a half seconds pass. One a second brings 1000 to 1002.5, shown as 1002, and ten a
  // second bring 3000 to 3025.
  Frames(5, 0.5f);
  EXPECT_EQ(early.shown, 1002);
  EXPECT_EQ(fast.shown, 3025);
  EXPECT_EQ(still.Notes(), "=2000 2000 closed ") << "told once, and no game has said from which bet on it can be won";
  Frames(5);
  // The same amounts once more must not make a meter without growth repeat itself.
  SayUpdate("Linked", "[1000, 2000, 3000]", "[3600, 0, 36000]");
  Frames(5);
  EXPECT_EQ(still.Notes(), "");
}

TEST_F(ProgressiveManagerTest, RollsAPersonalJackpotToItsNewAmount) {
  SayUpdate("Personal", "[100, 100]");
  NotedMeter& meter = Watch(0);
  Frames(2);
  meter.Notes();
  SayUpdate("Personal", "[400, 400]");
  // A rise from 100 to 400 is spread over time: each frame of half a second adds 50, so the sixth
  // one arrives and reports the exact amount with SetMeter. The seventh has nothing more to tell.
  Frames(3, 0.5f);
  EXPECT_EQ(meter.Notes(), "150->400 200->400 250->400 ");
  Frames(4, 0.5f);
  EXPECT_EQ(meter.Notes(), "300->400 350->400 =400 ");
  // A lower amount is set at once.
  SayUpdate("Personal", "[100, 100]");
  Frames(1);
  EXPECT_EQ(meter.Notes(), "=100 ") << "it never rolls back";
}

TEST_F(ProgressiveManagerTest, GoesAlongWithTheBet) {
  // Its registration is left in place on purpose, so the manager has to cope with a meter that is
  // gone.
  Watch().Owner().Destroy();  // a game that has closed may leave meters behind
  NotedMeter& current = Watch();
  auto& highest = stage.AddChild("Highest").Add<NotedMeter>();
  Jackpots().RegisterProgressiveMeter(Jackpots().GetProgressiveIdentifier("Game", "Major", GameTriggered, true),
                                      &highest);
  // The highest bet allowed is 1, so the second meter shows 2000, and the game's jackpots can be
  // won from bet 1 on.
  Say("MaxBetStopUpdate", R"({"index": 1, "casinoMinBetIndices": {}, "gameMinBetIndices": {"Game": 1}})");
  SayUpdate("Linked", "[1000, 2000, 3000]");
  Frames(1);
  EXPECT_EQ(current.Notes(), "") << "no game is open";
  EXPECT_EQ(highest.shown, 2000);
  // Bet 0 lies below the minimum of 1, which is why the meter is told "closed" along with its
  // amount.
  OpenGame(0);
  Frames(1);
  EXPECT_EQ(current.Notes(), "=1000 1000 closed ");
  // Bet 2 reaches the minimum, so the amount changes to the third one and the jackpot opens.
  ICabinetManager::Instance()->BetIndexChangedEvent(2, true);
  Frames(1);
  EXPECT_EQ(current.Notes(), "=3000 3000 open ");
  Say("MaxBetStopUpdate", R"({"index": 2})");
  Frames(1);
  EXPECT_EQ(highest.shown, 3000);
  // There is no such bet, or none at all: the jackpots would look for their amounts at each other.
  for (const int none : {-1, -2, 3, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()}) {
    Say("MaxBetStopUpdate", R"({"index": )" + std::to_string(none) + "}");
    OpenGame(none);
    SayUpdate("Linked", "[1000, 2000, 3000]");
    Frames(1);
    EXPECT_EQ(highest.shown, 3000) << none;
    EXPECT_EQ(current.shown, 3000) << none;
  }
}

TEST_F(ProgressiveManagerTest, StartsAgainWhenThePlayerHasSeenHisHit) {
  SayUpdate("Linked", "[1000, 4000, 9000]", "[3600, 3600, 3600]");
  OpenGame(1);
  NotedMeter &mine = Watch(), &other = Watch(2);
  Frames(1);
  // The hit is at the player's bet 1, so only the meter following that bet holds the 5000.
  SayHit("ProgressiveJackpotHit", "Linked");
  EXPECT_EQ(hits, "Major 5000 ");
  SayHit("ProgressiveJackpotHit", "Linked");  // repeated after a lost connection
  SayHit("ProgressiveJackpotWinner", "Linked");
  // Two seconds at one a second bring the restarted jackpot of bet 2 from 30 to 32.
  Frames(4, 0.5f);
  EXPECT_EQ(mine.shown, 5000);
  EXPECT_EQ(other.shown, 32) << "at the other bets it has started again";
  // The new amount 22 is remembered behind the 5000 and goes on growing, though the player still
  // looks at his hit.
  SayUpdate("Linked", "[1000, 22, 32]", "[3600, 3600, 3600]");
  Frames(2, 0.5f);
  EXPECT_EQ(mine.shown, 5000);
  mine.Notes();
  ICabinetManager::Instance()->EnablingControlEvent(DashButtonType::Info);
  ICabinetManager::Instance()->EnablingControlEvent(DashButtonType::Spin);
  // One second has passed behind the hit and half a second passes now: 22 + 1.5 is 23.5, shown as
  // 23. Another second makes it 24.5, shown as 24.
  Frames(1, 0.5f);
  EXPECT_EQ(mine.Notes(), "=23 ") << "and has grown since";
  Frames(2, 0.5f);
  EXPECT_EQ(mine.shown, 24);
}

TEST_F(ProgressiveManagerTest, KnowsWhoHasWon) {
  SayUpdate("Linked", "[1000, 4000, 9000]");
  SayUpdate("Personal", "[1, 2, 3]", "[0, 0, 0]", "Own");
  OpenGame(1);
  NotedMeter &linked = Watch(), &own = Watch({}, "Own");
  // A winner without a hit before it means that somebody else has won. A linked jackpot is shared
  // and restarts at 20 for bet 1, while a personal one keeps its 2, and no hit is raised in this
  // game.
  SayHit("ProgressiveJackpotWinner", "Linked");
  Say("ProgressiveJackpotWinner", R"({"machineId": "Game", "byTrigger": {"GameTriggered": {
        "Own": {"type": "Personal", "betStopResets": [10, 20, 30], "amount": 5000}}}})");
  Frames(1);
  EXPECT_EQ(linked.shown, 20);
  EXPECT_EQ(own.shown, 2);
  EXPECT_EQ(hits, "");
  // This trigger raises one hit for each of the three bet stops, where a hit of the game's own
  // raises one in all.
  SayHit("ProgressiveJackpotHit", "Linked", "CasinoTriggered");
  EXPECT_EQ(hits, "Major 5000 Major 5000 Major 5000 ") << "the casino's belong to all bets";
}

TEST_F(ProgressiveManagerTest, UnderstandsOlderServers) {
  // In this form the type stands once beside the levels and includes the trigger, instead of each
  // level having a type below its trigger.
  Say("LinkedProgressiveJackpotUpdate", R"({"currentState": {"Game": {"type": "LinkedGameTriggered", "levels": {
        "Major": {"amountByBetStop": [100, 200], "growthPerHourByBetStop": [0, 0]}}}}})");
  OpenGame(1);
  NotedMeter& meter = Watch();
  // No frame has passed: registering a meter already tells it the known amount.
  EXPECT_EQ(meter.shown, 200);
  // Here the levels are keyed by number and carry their names inside. The empty entry and the bare
  // 7 must not keep the first one from being read.
  Say("ProgressiveJackpotHit",
      R"({"machineId": "Game", "byLevel": {"0": {"name": "Major", "type": "LinkedGameTriggered",
        "betStopResets": [10, 20], "amount": 300}, "": {}, "1": 7}})");
  Frames(1);
  EXPECT_EQ(meter.shown, 300);
  // Ends the showing of the hit directly, without waiting for a button of the cabinet, and bet 1
  // restarts at 20.
  Jackpots().ProcessResets();
  Frames(1);
  EXPECT_EQ(meter.shown, 20);
}

TEST_F(ProgressiveManagerTest, LosesOnlyWhatCannotBeRead) {
  // The unusable entries stand before the good one, so reading has to go on after each of them. A
  // type that is not known leaves its jackpot at 0.
  Say("ProgressiveJackpotUpdate",
      R"({"currentState": {"Game": {"Strange": 1, "GameTriggered": {"totalPools": 2000000000, "levels": {
        "Broken": {"type": "Linked", "amountByBetStop": "none"},
        "Unknown": {"type": "Shared", "amountByBetStop": [7], "growthPerHourByBetStop": [0]},
        "Major": {"type": "Linked", "amountByBetStop": [500], "growthPerHourByBetStop": [0]}}}}}})");
  EXPECT_NE(TakeCaught().find("reading a jackpot"), std::string::npos);
  // Only one amount was sent, so bet 2 takes it too instead of reading beyond the list.
  EXPECT_EQ(Watch(2).shown, 500) << "one amount for every bet";
  EXPECT_EQ(Watch(0, "Unknown").shown, 0);
  SayUpdate("", "[600]", "[0]");
  EXPECT_EQ(Watch(2).shown, 600) << "its type was told before";
}

TEST_F(ProgressiveManagerTest, CelebratesWithTheAmount) {
  using namespace Games::Shared;
  SceneObject& celebration = stage.AddChild("Celebration", false);
  auto& forwarder = celebration.Add<ProgressiveWinDataForwarder>();
  auto& text = celebration.Add<Label>();
  auto& step = celebration.Add<DelayedSetProgressiveCelebrationMeterValue>();
  step.progWinForwarder = &forwarder;
  step.jackpotLevel = 2;
  step.meters = {&text};
  step.format = true;
  celebration.SetActive(true);
  Frames(1);
  // Level12 also ends in a 2 and comes first, so the level has to be matched by its whole number
  // to find the 1234567.
  forwarder.ForwardData(FromJson(R"({"Progressives": {"GameTriggered": {
      "Level12": {"Amount": 5, "Triggered": false}, "Level2": {"Amount": 1234567, "Triggered": true}}}})"));
  step.PerformDelayAction({});
  EXPECT_EQ(text.text, "1,234,567");
  // Abbreviating wins over the grouping that is still switched on: 1234567 becomes 1.2 million.
  step.abbreviate = true;
  step.PerformDelayAction({});
  EXPECT_EQ(text.text, "1.2M");
}

// What the flows of a game can ask and do.
TEST_F(ProgressiveManagerTest, GamesReactToJackpots) {
  using namespace Games::Shared;
  auto& hitData = stage.Add<ProgressiveHitData>();
  auto& condition = stage.Add<ProgressiveHitCondition>();
  condition.progressiveHitData = &hitData;
  // One match is enough: Minor is never hit in this test, and the condition still passes with
  // Major.
  condition.hitsToCheck = {{GameTriggered, "Minor", ProgressiveRollupType::Linked},
                           {GameTriggered, "Major", ProgressiveRollupType::Linked}};
  SceneObject& gate = stage.AddChild("Gate", false);
  auto& availability = gate.Add<JackpotAvailability>();
  availability.gameNameProgressive = "Game";
  availability.progressiveName = "Major";
  gate.SetActive(true);
  Frames(1);
  // The jackpot is open from bet 1 on, so the game passes at its opening bet 1 and no longer at
  // bet 0.
  Say("MaxBetStopUpdate", R"({"index": 2, "gameMinBetIndices": {"Game": 1}})");
  SayUpdate("Linked", "[1000, 4000, 9000]");
  OpenGame(1);
  Frames(1);
  EXPECT_TRUE(availability.Passes());
  ICabinetManager::Instance()->BetIndexChangedEvent(0, false);
  Frames(1);
  EXPECT_FALSE(availability.Passes());

  EXPECT_FALSE(condition.Passes());
  SayHit("ProgressiveJackpotHit", "Linked");
  EXPECT_TRUE(condition.Passes());
  // The player's bet is 0 since the change above, so the hit of 5000 is held there and later
  // restarts at 10, the first of the resets.
  NotedMeter& meter = Watch(0);
  EXPECT_EQ(meter.shown, 5000);
  stage.Add<DelayedResetProgressive>().PerformDelayAction({});
  Frames(1);
  EXPECT_EQ(meter.shown, 10);
  auto& snap = stage.Add<DelayedSnapProgressiveMeter>();
  snap.progressiveMeter = &meter;
  // The amount is only handed over here; interrupting the step puts it on the meter without it
  // ever having been performed.
  snap.UpdateData(77);
  snap.InterruptReset(false);
  EXPECT_EQ(meter.shown, 77);
  ICabinetManager::Instance()->StartSpinEvent();
  EXPECT_FALSE(condition.Passes()) << "the next spin has not won";

  auto& extractor = stage.Add<ProgressiveDataExtractor>();
  extractor.progressiveType = ProgressiveDataExtractor::ProgressiveType::GAME_TRIGGERED;
  const auto amountIn = [&](const char* levels) { return extractor.ExtractData(FromJson(levels), nullptr); };
  // Two levels are triggered, and the result is Major's 5 alone, neither Grand's 9 nor their sum.
  EXPECT_EQ(std::any_cast<double>(amountIn(R"({"GameTriggered": {"Minor": {"Triggered": false, "Amount": 1},
      "Major": {"Triggered": true, "Amount": 5}, "Grand": {"Triggered": true, "Amount": 9}}})")),
            5);
  // Without a triggered level the result is an int, not a double, and any_cast demands the exact
  // type. If the whole trigger is missing, the result is empty.
  EXPECT_EQ(std::any_cast<int>(amountIn(R"({"GameTriggered": {"Minor": {"Triggered": false, "Amount": 1}}})")), 0);
  EXPECT_FALSE(amountIn(R"({"CasinoTriggered": {}})").has_value());
  extractor.progressiveType = ProgressiveDataExtractor::ProgressiveType::MODULE;
  // For this type the levels stand directly in the data, without a trigger around them, and an
  // entry that is a list is passed over.
  EXPECT_EQ(std::any_cast<double>(amountIn(R"({"Presence": [1, 1], "Major": {"Triggered": true, "Amount": 5}})")), 5);
}

TEST_F(ProgressiveManagerTest, ASignIsSeenOnlyWhereItsJackpotCanBeWon) {
  using namespace Games::Shared;
  SceneObject& board = stage.AddChild("Board", false);
  auto& jackpot = board.AddChild("Closed").Add<JackpotAvailability>();
  jackpot.gameNameProgressive = "Game";
  jackpot.progressiveName = "Major";
  auto& sign = jackpot.Owner().Add<JackpotSign>();
  sign.jackpot = &jackpot;
  // The sign switches its own parent, so it has to notice changes even while it is inactive
  // together with the board.
  sign.sign = &board;
  board.SetActive(true);
  const auto isSeen = [&] {
    Frames(2);
    return board.Active();
  };
  // Highest bet and opening bet are 0 but the jackpot needs 1, so the amounts alone do not bring
  // the board back.
  Say("MaxBetStopUpdate", R"({"index": 0, "gameMinBetIndices": {"Game": 1}})");
  OpenGame(0);
  EXPECT_FALSE(isSeen()) << "the server has none";
  SayUpdate("Linked", "[1000, 4000, 9000]");
  EXPECT_FALSE(isSeen()) << "no bet that he may place is high enough";
  // The minimum is not repeated and stays 1. The sign asks whether any allowed bet reaches it,
  // whereas Passes asks only about the current bet 0.
  Say("MaxBetStopUpdate", R"({"index": 2})");
  EXPECT_TRUE(isSeen());
  EXPECT_FALSE(jackpot.Passes()) << "a higher bet would help";
}

// A quick server answers while the reels are still getting ready.
TEST_F(ProgressiveManagerTest, AJackpotBelongsToTheSpinThatHasWonIt) {
  using namespace Games::Shared;
  auto& reels = stage.AddChild("Reels").Add<TestReels>();
  auto& hitData = stage.AddChild("Hits").Add<ProgressiveHitData>();
  hitData.reelContainer = &reels;
  SayUpdate("Linked", "[1000, 4000, 9000]");
  OpenGame(1);
  Frames(1);
  // The same hit data lives through all rows, so each prepare has to drop the hits of the row
  // before; the fourth row expects 0 right after a row with one. Start must not drop anything, or
  // a hit between prepare and start would be lost.
  const struct {
    const char* moments;
    size_t hits;
  } spins[] = {{"prepare hit start stop", 1}, {"prepare start hit stop", 1},     {"prepare start stop hit", 1},
               {"prepare start stop", 0},     {"prepare hit hit start stop", 2}, {"prepare hit start hit stop", 2}};
  for (const auto& [moments, hits] : spins) {
    std::istringstream words(moments);
    for (std::string moment; words >> moment;) {
      if (moment == "prepare") reels.PrepareSpin();
      // Spin and the report that all reels have started count as one moment, so a hit falls either
      // before both or after both.
      if (moment == "start") reels.Spin(), reels.AllReelsStarted();
      if (moment == "hit") SayHit("ProgressiveJackpotHit", "Linked");
      if (moment == "stop") reels.Stop();
    }
    EXPECT_EQ(hitData.CurrentHits().size(), hits) << moments;
  }
}

TEST_F(ProgressiveManagerTest, IsFollowedByMetersForAsLongAsAFlowWants) {
  // The step is given no game name below, so the game layer installed here supplies the "Game"
  // that the updates are sent for.
  struct PlayedMachine : Vorq::Cabinet::GameLayer {
    std::string GameName() const override { return "Game"; }
  };
  IGameLayer::Use<PlayedMachine>();
  auto& meter = stage.Add<NotedMeter>();
  auto& step = stage.Add<Games::Shared::DelayedRegisterProgressiveMeter>();
  step.progressiveName = "Major";
  // A fixed bet stop of 1 makes the meter show the second amount, although no game has been opened
  // with a bet.
  step.betLevel = BetLevelType::Fixed;
  step.betStop = 1;
  step.progressiveMeter = &meter;
  step.PerformDelayAction({});
  SayUpdate("Linked", "[1000, 2000, 3000]");
  Frames(2);
  EXPECT_EQ(meter.shown, 2000);
  // The same step now takes the meter off the jackpot again, so the rise to 2500 no longer reaches
  // it.
  step.registerMeter = false;
  step.PerformDelayAction({});
  SayUpdate("Linked", "[1000, 2500, 3000]");
  Frames(2);
  EXPECT_EQ(meter.shown, 2000);
}

}  // namespace Vorq::Progressives
