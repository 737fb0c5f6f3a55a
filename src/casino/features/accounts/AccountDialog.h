#pragma once

#include "casino/buttons/BackKey.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// What the forms of an account have to say: what is wrong with the input, what the server thinks of it, whether the
// player is sure.
class AccountDialog final : public Foundation::AnimatedComponent, public virtual IBackKeyView {
 public:
  enum class DialogType {
    BirthdayInvalid,
    CodeInvalidCanRetry,
    CodeInvalidHasEmail,
    CodeInvalidNoEmail,
    ConfirmExit,
    ConfirmSwitch,
    EmailAdded,
    EmailAlreadyExists,
    EmailInvalid,
    EmailLoginFailed,
    EmailMatch,
    EmailMismatch,
    EmailNotFound,
    EmailUpdated,
    InternationalNumberEmailSignUp,
    PasswordIncorrect,
    PasswordLength,
    PasswordsMatch,
    PasswordMismatch,
    PasswordReset,
    PasswordUpdated,
    PhoneNumberInvalid,
    RequireValidEmailInstead,
    UnknownError,
    VerificationEmailSent
  };

  void Describe(Fields& fields) override;

  // Some of them name an address.
  void SetDialogType(DialogType type, const std::string& dynamicEmail = {});
  DialogType CurrentDialog() const { return currentDialog; }
  void HandleBackKey() override;

  // True for a yes, false for a no, and empty when there was nothing to answer.
  Event<DialogType, std::optional<bool>> DialogClosed;

 protected:
  void OnCreated() override;
  void ComponentHidden() override;

 private:
  void ConfigureDialogButtons(bool dismissable);
  void CancelClickHandler(Foundation::IAnalyticButton&) { Close(false); }
  void ConfirmClickHandler(Foundation::IAnalyticButton&) { Close(true); }
  void DismissClickHandler(Foundation::IAnalyticButton&) { Close({}); }
  void Close(std::optional<bool> answer);

  Ref<Foundation::AnalyticButton> cancelButton, confirmButton, dismissButton;
  Ref<Label> dialogText;
  DialogType currentDialog = DialogType::UnknownError;
  std::optional<bool> dialogAccepted;
};

}  // namespace Vorq::Casino
