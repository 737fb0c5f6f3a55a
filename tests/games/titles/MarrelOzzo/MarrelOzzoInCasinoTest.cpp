/*
 * Plays whole bonuses in the running casino, from a dealt outcome through the choice of a lake and
 * its haul to the animals and the summary. The helpers of the fixture carry a test from one
 * landmark on the screen to the next, while Practice::ComeHome plays on in small steps. Sums on
 * the screen are compared with the coins of the server.
 */
#include "games/titles/MarrelOzzo/Bobbers.h"
#include "games/titles/MarrelOzzo/EagleBonus.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::MarrelOzzo;

// The parameter is the index of a lake. Only tests written with TEST_P have one, so GetParam must
// not be called in those written with TEST_F.
class MarrelOzzoInCasinoTest : public TitleInCasino, public testing::WithParamInterface<int> {
 protected:
  template <class T>
  Ref<T> The() {
    const auto found = player->FindAll<T>();
    return found.empty() ? Ref<T>() : Ref<T>(found[0]);
  }
  void PlayUntil(const std::function<bool()>& isSo) {
    // Asks before each step and so stops within one short step of the wanted state. After 900
    // steps it gives up and fails.
    for (int look = 0; look < 900 && !isSo(); ++look) Practice::ComeHome(*player, 0.2f);
    ASSERT_TRUE(isSo());
  }
  void Choose(int lake) {
    ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 3; }));
    Look("marrel lakes");
    ASSERT_TRUE(player->Tap("Cards/Card" + std::to_string(lake)));
  }
};

// The app is closed in the middle of a haul, and among the animals, when their prize is paid already. They send the
// player back to the same lake, which counts everything.
TEST_P(MarrelOzzoInCasinoTest, LeadsFromALakeToItsAnimalsAndBack) {
  // The two lists belong together by index: a trophy from the second lake leads to the wolves.
  const std::string lake = std::array{"Yellowstone", "LakeOfTheWoods", "LakeMichigan"}[GetParam()];
  const std::string animals = std::array{"EagleBonus", "WolfBonus", "BearBonus"}[GetParam()];
  const std::string game = "MarrelOzzo";
  Deal(game, "a lake with a trophy");
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 3; }));
  // Taken before the lake is chosen, so the difference at the end is what the lake and its animals
  // have paid together.
  const std::int64_t before = server.Coins();
  Choose(GetParam());
  PlayUntil([&] { return bool(player->Find(lake + "/Stage/Catch/Load")); });
  player->Watch(0.5f);
  Look("marrel " + lake);
  Kill();
  Open(game);
  ASSERT_TRUE(player->WaitFor(lake + "/Stage"));
  PlayUntil([&] { return bool(player->Find(animals + "/Stage")); });
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  Look("marrel " + animals);
  player->Tap(OpenPicks().front()->GameObject());
  player->Watch(2);
  const std::string shown = TextOf("Coins");
  Kill();
  Open(game);
  ASSERT_TRUE(player->WaitFor(animals + "/Stage"));
  // The prize must be neither lost nor paid a second time by the restart.
  EXPECT_EQ(TextOf("Coins"), shown);
  PlayUntil([&] { return bool(player->Find(lake + "/Stage")); });
  player->Watch(1.5f);
  Look("marrel back at " + lake);
  PlayUntil([&] { return bool(player->Find(lake + "/Summary/Paper/Panel")); });
  player->Watch(0.8f);
  EXPECT_EQ(TextOf(lake + "/Summary/Paper/Panel/Number"), FormatNumber(server.Coins() - before, "n0"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
INSTANTIATE_TEST_SUITE_P(Lakes, MarrelOzzoInCasinoTest, testing::Values(0, 1, 2));

// The player sends each eagle away, until one has the trophy or there are no more.
TEST_F(MarrelOzzoInCasinoTest, OffersAnotherEagle) {
  Deal("MarrelOzzo", "a lake with a trophy");
  Choose(0);
  PlayUntil([&] { return bool(player->Find("EagleBonus/Stage")); });
  const auto isAsked = [&] {
    const auto offer = The<WaitForOfferDelay>();
    return offer && offer->WaitsForThePlayer();
  };
  int offers = 0;
  // Either an offer waits or an animal can be picked, and each pass deals with one of them. The
  // loop ends when neither comes within 12 seconds. It allows up to four offers, more than the two
  // expected, so that a third would be noticed below.
  while (offers < 4 && player->WaitUntil([&] { return isAsked() || !OpenPicks().empty(); }, 12)) {
    if (!isAsked()) {
      player->Tap(OpenPicks()[0]->GameObject());
      continue;
    }
    if (offers++ == 0) Look("marrel offer");
    player->Tap("Offer/Again");
  }
  EXPECT_GT(offers, 0);
  EXPECT_LT(offers, 3);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Whoever is in a hurry has all of it at once.
TEST_F(MarrelOzzoInCasinoTest, EndsAHaulWithATap) {
  Deal("MarrelOzzo", "a lake");
  Choose(2);
  PlayUntil([&] { return bool(player->Find("LakeMichigan/Stage/Catch/Load")); });
  player->Watch(0.6f);
  std::int64_t counted = 0;
  for (const auto* bobber : player->FindAll<BobberMeter>()) counted += bobber->CurrentDisplayValue();
  EXPECT_EQ(FormatNumber(counted, "n0"), TextOf("Won/Number")) << "the first fish is counted on its bobber";
  player->Tap("LakeMichigan/Stage/Angler/Figure");
  ASSERT_TRUE(player->WaitUntil([&] { return bool(player->Find("LakeMichigan/Summary/Paper/Panel")); }));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(MarrelOzzoInCasinoTest, TellsWhatEachOfTwoWaysHasPaid) {
  const auto number = [&](const char* name) { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf(name)); };
  Open("MarrelOzzo");
  // The wager is taken off beforehand, so the later difference is the win alone and not the win
  // less the stake.
  const std::int64_t before =
      server.Coins() - Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
  server.DealNext({"free games, won twice"});
  ASSERT_TRUE(player->Tap("Spin"));
  PlayUntil([&] { return bool(player->Find("Tell/Several/Panel")); });
  player->Watch(0.8f);
  Look("marrel more games for two");
  PlayUntil([&] { return bool(player->Find("Summary/Winner/Panel/Several")); });
  player->Watch(0.8f);
  Look("marrel summary for two");
  // During the summary one way's share is still missing from WIN: if two ways bring 500 each, it
  // shows 500, and 1000 once the player is home.
  EXPECT_EQ(number("Win/Amount"), server.Coins() - before - number("Panel/Several/Each"))
      << "WIN has counted one of them";
  ComeHome();
  EXPECT_EQ(number("Win/Amount"), server.Coins() - before);
  ExpectTheBalanceOfTheServer();
}
