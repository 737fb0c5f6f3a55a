/*
 * Keeps orbs, paylines and the number of a crashing wild out of each other's way, and answers
 * touched symbols with sounds. The place of the wild comes from a forwarder or a container, and
 * the orbs from forwarders. Most of this is only stored when it arrives and used later, when a
 * step runs or a win is shown, so the data has to be there first. Both win displays report that
 * they are complete at once, so neither holds up the cycle. The touch sounds keep their own state,
 * apart from the rest.
 */
#include "TNRAroundWilds.h"

#include "engine/Contains.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::TubbleNRoo_5R {

using namespace CrashingWildClips;

static const Registered<TNRShrinkWildController> registeredTNRShrinkWildController;
static const Registered<TNRPaylineContainer> registeredTNRPaylineContainer;
static const Registered<TNRDelayedSetGVRLayerOrder> registeredTNRDelayedSetGVRLayerOrder;
static const Registered<TNRSymbolTouchAudio> registeredTNRSymbolTouchAudio;

// Its number

void TNRShrinkWildController::Describe(Fields& fields) {
  fields(NAMED(wildMultiplierAnimation, growAnimationClip, shrinkAnimationClip, idleAnimationClip, resetAnimationClip,
               crashingWildsForwarder, gvrDataForwarder));
}

void TNRShrinkWildController::OnStarted() {
  if (crashingWildsForwarder) crashingWildsForwarder->DataReceived.Add(this, &TNRShrinkWildController::DataReceived);
}

bool TNRShrinkWildController::IsCovered() const {
  // A hidden number counts as not covered, so neither the step nor its rest plays a clip on it.
  return IsSeen() && gvrDataForwarder &&
         gvrDataForwarder->OrbExistsAndLockedAtBaseGamePosition(wildLocation.reel, wildLocation.row);
}

Routine TNRShrinkWildController::DelayForTime() {
  // If no orb lies on the wild, this ends before it plays or waits, and no time is lost.
  if (!IsCovered()) co_return;
  Play(wildMultiplierAnimation, shrinkAnimationClip);
  co_await Seconds(growAnimationClip ? growAnimationClip->length : 0);
}

void TNRShrinkWildController::Rest() {
  TimedStep::Rest();
  if (IsCovered()) Play(wildMultiplierAnimation, idleAnimationClip);
}

void TNRShrinkWildController::Cleanup() {
  // Running routines stop before the reset clip is played, so that none of them goes on after it.
  StopRoutines();
  Play(wildMultiplierAnimation, resetAnimationClip);
}

bool TNRShrinkWildController::IsOrbWinOnWild(const IWinData& win) const {
  // The win must be an orb win and include the wild's own place. Orbs elsewhere leave the number
  // as it is.
  return IsSeen() && win.WinName == "BORB" && Contains(win.SymbolLocations, wildLocation);
}

void TNRShrinkWildController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (IsOrbWinOnWild(*win)) Play(wildMultiplierAnimation, shrinkAnimationClip);
  complete(*this, win);
}

void TNRShrinkWildController::Stop(const Counted<IWinData>& win) {
  // The test is the same as in Display, so the number grows back for the very wins that made it
  // shrink, as long as it is still seen and the wild has not moved.
  if (IsOrbWinOnWild(*win)) Play(wildMultiplierAnimation, growAnimationClip);
}

// The lines

void TNRPaylineContainer::Describe(Fields& fields) {
  DrawnPaylines::Describe(fields);
  fields(NAMED(crashingWildsContainer));
}

void TNRPaylineContainer::Draw(Payline& payline, const std::vector<glm::vec2>& points) const {
  const auto& pieces = PiecesOf(payline);
  // Piece 0 joins points 1 and 2, piece 1 joins points 2 and 3, and so on, so point 0 is never
  // used. The loop ends when either pieces or points run out.
  for (size_t reel = 0; reel < pieces.size() && reel + 2 < points.size(); ++reel) {
    for (LineRenderer* each : pieces[reel]->AllBelow<LineRenderer>(true)) {
      each->points = {points[reel + 1], points[reel + 2]};
    }
  }
}

void TNRPaylineContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (win->WinType == WinType::LineWin) ShowPayline(win->WinIndex, win->SymbolLocations);
  complete(*this, win);
}

bool TNRPaylineContainer::ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& symbolLocations) {
  const auto line = Find(paylineNumber);
  // If the line is unknown or does not let itself be shown, the pieces stay untouched and nobody
  // is told.
  if (!line || !line->ShowPayline(GetPaylineColor(paylineNumber))) return false;
  PaylineShown(paylineNumber);
  const SymbolLocation wild = crashingWildsContainer
                                  ? crashingWildsContainer->crashingWildParameters.LastNamedLocation()
                                  : ICrashingWildParameters::nowhere;
  // The wild makes a gap only if it is part of this win. A line that wins without it is drawn
  // whole.
  const bool hasGap = wild.reel >= 0 && Contains(symbolLocations, wild);
  const auto& pieces = PiecesOf(*line);
  const auto show = [&](int piece) {
    if (piece < 0 || piece >= static_cast<int>(pieces.size())) return;
    // Piece n lies between reels n and n + 1, so a wild on reel 2 touches pieces 1 and 2. For a
    // win on reels 0 to 2 that leaves only piece 0.
    if (hasGap && (piece == wild.reel || piece == wild.reel - 1)) return;
    SceneObject& object = *pieces[static_cast<size_t>(piece)];
    object.SetActive(true);
    for (LineRenderer* each : object.AllBelow<LineRenderer>()) {
      // Only the renderer on the piece itself takes the colour of the line. Those further below
      // keep their own.
      if (&each->Owner() == &object) each->startColor = each->endColor = GetPaylineColor(paylineNumber);
    }
  };
  for (const SymbolLocation& place : symbolLocations) {
    // Neighbouring places ask for the same piece twice, which does no harm. The first reel asks
    // for piece -1, which is turned away above.
    show(place.reel - 1);
    show(place.reel);
  }
  return true;
}

bool TNRPaylineContainer::HidePayline(int paylineNumber) {
  if (const auto line = Find(paylineNumber)) {
    // All pieces are switched off, not just those of the last win, so the next win on this line
    // starts with none.
    for (const auto& piece : PiecesOf(*line)) piece->SetActive(false);
  }
  return DrawnPaylines::HidePayline(paylineNumber);
}

// Orbs

void TNRDelayedSetGVRLayerOrder::OnStarted() {
  if (!grandaVeloRespinsDataForwarder) return;
  grandaVeloRespinsDataForwarder->DataReceived.Add(this, &TNRDelayedSetGVRLayerOrder::DataReceived);
}

void TNRDelayedSetGVRLayerOrder::Perform() {
  const auto& wild = container->crashingWildParameters;
  // Without orbs or a triggered wild nothing is reordered, but the step still finishes, so the
  // sequence is not held up.
  if (overlayData && wild.Triggered) {
    for (const auto& orb : overlayData->OverlaySymbols) {
      const bool isOnWild = SymbolLocation{orb->Column, orb->Row} == wild.FinalLocation();
      // The order is set relative to the default layer. With newOrderInLayer at 30, the orb on the
      // wild gets 0 and the others get 5.
      SetOrderInLayer(*orb, (isOnWild ? DEFAULTLAYER : newOrderInLayer) - DEFAULTLAYER);
      const bool counts =
          gvrDataForwarder && gvrDataForwarder->OrbExistsAndLockedAtBaseGamePosition(orb->Column, orb->Row);
      // Only an orb that is locked on the wild is moved in depth. One that does not stay gets the
      // lower order and nothing more.
      const auto picture = isOnWild && counts ? PictureOf(*orb) : nullptr;
      if (picture) picture->Owner().localPosition.z = depthInFrontOfWild;  // until it lies on another symbol
    }
  }
  Finish();
}

Ref<GrandaVeloRespinsOverlay> TNRDelayedSetGVRLayerOrder::PictureOf(const IOverlaySymbolInfo& orb) const {
  const auto reel = reelContainer->Reel(orb.Column);
  const auto symbol = reel ? reel->GetSymbol(orb.Row) : nullptr;
  // Null comes back if the reel, the symbol or its overlay is missing, and both callers then leave
  // that orb alone.
  return symbol ? symbol->Owner().GetBelow<GrandaVeloRespinsOverlay>() : nullptr;
}

void TNRDelayedSetGVRLayerOrder::SetOrderInLayer(const IOverlaySymbolInfo& orb, int order) const {
  const auto overlay = PictureOf(orb);
  if (!overlay) return;
  // An orb's picture may be made of canvases, sprites and groups. All get the same order, so that
  // no part is left on another layer.
  for (Canvas* canvas : overlay->Owner().AllBelow<Canvas>(true)) canvas->sortingOrder = order;
  for (SpriteRenderer* picture : overlay->Owner().AllBelow<SpriteRenderer>(true)) picture->sortingOrder = order;
  for (SortingGroup* group : overlay->Owner().AllBelow<SortingGroup>(true)) group->sortingOrder = order;
}

// Touches

void TNRSymbolTouchAudio::Describe(Fields& fields) {
  SymbolTouchEffectBase::Describe(fields);
  fields(NAMED(touchSounds, annoyedSound, annoyedTimer));
}

static float Answer(const Ref<AudioHolder>& sound) {
  Play(sound);
  return sound && sound->clip ? sound->clip->Length() : 0;
}

float TNRSymbolTouchAudio::Perform(Symbol&) {
  if (playAnnoyed || touchSounds.empty()) {
    // Each touch during the annoyance starts its time anew, so it ends only after a pause of
    // annoyedTimer seconds. With no touch sounds at all, every touch is answered this way.
    BeAnnoyed();
    return Answer(annoyedSound);
  }
  const auto& sound = touchSounds[touchIndex];
  touchIndex = (touchIndex + 1) % touchSounds.size();
  // Back at 0 means that the last sound was just chosen. With three sounds, the third touch still
  // plays its own, and a fourth within the time gets the annoyed one.
  if (touchIndex == 0) BeAnnoyed();
  return Answer(sound);
}

void TNRSymbolTouchAudio::BeAnnoyed() {
  // The earlier timer has to stop first, or it would end the annoyance in the middle of the new
  // time.
  calming.Stop();
  calming = StartRoutine(CalmDown());
}

Routine TNRSymbolTouchAudio::CalmDown() {
  playAnnoyed = true;
  co_await Seconds(annoyedTimer);
  playAnnoyed = false;
}

void TNRSymbolTouchAudio::Cleanup() {
  // Only the sounds stop here. The place in the list and the annoyance stay as they are.
  for (const auto& sound : touchSounds) CrashingWildClips::Stop(sound);
  CrashingWildClips::Stop(annoyedSound);
}

}  // namespace Games::TubbleNRoo_5R
