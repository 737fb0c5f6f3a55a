#include "games/titles/CorVandi/CRVMovingWildOverlays.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;
using Games::CorVandi::CRVMovingWildOverlays;

class CorVandiInCasinoTest : public TitleInCasino {
 protected:
  CRVMovingWildOverlays& Donkeys() { return *player->FindAll<CRVMovingWildOverlays>().at(0); }
  bool HaveLanded() { return Donkeys().wildsCompletedMove->Passes(); }
  // Where they are seen, and how many there are.
  std::string Places() {
    std::string places;
    for (const auto& wild : Donkeys().WildLocationList()) {
      if (!wild.wildObject->ActiveInScene()) continue;
      const auto place = wild.wildObject->localPosition;
      places += fmt::format("{:.0f},{:.0f} x{} ", place.x, place.y, wild.multiplierValue);
    }
    return places;
  }
  void SpinFor(const std::string& outcome, const std::string& picture, float after) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(after);
    Look("donkeys " + picture);
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
};

TEST_F(CorVandiInCasinoTest, DonkeysAreWhereTheyWereTheNextDay) {
  Deal("CorVandi", "a reel full of donkeys");
  ASSERT_TRUE(player->WaitUntil([&] { return !HaveLanded(); }, 5));
  player->Watch(0.4f);
  Look("donkeys leap");
  ASSERT_TRUE(player->Tap("Spin"));  // in a hurry
  player->Watch(0.3f);
  EXPECT_TRUE(HaveLanded());
  Look("donkeys at once");
  AwaitTheEndOfTheSpin();
  Look("donkeys fill a reel");
  const std::string places = Places();
  EXPECT_EQ(std::ranges::count(places, 'x'), 3) << places;
  EXPECT_EQ(Donkeys().ReelsWithExpandingWilds().size(), 1);
  Kill();
  Open("CorVandi");
  EXPECT_EQ(Places(), places);
  EXPECT_EQ(Donkeys().ReelsWithExpandingWilds().size(), 1);
  Look("donkeys the next day");
  ExpectTheBalanceOfTheServer();
}

// What is in the coins comes with the next spin, whatever chance says.
TEST_F(CorVandiInCasinoTest, CoinsLetTheHerdOut) {
  Open("CorVandi");
  SpinFor("three coins, one beneath a donkey", "in coins", 4.2f);
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !HaveLanded(); }, 5));
  player->Watch(0.35f);
  Look("donkeys break out");
  ASSERT_TRUE(player->WaitUntil([&] { return HaveLanded(); }, 5));
  EXPECT_EQ(Donkeys().WildLocationList().size(), 12);
  AwaitTheEndOfTheSpin();
  Look("donkeys everywhere");
  ExpectTheBalanceOfTheServer();
}

TEST_F(CorVandiInCasinoTest, ShowsWhatIsSpecial) {
  Open("CorVandi");
  SpinFor("a king stack above", "in a king stack", 4.1f);
  SpinFor("a king stack below", "in a king stack below", 4.1f);
  SpinFor("the golden carrot", "and a carrot", 4.6f);
  SpinFor("good win", "win", 5.2f);
}
