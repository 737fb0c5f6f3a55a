#include <fmt/format.h>

#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/model/features/IDailyChallengesModel.h"
#include "casino/views/ScreenDim.h"
#include "platform/services/local/LocalRewardedAds.h"

using namespace Vorq::Casino;

// The challenges of the day, and what comes of them when the player does them day after day.
class ChallengesTest : public AppTest {
 protected:
  static constexpr double day = 24 * 60 * 60;

  static Ref<IDailyChallengesModel> Challenges() { return ICasinoModel::Instance()->DailyChallengesModel(); }
  static const DailyChallengeSet& Set() { return Challenges()->Set(); }

  void EnterTheCasino() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
    ASSERT_TRUE(player->WaitUntil([] { return Set().Size() == 3; }));
  }
  void DoThemAll() {
    const auto& challenges = Set().DailyChallenges;
    const auto game = std::ranges::find_if(challenges, [](const auto& each) { return !each.GameId.empty(); });
    server.CountSpins(game == challenges.end() ? "PrlTde_5R" : game->GameId, 25, 1000);
    if (std::ranges::any_of(Set().DailyChallenges, &DailyChallenge::AdWatch)) server.AdWatched("DailyChallenge", "");
    ASSERT_TRUE(player->WaitUntil([] { return Set().DailyChallengesCompleted == 3; }, 5));
  }
  void OpenChallenges() {
    Practice::SharesOut(*player);  // his pet has seen all those spins
    ASSERT_TRUE(player->Tap("Footer_DailyChallenges(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_Challenges_Progress(Clone)"));
    player->Watch(0.7f);
  }
  void Close() {
    ASSERT_TRUE(player->Tap("Close"));
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Challenges_Progress(Clone)"); }, 5));
    player->Watch(0.5f);
  }
  SceneObject* Page() {
    return player->Find("Popup_Challenges_Progress(Clone)")->Child(Set().IsAdditional() ? "Extra" : "Default");
  }
  SceneObject* Task(int task) {
    return Page()->Child("Tasks")->Child("Task" + std::to_string(task))->Children()[0].get();
  }
  bool TapCollect(int task) {
    SceneObject* const button = Task(task)->Child("Collect");
    return button->Active() && player->Tap(*button);
  }
  bool MayCollect(int task) { return Task(task)->Child("Collect")->Get<Foundation::AnalyticButton>()->EnabledState(); }
  void CollectTasks() {
    for (int task = 0; task < 3; ++task) {
      ASSERT_TRUE(TapCollect(task)) << task;
      ASSERT_TRUE(player->WaitUntil([&] { return Set().DailyChallenges[size_t(task)].Collected; }, 5));
      player->Watch(0.5f);
    }
  }
  // The day that begins with this challenge.
  void AwaitTheDayOf(const std::string& challenge) {
    const auto isToday = [&] { return Set().DailyChallenges[0].DailyChallengeId == challenge; };
    for (int days = 0; days < 6 && !isToday(); ++days) {
      const auto expiry = Challenges()->ExpiryTime();
      server.PassTime(day);
      ASSERT_TRUE(player->WaitUntil([&] { return Challenges()->ExpiryTime() > expiry; }, 10));
    }
    ASSERT_TRUE(isToday());
  }
  // After midnight the popup says first that the old ones are over.
  void OpenNewChallenges() {
    OpenChallenges();
    if (Challenges()->CurrentAnimationState() == DailyChallengeAnimationState::ShowComplete) {
      Look("challenges-missed");
      ASSERT_TRUE(player->Tap(*Page()->Child("Complete")->Child("Okay")));
    }
    player->Watch(1);
  }
  void OpenTheChest() {
    ASSERT_TRUE(player->Tap(*Page()->Child("Collect")));
    player->Watch(1.5f);
  }
};

TEST_F(ChallengesTest, FillThreeDaysAndTheirExtraSet) {
  EnterTheCasino();
  int films = 0;
  Platform::LocalRewardedAds::tellServer = [&](const std::string& placement, const auto&) {
    server.AdWatched(placement, "");
    ++films;
  };
  for (int today = 1; today <= 3; ++today) {
    const std::string picture = "challenges-" + std::to_string(today);
    if (today == 1) {
      OpenChallenges();
      Look(picture + "-new");
      ASSERT_TRUE(player->Tap("Info"));
      player->Watch(1);
      player->GoBack();
      player->Watch(1);
      EXPECT_FALSE(player->Find("About"));
      Close();
    }
    DoThemAll();
    Look(picture + "-footer");
    OpenChallenges();
    Look(picture + "-done");
    if (today == 3) {
      Screen::Set({2048, 1536});
      player->Watch(0.3f);
      Look("challenges-tablet");
    }
    const std::int64_t before = server.Coins();
    CollectTasks();
    Look(picture + "-chest");
    OpenTheChest();
    Look(picture + "-praise");
    EXPECT_GT(server.Coins(), before + 9000);
    EXPECT_EQ(Set().StreakCount, today);
    EXPECT_TRUE(Set().IsAdditional());
    ASSERT_TRUE(player->Tap(*player->Find("Increased")->Child("Great")));
    player->Watch(1);
    Look(picture + "-extra");
    if (Set().DailyChallenges[0].AdWatch) {
      ASSERT_TRUE(player->Tap(*Task(0)->Child("Ways")->Child("Film")));
      EXPECT_TRUE(player->WaitUntil([] { return Set().DailyChallengesCompleted == 1; }, 60));
      player->Watch(1);
      ASSERT_TRUE(TapCollect(0));
      EXPECT_TRUE(player->WaitUntil([] { return Set().DailyChallenges[0].Collected; }, 5));
    }
    if (today == 1) {
      DoThemAll();
      player->Watch(0.5f);
      CollectTasks();
      OpenTheChest();
      Look(picture + "-fire");
      ASSERT_TRUE(player->Tap(*player->Find("OnFire")->Child("Great")));
      player->Watch(1);
      Look(picture + "-all-done");
      ASSERT_TRUE(player->Tap(*Page()->Child("Complete")->Child("Okay")));
      player->Watch(1);
      ExpectAllIsGivenBack();
    } else {
      Close();
    }
    server.PassTime(day);
    EXPECT_TRUE(player->WaitUntil([] { return !Set().IsAdditional() && Set().DailyChallengesCompleted == 0; }, 10));
    CloseThoseOfThisVisit();  // the calendar of the new day
  }
  EXPECT_TRUE(Set().HotStreak);
  EXPECT_EQ(films, 1) << "only for who wants more";
  ExpectTheBalanceOfTheServer();
}

// Each reward once, and the button alive again.
TEST_F(ChallengesTest, OutliveAnswersThatRefuseOrNeverCome) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  const std::int64_t before = server.Coins(), reward = Set().DailyChallenges[0].CoinAmount;
  server.RefuseNext("account/task/collect");
  ASSERT_TRUE(TapCollect(0));
  player->Watch(0.5f);
  EXPECT_EQ(Set().DailyChallengesCollected, 0);

  server.SetSilent(true);
  ASSERT_TRUE(TapCollect(0)) << "refused, and offered again";
  player->Watch(0.5f);
  for (int task = 0; task < 3; ++task) EXPECT_FALSE(MayCollect(task)) << "he sees that it is underway";
  TapCollect(0);
  EXPECT_EQ(Set().DailyChallengesCollected, 1) << "a second tap counts nothing";
  EXPECT_TRUE(player->WaitUntil([] { return Set().DailyChallengesCollected == 0; }, 12));
  server.SetSilent(false);
  player->Watch(0.5f);
  TapCollect(0);
  EXPECT_TRUE(player->WaitUntil([] { return Set().DailyChallenges[0].Collected; }, 5));
  EXPECT_EQ(server.Coins(), before + reward);
}

// The next ones are there, and the popup shows them and not the chest that he has opened.
TEST_F(ChallengesTest, GoOnWhenTheAnswerOfTheChestIsLost) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  CollectTasks();
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap(*Page()->Child("Collect")));
  player->Watch(0.5f);
  server.DropConnections();
  player->Watch(1);
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitUntil([] { return Set().IsAdditional(); }, 40));
  EXPECT_EQ(Challenges()->CurrentAnimationState(), DailyChallengeAnimationState::ShowExtraDefault);
  ExpectTheBalanceOfTheServer();
}

// It may count the day only after it has paid, and sell what could not be skipped before.
TEST_F(ChallengesTest, ShowWhatTheServerSaysOfTheNextSet) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  CollectTasks();
  server.DistortNext("TaskSetUpdate", "data.streakCount", "0");
  OpenTheChest();
  EXPECT_EQ(TextOf("Increased/Days"), "1-day streak");
  ASSERT_TRUE(player->Tap(*player->Find("Increased")->Child("Great")));
  player->Watch(1);
  server.DistortNext("TaskSetUpdate", "data.tasks", R"([
      {"id": "new", "machineId": "PrlTde_5R", "reward": 100, "rewardCollected": false, "complete": false, "description": "Spin", "progress": "1",
       "iconAssetId": "casino_dailychallenges/Icon_Spin", "skipProduct": {"id": "skip", "productId": "skip", "storeId": "",
       "priceList": {"Diamonds": {"amount": 7}}, "deliverables": {"ChallengesSkip": {"amount": 1}}}}])");
  server.CountSpins("PrlTde_5R", 1, 0);
  EXPECT_TRUE(player->WaitUntil([&] { return TextOf("Skip") == "SKIP 7D"; }, 8));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap(*Task(0)->Child("Ways")->Child("Play")->Child("Button"))) << "he may also do it";
  EXPECT_TRUE(player->WaitUntil([] { return State()->CurrentGameId() == "PrlTde_5R"; }, 20));
}

// They lay over a bright lobby.
TEST_F(ChallengesTest, GoOnInTheDarkWhenTheirPraiseIsClosed) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  CollectTasks();
  OpenTheChest();
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1.5f);
  EXPECT_TRUE(player->Find("Popup_Challenges_Progress(Clone)"));
  EXPECT_TRUE(std::ranges::any_of(player->FindAll<ScreenDim>(), &ScreenDim::ShownOrShowing));
  Close();
}

TEST_F(ChallengesTest, OpenAndCloseWhileTheServerIsAwaited) {
  EnterTheCasino();
  for (int opening = 0; opening < 2; ++opening) {
    OpenChallenges();
    Challenges()->SetPauseInteraction(true);
    Close();
    EXPECT_TRUE(player->WaitUntil([] { return !Integration::ICasinoManager::Instance()->PopupActive(); }, 5));
  }
  OpenChallenges();
  EXPECT_FALSE(Challenges()->PauseInteraction()) << "the buttons answer again";
}

TEST_F(ChallengesTest, WaitForWhoCollectsAtMidnight) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  const auto expiry = Challenges()->ExpiryTime();
  server.PassTime(day);
  player->Watch(1);
  EXPECT_EQ(Challenges()->ExpiryTime(), expiry) << "what is earned is not taken away";
  const std::int64_t before = server.Coins();
  CollectTasks();
  OpenTheChest();
  EXPECT_GT(server.Coins(), before + 9000);
  const std::int64_t after = server.Coins();
  Look("challenges-midnight");
  player->Tap(*player->Find("Increased")->Child("Great"));
  player->Watch(1);
  Close();
  EXPECT_TRUE(player->WaitUntil([&] { return Challenges()->ExpiryTime() > expiry && !Set().IsAdditional(); }, 10));
  EXPECT_EQ(Set().DailyChallengesCompleted, 0);
  EXPECT_EQ(server.Coins(), after);
}

// Who misses a day may buy the others back.
TEST_F(ChallengesTest, KeepTheDaysForDiamonds) {
  for (const int today : {1, 2}) {
    EnterTheCasino();
    DoThemAll();
    OpenChallenges();
    CollectTasks();
    OpenTheChest();
    EXPECT_EQ(Set().StreakCount, today);
    server.Give("Diamonds", 5 - Player()->DiamondBalance());
    Quit();
    server.PassTime(today * day);
  }
  server.DistortNext("TaskSetKeepTheStreak", "data.product.priceList", R"({"USD": {"amount": "1.99"}})");
  Start();
  EnterTheLobby();
  ASSERT_TRUE(CloseUntil("Popup_Challenges_StreakOffer(Clone)"));
  EXPECT_EQ(TextOf("Keep/Price"), "$1.99") << "and not as many diamonds";
  Quit();
  Start();
  EnterTheLobby();
  ASSERT_TRUE(CloseUntil("Popup_Challenges_StreakOffer(Clone)")) << "he has not answered yet";
  player->Watch(1);
  Look("challenges-streak-offer");
  EXPECT_EQ(Set().StreakCount, 0);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(0.7f);
  Look("challenges-streak-sure");
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(0.7f);
  ASSERT_TRUE(player->Tap("Keep"));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)", 5)) << "he has only five diamonds";
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*player->Find("Bundles")->Children()[0]->Child("Buy")));
  ASSERT_TRUE(player->WaitUntil([] { return Player()->DiamondBalance() == 45; }, 10));
  player->Watch(10);
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  EXPECT_TRUE(queue->CheckEventQueueForType("TriggerChallengesProgressPopup")) << "they follow whatever he buys here";
  ASSERT_TRUE(player->Tap("Keep"));
  EXPECT_TRUE(player->WaitUntil([] { return Set().StreakCount == 2; }, 10));
  player->Watch(3);
  Look("challenges-streak-kept");
}

// What a challenge asks for is one touch away.
TEST_F(ChallengesTest, LeadToWhatTheyAskFor) {
  EnterTheCasino();
  AwaitTheDayOf("dozen");
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("Tournament"));
  player->Watch(2);
  OpenNewChallenges();
  ASSERT_TRUE(player->Tap(*Task(2)->Child("Ways")->Child("Visit")->Child("Button"), 0.02f));
  server.AdWatched("DailyChallenge", "");  // he hears of his challenges while their popup closes
  player->Watch(3);
  Look("challenges-visited");
  EXPECT_FALSE(player->Find("Popup_Challenges_Progress(Clone)"));
  EXPECT_EQ(Integration::ICasinoManager::Instance()->CurrentRoomId(), "lobby");

  AwaitTheDayOf("game");
  CloseAllPopups();
  OpenNewChallenges();
  Look("challenges-game");
  ASSERT_TRUE(player->Tap(*Task(0)->Child("Ways")->Child("Play")->Child("Button")));
  EXPECT_TRUE(player->WaitUntil([] { return State()->CurrentGameId() == "PrlTde_5R"; }, 20));
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }, 20));
  player->Watch(2);
  Look("challenges-played");
}

// Nobody has to leave his game for them, unless they ask for another one.
TEST_F(ChallengesTest, AreCollectedBesideAGame) {
  EnterTheCasino();
  AwaitTheDayOf("dozen");
  CloseAllPopups();
  OpenTheGame();
  const auto open = [&] {
    ASSERT_TRUE(TapBeside("Side_DailyChallenges(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_Challenges_Progress(Clone)"));
    player->Watch(1);
  };
  server.CountSpins("IvrKss_5R", 3, 1000);  // the coins are won, but not often enough
  ASSERT_TRUE(player->WaitUntil([] { return Set().DailyChallengesCompleted == 1; }, 8));
  open();
  Look("challenges-over-a-game");
  ASSERT_TRUE(TapCollect(1));
  ASSERT_TRUE(player->WaitUntil([] { return Set().DailyChallenges[1].Collected; }, 5));
  player->Watch(1);
  Close();
  Spin("loss");
  ExpectTheBalanceOfTheServer();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "TaskSetPopup", "type": "EVENT", "data": {}})"));
  open();
  ASSERT_TRUE(player->Tap(*Task(2)->Child("Ways")->Child("Visit")->Child("Button")));
  EXPECT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); }, 20));
  player->Watch(4);
  EXPECT_FALSE(player->Find("Popup_Challenges_Progress(Clone)")) << "he has seen them";

  AwaitTheDayOf("game");
  CloseAllPopups();
  OpenTheGame();
  open();
  if (Challenges()->CurrentAnimationState() == DailyChallengeAnimationState::ShowComplete) {
    ASSERT_TRUE(player->Tap(*Page()->Child("Complete")->Child("Okay")));
    player->Watch(1);
  }
  ASSERT_TRUE(player->Tap(*Task(0)->Child("Ways")->Child("Play")->Child("Button")));
  EXPECT_TRUE(player->WaitUntil(
      [] { return State()->CurrentGameId() == "PrlTde_5R" && Integration::IGameLayer::Instance()->Loaded(); }, 40));
  player->Watch(2);
  Look("challenges-another-game");
}

// Who does not like a challenge pays for it, or takes another.
TEST_F(ChallengesTest, GiveWayForDiamondsAndForOthers) {
  EnterTheCasino();
  AwaitTheDayOf("game");
  CloseAllPopups();
  OpenNewChallenges();
  const auto diamonds = Player()->DiamondBalance();
  ASSERT_TRUE(player->Tap(*Task(1)->Child("Ways")->Child("Skip")));
  EXPECT_TRUE(player->WaitUntil([] { return Set().DailyChallengesCompleted == 1; }, 10));
  player->Watch(3);
  Look("challenges-skipped");
  EXPECT_EQ(Player()->DiamondBalance(), diamonds - 5);
  EXPECT_EQ(Set().TotalChallengesCompleted, 1);
  DoThemAll();
  player->Watch(0.5f);
  CollectTasks();
  OpenTheChest();
  ASSERT_TRUE(player->Tap(*player->Find("Increased")->Child("Great")));
  player->Watch(1);
  const std::string before = Set().DailyChallenges[0].DailyChallengeId;
  EXPECT_FALSE(player->Tap("Change")) << "not yet";
  Close();
  server.PassTime(31 * 60);
  CloseAllPopups();
  OpenChallenges();
  Look("challenges-change");
  ASSERT_TRUE(player->Tap("Change"));
  EXPECT_TRUE(player->WaitUntil([&] { return Set().DailyChallenges[0].DailyChallengeId != before; }, 5));
  player->Watch(1);
  Look("challenges-changed");
  EXPECT_FALSE(player->Tap("Change")) << "once a day";
}

// The moment may come while he looks at them.
TEST_F(ChallengesTest, GiveWayToOthersAsSoonAsTheyMay) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  CollectTasks();
  OpenTheChest();
  ASSERT_TRUE(player->Tap(*player->Find("Increased")->Child("Great")));
  player->Watch(1);
  server.DistortNext("TaskSetUpdate", "data.optionalResetTime",
                     std::to_string(ICasinoModel::Instance()->ServerTime() + 5000));
  server.CountSpins("PrlTde_5R", 1, 0);
  player->Watch(1);
  EXPECT_FALSE(player->Find("Change"));
  EXPECT_TRUE(player->WaitFor("Change", 8));
}

// On his first day, in the first one that he opens.
TEST_F(ChallengesTest, AreSpokenOfBesideAGame) {
  server.DistortNext("account/login/guest", "data.numLoginsToday", "1");
  EnterTheCasino();
  OpenTheGame();
  Spin("loss");
  const auto isTold = [&] {
    return std::ranges::any_of(player->FindAll<Label>(), [](const Label* label) {
      return label->text == "Tap here to check out your Daily Challenges today!";
    });
  };
  EXPECT_TRUE(player->WaitUntil(isTold, 10));
}

TEST_F(ChallengesTest, TheChestKeepsItsStars) {
  EnterTheCasino();
  DoThemAll();
  OpenChallenges();
  ASSERT_TRUE(TapCollect(0));
  player->Watch(2);
  Close();
  OpenChallenges();
  const auto isLit = [&](const char* star) {
    return Page()->Child("Chest")->Child("Stars")->Child(star)->Child("Won")->Active();
  };
  EXPECT_TRUE(isLit("Star0"));
  EXPECT_FALSE(isLit("Star1"));
}

// The server says how many there are.
TEST_F(ChallengesTest, AnyNumberOfThemOpensTheChest) {
  EnterTheCasino();
  for (const int count : {1, 4}) {
    for (const int collected : {count - 1, count}) {
      SCOPED_TRACE(fmt::format("{} of {}", collected, count));
      std::string tasks;
      for (int task = 0; task < count; ++task) {
        tasks += fmt::format(R"({}{{"id": "{}", "description": "Win", "progress": "1", "reward": 100, "complete": true,
                                    "rewardCollected": {}, "percentComplete": 100, "iconAssetId": "casino_dailychallenges/Icon_Win"}})",
                             task ? ", " : "", task, task < collected);
      }
      Challenges()->UpdateData(FromJson(fmt::format(
          R"({{"command": "TaskSetUpdate", "data": {{"reward": 900, "rewardCollected": false, "complete": true,
               "expiryTime": {}, "numTasksCollected": {}, "numTasksComplete": {}, "tasks": [{}]}}}})",
          *Challenges()->ExpiryTime(), collected, count, tasks)));
      OpenChallenges();
      player->Watch(1);
      Look(fmt::format("challenges-{}-of-{}", collected, count));
      EXPECT_TRUE(Task(count - 1)->Active());
      EXPECT_EQ(Page()->Child("Collect")->Active(), collected == count);
      EXPECT_EQ(collected == count, player->Find("Chest/Coins") != nullptr);
      Close();
    }
  }
}
