#pragma once

#include "engine/Engine.h"
#include "platform/services/PushNotifications.h"

namespace Vorq::Casino {

// Messages that reach the player while the app is closed. One that he taps on brings him to what it was about.
class PushNotificationProxy : public Component {
 public:
  // Registers with the service.
  void Init();
  // The player wishes for such messages.
  void Allow();
  bool AreNotificationsAllowed() const { return service->AreAllowed(); }
  bool MayBeOffered() const { return service->AreAvailable() && !service->AreAllowed(); }
  // Whether the device has asked the player for his permission.
  bool HasiOSPromptBeenSeen() const;
  // The number at the app's icon.
  void PushNotificationsSetBadge(int count);

  // What the last message that was tapped on carries, as JSON; empty once it is cleared.
  const std::string& PayloadData() const { return payloadData; }
  void ClearPayloadData() { payloadData.clear(); }
  // Under which the device can be reached; empty until the service has said it.
  const std::string& RegistrationId() const { return registrationId; }

  Event<const std::string&> AccessTokenReceived;
  Event<> NotificationClicked;
  Event<bool> StateChangeSubmitted;  // whether the player allows such messages

 protected:
  void OnCreated() override;

 private:
  Routine SubmitNotificationsState();

  std::unique_ptr<Platform::PushNotifications> service;
  bool isInitialized = false;
  std::string payloadData, registrationId;
  std::optional<int> badgeBeforeInitialization;
  RoutineHandle submitting;
};

}  // namespace Vorq::Casino
