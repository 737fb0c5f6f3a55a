/*
 * Steps and listeners that present the held orbs: they set out the cells, show how many turns are
 * left, start an animation where a cell lands, and count what each orb is worth into the win
 * meter. A step that is performed reads the forwarders at that moment, so the data must have
 * arrived before it. The jackpot amounts come separately, with the overlay wins, and are kept
 * until the orb's turn to be counted. A step with nothing to do still finishes, or the flow would
 * wait for it.
 */
#include "OrbSteps.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

using namespace AnimationExtensions;
using namespace DataForwarderUtility;

static const Registered<DelayedInitializeHoldAndRespinReels> registeredDelayedInitializeHoldAndRespinReels;
static const Registered<HoldAndRespinMeterController> registeredHoldAndRespinMeterController;
static const Registered<HoldAndRespinIdleAnimationController> registeredHoldAndRespinIdleAnimationController;
static const Registered<DelayedOrbRollupPresentation> registeredDelayedOrbRollupPresentation;

void DelayedInitializeHoldAndRespinReels::Perform() {
  if (reelContainer) reelContainer->ShowCells();
  Finish();
}

// How many turns are left

void HoldAndRespinMeterController::Describe(Fields& fields) {
  fields(NAMED(holdAndRespinForwarder, reelContainer, gamesRemainingAnimationComponent, fadeOutAnimation,
               fadeInAnimation, meterValues, pluralGamesRemaining, singleGamesRemaining));
}

void HoldAndRespinMeterController::OnStarted() {
  if (reelContainer) reelContainer->FirstReelStarted.Add(this, &HoldAndRespinMeterController::OnFirstReelStarted);
}

void HoldAndRespinMeterController::UpdateMeterValues(int value) {
  constexpr int allTurns = 3;
  const bool goes = value == 0 && visible;  // with the last number that it has shown
  // Only a fresh set of turns brings the meter back. From 1 to 0 it fades out still reading 1;
  // from 0 to 3 it is given the new number and fades in.
  const bool comesBack = value == allTurns && currentMeterValue == 0 && !visible;
  if (!goes) {
    WriteInto(meterValues, std::to_string(value));
    if (pluralGamesRemaining) pluralGamesRemaining->SetActive(value != 1);
    if (singleGamesRemaining) singleGamesRemaining->SetActive(value == 1);
  }
  if (goes) AnimationExtensions::Play(gamesRemainingAnimationComponent, fadeOutAnimation);
  if (comesBack) AnimationExtensions::Play(gamesRemainingAnimationComponent, fadeInAnimation);
  visible = (visible && !goes) || comesBack;
  currentMeterValue = value;
}

void HoldAndRespinMeterController::Perform() {
  if (holdAndRespinForwarder) {
    // With a full grid the meter goes away, even if the server still reports a turn, because no
    // cell is left to use it.
    const bool turns = holdAndRespinForwarder->NumberOfCells(false) > 0;
    UpdateMeterValues(turns ? holdAndRespinForwarder->TurnsLeft() : 0);
  }
  Finish();
}

void HoldAndRespinMeterController::Cleanup() {
  // The first frame of the fade-out is the meter in full view, so sampling it undoes a fade, and
  // visible has to agree.
  SampleAnimationWithoutPlaying(gamesRemainingAnimationComponent, fadeOutAnimation, 0);
  visible = true;
}

// What each cell does as it lands

void HoldAndRespinIdleAnimationController::OnStarted() {
  for (const Ref<SceneObject>& object : AnimationDelaysPerReel) {
    // The place in this list serves as the reel's number in ReelBounced, so the objects must stand
    // in the order of the reels, each with a step of its own.
    if (auto* const step = object ? object->Get<IDelayElement>() : nullptr) IdleAnimationDelays.push_back(step);
  }
  StartRoutine(Subscribe());
}

// The reels have their numbers by then.
Routine HoldAndRespinIdleAnimationController::Subscribe() {
  co_await NextFrame();
  for (int i = 0; reelContainer && i < reelContainer->ReelCount(); ++i) {
    reelContainer->Reel(i)->Bounced.AddUnique(this, &HoldAndRespinIdleAnimationController::ReelBounced);
  }
}

void HoldAndRespinIdleAnimationController::ReelBounced(int reelIndex) {
  // A reel without a delay of its own lands without an animation.
  if (reelIndex < 0 || reelIndex >= static_cast<int>(IdleAnimationDelays.size())) return;
  if (const auto step = IdleAnimationDelays[reelIndex]) step->PerformDelayAction({});
}

// What the orbs are worth goes to the meter

void DelayedOrbRollupPresentation::Describe(Fields& fields) {
  fields(NAMED(holdAndRespinDataForwarder, reelContainer, reelIndex, animationComponent, defaultAnimationClip,
               winMeterValue, meterAnimationComponent, meterAwardAnimationClip, overlayWinsForwarder,
               progressiveMeterValues, animationClips, jackpotWinMeterAnimationClips, winAnimationDelay,
               jackpotWinAnimationDelay, jackpotBellAudioHolder, orbWinMeterAudioClip, presentationStartedDelayMono,
               jackpotAwardedPresentationStartedDelayMono));
}

void DelayedOrbRollupPresentation::OnCreated() {
  // A negative number asks for the place among the siblings, so presentations that lie in the
  // order of the cells number themselves.
  if (reelIndex < 0) reelIndex = Owner().SiblingIndex();
}

void DelayedOrbRollupPresentation::OnStarted() {
  if (!overlayWinsForwarder) return;
  overlayWinsForwarder->onDataReceived.Add(this, &DelayedOrbRollupPresentation::OverlayWinsDataReceived);
}

void DelayedOrbRollupPresentation::OverlayWinsDataReceived(const ForwarderData& data) {
  const Ref<HeldReelContainer> grid = reelContainer.As<HeldReelContainer>();
  const int rows = grid ? grid->rowCount : 3;
  const std::optional<INetworkData> wins = data.FetchData<INetworkData>("OverlayWins");
  // Cleared first, so that a jackpot from an earlier reply isn't paid out again when this one has
  // none for the cell.
  progressiveAwardValue = 0;
  for (const INetworkData& win : wins ? wins->ChildData() : std::vector<INetworkData>()) {
    const INetworkData places = Find(win, "Locations");
    const INetworkData place = places && places.ChildCount() > 0 ? places[0] : INetworkData();
    if (TextAt(win, "ProgressiveLevelName").empty() || !Is(place, DataType::IntArray)) continue;
    const std::vector<int> cell = place.GetIntArrayData();
    // Cells are counted down each column: with 3 rows, the place [2, 1] is cell 2 * 3 + 1 = 7.
    // Only the first place of a win is looked at, and of two wins on the same cell the later one
    // counts.
    if (cell.size() > 1 && cell[0] * rows + cell[1] == reelIndex) progressiveAwardValue = LongAt(win, "Amount");
  }
}

Ref<HoldAndRespinOrbSymbol> DelayedOrbRollupPresentation::GetOrbSymbol() const {
  const auto reel = reelContainer ? reelContainer->Reel(reelIndex).As<HoldAndRespinReel>() : nullptr;
  return reel ? reel->Orb() : nullptr;
}

// The first entry whose condition passes wins, so their order matters. The pointer leads into
// animationClips and holds only while that list isn't changed.
const DelayedOrbRollupPresentation::ProgressiveAnimations* DelayedOrbRollupPresentation::PassingAnimations() const {
  const auto found = std::ranges::find_if(animationClips, [](const ProgressiveAnimations& each) {
    return each.animationConditional && each.animationConditional->Passes();
  });
  return found == animationClips.end() ? nullptr : &*found;
}

Ref<Clip> DelayedOrbRollupPresentation::GetWinMeterAnimationClip() const {
  const ProgressiveAnimations* const clips = PassingAnimations();
  return clips ? clips->winMeterClip : defaultAnimationClip;
}

static Ref<Clip> ClipFor(const std::vector<Ref<Clip>>& clips, int jackpot) {
  return jackpot >= 0 && jackpot < static_cast<int>(clips.size()) ? clips[jackpot] : nullptr;
}

// Falls back step by step: the clip of this jackpot, then the win meter clip of the same entry,
// and the default clip when no entry passes. Plain coins, with -1, begin at the second.
Ref<Clip> DelayedOrbRollupPresentation::GetProgressiveAnimationClip(int progressiveAward) const {
  const ProgressiveAnimations* const clips = PassingAnimations();
  const Ref<Clip> clip = clips ? ClipFor(clips->progressiveClips, progressiveAward) : nullptr;
  return clip ? clip : GetWinMeterAnimationClip();
}

void DelayedOrbRollupPresentation::Perform() {
  const bool holdsOrb =
      holdAndRespinDataForwarder && holdAndRespinDataForwarder->OrbExistsAndLockedAtPosition(reelIndex);
  if (!holdsOrb) return Finish();
  // Written before the animation begins, so that the jackpot's amount is already there when it
  // comes into view.
  WriteInto(progressiveMeterValues, FormatNumber(progressiveAwardValue, "n0"));
  TimedStep::Perform();
}

Routine DelayedOrbRollupPresentation::DelayForTime() {
  // The forwarder is used unchecked, because Perform goes on only when there is one and it holds a
  // locked orb here.
  const IHoldAndRespinSymbolInfo cell = holdAndRespinDataForwarder->GetInfoForSymbol(reelIndex, true);
  const int level = cell.ProgressiveAward;
  // The number of meter clips decides what counts as a jackpot: with four of them, levels 0 to 3
  // do, while -1 and 4 are counted as coins.
  const bool isJackpot = level >= 0 && level < static_cast<int>(jackpotWinMeterAnimationClips.size());
  if (isJackpot && jackpotBellAudioHolder && jackpotBellAudioHolder->clip) {
    jackpotBellAudioHolder->Play();
    // The bell rings out before anything moves.
    co_await Seconds(jackpotBellAudioHolder->clip->Length());
  }
  if (const auto orb = GetOrbSymbol()) orb->PlayGoldGlowAnimation();
  (isJackpot ? jackpotAwardedPresentationStartedDelayMono : presentationStartedDelayMono)->PerformDelayAction({});
  const Ref<Clip> clip = GetProgressiveAnimationClip(level);
  AnimationExtensions::Play(animationComponent, clip);
  const float untilCounted = isJackpot ? jackpotWinAnimationDelay : winAnimationDelay;
  co_await Seconds(untilCounted);
  if (winMeterValue) {
    // Added to what the meter shows now, so orbs that are presented one after another build up the
    // total. A jackpot brings the amount from the overlay wins, not the value of its cell.
    winMeterValue->SetValue(winMeterValue->CurrentDisplayValue() + (isJackpot ? progressiveAwardValue : cell.Value));
  }
  orbWinMeterAudioClip->PerformDelayAction({});
  AnimationExtensions::Play(meterAnimationComponent,
                            isJackpot ? ClipFor(jackpotWinMeterAnimationClips, level) : meterAwardAnimationClip);
  // The step lasts as long as its clip: of 2 seconds with a delay of 0.5, another 1.5 are left. A
  // clip that is shorter than the delay adds nothing.
  if (clip && clip->length > untilCounted) co_await Seconds(clip->length - untilCounted);
}

void DelayedOrbRollupPresentation::Rest() {
  TimedStep::Rest();
  if (animationComponent) animationComponent->Stop();
  if (const auto orb = GetOrbSymbol()) orb->ResetGoldGlowAnimation();
  // It comes to rest on the win meter clip even after a jackpot clip has played, so each
  // presentation leaves the same look behind.
  if (EnsureClip(animationComponent, GetWinMeterAnimationClip())) {
    SampleAnimationWithoutPlaying(animationComponent, GetWinMeterAnimationClip());
  }
}

}  // namespace Games::Shared
