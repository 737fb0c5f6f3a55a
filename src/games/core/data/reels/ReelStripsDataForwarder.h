#pragma once

#include "IReelInfo.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// The strips that the server describes when a game opens.
class ReelStripsDataForwarder : public Component,
                                public virtual IDataForwarder,
                                public virtual IDataReceived<IReelInfo> {
 public:
  void ForwardData(const INetworkData& networkData) override;

  const SymbolNames& ReelStrips() const { return reelInfo.ReelStrips; }
  int Rows() const { return reelInfo.Rows; }

 protected:
  virtual void InvokeDataReceived() { DataReceived(reelInfo); }

  IReelInfo reelInfo;  // the last one, empty before the first reply
};

}  // namespace Games::Shared
