#pragma once

#include "games/bonuses/picks/reels/PickAReelController.h"
#include "games/bonuses/picks/reels/PickAReelPowerHit.h"
#include "games/core/flow/conditions/CabinetConditions.h"

namespace Games::Kavarest_5R {

using namespace Shared;

class KvrFeatureNameForwarder : public PickAReelFeatureNameDataForwarder {};

class KvrAtMaxBetConditional : public CabinetMaxBetCondition {};

// Who changes the bet has read the message that asks for it. The first one takes its place, and stays.
class KvrMessageCycleManager : public PickAReelMessageCycleManager {
 public:
  void Describe(Fields& fields) override;

  Ref<KvrAtMaxBetConditional> atMaxBetConditional;

 protected:
  void OnCreated() override;
  // The first message of a game makes way at once.
  void Perform() override;

 private:
  void MaxBetConditionChangedEvent(bool atMaxBet);
};

}  // namespace Games::Kavarest_5R
