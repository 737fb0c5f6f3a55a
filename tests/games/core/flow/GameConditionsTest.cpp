/*
 * Tests the conditions that turn replies, wins, bets, reels and dash events into a yes or no. A
 * test adds conditions and their sources to the stage, links them, sends data through a forwarder
 * or straight to a handler, and reads Passes. Several conditions keep their last answer, so the
 * order of the data matters, and some checks send data of no use to see that the answer stays.
 * Others look at the reels or the cabinet at the moment they are asked.
 */
#include "FromJson.h"
#include "games/core/GameTest.h"
#include "games/core/conditions/InvertConditional.h"
#include "games/core/conditions/SceneObjectActivateByConditional.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/conditions/DataForwarderConditions.h"
#include "games/core/data/conditions/DataParsingConditionals.h"
#include "games/core/data/conditions/GenericConditionals.h"
#include "games/core/data/conditions/RandomChanceCondition.h"
#include "games/core/data/conditions/ReplyConditions.h"
#include "games/core/data/conditions/WinConditions.h"
#include "games/core/data/conditions/WinSymbolConditions.h"
#include "games/core/data/conditions/WinThresholdConditions.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/conditions/CabinetConditions.h"
#include "games/core/flow/conditions/LocationConditions.h"
#include "games/core/flow/conditions/ReelConditions.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"

namespace Games::Shared {
namespace {

// The conditions that games ask about replies, wins, reels and dash.
class GameConditionsTest : public GameTest {
 protected:
  // Adds a component that has its fields before it begins.
  template <class T, class SetUp>
  T& Add(SetUp setUp) {
    // Inactive until setUp has filled the fields, so that the component doesn't begin with empty
    // ones. The frame afterwards lets it begin before the test sends data.
    SceneObject& object = stage.AddChild("Condition", false);
    T& added = object.Add<T>();
    setUp(added);
    object.SetActive(true);
    Frames(1);
    return added;
  }
  // Unless told otherwise, this is a line win that covers no symbols.
  static Counted<IWinData> Win(const char* name, std::int64_t award, std::vector<SymbolLocation> locations = {},
                               WinType type = WinType::LineWin) {
    const auto win = MakeCounted<IWinData>();
    win->WinName = name;
    win->WinType = type;
    win->AwardValue = award;
    win->SymbolLocations = std::move(locations);
    return win;
  }
  // The reply's values at the condition's own paths.
  static void Parse(IDataParsingConditional& condition, const std::string& json) {
    std::vector<INetworkData> values;
    // One value for each path, in the order of DataPaths, since ParseData isn't told which path a
    // value comes from.
    for (const std::string& path : condition.DataPaths()) {
      values.push_back(DataForwarderUtility::Find(FromJson(json), path));
    }
    condition.ParseData(values);
  }
};

}  // namespace

TEST_F(GameConditionsTest, ReadReplies) {
  auto& exists = stage.Add<DataExistsParsingConditional>();
  exists.dataPaths = {"data\\a", "data\\b"};
  auto& text = stage.Add<StringParsingConditional>();
  text.dataPaths = exists.dataPaths;
  text.comparedStrings = {"x"};
  auto& truth = stage.Add<BooleanParsingConditional>();
  truth.BooleanDataPath = "data\\b";
  truth.isTrue = true;
  // Game counts, in the next location or in that of the last spin. A Scene with the same name
  // doesn't, as the last case shows.
  auto& place = stage.Add<DataParsingGameLocationConditional>();
  place.applicableLocations = {"Free"};
  // The digits stand for exists, text, truth and place, in this order. With {"a":1,"b":"x"} there
  // is data and an "x" to find, but "x" isn't true and no location is given, hence 1100.
  const struct {
    const char* data;
    const char* passes;  // for each of the four
  } cases[] = {{R"({})", "0000"},
               {R"({"a":1,"b":"x"})", "1100"},
               {R"({"a":"y","b":true})", "1010"},
               {R"({"spinResult":{"NextLocation":{"Game":"Free"}}})", "0001"},
               {R"({"lastSpin":{"Location":{"Game":"Free","Scene":"Base"}}})", "0001"},
               {R"({"lastSpin":{"Location":{"Scene":"Free"}}})", "0000"}};
  for (const auto& [data, passes] : cases) {
    std::string found;
    for (IDataParsingConditional* condition :
         std::initializer_list<IDataParsingConditional*>{&exists, &text, &truth, &place}) {
      Parse(*condition, std::string("{\"data\":") + data + "}");
      found += condition->Passes() ? '1' : '0';
    }
    EXPECT_EQ(found, passes) << data;
  }
  // One value is a number and the other is missing, so there is no string to compare and this flag
  // decides.
  text.passIfNullData = true;
  Parse(text, R"({"data":{"a":1}})");
  EXPECT_TRUE(text.Passes());
  // Turns the question round: finding the "x" now makes it fail.
  text.findMatch = false;
  Parse(text, R"({"data":{"a":"x"}})");
  EXPECT_FALSE(text.Passes());

  auto& number = stage.Add<LongDataForwarderCondition>();
  // Too large for 32 bits, so a value cut down on its way would not match.
  number.comparisionValue = 5'000'000'000;
  number.ForwardData(FromJson(R"({"v":5000000000})")["v"]);
  // What isn't a number leaves the last answer as it was.
  number.ForwardData(FromJson(R"({"v":"other"})")["v"]);
  EXPECT_TRUE(number.Passes());

  auto& generic = stage.Add<GenericIntegerConditional>();
  generic.dataName = "Spins";
  generic.comparisionValue = 3;
  ForwarderData data;
  data.AddData("Spins", 3);
  generic.UpdateData(data);
  // Data without "Spins" doesn't change the answer either.
  generic.UpdateData({});
  EXPECT_TRUE(generic.Passes());
}

TEST_F(GameConditionsTest, KnowWhereThePlayerIs) {
  const auto reply = [](const char* current, const char* next) {
    return FromJson(std::string(R"({"Location":{"Game":")") + current + R"("},"NextLocation":{"Game":")" + next +
                    "\"}}");
  };
  using enum GameLocationCondition::LocationCheck;
  auto& location = Add<GameLocationCondition>([](auto& condition) {
    condition.currentLocations = {"Base"};
    condition.nextLocations = {"Free"};
  });
  // Before locationChecks is set, the right current location is enough, even though Wheel isn't
  // among the next ones.
  location.ForwardData(reply("Base", "Wheel"));
  EXPECT_TRUE(location.Passes());
  // With both checks both sides must match, so Base to Wheel fails and Base to Free passes.
  location.locationChecks = {Current, Next};
  location.ForwardData(reply("Base", "Wheel"));
  EXPECT_FALSE(location.Passes());
  location.ForwardData(reply("Base", "Free"));
  EXPECT_TRUE(location.Passes());

  auto& bonus = stage.Add<BonusTriggeredCondition>();
  auto& source = stage.Add<FeatureNameDataForwarder>();
  bonus.dataForwarder = &source;
  // The condition begins in this frame, with its forwarder already set, and can hear what is sent
  // below.
  Frames(1);
  // Passes when the current and the next location differ, so the way back to Base counts as well
  // as the way out.
  for (const auto& [current, next, passes] :
       {std::tuple("Base", "Base", false), {"Base", "Free", true}, {"Free", "Base", true}}) {
    source.DataReceived({"", current, next});
    EXPECT_EQ(bonus.Passes(), passes) << current << next;
  }
}

TEST_F(GameConditionsTest, LookForWins) {
  auto& named = stage.Add<WinCondition>();
  // Asks for the name, the type and three symbols. The Cherry win with a single location fails on
  // the last of these.
  named.wins = {{"Cherry", WinType::LineWin, 3}};
  const auto cherries = Win("Cherry", 5, {{0, 0}, {1, 0}, {2, 0}});
  const auto scatter = Win("Star", 5, {}, WinType::ScatterWin);
  named.UpdateWinsList({scatter, cherries});
  EXPECT_TRUE(named.Passes());
  // The scatter win is first in the list and hides the cherries until its type is ignored.
  named.checkFirstWinOnly = true;
  named.UpdateWinsList({scatter, cherries});
  EXPECT_FALSE(named.Passes());
  named.firstWinTypesToIgnore = {WinType::ScatterWin};
  named.UpdateWinsList({scatter, cherries});
  EXPECT_TRUE(named.Passes());
  named.UpdateWinsList({scatter, Win("Cherry", 5, {{0, 0}})});
  EXPECT_FALSE(named.Passes());

  auto& count = stage.Add<WinCountConditional>();
  // No number is set here. No win passes and one win fails, so the limit starts out as 0.
  count.countCondition = CountCondition::LessThanOrEqualTo;
  count.UpdateWinsList({});
  EXPECT_TRUE(count.Passes());
  count.UpdateWinsList({scatter});
  EXPECT_FALSE(count.Passes());
}

TEST_F(GameConditionsTest, LookForSymbolsInWins) {
  auto& wins = stage.Add<WinsForwarder>();
  auto& window = stage.Add<SymbolWindowForwarder>();
  auto& most = Add<WinSymbolCountCondition>([&](auto& condition) {
    condition.winsForwarder = &wins;
    condition.symbolWindowForwarder = &window;
    condition.symbolCounts = {{"A", 2, ComparisonTypes::Equal}};
  });
  auto& any = Add<SymbolInWinsCondition>([&](auto& condition) {
    condition.winsForwarder = &wins;
    condition.symbolWindowForwarder = &window;
    condition.symbolsToFind = {"B"};
  });
  const auto answers = [&] {
    most.AllDataForwarded("machine/spin");
    any.AllDataForwarded("machine/spin");
    return std::pair(most.Passes(), any.Passes());
  };
  wins.ForwardWins({Win("x", 1, {{0, 0}}), Win("y", 1, {{0, 0}, {1, 1}, {9, 9}})});
  // No window has come yet, so the locations can't be turned into symbols.
  EXPECT_EQ(answers(), std::pair(false, false));
  // (0, 0) and (1, 1) are both A, and (9, 9) lies outside the window and is passed over: two A's
  // and no B, although there are B's beside the wins. (0, 0) is part of both wins but isn't
  // counted twice, since 3 would not equal 2.
  window.DataReceived({{"A", "B"}, {"B", "A"}});
  EXPECT_EQ(answers(), std::pair(true, false));
  // Now (1, 1) is a B, which leaves one A.
  window.DataReceived({{"A", "A"}, {"A", "B"}});
  EXPECT_EQ(answers(), std::pair(false, true));
}

TEST_F(GameConditionsTest, MeasureWinsByTheBet) {
  auto& bets = stage.Add<BetInfoForwarder>();
  auto& bonusBet = stage.Add<SetableCondition>();
  auto& total = Add<WinThresholdCondition>([&](auto& condition) {
    condition.betForwarder = &bets;
    // A bet of 100 times 10 makes 1000, which is just enough; 999 isn't. While the bonus bet is
    // on, the premium comes on top of the bet: 100 * 1.5 * 10 = 1500.
    condition.threshold = 10;
    condition.bonusBetPremium = 0.5f;
    condition.bonusBetActiveCondition = &bonusBet;
  });
  // The win is split in two, so it is the sum that has to reach the threshold.
  const auto passes = [&](std::int64_t win) {
    total.UpdateWinsList({Win("x", 500), Win("y", win - 500)});
    return total.Passes();
  };
  EXPECT_FALSE(passes(1000));  // no bet yet
  bets.ForwardParsedData({.CreditsPerLine = 5, .TotalWager = 100});
  EXPECT_FALSE(passes(999));
  EXPECT_TRUE(passes(1000));
  bonusBet.SetPasses(true);
  EXPECT_FALSE(passes(1000));
  EXPECT_TRUE(passes(1500));

  auto& forwarder = stage.Add<GenericDataForwarder>();
  // The same path is read twice, as a whole number and as a fraction, because the two conditions
  // below ask for different types.
  forwarder.dataPieces = {{.name = "Win", .paths = {"Win"}, .type = DataType::Int, .use64Bit = true},
                          {.name = "Exact", .paths = {"Win"}, .type = DataType::Float, .use64Bit = true}};
  auto& generic = Add<GenericWinThresholdCondition>([&](auto& condition) {
    condition.genericWinForwarder = &forwarder;
    condition.dataName = "Win";
    condition.betForwarder = &bets;
    // In this condition the premium is a plain factor and not an addition: 100 * 2 * 5.5 = 1100,
    // so 1099 isn't enough.
    condition.bonusBetPremium = 2;
    condition.thresholdValue = 5.5f;
  });
  auto& whole = Add<BonusWinThresholdCondition>([&](auto& condition) {
    condition.winData = &forwarder;
    condition.winDataName = "Exact";
    condition.betInfoForwarder = &bets;
    // Counts whole bets and wants more than 10 of them: 1099 makes 10 and fails, 1100 makes 11 and
    // passes.
    condition.winThreshold = 10;
  });
  // Sent again for the two conditions that were added after the first bet.
  bets.ForwardParsedData({.TotalWager = 100});
  forwarder.ForwardData(FromJson(R"({"Win":1099})"));
  EXPECT_FALSE(whole.Passes());
  EXPECT_FALSE(generic.Passes());
  forwarder.ForwardData(FromJson(R"({"Win":1100})"));
  EXPECT_TRUE(whole.Passes());
  EXPECT_TRUE(generic.Passes());
}

TEST_F(GameConditionsTest, KnowJackpotsAndDash) {
  auto& jackpot = stage.Add<ProgressiveWonCondition>();
  jackpot.level = 2;
  // Level 2 reads "Level2", so the first level's false doesn't matter.
  jackpot.ForwardData(FromJson(R"({"Level1":{"Triggered":false},"Level2":{"Triggered":true}})"));
  EXPECT_TRUE(jackpot.Passes());
  // A failure on this path keeps the answer. A failed spin clears it, so that an old jackpot isn't
  // taken for a new one.
  jackpot.OnDataPathFailed("machine/presentationComplete");
  EXPECT_TRUE(jackpot.Passes());
  jackpot.OnDataPathFailed("machine/spin");
  EXPECT_FALSE(jackpot.Passes());

  auto& maximum = stage.Add<CabinetMaxBetCondition>();
  auto& stop = stage.Add<CurrentBetStopCondition>();
  stop.betStop = 3;
  // Both have to begin before the event, or they would not hear it. Its 3 is the bet stop asked
  // for, and its true is for the maximum.
  Frames(1);
  Cabinet().BetIndexChangedEvent(3, true);
  EXPECT_TRUE(maximum.Passes() && stop.Passes());
}

TEST_F(GameConditionsTest, CountWhatTheReelsShow) {
  auto& reel = stage.AddChild("Reel", false).Add<Reel>();  // it stands still
  auto& wild = stage.Add<Symbol>();
  wild.symbolName = "WD";
  // There is one visible place and it holds the wild, so the condition counts 1 when it begins.
  reel.visibleReelHeight = 1;
  reel.symbolMounts.push_back({.mountIndex = 0, .mountPoint = &stage, .symbol = &wild});
  auto& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  reels.reels = {&reel};
  auto& count = Add<ReelSymbolCountCondition>([&](auto& condition) {
    condition.symbol = "WD";
    condition.count = 1;
    condition.applicableReels = {&reel};
  });
  EXPECT_TRUE(count.Passes());
  // Makes it 2, which isn't the 1 asked for.
  reel.SymbolSpawned({.SymbolReference = &wild});
  EXPECT_FALSE(count.Passes());
  // The count stops at 0. If it went on from 2 to -1, the next spawn would bring it to 0 and not
  // to the 1 expected.
  for (int i = 0; i < 3; ++i) reel.SymbolRemoved({.SymbolReference = &wild});
  reel.SymbolSpawned({.SymbolReference = &wild});
  EXPECT_TRUE(count.Passes());

  auto& shown = stage.Add<SymbolsOnReelCondition>();
  shown.reelContainer = &reels;
  shown.includedSymbols = {"WD"};
  EXPECT_TRUE(shown.Passes());
  // The parameter is the index of the reel to look at.
  shown.SetParameter(1);  // no such reel
  EXPECT_FALSE(shown.Passes());
  shown.SetParameter(0);
  // WD is now both wanted and barred, and being barred decides.
  shown.excludedSymbols = {"WD"};
  EXPECT_FALSE(shown.Passes());

  auto& locked = stage.Add<LockedReelCountCondition>();
  locked.reelContainer = &reels;
  locked.lockedCount = 1;
  EXPECT_FALSE(locked.Passes());
  // The reels are looked at when Passes is called, so neither a frame nor an event is needed after
  // this.
  reel.locked = true;
  EXPECT_TRUE(locked.Passes());
}

TEST_F(GameConditionsTest, AreCombined) {
  auto& condition = stage.Add<SetableCondition>();
  auto& inverted = Add<InvertConditional>([&](auto& inverter) { inverter.conditionalToInvert = &condition; });
  SceneObject& shown = stage.AddChild("Shown");
  Add<SceneObjectActivateByConditional>([&](auto& activator) {
    activator.enableCondition = &inverted;
    // The empty entry comes first, so if the walk ended there, Shown would stay active.
    activator.targetSceneObjects = {{}, &shown};
  });
  // The change goes through the inverter to the activator within this call; no frame is run.
  condition.SetPasses(true);
  EXPECT_FALSE(inverted.Passes());
  EXPECT_FALSE(shown.Active());

  auto& chance = stage.Add<RandomChanceCondition>();
  // With 1 the chance is a certainty. Performing the step makes the roll, and it is over at once.
  chance.frequency = 1;
  bool done = false;
  chance.PerformDelayAction({&chance, [&](IDelayElement&) { done = true; }});
  EXPECT_TRUE(done && chance.Passes());
}

TEST_F(GameConditionsTest, LeaveItToChanceOnceForEachReply) {
  auto& chance = stage.Add<RandomChanceCondition>();
  // The roll is made at the first word of a reply and kept for the rest of it. In the first round
  // PreDataForwarded rolls with 1, and the -1 set afterwards must not be used. In the second round
  // AllDataForwarded has to roll by itself, with -1, and fails, so the luck of the reply before
  // isn't carried over.
  for (const bool isToldBefore : {true, false}) {
    chance.frequency = 1;
    if (isToldBefore) chance.PreDataForwarded("machine/spin");
    chance.frequency = -1;
    chance.AllDataForwarded("machine/spin");
    EXPECT_EQ(chance.Passes(), isToldBefore);
  }
}

TEST_F(GameConditionsTest, KnowWhereThePlayerComesFrom) {
  auto& forwarder = stage.Add<GenericDataForwarder>();
  forwarder.dataPieces = {{.name = "Scene", .paths = {"Scene"}, .type = DataType::String}};
  auto& condition = Add<PreviousSceneConditional>([&](auto& each) {
    each.dataForwarder = &forwarder;
    each.previousScene = "Wheel";
  });
  std::string told;
  // Called for changes alone: the first Base and the second Wheel leave the answer as it was, so
  // four scenes give "+-".
  condition.ConditionChangedEvent.Add({&stage, [&](bool passes) { told += passes ? "+" : "-"; }});
  for (const char* scene : {"Base", "Wheel", "Wheel", "Base"}) {
    forwarder.ForwardData(FromJson(std::string(R"({"Scene":")") + scene + "\"}"));
    EXPECT_EQ(condition.Passes(), std::string(scene) == "Wheel");
  }
  EXPECT_EQ(told, "+-");
}

TEST_F(GameConditionsTest, KnowWhetherTheDashPlaysByItself) {
  // Has to come before the cast below, which throws if Cabinet() is of another type.
  ICabinetManager::Use<DiaryCabinet>();
  auto& condition = stage.Add<CabinetAutoPlayCondition>();
  // The cabinet is asked each time, so the answer follows the flag without any event.
  for (const bool plays : {true, false}) {
    dynamic_cast<DiaryCabinet&>(Cabinet()).autoPlays = plays;
    EXPECT_EQ(condition.Passes(), plays);
  }
}

}  // namespace Games::Shared
