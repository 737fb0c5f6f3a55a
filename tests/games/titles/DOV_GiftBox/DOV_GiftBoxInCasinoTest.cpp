#include "games/titles/TitleInCasino.h"

class DOV_GiftBoxInCasinoTest : public TitleInCasino {};

// Three offers are refused. The last one is his in any case.
TEST_F(DOV_GiftBoxInCasinoTest, RefusesWhatThePostOffers) {
  Deal("DOV_GiftBox", "parcels");
  for (const char* next : {"Offer1", "Offer2", "Offer3"}) {
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          player->Tap("MaxBet");
          SceneObject* const offer = player->Find(next);
          return offer && !offer->Child("Number")->Get<Label>()->text.empty();
        },
        60))
        << next;
  }
  Look("parcels refused");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 103'800);

  // He has skipped the end of the bonus, not what he wins later.
  Spin("win");
  const auto win = player->Find("Win")->Child("Amount")->Get<Label>();
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(win->text), server.Coins() - 103'800 + 200);
  EXPECT_EQ(win->color.a, 1);
}

// What he takes is counted once, and its coins come at the same time.
TEST_F(DOV_GiftBoxInCasinoTest, TakesWhatThePostOffers) {
  Deal("DOV_GiftBox", "parcels");
  const auto isTaken = [&] {
    player->Tap("Spin");
    return player->Find("Summary") != nullptr;
  };
  ASSERT_TRUE(player->WaitUntil(isTaken, 60));
  int counts = 0;
  Object hearer;
  Integration::CabinetInterface::ICabinetManager::Instance()->WinRollupStartedEvent.Add(
      {&hearer, [&](float seconds) { counts += seconds > 0; }});
  player->Watch(3);
  ExpectTheBalanceOfTheServer();
  EXPECT_TRUE(player->Find("Summary"));
  player->Watch(10);
  EXPECT_EQ(counts, 1);
}
