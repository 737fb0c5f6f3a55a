#pragma once

#include "AccountDialog.h"
#include "AccountScreens.h"
#include "casino/views/AnimationEvents.h"
#include "casino/views/ScreenDim.h"

namespace Vorq::Casino {

// All that concerns the player's account, one screen at a time. It is made for a screen that stands, and turns one that
// lies. It looks over what was typed, and tells its controller what the player wants.
class AccountManagementPopup final : public PopupComponent {
 public:
  using DialogType = AccountDialog::DialogType;

  void Describe(Fields& fields) override;

  // What it begins with, once it stands.
  void SetInitialScreen(Casino::AccountScreenType type, bool isCancelAllowed);

  using PopupComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;

  // Those that are added to the stack lead back to the one before them.
  void ShowAccountScreen(Casino::AccountScreenType type, bool addToStack, bool isCancelAllowed);
  Casino::AccountScreenType CurrentScreenType() const;
  // Every screen of that class.
  template <class T>
  std::vector<T*> Screens() const {
    return Owner().AllBelow<T>(true);
  }
  void ShowDialog(DialogType dialogType, const std::string& dynamicEmail = {});
  void EnableInteraction();

  Event<> GoToPrivacy, GoToTerms, SwitchToPortraitModeEvent;
  Event<const std::string& /*email*/, const std::string& /*password*/> SubmitLogin;
  Event<const std::string& /*password*/> CreateEmailAccount;
  Event<const std::string& /*email*/> CheckIfEmailExists, ForgotPassword;
  Event<const std::string& /*password*/, const std::string& /*newPassword*/> UpdatePassword;
  Event<> ResendVerificationEmail;
  Event<bool /*optIn*/> AddOptIn;
  Event<const std::string& /*number*/> ResendSmsCode;
  Event<const std::string& /*number*/, const std::string& /*code*/> VerifySms;
  Event<const std::string& /*countryCode*/, const std::string& /*number*/, bool /*sendPromotions*/> AddSms;
  Event<const std::string& /*countryCode*/, const std::string& /*number*/> ValidateSms;
  Event<> EmailLogin, FacebookLogin, SmsLogin;

 protected:
  void OnCreated() override;

 private:
  void ListenToScreens();
  Ref<AccountScreen> GetScreen(Casino::AccountScreenType type) const;
  void ShowInitialScreen();
  bool IsWide() const;
  Routine TurnAfterLoadingScreen();
  void PlayOverlay(const Ref<AnimationEventDispatcher>& overlay);
  void TransitionAnimationEventHandler(const std::string& eventName);
  void ScreenHidingHandler(Foundation::IVisualComponent&);

  void AwaitAnswer(AccountScreen& screen);
  Routine LosePatience();

  // What was typed. Each says what is wrong with it.
  bool Check(bool isRight, DialogType otherwise);
  bool CheckEmail(const std::string& email);
  bool CheckPasswords(const std::string& password, const std::string& confirmation);

  void ForgotPasswordHandler(ForgotPasswordScreen& screen, const std::string& email);
  void AddPasswordHandler(EntryConfirmationForm& screen, const std::string& password, const std::string& confirmation);
  void UpdatePasswordHandler(EntryConfirmationForm& screen, const std::string& password,
                             const std::string& confirmation);
  void SignUpHandler(EntryConfirmationForm& screen, const std::string& email, const std::string& confirmation);
  void SignInHandler(EmailLoginScreen& screen, const std::string& email, const std::string& password);
  void SignInForgotPasswordHandler(EmailLoginScreen& screen, const std::string& email);
  void VerifyCodeHandler(const std::string& number, const std::string& code);
  void ResendCodeHandler(const std::string& number);
  void SmsEntryHandler(const std::string& countryCode, const std::string& number, bool sendPromotions);
  void PromptSmsHandler(PromptSmsScreen& screen, const std::string& countryCode, const std::string& number, bool optIn);
  void PromptOptInHandler(PromptSmsScreen& screen, bool optIn);
  void ConfirmationHandler(const std::string& countryCode, const std::string& number, bool sendPromotions);

  // The way back
  void CloseClickEventHandler();
  void DialogHidingHandler(Foundation::IVisualComponent&);
  void DialogClosedHandler(DialogType type, std::optional<bool> accepted);
  void SignUpAfterFailedCode();

  void PrivacyHandler() { GoToPrivacy(); }
  void TermsHandler() { GoToTerms(); }
  void HideHandler() { Hide(); }
  void ResendEmailHandler() {
    AwaitAnswer(*currentScreen);
    ResendVerificationEmail();
  }
  void EmailLoginHandler() { EmailLogin(); }
  void FacebookLoginHandler() { FacebookLogin(); }
  void SmsLoginHandler() { SmsLogin(); }

  Ref<AccountDialog> dialog;
  Ref<ScreenDim> dialogBackground;
  glm::vec2 portraitModeAspectRatioThreshold{1, 1};
  Ref<AnimationEventDispatcher> transitionToPortraitOverlay, transitionToLandscapeOverlay;
  RoutineHandle patience;

  Ref<AccountScreen> currentScreen;
  std::vector<Ref<AccountScreen>> previousScreens;  // an empty one stands for the way out
  Casino::AccountScreenType typeToPlayOnLoad = Casino::AccountScreenType::None;
  bool isCancelAllowedOnLoad = true;
  bool wasTurned = false;
};

}  // namespace Vorq::Casino
