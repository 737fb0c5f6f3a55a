#pragma once

#include "ProfilePopup.h"
#include "SelfExcludePopup.h"
#include "casino/buttons/Checkbox.h"
#include "casino/buttons/TextButton.h"
#include "casino/dialogs/GenericDialog.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/accounts/AccountDialog.h"
#include "casino/views/AnimationEvents.h"
#include "casino/views/ScreenDim.h"

namespace Vorq::Casino {

// A button with the coins that it brings. Switched off it shows another picture.
class AddEmailButton final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override;
  void SetCoinAmount(std::int64_t coins);
  void Enable() override;
  void Disable() override;

 private:
  Ref<DynamicTextImage> enabled, disabled;
};

// The player's account, help, and the ways to his friends, on three tabs. It shows how things stand and says what the
// player wants; its controller does it.
class SettingsPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;
  void HandleBackKey() override;

  void Init();
  void SetTabState(SettingsPopupTab tab);
  void ShowDialog(AccountDialog::DialogType type);
  // The server has deleted the account.
  void ShowAccountDeletedDialog() { ShowOver(accountDeletedDialog); }
  // It has taken note that the player stays away.
  void ShowSelfExclusionDialog();
  // The server has not done what the player has confirmed. He hears so, and may try again.
  void ConfirmationFailed();
  // Nor what he has ticked. The box shows how things stand.
  void ChangeFailed();

  Event<> AddEmailEvent, AddSmsEvent, UpdatePasswordEvent, VerifyEmailEvent, SwitchAccountsEvent, DeleteAccountEvent;
  Event<> AppleLoginEvent, FacebookConnectEvent, FacebookLogoutEvent;
  Event<> InviteFriendsEmailEvent, InviteFriendsFacebookEvent, InviteFriendsSmsEvent;
  Event<> ContactUsEvent, EnablePushNotificationsEvent;
  Event<bool /*optIn*/> OptInSmsMarketingEvent;
  Event<std::int64_t /*milliseconds*/> SelfExcludeDurationSelectedEvent;
  Event<const Profile&> UpdateProfile;

 protected:
  void OnCreated() override;
  // The player may have allowed notifications in the settings of his device.
  void OnApplicationFocus(bool focused) override;

 private:
  using Button = Foundation::IAnalyticButton;
  using ButtonRef = Ref<Foundation::AnalyticButton>;
  using View = Foundation::AnimatedComponent;

  void Forward(const ButtonRef& button, Event<>& event);
  void Open(const Ref<TextButton>& button, const std::string& page);

  void PlayerModelUpdateHandler();
  void ShowSocialNetwork();
  void ShowAccount();
  void ShowPushNotifications();

  // Whatever is shown over the popup dims it.
  void ShowOver(const Ref<View>& view);
  void OverlayHidingHandler(Foundation::IVisualComponent&);
  void PlayerIdHandler(Button&);
  void ProfileHandler(Button&) { ShowOver(profilePopup); }
  void SubmitProfileHandler(const Profile& profile) { UpdateProfile(profile); }
  void DeleteAccountHandler(Button&) { ShowOver(accountConfirmDeleteDialog); }
  void DeletionAnsweredHandler(Foundation::IVisualComponent&);
  void SelfExcludeHandler(Button&);
  void DurationSelectedHandler(std::int64_t duration);
  void SelfExclusionReadHandler(Foundation::IVisualComponent&) { Hide(); }
  void OptInHandler(bool optIn) { OptInSmsMarketingEvent(optIn); }

  struct Tab {
    ButtonRef button;
    Ref<SceneObject> container;
  };
  Tab contact, settings, social;

  Ref<Foundation::TextFieldWrapper> playerIDText;
  ButtonRef playerIDButton;
  Ref<SimpleAnimatedComponent> playerIDNotification;  // the number was copied
  Ref<AddEmailButton> addEmailButton, addSmsButton;
  ButtonRef verifyEmailButton, changePasswordButton, deleteAccountButton, profileButton, switchAccountsButton;
  ButtonRef selfExcludeButton, appleLoginButton, appleLogoutButton, enablePushNotificationsButton;
  Ref<Checkbox> optInCheckbox;
  Ref<SceneObject> optInContainer;

  ButtonRef facebookConnectButton, facebookLogoutButton, inviteEmailButton, inviteFacebookButton, inviteSmsButton;
  Ref<SceneObject> connectAndWinContainer;
  Ref<Foundation::TextFieldWrapper> connectAndWinText, freeCoinsPerInviteText;
  Ref<PlaceholderText> disclaimerText;
  std::string initialFreeCoinsPerInviteString = "%DT%";

  Ref<TextButton> contactUsButton, fanpageContactButton, termsOfServiceButton, privacyPolicyButton, aboutButton,
      adOptOutButton;

  Ref<UserPromptDialog> accountConfirmDeleteDialog;
  Ref<View> accountDeletedDialog, selfExcludeActiveDialog;
  Ref<AccountDialog> accountDynamicDialog;
  Ref<ProfilePopup> profilePopup;
  Ref<SelfExcludePopup> selfExcludePopup;
  Ref<ScreenDim> dialogUnderlay;
  bool awaitsServer = false;  // to keep the player away
};

}  // namespace Vorq::Casino
