#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup rewards("TriggerVipRewardsPopup", {.view = "casino_vippopups/Popup_VipRewards"});

}  // namespace Vorq::Casino
