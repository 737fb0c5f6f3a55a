/*
 * Checks which popups open by themselves in the lobby or over a game, in which order and after how
 * much time. ExpectVisits goes through a list of visits: Come starts the app or plays a game and
 * returns, then Meet notes and answers whatever opens until it stays quiet. SpendAnEvening does so
 * for one game after another and also looks around within each game. The clock of the server is
 * moved along by hand with the frames and games, and what was met on one visit bears on the
 * following ones.
 */
#include "app/AppTest.h"
#include "casino/popups/PopupLayerComponent.h"

using namespace Vorq::Casino;

// What a player meets when he comes into the lobby, at his first start and after his games.
class VisitsTest : public AppTest {
 protected:
  // meets has the names parted by spaces and without "(Clone)", and is empty when nothing may
  // open.
  struct Visit {
    int level;
    const char* meets;  // in this order, whatever he then does with it
    bool isNextDay = false;
  };

  // A test sets it before its visits, since it decides how much time lies between two of them: 6
  // makes 360 seconds.
  double minutesAtAGame = 6;

  void Open() {
    server.SetTalkative(false);
    Start();
    // Needs the world that is there after Start. The step of 1/20 second is the 0.05 that
    // SeeWhetherItStaysFree passes on the server for each frame.
    player.emplace(*world, 1 / 20.0f);
    EnterTheLobby();
    SeeWhetherItStaysFree();
  }
  void PlayAndComeHome(int level) {
    OpenTheGame();
    // Only the difference to a higher level is given, so a level at or below the present one
    // changes nothing.
    if (level > Player()->Level()) server.Give("PlayerLevel", level - Player()->Level());
    Spin("loss");
    server.PassTime(minutesAtAGame * 60);
    LeaveTheGame();
  }
  void LeaveTheGame() {
    ASSERT_TRUE(player->Tap("Home"));
    ASSERT_TRUE(player->WaitUntil([] { return State()->CurrentScene() == ApplicationScene::Lobby; }));
    SeeWhetherItStaysFree();
  }
  // What opens by itself opens with the lobby. A second later the player reaches for a game, and his tap would be lost.
  void SeeWhetherItStaysFree() {
    // At 1/20 second a frame these are 0.15 and 6 seconds.
    static constexpr int soon = 3, late = 120;  // frames
    const auto casino = Integration::ICasinoManager::Instance();
    int frames = 0;
    while (frames < late && !casino->PopupActive() && !player->Find("ShowRooms") && !player->Find("DiamondsHere")) {
      player->Frame();
      server.PassTime(0.05);
      ++frames;
    }
    // Something has to open within the first 3 frames or not at all in 120. If it came after 40,
    // the player would already be reaching for a game, and this fails.
    EXPECT_TRUE(frames <= soon || frames == late) << "the lobby is free for " << frames << " frames";
    ExpectAllIsGivenBack();
  }
  // The first visit and one on the next day start the app and do not play, so their level appears
  // only in the message of a failure.
  void Come(const Visit& visit) {
    if (world && !visit.isNextDay) return PlayAndComeHome(visit.level);
    if (world) Quit();
    if (visit.isNextDay) server.PassTime(24 * 60 * 60);
    Open();
  }

  // Whatever opens by itself, until nothing more comes.
  std::string Meet(const std::string& visit) {
    std::string met;
    int count = 0;
    const auto meet = [&](const std::string& name) {
      met += (met.empty() ? "" : " ") + name;
      Look("visit " + visit + "-" + std::to_string(++count));
    };
    const PopupLayerComponent* last = nullptr;
    const auto casino = Integration::ICasinoManager::Instance();
    // rest is the quiet time so far. Whatever happens sets it back to 0, and the loop ends when it
    // reaches three seconds.
    for (float rest = 0; rest < 3; rest += 0.25f) {
      player->Watch(0.25f);
      server.PassTime(0.25);
      const auto popups = player->FindAll<PopupLayerComponent>();
      const PopupLayerComponent* const popup = popups.empty() ? nullptr : popups.front();
      if (player->Find("ShowRooms")) {
        player->Watch(1);
        meet("Rooms");
        player->Tap("NotNow");
      } else if (popup) {
        // Cuts "Popup_Message(Clone)" down to "Popup_Message". The name is copied before the next
        // Watch because the popup may be gone after it, and from then on the pointer is only
        // compared.
        const std::string name = popup->Owner().name.substr(0, popup->Owner().name.find('('));
        player->Watch(1);  // awards may be gone by then
        // A popup that is still open in the next round is answered again but not noted twice.
        if (std::exchange(last, popup) != popup) meet(name);
        Answer(name);
      } else if (!casino->PopupQueued() && !player->Tap("DiamondsHere")) {
        continue;
      }
      rest = 0;
    }
    return met;
  }
  // Turns the wheel of the daily bonus and accepts the result. All others are put aside, and so is
  // a bonus without a Turn to tap, which is tried only for the bonus.
  void Answer(const std::string& popup) {
    if (popup != "DailyBonus" || !player->Tap("Turn")) {
      Practice::PutsAside(*player);
      return;
    }
    player->WaitFor("Result", 25);
    player->Watch(2.5f);
    player->Tap("Button");
  }

  // A game at each of these levels. Says what opens, and where: "9 home: Popup_Message, 10 game: Popup_JackpotBets"
  std::string SpendAnEvening(const std::string& evening, std::initializer_list<int> levels) {
    std::string all;
    const auto lookAround = [&](const std::string& place) {
      const std::string met = Meet(evening + " " + place);
      // A place where nothing opened is left out, so the expected texts also say by their gaps
      // where it must stay quiet.
      if (!met.empty()) all += (all.empty() ? "" : ", ") + place + ": " + met;
    };
    lookAround("at first");
    for (const int level : levels) {
      EXPECT_TRUE(TapTheGame());
      EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
      player->Watch(3);
      if (level > Player()->Level()) server.Give("PlayerLevel", level - Player()->Level());
      server.CountSpins("IvrKss_5R", 14, 200);
      Spin("loss");
      server.PassTime(minutesAtAGame * 60);
      lookAround(std::to_string(level) + " game");
      LeaveTheGame();
      lookAround(std::to_string(level) + " home");
    }
    return all;
  }

  // Visits build on each other, and a wrong one does not stop the rest, so the first failure in a
  // list is the one to look at.
  void ExpectVisits(const std::string& who, std::initializer_list<Visit> visits) {
    int number = 0;
    for (const Visit& visit : visits) {
      Come(visit);
      const std::string name = who + " " + std::to_string(++number);
      const std::string met = Meet(name);
      EXPECT_EQ(met, visit.meets) << name << " at level " << visit.level;
    }
  }
};

// What was one too many comes later: gifts first, then the oldest, and last of all what is for sale.
TEST_F(VisitsTest, WhoeverRisesFastIsStoppedOnceInTenMinutes) {
  // From Popup_Welcome_Vip on there is a quiet visit between two popups: one game of six minutes
  // is too short a pause, two are enough.
  ExpectVisits("fast", {{5, ""},
                        {12, "Popup_Onboarding_DiamondCurrency"},
                        {12, "DailyBonus Popup_Onboarding_UserRetention", true},
                        {15, "Popup_Welcome_Vip"},
                        {15, ""},
                        {25, "Popup_Welcome"},
                        {25, ""},
                        {25, "Popup_Message"},
                        {25, ""},
                        {25, "Popup_Onboarding_TazzleBingo"}});
}

TEST_F(VisitsTest, WhoeverTriesOneGameAfterAnotherIsLeftInPeace) {
  // After the popup at level 6 the next four visits come about 2, 4, 6 and 8 minutes later and are
  // quiet. The fifth, after ten, brings the next popup.
  minutesAtAGame = 2;
  ExpectVisits("trying", {{5, ""},
                          {6, "Popup_CardCollect_FeatureUnlocked"},
                          {9, ""},
                          {9, ""},
                          {9, ""},
                          {9, ""},
                          {9, "Popup_Onboarding_DiamondCurrency"}});
}

TEST_F(VisitsTest, ANewPlayerIsLeftInPeaceButForGifts) {
  ExpectVisits("new", {{5, ""},
                       {6, "Popup_CardCollect_FeatureUnlocked"},
                       {7, ""},
                       {7, "DailyBonus Popup_Onboarding_UserRetention", true},
                       {8, "Popup_Onboarding_DiamondCurrency"},
                       {9, ""}});
}

// He would look for them in vain when they were there before, and not believe in them when they came later.
TEST_F(VisitsTest, CoinsForChallengesComeWithTheButtonThatPromisesThem) {
  ExpectVisits("earning", {{5, ""}});
  server.CountSpins("IvrKss_5R", 25, 1000);
  Quit();
  server.PassTime(24 * 60 * 60);
  const std::int64_t before = server.Coins();
  Open();
  ASSERT_TRUE(player->WaitFor("Popup_ChallengesEarned(Clone)", 5));
  // The server may have added the coins already, but the visible balance must stay that of the day
  // before until the button is tapped.
  EXPECT_EQ(ICasinoModel::Instance()->GetVisibleCoinBalance(), before);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_ChallengesEarned(Clone)/Button"));
  EXPECT_TRUE(
      player->WaitUntil([&] { return ICasinoModel::Instance()->GetVisibleCoinBalance() == server.Coins(); }, 5));
  const std::int64_t earned = server.Coins();
  EXPECT_GT(earned, before);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Turn"));
  player->Watch(2);
  // The server books the win at the turn, while the visible balance waits for the wheel. Two
  // seconds into the turn the two must therefore differ.
  EXPECT_GT(server.Coins(), earned);
  EXPECT_EQ(ICasinoModel::Instance()->GetVisibleCoinBalance(), earned) << "the wheel still turns";
}

// As many do: an hour after work, and another one on the next day.
TEST_F(VisitsTest, TwoEveningsHaveFewPopupsAndHardlyAnyOverAGame) {
  Open();
  EXPECT_EQ(SpendAnEvening("first evening", {5, 6, 7, 8}),
            "6 home: Popup_CardCollect_FeatureUnlocked, 8 home: Popup_Onboarding_DiamondCurrency");
  Quit();
  server.PassTime(24 * 60 * 60);
  Open();
  EXPECT_EQ(SpendAnEvening("second evening", {8, 9, 10, 11, 12}),
            "at first: Popup_ChallengesEarned DailyBonus Popup_Onboarding_UserRetention, "
            "8 home: Popup_Onboarding_TazzleBingo, "
            "10 game: Popup_JackpotBets, 10 home: Popup_Message, 12 home: Popup_Message_Game");
  Quit();
  // Only 300 seconds away and still the same day. The expected text has no "at first", so nothing
  // may open on his return.
  server.PassTime(5 * 60);
  Open();
  EXPECT_EQ(SpendAnEvening("second evening goes on", {12, 13}), "12 home: Popup_SpinToWin_Reward")
      << "he was here just before";
  // Both come while he is in the lobby, so the popups must open there without a game or a new
  // start between.
  server.Give("VIPXP", 2000);
  server.Give("PlayerLevel", 5);
  EXPECT_EQ(Meet("presents at home"), "Popup_VipLevelUp Popup_SlotUnlock_MrkTlss_5R")
      << "the other news waits for his next visits";
}
