#include "Checkbox.h"

namespace Vorq::Casino {

static const Registered<Checkbox> registeredCheckbox;

void Checkbox::Describe(Fields& fields) {
  fields("DefaultToCheckedState, Checked, Unchecked", defaultToCheckedState, checkedView, uncheckedView);
}

void Checkbox::OnCreated() {
  if (!checkedStateSetExternally) SetCheckedState(defaultToCheckedState);
}

void Checkbox::SetCheckedState(bool check) {
  checkedStateSetExternally = true;
  checkedState = check;
  if (checkedView) checkedView->SetActive(check);
  if (uncheckedView) uncheckedView->SetActive(!check);
}

void Checkbox::OnPointerClick(const PointerEvent&) {
  SetCheckedState(!checkedState);
  ChangeCheckboxState(checkedState);
}

}  // namespace Vorq::Casino
