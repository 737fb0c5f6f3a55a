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
  Event<>& start = reelContainer ? reelContainer->AllReelsStarted
                                 : Integration::CabinetInterface::ICabinetManager::Instance()->StartSpinEvent;
  start.Add(this, &ProgressiveHitData::StartSpinEvent);
}

void ProgressiveHitCondition::Describe(Fields& fields) { fields(NAMED(progressiveHitData, anyHitPasses, hitsToCheck)); }

bool ProgressiveHitCondition::Passes() const {
  const auto& hits = progressiveHitData->CurrentHits();
  if (anyHitPasses) return !hits.empty();
  return std::ranges::any_of(hits, [this](const IProgressiveHit& hit) { return ProgressiveHitMatch(hit); });
}

bool ProgressiveHitCondition::ProgressiveHitMatch(const IProgressiveHit& hit) const {
  return std::ranges::any_of(hitsToCheck, [&](const ProgressiveHit& each) { return each.Matches(hit); });
}

}  // namespace Games::Shared
