#pragma once

#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// A king stack is a run of one symbol that the server puts into the strip of a reel for one spin.
struct KingStackInsertionInfo {
  std::string Symbol;
  int InsertionIndex = 0;  // counted with what has been put in before
  int SymbolsInserted = 0;

  void InsertInto(std::vector<std::string>& strip) const;
  // As the server lists them for a reel.
  static std::vector<KingStackInsertionInfo> Read(const std::vector<INetworkData>& insertions);
};

// Tells which stacks a reply puts where: for each reel its insertions, in their order.
class KingStackInsertionsDataForwarder
    : public Component,
      public virtual IDataForwarder,
      public virtual IDataForwarderPathSettings,
      public virtual IDataReceived<std::vector<std::vector<KingStackInsertionInfo>>> {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;

  std::vector<std::vector<KingStackInsertionInfo>> KingStackInsertions;  // of the last reply that had any
};

}  // namespace Games::Shared
