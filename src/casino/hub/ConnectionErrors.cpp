#include "CasinoController.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/play/Machines.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"
#include "casino/services/IExternalServicesManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// The line has dropped, the server has ended the session, or it has refused something.
namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

bool CasinoController::IsSessionOver() const {
  const DialogType shown = dialogController->CurrentDialog();
  return shown == DialogType::ErrorConcurrency || shown == DialogType::ErrorConnectionTimeout ||
         shown == DialogType::SelfExclusionActive || player->AccountDeleted();
}

// Why the player's game did not open, or why its spin did not count, he reads first.
void CasinoController::ShowConnectingDialog() {
  if (IsSessionOver()) return;
  isConnecting = true;
  if (Scene() == ApplicationScene::Game) ICabinetManager::Instance()->StopAutoPlay();
  const DialogType shown = dialogController->CurrentDialog();
  if (shown != DialogType::GameLoadFailed && shown != DialogType::GameSpinError) ShowDialog(DialogType::Reconnecting);
}

// The line stands again, but the server no longer knows the session: it has started anew, or the time has run out. The
// player comes in as at the start of the app: with what is known from last time, else as a guest.
void CasinoController::SignInAgain() {
  if (IsSessionOver()) return;
  isSigningInAgain = true;
  ShowDialog(DialogType::Reconnecting);
  IExternalServicesManager::Instance()->AttemptAutoLogin();
}

void CasinoController::AutoLoginAttemptedHandler(bool autoLoggedIn) {
  if (isSigningInAgain && !autoLoggedIn) IExternalServicesManager::Instance()->GuestLogin(false);
}

void CasinoController::LoginRefusedHandler(const std::string& command) {
  // Without the social network there is still the session.
  if (command == ServerCommands::LoginFacebook) return IExternalServicesManager::Instance()->AttemptAutoLogin();
  if (command != ServerCommands::LoginGuest) return IExternalServicesManager::Instance()->GuestLogin(false);
  ShowDialog(DialogType::ErrorGeneric);  // its button tries again
}

void CasinoController::EndSession(DialogType dialog) {
  if (dialog != DialogType::None) {
    ShowDialog(dialog);
    if (!IsSessionOver()) UserInitiatedReconnectEvent();  // its view is missing, and with it the button that does this
  }
  popupController->Hide();
  if (Scene() != ApplicationScene::Game) return;
  ICabinetManager::Instance()->StopAutoPlay();
  ICabinetManager::Instance()->DisableDash();
  if (IGameLayer::Instance()->Loading()) StartRoutine(LeaveWhenLoaded());
  UnloadGameAndLaunchLobby();
}

// A game on its way cannot be stopped. Its machine is closed with the session, and nobody could spin there.
Routine CasinoController::LeaveWhenLoaded() {
  co_await Until([] { return !IGameLayer::Instance()->Loading(); });
  if (IGameLayer::Instance()->Loaded()) UnloadGameAndLaunchLobby();
}

void CasinoController::NetworkDataErrorHandler(const INetworkData& message) {
  const std::string command = Integration::TextOf(message["command"]);
  if (command == ServerCommands::AuthenticateUser) return SignInAgain();
  if (Integration::TextOf(message["data"]["error"]) == "AnswerLost") return ShowDialog(DialogType::AnswerLost);
  if (isSigningInAgain && Integration::IsLogin(command)) return LoginRefusedHandler(command);
  if (command == ServerCommands::LoginFacebook) return HideDialog(DialogType::LoggingIn);
  if (command == ServerCommands::CollectReward &&
      popupController->CurrentPopupType() == PopupLayerComponentType::GenericReward) {
    return popupController->Hide();
  }
  if (command == ServerCommands::DailyBonusCollect || command == ServerCommands::HourlyBonusCollect) {
    carousel->EnableInteraction();
    return footer->EnableWidgetButton({WidgetType::PeriodicBonus});
  }
  if (!Integration::IsSpin(command)) return;
  // The wager was not taken.
  state->SetCoinsFromOutboundWager(0);
  topHud->SetBalance(casinoModel->GetVisibleCoinBalance());
  ShowDialog(DialogType::GameSpinError);
  state->SendReturnToLobbyNetworkRequest();
}

}  // namespace Vorq::Casino
