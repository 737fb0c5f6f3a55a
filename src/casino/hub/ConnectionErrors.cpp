#include "CasinoController.h"
#include "base/ServerCommands.h"
#include "base/TakeValue.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/game/ReturnToLobby.h"

// The line has dropped, the server has ended the session, or it has refused something.
namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

void CasinoController::ShowConnectingDialog() {
  const DialogType shown = dialogController->CurrentDialog();
  const bool isOver = shown == DialogType::ErrorConcurrency || shown == DialogType::ErrorConnectionTimeout ||
                      shown == DialogType::SelfExclusionActive || player->AccountDeleted();
  if (isOver) return;
  if (Scene() == ApplicationScene::Game) ICabinetManager::Instance()->StopAutoPlay();
  ShowDialog(DialogType::Reconnecting);
}

void CasinoController::EndSession(DialogType dialog) {
  if (dialog != DialogType::None) ShowDialog(dialog);
  popupController->Hide();
  if (Scene() != ApplicationScene::Game) return;
  ICabinetManager::Instance()->StopAutoPlay();
  ICabinetManager::Instance()->DisableDash();
  UnloadGameAndLaunchLobby();
}

void CasinoController::NetworkDataErrorHandler(const INetworkData& message) {
  const std::string command = Integration::TextOf(message["command"]);
  if (command == ServerCommands::LoginFacebook) return HideDialog(DialogType::LoggingIn);
  if (command == ServerCommands::CollectReward &&
      popupController->CurrentPopupType() == PopupLayerComponentType::GenericReward) {
    return popupController->Hide();
  }
  if (command == ServerCommands::DailyBonusCollect) {
    carousel->EnableInteraction();
    return footer->EnableWidgetButton({WidgetType::PeriodicBonus});
  }
  if (!Integration::IsSpin(command)) return;
  // The wager was not taken.
  state->SetCoinsFromOutboundWager(0);
  topHud->SetBalance(casinoModel->GetVisibleCoinBalance());
  ShowDialog(DialogType::GameSpinError);
  SendServerRequestEvent(Integration::ReturnToLobby());
}

}  // namespace Vorq::Casino
