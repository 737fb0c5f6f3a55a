#pragma once

#include "engine/animation/ClipPlayer.h"
#include "games/bonuses/coinpot/PotCoins.h"

// What a pot beside the game is filled with.
namespace Games::Shared {

// A coin that flies out of the game, and fades when the pot is emptied.
class Match3Coin : public BonusSmartCoin {
 public:
  void Describe(Fields& fields) override;

  void PlayActiveAnimation() { Play(activeAnimation); }
  // Returns how long that takes, in seconds.
  virtual float PlayFadeAnimation();
  // Falls into the pot, as fast as it has come.
  void Drop(glm::vec3 velocity);

  Ref<Clip> fadeAnimation, activeAnimation, resetAnimation;

 private:
  void Play(const Ref<Clip>& clip);
};

// A chip of any of its colours.
class QuarroJackpotChip : public Match3Coin {
 public:
  void Describe(Fields& fields) override;
  float PlayFadeAnimation() override;

  std::vector<Ref<SpriteRenderer>> chipColors;
  std::vector<Ref<Sprite>> fadeMaterials;  // what each colour looks like while it fades

 protected:
  void OnCreated() override;
};

// The heap of a pot beside the game. It fades from the top, one coin after another.
class Match3CoinPotList : public CoinPotCoinList {
 public:
  enum class FadeOutType { FadeIncrementally, FadeAllAtOnce };
  static constexpr float TOTAL_FADE_TIME = 4;  // seconds

  void Describe(Fields& fields) override;

  void FadeOutCoins(const Event<>& callback);
  // Ends the fading. Returns whether any coins are left.
  bool SlamFadeOut();
  void RemoveAll() override;
  // So many more that lie still.
  void AddRestingCoins(int count, int most);

  FadeOutType fadeOutMethod = FadeOutType::FadeIncrementally;

 protected:
  // Who closes the panel meanwhile doesn't see them fade. They are gone all the same.
  void OnDisabled() override { faded.Take()(); }
  // A coin beneath the topmost one goes.
  virtual void FadeOlder(Match3Coin& coin) { coin.PlayFadeAnimation(); }

 private:
  Routine FadeOut();

  RoutineHandle fadeOutRoutine;
  Event<> faded;
};

// Only the topmost one fades; the others are gone.
class PellamJackpotsCoinPotList : public Match3CoinPotList {
 protected:
  void FadeOlder(Match3Coin& coin) override { coin.Owner().SetActive(false); }
};

// Where coins fall into it. The greatest number there is the most that the pot holds.
class Match3CoinDropLocations : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(positionWeightModifier, coinDropLocations)); }

  int MaxCoinThreshold() const { return coinDropLocations.empty() ? 0 : coinDropLocations.back().coinThreshold; }
  Ref<SceneObject> GetCoinTarget(int coinCount) {
    return CoinPotDropPositions::Next(coinDropLocations, coinCount, positionWeightModifier);
  }

  int positionWeightModifier = 4;
  std::vector<CoinPotDropPositions> coinDropLocations;

 protected:
  void OnCreated() override { std::ranges::sort(coinDropLocations, {}, &CoinPotDropPositions::coinThreshold); }
};

}  // namespace Games::Shared
