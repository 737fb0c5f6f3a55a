#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// For each line the row that it crosses on each reel.
using PaylinePatterns = std::vector<std::vector<int>>;

class IPaylinesForwarder {
 public:
  virtual ~IPaylinesForwarder() = default;
  Event<const PaylinePatterns&> PaylinesChanged;
};

// The lines of a machine, from its description.
class PaylinesForwarder : public Component, public virtual IDataForwarder, public virtual IPaylinesForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;

 protected:
  // False, and the lines as they were, when they cannot be read.
  virtual bool ExtractPaylineData(const INetworkData& paylines);
  virtual void InvokePaylinesChanged() { PaylinesChanged(paylinePatterns); }

  PaylinePatterns paylinePatterns;
};

}  // namespace Games::Shared
