/*
 * Greets orbs as they land and lets the cells turn longer when their number matches an entry in
 * ReelAnticipationInfo. Reel events collect the turning cells, and the reply tells which of them
 * will hold orbs; the two may come in either order. KnowWhereTheyLand then starts Anticipate,
 * which keeps the reels spinning, waits, fades the overlays and lets them land. Bounces play one
 * sound for each column, while a slam of the whole grid plays a single one. ReelsStopped empties
 * the list of turning cells, and the next start needs that to reset the state.
 */
#include "HoldAndRespinAnticipationController.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<HoldAndRespinAnticipationController> registeredHoldAndRespinAnticipationController;

bool OrbAnticipation::PlaySound(int index) const {
  if (index < 0 || index >= static_cast<int>(smartSounds.size())) return false;
  const Ref<AudioHolder> sound = smartSounds[index];
  if (!sound) return false;
  sound->Stop(true);
  sound->Play();
  return true;
}

void HoldAndRespinAnticipationController::Describe(Fields& fields) {
  OrbAnticipation::Describe(fields);
  fields(NAMED(holdAndRespinDataForwarder, ReelAnticipationInfo, reelAnticipationOverlays, fadeInAnimation,
               fadeOutAnimation, rowCount, OrbLandedFlow));
}

void HoldAndRespinAnticipationController::OnStarted() {
  // Without a container no handler is attached and AllDataForwarded leaves early, so the other
  // methods use it unchecked.
  if (!reelContainer) return;
  reelContainer->Slammed.Add(this, &HoldAndRespinAnticipationController::ReelsSlammed);
  reelContainer->AllReelsStarted.Add(this, &HoldAndRespinAnticipationController::OnAllReelsStarted);
  reelContainer->ReelBounced.Add(this, &HoldAndRespinAnticipationController::ReelBounced);
  reelContainer->ReelStarted.Add(this, &HoldAndRespinAnticipationController::ReelStarted);
  reelContainer->AllReelsStopped.Add(this, &HoldAndRespinAnticipationController::ReelsStopped);
}

bool HoldAndRespinAnticipationController::HoldsOrb(int position) const {
  return holdAndRespinDataForwarder && holdAndRespinDataForwarder->OrbExistsAndLockedAtPosition(position);
}

// Only an exact number matches: with entries for 1 and 2 cells, three turning cells get no
// anticipation.
const HoldAndRespinAnticipationController::AnticipationInfo* HoldAndRespinAnticipationController::InfoFor(
    int turningCells) const {
  const auto found = std::ranges::find(ReelAnticipationInfo, turningCells, &AnticipationInfo::numberOfReels);
  return found == ReelAnticipationInfo.end() ? nullptr : &*found;
}

int HoldAndRespinAnticipationController::TurningCells() const {
  return static_cast<int>(
      std::ranges::count_if(reelContainer->reels, [](const auto& reel) { return !reel->IsIdle(); }));
}

// The cells begin to turn

void HoldAndRespinAnticipationController::ReelStarted(int position) {
  // An empty list marks the first cell of a new spin, so what the last spin left is reset here and
  // not for the cells that follow.
  if (reelIndexSpinning.empty()) {
    smartSoundIndex = maxSmartSoundCount = 0;
    spinSlammed = false;
    waitingColumns.clear();
  }
  waitingColumns.insert(ColumnOf(position));
  reelIndexSpinning.push_back(position);
}

void HoldAndRespinAnticipationController::OnAllReelsStarted() {
  // Kept apart from the list, because ReelsSlammed counts it down as single cells are stopped.
  reelsSpinning = static_cast<int>(reelIndexSpinning.size());
  if (const AnticipationInfo* const info = spinSlammed ? nullptr : InfoFor(reelsSpinning)) {
    FadeInAnticipationOverlays();
    info->anticipationStartDelay->PerformDelayAction({});
  }
  // Catches up on a reply that came before the start events. The exchange clears the flag, so the
  // next spin does not use it again.
  if (std::exchange(replyCameFirst, false)) KnowWhereTheyLand();
}

void HoldAndRespinAnticipationController::FadeInAnticipationOverlays() {
  for (const int position : reelIndexSpinning) {
    if (position >= static_cast<int>(reelAnticipationOverlays.size())) continue;
    const Ref<ClipPlayer>& overlay = reelAnticipationOverlays[position];
    if (!overlay) continue;
    overlay->Owner().SetActive(true);
    if (AnimationExtensions::EnsureClip(overlay, fadeInAnimation)) overlay->Play(fadeInAnimation->name);
  }
}

// The reply has come

void HoldAndRespinAnticipationController::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command) || !reelContainer) return;
  if (reelIndexSpinning.empty()) {
    // The reels turn already but have not reported their start, so the list of positions is still
    // empty and the work waits for OnAllReelsStarted. If nothing turns, there is nothing to wait
    // for.
    replyCameFirst = TurningCells() > 0;
  } else {
    KnowWhereTheyLand();
  }
}

void HoldAndRespinAnticipationController::KnowWhereTheyLand() {
  // A set, since sounds go by column: with three rows, orbs in cells 0, 2 and 4 lie in columns 0
  // and 1 and make 2.
  std::set<int> columns;
  for (const int position : reelIndexSpinning) {
    if (HoldsOrb(position)) columns.insert(ColumnOf(position));
  }
  maxSmartSoundCount = static_cast<int>(columns.size());
  // The slam itself could not greet anything, as the number of columns was still 0.
  if (spinSlammed) return GreetTogether();  // before it was known
  const AnticipationInfo* const info = InfoFor(TurningCells());
  // The flag keeps a second routine from starting while one already holds the reels.
  if (info && !spinningForever) StartRoutine(Anticipate(info->anticipationTime, info->anticipationEndDelay));
}

Routine HoldAndRespinAnticipationController::Anticipate(float seconds, DelayObject end) {
  reelContainer->SpinForever(true, std::vector<int>());
  spinningForever = true;
  co_await Seconds(seconds);
  // Stays 0 when no overlay can fade, and then the last wait adds no time.
  float fading = 0;
  for (const Ref<ClipPlayer>& overlay : reelAnticipationOverlays) {
    const bool isSeen = overlay && overlay->Owner().Active();
    if (!isSeen || !AnimationExtensions::EnsureClip(overlay, fadeOutAnimation)) continue;
    overlay->Play(fadeOutAnimation->name);
    fading = fadeOutAnimation->length;
  }
  end->PerformDelayAction({});
  // The reels are let go while the overlays still fade; only after the length of the clip are
  // these switched off.
  LetThemLand();
  co_await Seconds(fading);
  for (const Ref<ClipPlayer>& overlay : reelAnticipationOverlays) HideOverlay(overlay);
}

void HoldAndRespinAnticipationController::LetThemLand() {
  spinningForever = false;
  reelContainer->SpinForever(false, std::vector<int>());
}

void HoldAndRespinAnticipationController::HideOverlay(const Ref<ClipPlayer>& overlay) {
  if (!overlay) return;
  overlay->Stop();
  overlay->Owner().SetActive(false);
}

// They land

// A cell that was stopped before the reply still has its light. One that fades out goes by itself.
void HoldAndRespinAnticipationController::ReelsStopped() {
  reelIndexSpinning.clear();
  for (const Ref<ClipPlayer>& overlay : reelAnticipationOverlays) {
    const bool fades = overlay && fadeOutAnimation && overlay->IsPlaying(fadeOutAnimation->name);
    if (!fades) HideOverlay(overlay);
  }
}

void HoldAndRespinAnticipationController::ReelBounced(int position) {
  if (spinSlammed || !waitingColumns.contains(ColumnOf(position)) || !HoldsOrb(position)) return;
  // The result is added as 0 or 1, so the index moves on only when a sound has really played.
  smartSoundIndex += PlaySmartSound(smartSoundIndex, position);
  // Further orbs in this column stay silent, as each column is greeted once per spin.
  waitingColumns.erase(ColumnOf(position));
  OrbLandedFlow->PerformDelayAction({});
}

void HoldAndRespinAnticipationController::GreetTogether() {
  // Covers both a spin without orbs, where 0 meets 0, and one whose columns have all been greeted.
  if (smartSoundIndex >= maxSmartSoundCount) return;
  // Goes straight to the sound that the last column would have had: with three columns it is index
  // 2. The -1 stands for no single cell.
  PlaySmartSound(maxSmartSoundCount - 1, -1);
  OrbLandedFlow->PerformDelayAction({});
}

void HoldAndRespinAnticipationController::ReelsSlammed(int position) {
  // A position of -1 means the whole grid; other values name the one cell that was stopped.
  const bool isWhole = position == -1;
  spinSlammed = isWhole;
  if (isWhole) GreetTogether();
  if (!spinningForever) return;
  // While cells are held spinning, stopping one lets only that one land. With reelsSpinning at 3,
  // the first two stops end here, and the third brings it to 0 and ends the anticipation for all.
  if (!isWhole && --reelsSpinning > 0) {
    if (position < static_cast<int>(reelAnticipationOverlays.size())) {
      HideOverlay(reelAnticipationOverlays[position]);
    }
    return reelContainer->SpinForever(false, position);
  }
  // Looked up before LetThemLand frees the reels, because the entry depends on how many still
  // turn.
  const AnticipationInfo* const info = InfoFor(TurningCells());
  reelsSpinning = 0;
  // Ends Anticipate during its first wait. Otherwise it would wake later, perform the end delay a
  // second time and release the reels again.
  StopRoutines();
  for (const Ref<ClipPlayer>& overlay : reelAnticipationOverlays) HideOverlay(overlay);
  if (info) info->anticipationEndDelay->PerformDelayAction({});
  LetThemLand();
}

}  // namespace Games::Shared
