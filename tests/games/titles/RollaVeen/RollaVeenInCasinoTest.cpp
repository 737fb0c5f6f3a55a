/*
 * Taps Spin a second time during a throw and checks that the dice come to rest quickly and show
 * just the result. The last test has the server refuse a spin, brings the player back, and plays a
 * normal spin to see that the balance still agrees with the server.
 */
#include "games/titles/RollaVeen/Dice.h"
#include "games/titles/TitleInCasino.h"

class RollaVeenInCasinoTest : public TitleInCasino {};

TEST_F(RollaVeenInCasinoTest, TheDiceLieAtOnceWhenThePlayerStopsThem) {
  Open("RollaVeen");
  // Stops the throw at three different moments; each time the player must get home within 0.9
  // seconds.
  for (const float patience : {0.1f, 0.3f, 0.7f}) {
    SCOPED_TRACE(patience);
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(patience);
    player->Tap("Spin");
    EXPECT_TRUE(Practice::ComeHome(*player, 0.9f));
    for (const auto& die : player->FindAll<Games::RollaVeen::RollaVeenController>().front()->rollaVeen) {
      const SceneObject& body = *die.dieAnimationComponent->Owner().Child("Body");
      EXPECT_TRUE(body.Active() && body.localPosition.y == 0) << die.dieAnimationComponent->Owner().name;
    }
  }
}

// Whoever stops the dice sees what was thrown.
TEST_F(RollaVeenInCasinoTest, StoppedDiceShowTheThrow) {
  Deal("RollaVeen", "win");
  const auto& dice = player->FindAll<Games::RollaVeen::RollaVeenController>().front()->rollaVeen;
  const auto cards = [&] {
    std::vector<std::pair<const Sprite*, const Sprite*>> shown;
    for (const auto& die : dice) shown.emplace_back(die.suitFront->sprite.Get(), die.valueFront->sprite.Get());
    return shown;
  };
  player->Watch(0.3f);
  ASSERT_TRUE(player->Tap("Spin"));
  int changes = 0;
  auto last = cards();
  for (int look = 0; look < 80; ++look) {
    player->Watch(0.05f);
    const auto now = cards();
    // Counts the looks at which the cards differ from the look before. In 80 looks, about 4
    // seconds, they may change once: from the old cards to the thrown ones.
    changes += now != std::exchange(last, now);
  }
  EXPECT_EQ(changes, 1);
}

// No answer will come. He is sent home, and finds the dice again as they lay.
TEST_F(RollaVeenInCasinoTest, NobodyWaitsForAThrowThatIsRefused) {
  Open("RollaVeen");
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  ComeBackAfterARefusal();
  ComeHome();
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}
