#pragma once

#include "CasinoWidgetButtonMenu.h"
#include "IWidgetControllers.h"
#include "WidgetButtons.h"
#include "casino/panels/CasinoCabinetPanelController.h"

namespace Vorq::Casino {

// It leaves its place to the dash while a game is open.
class FooterController : public CasinoComponentController, public virtual IFooterController {
 public:
  void CheckForAndShowQueuedTooltips() override;
  void EnableWidgetButton(const std::vector<WidgetType>& types) override;
  void DisableWidgetButton(const std::vector<WidgetType>& types) override;

  void DisableInteraction() override;
  void EnableInteraction() override;
  void Show() override;
  void Hide() override;
  void SetActive(bool active) override;

 protected:
  const char* PanelId() const override { return "UI_Bottom"; }
  void InitializeController() override;
  void PanelActive() override;
  Ref<SceneObject> SizedContent() const override { return casinoWidgetMenu ? &casinoWidgetMenu->Owner() : nullptr; }

 private:
  void WidgetModelUpdateHandler();
  void ButtonClickHandler(CasinoWidgetButton& button);
  void NetworkDataReceivedHandler(const INetworkData& message);
  void RegisterAnimationPoints();
  void ScaleHandler(float) { RegisterAnimationPoints(); }
  void FooterShownHandler(Foundation::IVisualComponent& menu);
  void FooterHidingHandler(Foundation::IVisualComponent& menu);
  void FooterHiddenHandler(Foundation::IVisualComponent& menu);

  Ref<CasinoWidgetButtonMenu> casinoWidgetMenu;
  Owned<WidgetButtons> buttons;
  bool enabledState = false;
};

}  // namespace Vorq::Casino
