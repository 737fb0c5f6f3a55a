#include "RateUsEvent.h"

#include "EventQueueModel.h"
#include "base/ServerCommands.h"

namespace Vorq::Casino {

static const ServerEvent<RateUsEvent> rateUs(ServerCommands::TriggerRateUsPopup);

}  // namespace Vorq::Casino
