#include "DialogController.h"

#include "SelfExclusionDialog.h"
#include "base/TakeValue.h"
#include "base/commands/players/Account.h"
#include "casino/model/ICasinoModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/DeleteAccountRequest.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using Foundation::ComponentState;
using Foundation::IVisualComponent;

// The views in "casino_dialogs", in the order of their types.
static constexpr const char* templates[] = {"",
                                            "Dialog_AccountDeleted",
                                            "Dialog_Message_AccountMerge",
                                            "Dialog_Message_AccountSwitchAlert",
                                            "Dialog_Message_SwitchTournament",
                                            "Dialog_Prompt_CloseApplication",
                                            "Dialog_AccountConfirmDelete",
                                            "Dialog_Failure_AssetLoad",
                                            "Dialog_Message_ReconnectConcurrency",
                                            "Dialog_Message_ReconnectTimeout",
                                            "Dialog_Failure_GenericError",
                                            "Dialog_Message_FacebookSignout",
                                            "Dialog_Message_GameLoadError",
                                            "Dialog_Failure_Refresh",
                                            "Dialog_Message_GiftCard",
                                            "Dialog_Failure_IAP_InitializeError",
                                            "Dialog_Processing_LoggingIn",
                                            "Dialog_Message_OnlyOneAccount",
                                            "Dialog_Message_PromoLinkCollected",
                                            "Dialog_Message_PromoLinkExpired",
                                            "Dialog_Failure_Purchase",
                                            "Dialog_Processing_Purchase",
                                            "Dialog_Processing_PurchaseDiamonds",
                                            "Dialog_Success_Purchase",
                                            "Dialog_Message_SamsungRateUs",
                                            "Dialog_Processing_Reconnect",
                                            "Dialog_Prompt_ReturnToLobby",
                                            "Dialog_VSE",
                                            "Dialog_Message_IntegratedRewardsAdsFailure",
                                            "Dialog_Message_AnswerLost",
                                            "Dialog_Failure_Login"};

void DialogController::InitializeController() {
  ScaleToWidth();
  AddSortingLayerCanvas("Dialogs", 10);
  dialogBackground = ScreenDim::CreateBelow(*Container);
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &DialogController::NetworkDataReceivedHandler);
  ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &DialogController::NetworkDataErrorHandler);
}

void DialogController::PanelActive() {
  if (currentDialog) ShowCurrent();
}

void DialogController::ShowCurrent() {
  currentDialog->CloseMethod.reset();
  currentDialog->Show(std::exchange(autoHideCurrentDialog, false));
  if (!dialogBackground) return;
  // The player sees the diamonds fly behind this one.
  if (currentDialog->Type == DialogType::PurchaseProcessingDiamonds) {
    dialogBackground->Hide();
  } else {
    dialogBackground->Show();
  }
}

Ref<GenericDialog> DialogController::Create(DialogType type, const std::string& dynamicText) {
  const auto dialog = CreateView<GenericDialog>(std::string("casino_dialogs/") + templates[static_cast<int>(type)]);
  if (!dialog) {
    Platform::Log::Error("No asset found for dialog of type: " + std::string(NameOf(type)));
    return nullptr;
  }
  dialog->Type = type;
  if (!dynamicText.empty()) dialog->SetDynamicText(dynamicText);
  if (const auto exclusion = dialog.As<SelfExclusionDialog>()) Prepare(*exclusion);
  dialog->ComponentHidingEvent.Add(this, &DialogController::HidingHandler);
  dialog->ComponentHiddenEvent.Add(this, &DialogController::HiddenHandler);
  return dialog;
}

void DialogController::Prepare(SelfExclusionDialog& dialog) {
  const auto player = ICasinoModel::Instance()->PlayerModel();
  if (const auto expiry = player->SelfExclusionExpirationTime()) dialog.SetExclusionExpiration(*expiry);
  dialog.ShowDeleteAccountButton(player->DeleteAccountEnabled());
  dialog.DeleteAccountEvent.Add(this, &DialogController::DeleteAccountHandler);
}

void DialogController::DeleteAccountHandler() { ShowDialog(DialogType::ConfirmAccountDelete); }

void DialogController::AnswerAccountDeletion(bool accepted) {
  awaitsDeletion = accepted;
  if (accepted) {
    Integration::INetworkManager::Send(Integration::DeleteAccountRequest());
    return ShowDialog(DialogType::Reconnecting);  // until the answer
  }
  const auto casinoModel = ICasinoModel::Instance();
  const auto expiry = casinoModel->PlayerModel()->SelfExclusionExpirationTime();
  if (expiry && (*expiry == -1 || *expiry > casinoModel->ServerTime())) ShowDialog(DialogType::SelfExclusionActive);
}

static bool IsDeletion(const Integration::INetworkData& message) {
  return Integration::TextOf(message["command"]) == ServerCommands::DeleteAccount;
}

void DialogController::NetworkDataReceivedHandler(const Integration::INetworkData& message) {
  if (awaitsDeletion && IsDeletion(message)) ShowDialog(DialogType::AccountDeleted);
}

// The account is still there, and nobody may be left before a dialog that has no button.
void DialogController::NetworkDataErrorHandler(const Integration::INetworkData& message) {
  if (!IsDeletion(message)) return;
  HideDialog(DialogType::Reconnecting);
  AnswerAccountDeletion(false);
}

void DialogController::ShowDialog(DialogType type, bool autoHide, const std::string& dynamicText) {
  if (currentDialog && currentDialog->Type == type) {
    if (currentDialog->HiddenOrHiding()) ShowCurrent();
    return;
  }
  const Ref<GenericDialog> dialog = Create(type, dynamicText);
  if (!dialog) return;
  if (currentDialog) {
    DiscardQueued();
    queuedDialog = dialog;
    autoHideQueuedDialog = autoHide;
    currentDialog->Hide();
  } else {
    currentDialog = dialog;
    autoHideCurrentDialog = autoHide;
    BindRemote();
  }
}

void DialogController::DiscardQueued() {
  if (queuedDialog) queuedDialog->Owner().Destroy();
  queuedDialog = nullptr;
}

void DialogController::HideDialog(DialogType type) {
  if (queuedDialog && queuedDialog->Type == type) DiscardQueued();
  if (currentDialog && currentDialog->Type == type) currentDialog->Hide();
}

void DialogController::HandleBackKey() {
  if (currentDialog && currentDialog->VisualState() == ComponentState::Shown) currentDialog->HandleBackKey();
}

DialogType DialogController::CurrentDialog() const {
  if (currentDialog && currentDialog->VisualState() != ComponentState::Hiding) return currentDialog->Type;
  return queuedDialog ? queuedDialog->Type : DialogType::None;
}

bool DialogController::IsDialogOfTypeShown(DialogType type) const {
  return currentDialog && currentDialog->Type == type && currentDialog->VisualState() == ComponentState::Shown;
}

void DialogController::HidingHandler(IVisualComponent&) {
  const Ref<GenericDialog> hiding = currentDialog;
  if (hiding->Type == DialogType::ConfirmAccountDelete) AnswerAccountDeletion(hiding->CloseMethod.value_or(false));
  DialogHidingEvent(hiding->Type, hiding->CloseMethod);
  if (!queuedDialog && dialogBackground) dialogBackground->Hide();
}

void DialogController::HiddenHandler(IVisualComponent&) {
  const Ref<GenericDialog> hidden = std::exchange(currentDialog, std::exchange(queuedDialog, nullptr));
  hidden->Owner().Destroy();
  autoHideCurrentDialog = autoHideQueuedDialog;
  if (currentDialog) {
    ShowCurrent();
  } else {
    UnBindRemote();
  }
  DialogHiddenEvent(hidden->Type, hidden->CloseMethod);
}

}  // namespace Vorq::Casino
