/*
 * Listens to the meters of each group and, whenever one reports the scale it needs, hands the
 * group's smallest back to all of them.
 */
#include "MeterScaleController.h"

namespace Integration::ProgressiveInterface {

static const Registered<MeterScaleController> registeredMeterScaleController;
static const Registered<UvMeterScaleController> registeredUvMeterScaleController;

void MeterScaleController::OnCreated() {
  for (const OdoMeters& group : rollupMeters) {
    for (const auto& meter : group.meters) {
      // A meter in several groups is still heard only once, as the handler goes through all groups
      // itself.
      if (meter) meter->ScalingAdjusted.AddUnique(this, &MeterScaleController::OdoRollupMeter_ScalingAdjusted);
    }
  }
}

void MeterScaleController::OdoRollupMeter_ScalingAdjusted(RollingMeter& sender, float newScale) {
  for (OdoMeters& group : rollupMeters) {
    if (std::find(group.meters.begin(), group.meters.end(), Ref<RollingMeter>(&sender)) == group.meters.end()) continue;
    group.scales[&sender] = newScale;
    // Starting from 1 keeps a group from growing beyond its design. Needs of 0.8 and 0.6 give 0.6;
    // if the second later reports 0.9, the group goes back up to 0.8.
    float smallest = 1;
    for (const auto& [meter, scale] : group.scales) smallest = std::min(smallest, scale);
    for (const auto& meter : group.meters) {
      if (meter) meter->AdjustGroupScaling(smallest);
    }
  }
}

}  // namespace Integration::ProgressiveInterface
