#pragma once

#include "app/AppTest.h"

// A game as the player finds it in the lobby. Pictures are in build/road.
class TitleInCasino : public AppTest {
 protected:
  void Open(const std::string& game, int levels = 0) {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    if (levels > 0) {
      server.Give("PlayerLevel", levels);
      CloseAllPopups();
    }
    OpenTheGame(game);
  }
  void Deal(const std::string& game, const std::string& outcome) {
    Open(game);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
};
