#pragma once

namespace Vorq::Casino {

// What the casino hub can do with each of its panels: the top HUD, the lobby, the footer, dialogs, popups, toasts.
class ICasinoComponentController {
 public:
  virtual ~ICasinoComponentController() = default;

  virtual void DisableInteraction() = 0;
  virtual void EnableInteraction() = 0;
  virtual void Hide() = 0;
  virtual void SetActive(bool active) = 0;
  virtual void Show() = 0;
};

}  // namespace Vorq::Casino
