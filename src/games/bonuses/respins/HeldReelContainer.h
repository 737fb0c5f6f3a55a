#pragma once

#include "games/core/media/HeldClips.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

// A grid in which every cell is a reel of its own, column by column. Those that are locked stay, and the others turn
// again and again. Whoever derives from it says which strips they have, and when the locks change.
class HeldReelContainer : public ReelContainer {
 public:
  void Describe(Fields& fields) override;

  void Spin() override;
  void Slam() override;
  int GetNumberOfUnlockedReels() const;
  void PlayReelStopSound() const;

  Ref<AudioClip> reelStopSound;  // when the last cell of a column lands
  int rowCount = 3;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { sounds.ReleaseAll(); }

  void IndividualReelStartedHandler(int reelIndex) override;
  void IndividualReelBouncedHandler(int reelIndex) override;
  // The server names the stops of those cells alone, in their order. False when there are more or fewer.
  bool GiveStops(const std::vector<int>& cells, const std::vector<int>& stops);
  std::vector<int> UnlockedCells() const;
  int ColumnOf(int reelIndex) const { return reelIndex / std::max(1, rowCount); }

  std::map<int, int> ReelsSpinningPerColumn;

 private:
  HeldClips sounds;
  bool landsAtOnce = false;  // slammed: one sound is enough for all columns
};

}  // namespace Games::Shared
