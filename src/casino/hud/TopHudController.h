#pragma once

#include "SettingsMenu.h"
#include "TopHud.h"
#include "casino/overlay/IAnimationOverlayController.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "integration/cabinet/GamePanel.h"

namespace Vorq::Casino {

class TopHudController : public CasinoComponentController, public virtual ITopHudController {
 public:
  using ITopHudController::SetBalance;
  bool SetBalance(std::int64_t balance, float duration, bool playSounds, bool showOverlay) override;
  void AdjustActiveBalanceRollup(float duration, std::int64_t wagerValue) override;
  bool CheckNewBalanceWillTriggerRollup(std::int64_t balance) const override;
  void EnableCoinMeterRollup(bool enable) override { coinMeterRollupEnabled = enable; }
  void SetDiamondBalance(std::int64_t balance, float duration) override;
  void SetLevel(int level) override;
  void SetLevelProgress(float progress, float duration) override;

  void SetLobbyState() override { SetInGame(false); }
  void SetInGameState() override { SetInGame(true); }
  void EnableButton(const std::vector<TopHudButtonType>& buttons) override;
  void DisableButton(const std::vector<TopHudButtonType>& buttons) override;
  void ResumeAnimation() override {}
  void DisableInteraction() override;
  void EnableInteraction() override;

 protected:
  const char* PanelId() const override { return "UI_Top"; }
  void InitializeController() override;
  void PanelActive() override;
  Ref<SceneObject> SizedContent() const override;

 private:
  void SetInGame(bool inGame);
  void RegisterPoints(Foundation::IVisualComponent&);
  void LobbyClickHandler(Foundation::IAnalyticButton&) { ReturnToLobbyEvent(); }
  void SettingsClickHandler(Foundation::IAnalyticButton&);
  void StreamEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void DisplayModeChangedHandler(Integration::CabinetInterface::GamePanelDisplayMode mode,
                                 Integration::CabinetInterface::DisplayModeChangeBehavior behavior);

  Ref<TopHud> topHud;
  Ref<SettingsMenu> settingsMenu;
  bool coinMeterRollupEnabled = true;
};

}  // namespace Vorq::Casino
