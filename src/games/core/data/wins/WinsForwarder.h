#pragma once

#include "IWinData.h"
#include "TotalWinSenderBase.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// The wins of a spin, for whoever presents them. The total comes first, then the list, also when it is empty.
class WinsForwarder : public TotalWinSenderBase, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override;

  // Takes the outcome of a spin.
  void ForwardData(const INetworkData& resultData) override;

  Event<const WinList&> ForwardWins;

  // Only what was played there; empty means anywhere.
  std::string sceneName;
  std::string gameName;
  std::vector<WinType> winsToIgnore;  // whole lists of the reply

 protected:
  // The outcome itself; nothing when it was played elsewhere.
  INetworkData SpinResultOf(const INetworkData& resultData) const;
  virtual void InvokeFowardWins(const WinList& winsData) { ForwardWins(winsData); }
  virtual void ParseWinTypes(const INetworkData& winnings, WinList& winEntries);
  virtual void AddWinEntries(WinList& winEntries, const INetworkData& wins);
  // Empty for what is no win.
  virtual Counted<IWinData> GetWin(const INetworkData& win);
  // The record to fill, for games that add to it.
  virtual Counted<IWinData> CreateWinEntry() { return MakeCounted<IWinData>(); }
};

}  // namespace Games::Shared
