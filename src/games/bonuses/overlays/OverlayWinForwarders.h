#pragma once

#include "OverlayDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {

// Wins that overlays bring are shown where the overlays are. So a reply's wins wait until that is known. Common to the
// forwarders below.
class OverlayWinForwarderBase : public WinsForwarder, public virtual IPreDataForwardedListener {
 public:
  void ForwardData(const INetworkData& resultData) override;
  void PreDataForwarded(const std::string& command) override;

 protected:
  using Overlays = std::vector<Counted<IOverlaySymbolInfo>>;

  virtual bool PositionsReceived() const = 0;
  void ForwardWhatWaits();

  // Puts the places of a win on the overlays, each of which serves once. The server knows their reels; a win without
  // any places has all of them. A place for which there is none left stays as it is.
  static void MoveToOverlays(IWinData& win, Overlays overlays, int IOverlaySymbolInfo::*column,
                             int IOverlaySymbolInfo::*row);

  INetworkData winData;  // the outcome that waits
};

// For the overlays of one source.
class OverlayWinForwarder : public OverlayWinForwarderBase {
 public:
  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;

  Ref<OverlayDataForwarderBase> overlayDataForwarder;

 protected:
  void OnStarted() override;
  void AddWinEntries(WinList& winEntries, const INetworkData& wins) override;
  bool PositionsReceived() const override { return overlayPostionsReceived || !overlayDataForwarder; }

  bool overlayPostionsReceived = false;
  Counted<IOverlayDataParameters> overlayData;

 private:
  void OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& overlayPositions);
};

// For games with several kinds of overlays, each with wins of its own.
class MultiOverlayWinForwarder : public OverlayWinForwarderBase {
 public:
  struct OverlaySymbolWin {
    std::string overlayName;
    std::string winName;
    void Describe(Fields& fields) { fields(NAMED(overlayName, winName)); }
  };

  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;

  std::vector<Ref<OverlayDataForwarderBase>> overlayDataForwarders;
  std::vector<OverlaySymbolWin> overlayWinMap;  // a win that isn't named here may be any overlay's

 protected:
  void OnStarted() override;
  void AddWinEntries(WinList& winEntries, const INetworkData& wins) override;
  bool PositionsReceived() const override {
    return overlayPostionsReceived >= static_cast<int>(overlayDataForwarders.size());
  }

 private:
  void OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& overlayPositions);
  Overlays OverlaysOf(const std::string& winName) const;

  Overlays overlayData;
  int overlayPostionsReceived = 0;
};

}  // namespace Games::Shared
