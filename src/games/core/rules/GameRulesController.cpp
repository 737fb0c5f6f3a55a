/*
 * Covers the game with its rules and brings game and dash back afterwards. ShowGameRules switches
 * popups, panel, scene and canvas; the close button, the back key, the pager's time-out and the
 * inactivity timer lead to HideGameRules, which leaves the rest to the routine Hide.
 * gameRulesShowing guards the handlers, so that late input changes nothing once closing has begun.
 * The timer and Hide share StopRoutines: starting one ends the other.
 */
#include "GameRulesController.h"

#include "engine/input/Input.h"
#include "engine/ui/CanvasScaler.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using namespace Integration;
using namespace Integration::CabinetInterface;

static const Registered<GameRulesController> registeredGameRulesController;

static IGamePanelManager& Panel() { return *ICabinetManager::Instance()->GamePanelManager(); }

void GameRulesController::Describe(Fields& fields) {
  fields(NAMED(backButton, nextButton, closeButton, gameRulesCanvas, gameRulesCamera, gameRulesCameraDepth,
               gameRulesInterruptTimer, gameRulesDragComponent, deactivateArrowButtonObjects));
}

void GameRulesController::OnCreated() {
  // The flag is static and outlives the controller that was destroyed with its rules open. The
  // exchange lets the next controller reset the panel, and those after it leave the panel alone.
  if (std::exchange(adjustGameWindowSize, false)) {
    Panel().ChangeDisplayMode(GamePanelDisplayMode::Default, DisplayModeChangeBehavior::Instant);
  }
  if (backButton) backButton->ClickEvent.Add(this, &GameRulesController::BackButtonClicked);
  if (nextButton) nextButton->ClickEvent.Add(this, &GameRulesController::NextButtonClicked);
  if (closeButton) closeButton->ClickEvent.Add(this, &GameRulesController::CloseButtonClicked);
  if (const auto pager = gameRulesDragComponent) {
    pager->gameRulesTimedOut.Add(this, &GameRulesController::HideGameRules);
    pager->CurrentPageUpdated.Add(this, &GameRulesController::PageUpdated);
    pager->InputDown.Add(this, &GameRulesController::GameRulesDragComponent_InputDown);
    pager->InputUp.Add(this, &GameRulesController::GameRulesDragComponent_InputUp);
  }
  ICabinetManager::Instance()->ShowGameInfoEvent.Add(this, &GameRulesController::ShowGameRules);
}

// Or-ed in, so that a controller with closed rules doesn't erase what another one has noted.
void GameRulesController::OnDestroyed() { adjustGameWindowSize |= gameRulesShowing; }

void GameRulesController::ShowGameRules() {
  if (!Owner().ActiveInScene()) return;  // nobody could see them, nor close them
  if (gameRulesShowing || (gameRulesDragComponent && gameRulesDragComponent->rulePagesContainers.empty())) return;
  ICasinoManager::Instance()->AllowPopups(false, true);  // first: one may wait until a toast goes with the dash
  Panel().ChangeDisplayMode(GamePanelDisplayMode::AllHudHidden, DisplayModeChangeBehavior::Instant);
  gameRulesShowing = true;
  showing = this;
  Panel().SetFauxBackgroundVisible(false);
  IGameLayer::Instance()->ShowCurrentScene(false);
  FitCanvas();
  ShowCanvas(true);
  if (gameRulesDragComponent) gameRulesDragComponent->SetupPages();
  // After SetupPages, as the arrows depend on the pager's page index and count.
  UpdateNavigationButtons();
  RestartInactivityTimer();
  Opened();
}

void GameRulesController::HideGameRules() {
  if (!gameRulesShowing) return;
  // Cleared before Hide starts: an InputUp during its frame would otherwise restart the timer, and
  // StopRoutines would end Hide while the canvas still shows.
  gameRulesShowing = false;
  const auto casino = ICasinoManager::Instance();
  casino->AllowPopups(true, true);
  casino->EnableCasinoHud(true, false);  // it stayed locked if the line was lost meanwhile
  // Ends the inactivity timer; called after StartRoutine, it would stop Hide as well.
  StopRoutines();
  StartRoutine(Hide());
}

// The game has a frame to come back before nothing covers it any more.
Routine GameRulesController::Hide() {
  IGameLayer::Instance()->ShowCurrentScene(true);
  Panel().ChangeDisplayMode(GamePanelDisplayMode::Default, DisplayModeChangeBehavior::Instant);
  co_await NextFrame();
  ShowCanvas(false);
  Panel().SetFauxBackgroundVisible(true);
  Closed();
}

void GameRulesController::ShowCanvas(bool show) {
  if (gameRulesCamera) {
    gameRulesCamera->depth = static_cast<float>(gameRulesCameraDepth);
    gameRulesCamera->Owner().SetActive(show);
  }
  if (gameRulesCanvas) gameRulesCanvas->SetActive(show);
}

// On very wide screens the pages keep their height, on others they shrink and grow with both sides.
void GameRulesController::FitCanvas() {
  const Camera* const camera = gameRulesCamera ? gameRulesCamera.Get() : Camera::Main();
  CanvasScaler* const scaler = gameRulesCanvas ? gameRulesCanvas->GetBelow<CanvasScaler>(true) : nullptr;
  const glm::vec2 screenSize = Screen::Size();
  // The exchange comes last, so lastScreenSize is replaced only when camera and scaler exist; a
  // call without them leaves the size to be handled later.
  if (!camera || !scaler || std::exchange(lastScreenSize, screenSize) == screenSize) return;
  // 2560 x 1080 has a ratio of about 2.37 and gives 1; 1920 x 1080 has about 1.78 and gives 0.5.
  scaler->matchWidthOrHeight = camera->AspectRatio() > ULTRA_WIDE_ASPECT_RATIO ? 1 : 0.5f;
}

// Late in the frame, so that all others who hear the back key still find the rules open, and leave it to them.
void GameRulesController::LateUpdate() {
  if (gameRulesShowing && Input::Pressed(Key::Escape) && !ICasinoManager::Instance()->PopupActive()) HideGameRules();
}

void GameRulesController::RestartInactivityTimer() {
  // Stops the old countdown, so that the whole time starts afresh: with 60 seconds, a page turned
  // at 50 keeps the rules open until 110.
  StopRoutines();
  StartRoutine(CloseWhenUntouched());
}

Routine GameRulesController::CloseWhenUntouched() {
  co_await Seconds(gameRulesInterruptTimer);
  HideGameRules();
}

void GameRulesController::GameRulesDragComponent_InputDown() {
  // No countdown runs while the pages are held; InputUp starts a new one.
  if (gameRulesShowing) StopRoutines();
}

void GameRulesController::GameRulesDragComponent_InputUp() {
  if (gameRulesShowing) RestartInactivityTimer();
}

void GameRulesController::TurnPage(bool nextPage) {
  if (!gameRulesShowing || !gameRulesDragComponent) return;
  RestartInactivityTimer();
  gameRulesDragComponent->GoToPage(nextPage);
  UpdateNavigationButtons();
}

void GameRulesController::PageUpdated(Foundation::TouchDragComponent&) {
  if (gameRulesShowing) UpdateNavigationButtons();
}

void GameRulesController::UpdateNavigationButtons() {
  const auto pager = gameRulesDragComponent;
  UpdateArrow(backButton, pager && pager->CurrentPageIndex() > 0);
  // With 4 pages, index 0 has no way back, and index 3 fails 3 < 3, so nextButton leads nowhere.
  // Without a pager both arrows are off.
  UpdateArrow(nextButton, pager && pager->CurrentPageIndex() < pager->PageCount() - 1);
  if (closeButton) closeButton->Enable();
}

void GameRulesController::UpdateArrow(const Ref<Foundation::ImageButton>& button, bool leadsSomewhere) const {
  if (!button) return;
  if (deactivateArrowButtonObjects) button->SetActive(leadsSomewhere);
  leadsSomewhere ? button->Enable() : button->Disable();
}

}  // namespace Games::Shared
