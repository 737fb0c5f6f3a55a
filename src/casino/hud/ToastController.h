/*
 * Fills the toast interface with empty methods: pausing, resuming or setting bounds changes
 * nothing, and no toast event is raised here. All it sets up is its canvas on the "Toasts" sorting
 * layer.
 */
#pragma once

#include "IToastController.h"
#include "casino/panels/CasinoCabinetPanelController.h"

namespace Vorq::Casino {

class ToastController : public CasinoComponentController, public virtual IToastController {
 public:
  void DisableInteraction() override {}
  void EnableInteraction() override {}
  void PauseQueue(bool) override {}
  void ResumeQueue(bool) override {}
  void SetCustomBoundsForVerticalToasts(const std::optional<Rect>&) override {}

 protected:
  const char* PanelId() const override { return "Toast"; }
  void InitializeController() override { AddSortingLayerCanvas("Toasts", 10); }
  void PanelActive() override {}
};

}  // namespace Vorq::Casino
