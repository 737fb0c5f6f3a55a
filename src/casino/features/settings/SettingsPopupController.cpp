#include "SettingsPopup.h"
#include "casino/features/Feature.h"
#include "casino/features/accounts/AccountEvents.h"
#include "casino/features/accounts/Birthday.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IEmailClientProxy.h"
#include "casino/services/proxies/ISmsClientProxy.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/DeleteAccountRequest.h"
#include "network/requests/account/SelfExcludeRequest.h"
#include "network/requests/account/SmsPromotionsRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;

class SettingsPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;

 private:
  static Ref<IExternalServicesManager> Services() { return IExternalServicesManager::Instance(); }

  void ListenToPopup();
  // Leads on to another popup.
  void GoTo(const Counted<IEventData>& event) {
    Queue(event);
    settingsPopup->Hide();
  }
  Event<> ToAccountScreen(const std::string& screen) {
    return {this, [this, screen] { GoTo(MakeCounted<TriggerAccountManagementScreenEvent>(screen, true)); }};
  }
  Event<> ToLogin(LoginType type) {
    return {this, [type] { Queue(MakeCounted<InitiateLoginEvent>(type, false)); }};
  }
  void DeleteAccountHandler();
  void SelfExcludeHandler(std::int64_t duration);
  void UpdateProfileHandler(const Profile& profile);
  void NetworkDataReceivedHandler(const INetworkData& message);
  void NetworkDataErrorHandler(const INetworkData& message);

  Ref<SettingsPopup> settingsPopup;
  std::string accountToDelete;  // until the server has answered
};
static const PopupControllerFor<SettingsPopupController> settings(PopupLayerComponentType::Settings);

void SettingsPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                   Counted<IEventData> eventData) {
  PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  settingsPopup = popupComponent.As<SettingsPopup>();
  if (!settingsPopup) return LogIncompatibleComponentError();
  settingsPopup->Init();
  ListenToPopup();
  const auto event = eventData.As<TriggerSettingsPopupEvent>();
  settingsPopup->SetTabState(event ? event->SettingsPopupTab : SettingsPopupTab::Settings);
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &SettingsPopupController::NetworkDataReceivedHandler);
  ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &SettingsPopupController::NetworkDataErrorHandler);
}

void SettingsPopupController::ListenToPopup() {
  SettingsPopup& popup = *settingsPopup;
  popup.AddEmailEvent.Add(ToAccountScreen("EmailSignUp"));
  popup.AddSmsEvent.Add(ToAccountScreen("SmsEntry"));
  popup.VerifyEmailEvent.Add(ToAccountScreen("EmailVerify"));
  popup.UpdatePasswordEvent.Add(ToAccountScreen("EmailPasswordUpdate"));
  popup.SwitchAccountsEvent.Add(ToAccountScreen("SwitchAccount"));
  popup.AppleLoginEvent.Add(ToLogin(LoginType::Apple));
  popup.FacebookConnectEvent.Add(ToLogin(LoginType::Facebook));
  popup.FacebookLogoutEvent.Add({this, [] { Services()->FacebookLogout(); }});
  popup.EnablePushNotificationsEvent.Add(
      {this, [this] { GoTo(MakeCounted<LaunchPopupEvent>("TriggerPushNotificationPopup")); }});
  popup.InviteFriendsFacebookEvent.Add(
      {this, [this] { GoTo(MakeCounted<TriggerGiftingPopupEvent>(GiftingPopupTab::InviteFriends)); }});
  popup.InviteFriendsEmailEvent.Add({this, [] { Services()->EmailClientProxy()->SendInviteEmail(); }});
  popup.InviteFriendsSmsEvent.Add({this, [] { Services()->SmsClientProxy()->SendInviteSms(); }});
  popup.ContactUsEvent.Add({this, [] { Services()->EmailClientProxy()->SendFeedbackEmail(); }});
  popup.OptInSmsMarketingEvent.Add(
      {this, [](bool optIn) { INetworkManager::Send(Integration::SmsPromotionsRequest(optIn)); }});
  popup.DeleteAccountEvent.Add(this, &SettingsPopupController::DeleteAccountHandler);
  popup.SelfExcludeDurationSelectedEvent.Add(this, &SettingsPopupController::SelfExcludeHandler);
  popup.UpdateProfile.Add(this, &SettingsPopupController::UpdateProfileHandler);
}

// Until the answer nothing else can be done.
void SettingsPopupController::DeleteAccountHandler() {
  accountToDelete = ICasinoModel::Instance()->PlayerModel()->AccountId();
  IDialogController::Instance()->ShowDialog(DialogType::Reconnecting);
  INetworkManager::Send(Integration::DeleteAccountRequest());
}

void SettingsPopupController::SelfExcludeHandler(std::int64_t duration) {
  INetworkManager::Send(duration >= 1 ? Integration::SelfExcludeRequest(duration) : Integration::SelfExcludeRequest());
}

// Whoever says nothing of his birthday need not be of any age.
void SettingsPopupController::UpdateProfileHandler(const Profile& profile) {
  const auto player = ICasinoModel::Instance()->PlayerModel();
  if (profile == player->Profile()) return;
  if (profile.Birthday == Birthday() || IsOfAge(profile.Birthday)) return player->UpdateProfile(profile, true);
  settingsPopup->ShowDialog(AccountDialog::DialogType::BirthdayInvalid);
}

void SettingsPopupController::NetworkDataReceivedHandler(const INetworkData& message) {
  const std::string command = Integration::TextOf(message["command"]);
  if (command == ServerCommands::SelfExclude) settingsPopup->ShowSelfExclusionDialog();
  const auto dialogs = IDialogController::Instance();
  if (command == ServerCommands::DeleteAccount) {
    accountToDelete.clear();
    dialogs->HideDialog(DialogType::Reconnecting);
    settingsPopup->ShowAccountDeletedDialog();
  } else if (!accountToDelete.empty() && accountToDelete != ICasinoModel::Instance()->PlayerModel()->AccountId()) {
    // The answer has got lost with the line, and the player is back as somebody new. A new login takes this popup away.
    accountToDelete.clear();
    dialogs->ShowDialog(DialogType::AccountDeleted);
  }
}

void SettingsPopupController::NetworkDataErrorHandler(const INetworkData& message) {
  const std::string command = Integration::TextOf(message["command"]);
  if (command == ServerCommands::DeleteAccount) accountToDelete.clear();
  if (command == ServerCommands::SelfExclude || command == ServerCommands::DeleteAccount) {
    settingsPopup->ConfirmationFailed();
  }
  if (command == ServerCommands::SmsPromotions) settingsPopup->ChangeFailed();
}

}  // namespace Vorq::Casino
