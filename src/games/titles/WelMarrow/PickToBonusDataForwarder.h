#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"

// What lies behind the symbols when the player may look there.
namespace Games::WelMarrow {

using namespace Shared;

class PickToBonusDataForwarder : public Component, public virtual IDataForwarder {
 public:
  struct PickToBonusPickInfo {
    std::int64_t pickValue = 0;              // of the last pick
    std::int64_t totalPickToBonusValue = 0;  // of all; the ghosts multiply it
    bool finalPick = false;
    std::optional<std::vector<int>> currentPicks;  // the places, in order
    // By place.
    std::vector<std::int64_t> availablePickValues;
    std::vector<bool> finalPicksList;
  };

  // Takes the outcome of a spin, or what holds the last one.
  void ForwardData(const INetworkData& data) override;

  Event<const PickToBonusPickInfo&> PickToBonusParametersReceivedEvent;
};

// Whether the last pick was the final one, or whether one behind that place would be.
class FinalPickCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickToBonusDataForwarder, pickIndex, anyFinalPickPresent)); }

  Ref<PickToBonusDataForwarder> pickToBonusDataForwarder;
  int pickIndex = 0;
  bool anyFinalPickPresent = false;

 protected:
  void OnCreated() override;

 private:
  void PickInfoReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info);
};

// Passes for a place that the player has not picked.
class PickToBonusRevealCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickToBonusDataForwarder, pickIndex)); }

  Ref<PickToBonusDataForwarder> pickToBonusDataForwarder;
  int pickIndex = 0;

 protected:
  void OnCreated() override;

 private:
  void PickInfoReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info);
};

}  // namespace Games::WelMarrow
