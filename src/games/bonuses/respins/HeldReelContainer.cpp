/*
 * Runs a grid of single-cell reels and plays one stop sound per column. Start events count the
 * turning cells of each column, bounce events count them down, and the sound comes when a count
 * reaches 0. Spin clears these counts before the base class starts the reels, and a slam replaces
 * the remaining column sounds with one.
 */
#include "HeldReelContainer.h"

#include "platform/Log.h"

namespace Games::Shared {

void HeldReelContainer::Describe(Fields& fields) {
  ReelContainer::Describe(fields);
  fields(NAMED(reelStopSound, rowCount));
}

void HeldReelContainer::OnEnabled() { sounds.Hold(reelStopSound); }

void HeldReelContainer::PlayReelStopSound() const {
  if (reelStopSound) GameLayerAudio::Grouping().PlayClip(reelStopSound->SoundId());
}

std::vector<int> HeldReelContainer::UnlockedCells() const {
  std::vector<int> cells;
  for (int i = 0; i < ReelCount(); ++i) {
    if (!reels[i]->locked) cells.push_back(i);
  }
  return cells;
}

int HeldReelContainer::GetNumberOfUnlockedReels() const { return static_cast<int>(UnlockedCells().size()); }

void HeldReelContainer::Spin() {
  ReelsSpinningPerColumn.clear();
  landsAtOnce = false;
  ReelContainer::Spin();
}

bool HeldReelContainer::GiveStops(const std::vector<int>& cells, const std::vector<int>& stops) {
  if (cells.size() != stops.size()) return false;
  // The copy keeps this loop on its own stops even if reelStops is replaced meanwhile. Cells 1 and
  // 4 with stops 7 and 2 put 7 on reel 1 and 2 on reel 4.
  const std::vector<int> given = reelStops = stops;  // a reel that lands may bring the next ones
  for (size_t i = 0; i < cells.size(); ++i) {
    if (cells[i] < 0 || cells[i] >= ReelCount()) continue;
    const auto& cell = reels[cells[i]];
    if (cell->ReelStrip().empty()) {
      Platform::Log::Error("Missing reel strips for reelIndex: " + std::to_string(cell->ReelIndex()) +
                           " - stopIndex: " + std::to_string(given[i]));
    }
    cell->SetReelStop(given[i]);
  }
  return true;
}

void HeldReelContainer::Slam() {
  const bool turns = std::ranges::any_of(ReelsSpinningPerColumn, [](const auto& column) { return column.second > 0; });
  if (turns && !landsAtOnce && (allowSlamQueue || WillLand())) {
    // Set before the base class slams, so that bounces from then on stay silent. It also keeps a
    // second slam from repeating the sound.
    landsAtOnce = true;
    PlayReelStopSound();
  }
  ReelContainer::Slam();
}

void HeldReelContainer::IndividualReelStartedHandler(int reelIndex) {
  ReelContainer::IndividualReelStartedHandler(reelIndex);
  ++ReelsSpinningPerColumn[ColumnOf(reelIndex)];
}

void HeldReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  ReelContainer::IndividualReelBouncedHandler(reelIndex);
  const auto column = ReelsSpinningPerColumn.find(ColumnOf(reelIndex));
  if (column != ReelsSpinningPerColumn.end() && --column->second == 0 && !landsAtOnce) PlayReelStopSound();
}

}  // namespace Games::Shared
