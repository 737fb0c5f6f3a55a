/*
 * Feeds server messages to the card collection model and checks what it keeps, what it announces
 * through its events and what it asks of the server. Messages merge into the state left by earlier
 * ones, so the order of steps within a test matters. Time moves through Wait, which takes a point
 * on the server's clock and returns the requests made meanwhile. An empty string therefore means
 * that the model stayed silent.
 */
#include "FromJson.h"
#include "casino/features/PromotionsTest.h"
#include "casino/model/features/ICardCollectModel.h"

namespace Vorq::Casino {
namespace {

using Message = CardCollectWidgetTooltipMessage;

// What the player has collected, as the server's messages leave it.
class CardCollectModelTest : public PromotionsTest {
 protected:
  static Ref<ICardCollectModel> Cards() { return Models().CardCollectModel(); }
  // An album with two sets of two cards, of which the player has so many: "2 0 1 1".
  static void SayCards(const std::string& counts, const std::string& rest = "",
                       const std::string& album = R"("id": "Zoo", "state": "active")") {
    // Counts fill the sets in order: "3 2 1 0" gives the first set cards with 3 and 2 copies, the
    // second set cards with 1 and 0.
    std::istringstream numbers(counts);
    std::vector<int> has(4);
    for (int& count : has) numbers >> count;
    const auto card = [&](size_t i) {
      // A card is flagged as new whenever it is held, even with three copies, so the model has to
      // sort out for itself what counts as new. The names run from 0 to 3 across both sets, so
      // card "2" is the first of the second set.
      return fmt::format(R"({{"numCollected": {}, "newlyCollected": {}, "name": "{}"}})", has[i], has[i] > 0, i);
    };
    // The text in album goes inside the album object, before its sets. The text in rest follows
    // the closed album list, so it must begin with a comma.
    Say("CardCollectUpdate", fmt::format(R"({{"albums": [{{{}, "cardSets": [
            {{"coinAward": 100, "cards": [{}, {}]}}, {{"coinAward": 200, "cards": [{}, {}]}}]}}]{}}})",
                                         album, card(0), card(1), card(2), card(3), rest));
  }
};

}  // namespace

TEST_F(CardCollectModelTest, KnowsWhatIsCompleteAndWhatIsSpare) {
  SayCards("3 2 1 0", R"(, "inventory": {"CardCollectBoosterPackSmall": 2, "CardCollectWildCard": 1})");
  const auto sets = Cards()->CurrentAlbumData().AlbumSets;
  EXPECT_TRUE(sets[0].CanBeCollected);
  EXPECT_FALSE(sets[1].Complete);
  EXPECT_EQ(sets[1].NewlyAcquiredCards, 1);
  EXPECT_EQ(sets[0].NewlyAcquiredCards, 0) << "what one has twice is not new";
  // Spare copies are those beyond the first: 3 copies leave 2 and 2 copies leave 1, which makes 3
  // spares spread over 2 different cards.
  EXPECT_EQ(Cards()->CurrentAlbumData().DuplicateCardCount, 3);
  EXPECT_EQ(Cards()->CurrentAlbumData().DuplicateCards.size(), 2u);
  EXPECT_EQ(Cards()->TooltipNotificationCount(), 2 + 1 + 3 + 1);
  // Indices count from zero but asset names from one, so set 1 and card 0 become Set2_Card1. The
  // album's id is put in lower case.
  EXPECT_EQ(Cards()->GetCardData("Zoo", 1, 0)->AssetData.AssetId(), "casino_cardcollect_album_zoo/Set2_Card1");

  // Each message says only what has changed, and maybe of something that is not there.
  Say("CardCollectUpdate", R"({"albums": [
      {"id": "Zoo", "cardSets": [{"index": 1, "cards": [{"index": 1, "numCollected": 1}, {"index": 7}]}, {"index": -1}]},
      {"id": "Sea", "state": "archived", "name": "Sea"}, {"id": "Zoo", "cardSets": [{"index": 0, "numCollected": 1}]}]})");
  // The second set had 1 and 0 copies; raising its last card to 1 completes it. For the first set,
  // numCollected stands on the set and not on a card, and so marks the reward as taken: still
  // complete, but no longer collectable. Card 7 and set -1 match nothing and must do no harm.
  const CardCollectAlbumData album = Cards()->CurrentAlbumData();
  EXPECT_EQ(album.Id, "Zoo") << "an old album does not take its place";
  EXPECT_EQ(Cards()->ArchivedAlbumsData().at(0).Name, "Sea");
  EXPECT_TRUE(album.AlbumSets[0].Complete && !album.AlbumSets[0].CanBeCollected);
  EXPECT_TRUE(album.AlbumSets[1].CanBeCollected);
  // The update named no award for this set, so the value from the first message has to survive.
  EXPECT_EQ(album.AlbumSets[1].CoinAward, 200);
  // The update carries no inventory either, which must not be read as an empty one.
  EXPECT_EQ(Cards()->AvailableBoosterPacks()[ProductDeliverableType::CardCollectBoosterPackSmall], 2);
  // A lookup out of range gives nothing: a set has two cards, so index 2 is one past the end. A
  // negative set and an unknown album are answered in the same way.
  EXPECT_FALSE(Cards()->GetCardData("Zoo", 0, 2));
  EXPECT_FALSE(Cards()->GetCardData("Zoo", -1, 0));
  EXPECT_FALSE(Cards()->GetCardData("Moon", 0, 0));
}

TEST_F(CardCollectModelTest, TellsWhatPacksWildcardsAndTradesBring) {
  Object ear;
  std::string heard;
  // Writes a card as name, "x", count and animator state, so "1x2" is card "1" held twice. A card
  // without a place in the album has no name and shows as "x1T", its extraTag coming out as the
  // animator state.
  const auto name = [](const CardCollectCardData& card) {
    return card.Name + "x" + std::to_string(card.CollectCount) + card.PromoAnimatorStateId;
  };
  Cards()->BoosterPackOpenedEvent.Add({&ear, [&](const std::vector<CardCollectCardData>& cards) {
                                         heard += "pack";
                                         for (const auto& card : cards) heard += " " + name(card);
                                       }});
  Cards()->WildCardUsedEvent.Add({&ear, [&](const CardCollectCardData& card) { heard += "wild " + name(card); }});
  Cards()->DuplicateCardsRedeemedEvent.Add({&ear, [&](const auto& cards, std::int64_t coins) {
                                              heard += fmt::format("trade {} for {}", cards.size(), coins);
                                            }});
  Cards()->SetCollectedEvent.Add({&ear, [&](const auto& cardSet) { heard += std::to_string(cardSet.CoinAward); }});
  // Each case gives a command, its data, the text the listeners must put together and the requests
  // that must follow. Entries that point outside the album are dropped from packs and wildcards,
  // yet a trade counts both of its entries although one has the indices -1. The second pack holds
  // card "3", of which the album still shows 0 copies; it is announced with a count of 1.
  const struct {
    const char *command, *data, *says, *asks;
  } cases[] = {
      {"cardcollect/open/cardpack",
       R"({"cards": [{"setIndex": 0, "cardIndex": 1}, {"setIndex": 5, "cardIndex": 0}, {"setIndex": -1, "extraTag": "T"}]})",
       "pack 1x2 x1T", ""},
      {"cardcollect/open/cardpack", R"({"cards": [{"setIndex": 1, "cardIndex": 1}]})", "pack 3x1",
       ""},  // before its album
      {"cardcollect/open/cardpack", "{}", "pack", ""},
      {"cardcollect/use/wildcard", R"({"cards": [{"setIndex": 1, "cardIndex": 0}, {"setIndex": 1, "cardIndex": 9}]})",
       "wild 2x1", "cardcollect/clear/newcards"},
      {"CardCollectDuplicateCardRewards",
       R"({"cards": [{"setIndex": 0, "cardIndex": 0}, {"setIndex": -1, "cardIndex": -1, "cardCount": 2}], "coinReward": 50})",
       "trade 2 for 50", ""},
      {"cardcollect/collect/setreward", R"({"albumId": "Zoo", "setIndex": 1})", "200", ""},
      {"cardcollect/collect/setreward", R"({"albumId": "Zoo", "setIndex": 2})", "", ""},
      {"cardcollect/collect/setreward", R"({"albumId": "Moon", "setIndex": 1})", "", ""},
  };
  SayCards("3 2 1 0");
  // Empties the list of requests, so that the first case is not blamed for what the album message
  // may have caused.
  Server().TakeRequests();
  for (const auto& c : cases) {
    SCOPED_TRACE(c.data);
    heard.clear();
    Say(c.command, c.data);
    EXPECT_EQ(heard, c.says);
    EXPECT_EQ(Server().TakeRequests(), c.asks);
  }
}

// Which the server may say in a word.
TEST_F(CardCollectModelTest, NothingIsToBeHadFromAnOldAlbum) {
  Object ear;
  int closed = 0;
  Cards()->AlbumExpiredEvent.Add({&ear, [&] { ++closed; }});
  SayCards("1 1 0 0");
  // Only the state is sent for Zoo, without sets. The sets already held must be marked archived
  // from that alone, and the expiry is announced once.
  Say("CardCollectUpdate", R"({"albums": [{"id": "Zoo", "state": "archived"}, {"id": "Sea"}]})");
  EXPECT_EQ(closed, 1) << "nobody goes on looking at it";
  const auto album = Cards()->GetAlbumData("Zoo");
  for (const CardCollectAlbumSetData& cardSet : album->AlbumSets) EXPECT_TRUE(cardSet.Archived);
}

TEST_F(CardCollectModelTest, AsksForTheNextAlbumOnceItsTimeIsUp) {
  // Two deadlines are set: the promotion ends after a minute, the album after an hour. Each of
  // them leads to a request of its own, one second late.
  SayCards("1 0 0 0", fmt::format(R"(, "expirationTime": {})", hour));
  Say("CardCollectPromoActivatedEvent",
      fmt::format(R"({{"promoType": "10XPrize", "expiryTime": {}, "accountId": "ann"}})", minute));
  EXPECT_EQ(Cards()->ActivePromotionType(), CardCollectPromoType::TenXPrize);
  EXPECT_EQ(Wait(minute), "") << "the server's clock may be a little behind";
  EXPECT_EQ(Wait(minute + 1000), "account/promo/refresh");
  EXPECT_FALSE(Cards()->ActivePromotionType());
  EXPECT_EQ(Wait(hour), "");
  EXPECT_EQ(Wait(hour + 1000), "account/promo/refresh");
  EXPECT_EQ(Wait(2 * hour), "") << "it has asked";
  Say("account/authenticate", "{}");
  // The clock already stands at two hours, so this wait only gives the model a chance to act.
  // Signing in again has lifted the block on a second request.
  EXPECT_EQ(Wait(2 * hour), "account/promo/refresh") << "the answer got lost with the line";
  Say("account/promo/refresh", R"({"promoId": "CardCollect"})");
  // A new album with a later expiry arms the request again; it falls due one second after three
  // hours.
  SayCards("0 0 0 0", fmt::format(R"(, "expirationTime": {})", 3 * hour), R"("id": "Sea")");
  EXPECT_EQ(Wait(3 * hour + 1000), "account/promo/refresh");
}

TEST_F(CardCollectModelTest, APromotionEndsAlsoWhenItsAlbumDoesNot) {
  // No expirationTime is given here, so the refresh can come from the promotion alone.
  SayCards("1 0 0 0");
  Say("CardCollectPromoActivatedEvent",
      fmt::format(R"({{"promoType": "10XPrize", "expiryTime": {}, "accountId": "ann"}})", minute));
  EXPECT_EQ(Wait(minute + 1000), "account/promo/refresh");
  EXPECT_FALSE(Cards()->ActivePromotionType());
}

// While he pays in another app, messages are read and nothing else happens.
TEST_F(CardCollectModelTest, WhatEndsAsNewsArriveEndsAllTheSame) {
  const std::string end = fmt::format(R"(, "expirationTime": {})", hour);
  SayCards("1 0 0 0", end);
  Say("CardCollectPromoActivatedEvent",
      fmt::format(R"({{"promoType": "10XPrize", "expiryTime": {}, "accountId": "ann"}})", minute));
  for (const std::int64_t late : {2 * minute, 2 * hour}) {
    // Moves the clock without letting the model run, so the next message arrives before it has
    // noticed that anything ended. Two minutes passes the promotion's end, two hours the album's
    // as well.
    Models().UpdateServerTime(late);
    SayCards("2 0 0 0", end);
    EXPECT_EQ(Wait(late), "account/promo/refresh");
    EXPECT_FALSE(Cards()->ActivePromotionType());
    // Repeats the expiry that has already been handled. It must not set off a second request.
    SayCards("2 0 0 0", end);
    EXPECT_EQ(Wait(late), "") << "it has asked";
  }
}

// It needs no popup of its own, and nobody collects from it any more.
TEST_F(CardCollectModelTest, AWorthlessAlbumMakesRoomForTheNext) {
  Models().NetworkDataReceivedHandler(FromJson(
      R"({"type": "EVENT", "command": "CardCollectPendingSetReward", "data": {"albumId": "Zoo", "setIndex": 0}})"));
  EXPECT_TRUE(IsQueued("CardCollectPendingSetReward"));
  // With a reward of 0 coins the queued set reward of the same album is thrown out, and the popup
  // for the next album is queued.
  Say("CardCollectExpirationPopup", R"({"coinReward": 0, "albumId": "Zoo", "nextAlbumId": "Sea"})");
  EXPECT_FALSE(IsQueued("CardCollectPendingSetReward"));
  EXPECT_TRUE(IsQueued("TriggerCardCollectNewAlbumStartedPopup"));
}

TEST_F(CardCollectModelTest, TellsEachPieceOfNewsOnce) {
  // Clearing counts as having told the player, so the message must be read first.
  const auto next = [] {
    const Message message = Cards()->TooltipMessage();
    Cards()->ClearTooltip();
    return message;
  };
  // Trading opens only after an hour, which keeps the news about duplicates out of the first steps
  // although a card is held twice.
  const std::string noTrade = fmt::format(R"(, "tradeInTime": {})", hour);
  Say("GenericAccountConfig", R"({"cardCollectUnlockLevel": 5})");
  SayCards("1 0 0 0", noTrade);
  EXPECT_EQ(next(), Message::FeatureLocked);
  EXPECT_EQ(Cards()->TooltipNotificationCount(), 0);
  // Level 5 is the unlock level set above; from here on the model has news to tell.
  Say("LevelUp", R"({"player": {"accountId": "ann", "level": 5}})");

  SayCards("2 0 1 0", noTrade + R"(, "inventory": {"CardCollectBoosterPackLarge": 1})");
  const auto queued = [] {
    return std::ranges::count(Models().WidgetModel()->QueuedTooltips(), WidgetType::CardCollect);
  };
  // A pack and a new card are two pieces of news, but they share one tooltip in the queue.
  EXPECT_EQ(queued(), 1);
  EXPECT_EQ(next(), Message::WhatsNew) << "a pack and a new card";
  EXPECT_EQ(queued(), 0) << "a tooltip would have nothing to say";
  SayCards("2 0 1 0", noTrade);
  EXPECT_EQ(next(), Message::CardPackBetUp);
  Wait(hour);
  SayCards("2 0 1 0");
  EXPECT_EQ(next(), Message::None) << "not before there is another pack";
  // Trading has been possible since the hour passed, but it is mentioned only after a pack has
  // been opened.
  Say("cardcollect/open/cardpack", "{}");
  EXPECT_EQ(next(), Message::DuplicatesAvailable);
  Say("machine/info", "{}");
  EXPECT_EQ(next(), Message::CardPackBetUp) << "each game says it once more";
}

}  // namespace Vorq::Casino
