#include "app/AppTest.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/symbols/Symbol.h"

// Something has changed the symbols after they had landed. Whoever closes the app then, and comes back, finds what has
// won, not what had landed.
struct ChangedReels {
  const char *game, *outcome;

  friend void PrintTo(const ChangedReels& reels, std::ostream* out) { *out << reels.outcome; }
};
class ReelsAgainTest : public AppTest, public testing::WithParamInterface<ChangedReels> {
 protected:
  void Open() {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    server.Give("GameUnlock", 1);  // some open late
    player->Watch(0.5f);
    OpenTheGame(GetParam().game);
  }
  // Reel by reel: "M1 WW F3 / F2 SC M1 / "
  std::string SymbolsInView() {
    std::string symbols;
    for (const auto* reel : player->FindAll<Games::Shared::IReel>()) {
      for (const auto& symbol : reel->DisplayingSymbols()) symbols += symbol->symbolName + " ";
      symbols += "/ ";
    }
    return symbols;
  }
};

TEST_P(ReelsAgainTest, StandAsTheyWere) {
  Open();
  Spin(GetParam().outcome);
  const std::string symbols = SymbolsInView();
  Kill();
  Open();
  EXPECT_EQ(SymbolsInView(), symbols);
  TakeLog();  // the line broke when the app was closed
}

INSTANTIATE_TEST_SUITE_P(Games, ReelsAgainTest,
                         testing::Values(ChangedReels{"Vesk7_Kaldora", "five pineapples"},
                                         ChangedReels{"TembroVasky", "he misses the goat by far"},
                                         ChangedReels{"Banrith", "the referee counts much"},
                                         ChangedReels{"CynDrsl_5R", "a red sock everywhere"},
                                         ChangedReels{"DOV_GiftBox", "chain letter to everybody"},
                                         ChangedReels{"SgrBx_15", "two sweets in the way"}),
                         [](const auto& reels) { return std::string(reels.param.game); });
