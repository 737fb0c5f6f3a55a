/*
 * Extends AnalyticButton with an optional label and the id and type of an entry; SetData replaces
 * both, so leaving out the type empties it.
 */
#include "DebugButton.h"

namespace Foundation {

static const Registered<DebugButton> registeredDebugButton{"Foundation.RandomInputSimulatorButton"};

void DebugButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields(NAMED(buttonLabel));
}

void DebugButton::SetData(const std::string& label, const std::string& newId, const std::string& newType) {
  if (buttonLabel) buttonLabel->text = label;
  id = newId;
  type = newType;
}

}  // namespace Foundation
