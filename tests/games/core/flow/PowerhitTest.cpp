#include "FromJson.h"
#include "PlayedGame.h"
#include "games/core/flow/features/DelayElementFeatureBase.h"
#include "games/core/flow/features/FeatureController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/flow/powerhit/PowerHitLocationFeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/PowerhitDataForwarder.h"
#include "games/core/flow/powerhit/PowerhitDelayElement.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/flow/powerhit/SavedStateDataForwarder.h"
#include "games/core/flow/powerhit/SetBetIndexOnPowerhit.h"

namespace Games::Shared {
namespace {

// Writes down when it hears what: "loaded Pick 3".
class Listener : public Component, public virtual IPowerhitListener {
 public:
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& saved, const INetworkData&) override {
    TestStep::diary += "loaded " + feature + (saved ? " " + saved["ID"].GetStringData() : "") + ", ";
  }
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData&, const INetworkData&) override {
    TestStep::diary += "control " + feature;
  }
};

class Bets : public Component, public virtual IBetInfoForwarder {
 public:
  void ForwardParsedData(const IBetInfo& parsedData) override { ForwardBetInfo(parsedData); }
};

}  // namespace

class PowerhitInPlayTest : public PlayedGame {};

TEST_F(PowerhitInPlayTest, SetsItselfUpWhereItOpens) {
  auto& step = stage.AddChild("step ").Add<TestStep>();
  auto& flows = stage.Add<PowerhitDelayElement>();
  flows.powerHit.controlFlow = &step;
  flows.applicableFeatureNames = {"Pick"};
  SceneObject& dash = stage.AddChild("Dash", false);
  auto& bets = dash.Add<Bets>();
  auto& bet = dash.Add<SetBetIndexOnPowerhit>();
  bet.betInfoForwarder = &bets;
  dash.SetActive(true);
  Diary();
  for (const char* feature : {"Base", "Pick"}) {
    for (IPowerhitListener* listener : std::initializer_list<IPowerhitListener*>{&flows, &bet}) {
      listener->OnPowerHitGameLoaded(feature, {}, {});
      listener->OnPowerHitGameReceivedControl(feature, {}, {});
    }
    EXPECT_EQ(Diary(), feature == std::string("Pick") ? "step " : "");
    EXPECT_EQ(Cabinet().betIndex, feature == std::string("Pick") ? std::optional(3) : std::nullopt);
    bets.ForwardBetInfo({.CurrentBetStop = 3});
  }
}

class PowerhitTest : public WorldTest {};

TEST_F(PowerhitTest, CountsSavedStatesInTheRoomOfThePlayer) {
  auto& forwarder = stage.Add<SavedStateDataForwarder>();
  std::string told;
  Object writer;
  forwarder.DataReceived.Add({&writer, [&](const std::map<int, INetworkData>& states) {
                                for (const auto& [betStop, state] : states) told += std::to_string(betStop) + " ";
                              }});
  for (const auto& [room, betStops] : {std::pair("classic", "3 12 15 "), {"high_roller", "0 3 "}}) {
    forwarder.ForwardData(FromJson(R"({"savedStates":{"3":{},"12":{},"15":{}},"player":{"defaultRoom":")" +
                                   std::string(room) + R"("}})"));
    EXPECT_EQ(std::exchange(told, ""), betStops);
  }
}

TEST_F(PowerhitInPlayTest, GoesOnWithWhatWasSaved) {
  Load();
  auto& forwarder = stage.Add<PowerhitDataForwarder>();
  forwarder.featureNameForwarder = Game().featureNameForwarder;
  forwarder.powerHitListeners = {&stage.Add<Listener>()};
  Casino().popupActive = true;
  forwarder.ForwardData(ObjectData("machineInfo", {ObjectData("PowerHitData", {StringData("ID", "3")})}));
  Diary();
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{}})");
  Casino().SetPopup(false);
  Casino().SetPopup(true);
  Casino().SetPopup(false);  // once is enough
  EXPECT_EQ(Diary(), "wins /loaded Base 3, control Base");
  forwarder.ForwardData({});
  EXPECT_NE(TakeLog(), "");
}

TEST_F(PowerhitInPlayTest, OpensWhereAFeatureWasSaved) {
  Open();
  auto& forwarder = stage.Add<PowerHitLocationFeatureNameDataForwarder>();
  const auto open = [&](const std::string& saved) {
    forwarder.ForwardData(
        FromJson(R"({"command":"machine/info","data":{"machineInfo":{"PowerHitData":{"GameData":)" + saved +
                 R"(}},"lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"FreeGames"}}}})"));
    return forwarder.CurrentLocation() + ">" + forwarder.NextLocation();
  };
  // The game's own location manager would only take the next location from here on.
  Scenes::Instance().Find("BaseGame")->Child("Game")->Get<GameLocationManager>()->Destroy();
  Frames(1);
  EXPECT_EQ(open("{}"), "Base>FreeGames");
  EXPECT_EQ(open(R"({"Location":"Pick","NextLocation":"Wheel"})"), "Pick>Wheel");
  forwarder.powerhitLocationValidators = {{{"Base", "FreeGames"}, {{"FreeGames", "FreeGames"}, {"Pick", ""}}}};
  EXPECT_EQ(open(R"({"Location":"Pick","NextLocation":"Wheel"})"), "Pick>Wheel");
  EXPECT_EQ(open(R"({"Location":"Wheel","NextLocation":"Wheel"})"), "FreeGames>FreeGames");
  EXPECT_EQ(TakeLog(),
            "Attempting to set game location to \"Wheel\" -> \"Wheel\", but it is not valid for responses "
            "\"Base\" -> \"FreeGames\": Clearing Powerhit Data\n");
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set");
  forwarder.powerhitLocationValidators[0].validGameLocations.clear();
  EXPECT_EQ(open(R"({"Location":"Wheel","NextLocation":"Wheel"})"), "Base>FreeGames");
  EXPECT_NE(TakeLog(), "");
}

// The spin before has paid it whole, and so no reply leads home.
TEST_F(PowerhitInPlayTest, OpensAtHomeAfterAPaidBonusThatHasBeenSeen) {
  Open();
  Scenes::Instance().Find("BaseGame")->Child("Game")->Get<GameLocationManager>()->Destroy();
  Frames(1);
  auto& forwarder = stage.Add<FeatureNameDataForwarder>();
  const auto opensIn = [&](const std::string& isSeen) {
    forwarder.ForwardData(
        FromJson(R"({"command":"machine/info","data":{"wasPresentationCompleteCalled":)" + isSeen +
                 R"(,"lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"FreeGames"}}}})"));
    return forwarder.CurrentLocation();
  };
  EXPECT_EQ(opensIn("true"), "FreeGames") << "they have yet to be spun";
  forwarder.resumedWays = {{"Base", "FreeGames", "FreeGames", true}};
  EXPECT_EQ(opensIn("false"), "FreeGames");
  EXPECT_EQ(opensIn("true"), "Base");
}

// Its location has no scene of its own, as the player doesn't leave the reels for it.
TEST_F(PowerhitInPlayTest, TakesUpAFeatureOnTheReels) {
  Load();
  auto& pick = Scenes::Instance().Find("BaseGame")->Child("BaseGame")->AddChild("Pick").Add<DelayElementFeatureBase>();
  pick.featureName = "Pick";
  Server().Send(R"({"command":"machine/info","requestId":"info","data":{"machineId":"TestGame",
      "lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"Pick"}}}})");
  EXPECT_EQ(Game().featureNameForwarder->CurrentLocation(), "Pick");
  EXPECT_EQ(Shown(), "BaseGame");
  Play();
  Answer("Base", "Pick");
  Reels().Stop();
  EXPECT_EQ(Game().featureNameForwarder->CurrentLocation(), "Base");
  EXPECT_TRUE(Game().LeadsHome());
  Diary();
}

// The server keeps the state with the highest id.
TEST_F(PowerhitInPlayTest, SavesWithEachStepOfAFeatureHowFarItHasCome) {
  Open(R"({"PowerHitData":{"ID":6}})");
  const auto sent = [&] {
    const std::string text = NetworkUtils::TransformRequestData(Server().requests.back());
    Server().TakeRequests();
    Answer("Base");
    return text.substr(text.find("\"machineId\""));
  };
  PowerHitFlows::SendSpin({IntData("Spins", 1)});
  EXPECT_EQ(
      sent(),
      R"("machineId":"TestGame","PowerHitData":{"ID":7,"Clear":false,"GameData":{"Spins":1}},"roomId":"lobby"}})");
  PowerHitFlows::SendPick("2", {});
  EXPECT_EQ(
      sent(),
      R"("machineId":"TestGame","ClientResponse":{"pick":"2"},"PowerHitData":{"ID":8,"Clear":false,"GameData":{}},"roomId":"lobby"}})");
  PowerHitFlows::Save({IntData("Spins", 2)});
  EXPECT_EQ(
      sent(),
      R"("machineId":"TestGame","PowerHitData":{"ID":9,"Clear":false,"GameData":{"Spins":2}},"roomId":"lobby"}})");
  PowerHitFlows::Forget();
  EXPECT_EQ(sent(), R"("machineId":"TestGame","PowerHitData":{"Clear":true},"roomId":"lobby"}})");
}

TEST_F(PowerhitTest, RepeatsItsChoices) {
  auto& random = stage.Add<PowerhitRNG>();
  EXPECT_FALSE(random.Initialized());
  random.SetSeed();
  const INetworkData saved = random.PowerhitData();
  const auto chosen = random.GetRandomValues(5, 0, 100, 7);
  random.Cleanup();
  random.OnPowerHitGameLoaded("Pick", ObjectData("", {ObjectData("GameData", {saved})}), {});
  EXPECT_EQ(random.GetRandomValues(5, 0, 100, 7), chosen);
  EXPECT_NE(random.GetRandomValues(5, 0, 100, 8), chosen);
  // Other versions of the app have saved seeds, too.
  random.SetSeed(IntData("", 40));
  EXPECT_EQ(random.GetRandomValues(3, 0, 100, 2), (std::vector{66, 14, 12}));
}

TEST_F(PowerhitTest, PlaysFeaturesOneAfterAnother) {
  std::string diary;
  Object writer;
  auto& locations = stage.Add<FeatureNameDataForwarder>();
  SceneObject& object = stage.AddChild("Features", false);
  auto& controller = object.Add<FeatureController>();
  controller.featureNameDataForwarder = &locations;
  for (const char* name : {"Pick", "Wheel"}) {
    auto& feature = object.AddChild(name).Add<DelayElementFeatureBase>();
    feature.featureName = name;
    feature.featureFlow = &object.AddChild("Flow").Add<TestStep>();
    controller.features.push_back(&feature);
  }
  object.SetActive(true);
  controller.AllFeaturesComplete.Add({&writer, [&](const std::string& last) { diary += "after " + last; }});
  const auto next = [&](const char* name) {
    locations.DataReceived({"Base", "Base", name});
    return controller.TransitionToNextFeature();
  };
  const auto current = [&] { return controller.CurrentFeature() ? controller.CurrentFeature()->FeatureName() : ""; };
  EXPECT_FALSE(next("Base"));
  EXPECT_TRUE(next("Pick"));
  EXPECT_TRUE(controller.CurrentFeature()->HasControl());
  EXPECT_FALSE(next("Pick"));
  locations.DataReceived({"Base", "Pick", "Wheel"});
  controller.CurrentFeature()->onFeatureComplete("Pick");
  EXPECT_EQ(current(), "Wheel");
  EXPECT_FALSE(controller.features[0]->HasControl());
  EXPECT_TRUE(next("Base"));
  EXPECT_EQ(current() + diary, "after Wheel");
  TestStep::diary.clear();
}

// The server keeps seeds that other versions of the app have drawn.
TEST(SavedOrderTest, NeverChanges) {
  const auto first = [](int seed) {
    SavedOrder order(seed);
    return std::vector{order.Next(), order.Next(), order.Next()};
  };
  EXPECT_EQ(first(0), (std::vector{1559595546, 1755192844, 1649316166}));
  EXPECT_EQ(first(42)[0], 1434747710);
  EXPECT_EQ(first(-42), first(42));
  EXPECT_EQ(first(std::numeric_limits<int>::min()), first(std::numeric_limits<int>::max()));
  std::vector<int> list = {0, 1, 2, 3, 4};
  SavedOrder(0).Shuffle(list);
  EXPECT_EQ(list, (std::vector{0, 1, 2, 4, 3}));
}

}  // namespace Games::Shared
