#include <filesystem>

#include "FromJson.h"
#include "TestSounds.h"
#include "base/commands/play/Machines.h"
#include "games/core/GameTest.h"
#include "games/titles/AmblLth_5R/AmbelLithDeluxeKSDelay.h"
#include "games/titles/AmblLth_5R/AmbelLithKingStackController.h"
#include "games/titles/AmblLth_5R/AmbelLithWheelSoundController.h"
#include "platform/Files.h"

namespace Games::AmblLth_5R {

namespace {

// Only the names are real. Reel and DisplayingSymbols give nothing, so this window suits code that
// works from SymbolWindow and ReelCount.
struct Window : Object, virtual IReelContainer {
  SymbolNames names;

  int ReelCount() const override { return static_cast<int>(names.size()); }
  Ref<IReel> Reel(int) const override { return {}; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return {}; }
  SymbolNames SymbolWindow() const override { return names; }
  ReelState State() const override { return ReelState::Stopped; }
};

// Puts the stack in place directly, so a test needs no wins or strips to arrive at it.
struct Stacks : KingStackController {
  void Set(const KingStackInfo& info) { kingStackInfo = info; }
};

struct Fitting : AmbelLithDeluxeKSDelay {
  // "KSKSKS__ 8, KSKSKSKS_ 7": how the reels are before each spin, and on which face that is.
  std::string Course() const {
    // Uses the same signs as the patterns given to Fit, so the two can be compared by eye. An
    // unstacked reel is "_", and a spin for which no face was found ends in "?".
    std::string course;
    for (int spin = 0; spin < featureData.numSpins; ++spin) {
      course += spin > 0 ? ", " : "";
      for (const auto& reel : stackedReels[spin]) course += reel.empty() ? "_" : reel;
      course += featureData.wheelInfo[spin] ? " " + std::to_string(featureData.wheelInfo[spin]->numberWedges) : " ?";
    }
    return course;
  }
  using AmbelLithDeluxeKSDelay::CanBeShown;
  using AmbelLithDeluxeKSDelay::currentSpinIndex;
  using AmbelLithDeluxeKSDelay::customKingstackInfo;
  using AmbelLithDeluxeKSDelay::featureData;
  using AmbelLithDeluxeKSDelay::GetWheelSetupFlow;
  using AmbelLithDeluxeKSDelay::SetupFeatureData;
  using AmbelLithDeluxeKSDelay::wheelInfoMap;
};

// Does nothing and never calls back. The tests ask only which of these objects was chosen.
struct TestFlow : Component, virtual IDelayElement {
  void PerformDelayAction(const DelayCallback&) override {}
  void InterruptReset(bool) override {}
};

class AmblLth_5RTest : public GameTest {
 protected:
  AmblLth_5RTest() {
    int wedges = 6;
    for (WheelWedgeInfo* face :
         {&fitting.Wheel_6WedgeInfo, &fitting.Wheel_7WedgeInfo, &fitting.Wheel_8WedgeInfo, &fitting.Wheel_9WedgeInfo}) {
      // The faces get 6, 7, 8 and 9 wedges in the order of the list, so the number of wedges tells
      // which face was chosen.
      face->numberWedges = wedges++;
      // Wedge 0 of each face stands for doubling and for each way to grow, so no case fails for
      // want of a wedge.
      face->twoXMultiplierIndexes = face->leftExpandIndices = face->rightExpandIndices = face->doubleExpandIndices =
          face->bothExpandIndices = {0};
    }
    // The order matters: the cases name a flow by its place in this list.
    for (auto* flow : {&fitting.wheelSetupFlow_Left, &fitting.wheelSetupFlow_Left_4Stack, &fitting.wheelSetupFlow_Mid,
                       &fitting.wheelSetupFlow_Right, &fitting.wheelSetupFlow_Right_4Stack}) {
      *flow = &stage.AddChild("Flow").Add<TestFlow>();
      flows.push_back(*flow);
    }
    // The fitting is still inactive here, so it has what it depends on before it wakes.
    fitting.reelContainer = &window;
    fitting.kingStackController = &stacks;
    fitting.wheelDataForwarder = &forwarder;
    fitting.Owner().SetActive(true);
    Frames(1);
  }

  // Reels as they land: M3 where the stack is.
  static SymbolNames Landed(const std::string& pattern) {
    SymbolNames names;
    // "_" takes one character and a stacked or wild reel two: "__KSWWKS" is read at 0, 1, 2, 4 and
    // 6, which makes five reels.
    for (size_t i = 0; i < pattern.size(); i += pattern[i] == '_' ? 1 : 2) {
      // A reel outside the stack has a single M3, and a wild one a single WW, so one matching
      // symbol must not pass for a full reel.
      names.push_back(pattern[i] == 'K'   ? std::vector<std::string>(4, "M3")
                      : pattern[i] == 'W' ? std::vector<std::string>{"F1", "F2", "WW", "F4"}
                                          : std::vector<std::string>{"F1", "F2", "M3", "F4"});
    }
    return names;
  }
  void Fit(const std::string& pattern, KingStackInfo last, const std::string& result) {
    window.names = Landed(pattern);
    stacks.Set(last);
    // The result is wrapped in an object and taken out again, so it may be anything JSON allows,
    // even a bare number.
    forwarder.ForwardData(FromJson("{\"r\": " + result + "}")["r"]);
    // The fitting is used again for case after case, so it is put back to before the first spin.
    // The setup comes last, once the reels, the stack and the reply are in place.
    fitting.currentSpinIndex = -1;
    fitting.SetupFeatureData();
  }
  static std::string Expansion(const char* direction, int columns) {
    // Ends in a comma, so it must be followed by another entry. The multiplier below does that and
    // closes the list, while the caller opens it.
    return Format(R"({"Type": "Expansion", "Direction": "{0}", "NumberOfColumns": {1}}, )", direction, columns);
  }

  Window window;
  // Stays inactive, so the stack is what Set has put there.
  Stacks& stacks = stage.AddChild("Stacks", false).Add<Stacks>();
  AmbelLithDeluxeDataForwarder& forwarder = stage.Add<AmbelLithDeluxeDataForwarder>();
  Fitting& fitting = stage.AddChild("Fitting", false).Add<Fitting>();
  std::vector<DelayObject> flows;  // left, left with four reels, middle, right, right with four reels
};

constexpr char twice[] = R"({"Type": "Multiplier", "Value": 2}])";

}  // namespace

TEST_F(AmblLth_5RTest, KnowsHowTheStackStandsBeforeEachSpin) {
  // The stack given is the one after all growth, and the course tells how it stood before each
  // spin. In the second case reels 0 to 3, less one on the right, leave 0 to 2 for the first spin;
  // the second spin, for the multiplier, has 0 to 3. In these cases n expansions make n + 1 spins.
  // With "KSKSKS_KS" a single new reel closes the gap, and the stack goes from three reels to
  // five.
  const struct {
    const char* landed;
    KingStackInfo last;
    std::string result;
    const char* course;
    std::vector<int> flows;  // where the wheel comes up
  } cases[] = {
      {"KSKSKS__", {0, 2, 0, "M3"}, "", "KSKSKS__ 8", {0}},
      {"KSKSKS__", {0, 3, 0, "M3"}, Expansion("Right", 1), "KSKSKS__ 8, KSKSKSKS_ 7", {0, 1}},
      {"__KSWWKS", {1, 4, 0, "M3"}, Expansion("Left", 1), "__KSWWKS 8, _KSKSWWKS 7", {3, 4}},
      {"_KSKSKS_", {0, 4, 0, "M3"}, Expansion("Both", 2), "_KSKSKS_ 9, KSKSKSKSKS 6", {2, 2}},
      {"_KSKSKS_",
       {0, 4, 0, "M3"},
       Expansion("Left", 1) + Expansion("Right", 1),
       "_KSKSKS_ 9, KSKSKSKS_ 7, KSKSKSKSKS 6",
       {2, 1, 2}},
      {"KSKSKS_KS", {0, 4, 0, "M3"}, Expansion("Right", 1), "KSKSKS_KS 7, KSKSKSKSKS 6", {0, 2}},
      {"_WWWWWW_", {1, 3, 3, "WW"}, "", "_WWWWWW_ 6", {2}},
      {"KSKSKS__", {}, "", "KSKSKS__ 8", {0}},  // nobody knows of it but the reels
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.course);
    Fit(each.landed, each.last, "[" + each.result + twice);
    EXPECT_EQ(fitting.Course(), each.course);
    EXPECT_TRUE(fitting.CanBeShown());
    for (size_t spin = 0; spin < each.flows.size(); ++spin) {
      // The flow is chosen for the current spin, so the index has to be set before asking.
      fitting.currentSpinIndex = static_cast<int>(spin);
      EXPECT_EQ(fitting.GetWheelSetupFlow().Get(), flows[static_cast<size_t>(each.flows[spin])].Get()) << spin;
    }
  }
}

// The server may say what no wheel can show. The player has his coins all the same.
TEST_F(AmblLth_5RTest, DoesNotShowWhatMakesNoSense) {
  // In turn: a multiplier for which the fixture names no wedge, an unknown direction, growth
  // without a multiplier at the end, an empty list, and something that is no list.
  const char* const results[] = {
      R"([{"Type": "Multiplier", "Value": 7}])",
      R"([{"Type": "Expansion", "Direction": "Up", "NumberOfColumns": 1}, {"Type": "Multiplier", "Value": 2}])",
      R"([{"Type": "Expansion", "Direction": "Right", "NumberOfColumns": 1}])", "[]", "7"};
  for (const char* result : results) {
    SCOPED_TRACE(result);
    Fit("KSKSKS__", {0, 2, 0, "M3"}, result);
    EXPECT_FALSE(fitting.CanBeShown());
  }
  // Reels 0, 2 and 4 are full, but no two of them are neighbours.
  Fit("KS_KS_KS", {}, std::string("[") + twice);
  EXPECT_FALSE(fitting.CanBeShown()) << "that is no stack";
  // Four entries are one more than the longest course above. No spin is set up, and the log says
  // why.
  Fit("KSKSKS__", {0, 2, 0, "M3"}, "[{}, {}, {}, {}]");
  EXPECT_EQ(fitting.featureData.numSpins, 0);
  EXPECT_NE(TakeLog().find("so often for one stack"), std::string::npos);
}

// A clip is played by a name that is put together, and a missing one is never missed.
TEST_F(AmblLth_5RTest, HasAClipForEveryWayToGrow) {
  // The path is relative, so the test must run in the directory that holds "practice".
  const std::string game = "practice/content/games/AmblLth_5R/game_ambllth_5r/";
  const std::string scene =
      Platform::ReadFile(game + "Machine.prefab.json") + Platform::ReadFile(game + "Fitting.prefab.json");
  std::set<std::string> names;
  const auto fit = [&](const std::string& pattern, const KingStackInfo& last, const std::string& result) {
    Fit(pattern, last, "[" + result + twice);
    for (int spin = 0; spin < fitting.featureData.numSpins; ++spin) {
      fitting.currentSpinIndex = spin;
      const std::string still = fitting.StillName(fitting.customKingstackInfo[spin]);
      // The still's name begins with the two characters of its symbol. They are replaced by each
      // customer in turn, so fitting M3 alone covers the four.
      for (const char* symbol : {"M1", "M2", "M3", "M4"}) names.insert(symbol + still.substr(2));
      // The last spin brings the multiplier. Nothing grows after it, so it needs neither a
      // transition nor an anticipation.
      if (spin == fitting.featureData.numSpins - 1) continue;
      using enum KingStackDeluxeData::ExpandDirections;
      const auto direction = fitting.featureData.expandDirections[spin];
      names.insert(fitting.TransitionName());
      // Growth to both sides passes this check and the next, and so needs both clips.
      if (direction != Right) names.insert(fitting.AnticipationName(Left));
      if (direction != Left) names.insert(fitting.AnticipationName(Right));
    }
  };
  ASSERT_EQ(fitting.wheelInfoMap.size(), 48);
  // Walks over a copy, as Fit sets up the same fitting again and again inside the loop.
  for (const auto& [pattern, setup] : std::map(fitting.wheelInfoMap)) {
    // This first fit serves only to learn where the pattern's stack lands, which is entry 0. The
    // final stacks below are worked out from it.
    Fit(pattern, {0, 4, 0, "M3"}, "[" + Expansion("Right", 1) + twice);
    const KingStackInfo landed = fitting.customKingstackInfo[0];
    ASSERT_TRUE(landed.Exists()) << pattern;
    fit(pattern, landed, "");
    const KingStackInfo all{0, 4, 0, "M3"};
    // The final stack is the landed one, wider by as many reels: from 2 to 4, two to the left make
    // 0 to 4.
    for (int by = 1; by <= setup.expandLeftOptions; ++by) {
      fit(pattern, {landed.stackFirstReel - by, landed.stackLastReel, 0, "M3"}, Expansion("Left", by));
      // Three reels of five leave room for two single steps. A stack that begins on reel 1 has one
      // free reel on each side, so the second step goes the other way; otherwise both go the same
      // way. The loop for the right does likewise.
      if (landed.Width() == 3 && by == 1)
        fit(pattern, all, Expansion("Left", 1) + Expansion(landed.stackFirstReel == 1 ? "Right" : "Left", 1));
    }
    for (int by = 1; by <= setup.expandRightOptions; ++by) {
      fit(pattern, {landed.stackFirstReel, landed.stackLastReel + by, 0, "M3"}, Expansion("Right", by));
      if (landed.Width() == 3 && by == 1)
        fit(pattern, all, Expansion("Right", 1) + Expansion(landed.stackFirstReel == 1 ? "Left" : "Right", 1));
    }
    if (setup.expandLeftOptions == 1 && setup.expandRightOptions == 1) fit(pattern, all, Expansion("Both", 1));
  }
  // Without this the loop below would pass even if no names had been gathered.
  EXPECT_GT(names.size(), 30);
  for (const std::string& name : names) {
    EXPECT_TRUE(std::filesystem::exists(game + "clips/" + name + ".clip.json")) << name;
    // The quotes keep a name from being found as part of a longer one.
    EXPECT_NE(scene.find('"' + name + '"'), std::string::npos) << name;
  }
}

// Near wins look at the reels as they land, and everybody else at the stack as it will be.
TEST_F(AmblLth_5RTest, KnowsTheReelsBeforeTheStackGrows) {
  struct TestWindow : Component, virtual ISymbolWindowForwarder {
    void ForwardData(const INetworkData&) override {}
  };
  auto& names = stage.Add<TestWindow>();
  auto& wins = stage.Add<WinsForwarder>();
  auto& strips = stage.Add<ReelStripsDataForwarder>();
  auto& stops = stage.Add<ReelStopsDataForwarder>();
  auto& data = stage.Add<GenericDataForwarder>();
  auto& controller = stage.AddChild("Controller", false).Add<AmbelLithKingStackController>();
  controller.symbolWindowForwarder = &names;
  controller.winsForwarder = &wins;
  controller.reelStripDataForwarder = &strips;
  controller.reelStopsForwarder = &stops;
  controller.ksdDataForwarder = &forwarder;
  controller.kingStackForwarder = &data;
  // Piece 0 takes its data from "0" in the reply, and so on for the four reels.
  for (int reel = 0; reel < 4; ++reel) {
    data.dataPieces.push_back({.name = "KingStacksReel" + std::to_string(reel),
                               .paths = {std::to_string(reel)},
                               .type = Integration::DataType::ObjectArray});
  }
  controller.Owner().SetActive(true);
  strips.ForwardData(
      FromJson(R"({"Rows": 4, "Strips": {"0": ["F1", "F2", "F3", "F4", "M2"], "1": ["F1", "F2", "F3", "F4", "M2"],
                                  "2": ["F1", "F2", "F3", "F4", "M2"], "3": ["F1", "F2", "F3", "F4", "M2"]}})"));
  stops.ForwardData(FromJson(R"({"s": [3, 3, 3, 3]})")["s"]);
  // The window already has the full stack of four reels, as it will be once the wheel has widened
  // it.
  names.SymbolWindowChanged(SymbolNames(4, std::vector<std::string>(4, "M1")), false);
  const auto win = MakeCounted<IWinData>();
  for (int reel = 0; reel < 4; ++reel) win->SymbolLocations.push_back({reel, 0});
  wins.ForwardWins({win});
  const auto reply = [&](const std::string& result) {
    forwarder.ForwardData(FromJson("{\"r\": [" + result + twice + "}")["r"]);
    // Reels 0 to 2 get four M1 from index 3 on, reel 1 in two pieces, as 3 + 2 = 5 continues the
    // first. Reel 3 gets only two, so it is not full by itself.
    data.ForwardData(FromJson(
        R"({"0": [{"Symbol": "M1", "Index": 3, "Amount": 4}], "1": [{"Symbol": "M1", "Index": 3, "Amount": 2}, {"Symbol": "M1", "Index": 5, "Amount": 2}],
                                  "2": [{"Symbol": "M1", "Index": 3, "Amount": 4}], "3": [{"Symbol": "M1", "Index": 3, "Amount": 2}]})"));
    // Comes last, when both parts of the reply have been forwarded.
    controller.AllDataForwarded(ServerCommands::GetSpinResult);
    return controller.StackedReels();
  };
  // At the same moment the two questions get different answers: the reels leave out the one still
  // to be won, 4 - 1 = 3, while the stack's width counts it.
  EXPECT_EQ(reply(Expansion("Right", 1)), (std::vector<std::string>{"M1", "M1", "M1", ""}));
  EXPECT_EQ(controller.GetKingStackInfo().Width(), 4);
  EXPECT_EQ(reply(""), std::vector<std::string>(4, "M1")) << "nothing grows";
}

// However fast the wheel is, its clicks can be told apart. With it they end.
TEST_F(AmblLth_5RTest, TheWheelClicks) {
  const std::string file = SoundFileOf(1);
  const Owned<AudioClip> clip = Make<AudioClip>(file);
  auto& wheel = stage.Add<Wheel_Gen2>();
  wheel.wedgeCount = 7;
  auto& parts = stage.AddChild("Clicks", false);
  auto& clicks = parts.Add<AmbelLithWheelSoundController>();
  clicks.wheel = &wheel;
  // Both holders share one clip, so the playbacks of a single id count the clicks of the two
  // together.
  for (int i = 0; i < 2; ++i) {
    auto& holder = parts.AddChild("Click").Add<AudioHolder>();
    holder.clip = &*clip;
    holder.loadOnEnable = true;
    clicks.wheelClickSounds.push_back(&holder);
  }
  parts.SetActive(true);
  Frames(2);
  // Read only after the holders were enabled and had two frames, since they load on being enabled.
  const int id = clicks.wheelClickSounds[0]->clipId;
  const auto heard = [&] { return GameLayerAudio::Grouping().GetPlaybackInstances(id).size(); };
  wheel.WheelSpinStarted(wheel);
  // With 7 wedges the edges are 360 / 7, or about 51.4 degrees, apart, so 10 lies between two of
  // them.
  wheel.AngleReached(10);
  EXPECT_EQ(heard(), 0) << "no wedge ends there";
  // Three edges, at 0, 51.4 and 102.9 degrees, pass within one frame and make one click.
  for (int wedge = 0; wedge < 3; ++wedge) wheel.AngleReached(360.0f / 7 * static_cast<float>(wedge));
  EXPECT_EQ(heard(), 1);
  Frames(3);
  // Three frames later an edge clicks again, and the first click can still be heard, which makes
  // two.
  wheel.AngleReached(0);
  EXPECT_EQ(heard(), 2);
  wheel.WheelSpinComplete(wheel);
  Frames(2);
  EXPECT_EQ(heard(), 0);
  // An edge passed after the end of the spin must stay silent, too.
  wheel.AngleReached(0);
  EXPECT_EQ(heard(), 0);
}

}  // namespace Games::AmblLth_5R
