/*
 * Shrinks the wilds that fill whole reels and ends the step once the clips have had their time.
 * Perform notes which of five reels hold an active piece and the row each should shrink to, then
 * gives both lists to CompressWilds, which hides the badges, starts the clips and finishes.
 * Without such a reel the step finishes at once. Rest breaks off a run and switches the pieces
 * off.
 */
#include "DelayedRemoveCRVExpandingWilds.h"

namespace Games::CorVandi {

using namespace Shared;

static const Registered<DelayedRemoveCRVExpandingWilds> registeredDelayedRemoveCRVExpandingWilds;

void DelayedRemoveCRVExpandingWilds::Describe(Fields& fields) {
  fields(NAMED(expandingWildsReelObjects));
  fields("WildCollapsingAnimations", wildCollapsingAnimations);
  fields("MovingWilds", movingWilds);
}

auto DelayedRemoveCRVExpandingWilds::SlotsOf(size_t reel) const -> Slots {
  Slots slots;
  // A reel out of range or without an object yields no pieces, so HoldsWild is false and Perform
  // passes it over.
  if (reel >= expandingWildsReelObjects.size() || !expandingWildsReelObjects[reel]) return slots;
  for (const auto& row : expandingWildsReelObjects[reel]->Children()) {
    // The null holds the place of an empty row, so that index and row stay the same.
    slots.pieces.push_back(row->Children().empty() ? nullptr : row->Children().front().get());
  }
  return slots;
}

bool DelayedRemoveCRVExpandingWilds::Slots::HoldsWild() const {
  return std::ranges::any_of(pieces, [](const SceneObject* piece) { return piece && piece->ActiveInScene(); });
}

// Where the donkeys stand, there are no pieces: the second one is in the middle.
int DelayedRemoveCRVExpandingWilds::Slots::CollapsePosition() const {
  std::vector<int> covered;
  for (int row = 0; row < static_cast<int>(pieces.size()); ++row) {
    if (!pieces[row] || !pieces[row]->ActiveInScene()) covered.push_back(row);
  }
  // With rows 1, 2 and 3 free of active pieces this gives 2. If only row 3 is free, the index is
  // held to 0 and gives 3.
  return covered.empty() ? 0 : covered[std::min<size_t>(1, covered.size() - 1)];
}

void DelayedRemoveCRVExpandingWilds::HideMultiplier(const SceneObject& wild, bool instant) {
  if (auto* const holder = wild.Get<CRVWildOverlayHolder>()) holder->HideMultiplier(instant);
}

void DelayedRemoveCRVExpandingWilds::Perform() {
  std::vector<int> expandingReels, collapsePositions;
  for (int reel = 0; reel < 5; ++reel) {
    const Slots slots = SlotsOf(reel);
    if (!slots.HoldsWild()) continue;
    expandingReels.push_back(reel);
    // Added in step with expandingReels: the same index in both lists means the same reel.
    collapsePositions.push_back(slots.CollapsePosition());
  }
  if (expandingReels.empty()) return Finish();
  StartRoutine(CompressWilds(expandingReels, collapsePositions));
}

// Takes the lists by value because the routine outlives Perform, whose locals are gone after the
// first wait.
Routine DelayedRemoveCRVExpandingWilds::CompressWilds(std::vector<int> expandingReels,
                                                      std::vector<int> collapsePositions) {
  for (const int reel : expandingReels) {
    for (const SceneObject* const piece : SlotsOf(reel).pieces) {
      if (piece && piece->ActiveInScene()) HideMultiplier(*piece, false);
    }
  }
  for (const auto& wild : movingWilds) {
    if (wild && wild->ActiveInScene()) HideMultiplier(*wild, false);
  }
  co_await Seconds(0);
  for (size_t i = 0; i < expandingReels.size(); ++i) {
    const size_t position = collapsePositions[i];
    // Needs no null test, since a reel is listed only if SlotsOf found pieces below its object.
    auto* const clips = expandingWildsReelObjects[expandingReels[i]]->Get<ClipPlayer>();
    if (clips && position < wildCollapsingAnimations.size()) clips->Play(wildCollapsingAnimations[position]->name);
  }
  co_await Seconds(0.375);
  Finish();
}

void DelayedRemoveCRVExpandingWilds::Rest() {
  // Ends a CompressWilds that is still waiting, which would otherwise call Finish after the step
  // was put to rest.
  StopRoutines();
  bool wasAnyWild = false;
  for (int reel = 0; reel < 5; ++reel) {
    const Slots slots = SlotsOf(reel);
    // Has to be asked before the loop below switches the pieces off, or the answer would be false.
    wasAnyWild |= slots.HoldsWild();
    for (SceneObject* const piece : slots.pieces) {
      if (!piece) continue;
      HideMultiplier(*piece, !piece->ActiveInScene());
      piece->SetActive(false);
    }
  }
  if (!wasAnyWild) return;  // the donkeys keep their badges until they leap
  for (const auto& wild : movingWilds) {
    if (wild && wild->ActiveInScene()) HideMultiplier(*wild, true);
  }
}

}  // namespace Games::CorVandi
