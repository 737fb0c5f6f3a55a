#pragma once

#include "engine/bodies/Body.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// A coin that flies into a pot, drops on the others and tumbles until it lies still.
class BonusSmartCoin : public Component {
 public:
  struct DropSoundThreshold {
    int minCoinCount = 0;
    Ref<AudioHolder> dropSound;
    void Describe(Fields& fields) { fields(NAMED(minCoinCount, dropSound)); }
  };

  void Describe(Fields& fields) override;

  // Sets out, with a sound that comes a little later.
  void Spawn(bool playSound);
  // Falls into the pot, as the coin of that number there.
  void Drop(bool playSound, int coinCount);
  // A coin without physics stays where it is.
  virtual void EnablePhysics(bool enable);
  // Once it lies still, it does so for good.
  bool disablePhysicsPermanently = false;

  void FixedUpdate() override;

  Ref<AudioHolder> coinDropSound, coinSmartSound;
  std::vector<DropSoundThreshold> coinDropSounds;  // by how many there are; the last that fits counts
  float smartSoundDelayDuration = 0.5f;            // seconds
  float physicsDuration = 8;                       // after which a coin has to lie still
  float gravityScale = 10000;                      // how much more than its weight pulls it down
  // How it may spin when it drops, in radians a second.
  float randomVelocityMinX = 0, randomVelocityMaxX = 1, randomVelocityMinY = 0, randomVelocityMaxY = 1,
        randomVelocityMinZ = 0, randomVelocityMaxZ = 1;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine ComeToRest();
  Routine PlaySpawnSound();

  bool physicsEnabled = true;
};

// Where coins land as long as the pot holds fewer than that many.
struct CoinPotDropPositions {
  int coinThreshold = 0;
  std::vector<Ref<SceneObject>> positions;
  std::vector<int> odds;  // one for each place; they change with each coin, so that the heap grows evenly
  void Describe(Fields& fields) { fields(NAMED(coinThreshold, positions, odds)); }

  // Where the next coin lands, among the tiers of a pot that holds so many. The place becomes less likely by that
  // much. Empty when there is none.
  static Ref<SceneObject> Next(std::vector<CoinPotDropPositions>& tiers, int coinCount, int weightModifier);
};

// The heap of coins in a pot, the oldest first.
class CoinPotCoinList : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(coinTemplate, coinListParent, coinPositions)); }

  int CoinCount() const { return static_cast<int>(coinsInPot.size()); }
  void AddCoin(BonusSmartCoin& newCoin);
  void RemoveCoin();
  // Those that still fall. Returns how many there were.
  int RemoveActivePhysicsCoins();
  virtual void RemoveAll();
  // Fills the pot up to that many, as far as there are places for them, or takes the newest out. A layer below 0 leaves
  // the coins on their own.
  void SetCoinCount(int numCoins, int coinLayer);
  // Takes all above that number off the heap, the newest first. They still lie there.
  std::vector<Ref<BonusSmartCoin>> RemoveExtraCoins(int numCoins);
  static void DestroyExtraCoins(const std::vector<Ref<BonusSmartCoin>>& coins);

  void EnablePhysics(bool enable, int startIndex);
  void PermanentlyDisablePhysicsOnAllCoins();
  void RemoveAllPhysicsComponents();
  // All coins take on another picture, and play a clip when one is named.
  void SwapAllMaterialsAndFade(const Ref<Sprite>& material, const std::string& coinFadeAnimation3D);

  Ref<SceneObject> coinTemplate, coinListParent;
  std::vector<Ref<SceneObject>> coinPositions;  // in the order in which they are filled

 protected:
  void OnEnabled() override;

  std::vector<Ref<BonusSmartCoin>> coinsInPot;
};

}  // namespace Games::Shared
