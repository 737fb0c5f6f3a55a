#pragma once

#include "CasinoWidgetButtonMenu.h"
#include "CasinoWidgetPanel.h"
#include "IWidgetControllers.h"
#include "WidgetButtons.h"
#include "casino/panels/SideColumnController.h"

namespace Vorq::Casino {

// The right side of the screen. It shows either the menu or one widget panel in its place, and takes no room while the
// server offers nothing for it. Each of its concerns has a file of its own beside this one.
class CasinoWidgetPanelController : public SideColumnController, public virtual ICasinoWidgetController {
 public:
  CasinoWidgetPanelController() : SideColumnController(Side::Right) {}

  // CasinoWidgetPanelController.cpp: which buttons and panels there are

  std::optional<Rect> PanelBounds() const override;

  // WidgetPanelExpansion.cpp: which of them is seen

  void ShowDefaultPanel() override;
  void ShowWidgetPanel(WidgetType type, bool userSelected) override;
  void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType> type) override;
  void Hide() override;
  void SetActive(bool active) override;

  // WidgetPanelReactions.cpp: what goes on around it

  void DisableInteraction() override;
  void EnableInteraction() override;
  void CheckForAndShowQueuedTooltips() override;
  bool CheckSpinCanBePerformed() const override { return true; }
  void ConfigureForGameLocation(Integration::GameLocation location) override;
  bool CurrentPanelInExpandedState() const override {
    return currentWidgetPanel && currentWidgetPanel->ExpandedState();
  }
  void MuteAudio(bool mute) override {
    if (currentWidgetPanel) currentWidgetPanel->MuteAudio(mute);
    AudioMutedEvent(mute);
  }
  Ref<CasinoWidgetPanel> CurrentPanel() const override { return currentWidgetPanel; }
  Ref<CasinoWidgetPanel> FindPanel(WidgetType type) const override;

  // WidgetStreams.cpp: what flies into it

  void StartQueuedBingoBallAnimation() override;
  void StartQueuedCoinAnimation() override;
  void StartPetBingoBallAnimation(int balls, const AnimationProperties& start) override;
  Ref<SceneObject> ShowProgressiveIconForGameLayerAnimation(Integration::ProgressivePanelType type) override;

 protected:
  const char* PanelId() const override { return "UI_RightSide"; }

  void InitializeController() override;
  void PanelActive() override;
  void FitToScreen() override;
  bool NeedsRoom() const override { return buttons && (!buttons->All().empty() || currentWidgetPanel); }
  bool IsOutOfSight() const override;

 private:
  using Panel = Ref<CasinoWidgetPanel>;

  // CasinoWidgetPanelController.cpp
  void WidgetModelUpdateHandler();
  void UpdatePanels();
  void RemovePanel(CasinoWidgetPanel& panel);
  void RequestPanelOf(WidgetType type);
  void CreateCasinoWidgetPanel(const Integration::AssetData& view);
  void InstantiateWidgetPanel(const Integration::AssetData& view);
  void AssetBundleLoadedHandler(const std::string& bundleId, bool success);
  void DestroyPanelOnHiddenHandler(Foundation::IVisualComponent& panel);

  // WidgetPanelExpansion.cpp
  bool CanBeSeen() const { return PanelRemote->IsPoweredOn() && !IsSideHidden(); }
  void ShowMenu();
  void Expand(const Panel& panel);
  void PutAwayPanel();
  void HideMenu();
  void ShowFirstPanelOf(const std::vector<WidgetType>& types);
  void ButtonClickHandler(CasinoWidgetButton& button);
  void WidgetPanelClickHandler(CasinoWidgetPanel& panel);
  void WidgetPanelHideButtonClickHandler(CasinoWidgetPanel& panel);
  void ComponentHiddenHandler(Foundation::IVisualComponent&) { GiveRoomBack(); }

  // WidgetPanelReactions.cpp
  void GameLoadedHandler(const std::string& gameId);
  void GameUnloadedHandler(const std::string& gameId);
  void NetworkDataReceivedHandler(const INetworkData& message);
  void WidgetMenuShownHandler(Foundation::IVisualComponent&) { WidgetMenuItemsChangedPositionHandler(); }
  void WidgetMenuItemsChangedPositionHandler();
  void WidgetMenuMinimizedHandler();
  void WidgetTooltipQueuePausedHandler(bool paused);
  bool MayShowTooltip() const;
  bool ShowNextTooltip();
  void LowerMenu();

  // WidgetStreams.cpp
  bool IsReceiving() const;
  void RegisterAnimationPoints();
  void WidgetPanelShownHandler(Foundation::IVisualComponent&) { WidgetMenuItemsChangedPositionHandler(); }
  Ref<CasinoWidgetButton> RaiseMenuFor(WidgetType type);
  void StreamBalls(AnimationOverlayType type, int balls, int powerUpBalls, AnimationProperties stream);
  void LandBalls();
  void CountBalls();
  void BingoBallsAwardedHandler(int bingoBalls, int powerUpBalls);
  void StreamAnimationStartedHandler(AnimationOverlayType type);
  void StreamAnimationEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void StreamAnimationCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void GameLayerProgressiveStreamAnimationCompleteHandler();

  Ref<CasinoWidgetButtonVerticalScrollingMenu> casinoWidgetMenu;
  Owned<WidgetButtons> buttons;
  std::vector<Panel> currentWidgetPanels;
  std::vector<Integration::AssetData> awaitedPanels;  // whose bundles are loading

  Panel currentWidgetPanel;  // the one that is open
  std::optional<WidgetType> lastUserSelectedPanelType;
  std::optional<WidgetType> previousWidgetPanelType;  // the player's, while a jackpot takes its place
  std::optional<WidgetType> showWidgetPanelTypeOnNextEnable;
  bool menuSelectedByUser = false;
  bool panMenuOnNextEnable = false;  // from its end to its beginning
  bool isMenuRaised = false;         // for a tooltip, or for something that flies there
  bool enabledState = true;
  int queuedBingoBalls = 0, queuedBingoPowerUpBalls = 0;  // won, and not yet on their way
  bool gameLayerStreamAnimationActive = false;            // a game lets its jackpot fly here
};

}  // namespace Vorq::Casino
