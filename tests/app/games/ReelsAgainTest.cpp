#include <fmt/format.h>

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
  // Reel by reel, with what is written on them: "M1 OR 200 F3 / F2 SC M1 / "
  std::string SymbolsInView() {
    std::string symbols;
    for (const auto* reel : player->FindAll<Games::Shared::IReel>()) {
      for (const auto& symbol : reel->DisplayingSymbols()) {
        symbols += symbol->symbolName + " ";
        for (const auto* text : symbol->Owner().AllBelow<Label>()) {
          if (text->color.a > 0.05f && !text->text.empty()) symbols += text->text + " ";
        }
      }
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
}

INSTANTIATE_TEST_SUITE_P(Games, ReelsAgainTest,
                         testing::Values(ChangedReels{"TembroVasky", "he misses the goat by far"},
                                         ChangedReels{"IvrKss_5R", "six kisses"},
                                         ChangedReels{"CynDrsl_5R", "a red sock everywhere"}),
                         [](const auto& reels) { return fmt::format("{}_{}", reels.param.game, reels.index); });
