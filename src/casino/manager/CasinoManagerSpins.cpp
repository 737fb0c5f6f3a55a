#include "CasinoManager.h"
#include "casino/model/ICasinoModel.h"

// A spin on its way from the cabinet's button through game and server to the coin balance, and the game's life around
// it.
namespace Vorq::Casino {

using namespace Integration;
using namespace Integration::CabinetInterface;

// What flies to the panels beside the game after a spin.
static const std::vector<AnimationOverlayType> awardStreams = {
    AnimationOverlayType::BingoBallAwardedStream, AnimationOverlayType::BingoPowerUpBallAwardedStream,
    AnimationOverlayType::PetExperienceStream, AnimationOverlayType::PetPowerUpExtraBingoBalls};

void CasinoManager::CabinetStartSpinHandler() {
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameId().empty()) return;
  const DashConfiguration bet = cabinet->GetCurrentDashConfiguration();
  const auto overlay = IAnimationOverlayController::Instance();
  // The first time, what still grows is only made whole. The player presses once.
  for (int i = 0; i < 2 && !bet.AutoPlayEnabled && overlay->IsAnimationPlaying(awardStreams); ++i) {
    overlay->SlamActiveStreamAnimation(awardStreams);
  }
  const bool isAllowed = casinoController->CheckSpinCanBePerformed(bet.TotalWager, bet.FreePlay);
  if (isAllowed && gameServer->Is(ServerProxyState::Ready)) {
    StartSpin(bet);
  } else {
    RefuseSpin(bet);
  }
}

// The dash comes first: the win that it may still be counting ends there, and with it the last spin.
void CasinoManager::StartSpin(const DashConfiguration& bet) {
  cabinet->SpinSequenceStarted();
  ICasinoModel::Instance()->ApplicationStateModel()->SetSpinActive(true);
  casinoController->DisableWidgetPanel();
  if (!games->PerformPlay(bet, false)) {
    ICasinoModel::Instance()->ApplicationStateModel()->SetSpinActive(false);
    return cabinet->EnableDash(false);
  }
  casinoController->SpinSequenceStarted(bet.TotalWager, bet.FreePlay);
}

// Auto-play waits for what flies to the panels. While a win still counts, the end of that has it try again.
void CasinoManager::RefuseSpin(const DashConfiguration& bet) {
  if (!bet.FreePlay && !bet.AutoPlayEnabled) cabinet->EnableDash(true);
  const bool waitsForAwards = bet.AutoPlayEnabled && !cabinet->WinAnimationPlaying() &&
                              IAnimationOverlayController::Instance()->IsAnimationPlaying(awardStreams);
  if (PopupQueued() || PopupActive() || waitsForAwards) cabinet->DisableDash();
}

void CasinoManager::CabinetWinRollupStartedHandler(float duration) {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  const std::int64_t coins = state->CoinsFromActiveSpin();
  state->SetCoinsFromActiveSpin(0);
  casinoController->QueueWinMeterCoinStreamAnimation(duration, coins);
  casinoController->UpdateCoinBalance(duration);
}

// The last reply says so until the next one comes. A bonus for which there is none leads home by itself.
bool CasinoManager::HeadingIntoBonus() const {
  const auto game = games->GameController();
  return ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameState().NextScene == GameScene::BonusGame &&
         !(game && game->LeadsHome());
}

bool CasinoManager::IsPlayerFree() const {
  const DashConfiguration bet = cabinet->GetCurrentDashConfiguration();
  return !bet.AutoPlayEnabled && !bet.FreePlay && !cabinet->Transitioning() && !HeadingIntoBonus() &&
         games->AllowGameExit();
}

// A spin may have several wins to count, one after another. Until the last the game keeps popups away, and whoever left
// then would come back to other symbols.
void CasinoManager::CabinetWinRollupCompleteHandler(bool) {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  state->SetSpinActive(false);
  casinoController->SpinSequenceComplete(IsPlayerFree() && !state->GameSuppressingPopups());
}

// Whenever the dash is the player's, so is all that is around the game. During a spin that comes at its end.
void CasinoManager::GiveCasinoBack() {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  const bool isIdle = state->CurrentScene() == ApplicationScene::Game && !state->SpinActive();
  if (!IsCasinoOpen() || !isIdle || !IsPlayerFree()) return;
  EnableCasinoHud(true, false);
  if (state->CoinsFromActiveSpin() > 0) CabinetWinRollupStartedHandler(0);  // the game has not counted them
}

void CasinoManager::GameAllPlayElementsFinishedHandler() {
  casinoController->UpdateExperience();
  casinoController->ProcessSpinAwards();
}

// It may only have been fetched, to be opened later.
void CasinoManager::GameLoadedHandler(const std::string& gameId) {
  if (!IsCasinoOpen() || !games->Loaded()) return;
  // It can be played, whatever is wrong around it.
  Guard(*this, "GameLoaded", [&] { casinoController->GameLoaded(gameId); });
  cabinet->ShowCabinet();
}

void CasinoManager::GameErrorLoadingHandler(const std::string& gameId) {
  if (!IsCasinoOpen()) return;
  ReleaseHeldMessages();
  casinoController->HandleGameLoadError(gameId);
}

void CasinoManager::GameFinishedUnloadingHandler(const std::string& gameId) {
  if (!IsCasinoOpen()) return;
  TakeBackFromGame();
  casinoController->GameUnloaded(gameId);
}

void CasinoManager::TakeBackFromFeature() {
  ICasinoModel::Instance()->ApplicationStateModel()->SetGameDisabledCasinoHud(false);
  ConfigureInterfaceForGameLocation(GameLocation::Base);
}

void CasinoManager::TakeBackFromGame() {
  ICasinoModel::Instance()->ApplicationStateModel()->TakeBackFromGame();
  ConfigureInterfaceForGameLocation(GameLocation::Base);
  EnableCoinMeterRollup(true);
}

void CasinoManager::GameFinishedTransitionHandler(const std::string&) {
  ICasinoModel::Instance()->ApplicationStateModel()->SetSpinActive(false);
  if (!HeadingIntoBonus()) TakeBackFromFeature();
  if (!casinoController->GameTransitionComplete()) PopupQueueFinishedEvent();
}

}  // namespace Vorq::Casino
