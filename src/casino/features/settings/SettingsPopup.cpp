/*
 * Shows the player's account on three tabs and turns clicks into events for others to act on.
 * OnCreated wires the buttons and overlays; Init then listens to the player model and draws the
 * first state, and later model events redraw it through PlayerModelUpdateHandler. Dialogs and
 * pages go through ShowOver, which also brings up the dimming underlay, and OverlayHidingHandler
 * takes that away again. Failures come back in through ConfirmationFailed and ChangeFailed.
 */
#include "SettingsPopup.h"

#include "base/AppSettings.h"
#include "casino/model/ICasinoModel.h"
#include "casino/services/FacebookUtils.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/texts/FilledText.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"
#include "network/analytics/AnalyticsManager.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using Integration::AppSettings;
using Integration::CoinUtils;

static const Registered<AddEmailButton> registeredAddEmailButton;
static const Registered<SettingsPopup> registeredSettingsPopup;

// The model is asked for anew at each use, and none is kept in the popup.
static Ref<IPlayerModel> Player() { return ICasinoModel::Instance()->PlayerModel(); }

void AddEmailButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("Enabled, Disabled", enabled, disabled);
}

// Both pictures get the amount, so whichever Enable or Disable shows next already has it.
void AddEmailButton::SetCoinAmount(std::int64_t coins) {
  for (const auto& picture : {enabled, disabled}) {
    if (picture) picture->SetText(CoinUtils::ConvertNumberToCoinString(coins));
  }
}

// The pictures follow the base button's state, and either of them may be missing.
void AddEmailButton::Enable() {
  AnalyticButton::Enable();
  if (enabled) enabled->Owner().SetActive(true);
  if (disabled) disabled->Owner().SetActive(false);
}

void AddEmailButton::Disable() {
  AnalyticButton::Disable();
  if (enabled) enabled->Owner().SetActive(false);
  if (disabled) disabled->Owner().SetActive(true);
}

void SettingsPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  // The tabs have their names written out because in Tab the members are just called button and
  // container.
  fields("contactTab, settingsTab, socialTab", contact.button, settings.button, social.button);
  fields("contactContainer, settingsContainer, socialContainer", contact.container, settings.container,
         social.container);
  fields(NAMED(playerIDText, playerIDButton, playerIDNotification, addEmailButton, addSmsButton, verifyEmailButton));
  fields(NAMED(changePasswordButton, deleteAccountButton, profileButton, switchAccountsButton, selfExcludeButton));
  fields(NAMED(appleLoginButton, appleLogoutButton, enablePushNotificationsButton, optInCheckbox, optInContainer));
  fields(NAMED(facebookConnectButton, facebookLogoutButton, inviteEmailButton, inviteFacebookButton, inviteSmsButton));
  fields(NAMED(connectAndWinContainer, connectAndWinText, freeCoinsPerInviteText, disclaimerText));
  // initialFreeCoinsPerInviteString is a text, not an object: the pattern that
  // PlayerModelUpdateHandler passes to Write along with the invite bonus.
  fields(NAMED(initialFreeCoinsPerInviteString, contactUsButton, fanpageContactButton, termsOfServiceButton));
  fields(NAMED(privacyPolicyButton, aboutButton, adOptOutButton, accountConfirmDeleteDialog, accountDeletedDialog));
  fields(NAMED(selfExcludeActiveDialog, accountDynamicDialog, profilePopup, selfExcludePopup, dialogUnderlay));
}

// The buttons

void SettingsPopup::Forward(const ButtonRef& button, Event<>& event) {
  // The event is captured by reference, so it has to live as long as the listener; those passed in
  // OnCreated are members of this popup. A missing button is passed over.
  if (button) button->ClickEvent.Add({this, [&event](Button&) { event(); }});
}

void SettingsPopup::Open(const Ref<TextButton>& button, const std::string& page) {
  // The page is copied into the listener, which runs long after this call has returned.
  if (button) button->ClickEvent.Add({this, [page](TextButton&) { Platform::Device::OpenLink(page); }});
}

void SettingsPopup::OnCreated() {
  PopupComponent::OnCreated();
  Forward(addEmailButton, AddEmailEvent);
  Forward(addSmsButton, AddSmsEvent);
  Forward(changePasswordButton, UpdatePasswordEvent);
  Forward(verifyEmailButton, VerifyEmailEvent);
  Forward(switchAccountsButton, SwitchAccountsEvent);
  Forward(appleLoginButton, AppleLoginEvent);
  Forward(facebookConnectButton, FacebookConnectEvent);
  Forward(facebookLogoutButton, FacebookLogoutEvent);
  Forward(inviteEmailButton, InviteFriendsEmailEvent);
  Forward(inviteFacebookButton, InviteFriendsFacebookEvent);
  Forward(inviteSmsButton, InviteFriendsSmsEvent);
  Forward(enablePushNotificationsButton, EnablePushNotificationsEvent);
  const auto& pages = AppSettings::deployment;
  Open(termsOfServiceButton, pages.TermsOfServicePageUrl);
  Open(privacyPolicyButton, pages.PrivacyPageUrl);
  Open(aboutButton, pages.AboutPageUrl);
  Open(adOptOutButton, pages.OptOutOfAdsUrl);
  if (fanpageContactButton) {
    fanpageContactButton->ClickEvent.Add({this, [](TextButton&) { FacebookUtils::Instance().OpenFanPage(); }});
  }
  if (contactUsButton) contactUsButton->ClickEvent.Add({this, [this](TextButton&) { ContactUsEvent(); }});
  for (const auto& [tab, type] :
       {std::pair{&contact, SettingsPopupTab::Contact}, std::pair{&settings, SettingsPopupTab::Settings},
        std::pair{&social, SettingsPopupTab::Social}}) {
    // The listener runs after the loop is over, so it keeps its own copy of type.
    tab->button->ClickEvent.Add({this, [this, type = type](Button&) { SetTabState(type); }});
  }
  playerIDButton->ClickEvent.Add(this, &SettingsPopup::PlayerIdHandler);
  if (playerIDNotification) {
    // The notice switches itself off when its animation is done; PlayerIdHandler brings it back.
    playerIDNotification->AnimationCompleteEvent.Add({this, [this] { Switch(playerIDNotification, false); }});
  }
  profileButton->ClickEvent.Add(this, &SettingsPopup::ProfileHandler);
  deleteAccountButton->ClickEvent.Add(this, &SettingsPopup::DeleteAccountHandler);
  selfExcludeButton->ClickEvent.Add(this, &SettingsPopup::SelfExcludeHandler);
  optInCheckbox->ChangeCheckboxState.Add(this, &SettingsPopup::OptInHandler);

  profilePopup->SubmitForm.Add(this, &SettingsPopup::SubmitProfileHandler);
  selfExcludePopup->SelfExcludeDurationSelectedEvent.Add(this, &SettingsPopup::DurationSelectedHandler);
  accountConfirmDeleteDialog->ComponentHiddenEvent.Add(this, &SettingsPopup::DeletionAnsweredHandler);
  selfExcludeActiveDialog->ComponentHiddenEvent.Add(this, &SettingsPopup::SelfExclusionReadHandler);
  // Whatever ShowOver is to show belongs in this list. It starts out inactive, and its hiding
  // event is what takes the underlay away; an overlay left out would leave the popup dimmed.
  const std::vector<Ref<View>> views = {accountConfirmDeleteDialog, accountDeletedDialog, selfExcludeActiveDialog,
                                        accountDynamicDialog,       profilePopup,         selfExcludePopup};
  for (const Ref<View>& view : views) {
    view->SetActive(false);
    view->ComponentHidingEvent.Add(this, &SettingsPopup::OverlayHidingHandler);
  }
  if (dialogUnderlay) dialogUnderlay->SetActive(false);
}

// The durations are read once, here, and without any the self-exclusion button is switched off.
// The last call draws the present state, since the events only tell of later changes.
void SettingsPopup::Init() {
  Player()->DataUpdateEvent.Add(this, &SettingsPopup::PlayerModelUpdateHandler);
  Player()->UserLoggedInEvent.Add(this, &SettingsPopup::PlayerModelUpdateHandler);
  Player()->FacebookLogoutEvent.Add(this, &SettingsPopup::PlayerModelUpdateHandler);
  const auto durations = Player()->SelfExclusionDurations();
  selfExcludePopup->SetExclusionDurations(durations);
  Switch(selfExcludeButton, !durations.empty());
  PlayerModelUpdateHandler();
}

// How things stand

void SettingsPopup::PlayerModelUpdateHandler() {
  const IPlayerModel& player = *Player();
  if (playerIDText) playerIDText->SetText(player.AccountId());
  if (connectAndWinText) connectAndWinText->SetText(CoinUtils::ConvertNumberToCoinString(player.AccountMergeReward()));
  // The pattern is kept apart from the text field, so each update starts from it again and not
  // from the amount written last time.
  Write(freeCoinsPerInviteText, initialFreeCoinsPerInviteString,
        CoinUtils::ConvertNumberToCoinString(player.InviteBonus()));
  const int level = player.InviteMinimumLevelRequirement();
  if (disclaimerText) disclaimerText->SetText(std::to_string(level));
  const bool arePaid = player.InviteBonus() > 0;
  Switch(freeCoinsPerInviteText, arePaid);
  // The level is mentioned only if it holds anyone back. With a bonus of 1000 and level 5 both
  // texts show, with level 1 only the bonus, and with a bonus of 0 neither.
  Switch(disclaimerText, arePaid && level > 1);
  ShowSocialNetwork();
  ShowAccount();
  if (!profilePopup->ShownOrShowing()) profilePopup->SetData(player.Profile());  // the player may be writing in it
  const auto adverts = IIntegratedAdsProxy::Instance();
  // Without an advert service the button is hidden, just as it is once the player has opted out.
  if (adOptOutButton) adOptOutButton->Owner().SetActive(adverts && !adverts->PersonalizationOptOut());
}

void SettingsPopup::ShowSocialNetwork() {
  const bool isConnected = IExternalServicesManager::Instance()->FacebookLoggedIn();
  // Both Apple buttons are switched off at every update, so switching one on elsewhere would not
  // last.
  for (const auto& button : {appleLoginButton, appleLogoutButton}) Switch(button, false);
  Switch(facebookConnectButton, !isConnected);
  Switch(facebookLogoutButton, isConnected);
  // Connected to Facebook, the player may invite friends there but not switch accounts; not
  // connected, it is the other way round.
  Allow(switchAccountsButton, !isConnected);
  Allow(inviteFacebookButton, isConnected);
  const bool isPaid = Player()->AccountMergeReward() > 0 && !Player()->FacebookRewardClaimed();
  // The offer shows only while there is still something to win: not connected, a reward above 0,
  // and not claimed before.
  if (connectAndWinContainer) connectAndWinContainer->SetActive(!isConnected && isPaid);
}

void SettingsPopup::ShowAccount() {
  const IPlayerModel& player = *Player();
  const bool hasEmail = !player.EmailAddress().empty();
  // Without an address only adding one is offered. An unverified address brings the verify button
  // and allows a new password; a verified one leaves just the password.
  Switch(addEmailButton, !hasEmail);
  Switch(verifyEmailButton, hasEmail && !player.EmailVerified());
  Allow(changePasswordButton, hasEmail);
  // With the SMS feature on, the player sees either the button to add a number or, once it is
  // added, the opt-in box. With the feature off he sees neither.
  Switch(addSmsButton, player.SmsFeatureEnabled() && !player.SmsAdded());
  if (optInContainer) optInContainer->SetActive(player.SmsFeatureEnabled() && player.SmsAdded());
  // The box is set from the model, not from the last tick. ChangeFailed relies on this to put it
  // back.
  optInCheckbox->SetCheckedState(player.SmsOptIn());
  for (const auto& button : {addEmailButton, addSmsButton}) Allow(button, true);  // with the picture for that
  addEmailButton->SetCoinAmount(player.AccountMergeReward());
  addSmsButton->SetCoinAmount(player.SmsVerificationReward());
  Switch(profileButton, player.MyProfileFeatureEnabled());
  Switch(deleteAccountButton, player.DeleteAccountEnabled());
}

void SettingsPopup::SetTabState(SettingsPopupTab tab) {
  const std::string name = Integration::AnalyticsManager::FormatNameString(std::string(NameOf(tab)));
  // The opening and the closing analytics both get the name of the current tab, so the closing one
  // tells where the player was last. Either may be missing.
  if (const auto analytic = OpenAnalytic()) analytic->parameters.Description = name;
  if (const auto analytic = CloseAnalytic()) analytic->parameters.Description = name;
  const auto show = [](const Tab& each, bool isChosen) {
    each.container->SetActive(isChosen);
    // The button of the chosen tab is not allowed, since its page is already open; the other two
    // are.
    Allow(each.button, !isChosen);
  };
  show(contact, tab == SettingsPopupTab::Contact);
  show(settings, tab == SettingsPopupTab::Settings);
  show(social, tab == SettingsPopupTab::Social);
  ShowPushNotifications();
}

void SettingsPopup::ShowPushNotifications() {
  // Asked again at each change of tab and each return to the app, because the answer can change
  // outside this popup.
  Switch(enablePushNotificationsButton, IExternalServicesManager::Instance()->MayOfferPushNotifications());
}

void SettingsPopup::OnApplicationFocus(bool focused) {
  if (focused) ShowPushNotifications();
}

// What is shown over it

void SettingsPopup::ShowOver(const Ref<View>& view) {
  // An overlay that is already there or on its way is not shown a second time.
  if (view->ShownOrShowing()) return;
  view->Show();
  if (dialogUnderlay) dialogUnderlay->Show();
}

void SettingsPopup::OverlayHidingHandler(Foundation::IVisualComponent&) {
  if (dialogUnderlay) dialogUnderlay->Hide();
}

void SettingsPopup::PlayerIdHandler(Button&) {
  // The number is copied even where there is no notice to say so.
  Platform::Device::CopyToClipboard(Player()->AccountId());
  if (!playerIDNotification) return;
  // Off and on again starts the notice afresh when the player taps while it still shows; on alone
  // would change nothing then.
  playerIDNotification->Owner().SetActive(false);
  playerIDNotification->Owner().SetActive(true);
}

// Nothing leads away from the farewell: the server has hung up, and behind it lies a lobby in which nothing works.
void SettingsPopup::HandleBackKey() {
  if (!accountDeletedDialog->ShownOrShowing()) PopupComponent::HandleBackKey();
}

void SettingsPopup::DeletionAnsweredHandler(Foundation::IVisualComponent&) {
  // Only a CloseMethod of true deletes the account. A dialog that was closed without an answer
  // holds no value, and that counts as no.
  if (accountConfirmDeleteDialog->CloseMethod.value_or(false)) DeleteAccountEvent();
}

// Asked once each time: the answer may get lost.
void SettingsPopup::SelfExcludeHandler(Button&) {
  awaitsServer = false;
  ShowOver(selfExcludePopup);
}

void SettingsPopup::DurationSelectedHandler(std::int64_t duration) {
  // The first confirmation sets awaitsServer and goes out; further ones are dropped until
  // SelfExcludeHandler opens the page again and clears it.
  if (!std::exchange(awaitsServer, true)) SelfExcludeDurationSelectedEvent(duration);
}

void SettingsPopup::ShowSelfExclusionDialog() {
  // The page goes first, because its hiding takes the underlay away and ShowOver then brings it
  // back. The other way round the dialog would lose its underlay. When the player closes that
  // dialog, SelfExclusionReadHandler hides the whole popup.
  if (selfExcludePopup->ShownOrShowing()) selfExcludePopup->Hide();
  ShowOver(selfExcludeActiveDialog);
}

void SettingsPopup::ConfirmationFailed() {
  // Hidden before the dialog for the same reason. To try again the player opens the page anew,
  // which lets a confirmation through once more.
  selfExcludePopup->Hide();
  ShowDialog(AccountDialog::DialogType::UnknownError);
}

void SettingsPopup::ChangeFailed() {
  // The tick has already changed the box on the screen, so it is drawn from the model again before
  // the error is shown.
  ShowAccount();
  ShowDialog(AccountDialog::DialogType::UnknownError);
}

void SettingsPopup::ShowDialog(AccountDialog::DialogType type) {
  // The type is set before the dialog appears. If it is already open, ShowOver does nothing, but
  // the new type has still been set.
  accountDynamicDialog->SetDialogType(type);
  ShowOver(accountDynamicDialog);
}

}  // namespace Vorq::Casino
