#include "CasinoController.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/games/IGameLayer.h"
#include "platform/device/Device.h"

// What follows from the player's answers to dialogs.
namespace Vorq::Casino {

// What says that the session is over has the only way back on its button. Nothing takes its place.
void CasinoController::ShowDialog(DialogType dialogType, bool autoHide, const std::string& displayMessage) {
  if (IsSessionOver()) return;
  dialogController->ShowDialog(dialogType, autoHide, displayMessage);
  if (dialogController->DialogShown()) DisableLobbyPanels();  // not every casino has a view for it
}

void CasinoController::DialogHidingHandler(DialogType type, IDialogController::Answer answer) {
  const bool accepted = answer.value_or(false);
  const bool leavesApp = type == DialogType::CloseApplicationPrompt || type == DialogType::ErrorAssetLoad;
  if (leavesApp && accepted) Platform::Device::Quit();
  if (type == DialogType::ReturnToLobbyPrompt && accepted) TopHudReturnToLobbyHandler();
  if (type == DialogType::ErrorConcurrency || type == DialogType::ErrorConnectionTimeout) {
    ShowDialog(DialogType::Reconnecting);
  }
}

void CasinoController::DialogHiddenHandler(DialogType type, IDialogController::Answer answer) {
  // Something else was to be read meanwhile.
  if (isConnecting && !dialogController->DialogShown()) ShowConnectingDialog();
  if (!IsPopupShowing() && !dialogController->DialogShown() && !carousel->TutorialActive()) {
    const bool mayLeave = Scene() != ApplicationScene::Game || Integration::IGameLayer::Instance()->AllowGameExit();
    carousel->EnableInteraction();
    footer->EnableInteraction();
    if (!state->GameDisabledCasinoHud() && mayLeave) {
      EnableSides();
      topHud->EnableInteraction();
    }
    topHud->ResumeAnimation();
  }
  const bool accepted = answer.value_or(false);
  switch (type) {
    case DialogType::AccountMerge:
    case DialogType::AccountSwitchAlert:
      return UserLoggedInHandler();
    case DialogType::ErrorConcurrency:
    case DialogType::ErrorConnectionTimeout:
      return UserInitiatedReconnectEvent();
    case DialogType::ErrorGeneric:
      if (isSigningInAgain) return SignInAgain();
      break;
    case DialogType::GameSpinError:
      if (accepted) return void(StartRoutine(OpenLastGameAgain()));
      break;
    case DialogType::IntegratedAdFail:
      if (accepted) return IIntegratedAdsProxy::Instance()->ReplayRewardAd();
      break;
    case DialogType::GiftCardPrompt:
      if (!accepted) break;
      purchase.Stop();  // it may wait for the same dialog, since a lost line has taken its own
      purchase = StartRoutine(RedeemGiftCard());
      return;
    case DialogType::PromoLinkClaimed:
    case DialogType::PromoLinkExpired:
      return GoOn();  // they have had a turn in the queue
    case DialogType::PurchaseProcessing:
    case DialogType::PurchaseProcessingDiamonds:
    case DialogType::PurchaseSuccess:
      // With the thanks an offer closes. What was paid on an earlier visit takes no other popup away.
      if (type != DialogType::PurchaseSuccess || !std::exchange(isLatePayment, false)) {
        popupController->HandleDialogClosed(type);
      }
      if (!IsPopupShowing() && !eventQueue->NextEventIsPopup()) UpdateCoinBalance(2);  // nothing else shows the goods
      break;
    default:
      break;
  }
}

// The player may answer before the server has let him out of that game.
Routine CasinoController::OpenLastGameAgain() {
  const auto games = Integration::IGameLayer::Instance();
  co_await Until([&] { return !state->ReturnToLobbyRequestOutbound() && !games->Loaded() && !games->Unloading(); });
  if (state->PreviousGameId().empty()) co_return;
  LaunchGame(state->PreviousGameId(), false, casinoModel->TournamentModel()->PreviousType());
}

Routine CasinoController::RedeemGiftCard() {
  ShowDialog(DialogType::PurchaseProcessing);
  co_await Until([this] { return dialogController->IsDialogOfTypeShown(DialogType::PurchaseProcessing); });
  FacebookRedeemGiftCardEvent();
}

}  // namespace Vorq::Casino
