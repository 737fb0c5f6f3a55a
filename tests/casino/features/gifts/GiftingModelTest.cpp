/*
 * Sends gift and friend messages to the gifting model and checks how it sorts, locks, releases and
 * removes the entries of its lists. The fixture builds the messages and turns a list into a short
 * string, so one comparison covers order, presence and whether an entry can be taken. A counter on
 * the collected event shows that a gift is credited once, whatever the server repeats. The lists
 * are fetched anew for each check, because messages and passing time change them.
 */
#include "FromJson.h"
#include "casino/features/PromotionsTest.h"
#include "casino/features/gifts/GiftListItems.h"

namespace Vorq::Casino {
namespace {

class GiftingModelTest : public PromotionsTest {
 protected:
  GiftingModelTest() {
    Models().GiftingModel()->GiftCollectedEvent.Add({&stage, [this] { ++collected; }});
  }
  // With so many gifts that may still be taken today.
  void Begin(int allowed, const std::string& gifts = "[]") {
    // Ann can receive a gift and be asked for help, Bo can do neither. This shows who is left out
    // of a list and who is merely locked.
    Say("account/login/guest", fmt::format(R"({{"gifting": {{"maxCollectsPerDay": 30, "numAllowedToCollect": {},
        "numCasinoGifts": 1, "gifts": {}, "playingFriends": [
          {{"fbId": "ann", "name": "Ann", "level": 3, "canGift": true, "canAskForHelp": true}},
          {{"fbId": "bo", "name": "Bo", "level": 4, "canGift": false, "canAskForHelp": false}} ] }} }})",
                                           allowed, gifts));
  }
  static std::string Gift(const std::string& id, const std::string& type = "Gift", const std::string& more = "") {
    return fmt::format(R"({{"id": "{}", "type": "{}", "coins": 500, "fromName": "Ann", "fromFbId": "ann"{}}})", id,
                       type, more);
  }
  // The allowed number is what remains for today after this answer, not what was taken.
  static void Answer(const std::string& id, bool success, int allowed = 5) {
    Say("gift/collect",
        fmt::format(R"({{"numAllowedToCollect": {}, "results": [ {{"giftId": "{}", "success": {}}} ]}})", allowed, id,
                    success));
  }
  // Those that wait, in their order; in brackets while they cannot be taken.
  static std::string List(const GiftList& list) {
    std::string text;
    for (const auto& item : list) {
      // An entry without an id is written as "-". "(-) (a) b" therefore reads as a locked entry
      // without id, a locked gift a and a free gift b.
      const std::string name = item->ItemId.empty() ? "-" : item->ItemId;
      text += (text.empty() ? "" : " ") + (item->CanSelect ? name : "(" + name + ")");
    }
    return text;
  }
  static std::string Gifts() { return List(Models().GiftingModel()->CollectGiftList()); }
  static std::string Help() { return List(Models().GiftingModel()->HelpList()); }

  int collected = 0;
};

}  // namespace

TEST_F(GiftingModelTest, SortsWhatComesIntoItsLists) {
  // Sent as b, a, h, c but listed by kind: casino gift, friend's gift, then invitation. The help
  // gift goes to the other list, ahead of Ann, who can be asked; Bo does not appear there.
  Begin(5, "[" + Gift("b", "Invite") + "," + Gift("a") + "," + Gift("h", "HelpGift") + "," + Gift("c", "CasinoGift") +
               "]");
  EXPECT_EQ(Gifts(), "c a b");
  EXPECT_EQ(Help(), "h ann");
  EXPECT_EQ(List(Models().GiftingModel()->SendGiftList()), "ann (bo)");
  EXPECT_TRUE(Models().GiftingModel()->CollectGiftList()[1].As<CollectFriendGiftModel>()->CanGiftBack);
  Say("GiftReceived", Gift("a"));
  Say("HelpRequestReceived", Gift("r", "HelpRequest"));
  Say("ReferralRewardReceived", Gift("s", "ReferralRewardAccepted", R"(, "message": "ShareJackpot")"));
  // A gift of an unknown type is dropped and does not show up in the list.
  Say("GiftReceived", Gift("x", "SomethingElse"));
  EXPECT_EQ(Gifts(), "c a b s") << "what is there already does not come twice";
  EXPECT_EQ(Help(), "h r ann");

  Begin(0, "[" + Gift("a") + "," + Gift("b", "Invite") + "," + Gift("c", "CasinoGift") + "]");
  EXPECT_EQ(Gifts(), "(c) (a) b") << "enough for today, but an invitation is no gift";
}

TEST_F(GiftingModelTest, KeepsTheTicksWhenTheServerNamesTheFriendsAgain) {
  // Looks Ann up again at each call, so the check sees the entry as it is after the second
  // message.
  const auto ann = [] { return Models().GiftingModel()->SendGiftList().at(0); };
  Begin(5);
  ann()->Selected = true;
  Begin(5);
  EXPECT_TRUE(ann()->Selected);
}

// However many gifts of his wait.
TEST_F(GiftingModelTest, AFriendIsThankedOnceADay) {
  Begin(5, "[" + Gift("a") + "," + Gift("b") + "]");
  const auto canThankFor = [](size_t gift) {
    return Models().GiftingModel()->CollectGiftList().at(gift).As<CollectFriendGiftModel>()->CanGiftBack;
  };
  // Gifts a and b are at 1 and 2, because the entry without id takes place 0. One successful send
  // to Ann ends the thanks for both.
  EXPECT_TRUE(canThankFor(1) && canThankFor(2));
  Say("gift/send", R"({"results": [{"fbId": "ann", "success": true}]})");
  EXPECT_FALSE(canThankFor(1) || canThankFor(2));
}

// Each gift pays once, and whatever went wrong can be tried again.
TEST_F(GiftingModelTest, OutlivesAnswersThatRefuseRepeatOrNeverCome) {
  const auto take = [](const std::string& id) {
    GiftList items;
    for (const auto& item : Models().GiftingModel()->CollectGiftList()) {
      if (item->ItemId == id) items.push_back(item);
    }
    Models().GiftingModel()->AwaitAnswer(items);
  };
  Begin(5, "[" + Gift("a") + "," + Gift("b") + "," + Gift("c") + "]");
  take("a");
  // While the answer is awaited, the gift stays in the list but is locked, so it cannot be taken
  // twice.
  EXPECT_EQ(Gifts(), "(-) (a) b c");
  Answer("a", true, 4);
  // The same answer again: the gift is already gone, so the counter stays at 1.
  Answer("a", true, 4);
  EXPECT_EQ(Gifts(), "(-) b c");
  EXPECT_EQ(collected, 1);
  // Derived from the day's limit of 30 less the 4 that the server still allows.
  EXPECT_EQ(Models().GiftingModel()->GiftsCollected(), 26);

  take("b");
  // A refusal unlocks the gift without counting it. The error further down must do the same,
  // though it names no gift.
  Answer("b", false);
  EXPECT_EQ(Gifts(), "(-) b c");
  take("b");
  Models().NetworkErrorReceivedHandler(FromJson(R"({"command": "gift/collect", "data": {"error": "Busy"}})"));
  EXPECT_EQ(Gifts(), "(-) b c");
  take("b");
  // At 60 frames a second this is nine seconds, and the gift is still locked. Two seconds more
  // release it without an answer.
  Frames(60 * 9);
  EXPECT_EQ(Gifts(), "(-) (b) c");
  Frames(60 * 2);
  EXPECT_EQ(Gifts(), "(-) b c");
  EXPECT_EQ(collected, 1);
  // An answer that comes after the release still removes the gift. The remaining 0 locks c.
  Answer("b", true, 0);
  EXPECT_EQ(collected, 1) << "the last one of the day";
  EXPECT_EQ(Gifts(), "(-) (c)") << "which waits until tomorrow";
  // Signing in renews the allowance without sending a gift list, so the gift already held must
  // stay and become free.
  Say("account/authenticate",
      R"({"gifting": {"maxCollectsPerDay": 30, "numAllowedToCollect": 30, "numCasinoGifts": 0}})");
  EXPECT_EQ(Gifts(), "(-) c");
}

TEST_F(GiftingModelTest, KeepsTheMysteryPrizeForItsDay) {
  const auto state = [] { return Models().GiftingModel()->ToolTipState(); };
  Begin(5);
  Wait(minute);
  // It can be collected from one hour and expires at two. At minute 1 it is listed but locked.
  Say("DailyBonusMysteryHit", Gift("m", "MysteryBonus", R"(, "collectTime": 3600000, "expiryTime": 7200000)"));
  EXPECT_EQ(Gifts(), "(-) (m)");
  EXPECT_EQ(state(), GiftingToolTipState::Disabled);
  Wait(hour);
  EXPECT_EQ(Gifts(), "(-) m");
  // Being ready is not enough for the tooltip: it appears after the player leaves a machine and
  // goes off again when machine information arrives.
  Say("machine/exit", "{}");
  EXPECT_EQ(state(), GiftingToolTipState::DailyMysteryCollect);
  Say("machine/info", "{}");
  EXPECT_EQ(state(), GiftingToolTipState::Disabled);
  Wait(5 * hour);
  EXPECT_EQ(Gifts(), "(-)") << "a clock that jumps ends it, too";
  // The clock stands at five hours, so this prize has expired on arrival and must not be listed.
  Say("DailyBonusMysteryHit", Gift("n", "MysteryBonus", R"(, "collectTime": 3600000, "expiryTime": 7200000)"));
  EXPECT_EQ(Gifts(), "(-)");
}

TEST_F(GiftingModelTest, AnnouncesTheMysteryPrizeOnlyWhileItWaits) {
  const auto isAnnounced = [] {
    return std::ranges::count(Models().WidgetModel()->QueuedTooltips(), WidgetType::Gifting) > 0;
  };
  // A collectTime of 0 makes the prize ready at once, so its tooltip is queued without any wait.
  Begin(5, "[" + Gift("m", "MysteryBonus", R"(, "collectTime": 0, "expiryTime": 7200000)") + "]");
  EXPECT_TRUE(isAnnounced());
  // Taking the prize must also withdraw its tooltip, or the player would be called to a gift that
  // is gone.
  Answer("m", true);
  EXPECT_FALSE(isAnnounced());
}

}  // namespace Vorq::Casino
