/*
 * Plays bonus rounds and spins in the casino the way a player meets them. A named deal fixes the
 * outcome, then the tests wait for scene objects, tap, and compare labels, positions and the
 * balance. A bonus goes from the waiting button over the run and the find to the pay panel, and
 * the tests cut in at different points: with a silent server, without a tap, or by closing the
 * app.
 */
#include "../TitleInCasino.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/BZB7/BZB7BonusPresentation.h"

namespace Games::BZB7 {

class BZB7InCasinoTest : public TitleInCasino {
 protected:
  // The ring belongs to the scene that is open now. After Kill and Open a test has to call this
  // again for a new reference.
  BZB7BonusPresentation& WaitForTheRing() {
    const auto waits = [&] {
      const auto buttons = player->FindAll<BZB7SpinButton>();
      // The button may not be there yet while the title opens, so the list is checked before its
      // front is read.
      return !buttons.empty() && buttons.front()->WaitsForThePlayer();
    };
    EXPECT_TRUE(player->WaitUntil(waits));
    return *player->FindAll<BZB7BonusPresentation>().front();
  }
};

// To be looked at: build/road/sevens *.png.
TEST_F(BZB7InCasinoTest, SendsALightAroundThePrizes) {
  Deal("BZB7", "frenzy 2");
  player->Watch(5);
  Look("sevens frenzy");
  BZB7BonusPresentation& ring = WaitForTheRing();
  Look("sevens wait");
  const auto& prizes = ring.dataForwarder->PickList;
  // The loop below uses the index of a prize for the ring's elements too, so a difference in
  // length has to end the test here.
  ASSERT_EQ(std::ssize(prizes), ring.CycleCount());
  for (size_t i = 0; i < prizes.size(); ++i) {
    const std::string text = prizes[i] == 0 ? "JACKPOT" : std::to_string(prizes[i]) + "X";
    EXPECT_EQ(ring.bonusElements[i]->Owner().Child("Value")->Get<Label>()->text, text);
  }

  // In a tunnel the answer takes five seconds and more.
  server.SetSilent(true);
  // The request goes out to a silent server, so the light has to run for five seconds without
  // knowing its prize. Then the connections are dropped as well, and the light must still end on
  // position 2.
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(5);
  Look("sevens run");
  server.SetSilent(false);
  server.DropConnections();
  ASSERT_TRUE(player->WaitFor("Stage/Found"));
  EXPECT_EQ(ring.CurrentPosition(), 2);
  player->Watch(0.5f);
  Look("sevens found");
  ASSERT_TRUE(player->WaitFor("Panels/Panel"));
  player->Watch(1);
  Look("sevens pay");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  for (const auto* reels : player->FindAll<Shared::ReelContainerBase>()) {
    for (const auto& reel : reels->DisplayingSymbols()) {
      for (const auto& symbol : reel) EXPECT_GT(symbol->Owner().localScale.x, 0.5f) << symbol->symbolName;
    }
  }
  Look("sevens home");
}

// It runs without him, too, when he waits for too long.
TEST_F(BZB7InCasinoTest, FindsTheJackpot) {
  Deal("BZB7", "frenzy 3");
  WaitForTheRing();
  player->Watch(31);
  ASSERT_TRUE(player->WaitFor("Stage/Found"));
  player->Watch(0.6f);
  Look("sevens jackpot");
  ASSERT_TRUE(player->WaitFor("Panels/Panel"));
  player->Watch(1.2f);
  Look("sevens jackpot pays");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// It falls with two spins in a row, also when the player stops the reels meanwhile, and stands for whoever comes back.
TEST_F(BZB7InCasinoTest, SetsTheBoothUpAgain) {
  const auto expectItStands = [&] {
    for (const char* part : {"Machine/Window", "Machine/Frame", "Machine/Title"}) {
      const SceneObject* object = player->Find(part);
      ASSERT_TRUE(object) << part;
      // A rotation and its negative quaternion are the same, hence the absolute value. With w
      // above 0.9999 the part is less than two degrees from upright.
      EXPECT_NEAR(std::abs(object->localRotation.w), 1, 1e-4) << part;
      EXPECT_GT(object->localScale.x, 0.89f) << part;
    }
  };
  Open("BZB7");
  for (const bool hurries : {false, true}) {
    SCOPED_TRACE(hurries);
    server.DealNext({"the booth falls over"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor("Machine/Double"));
    Look("sevens fall over");
    if (hurries) player->Tap("Spin");
    ComeHome();
    ExpectTheBalanceOfTheServer();
    expectItStands();
  }
  Kill();
  Open("BZB7");
  player->Watch(2);
  expectItStands();
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  expectItStands();
}

// Who leaves after the spin doesn't see it again. Before it, the prizes have waited for him.
TEST_F(BZB7InCasinoTest, GoesOnWhereThePlayerHasLeft) {
  Deal("BZB7", "frenzy 5");
  WaitForTheRing();
  Kill();
  Open("BZB7");
  BZB7BonusPresentation& ring = WaitForTheRing();
  Look("sevens again");
  ASSERT_TRUE(player->Tap("Spin"));
  // This state comes with the answer, so the app is closed when the prize is decided but not yet
  // shown.
  ASSERT_TRUE(
      player->WaitUntil([&] { return ring.SpinButton()->ButtonState() == BZB7ButtonStates::FastForwardEnabled; }));
  Kill();
  Open("BZB7");
  EXPECT_TRUE(player->WaitUntil([&] { return player->Find("Machine") != nullptr; }, 5));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::BZB7
