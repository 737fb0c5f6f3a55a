/*
 * Checks a feature in which arrows on the reels turn into another symbol and multiply wins.
 * Replies go as JSON through one forwarder, whose arrows are then read by a listener, by the
 * window of symbols and by the presentation that decides with the wins whether to play. The tests
 * give that presentation the arrows first, then the wins, and then start its action. The last test
 * finds stacks in a plain grid and needs no reply.
 */
#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/suns/StackMaker.h"
#include "games/bonuses/suns/SunFeatureStep.h"
#include "games/bonuses/suns/TrueWindowForwarder.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

class SunsTest : public WorldTest {
 protected:
  // "0,1x2 3,2x1 M1": where arrows lie, by how much they multiply, and what they become.
  static std::string Written(const IQTAArrowFeatureParameters& data) {
    std::string text;
    // Walks both lists by one index, so there must be a multiplier for each location.
    for (size_t i = 0; i < data.Locations->size(); ++i) {
      const auto& [reel, row] = (*data.Locations)[i];
      text += std::to_string(reel) + "," + std::to_string(row) + "x" + std::to_string((*data.Multipliers)[i]) + " ";
    }
    return text + data.ReplacementSymbol + (data.FreeGames ? " free" : "");
  }
  void Tell(const std::string& spinResult) { forwarder.ForwardData(FromJson(R"({"SpinResult":)" + spinResult + "}")); }

  QTAArrowFeatureForwarder& forwarder = stage.Add<QTAArrowFeatureForwarder>();
};

TEST_F(SunsTest, ReadsWhatArrowsBecome) {
  std::string told;
  IQTAArrowFeatureParameters kept;
  forwarder.DataReceived.Add(
      {&forwarder, [&](const IQTAArrowFeatureParameters& data) { told = Written(kept = data); }});
  // The word nothing is what told held before, so it means that no event came. That differs from
  // an event without locations, which an empty SunFeature sends. Missing multipliers count as 1:
  // [3] for two places reads as 3 and 1.
  const std::pair<const char*, const char*> replies[] = {
      {R"({"Winnings":{}})", "nothing"},
      {R"({"SunFeature":{"Locations":[]}})", "nothing"},
      {R"({"SunFeature":{"Locations":[[1,1]]}})", "XX"},
      {R"({"SunFeature":{"Locations":[[0,1],[3,2]],"Multipliers":[2,1],"ReplacementSymbol":"WW"}})", "0,1x2 3,2x1 WW"},
      {R"({"SunFeature":{"Locations":[[0,1],[3,2]],"Multipliers":[3]}})", "0,1x3 3,2x1 WW"},
      {R"({"SunFeature":{},"FreeGamesParameters":{"FreeGamesUsed":1}})", "WW free"},
      {R"({"SunFeature":{},"FreeGamesParameters":{"FreeGamesUsed":0}})", "WW"}};
  for (const auto& [reply, expected] : replies) {
    told = "nothing";
    Tell(reply);
    EXPECT_EQ(told, expected) << reply;
  }
  // Who keeps the arrows of one spin has none of them left when the next one brings none.
  for (const char* without : {R"({"SunFeature":{"Locations":[]}})", R"({"Winnings":{}})"}) {
    Tell(R"({"SunFeature":{"Locations":[[0,1]],"Multipliers":[2],"Suns":["F4","M1","WW"],"ReplacementSymbol":"M1"}})");
    EXPECT_EQ(kept.ChosenSun(), 1);
    // Neither of these replies raises the event, so kept is not written again. Its locations
    // vanish all the same because the copy shares the list with the forwarder, while the
    // replacement symbol stays as it was.
    Tell(without);
    EXPECT_EQ(Written(kept), "M1") << without;
  }
}

// Also on a server that only says where arrows lie, and what they are now.
TEST_F(SunsTest, SymbolsCountAsWhatArrowsHaveBecome) {
  auto& window = stage.Add<TrueWindowForwarder>();
  window.suns = &forwarder;
  const std::string landed = R"("SymbolWindow":{"0":["AR","M1"],"1":["F4","AR"]})";
  // The last two places lie outside a window of two reels with two rows and must change nothing.
  // The two others hold AR and become M1.
  const std::string arrows = R"("Locations":[[0,0],[1,1],[5,0],[0,9]],"Multipliers":[1,1,1,1])";
  const auto tell = [&](const std::string& said) {
    window.ForwardData(FromJson(R"({"SpinResult":{)" + landed + said + "}}"));
    return window.SymbolWindow();
  };
  const SymbolNames unchanged = {{"AR", "M1"}, {"F4", "AR"}};
  EXPECT_EQ(tell(""), unchanged);
  EXPECT_EQ(tell(R"(,"SunFeature":{"ReplacementSymbol":"M1",)" + arrows + "}"),
            (SymbolNames{{"M1", "M1"}, {"F4", "M1"}}));
  EXPECT_EQ(tell(""), unchanged) << "the suns are silent again";
}

// The suns only wake up when arrows matter.
TEST_F(SunsTest, DecideWhenArrowsMatter) {
  auto& reels = stage.AddChild("Decision");
  auto& wins = reels.Add<WinsForwarder>();
  auto& played = reels.Add<SetableCondition>();
  auto& maker = reels.Add<QTAPostSpinStackMaker>();
  auto& suns = stage.AddChild("Step", false).Add<QTADelayedArrowFeaturePresentation>();
  suns.arrowFeatureForwarder = &forwarder;
  suns.winsForwarder = &wins;
  suns.featurePlayedCondition = &played;
  suns.baseGameStackMaker = &maker;
  suns.Owner().SetActive(true);
  const auto win = [](const std::string& name, const std::vector<SymbolLocation>& places) {
    const auto data = MakeCounted<IWinData>();
    data->WinName = name;
    data->SymbolLocations = places;
    return data;
  };
  const auto onArrow = win("M1", {{0, 1}}), elsewhere = win("M1", {{0, 0}}), bonus = win("B1", {{2, 2}});
  struct Case {
    const char* times;
    WinList wins;
    bool plays;
  };
  // A win on an arrow plays even at single worth. With a 2 among the multipliers a win elsewhere
  // is enough, but not an empty list, nor one B1 alone; two of those are. At single worth a win
  // beside the arrows plays nothing, with B1 or without.
  const Case cases[] = {{"[1,1]", {onArrow}, true},          {"[1,1]", {elsewhere}, false},
                        {"[1,2]", {elsewhere}, true},        {"[1,2]", {}, false},
                        {"[1,2]", {bonus}, false},           {"[1,2]", {bonus, bonus}, true},
                        {"[1,1]", {elsewhere, bonus}, false}};
  for (const Case& each : cases) {
    Tell(R"({"SunFeature":{"Locations":[[0,1],[3,2]],"ReplacementSymbol":"M1","Suns":["M1","M2","M3"],"Multipliers":)" +
         std::string(each.times) + "}}");
    wins.ForwardWins(each.wins);
    bool isOver = false;
    suns.PerformDelayAction({&suns, [&](IDelayElement&) { isOver = true; }});
    Frames(5);
    // The step has to end whether the feature plays or not, or a flow would go on waiting for it.
    EXPECT_TRUE(isOver);
    EXPECT_EQ(played.Passes(), each.plays) << each.times << " " << each.wins.size();
    EXPECT_EQ(maker.makeStacks, each.plays);
  }
}

// The casino makes room for them until the player has looked: he taps, waits, or plays on.
TEST_F(SunsTest, GiveTheRoomBackOnce) {
  // Stands in for the player's hand, and passes a tap on only while the presentation has it
  // enabled.
  struct Tap : Component, virtual ISlamInputDetector {
    void Initialize() override {}
    void Cleanup() override {}
    void Enable(bool enable) override { isEnabled = enable; }
    void Happen() {
      if (isEnabled) SlamInputReceived();
    }
    bool isEnabled = false;
  };
  auto& tap = stage.Add<Tap>();
  auto& wins = stage.Add<WinsForwarder>();
  auto& suns = stage.AddChild("Decision", false).Add<QTADelayedArrowFeaturePresentation>();
  const auto step = [&](const char* name) {
    // Each step writes its name into the diary, so the names read as a sentence.
    auto& written = stage.AddChild(name).Add<TestStep>();
    written.finishesAtOnce = true;
    return DelayObject(&written);
  };
  suns.hideTopHUDForFeature = step("make room, ");
  suns.defaultHUD = step("give it back, ");
  suns.slamInputDetector = &tap;
  suns.featurePlayedCondition = &stage.Add<SetableCondition>();
  // Three ways to finish: a tap, 110 frames of 0.1 or 11 seconds without one, and a cleanup.
  const std::function<void()> ends[] = {[&] { tap.Happen(); }, [&] { Frames(110, 0.1f); }, [&] { suns.Cleanup(); }};
  suns.arrowFeatureForwarder = &forwarder;
  suns.winsForwarder = &wins;
  suns.Owner().SetActive(true);
  const auto win = MakeCounted<IWinData>();
  win->SymbolLocations = {{0, 1}};
  for (const auto& end : ends) {
    TestStep::diary.clear();
    Tell(R"({"SunFeature":{"Locations":[[0,1]],"Multipliers":[1],"ReplacementSymbol":"M1","Suns":["M1","M2","M3"]}})");
    wins.ForwardWins({win});
    suns.PerformDelayAction({});
    Frames(5);
    EXPECT_EQ(TestStep::diary, "make room, ");
    end();
    EXPECT_EQ(TestStep::diary, "make room, give it back, ");
    // The other endings follow the one that counted, and none may give the room back a second
    // time.
    tap.Happen();
    Frames(110, 0.1f);
    suns.Cleanup();
    EXPECT_EQ(TestStep::diary, "make room, give it back, ");
  }
  suns.Owner().SetActive(false);
  suns.InterruptReset(false);
  EXPECT_EQ(TestStep::diary, "make room, give it back, ") << "nobody looks any more";
}

TEST_F(SunsTest, FindStacks) {
  auto& helper = stage.Add<QTASpinByStackHelper>();
  helper.stackSymbols = {"M1", "M2", "M3"};
  // Each inner list is a column from row 0 on. A stack is written as its last row and its length,
  // the highest row first: M2 in rows 3 to 5 is {5, 3} and M1 in rows 0 and 1 is {1, 2}. A single
  // symbol, a run of F4 and two M1 parted by F4 make none, and a column without stacks keeps its
  // empty place.
  const auto stacks = helper.GetStacksFromGrid({{"M1", "M1", "F4", "M2", "M2", "M2"},
                                                {"M1"},
                                                {"F4", "F4", "M1", "M1"},
                                                {"M3", "M3", "M3", "M3"},
                                                {"M1", "F4", "M1"},
                                                {}});
  const QTASpinByStackHelper::Stacks expected = {{{5, 3}, {1, 2}}, {}, {{3, 2}}, {{3, 4}}, {}, {}};
  EXPECT_EQ(stacks, expected);
  EXPECT_TRUE(helper.GetStacksFromGrid({}).empty());
}

}  // namespace Games::Shared
