#pragma once

#include <string>

namespace Vorq::Casino {

// The screens of the account popup.
enum class AccountScreenType {
  None,
  EmailForgotPassword,
  EmailPasswordSet,
  EmailPasswordUpdate,
  EmailSignIn,
  EmailSignInExists,
  EmailSignUp,
  EmailSwitchAccount,
  EmailVerify,
  SmsCodeEntry,
  SmsConfirmation,
  SmsDiscontinueForced,
  SmsDiscontinueIncentive,
  SmsEntry,
  SmsOptIn,
  SmsSecurityCheckUp,
  SmsSecurityCheckUpForced,
  SmsSecurityCheckUpGuest,
  SwitchAccount
};

struct AccountScreenTypes {
  // As the server calls them. None for an unknown text.
  static AccountScreenType ConvertStringToEnum(const std::string& type);
  static std::string ConvertEnumToString(AccountScreenType type);
};

// How the server has taken a phone number or a code. Its texts are these names.
enum class SmsResponseType {
  None,
  CodeInvalidCanRetry,
  CodeInvalidHasEmail,
  CodeInvalidNoEmail,
  CodeSent,
  CodeValidated,
  ConfigIssue,
  MissingInput,
  PhoneParseError,
  ReverificationTooSoon,
  UnknownError,
  UnverifiedInternational
};

}  // namespace Vorq::Casino
