#include "games/titles/RollaVeen/Dice.h"
#include "games/titles/TitleInCasino.h"

class RollaVeenInCasinoTest : public TitleInCasino {};

TEST_F(RollaVeenInCasinoTest, TheDiceLieAtOnceWhenThePlayerStopsThem) {
  Open("RollaVeen");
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
