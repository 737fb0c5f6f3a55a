#include "PowerhitDelayElement.h"

namespace Games::Shared {

static const Registered<PowerhitDelayElement> registeredPowerhitDelayElement;

void PowerhitDelayElement::Describe(Fields& fields) {
  powerHit.Describe(fields, "powerHitGameLoadedDelay, powerHitGameControlDelay");
  fields(NAMED(applicableFeatureNames));
}

bool PowerhitDelayElement::AppliesTo(const std::string& featureName) const {
  const auto& names = applicableFeatureNames;
  return names.empty() || std::count(names.begin(), names.end(), featureName);
}

void PowerhitDelayElement::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                const INetworkData&) {
  if (AppliesTo(featureName)) powerHit.ShowAsItStood();
}

void PowerhitDelayElement::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData&,
                                                         const INetworkData&) {
  if (AppliesTo(featureName)) powerHit.GoOn();
}

}  // namespace Games::Shared
