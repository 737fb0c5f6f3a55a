#include "base/commands/rewards/MysteryBonus.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup progress("TriggerMysteryBonusProgressPopup",
                                 {.view = "casino_dailymysteryprize/Popup_DailyMysteryPrize"});
static const WidgetRoute button(WidgetType::MysteryBonus,
                                [](CasinoHub& hub) { hub.Launch("TriggerMysteryBonusProgressPopup"); });

static const ServerToast<GenericToastData> toast(ServerCommands::MysteryBonusAchieved,
                                                 "Toast_Daily_MysteryBonusAchieved");

}  // namespace Vorq::Casino
