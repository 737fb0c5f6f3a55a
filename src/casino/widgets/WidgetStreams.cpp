#include "CasinoWidgetPanelController.h"
#include "ProgressiveWidgetPanels.h"
#include "casino/model/FeatureModels.h"
#include "casino/model/ICasinoModel.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// What flies into the side panel after a spin: balls for bingo, coins for a promotion, the jackpot of a game.
namespace Vorq::Casino {

using Integration::ProgressivePanelType;
using Integration::CabinetInterface::ICabinetManager;
using enum AnimationOverlayType;

static const IAnimationOverlayController::Types ballStreams = {BingoBallAwardedStream, BingoPowerUpBallAwardedStream};

static Ref<IAnimationOverlayController> Overlay() { return IAnimationOverlayController::Instance(); }
static Ref<IWidgetModel> Widgets() { return ICasinoModel::Instance()->WidgetModel(); }

// While it does, the menu stays where it is.
bool CasinoWidgetPanelController::IsReceiving() const {
  return gameLayerStreamAnimationActive || Overlay()->IsAnimationPlaying(ballStreams);
}

void CasinoWidgetPanelController::RegisterAnimationPoints() {
  const auto bingo = casinoWidgetMenu->ShownOrShowing() ? buttons->Find(WidgetType::Bingo) : nullptr;
  if (bingo) Overlay()->RegisterUiAnimationPoint(UIAnimationPoint::BingoWigetButton, bingo->AnimationTargetBounds());
  if (currentWidgetPanel && currentWidgetPanel->VisualState() == Foundation::ComponentState::Shown) {
    for (const auto& [point, bounds] : currentWidgetPanel->AnimationPoints()) {
      Overlay()->RegisterUiAnimationPoint(point, bounds);
    }
  }
  // The reels turn above the place where the dash shows the winnings.
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() != ApplicationScene::Game) return;
  Rect reels = ICabinetManager::Instance()->DashWinMeterBounds();
  const float up = componentContainer->EnsureRect().WorldRect().Center().y - reels.Center().y;
  reels.min.y += up;
  reels.max.y += up;
  Overlay()->RegisterUiAnimationPoint(UIAnimationPoint::GameReelsCenter, reels);
}

// Bingo

void CasinoWidgetPanelController::BingoBallsAwardedHandler(int bingoBalls, int powerUpBalls) {
  queuedBingoBalls = bingoBalls;
  queuedBingoPowerUpBalls = powerUpBalls;
}

void CasinoWidgetPanelController::StartQueuedBingoBallAnimation() {
  const int balls = std::exchange(queuedBingoBalls, 0), powerUpBalls = std::exchange(queuedBingoPowerUpBalls, 0);
  if (!casinoWidgetMenu || balls + powerUpBalls <= 0) return;
  AnimationProperties stream{.StartPointId = UIAnimationPoint::GameReelsCenter};
  AnimationProperties powerUpStream = stream;
  const bool isMenuOpen = casinoWidgetMenu->ShownOrShowing();
  const bool isBingoOpen = currentWidgetPanel && currentWidgetPanel->WidgetType() == WidgetType::Bingo;
  if (isBingoOpen && !isMenuOpen) {
    stream.EndPointId = UIAnimationPoint::BingoWidgetPanelBingoBall;
    powerUpStream.EndPointId = UIAnimationPoint::BingoWidgetPanelPowerUpBall;
  } else if (currentWidgetPanel && currentWidgetPanel->HasBingoWidget() && !isMenuOpen) {
    stream.EndBounds = powerUpStream.EndBounds = currentWidgetPanel->BingoWidgetBounds();
    currentWidgetPanel->ShowBingoBallCountWidget();
  } else {
    stream.EndPointId = powerUpStream.EndPointId = UIAnimationPoint::BingoWigetButton;
    RaiseMenuFor(WidgetType::Bingo);
  }
  stream.ParticleCount = balls;
  powerUpStream.ParticleCount = powerUpBalls;
  if (balls > 0) Overlay()->CreateAndPlayStreamAnimation(BingoBallAwardedStream, stream);
  if (powerUpBalls > 0) Overlay()->CreateAndPlayStreamAnimation(BingoPowerUpBallAwardedStream, powerUpStream);
  CountBalls();
  if (Overlay()->IsAnimationPlaying(ballStreams)) Widgets()->PauseWidgetTooltipQueue(true);
}

// Brings the button into sight, over an open panel if need be.
Ref<CasinoWidgetButton> CasinoWidgetPanelController::RaiseMenuFor(WidgetType type) {
  if (!casinoWidgetMenu->ShownOrShowing()) {
    isMenuRaised = true;
    ShowMenu();
    if (currentWidgetPanel) currentWidgetPanel->ShowDimmingOverlay();
  }
  const auto button = buttons->Find(type);
  if (button) casinoWidgetMenu->ScrollToIndex(button->Owner().SiblingIndex(), 0);
  RegisterAnimationPoints();
  return button;
}

// The numbers grow as the balls arrive.
void CasinoWidgetPanelController::CountBalls() {
  const int powerUpBalls = Overlay()->GetRemainingPrefabStreamParticles(BingoPowerUpBallAwardedStream);
  const int balls = Overlay()->GetRemainingPrefabStreamParticles(BingoBallAwardedStream);
  if (const auto button = buttons->Find(WidgetType::Bingo)) button->WithholdBallsFromNotificationCount(balls);
  if (!currentWidgetPanel) return;
  currentWidgetPanel->WithholdBallsFromNotificationCount(balls, powerUpBalls);
  if (!currentWidgetPanel->HasBingoWidget()) return;
  const bool areThere = !Overlay()->IsAnimationPlaying(ballStreams);
  currentWidgetPanel->SetBingoBallCount(ICasinoModel::Instance()->BingoModel()->BingoBallCount() - balls, areThere);
}

// Coins

void CasinoWidgetPanelController::StartQueuedCoinAnimation() {
  if (!currentWidgetPanel || !currentWidgetPanel->WinningSpinQueued()) return;
  Widgets()->RemoveWidgetTooltipFromQueue(currentWidgetPanel->WidgetType());
  Overlay()->CreateAndPlayStreamAnimation(CoinStream,
                                          {.EmissionDuration = 1,
                                           .EndPointId = UIAnimationPoint::PromoBigWinnerBonusPanelCoinBalance,
                                           .StartBounds = ICabinetManager::Instance()->DashWinMeterBounds()});
}

void CasinoWidgetPanelController::StreamAnimationEndPointReachedHandler(AnimationOverlayType type,
                                                                        std::optional<UIAnimationPoint> point) {
  if (std::find(ballStreams.begin(), ballStreams.end(), type) != ballStreams.end()) return CountBalls();
  if (point == UIAnimationPoint::PromoBigWinnerBonusPanelCoinBalance && currentWidgetPanel)
    currentWidgetPanel->PlayWinningSpinAnimation(Overlay()->GetRemainingParticleSystemStreamTime(type));
}

void CasinoWidgetPanelController::StreamAnimationCompleteHandler(AnimationOverlayType type,
                                                                 std::optional<UIAnimationPoint>) {
  const bool isBalls = std::find(ballStreams.begin(), ballStreams.end(), type) != ballStreams.end();
  if (!isBalls || Overlay()->IsAnimationPlaying(ballStreams)) return;
  CountBalls();
  Widgets()->PauseWidgetTooltipQueue(false);  // the queue's next check lowers the menu
}

// The jackpot of a game

Ref<SceneObject> CasinoWidgetPanelController::ShowProgressiveIconForGameLayerAnimation(ProgressivePanelType type) {
  if (!casinoWidgetMenu) return {};
  gameLayerStreamAnimationActive = true;
  Integration::IGameLayer::Instance()->SidePanelAnimationFinished.AddUnique(
      this, &CasinoWidgetPanelController::GameLayerProgressiveStreamAnimationCompleteHandler);
  Widgets()->PauseWidgetTooltipQueue(true);
  const WidgetType wanted =
      type == ProgressivePanelType::Shared ? WidgetType::SharedProgressive : WidgetType::GameTriggeredProgressive;
  if (currentWidgetPanel && currentWidgetPanel->WidgetType() == wanted) {
    if (const auto panel = currentWidgetPanel.As<ProgressiveWidgetPanel>()) return panel->ProgressiveIconTransform();
  }
  const std::string jackpot =
      ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameCasinoTriggeredProgressive();
  if (currentWidgetPanel) {
    if (const auto place = currentWidgetPanel->ShowProgressiveWidget(type, jackpot)) return place;
  }
  const auto button = RaiseMenuFor(wanted);
  return button ? &button->Owner() : &casinoWidgetMenu->Owner();
}

void CasinoWidgetPanelController::GameLayerProgressiveStreamAnimationCompleteHandler() {
  gameLayerStreamAnimationActive = false;
  if (currentWidgetPanel) currentWidgetPanel->HideProgressiveWidget();
  Widgets()->PauseWidgetTooltipQueue(false);
}

}  // namespace Vorq::Casino
