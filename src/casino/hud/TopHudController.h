#pragma once

#include "GlobalPlayerCoinBalance.h"
#include "SettingsMenu.h"
#include "TopHud.h"
#include "base/INetworkData.h"
#include "casino/model/IAnimationOverlayController.h"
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
  void SetLevel(int level) override { topHud->SetLevel(level); }
  void SetLevelProgress(float progress, float duration) override { topHud->SetLevelProgress(progress, duration); }

  void SetLobbyState() override { topHud->SetLobbyState(); }
  void SetInGameState() override { topHud->SetInGameState(); }
  void EnableButton(const std::vector<TopHudButtonType>& buttons) override { topHud->EnableButtons(buttons, true); }
  void DisableButton(const std::vector<TopHudButtonType>& buttons) override { topHud->EnableButtons(buttons, false); }
  void PlayPiggyBankAnimation() override { topHud->PiggyBankPlayAddAnimation(); }
  void ResumeAnimation() override {}
  void ShowDiamondOnboardingTooltip(const Event<>& closed) override { topHud->ShowDiamondTooltip(closed); }
  bool MenuIsOpen() const override { return settingsMenu->ShownOrShowing(); }
  bool CloseMenu() override;
  // Asks the server for what a tester has chosen in his menu.
  void DebugInfoSendCommandHandler(const std::string& command);

  void DisableInteraction() override;
  void EnableInteraction() override;
  void SetActive(bool active) override;

 protected:
  const char* PanelId() const override { return "UI_Top"; }
  void InitializeController() override;
  void PanelActive() override;
  Ref<SceneObject> SizedContent() const override { return topHud ? &topHud->Owner() : nullptr; }
  void ScaleFactorUpdatedHandler(float factor) override;

 private:
  // Where the second balance is: over that of the bar whenever it counts, or at a place that a game wants.
  enum class GlobalCoinBalanceState { Default, Hidden, Home, Right, Left, FlushRight, FlushLeft };
  static bool IsPinned(GlobalCoinBalanceState state) { return state >= GlobalCoinBalanceState::Home; }

  // TopHudController.cpp
  template <class View>
  Ref<View> CreateHudView(const std::string& name);
  void ListenToTopHud();
  void ListenToSettingsMenu();
  void LaunchCasinoStoreHandler(CasinoStoreSection section);
  void CoinStoreClickHandler() {
    settingsMenu->Hide();
    LaunchCasinoStoreHandler(CasinoStoreSection::CoinStore);
  }
  void DealClickHandler();
  void PiggyBankClickHandler();
  void SettingsClickHandler();
  void VipClickHandler();

  // TopHudBalance.cpp
  bool SetTopHudAndGlobalCoinBalance(std::int64_t balance, float duration, bool playSounds, bool showOverlay);
  void ShowGlobalCoinBalance();
  bool AnimateGlobalBalance() const;
  void SetGlobalCoinBalanceState(GlobalCoinBalanceState state, bool showInstantly);
  void PlaceGlobalCoinBalance();
  void RegisterCoinPoint();
  void RegisterPoints();
  void TopHudShownHandler(Foundation::IVisualComponent&) { RegisterPoints(); }
  void RollupCompleteHandler();
  void StreamStartedHandler(AnimationOverlayType type);
  void StreamEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void StreamCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void NetworkDataReceivedHandler(const Integration::INetworkData& message);
  void GameFinishedUnloadingHandler(const std::string&) {
    SetGlobalCoinBalanceState(GlobalCoinBalanceState::Default, true);
  }
  void CabinetDisplayModeChangedHandler(Integration::CabinetInterface::GamePanelDisplayMode mode,
                                        Integration::CabinetInterface::DisplayModeChangeBehavior behavior);
  void TopHudHiddenHandler(Foundation::IVisualComponent&);

  Ref<TopHud> topHud;
  Ref<SettingsMenu> settingsMenu;
  Ref<GlobalPlayerCoinBalance> globalCoinBalance;
  std::optional<GlobalCoinBalanceState> globalCoinBalanceState;
  Integration::CabinetInterface::GamePanelDisplayMode currentDisplayMode = {};
  bool coinMeterRollupEnabled = true;
};

}  // namespace Vorq::Casino
