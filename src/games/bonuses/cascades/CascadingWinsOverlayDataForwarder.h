#pragma once

#include "CascadesData.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"

namespace Games::Shared {

// Tells which overlays come with a spin and with each of its falls. They go to symbols that do not vanish right away.
class CascadingWinsOverlayDataForwarder : public OverlayDataForwarder {
 public:
  // What a spin or one of its falls brings. Only that of the spin itself is set: the others are in the hands of whoever
  // asks for them. Returns nothing when there is no word of any, not even an empty list.
  virtual Counted<IOverlayDataParameters> GetOverlayData(const INetworkData& data, bool setOverlayData);
  // Chooses the rows of all of them, also anew those of the spin itself: what vanishes is known only now.
  void UpdateCascadingOverlayPositions(const std::vector<CascadeWinData>& cascadesData);

 protected:
  using Removed = std::vector<std::vector<int>>;  // rows, reel by reel

  Counted<IOverlayDataParameters> ExtractData(const INetworkData& data) override { return GetOverlayData(data, true); }
  using OverlayDataForwarder::CalculateOverlayPositions;
  void CalculateOverlayPositions(const IOverlayDataParameters& overlayDataToUse, const SymbolNames& symbolWindowToCheck,
                                 const Removed& nextRemovedSymbols, Cells& used) const;
  virtual bool CascadingSymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest, int symbolRowToTest,
                                        const Cells& locationsInUse, const SymbolNames& symbolWindowToCheck,
                                        const Removed& removedSymbols) const;
};

}  // namespace Games::Shared
