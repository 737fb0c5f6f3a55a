#include "OverlayPattern.h"

namespace Games::Shared {

static const Registered<OverlayPattern> registeredOverlayPattern;
static const Registered<IndividualReelsOverlayPattern> registeredIndividualReelsOverlayPattern;

void OverlayPattern::Describe(Fields& fields) {
  fields(NAMED(minHitsForWin, inelligibleReels, maxPotentialHitsPerReel, minAdjacentReelsForWin, overlayDataForwarder));
  fields("winningOverlays", winningSymbols);
}

void OverlayPattern::OnCreated() {
  if (!overlayDataForwarder) return;
  overlayDataForwarder->DataReceived.Add(this, &OverlayPattern::OverlayDataForwarder_DataReceived);
}

std::unique_ptr<AnticipationPatternLogicBase> OverlayPattern::GenerateNewInstance() const {
  return std::make_unique<OverlayPatternLogic>(*this);
}

std::vector<int> OverlayPatternLogic::MatchingSymbolsOnReel(int reel) const {
  std::vector<int> rows;
  if (!overlayPattern.OverlayData()) return rows;
  for (const auto& overlay : overlayPattern.OverlayData()->OverlaySymbols) {
    const auto& names = overlayPattern.winningSymbols;
    const bool counts = names.empty() || std::ranges::count(names, overlay->OverlayName) > 0;
    if (counts && overlay->Column == reel) rows.push_back(overlay->Row);
  }
  return rows;
}

// Where the overlays have to lie beside each other, only the longest row of landed reels counts, and of the others
// those that can still make it long enough.
void OverlayPatternLogic::UpdateAnticipationData() {
  struct Run {
    std::vector<std::pair<int, std::vector<int>>> reels;  // with their rows
    size_t hits = 0;
  };
  Run best, current;
  const auto end = [&] {
    if (current.hits > best.hits) best = current;
    if (NeedsNeighbours()) current = {};
  };
  const int most = overlayPattern.maxPotentialHitsPerReel;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!CanHaveOverlays(reel)) {
      end();
    } else if (!HasStopped(reel)) {
      potentialSymbols[reel] = PotentialSymbolsOnReel(reel);
    } else if (std::vector<int> rows = MatchingSymbolsOnReel(reel); rows.empty()) {
      end();
    } else {
      if (most > 0 && static_cast<int>(rows.size()) > most) rows.resize(static_cast<size_t>(most));
      current.hits += rows.size();
      current.reels.emplace_back(reel, rows);
    }
  }
  end();
  for (const auto& [reel, rows] : best.reels) contributingSymbols[reel] = rows;
  hitsOccurred = static_cast<int>(best.hits);

  int reels = static_cast<int>(best.reels.size()), possible = 0;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (potentialSymbols[reel].empty()) continue;
    if (NeedsNeighbours() && !IsWithinReach(reel)) {
      potentialSymbols[reel].clear();
    } else {
      if (NeedsNeighbours()) ++reels;  // for a single reel one has to have landed
      possible += most;
    }
  }
  if (reels < overlayPattern.minAdjacentReelsForWin) return ResetData();
  CheckReach(possible);
}

// Whether a row of reels that is long enough, with enough overlays, may still go over this one.
bool OverlayPatternLogic::IsWithinReach(int reel) const {
  const int length = overlayPattern.minAdjacentReelsForWin;
  int count = 0, hits = 0;
  for (int other = std::max(0, reel - length - 1); other < std::min(ReelCount(), reel + length); ++other) {
    const int landing = static_cast<int>(MatchingSymbolsOnReel(other).size());
    if (landing == 0 && potentialSymbols[other].empty()) {
      count = hits = 0;
      continue;
    }
    ++count;
    hits += landing > 0 ? landing : overlayPattern.maxPotentialHitsPerReel;
    if (other >= reel && count >= length && hits >= overlayPattern.minHitsForWin) return true;
  }
  return false;
}

// Every cell a reel

std::unique_ptr<AnticipationPatternLogicBase> IndividualReelsOverlayPattern::GenerateNewInstance() const {
  return std::make_unique<IndividualReelsOverlayPatternLogic>(*this);
}

std::vector<int> IndividualReelsOverlayPatternLogic::MatchingSymbolsOnReel(int reel) const {
  if (!overlayPattern.OverlayData()) return {};
  const auto& overlays = overlayPattern.OverlayData()->OverlaySymbols;
  const bool any = std::ranges::any_of(overlays, [&](const auto& overlay) { return overlay->Column == reel; });
  return any ? std::vector{0} : std::vector<int>();
}

int IndividualReelsOverlayPatternLogic::GetColumnPosition(int reel) const {
  int column = 0;
  for (int cells = 0; column < static_cast<int>(symbolWindow.size()); ++column) {
    cells += static_cast<int>(symbolWindow[column].size());
    if (reel < cells) return column;
  }
  return -1;
}

}  // namespace Games::Shared
