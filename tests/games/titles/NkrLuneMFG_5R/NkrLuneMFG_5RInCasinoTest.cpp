#include "games/titles/TitleInCasino.h"

class NkrLuneMFG_5RInCasinoTest : public TitleInCasino {};

// Who has enough of the moon sells the games that are left, but not by a tap that only wants to know what that is.
TEST_F(NkrLuneMFG_5RInCasinoTest, HasEnoughOfFreeGames) {
  Deal("NkrLuneMFG_5R", "bonus");
  EXPECT_TRUE(player->WaitFor("Moon/Number", 20));
  EXPECT_EQ(TextOf("Moon/Number"), "8");
  Look("moon tells how many");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
  player->Tap(OpenPicks().at(1)->GameObject());
  ASSERT_TRUE(player->WaitFor("Enough", 60));
  player->Watch(6);
  EXPECT_EQ(player->Find("Enough/Yes"), nullptr);
  ASSERT_TRUE(player->Tap("Enough/Sign"));
  player->Watch(0.5f);
  EXPECT_EQ(TextOf("Enough/Sign/Price"), "FOR 600");
  Look("enough of the moon");
  ASSERT_TRUE(player->Tap("Enough/Yes"));
  const auto before = server.Coins();
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins() - before, 600);
}

// How many times the moon pays also stands there for who has been away meanwhile. He isn't asked again.
TEST_F(NkrLuneMFG_5RInCasinoTest, SeesHowManyTimesFreeGamesPay) {
  const auto isSeen = [&] { return TextOf("BesideTheReels/Times") == "4x"; };
  Deal("NkrLuneMFG_5R", "bonus");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
  player->Tap(OpenPicks().at(2)->GameObject());
  player->Watch(0.5f);
  Kill();
  Open("NkrLuneMFG_5R");
  EXPECT_TRUE(OpenPicks().empty());
  ASSERT_TRUE(player->WaitFor("Enough", 60));
  EXPECT_TRUE(player->WaitUntil(isSeen, 10));
  player->Watch(3);
  Kill();
  Open("NkrLuneMFG_5R");
  EXPECT_TRUE(player->WaitUntil(isSeen, 5));
}

// Coins that nobody has counted come to light place by place. At a high bet the last one says how many zeros they have.
// Who can't wait for that sees all places at once.
TEST_F(NkrLuneMFG_5RInCasinoTest, ReadsHowManyCoinsTheMoonHas) {
  Open("NkrLuneMFG_5R", 20);
  ASSERT_TRUE(player->Tap("MaxBet"));
  for (const bool isPatient : {true, false}) {
    server.DealNext({"bonus"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
    EXPECT_EQ(OpenPicks().size(), 5u) << "the coins have lain there in the place of four";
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
