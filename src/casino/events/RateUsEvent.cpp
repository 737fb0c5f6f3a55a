#include "RateUsEvent.h"

#include "EventQueueModel.h"

namespace Vorq::Casino {

static const ServerEvent<RateUsEvent> rateUs("TriggerRateUsPopup");

}  // namespace Vorq::Casino
