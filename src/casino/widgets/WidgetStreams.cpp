/*
 * Sends particle streams to the buttons of the widget menu or to the open panel, and holds back
 * the ball numbers shown there until the particles land. Balls won by a spin wait in a queue until
 * StartQueuedBingoBallAnimation, while those from the pet go straight to StreamBalls. StreamBalls
 * picks the target, starts the streams and pauses the tooltip queue; the handlers then recount on
 * arrival and let the queue go on after the last widget stream. A game's jackpot pauses the same
 * queue, but the game layer reports its end, so a flag of its own tracks it.
 */
#include "CasinoWidgetPanelController.h"
#include "ProgressiveWidgetPanels.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IBingoModel.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// What flies into the side panel: balls for bingo, coins for a promotion, time for the pet, the jackpot of a game.
namespace Vorq::Casino {

using Integration::ProgressivePanelType;
using Integration::CabinetInterface::ICabinetManager;
using enum AnimationOverlayType;

// The news of the features wait for them.
static const IAnimationOverlayController::Types widgetStreams = {BingoBallAwardedStream, BingoPowerUpBallAwardedStream,
                                                                 PetPowerUpExtraBingoBalls, PetPowerUpAddTime};
// Separates the streams that hold up the tooltip queue and the ball numbers from the others.
// CoinStream is not in the list, so its end neither recounts balls nor releases the queue.
static bool IsForWidgets(AnimationOverlayType type) {
  return std::find(widgetStreams.begin(), widgetStreams.end(), type) != widgetStreams.end();
}

static Ref<IAnimationOverlayController> Overlay() { return IAnimationOverlayController::Instance(); }
static Ref<IWidgetModel> Widgets() { return ICasinoModel::Instance()->WidgetModel(); }

// While it does, the menu stays where it is.
bool CasinoWidgetPanelController::IsReceiving() const {
  // The overlay is asked about its own streams only; a jackpot flown by the game layer shows up
  // here through the flag.
  return gameLayerStreamAnimationActive || Overlay()->IsAnimationPlaying(widgetStreams);
}

// Hands the overlay the bounds as they are at this moment, so it has to run again after the menu
// opens or scrolls or a panel unfolds. casinoWidgetMenu must exist by then.
void CasinoWidgetPanelController::RegisterAnimationPoints() {
  const auto place = [this](WidgetType type, UIAnimationPoint point) {
    // With the menu hidden there is no button to aim at, and the point is left unregistered.
    const auto button = casinoWidgetMenu->ShownOrShowing() ? buttons->Find(type) : nullptr;
    if (button) Overlay()->RegisterUiAnimationPoint(point, button->AnimationTargetBounds());
  };
  place(WidgetType::Bingo, UIAnimationPoint::BingoWigetButton);
  place(WidgetType::Pet, UIAnimationPoint::PetPowerUpTimeAddedPanelTarget);
  if (currentWidgetPanel && currentWidgetPanel->VisualState() == Foundation::ComponentState::Shown) {
    for (const auto& [point, bounds] : currentWidgetPanel->AnimationPoints()) {
      Overlay()->RegisterUiAnimationPoint(point, bounds);
    }
  }
  // The reels turn above the place where the dash shows the winnings.
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() != ApplicationScene::Game) return;
  // The winnings' rectangle keeps its width, height and horizontal place and is only lifted to the
  // middle of the container. With the meter from y 0 to 100 and the container's centre at 500, up
  // is 450 and the reels span 450 to 550.
  Rect reels = ICabinetManager::Instance()->DashWinMeterBounds();
  const float up = componentContainer->EnsureRect().WorldRect().Center().y - reels.Center().y;
  reels.min.y += up;
  reels.max.y += up;
  Overlay()->RegisterUiAnimationPoint(UIAnimationPoint::GameReelsCenter, reels);
}

// Bingo

void CasinoWidgetPanelController::BingoBallsAwardedHandler(int bingoBalls, int powerUpBalls) {
  if (!ICasinoModel::Instance()->ApplicationStateModel()->SpinActive()) return;  // no reels have brought them
  // A later award replaces the waiting numbers and is not added to them: 3 and then 2 leaves 2.
  queuedBingoBalls = bingoBalls;
  queuedBingoPowerUpBalls = powerUpBalls;
}

void CasinoWidgetPanelController::StartQueuedBingoBallAnimation() {
  // Taking the numbers out empties the queue, so a second call finds 0 and 0 and StreamBalls
  // returns at once.
  const int balls = std::exchange(queuedBingoBalls, 0), powerUpBalls = std::exchange(queuedBingoPowerUpBalls, 0);
  StreamBalls(BingoBallAwardedStream, balls, powerUpBalls, {.StartPointId = UIAnimationPoint::GameReelsCenter});
}

// The separate type lets CountBalls ask for these particles by themselves and add them to those
// won by a spin.
void CasinoWidgetPanelController::StartPetBingoBallAnimation(int balls, const AnimationProperties& start) {
  StreamBalls(PetPowerUpExtraBingoBalls, balls, 0, start);
}

// Looks for the target nearest to what the player sees: the bingo panel, then a bingo widget
// inside another panel, then the button in the menu. An open menu rules out the first two, so the
// balls then go to the button whatever panel is open.
void CasinoWidgetPanelController::StreamBalls(AnimationOverlayType type, int balls, int powerUpBalls,
                                              AnimationProperties stream) {
  if (!casinoWidgetMenu || balls + powerUpBalls <= 0) return;
  // Copied before a target is set, because both streams share their start but may end at different
  // points of the bingo panel.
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
  // One particle stands for one ball. CountBalls relies on this when it takes the remaining
  // particles for balls that have not arrived.
  stream.ParticleCount = balls;
  powerUpStream.ParticleCount = powerUpBalls;
  if (balls > 0) Overlay()->CreateAndPlayStreamAnimation(type, stream);
  if (powerUpBalls > 0) Overlay()->CreateAndPlayStreamAnimation(BingoPowerUpBallAwardedStream, powerUpStream);
  // Must follow the start of the streams: the model's number already includes the new balls, and
  // the particles in flight are what gets subtracted from it.
  CountBalls();
  // Pauses only if a stream really plays. Otherwise no completion would come to release the queue.
  if (Overlay()->IsAnimationPlaying(widgetStreams)) Widgets()->PauseWidgetTooltipQueue(true);
}

// The player goes on before they are there.
void CasinoWidgetPanelController::LandBalls() {
  // PetPowerUpAddTime is left out, so time on its way to the pet keeps flying.
  Overlay()->SlamActiveStreamAnimation(
      {BingoBallAwardedStream, BingoPowerUpBallAwardedStream, PetPowerUpExtraBingoBalls});
}

// Brings the button into sight, over an open panel if need be.
Ref<CasinoWidgetButton> CasinoWidgetPanelController::RaiseMenuFor(WidgetType type) {
  // Only a menu that was closed is marked as raised; one that is already open stays unmarked.
  if (!casinoWidgetMenu->ShownOrShowing()) {
    isMenuRaised = true;
    ShowMenu();
    if (currentWidgetPanel) currentWidgetPanel->ShowDimmingOverlay();
  }
  const auto button = buttons->Find(type);
  if (button) casinoWidgetMenu->ScrollToIndex(button->Owner().SiblingIndex(), 0);
  // Comes after showing and scrolling, since it skips the buttons of a hidden menu and reads where
  // the button is now.
  RegisterAnimationPoints();
  return button;
}

// The numbers grow as the balls arrive.
void CasinoWidgetPanelController::CountBalls() {
  const auto bingo = ICasinoModel::Instance()->BingoModel();
  // Kept apart from the other balls: the panel gets both numbers, the menu button only the
  // ordinary one.
  const int powerUpBalls = Overlay()->GetRemainingPrefabStreamParticles(BingoPowerUpBallAwardedStream);
  // In the dark the number is that of another card: these are for the next one.
  const int balls = bingo->CurrentState() == BingoState::BlackoutBonusGame
                        ? 0
                        : Overlay()->GetRemainingPrefabStreamParticles(BingoBallAwardedStream) +
                              Overlay()->GetRemainingPrefabStreamParticles(PetPowerUpExtraBingoBalls);
  if (const auto button = buttons->Find(WidgetType::Bingo)) button->WithholdBallsFromNotificationCount(balls);
  if (!currentWidgetPanel) return;
  currentWidgetPanel->WithholdBallsFromNotificationCount(balls, powerUpBalls);
  if (!currentWidgetPanel->HasBingoWidget()) return;
  // True once no widget stream is left, and that includes the pet's time.
  const bool areThere = !Overlay()->IsAnimationPlaying(widgetStreams);
  // With 12 balls in the model and 3 in flight the widget shows 9, and reaches 12 when the last
  // one lands.
  currentWidgetPanel->SetBingoBallCount(bingo->BingoBallCount() - balls, areThere);
}

// Coins

void CasinoWidgetPanelController::StartQueuedCoinAnimation() {
  if (!currentWidgetPanel || !currentWidgetPanel->WinningSpinQueued()) return;
  Widgets()->RemoveWidgetTooltipFromQueue(currentWidgetPanel->WidgetType());
  // Does not touch the tooltip pause. When the coins reach this end point,
  // StreamAnimationEndPointReachedHandler starts the panel's winning spin.
  Overlay()->CreateAndPlayStreamAnimation(CoinStream,
                                          {.EmissionDuration = 1,
                                           .EndPointId = UIAnimationPoint::PromoBigWinnerBonusPanelCoinBalance,
                                           .StartBounds = ICabinetManager::Instance()->DashWinMeterBounds()});
}

// Time for a pet that is on the dash flies to its button.
void CasinoWidgetPanelController::StreamAnimationStartedHandler(AnimationOverlayType type) {
  if (type != PetPowerUpAddTime || !casinoWidgetMenu) return;
  // An open panel other than the pet's needs the menu over it to give the stream a target. Without
  // a panel nothing is raised.
  if (currentWidgetPanel && currentWidgetPanel->WidgetType() != WidgetType::Pet) RaiseMenuFor(WidgetType::Pet);
  RegisterAnimationPoints();  // the panel may have been unfolded since
  // This stream does not pass through StreamBalls, so the pause is set here;
  // StreamAnimationCompleteHandler lifts it.
  Widgets()->PauseWidgetTooltipQueue(true);
}

void CasinoWidgetPanelController::StreamAnimationEndPointReachedHandler(AnimationOverlayType type,
                                                                        std::optional<UIAnimationPoint> point) {
  if (IsForWidgets(type)) return CountBalls();
  // A stream without an end point id carries an empty optional, which equals no point and so does
  // nothing here.
  if (point == UIAnimationPoint::PromoBigWinnerBonusPanelCoinBalance && currentWidgetPanel)
    currentWidgetPanel->PlayWinningSpinAnimation(Overlay()->GetRemainingParticleSystemStreamTime(type));
}

void CasinoWidgetPanelController::StreamAnimationCompleteHandler(AnimationOverlayType type,
                                                                 std::optional<UIAnimationPoint>) {
  // When balls and power-up balls fly together, the first stream to finish returns here and the
  // last one releases the queue.
  if (!IsForWidgets(type) || Overlay()->IsAnimationPlaying(widgetStreams)) return;
  CountBalls();
  Widgets()->PauseWidgetTooltipQueue(false);  // the queue's next check lowers the menu
}

// The jackpot of a game

Ref<SceneObject> CasinoWidgetPanelController::ShowProgressiveIconForGameLayerAnimation(ProgressivePanelType type) {
  // Leaves before the flag and the pause are set, so without a menu there is nothing to undo
  // later.
  if (!casinoWidgetMenu) return {};
  gameLayerStreamAnimationActive = true;
  Integration::IGameLayer::Instance()->SidePanelAnimationFinished.AddUnique(
      this, &CasinoWidgetPanelController::GameLayerProgressiveStreamAnimationCompleteHandler);
  Widgets()->PauseWidgetTooltipQueue(true);
  const WidgetType wanted =
      type == ProgressivePanelType::Shared ? WidgetType::SharedProgressive : WidgetType::GameTriggeredProgressive;
  // The places are tried in order: the icon of the matching panel, a progressive widget in another
  // panel, then the menu. If the cast fails or the panel offers no place, the search goes on.
  if (currentWidgetPanel && currentWidgetPanel->WidgetType() == wanted) {
    if (const auto panel = currentWidgetPanel.As<ProgressiveWidgetPanel>()) return panel->ProgressiveIconTransform();
  }
  const std::string jackpot =
      ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameCasinoTriggeredProgressive();
  if (currentWidgetPanel) {
    if (const auto place = currentWidgetPanel->ShowProgressiveWidget(type, jackpot)) return place;
  }
  const auto button = RaiseMenuFor(wanted);
  // Without a button for this widget the menu itself is the target, so the game still gets an
  // object to fly to.
  return button ? &button->Owner() : &casinoWidgetMenu->Owner();
}

void CasinoWidgetPanelController::GameLayerProgressiveStreamAnimationCompleteHandler() {
  // Cleared before the queue is released, so IsReceiving no longer reports the jackpot when the
  // tooltips go on.
  gameLayerStreamAnimationActive = false;
  if (currentWidgetPanel) currentWidgetPanel->HideProgressiveWidget();
  Widgets()->PauseWidgetTooltipQueue(false);
}

}  // namespace Vorq::Casino
