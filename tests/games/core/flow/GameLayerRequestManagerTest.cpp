/*
 * Tests the order in which a game's requests reach the server. Picks, saves and reports go through
 * one manager, which holds them back while the line is down, control is missing or a reply is due.
 * Server().TakeRequests() shows what has really gone out, and Send, Answer or Refuse gives the
 * reply that lets the next one follow. Saves also carry numbers that must go on from where the
 * server stands.
 */
#include "FromJson.h"
#include "PlayedGame.h"
#include "games/core/flow/requests/GameLayerRequestManager.h"

namespace Games::Shared {
namespace {

class GameLayerRequestManagerTest : public PlayedGame {
 protected:
  GameLayerRequestManager& Requests() { return Game().RequestManager(); }
  void SendPick() { Requests().SendPick("3"); }
  // The last request as it is sent, from its machine on.
  std::string Sent() {
    // Needs at least one request, as back() on an empty list is undefined. Cutting at "machineId"
    // leaves out the front of the message, and substr throws if that key is absent.
    const std::string text = NetworkUtils::TransformRequestData(Server().requests.back());
    return text.substr(text.find("\"machineId\""));
  }
};

}  // namespace

TEST_F(GameLayerRequestManagerTest, AsksOneThingAtATime) {
  Open();
  SendPick();
  // A second pick during an open one is an error of the caller and throws. Saves are treated
  // otherwise: they wait, and a newer one takes the place of the older.
  EXPECT_THROW(SendPick(), std::logic_error);
  Requests().SendPowerhitRequest({});
  Requests().SendPowerhitRequest({IntData("picks", 2)});  // the newest counts
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  Answer("Base");
  EXPECT_EQ(
      Sent(),
      R"("machineId":"TestGame","PowerHitData":{"ID":1,"Clear":false,"GameData":{"picks":2}},"roomId":"lobby"}})");
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set");
  // The save has had no reply yet, but it doesn't stand in the way of a pick.
  SendPick();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
}

// On a slow line the player spins before the server has answered that the last feature is over.
TEST_F(GameLayerRequestManagerTest, SpinsOvertakeNothing) {
  Open();
  Server().TakeRequests();
  Requests().SendPresentationCompleteRequest();
  Requests().SendClearPowerhitRequest();
  // The clearing save waits behind the report. The spin doesn't wait for the reply: it pushes the
  // save out first and follows at once, so the server gets them in the order they were made. The
  // late reply must send nothing a second time.
  EXPECT_EQ(Server().TakeRequests(), "machine/presentationComplete");
  Game().PerformPlay({}, false);
  EXPECT_EQ(Server().TakeRequests(), "machine/powerHitData/set machine/spin");
  Server().Send(R"({"command":"machine/presentationComplete","requestId":"7","data":{}})");
  Answer("Base");
  EXPECT_EQ(Server().TakeRequests(), "");
}

TEST_F(GameLayerRequestManagerTest, WaitsForServerAndControl) {
  Server().ready = false;
  Casino().popupActive = true;
  Load();
  EXPECT_EQ(Server().TakeRequests(), "");
  Server().SetReady(true);
  EXPECT_EQ(Server().TakeRequests(), "machine/info");  // needs no control
  Server().SetReady(false);
  Server().SetReady(true);
  EXPECT_EQ(Server().TakeRequests(), "machine/info");  // it was lost with the connection
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{}})");
  SendPick();
  // The first pick is still held back by the popup, but it already counts as the one open request.
  EXPECT_THROW(SendPick(), std::logic_error);
  Requests().SendPowerhitRequest({});
  EXPECT_EQ(Server().TakeRequests(), "");
  Casino().SetPopup(false);
  // The save was made before the waiting pick went out. It is dropped, and doesn't follow after
  // the answer either.
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");  // the save is older than what comes of it
  Answer("Base");
  EXPECT_EQ(Server().TakeRequests(), "");
}

TEST_F(GameLayerRequestManagerTest, GoesOnCountingWhereTheServerStands) {
  Open(R"({"PowerHitData":{"ID":4},"PersistentData":{"ID":8,"GameData":{"Pots":{"full":1},"note":5}}})");
  // Each call takes the next number, so the 4 from the server gives 5 and then 6. The persistent
  // data counts by itself, from 8.
  EXPECT_EQ(Requests().GetPowerhitIndex(true), 5);
  EXPECT_EQ(Requests().GetPowerhitIndex(false), 6);
  // The entry is added to what the server had kept: "Pots" stays, while "note", a bare number and
  // no object, is left out. The ID goes from 8 to 9, and the removal below makes it 10.
  Requests().SendPersistentPowerHitRequest("Wheel", false, {IntData("at", 2)});
  EXPECT_EQ(
      Sent(),
      R"("machineId":"TestGame","PersistentData":{"ID":9,"GameData":{"Pots":{"full":1},"Wheel":{"at":2}}},"roomId":"lobby"}})");
  Requests().RemovePersistentPowerhitData("Wheel");
  EXPECT_EQ(Requests().AdditionalRequestData.at("PersistentData")["ID"].GetIntData(), 10);
  Requests().SetPersistentPowerhitData("Pots", true, {});  // begins anew when nothing else is kept
  EXPECT_EQ(Requests().AdditionalRequestData.at("PersistentData")["ID"].GetIntData(), -1);
  // With the last entry gone, the whole block is removed, so later requests carry no empty data.
  Requests().RemovePersistentPowerhitData("Pots");
  EXPECT_TRUE(Requests().AdditionalRequestData.empty());
}

TEST_F(GameLayerRequestManagerTest, TellsItsRepliesFromOthers) {
  const char* info =
      R"({"command":"machine/info","requestId":"9","data":{"machineId":"OtherGame","machineInfo":{"PowerHitData":{"ID":4}}}})";
  const char* spin = R"({"command":"machine/spin","requestId":"2","data":{"spinResult":{}}})";
  Load();
  // The machine/info request is open, so a spin's reply doesn't belong to it, nor does an info for
  // another machine. Both leave the request pending.
  for (const char* late : {spin, info}) {
    EXPECT_FALSE(Requests().IsMeant(FromJson(late)));
    Server().Send(late);
  }
  EXPECT_TRUE(Requests().PendingServerResponse);
  // A message without a requestId answers nothing and is let through at any time.
  EXPECT_TRUE(Requests().IsMeant(FromJson(R"({"command":"BetStopsUpdate"})")));
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineId":"TestGame"}})");
  EXPECT_TRUE(Requests().IsMeant(FromJson(spin)));
  // Numbering starts at 0. A 5 would mean that the ID 4 of the other game had been taken over.
  EXPECT_EQ(Requests().GetPowerhitIndex(false), 0);
}

// Both count as refused, which the casino presents to the player, and another request may follow.
TEST_F(GameLayerRequestManagerTest, IsOverWithRefusedAndEmptyReplies) {
  Open();
  int refused = 0;
  Object writer;
  Server().ServerErrorEvent.Add({&writer, [&](const INetworkData&) { ++refused; }});
  for (const char* reply : {"{}", R"({"spinResult":null})", R"({"spinResult":[]})"}) {
    // Would throw if the reply before had left its request open.
    SendPick();
    Server().Send(R"({"command":"machine/spin","requestId":"2","data":)" + std::string(reply) + "}");
  }
  SendPick();
  Requests().SendPowerhitRequest({});  // how the bonus would stand after the pick
  Server().Refuse(R"({"command":"machine/spin","requestId":"2","success":false})");
  // Three empty replies and one refusal. The save that waited behind the refused pick is dropped
  // with it, so four spins are all that was sent.
  EXPECT_EQ(refused, 4);
  EXPECT_EQ(Server().TakeRequests(), "machine/spin machine/spin machine/spin machine/spin");
}

}  // namespace Games::Shared
