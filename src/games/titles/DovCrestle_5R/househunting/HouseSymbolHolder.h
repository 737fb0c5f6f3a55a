#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/ICleanup.h"

namespace Games::DovCrestle_5R {

using namespace Shared;
using AnimationExtensions::PlayFromStart;

// What stands on a symbol while houses are hunted: one of nine houses, and a car in front of it.
class HouseSymbolHolder : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> GetActiveHouse() const;
  void ShowHouse(int design) const;
  void PlayActiveHouseSound() const;
  void PlayOfferRejected() const;
  void PlayHouseSplit() const;
  void Cleanup() override;

  // The car and all else that lies before the house.
  Ref<ClipPlayer> Front() const;
  Ref<SceneObject> Dimmer() const;
  void StopCar() const;
  void DriveCar() const;

  std::vector<Ref<ClipPlayer>> HouseAnimations;  // by design
  Ref<SceneObject> foreGroundAssets;
  Ref<SpriteSequencePlayer> carPlayer;
  std::vector<Ref<AudioHolder>> HouseSounds;  // by design
  Ref<AudioHolder> OfferRejected, HouseSplit;
};

}  // namespace Games::DovCrestle_5R
