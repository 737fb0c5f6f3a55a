#pragma once

#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/kingstacks/KingStackShow.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/IReelController.h"
#include "games/core/steps/TimedStep.h"

// King stacks whose wins pay 3, 5 or 10 times. "M2O" is the symbol M2 with room for a badge, which says how many times.
namespace Games::Shared {

// A reel on which these symbols land without a badge.
class VMRKingStackReel : public KingStackReel {
 public:
  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;  // which scenes name; the reel has its stacks from there

 protected:
  using KingStackReel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
};

// Celebrates a king stack of any symbol: a clip over its reels, the symbol's own picture with its sound, and what the
// stack multiplies. A stack that leads to free games is there until they begin.
class VMRKingStackAnimationController : public KingStackShow, public virtual ICleanup {
 public:
  VMRKingStackAnimationController() { kingStackAnimationString = "KS_{0}Stack{2}_{1}"; }
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<IReelController> reelController;
  Ref<GenericDataForwarderBase> multiplierForwarder;
  std::vector<Ref<SceneObject>> symbolObjects;        // with the names of the symbols; that of B1 is "Bonus"
  std::vector<Ref<AudioClip>> kingStackSoundClips;    // of M1 to M4, of all low symbols, of the bonus
  std::vector<Ref<ClipPlayer>> multiplierAnimations;  // of 3, 5 and 10 times
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;  // where stacks may bring free games

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;
  std::string KindOf(const std::string& symbol) const override;
  float ShowSymbol(const std::string& symbol) override;

  // What else a game has for a symbol, while it is seen.
  virtual void PlaySecondaryAssets(const std::string& symbolName) {}
  virtual void StopSecondaryAssets(const std::string& symbolName) {}
  virtual void StopSound();

 private:
  void MultiplierReceived(const ForwarderData& data);
  void FreeGamesReceived(const IFreeGamesParameters& parameters) { freeGamesInfo = parameters; }
  bool InFreeGames() const { return freeGamesInfo && freeGamesInfo->FreeGamesUsed >= 1; }
  std::string ClipOf(const std::string& symbol) const;
  void PlaySound(const std::string& symbol);
  void ForLowSymbols(int firstReel, int lastReel, const std::function<void(ClipPlayer&)>& what) const;

  std::optional<IFreeGamesParameters> freeGamesInfo;
  Ref<SceneObject> activeSymbol;
  int activeSound = -1, activeSoundInstance = -1;
  std::int64_t currentMultiplier = 0;
};

// Shows how many times the stack pays: badges on its last reel, sparks around it, and the number over all. The badges
// stay until the reels turn again.
class VMRSymbolMultiplierController : public TimedStep, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  // Returns how many seconds the badges take. For who comes back they are there at once.
  float EnableMultiplierReelSymbols(int multiplierReel, bool powerHit);

  Ref<GenericDataForwarderBase> multiplierForwarder;
  Ref<IReelController> reelController;
  Ref<IReelContainer> reelContainer;
  Ref<ClipPlayer> kingStacksAnimation, multiplierFrameAnimation, multiplierAnimation;
  Ref<KingStackController> kingStackController;
  std::vector<Ref<SceneObject>> multiplierObjects;  // "3x", "5x" and "10x"

 protected:
  void OnCreated() override;
  Routine DelayForTime() override;
  void Rest() override;

  // For the sounds of a game.
  virtual void FrameShown() {}
  virtual void StackShown() {}
  virtual void AwardShown(std::int64_t multiplier) {}

 private:
  void MultiplierReceived(const ForwarderData& data);
  Ref<Symbol> SymbolAt(int reel, int row) const;
  float ShowBadge(const Symbol& symbol, bool atOnce);
  float ShowAward();

  std::int64_t currentMultiplier = 0;
  std::vector<Ref<ClipPlayer>> symbolAnimations;
};

}  // namespace Games::Shared
