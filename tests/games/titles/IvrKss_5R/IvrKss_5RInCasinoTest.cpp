#include <set>

#include "PictureSheet.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/TitleInCasino.h"

class IvrKss_5RInCasinoTest : public TitleInCasino {
 protected:
  // The cells with a kiss, reel by reel.
  std::set<size_t> Kisses() {
    std::set<size_t> kisses;
    SceneObject* const places = player->Find("Places");
    for (size_t cell = 0; places && cell < places->Children().size(); ++cell) {
      if (!places->Children()[cell]->Children().empty()) kisses.insert(cell);
    }
    return kisses;
  }
  std::set<size_t> Wilds() {
    std::set<size_t> wilds;
    size_t cell = 0;
    for (const auto* reel : player->FindAll<Games::Shared::IReel>()) {
      for (const auto& symbol : reel->DisplayingSymbols()) {
        if (symbol && symbol->symbolName == "WD") wilds.insert(cell);
        ++cell;
      }
    }
    return wilds;
  }
};

// They stay on the glass from game to game, also for who comes back in between, and are all wild in the end.
TEST_F(IvrKss_5RInCasinoTest, LeavesKissesThatBecomeWild) {
  Screen::Set({640, 360});
  Deal("IvrKss_5R", "any free games");
  PictureSheet sheet(8);
  std::set<size_t> kisses;
  bool hasComeBack = false, areAllWild = false;
  for (int look = 0; look < 400 && !Practice::ComeHome(*player, 0.3f); ++look) {
    const std::set<size_t> now = Kisses();
    if (player->Find("Places")) sheet.Add();
    if (now.empty()) continue;
    EXPECT_TRUE(std::ranges::includes(now, kisses)) << "none is wiped off";
    kisses = now;
    areAllWild |= std::ranges::includes(Wilds(), kisses);
    if (kisses.size() < 3 || std::exchange(hasComeBack, true)) continue;
    Kill();
    Open("IvrKss_5R");
    EXPECT_TRUE(std::ranges::includes(Kisses(), kisses));
  }
  sheet.Save("build/road/kisses.png");
  EXPECT_TRUE(areAllWild);
  ExpectTheBalanceOfTheServer();
  TakeLog();  // the line broke when the app was closed
}

// All presents may come with a free game. No reply leads back to the others then.
TEST_F(IvrKss_5RInCasinoTest, PresentsCostNoFreeGames) {
  Deal("IvrKss_5R", "free games and empty presents");
  bool hasOpenedPresents = false, isBack = false;
  for (int look = 0; look < 400 && !isBack && !Practice::ComeHome(*player, 0.3f); ++look) {
    hasOpenedPresents |= player->Find("World/PickBonus/PickBonus") != nullptr;
    isBack = hasOpenedPresents && player->Find("World/FreeGames/FreeGames");
  }
  EXPECT_TRUE(isBack);
  EXPECT_TRUE(Practice::ComeHome(*player, 60));
  ExpectTheBalanceOfTheServer();
}

// Reels land where a reply says only if it is theirs, and not every server names scenes.
TEST_F(IvrKss_5RInCasinoTest, LandsWhereItsServerSays) {
  Open("IvrKss_5R");
  server.DistortNext("machine/spin", "data.spinResult.Location", R"({"Game":"Base"})");
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(8);
  const auto* const reels = player->Find("Machine/Window/Reels")->Get<Games::Shared::IReelContainer>();
  EXPECT_EQ(reels->SymbolWindow().at(0), (std::vector<std::string>{"F1", "FG", "F4"}));
  EXPECT_EQ(reels->SymbolWindow().at(1), (std::vector<std::string>{"WD", "F1", "F4"}));
}
