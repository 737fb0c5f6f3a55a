#include "base/commands/players/Settings.h"
#include "casino/features/Feature.h"
#include "casino/features/accounts/AccountEvents.h"
#include "casino/services/FacebookUtils.h"
#include "casino/services/IExternalServicesManager.h"

// What new players are asked for, and what they get asked when they agree.
namespace Vorq::Casino {

using enum PopupLayerComponentType;

static const PopupRoute address(OnboardingAddEmail, [](CasinoController& hub) {
  hub.Queue(MakeCounted<TriggerAccountManagementScreenEvent>("EmailSignUp", true));
});
static const PopupRoute page(OnboardingFanPageLike, [](CasinoController&) { FacebookUtils::Instance().OpenFanPage(); });
static const PopupRoute email(OnboardingAddFacebookEmail,
                              [](CasinoController& hub) { hub.FacebookLoginWithPermissionsEvent({"email"}); });
static const PopupRoute friends(OnboardingFriendsPermission,
                                [](CasinoController& hub) { hub.FacebookLoginWithPermissionsEvent({"user_friends"}); });
static const PopupRoute rewards(OnboardingFacebookRewardsIncentivize, [](CasinoController& hub) {
  hub.Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
});
static const PlainServerEvent instructions(ServerCommands::PushNotificationsEnableInstructions,
                                           {.priority = EventPriority::PushNotificationsEnableInstructions,
                                            .repeat = Repeat::IsAbsorbed,
                                            .showInGame = false});

static const NamedPopup permission("TriggerPushNotificationPopup", {.view = "casino_mobile/Popup_PushEnable"});
static const PopupRoute notifications(OnboardingPushNotificationIncentive, [](CasinoController&) {
  IExternalServicesManager::Instance()->PushNotificationsInit();
});

}  // namespace Vorq::Casino
