#pragma once

#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/model/IDialogController.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"

// The casino hub with all its neighbours: the app is in the lobby, and a server that does as it is told stands behind.
class HubTest : public AppTest {
 protected:
  HubTest() {
    Start();
    EnterTheLobby();
  }

  static Vorq::Casino::DialogType Dialog() { return Vorq::Casino::IDialogController::Instance()->CurrentDialog(); }
  static bool InGame() {
    return Integration::IGameLayer::Instance()->Loaded() &&
           State()->CurrentScene() == Vorq::Casino::ApplicationScene::Game;
  }
  // As if the server had said it.
  static void Hear(const std::string& message) {
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent(FromJson(message));
  }
  // Two fingers touch two things, and leave them in the same frame.
  void TapBoth(std::string_view one, std::string_view other) {
    const glm::vec2 places[] = {PlaceOf(one), PlaceOf(other)};
    for (const int finger : {0, 1}) Input::Press(finger, places[finger]);
    player->Watch(0.1f);
    for (const int finger : {0, 1}) Input::Release(finger, places[finger]);
    player->Frame();
  }
  glm::vec2 PlaceOf(std::string_view name) {
    SceneObject* const object = player->Find(name);
    if (!object) throw std::runtime_error("there is no " + std::string(name));
    return Canvas::Above(*object)->ViewCamera()->WorldToScreen({object->Rect()->WorldRect().Center(), 0});
  }

  // Wherever the player is now: a game can be opened, a spin can be played, and screen and server agree on the coins.
  void ExpectPlayable() {
    if (!InGame()) OpenTheGame();
    const std::int64_t coins = server.Coins();
    EXPECT_EQ(Player()->CoinBalance(), coins);
    Spin("loss");
    EXPECT_EQ(server.Coins(), coins - bet) << "the spin was played, and paid once";
    ExpectRightBalance();
  }
  void ExpectRightBalance() {
    player->Watch(3);
    EXPECT_EQ(Vorq::Casino::ICasinoModel::Instance()->GetVisibleCoinBalance(), server.Coins());
    EXPECT_EQ(TextOf("Coins"), Integration::CoinUtils::ConvertNumberToCoinString(server.Coins()));
  }

  std::int64_t bet = 200;
};
