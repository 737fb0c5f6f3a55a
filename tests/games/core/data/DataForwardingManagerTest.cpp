#include "games/core/GameTest.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/conditions/ReplyConditions.h"
#include "games/core/flow/forwarding/DataForwardingManager.h"
#include "games/core/flow/scenes/IGameScene.h"

namespace Games::Shared {
namespace {

std::string diary;

// Writes down what it hears, behind the name of its object: "A(" before, "A1" forwarded, "A)" afterwards.
class Listener : public Component,
                 public virtual IPreDataForwardedListener,
                 public virtual IAllDataForwardedListener,
                 public virtual IDataForwarder,
                 public virtual IFailableDataForwarder {
 public:
  void PreDataForwarded(const std::string&) override { diary += Owner().name + "( "; }
  void ForwardData(const INetworkData& data) override { diary += Owner().name + data["win"].GetStringData() + " "; }
  void OnDataPathFailed(const std::string&) override { diary += Owner().name + "- "; }
  void AllDataForwarded(const std::string&) override { diary += Owner().name + ") "; }
};

// The scene's controller: "A!".
class Scene : public Component, public virtual IServerInitializedScene, public virtual IAllDataForwardedListener {
 public:
  void AllDataForwarded(const std::string&) override { diary += Owner().name + "! "; }
};

// Fails at everything, which is reported and holds up nobody.
class Broken : public Component,
               public virtual IAllDataForwardedListener,
               public virtual IDataForwarder,
               public virtual IFailableDataForwarder {
 public:
  void ForwardData(const INetworkData&) override { throw std::runtime_error("no data"); }
  void OnDataPathFailed(const std::string&) override { throw std::runtime_error("no path"); }
  void AllDataForwarded(const std::string&) override { throw std::runtime_error("no reels"); }
};

// Passes while the spin wins.
class WinCondition : public ConditionalBase, public virtual IDataParsingConditional {
 public:
  std::vector<std::string> DataPaths() const override { return {"data\\nothing", "data\\spinResult\\win"}; }
  void ParseData(const std::vector<INetworkData>& data) override {
    SetPasses(!data.at(0) && data.at(1) && data.at(1).GetIntData() > 0);
  }
};

class BaseGame : public Component, public virtual Integration::IScene {
 public:
  std::string SceneName() const override { return "BaseGame"; }
  void ShowScene() override {}
  void HideScene() override {}
};

const Registered<BaseGame> registeredBaseGame;
const Registered<Listener> registeredListener;
const Registered<Scene> registeredScene;
const Registered<Broken> registeredBroken;
const Registered<WinCondition> registeredWinCondition;

class DataForwardingManagerTest : public GameTest {
 protected:
  // A manager with a forwarder that has these settings, and with all kinds of listeners.
  DataForwardingManager& AddManager(const std::string& name, int priority, const std::string& settings) {
    stage.Load(R"({ "children": [ { "name": ")" + name + R"(", "children": [ { "name": ")" + name +
               R"(", "components": [
      { "Games.Shared.(anonymous namespace).Broken": {} },
      { "Games.Shared.(anonymous namespace).Listener": {} },
      { "Games.Shared.(anonymous namespace).Scene": {} },
      { "Games.Shared.(anonymous namespace).WinCondition": {} },
      { "Games.Shared.DataForwarderListHolder": { "dataForwarders": [ ".:Broken", ".:Listener" ],
                                                  "settings": )" +
               settings + R"( } },
      { "Games.Shared.PreDataForwardedListenersHolder": { "listeners": [ "." ] } },
      { "Games.Shared.AllDataForwardedListenersHolder": { "listeners": [ "." ] } },
      { "Games.Shared.DataForwardingManager": { "priority": )" +
               std::to_string(priority) + R"(,
          "preDataForwardedListeners": ".", "allDataForwardedListeners": ".", "dataForwarderHolders": [ "." ] } } ] } ] } ] })");
    Frames(1);
    return *stage.Child(name)->Child(name)->Get<DataForwardingManager>();
  }

  std::string Told(const std::string& message) {
    diary.clear();
    DataForwardingManagerBase::ForwardToAll(NetworkUtils::TransformResponseData(message));
    return std::exchange(diary, "");
  }
};

constexpr char spins[] = R"([ { "command": "Machine_Spin", "path": "data\\spinResult" } ])";

}  // namespace

TEST_F(DataForwardingManagerTest, TellsAllScenesOfAReplyInOneOrder) {
  AddManager("A", 5, spins);
  AddManager("B", 10, spins);
  AddManager("C", 5, spins);
  const std::string all = "B( A( C( A3 B3 C3 B) A) C) B! A! C! ";
  const std::string empty = "B( A( C( A- B- C- B) A) C) B! A! C! ";
  const struct {
    const char* message;
    std::string told;
  } conversation[] = {
      {R"({"command":"machine/spin","requestId":"7","data":{"spinResult":{"win":3}}})", all},
      {R"({"command":"machine/spin","requestId":"7","data":{"spinResult":{"win":3}}})", ""},  // repeated
      {R"({"command":"application/ping","requestId":"8"})", ""},
      {R"({"command":"machine/spin","requestId":"7","data":{"spinResult":{"win":3}}})", ""},  // and once more
      {R"({"command":"machine/spin/cheat","requestId":"9","data":{"spinResult":{"win":3}}})", all},
      {R"({"command":"machine/presentationComplete","requestId":"10"})", empty},
      {R"({"command":"machine/spin","requestId":"11","data":null})", empty},
      {R"({"command":"machine/spin","requestId":"12","data":{"spinResult":{}}})", "B( A( C( B) A) C) B! A! C! "},
      {R"({"command":5,"requestId":{}})", ""},
      {R"({})", ""},
      {R"({"command":"machine/spin","data":{"spinResult":{"win":3}}})", all},
      {R"({"command":"machine/spin","requestId":"13","data":{"spinResult":{"win":3}}})", all},
  };
  for (const auto& [message, told] : conversation) EXPECT_EQ(Told(message), told) << message;
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(DataForwardingManagerTest, GoesOnWithoutScenesThatHaveGoneOrSleep) {
  AddManager("A", 0, spins);
  AddManager("B", 0, spins).operateInactive = false;
  AddManager("C", 0, spins);
  stage.Child("B")->SetActive(false);
  stage.Child("C")->Destroy();
  Frames(1);
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"7","data":{"spinResult":{"win":3}}})"), "A( A3 A) A! ");
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(DataForwardingManagerTest, ForwardsWhatTheSceneAsksFor) {
  const char* info = R"({"command":"machine/info","requestId":"1","win":0,"data":{"win":1,"spinResult":{"win":2}}})";
  const char* spin = R"({"command":"machine/spin","requestId":"2","win":0,"data":{"win":1,"spinResult":{"win":2}}})";
  const char* loss = R"({"command":"machine/spin","requestId":"3","win":0,"data":{"win":1,"spinResult":{"win":0}}})";
  const char* event = R"({"command":"JackpotWon","requestId":"4","win":0,"data":{"win":1}})";
  const struct {
    const char* settings;
    const char* message;
    const char* forwarded;
  } cases[] = {
      {R"([ { "path": "" }, { "path": "data" } ])", info, "A0 A1 "},
      {R"([ { "path": "data", "command": "Machine_Info" } ])", info, "A1 "},
      {R"([ { "path": "data", "command": "Machine_Info" } ])", spin, "A- "},
      {R"([ { "path": "data\\spinResult\\win\\coins" }, { "path": "data\\bonus" } ])", spin, "A- "},
      {R"([ { "path": "data", "forwardingCondition": "." } ])", spin, "A1 "},
      {R"([ { "path": "data", "forwardingCondition": "." } ])", loss, "A- "},
      {R"([ { "path": "data", "command": "Other", "otherCommand": "JackpotWon" } ])", event, "A1 "},
  };
  for (const auto& [settings, message, forwarded] : cases) {
    AddManager("A", 0, settings);
    EXPECT_EQ(Told(message), std::string("A( ") + forwarded + "A) A! ") << settings;
    stage.Child("A")->Destroy();
    Frames(1);
  }
  EXPECT_NE(TakeCaught(), "");
}

// A game lists what has to come before the forwarders that all games have.
TEST_F(DataForwardingManagerTest, ForwardsOnceInTheOrderOfTheList) {
  const std::string forwarder = R"("components": [ { "Games.Shared.(anonymous namespace).Listener": {} },
      { "Games.Shared.DataForwarderHolder": { "dataForwarder": ".", "settings": [ { "path": "" } ] } } ] })";
  stage.Load(R"({ "components": [ { "Games.Shared.DataForwardingManager": { "dataForwarderHolders": [ "C", "*" ] } } ],
                  "children": [ { "name": "A", )" +
             forwarder + R"(, { "name": "B", )" + forwarder + R"(, { "name": "C", )" + forwarder + "] }");
  Frames(1);
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"7","win":3})"), "C3 A3 B3 ");
}

// Who is to be the last isn't among the others, too. A part with a manager of its own waits until that wakes up.
TEST_F(DataForwardingManagerTest, TellsEachListenerOnce) {
  const std::string listener = R"("components": [ { "Games.Shared.(anonymous namespace).Listener": {} } ] })";
  stage.Load(R"({ "children": [ { "name": "Scene", "children": [
    { "name": "Forwarding", "components": [
      { "Games.Shared.AllDataForwardedListenersHolder": { "sceneController": "../Last" } },
      { "Games.Shared.DataForwardingManager": { "allDataForwardedListeners": ".", "tellsUnnamed": true } } ] },
    { "name": "Last", )" +
             listener + R"(, { "name": "First", )" + listener + R"(,
    { "name": "Part", "active": false, "children": [
      { "name": "Forwarding", "components": [ { "Games.Shared.DataForwardingManager": { "tellsUnnamed": true } } ] },
      { "name": "Own", )" +
             listener + "] } ] } ] }");
  Frames(1);
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"1"})"), "Last( First( First) Last) ");
  stage.Child("Scene")->Child("Part")->SetActive(true);
  Frames(1);
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"2"})"), "Last( First( Own( First) Own) Last) ");
  stage.Child("Scene")->Child("Forwarding")->Get<DataForwardingManager>()->tellsUnnamed = false;
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"3"})"), "Own( Own) Last) ") << "only whom a list names";
}

// No list names them. What has been spun elsewhere is no news of this scene.
TEST_F(DataForwardingManagerTest, TellsConditionsWhatASpinSays) {
  stage.Load(R"({ "components": [ { "Games.Shared.(anonymous namespace).BaseGame": {} } ], "children": [
    { "name": "Forwarding", "components": [ { "Games.Shared.DataForwardingManager": {} } ] },
    { "name": "Beside", "children": [
      { "name": "Sneeze", "components": [ { "Games.Shared.SpinSaysCondition": { "word": "Sneezes" } } ] } ] } ] })");
  Frames(1);
  const auto* const sneezes = stage.Child("Beside")->Child("Sneeze")->Get<SpinSaysCondition>();
  const auto passes = [&](const std::string& command, const std::string& data) {
    Told(R"({"command":")" + command + R"(","data":{)" + data + "}}");
    return sneezes->Passes();
  };
  const std::string base = R"({"Location":{"Scene":"BaseGame"},"SpinResult":)",
                    bonus = R"({"Location":{"Scene":"FreeGames"},"SpinResult":)";
  EXPECT_TRUE(passes("machine/spin", R"("spinResult":)" + base + R"({"Sneezes":true}})"));
  EXPECT_TRUE(passes("machine/spin", R"("spinResult":)" + bonus + "{}}"));
  EXPECT_FALSE(passes("machine/spin", R"("spinResult":)" + base + "{}}"));
  EXPECT_TRUE(passes("machine/info", R"("lastSpin":)" + base + R"({"Sneezes":true}})"));
}

// Older scenes list forwarders by command. Their scene controller is told like everybody else.
TEST_F(DataForwardingManagerTest, ForwardsInOlderScenes) {
  stage.Load(R"({ "children": [
    { "name": "B", "active": false, "components": [ { "Games.Shared.(anonymous namespace).Listener": {} } ] },
    { "name": "A", "components": [
      { "Games.Shared.(anonymous namespace).Listener": {} },
      { "Games.Shared.(anonymous namespace).Scene": {} },
      { "Games.Shared.(anonymous namespace).WinCondition": {} },
      { "Games.Shared.LegacyDataForwardingManager": {
          "forwardersByCommand": [ { "validDataCommands": [ "machine/spin" ], "dataForwarderGroups": [
            { "topDataPaths": [ "data", "data\\spinResult", "nothing" ], "dataForwarders": [ ".", "../B" ] },
            { "dataForwarders": [ ".", "../B" ], "operatingCondition": ".", "operateIfInactive": false } ] } ],
          "preDataForwardedListeners": [ "." ], "allDataForwardedListeners": [ "." ] } } ] } ] })");
  Frames(1);
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"1","win":0,"data":{"win":1,"spinResult":{"win":2}}})"),
            "A( A1 B1 A2 B2 A0 A) A! ");
  EXPECT_EQ(Told(R"({"command":"machine/spin","requestId":"2","win":0,"data":{"win":1}})"), "A( A1 B1 A) A! ");
  EXPECT_EQ(Told(R"({"command":"machine/info","requestId":"3","win":0,"data":{"win":1}})"), "");
}

// An extension that has just been loaded is given the reply with which its game was opened.
TEST_F(DataForwardingManagerTest, CatchesUpAlone) {
  DataForwardingManager& game = AddManager("A", 0, R"([ { "path": "data" } ])");
  Told(R"({"command":"machine/info","requestId":"1","data":{"win":1}})");
  DataForwardingManager& extension = AddManager("B", 0, R"([ { "path": "data" } ])");
  extension.ManuallyUpdateData(game.ReceivedData());
  extension.ManuallyUpdateData(game.ReceivedData());
  EXPECT_EQ(diary, "B( B1 B) ");
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(DataForwardingManagerTest, TellsTheAuthorWhatBecameOfEachPart) {
  AddManager("A", 0, R"([ { "path": "data\\bonus\\coins" } ])").debug = true;
  Told(R"({"command":"machine/spin","requestId":"1","data":{}})");
  EXPECT_EQ(TakeLog(),
            "FORWARDER FAILED: \"A\"\n\nPath: \"data\\bonus\\coins\"\nReason: Path failed at \"data\\bonus\"\n\n");
  EXPECT_EQ(TakeCaught(),
            "Games::Shared::(anonymous namespace)::Broken on A, OnDataPathFailed: no path\n"
            "Games::Shared::(anonymous namespace)::Broken on A, AllDataForwarded: no reels\n");
}

}  // namespace Games::Shared
