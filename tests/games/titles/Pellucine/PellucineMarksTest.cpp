#include "games/titles/TitleInCasino.h"

// The marks of the jackpots in a game that leaves its reels for dice and for waves. Pictures are in build/road.
class PellucineMarksTest : public TitleInCasino {
 protected:
  bool IsSeen(std::string_view name) {
    SceneObject* const object = player->Find(name);
    return object && object->ActiveInScene();
  }
  float SizeOfTheMark() { return player->Find("Marks/Mark0/Look")->localScale.x; }
};

TEST_F(PellucineMarksTest, LeaveTheReelsToTheDice) {
  Open("Pellucine");
  server.DealNext({"dice and a mark"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return IsSeen("Marks/Mark0"); }));
  EXPECT_GT(SizeOfTheMark(), 0.5f);
  EXPECT_TRUE(player->WaitUntil([&] { return SizeOfTheMark() < 0.01f; }));
  Look("Pellucine without its mark");
  ComeHome();
  player->Watch(1);
  EXPECT_TRUE(IsSeen("Marks/Mark0"));
  EXPECT_GT(SizeOfTheMark(), 0.5f) << "it is back";
  Look("Pellucine with its mark");
  ExpectTheBalanceOfTheServer();
}

TEST_F(PellucineMarksTest, ShineAgainAfterTheWaves) {
  Open("Pellucine");
  player->Tap("IncreaseBet");
  const auto lights = [&] {
    return std::ranges::count_if(std::vector{0, 1, 2, 3, 4},
                                 [&](int reel) { return IsSeen("Marks/Light" + std::to_string(reel)); });
  };
  PlayToTheEnd("a jackpot on the way to the waves");
  EXPECT_EQ(lights(), 2);
  Look("Pellucine after a jackpot");
  ExpectTheBalanceOfTheServer();
}
