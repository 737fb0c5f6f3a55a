#include "Button.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<Button> registeredButton;

void ButtonBase::HandleMouseDown() {
  if (Running() && GameLoadUtility::GameHasControl()) ButtonPressed(buttonAction);
}

}  // namespace Games::Shared
