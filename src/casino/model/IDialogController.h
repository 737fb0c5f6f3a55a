#pragma once

#include "casino/panels/ICasinoComponentController.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

enum class DialogType {
  None,
  AccountDeleted,
  AccountMerge,
  AccountSwitchAlert,
  ChangeTournaments,
  CloseApplicationPrompt,
  ConfirmAccountDelete,
  ErrorAssetLoad,
  ErrorConcurrency,
  ErrorConnectionTimeout,
  ErrorGeneric,
  FacebookSignOut,
  GameLoadFailed,
  GameSpinError,
  GiftCardPrompt,
  IapFailedToInit,
  LoggingIn,
  OnlyOneAccount,
  PromoLinkClaimed,
  PromoLinkExpired,
  PurchaseFailure,
  PurchaseProcessing,
  PurchaseProcessingDiamonds,
  PurchaseSuccess,
  RateApplication,
  Reconnecting,
  ReturnToLobbyPrompt,
  SelfExclusionActive,
  IntegratedAdFail,
  AnswerLost,   // nobody knows whether the server has done what it was asked
  LoginFailure  // the social network can't be reached
};

// The dialogs in front of everything else, one at a time: questions, news of purchases, trouble with the connection.
class IDialogController : public virtual ICasinoComponentController, public Single<IDialogController> {
 public:
  virtual DialogType CurrentDialog() const = 0;
  virtual bool DialogShown() const = 0;
  // Whether that dialog stands there, its show animation over.
  virtual bool IsDialogOfTypeShown(DialogType dialogType) const = 0;
  // With autoHide it goes by itself after a while. The text takes the place of the placeholder in the dialog's own.
  virtual void ShowDialog(DialogType dialogType, bool autoHide = false, const std::string& dynamicText = {}) = 0;
  virtual void HideDialog(DialogType dialogType) = 0;
  // Declines what the dialog asks, or takes note of what it says.
  virtual void HandleBackKey() = 0;

  // The dialog, and whether the player accepted it; nothing when it was closed without an answer.
  using Answer = std::optional<bool>;
  Event<DialogType, Answer> DialogHidingEvent;
  Event<DialogType, Answer> DialogHiddenEvent;
};

}  // namespace Vorq::Casino
