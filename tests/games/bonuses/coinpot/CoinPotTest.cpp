#include "FromJson.h"
#include "cabinet/hosting/GameLayer.h"
#include "games/bonuses/coinpot/CoinPotController.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

namespace {

struct TestPot : CoinPotController {
  void SaveCoinCount(int numCoins, bool) override { saved = numCoins; }
  void SendPersistentDataRequest(int numCoins, bool) override { sent = numCoins; }
  using CoinPotController::CalculateNumActiveCoins;
  using CoinPotController::coinList;
  using CoinPotController::GetCoinTarget;
  int saved = -1, sent = -1;
};

INetworkData Saved(int coins) {
  return FromJson(R"({"GameData":{"CoinPotController":{"CoinsInPot":)" + std::to_string(coins) + "}}}");
}

}  // namespace

// A pot with places for eight coins, of which it keeps six, and a floor to fall on.
class CoinPotTest : public ReelArea {
 protected:
  CoinPotTest() {
    Integration::IGameLayer::Use<Vorq::Cabinet::GameLayer>();
    SceneObject& coin = templates.AddChild("Coin", false);
    coin.Add<BonusSmartCoin>().gravityScale = 0;
    coin.Add<Body>().size = {20, 20, 20};
    SceneObject& heap = templates.AddChild("Heap", false);
    auto& list = heap.Add<CoinPotCoinList>();
    list.coinTemplate = &coin;
    list.coinListParent = &heap;
    for (int i = 0; i < 8; ++i) {
      list.coinPositions.push_back(&heap.AddChild("Place"));
      list.coinPositions.back()->localPosition = {30 * i, -90, 0};
    }
    auto& floor = stage.AddChild("Floor").Add<Body>();
    floor.size = {2000, 20, 200};
    floor.mass = 0;
    floor.Owner().localPosition = {0, -110, 0};
    pot.coinTemplate = &coin;
    pot.coinPileTemplate = &heap;
    pot.coinPotDropPositions = {{6, {&Place(-50), &Place(50)}, {3, 3}}};
    pot.animationEntries = {{0.5f, {}, {}, {1, 1, 1}}};
    pot.reelContainerNames = {"Watched"};
    pot.validReelIndices = {0};
    pot.validSymbolNames = {"C"};
    pot.removeCoinsOverCapAfter = 1;
    pot.Owner().SetActive(true);
  }
  SceneObject& Place(float x) {
    SceneObject& place = stage.AddChild("Place");
    place.localPosition = {x, 0, 0};
    return place;
  }

  SceneObject& templates = stage.AddChild("Templates", false);
  TestPot& pot = stage.AddChild("Pot", false).Add<TestPot>();
};

TEST_F(CoinPotTest, IsAsFullAsThePlayerHasLeftIt) {
  pot.OnPowerHitGameLoaded("", {}, Saved(5));
  EXPECT_EQ(pot.coinList->CoinCount(), 5);
  pot.OnPowerHitGameLoaded("", {}, {});
  EXPECT_EQ(pot.coinList->CoinCount(), 8) << "a new player finds some in it, as many as there are places";
  const auto newest = pot.coinList->RemoveExtraCoins(6);
  ASSERT_EQ(newest.size(), 2);
  EXPECT_EQ(newest[0]->Owner().name, "3DCoin - 8");
  pot.ClearCoinsInPot();  // the game isn't there yet
  pot.OnPowerHitGameLoaded("", {}, Saved(5));
  EXPECT_EQ(pot.coinList->CoinCount(), 0);
  EXPECT_EQ(pot.sent, 0);
}

TEST_F(CoinPotTest, TakesACoinFromEachSymbolThatLands) {
  auto& reels = stage.AddChild("Reels").Add<ReelContainer>();
  reels.symbolPool = &pool;
  TakeLog();
  reels.reels = {&AddReel(0), &AddReel(1)};
  reels.Initialize(3, {strip, strip}, {}, {1, 1});
  StaticObjectManager::AddObject(reels.Owner(), "Watched");
  Frames(1);
  reels.ReelStopped(1);
  EXPECT_FALSE(pot.IsAnimating()) << "nobody watches that reel";
  reels.ReelStopped(0);
  EXPECT_TRUE(pot.IsAnimating());
  EXPECT_EQ(pot.saved, 1);
  Frames(35);
  EXPECT_FALSE(pot.IsAnimating());
  ASSERT_EQ(pot.coinList->CoinCount(), 1);
  const SceneObject& coin = *pot.coinList->coinListParent->Children().back();
  EXPECT_EQ(std::abs(coin.WorldPosition().x), 50);
  Frames(120);
  EXPECT_NEAR(coin.WorldPosition().y, -90, 2) << "it has fallen to the ground";

  for (int i = 0; i < 8; ++i) reels.ReelStopped(0);
  pot.StopAnimations();
  EXPECT_EQ(pot.coinList->CoinCount(), 6) << "it holds no more";
  StaticObjectManager::RemoveObject(reels.Owner(), "Watched");
}

// A place that was chosen becomes less likely, so that the heap grows evenly.
TEST_F(CoinPotTest, SpreadsItsCoins) {
  const auto& odds = pot.coinPotDropPositions[0].odds;
  const bool isLeft = pot.GetCoinTarget().x < 0;
  EXPECT_EQ(odds, isLeft ? (std::vector{0, 6}) : (std::vector{6, 0}));
  EXPECT_EQ(pot.GetCoinTarget().x < 0, !isLeft);
  EXPECT_EQ(odds, isLeft ? (std::vector{4, 2}) : (std::vector{2, 4}));
}

}  // namespace Games::Shared
