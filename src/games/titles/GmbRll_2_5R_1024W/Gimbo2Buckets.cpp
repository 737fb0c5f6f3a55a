/*
 * Shows what the picked buckets hold, chooses the pile each pick goes to, clears the piles and
 * runs the delay that belongs to the last pick. The pile controller and the delay both read the
 * current round from a pick data holder, and do without it when there is none.
 */
#include "Gimbo2Buckets.h"

namespace Games::GmbRll_2_5R_1024W {

static const Registered<Gimbo2Bucket> registeredGimbo2Bucket;
static const Registered<Gimbo2PileController> registeredGimbo2PileController;
static const Registered<Gimbo2CleanupAllPiles> registeredGimbo2CleanupAllPiles;
static const Registered<LouisianaSBIndexPickedDelayElement> registeredLouisianaSBIndexPickedDelayElement;

void Gimbo2Bucket::Cleanup(bool clearData) {
  Bucket::Cleanup(clearData);
  // Runs after the base class, so both numbers end up active whatever it did to them.
  for (const TextDisplay& display : {creditDisplay, dimCreditDisplay}) {
    if (display.textArea) display.textArea->Owner().SetActive(true);
  }
}

void Gimbo2Bucket::ShowShrimpContents() {
  const bool isShown = currentDisplayPick >= 0 && currentDisplayPick < std::ssize(presentingPickOrder);
  if (isShown) SetShrimpContentsActive(presentingPickOrder[currentDisplayPick].count);
}

void Gimbo2PileController::Describe(Fields& fields) {
  ShrimpPileController::Describe(fields);
  fields(NAMED(pickDataHolder));
}

void Gimbo2PileController::UpdatePresentingPick(int index) {
  PresentingPickListener::UpdatePresentingPick(index);
  const auto pick = CurrentPick();
  if (!pick) return;
  const auto round = pickDataHolder ? pickDataHolder->CurrentCycleData().As<BobberBonusPickCycleData>() : nullptr;
  // The trophy waits for the last pick: with four picks only index 3 can go to the trophy's pile,
  // the first of the pairings. Without a pairing, or with a round of another type, the pick keeps
  // its usual pile.
  const bool isTrophy = index + 1 == std::ssize(presentingPicks) && round && round->HasTrophy();
  currentPile = isTrophy && !subBonusPairings.empty() ? subBonusPairings.front().pile : PileFor(*pick);
}

void Gimbo2CleanupAllPiles::Perform() {
  for (const Ref<ShrimpPile>& pile : shrimpPiles) {
    if (pile) pile->Cleanup();
  }
  Finish();
}

// After picks 0 and 2 this gives the delay at index 2. It is looked up anew for starting and for
// interrupting, so both reach the same delay only while no further pick is added.
DelayObject LouisianaSBIndexPickedDelayElement::Chosen() const {
  const auto round = pickDataHolder ? pickDataHolder->CurrentCycleData() : nullptr;
  if (!round || round->PreviouslyPickedIndices.empty()) return {};
  const int picked = round->PreviouslyPickedIndices.back();
  return picked >= 0 && picked < std::ssize(indexedDelays) ? indexedDelays[picked] : DelayObject();
}

}  // namespace Games::GmbRll_2_5R_1024W
