/*
 * Tells the sticker card model of cards as the server would, then checks the count of unseen
 * stickers, the popup waiting in the event queue and the request sent when a card runs out. The
 * model keeps its state from one message to the next within a test, so the order of the messages
 * is part of each case.
 */
#include "casino/features/PromotionsTest.h"
#include "casino/model/features/IStickerCardModel.h"

namespace Vorq::Casino {
namespace {

class StickerCardModelTest : public PromotionsTest {
 protected:
  static Ref<IStickerCardModel> Card() { return Models().StickerCardModel(); }
  // The card always has 10 places, so a larger count means a full card with stickers left over.
  static void SayCard(int count, std::int64_t coins = 500, std::int64_t end = hour) {
    Say("StickerCardUpdate",
        fmt::format(R"({{"themeId": "Garden", "coinsAmount": {}, "expiryTime": {}, "total": 10, "count": {}}})", coins,
                    end, count));
  }
  // The tests count on a popup being gone once it was taken: a second call gives false until
  // another is queued.
  static bool TakePopup() {
    return bool(Models().EventQueueModel()->GetQueuedEventByType("TriggerStickerCardPopup", true));
  }
};

}  // namespace

TEST_F(StickerCardModelTest, CountsWhatThePlayerHasNotSeen) {
  // The rows build on each other. 3 is the first count heard, so nothing is pending; 5 adds 2 and
  // 9 adds 4. 12 adds only 1, since the card ends at 10. The award before is that of the previous
  // message, or the card's own for the first.
  const struct {
    int count, pending;
    std::int64_t coins, before;
  } cases[] = {{3, 0, 500, 500}, {5, 2, 600, 500}, {9, 4, 600, 600}, {12, 1, 700, 600}};
  for (const auto& c : cases) {
    SayCard(c.count, c.coins);
    EXPECT_EQ(Card()->PendingStickerCount(), c.pending) << c.count;
    EXPECT_EQ(Card()->PreviousEstimatedCoinAward(), c.before) << c.count;
  }
  Card()->ClearPendingValues();
  EXPECT_EQ(Card()->PendingStickerCount(), 0);
  // Clearing the pending values leaves this number alone: it is still the 1 from the last row.
  EXPECT_EQ(Card()->StickersAcquiredInLastPurchaseThisSession(), 1);

  SayCard(2);  // what did not fit on the full one
  Say("account/login/collect", R"({"actionType": "StickerCard"})");
  EXPECT_EQ(Card()->PendingStickerCount(), 2);
  EXPECT_TRUE(TakePopup());
}

// The server may pay for the full one before it tells of the next.
TEST_F(StickerCardModelTest, ShowsTheNextCardOnlyWhenThereIsSomethingOnIt) {
  for (const int left : {0, 2}) {
    SayCard(10);
    Say("account/login/collect", R"({"actionType": "StickerCard"})");
    // The full card is paid, but no news of the next one has come, so there is nothing to show
    // yet.
    EXPECT_FALSE(TakePopup()) << "it would show the full one again";
    SayCard(left);
    EXPECT_EQ(TakePopup(), left > 0);
  }
  EXPECT_EQ(Card()->PendingStickerCount(), 2);

  // 25 stickers fill the first card and leave 15. Here the next card is announced before the
  // payment, so the popup is due as soon as the payment is in.
  SayCard(25);
  SayCard(15);
  Say("account/login/collect", R"({"actionType": "StickerCard"})");
  EXPECT_TRUE(TakePopup()) << "the next is full, too";
}

TEST_F(StickerCardModelTest, ACardWithoutAnEndIsNeverLost) {
  Say("StickerCardUpdate", R"({"total": 10, "count": 4})");
  EXPECT_EQ(Wait(hour), "") << "it has asked for an empty one";
  EXPECT_FALSE(TakePopup());
}

TEST_F(StickerCardModelTest, WarnsBeforeACardIsLost) {
  SayCard(0);
  // Wait takes a point on the clock, not a span, which is why Wait(0) below can turn it back.
  Wait(2 * hour);
  EXPECT_FALSE(TakePopup()) << "there was nothing to lose";
  Wait(0);
  SayCard(4);
  // The warning is due exactly five minutes before the end; one tick earlier there must be none.
  Wait(hour - 5 * minute - 1);
  EXPECT_FALSE(TakePopup());
  Wait(hour - 5 * minute);
  EXPECT_TRUE(TakePopup());
  EXPECT_EQ(Wait(hour - 1), "");
  EXPECT_EQ(Wait(hour), "account/promo/refresh");
  EXPECT_EQ(Wait(hour + minute), "") << "it has asked";
  EXPECT_FALSE(TakePopup());
  SayCard(0, 500, 9 * hour);
  Say("account/promo/refresh", R"({"promoId": "StickerCard"})");
  EXPECT_TRUE(Card()->CardExpiredThisSession());

  SayCard(4, 500, 9 * hour);
  EXPECT_EQ(Wait(9 * hour), "account/promo/refresh");
  Say("account/promo/refresh", R"({"promoId": "StickerCard"})");
  // The answer came without a new card, and the old one is still past its end. Asking again on
  // that ground would repeat for as long as the new card is missing.
  EXPECT_EQ(Wait(9 * hour + 1), "") << "the new card may come after the answer";
}

TEST_F(StickerCardModelTest, ShowsTheCardInItsThemeWhenTheServerDoesNotNameItAgain) {
  SayCard(4);
  // The event brings only a count. The theme Garden has to come from the card told of before, or
  // the popup would lack its bundle.
  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "EVENT", "command": "TriggerStickerCardPopup", "requestId": "1", "data": {"count": 5}})"));
  const auto popup = Models().EventQueueModel()->GetQueuedEventByType("TriggerStickerCardPopup", true);
  ASSERT_TRUE(popup);
  EXPECT_EQ(std::ranges::count(popup->AssetBundleDependencies(), "stickercard_theme_garden"), 1);
}

}  // namespace Vorq::Casino
