#include "base/commands/rewards/Retention.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IRetentionIncentiveModel.h"

namespace Vorq::Casino {

static const PlainServerEvent reward(ServerCommands::TriggerRetentionIncentivePopup,
                                     {.priority = EventPriority::RetentionIncentivePopup,
                                      .view = "casino_onboarding_userretention/Popup_Onboarding_UserRetention"});

static const NamedPopup info("RetentionIncentiveInfoPopup",
                             {.view = "casino_onboarding_userretention/Popup_Onboarding_UserRetention_Info",
                              .consolidates = false});
static const WidgetRoute button(WidgetType::RetentionIncentive, [](CasinoHub& hub) {
  if (ICasinoModel::Instance()->RetentionIncentiveModel()) hub.Launch("RetentionIncentiveInfoPopup");
});

}  // namespace Vorq::Casino
