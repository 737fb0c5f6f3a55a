#pragma once

#include "GlmBrOverlays.h"
#include "games/bonuses/cascades/CascadingWinController.h"
#include "games/core/anticipation/patterns/AnticipationPatternBase.h"

namespace Games::GlmBrsk {

// How many things of certain kinds have come down, with the spin and with all falls so far.
class GlmBrCascadingOverlayPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  // The rows of a reel on which some lie, each once.
  std::vector<int> MatchingSymbolsOnReel(int reel) const;

  std::vector<std::string> winningOverlays;  // none: all
  Ref<CascadingWinController> cascadingWinController;
  Ref<GlmBrOverlayDataForwarder> overlayDataForwarder;
  Ref<CascadingWinsForwarder> cascadingWinsForwarder;

 protected:
  void OnCreated() override;
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;

 private:
  void OverlayDataHandler(const Counted<IOverlayDataParameters>& overlays) { overlayData = overlays; }
  void CascadesHandler(const Counted<CascadesData>& cascades) { cascadesData = cascades; }
  void CheckForOverlays(const Counted<IOverlayDataParameters>& parameters, int reel, std::vector<int>& rows) const;

  Counted<IOverlayDataParameters> overlayData;
  Counted<CascadesData> cascadesData;
};

class GlmBrCascadingOverlayPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit GlmBrCascadingOverlayPatternLogic(const GlmBrCascadingOverlayPattern& pattern)
      : AnticipationPatternLogicBase(pattern), overlayPattern(pattern) {}

  // There may always be one more.
  int HitsAwayFromWin() const override { return 0; }
  bool CanContribute(int) const override { return true; }

 protected:
  void UpdateAnticipationData() override;

 private:
  const GlmBrCascadingOverlayPattern& overlayPattern;
};

}  // namespace Games::GlmBrsk
