#pragma once

#include "games/bonuses/overlays/OverlayController.h"
#include "games/core/anticipation/AnticipationController.h"

namespace Games::Shared {

// Overlays of reels whose symbols fall, and which may be higher or lower with each spin. They don't lie on the symbols
// but in places of their own, so that they stay where they are while the symbols behind them come down. For each height
// a reel has places of another size.
class CascadingWinsOverlayController : public OverlayController {
 public:
  // The places on a reel with so many rows, from the top down.
  struct CascadingOverlaySymbolHolder {
    std::vector<Ref<OverlaySymbol>> overlaySymbols;
    void Describe(Fields& fields) { fields(NAMED(overlaySymbols)); }
  };
  // Those for one row, for two, and so on.
  struct CascadingOverlayHolder {
    std::vector<CascadingOverlaySymbolHolder> overlayHolders;
    void Describe(Fields& fields) { fields(NAMED(overlayHolders)); }
  };

  void Describe(Fields& fields) override;

  // What a fall has brought. Whoever comes back to it finds it there without any ado.
  virtual void PlaceCascadingOverlays(const Counted<IOverlayDataParameters>& newOverlayData, bool isPowerHit);
  // Empty when there is no such place. With a height below 1 that of the reel counts.
  Ref<OverlaySymbol> GetCascadingOverlaySymbol(int reel, int row, int reelHeight) const;

  using OverlayController::PlaceOverlayOnReel;
  Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                  bool slammed) override;
  void RemoveOverlaysFromReels(bool instant) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<AnticipationController> anticipationController;
  std::vector<Ref<IAnticipationPattern>> overlayAnticipationPatterns;
  std::vector<CascadingOverlayHolder> reelOverlayHolders;
  bool ignoreAddOverlaysAllDataForwarded = true;  // somebody else places them when the game opens

 protected:
  void ReelContainerSpinStart() override;
  void ReelContainerOnReelStopped(int reelIndex) override;
  void ReelContainerOnReelBounce(int reelIndex) override;
  void PlaceOverlayOnReel(int reelIndex) override;
  virtual void PerformAnticipation(int reelIndex, bool isCascade);
  // An overlay has been chosen for its place, and can still be changed.
  virtual void Prepare(Overlay&, const std::string& /*overlayName*/, int /*reel*/, int /*row*/) {}

 private:
  void TellPatterns(const IOverlayDataParameters& overlays) const;
};

}  // namespace Games::Shared
