#pragma once

#include "PickAReelDataForwarder.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

// The reels of a game of which some go on until the player has picked what they stop on. Nothing else stops them, and
// none behind them lands before.
class PickAReelReelContainer : public ReelContainer {
 public:
  void Describe(Fields& fields) override;

  void PrepareSpin() override;
  void SetReelStops(const std::vector<int>& newReelStops) override;
  // Lands what does not wait for a pick. Before the reply has said what does, it is put off.
  void Slam() override;
  void CancelSpin() override;
  // Who lets all reels go doesn't mean those that wait.
  void SpinForever(bool spinForever, const std::vector<int>& reelIndices) override;
  void SpinForever(bool spinForever, int reelIndex) override;

  // From now on the reels from that one on wait for the player, and those before it may land. -1 lets all of them.
  void HoldFrom(int reelIndex);

  Ref<PickAReelDataForwarder> pickAReelDataForwarder;

 protected:
  void InvokeAllReelsStarted() override;

 private:
  bool IsHeld(int reelIndex) const { return heldFrom >= 0 && reelIndex >= heldFrom; }
  void Hold();

  int heldFrom = -1;
  bool slamsLater = false;
};

// A reel that has been picked lands without a thud: the player has heard it already.
class PickAReelReelAudioPlayer : public ReelAudioPlayer {
 public:
  void Describe(Fields& fields) override;

  Ref<PickAReelDataForwarder> pickAReelDataForwarder;

 protected:
  void PlayReelBounceSound(int reelIndex) override;
};

}  // namespace Games::Shared
