#include "AccountScreens.h"

#include "base/commands/players/Account.h"
#include "casino/buttons/RestingButton.h"
#include "engine/text/Characters.h"
#include "engine/text/Format.h"

namespace Vorq::Casino {

static const Registered<AccountScreen> registeredAccountScreen;
static const Registered<EmailLoginScreen> registeredEmailLoginScreen;
static const Registered<EntryConfirmationForm> registeredEntryConfirmationForm;
static const Registered<AddPasswordScreen> registeredAddPasswordScreen;
static const Registered<PasswordEntryConfirmationForm> registeredPasswordEntryConfirmationForm;
static const Registered<ForgotPasswordScreen> registeredForgotPasswordScreen;
static const Registered<VerifyEmailScreen> registeredVerifyEmailScreen;
static const Registered<SwitchAccountScreen> registeredSwitchAccountScreen;
static const Registered<PromptSmsScreen> registeredPromptSmsScreen;
static const Registered<SmsEntryScreen> registeredSmsEntryScreen;
static const Registered<SmsCodeEntryScreen> registeredSmsCodeEntryScreen;
static const Registered<SmsConfirmationScreen> registeredSmsConfirmationScreen;

// All of them

void AccountScreen::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(accountScreenType, guestButton, privacyButton, termsButton));
}

void AccountScreen::OnCreated() {
  PopupComponent::OnCreated();
  if (guestButton) guestButton->ClickEvent.Add(this, &AccountScreen::GuestClickHandler);
  if (privacyButton) privacyButton->ClickEvent.Add(this, &AccountScreen::PrivacyClickHandler);
  if (termsButton) termsButton->ClickEvent.Add(this, &AccountScreen::TermsClickHandler);
}

void AccountScreen::ShowCloseButton(bool show) {
  isCancelAllowed = show;
  Switch(closeButton, show);
}

void AccountScreen::ShowGuestButton(bool show) { Switch(guestButton, show); }

void AccountScreen::SetInteraction(bool enable) {
  for (const ButtonRef& button : {closeButton, guestButton, privacyButton, termsButton}) Allow(button, enable);
}

// Forms

void AccountForm::OnCreated() {
  AccountScreen::OnCreated();
  for (const auto& input : Inputs()) {
    if (input) input->TextChanged.Add(this, &AccountForm::TextChangedHandler);
  }
  SubmitButton()->ClickEvent.Add(this, &AccountForm::SubmitClickHandler);
  ValidateInput();
}

void AccountForm::ValidateInput() {
  const auto inputs = Inputs();
  const bool isComplete =
      std::all_of(inputs.begin(), inputs.end(), [](const auto& input) { return !input || !input->Text().empty(); });
  Allow(SubmitButton(), isComplete);
}

void AccountForm::ResetInput() {
  for (const auto& input : Inputs()) {
    if (input) input->SetText("");
  }
}

void AccountForm::DisableInteraction() {
  AccountScreen::DisableInteraction();
  for (const auto& input : Inputs()) {
    if (input) input->interactable = false;
  }
  Allow(SubmitButton(), false);
}

void AccountForm::EnableInteraction() {
  AccountScreen::EnableInteraction();
  for (const auto& input : Inputs()) {
    if (input) input->interactable = true;
  }
  ValidateInput();
}

// E-mail and password

void EmailLoginScreen::Describe(Fields& fields) {
  AccountForm::Describe(fields);
  fields(NAMED(currentEmailAddressText, emailInputText, forgotPasswordButton, loginButton, passwordInputText));
}

void EmailLoginScreen::OnCreated() {
  AccountForm::OnCreated();
  if (forgotPasswordButton) forgotPasswordButton->ClickEvent.Add(this, &EmailLoginScreen::ForgotPasswordClickHandler);
}

void EmailLoginScreen::SetEmailAddress(const std::string& address) {
  static constexpr std::string_view addressToken = "%DT%";
  if (address.empty()) return;
  email = address;
  if (!currentEmailAddressText) return;
  std::string& text = currentEmailAddressText->text;
  if (text.find(addressToken) != text.npos) wordsAroundAddress = text;
  text = wordsAroundAddress.empty() ? address : ReplaceAll(wordsAroundAddress, addressToken, address);
}

void EntryConfirmationForm::Describe(Fields& fields) {
  AccountForm::Describe(fields);
  fields(NAMED(inputText, confirmInputText, submitButton));
}

void AddPasswordScreen::Describe(Fields& fields) {
  EntryConfirmationForm::Describe(fields);
  fields(NAMED(emailText));
}

void PasswordEntryConfirmationForm::Describe(Fields& fields) {
  EntryConfirmationForm::Describe(fields);
  fields(NAMED(emailText, passwordText));
}

std::vector<Ref<TextInput>> PasswordEntryConfirmationForm::Inputs() const {
  auto inputs = EntryConfirmationForm::Inputs();
  inputs.push_back(passwordText);
  return inputs;
}

void ForgotPasswordScreen::Describe(Fields& fields) {
  AccountForm::Describe(fields);
  fields(NAMED(emailInputText, submitButton));
}

void VerifyEmailScreen::Describe(Fields& fields) {
  AccountScreen::Describe(fields);
  fields(NAMED(emailText, continueButton, resendEmailButton));
}

void VerifyEmailScreen::OnCreated() {
  AccountScreen::OnCreated();
  continueButton->ClickEvent.Add(this, &VerifyEmailScreen::ContinueClickHandler);
  resendEmailButton->ClickEvent.Add(this, &VerifyEmailScreen::ResendClickHandler);
}

void SwitchAccountScreen::Describe(Fields& fields) {
  AccountScreen::Describe(fields);
  fields(NAMED(appleLoginButton, emailLoginButton, facebookLoginButton, smsLoginButton));
}

void SwitchAccountScreen::OnCreated() {
  AccountScreen::OnCreated();
  if (appleLoginButton) appleLoginButton->ClickEvent.Add(this, &SwitchAccountScreen::AppleClickHandler);
  if (emailLoginButton) emailLoginButton->ClickEvent.Add(this, &SwitchAccountScreen::EmailClickHandler);
  if (facebookLoginButton) facebookLoginButton->ClickEvent.Add(this, &SwitchAccountScreen::FacebookClickHandler);
  if (smsLoginButton) smsLoginButton->ClickEvent.Add(this, &SwitchAccountScreen::SmsClickHandler);
}

// Phone

void PhoneForm::Describe(Fields& fields) {
  AccountForm::Describe(fields);
  fields(NAMED(countryCodeText, giftBoxSmsTooltip, phoneNumberText, submitButton));
}

void PhoneForm::SetCoinAmount(std::int64_t coinAmount) {
  if (!giftBoxSmsTooltip) return;
  giftBoxSmsTooltip->SetCoinAmount(coinAmount);
  giftBoxSmsTooltip->Owner().SetActive(coinAmount > 0);
}

// Digits of whatever script become those that every phone company knows.
static std::string DigitsOf(const std::string& text, bool mayBeginWithPlus) {
  std::string digits;
  for (const char32_t letter : AllCharacters(text)) {
    if (mayBeginWithPlus && digits.empty() && letter == U'+') digits = "+";
    static constexpr char32_t zeros[] = {U'0', U'\u0660', U'\u06F0', U'\u0966', U'\uFF10'};
    for (const char32_t zero : zeros) {
      if (letter >= zero && letter < zero + 10) digits += static_cast<char>('0' + (letter - zero));
    }
  }
  return digits;
}

void PhoneForm::ValidateInput() {
  if (countryCodeText) countryCodeText->SetText(DigitsOf(countryCodeText->Text(), true));
  if (phoneNumberText) phoneNumberText->SetText(DigitsOf(phoneNumberText->Text(), false));
  AccountForm::ValidateInput();
}

void PromptSmsScreen::Describe(Fields& fields) {
  PhoneForm::Describe(fields);
  fields(NAMED(coinAmountText));
}

void PromptSmsScreen::SetCoinAmount(std::int64_t coinAmount) {
  PhoneForm::SetCoinAmount(coinAmount);
  if (coinAmountText) coinAmountText->SetText(coinAmount);
}

void PromptSmsScreen::Submit() {
  if (countryCodeText && phoneNumberText) {
    SubmitForm(*this, countryCodeText->Text(), phoneNumberText->Text(), false);
  } else {
    SubmitOptIn(*this, true);
  }
}

void SmsCodeEntryScreen::Describe(Fields& fields) {
  AccountForm::Describe(fields);
  fields(NAMED(codeText, countdownClock, countdownContainer, resendCodeButton, submitButton));
}

void SmsCodeEntryScreen::OnCreated() {
  AccountForm::OnCreated();
  countdownClock->TimeExpiredEvent.Add(this, &SmsCodeEntryScreen::TimeExpiredHandler);
  resendCodeButton->ClickEvent.Add(this, &SmsCodeEntryScreen::ResendClickHandler);
}

void SmsCodeEntryScreen::SetResendCode(std::int64_t expiryTime) {
  ShowResendCodeButton(false);
  CountDown(countdownClock, expiryTime);
}

void SmsCodeEntryScreen::ShowResendCodeButton(bool show) {
  resendCodeButton->SetActive(show);
  if (countdownContainer) countdownContainer->SetActive(!show);
}

void SmsConfirmationScreen::Describe(Fields& fields) {
  AccountScreen::Describe(fields);
  fields(NAMED(smsText, submitButton));
}

void SmsConfirmationScreen::OnCreated() {
  AccountScreen::OnCreated();
  submitButton->ClickEvent.Add(this, &SmsConfirmationScreen::SubmitClickHandler);
}

void SmsConfirmationScreen::SubmitClickHandler(Button&) {
  if (RestUntilAnswered(*submitButton, ServerCommands::AddSms)) SubmitForm(countryCode, number, sendPromotions);
}

void SmsConfirmationScreen::SetData(const std::string& country, const std::string& phoneNumber, bool promotions) {
  countryCode = country;
  number = phoneNumber;
  sendPromotions = promotions;
  smsText->text = countryCode + " " + number;
}

void SmsConfirmationScreen::SetIsoCode(const std::string& isoCode) {
  if (isoCode != "US" || number.size() < 10) return;
  smsText->text = countryCode + "  (" + number.substr(0, 3) + ") " + number.substr(3, 3) + "-" + number.substr(6);
}

}  // namespace Vorq::Casino
