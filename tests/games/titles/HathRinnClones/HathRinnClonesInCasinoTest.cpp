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
}

// On a slow device, too, where the finger moves less often than the dice.
TEST_F(HathRinnClonesInCasinoTest, ThrowsTheDiceWhereTheFingerGoes) {
  Deal("HathRinnClones", "dice");
  ASSERT_TRUE(player->WaitFor("Table/Hint", 30));
  player->Watch(0.5f);
  auto& hand = *player->FindAll<Shared::FLGDDiceThrowController>().at(0);
  const auto touch = [&](const Ref<Shared::FLGDDie>& die) {
    return glm::vec2(hand.ActiveCamera()->WorldToScreen(die->Owner().WorldPosition()));
  };
  const glm::quat before = hand.die1->Owner().WorldRotation(), other = hand.die2->Owner().WorldRotation();
  Input::Press(0, touch(hand.die1));
  player->Frame();
  Input::Release(0, touch(hand.die1));
  player->Watch(0.2f);
  EXPECT_LT(std::abs(glm::dot(hand.die1->Owner().WorldRotation(), before)), 0.9f) << "a tap shows its next side";
  EXPECT_EQ(hand.die2->Owner().WorldRotation(), other);
  EXPECT_TRUE(hand.WaitsForThePlayer());

  const glm::vec2 from = touch(hand.die2);
  Input::Press(0, from);
  for (int i = 1; i <= 4; ++i) {
    player->Frame();
    Input::Move(0, from - glm::vec2(30 * i, 0));
  }
  player->Frame();
  Look("dice in the hand");
  Input::Release(0, from - glm::vec2(120, 0));
  player->Watch(0.1f);
  EXPECT_FALSE(hand.WaitsForThePlayer());
  for (const auto& die : {hand.die1, hand.die2}) EXPECT_LT(die->Get<Body>()->velocity.x, -1);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::HathRinnClones
