#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/TembroVasky/VaskyLightning.h"
#include "games/titles/TitleInCasino.h"
#include "integration/casino/ICasinoManager.h"

using namespace Games::Shared;

class TembroVaskyInCasinoTest : public TitleInCasino {
 protected:
  // Deals an outcome whose second free game has a bolt that pays three times, and its last one pays four times.
  void GoIntoTheStorm() {
    Deal("TembroVasky", "free games after king stacks");
    ASSERT_TRUE(player->WaitUntil([&] { return FreeReels() != nullptr; }, 60));
  }
  IReelContainer* FreeReels() {
    const auto scene = player->Find("FreeGames/Machine/Window/Reels");
    return scene && scene->ActiveInScene() ? scene->Get<IReelContainer>() : nullptr;
  }
  // "W3 W3 WB3X W3"
  std::string MiddleReel() {
    std::string names;
    for (const auto& symbol : FreeReels()->Reel(2)->DisplayingSymbols()) {
      names += (names.empty() ? "" : " ") + (symbol ? symbol->symbolName : "-");
    }
    return names;
  }
  bool PaysAll(const std::string& times) {
    const std::string names = MiddleReel();
    return times == "W" ? names == "WW WW WW WW" : std::ranges::count(names, times[0]) == 4;
  }
  bool AwaitWilds(const std::string& times) {
    return player->WaitUntil(
        [&] { return FreeReels() && Is(FreeReels()->Reel(2)->State(), ReelState::Stopped) && PaysAll(times); }, 60);
  }
  bool LastReelTurns() { return FreeReels()->Reel(4)->IsSpinning(); }
};

TEST_F(TembroVaskyInCasinoTest, LightningStrikesThreeTimesWhileTheLastReelsTurn) {
  GoIntoTheStorm();
  for (const char* times : {"W", "2", "3"}) {
    ASSERT_TRUE(AwaitWilds(times));
    EXPECT_TRUE(LastReelTurns());
    Look(std::string("bolt ") + times);
  }
  ASSERT_TRUE(player->WaitUntil([&] { return Is(FreeReels()->State(), ReelState::Stopped); }, 10));
  EXPECT_TRUE(PaysAll("3")) << MiddleReel();
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Marks/Mark0/Look") != nullptr; }, 90));
  Look("back from the storm");
  // Two reels are still full of one symbol. For a while a mark of the jackpots makes room for them.
  const auto markIsSeen = [&] { return player->Find("Marks/Mark0/Look")->localScale.x > 0.7f; };
  EXPECT_TRUE(player->WaitUntil([&] { return !markIsSeen(); }, 3));
  EXPECT_TRUE(player->WaitUntil(markIsSeen, 5));
  ExpectTheBalanceOfTheServer();
}

TEST_F(TembroVaskyInCasinoTest, ThreeFullReelsAreOneKingStack) {
  Deal("TembroVasky", "king stacks");
  const auto stacks = player->Find("BaseGame/KingStacks")->Get<KingStackController>();
  EXPECT_TRUE(player->WaitUntil([&] { return stacks->GetKingStackInfo().Width() == 3; }, 10));
}

// The marks come after the reels, and the casino celebrates as soon as the spin is over.
TEST_F(TembroVaskyInCasinoTest, WhatHasWonAJackpotIsSeenBeforeThatIsCelebrated) {
  Open("TembroVasky");
  ASSERT_TRUE(player->Tap("MaxBet"));
  server.DealNext({"mini jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto isCelebrated = [] { return Integration::ICasinoManager::Instance()->PopupActive(); };
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Marks/Mark1/Look") != nullptr; }, 10));
  player->Watch(1);
  EXPECT_FALSE(isCelebrated());
  EXPECT_TRUE(player->WaitUntil(isCelebrated, 5));
}

TEST_F(TembroVaskyInCasinoTest, TheNextReelRunsOnForTheThirdTarget) {
  Deal("TembroVasky", "free games");
  const auto isLit = [&] {
    const auto lights = player->Find("Machine/Window")->AllBelow<ClipPlayer>();
    return std::ranges::any_of(lights, [](const ClipPlayer* light) { return light->IsPlaying("ReelLightOn"); });
  };
  EXPECT_TRUE(player->WaitUntil(isLit, 10));
  const auto cheers = [&] { return player->Find("Cheers") && player->Find("Cheers")->Get<AudioHolder>()->isPlaying; };
  ASSERT_TRUE(player->WaitUntil(cheers, 10));
  player->Watch(0.4f);
  EXPECT_TRUE(cheers()) << "to the end";
}

TEST_F(TembroVaskyInCasinoTest, AHurriedPlayerHasTheSameWilds) {
  GoIntoTheStorm();
  ASSERT_TRUE(AwaitWilds("3"));
  ASSERT_TRUE(AwaitWilds("W"));  // the last game
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Is(FreeReels()->State(), ReelState::Stopped); }, 2));
  EXPECT_TRUE(PaysAll("4")) << MiddleReel();
  EXPECT_FALSE(player->Find("Storm/Sky"));
  Look("stopped in the storm");

  // The next day they are still there.
  Kill();
  Open("TembroVasky");
  Look("the next day");
  ASSERT_TRUE(FreeReels());
  EXPECT_TRUE(PaysAll("4")) << MiddleReel();
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
