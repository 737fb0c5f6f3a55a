#include "games/core/reels/IReelContainer.h"
#include "games/titles/TitleInCasino.h"

class IvrKss_5RInCasinoTest : public TitleInCasino {};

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
