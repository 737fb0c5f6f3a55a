#pragma once

#include "casino/buttons/BackKey.h"
#include "casino/model/IDialogController.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// A message in front of everything else.
class GenericDialog : public Foundation::AnimatedComponent, public virtual IBackKeyView {
 public:
  void Describe(Fields& fields) override;

  // Takes the place of "%DT%" in the dialog's own text.
  void SetDynamicText(const std::string& text) {
    if (dynamicText) dynamicText->SetText(text);
  }
  // One token after the other; the first call begins anew.
  void SetDynamicText(const std::string& placeholderString, const std::string& text, bool initialize) {
    if (dynamicText) dynamicText->SetText(placeholderString, text, initialize);
  }

  DialogType Type = DialogType::None;
  IDialogController::Answer CloseMethod;

 private:
  Ref<PlaceholderText> dynamicText;
};

// A question that the player accepts or declines.
class UserPromptDialog : public GenericDialog {
 public:
  void Describe(Fields& fields) override;
  void HandleBackKey() override;

 protected:
  void OnCreated() override;

  Ref<Foundation::AnalyticButton> acceptButton, cancelButton;

 private:
  void AcceptClickHandler(Foundation::IAnalyticButton&) { Close(true); }
  void CancelClickHandler(Foundation::IAnalyticButton&) { Close(false); }
  void Close(bool accepted);
};

}  // namespace Vorq::Casino
