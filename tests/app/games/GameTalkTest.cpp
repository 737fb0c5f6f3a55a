#include "app/AppTest.h"

// What the games tell the player, and when. To be looked at: build/road/talk *.png.
class GameTalkTest : public AppTest {
 protected:
  // What is read above the reels, such as "Hint0".
  std::string Message() {
    std::string shown;
    const SceneObject* machine = player->Find("Machine");
    for (const char* name : {"Name", "Hint0", "Hint1", "Call", "GoodLuck"}) {
      const SceneObject* message = machine ? machine->Child("Title")->Child(name) : nullptr;
      const auto graphic = message ? message->Get<Label>() : nullptr;
      const auto picture = message ? message->Get<SpriteRenderer>() : nullptr;
      if ((graphic && graphic->color.a > 0.5f) || (picture && picture->color.a > 0.5f)) shown += name;
    }
    return shown;
  }
};

TEST_F(GameTalkTest, HintsTakeTurnsAndSpinsGetGoodWishes) {
  constexpr float untilAllIsSaid = 20;  // the jackpots on the reels of Ember Dragon have something to say, too
  for (const char* game : {"IvrKss_5R", "KlVnr_5R", "TrpOstrano7", "PrlTde_5R"}) {
    SCOPED_TRACE(game);
    Start();
    EnterTheLobby();
    OpenTheGame(game);
    for (const char* message : {"Name", "Hint0", "Hint1", "Call", "Name"}) {
      EXPECT_TRUE(player->WaitUntil([&] { return Message() == message; }, untilAllIsSaid))
          << message << " " << Message();
      player->Watch(0.6f);
      Look(std::string("talk ") + game + " " + message);
    }
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    EXPECT_TRUE(player->WaitUntil([&] { return Message() == "GoodLuck"; }, 1));
    player->Watch(0.5f);
    Look(std::string("talk ") + game + " GoodLuck");
    AwaitTheEndOfTheSpin();
    EXPECT_TRUE(player->WaitUntil([&] { return Message() == "Name"; }, untilAllIsSaid)) << Message();
    Quit();
  }
}

// Somebody in a hurry is there before the game has taken its good wishes back, and then takes his time.
TEST_F(GameTalkTest, AsksForALidAsLongAsTheyWait) {
  Start();
  EnterTheLobby();
  OpenTheGame("GimboRella");
  server.DealNext({"three buckets"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto isThere = [&] {
    player->Tap("Spin", 0.05f);
    return !OpenPicks().empty();
  };
  ASSERT_TRUE(player->WaitUntil(isThere));
  player->Watch(1);
  for (int second = 0; second < 15; ++second) {
    EXPECT_EQ(player->Find("Title/Open")->Get<Label>()->color.a, 1) << second;
    EXPECT_EQ(Message(), "") << second;
    player->Watch(1);
  }
  Look("talk GimboRella lids");
  ComeHome();
  EXPECT_TRUE(player->WaitUntil([&] { return Message() == "Name"; }, 20)) << Message();
}

// He hesitates before the spin, and so is asked to press SPIN. That must not come back when a pick lies over the reels,
// nor in the shops when their last game is over.
TEST_F(GameTalkTest, AsksForASpinOnlyWhoeverMaySpin) {
  for (const auto& [game, outcome] : {std::pair("MrSld_5R", "shells"), {"JorvaneProg", "wash"}}) {
    SCOPED_TRACE(game);
    Start();
    EnterTheLobby();
    OpenTheGame(game);
    ASSERT_TRUE(player->WaitUntil([&] { return Message() == "Call"; }, 30));
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(1);
    bool isAsked = false;
    for (int step = 0; step < 300 && !isAsked && !Practice::ComeHome(*player, 0.25f); ++step) {
      if (step % 8 == 0) Look(fmt::format("talk {} {}", game, step / 8));
      isAsked = Message() == "Call" && !Integration::CabinetInterface::ICabinetManager::Instance()->IsDashEnabled();
    }
    EXPECT_FALSE(isAsked);
    Quit();
  }
}
