#include "FooterController.h"

namespace Vorq::Casino {

void FooterController::InitializeController() {
  ScaleToWidth(1920);
  menu = CreateView<Foundation::AnimatedComponent>("casino_widgets/Footer");
  if (!menu) return;
  menu->ComponentHidingEvent.Add(this, &FooterController::MenuHidingHandler);
  menu->ComponentHiddenEvent.Add(this, &FooterController::MenuHiddenHandler);
}

void FooterController::PanelActive() {
  if (menu) menu->Show();
}

void FooterController::Hide() {
  if (menu && menu->ShownOrShowing()) {
    menu->Hide();
  } else {
    UnBindRemote();
  }
}

}  // namespace Vorq::Casino
