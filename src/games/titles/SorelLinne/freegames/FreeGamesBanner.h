#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/Step.h"

namespace Games::SorelLinne {

using namespace Shared;

// A board above the free games that turns over now and then. One side says how many times all wins pay.
class FreeGamesBannerController : public Step {
 public:
  struct BannerMultiplier {
    int multiplier = 0;
    Ref<SceneObject> multiplierObject;
    void Describe(Fields& fields) { fields(NAMED(multiplier, multiplierObject)); }
  };

  void Describe(Fields& fields) override;

  // Shows no other.
  void EnableBannerObject(int index);
  // Stays there until the next spin, and then goes on where it was.
  void SnapToBanner(int index);

  Ref<GenericDataForwarderBase> freeGamesForwarder;
  Ref<ReelContainerBase> reelContainer;
  float bannerShowDuration = 5;      // in seconds
  float maxBannerShowDuration = 20;  // while the reels turn
  std::vector<BannerMultiplier> ListOfBannerMultipliers;
  std::vector<Ref<SceneObject>> BannerObjects;  // the first one is shown whenever the board may not turn
  ConditionObject cycleConditional;
  std::string freeGamesMultiplierPathName = "PayMultiplier";

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;
  void Perform() override;

 private:
  void FreeGamesMultiplierForwarded(const ForwarderData& data);
  void FreeGamesReelsSpin();
  void FreeGamesReelsStop() { paused = false; }
  void OnConditionChanged(bool passes);

  int currentBannerIndex = 0;
  int freeGamesMultiplier = 0;
  bool paused = false;   // while the reels turn
  bool stopped = false;  // since somebody has turned it
  float elapsedTime = 0;
};

// Turns it to a certain side.
class DelayedSnapMessageBanner : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bannerController, bannerIndex)); }

  Ref<FreeGamesBannerController> bannerController;
  int bannerIndex = 0;

 protected:
  void Perform() override;
};

}  // namespace Games::SorelLinne
