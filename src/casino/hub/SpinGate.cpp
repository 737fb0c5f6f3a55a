#include "CasinoController.h"
#include "base/commands/offers/CrashOut.h"
#include "base/commands/play/Jackpots.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// Whether the player may spin now, and what happens to the coins meanwhile.
namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

static constexpr float secondsBetweenSpins = 1;       // at most, during auto-play
static constexpr double secondsForAPresentation = 3;  // to begin, once the server has told of its coins

static const IAnimationOverlayController::Types coinStream = {AnimationOverlayType::CoinStream};
static const IAnimationOverlayController::Types awardStreams = {
    AnimationOverlayType::BingoBallAwardedStream, AnimationOverlayType::BingoPowerUpBallAwardedStream,
    AnimationOverlayType::PetExperienceStream, AnimationOverlayType::PetPowerUpExtraBingoBalls};

// An advert had opened the game, and the time is up.
static bool HasLostTheGame() {
  const auto casino = ICasinoModel::Instance();
  const auto adverts = casino->IntegratedAdsModel();
  const std::string id = IGameLayer::Instance()->GameName();
  const bool isOver = adverts && adverts->ActiveGameUnlockId() == id && adverts->GameUnlockExpirationTime() &&
                      *adverts->GameUnlockExpirationTime() <= casino->ServerTime();
  const auto game = isOver ? casino->CarouselModel()->FindGame(id) : nullptr;
  const bool isOpenAnyway = game && game->State == CarouselSlotItemData::StatePlayable && !game->OpenByAdvert;
  return game && !isOpenAnyway && game->UnlockLevel > casino->PlayerModel()->Level();
}

bool CasinoController::CheckSpinCanBePerformed(std::int64_t spinWager, bool freeGames) {
  if (IsSelfExcluded()) {
    ICabinetManager::Instance()->StopAutoPlay();
    ExecuteEventQueue();  // tells him why
    return false;
  }
  const bool awardsFly = IAnimationOverlayController::Instance()->IsAnimationPlaying(awardStreams);
  freeGameWaitsForAwards = freeGames && awardsFly;
  // Auto-play bets nothing in the dark. It goes on when the player sees the game again.
  const bool mustWait = casinoModel->WaitOnAnimation() || (!freeGames && IsCovered());
  if (awardsFly || mustWait || IsPopupShowing() || state->ReturnToLobbyRequestOutbound()) {
    playerIsWaiting |= mustWait;
    return false;
  }
  // What waits is presented before the next spin.
  if (!state->GameSuppressingPopups() && eventQueue->EventsQueued()) {
    ExecuteEventQueue();
    return false;
  }
  // Free games are played to their end. The question would have to wait for it, and they for the answer.
  if (!freeGames && !state->GameSuppressingPopups() && HasLostTheGame()) {
    const std::string game = IGameLayer::Instance()->GameName();
    ICabinetManager::Instance()->StopAutoPlay();  // which would ask again as soon as he has answered
    Queue(MakeCounted<TriggerIntegratedAdsWatchPopupEvent>(AdType::GameUnlock, game, true));
    return false;
  }
  if (!widgetPanel->CheckSpinCanBePerformed()) return false;
  if (freeGames || player->CoinBalance() >= spinWager) return true;
  HandleCrashOutSequence();
  return false;
}

void CasinoController::SpinSequenceStarted(std::int64_t spinWager, bool freeGames) {
  floorHolder = FloorHolder::Nobody;  // a spin that follows at once has the floor anew
  music.Stop();
  gameMusic->Play(0.5f);
  topHud->DisableInteraction();
  topHud->PlayPiggyBankAnimation();
  const std::int64_t paid = freeGames ? 0 : spinWager;
  if (paid > 0) state->SetCoinsFromOutboundWager(paid);
  const auto overlay = IAnimationOverlayController::Instance();
  if (overlay->IsAnimationPlaying(coinStream)) {
    const float time = overlay->GetRemainingParticleSystemStreamTime(AnimationOverlayType::CoinStream);
    topHud->AdjustActiveBalanceRollup(time, paid);
  } else {
    topHud->SetBalance(casinoModel->GetVisibleCoinBalance());
  }
  DisableSides();
  tournamentPanel->ShowDefaultTournamentPanel();
  if (!ICabinetManager::Instance()->GetCurrentDashConfiguration().FreePlay) widgetPanel->ShowDefaultPanel();
  overlay->SlamActiveStreamAnimation(coinStream);
}

void CasinoController::SpinSequenceComplete(bool enableInterface) {
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->SlamActiveStreamAnimation(coinStream);
  UpdateCoinBalance(overlay->GetRemainingParticleSystemStreamTime(AnimationOverlayType::CoinStream));
  music.Stop();
  music = StartRoutine(BringMusicBack());
  ExecuteEventQueue();
  if (!enableInterface || casinoModel->WaitOnAnimation()) return;
  EnableWidgetPanel();
  EnableTopHud();
  topHud->ResumeAnimation();
}

// Not between two spins of auto-play. What covers the game, and a feature, have a say of their own.
Routine CasinoController::BringMusicBack() {
  co_await RealSeconds(secondsBetweenSpins);
  const bool isFeature = state->CurrentGameState().NextScene == GameScene::BonusGame;
  if (Scene() == ApplicationScene::Game && !IsPopupShowing() && !isFeature) gameMusic->Play(1);
}

void CasinoController::UpdateCoinBalance(float duration) {
  const auto overlay = IAnimationOverlayController::Instance();
  if (overlay->IsAnimationPlaying(coinStream)) {
    const float time = overlay->GetRemainingParticleSystemStreamTime(AnimationOverlayType::CoinStream);
    return topHud->AdjustActiveBalanceRollup(time, 0);
  }
  const bool isCovered = IsPopupShowing() || eventQueue->NextEventIsPopup();
  topHud->SetBalance(casinoModel->GetVisibleCoinBalance(), duration, duration == 0, isCovered);
}

// The server may tell of a balance by itself, or later than of what has changed it. What nobody presents is counted up
// here. During a spin and behind a popup others see to that.
Routine CasinoController::ShowUnannouncedBalance() {
  co_await RealSeconds(secondsForAPresentation);
  co_await Until([&] { return !dialogController->DialogShown(); });
  const bool isAtRest = Scene() == ApplicationScene::Lobby ? !IsPopupShowing() : IsGameIdle();
  const bool isCounting = IAnimationOverlayController::Instance()->IsAnimationPlaying(coinStream);
  if (!isAtRest || isCounting || casinoModel->WaitOnAnimation() || state->CurrentGameState().IsInBonus()) co_return;
  if (topHud->CheckNewBalanceWillTriggerRollup(casinoModel->GetVisibleCoinBalance())) UpdateCoinBalance(2);
  topHud->SetDiamondBalance(player->DiamondBalance());
  UpdateExperience();
}

void CasinoController::UpdateExperience() {
  topHud->SetLevel(player->Level());
  topHud->SetLevelProgress(player->LevelProgress(), 0.5f);
}

void CasinoController::EnableCoinMeterRollup(bool enable) {
  topHud->EnableCoinMeterRollup(enable);
  state->SetGameSuppressingCoinMeterRollups(!enable);
}

void CasinoController::WitholdCoinsFromPlayerBalance(std::int64_t coins) { state->SetCoinsWitheldByGame(coins); }

// Great wins bring their coins with a celebration of their own.
void CasinoController::QueueWinMeterCoinStreamAnimation(float duration, std::int64_t coinsRollingUp) {
  const bool isCelebrated = eventQueue->CheckEventQueueForType(ServerCommands::BigWin) ||
                            eventQueue->CheckEventQueueForType(ServerCommands::ProgressiveJackpotHit);
  if (duration <= 0 || isCelebrated) return;
  if (!topHud->CheckNewBalanceWillTriggerRollup(casinoModel->GetVisibleCoinBalance())) return;
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::CoinStream, {.EmissionDuration = duration,
                                         .StreamValue = coinsRollingUp,
                                         .EndPointId = UIAnimationPoint::TopHudCoinBalance,
                                         .StartBounds = ICabinetManager::Instance()->DashWinMeterBounds()});
}

void CasinoController::StreamAnimationExhaustedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint>) {
  if (type == AnimationOverlayType::DiamondStream) HideDialog(DialogType::PurchaseProcessingDiamonds);
}

// While awards fly to the panels, nothing slides in front of them.
void CasinoController::ProcessSpinAwards() {
  widgetPanel->StartQueuedBingoBallAnimation();
  widgetPanel->StartQueuedCoinAnimation();
  SpinAwardsEvent();
  if (IAnimationOverlayController::Instance()->IsAnimationPlaying(awardStreams)) toasts->PauseQueue(true);
}

void CasinoController::StreamAnimationCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint>) {
  if (std::find(awardStreams.begin(), awardStreams.end(), type) == awardStreams.end()) return;
  if (eventQueue->EventsQueued() && !state->GameSuppressingPopups()) return ExecuteEventQueue();
  if (IsPopupShowing()) return;  // when that closes, all goes on
  toasts->ResumeQueue(false);
  const bool freeGameBegins = std::exchange(freeGameWaitsForAwards, false);
  // Some bonuses play over the reels of the base game.
  const bool isInBonus = !IGameLayer::Instance()->AllowGameExit();
  const bool gameHasDash = (state->GameDisabledCasinoHud() || isInBonus) && !freeGameBegins;
  if (gameHasDash || state->SpinActive()) return;
  ICabinetManager::Instance()->EnableDash(true);
}

// The player cannot pay for this bet any more.
void CasinoController::HandleCrashOutSequence() {
  if (Scene() != ApplicationScene::Game) return;
  ICabinetManager::Instance()->StopAutoPlay();
  Queue(MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerCrashoutPopup));
}

}  // namespace Vorq::Casino
