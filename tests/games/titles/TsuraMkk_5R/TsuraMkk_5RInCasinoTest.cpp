#include "games/core/reels/IReelContainer.h"
#include "games/titles/TitleInCasino.h"
#include "games/titles/TsuraMkk_5R/DuelOverlays.h"

using namespace Games::Shared;
using namespace Games::TsuraMkk_5R;

class TsuraMkk_5RInCasinoTest : public TitleInCasino {
 protected:
  bool Await(const std::string& path, float seconds = 20) {
    return player->WaitUntil([&] { return player->Find(path) != nullptr; }, seconds);
  }
  void Next(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  std::vector<Ref<Symbol>> LastReel() {
    return player->Find("Machine/Window/Reels")->Get<IReelContainer>()->DisplayingSymbols().back();
  }
  // How many fencers on the last reel have sparks around them.
  int Sparks() {
    return static_cast<int>(std::ranges::count_if(LastReel(), [](const auto& symbol) {
      const auto part = symbol->template GetSubSymbol<TsuraOverlaySymbol>();
      return part && part->GetOverlayObject() && part->GetOverlayObject()->ActiveInScene();
    }));
  }
};

TEST_F(TsuraMkk_5RInCasinoTest, AFullStackChoosesItsJackpot) {
  Deal("TsuraMkk_5R", "all hedgehogs");
  ASSERT_TRUE(Await("Duel/Storm")) << "the blades cross while the last reel runs on";
  player->Watch(0.9f);
  for (const auto& symbol : LastReel()) EXPECT_EQ(symbol->symbolName.back(), '4') << "nobody else comes by";
  Look("the blades cross");
  ASSERT_TRUE(Await("Heroes/D4"));
  player->Watch(1.4f);
  Look("he is struck");
  ASSERT_TRUE(Await("Battlements/Won3"));
  EXPECT_FALSE(player->Find("Duel/Storm"));
  EXPECT_FALSE(player->Find("Battlements/Won0"));
  EXPECT_EQ(Sparks(), 4);
  AwaitTheEndOfTheSpin();
  Look("the jackpot on the battlements");
  ExpectTheBalanceOfTheServer();

  // Whoever can't wait has won it, too, and nothing is left of the storm.
  for (int wait = 0; wait < 8; ++wait) {
    SCOPED_TRACE(wait);
    Next(wait % 2 == 0 ? "all mosquitoes" : "mosquitoes on four reels");
    player->Watch(0.1f + 0.5f * static_cast<float>(wait));
    player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    EXPECT_FALSE(player->Find("Duel/Storm"));
    EXPECT_EQ(player->Find("Battlements/Won4") != nullptr, wait % 2 == 0);
    EXPECT_EQ(Sparks(), wait % 2 == 0 ? 4 : 0);
  }
  ExpectTheBalanceOfTheServer();
}

TEST_F(TsuraMkk_5RInCasinoTest, SparksFlyAroundWhoWasNear) {
  Open("TsuraMkk_5R");
  auto& sparks = *player->Find("Machine/Sparks")->Get<TsuraProgressiveOverlayController>();
  for (const int chance : {100, -1}) {
    sparks.noAnticipationOverlayChance = chance;
    Next("loss with rhinos who wait");
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Sparks(), chance > 0 ? 4 : 0);
    if (chance > 0) Look("rhinos wait");
  }
}

TEST_F(TsuraMkk_5RInCasinoTest, LightningDoublesAndBringsItsFrame) {
  Deal("TsuraMkk_5R", "hedgehogs and two reels of lightning");
  ASSERT_TRUE(Await("Badges/Badge1"));
  player->Watch(1);
  Look("two reels of lightning");
  ASSERT_TRUE(Await("WMWinBox"));
  player->Watch(0.3f);
  Look("lightning in its frames");
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}
