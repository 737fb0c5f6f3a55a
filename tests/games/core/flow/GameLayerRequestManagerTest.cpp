#include "games/core/GameTest.h"
#include "games/core/flow/requests/GameLayerRequestManager.h"

namespace Games::Shared {
namespace {

// The game whose controller the layer asks whether it has control.
class TestGame : public Object, public virtual IGameController {
 public:
  bool RegisterGameScenes(const std::map<std::string, Ref<IScene>>&, const std::vector<INetworkData>&) override {
    return true;
  }
  bool HasFinishedLoading() const override { return true; }
  std::string GameName() const override { return "TestGame"; }
  void Unload() override {}
  bool PerformPlay() override { return true; }
  void ShowCurrentScene(bool) override {}
  void SetGameLocation(const std::string&, const std::string&) override {}
  bool TransitionToNextLocation() override { return false; }
  std::vector<INetworkData> AdditionalSpinRequestData() const override { return {}; }
  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>&) override {
    hasControl = true;
    TakingControl("TestGame", false);
  }
  void ReleaseControl(GameControlReason) override { hasControl = false; }
  bool AllowGameExit() const override { return true; }

  bool hasControl = false;
};

class GameLayerRequestManagerTest : public GameTest {
 protected:
  GameLayerRequestManagerTest() {
    IGameLayer::Instance()->RegisterLoadingGame(game, 1);
    manager->RegisterServerEvents();
  }

  void SendPick() { manager->SendGameRequest(GamePickRequest("TestGame", "3")); }
  // The game opens: the server describes the machine.
  void Open(const std::string& machineInfo = "{}") {
    manager->SendMachineInfoRequest({});
    Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineId":"TestGame","machineInfo":)" +
                  machineInfo + "}}");
    game.TakeControl({});
    Server().TakeRequests();
  }
  // The last request as it is sent, from its machine on.
  std::string Sent() {
    std::string text = NetworkUtils::TransformRequestData(Server().requests.back());
    return text.substr(text.find("\"machineId\""));
  }
  void AnswerSpin() { Server().Send(R"({"command":"machine/spin","requestId":"2","data":{"spinResult":{}}})"); }

  TestGame game;
  Owned<GameLayerRequestManager> manager = Make<GameLayerRequestManager>("TestGame");
};

}  // namespace

TEST_F(GameLayerRequestManagerTest, AsksOneThingAtATime) {
  Open();
  SendPick();
  EXPECT_THROW(SendPick(), std::logic_error);
  manager->SendPowerhitRequest({});
  manager->SendPowerhitRequest({IntData("picks", 2)});  // the newest counts
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  AnswerSpin();
  EXPECT_EQ(
      Sent(),
      R"("machineId":"TestGame","PowerHitData":{"ID":1,"Clear":false,"GameData":{"picks":2}},"roomId":"lobby"}})");
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set");
  SendPick();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
}

TEST_F(GameLayerRequestManagerTest, WaitsForServerAndControl) {
  Server().ready = false;
  manager->SendMachineInfoRequest({});
  EXPECT_EQ(Server().TakeRequests(), "");
  Server().SetReady(true);
  EXPECT_EQ(Server().TakeRequests(), "machine/info");  // needs no control
  Server().SetReady(false);
  Server().SetReady(true);
  EXPECT_EQ(Server().TakeRequests(), "machine/info");  // it was lost with the connection
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{}})");
  SendPick();
  EXPECT_THROW(SendPick(), std::logic_error);
  manager->SendPowerhitRequest({});
  EXPECT_EQ(Server().TakeRequests(), "");
  game.TakeControl({});
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");  // the save is older than what comes of it
  AnswerSpin();
  EXPECT_EQ(Server().TakeRequests(), "");
}

TEST_F(GameLayerRequestManagerTest, GoesOnCountingWhereTheServerStands) {
  Open(R"({"PowerHitData":{"ID":4},"PersistentData":{"ID":8,"GameData":{"Pots":{"full":1},"note":5}}})");
  EXPECT_EQ(manager->GetPowerhitIndex(true), 5);
  EXPECT_EQ(manager->GetPowerhitIndex(false), 6);
  manager->SendPersistentPowerHitRequest("Wheel", false, {IntData("at", 2)});
  EXPECT_EQ(
      Sent(),
      R"("machineId":"TestGame","PersistentData":{"ID":9,"GameData":{"Pots":{"full":1},"Wheel":{"at":2}}},"roomId":"lobby"}})");
  manager->RemovePersistentPowerhitData("Wheel");
  EXPECT_EQ(manager->AdditionalRequestData.at("PersistentData")["ID"].GetIntData(), 10);
  manager->SetPersistentPowerhitData("Pots", true, {});  // begins anew when nothing else is kept
  EXPECT_EQ(manager->AdditionalRequestData.at("PersistentData")["ID"].GetIntData(), -1);
  manager->RemovePersistentPowerhitData("Pots");
  EXPECT_TRUE(manager->AdditionalRequestData.empty());
}

TEST_F(GameLayerRequestManagerTest, TellsItsRepliesFromOthers) {
  const char* info =
      R"({"command":"machine/info","requestId":"9","data":{"machineId":"OtherGame","machineInfo":{"PowerHitData":{"ID":4}}}})";
  const char* spin = R"({"command":"machine/spin","requestId":"2","data":{"spinResult":{}}})";
  const auto read = [](const char* text) { return NetworkUtils::TransformResponseData(text); };
  manager->SendMachineInfoRequest({});
  for (const char* late : {spin, info}) {
    EXPECT_FALSE(manager->IsMeant(read(late)));
    Server().Send(late);
  }
  EXPECT_TRUE(manager->PendingServerResponse);
  EXPECT_TRUE(manager->IsMeant(read(R"({"command":"BetStopsUpdate"})")));
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineId":"TestGame"}})");
  EXPECT_TRUE(manager->IsMeant(read(spin)));
  EXPECT_EQ(manager->GetPowerhitIndex(false), 0);
}

// Both count as refused, which the casino presents to the player, and another request may follow.
TEST_F(GameLayerRequestManagerTest, IsOverWithRefusedAndEmptyReplies) {
  Open();
  int refused = 0;
  Server().ServerErrorEvent.Add({&game, [&](const INetworkData&) { ++refused; }});
  for (const char* reply : {"{}", R"({"spinResult":null})", R"({"spinResult":[]})"}) {
    SendPick();
    Server().Send(R"({"command":"machine/spin","requestId":"2","data":)" + std::string(reply) + "}");
  }
  SendPick();
  Server().Refuse(R"({"command":"machine/spin","requestId":"2","success":false})");
  EXPECT_EQ(refused, 4);
  EXPECT_EQ(Server().TakeRequests(), "machine/spin machine/spin machine/spin machine/spin");
}

}  // namespace Games::Shared
