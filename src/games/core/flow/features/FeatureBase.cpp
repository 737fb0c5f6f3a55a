/*
 * Starts the flows of a feature and leads the end of each to a virtual method of its own. After
 * the intro and both power hit flows these do nothing by default; after the outro the default
 * reports the feature as complete.
 */
#include "FeatureBase.h"

namespace Games::Shared {

void FeatureBase::Describe(Fields& fields) {
  fields(NAMED(featureName, introFlow, outroFlow));
  powerHit.Describe(fields);
}

void FeatureBase::TransitionToFeature() { introFlow->PerformDelayAction({this, &FeatureBase::OnTransitionInComplete}); }

void FeatureBase::TransitionOut() { outroFlow->PerformDelayAction({this, &FeatureBase::OnTransitionOutComplete}); }

void FeatureBase::LoadOnPowerHit(const INetworkData&) {
  powerHit.ShowAsItStood({this, &FeatureBase::OnPowerHitLoadedFlowComplete});
}

void FeatureBase::RunOnPowerHit(const INetworkData&) {
  powerHit.GoOn({this, &FeatureBase::OnPowerHitControlFlowComplete});
}

}  // namespace Games::Shared
