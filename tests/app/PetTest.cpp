#include "AppTest.h"
#include "base/NetworkUtils.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"

using namespace Vorq::Casino;

// A pet beside the games: what its player does for it there, and what it does for him. Pictures are in build/road.
class PetTest : public AppTest {
 protected:
  PetTest() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
    OpenTheGame();
  }

  static PetData Pet() { return ICasinoModel::Instance()->PetModel()->CurrentPetData(); }

  // One below the other, as far as it takes to find it.
  SceneObject* At(const std::string& path) {
    std::stringstream names(path);
    SceneObject* found = &world->Root();
    for (std::string name; found && std::getline(names, name, '/');) found = player->Find(*found, name);
    return found;
  }
  void Touch(const std::string& path) {
    const bool isThere = player->WaitUntil([&] { return At(path) != nullptr; }, 10);
    if (!isThere) Look("no " + std::filesystem::path(path).filename().string());
    ASSERT_TRUE(isThere) << path;
    ASSERT_TRUE(player->Tap(*At(path))) << path;
    player->Watch(1);
  }
  // On a phone and on a tablet.
  void LookOnEveryScreen(const std::string& name) {
    Look("pet " + name);
    Screen::Set({1024, 768});
    player->Watch(0.5f);
    Look("pet " + name + " on a tablet");
    Screen::Set({1334, 750});
    player->Watch(0.5f);
  }
};

TEST_F(PetTest, HelpsItsPlayerToWin) {
  player->Watch(2);
  LookOnEveryScreen("beside the game");
  Touch("Panel_Pet(Clone)/Marquee/Power");
  Touch("Popup_Pet_Progress(Clone)/Activate");
  EXPECT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUp.has_value(); }));
  player->Watch(1);
  LookOnEveryScreen("power-ups");
  for (int lesson = 0; lesson < 4; ++lesson) {
    player->Tap("Tour");
    player->Watch(0.5f);
  }
  Touch("Popup_Pet_Progress(Clone)/Return");
  const std::int64_t before = server.Coins();
  Spin("win");
  EXPECT_EQ(server.Coins(), before - 200 + 400 + 20);
  ExpectTheBalanceOfTheServer();

  server.DealNext({"huge win"});
  player->Tap("Spin");
  ASSERT_TRUE(player->WaitFor("WinEvent_MassiveWin(Clone)"));
  player->Watch(1.6f);
  LookOnEveryScreen("celebrates");
  EXPECT_TRUE(At("WinEvent_MassiveWin(Clone)/Pet_Maple_Animator(Clone)"));
  EXPECT_TRUE(player->Tap("CollectWin"));
  AwaitTheEndOfTheSpin();
}

// The casino offers more to those who have won the most.
TEST_F(PetTest, LeavesRoomForAnOffer) {
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(Integration::NetworkUtils::TransformResponseData(
      R"({ "command": "BigWinEvent", "type": "EVENT", "requestId": "1", "data": { "type": "ColossalWinEvent", "amountWon": 30000, "powerUp": {
        "assetId": "casino_winevents/PowerUp", "product": { "id": "deal", "productId": "deal", "storeId": "practice.deal", "priceList": { "USD": { "currency": "USD", "amount": "$4.99" } },
        "deliverables": { "Coins": { "amount": 180000, "totalAmount": 288000 }, "VIPXP": { "amount": 50 } } } } } })"));
  ASSERT_TRUE(player->WaitFor("WinEvent_ColossalWin(Clone)"));
  player->Watch(2);
  player->Tap("CollectWin");
  player->Watch(0.5f);
  EXPECT_TRUE(At("WinEvent_ColossalWin(Clone)")) << "it is still being counted";
  ASSERT_TRUE(player->WaitUntil([&] { return At("WinEvent_ColossalWin(Clone)/More") != nullptr; }, 20));
  player->Watch(2);
  LookOnEveryScreen("offer after a win");
  Touch("WinEvent_ColossalWin(Clone)/More/No");
  Touch("WinEvent_ColossalWin(Clone)/CollectWin");
  player->Watch(2);
  EXPECT_FALSE(At("WinEvent_ColossalWin(Clone)"));
}
