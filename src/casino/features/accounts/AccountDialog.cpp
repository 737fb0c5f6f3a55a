#include "AccountDialog.h"

namespace Vorq::Casino {

static const Registered<AccountDialog> registeredAccountDialog;

static constexpr char emailToken[] = "$EMAIL_ADDRESS";

static const char* TextOfDialog(AccountDialog::DialogType type) {
  using enum AccountDialog::DialogType;
  switch (type) {
    case BirthdayInvalid:
      return "Birthday is invalid";
    case CodeInvalidCanRetry:
      return "Invalid code. Please try again.";
    case CodeInvalidHasEmail:
      return "Too many failed SMS attempts, please try again tomorrow.";
    case CodeInvalidNoEmail:
      return "Too many failed SMS attempts, please provide a valid email for verification.";
    case ConfirmExit:
      return "Are you sure?\n If you cancel without adding a password, your email will not be added to your account.";
    case ConfirmSwitch:
      return "Are you sure?\n Once you switch accounts you will lose all progress you've made so far with the current "
             "account.";
    case EmailAdded:
      return "$EMAIL_ADDRESS\nwas successfully added to your account.";
    case EmailAlreadyExists:
      return "Email account already exists.";
    case EmailInvalid:
      return "Not a valid email address.";
    case EmailLoginFailed:
      return "No account exists for that email address or password is incorrect.";
    case EmailMatch:
      return "New email matches current email.";
    case EmailMismatch:
      return "Emails do not match.";
    case EmailNotFound:
      return "No account exists for that email address.";
    case EmailUpdated:
      return "Your email address has been successfully changed.";
    case InternationalNumberEmailSignUp:
    case RequireValidEmailInstead:
      return "Since you've provided an international phone number, we require a valid email for verification instead.";
    case PasswordIncorrect:
      return "The password you entered is incorrect.";
    case PasswordLength:
      return "Password not long enough. Please enter a password that contains at least 6 characters.";
    case PasswordsMatch:
      return "New password matches current password.";
    case PasswordMismatch:
      return "Passwords do not match.";
    case PasswordReset:
      return "A reset password has been sent to the provided email address.";
    case PasswordUpdated:
      return "Your password has been successfully changed.";
    case PhoneNumberInvalid:
      return "Please enter a valid phone number.";
    case UnknownError:
      return "Something happened. Please try again.";
    case VerificationEmailSent:
      return "A new verification email has been sent.";
  }
  return "";
}

void AccountDialog::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(cancelButton, confirmButton, dismissButton, dialogText));
}

void AccountDialog::OnCreated() {
  AnimatedComponent::OnCreated();
  cancelButton->ClickEvent.Add(this, &AccountDialog::CancelClickHandler);
  confirmButton->ClickEvent.Add(this, &AccountDialog::ConfirmClickHandler);
  dismissButton->ClickEvent.Add(this, &AccountDialog::DismissClickHandler);
}

void AccountDialog::SetDialogType(DialogType type, const std::string& dynamicEmail) {
  currentDialog = type;
  const bool isQuestion = type == DialogType::ConfirmExit || type == DialogType::ConfirmSwitch;
  ConfigureDialogButtons(!isQuestion);
  if (dialogText) dialogText->text = ReplaceAll(TextOfDialog(type), emailToken, dynamicEmail);
}

void AccountDialog::ConfigureDialogButtons(bool dismissable) {
  dismissButton->SetActive(dismissable);
  cancelButton->SetActive(!dismissable);
  confirmButton->SetActive(!dismissable);
}

void AccountDialog::HandleBackKey() {
  if (!ClickByBackKey(dismissButton)) ClickByBackKey(cancelButton);
}

void AccountDialog::Close(std::optional<bool> answer) {
  dialogAccepted = answer;
  Hide();
}

void AccountDialog::ComponentHidden() {
  AnimatedComponent::ComponentHidden();
  DialogClosed(currentDialog, dialogAccepted);
}

}  // namespace Vorq::Casino
