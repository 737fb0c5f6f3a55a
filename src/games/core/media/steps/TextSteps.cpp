/*
 * Puts a stored string into a list of text components: one step assigns it to labels in Perform
 * and then finishes, the other passes it to SetText in Rest.
 */
#include "TextSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedSetText> registeredDelayedSetText;
static const Registered<DelayedSetParameterizedText> registeredDelayedSetParameterizedText;

void DelayedSetText::Perform() {
  TellEach(textComponents, "text", [this](Label& label) { label.text = newTextValue; });
  Finish();
}

void DelayedSetParameterizedText::Rest() {
  TellEach(textComponents, "SetText", [this](ParameterizedTextArea& area) { area.SetText(newTextValue); });
}

}  // namespace Games::Shared
