/*
 * Plays QuintAral in the running casino against a server that deals results by name. The scene is
 * read by object path and checked against the last spin result, which a listener catches, or
 * against the game's own stack helper. The tests cover the multiplier on the suns, arrows that
 * turn into tall pictures, the bar at the top, and a return after leaving the game or killing the
 * app.
 */
#include "games/bonuses/suns/StackSymbols.h"
#include "games/bonuses/suns/SunFeatureData.h"
#include "games/titles/TitleInCasino.h"
#include "integration/INetworkManager.h"

using namespace Games::Shared;

class QuintAralInCasinoTest : public TitleInCasino {
 protected:
  void Listen() {
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&listener, [this](const INetworkData& message) {
                                    // Messages without a spin result leave the last one in place,
                                    // so a test that waits for a new one has to clear reply first.
                                    const INetworkData result = message["data"]["spinResult"]["SpinResult"];
                                    if (result) reply = result;
                                  }});
  }
  std::string NumberOnTheSun() {
    // The first sun with a visible number decides; one that is missing, hidden or without a
    // picture is passed over.
    for (const char* sun : {"Sun0", "Sun1", "Sun2"}) {
      SceneObject* const number = player->Find(std::string("Suns/") + sun + "/Times");
      const auto picture = number && number->ActiveInScene() ? number->Get<SpriteRenderer>()->sprite : nullptr;
      if (picture) return picture->name;
    }
    return "";
  }
  bool HasLanded() {
    const auto* const reels = player->Find("BaseGame/Machine/Window/Reels")->Get<IReelContainer>();
    return Is(reels->State(), ReelState::Stopped);
  }

  // Arrows that look like something else, and the tall ones among them: "4 1".
  std::string ChangedArrows() {
    int changed = 0, tall = 0;
    for (auto* const symbol : player->Find("BaseGame/Machine/Window/Reels")->AllBelow<QTAStackSymbol>(false)) {
      if (symbol->symbolName != "AR") continue;
      const bool isTall = symbol->Owner().Child("Tall")->ActiveInScene();
      tall += isTall;
      // A tall arrow counts in both numbers, whatever its own sprite is.
      changed += isTall || symbol->Get<SpriteRenderer>()->sprite->name != "AR";
    }
    return std::to_string(changed) + " " + std::to_string(tall);
  }

  Object listener;
  Integration::INetworkData reply;
};

TEST_F(QuintAralInCasinoTest, TheSunShowsByHowMuchTheSpinPaysMore) {
  Open("QuintAral");
  Listen();
  for (const bool isInAHurry : {false, true}) {
    server.DealNext({"a sun that pays six times"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return reply && HasLanded(); }, 20));
    player->Watch(1.2f);
    Look("suns decide");
    // The second tap hurries the suns, so the number has to be there within 1 second instead of
    // 20.
    if (isInAHurry) player->Tap("Spin");
    ASSERT_TRUE(player->WaitUntil([&] { return NumberOnTheSun() == "x6"; }, isInAHurry ? 1 : 20)) << NumberOnTheSun();
    for (const auto& win : reply["Winnings"]["WaysWins"].ChildData()) EXPECT_EQ(win["Mult"].GetIntData(), 6);
    player->Watch(1);
    Look(isInAHurry ? "suns in a hurry" : "suns have decided");
    AwaitTheEndOfTheSpin();
    // Otherwise the old reply could satisfy the next wait while the reels still stand.
    reply = {};
  }
  ExpectTheBalanceOfTheServer();
}

TEST_F(QuintAralInCasinoTest, ArrowsBecomeOneLongGuest) {
  Open("QuintAral");
  Listen();
  bool isArrowTall = false;
  // A deal need not make an arrow tall, so up to 12 spins are tried, and the stacks are checked
  // after each.
  for (int spins = 0; spins < 12 && !isArrowTall; ++spins) {
    server.DealNext({"a sun and long guests"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return !State()->SpinActive() || player->Find("Suns/Sun0/Awake"); }, 20));
    AwaitTheEndOfTheSpin();
    auto& helper = *player->Find("BaseGame/Stacks")->Get<QTASpinByStackHelper>();
    const auto stacks = helper.GetStacksIncludingTransformedArrowSymbols();
    const auto* const reels = player->Find("BaseGame/Machine/Window/Reels")->Get<IReelContainer>();
    for (int reel = 0; reel < 5; ++reel) {
      for (const QTAStack& stack : stacks.at(reel)) {
        const auto foot = reels->Reel(reel)->GetSymbol(stack.bottomIndex).As<QTAStackSymbol>();
        ASSERT_TRUE(foot);
        // The foot carries the height of its stack as stackID. The tall picture is named after the
        // true symbol and that height: a symbol S in a stack of 3 needs "S_3".
        EXPECT_EQ(foot->stackID, stack.stackHeight);
        if (foot->symbolName != "AR") continue;
        SceneObject* const tall = foot->Owner().Child("Tall");
        isArrowTall = tall->ActiveInScene();
        const std::string name = tall->Get<SpriteRenderer>()->sprite->name;
        EXPECT_EQ(name, helper.trueSymbolWindowForwarder->SymbolWindow()[reel][stack.bottomIndex] + "_" +
                            std::to_string(stack.stackHeight));
      }
    }
  }
  Look("a long guest");
  EXPECT_TRUE(isArrowTall);

  // Noted before the player goes home, to compare with the reels when the game is opened again.
  const std::string left = ChangedArrows();
  player->Watch(11);  // the suns go to sleep, and the casino has its buttons back
  GoHome();
  OpenTheGame("QuintAral");
  Look("a long guest the next day");
  EXPECT_EQ(ChangedArrows(), left);
}

// After the night everything lies there as before.
TEST_F(QuintAralInCasinoTest, TheBeachIsAsBeforeAfterTheNight) {
  Deal("QuintAral", "a sun that brings the night");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("FreeGames/Machine") != nullptr; }, 60));
  Look("the night comes");
  Kill();
  Open("QuintAral");
  Look("the night goes on");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("BaseGame/Machine") != nullptr; }, 200));
  player->Watch(2);
  Look("the next morning");
  int moons = 0;
  for (auto* const symbol : player->FindAll<QTAStackSymbol>()) {
    const auto look = symbol->symbolName == "AR" ? symbol->Get<SpriteRenderer>()->sprite : nullptr;
    // Counts arrows that show B1; at least three must be left once the base game is back.
    moons += look && look->name == "B1";
  }
  EXPECT_GE(moons, 3);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// They need its room only while they decide.
TEST_F(QuintAralInCasinoTest, SunsGiveTheBarBackBeforeTheCasinoCelebrates) {
  Deal("QuintAral", "a sun that pays eighteen times");
  const auto hasBar = [&] { return player->Find("TopHud(Clone)/Home") != nullptr; };
  // The bar must be seen to go first, or the check at the end would hold even if the suns had
  // never taken it.
  ASSERT_TRUE(player->WaitUntil([&] { return !hasBar(); }, 10));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("CollectWin") != nullptr; }, 20));
  EXPECT_TRUE(hasBar());
  ComeHome();
}
