#include "PushNotificationProxy.h"

#include "ExternalServicesUtils.h"
#include "platform/Log.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

static const Registered<PushNotificationProxy> registeredPushNotificationProxy;

static constexpr char promptSetting[] = "iOSPromptProjected";

void PushNotificationProxy::OnCreated() {
  Component::OnCreated();
  service = Platform::PushNotifications::Make();
}

void PushNotificationProxy::Init() {
  isInitialized = true;
  service->onClicked = [this](const std::map<std::string, std::string>& data) {
    payloadData = ExternalServicesUtils::DictionaryToJSON(data);
    NotificationClicked();
  };
  service->onRegistered = [this](const std::string&, const std::string& id) {
    registrationId = id;
    AccessTokenReceived(id);
    submitting.Stop();
    submitting = StartRoutine(SubmitNotificationsState());
  };
  service->onRegistrationFailed = [](const std::string& fault) {
    Platform::Log::Error("Could not retrieve push notification token:" + fault);
  };
  service->Start();
  Platform::Settings::Set(promptSetting, 1);
  if (badgeBeforeInitialization) service->SetBadge(*badgeBeforeInitialization);
}

void PushNotificationProxy::Allow() {
  if (!AreNotificationsAllowed()) service->Allow();
}

bool PushNotificationProxy::HasiOSPromptBeenSeen() const { return Platform::Settings::Has(promptSetting); }

void PushNotificationProxy::PushNotificationsSetBadge(int count) {
  if (isInitialized) {
    service->SetBadge(count);
  } else {
    badgeBeforeInitialization = count;
  }
}

// Several registrations may follow each other. The server hears of the last.
Routine PushNotificationProxy::SubmitNotificationsState() {
  co_await Seconds(0.1);
  StateChangeSubmitted(AreNotificationsAllowed());
}

}  // namespace Vorq::Casino
