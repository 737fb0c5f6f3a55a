#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/reels/Reel.h"

namespace Games::HalvenMoor {

// Whoever has had a pint sees some symbols double, for one spin. The server says where on the strips they are:
//
//   "0": { "M2": [3, 9] }, "1": { "M2": [1] }, …
class EnhancedSymbolsDataForwarder : public Component,
                                     public virtual Shared::IDataForwarder,
                                     public virtual Shared::IFailableDataForwarder,
                                     public virtual Shared::IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelStripsDataForwarder)); }
  void ForwardData(const Integration::INetworkData& networkData) override;
  // Most replies name none.
  void OnDataPathFailed(const std::string&) override { enhancedLocations.clear(); }
  void AllDataForwarded(const std::string& command) override;

  const Shared::SymbolNames& EnhancedReelStrips() const { return enhancedReelStrips; }
  Event<const Shared::SymbolNames&> DataReceived;  // the strips as this spin has them

  Ref<Shared::ReelStripsDataForwarder> reelStripsDataForwarder;

 protected:
  void OnStarted() override;
  virtual std::string GetEnhancedSymbol(const std::string& symbol) const;

 private:
  void ReelStripsDataForwarderOnDataReceived(const Shared::IReelInfo& reelInfo) {
    enhancedReelStrips = reelInfo.ReelStrips;
  }

  std::vector<std::vector<int>> enhancedLocations;
  Shared::SymbolNames enhancedReelStrips;
};

// A reel that turns them.
class EnhancedSymbolReel : public Shared::Reel {
 public:
  void Describe(Fields& fields) override;
  void Initialize(int reelStop, Shared::SymbolPool& symbolPoolToUse, const std::vector<std::string>& reelStripToUse,
                  bool allowPendingSlam) override;

  Ref<EnhancedSymbolsDataForwarder> symbolDataForwarder;

 protected:
  void OnStarted() override;

 private:
  void SymbolDataForwarderOnDataReceived(const Shared::SymbolNames& reelStrips) {
    reelStrip = reelStrips.at(static_cast<size_t>(reelIndex));
  }
};

}  // namespace Games::HalvenMoor
