#include "games/bonuses/jackpotmarks/extension/GrommundModule.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

// The marks of the shared jackpots, on reels where embers lie.
class KlVnr_5RMarksTest : public TitleInCasino {
 protected:
  std::vector<JackpotMark*> Marks() { return player->Find("Extension")->AllBelow<JackpotMark>(); }
  // How bright the first one is.
  float Brightness() { return Marks().at(0)->Owner().GetBelow<SpriteRenderer>()->color.r; }
  float DistanceToTheNextEmber(const SceneObject& mark) {
    float distance = 1000;
    for (const Overlay* ember : player->Find("Reels")->AllBelow<Overlay>()) {
      distance =
          std::min(distance, glm::distance(glm::vec2(mark.WorldPosition()), glm::vec2(ember->Owner().WorldPosition())));
    }
    return distance;
  }
};

TEST_F(KlVnr_5RMarksTest, LieWhereNoEmberDoesAndAreDimAtALowBet) {
  Open("KlVnr_5R");
  player->Tap("DecreaseBet");
  for (int spin = 0; spin < 5; ++spin) {
    Spin("loss with two embers and a mark");
    ASSERT_EQ(Marks().size(), 1u);
    EXPECT_GT(DistanceToTheNextEmber(Marks()[0]->Owner()), 60);
  }
  Look("marks and embers");
  EXPECT_LT(Brightness(), 0.6f) << "they can't be won with the lowest bet";
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Brightness(), 1);
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_LT(Brightness(), 0.6f);
}

TEST_F(KlVnr_5RMarksTest, CelebrateAndLeaveWithTheNextSpin) {
  Open("KlVnr_5R");
  player->Tap("IncreaseBet");
  server.DealNext({"mini jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Marks().size() == 2; }));
  const auto lights = [&] {
    const auto all = player->Find("Extension")->AllBelow<SpriteSequencePlayer>();
    return std::ranges::count_if(all, [](const auto* each) { return each->Owner().ActiveInScene(); });
  };
  EXPECT_TRUE(player->WaitUntil([&] { return lights() == 2; }, 15)) << "both reels";
  Look("marks have won");
  AwaitTheEndOfTheSpin();
  Practice::PutsAside(*player);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  Spin("loss");
  EXPECT_EQ(Marks().size(), 0u);
}
