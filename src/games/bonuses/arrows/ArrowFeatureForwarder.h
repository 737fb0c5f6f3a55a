#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// What up to three arrows hit, and by how much the wins are multiplied from then on. -1 is an arrow that nobody shoots.
// Copies share the lists, which always are those of the last reply.
struct IArrowFeatureParameters {
  static constexpr int Arrows = 3, Targets = 9;

  Counted<std::vector<int>> TargetIDs = MakeCounted<std::vector<int>>(Arrows, -1);  // from 1 on
  Counted<std::vector<int>> TargetMultipliers = MakeCounted<std::vector<int>>(Arrows, -1);
};

// Reads that out of each reply that has "FreeGamesParameters". It takes what lies around the "SpinResult".
class ArrowFeatureForwarder : public Component,
                              public virtual IDataForwarder,
                              public virtual IDataReceived<IArrowFeatureParameters> {
 public:
  void ForwardData(const INetworkData& reply) override;

 protected:
  virtual void InvokeForwardArrowFeautreParameters(const IArrowFeatureParameters& data) { DataReceived(data); }
  // False when there is nothing to tell.
  virtual bool ExtractData(const INetworkData& reply);

  IArrowFeatureParameters currentData;
};

}  // namespace Games::Shared
