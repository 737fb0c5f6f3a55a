#include "CasinoController.h"
#include "Routes.h"
#include "base/ErrorLogger.h"
#include "casino/loading/GameLoadingScreen.h"
#include "integration/cabinet/ICabinetManager.h"

// The casino steps back while a popup is open, and comes back after the last one.
namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

using Kind = PopupLayerComponentType;

// Most popups only have something to tell. Their button closes them.
static void OnlyClose(CasinoHub&) {}
static const PopupRoute news[] = {{Kind::GenericCallToAction, OnlyClose},
                                  {Kind::OnboardingDiamondCurrency, OnlyClose},
                                  {Kind::PromoBigWinnerBonusProgress, OnlyClose},
                                  {Kind::OnboardingEconomyUpdate, OnlyClose},
                                  {Kind::PetPowerUpSaleAward, OnlyClose},
                                  {Kind::RetentionIncentive, OnlyClose},
                                  {Kind::SuperBet, OnlyClose},
                                  {Kind::UnderMaintenance, OnlyClose},
                                  {Kind::VimbletonInfo, OnlyClose}};

// Others bring coins, which fly from the button to the balance.
static void BringCoins(CasinoHub&, PopupCTAComponent& popup) {
  if (popup.BringsItsCoins()) IAnimationOverlayController::Instance()->BringCoins(popup.CTAButtonBounds());
}
static const PopupRoute awards[] = {{Kind::AccountMergedReward, BringCoins},          {Kind::BOGOReward, BringCoins},
                                    {Kind::GenericCallToActionCoinAward, BringCoins}, {Kind::PowerUp, BringCoins},
                                    {Kind::ReferralCodeReward, BringCoins},           {Kind::Win, BringCoins}};

// A message may bring other things, or nothing.
static const PopupRoute message(Kind::GenericReward, [](CasinoHub& hub, PopupCTAComponent& popup) {
  if (popup.CoinAwardAmount() > 0) BringCoins(hub, popup);
});

static const PopupRoute unlockedGame(Kind::LaunchGame, [](CasinoHub& hub, PopupCTAComponent& popup) {
  const auto opening = dynamic_cast<PopupCTALaunchGameComponent*>(&popup);
  if (!opening || opening->GameId().empty()) return;
  ICabinetManager::Instance()->StopAutoPlay();
  const auto tournament = ICasinoModel::Instance()->TournamentModel()->CurrentType();
  hub.Queue(MakeCounted<LaunchGameEvent>(opening->GameId(), tournament));
});

void CasinoController::PopupCTAClickHandler(PopupCTAComponent& popup) {
  const Kind kind = popup.PopupLayerComponentType();
  if (PopupRoute::Follow(kind, *this, popup)) return;
  Integration::ErrorLogger::Instance().Log(
      "Handling CTAClickEvent for invalid popup type: " + std::string(NameOf(kind)), Platform::LogLevel::Warning);
}

// A popup with music of its own is heard alone.
void CasinoController::PopupMusicStateChangedHandler(bool musicPlaying) {
  const float volume = musicPlaying ? 0 : 0.5f;
  if (Scene() == ApplicationScene::Lobby) carousel->SetCarouselMusicVolume(volume, 0.3f, false);
  if (Scene() == ApplicationScene::Game) gameMusic->Play(volume);
}

void CasinoController::PopupShowingHandler(IPopupLayerComponent& popup) {
  if (const auto slate = dynamic_cast<GameLoadingScreen*>(&popup)) {
    slate->LoadingSequenceCompleteEvent.AddUnique(this, &CasinoController::GameLodingPopupSequenceComplete);
  }
  if (popup.PopupLayerComponentType() == Kind::Win && Scene() == ApplicationScene::Game) {
    ICabinetManager::Instance()->StopAutoPlay();
  }
  isInBackground = true;
  PopupMusicStateChangedHandler(popup.HasMusic());
  widgetPanel->MuteAudio(true);
  tournamentPanel->PausePositionNotificationAnimation(true);
  DisableLobbyPanels();
  toasts->PauseQueue(popup.PopupLayerComponentType() == Kind::CrashOut);
  ICabinetManager::Instance()->DisableDash();
  PopupOpenedEvent();
}

void CasinoController::PopupHidingHandler(IPopupLayerComponent& popup) {
  if (popup.PopupLayerComponentType() == Kind::SuperBet) ICabinetManager::Instance()->ShowSuperBet(true);
  CasinoComesBack();
}

void CasinoController::CasinoComesBack() {
  if (PopupController::AnotherPopupFollows()) return;
  isInBackground = false;
  if (Scene() == ApplicationScene::Game) {
    gameMusic->Play(1);
    carousel->SetCarouselMusicVolume(0, 0, false);
    toasts->SetCustomBoundsForVerticalToasts(widgetPanel->PanelBounds());
  } else if (Scene() == ApplicationScene::Lobby) {
    gameMusic->Play(0);
    carousel->SetCarouselMusicVolume(1, 0.5f, false);
    UpdateCoinBalance(2);
  }
  UpdateExperience();
  topHud->SetDiamondBalance(player->DiamondBalance());
  widgetPanel->MuteAudio(false);
}

void CasinoController::GiveBackControl() {
  const bool popupsWait = !state->GameSuppressingPopups() && eventQueue->PopupEventsQueued();
  if (IsSelfExcluded() || popupsWait || CanPresentEvents()) {
    playerIsWaiting = true;
    return ExecuteEventQueue();
  }
  if (isInBackground && !IsPopupShowing()) CasinoComesBack();  // the popup that was to follow is not coming
  popupController->DropBackground();
  if (Scene() == ApplicationScene::Lobby) EnableLobbyPanels();
  if (Scene() == ApplicationScene::Game) {
    toasts->SetCustomBoundsForVerticalToasts(widgetPanel->PanelBounds());
    if (!state->SpinActive()) UpdateCoinBalance(2);  // with what a popup has told of, also when it sends no coins there
  }
  if (!state->ReturnToLobbyRequestOutbound() && !state->SpinActive()) ICabinetManager::Instance()->EnableDash(true);
  toasts->ResumeQueue(false);
  topHud->ResumeAnimation();
  tournamentPanel->PausePositionNotificationAnimation(false);
  PopupQueueFinishedEvent();
}

}  // namespace Vorq::Casino
