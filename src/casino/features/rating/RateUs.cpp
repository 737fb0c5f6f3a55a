#include "base/commands/players/Outreach.h"
#include "casino/features/Feature.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IAndroidProxy.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

// The server thinks that this is a good moment to ask the player for a rating.
class RateUsEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::TriggerRateUsPopup; }
  float Priority() const override { return EventPriority::RateUs; }
  bool ConsolidateEvent(const INetworkData&) override { return true; }
};
static const ServerEvent<RateUsEvent> rateUs(ServerCommands::TriggerRateUsPopup);

// The device asks, in a view of its own.
static const EventRoute<RateUsEvent> prompt([](CasinoHub& hub, const RateUsEvent&) {
  IExternalServicesManager::Instance()->AndroidProxy()->ShowInAppReviews();
  Integration::CabinetInterface::ICabinetManager::Instance()->StopAutoPlay();
  hub.GoOn();
});

}  // namespace Vorq::Casino
