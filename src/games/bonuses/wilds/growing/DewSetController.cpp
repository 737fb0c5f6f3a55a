/*
 * Shows one set of wilds on a reel, with a Dew object for each row, and carries it from spin to
 * spin. HandleNewSpin starts the growth from the row that the last data named, or lets the set
 * leave. New data comes through SetDewData and is shown by PresentData once the growing cell has
 * finished, too; waitingOnData and waitsForData let these two come in either order. The cells run
 * the animations, and their events lead on to PresentationComplete. Begin has to come first, as it
 * makes the cells that are looked up by row.
 */
#include "DewSetController.h"

namespace Games::Shared {

void DewSetController::Begin(const std::vector<Ref<SceneObject>>& dewParents, const Dew& dewTemplate,
                             const IDewSet& initialDewData) {
  for (const auto& parent : dewParents) {
    SceneObject& object = dewTemplate.Owner().Copy(*parent);
    object.SetActive(true);
    const Ref<Dew> dew = object.Get<Dew>();
    dew->LandComplete.Add(this, &DewSetController::OnLandComplete);
    dew->ExpandedOutwardComplete.Add(this, &DewSetController::OnExpandedOutwardComplete);
    dew->ExpandedInComplete.Add(this, &DewSetController::OnExpandedInComplete);
    dewObjects.push_back(dew);
  }
  SetDewData(initialDewData);
  landsWithReel = dewData.ActiveWilds.size() == 1;  // more than one can't have come with a single spin
}

void DewSetController::DeleteSet() {
  for (const auto& dew : std::exchange(dewObjects, {})) {
    if (dew) dew->Owner().Destroy();
  }
}

Ref<Dew> DewSetController::At(int row) const {
  return row >= 0 && row < static_cast<int>(dewObjects.size()) ? dewObjects[static_cast<size_t>(row)] : nullptr;
}

ExpandDirection DewSetController::DirectionOf(const IDewSet& set) {
  // From row 1 to row 2 is Down, from row 1 to row 0 is Up.
  return set.EpandingFromRow < set.NextRow ? ExpandDirection::Down : ExpandDirection::Up;
}

void DewSetController::SetDewData(const IDewSet& data) {
  dewData = data;
  waitingOnData = false;
  if (dewData.Grows()) latestArrowContainer = At(dewData.EpandingFromRow);
}

// At rest

void DewSetController::ActivateArrow() {
  const Ref<Dew> dew = At(dewData.EpandingFromRow);
  if (dew) dew->ActivateArrow(DirectionOf(dewData));
}

void DewSetController::ActivateSideParticles() {
  for (const auto& [row, name] : dewData.ActiveWilds) {
    if (const Ref<Dew> dew = At(row)) dew->ActivateSideParticles();
  }
}

// A small moon stands on each cell from which it has grown.
void DewSetController::StayAsTheyAre() {
  landsWithReel = false;
  ActivateArrow();
  ActivateSideParticles();
  for (const auto& [row, name] : dewData.ActiveWilds) {
    // With wilds on rows 0, 1 and 2 and AddedRow 2, rows 0 and 1 get a moon. A single wild has not
    // grown and gets none.
    const Ref<Dew> dew = dewData.ActiveWilds.size() > 1 && row != dewData.AddedRow ? At(row) : nullptr;
    if (dew) dew->ActivateMoon();
  }
}

void DewSetController::SetOverlaysActive(bool active) {
  for (const auto& [row, name] : dewData.ActiveWilds) {
    const Ref<Dew> dew = At(row);
    if (dew) active ? dew->ActivateOverlay(name) : dew->DeactivateOverlay();
  }
}

void DewSetController::HideOverlay(int row) {
  if (const Ref<Dew> dew = At(row)) dew->DeactivateOverlay();
}

void DewSetController::FadeOverlay(int row) {
  const Ref<Dew> dew = dewData.LiesOn(row) ? At(row) : nullptr;
  if (!dew) return;
  dew->ActivateOverlay();
  dew->FadeOut();
}

void DewSetController::SlamFadeOverlay(int row) {
  const Ref<Dew> dew = dewData.LiesOn(row) ? At(row) : nullptr;
  if (dew) dew->SlamFadeOut();
}

// The spin

void DewSetController::HandleNewSpin(ExpandTypes expandType) {
  // SetDewData takes this back. Until then a cell that has finished growing waits in waitsForData.
  waitingOnData = true;
  landsWithReel = false;
  if (!dewData.Grows()) return Leave();
  SetOverlaysActive(true);
  dewExpandingOutward = At(dewData.EpandingFromRow);
  isGrowing = bool(dewExpandingOutward);
  if (isGrowing) dewExpandingOutward->ExpandOutwards(DirectionOf(dewData), expandType);
}

// The reel takes the symbols along. What shines beside them goes out slowly.
void DewSetController::Leave() {
  SetOverlaysActive(false);
  // The full count stands before the first cell is stopped, so one that reports back at once can't
  // bring it to zero while others still shine.
  sideParticlesDying = static_cast<int>(dewData.ActiveWilds.size());
  if (sideParticlesDying == 0) return DeleteSet();
  for (const auto& [row, name] : std::vector(dewData.ActiveWilds)) {
    const Ref<Dew> dew = At(row);
    if (!dew) continue;
    dew->SideParticlesDead.AddUnique(this, &DewSetController::OnSideParticlesDead);
    dew->StopSideParticles();
  }
}

void DewSetController::OnSideParticlesDead(Dew& dew) {
  dew.SideParticlesDead.Remove(this, &DewSetController::OnSideParticlesDead);
  if (--sideParticlesDying == 0) DeleteSet();
}

void DewSetController::OnExpandedOutwardComplete(Dew& dew) {
  dewExpandingOutward = nullptr;
  waitsForData = &dew;
  if (!waitingOnData) PresentData();
}

void DewSetController::PresentData() {
  // Taking the cell out makes a second call do nothing. A call before the growth has finished
  // finds none and does nothing either.
  const Ref<Dew> grown = std::exchange(waitsForData, nullptr);
  if (!grown) return;
  const int row = dewData.AddedRow;
  StartingPostExpansionFlow(*this, row);
  grown->DataReceivedAfterExpandOutward();
  dewExpandedIn = At(row);
  // Without a cell for the added row there is no animation to wait for, so the end is called
  // directly. Otherwise isGrowing would stay true and PresentationComplete would not come.
  if (!dewExpandedIn) return OnExpandedInComplete(*grown);
  dewExpandedIn->ExpandedIn(dewData.NameAt(row));
}

void DewSetController::OnExpandedInComplete(Dew&) {
  dewExpandedIn = nullptr;
  isGrowing = false;
  if (dewData.Grows() && latestArrowContainer) latestArrowContainer->FadeInArrow(DirectionOf(dewData));
  PresentationComplete(*this);
}

void DewSetController::PresentInitialLand() {
  // Begin sets landsWithReel only for exactly one wild, on which index 0 below relies. dewLanded
  // keeps a second call from starting the landing again while it runs.
  if (!landsWithReel || dewLanded) return;
  const auto [row, name] = dewData.ActiveWilds[0];
  dewLanded = At(row);
  if (dewLanded) return dewLanded->Land(name, DirectionOf(dewData));
  landsWithReel = false;
  PresentationComplete(*this);
}

void DewSetController::OnLandComplete(Dew& dew) {
  if (dewLanded != &dew) return;
  dewLanded = nullptr;
  landsWithReel = false;
  PresentationComplete(*this);
}

// The player is in a hurry

void DewSetController::SlamInProgressPresentation() {
  // The local Ref holds the cell, as OnLandComplete clears dewLanded, perhaps within this very
  // call.
  if (const Ref<Dew> dew = dewLanded) dew->SlamLand();
  SlamExpandedIn();
  if (latestArrowContainer) latestArrowContainer->SlamArrowFadeIn();
}

void DewSetController::SlamExpandingOutward() {
  if (const Ref<Dew> dew = dewExpandingOutward) dew->SlamExpandingOutward();
}

void DewSetController::SlamExpandedIn() {
  if (const Ref<Dew> dew = dewExpandedIn) dew->SlamExpandedIn();
}

}  // namespace Games::Shared
