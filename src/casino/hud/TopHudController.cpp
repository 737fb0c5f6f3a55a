#include "TopHudController.h"

#include "casino/model/ICasinoModel.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

using namespace Integration::CabinetInterface;

void TopHudController::InitializeController() {
  ScaleToWidth(1920);
  settingsMenu = CreateView<SettingsMenu>("casino_tophud/SettingsMenu");
  topHud = CreateView<TopHud>("casino_tophud/TopHud");
  if (!topHud) return;
  topHud->ComponentShownEvent.Add(this, &TopHudController::RegisterPoints);
  if (topHud->lobbyButton) topHud->lobbyButton->ClickEvent.Add(this, &TopHudController::LobbyClickHandler);
  if (topHud->settingsButton) topHud->settingsButton->ClickEvent.Add(this, &TopHudController::SettingsClickHandler);
  IAnimationOverlayController::Instance()->StreamAnimationEndPointReachedEvent.Add(
      this, &TopHudController::StreamEndPointReachedHandler);
  ICabinetManager::Instance()->GamePanelManager()->DisplayModeChanged.Add(this,
                                                                          &TopHudController::DisplayModeChangedHandler);
}

Ref<SceneObject> TopHudController::SizedContent() const { return topHud ? &topHud->Owner() : nullptr; }

void TopHudController::PanelActive() {
  if (topHud) topHud->Show();
}

void TopHudController::RegisterPoints(Foundation::IVisualComponent&) {
  if (!topHud->coinIcon) return;
  IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(UIAnimationPoint::TopHudCoinBalance,
                                                                    topHud->coinIcon->EnsureRect().WorldRect());
}

void TopHudController::SettingsClickHandler(Foundation::IAnalyticButton&) {
  if (settingsMenu && settingsMenu->HiddenOrHiding()) settingsMenu->Show();
}

// The balance

bool TopHudController::SetBalance(std::int64_t balance, float duration, bool playSounds, bool) {
  if (!coinMeterRollupEnabled || !topHud || !topHud->tallyMeter) return false;
  const bool isChange = balance != topHud->tallyMeter->RenderedBalance();
  topHud->tallyMeter->SetBalance(std::max<std::int64_t>(0, balance), duration > 0, playSounds);
  return isChange && duration > 0;
}

void TopHudController::AdjustActiveBalanceRollup(float duration, std::int64_t) {
  SetBalance(ICasinoModel::Instance()->GetVisibleCoinBalance(), duration);
}

bool TopHudController::CheckNewBalanceWillTriggerRollup(std::int64_t balance) const {
  return coinMeterRollupEnabled && topHud && topHud->tallyMeter && topHud->tallyMeter->RenderedBalance() != balance;
}

// The first coin is there, the others follow as long as the balance counts.
void TopHudController::StreamEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point) {
  if (type != AnimationOverlayType::CoinStream || point != UIAnimationPoint::TopHudCoinBalance) return;
  const float time = IAnimationOverlayController::Instance()->GetRemainingParticleSystemStreamTime(type);
  SetBalance(ICasinoModel::Instance()->GetVisibleCoinBalance(), time);
}

void TopHudController::SetDiamondBalance(std::int64_t balance, float duration) {
  if (topHud && topHud->diamondMeter) topHud->diamondMeter->SetBalance(std::max<std::int64_t>(0, balance), duration > 0, false);
}

void TopHudController::SetLevel(int level) {
  if (topHud) topHud->SetLevel(level);
}

void TopHudController::SetLevelProgress(float progress, float duration) {
  if (topHud) topHud->SetLevelProgress(progress, duration);
}

// The buttons

void TopHudController::SetInGame(bool inGame) {
  if (topHud) topHud->SetInGame(inGame);
}

void TopHudController::EnableButton(const std::vector<TopHudButtonType>& buttons) {
  for (const TopHudButtonType button : buttons) {
    if (topHud) topHud->EnableButton(button, true);
  }
}

void TopHudController::DisableButton(const std::vector<TopHudButtonType>& buttons) {
  for (const TopHudButtonType button : buttons) {
    if (topHud) topHud->EnableButton(button, false);
  }
}

void TopHudController::DisableInteraction() {
  if (topHud) topHud->EnableAllButtons(false);
}

void TopHudController::EnableInteraction() {
  if (topHud) topHud->EnableAllButtons(true);
}

// A game may want the whole screen.
void TopHudController::DisplayModeChangedHandler(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) {
  if (!topHud) return;
  const bool isHidden = Has(mode, GamePanelDisplayMode::HideTopHud) || Has(mode, GamePanelDisplayMode::InvisibleTopHud);
  if (behavior == DisplayModeChangeBehavior::Instant) {
    topHud->SetActive(!isHidden);
  } else if (isHidden) {
    topHud->Hide();
  } else {
    topHud->Show();
  }
}

}  // namespace Vorq::Casino
