#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"

// What the server says of the ghosts that zap the reels.
namespace Games::WelMarrow {

using namespace Shared;

struct ISplenVarParameters {
  bool SplenVarTriggered = false;
  int SplenVarMultiplier = 0;
};

class SplenVarDataForwarder : public Component, public virtual IDataForwarder {
 public:
  // Takes the outcome of a spin. What it doesn't say stays as it was.
  void ForwardData(const INetworkData& outcome) override;

  Event<const ISplenVarParameters&> SplenVarParametersReceivedEvent;

 private:
  ISplenVarParameters parameters;
};

class SplenVarTriggeredCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }

  Ref<SplenVarDataForwarder> dataForwarder;

 protected:
  void OnCreated() override;

 private:
  void ParametersReceived(const ISplenVarParameters& parameters) { SetPasses(parameters.SplenVarTriggered); }
};

}  // namespace Games::WelMarrow
