#include "../TitleInCasino.h"
#include "engine/input/Collider2D.h"
#include "games/bonuses/picks/reels/PickAReelController.h"
#include "games/bonuses/picks/reels/PickAReelReelController.h"

namespace Games::Kavarest_5R {

using namespace Shared;

class Kavarest_5RInCasinoTest : public TitleInCasino {
 protected:
  void Spin(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  PickAReelReelContainer& Reels() { return *player->FindAll<PickAReelReelContainer>().front(); }
  static PickAReelReelController& Lifts() { return *PickAReelReelController::Instance(); }
  static std::string On(const Reel& reel) {
    std::string symbols;
    for (const auto& symbol : reel.DisplayingSymbols()) symbols += symbol->symbolName + " ";
    return symbols;
  }
  std::int64_t Win() {
    const Ref<Label> meter = player->Find("Win")->Child("Amount")->Get<Label>();
    return meter->color.a > 0 ? Integration::CoinUtils::ConvertCoinStringToNumber(meter->text) : 0;
  }
  void WaitForTheChoice(int waiting = 2) {
    ASSERT_TRUE(player->WaitUntil([] {
      const auto button = Lifts().pickButtonContainer->Item(0);
      return button && button->WaitsForThePlayer();
    }));
    for (int reel = 0; reel < 5; ++reel)
      EXPECT_EQ(Reels().reels[static_cast<size_t>(reel)]->IsIdle(), reel < waiting) << reel;
  }
  // The third reel shows in the end what the lift has brought.
  void Choose(int lift) {
    SceneObject& button = Lifts().pickButtonContainer->Item(lift)->GameObject();
    const glm::vec2 arrow = button.Child("Call")->Rect()->RectIn(button).At({0.5f, 0.1f});
    EXPECT_TRUE(button.Get<BoxCollider2D>()->Covers(arrow)) << "a finger aims at the arrow below the lift";
    ASSERT_TRUE(player->Tap(button));
    const Reel &chosen = *Lifts().Reels[static_cast<size_t>(lift)], &third = *Reels().reels[2];
    ASSERT_TRUE(player->WaitUntil([&] { return chosen.IsIdle(); }));
    const std::string brought = On(chosen);
    player->Watch(0.7f);
    Look("lift " + std::to_string(lift) + " chosen");
    EXPECT_FALSE(third.IsIdle());
    ASSERT_TRUE(player->WaitUntil([&] { return third.IsIdle(); }));
    EXPECT_EQ(On(third), brought);
  }
};

// To be looked at: build/road/lift *.png.
TEST_F(Kavarest_5RInCasinoTest, LetsThePlayerChooseALift) {
  Open("Kavarest_5R");
  int lift = 0;
  for (const char* outcome : {"a good pick", "loss by a pick", "loss by a pick for a key", "mini jackpot"}) {
    SCOPED_TRACE(outcome);
    Spin(outcome);
    if (lift == 1) {  // in a hurry
      ASSERT_TRUE(player->WaitUntil([&] { return Reels().WillLand(); }));
      player->Tap("Spin");
    }
    WaitForTheChoice();
    Choose(lift++ % 3);
    ComeHome();
    Look("lift after " + std::string(outcome));
    EXPECT_EQ(Win() > 0, std::string_view(outcome).starts_with("loss") == false);
    ExpectTheBalanceOfTheServer();
  }
}

// Another server may let any reel go on, but the first one.
TEST_F(Kavarest_5RInCasinoTest, BringsTheLiftToTheReelThatGoesOn) {
  Open("Kavarest_5R");
  for (const int reel : {4, 3, 2, 1}) {
    SCOPED_TRACE(reel);
    server.DistortNext("machine/spin", "data.spinResult.SpinEffects.PickAReel.Reels",
                       R"([{"ReelIndex": )" + std::to_string(reel) + R"(, "Info": [{"GoodPick": true, "Overlay": false,
                           "ReelStop": 1}, {"GoodPick": false, "Overlay": false, "ReelStop": 8}, {"GoodPick": false,
                           "Overlay": false, "ReelStop": 15}]}])");
    Spin("a good pick");
    WaitForTheChoice(reel);
    const int lift = reel % 3;
    ASSERT_TRUE(player->Tap(Lifts().pickButtonContainer->Item(lift)->GameObject()));
    const Reel &chosen = *Lifts().Reels[static_cast<size_t>(lift)], &held = *Reels().reels[static_cast<size_t>(reel)];
    float apart = 0;
    ASSERT_TRUE(player->WaitUntil([&] {
      if (Lifts().GetPickAReelActive()) {
        apart = std::abs(chosen.Owner().WorldPosition().x - held.Owner().WorldPosition().x);
      }
      return held.IsIdle();
    }));
    EXPECT_LT(apart, 10);
    ComeHome();
  }
}

// Auto-play waits for him, and then goes on.
TEST_F(Kavarest_5RInCasinoTest, LetsAutoPlayWait) {
  Open("Kavarest_5R");
  server.DealNext({"loss", "loss by a pick", "loss", "a good pick"});
  ASSERT_TRUE(player->Tap("Spin", 1.5f));
  for (const int lift : {0, 2}) {
    WaitForTheChoice();
    player->Watch(5);
    Choose(lift);
  }
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Whoever leaves before he has chosen finds the lifts again, also in the free games.
TEST_F(Kavarest_5RInCasinoTest, WaitsForThePlayerUntilTheNextDay) {
  Open("Kavarest_5R");
  Spin("a good pick");
  for (const bool inFreeGames : {false, true}) {
    SCOPED_TRACE(inFreeGames);
    WaitForTheChoice();
    const std::string before = On(*Reels().reels[0]) + On(*Reels().reels[1]);
    Kill();
    server.PassTime(24 * 60 * 60);
    Open("Kavarest_5R");
    EXPECT_EQ(Win(), 0);
    WaitForTheChoice();
    EXPECT_EQ(On(*Reels().reels[0]) + On(*Reels().reels[1]), before);
    Look("lift again " + std::to_string(inFreeGames));
    Choose(1);
    if (inFreeGames) break;
    EXPECT_TRUE(player->WaitUntil([&] { return Win() > 0; }));
    ComeHome();
    Look("lift again, won");
    ExpectTheBalanceOfTheServer();

    Kill();  // there is nothing left to choose
    Open("Kavarest_5R");
    ComeHome();
    EXPECT_EQ(Win(), 0);
    Spin("free games without a pick");
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Otherwise he knew before he has chosen.
TEST_F(Kavarest_5RInCasinoTest, KeepsTheWinToItselfUntilHeHasChosen) {
  Open("Kavarest_5R");
  Spin("free games 3");
  for (int choice = 0; choice < 2; ++choice) {
    WaitForTheChoice();
    Choose(choice);
  }
  WaitForTheChoice();
  const std::int64_t before = Win();
  EXPECT_GT(before, 0);
  Kill();
  Open("Kavarest_5R");
  WaitForTheChoice();
  EXPECT_EQ(Win(), before);
  Choose(0);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::Kavarest_5R
