#include "app/AppTest.h"

// An extension comes in a bundle of its own. Without it there is still the game.
TEST_F(AppTest, GamesOpenWithoutTheirExtensions) {
  const struct {
    const char* name;
    void (Practice::PracticeServer::*prevent)(const std::string& bundle);
  } cases[] = {{"damaged", &Practice::PracticeServer::DamageNextDownload},
               {"missing", &Practice::PracticeServer::FailNextDownload},
               {"there", nullptr}};
  for (const auto& [name, prevent] : cases) {
    SCOPED_TRACE(name);
    if (prevent) (server.*prevent)("extension_sparks");
    Start();
    EnterTheLobby();
    OpenTheGame("TrpOstrano7");
    EXPECT_EQ(player->Find("Sparks0") != nullptr, !prevent);
    Look(std::string("extension ") + name);
    Spin("loss");
    Quit();
    EXPECT_EQ(TakeLog().empty(), !prevent);
  }
}
