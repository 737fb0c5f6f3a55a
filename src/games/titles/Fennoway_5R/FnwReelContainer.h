#pragma once

#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/IndividualReelContainer.h"

namespace Games::Fennoway_5R {

using namespace Shared;

// Cells that land in waves, from the top left corner to the bottom right one. A wave begins when no cell before it
// still turns.
class FnwReelContainer : public IndividualReelContainer {
 public:
  using IndividualReelContainer::SpinForever;
  void SpinForever(bool spinForever, const std::vector<int>& reelIndices) override;

  // Those that land together with this one.
  const std::vector<int>& ReelDiagonal(int reelIndex) const { return *reelDiagonals.at(reelIndex); }

 protected:
  void OnCreated() override;
  void Update() override;
  void IndividualReelBouncedHandler(int reelIndex) override;
  void IndividualReelStoppedHandler(int reelIndex) override;
  void StartNextReelTime(int stoppedReelIndex) override;

 private:
  void KeepNextDiagonalCounting();
  bool CanTrackSpinTime(const std::vector<int>& diagonal) const;

  std::vector<std::vector<int>> diagonals;
  std::vector<const std::vector<int>*> reelDiagonals;  // by reel
  std::vector<int> nextDiagonal;                       // about to begin to count
};

// One sound for each wave of cells that land together.
class FnwReelAudioPlayer : public ReelAudioPlayer {
 protected:
  void PlayReelBounceSound(int reelIndex) override;
};

// Chaff whirls over each cell that turns.
class FnwReelBlurController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, spinSequence, blurReels)); }

  Ref<ReelContainerBase> reelContainer;
  Ref<SpriteSequence> spinSequence;
  std::vector<Ref<SpriteSequencePlayer>> blurReels;  // by reel

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Update() override;

 private:
  void OnReelStarted(int reelIndex);
  void OnReelBounced(int reelIndex);
  Ref<SpriteSequencePlayer> BlurOf(int reelIndex) const;
};

}  // namespace Games::Fennoway_5R
