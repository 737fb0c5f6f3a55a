#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::WelMarrow {

using namespace Shared;

// What became of the last ghost that the player has picked.
class WelMarrowDataForwarder : public Component, public virtual IDataForwarder {
 public:
  struct WelMarrowPickInfo {
    std::int64_t pickValue = 0;
    std::int64_t pickToBonusInitiatingValue = 0;  // what the ghosts multiply
    std::string pickName;
    std::int64_t pickTotalValue = 0;  // of the bonus so far
    bool finalPick = false;           // that was the one with the laser
    std::vector<std::string> currentGhostPicks;
    std::vector<bool> finalPicksList;  // likewise, for each of them
  };

  // Takes the outcome of a spin.
  void ForwardData(const INetworkData& outcome) override;

  Event<const WelMarrowPickInfo&> WelMarrowParametersReceivedEvent;
};

// Conditions on the picks so far.
class GhostPickCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(welMarrowDataForwarder)); }

  Ref<WelMarrowDataForwarder> welMarrowDataForwarder;

 protected:
  void OnCreated() override;
  virtual void PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info) = 0;
};

class LaserGhostCondition : public GhostPickCondition {
 protected:
  void PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info) override { SetPasses(info.finalPick); }
};

class SuccessfulPickCountCondition : public GhostPickCondition {
 public:
  void Describe(Fields& fields) override;

  int PickedCount() const { return pickedCount; }

  int minPickAmount = 0;
  int maxPickAmount = 0;

 protected:
  void OnEnabled() override { pickedCount = 0; }
  void OnDisabled() override { pickedCount = 0; }
  void PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info) override;

 private:
  int pickedCount = 0;
};

}  // namespace Games::WelMarrow
