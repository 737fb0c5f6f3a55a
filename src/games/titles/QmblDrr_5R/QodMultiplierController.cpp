/*
 * Keeps one object for each multiplier the data names, from its landing on a reel through the
 * queue to its win. A landing symbol flies to its column and reports its arrival; the controller
 * then shows the column message and adds the object, after the message's animation if there is
 * one. HandleSpinStarted clears up the last spin, HandleUpdatedData brings the new data, and
 * ActivateNewMultiplier moves objects according to it. The list shown is a private copy from which
 * places, messages and additions are derived, so it has to be taken before them.
 */
#include "QodMultiplierController.h"

namespace Games::QmblDrr_5R {

static const Registered<QodMultiplierOverlayElement> registeredQodMultiplierOverlayElement;
static const Registered<QodMultiplierController> registeredQodMultiplierController;
static const Registered<QodMessageAnimationSync> registeredQodMessageAnimationSync;

// A new one lands

void QodMultiplierOverlayElement::Describe(Fields& fields) {
  fields(NAMED(reelContainer, overlayDataForwarder, multiplierDataForwarder, sprites, futureMultiplierPosition));
  fields.Formerly("multiplierPositions", futureMultiplierPosition);
  fields("SlamPostSpin", &QodMultiplierOverlayElement::SlamPostSpin);
}

void QodMultiplierOverlayElement::OnCreated() {
  if (reelContainer) reelContainer->ReelStopped.Add(this, &QodMultiplierOverlayElement::OnIndividualReelStopped);
}

void QodMultiplierOverlayElement::OnIndividualReelStopped(int reelIndex) {
  const Counted<IOverlaySymbolInfo> place = overlayDataForwarder ? overlayDataForwarder->FirstOn(reelIndex) : nullptr;
  const MultiplierData* const added = multiplierDataForwarder->NewFutureMultiplier();
  const Ref<IReel> reel = reelContainer->Reel(reelIndex);
  // Needs an overlay on this reel, a newly added multiplier and a row within the reel's height;
  // otherwise the stop is ignored.
  if (!place || !added || !reel || place->Row < 0 || place->Row >= reel->ReelHeight()) return;
  const Ref<Symbol> symbol = reel->GetSymbol(place->Row);
  activeSubSymbol = symbol ? symbol->Owner().GetBelow<QodMultiplierOverlay>(true) : nullptr;
  if (!activeSubSymbol) return;
  activeSubSymbol->Show(*sprites, added->currentMultiplier, added->startingMultiplier);
  // AddUnique keeps a symbol that is used again from reporting its arrival twice.
  activeSubSymbol->OnMultiplierReachedColumn.AddUnique(this, &QodMultiplierOverlayElement::ReachedColumn);
  const size_t last = static_cast<size_t>(multiplierDataForwarder->NumFutureMultipliers());
  const bool hasPlace = last <= futureMultiplierPosition.size();
  // The new one goes to the end of the queue: with 3 waiting it flies to index 2. If the list has
  // no such place, this object's own position serves.
  activeSubSymbol->PlayLandSequence(
      Owner(), hasPlace ? futureMultiplierPosition[last - 1]->WorldPosition() : Owner().WorldPosition());
}

void QodMultiplierOverlayElement::ReachedColumn() {
  // Forgotten before the arrival is reported, so a later slam finds nothing left to cut short.
  const auto landed = std::exchange(activeSubSymbol, {});
  if (landed) landed->OnMultiplierReachedColumn.Remove(this, &QodMultiplierOverlayElement::ReachedColumn);
  InvokeMultiplierPresentationElementComplete();
}

void QodMultiplierOverlayElement::SlamPostSpin() {
  const auto landing = std::exchange(activeSubSymbol, {});
  if (!landing) return;
  // Unsubscribed before the slam, so no arrival is reported. Callers that need the object add it
  // themselves through AddMissing.
  landing->OnMultiplierReachedColumn.Remove(this, &QodMultiplierOverlayElement::ReachedColumn);
  landing->SlamAll(false);
}

// All of them

void QodMultiplierController::Describe(Fields& fields) {
  QodMultiplierOverlayElement::Describe(fields);
  fields(NAMED(freeGamesDataForwarder, columnMessage, multiplierTemplate, activeMultiplierParent, fmActivatedAudio,
               fmIncrementedAudio, messageSync));
}

void QodMultiplierController::OnCreated() {
  QodMultiplierOverlayElement::OnCreated();
  if (columnMessage) columnMessage->OnAnimationComplete.Add(this, &QodMultiplierController::MessageIsThere);
}

void QodMultiplierController::Clear() {
  // The list is emptied first, so it holds no destroyed objects while the loop runs.
  for (const auto& each : std::exchange(multipliers, {})) {
    if (each) each->Owner().Destroy();
  }
}

QodMultiplier* QodMultiplierController::Find(int id) const {
  const auto found = std::ranges::find_if(multipliers, [id](const auto& each) { return each && each->Id() == id; });
  return found == multipliers.end() ? nullptr : found->Get();
}

// In the queue, from 0 on.
int QodMultiplierController::PlaceOf(int id) const {
  int place = 0;
  for (const MultiplierData& each : shown) {
    if (each.id == id) break;
    // Active ones take no place: with one active and two waiting, the waiting ones get 0 and 1. An
    // id that isn't in shown gets the place after the last.
    place += !each.active;
  }
  return place;
}

// Those that came with the free games are golden.
bool QodMultiplierController::IsGold(const MultiplierData& data) const {
  if (!freeGamesDataForwarder) return false;
  const std::int64_t used = freeGamesDataForwarder->CurrentData().FreeGamesUsed;
  // With 5 games used, a multiplier that has been there for 5 spins is golden and one of 3 isn't.
  return used == 0 || data.spinsActive >= used;
}

QodMultiplier& QodMultiplierController::Add(const MultiplierData& data, bool goldGlow) {
  const SceneObject& pattern = multiplierTemplate->Owner();
  SceneObject& added = pattern.Copy(data.active ? *activeMultiplierParent : *pattern.Parent());
  added.SetActive(true);
  QodMultiplier& multiplier = *added.Get<QodMultiplier>();
  multipliers.push_back(&multiplier);
  // Initialize places only those that wait, so position and scale of an active one are set here.
  if (data.active) {
    added.localPosition = {};
    added.localScale = {QodMultiplier::ACTIVE_SCALE, QodMultiplier::ACTIVE_SCALE, 1};
  }
  multiplier.Initialize(data, messageSync, PlaceOf(data.id), goldGlow);
  return multiplier;
}

void QodMultiplierController::AddMissing(bool isNew) {
  // Whatever was waiting for the message is added now, so the end of its animation must not
  // trigger this again.
  waitsForMessage = false;
  for (const MultiplierData& each : MultiplierList(shown)) {
    // Ids that already have an object are passed over, which makes repeated calls harmless.
    if (Find(each.id)) continue;
    QodMultiplier& added = Add(each, !isNew && IsGold(each));
    if (isNew && !each.active) added.PlayIntroClip();
  }
}

void QodMultiplierController::Take() {
  const MultiplierList* const all = multiplierDataForwarder->Multipliers();
  shown = all ? *all : MultiplierList();
}

void QodMultiplierController::SnapUpdate(bool destroyCurrentMultipliers) {
  SlamPostSpin();
  if (destroyCurrentMultipliers) Clear();
  for (const auto& each : multipliers) each->SlamTranslation();
  Take();
  isTold = true;
  AddMissing(false);
  // Comes after AddMissing, since without any objects the message would be hidden.
  HandleColumnMessage(true, false);
  SynchronizeFlash();
}

// One that has just landed is there, whatever still moves.
void QodMultiplierController::SlamPreviousPresentation() {
  for (const auto& each : multipliers) each->SlamTranslation();
  SlamPostSpin();
  // SlamPostSpin has suppressed the report of a landing one, so its object has to be added here.
  AddMissing(true);
  SynchronizeFlash();
  HandleColumnMessage(true, false);
}

void QodMultiplierController::HandleColumnMessage(bool snap, bool spawningMultiplier) {
  if (!columnMessage) return;
  const MultiplierData* const next = FirstOf(&shown, [](const MultiplierData& data) { return !data.active; });
  const bool isActive = FirstOf(&shown, [](const MultiplierData& data) { return data.active; });
  // The message needs one that waits and none that is active. It also needs an object in the
  // column, or one on its way there, as spawningMultiplier says.
  if (!next || isActive || (multipliers.empty() && !spawningMultiplier)) {
    columnMessage->HideMessage(snap);
  } else {
    columnMessage->ShowMessage(next->spinsRemaining, snap);
  }
}

void QodMultiplierController::HandleSpinStarted() {
  SlamPreviousPresentation();
  // Until the reply arrives shown is out of date, and CheckPlayWin must not add anything from it.
  isTold = false;
  std::erase_if(multipliers, [](const auto& each) {
    if (!each->IsApplied()) return false;
    each->Owner().Destroy();
    return true;
  });
  // They leave the list as well as the column; otherwise AddMissing would create them anew.
  std::erase_if(shown, [](const MultiplierData& data) { return data.applied; });
}

void QodMultiplierController::HandleUpdatedData() {
  Take();
  isTold = true;
  bool counts = false;
  // Goes through a copy, because the loop erases from multipliers.
  for (const auto& each : std::vector(multipliers)) {
    if (const MultiplierData* const data = multiplierDataForwarder->GetMultiplierData(-1, each->Id())) {
      // Unlike a short-circuiting ||, this calls HandleNewData on every object even after one has
      // begun to count. The sound plays once, however many count.
      counts |= each->HandleNewData(*data);
    } else {  // the server knows it no longer
      std::erase(multipliers, each);
      each->Owner().Destroy();
    }
  }
  if (counts) fmIncrementedAudio->PerformDelayAction({});
  SynchronizeFlash();
  // With no objects left the message vanishes at once instead of fading.
  HandleColumnMessage(multipliers.empty(), false);
}

void QodMultiplierController::ActivateNewMultiplier() {
  fmActivatedAudio->PerformDelayAction({});
  float longest = 0;
  // All move at the same time, so the longest duration counts: 0.5 and 0.8 seconds give 0.8.
  for (const auto& each : multipliers) longest = std::max(longest, each->Shift(PlaceOf(each->Id())));
  if (columnMessage) columnMessage->HideMessage(false);
  StartRoutine(WaitForActivation(longest));
}

Routine QodMultiplierController::WaitForActivation(float seconds) {
  co_await Seconds(seconds);
  OnMultiplierActivated();
  SynchronizeFlash();
}

void QodMultiplierController::SlamMultiplierActivation() {
  for (const auto& each : multipliers) each->SlamTranslation();
  HandleColumnMessage(true, false);
}

// Some come without having been on the reels.
void QodMultiplierController::CheckPlayWin() {
  // Skipped while a landing or the message is still under way, since those add the object
  // themselves.
  if (isTold && !PostSpinPresenting() && !waitsForMessage) {
    AddMissing(true);
    HandleColumnMessage(false, false);
  }
  // Comes after the addition, so that one just added can cheer too.
  for (const auto& each : multipliers) {
    if (each->IsApplied()) each->PlayWinAnimation();
  }
}

void QodMultiplierController::InvokeMultiplierPresentationElementComplete() {
  QodMultiplierOverlayElement::InvokeMultiplierPresentationElementComplete();
  // The object doesn't exist yet, so the message is told that one is on its way; the first
  // multiplier would otherwise hide it.
  HandleColumnMessage(false, true);
  // Only a message that is now fading in will report its end. If it already stands or was snapped,
  // the object is added at once.
  waitsForMessage = columnMessage && columnMessage->State == ColumnMessageState::Showing;
  if (!waitsForMessage) AddMissing(true);
}

void QodMultiplierController::MessageIsThere() {
  // The event also follows a message that has faded out, hence the check.
  if (waitsForMessage) AddMissing(true);
}

// In step

void QodMultiplierController::SynchronizeFlash() {
  const auto leader =
      std::ranges::find_if(multipliers, [](const auto& each) { return bool(each->AnticipationMatchState()); });
  // The first one that shines leads. If none does, the others receive an empty state, which drops
  // the one they remembered.
  const Ref<ClipState> state = leader == multipliers.end() ? nullptr : (*leader)->AnticipationMatchState();
  for (const auto& each : multipliers) {
    if (leader == multipliers.end() || each != *leader) each->SetAnticipationMatchState(state);
  }
}

Ref<ClipState> QodMultiplierController::GetActiveMultiplierFlashState() const {
  const auto active = std::ranges::find_if(multipliers, [](const auto& each) { return each->IsActive(); });
  return active == multipliers.end() ? nullptr : (*active)->ActiveMultiplierFlashState();
}

Ref<ClipState> QodMessageAnimationSync::GetCurrentState() const {
  const bool plays = animationClip && animationPlayer && animationPlayer->IsPlaying(animationClip->name);
  return plays ? animationPlayer->State(animationClip->name) : nullptr;
}

void QodMessageAnimationSync::OnEnabled() {
  if (!animationClip || !animationPlayer || !animationPlayer->Play(animationClip->name)) return;
  const Ref<ClipState> flash = multiplierController ? multiplierController->GetActiveMultiplierFlashState() : nullptr;
  // The message adopts the time of the active multiplier's clip. In the other direction the
  // multiplier starts its clip at the time from GetCurrentState, so whichever begins later
  // follows.
  if (flash) animationPlayer->State(animationClip->name)->time = flash->time;
}

}  // namespace Games::QmblDrr_5R
