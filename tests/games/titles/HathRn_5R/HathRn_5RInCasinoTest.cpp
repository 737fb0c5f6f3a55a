#include <numeric>

#include "games/bonuses/wilds/growing/DewController.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

// Drops of dew that run over the reels. They are others at each bet.
class HathRn_5RInCasinoTest : public TitleInCasino {
 protected:
  SymbolNames Reels() { return player->Find("Machine/Window/Reels")->Get<IReelContainer>()->SymbolWindow(); }
  // What the last reply says of them, with the drops.
  SymbolNames Told() { return player->Find("Forwarding/DewWindow")->Get<SymbolWindowForwarder>()->SymbolWindow(); }
  // "2:XX-- " is a drop on the third reel that has come to its second row. Those of another bet are in small letters.
  std::string Drops() {
    std::string drops;
    for (const auto* reel : player->FindAll<IReel>()) {
      std::string rows;
      for (const auto& symbol : reel->DisplayingSymbols()) {
        const bool isDrop = IDewSet::IsName(symbol->symbolName);
        const bool isDim = symbol->Get<SpriteRenderer>()->color.r < 0.9f;
        const char kind = symbol->symbolName.back();
        rows += !isDrop ? '-' : isDim ? static_cast<char>(std::tolower(kind)) : kind;
      }
      if (rows != "----") drops += rows + " ";
    }
    return drops;
  }
};

TEST_F(HathRn_5RInCasinoTest, DropsWaitForThePlayerAtEachBet) {
  Open("HathRn_5R");
  Spin("loss with a date");
  EXPECT_EQ(Drops(), "X--Y ");
  Look("two drops come");
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Drops(), "x--y ") << "they belong to the other bet";
  Spin("loss with a drop");
  EXPECT_EQ(std::ranges::count(Drops(), 'X'), 1);
  Spin("loss");
  EXPECT_EQ(std::ranges::count(Drops(), 'X'), 2);

  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_NE(Drops().find("X--Y"), std::string::npos) << Drops();
  Kill();
  Open("HathRn_5R");
  EXPECT_EQ(std::ranges::count(Drops(), 'X'), 2) << "the last bet that he has played, and its drop";
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_NE(Drops().find("X--Y"), std::string::npos) << Drops();
  std::string course;
  for (int spin = 0; spin < 4; ++spin) {
    Spin("loss");
    course += Drops();
    Look("two drops run " + std::to_string(spin));
  }
  EXPECT_EQ(course, "XXYY XZZY ZZZZ ");
}

// The drops go where the next reply says, also when the player stops the reels or can't wait.
TEST_F(HathRn_5RInCasinoTest, ShowsWhatTheServerSaysWheneverThePlayerStopsTheReels) {
  Open("HathRn_5R");
  const char* const outcomes[] = {"loss with a date", "loss with a drop", "win with a drop", "loss", "good win"};
  for (int spin = 0; spin < 60; ++spin) {
    SCOPED_TRACE(spin);
    server.DealNext({outcomes[spin * 7 % 5]});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.05f * static_cast<float>(spin % 50));
    if (spin % 3 > 0) player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    ASSERT_EQ(Reels(), Told());
  }
  ExpectTheBalanceOfTheServer();
}

// A moon counts although a drop lies on it, and the player sees it when he hears what he has won.
TEST_F(HathRn_5RInCasinoTest, FindsTheMoonBeneathADrop) {
  Open("HathRn_5R");
  const auto moonsOn = [](const SymbolNames& window) {
    return std::accumulate(window.begin(), window.end(), 0, [](int moons, const auto& reel) {
      return moons + static_cast<int>(std::ranges::count(reel, "SC"));
    });
  };
  bool isFound = false;
  for (int night = 0; night < 6 && !isFound; ++night) {
    for (const char* outcome : {"loss with a date", "loss"}) Spin(outcome);
    server.DealNext({"free games"});
    ASSERT_TRUE(player->Tap("Spin"));
    const auto reels = player->Find("Machine/Window/Reels")->Get<IReelContainer>();
    ASSERT_TRUE(player->WaitUntil([&] { return Is(reels->State(), ReelState::Stopped); }));
    isFound = moonsOn(Told()) < 3;
    EXPECT_TRUE(player->WaitUntil([&] { return moonsOn(Reels()) == 3; }, 5));
    if (isFound) Look("a moon beneath a drop");
    ComeHome();
  }
  EXPECT_TRUE(isFound);
  ExpectTheBalanceOfTheServer();
}
