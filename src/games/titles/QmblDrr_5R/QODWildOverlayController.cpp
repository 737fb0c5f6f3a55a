/*
 * Flies wilds onto the reels and makes win animations, win frames and the near-win sound take them
 * into account. TakeReply stores the overlays of the spin, PlaceOverlays flies them in, and
 * SnapUpdate puts down at once whatever is left. PreSpinUpdate then swaps them for symbols of the
 * reels and empties the list. That list, overlayParameters, says where wilds lie, while
 * wildObjects holds the objects for the cells, found through At. Who waits for a placement relies
 * on WildOverlayPlacementCompleteEvent, which comes when the last has landed or a snap cuts the
 * flights short.
 */
#include "QODWildOverlayController.h"

namespace Games::QmblDrr_5R {

static const Registered<QODWildOverlay> registeredQODWildOverlay;
static const Registered<QODWildOverlayController> registeredQODWildOverlayController;
static const Registered<QodWinBoxMapping> registeredQodWinBoxMapping;
static const Registered<QodWildAnticipation> registeredQodWildAnticipation;

// One of them

void QODWildOverlay::Describe(Fields& fields) {
  WildOnCell::Describe(fields);
  fields(NAMED(topBurstPlayer, topBurstClip, bottomBurstPlayer, bottomBurstClip));
}

// Player and clip are taken by value, so that the routine holds them itself across the wait.
Routine QODWildOverlay::Burst(Ref<ClipPlayer> player, Ref<Clip> clip) {
  if (!player || !clip) co_return;
  player->Owner().SetActive(true);
  player->Play(clip->name);
  co_await Seconds(clip->length);
  player->Owner().SetActive(false);
}

// Switches both off at once, without waiting for Burst to run out its clip.
void QODWildOverlay::HideBursts() const {
  for (const auto& player : {topBurstPlayer, bottomBurstPlayer}) {
    if (player) player->Owner().SetActive(false);
  }
}

void QODWildOverlay::StopWin() {
  WildOnCell::StopWin();
  HideBursts();
}

// All of them

void QODWildOverlayController::Describe(Fields& fields) {
  fields(NAMED(spinOffSymbolNameLit, spinOffSymbolNameDim, reelContainer, overlayForwarder, overlayToMove,
               overlayIntroClip, translationAnimation, wildObjects, overlaySounds, dieTime));
}

void QODWildOverlayController::OnCreated() {
  reelContainer->ReelBounced.Add(this, &QODWildOverlayController::OnReelBounced);
  reelContainer->Slammed.Add(this, &QODWildOverlayController::OnReelSlammed);
}

// Reel 2, row 1 is index 1 + 4 * 2 = 9. The row is checked by itself, since row 4 of reel 1 would
// otherwise give 8, the top cell of reel 2. Null outside the grid.
Ref<QODWildOverlay> QODWildOverlayController::At(int reel, int row) const {
  const size_t index = static_cast<size_t>(row + ROWS * reel);
  return reel >= 0 && row >= 0 && row < ROWS && index < wildObjects.size() ? wildObjects[index] : nullptr;
}

// Goes by the list, not by what can be seen: a wild that is still in flight counts as lying there.
bool QODWildOverlayController::LiesAt(int reel, int row) const {
  return overlayParameters && std::ranges::any_of(overlayParameters->OverlaySymbols, [&](const auto& each) {
           return each->Column == reel && each->Row == row;
         });
}

void QODWildOverlayController::SetLit() const {
  for (const auto& wild : wildObjects) wild->SetLit(lastSpinBetStop == currentBetStop);
}

// The spin

void QODWildOverlayController::PreSpinUpdate() {
  // Cleared without raising the completion event: a placement still under way is dropped here, not
  // completed.
  placing = false;
  InterruptActiveTranslation();
  // The symbols have to be spawned before Cleanup, which drops the list that they are read from.
  if (overlayParameters) {
    const bool areLit = lastSpinBetStop == currentBetStop;
    for (const auto& each : overlayParameters->OverlaySymbols) {
      if (!At(each->Column, each->Row)) continue;
      reelContainer->reels.at(static_cast<size_t>(each->Column))
          ->SpawnSymbol(each->Row, areLit ? spinOffSymbolNameLit : spinOffSymbolNameDim);
    }
  }
  Cleanup();
}

void QODWildOverlayController::Cleanup() {
  overlayParameters = {};
  for (const auto& wild : wildObjects) wild->Deactivate();
}

// Only stores the reply; the wilds appear through PlaceOverlays or SnapUpdate. The bet is kept
// along with them, so that SetLit can tell later whether they belong to the chosen one.
void QODWildOverlayController::TakeReply() {
  overlayParameters = overlayForwarder->Overlays();
  lastSpinBetStop = currentBetStop;
  currentSoundIndex = 0;
  SetLit();
}

// With nothing to place the event comes at once, so that who waits for it can go on.
void QODWildOverlayController::PlaceOverlays() {
  const bool hasAny = overlayParameters && !overlayParameters->OverlaySymbols.empty();
  placing = hasAny && StartRoutine(Place());
  if (!placing) WildOverlayPlacementCompleteEvent();
}

Routine QODWildOverlayController::Place() {
  // A list of its own, as overlayParameters can be replaced while a flight is awaited. It is
  // walked from the back, so the last entry flies first.
  const auto places = overlayParameters->OverlaySymbols;
  for (auto each = places.rbegin(); each != places.rend(); ++each) {
    const Ref<QODWildOverlay> target = At((*each)->Column, (*each)->Row);
    // What lies outside the grid, or is already on its cell, gets no flight.
    if (!target || target->IsThere()) continue;
    flying = &overlayToMove->Copy(Owner());
    flying->SetActive(true);
    for (ParticleSystem* sparks : flying->AllBelow<ParticleSystem>()) sparks->Play();
    const auto clips = flying->GetBelow<ClipPlayer>();
    if (clips && overlayIntroClip) clips->Play(overlayIntroClip->name);
    translationAnimation->SetObjectToAnimate(flying);
    translationAnimation->Initialize(target->Owner().WorldPosition());
    translationAnimation->Play();
    co_await Seconds(translationAnimation->Duration());
    for (ParticleSystem* sparks : flying->AllBelow<ParticleSystem>()) StartRoutine(FadeOut(sparks));
    if (!overlaySounds.empty()) {
      overlaySounds[currentSoundIndex]->Stop(false);  // from an earlier landing
      overlaySounds[currentSoundIndex]->Play();
      // With three sounds the landings use 0, 1, 2 and then 0 again, which is why a sound is
      // stopped before it plays.
      currentSoundIndex = (currentSoundIndex + 1) % overlaySounds.size();
    }
    target->Activate(true);
    // The member is emptied as the copy goes, so that InterruptActiveTranslation finds nothing
    // left to destroy.
    std::exchange(flying, {})->Destroy();
  }
  placing = false;
  WildOverlayPlacementCompleteEvent();
}

// They outlive what has thrown them out.
Routine QODWildOverlayController::FadeOut(Ref<ParticleSystem> sparks) {
  const Ref<SceneObject> object = &sparks->Owner();
  dyingParticles.push_back(object);
  // Place destroys the flying copy right after it has started this, so the sparks must hang on the
  // controller by then. They keep their place in the world.
  object->SetParent(Owner(), SceneObject::Keep::WorldPlacement);
  sparks->Stop();
  co_await Seconds(dieTime);
  std::erase(dyingParticles, object);
  if (object) object->Destroy();
}

// Place and FadeOut do not get to their own tidying once their routines are stopped, so the flying
// copy and the fading sparks are destroyed here. The flag placing is left to the callers, who
// differ in whether the event is still due.
void QODWildOverlayController::InterruptActiveTranslation() {
  StopRoutines();
  const Ref<SceneObject> thrown = std::exchange(flying, {});
  if (thrown) {
    if (translationAnimation->IsAnimating()) translationAnimation->Stop();
    thrown->Destroy();
  }
  for (const auto& sparks : std::exchange(dyingParticles, {})) {
    if (sparks) sparks->Destroy();
  }
}

// Who waits for them goes on, also when the player has only stopped a single reel.
void QODWildOverlayController::SnapUpdate(bool playLandAnimations) {
  // Read and cleared in one go, so that a placement raises its event once, although each bounce
  // and slam comes through here. It is raised last, when the wilds are already active.
  const bool isAwaited = std::exchange(placing, false);
  InterruptActiveTranslation();
  if (overlayParameters) {
    for (const auto& each : overlayParameters->OverlaySymbols) {
      if (const auto wild = At(each->Column, each->Row)) wild->Activate(playLandAnimations);
    }
  }
  if (isAwaited) WildOverlayPlacementCompleteEvent();
}

void QODWildOverlayController::ShowBet(int betStop) {
  currentBetStop = betStop;
  overlayForwarder->SetCurrentBetIndex(betStop, false);
  const OverlaysOfSpin left = overlayForwarder->Overlays();
  const bool hasNothing = !overlayParameters || overlayParameters->OverlaySymbols.empty();
  // Say the wilds are from bet stop 2 and the player goes to 4. If 4 has wilds, they replace the
  // others and are lit. If it has none, those of 2 stay, and SetLit dims them because 2 is not 4;
  // back at 2 they are lit again.
  if (hasNothing || (left && !left->OverlaySymbols.empty())) {
    Cleanup();
    overlayParameters = left;
    lastSpinBetStop = betStop;
  }
  SetLit();
  SnapUpdate(false);
}

// Sparks fly above and below each run of them.
void QODWildOverlayController::OnReelBounced(int reelIndex) {
  SnapUpdate(true);
  // With wilds on rows 1 and 2, row 1 gets the top burst and row 2 the bottom one. A single wild
  // gets both.
  for (int row = 0; row < ROWS; ++row) {
    const auto wild = At(reelIndex, row);
    if (!wild || !LiesAt(reelIndex, row)) continue;
    if (!LiesAt(reelIndex, row - 1)) wild->PlayTopBurst();
    if (!LiesAt(reelIndex, row + 1)) wild->PlayBottomBurst();
  }
}

// Wins

std::vector<Ref<QODWildOverlay>> QODWildOverlayController::WildsOf(const IWinData& win) const {
  std::vector<Ref<QODWildOverlay>> wilds;
  for (const SymbolLocation& each : win.SymbolLocations) {
    if (LiesAt(each.reel, each.row) && At(each.reel, each.row)) wilds.push_back(At(each.reel, each.row));
  }
  return wilds;
}

// Reports completion at once, so the win cycle does not wait for these animations.
void QODWildOverlayController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  for (const auto& wild : WildsOf(*win)) wild->PlayWinAnimation();
  complete(*this, win);
}

void QODWildOverlayController::Stop(const Counted<IWinData>& win) {
  for (const auto& wild : WildsOf(*win)) wild->StopWin();
}

bool QODWildOverlayController::ShowWinBox(const SymbolLocation& location, const Color& color) {
  const auto wild = At(location.reel, location.row);
  if (!wild || !LiesAt(location.reel, location.row)) return false;
  wild->ShowWinBox(color);
  return true;
}

// Does not ask LiesAt, so a frame also goes when the list has changed since it was shown.
void QODWildOverlayController::HideWinBox(const SymbolLocation& location) {
  if (const auto wild = At(location.reel, location.row)) wild->HideWinBox();
}

void QodWinBoxMapping::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(overlayController, defaultWinBoxes));
}

// Takes over the default container's boxes, height and colours, so that cells without a wild are
// framed as they are there.
void QodWinBoxMapping::OnCreated() {
  if (!defaultWinBoxes) return;
  reelHeight = defaultWinBoxes->reelHeight;
  winBoxes = defaultWinBoxes->winBoxes;
  listOfColorsContainer = defaultWinBoxes->listOfColorsContainer;
}

void QodWinBoxMapping::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const bool isShown = overlayController && overlayController->ShowWinBox(location, GetWinBoxColor(winType, winIndex));
  if (!isShown) WinBoxContainer::DisplayWinBox(location, winType, winIndex);
}

// Both are hidden, as a wild may have come or gone since the frame was drawn.
void QodWinBoxMapping::HideWinBox(const SymbolLocation& location) {
  if (overlayController) overlayController->HideWinBox(location);
  WinBoxContainer::HideWinBox(location);
}

// Near wins

void QodWildAnticipation::Describe(Fields& fields) {
  SmartSoundsPresentation::Describe(fields);
  fields(NAMED(wildNames, reelContainer, overlayForwarder));
}

bool QodWildAnticipation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  std::set<int> rows;
  const auto isWild = [&](const std::string& name) { return std::ranges::count(wildNames, name) > 0; };
  const auto symbols = reelContainer->Reel(stoppedReel)->DisplayingSymbols();
  for (size_t row = 0; row < symbols.size(); ++row) {
    if (symbols[row] && isWild(symbols[row]->symbolName)) rows.insert(static_cast<int>(row));
  }
  if (const OverlaysOfSpin over = overlayForwarder ? overlayForwarder->Overlays() : nullptr) {
    for (const auto& each : over->OverlaySymbols) {
      if (each->Column == stoppedReel && isWild(each->OverlayName)) rows.insert(each->Row);
    }
  }
  // A set of rows counts a wild symbol beneath a wild overlay once. Symbols on rows 0 and 1 with
  // overlays on 1 and 2 give three rows, which is enough; with fewer the base class is not asked
  // at all.
  return rows.size() >= 3 && SmartSoundsPresentation::Perform(stoppedReel, allReelsSlammed, lastReel);
}

}  // namespace Games::QmblDrr_5R
