#include <fmt/format.h>

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "casino/events/EventData.h"
#include "casino/events/EventQueueModel.h"
#include "casino/hub/CasinoModel.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {

namespace {

// An award of some coins. Awards of one coin become part of the one that waits already.
class TestAward : public EventData {
 public:
  std::string Type() const override { return "TestAward"; }
  float Priority() const override { return priority; }
  std::int64_t TotalCoinsAwarded() const override { return coins; }
  bool ConsolidateEvent(const INetworkData& data) override {
    const auto more = ValueOr(data["coins"], std::int64_t{0});
    if (more != 1) return false;
    coins += more;
    return true;
  }
  void ParseData(const INetworkData& data) override {
    TakeValue(data["coins"], coins);
    TakeValue(data["priority"], priority);
  }

 private:
  float priority = 0;
  std::int64_t coins = 0;
};
const ServerEvent<TestAward> testAward("TestAward");

class EventQueueModelTest : public Games::Shared::GameTest {
 protected:
  EventQueueModelTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
    ICasinoModel::Instance()->ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  }
  static Ref<IEventQueueModel> Queue() { return ICasinoModel::Instance()->EventQueueModel(); }
  static void Send(const std::string& id, int coins, float priority = 0, const char* account = "7") {
    Receive(fmt::format(R"({{"command": "TestAward", "type": "EVENT", "requestId": "{}",
                             "data": {{"accountId": "{}", "coins": {}, "priority": {}}}}})",
                        id, account, coins, priority));
  }
  static void Receive(const std::string& text) { Queue()->UpdateData(FromJson(text)); }
  std::string Order() {
    std::string order;
    for (const auto& event : Queue()->EventQueue()) order += event->Id();
    return order;
  }
};

}  // namespace

TEST_F(EventQueueModelTest, PresentsTheMostUrgentFirstAndNothingTwice) {
  Send("a", 20, 5);
  Send("b", 30, 1);
  Send("c", 40, 5);
  Send("b", 30, 1);  // the line broke, and the server repeats it
  EXPECT_EQ(Order(), "bac");
  for (int i = 0; i < 2; ++i) Send("d", 1);  // joins the first of its kind, once
  EXPECT_EQ(Order(), "bac");
  EXPECT_EQ(Queue()->TotalCoinsFromQueuedEvents(), 91);
  EXPECT_EQ(Queue()->GetNextQueuedEvent(true)->Id(), "b");
  EXPECT_EQ(Order(), "ac");
  for (const int coins : {50, 60}) Send("", coins);  // only answers need an id
  EXPECT_EQ(Queue()->TotalCoinsFromQueuedEvents(), 171);
}

// Its pictures take long. Meanwhile there is more to tell, the line breaks, and the player asks for it himself.
TEST_F(EventQueueModelTest, PresentsOnceWhatWasPutOff) {
  const auto putOff = [] {
    const auto event = Queue()->GetNextQueuedEvent(true);
    Queue()->PutOff(event);
    return event;
  };
  Send("a", 0);
  putOff();
  Send("a", 0);
  EXPECT_EQ(Order(), "") << "it comes when its pictures are there";
  EXPECT_TRUE(Queue()->GetQueuedEventByType("TestAward", false)) << "and its button leads to it";
  Send("b", 1);
  EXPECT_EQ(Order(), "a");
  Queue()->AddClientEventToQueue(putOff(), false);
  Send("a", 0);
  EXPECT_EQ(Order(), "a");
  Queue()->AddClientEventToQueue(putOff(), true);
  EXPECT_EQ(Queue()->TotalCoinsFromQueuedEvents(), 1);
  putOff();
  Send("c", 1);
  EXPECT_EQ(Order(), "c") << "an award of its own";
}

TEST_F(EventQueueModelTest, KeepsEventsOfAnotherAccountAway) {
  Send("a", 20, 0, "7");
  Queue()->PutOff(Queue()->GetNextQueuedEvent(true));
  Send("b", 30, 0, "7");
  Receive(R"({"command": "account/login/guest", "data": {"accountId": "8"}})");
  EXPECT_EQ(Order(), "");
  EXPECT_EQ(Queue()->TotalCoinsFromQueuedEvents(), 0) << "they would be missing from the other's balance";
}

TEST_F(EventQueueModelTest, TakesBackWhatIsOverAlsoWhileItsPicturesAreOnTheirWay) {
  Send("a", 20);
  Queue()->PutOff(Queue()->GetNextQueuedEvent(true));
  Send("b", 30);
  Queue()->RemoveEventsOfType("TestAward");
  EXPECT_EQ(Order(), "");
  EXPECT_TRUE(Queue()->TakeLateEvents().empty());
}

TEST_F(EventQueueModelTest, AsksForNothingThatThePlayerHasDone) {
  for (const char* const feature : {"AddFacebook", "AddEmail", "VIPBenefits"}) {
    Receive(fmt::format(R"({{"command": "TriggerOnboardingPopup", "type": "EVENT", "requestId": "{0} ",
                             "data": {{"type": "{0}"}}}})",
                        feature));
  }
  EXPECT_EQ(Order(), "AddFacebook AddEmail VIPBenefits ");
  Receive(R"({"command": "account/login/facebook", "data": {}})");
  EXPECT_EQ(Order(), "AddEmail VIPBenefits ");
  Receive(R"({"command": "account/add/email", "data": {}})");
  EXPECT_EQ(Order(), "VIPBenefits ");
}

TEST_F(EventQueueModelTest, OffersAfterWhatIsDue) {
  for (const char* const command : {"TriggerPiggyBankPopup", "CardCollectUpcomingSeasonPopup", "TriggerDailyBonus"}) {
    Receive(fmt::format(R"({{"command": "{0}", "type": "EVENT", "requestId": "{0} ", "data": {{}}}})", command));
  }
  EXPECT_EQ(Order(), "TriggerDailyBonus CardCollectUpcomingSeasonPopup TriggerPiggyBankPopup ");
}

// When something comes, and how much of it, is the server's to say.
TEST_F(EventQueueModelTest, BringsAllThatFitsThePlace) {
  for (const char* const command : {"TriggerSalePopup", "VIPLevelUp", "TriggerDailyBonus", "TriggerSuperBetActive",
                                    "TriggerCommunityOutreachPopup", "TriggerDealPopup"}) {
    Receive(fmt::format(R"({{"command": "{0}", "type": "EVENT", "requestId": "{0}", "data": {{}}}})", command));
  }
  const auto meetIn = [](ApplicationScene scene) {
    ICasinoModel::Instance()->ApplicationStateModel()->SetCurrentScene(scene);
    std::string met;
    while (const auto event = Queue()->GetNextQueuedEvent(true)) met += event->Type() + " ";
    return met;
  };
  EXPECT_EQ(meetIn(ApplicationScene::Game), "TriggerCommunityOutreachPopup TriggerSuperBetActive VIPLevelUp ");
  EXPECT_EQ(meetIn(ApplicationScene::Lobby), "TriggerDailyBonus TriggerSalePopup TriggerDealPopup ");
}

TEST_F(EventQueueModelTest, PassesOverWhatNobodyShows) {
  Server().TakeRequests();
  for (int i = 0; i < 2; ++i) {
    Receive(R"({"command": "TriggerSmsPopup", "type": "EVENT", "requestId": "1", "data": {}, "passThrough": "x"})");
  }
  EXPECT_EQ(Server().TakeRequests(), "") << "another app may be able to, and has to hear of it";
  EXPECT_EQ(TakeLog(), "Passing over the event TriggerSmsPopup: nothing shows it yet\n");
  EXPECT_EQ(Order(), "");
}

}  // namespace Vorq::Casino
