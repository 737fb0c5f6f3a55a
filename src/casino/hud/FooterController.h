#pragma once

#include "IWidgetControllers.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// It leaves its place to the dash while a game is open.
class FooterController : public CasinoComponentController, public virtual IFooterController {
 public:
  void Hide() override;
  void DisableInteraction() override {}
  void EnableInteraction() override {}
  void CheckForAndShowQueuedTooltips() override {}
  void EnableWidgetButton(const std::vector<WidgetType>&) override {}
  void DisableWidgetButton(const std::vector<WidgetType>&) override {}

 protected:
  const char* PanelId() const override { return "UI_Bottom"; }
  void InitializeController() override;
  void PanelActive() override;
  Ref<SceneObject> SizedContent() const override { return menu ? &menu->Owner() : nullptr; }

 private:
  void MenuHidingHandler(Foundation::IVisualComponent&) {
    UnBindRemote(Integration::CabinetInterface::UnbindBehavior::FloatBehind);
  }
  void MenuHiddenHandler(Foundation::IVisualComponent&) { UnBindRemote(); }

  Ref<Foundation::AnimatedComponent> menu;
};

// Nothing stands beside the games yet.
class CasinoWidgetPanelController : public Object, public virtual ICasinoWidgetController {
 public:
  void Show() override {}
  void Hide() override {}
  void SetActive(bool) override {}
  void DisableInteraction() override {}
  void EnableInteraction() override {}
  bool CheckSpinCanBePerformed() const override { return true; }
  void ConfigureForGameLocation(Integration::GameLocation) override {}
  bool CurrentPanelInExpandedState() const override { return false; }
  std::optional<Rect> PanelBounds() const override { return {}; }
  void ShowDefaultPanel() override {}
  void ShowWidgetPanel(WidgetType, bool) override {}
  void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType>) override {}
  Ref<SceneObject> ShowProgressiveIconForGameLayerAnimation(Integration::ProgressivePanelType) override { return {}; }
  void CheckForAndShowQueuedTooltips() override {}
  void MuteAudio(bool) override {}
};

}  // namespace Vorq::Casino
