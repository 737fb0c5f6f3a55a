#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup progress("TriggerChallengesProgressPopup",
                                 {.view = "casino_dailychallenges/Popup_Challenges_Progress",
                                  .priority = EventPriority::DailyChallengesProgress});
static const WidgetRoute button(WidgetType::DailyChallenges, [](CasinoController& hub) {
  const auto challenges = ICasinoModel::Instance()->DailyChallengesModel();
  if (!challenges->IsUnderMaintenance()) return hub.Launch("TriggerChallengesProgressPopup");
  hub.Queue(MakeCounted<TriggerUnderMaintenanceEvent>(challenges->UnderMaintenanceMessage()));
});

}  // namespace Vorq::Casino
