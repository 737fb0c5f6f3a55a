#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::MidvoLarro {

// Whether a spin leads to one of several features or scenes.
class GameTriggeredCondition : public Shared::ConditionalBase, public virtual Shared::IDataForwarder {
 public:
  struct PathData {
    std::string gameName;
    bool isFeature = false;  // else it names a scene

    void Describe(Fields& fields) { fields(NAMED(gameName, isFeature)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(gamePathDatas)); }

  void ForwardData(const Integration::INetworkData& networkData) override;

  std::vector<PathData> gamePathDatas;

 protected:
  bool CheckIfDataExists(const Integration::INetworkData& networkData, const std::string& dataName,
                         bool isFeature) const;
};

}  // namespace Games::MidvoLarro
