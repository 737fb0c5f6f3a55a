/*
 * Splits a grid of reels into diagonals, so that each diagonal lands as one wave, with one sound.
 * When a cell stops, StartNextReelTime picks the next wave and Update sets it counting; after a
 * bounce, a stop or a change of SpinForever the counting of all waves is sorted anew. The audio
 * player asks the container for a cell's diagonal, while the blur follows the reel events by
 * itself.
 */
#include "FnwReelContainer.h"

namespace Games::Fennoway_5R {

static const Registered<FnwReelContainer> registeredFnwReelContainer;
static const Registered<FnwReelAudioPlayer> registeredFnwReelAudioPlayer;
static const Registered<FnwReelBlurController> registeredFnwReelBlurController;

void FnwReelContainer::OnCreated() {
  IndividualReelContainer::OnCreated();
  // Cells are numbered down each column, and column + row gives the diagonal. With 5 rows, cell 7
  // is column 1, row 2, and goes to diagonal 3.
  diagonals.resize(rowCount + columnCount - 1);
  for (int column = 0; column < columnCount; ++column) {
    for (int row = 0; row < rowCount; ++row) diagonals[column + row].push_back(column * rowCount + row);
  }
  for (int reel = 0; reel < rowCount * columnCount; ++reel) {
    // These point into diagonals, which must not be resized after this, or they would dangle.
    reelDiagonals.push_back(&diagonals[reel / rowCount + reel % rowCount]);
  }
}

bool FnwReelContainer::CanTrackSpinTime(const std::vector<int>& diagonal) const {
  return std::ranges::any_of(diagonal, [this](int reel) { return reels.at(reel)->CanTrackSpinTime(); });
}

void FnwReelContainer::StartNextReelTime(int stoppedReelIndex) {
  const auto stopped = std::ranges::find(diagonals, ReelDiagonal(stoppedReelIndex));
  // A cell that still turns in this wave or an earlier one holds the next wave back; cell 0 skips
  // that test.
  if (stoppedReelIndex > 0 && std::any_of(diagonals.begin(), stopped + 1,
                                          [this](const auto& diagonal) { return CanTrackSpinTime(diagonal); })) {
    return;
  }
  const auto next =
      std::find_if(stopped + 1, diagonals.end(), [this](const auto& diagonal) { return CanTrackSpinTime(diagonal); });
  if (next != diagonals.end()) nextDiagonal = *next;
}

// Some of them have moved in this frame already, others have not. Here they begin together, and land together.
void FnwReelContainer::Update() {
  IndividualReelContainer::Update();
  // The exchange empties the list, so a wave is begun once. Each cell is asked again, as it may
  // have stopped since the wave was chosen.
  for (const int reel : std::exchange(nextDiagonal, {})) {
    if (reels[reel]->CanTrackSpinTime()) reels[reel]->TrackSpinTime(true, true);
  }
}

// Whoever holds the reels, or lands one of them by itself, thinks of a single next one.
void FnwReelContainer::KeepNextDiagonalCounting() {
  // The first diagonal with a turning cell gets (true, false), all later ones (false, true). With
  // 0 and 1 landed, 2 is next and 3 onward wait.
  bool isNext = true;
  for (const auto& diagonal : diagonals) {
    const bool turns = CanTrackSpinTime(diagonal);
    for (const int reel : diagonal) {
      if (reels.at(reel)->CanTrackSpinTime()) reels[reel]->TrackSpinTime(isNext, !isNext);
    }
    if (turns) isNext = false;
  }
}

void FnwReelContainer::SpinForever(bool spinForever, const std::vector<int>& reelIndices) {
  IndividualReelContainer::SpinForever(spinForever, reelIndices);
  KeepNextDiagonalCounting();
}

void FnwReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  IndividualReelContainer::IndividualReelBouncedHandler(reelIndex);
  KeepNextDiagonalCounting();
}

void FnwReelContainer::IndividualReelStoppedHandler(int reelIndex) {
  IndividualReelContainer::IndividualReelStoppedHandler(reelIndex);
  KeepNextDiagonalCounting();
}

void FnwReelAudioPlayer::PlayReelBounceSound(int reelIndex) {
  const auto cells = reelContainer.As<FnwReelContainer>();
  // Diagonals are filled by rising column, so the front is the leftmost cell: of 3, 7, 11 and 15
  // in a grid of five rows, 3 alone sounds.
  if (cells && cells->ReelDiagonal(reelIndex).front() == reelIndex) ReelAudioPlayer::PlayReelBounceSound(reelIndex);
}

// The blur

void FnwReelBlurController::OnCreated() {
  for (const auto& blur : blurReels) {
    if (blur) blur->Owner().SetActive(false);
  }
}

void FnwReelBlurController::OnStarted() {
  reelContainer->ReelStarted.Add(this, &FnwReelBlurController::OnReelStarted);
  reelContainer->ReelBounced.Add(this, &FnwReelBlurController::OnReelBounced);
}

Ref<SpriteSequencePlayer> FnwReelBlurController::BlurOf(int reelIndex) const {
  // Cells past the end of the list have no blur, and entries within it may be empty too.
  return reelIndex < static_cast<int>(blurReels.size()) ? blurReels[reelIndex] : nullptr;
}

void FnwReelBlurController::OnReelStarted(int reelIndex) {
  const auto blur = BlurOf(reelIndex);
  if (!blur) return;
  blur->Owner().SetActive(true);
  blur->Play(spinSequence);
}

void FnwReelBlurController::OnReelBounced(int reelIndex) {
  const auto blur = BlurOf(reelIndex);
  if (!blur) return;
  blur->Stop();
  blur->Owner().SetActive(false);
}

// A spin that was refused ends without landing.
void FnwReelBlurController::Update() {
  for (int reel = 0; reel < static_cast<int>(blurReels.size()); ++reel) {
    const bool whirls = blurReels[reel] && blurReels[reel]->Owner().ActiveInScene();
    if (whirls && Is(reelContainer->Reel(reel)->State(), ReelState::Stopped)) OnReelBounced(reel);
  }
}

}  // namespace Games::Fennoway_5R
