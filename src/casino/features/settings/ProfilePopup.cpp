/*
 * Fills the profile form from a Profile and builds a new one from the fields when the popup is
 * closed. Nothing is sent from here: SubmitForm hands the profile to its listeners.
 */
#include "ProfilePopup.h"

namespace Vorq::Casino {

static const Registered<ProfilePopup> registeredProfilePopup;

void ProfilePopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(firstNameText, lastNameText, dayText, monthText, yearText));
  fields(NAMED(addressLine1Text, addressLine2Text, countryText, stateProvinceText, zipPostalCodeText));
}

void ProfilePopup::OnCreated() {
  PopupComponent::OnCreated();
  for (const auto& number : {dayText, monthText, yearText}) number->keyboard = TextInput::Keyboard::Digits;
}

void ProfilePopup::SetData(const Profile& profile) {
  firstNameText->SetText(profile.FirstName);
  lastNameText->SetText(profile.LastName);
  addressLine1Text->SetText(profile.Address.AddressLine1);
  addressLine2Text->SetText(profile.Address.AddressLine2);
  countryText->SetText(profile.Address.Country);
  stateProvinceText->SetText(profile.Address.State);
  zipPostalCodeText->SetText(profile.Address.ZipCode);
  // The day alone decides for the whole birthday. With "12" the three fields are filled and
  // locked; with an empty day they are open and keep the text they hold.
  const bool isKnown = !profile.Birthday.Day.empty();
  for (const auto& number : {dayText, monthText, yearText}) number->interactable = !isKnown;
  if (!isKnown) return;
  dayText->SetText(profile.Birthday.Day);
  monthText->SetText(profile.Birthday.Month);
  yearText->SetText(profile.Birthday.Year);
}

void ProfilePopup::CloseClickHandler(Foundation::IAnalyticButton& button) {
  // The fields are read before the base handler closes the popup, and the profile is handed on
  // after it. Every field goes in, changed or not.
  const Profile profile = {.Address = {.AddressLine1 = addressLine1Text->Text(),
                                       .AddressLine2 = addressLine2Text->Text(),
                                       .Country = countryText->Text(),
                                       .State = stateProvinceText->Text(),
                                       .ZipCode = zipPostalCodeText->Text()},
                           .Birthday = {.Day = dayText->Text(), .Month = monthText->Text(), .Year = yearText->Text()},
                           .FirstName = firstNameText->Text(),
                           .LastName = lastNameText->Text()};
  PopupComponent::CloseClickHandler(button);
  SubmitForm(profile);  // what is wrong with it is said in front of the settings
}

}  // namespace Vorq::Casino
