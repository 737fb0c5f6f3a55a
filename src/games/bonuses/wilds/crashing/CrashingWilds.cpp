/*
 * Supplies what the crashing-wild steps work with. ExtractData turns the server's reply into
 * parameters, and the container subscribes to the forwarder's event and answers look-ups by those
 * parameters: the full reel, the anchor of a place, the text of a multiplier. Each reel plays its
 * own run, leaves the stacked wild standing and raises BuffaloRunFinished, unless it is slammed.
 * The clip helpers at the top are shared by all of them, and the length that Play returns is what
 * callers wait for.
 */
#include "CrashingWilds.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using namespace CrashingWildClips;

static const Registered<CrashingWildsForwarder> registeredCrashingWildsForwarder;
static const Registered<QRLCollidingWildReel> registeredQRLCollidingWildReel;
static const Registered<QRLCollidingWildObjectContainer> registeredQRLCollidingWildObjectContainer;

namespace CrashingWildClips {

// Returns the seconds that a caller has to wait, or 0 if the clip can't be played, so that a
// sequence goes on instead of hanging. Stop and Rewind make a clip that is already playing start
// over.
float Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  if (!AnimationExtensions::EnsureClip(player, clip)) return 0;
  player->Stop();
  player->Rewind(clip->name);
  return player->Play(clip->name) ? clip->length : 0;
}

void PlayAll(const std::vector<Ref<ClipPlayer>>& players, const Ref<Clip>& clip) {
  for (const auto& player : players) {
    // Players hidden in the scene are passed over, so the caller decides by visibility which of
    // the list take part.
    if (player && player->Owner().ActiveInScene()) Play(player, clip);
  }
}

void Pose(const Ref<ClipPlayer>& player, const Ref<Clip>& clip, float time) {
  if (!AnimationExtensions::EnsureClip(player, clip)) return;
  // Stopped first, so that a running clip doesn't move the object out of the pose again.
  player->Stop();
  player->Pose(clip->name, time);
}

void Play(const Ref<AudioHolder>& sound) {
  if (sound) sound->Play();
}

void Stop(const Ref<AudioHolder>& sound) {
  if (sound) sound->Stop(true);
}

}  // namespace CrashingWildClips

// What the server says

// Reel and row, whatever they are called.
static SymbolLocation PlaceIn(const INetworkData& data) {
  SymbolLocation place = ICrashingWildParameters::nowhere;
  int* const numbers[] = {&place.reel, &place.row};
  size_t next = 0;
  for (const auto& member : data ? data.ChildData() : std::vector<INetworkData>()) {
    // Members count by position, and one that isn't an Int still takes up its position. Values 3
    // and 1 give reel 3, row 1; if the first is a string, the reel keeps its value from nowhere
    // and 1 is still the row.
    if (next < 2 && Is(member, DataType::Int)) *numbers[next] = member.GetIntData();
    ++next;
  }
  return place;
}

ICrashingWildParameters CrashingWildsForwarder::ExtractData(const INetworkData& spinData) const {
  ICrashingWildParameters found;
  const auto said = Find(spinData, "SpinResult\\CrashingWildParameters", DataType::Object);
  const auto triggered = Find(said, "WasTriggered", DataType::Bool);
  found.Triggered = triggered && triggered.GetBoolData();
  // Without a trigger the defaults are returned and the rest of the reply isn't read.
  if (!found.Triggered) return found;
  // A missing number becomes -1, which is no index, so the look-ups by it have no entry to find.
  found.FullReelIndex = static_cast<int>(LongAt(said, "FullReel", -1));
  found.Multiplier = static_cast<int>(LongAt(said, "Mult", -1));
  found.SingleWildLocation = PlaceIn(Find(said, "SingleWild", DataType::Object));
  found.PostCrashSingleWildLocation = PlaceIn(Find(said, "WildOverlayPos", DataType::Object));
  return found;
}

// One reel

void QRLCollidingWildReel::Describe(Fields& fields) {
  fields(NAMED(buffaloRunAnimationComponent, buffaloRun43AnimationComponent, stackedWildStaticObject,
               stackedWildLandAnimation, stackedWildLandedAnimationClip, bonusOverlaysOrdered,
               bonusOverlayAnimationsOrdered, scatterOverlaysOrdered, scatterOverlayAnimationsOrdered));
}

void QRLCollidingWildReel::PlayBuffaloRun(bool cameraTall, const Ref<Clip>& runningClip,
                                          const Ref<Clip>& resetAnimation) {
  // Both are kept for a tall run alone. An empty resetClipSaved later tells ResetTallRun and
  // DeactivateReel that there is nothing to reset, even if an earlier run was tall.
  runningClipSaved = cameraTall ? runningClip : nullptr;
  resetClipSaved = cameraTall ? resetAnimation : nullptr;
  const auto& runner = cameraTall ? buffaloRun43AnimationComponent : buffaloRunAnimationComponent;
  if (runner) runner->Owner().SetActive(true);
  Play(runner, runningClip);
  // Started even without a clip, with a wait of zero: the spin step relies on the event at the end
  // of Run to let the reels go.
  StartRoutine(Run(runningClip ? runningClip->length : 0));
}

Routine QRLCollidingWildReel::Run(float seconds) {
  co_await Seconds(seconds);
  // The stack appears before the runner is taken away, so that the reel isn't bare in between. The
  // event comes last, when listeners find the reel in its final state.
  ShowStack(-1);
  ResetTallRun();
  EndRun();
  BuffaloRunFinished();
}

void QRLCollidingWildReel::ShowStack(float time) {
  Switch(stackedWildStaticObject);
  Pose(stackedWildLandAnimation, stackedWildLandedAnimationClip, time);
}

// Deals with the ordinary runner alone. The tall one stays active, as it still has its reset clip
// to play.
void QRLCollidingWildReel::EndRun() {
  if (!buffaloRunAnimationComponent) return;
  buffaloRunAnimationComponent->Stop();
  buffaloRunAnimationComponent->Owner().SetActive(false);
}

void QRLCollidingWildReel::ResetTallRun() {
  const auto& runner = buffaloRun43AnimationComponent;
  // A reset that is already playing isn't started over.
  if (!runner || !resetClipSaved || runner->IsPlaying(resetClipSaved->name)) return;
  // A slam can cut the run off at any point. Posing the run first gives the reset the same start
  // as after a full run.
  Pose(runner, runningClipSaved);
  Play(runner, resetClipSaved);
}

void QRLCollidingWildReel::ReelSlammed() {
  // Cancels Run, so BuffaloRunFinished isn't raised for this run. Whoever slams the reel has to
  // carry on by itself, as SnapRun does.
  StopRoutines();
  ShowStack(-1);
  EndRun();
  ResetTallRun();
}

void QRLCollidingWildReel::PlayWinCycle() {
  Switch(stackedWildStaticObject);
  Play(stackedWildLandAnimation, stackedWildLandedAnimationClip);
}

// Goes back to the start of the landed clip; the stack itself stays visible.
void QRLCollidingWildReel::SlamWinCycle() { ShowStack(0); }

void QRLCollidingWildReel::DeactivateReel() {
  // Comes first, since a Run still waiting would bring the stack back after it has been hidden.
  StopRoutines();
  EndRun();
  // True if there was no tall run, there is no tall runner, or its reset is playing and may go on.
  // Otherwise the runner is put straight into the pose of the reset clip.
  const bool isReset = !resetClipSaved || !buffaloRun43AnimationComponent ||
                       buffaloRun43AnimationComponent->IsPlaying(resetClipSaved->name);
  if (!isReset) Pose(buffaloRun43AnimationComponent, resetClipSaved);
  if (stackedWildLandAnimation) stackedWildLandAnimation->Stop();
  Switch(stackedWildStaticObject, false);
  for (const auto& overlay : bonusOverlaysOrdered) Switch(overlay, false);
  for (const auto& clips : scatterOverlayAnimationsOrdered) {
    if (clips) clips->Stop();
  }
  for (const auto& overlay : scatterOverlaysOrdered) Switch(overlay, false);
}

// All that there is

void QRLCollidingWildObjectContainer::WildNames::Describe(Fields& fields) {
  fields(NAMED(singleWildBonusSymbolName, singleWildScatterSymbolName, stackedWildBonusSymbolName,
               stackedWildScatterSymbolName));
}

void QRLCollidingWildObjectContainer::WildStackAssets::Describe(Fields& fields) {
  fields(NAMED(buffaloRunAnimationClip, FG_4_3_BuffaloRunClip, FG_4_3_BuffaloRunClipReset, scatterOverlayAnimationClip,
               scatterOverlayResetClip, bonusSmartOverlayAnimationClip, bonusIntroOverlayAnimationClip,
               bonusLoopOverlayAnimationClip, bonusCompleteOverlayAnimationClip, reelsOrdered));
}

void QRLCollidingWildObjectContainer::SingleWildAssets::Describe(Fields& fields) {
  fields(NAMED(singleWildIntroClipsOrdered, wildLocationReels, hybridScatterObjects, bonusInitiatedObjects,
               wildTextRegularObject, energyBallAnimation, energyBallFadeInAnimation, energyBallFadeOutAnimation,
               energyBallLoopAnimation, objectsToDeactivateOnReset));
  fields(NAMED(bonusOnlyScaleInAnimation, mulitplierScaleInAnimation, bonusWithMultiplierScaleInAnimation,
               scatterOnlyScaleInAnimationClip, scatterWithMultiplierScaleInAnimationClip, bonusCompleteAnimationClip,
               bonusCompleteAnimationClipWithWin, bonusCompleteMultiplierAnimationClip,
               bonusCompleteMultiplierWithWinAnimationClip));
  fields(NAMED(scatterWinAnimationClip, scatterResetAnimationClip, bonusIntroOverlayAnimationClip,
               bonusOverlayAnimationClip));
}

void QRLCollidingWildObjectContainer::WinCycleAssets::Describe(Fields& fields) {
  fields(NAMED(multiplierTextParentObject, multiplierTextsOrdered, multiplierFlashIntroAnimationClip,
               wildTextLoopAnimationClip, wildParentWinLoopAnimationClip));
}

void QRLCollidingWildObjectContainer::Audio::Describe(Fields& fields) {
  fields(NAMED(crashingWildStart, multiplierReveal, multiplierSmart, buffaloRun, buffaloCollide));
}

void QRLCollidingWildObjectContainer::Describe(Fields& fields) {
  fields(NAMED(crashingWildsForwarder, parentAnimationComponent, symbolNames, wildStackAssets, singleWildAssets,
               winCycleAssets, retriggerAssets, audioAssets, reelShakeAnimationParent, reelShakeAnimationClip));
}

void QRLCollidingWildObjectContainer::OnCreated() {
  // Without a forwarder the parameters keep their initial values.
  if (!crashingWildsForwarder) return;
  crashingWildsForwarder->DataReceived.Add(this, &QRLCollidingWildObjectContainer::DataReceived);
}

Ref<QRLCollidingWildReel> QRLCollidingWildObjectContainer::FullReel() const {
  return At(wildStackAssets.reelsOrdered, crashingWildParameters.FullReelIndex);
}

Ref<SceneObject> QRLCollidingWildObjectContainer::AnchorOf(const SymbolLocation& location) const {
  // The outer list goes by reel, the inner one by row. Callers must expect an empty result, which
  // they take to mean that there is nowhere to move the wild.
  return At(At(singleWildAssets.wildLocationReels, location.reel).reelLocation, location.row);
}

Ref<ClipPlayer> QRLCollidingWildObjectContainer::MultiplierText() const {
  // The list starts with the text for 2: a multiplier of 2 gives index 0, and 5 gives 3. The -1 of
  // a missing multiplier becomes -3, again no index.
  return At(winCycleAssets.multiplierTextsOrdered, crashingWildParameters.Multiplier - 2);
}

Ref<Clip> QRLCollidingWildObjectContainer::IntroClipOn(int reel) const {
  return At(singleWildAssets.singleWildIntroClipsOrdered, reel);
}

void QRLCollidingWildObjectContainer::ShowWild(bool show) const {
  if (parentAnimationComponent) parentAnimationComponent->Owner().SetActive(show);
}

void QRLCollidingWildObjectContainer::PutWildOn(const SymbolLocation& location) const {
  const auto anchor = AnchorOf(location);
  // Without an anchor the wild stays where it is.
  if (anchor && parentAnimationComponent) parentAnimationComponent->Owner().SetWorldPosition(anchor->WorldPosition());
}

void QRLCollidingWildObjectContainer::ShowMultiplierText() const {
  const auto shown = MultiplierText();
  for (const auto& text : winCycleAssets.multiplierTextsOrdered) {
    // The parent is switched, not the text's own object, so each text in the list needs one. If no
    // text fits the multiplier, all of them are hidden.
    if (text) text->Owner().Parent()->SetActive(text == shown);
  }
}

}  // namespace Games::Shared
