#include "AccountScreenType.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

static constexpr std::string_view serverNames[] = {"None",
                                                   "EmailForgotPassword",
                                                   "EmailPasswordSet",
                                                   "EmailPasswordUpdate",
                                                   "EmailSignIn",
                                                   "EmailSignInExists",
                                                   "EmailSignUp",
                                                   "EmailSwitchAccount",
                                                   "EmailVerify",
                                                   "SmsCodeEntry",
                                                   "SmsConfirmation",
                                                   "DiscontinueForced",
                                                   "DiscontinueIncentive",
                                                   "SmsEntry",
                                                   "OptIn",
                                                   "SecurityCheckUp",
                                                   "SecurityCheckUpForced",
                                                   "SecurityCheckUpGuest",
                                                   "SwitchAccount"};

AccountScreenType AccountScreenTypes::ConvertStringToEnum(const std::string& type) {
  return Integration::FromServerText(serverNames, type, AccountScreenType::None);
}

std::string AccountScreenTypes::ConvertEnumToString(AccountScreenType type) {
  return Integration::ToServerText(serverNames, type, "None");
}

}  // namespace Vorq::Casino
