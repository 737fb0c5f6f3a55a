#include "games/core/reels/ReelContainer.h"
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

// A chain letter is passed on until five have got it. Who can't wait sees them all at once.
TEST_F(DOV_GiftBoxInCasinoTest, PassesOnAChainLetter) {
  const auto wilds = [&] {
    int count = 0;
    for (const auto& reel : player->Find("Window/Reels")->Get<Games::Shared::ReelContainer>()->SymbolWindow()) {
      count += static_cast<int>(std::ranges::count(reel, "WD"));
    }
    return count;
  };
  Open("DOV_GiftBox");
  for (const bool isPatient : {true, false}) {
    server.DealNext({"chain letter to five"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor("Letter0", 20));
    if (!isPatient) player->Tap("Spin");
    EXPECT_TRUE(player->WaitUntil([&] { return wilds() >= 5; }, isPatient ? 5 : 0.3f));
    player->Watch(6);
    ExpectTheBalanceOfTheServer();
  }
  Kill();
  Open("DOV_GiftBox");
  EXPECT_GE(wilds(), 5) << "whoever comes back finds the reels as they were";
  TakeLog();  // the line broke when the app was closed
}
