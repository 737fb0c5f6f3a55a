/*
 * Asks the player for a missing name, birthday or address and sends the answer to the server.
 * Typing in a required field runs Validate, which opens or closes the submit button. A press
 * travels through SubmitForm to the controller, which copies the player's profile, lets the
 * popup's Complete write into that copy, and passes it to UpdateProfile. The server's answer hides
 * the popup, while an error brings up the dialog and leaves the form open for another try. The
 * popups know nothing of the network, and the controller knows them only as PromptPopup.
 */
#include "AccountDialog.h"
#include "Birthday.h"
#include "base/commands/players/Account.h"
#include "casino/buttons/RestingButton.h"
#include "casino/features/Feature.h"
#include "casino/views/ScreenDim.h"
#include "engine/text/TextInput.h"

namespace Vorq::Casino {

// Asks the player for something that his profile lacks. He may put it off once the close button is there.
class PromptPopup : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(submitButton, dialog, dialogBackground));
  }

  // Puts what was typed into the profile. False when it cannot be right.
  virtual bool Complete(Profile& profile) const = 0;

  // Without a dialog nothing is shown, not even the background: the background goes away only
  // through DialogHidingHandler, so on its own it would stay over the form.
  void ShowDialog(AccountDialog::DialogType type) {
    if (!dialog) return;
    dialog->SetDialogType(type);
    dialog->Show();
    if (dialogBackground) dialogBackground->Show();
  }

  // The namespace has to be named here, because this method hides the free function of the same
  // name.
  void RestUntilAnswered() { Casino::RestUntilAnswered(*submitButton, ServerCommands::UpdateProfile); }

  Event<> SubmitForm;

 protected:
  using Inputs = std::vector<Ref<TextInput>>;
  // Nothing may be sent before they are filled in.
  virtual Inputs RequiredInputs() const = 0;

  // The submit button and the required inputs must be there in the view, while the dialog and its
  // background may be missing. Validate runs once at the end so that the button suits the fields
  // before anything is typed.
  void OnCreated() override {
    PopupComponent::OnCreated();
    for (const auto& input : RequiredInputs()) input->TextChanged.Add(this, &PromptPopup::TextChangedHandler);
    submitButton->ClickEvent.Add(this, &PromptPopup::SubmitHandler);
    if (dialog) {
      dialog->SetActive(false);
      dialog->ComponentHidingEvent.Add(this, &PromptPopup::DialogHidingHandler);
    }
    if (dialogBackground) dialogBackground->SetActive(false);
    Validate();
  }

 private:
  void Validate() {
    // The inputs are asked for afresh each time, and one empty field is enough to close the
    // button. A birthday with day 4, no month and year 1990 cannot be sent. Only emptiness counts
    // here; whether the content makes sense is left to Complete.
    const Inputs inputs = RequiredInputs();
    if (std::ranges::none_of(inputs, [](const auto& input) { return input->Text().empty(); })) {
      submitButton->Enable();
    } else {
      submitButton->Disable();
    }
  }
  void TextChangedHandler(const std::string&) { Validate(); }
  void SubmitHandler(Foundation::IAnalyticButton&) { SubmitForm(); }
  // Runs when the dialog begins to hide, so the background leaves together with it.
  void DialogHidingHandler(Foundation::IVisualComponent&) {
    if (dialogBackground) dialogBackground->Hide();
  }

  Ref<Foundation::AnalyticButton> submitButton;
  Ref<AccountDialog> dialog;
  Ref<ScreenDim> dialogBackground;
};

class PromptNamePopup final : public PromptPopup {
 public:
  void Describe(Fields& fields) override {
    PromptPopup::Describe(fields);
    fields(NAMED(firstNameText, lastNameText));
  }
  // Has nothing to refuse, since the submit button is closed while either name is empty.
  bool Complete(Profile& profile) const override {
    profile.FirstName = firstNameText->Text();
    profile.LastName = lastNameText->Text();
    return true;
  }

 protected:
  Inputs RequiredInputs() const override { return {firstNameText, lastNameText}; }

 private:
  Ref<TextInput> firstNameText, lastNameText;
};
static const Registered<PromptNamePopup> registeredPromptNamePopup;

class PromptBirthdayPopup final : public PromptPopup {
 public:
  void Describe(Fields& fields) override {
    PromptPopup::Describe(fields);
    fields(NAMED(dayText, monthText, yearText));
  }
  // The birthday is written before it is checked, so the profile is changed even when the answer
  // is false. The caller must therefore pass a copy and drop it on false, as SubmitFormHandler
  // does.
  bool Complete(Profile& profile) const override {
    profile.Birthday = {.Day = dayText->Text(), .Month = monthText->Text(), .Year = yearText->Text()};
    return IsOfAge(profile.Birthday);
  }

 protected:
  Inputs RequiredInputs() const override { return {dayText, monthText, yearText}; }
  void OnCreated() override {
    // This chooses the keyboard that is offered. The three texts still go into the profile as they
    // were typed, and IsOfAge is what judges them.
    for (const auto& input : RequiredInputs()) input->keyboard = TextInput::Keyboard::Digits;
    PromptPopup::OnCreated();
  }

 private:
  Ref<TextInput> dayText, monthText, yearText;
};
static const Registered<PromptBirthdayPopup> registeredPromptBirthdayPopup;

class PromptAddressPopup final : public PromptPopup {
 public:
  void Describe(Fields& fields) override {
    PromptPopup::Describe(fields);
    fields(NAMED(addressLine1Text, addressLine2Text, countryText, stateProvinceText, zipPostalCodeText));
  }
  bool Complete(Profile& profile) const override {
    profile.Address = {.AddressLine1 = addressLine1Text->Text(),
                       .AddressLine2 = addressLine2Text->Text(),
                       .Country = countryText->Text(),
                       .State = stateProvinceText->Text(),
                       .ZipCode = zipPostalCodeText->Text()};
    return true;
  }

 protected:
  // The second address line is left out because it may stay empty. Complete saves it all the same,
  // and typing in it does not run Validate.
  Inputs RequiredInputs() const override {
    return {addressLine1Text, countryText, stateProvinceText, zipPostalCodeText};
  }

 private:
  Ref<TextInput> addressLine1Text, addressLine2Text, countryText, stateProvinceText, zipPostalCodeText;
};
static const Registered<PromptAddressPopup> registeredPromptAddressPopup;

// Keeps what is new. The server's answer closes the popup.
class PromptPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    prompt = popupComponent.As<PromptPopup>();
    // Leaving here means that no handler is attached, so the handlers below can use the prompt
    // without testing it. OverlayContainer can be asked for even so, and does test it.
    if (!prompt) return LogIncompatibleComponentError();
    prompt->SetCloseButtonShowDelay(static_cast<float>(Player()->ShowPromptDelay() / 1000));
    prompt->SubmitForm.Add(this, &PromptPopupController::SubmitFormHandler);
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &PromptPopupController::NetworkDataReceivedHandler);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &PromptPopupController::NetworkDataErrorHandler);
  }

 protected:
  Ref<SceneObject> OverlayContainer() const override { return prompt ? prompt->OverlayContainer() : nullptr; }

 private:
  static Ref<IPlayerModel> Player() { return ICasinoModel::Instance()->PlayerModel(); }

  // Works on a copy of the profile. A birthday that is refused leads to the dialog, with the
  // player's own profile untouched and isSubmitted still as it was.
  void SubmitFormHandler() {
    Profile profile = Player()->Profile();
    if (!prompt->Complete(profile)) return prompt->ShowDialog(AccountDialog::DialogType::BirthdayInvalid);
    // Whoever presses again has seen nothing happen: the server may not have it, although it is in the profile here.
    if (!std::exchange(isSubmitted, true) && profile == Player()->Profile()) return;
    prompt->RestUntilAnswered();
    Player()->UpdateProfile(profile, true);
  }
  // Hears the messages of the whole casino, not just answers to this popup, so it picks by
  // command. The test for being shown keeps a later answer from hiding a popup that is already on
  // its way out.
  void NetworkDataReceivedHandler(const INetworkData& message) {
    const std::string command = Integration::TextOf(message["command"]);
    const bool isDone = command == ServerCommands::UpdateProfile || command == ServerCommands::SmsPromotions ||
                        command == ServerCommands::VerifySms;
    if (isDone && prompt->ShownOrShowing()) prompt->Hide();
  }
  // The popup stays open with its text. As isSubmitted is set by then, pressing again sends the
  // same profile once more even if it equals the one kept here.
  void NetworkDataErrorHandler(const INetworkData& message) {
    const bool isProfile = Integration::TextOf(message["command"]) == ServerCommands::UpdateProfile;
    if (isProfile && prompt->ShownOrShowing()) prompt->ShowDialog(AccountDialog::DialogType::UnknownError);
  }

  Ref<PromptPopup> prompt;
  // Stays true for as long as this controller lives.
  bool isSubmitted = false;
};
static const PopupControllerFor<PromptPopupController> prompts(PopupLayerComponentType::Prompt);

}  // namespace Vorq::Casino
