#pragma once

#include "FloatingWildController.h"
#include "FloatingWildsDataForwarder.h"
#include "games/bonuses/respins/BaseGameOrbs.h"

namespace Games::YorrinDl_5R {

// Lets blossoms fall onto the reels when these have landed, one after another. Each turns its symbol into a wild that
// multiplies. One that falls on a bonus symbol leaves it what it is, and an orb comes to lie on the wild again. A slam,
// or a game that opens, has all of them in place at once.
//
// Wherever a blossom lies, it multiplies every way that wins. So it is shown with all of them.
class FloatingWildsController : public Step,
                                public virtual IPreDataForwardedListener,
                                public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  // The wins of the last spin, with all blossoms in them.
  const WinList& WinDataWithMultipliers() const { return winDataWithMultipliers; }
  // Whether a blossom lies there that belongs to no win by its place alone.
  bool IsMultiplierNonWild(const SymbolLocation& location) const;

  Ref<FloatingWildsDataForwarder> floatingWildsDataForwarder;
  Ref<HoldAndRespinDataForwarder> gvrDataForwarder;
  Ref<HoldAndRespinSymbolValuesForwarder> gvrSymbolDataForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<GrandaVeloRespinsOverlayController> gvrOverlayController;
  Ref<ReelContainer> reelContainer;
  ConditionObject non43Condtiion;
  std::vector<Ref<FloatingWildController>> floatAnimations;        // for 2, 3, 4, 5 and 10 times
  std::vector<DelayObject> floatStartedDelays, landStartedDelays;  // for the first blossom of a spin, the second, …
  std::vector<Ref<SceneObject>> flowerParticleObjects;             // for each reel
  std::vector<Ref<SceneObject>> flowerParticleObjectsWide;         // the same for wide screens

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void OnWinsForwarded(const WinList& wins) { winDataWithMultipliers = wins; }
  void AddWildsToWins();

  Ref<FloatingWildController> ControllerFor(int multiplier) const;
  Ref<FloatingWildController> CurrentFloatingWildController() const;
  void FloatToNextLocation();
  void ListenTo(const Ref<FloatingWildController>& controller, bool listen);
  void ShowFlowerParticles(int reel) const;
  void DisableFlowerParticles() const;
  void FloatingWildsController_LandStarted();
  void FloatingWildsController_ReadyToSwap();
  void FloatingWildsController_FloatComplete();

  void SwapToWild(int wildIndex, bool slam);
  Routine PlaySwapAnimation(Ref<ClipPlayer> animation, std::string still, std::string land, bool slam);
  // Without its flight.
  void PutInPlace(int wildIndex);

  bool LocationHasGvr(const SymbolLocation& location) const;
  bool HandleGvrOverlap(const SymbolLocation& location);
  // The step with which the wild there makes room for its orb. Says in the log why there is none.
  DelayObject FindTransformToGvr(const SymbolLocation& location, const char* situation, const char* locationName) const;
  void TransformToGvrFinished(IDelayElement& delay);

  void Start(const DelayObject& delay, const DelayCallback& finished);
  void OnActiveDelayFinished(IDelayElement& delay) { std::erase(activeDelayElements, Ref<IDelayElement>(&delay)); }

  std::vector<IFloatingWildData> wilds;  // that fall now; the next reply may be there before they have
  int currentWildIndex = -1;
  bool currentIsSwapped = false;
  std::vector<Ref<IDelayElement>> activeDelayElements;
  WinList winDataWithMultipliers;
  std::vector<SymbolLocation> multiplierNonWildLocations;
};

}  // namespace Games::YorrinDl_5R
