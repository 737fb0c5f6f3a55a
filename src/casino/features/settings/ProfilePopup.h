#pragma once

#include "casino/popups/PopupComponent.h"
#include "engine/text/TextInput.h"
#include "integration/casino/Profile.h"

namespace Vorq::Casino {

// What the player tells about himself. It is sent when he closes the page.
class ProfilePopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;
  // A birthday cannot be changed once it is known.
  void SetData(const Profile& profile);

  Event<const Profile&> SubmitForm;

 protected:
  void OnCreated() override;
  void CloseClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<TextInput> firstNameText, lastNameText, dayText, monthText, yearText;
  Ref<TextInput> addressLine1Text, addressLine2Text, countryText, stateProvinceText, zipPostalCodeText;
};

}  // namespace Vorq::Casino
