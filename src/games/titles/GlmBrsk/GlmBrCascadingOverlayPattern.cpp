/*
 * Tells which rows of a reel hold the wanted things, counting those that came with the spin and
 * those from the falls so far. Two forwarders hand over the data and the pattern keeps the latest
 * of each; the logic object made from it asks reel by reel once a reel has stopped. It holds a
 * reference to the pattern, so the pattern must outlive it.
 */
#include "GlmBrCascadingOverlayPattern.h"

namespace Games::GlmBrsk {

static const Registered<GlmBrCascadingOverlayPattern> registeredGlmBrCascadingOverlayPattern;

void GlmBrCascadingOverlayPattern::Describe(Fields& fields) {
  fields(NAMED(winningOverlays, cascadingWinController, overlayDataForwarder, cascadingWinsForwarder));
}

void GlmBrCascadingOverlayPattern::OnCreated() {
  if (overlayDataForwarder) {
    overlayDataForwarder->DataReceived.Add(this, &GlmBrCascadingOverlayPattern::OverlayDataHandler);
  }
  if (cascadingWinsForwarder) {
    cascadingWinsForwarder->ForwardCascadeWins.Add(this, &GlmBrCascadingOverlayPattern::CascadesHandler);
  }
}

std::unique_ptr<AnticipationPatternLogicBase> GlmBrCascadingOverlayPattern::GenerateNewInstance() const {
  return std::make_unique<GlmBrCascadingOverlayPatternLogic>(*this);
}

void GlmBrCascadingOverlayPattern::CheckForOverlays(const Counted<IOverlayDataParameters>& parameters, int reel,
                                                    std::vector<int>& rows) const {
  if (!parameters) return;
  for (const auto& overlay : parameters->OverlaySymbols) {
    const bool counts = winningOverlays.empty() || std::ranges::count(winningOverlays, overlay->OverlayName) > 0;
    if (counts && overlay->Column == reel && std::ranges::count(rows, overlay->Row) == 0) rows.push_back(overlay->Row);
  }
}

// The spin's own things come first, then those of the falls that have begun. At cascade index -1
// none of the falls is read, at 1 the falls 0 and 1 are; the smaller of the two bounds keeps the
// loop inside the list.
std::vector<int> GlmBrCascadingOverlayPattern::MatchingSymbolsOnReel(int reel) const {
  std::vector<int> rows;
  CheckForOverlays(overlayData, reel, rows);
  if (!cascadesData || !cascadingWinController) return rows;
  const size_t fallen = static_cast<size_t>(cascadingWinController->CurrentCascadeIndex() + 1);
  for (size_t i = 0; i < std::min(fallen, cascadesData->cascadeWins.size()); ++i) {
    CheckForOverlays(cascadesData->cascadeWins[i].overlayData, reel, rows);
  }
  return rows;
}

void GlmBrCascadingOverlayPatternLogic::UpdateAnticipationData() {
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!HasStopped(reel)) continue;
    auto& rows = contributingSymbols[static_cast<size_t>(reel)] = overlayPattern.MatchingSymbolsOnReel(reel);
    hitsOccurred += static_cast<int>(rows.size());
  }
}

}  // namespace Games::GlmBrsk
