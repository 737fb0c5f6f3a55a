#pragma once

#include "PotCoins.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/media/animation/AnimationPlayers.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// A pot of coins beside the reels. Whenever certain symbols land, a coin flies from each into the pot: the player sees
// the jackpot come nearer. The server keeps the number of coins, so that the pot is as full when the player comes back.
class CoinPotController : public Component, public virtual IPowerhitListener {
 public:
  // A part of a coin's way: what it is like at its end.
  struct AnimationEntry {
    float duration = 0;  // seconds
    glm::vec3 position{0};
    glm::vec3 rotation{0};  // degrees
    glm::vec3 scale{1};
    void Describe(Fields& fields) { fields(NAMED(duration, position, rotation, scale)); }
  };

  void Describe(Fields& fields) override;

  // The jackpot is won: the pot celebrates it.
  void StartJackpotIntro();
  void StartJackpotLoop();
  void StartJackpotOutro(const Event<>& callback);
  void SlamJackpotAnimations();
  // Lets all coins land at once.
  void StopAnimations();
  void FadeCoinsInPot();
  void ClearCoinsInPot();

  bool IsAnimating() const { return !coinsAnimating.empty(); }
  // What the game saves of it.
  INetworkData CoinPowerhitData() const { return Integration::IntData("CoinsInPot", powerhitCoinCount); }
  virtual std::string PersistentDataKey() const { return "CoinPotController"; }

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  int defaultStartingCoins = 30;
  Ref<SceneObject> coinPileTemplate;  // has a CoinPotCoinList
  Ref<SceneObject> coinTemplate;      // has a BonusSmartCoin and a body
  Ref<SceneObject> coinListParent;
  Ref<Sprite> coinFadeMaterial;
  std::string coinFadeAnimation3D;
  std::vector<CoinPotDropPositions> coinPotDropPositions;  // the last one's threshold is the most that the pot holds
  float removeCoinsOverCapAfter = 10;                      // seconds
  // How many of the newest coins can still be moved: fewer, the more there are.
  int maxCoinsWithPhysicsEnabled = 30, minCoinsWithPhysicsEnabled = 5;
  int dynamicPhysicsRangeMin = 30, dynamicPhysicsRangeMax = 100;
  std::vector<AnimationEntry> animationEntries;
  int positionWeightModifier = 4;
  Ref<AnimationHandler> potAnimations;
  bool useOverlays = false;  // a symbol with an overlay sends a coin, too
  std::vector<int> validReelIndices = {2};
  std::vector<std::string> validSymbolNames = {"BW", "B1"};
  std::vector<std::string> reelContainerNames = {"ReelContainer_Base", "ReelContainer_FreeGames"};
  Ref<ClipPlayer> coinPotShakeAnimation;
  Ref<Clip> coinPotShakeAnimationClip;

 protected:
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  // Keeps the number with the next spin, or tells the server at once.
  virtual void SaveCoinCount(int numCoins, bool resetId);
  virtual void SendPersistentDataRequest(int numCoins, bool resetId);
  // All that is kept with it.
  virtual std::vector<INetworkData> PersistentItems(int numCoins) const;

  void EnablePhysics(bool enable, int startIndex);
  int CalculateNumActiveCoins() const;
  void SendCoinsToPot(glm::vec3 startPosition);
  SceneObject& SpawnNewCoin(glm::vec3 startPosition, bool playSpawnSound);
  void DropCoinInPot(SceneObject& coin, bool playSound);
  glm::vec3 GetCoinTarget();
  void CheckReelForValidSymbol(int reelIndex, const std::vector<Ref<Symbol>>& symbolsOnReel);

  Ref<CoinPotCoinList> coinList;
  int powerhitCoinCount = -1;  // the last number that was to be kept

 private:
  struct FlyingCoin {
    Ref<SceneObject> coin;
    glm::vec3 target{0};
  };

  void ObjectAdded(const std::string& name, SceneObject& object);
  CoinPotCoinList& Pile();
  int Cap() const { return coinPotDropPositions.empty() ? 0 : coinPotDropPositions.back().coinThreshold; }
  bool Qualifies(const Symbol& symbol) const;
  Routine Fly(Ref<SceneObject> coin, glm::vec3 target);
  Routine RemoveCoinsOverCap();
  void DestroyRemovedCoins();

  std::vector<Ref<ReelContainerBase>> reelContainers;
  std::vector<FlyingCoin> coinsAnimating;
  std::vector<Ref<BonusSmartCoin>> removedCoins;  // above the cap; they vanish after a while
  bool powerhitEmpty = false;                     // cleared before the game was there
};

// The pot shakes when it is touched.
class CoinPotTouchController : public Component, public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(coinPotShakeAnimation, coinPotShakeAnimationClip, audioClipToPlay));
  }
  void OnColliderDown() override;

  Ref<ClipPlayer> coinPotShakeAnimation;
  Ref<Clip> coinPotShakeAnimationClip;
  Ref<AudioHolder> audioClipToPlay;
};

// A step that has the pot do something, and doesn't wait for it.
class DelayedCoinPotControl : public Component, public virtual IDelayElement {
 public:
  enum class CointPotAction { WinIntro, WinLoop, WInOutro, SlamWinAnimations, SlamCoinAnimations, Clear, Fade };

  void Describe(Fields& fields) override { fields(NAMED(performInInterrupt, action, coinPotController)); }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  bool performInInterrupt = false;
  CointPotAction action = CointPotAction::WinIntro;
  Ref<CoinPotController> coinPotController;  // else the one that another scene has made known

 private:
  void PerformAction() const;
};

}  // namespace Games::Shared
