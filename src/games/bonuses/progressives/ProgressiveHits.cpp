/*
 * Gathers the jackpots that the manager's ProgressiveHit event reports, and answers conditions
 * from that list. ProgressiveHitData empties the list when a spin starts, which it learns from the
 * reel container if it has one, or else from the cabinet. ProgressiveHitCondition keeps nothing
 * itself and reads the list when it is asked.
 */
#include "ProgressiveHits.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

static const Registered<ProgressiveHitData> registeredProgressiveHitData;
static const Registered<ProgressiveHitCondition> registeredProgressiveHitCondition;

void ProgressiveHitData::Describe(Fields& fields) {
  fields(NAMED(clearOnSpinStart));
  fields("reelContainerMono", reelContainer);
}

void ProgressiveHitData::OnStarted() {
  IProgressiveManager::Instance()->ProgressiveHit.Add(this, &ProgressiveHitData::ProgressiveHitHandler);
  if (!clearOnSpinStart) return;
  if (reelContainer) {
    reelContainer->AllReelsStarted.Add(this, &ProgressiveHitData::BeginSpin);
    reelContainer->AllReelsStopped.Add({this, [this] { spinHasBegun = false; }});
  } else {
    const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
    cabinet->StartSpinEvent.Add(this, &ProgressiveHitData::StartSpinEvent);
  }
}

// The reply may come before all reels have started. Then it begins the spin.
void ProgressiveHitData::ProgressiveHitHandler(const IProgressiveHit& hit) {
  if (clearOnSpinStart && reelContainer && !Is(reelContainer->State(), ReelState::Stopped)) BeginSpin();
  currentHits.push_back(hit);
}

// A hit that comes before AllReelsStarted clears the old list and is then added. The flag makes
// the later event do nothing, so the new hit stays until the next spin.
void ProgressiveHitData::BeginSpin() {
  if (!std::exchange(spinHasBegun, true)) StartSpinEvent();
}

void ProgressiveHitCondition::Describe(Fields& fields) { fields(NAMED(progressiveHitData, anyHitPasses, hitsToCheck)); }

bool ProgressiveHitCondition::Passes() const {
  const auto& hits = progressiveHitData->CurrentHits();
  // With anyHitPasses unset, an empty hitsToCheck never passes.
  if (anyHitPasses) return !hits.empty();
  return std::ranges::any_of(hits, [this](const IProgressiveHit& hit) { return ProgressiveHitMatch(hit); });
}

bool ProgressiveHitCondition::ProgressiveHitMatch(const IProgressiveHit& hit) const {
  return std::ranges::any_of(hitsToCheck, [&](const ProgressiveHit& each) { return each.Matches(hit); });
}

}  // namespace Games::Shared
