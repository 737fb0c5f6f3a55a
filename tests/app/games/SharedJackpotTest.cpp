#include "Interpreter.h"
#include "app/AppTest.h"
#include "games/core/rules/GameRulesDragComponent.h"
#include "integration/progressives/IProgressiveManager.h"

using namespace Integration::ProgressiveInterface;

// Jackpots that lie on the symbols of several games. Pictures are in build/road.
class SharedJackpotTest : public AppTest {
 protected:
  // As the tile shows it: at the highest bet.
  static std::int64_t Held(const std::string& game) {
    const auto jackpots = IProgressiveManager::Instance();
    return jackpots->GetCurrentProgressiveValue(
        jackpots->GetProgressiveIdentifier(game, "Level3", ProgressiveTriggerType::CasinoTriggered, true));
  }
};

TEST_F(SharedJackpotTest, StartsAgainInAllGamesAndOnTheTile) {
  Start();
  EnterTheLobby();
  const std::int64_t before = Held("Pellucine");
  EXPECT_GT(before, 300'000);
  OpenTheGame("KlVnr_5R");
  ASSERT_TRUE(player->Tap("MaxBet"));
  AwaitTheEndOfTheSpin();
  Spin("grand jackpot");
  EXPECT_TRUE(player->WaitUntil([&] { return Held("KlVnr_5R") < before; }));
  CloseAllPopups();
  ExpectTheBalanceOfTheServer();
  GoHome();
  CloseAllPopups();
  EXPECT_LT(Held("Pellucine"), 251'000) << "its tile still promises what has been won";
  Vorq::Casino::ICarouselController::Instance()->MoveTo("Pellucine", false);
  player->Watch(2);
  Look("shared jackpot on the tile");
  OpenTheGame("Pellucine");
  EXPECT_LT(Held("Pellucine"), 251'000);
  ASSERT_TRUE(TapBeside("Side_SharedJackpots(Clone)"));
  player->Watch(1);
  Look("shared jackpot in the other game");
}

// Nothing is told of how to win them while nobody can.
TEST_F(SharedJackpotTest, WaitsUntilTheFreeGamesAreOver) {
  Start();
  EnterTheLobby();
  OpenTheGame("HathRinnClones");
  ASSERT_TRUE(TapBeside("Side_SharedJackpots(Clone)"));
  player->Watch(1);
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto tells = [&](const char* text) {
    player->Tap("Body/Content/Ask");
    return player->WaitFor(std::string("Content/Tip/") + text, 0.5f);
  };
  EXPECT_TRUE(player->WaitUntil([&] { return tells("InFreeGames"); }, 30));
  player->Watch(0.5f);
  Look("shared jackpot in free games");
  ComeHome();
  EXPECT_TRUE(player->WaitUntil([&] { return tells("Text"); }, 10));
  EXPECT_FALSE(player->Find("Content/Tip/InFreeGames"));
}

// As if the server had none.
struct NoSharedJackpots final : Interpreter {
  NoSharedJackpots() { onTheLine = this; }
  ~NoSharedJackpots() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override {
    std::string told = text;
    for (size_t at = 0; (at = told.find("CasinoTriggered", at)) != std::string::npos;) told.replace(at, 6, "Nobody");
    return told;
  }
};

// A page that is left out leaves no gap among the rules.
TEST_F(SharedJackpotTest, IsPromisedOnlyWhereThereIsOne) {
  int pages[2] = {};
  for (const bool hasAny : {true, false}) {
    std::optional<NoSharedJackpots> none;
    if (!hasAny) none.emplace();
    Start();
    EnterTheLobby();
    OpenTheGame("HathRinnClones");
    ASSERT_TRUE(player->Tap("DecreaseBet"));
    const auto* betMore = player->Find("Stage/Messages/Message1")->Get<Label>();
    EXPECT_EQ(player->WaitUntil([&] { return betMore->color.a > 0; }, 30), hasAny) << betMore->text;
    ASSERT_TRUE(player->Tap("Info"));
    player->Watch(1);
    EXPECT_EQ(player->Find("Pages/Marks") != nullptr, hasAny);
    pages[hasAny] = player->Find("GameRules")->GetBelow<Games::Shared::GameRulesDragComponent>(true)->PageCount();
    Look(hasAny ? "rules with shared jackpots" : "rules without shared jackpots");
    Kill();
  }
  EXPECT_EQ(pages[true], pages[false] + 1);
}
