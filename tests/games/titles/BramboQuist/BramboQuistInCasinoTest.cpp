#include "../TitleInCasino.h"
#include "games/titles/BramboQuist/horoscope/HoroscopePickBonusPresentation.h"
#include "games/titles/BramboQuist/topstory/BQTTop5Stories.h"
#include "games/titles/BramboQuist/topstory/BQTWorldRecordPickController.h"

namespace Games::BramboQuist {

// To be looked at: build/road/brambo *.png.
class BramboQuistInCasinoTest : public TitleInCasino {
 protected:
  std::int64_t Win() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Win/Amount")); }
  // What the player knows of his coins: the balance, and what WIN says.
  std::string ShownCoins() {
    const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
    return TextOf("Coins") + ", won " + (won.color.a > 0 ? won.text : "nothing");
  }
  std::int64_t CoinsBefore() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")) - Win(); }
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 60);
  }
  std::string Saved() {
    for (const auto& story : player->FindAll<IPickController>()) {
      if (story->FeatureName().starts_with("Round") || !story->HasRequiredData()) continue;
      return story->PowerhitData().ToString();
    }
    return "";
  }
};

// Five stories in a row, each with its page, and then what all of them have paid.
TEST_F(BramboQuistInCasinoTest, PrintsTheWholePaper) {
  Deal("BramboQuist", "the whole paper");
  std::set<std::string> seen;
  for (int i = 0; i < 900 && !player->Find("Summary/Panel/Sum"); ++i) {
    player->Watch(0.2f);
    const auto place = GameLocationManager::Instance()->Data();
    if (player->Find("NextPage/Page") && seen.insert("page " + place->NextLocation).second) {
      player->Watch(1);
      Look("brambo page " + place->NextLocation);
    }
    if (OpenPicks().empty()) continue;
    const std::string story = Saved().substr(0, 16);
    if (seen.insert(story).second) Look(fmt::format("brambo story {}", seen.size()));
    player->Tap(OpenPicks().front()->GameObject());
    if (seen.insert("picked " + story).second) {
      player->Watch(1.5f);
      Look(fmt::format("brambo picked {}", seen.size()));
    }
  }
  ASSERT_TRUE(player->Find("Summary/Panel/Sum"));
  player->Watch(0.3f);
  Look("brambo summary");
  const std::int64_t sum = Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Summary/Panel/Sum"));
  EXPECT_GT(sum, 0);
  ComeHome();
  EXPECT_GE(Win(), sum);
  ExpectTheBalanceOfTheServer();
}

// The app is closed after the first pick of each story. The same pick is there again, and the story goes on. It is
// paid, but the player has yet to see how much.
TEST_F(BramboQuistInCasinoTest, FindsEveryStoryAgain) {
  for (const std::string story :
       {"heart-throbs", "a record", "operations", "paparazzi", "a crown that is found late"}) {
    Deal("BramboQuist", story);
    ASSERT_TRUE(AwaitPicks()) << story;
    player->Tap(OpenPicks().at(1)->GameObject());
    player->Watch(0.4f);
    const std::string saved = Saved(), coins = ShownCoins();
    Kill();
    Open("BramboQuist");
    EXPECT_EQ(Saved(), saved) << story;
    EXPECT_EQ(ShownCoins(), coins) << story;
    Look("brambo again " + story);
    ComeHome();
    ExpectTheBalanceOfTheServer();
    Kill();
  }
}

TEST_F(BramboQuistInCasinoTest, AsksAgainForASignThatWasRefused) {
  Deal("BramboQuist", "a horoscope");
  ASSERT_TRUE(AwaitPicks());
  server.RefuseNext("machine/spin");
  player->Tap(OpenPicks().at(4)->GameObject());
  ComeBackAfterARefusal();
  ASSERT_TRUE(AwaitPicks());
  ComeHome();
  EXPECT_GT(Win(), 0);
  ExpectTheBalanceOfTheServer();
}

TEST_F(BramboQuistInCasinoTest, FindsTheHoroscopeAgain) {
  Deal("BramboQuist", "a horoscope");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.5f);
  Look("brambo horoscope");
  player->Tap(OpenPicks().at(4)->GameObject());
  player->Watch(3);
  Look("brambo foretold");
  player->Watch(8);
  Look("brambo ring");
  const auto Ring = [&]() -> HoroscopePickAnimationController& {
    return *player->FindAll<HoroscopePickAnimationController>().front();
  };
  // WIN and the balance count side by side, and may be some coins apart for a moment.
  ASSERT_TRUE(player->WaitUntil([this] { return CoinsBefore() == 99'800; }, 5));
  const auto rounds = Ring().ZodiacSignRounds;
  const std::string sum = Ring().SummaryValue1->text;
  const std::int64_t before = CoinsBefore();
  Kill();
  Open("BramboQuist");
  EXPECT_EQ(Ring().playerSelectedIndex, 4);
  EXPECT_EQ(Ring().ZodiacSignRounds, rounds);
  EXPECT_EQ(Ring().SummaryValue1->text, sum);
  EXPECT_EQ(CoinsBefore(), before) << "the balance has what WIN has counted, and nothing else";
  for (const int sign : {3, 4, 5}) {
    EXPECT_EQ(player->Find(fmt::format("Signs/Sign{}/Face/Shade", sign)) != nullptr, sign != 4) << "he has picked";
  }
  Look("brambo ring again");
  ComeHome();
  EXPECT_GE(Win(), Integration::CoinUtils::ConvertCoinStringToNumber(sum));
  ExpectTheBalanceOfTheServer();
}

// He comes back to the end of one whose last turn has brought nothing. The turns before it count all the same, and the
// next horoscope begins with its first one.
TEST_F(BramboQuistInCasinoTest, CountsEachTurnOfEachHoroscope) {
  Deal("BramboQuist", "a horoscope");
  ASSERT_TRUE(AwaitPicks());
  player->Tap(OpenPicks().at(4)->GameObject());
  ASSERT_TRUE(player->WaitFor("Summary/Panel", 120));
  const int last = player->FindAll<HoroscopePickAnimationController>().front()->RoundCount() - 1;
  Kill();
  server.DistortNext("machine/info", "data.lastSpin.SpinResult.HoroscopeBonusParameters.Rounds." + std::to_string(last),
                     R"({"ZodiacSigns": [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], "ZodiacWin": []})");
  Open("BramboQuist");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  const std::int64_t before = server.Coins();
  PlayToTheEnd("a horoscope");
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(Win(), server.Coins() - before + 200);
}

}  // namespace Games::BramboQuist
