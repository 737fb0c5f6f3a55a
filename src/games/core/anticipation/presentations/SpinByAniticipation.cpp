/*
 * Points the symbol effect at the reel that comes next, once its work on earlier reels has been
 * stopped.
 */
#include "SpinByAniticipation.h"

namespace Games::Shared {

static const Registered<SpinByAniticipation> registeredSpinByAniticipation;

void SpinByAniticipation::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(symbolSpawnEffect, requireDelayPerform));
}

void SpinByAniticipation::Cleanup() {
  if (symbolSpawnEffect) symbolSpawnEffect->Cleanup();
}

void SpinByAniticipation::PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>&) {
  const Ref<Reel> reel = reelContainer->Reel(reelToAnticipate).As<Reel>();
  // A reel already tracked is left alone, or a second request for it would stop the effect and
  // begin it again.
  if (!reel || !symbolSpawnEffect || symbolSpawnEffect->IsTrackingReel(reel)) return;
  symbolSpawnEffect->StopActiveReels();
  symbolSpawnEffect->TrackReel(reel);
  if (!requireDelayPerform) symbolSpawnEffect->SetupReel(reel);
}

}  // namespace Games::Shared
