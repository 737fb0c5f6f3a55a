/*
 * Sends small replies to conditions, step starters and a yes-or-no forwarder and checks how they
 * answer. Conditions keep their last answer between replies, so the order of the replies matters:
 * a usable one comes first, and later ones either leave the answer alone or turn it round. Where
 * steps or listeners are involved, they write to the shared diary of the step tests, and its text
 * proves both what ran and in which order.
 */
#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/AllDataForwardedDelayController.h"
#include "games/core/data/conditions/DataForwarderConditions.h"
#include "games/core/data/conditions/GenericConditionals.h"
#include "games/core/data/conditions/ReplyConditions.h"
#include "games/core/flow/requests/PresentationCompleteForwarder.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

using Integration::NetworkUtils;

// Turns a bare JSON value into reply data. A text must bring its own quotes: "2" with quotes is a
// text, 5 without them a number.
static INetworkData Value(const std::string& text) { return FromJson(R"({"value":)" + text + "}")["value"]; }

// What a reply lacks, or says in another way, leaves the answer as it was.
TEST_F(StepTest, ConditionsReadTheirValueOfTheReply) {
  auto& number = stage.Add<IntDataForwarderCondition>();
  number.comparisonType = ComparisonTypes::GreaterThan;
  number.comparisionValue = 5;
  auto& exists = stage.Add<DataExistsConditional>();
  // One of the two paths is enough, since the replies hold Pick but no Wheel.
  exists.dataPaths = {"Wheel", "Pick"};
  auto& truth = stage.Add<GenericBooleanConditional>();
  truth.dataName = "Won";
  auto& text = stage.Add<GenericStringConditional>();
  text.dataName = "Where";
  text.desiredString = "Here";
  ForwarderData yes, no;
  yes.AddData("Won", true);
  yes.AddData("Where", std::string("Here"));
  no.AddData("Won", false);
  no.AddData("Where", std::string("There"));
  const struct {
    const char* number;
    const char* object;
    ForwarderData data;
    const char* passing;
  } replies[] = {{"6", R"({"Pick":1})", yes, "++++"}, {R"("2")", R"({"Pick":1})", {}, "++++"}, {"5", "{}", no, "----"}};
  for (const auto& reply : replies) {
    number.ForwardData(Value(reply.number));
    exists.ForwardData(Value(reply.object));
    truth.UpdateData(reply.data);
    text.UpdateData(reply.data);
    std::string passing;
    // The order here fixes the order of the marks: number, existence, truth, text.
    for (const IConditional* each : std::initializer_list<const IConditional*>{&number, &exists, &truth, &text}) {
      passing += each->Passes() ? "+" : "-";
    }
    EXPECT_EQ(passing, reply.passing) << reply.number;
  }
}

TEST_F(StepTest, ConditionsKnowPlayersAndTesters) {
  SceneObject& object = stage.AddChild("Conditions", false);
  auto& levels = object.Add<PlayerLevelDataForwarder>();
  auto& grown = object.Add<PlayerLevelConditional>();
  grown.playerLevelForwarder = &levels;
  grown.levelToCompareTo = 10;
  grown.comparison = ComparisonTypes::GreaterThanEqualTo;
  auto& cheats = object.Add<CheatNameForwarder>();
  auto& cheated = object.Add<CheatCondition>();
  cheated.cheatNameForwarder = &cheats;
  cheated.cheatName = "big";
  // Both conditions know their forwarders before they become active, and a frame passes before the
  // first reply.
  object.SetActive(true);
  Frames(1);
  // Passing comes first, so the second round proves that the conditions fall back. Level 12
  // reaches 10 and 9 does not; the cheat name only has to occur within the text, as big does in "a
  // big win".
  for (const bool passes : {true, false}) {
    levels.ForwardData(Value(passes ? R"({"level":12})" : R"({"level":9})"));
    cheats.ForwardData(Value(passes ? R"("a big win")" : R"("loss")"));
    EXPECT_EQ(grown.Passes(), passes);
    EXPECT_EQ(cheated.Passes(), passes);
  }
}

TEST_F(StepTest, RepliesStartSteps) {
  auto& after = stage.Add<AllDataForwardedDelayController>();
  after.onAllDataForwarded = &Step('a');
  after.serverCommands = {ServerCommandSelection::Machine_Spin};
  auto& before = stage.Add<PreDataForwardedDelayController>();
  before.preDataForwardedDelay = &Step('b');
  before.otherCommands = {"machine/other"};
  for (const char* command : {ServerCommands::GetMachineInfo, ServerCommands::GetSpinResult, "machine/other"}) {
    before.PreDataForwarded(command);
    after.AllDataForwarded(command);
    // The comma closes a command. Machine info starts nothing, the spin result starts a, and
    // machine/other starts b, which together give ",a,b,".
    TestStep::diary += ",";
  }
  EXPECT_EQ(Diary(), ",a,b,");
}

TEST_F(StepTest, RepliesTellWhetherAFeatureWasSeen) {
  auto& seen = stage.Add<PresentationCompleteForwarder>();
  seen.PresentationCompleteReceived.Add({&caller, [](bool complete) { TestStep::diary += complete ? "yes" : "no"; }});
  seen.ForwardData(Value("true"));
  // Empty data between the two values must not be reported as false, or the diary would read
  // "yesnono".
  seen.ForwardData({});
  seen.ForwardData(Value("false"));
  EXPECT_EQ(Diary(), "yesno");
}

}  // namespace Games::Shared
