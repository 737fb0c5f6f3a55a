#include "../TitleInCasino.h"
#include "foundation/buttons/AnalyticButton.h"
#include "games/core/media/music/MultiLevelMusicController.h"
#include "games/titles/JorvaneProg/MinigameTransition.h"

namespace Games::JorvaneProg {

class JorvaneProgInCasinoTest : public TitleInCasino {
 protected:
  bool IsOnTheWay() { return player->FindAll<JorvaneProgDelayedTransition>().front()->IsAwaited(); }
  // By something that is only there.
  bool IsIn(const char* thing) { return player->Find(thing) && !IsOnTheWay(); }
  int Music() { return player->FindAll<Shared::MultiLevelMusicController>().front()->CurrentMusicLevel(); }
  // From the shop where he is, or from the street, into the next one or home.
  void GoOn(const char* where, bool isInAHurry) {
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          if (!IsOnTheWay()) Practice::TakesWhatIsOffered(*player);
          return IsOnTheWay();
        },
        120, 0.1f));
    if (isInAHurry) {
      Input::Press(0, glm::vec2(Screen::Size()) / 2.0f);
      player->Watch(0.1f);
      Input::Release(0, glm::vec2(Screen::Size()) / 2.0f);
      EXPECT_TRUE(IsIn(where));
    } else {
      player->Watch(0.7f);
      Look(std::string("shops to ") + where);
    }
    ASSERT_TRUE(player->WaitUntil([&] { return IsIn(where); }, 5));
    player->Watch(0.1f);
  }
};

// Once he watches the way, and once he skips it: he comes to the same, and has the same in the end. To be looked at:
// build/road/shops *.png.
TEST_F(JorvaneProgInCasinoTest, GoesFromShopToShopAndHome) {
  Open("JorvaneProg");
  for (const bool isInAHurry : {false, true}) {
    SCOPED_TRACE(isInAHurry);
    server.DealNext({"wash and hair"});
    ASSERT_TRUE(player->Tap("Spin"));
    for (const char* shop : {"CarWashEye", "BarberEye"}) {
      GoOn(shop, isInAHurry);
      if (HasFatalFailure()) return;
      EXPECT_FALSE(player->Find("List"));
      EXPECT_EQ(Music(), 3);
    }
    GoOn("List", isInAHurry);
    ComeHome();
    EXPECT_EQ(Music(), 2);
    EXPECT_TRUE(player->Find("Beside/Bag")) << "he has brought something";
    const auto isOpen = [&] { return player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState(); };
    EXPECT_TRUE(player->WaitUntil(isOpen, 12));
    ExpectTheBalanceOfTheServer();
    Look("shops home");
  }
}

// WIN says it before the lion asks him to sit down.
TEST_F(JorvaneProgInCasinoTest, CountsWhatTheSpinHasWonBeforeHeGoesIntoAShop) {
  Open("JorvaneProg");
  const auto coins = [&](const char* meter) {
    return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf(meter));
  };
  const std::int64_t before = server.Coins();
  server.DealNext({"win and hair"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return IsIn("BarberEye"); }));
  EXPECT_EQ(coins("Win/Amount"), server.Coins() - before + coins("Bet/Amount"));
  ComeHome();
  EXPECT_EQ(coins("Win/Amount"), server.Coins() - before + coins("Bet/Amount"));
  ExpectTheBalanceOfTheServer();
}

// The list rolls to what he has won, and back before the next spin.
TEST_F(JorvaneProgInCasinoTest, MarksOnTheListWhatHasWon) {
  Deal("JorvaneProg", "win");
  AwaitTheEndOfTheSpin();
  player->Watch(2);
  EXPECT_GT(player->Find("Rows")->localPosition.y, 300) << "what pays least stands at the end";
  Look("shops list");
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_EQ(player->Find("Rows")->localPosition.y, 0);
  AwaitTheEndOfTheSpin();
  server.DealNext({"jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("ProgHoliday/Marker")->Get<Image>()->color.a > 0.5f; }));
  player->Watch(1);
  Look("shops jackpot");
  ComeHome();
  Look("shops jackpot home");
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::JorvaneProg
