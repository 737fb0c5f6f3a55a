/*
 * Runs a feature as a chain of flows, each started by the callback of the one before. A normal
 * start goes through the intro; after a power hit, powerHit.GoOn takes its place and leads
 * straight to featureFlow.
 */
#include "DelayElementFeatureBase.h"

namespace Games::Shared {

static const Registered<DelayElementFeatureBase> registeredDelayElementFeatureBase;

void DelayElementFeatureBase::Describe(Fields& fields) {
  fields(NAMED(featureName, featureIntroFlow, featureFlow, performFlowAfterIntro));
  powerHit.Describe(fields);
}

void DelayElementFeatureBase::TransitionToFeature() {
  featureIntroFlow->PerformDelayAction({this, &DelayElementFeatureBase::OnFeatureIntroFlowComplete});
}

void DelayElementFeatureBase::OnFeatureIntroFlowComplete(IDelayElement& step) {
  if (performFlowAfterIntro) {
    PerformFeatureFlow(step);
  } else {
    // Without the second flow the end of the intro completes the feature, and featureFlow isn't
    // started.
    onFeatureComplete(featureName);
  }
}

void DelayElementFeatureBase::RunOnPowerHit(const INetworkData&) {
  powerHit.GoOn({this, &DelayElementFeatureBase::PerformFeatureFlow});
}

void DelayElementFeatureBase::PerformFeatureFlow(IDelayElement&) {
  featureFlow->PerformDelayAction({this, &DelayElementFeatureBase::OnFeatureFlowComplete});
}

}  // namespace Games::Shared
