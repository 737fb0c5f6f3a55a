#include "FromJson.h"
#include "app/AppTest.h"
#include "foundation/audio/GameMusicVolume.h"
#include "foundation/buttons/AnalyticButton.h"
#include "games/core/media/GameLayerAudio.h"
#include "integration/INetworkManager.h"

// The free games and the pick bonus of the first game, as a player meets them. Pictures are in build/road.
class BonusTest : public AppTest {
 protected:
  BonusTest() { StartInTheGame(); }

  void StartInTheGame() {
    Start();
    EnterTheLobby();
    OpenTheGame();
  }
  void Deal(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  static bool IsShown(const char* scene) { return Scenes::Instance().Find(scene)->Child(scene)->Active(); }
  bool WaitForScene(const char* scene) {
    return player->WaitUntil([&] { return IsShown(scene) && !player->Find("Curtain"); }, 60);
  }
  bool WaitForPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 30);
  }
  static bool IsHeard(const char* piece, const char* bundle = "games_shared") {
    const int clip = Bundle::Loaded(bundle)->Get<AudioClip>(piece)->SoundId();
    return Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(clip) ||
           Foundation::AudioManager::GetGrouping().IsClipPlaying(clip);
  }
  // "3 OF 8"
  std::string FreeGame() {
    SceneObject& counter = *player->Find("Counter");
    return counter.Child("Used")->Get<Label>()->text + " OF " + counter.Child("Total")->Get<Label>()->text;
  }
  // Which presents the player has opened (+), which he was shown in the end (-), and which are closed.
  std::string Presents() {
    std::string shown;
    for (const auto& present : player->Find("Presents")->Children()) {
      const bool isPicked = present->Get<Games::Shared::IPickButton>()->Picked();
      shown += !present->Child("Value")->Active() ? '.' : isPicked ? '+' : '-';
    }
    return shown;
  }
  static std::int64_t Number(std::string text) {
    std::erase(text, ',');
    return text.empty() ? 0 : std::stoll(text);
  }
  // What he has found in them.
  std::int64_t Found() {
    std::int64_t found = 0;
    for (const auto& present : player->Find("Presents")->Children()) {
      const SceneObject& value = *present->Child("Value");
      const bool isPicked = present->Get<Games::Shared::IPickButton>()->Picked();
      if (value.Active() && isPicked) found += Number(value.Get<Label>()->text);
    }
    return found;
  }
};

TEST_F(BonusTest, FreeGamesAreWonAgainAndLeadHome) {
  Deal("free games won again");
  ASSERT_TRUE(player->WaitFor("Curtain"));
  Look("free games curtain");
  ASSERT_TRUE(WaitForScene("FreeGames"));
  player->Watch(1);
  Look("free games won");
  std::vector<std::string> counted;
  ASSERT_TRUE(player->WaitUntil(
      [&] {
        if (!IsShown("FreeGames")) return true;
        if (counted.empty() || counted.back() != FreeGame()) counted.push_back(FreeGame());
        return false;
      },
      120));
  const std::vector<std::string> expected = {"0 OF 8",  "1 OF 8",  "2 OF 8",   "3 OF 8",   "4 OF 8",  "4 OF 9",
                                             "4 OF 10", "4 OF 11", "4 OF 12",  "5 OF 12",  "6 OF 12", "7 OF 12",
                                             "8 OF 12", "9 OF 12", "10 OF 12", "11 OF 12", "12 OF 12"};
  EXPECT_EQ(counted, expected);
  ComeHome();
  Look("free games home");
  EXPECT_TRUE(player->WaitUntil([] { return Foundation::GameMusicVolume::Share() == 1; }, 5)) << "no spin is needed";
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 102'760);

  player->Watch(1);
  Kill();
  StartInTheGame();
  EXPECT_TRUE(IsShown("BaseGame")) << "they are paid again, or so it seems";
  Spin("loss");
}

// Also of the last one, behind which the summary waits.
TEST_F(BonusTest, ShowsWinsWhileTheyAreCounted) {
  Deal("free games");
  ASSERT_TRUE(player->WaitUntil([&] { return IsShown("FreeGames") && FreeGame() == "8 OF 8"; }, 120));
  const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
  const std::int64_t before = Number(won.text);
  ASSERT_TRUE(player->WaitUntil([&] { return Number(won.text) > before; }));
  const auto& frames = player->Find("Boxes")->Children();
  EXPECT_TRUE(std::ranges::any_of(frames, [](const auto& frame) { return frame->Active(); }));
}

TEST_F(BonusTest, PresentsAddToWhatTheFreeGamesHavePaid) {
  const std::int64_t coins = server.Coins() - 200;  // the bet
  Deal("free games and a pick");
  ASSERT_TRUE(WaitForScene("PickBonus"));
  const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
  for (int present = 0; present < 3; ++present) {
    ASSERT_TRUE(WaitForPicks());
    player->Tap(OpenPicks().front()->GameObject());
    EXPECT_TRUE(player->WaitUntil([] { return IsHeard("scatter"); }, 1)) << "it opens";
    EXPECT_TRUE(player->WaitUntil([&] { return Number(won.text) == server.Coins() - coins; }, 5)) << won.text;
  }
  ComeHome();
}

// Games change their scenes behind it.
TEST_F(BonusTest, TheCurtainCoversLargeScreens) {
  Screen::Set({2732, 2048});
  player->Watch(0.3f);
  Deal("free games");
  ASSERT_TRUE(player->WaitFor("Curtain"));
  SceneObject& cloth = *player->Find("Curtain")->Child("Cloth");
  ASSERT_TRUE(player->WaitUntil([&] { return cloth.localPosition.y == 0; }, 5));
  const glm::vec2 covered = cloth.Rect()->WorldRect().Size();
  const glm::vec2 screen = Canvas::Above(cloth)->Root()->Owner().Rect()->WorldRect().Size();
  EXPECT_GE(covered.x, screen.x);
  EXPECT_GE(covered.y, screen.y);
}

// The player leaves in the middle, as often as he likes, and goes on there.
TEST_F(BonusTest, GoesOnWhereThePlayerHasLeft) {
  Deal("free games and a pick");
  const auto comeBack = [&](const char* scene) {
    SCOPED_TRACE(scene);
    Kill();
    StartInTheGame();
    EXPECT_FALSE(IsShown("BaseGame"));
    ASSERT_TRUE(WaitForScene(scene));
    Look(std::string("bonus again ") + scene);
  };
  ASSERT_TRUE(WaitForScene("FreeGames"));
  ASSERT_TRUE(player->WaitUntil([&] { return FreeGame() == "2 OF 8"; }));
  player->Watch(0.5f);
  comeBack("FreeGames");
  EXPECT_EQ(FreeGame().substr(1), " OF 8");

  ASSERT_TRUE(WaitForScene("PickBonus"));
  player->Watch(1);
  comeBack("PickBonus");
  ASSERT_TRUE(WaitForPicks());
  const SceneObject& title = *player->Find("Presents")->Parent()->Child("Title");
  EXPECT_EQ(title.Child("Left")->Child("Number")->Get<Label>()->text, "3") << "presents left";
  const auto hasNewMusic = [] {
    return IsHeard("music_feature", "game_ivrkss_5r") && !IsHeard("music_calm", "game_ivrkss_5r");
  };
  EXPECT_TRUE(player->WaitUntil(hasNewMusic, 3));
  EXPECT_FALSE(player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState()) << "it would lead nowhere";
  player->Tap(OpenPicks().at(3)->GameObject());
  ASSERT_TRUE(WaitForPicks());
  EXPECT_EQ(Presents(), "...+....");
  const std::int64_t first = Found();
  comeBack("PickBonus");
  ASSERT_TRUE(WaitForPicks());
  EXPECT_EQ(Presents(), "...+....");
  EXPECT_EQ(Found(), first);
  player->Tap(OpenPicks().at(0)->GameObject());
  ASSERT_TRUE(WaitForPicks());
  player->Tap(OpenPicks().at(0)->GameObject());
  player->Watch(0.5f);
  comeBack("PickBonus");
  ASSERT_TRUE(player->WaitFor("Rays"));
  EXPECT_EQ(Presents(), "++-+----");
  const std::int64_t found = Found();
  const auto won = player->Find("Win")->Child("Amount")->Get<Label>();
  const std::int64_t before = 160;  // in two free games
  EXPECT_TRUE(player->WaitUntil([&] { return Number(won->text) == before + found; }, 3)) << won->text;
  ASSERT_TRUE(WaitForScene("FreeGames"));
  EXPECT_TRUE(player->WaitUntil([&] { return FreeGame() == "4 OF 8"; })) << FreeGame();
  ASSERT_TRUE(player->WaitUntil([&] { return FreeGame() == "5 OF 8"; }));
  player->Watch(0.5f);
  comeBack("FreeGames");
  const auto sum = player->Find("Win")->Child("Amount")->Get<Label>();
  EXPECT_GE(Number(sum->text), found) << "what the free games have paid so far";
  EXPECT_EQ(sum->color.a, 1);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 101'040 + found);
}

// Each counts once, whatever the fingers do and whenever the line breaks.
TEST_F(BonusTest, TakesEachPickOnce) {
  Deal("pick");
  ASSERT_TRUE(WaitForScene("PickBonus"));
  ASSERT_TRUE(WaitForPicks());
  player->Watch(0.2f);
  Look("pick");
  const auto all = OpenPicks();
  EXPECT_EQ(all.size(), 8);
  server.SetSilent(true);
  for (const int i : {2, 2, 0, 5}) player->Tap(all.at(i)->GameObject(), 0.02f);  // twice, and others meanwhile
  player->Tap("Spin");
  server.DropConnections();
  server.SetSilent(false);
  ASSERT_TRUE(WaitForPicks());
  EXPECT_EQ(Presents(), "..+.....");
  EXPECT_FALSE(player->Find("Hide")->Get<Foundation::AnalyticButton>()->EnabledState()) << "what lies beside it waits";
  Look("pick opened");
  for (const int i : {2, 7}) player->Tap(all.at(i)->GameObject());
  player->Tap(all.at(1)->GameObject());  // while the other is being opened
  ASSERT_TRUE(WaitForPicks());
  EXPECT_EQ(Presents(), "..+....+");
  player->Tap(all.at(0)->GameObject());
  ASSERT_TRUE(player->WaitFor("Rays"));
  Look("pick over");
  EXPECT_EQ(Presents(), "+-+----+");
  const std::int64_t found = Found();
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 99'800 + found);
}

TEST_F(BonusTest, NamesTheBetThatWinsJackpots) {
  EXPECT_FALSE(player->Find("Cover"));
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_TRUE(player->Find("Cover"));
  Look("jackpot closed");
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_FALSE(player->Find("Cover"));
}

// The casino praises great wins after any pick and free game, and the bonus goes on behind.
TEST_F(BonusTest, GoesOnBehindGreatWins) {
  const auto praise = [&](const std::string& id) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(
        R"({"command":"BigWinEvent","type":"EVENT","data":{"type":"GreatWinEvent","amountWon":100},"requestId":")" +
        id + "\"}"));
    ASSERT_TRUE(player->WaitFor("WinEvent_GreatWin(Clone)")) << id;
  };
  Deal("pick");
  for (const char* pick : {"1", "2", "3"}) {
    ASSERT_TRUE(WaitForPicks());
    player->Tap(OpenPicks().at(0)->GameObject());
    praise(pick);
    player->Watch(4);
    EXPECT_TRUE(player->Tap("CollectWin"));
  }
  ComeHome();
  const std::int64_t before = server.Coins();
  Deal("free games");
  ASSERT_TRUE(player->WaitUntil([&] { return IsShown("FreeGames") && FreeGame() == "8 OF 8"; }, 120));
  praise("the last free game");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), before + 1'080);
  Spin("loss");
}
