#pragma once

#include "../UVXConstants.h"
#include "engine/input/Collider2D.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

// Who touches a symbol wakes the creature that lives behind it.
namespace Games::UmbrvXlo {

using namespace Shared;

// The two creatures. Each blinks now and then, and roars when it is woken.
class UVXTouchCharacterController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Nothing while it roars already, or while the condition does not pass.
  void PlayZoziduRoar() { Roar(zozidu); }
  void PlayDuvodRoar() { Roar(duvod); }

  struct Character {
    DelayObject roarDelay;
    DelayObject idleBlinkLoopingDelay;
    DelayObject cleanupLoopingDelay;  // ends the blinking
    Ref<AudioHolder> roarAudio;
    bool roarPlaying = false;
  };
  Character zozidu, duvod;
  ConditionObject playAnimCondition;

 protected:
  void OnStarted() override;

 private:
  void StartIdleAnimations(bool passes);
  void Roar(Character& character);
  void OnZoziduRoarFinished(IDelayElement&) { Settle(zozidu); }
  void OnDuvodRoarFinished(IDelayElement&) { Settle(duvod); }
  static void Settle(Character& character);
};

// The step that a touched symbol runs. The symbols of its section can be touched while their reels rest.
class UVXTouchSymbolFlow : public Step, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override { OnReelsStopped(); }
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;
  std::string touchCharacterName;  // under which the creatures are known
  Ref<ReelContainer> reelContainer;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Perform() override;

 private:
  void OnReelsStarted();
  void OnReelsStopped();

  Ref<UVXTouchCharacterController> touchCharacterController;
  std::vector<Ref<BoxCollider2D>> enabledColliders;
};

}  // namespace Games::UmbrvXlo
