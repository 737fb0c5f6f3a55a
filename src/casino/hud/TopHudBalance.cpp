#include "TopHudController.h"
#include "base/TakeValue.h"
#include "base/commands/offers/Store.h"
#include "casino/model/ICasinoModel.h"
#include "integration/casino/ICasinoManager.h"

// The balances: counting, coins that fly in, and what a game leaves of the bar.
namespace Vorq::Casino {

using namespace Integration::CabinetInterface;
using Foundation::ComponentState;
using Foundation::IVisualComponent;
using Integration::TextOf;

bool TopHudController::SetBalance(std::int64_t balance, float duration, bool playSounds, bool showOverlay) {
  const bool isOnScreen = showOverlay || globalCoinBalanceState != GlobalCoinBalanceState::Hidden;
  const bool isComing = topHud->VisualState() == ComponentState::Showing;
  if (isOnScreen && !isComing && CheckNewBalanceWillTriggerRollup(balance)) ShowGlobalCoinBalance();
  return SetTopHudAndGlobalCoinBalance(balance, duration, playSounds, showOverlay);
}

bool TopHudController::SetTopHudAndGlobalCoinBalance(std::int64_t balance, float duration, bool playSounds,
                                                     bool showOverlay) {
  const std::int64_t before = globalCoinBalance->RenderedBalance();
  if (!coinMeterRollupEnabled) return false;
  if (showOverlay) ShowGlobalCoinBalance();
  const std::int64_t shown = std::max<std::int64_t>(0, balance);
  const bool isInBar = globalCoinBalanceState == GlobalCoinBalanceState::Default;
  globalCoinBalance->SetBalance(shown, duration, playSounds, isInBar);
  topHud->SetBalance(shown, duration, playSounds);
  return balance != before && duration > 0;
}

bool TopHudController::CheckNewBalanceWillTriggerRollup(std::int64_t balance) const {
  return coinMeterRollupEnabled && globalCoinBalance->RenderedBalance() != balance;
}

void TopHudController::AdjustActiveBalanceRollup(float duration, std::int64_t wagerValue) {
  const std::int64_t balance = ICasinoModel::Instance()->GetVisibleCoinBalance();
  if (globalCoinBalance->RollupActive()) {
    if (wagerValue > 0) ITopHudController::SetBalance(balance - wagerValue);
    SetTopHudAndGlobalCoinBalance(balance, duration, true, true);
  } else if (wagerValue > 0) {
    ITopHudController::SetBalance(balance);
  }
}

void TopHudController::SetDiamondBalance(std::int64_t balance, float duration) {
  topHud->SetDiamondBalance(std::max<std::int64_t>(0, balance), duration, duration > 0);
}

// The second balance

// Over a popup it comes and goes gently; over the bar nobody shall see that there are two.
bool TopHudController::AnimateGlobalBalance() const {
  const auto casino = Integration::ICasinoManager::Instance();
  return casino && casino->PopupActive() && !ICasinoModel::Instance()->ApplicationStateModel()->SpinActive();
}

void TopHudController::ShowGlobalCoinBalance() {
  if (AnimateGlobalBalance()) {
    globalCoinBalance->Show();
  } else {
    globalCoinBalance->SetActive(true);
  }
}

void TopHudController::RollupCompleteHandler() {
  const bool isInBar = globalCoinBalanceState == GlobalCoinBalanceState::Default;
  if (isInBar && !AnimateGlobalBalance()) globalCoinBalance->SetActive(false);
}

void TopHudController::SetGlobalCoinBalanceState(GlobalCoinBalanceState state, bool showInstantly) {
  if (std::exchange(globalCoinBalanceState, state) != state) {
    globalCoinBalance->SetActive(false);
    PlaceGlobalCoinBalance();
  }
  if (IsPinned(state) && showInstantly) globalCoinBalance->SetActive(true);
  RegisterCoinPoint();
}

void TopHudController::PlaceGlobalCoinBalance() {
  using enum GlobalCoinBalanceState;
  const Ref<RectTransform> inBar = topHud->GetCoinBalancePosition();
  if (!inBar) return;
  const Rect padding = globalCoinBalance->Padding();
  const float halfWidth = Container->EnsureRect().Size().x / 2;
  glm::vec2 pivot = inBar->Pivot(), place = inBar->Owner().localPosition;
  switch (*globalCoinBalanceState) {
    case Default:
    case Hidden:
    case Home:
      break;
    case Right:
      pivot.x = 1;
      place.x = halfWidth;
      break;
    case Left:
      pivot.x = 0;
      place.x = -halfWidth;
      break;
    case FlushRight:
      pivot = {1, 1};
      place = {halfWidth - padding.max.x, -padding.max.y};
      break;
    case FlushLeft:
      pivot = {0, 1};
      place = {-halfWidth - padding.min.x, -padding.max.y};
      break;
  }
  globalCoinBalance->SetOverrideSortingValue(!IsPinned(*globalCoinBalanceState));
  SceneObject& counter = globalCoinBalance->Owner();
  counter.EnsureRect().SetPivot(pivot);
  counter.localPosition = {place, counter.localPosition.z};
}

// Coins that fly in

static void Register(UIAnimationPoint point, const Ref<RectTransform>& place) {
  if (place) IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(point, place->WorldRect());
}

void TopHudController::RegisterCoinPoint() {
  IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(UIAnimationPoint::TopHudCoinBalance,
                                                                    globalCoinBalance->CoinIconBounds());
}

void TopHudController::RegisterPoints() {
  RegisterCoinPoint();
  Register(UIAnimationPoint::TopHudDiamondBalance, topHud->GetDiamondBalancePosition());
  Register(UIAnimationPoint::TopHudExperienceBar, topHud->LevelUpButtonPosition());
  Register(UIAnimationPoint::TopHudVipButton, topHud->VipButtonPosition());
}

void TopHudController::ScaleFactorUpdatedHandler(float factor) {
  CasinoComponentController::ScaleFactorUpdatedHandler(factor);
  if (topHud && globalCoinBalance) RegisterPoints();
}

void TopHudController::StreamStartedHandler(AnimationOverlayType type) {
  if (type == AnimationOverlayType::DiamondStream) {
    SetDiamondBalance(ICasinoModel::Instance()->PlayerModel()->DiamondBalance(), 0.5f);
  } else if (type == AnimationOverlayType::CoinStream && coinMeterRollupEnabled) {
    ShowGlobalCoinBalance();
  }
}

// The first coin is there, the others follow as long as the balance counts.
void TopHudController::StreamEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point) {
  if (type == AnimationOverlayType::CoinStream && point == UIAnimationPoint::TopHudCoinBalance) {
    const float time = IAnimationOverlayController::Instance()->GetRemainingParticleSystemStreamTime(type);
    SetTopHudAndGlobalCoinBalance(ICasinoModel::Instance()->GetVisibleCoinBalance(), time, time > 0, true);
  } else if (type == AnimationOverlayType::PetPowerUpExtraVIPExperience && point == UIAnimationPoint::TopHudVipButton) {
    SetLobbyState();
    topHud->PlayPetVipPowerUpAnimation();
  }
}

void TopHudController::StreamCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point) {
  // None of the coins may have arrived, when their count was ended at once.
  if (type == AnimationOverlayType::CoinStream && !globalCoinBalance->RollupActive()) {
    SetTopHudAndGlobalCoinBalance(ICasinoModel::Instance()->GetVisibleCoinBalance(), 0, false, false);
  }
  const bool isForVip =
      type == AnimationOverlayType::PetPowerUpExtraVIPExperience && point == UIAnimationPoint::TopHudVipButton;
  if (!isForVip || IAnimationOverlayController::Instance()->IsAnimationPlaying({type})) return;
  // The player may have gone home before it.
  const auto scene = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene();
  if (scene == ApplicationScene::Game) SetInGameState();
}

void TopHudController::NetworkDataReceivedHandler(const Integration::INetworkData& message) {
  if (TextOf(message["command"]) != ServerCommands::InGamePurchase) return;
  SetDiamondBalance(ICasinoModel::Instance()->PlayerModel()->DiamondBalance(), 2);
}

// What a game leaves of the bar

void TopHudController::CabinetDisplayModeChangedHandler(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) {
  using Mode = GamePanelDisplayMode;
  using enum GlobalCoinBalanceState;
  currentDisplayMode = mode;
  topHud->ComponentHiddenEvent.Remove(this, &TopHudController::TopHudHiddenHandler);
  const bool isInstant = behavior == DisplayModeChangeBehavior::Instant;
  const bool isOff = Has(mode, Mode::HideTopHud), isInvisible = Has(mode, Mode::InvisibleTopHud);
  static constexpr std::pair<Mode, GlobalCoinBalanceState> places[] = {{Mode::MinimalTopHud, Home},
                                                                       {Mode::MinimalTopHudLeft, Left},
                                                                       {Mode::MinimalTopHudFlushLeft, FlushLeft},
                                                                       {Mode::MinimalTopHudRight, Right},
                                                                       {Mode::MinimalTopHudFlushRight, FlushRight}};
  const auto place =
      std::find_if(std::begin(places), std::end(places), [=](auto each) { return Has(mode, each.first); });
  if (place != std::end(places)) {
    SetGlobalCoinBalanceState(place->second, isInstant);
  } else {
    SetGlobalCoinBalanceState(isOff || isInvisible ? Hidden : Default, true);
  }

  if (!isOff && !isInvisible) {
    if (!isInstant) topHud->Show();
    return SetActive(true);
  }
  if (isInstant) {
    if (isOff) return SetActive(false);
    return topHud->SetActive(false);
  }
  topHud->Hide();
  if (topHud->VisualState() == ComponentState::Hidden) return TopHudHiddenHandler(*topHud);
  topHud->ComponentHiddenEvent.Add(this, &TopHudController::TopHudHiddenHandler);
}

void TopHudController::TopHudHiddenHandler(IVisualComponent&) {
  topHud->ComponentHiddenEvent.Remove(this, &TopHudController::TopHudHiddenHandler);
  if (Has(currentDisplayMode, GamePanelDisplayMode::HideTopHud)) SetActive(false);
  if (IsPinned(*globalCoinBalanceState)) globalCoinBalance->Show();
}

}  // namespace Vorq::Casino
