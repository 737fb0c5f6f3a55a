#include "app/AppTest.h"
#include "games/bonuses/picks/flows/PickBonusPresentation.h"
#include "games/core/dash/DelayedAutoRollupAndWait.h"
#include "games/core/flow/scenes/ReelSceneController.h"

using namespace Games::Shared;
using Integration::IGameLayer;

// A game whose content lacks something that a spin needs.
class MissingPartTest : public AppTest {
 protected:
  void Open(const std::string& game) {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(game);
  }
  template <class T>
  static T& In(const char* scene) {
    return *Scenes::Instance().Find(scene)->GetBelow<T>(true);
  }
  void GoHome() {
    ASSERT_TRUE(player->Tap("Home"));
    EXPECT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }, 5));
  }
};

TEST_F(MissingPartTest, LetsThePlayerSpinOnWithAllHisCoins) {
  const struct {
    const char *game, *outcome;
    std::function<void()> takeAway;
  } cases[] = {
      {"IvrKss_5R", "win", [] { In<ReelSceneController>("BaseGame").winCycleFlow = {}; }},
      {"IvrKss_5R", "free games", [] { In<ReelSceneController>("FreeGames").postSpinFlow = {}; }},
      {"WynDrll_5R", "scratch card with sheep",
       [] { In<SequentialPickBonusPresentation>("ScratchCard").summaryFlow = {}; }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.game) + " " + c.outcome);
    Open(c.game);
    c.takeAway();
    PlayToTheEnd(c.outcome);
    ExpectTheBalanceOfTheServer();
    Spin("loss");
    GoHome();
    Kill();
  }
}

// He taps, nothing happens, and he may choose between the game and the lobby.
TEST_F(MissingPartTest, LocksNobodyIn) {
  const struct {
    const char *game, *outcome;
    std::function<void()> takeAway;
  } cases[] = {
      {"IvrKss_5R", "loss",  // nobody counts what it has won
       [] {
         for (auto* step : Scenes::Instance().Find("BaseGame")->AllBelow<DelayedAutoRollupAndWait>(true)) {
           step->Owner().Destroy();
         }
       }},
      {"WynDrll_5R", "scratch card with sheep",  // its cards look as if they could be scratched
       [] { In<SequentialPickBonusPresentation>("ScratchCard").pickButtonContainer = {}; }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.game) + " " + c.outcome);
    Open(c.game);
    c.takeAway();
    server.DealNext({c.outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    const auto isAsked = [&] {
      const auto picks = OpenPicks();
      const auto next = std::ranges::find_if(picks, [](const auto* button) { return !button->Picked(); });
      player->Tap(next == picks.end() ? *player->Find("Spin") : (*next)->GameObject());
      return player->Find("Cancel") != nullptr;
    };
    ASSERT_TRUE(player->WaitUntil(isAsked, 150, 1));
    player->Watch(0.5f);
    player->Tap("Cancel");
    player->Watch(2);
    EXPECT_NE(TakeLog() + TakeCaught(), "");
    EXPECT_FALSE(IGameLayer::Instance()->Loaded());
    ExpectTheBalanceOfTheServer();
    Kill();
  }
}

TEST_F(MissingPartTest, OpensNoGameWithoutReels) {
  Start();
  EnterTheLobby();
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil([] { return Scenes::Instance().Find("BaseGame"); }));
  In<ReelSceneController>("BaseGame").reelController = {};
  ASSERT_TRUE(player->WaitFor("Accept", 10));
  EXPECT_FALSE(IGameLayer::Instance()->Loaded());
  EXPECT_NE(TakeLog(), "");
}
