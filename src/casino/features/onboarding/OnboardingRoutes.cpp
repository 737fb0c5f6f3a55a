#include "base/commands/players/Settings.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/features/accounts/AccountEvents.h"
#include "casino/services/FacebookUtils.h"
#include "casino/services/IExternalServicesManager.h"

// What new players are asked for, and what they get asked when they agree.
namespace Vorq::Casino {

using enum PopupLayerComponentType;

static const PopupRoute address(OnboardingAddEmail, [](CasinoHub& hub) {
  hub.Queue(MakeCounted<TriggerAccountManagementScreenEvent>("EmailSignUp", true));
});
static const PopupRoute page(OnboardingFanPageLike, [](CasinoHub&) { FacebookUtils::Instance().OpenFanPage(); });
static const PopupRoute email(OnboardingAddFacebookEmail,
                              [](CasinoHub& hub) { hub.FacebookLoginWithPermissionsEvent({"email"}); });
static const PopupRoute friends(OnboardingFriendsPermission,
                                [](CasinoHub& hub) { hub.FacebookLoginWithPermissionsEvent({"user_friends"}); });
static const PopupRoute rewards(OnboardingFacebookRewardsIncentivize, [](CasinoHub& hub) {
  hub.Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
});
static const PlainServerEvent instructions(ServerCommands::PushNotificationsEnableInstructions,
                                           {.priority = EventPriority::PushNotificationsEnableInstructions,
                                            .repeat = Repeat::IsAbsorbed,
                                            .showInGame = false});

static const NamedPopup permission("TriggerPushNotificationPopup", {.view = "casino_mobile/Popup_PushEnable"});
static const PopupRoute notifications(OnboardingPushNotificationIncentive, [](CasinoHub&) {
  IExternalServicesManager::Instance()->AllowPushNotifications();
});

}  // namespace Vorq::Casino
