#include "app/AppTest.h"

// What a player of these games may say besides "yes". Pictures are in build/road.
class ChoicesInGameTest : public AppTest {
 protected:
  void Open(const std::string& game, int levels = 0) {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    if (levels > 0) {
      server.Give("PlayerLevel", levels);
      CloseAllPopups();
    }
    OpenTheGame(game);
  }
  void Deal(const std::string& game, const std::string& outcome) {
    Open(game);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
};

// Three offers are refused. The last one is his in any case.
TEST_F(ChoicesInGameTest, RefusesWhatThePostOffers) {
  Deal("DOV_GiftBox", "parcels");
  for (const char* next : {"Offer1", "Offer2", "Offer3"}) {
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          player->Tap("MaxBet");
          SceneObject* const offer = player->Find(next);
          return offer && !offer->Child("Number")->Get<Label>()->text.empty();
        },
        60))
        << next;
  }
  Look("parcels refused");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 103'800);

  // He has skipped the end of the bonus, not what he wins later.
  Spin("win");
  const auto win = player->Find("Win")->Child("Amount")->Get<Label>();
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(win->text), server.Coins() - 103'800 + 200);
  EXPECT_EQ(win->color.a, 1);
}

// What he takes is counted once, and its coins come at the same time.
TEST_F(ChoicesInGameTest, TakesWhatThePostOffers) {
  Deal("DOV_GiftBox", "parcels");
  const auto isTaken = [&] {
    player->Tap("Spin");
    return player->Find("Summary") != nullptr;
  };
  ASSERT_TRUE(player->WaitUntil(isTaken, 60));
  int counts = 0;
  Object hearer;
  Integration::CabinetInterface::ICabinetManager::Instance()->WinRollupStartedEvent.Add(
      {&hearer, [&](float seconds) { counts += seconds > 0; }});
  player->Watch(3);
  ExpectTheBalanceOfTheServer();
  EXPECT_TRUE(player->Find("Summary"));
  player->Watch(10);
  EXPECT_EQ(counts, 1);
}

// Who has enough of the moon gets some coins for the games that are left.
TEST_F(ChoicesInGameTest, HasEnoughOfFreeGames) {
  Deal("NkrLuneMFG_5R", "bonus");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
  player->Tap(OpenPicks().at(1)->GameObject());
  ASSERT_TRUE(player->WaitFor("Enough", 60));
  player->Watch(6);
  ASSERT_TRUE(player->Tap("Enough"));
  player->Watch(0.5f);
  Look("enough of the moon");
  const auto before = server.Coins();
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins() - before, 600);
}

// How many times the moon pays also stands there for who has been away meanwhile.
TEST_F(ChoicesInGameTest, SeesHowManyTimesFreeGamesPay) {
  const auto isSeen = [&] { return TextOf("BesideTheReels/Times") == "4x"; };
  Deal("NkrLuneMFG_5R", "bonus");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
  player->Tap(OpenPicks().at(2)->GameObject());
  ASSERT_TRUE(player->WaitFor("Enough", 60));
  EXPECT_TRUE(player->WaitUntil(isSeen, 10));
  player->Watch(3);
  Kill();
  Open("NkrLuneMFG_5R");
  EXPECT_TRUE(player->WaitUntil(isSeen, 5));
  TakeLog();  // the line broke when the app was closed
}

// Coins that nobody has counted come to light place by place. At a high bet the last one says how many zeros they have.
// Who can't wait for that sees all places at once.
TEST_F(ChoicesInGameTest, ReadsHowManyCoinsTheMoonHas) {
  Open("NkrLuneMFG_5R", 20);
  ASSERT_TRUE(player->Tap("MaxBet"));
  for (const bool isPatient : {true, false}) {
    server.DealNext({"bonus"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
    server.DistortNext("machine/spin", "data.spinResult.SpinResult.BonusChoiceParameters.TotalBonusChoiceWin",
                       "107500");
    player->Tap(OpenPicks().front()->GameObject());
    std::string number;
    const auto isRead = [&] {
      if (!isPatient) player->Tap("Spin");
      SceneObject* const coins = player->Find("Mystery");
      if (!coins) return false;
      std::map<float, std::string> places;
      for (const Label* label : coins->AllBelow<Label>()) {
        places[label->Owner().Rect()->WorldRect().Center().x] = label->text;
      }
      number.clear();
      for (const auto& [x, text] : places) number += text;
      return number == "107.5K";
    };
    EXPECT_TRUE(player->WaitUntil(isRead, isPatient ? 30 : 1.5f)) << number;
    Look(isPatient ? "coins of the moon" : "coins of the moon at once");
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

// The button says STOP while the sheriff draws, and means it: his wilds are there at once.
TEST_F(ChoicesInGameTest, HasSeenEnoughOfADuel) {
  Open("MrkTlss_5R", 20);
  server.DealNext({"quick draw of two"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Splat(Clone)", 10));
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitFor("W2", 0.5f));
  Look("duel cut short");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
