#include "GenericDialog.h"

namespace Vorq::Casino {

static const Registered<GenericDialog> registeredGenericDialog;
static const Registered<UserPromptDialog> registeredUserPromptDialog;

void GenericDialog::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(dynamicText));
}

void UserPromptDialog::Describe(Fields& fields) {
  GenericDialog::Describe(fields);
  fields("AcceptButton", acceptButton);
  fields("CancelButton", cancelButton);
}

void UserPromptDialog::OnCreated() {
  if (acceptButton) acceptButton->ClickEvent.Add(this, &UserPromptDialog::AcceptClickHandler);
  if (cancelButton) cancelButton->ClickEvent.Add(this, &UserPromptDialog::CancelClickHandler);
  GenericDialog::OnCreated();
}

void UserPromptDialog::HandleBackKey() {
  if (!ClickByBackKey(cancelButton)) ClickByBackKey(acceptButton);
}

// The first answer counts, also when the other button is tapped while the dialog goes.
void UserPromptDialog::Close(bool accepted) {
  if (ShownOrShowing()) CloseMethod = accepted;
  Hide();
}

}  // namespace Vorq::Casino
