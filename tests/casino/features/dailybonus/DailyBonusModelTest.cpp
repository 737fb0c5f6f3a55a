/*
 * Drives the daily bonus model with server messages and clock changes, and checks when its wheel
 * offers a free turn, counts down or sells an extra one. Wheel messages set the time of the next
 * free turn, while events bring offers that may also sit in the event queue. The tests look at how
 * these two deadlines affect each other, since a free turn that falls due ends an offer. Wait
 * takes a point on the server's clock in milliseconds, not a length, so the times within a test
 * must rise.
 */
#include "FromJson.h"
#include "casino/features/PromotionsTest.h"
#include "casino/features/dailybonus/DailyBonusEvents.h"
#include "casino/model/features/IDailyBonusModel.h"

namespace Vorq::Casino {

using enum DailyBonusState;

// The wheel as the server's messages and its clock leave it.
class DailyBonusModelTest : public PromotionsTest {
 protected:
  static IDailyBonusModel& Bonus() { return *Models().DailyBonusModel(); }
  // The next time is absolute. The account matters because a message for another player ends a
  // running offer.
  static void SayWheel(std::int64_t next, const std::string& account = "ann") {
    Say("DailyBonusWheelValuesUpdate",
        fmt::format(R"({{"accountId": "{}", "default": {{"wheelAmounts": [1000, 25000]}}, "nextCollectTime": {}}})",
                    account, next));
  }
  // The type EVENT sets these apart from plain answers. The command doubles as request id, so
  // repeated events of one kind carry the same id.
  static void SayEvent(const std::string& command, const std::string& data) {
    Models().NetworkDataReceivedHandler(FromJson(
        fmt::format(R"({{"type": "EVENT", "command": "{}", "requestId": "{}", "data": {}}})", command, command, data)));
  }
  static bool IsReminded() {
    const auto reminders = Models().WidgetModel()->QueuedTooltips();
    return std::ranges::find(reminders, WidgetType::DailyBonus) != reminders.end();
  }
};

TEST_F(DailyBonusModelTest, TheFreeTurnComesBackWhenItsTimeHasCome) {
  // Before a wheel message has come, the turn counts as free and the player is reminded of it.
  EXPECT_EQ(Bonus().CurrentState(), Collect);
  EXPECT_TRUE(IsReminded());
  // Without emptying the queue, the old reminder would satisfy the check after the hour has
  // passed.
  Models().WidgetModel()->ClearWidgetTooltipQueue();
  Wait(minute);
  SayWheel(hour);
  EXPECT_EQ(Bonus().CurrentState(), Countdown);
  EXPECT_EQ(Bonus().WheelValues(), (std::vector<std::int64_t>{1000, 25000}));
  Wait(hour - 1000);
  EXPECT_EQ(Bonus().CurrentState(), Countdown);
  Wait(hour);
  EXPECT_EQ(Bonus().CurrentState(), Collect);
  EXPECT_TRUE(IsReminded());

  Say("minigame/play/DailyBonusMinigame",
      R"({"delivered": {"total": 5000, "winningIndex": 3, "dailyStreak": 2, "vipTotal": 33333333}})");
  ASSERT_TRUE(Bonus().ResultData());
  EXPECT_EQ(Bonus().ResultData()->TotalCoinsWon, 5000);
  EXPECT_EQ(Bonus().ResultData()->WinIndex, 3);
  EXPECT_EQ(Bonus().ResultData()->ConsecutiveDays, 2);
  // The number is chosen to catch rounding: a float has no room for 33333333 and would turn it
  // into 33333332.
  EXPECT_EQ(Bonus().ResultData()->VipBonusTotal, 33'333'333) << "to the last coin";
  Bonus().ClearDailyBonusResultData();
  EXPECT_FALSE(Bonus().ResultData());

  Models().WidgetModel()->ClearWidgetTooltipQueue();
  // The last known collect time has already passed. Playing must start the countdown by itself, or
  // the wheel would look free again.
  Frames(2);
  EXPECT_EQ(Bonus().CurrentState(), Countdown) << "even before the server tells of the next one";
  EXPECT_FALSE(IsReminded());
  SayWheel(2 * hour);
  Wait(2 * hour);
  EXPECT_EQ(Bonus().CurrentState(), Collect);
}

// The wheel would turn for ever, or stop anywhere.
TEST_F(DailyBonusModelTest, AResultWithoutAWedgeIsNone) {
  int refusals = 0;
  Models().NetworkDataErrorEvent.Add({&stage, [&](const Integration::INetworkData&) { ++refusals; }});
  Say("minigame/play/DailyBonusMinigame", "{}");
  // A total alone is not enough: without a winningIndex the result is refused and nothing is
  // stored.
  Say("minigame/play/DailyBonusMinigame", R"({"delivered": {"total": 5000}})");
  EXPECT_EQ(refusals, 2);
  EXPECT_FALSE(Bonus().ResultData());
}

TEST_F(DailyBonusModelTest, AnOfferRunsFromWhenItIsSeenUntilItIsBoughtOrOver) {
  Wait(minute);
  SayWheel(2 * hour);
  const auto begin = [&] {
    // The duration is 600000 milliseconds, ten minutes. It runs from the start of the countdown
    // and not from the arrival of the event, so the state is still Countdown until then.
    SayEvent("TriggerDailyBonusPurchase", R"({"productType": "DailyBonus", "duration": 600000, "multiplier": 10})");
    ASSERT_TRUE(Bonus().DailyBonusPowerUpPopupData());
    EXPECT_EQ(Bonus().CurrentState(), Countdown);
    Bonus().StartDailyBonusPowerUpCountdown();
    Bonus().StartDailyBonusPowerUpCountdown();  // the player looks at it again
    EXPECT_EQ(Bonus().CurrentState(), PowerUp);
    EXPECT_EQ(Bonus().PowerUpExpiryTime(), Models().ServerTime() + 10 * minute);
  };
  begin();
  SayWheel(2 * hour);
  EXPECT_EQ(Bonus().CurrentState(), PowerUp) << "the same player";
  // Started at minute 1, the offer is over at minute 11, long before the free turn at two hours.
  Wait(11 * minute);
  EXPECT_EQ(Bonus().CurrentState(), Countdown);
  EXPECT_FALSE(Bonus().PowerUpExpiryTime());

  // Takes the first round's event out of the queue, so that the second round does not begin with
  // it.
  Models().EventQueueModel()->RemoveEventsOfType("TriggerDailyBonusPurchase");
  begin();
  SayWheel(2 * hour, "bob");
  EXPECT_EQ(Bonus().CurrentState(), Countdown) << "it was somebody else's";
  Wait(2 * hour);
  EXPECT_EQ(Bonus().CurrentState(), Collect);
}

TEST_F(DailyBonusModelTest, NobodyPaysWhenTheNextFreeTurnIsDue) {
  Wait(minute);
  // The free turn comes at minute 5, while the offer started at minute 1 would last until minute
  // 11. At minute 6 the free turn must win.
  SayWheel(5 * minute);
  SayEvent("TriggerDailyBonusPurchase", R"({"productType": "DailyBonus", "duration": 600000})");
  Bonus().StartDailyBonusPowerUpCountdown();
  EXPECT_EQ(Bonus().CurrentState(), PowerUp);
  Wait(6 * minute);
  EXPECT_EQ(Bonus().CurrentState(), Collect);

  SayEvent("TriggerDailyBonusPurchase",
           fmt::format(R"({{"productType": "DailyBonus", "suppressPopup": true, "expiryTime": {}}})", hour));
  // The offer was to last an hour. The earlier free turn cuts it to ten minutes, although it
  // became known afterwards.
  SayWheel(10 * minute);
  EXPECT_EQ(Bonus().PowerUpExpiryTime(), 10 * minute) << "also when the server tells of that turn last";
}

TEST_F(DailyBonusModelTest, OneMoreTurnIsForSaleUntilTheNextFreeOne) {
  Say("DailyBonusWheelValuesUpdate",
      R"({"accountId": "ann", "default": {"wheelAmounts": []}, "nextCollectTime": 0, "countdownOffer": {}})");
  SayWheel(hour);  // the player has turned it, and the server does not repeat the offer
  const auto offer = Bonus().DailyBonusCountdownOfferPopupData().As<TriggerDailyBonusCountdownOfferEvent>();
  ASSERT_TRUE(offer);
  // The offer brought no time of its own, so it ends with the next free turn, which only the
  // second wheel message named.
  EXPECT_EQ(offer->ExpiryTime, hour);
  SayEvent("TriggerDailyBonusPurchase", R"({"productType": "DailyCountdown"})");
  EXPECT_TRUE(Models().EventQueueModel()->CheckEventQueueForType("TriggerDailyBonusPurchase"));
  Wait(hour);
  EXPECT_FALSE(Models().EventQueueModel()->CheckEventQueueForType("TriggerDailyBonusPurchase")) << "it waits no longer";
}

TEST_F(DailyBonusModelTest, ABoughtTurnBringsTheFreeOneNoEarlier) {
  Wait(minute);
  SayEvent("TriggerDailyBonusPurchase",
           fmt::format(R"({{"productType": "DailyBonus", "suppressPopup": true, "expiryTime": {}}})", 10 * minute));
  SayWheel(2 * hour);
  // An offer that arrives with its own expiryTime runs at once, without a call to start its
  // countdown.
  ASSERT_EQ(Bonus().CurrentState(), PowerUp) << "whatever the server says first when he signs in";
  Say("PurchaseDailyBonus", R"({"delivered": {"total": 5000, "winningIndex": 3}})");
  EXPECT_EQ(Bonus().CurrentState(), Countdown);
  // The offer's ten minutes have passed but the free turn is due at two hours, so the end of the
  // offer must not bring it forward.
  Wait(11 * minute);
  EXPECT_EQ(Bonus().CurrentState(), Countdown) << "only the offer is over";

  SayEvent("TriggerDailyBonusPurchase", R"({"productType": "DailyBonus", "duration": 600000})");
  Bonus().StartDailyBonusPowerUpCountdown();
  // Counted from minute 11, where the clock now stands. The expiry of the offer already used must
  // not linger.
  EXPECT_EQ(Bonus().PowerUpExpiryTime(), Models().ServerTime() + 10 * minute) << "the next one has its own time";
}

// In an empty lobby the casino shows it as soon as the queue changes.
TEST_F(DailyBonusModelTest, AnOfferIsKnownBeforeItIsShown) {
  Models().ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  const auto queue = Models().EventQueueModel();
  SayEvent("TriggerDailyBonus", "{}");
  Counted<IEventData> shown;
  queue->DataUpdateEvent.Add({&stage, [&] {
                                // The queue also reports changes that leave it empty, and then
                                // there is nothing to fetch.
                                if (!queue->EventsQueued()) return;
                                shown = queue->GetNextQueuedEvent(true);
                                // Compares the event itself, while the queue is still announcing
                                // it. The model has to store the offer before listeners hear of
                                // the change.
                                EXPECT_EQ(shown, Bonus().DailyBonusPowerUpPopupData());
                              }});
  SayEvent("TriggerDailyBonusPurchase", R"({"productType": "DailyBonus", "duration": 600000})");
  EXPECT_TRUE(shown);

  // Forgets the first offer, so that the check below notices only a newly shown one.
  shown = {};
  SayEvent("TriggerDailyBonusPurchase",
           fmt::format(R"({{"productType": "DailyBonus", "suppressPopup": true, "expiryTime": {}}})", hour));
  Frames(2);
  EXPECT_FALSE(shown) << "it waits behind the button";
  EXPECT_TRUE(Bonus().DailyBonusPowerUpPopupData());
}

// The server may tell of it again on a new line.
TEST_F(DailyBonusModelTest, AnOfferThatWaitsBehindTheButtonNeverOpensByItself) {
  Models().ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  SayWheel(hour);
  // Two different request ids, so the second message cannot pass for a repeat of the first. Both
  // times the offer must be known to the model while the queue stays empty.
  for (const std::string id : {"first", "again"}) {
    Models().NetworkDataReceivedHandler(
        FromJson(R"({"type": "EVENT", "command": "TriggerDailyBonusPurchase", "requestId": ")" + id +
                 R"(", "data": {"productType": "DailyCountdown", "suppressPopup": true, "multiplier": 2}})"));
    EXPECT_TRUE(Bonus().DailyBonusCountdownOfferPopupData()) << id;
    EXPECT_FALSE(Models().EventQueueModel()->EventsQueued()) << id;
  }
}

}  // namespace Vorq::Casino
