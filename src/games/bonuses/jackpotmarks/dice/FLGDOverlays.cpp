/*
 * Lays up to two overlays on the reels that the received data names, and plays, darkens and fades
 * them. FlgdDataForwarderOnOnDataReceived fills overlayData, on which the controller's other steps
 * rely, so it has to come before the reels bounce. The bounce of a named reel makes Place choose a
 * row and show the overlay there; Perform then lights both reels if the pair has triggered.
 * PutBack lays them down again without a spin. The classes further down are steps of a flow: they
 * darken or brighten the overlays, or fade those that GetOverlayOnIndex hands out.
 */
#include "FLGDOverlays.h"

#include "games/bonuses/overlays/BestRow.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

using namespace AnimationExtensions;

static const Registered<FLGDOverlayController> registeredFLGDOverlayController;
static const Registered<FLGDOverlayDim> registeredFLGDOverlayDim;
static const Registered<DelayedDimFLPOverlays> registeredDelayedDimFLPOverlays;
static const Registered<FLGDOverlayFade> registeredFLGDOverlayFade;

// Returns its length.
static float ShowFromStart(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  // Without the clip the player stays as hidden as it was.
  if (EnsureClip(player, clip)) player->Owner().SetActive(true);
  return PlayFromStart(player, clip);
}

// One of the dice

void FLGDOverlayController::FLPOverlay::SetDim(bool dim) {
  for (const auto& effect : dimScripts) {
    // The member dimmed knows of this method alone. So darkening twice applies the effect once,
    // while brightening resets it each time, whoever darkened it.
    if (!effect || (dim && dimmed)) continue;  // a step may have darkened it, too
    dim ? effect->ApplyDim() : effect->ResetDim();
  }
  dimmed = dim;
  SetFire(!dim);
}

void FLGDOverlayController::FLPOverlay::SetFire(bool enabled) const {
  if (!fireSequencePlayer) return;
  if (!enabled) {
    fireSequencePlayer->Stop();
  } else if (!fireSequencePlayer->IsPlaying() && fireSequencePlayer->Owner().ActiveInScene()) {
    fireSequencePlayer->Play();
  }
}

// Both

void FLGDOverlayController::Describe(Fields& fields) {
  fields(NAMED(FLGDDataForwarder, reelContainer, emptySymbolName, progressiveAvailableCondition, eligibleOverlayReels,
               symbolPriorities, overlay1, overlay2, reelFX, reelColumnStops, reelFXLoopTime, overlaySmart,
               overlaySparkleBounce, overlayLoop, reelFXIntro, reelFXIdle, reelFXOutro, playOverlaySmart1,
               playOverlaySmart2, featureMusicStart, gameSpecificOverlayDataForwarder));
}

void FLGDOverlayController::OnStarted() {
  reelContainer->FirstReelStarted.Add(this, &FLGDOverlayController::ReelContainerFirstReelStarted);
  reelContainer->ReelBounced.Add(this, &FLGDOverlayController::ReelContainerOnReelBounced);
  FLGDDataForwarder->onDataReceived.Add(this, &FLGDOverlayController::FlgdDataForwarderOnOnDataReceived);
  if (progressiveAvailableCondition) {
    progressiveAvailableCondition->ConditionChangedEvent.Add(this,
                                                             &FLGDOverlayController::ProgressiveAvailabilityChanged);
  }
  GameLoadUtility::RunAfterGameLoaded({this, &FLGDOverlayController::PutBack});  // now the last spin is known
  if (!gameSpecificOverlayDataForwarder) return;
  gameSpecificOverlayDataForwarder->OverlayPositionsCalculated.Add(
      this, &FLGDOverlayController::OnOverlayPositionsCalculated);
}

void FLGDOverlayController::OnEnabled() { StartRoutine(SetFLPOverlayState()); }

Routine FLGDOverlayController::SetFLPOverlayState() {
  co_await EndOfFrame();
  PutBack();
}

int FLGDOverlayController::GetObjectIndex(int reelIndex) const {
  const auto found = std::ranges::find(eligibleOverlayReels, reelIndex);
  // This index is shared by eligibleOverlayReels, reelColumnStops, reelFX and the received list.
  // With eligible reels {1, 2, 3}, reel 3 gives 2 and reel 0 gives -1.
  return found == eligibleOverlayReels.end() ? -1 : static_cast<int>(found - eligibleOverlayReels.begin());
}

void FLGDOverlayController::FlgdDataForwarderOnOnDataReceived(const ForwarderData& data) {
  overlayData.Clear();
  // Data without the list means no overlays, not those of the last spin.
  overlayData.overlayPresence = data.FetchData<std::vector<int>>("FLGDOverlays").value_or(std::vector<int>());
  const size_t count = std::min(overlayData.overlayPresence.size(), eligibleOverlayReels.size());
  bool hasNeighbour = false;
  // With eligible reels {1, 2, 3}, a list of {0, 1, 1} names reels 2 and 3 and triggers; {1, 0, 1}
  // names 1 and 3 but does not, as they are not neighbours in the list.
  for (size_t i = 0; i < count; ++i) {
    const bool isThere = overlayData.overlayPresence[i] > 0;
    if (isThere) {
      int& reel = overlayData.firstReelOverlayIndex < 0 ? overlayData.firstReelOverlayIndex
                                                        : overlayData.secondReelOverlayIndex;
      reel = eligibleOverlayReels[i];
      overlayData.triggered |= hasNeighbour;
    }
    hasNeighbour = isThere;
  }
  // Settled here for the whole spin: ProgressiveAvailabilityChanged later changes the light, not
  // this.
  overlayData.triggered &= IsAvailable();
}

// Where they lie

bool FLGDOverlayController::IsTaken(int reelIndex, int row) const {
  return std::ranges::any_of(gameSpecificOverlaySymbols, [&](const Counted<IOverlaySymbolInfo>& overlay) {
    return overlay->Column == reelIndex && overlay->Row == row;
  });
}

int FLGDOverlayController::GetSymbolRowOnPriority(int reelIndex) const {
  const auto reel = reelContainer->Reel(reelIndex);
  if (symbolPriorities.empty()) return Random::Shared().Range(0, reel->ReelHeight());
  const std::vector<Ref<Symbol>> symbols = reel->DisplayingSymbols();
  const auto row = BestRow(symbolPriorities, symbols.size(), [&](const SymbolPriorityTier& tier, int each) {
    // An empty place goes by emptySymbolName, so that a tier can list it like a symbol.
    const std::string name = symbols[each] ? symbols[each]->symbolName : emptySymbolName;
    return std::ranges::count(tier.symbolNames, name) > 0 && !IsTaken(reelIndex, each);
  });
  if (row) return *row;
  // No tier has a row to offer, so the first one not taken serves. Of three rows with 0 and 1
  // taken it is 2; it is also 2 when all are taken, as the search ends at the last.
  int free = 0;
  while (free + 1 < static_cast<int>(symbols.size()) && IsTaken(reelIndex, free)) ++free;
  return free;
}

void FLGDOverlayController::Place(FLPOverlay& overlay, int reelIndex) {
  // The reel must be an eligible one: for others GetObjectIndex gives -1, which is no valid place
  // in the list.
  const auto& rows = reelColumnStops.at(GetObjectIndex(reelIndex)).reelRows;
  overlay.place = rows.at(GetSymbolRowOnPriority(reelIndex));
  overlay.placement.Put(overlay.overlayAnim->Owner(), *overlay.place);
  // Before the light, since SetFire does not start a fire that is not active in the scene.
  overlay.overlayAnim->Owner().SetActive(true);
  overlay.SetDim(!IsAvailable());
  overlay.SetFire(IsAvailable());
}

void FLGDOverlayController::LateUpdate() {
  for (FLPOverlay* overlay : {&overlay1, &overlay2}) {
    // Put there anew in each frame, so that it keeps to its place if that moves. ResetOverlays
    // ends this by emptying place.
    if (overlay->place && overlay->overlayAnim) overlay->placement.Put(overlay->overlayAnim->Owner(), *overlay->place);
  }
}

void FLGDOverlayController::PutBack() {
  if (overlayData.firstReelOverlayIndex >= 0) Place(overlay1, overlayData.firstReelOverlayIndex);
  if (overlayData.secondReelOverlayIndex >= 0) Place(overlay2, overlayData.secondReelOverlayIndex);
}

Ref<ClipPlayer> FLGDOverlayController::GetOverlayOnIndex(int reelIndex, bool snapToEndOfSmart) const {
  // An overlay that is not there has a negative index too, so a negative reel would match it
  // below.
  if (reelIndex < 0) return {};
  const bool isFirst = reelIndex == overlayData.firstReelOverlayIndex;
  if (!isFirst && reelIndex != overlayData.secondReelOverlayIndex) return {};
  const Ref<ClipPlayer> overlay = (isFirst ? overlay1 : overlay2).overlayAnim;
  // The method is const, yet this changes the picture: it stops the landing clip and sets the
  // overlay to a pose of it, so that a fade does not begin in mid-movement.
  if (snapToEndOfSmart && EnsureClip(overlay, overlaySmart)) {
    overlay->Stop();
    SampleAnimationWithoutPlaying(overlay, overlaySmart);
  }
  return overlay;
}

// From spin to spin

void FLGDOverlayController::ReelContainerFirstReelStarted() {
  smartSoundIncrement = 0;
  ResetOverlays(true);
}

// At the start of a spin the overlays are hidden and lose their places. After the win cycle, with
// false, they stop moving but stay where they lie. The lights on the reels go out either way.
void FLGDOverlayController::ResetOverlays(bool turnOffOverlays) {
  for (FLPOverlay* overlay : {&overlay1, &overlay2}) {
    if (!overlay->overlayAnim) continue;
    overlay->overlayAnim->Stop();
    if (!turnOffOverlays) continue;
    overlay->overlayAnim->Owner().SetActive(false);
    overlay->place = {};
  }
  // A win cycle that still waits would otherwise light the reels again in the next spin.
  StopRoutines();
  TellEach(reelFX, "Stop", [](ClipPlayer& light) {
    light.Stop();
    light.Owner().SetActive(false);
  });
}

void FLGDOverlayController::ReelContainerOnReelBounced(int reelIndex) {
  const bool isFirst = reelIndex == overlayData.firstReelOverlayIndex;
  if (!isFirst && reelIndex != overlayData.secondReelOverlayIndex) return;
  FLPOverlay& overlay = isFirst ? overlay1 : overlay2;
  // The row is chosen now and not when the data comes, because it depends on the symbols that the
  // reel displays.
  Place(overlay, reelIndex);
  ShowFromStart(overlay.overlayAnim, overlaySmart);
  // With eligible reels {1, 2, 3} and overlays on 1 and 2, reel 1 plays the first sound, reel 2
  // the second one and the music. With overlays on 1 and 3 the second lands in silence, as nothing
  // is triggered.
  if (isFirst) {
    // On the last reel nothing can come of it.
    if (IsAvailable() && reelIndex != eligibleOverlayReels.back()) PlayLandingSound(smartSoundIncrement == 1);
  } else if (overlayData.triggered) {
    PlayLandingSound(smartSoundIncrement == 1);
    featureMusicStart->PerformDelayAction({});
  }
}

void FLGDOverlayController::PlayLandingSound(bool isSecond) {
  (isSecond ? playOverlaySmart2 : playOverlaySmart1)->PerformDelayAction({});
  // Counts the first sound alone, so it stays at 1 until ReelContainerFirstReelStarted sets it
  // back to 0.
  if (!isSecond) ++smartSoundIncrement;
}

void FLGDOverlayController::ProgressiveAvailabilityChanged(bool passes) {
  overlay1.SetDim(!passes);
  overlay2.SetDim(!passes);
}

void FLGDOverlayController::OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& data) {
  // Kept until the next calculation. IsTaken reads it when a row is chosen, so positions that come
  // after the bounce do not move an overlay already placed.
  gameSpecificOverlaySymbols = data->OverlaySymbols;
}

void FLGDOverlayController::Perform() {
  const auto lightOn = [&](int reel) {
    const int index = GetObjectIndex(reel);
    return index >= 0 && index < static_cast<int>(reelFX.size()) ? reelFX[index] : nullptr;
  };
  if (overlayData.triggered) {
    Component::StartRoutine(
        PlayWinCycle(lightOn(overlayData.firstReelOverlayIndex), lightOn(overlayData.secondReelOverlayIndex)));
  }
  // The step ends at once; the win cycle goes on beside whatever follows.
  Finish();
}

Routine FLGDOverlayController::PlayWinCycle(Ref<ClipPlayer> reelFX1, Ref<ClipPlayer> reelFX2) {
  ShowFromStart(reelFX1, reelFXIntro);
  const float intro = ShowFromStart(reelFX2, reelFXIntro);
  // The waits go by the clips on the second light; the first light is started with it and has no
  // wait of its own.
  co_await Seconds(intro);
  ShowFromStart(reelFX1, reelFXIdle);
  ShowFromStart(reelFX2, reelFXIdle);
  co_await Seconds(reelFXLoopTime);
  ShowFromStart(reelFX1, reelFXOutro);
  const float outro = ShowFromStart(reelFX2, reelFXOutro);
  co_await Seconds(outro);
  // With false, so that the dice still lie there when the lights are out.
  ResetOverlays(false);
}

// Their light

void FLPOverlayLight::Describe(Fields& fields) {
  fields(NAMED(overlay1, overlayFlame1, overlay2, overlayFlame2, progressiveAvailableCondition));
}

void FLPOverlayLight::ForPictures(void (SpriteDimEffect::*what)()) const {
  for (const auto& overlay : {overlay1, overlay2}) {
    if (overlay) (*overlay.*what)();
  }
  for (const auto& flame : {overlayFlame1, overlayFlame2}) {
    const auto effect = flame ? flame->Get<SpriteDimEffect>() : nullptr;
    if (effect) (effect->*what)();
  }
}

void FLPOverlayLight::Darken(bool pictures, bool flames) const {
  if (!IsAvailable()) return;
  if (pictures) ForPictures(&SpriteDimEffect::ApplyDim);
  for (const auto& flame : {overlayFlame1, overlayFlame2}) {
    const auto fire = flames && flame ? flame->Get<SpriteSequencePlayer>() : nullptr;
    if (fire) fire->Stop();
  }
}

void FLPOverlayLight::Brighten(bool pictures, bool flames) const {
  // Place has darkened the overlays when the controller's condition does not pass. A step that
  // goes by the same condition must not light them up again.
  if (!IsAvailable()) return;
  if (pictures) ForPictures(&SpriteDimEffect::ResetDim);
  for (const auto& flame : {overlayFlame1, overlayFlame2}) {
    const auto fire = flames && flame && flame->ActiveInScene() ? flame->Get<SpriteSequencePlayer>() : nullptr;
    if (fire) fire->Play();
  }
}

void FLGDOverlayDim::Describe(Fields& fields) {
  FLPOverlayLight::Describe(fields);
  fields(NAMED(DimOverlays, StopFlames));
}

void FLGDOverlayDim::Perform() {
  Darken(DimOverlays, StopFlames);
  Finish();
}

void DelayedDimFLPOverlays::Describe(Fields& fields) {
  FLPOverlayLight::Describe(fields);
  fields(NAMED(dim));
}

void DelayedDimFLPOverlays::Perform() {
  // The flames are concerned either way; ConcernsPictures decides about the pictures alone.
  dim ? Darken(ConcernsPictures(), true) : Brighten(ConcernsPictures(), true);
  Finish();
}

// Out of the way

void FLGDOverlayFade::Describe(Fields& fields) {
  fields(NAMED(useIndicatedReels, startingReel, endingReel, kingStackController, overlayController, fadeInAnimation,
               fadeOutAnimation));
  // The data knows the field as "playType", so this key has to stay even if the member is renamed.
  fields("playType", fadeType);
}

const Ref<Clip>& FLGDOverlayFade::FadeClip() const {
  const bool comesBack = fadeType == OverlayFadeType::FADE_IN || fadeType == OverlayFadeType::SNAP_ON;
  return comesBack ? fadeInAnimation : fadeOutAnimation;
}

float FLGDOverlayFade::Fade(int reel) {
  const auto overlay = overlayController ? overlayController->GetOverlayOnIndex(reel, true) : nullptr;
  // The result is the time the fade takes. It is 0 when the reel has no overlay or the clip is
  // missing, and also for the two snaps, which take on the pose at once.
  if (!EnsureClip(overlay, FadeClip())) return 0;
  if (fadeType == OverlayFadeType::SNAP_ON || fadeType == OverlayFadeType::SNAP_OFF) {
    SampleAnimationWithoutPlaying(overlay, FadeClip());
    return 0;
  }
  // Remembered for Rest; the snaps returned before this and have nothing left to finish.
  overlayAnimationsPlaying.push_back(overlay);
  return ShowFromStart(overlay, FadeClip());
}

// Nobody wants to see one half gone.
void FLGDOverlayFade::Rest() {
  MarkFade::Rest();
  // The list is emptied as it is taken, so a second Rest finds no overlay to set again.
  for (const auto& overlay : std::exchange(overlayAnimationsPlaying, {})) {
    SampleAnimationWithoutPlaying(overlay, FadeClip());
  }
}

}  // namespace Games::Shared
