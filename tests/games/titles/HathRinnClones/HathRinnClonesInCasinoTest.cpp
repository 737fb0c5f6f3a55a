#include "../TitleInCasino.h"
#include "games/bonuses/jackpotmarks/dice/FLGDDiceThrowController.h"

namespace Games::HathRinnClones {

class HathRinnClonesInCasinoTest : public TitleInCasino {};

// The app is closed while the dice roll. They lie there as they have fallen, beside what that pays.
TEST_F(HathRinnClonesInCasinoTest, FindsTheDiceAgain) {
  Deal("HathRinnClones", "dice");
  const auto Hand = [&] { return player->FindAll<Shared::FLGDDiceThrowController>().at(0); };
  ASSERT_TRUE(player->WaitFor("Table/Hint", 30));
  player->Watch(0.5f);
  player->Tap("Spin");
  ASSERT_TRUE(player->WaitUntil([&] { return Hand()->SavedDice().front() > 0; }));
  Kill();
  Open("HathRinnClones");
  ASSERT_TRUE(player->WaitFor("Table/Sum", 30));
  Look("dice again");
  const auto dice = Hand()->SavedDice();
  for (const auto& [die, side] : {std::pair(Hand()->die1, dice.front()), {Hand()->die2, dice.back()}}) {
    const glm::quat shown = die->Owner().WorldRotation();
    EXPECT_GT(std::abs(glm::dot(shown, die->GetEndingRotation())), 0.99f) << side;
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
  TakeLog();  // the line broke when the app was closed
}

}  // namespace Games::HathRinnClones
