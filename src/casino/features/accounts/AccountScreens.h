#pragma once

#include "casino/buttons/Tooltips.h"
#include "casino/model/AccountScreenType.h"
#include "casino/popups/PopupComponent.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/Switch.h"
#include "engine/text/TextInput.h"

// The pages of the account popup. Each takes its input, and says when it is complete; what becomes of it is the popup's
// business.
namespace Vorq::Casino {

class AccountScreen : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  Casino::AccountScreenType AccountScreenType() const { return accountScreenType; }
  bool IsCancelAllowed() const { return isCancelAllowed; }
  void ShowCloseButton(bool show);
  void ShowGuestButton(bool show);

  // While the server thinks about the input.
  virtual void DisableInteraction() { SetInteraction(false); }
  virtual void EnableInteraction() { SetInteraction(true); }

  Event<> GoToPrivacy, GoToTerms, PlayAsGuestEvent;

 protected:
  using Button = Foundation::IAnalyticButton;
  using ButtonRef = Ref<Foundation::AnalyticButton>;

  void OnCreated() override;

 private:
  void SetInteraction(bool enable);
  void PrivacyClickHandler(Button&) { GoToPrivacy(); }
  void TermsClickHandler(Button&) { GoToTerms(); }
  void GuestClickHandler(Button&) { PlayAsGuestEvent(); }

  Casino::AccountScreenType accountScreenType = Casino::AccountScreenType::None;
  ButtonRef guestButton, privacyButton, termsButton;
  bool isCancelAllowed = false;
};

// Something to fill in. It can be sent once nothing is empty any more.
class AccountForm : public AccountScreen {
 public:
  void DisableInteraction() override;
  void EnableInteraction() override;
  void ResetInput();

 protected:
  void OnCreated() override;
  // The templates of some screens leave out what they do not need.
  virtual std::vector<Ref<TextInput>> Inputs() const = 0;
  virtual ButtonRef SubmitButton() const = 0;
  virtual void Submit() = 0;
  virtual void ValidateInput();

 private:
  void TextChangedHandler(const std::string&) { ValidateInput(); }
  void SubmitClickHandler(Button&) { Submit(); }
};

// Signs in with e-mail and password. A template with a label in place of the first input is for a known address.
class EmailLoginScreen final : public AccountForm {
 public:
  void Describe(Fields& fields) override;
  void SetEmailAddress(const std::string& email);

  Event<EmailLoginScreen&, const std::string& /*email*/> ForgotPassword;
  Event<EmailLoginScreen&, const std::string& /*email*/, const std::string& /*password*/> SubmitForm;

 protected:
  void OnCreated() override;
  std::vector<Ref<TextInput>> Inputs() const override { return {emailInputText, passwordInputText}; }
  ButtonRef SubmitButton() const override { return loginButton; }
  void Submit() override { SubmitForm(*this, Email(), passwordInputText->Text()); }

 private:
  std::string Email() const { return emailInputText ? emailInputText->Text() : email; }
  void ForgotPasswordClickHandler(Button&) { ForgotPassword(*this, Email()); }

  Ref<Label> currentEmailAddressText;
  Ref<TextInput> emailInputText, passwordInputText;
  ButtonRef forgotPasswordButton, loginButton;
  std::string email;
  std::string wordsAroundAddress;  // "Signed up as %DT%", where the content has some
};

// Something that is typed twice, so that there is no mistake in it.
class EntryConfirmationForm : public AccountForm {
 public:
  void Describe(Fields& fields) override;

  Event<EntryConfirmationForm&, const std::string& /*entry*/, const std::string& /*confirmation*/> SubmitForm;

 protected:
  std::vector<Ref<TextInput>> Inputs() const override { return {inputText, confirmInputText}; }
  ButtonRef SubmitButton() const override { return submitButton; }
  void Submit() override { SubmitForm(*this, inputText->Text(), confirmInputText->Text()); }

 private:
  Ref<TextInput> inputText, confirmInputText;
  ButtonRef submitButton;
};

// The password for a new address. Whoever turns back here is asked once more.
class AddPasswordScreen final : public EntryConfirmationForm {
 public:
  void Describe(Fields& fields) override;
  void SetEmailAddress(const std::string& email) { emailText->text = email; }

 protected:
  void CloseClickHandler(Button&) override { DispatchCloseClickEvent(); }

 private:
  Ref<Label> emailText;
};

// A new password in place of the one that the player knows.
class PasswordEntryConfirmationForm final : public EntryConfirmationForm {
 public:
  void Describe(Fields& fields) override;
  void SetEmailAddress(const std::string& email) { emailText->text = email; }
  std::string CurrentPassword() const { return passwordText ? passwordText->Text() : ""; }

 protected:
  std::vector<Ref<TextInput>> Inputs() const override;

 private:
  Ref<Label> emailText;
  Ref<TextInput> passwordText;
};

class ForgotPasswordScreen final : public AccountForm {
 public:
  void Describe(Fields& fields) override;
  void SetEmailAddress(const std::string& email) { emailInputText->SetText(email); }

  Event<ForgotPasswordScreen&, const std::string& /*email*/> ForgotPassword;

 protected:
  std::vector<Ref<TextInput>> Inputs() const override { return {emailInputText}; }
  ButtonRef SubmitButton() const override { return submitButton; }
  void Submit() override { ForgotPassword(*this, emailInputText->Text()); }

 private:
  Ref<TextInput> emailInputText;
  ButtonRef submitButton;
};

// The player has mail.
class VerifyEmailScreen final : public AccountScreen {
 public:
  void Describe(Fields& fields) override;
  void SetEmailAddress(const std::string& email) { emailText->text = email; }

  Event<> Continue, ResendEmail;

 protected:
  void OnCreated() override;

 private:
  void ContinueClickHandler(Button&) { Continue(); }
  void ResendClickHandler(Button&) { ResendEmail(); }

  Ref<Label> emailText;
  ButtonRef continueButton, resendEmailButton;
};

// The ways to another account.
class SwitchAccountScreen final : public AccountScreen {
 public:
  void Describe(Fields& fields) override;

  // That of Apple is not offered.
  void ShowAppleLogin(bool /*show*/) { Switch(appleLoginButton, false); }
  void ShowEmailLogin(bool show) { Switch(emailLoginButton, show); }
  void ShowFacebookLogin(bool show) { Switch(facebookLoginButton, show); }
  void ShowSmsLogin(bool show) { Switch(smsLoginButton, show); }

  Event<> AppleLogin, EmailLogin, FacebookLogin, SmsLogin;

 protected:
  void OnCreated() override;

 private:
  void AppleClickHandler(Button&) { AppleLogin(); }
  void EmailClickHandler(Button&) { EmailLogin(); }
  void FacebookClickHandler(Button&) { FacebookLogin(); }
  void SmsClickHandler(Button&) { SmsLogin(); }

  ButtonRef appleLoginButton, emailLoginButton, facebookLoginButton, smsLoginButton;
};

// A country and a phone number, of which only the digits stay.
class PhoneForm : public AccountForm {
 public:
  void Describe(Fields& fields) override;
  // What a confirmed number brings.
  virtual void SetCoinAmount(std::int64_t coinAmount);

 protected:
  std::vector<Ref<TextInput>> Inputs() const override { return {countryCodeText, phoneNumberText}; }
  ButtonRef SubmitButton() const override { return submitButton; }
  void ValidateInput() override;

  Ref<TextInput> countryCodeText, phoneNumberText;

 private:
  Ref<CoinAmountTooltip> giftBoxSmsTooltip;
  ButtonRef submitButton;
};

// Asks for a phone number, or only whether messages may be sent to it.
class PromptSmsScreen final : public PhoneForm {
 public:
  void Describe(Fields& fields) override;
  void SetCoinAmount(std::int64_t coinAmount) override;

  Event<PromptSmsScreen&, const std::string& /*countryCode*/, const std::string& /*number*/, bool /*optIn*/> SubmitForm;
  Event<PromptSmsScreen&, bool /*optIn*/> SubmitOptIn;

 protected:
  void Submit() override;

 private:
  Ref<PlaceholderNumberText> coinAmountText;
};

class SmsEntryScreen final : public PhoneForm {
 public:
  Event<const std::string& /*countryCode*/, const std::string& /*number*/, bool /*sendPromotions*/> SubmitForm;

 protected:
  void Submit() override { SubmitForm(countryCodeText->Text(), phoneNumberText->Text(), false); }
};

// The code from the message. Another one can be had after a while.
class SmsCodeEntryScreen final : public AccountForm {
 public:
  void Describe(Fields& fields) override;

  void SetNumber(const std::string& value) { number = value; }
  // By the server's clock, in milliseconds.
  void SetResendCode(std::int64_t expiryTime);

  Event<const std::string& /*number*/> ResendCode;
  Event<const std::string& /*number*/, const std::string& /*code*/> SubmitForm;

 protected:
  void OnCreated() override;
  std::vector<Ref<TextInput>> Inputs() const override { return {codeText}; }
  ButtonRef SubmitButton() const override { return submitButton; }
  void Submit() override {
    if (!number.empty()) SubmitForm(number, codeText->Text());
  }

 private:
  void ShowResendCodeButton(bool show);
  void TimeExpiredHandler() { ShowResendCodeButton(true); }
  void ResendClickHandler(Button&) { ResendCode(number); }

  Ref<TextInput> codeText;
  Ref<CountdownClock> countdownClock;
  Ref<SceneObject> countdownContainer;
  ButtonRef resendCodeButton, submitButton;
  std::string number;  // as the server writes it
};

// Shows the number once more before a message goes there.
class SmsConfirmationScreen final : public AccountScreen {
 public:
  void Describe(Fields& fields) override;

  void SetData(const std::string& countryCode, const std::string& number, bool sendPromotions);
  // American numbers are written in groups.
  void SetIsoCode(const std::string& isoCode);

  Event<const std::string& /*countryCode*/, const std::string& /*number*/, bool /*sendPromotions*/> SubmitForm;

 protected:
  void OnCreated() override;

 private:
  void SubmitClickHandler(Button&);

  Ref<Label> smsText;
  ButtonRef submitButton;
  std::string countryCode, number;
  bool sendPromotions = false;
};

}  // namespace Vorq::Casino
