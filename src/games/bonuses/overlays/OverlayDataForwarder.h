#pragma once

#include "IOverlayData.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/reels/SymbolNames.h"

namespace Games::Shared {

// Tells which overlays the server has put on the symbols of a spin. Where it leaves the row open, the overlay goes to
// the best symbol of its reel. So the places are known as soon as the reply's overlays and its symbol window are,
// whichever comes first.
class OverlayDataForwarderBase : public Component,
                                 public virtual IDataForwarder,
                                 public virtual IPreDataForwardedListener,
                                 public virtual IDataReceived<Counted<IOverlayDataParameters>> {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& networkData) override;
  void PreDataForwarded(const std::string& command) override { ResetDataRecevied(); }
  bool ReelContainsOverlay(int reelIndexToCheck) const;

  Event<const Counted<IOverlayDataParameters>&> OverlayPositionsCalculated;

  // Which symbols carry overlays, the best first. Each entry may name several: "M1 M2" takes either.
  std::vector<std::string> symbolPriorities;
  Ref<IDataReceived<SymbolNames>> symbolWindowForwarder;

 protected:
  using Cells = std::vector<std::pair<int, int>>;  // reel and row

  void OnStarted() override;

  // Reads the reply's overlays into OverlayData, says so with SetOverlayPositions, and returns them. Returns nothing
  // when the reply has none of them, not even an empty list.
  virtual Counted<IOverlayDataParameters> ExtractData(const INetworkData& data) = 0;
  virtual void InvokeForwardOverlayData(const Counted<IOverlayDataParameters>& overlays) { DataReceived(overlays); }
  virtual bool AllDataRecevied() const { return overlayDataReceived && symbolWindowDataReceived; }
  virtual void ResetDataRecevied() { overlayDataReceived = symbolWindowDataReceived = false; }
  virtual void CalculateOverlayPositions();
  virtual bool SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest, int symbolRowToTest,
                               const Cells& locationsInUse) const;
  void SetOverlayPositions();

  Counted<IOverlayDataParameters> OverlayData;
  bool overlayDataReceived = false;
  bool symbolWindowDataReceived = false;
  SymbolNames symbolWindow;

 private:
  void OnSymbolWindowReceived(const SymbolNames& window);
  void PlaceOnBestSymbol(IOverlaySymbolInfo& overlay, Cells& used) const;
  void ReportOverlaysOffTheWindow() const;
};

// Reads them as most games are sent them, reel by reel:
//
//   "Overlays": { "MathPosition": { "0": [ [], [ "Orb" ], [ "Orb", "Chip" ] ] } }      // the server says the rows
//   "Overlays": { "PresentationPosition": { "0": [ "Orb" ], "3": [ "Orb", "Orb" ] } }   // it doesn't
class OverlayDataForwarder : public OverlayDataForwarderBase {
 public:
  void Describe(Fields& fields) override;

  bool mathDeterminedPositions = false;
  std::string overlayNodeName = "Overlays";

 protected:
  void CalculateOverlayPositions() override;
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& data) override;
  // Adds to OverlayData what the node tells.
  void ReadOverlays(const INetworkData& node);
  // What the list of a reel has at that place: the overlays of a row, or one whose row is open.
  virtual void ReadCell(int column, int row, const INetworkData& cell);

 private:
  void ReadReel(const INetworkData& reel);
};

}  // namespace Games::Shared
