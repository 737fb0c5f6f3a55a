#include "PowerhitDelayElement.h"

namespace Games::Shared {

static const Registered<PowerhitDelayElement> registeredPowerhitDelayElement;

void PowerhitDelayElement::Describe(Fields& fields) {
  fields(NAMED(powerHitGameLoadedDelay, powerHitGameControlDelay, applicableFeatureNames));
}

bool PowerhitDelayElement::AppliesTo(const std::string& featureName) const {
  const auto& names = applicableFeatureNames;
  return names.empty() || std::count(names.begin(), names.end(), featureName);
}

void PowerhitDelayElement::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                const INetworkData&) {
  if (AppliesTo(featureName)) powerHitGameLoadedDelay->PerformDelayAction({});
}

void PowerhitDelayElement::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData&,
                                                         const INetworkData&) {
  if (AppliesTo(featureName)) powerHitGameControlDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
