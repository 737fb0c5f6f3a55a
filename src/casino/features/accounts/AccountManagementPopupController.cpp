/*
 * Turns the wishes of the account popup into server requests, and the server's answers into the
 * next screen, a dialog or the end of the popup. Init connects both sides: the popup's events lead
 * to small handlers that send, and two events of the casino model bring back answers and errors.
 * An answer is known by its command name alone, not by the request it belongs to, so what has to
 * last from one step to the next is kept in fields. The most important are the account's address,
 * the address typed last and the step that ends the visit.
 */
#include "AccountEvents.h"
#include "AccountManagementPopup.h"
#include "base/AppSettings.h"
#include "base/commands/Session.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/account/AddEmailRequest.h"
#include "network/requests/account/AddSmsRequest.h"
#include "network/requests/account/CheckEmailRequest.h"
#include "network/requests/account/ForgotPasswordRequest.h"
#include "network/requests/account/ResendVerificationEmailRequest.h"
#include "network/requests/account/SmsPromotionsRequest.h"
#include "network/requests/account/UpdatePasswordRequest.h"
#include "network/requests/account/ValidateSmsRequest.h"
#include "network/requests/account/VerifySmsRequest.h"
#include "network/requests/login/EmailLoginRequest.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using Integration::INetworkManager;
using Integration::TextOf;
using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::IPanelRemote;

// Asks the server what the player wants of his account, and shows what it says.
class AccountManagementPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;

 protected:
  void OnDestroyed() override;

 private:
  using Popup = AccountManagementPopup;
  using Dialog = AccountDialog::DialogType;
  using Screen = Casino::AccountScreenType;
  static Ref<IPlayerModel> Player() { return ICasinoModel::Instance()->PlayerModel(); }

  void ListenToPopup();
  void SetUp(const TriggerAccountManagementScreenEvent& event);
  void OfferLogins(const std::vector<LoginType>& types);
  void SetEmailAddress(const std::string& email);
  // Each screen opened this way is stacked and may be closed, so the player can go back to the one
  // before it.
  void ShowNext(Screen screen) { popup->ShowAccountScreen(screen, true, true); }

  // What the player wants
  void SubmitLoginHandler(const std::string& email, const std::string& password) {
    // Success comes back as a login and failure as the command LoginEmail.
    INetworkManager::Send(Integration::EmailLoginRequest(email, password));
  }
  void CheckIfEmailExistsHandler(const std::string& email) {
    validatedEmailAddress = email;
    INetworkManager::Send(Integration::CheckEmailRequest(email));
  }
  void CreateEmailAccountHandler(const std::string& password) {
    INetworkManager::Send(Integration::AddEmailRequest(validatedEmailAddress, password));
  }
  void ForgotPasswordHandler(const std::string& email) {
    // Becomes the account's address only when the server agrees; an error leaves
    // currentEmailAddress as it was.
    validatedEmailAddress = email;
    INetworkManager::Send(Integration::ForgotPasswordRequest(email));
  }
  void UpdatePasswordHandler(const std::string& password, const std::string& newPassword) {
    // The form gives no address, so the request relies on SetEmailAddress having been called with
    // the right one, after a forgotten password as well.
    INetworkManager::Send(Integration::UpdatePasswordRequest(currentEmailAddress, password, newPassword));
  }
  void ResendVerificationEmailHandler() {
    INetworkManager::Send(Integration::ResendVerificationEmailRequest(currentEmailAddress));
  }
  void ValidateSmsHandler(const std::string& countryCode, const std::string& number) {
    INetworkManager::Send(Integration::ValidateSmsRequest(countryCode, number));
  }
  void AddSmsHandler(const std::string& countryCode, const std::string& number, bool sendPromotions) {
    // The answer may write it in another way.
    for (auto* const screen : popup->Screens<SmsCodeEntryScreen>()) screen->SetNumber(countryCode + number);
    INetworkManager::Send(Integration::AddSmsRequest(countryCode, number, sendPromotions, verifyNumber));
  }
  void ResendSmsCodeHandler(const std::string& number) {
    // The number is whole here, with its country code in it, unlike in AddSmsHandler. AwaitCode
    // takes the answer and stays on the code screen.
    INetworkManager::Send(Integration::AddSmsRequest(number, verifyNumber));
  }
  void VerifySmsHandler(const std::string& number, const std::string& code) {
    // Set before sending, so that the answer finds it in place. It is not cleared on an error; the
    // next attempt sets it again.
    lastStep = ServerCommands::VerifySms;
    INetworkManager::Send(Integration::VerifySmsRequest(number, code));
  }
  void AddOptInHandler(bool optIn) {
    // Here too success ends the visit, as the player has nothing more to enter.
    lastStep = ServerCommands::SmsPromotions;
    INetworkManager::Send(Integration::SmsPromotionsRequest(optIn));
  }
  // An account with a verified address already has its sign-in, so the player is asked about
  // switching; otherwise he is led to add an address.
  void EmailLoginHandler() { ShowNext(Player()->EmailVerified() ? Screen::EmailSwitchAccount : Screen::EmailSignUp); }
  void SmsLoginHandler() { ShowNext(Screen::SmsEntry); }
  // No request is sent from here. The event is queued, and the answer to the login arrives like
  // that of any other.
  void FacebookLoginHandler() { Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false)); }
  void GoToPrivacyHandler() { Platform::Device::OpenLink(Integration::AppSettings::deployment.PrivacyPageUrl); }
  void GoToTermsHandler() { Platform::Device::OpenLink(Integration::AppSettings::deployment.TermsOfServicePageUrl); }
  void SwitchToPortraitHandler();

  // What the server says
  void NetworkDataReceivedHandler(const INetworkData& message);
  void NetworkDataErrorHandler(const INetworkData& message);
  void ConfirmNumber(const INetworkData& data);
  void AwaitCode(const INetworkData& data);

  Ref<Popup> popup;
  Ref<IPanelRemote> portraitModePanelRemote;
  std::string currentEmailAddress;    // of the account
  std::string validatedEmailAddress;  // the one that the player has typed last
  std::string lastStep;               // after which nothing is left to do; the settings send such requests, too
  // Taken from the event that opened the popup and sent with both kinds of AddSmsRequest, so that
  // a code sent again follows the same rule as the first.
  bool verifyNumber = false;
};

static const PopupControllerFor<AccountManagementPopupController> accounts(
    PopupLayerComponentType::AccountManagementScreen);

void AccountManagementPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool isRootLevel,
                                            Counted<IEventData> event) {
  PopupComponentController::Init(popupComponent, isRootLevel, event);
  popup = popupComponent.As<Popup>();
  // Stops before any listener is added, as the handlers use popup without checking it.
  if (!popup) return LogIncompatibleComponentError();
  const auto models = ICasinoModel::Instance();
  // Answers to requests from other parts of the game arrive here as well, so the handlers must
  // look at the command and at the screen on display before they act.
  models->NetworkDataReceivedEvent.Add(this, &AccountManagementPopupController::NetworkDataReceivedHandler);
  models->NetworkDataErrorEvent.Add(this, &AccountManagementPopupController::NetworkDataErrorHandler);
  ListenToPopup();
  // Comes before SetUp, so that the screens know the account's address whichever of them is opened
  // first.
  SetEmailAddress(Player()->EmailAddress());
  for (auto* const screen : popup->Screens<PhoneForm>()) screen->SetCoinAmount(Player()->SmsVerificationReward());
  // Without an event of this class the popup keeps its own initial screen and its layout's
  // buttons, and verifyNumber stays false. The initial screen has to be set before the popup is
  // shown, since it is read at that time.
  if (const auto wish = event.As<TriggerAccountManagementScreenEvent>()) SetUp(*wish);
}

void AccountManagementPopupController::ListenToPopup() {
  using This = AccountManagementPopupController;
  popup->SubmitLogin.Add(this, &This::SubmitLoginHandler);
  popup->CheckIfEmailExists.Add(this, &This::CheckIfEmailExistsHandler);
  popup->CreateEmailAccount.Add(this, &This::CreateEmailAccountHandler);
  popup->ForgotPassword.Add(this, &This::ForgotPasswordHandler);
  popup->UpdatePassword.Add(this, &This::UpdatePasswordHandler);
  popup->ResendVerificationEmail.Add(this, &This::ResendVerificationEmailHandler);
  popup->ValidateSms.Add(this, &This::ValidateSmsHandler);
  popup->AddSms.Add(this, &This::AddSmsHandler);
  popup->ResendSmsCode.Add(this, &This::ResendSmsCodeHandler);
  popup->VerifySms.Add(this, &This::VerifySmsHandler);
  popup->AddOptIn.Add(this, &This::AddOptInHandler);
  popup->EmailLogin.Add(this, &This::EmailLoginHandler);
  popup->FacebookLogin.Add(this, &This::FacebookLoginHandler);
  popup->SmsLogin.Add(this, &This::SmsLoginHandler);
  popup->GoToPrivacy.Add(this, &This::GoToPrivacyHandler);
  popup->GoToTerms.Add(this, &This::GoToTermsHandler);
  popup->SwitchToPortraitModeEvent.Add(this, &This::SwitchToPortraitHandler);
}

void AccountManagementPopupController::SetUp(const TriggerAccountManagementScreenEvent& event) {
  verifyNumber = event.VerifyNumber;
  for (auto* const screen : popup->Screens<AccountScreen>()) {
    // Some questions must be answered. Whether one may pass these is up to their layouts.
    const bool isPrompt =
        dynamic_cast<PromptSmsScreen*>(screen) || screen->AccountScreenType() == AccountScreenType::EmailSwitchAccount;
    if (!isPrompt) screen->ShowGuestButton(event.IsGuestLoginAllowed);
  }
  // A list in the event goes before the player's own. An empty one means that the event has no
  // opinion, not that no login is allowed.
  OfferLogins(event.EnabledLoginTypes.empty() ? Player()->EnabledLoginTypes() : event.EnabledLoginTypes);
  // The server may open the code screen directly. Then nothing was typed in this visit, and the
  // number can come only from the event.
  for (auto* const screen : popup->Screens<SmsCodeEntryScreen>()) screen->SetNumber(event.LastFormattedNumber);
  popup->SetInitialScreen(AccountScreenTypes::ConvertStringToEnum(event.DefaultScreen), event.IsCancelAllowed);
}

void AccountManagementPopupController::OfferLogins(const std::vector<LoginType>& types) {
  const auto isOffered = [&](LoginType type) { return std::find(types.begin(), types.end(), type) != types.end(); };
  for (auto* const screen : popup->Screens<SwitchAccountScreen>()) {
    // Each button is set either way, so nothing is left to the layout. An empty list hides all
    // four.
    screen->ShowAppleLogin(isOffered(LoginType::Apple));
    screen->ShowEmailLogin(isOffered(LoginType::Email));
    screen->ShowFacebookLogin(isOffered(LoginType::Facebook));
    screen->ShowSmsLogin(isOffered(LoginType::SMS));
  }
}

// Keeps the address for later requests and the screens in step with each other. Setting the field
// alone would leave the screens with the old address.
void AccountManagementPopupController::SetEmailAddress(const std::string& email) {
  currentEmailAddress = email;
  for (auto* const screen : popup->Screens<AddPasswordScreen>()) screen->SetEmailAddress(email);
  for (auto* const screen : popup->Screens<PasswordEntryConfirmationForm>()) screen->SetEmailAddress(email);
  for (auto* const screen : popup->Screens<EmailLoginScreen>()) screen->SetEmailAddress(email);
  for (auto* const screen : popup->Screens<VerifyEmailScreen>()) screen->SetEmailAddress(email);
}

// The panel of the popups lies; the popup moves to one that goes by the whole screen.
void AccountManagementPopupController::SwitchToPortraitHandler() {
  const auto panels = ICabinetManager::Instance()->PanelLayoutManager();
  // The remote is kept in a field because OnDestroyed has to give the panel back.
  portraitModePanelRemote = panels->RequestControl("ScreenSpace_Back", panels->RequestUnboundControl());
  portraitModePanelRemote->AddContent(popup->Owner());
}

// Leaves that panel to the next one. It ends as soon as the popup is hidden.
void AccountManagementPopupController::OnDestroyed() {
  // Empty if the display was upright from the start, since SwitchToPortraitHandler then never ran.
  if (portraitModePanelRemote) portraitModePanelRemote->UnBind(Integration::CabinetInterface::UnbindBehavior::PowerOff);
  PopupComponentController::OnDestroyed();
}

void AccountManagementPopupController::NetworkDataReceivedHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (Integration::IsLogin(command)) {
    // An answer without an address must not wipe out the one already known.
    if (const std::string email = TextOf(data["player"]["loginEmail"]); !email.empty()) SetEmailAddress(email);
    const Screen shown = popup->CurrentScreenType();
    const bool isSignIn = shown == Screen::EmailSignIn || shown == Screen::EmailSignInExists;
    // A login can also happen while the player is busy elsewhere, for instance entering a number.
    // It closes the popup only on the screens where signing in was the aim.
    if (isSignIn || shown == Screen::EmailSwitchAccount) popup->Hide();
  } else if (command == ServerCommands::AuthenticateUser) {
    popup->EnableInteraction();  // the answer for which a screen waits may be lost
  } else if (command == ServerCommands::CheckEmail) {
    // If the server does not say, the address counts as taken, and the player is asked to sign in
    // rather than to choose a new password.
    const bool isAvailable = Integration::ValueOr(data["available"], false);
    for (auto* const screen : popup->Screens<AddPasswordScreen>()) screen->SetEmailAddress(validatedEmailAddress);
    for (auto* const screen : popup->Screens<EmailLoginScreen>()) {
      // Only the screen for a known address gets what was typed. The plain sign-in keeps the
      // address of the account.
      if (screen->AccountScreenType() == Screen::EmailSignInExists) screen->SetEmailAddress(validatedEmailAddress);
    }
    ShowNext(isAvailable ? Screen::EmailPasswordSet : Screen::EmailSignInExists);
  } else if (command == ServerCommands::AddEmail) {
    // Uses the address as the server returns it, so that a verification letter sent again goes to
    // the one it has stored.
    SetEmailAddress(TextOf(data["email"]));
    ShowNext(Screen::EmailVerify);
  } else if (command == ServerCommands::ResendVerificationEmail) {
    popup->ShowDialog(Dialog::VerificationEmailSent);
  } else if (command == ServerCommands::ForgotPassword) {
    SetEmailAddress(validatedEmailAddress);  // whose password is changed next, also on a device that does not know him
    // Closing this dialog makes the popup open the screen for a new password, which is why the
    // address had to be set first.
    popup->ShowDialog(Dialog::PasswordReset);
  } else if (command == ServerCommands::UpdatePassword) {
    popup->ShowDialog(Dialog::PasswordUpdated);
  } else if (command == ServerCommands::ValidateSms) {
    ConfirmNumber(data);
  } else if (command == ServerCommands::AddSms) {
    AwaitCode(data);
  } else if (!lastStep.empty() && command == lastStep) {
    // VerifySms and SmsPromotions have no branch of their own and end here. The same command sent
    // by others does not close the popup unless this visit has sent it too. The test for empty
    // keeps a message without a command from matching before any last step was taken.
    popup->Hide();
  }
}

// Serves the answer to ValidateSms and its error alike; in both cases the player looks over the
// number himself.
void AccountManagementPopupController::ConfirmNumber(const INetworkData& data) {
  for (auto* const screen : popup->Screens<SmsConfirmationScreen>()) screen->SetIsoCode(TextOf(data["isoCode"]));
  ShowNext(Screen::SmsConfirmation);
}

void AccountManagementPopupController::AwaitCode(const INetworkData& data) {
  for (auto* const screen : popup->Screens<SmsCodeEntryScreen>()) {
    // An answer that brings no formatted number leaves the one that AddSmsHandler has set.
    if (data["formatted"]) screen->SetNumber(TextOf(data["formatted"]));
    screen->SetResendCode(Integration::ValueOr(data["nextCodeRequestTime"], std::int64_t{0}));
  }
  const Screen shown = popup->CurrentScreenType();
  // No next step means that no code is needed, and the popup is done. On the code screen it means
  // something else: the answer belongs to a code that was asked for again, and the popup must
  // stay.
  if (!data["nextStep"] && shown != Screen::SmsCodeEntry) return popup->Hide();  // the number counts as it is
  const Screen next = data["nextStep"] ? AccountScreenTypes::ConvertStringToEnum(TextOf(data["nextStep"])) : shown;
  // Without this the code screen would be stacked upon itself, and closing it would lead to the
  // same screen. It was locked when the code was requested, so it is freed here.
  if (next == shown) return popup->EnableInteraction();  // another code is on its way
  // The dialog explains why an address is asked for instead of a code. SmsConfirmation is stacked
  // beneath the sign-up, so closing the sign-up ends the visit and does not return to the number.
  if (next == Screen::EmailSignUp) popup->ShowDialog(Dialog::InternationalNumberEmailSignUp);
  ShowNext(next);
}

static AccountDialog::DialogType DialogFor(const std::string& error) {
  using enum AccountDialog::DialogType;
  // A text that names none of the known errors becomes None and ends in the dialog for unknown
  // errors, so the player is told something in any case.
  switch (Integration::FromServerText(error, SmsResponseType::None)) {
    case SmsResponseType::CodeInvalidCanRetry:
      return CodeInvalidCanRetry;
    case SmsResponseType::CodeInvalidHasEmail:
      return CodeInvalidHasEmail;
    case SmsResponseType::CodeInvalidNoEmail:
      return CodeInvalidNoEmail;
    case SmsResponseType::PhoneParseError:
      return PhoneNumberInvalid;
    default:
      return UnknownError;
  }
}

// Closing the dialog gives the player his screen back.
void AccountManagementPopupController::NetworkDataErrorHandler(const INetworkData& message) {
  // Errors of commands not listed below bring up nothing. A screen that waits for such an answer
  // is freed by the popup itself after its time has run out.
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::LoginEmail) {
    popup->ShowDialog(Dialog::EmailLoginFailed);
  } else if (command == ServerCommands::AddEmail) {
    // The password typed for the new account is of no use for one that exists already, so it is
    // cleared before the player is sent to sign in.
    for (auto* const screen : popup->Screens<AddPasswordScreen>()) screen->ResetInput();
    ShowNext(Screen::EmailSignIn);
    popup->ShowDialog(Dialog::EmailAlreadyExists);
  } else if (command == ServerCommands::ForgotPassword) {
    popup->ShowDialog(Dialog::EmailNotFound);
  } else if (command == ServerCommands::UpdatePassword) {
    popup->ShowDialog(Dialog::PasswordIncorrect);
  } else if (command == ServerCommands::AddSms || command == ServerCommands::VerifySms) {
    // Both steps share one set of error codes. A wrong code that can be retried leaves the player
    // on his screen, while the two for a code that cannot lead to the sign-up by address when the
    // dialog closes.
    popup->ShowDialog(DialogFor(TextOf(message["data"]["errorCode"])));
  } else if (command == ServerCommands::ValidateSms) {
    // A number that the check refuses is still put before the player. If he confirms it, the
    // answer to AddSms decides, and its error does bring up a dialog.
    ConfirmNumber(message["data"]);
  } else if (command == ServerCommands::CheckEmail || command == ServerCommands::ResendVerificationEmail ||
             command == ServerCommands::SmsPromotions || command == ServerCommands::UpdateProfile) {
    popup->ShowDialog(Dialog::UnknownError);
  }
}

}  // namespace Vorq::Casino
