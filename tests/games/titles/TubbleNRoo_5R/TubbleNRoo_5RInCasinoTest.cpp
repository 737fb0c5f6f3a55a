#include "games/bonuses/wilds/crashing/CrashingWilds.h"
#include "games/core/reels/IReelContainer.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

class TubbleNRoo_5RInCasinoTest : public TitleInCasino {
 protected:
  SceneObject* Slides() { return player->Find("Machine/Window/Slides"); }
  const ICrashingWildParameters& Said() {
    return Slides()->Get<QRLCollidingWildObjectContainer>()->crashingWildParameters;
  }
  IReelContainer& Reels() { return *player->Find("Machine/Window/Reels")->Get<IReelContainer>(); }
  bool AwaitRest() {
    return player->WaitUntil([&] { return Is(Reels().State(), ReelState::Stopped); }, 20);
  }
  // Somebody is on his way down.
  bool Slide() {
    return player->Find("Slides/Reel" + std::to_string(Said().FullReelIndex) + "/Tubble") ||
           player->Find("Slides/Reel" + std::to_string(Said().FullReelIndex) + "/Roo");
  }
  // Where the lifeguard stands.
  SymbolLocation Guard() {
    const auto wild = player->Find("Slides/Wild");
    const auto& all = *Slides()->Get<QRLCollidingWildObjectContainer>();
    for (int reel = 0; wild && reel < 5; ++reel) {
      for (int row = 0; row < 3; ++row) {
        const auto way = all.AnchorOf({reel, row})->WorldPosition() - wild->WorldPosition();
        if (std::abs(way.x) + std::abs(way.y) < 1) return {reel, row};
      }
    }
    return ICrashingWildParameters::nowhere;
  }
  bool ShowsTimes(const std::string& number) { return player->Find("Slides/Wild/Times/" + number + "/Look"); }
};

TEST_F(TubbleNRoo_5RInCasinoTest, WhoeverIsHitGetsCakeAndMultiplies) {
  Deal("TubbleNRoo_5R", "cake 3x");
  ASSERT_TRUE(player->WaitUntil([&] { return Said().Triggered && Slide(); }, 5));
  EXPECT_TRUE(Reels().Reel(0)->IsSpinning()) << "the reels wait for them";
  player->Watch(0.5f);
  Look("slide with a cake");
  player->Watch(0.7f);
  Look("cake everywhere");
  ASSERT_TRUE(AwaitRest());
  EXPECT_TRUE(player->WaitUntil([&] { return ShowsTimes("3"); }, 5));
  EXPECT_EQ(Guard(), Said().PostCrashSingleWildLocation);
  player->Watch(1);
  Look("three times");
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();

  // The same for who can't wait, wherever he stops them.
  for (int wait = 0; wait < 10; ++wait) {
    SCOPED_TRACE(wait);
    server.DealNext({wait % 2 == 0 ? "cake 5x" : "slide"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.05f + 0.25f * static_cast<float>(wait));
    player->Tap("Spin");
    ASSERT_TRUE(AwaitRest());
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Guard(), Said().FinalLocation());
    EXPECT_EQ(ShowsTimes("5"), wait % 2 == 0);
    EXPECT_TRUE(player->Find("Slides/Reel" + std::to_string(Said().FullReelIndex) + "/Stack"));
  }
  ExpectTheBalanceOfTheServer();
}

TEST_F(TubbleNRoo_5RInCasinoTest, TheLifeguardStaysWhereHeWasKnockedTo) {
  Deal("TubbleNRoo_5R", "free games behind a cake");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("FreeGames/Machine") != nullptr; }, 60));
  EXPECT_EQ(Guard(), (SymbolLocation{2, 1}));
  SymbolLocation last{2, 1};
  for (int game = 0; game < 4; ++game) {
    SCOPED_TRACE(game);
    ASSERT_TRUE(player->WaitUntil([&] { return !Is(Reels().State(), ReelState::Stopped); }, 30));
    EXPECT_EQ(Guard(), last);
    if (game == 1) Look("the lifeguard is still there");
    ASSERT_TRUE(AwaitRest());
    player->Watch(0.5f);
    last = Said().FinalLocation();
    EXPECT_EQ(Guard(), last);
  }
  ComeHome();
  Look("home from the party");
  ExpectTheBalanceOfTheServer();
}

TEST_F(TubbleNRoo_5RInCasinoTest, TheLifeguardIsThereForWhoeverComesBack) {
  Deal("TubbleNRoo_5R", "free games");
  const auto isAtTheParty = [&] { return player->Find("FreeGames/Machine") != nullptr; };
  ASSERT_TRUE(player->WaitUntil(isAtTheParty, 60));
  Kill();
  Open("TubbleNRoo_5R");
  ASSERT_TRUE(player->WaitUntil(isAtTheParty, 10));
  EXPECT_TRUE(player->Find("Slides/Wild"));
}

TEST_F(TubbleNRoo_5RInCasinoTest, ADuckLeapsOverReelsFullOfThem) {
  Deal("TubbleNRoo_5R", "the greatest king stacks");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Heroes/M1") != nullptr; }, 20));
  for (const char* moment : {"ducks 1", "ducks 2", "ducks 3"}) {
    player->Watch(0.4f);
    Look(moment);
  }
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}
