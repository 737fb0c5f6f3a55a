/*
 * Plays the server to the daily challenges model and follows a set of three tasks from its arrival
 * to its payout and end. The fixture writes the set messages and the answers to collect requests,
 * and adds up the coins the model reports as collected. The tests then check the texts, the
 * animation states and the requests that result. Because the model remembers pending collects and
 * answers already paid, the steps within a test depend on their order.
 */
#include "FromJson.h"
#include "casino/features/PromotionsTest.h"
#include "casino/model/TimeManager.h"
#include "casino/model/features/IDailyChallengesModel.h"

namespace Vorq::Casino {
namespace {

using Animation = DailyChallengeAnimationState;

class DailyChallengesModelTest : public PromotionsTest {
 protected:
  DailyChallengesModelTest() {
    Model().CollectedEvent.Add({&stage, [this](std::int64_t coins) { collected += coins; }});
  }
  static IDailyChallengesModel& Model() { return *Models().DailyChallengesModel(); }
  // Three challenges, of which so many are done and collected.
  static void Tell(int done, int taken, std::int64_t expiry, const std::string& more = R"("rewardCollected": false)") {
    std::string tasks;
    // Tasks are finished and collected from the front: with 3 done and 2 taken, all three are
    // complete and only task2 still waits to be collected.
    for (int i = 0; i < 3; ++i) {
      tasks += fmt::format(R"({}{{"id": "task{}", "reward": 100, "rewardCollected": {}, "complete": {}, "progress": "1",
          "description": "Spin", "iconAssetId": "bundle/Icon", "percentComplete": 37, "visitLocation": "OpenPetStore"}})",
                           i == 0 ? "" : ",", i, i < taken, i < done);
    }
    // The text in more replaces the default, so a caller who passes his own must name the set's
    // rewardCollected again.
    Say("TaskSetUpdate", fmt::format(R"({{"reward": 1000, "complete": {}, "expiryTime": {}, "numTasksCollected": {},
        "numTasksComplete": {}, "tasks": [{}], {}}})",
                                     done == 3, expiry, taken, done, tasks, more));
  }
  // The request id tells answers apart: a repeated id is the same answer sent twice, a new id is
  // another payment.
  static void Reply(const std::string& command, const std::string& id) {
    Models().NetworkDataReceivedHandler(
        FromJson(fmt::format(R"({{"command": "{}", "requestId": "{}", "data": {{"coins": 100}}}})", command, id)));
  }
  // Cuts the text down to its first word, ending at a space or an exclamation mark, so that the
  // tests do not hang on the full wording.
  static std::string Message() { return Model().Message().substr(0, Model().Message().find_first_of(" !")); }

  std::int64_t collected = 0;
};

}  // namespace

TEST_F(DailyChallengesModelTest, SaysWhatThereIsToSay) {
  Tell(0, 0, 5 * hour);
  EXPECT_EQ(Message(), "Complete");
  EXPECT_TRUE(Model().ShowCountdown());
  EXPECT_EQ(Model().Set().DailyChallenges[0].PercentCompleted, 0.37f);
  EXPECT_EQ(Model().Set().DailyChallenges[0].LocationToVisit, DailyChallengeVisitLocation::PetStore);
  Tell(1, 0, 5 * hour);
  EXPECT_EQ(Message(), "Challenge");
  EXPECT_EQ(Model().State(), DailyChallengeStatus::CollectAvailable);
  Tell(3, 3, 5 * hour, R"("rewardCollected": true)");
  EXPECT_EQ(Message(), "Thanks");
  // The same task ids return with nothing done and an expiry a day later, 29 hours instead of 5.
  // This must count as a new set.
  Tell(0, 0, 29 * hour);
  EXPECT_EQ(Message(), "New");
  EXPECT_TRUE(Model().InitialLoad());
  EXPECT_EQ(Model().StreakLocation(), DailyChallengeStreakLocation::NewChallengesAvailable);
  // The match is case sensitive: "OpenPetStore" is known, the same word in small letters is not.
  EXPECT_EQ(DailyChallengeVisitLocations::ConvertVisitLocationStringToEnum("openpetstore"),
            DailyChallengeVisitLocation::None);
  EXPECT_EQ(DailyChallengeVisitLocations::ConvertVisitLocationEnumToString(DailyChallengeVisitLocation::PetRoom),
            "OpenPetRoom");
}

// What the player has earned waits for him. Afterwards the next set is asked for, once.
TEST_F(DailyChallengesModelTest, RunsOutWhenNothingWaitsAnyMore) {
  static const std::string refresh = "account/promo/refresh";
  Tell(1, 0, hour);
  EXPECT_EQ(Wait(2 * hour).find(refresh), std::string::npos);
  // The popup is opened before the reward is reported as taken, so that it alone holds back the
  // refresh in the next step.
  Model().SetIsPopupOpen(true);
  Tell(1, 1, hour);
  EXPECT_EQ(Wait(3 * hour).find(refresh), std::string::npos) << "he looks at it";
  Model().SetIsPopupOpen(false);
  const std::string requests = Wait(3 * hour);
  EXPECT_NE(requests.find(refresh), std::string::npos);
  // The first and the last find agree only if the request occurs exactly once.
  EXPECT_EQ(requests.find(refresh), requests.rfind(refresh));
  EXPECT_EQ(Wait(4 * hour).find(refresh), std::string::npos);
  EXPECT_FALSE(Model().ExpiryTime());
}

TEST_F(DailyChallengesModelTest, RemindsInTime) {
  stage.Add<TimeManager>();
  // The expiry stays at 11 minutes while frames of one second add up to 62, 362 and 602 seconds.
  // That leaves just under ten, five and one minutes, and the reminder changes with them.
  Tell(1, 0, 11 * minute);
  Frames(62, 1);
  EXPECT_EQ(Message(), "Pssst");
  Tell(1, 1, 11 * minute);
  Frames(300, 1);
  EXPECT_EQ(Message(), "Hurry");
  EXPECT_EQ(Model().State(), DailyChallengeStatus::InProgress);
  Tell(3, 3, 11 * minute);
  Frames(240, 1);
  EXPECT_NE(Model().Message().find("Collect"), std::string::npos) << "no challenge is left, but the chest is closed";
}

// In the second that the server has named.
TEST_F(DailyChallengesModelTest, SaysThatOthersMayBeHadAsSoonAsTheyMay) {
  stage.Add<TimeManager>();
  std::string banner;
  // The banner is read inside the callback, so the model must have changed its state before it
  // raises the event.
  Model().ResetChallengesExpired.Add({&stage, [&] { banner = Model().ExtraDailyChallengesBannerState(); }});
  Tell(0, 0, 5 * hour,
       R"("rewardCollected": false, "setType": "Additional", "optionalResetTime": )" +
           std::to_string(Models().ServerTime() + 5000));
  // The reset is due in 5000 milliseconds: four seconds are too few, the eight reached by the next
  // call are enough.
  Frames(4, 1);
  EXPECT_EQ(banner, "");
  Frames(4, 1);
  EXPECT_EQ(banner, "Message_Rotate");
}

TEST_F(DailyChallengesModelTest, PaysOnceAndKnowsWhatComesNext) {
  Tell(3, 2, 5 * hour);
  EXPECT_EQ(Model().CurrentAnimationState(), Animation::ShowDefault);
  EXPECT_TRUE(Model().DailyChallengeCollect("task2"));
  // The first call is still waiting for its answer, so a second one is refused and the task is not
  // requested twice.
  EXPECT_FALSE(Model().DailyChallengeCollect("task2"));
  // The chest holds the set's own reward of 1000, without the 100 coins of each task.
  EXPECT_EQ(Model().Set().CoinsInChest(), 1000);
  Reply("account/task/collect", "one");
  Reply("account/task/collect", "one");
  EXPECT_EQ(collected, 100);
  Tell(3, 3, 5 * hour);
  EXPECT_EQ(Model().CurrentAnimationState(), Animation::Collect) << "it is still being shown";

  EXPECT_TRUE(Model().DailyChallengesCollect());
  // An error answer ends the pending collect. Without that, the chest would stay blocked for the
  // player.
  Models().NetworkErrorReceivedHandler(FromJson(R"({"command": "account/taskset/collect", "data": {}})"));
  EXPECT_TRUE(Model().DailyChallengesCollect()) << "he may try again";
  Say("account/authenticate", "{}");
  EXPECT_TRUE(Model().DailyChallengesCollect()) << "also at once after a lost line";
  // A new id, so another 100 coins are added to the 100 from the task.
  Reply("account/taskset/collect", "two");
  EXPECT_EQ(collected, 200);
  Tell(3, 3, 5 * hour, R"("rewardCollected": true, "totalTasksCompletedToday": 6, "setType": "Additional")");
  EXPECT_EQ(Model().CurrentAnimationState(), Animation::ShowExtraComplete);
  Model().SetHideAnimationState();
  EXPECT_EQ(Model().CurrentAnimationState(), Animation::HideExtraComplete);
  Reply("account/taskset/collect", "three");
  EXPECT_EQ(Model().CurrentAnimationState(), Animation::StreakOnFireCelebrationShow);
}

}  // namespace Vorq::Casino
