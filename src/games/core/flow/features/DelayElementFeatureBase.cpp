#include "DelayElementFeatureBase.h"

namespace Games::Shared {

static const Registered<DelayElementFeatureBase> registeredDelayElementFeatureBase;

void DelayElementFeatureBase::Describe(Fields& fields) {
  fields(NAMED(featureName, featureIntroFlow, featureFlow, powerHitLoadedFlow, powerHitControlFlow,
               performFlowAfterIntro));
}

void DelayElementFeatureBase::TransitionToFeature() {
  featureIntroFlow->PerformDelayAction({this, &DelayElementFeatureBase::OnFeatureIntroFlowComplete});
}

void DelayElementFeatureBase::OnFeatureIntroFlowComplete(IDelayElement& step) {
  if (performFlowAfterIntro) {
    PerformFeatureFlow(step);
  } else {
    onFeatureComplete(featureName);
  }
}

void DelayElementFeatureBase::RunOnPowerHit(const INetworkData&) {
  powerHitControlFlow->PerformDelayAction({this, &DelayElementFeatureBase::PerformFeatureFlow});
}

void DelayElementFeatureBase::PerformFeatureFlow(IDelayElement&) {
  featureFlow->PerformDelayAction({this, &DelayElementFeatureBase::OnFeatureFlowComplete});
}

}  // namespace Games::Shared
