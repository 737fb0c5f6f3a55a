/*
 * Shows the account screens one at a time and stands between them and a controller that talks to
 * the server. SetInitialScreen has to come before Show, which opens that screen at once or after
 * the display has been turned upright. What a screen submits is checked or passed on, the screen
 * is often locked for the wait, and an event goes to the controller, which replies through
 * ShowAccountScreen, ShowDialog, EnableInteraction or Hide. currentScreen and the stack
 * previousScreens hold the player's place, and closing a screen walks back along that stack. If
 * the display was turned, leaving first plays an overlay that turns it back.
 */
#include "AccountManagementPopup.h"

#include <regex>

#include "casino/manager/ICasinoLoader.h"
#include "engine/screen/Screen.h"
#include "engine/screen/ScreenOrientation.h"
#include "engine/text/Characters.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using enum AccountDialog::DialogType;
using Type = Casino::AccountScreenType;

static const Registered<AccountManagementPopup> registeredAccountManagementPopup;

// Counted in real seconds by LosePatience, from the last request that locked a screen.
static constexpr double secondsForAnAnswer = 20;

void AccountManagementPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  // These come from outside through the field description. The state of a running visit, such as
  // currentScreen, previousScreens and wasTurned, is not among them.
  fields(NAMED(dialog, dialogBackground, portraitModeAspectRatioThreshold, transitionToPortraitOverlay,
               transitionToLandscapeOverlay, typeToPlayOnLoad));
}

void AccountManagementPopup::OnCreated() {
  PopupComponent::OnCreated();
  ListenToScreens();
  dialog->ComponentHidingEvent.Add(this, &AccountManagementPopup::DialogHidingHandler);
  dialog->DialogClosed.Add(this, &AccountManagementPopup::DialogClosedHandler);
  dialog->SetActive(false);
  if (dialogBackground) dialogBackground->SetActive(false);
}

void AccountManagementPopup::ListenToScreens() {
  using Popup = AccountManagementPopup;
  // Screens are looked up by class, so one screen can turn up in several of these loops. This one
  // gives every screen what they share; the later ones add what a certain class can ask for.
  for (AccountScreen* const screen : Screens<AccountScreen>()) {
    screen->CloseClickEvent.Add(this, &Popup::CloseClickEventHandler);
    screen->GoToPrivacy.Add(this, &Popup::PrivacyHandler);
    screen->GoToTerms.Add(this, &Popup::TermsHandler);
    // Playing as a guest asks nothing of the controller; the popup just goes.
    screen->PlayAsGuestEvent.Add(this, &Popup::HideHandler);
    screen->ComponentHidingEvent.Add(this, &Popup::ScreenHidingHandler);
    screen->SetActive(false);
  }
  for (auto* const screen : Screens<ForgotPasswordScreen>()) {
    screen->ForgotPassword.Add(this, &Popup::ForgotPasswordHandler);
  }
  for (auto* const screen : Screens<EntryConfirmationForm>()) {
    // One class of form serves three purposes, and its two strings mean something else in each: a
    // password and its repetition, or an address and its repetition. So the type must pick the
    // handler. A form of another type gets none from this loop.
    const Type type = screen->AccountScreenType();
    if (type == Type::EmailPasswordSet) screen->SubmitForm.Add(this, &Popup::AddPasswordHandler);
    if (type == Type::EmailPasswordUpdate) screen->SubmitForm.Add(this, &Popup::UpdatePasswordHandler);
    if (type == Type::EmailSignUp) screen->SubmitForm.Add(this, &Popup::SignUpHandler);
  }
  for (auto* const screen : Screens<EmailLoginScreen>()) {
    screen->ForgotPassword.Add(this, &Popup::SignInForgotPasswordHandler);
    screen->SubmitForm.Add(this, &Popup::SignInHandler);
  }
  for (auto* const screen : Screens<VerifyEmailScreen>()) {
    screen->Continue.Add(this, &Popup::HideHandler);
    screen->ResendEmail.Add(this, &Popup::ResendEmailHandler);
  }
  for (auto* const screen : Screens<SmsCodeEntryScreen>()) {
    screen->ResendCode.Add(this, &Popup::ResendCodeHandler);
    screen->SubmitForm.Add(this, &Popup::VerifyCodeHandler);
  }
  for (auto* const screen : Screens<SmsConfirmationScreen>()) screen->SubmitForm.Add(this, &Popup::ConfirmationHandler);
  for (auto* const screen : Screens<SmsEntryScreen>()) screen->SubmitForm.Add(this, &Popup::SmsEntryHandler);
  for (auto* const screen : Screens<PromptSmsScreen>()) {
    screen->SubmitForm.Add(this, &Popup::PromptSmsHandler);
    screen->SubmitOptIn.Add(this, &Popup::PromptOptInHandler);
  }
  for (auto* const screen : Screens<SwitchAccountScreen>()) {
    screen->EmailLogin.Add(this, &Popup::EmailLoginHandler);
    screen->FacebookLogin.Add(this, &Popup::FacebookLoginHandler);
    screen->SmsLogin.Add(this, &Popup::SmsLoginHandler);
  }
}

// The screens

Ref<AccountScreen> AccountManagementPopup::GetScreen(Type type) const {
  const auto screens = Screens<AccountScreen>();
  // The first screen of that type wins if there are several. Null means that there is none, and
  // callers have to check for it.
  const auto found = std::find_if(screens.begin(), screens.end(),
                                  [&](const AccountScreen* screen) { return screen->AccountScreenType() == type; });
  return found == screens.end() ? nullptr : *found;
}

Type AccountManagementPopup::CurrentScreenType() const {
  return currentScreen ? currentScreen->AccountScreenType() : Type::None;
}

// The server may name one that this app does not have. Then the player is free to go.
void AccountManagementPopup::ShowAccountScreen(Type type, bool addToStack, bool isCancelAllowed) {
  // Looked up before anything changes, so that a type without a screen leaves currentScreen and
  // the stack as they were.
  const Ref<AccountScreen> next = GetScreen(type);
  if (!next) {
    Platform::Log::Warning("There is no account screen " + AccountScreenTypes::ConvertEnumToString(type));
    return Hide();
  }
  // currentScreen is replaced before the old screen hides, so ScreenHidingHandler finds the new
  // one in it. Showing the screen that is already there skips the hiding.
  const Ref<AccountScreen> previous = std::exchange(currentScreen, next);
  if (previous && previous != next) {
    previous->DisableInteraction();
    previous->Hide();
  }
  // The first screen pushes an empty entry, as nothing came before it. Opening A and then B gives
  // [empty, A]; closing B takes A off and shows it, and closing A takes off the empty entry and
  // hides the popup.
  if (addToStack) previousScreens.push_back(previous);
  // The screen may still be locked from a request it sent earlier, or from when it was left.
  next->EnableInteraction();
  next->ShowCloseButton(isCancelAllowed);
  next->Show();
}

void AccountManagementPopup::SetInitialScreen(Type type, bool isCancelAllowed) {
  typeToPlayOnLoad = type;
  isCancelAllowedOnLoad = isCancelAllowed;
}

void AccountManagementPopup::ShowInitialScreen() {
  // Taken out as it is read, so a later Show does not open the same screen again. With None no
  // screen is opened here.
  const Type type = std::exchange(typeToPlayOnLoad, Type::None);
  if (type != Type::None) ShowAccountScreen(type, true, isCancelAllowedOnLoad);
}

void AccountManagementPopup::EnableInteraction() {
  for (AccountScreen* const screen : Screens<AccountScreen>()) screen->EnableInteraction();
}

// Coming and going

bool AccountManagementPopup::IsWide() const {
  // With the default threshold of 1 to 1, a display of 16 to 9 has 1.78 and counts as wide, while
  // 9 to 16 has 0.56 and does not. A ratio equal to the threshold is not wide.
  return Screen::AspectRatio() > portraitModeAspectRatioThreshold.x / portraitModeAspectRatioThreshold.y;
}

void AccountManagementPopup::Show(bool autoHide) {
  PopupComponent::Show(autoHide);
  // An upright display needs no turn, so wasTurned stays false and Hide will later work without an
  // overlay.
  if (!IsWide()) return ShowInitialScreen();
  StartRoutine(TurnAfterLoadingScreen());
}

// It may come while the casino opens, and turns when it is seen.
Routine AccountManagementPopup::TurnAfterLoadingScreen() {
  co_await Until([] { return !ICasinoLoader::IsSeen(); });
  PlayOverlay(transitionToPortraitOverlay);
}

// It covers the screen while that turns.
void AccountManagementPopup::PlayOverlay(const Ref<AnimationEventDispatcher>& overlay) {
  // Both overlays report to the same handler, and one may be played more than once. A second entry
  // would run each turn twice.
  overlay->AnimationEvent.AddUnique(this, &AccountManagementPopup::TransitionAnimationEventHandler);
  // Switched off first, so that an overlay left on from its last run is really switched on again
  // and starts anew.
  overlay->Owner().SetActive(false);
  overlay->Owner().SetActive(true);
}

void AccountManagementPopup::TransitionAnimationEventHandler(const std::string& eventName) {
  // The animation sends this name at the moment when the turn is to happen. wasTurned is set here
  // and not in Show, so a Hide that comes before the turn does not try to turn back.
  if (eventName == "TransitionToPortrait") {
    wasTurned = true;
    ScreenOrientation::Turn(true);
    ShowInitialScreen();
    SwitchToPortraitModeEvent();
  } else if (eventName == "TransitionToLandscape") {
    ScreenOrientation::Turn(false);
    if (currentScreen) currentScreen->SetActive(false);
    // Calls the base class by name. The Hide of this class would hold back as long as the overlay
    // is running.
    PopupComponent::Hide();
  }
}

void AccountManagementPopup::Hide() {
  // The first Hide after a turn clears the flag and plays the overlay, whose event ends the visit.
  // A second Hide during that time finds the flag cleared and the overlay running, and does
  // nothing, so the popup does not vanish before the display is turned back.
  if (!std::exchange(wasTurned, false)) {
    if (!transitionToLandscapeOverlay || !transitionToLandscapeOverlay->Running()) PopupComponent::Hide();
    return;
  }
  if (currentScreen) currentScreen->DisableInteraction();
  PlayOverlay(transitionToLandscapeOverlay);
}

// The last page is there until the cover lies over it.
void AccountManagementPopup::ScreenHidingHandler(Foundation::IVisualComponent&) {
  const bool isLeaving = transitionToLandscapeOverlay && transitionToLandscapeOverlay->Running();
  if (isLeaving) currentScreen->SetActive(true);
}

// What was typed

// The letter or the message that the server has to send may get stuck. Then the player may try again, or leave.
void AccountManagementPopup::AwaitAnswer(AccountScreen& screen) {
  screen.DisableInteraction();
  // Without this an older wait would free the screen too early. With requests at 0 and 15 seconds,
  // the first wait would end at 20, only 5 seconds after the second request; now the screen is
  // freed at 35.
  patience.Stop();
  patience = StartRoutine(LosePatience());
}

Routine AccountManagementPopup::LosePatience() {
  co_await RealSeconds(secondsForAnAnswer);
  // Frees all screens, whichever one was locked. Nothing here stops the wait when an answer
  // arrives, so it may also run out after the popup has moved on to another screen.
  EnableInteraction();
}

// Hands back its first argument, so that checks can be chained with && and ||. The chain stops at
// the first failure, and the player sees one dialog, not several.
bool AccountManagementPopup::Check(bool isRight, DialogType otherwise) {
  if (!isRight) ShowDialog(otherwise);
  return isRight;
}

bool AccountManagementPopup::CheckEmail(const std::string& email) {
  static constexpr size_t longestAddress = 254;
  static const std::regex pattern(
      R"([a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?)",
      std::regex::icase);
  // The length comes first, which keeps the expression from running over very long text;
  // std::regex can be slow or go deep there.
  return Check(email.size() <= longestAddress && std::regex_match(email, pattern), EmailInvalid);
}

bool AccountManagementPopup::CheckPasswords(const std::string& password, const std::string& confirmation) {
  static constexpr size_t shortestPassword = 6;
  // Equality is looked at before length: "abc" and "abd" bring up the mismatch alone, though both
  // are too short as well. Length is counted in UTF-16 units, not bytes, so an accented letter
  // does not count double.
  return Check(password == confirmation, PasswordMismatch) &&
         Check(Utf16Length(password) >= shortestPassword, PasswordLength);
}

void AccountManagementPopup::ForgotPasswordHandler(ForgotPasswordScreen& screen, const std::string& email) {
  if (!CheckEmail(email)) return;
  AwaitAnswer(screen);
  ForgotPassword(email);
}

void AccountManagementPopup::AddPasswordHandler(EntryConfirmationForm& screen, const std::string& password,
                                                const std::string& confirmation) {
  if (!CheckPasswords(password, confirmation)) return;
  AwaitAnswer(screen);
  CreateEmailAccount(password);
}

void AccountManagementPopup::UpdatePasswordHandler(EntryConfirmationForm& screen, const std::string& password,
                                                   const std::string& confirmation) {
  // The form's event has room for two strings, so the current password is fetched from the form
  // itself. The screen of type EmailPasswordUpdate must therefore be a
  // PasswordEntryConfirmationForm; with another class this cast throws std::bad_cast.
  const std::string current = dynamic_cast<PasswordEntryConfirmationForm&>(screen).CurrentPassword();
  if (!Check(password != current, PasswordsMatch) || !CheckPasswords(password, confirmation)) return;
  AwaitAnswer(screen);
  UpdatePassword(current, password);
}

void AccountManagementPopup::SignUpHandler(EntryConfirmationForm& screen, const std::string& email,
                                           const std::string& confirmation) {
  if (!Check(email == confirmation, EmailMismatch) || !CheckEmail(email)) return;
  AwaitAnswer(screen);
  CheckIfEmailExists(email);
}

void AccountManagementPopup::SignInHandler(EmailLoginScreen& screen, const std::string& email,
                                           const std::string& password) {
  // Nothing is checked here; the server decides about the address and the password.
  AwaitAnswer(screen);
  SubmitLogin(email, password);
}

// What the player has typed already he need not type again.
void AccountManagementPopup::SignInForgotPasswordHandler(EmailLoginScreen&, const std::string& email) {
  for (auto* const screen : Screens<ForgotPasswordScreen>()) screen->SetEmailAddress(email);
  ShowAccountScreen(Type::EmailForgotPassword, true, true);
}

void AccountManagementPopup::VerifyCodeHandler(const std::string& number, const std::string& code) {
  // This event does not say which screen sent it, so the one on display is locked. There has to be
  // one, which holds as long as the event comes from a shown screen.
  AwaitAnswer(*currentScreen);
  VerifySms(number, code);
}

void AccountManagementPopup::ResendCodeHandler(const std::string& number) {
  AwaitAnswer(*currentScreen);
  ResendSmsCode(number);
}

void AccountManagementPopup::SmsEntryHandler(const std::string& countryCode, const std::string& number,
                                             bool sendPromotions) {
  AwaitAnswer(*currentScreen);
  // The confirmation screen gets the number before the request goes out. The controller opens that
  // screen on the answer and adds no more than the country's code.
  for (auto* const screen : Screens<SmsConfirmationScreen>()) screen->SetData(countryCode, number, sendPromotions);
  ValidateSms(countryCode, number);
}

void AccountManagementPopup::PromptSmsHandler(PromptSmsScreen&, const std::string& countryCode,
                                              const std::string& number, bool optIn) {
  SmsEntryHandler(countryCode, number, optIn);
}

void AccountManagementPopup::PromptOptInHandler(PromptSmsScreen& screen, bool optIn) {
  AwaitAnswer(screen);
  AddOptIn(optIn);
}

void AccountManagementPopup::ConfirmationHandler(const std::string& countryCode, const std::string& number,
                                                 bool sendPromotions) {
  AddSms(countryCode, number, sendPromotions);
}

// The way back

void AccountManagementPopup::CloseClickEventHandler() {
  // Confirming this dialog leaves the popup altogether; it does not go one screen back.
  if (CurrentScreenType() == Type::EmailPasswordSet) return ShowDialog(ConfirmExit);
  if (previousScreens.empty()) return Hide();
  const Ref<AccountScreen> previous = previousScreens.back();
  previousScreens.pop_back();
  const Type current = CurrentScreenType(), before = previous ? previous->AccountScreenType() : Type::None;
  const bool leadsToACode = before == Type::SmsCodeEntry || before == Type::SmsConfirmation;
  // Some steps are not to be walked back over. With the stack [empty, SmsCodeEntry] and
  // EmailSignUp on display, closing hides the popup instead of returning to a code that is done
  // with.
  const bool isEnd = current == Type::EmailVerify || (current == Type::EmailSignUp && leadsToACode);
  if (isEnd || previousScreens.empty() || !previous) return Hide();
  // Not added to the stack, or the screen just left would come back at the next close and the
  // player would go round in a circle. The earlier screen keeps its own rule about the close
  // button.
  ShowAccountScreen(before, false, previous->IsCancelAllowed());
}

void AccountManagementPopup::ShowDialog(DialogType dialogType, const std::string& dynamicEmail) {
  dialog->SetDialogType(dialogType, dynamicEmail);
  dialog->Show();
  if (dialogBackground) dialogBackground->Show();
}

void AccountManagementPopup::DialogHidingHandler(Foundation::IVisualComponent&) {
  if (dialogBackground) dialogBackground->Hide();
}

void AccountManagementPopup::DialogClosedHandler(DialogType type, std::optional<bool> accepted) {
  // A dialog closed without an answer counts as a no.
  const bool isConfirmed = accepted.value_or(false);
  switch (type) {
    case ConfirmExit:
      if (isConfirmed) Hide();
      return;
    case ConfirmSwitch:
      if (isConfirmed) ShowAccountScreen(Type::EmailSignIn, true, true);
      return;
    case CodeInvalidHasEmail:
    case CodeInvalidNoEmail:
      return SignUpAfterFailedCode();
    case EmailAdded:
    case EmailUpdated:
    case PasswordUpdated:
      return Hide();
    case PasswordReset:
      // Takes the place of the forgotten-password screen without stacking it. Reached from
      // EmailSignIn, the stack stays [empty, EmailSignIn], so closing leads back to signing in.
      return ShowAccountScreen(Type::EmailPasswordUpdate, false, true);
    default:
      // The remaining dialogs mostly report a failure or a notice while the screen beneath is
      // still locked by AwaitAnswer. Unlocking lets the player try again.
      EnableInteraction();
  }
}

void AccountManagementPopup::SignUpAfterFailedCode() {
  bool isCancelAllowed = false;
  if (!previousScreens.empty()) {
    // The close button follows the entry that led to the code. If the code screen was the first,
    // that entry is empty and the button is not offered.
    isCancelAllowed = previousScreens.back() && previousScreens.back()->IsCancelAllowed();
    // One step is dropped before the code screen itself is stacked: [empty, SmsEntry,
    // SmsConfirmation] becomes [empty, SmsEntry, SmsCodeEntry]. Closing the sign-up then finds
    // SmsCodeEntry on top and ends the visit.
    previousScreens.pop_back();
  }
  ShowAccountScreen(Type::EmailSignUp, true, isCancelAllowed);
}

}  // namespace Vorq::Casino
