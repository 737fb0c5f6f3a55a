#include "CasinoController.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IPurchaseProxy.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/purchases/InGamePurchaseRequest.h"

// Buying, for money or diamonds.
namespace Vorq::Casino {

static constexpr double secondsForAnAnswer = 20;
static constexpr double secondsForAPayment = 120;  // in the app store, and for what follows

void CasinoController::MakePurchase(const ProductData& product) {
  purchase.Stop();
  purchase = StartRoutine(ExecutePurchase(product));
}

Routine CasinoController::ExecutePurchase(ProductData product) {
  Integration::CabinetInterface::ICabinetManager::Instance()->StopAutoPlay();
  const bool isForDiamonds = product.CurrencyType == ProductCurrencyType::Diamonds;
  const DialogType dialog = isForDiamonds ? DialogType::PurchaseProcessingDiamonds : DialogType::PurchaseProcessing;
  // It takes the place of another one, whose dialog nobody would close any more.
  HideDialog(isForDiamonds ? DialogType::PurchaseProcessing : DialogType::PurchaseProcessingDiamonds);
  ShowDialog(dialog);
  co_await Until([&] { return dialogController->IsDialogOfTypeShown(dialog); });
  purchaseDialog = dialog;
  if (isForDiamonds) {
    isPresent = product.Price == "0";
    Integration::INetworkManager::Send(Integration::InGamePurchaseRequest(product.ProductId));
  } else {
    PurchaseRequestEvent(product.ProductId, product.StoreId);
  }
  // What the server says of it may get lost. Nobody is to wait for ever, and what he has bought still comes. Time in
  // another app, such as that of his bank, does not count.
  co_await Seconds(isForDiamonds ? secondsForAnAnswer : secondsForAPayment);
  HideDialog(dialog);
  // A payment may still be thanked for. What has become of diamonds is told on a new line.
  if (isForDiamonds && !isConnecting) purchaseDialog = DialogType::None;
}

// The server tells more when the line stands again. Whoever saw nothing of it would buy a second time.
Routine CasinoController::AwaitPurchaseAgain() {
  const DialogType dialog = purchaseDialog;
  ShowDialog(dialog);
  co_await Seconds(secondsForAnAnswer);
  HideDialog(dialog);
  if (!isConnecting) purchaseDialog = DialogType::None;
}

void CasinoController::PurchaseSuccessHandler(ProductCurrencyType currency) {
  const bool isAwaited = IsPaymentAwaited();
  purchaseDialog = DialogType::None;
  if (currency == ProductCurrencyType::USD) {
    const bool isThanked = dialogController->CurrentDialog() == DialogType::PurchaseSuccess;  // for another one
    if (!isThanked) isLatePayment = !isAwaited;
    return ShowDialog(DialogType::PurchaseSuccess, true);
  }
  if (isPresent) return HideDialog(DialogType::PurchaseProcessingDiamonds);
  // The diamonds fly to the button that has bought, and the dialog closes with the last of them. It may have given way
  // to a lost line meanwhile.
  ShowDialog(DialogType::PurchaseProcessingDiamonds);
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->CreateAndPlayStreamAnimation(AnimationOverlayType::DiamondStream,
                                        {.EmissionDuration = 0.75f,
                                         .StartPointId = IsPopupShowing() ? UIAnimationPoint::DiamondBalancePopup
                                                                          : UIAnimationPoint::TopHudDiamondBalance,
                                         .EndPointId = UIAnimationPoint::DiamondPurchaseButton});
  const bool areFlying = overlay->IsAnimationPlaying({AnimationOverlayType::DiamondStream});
  if (!areFlying) HideDialog(DialogType::PurchaseProcessingDiamonds);
}

void CasinoController::PurchaseFailedHandler(ProductCurrencyType currency) {
  purchaseDialog = DialogType::None;
  if (currency == ProductCurrencyType::USD) {
    ShowDialog(DialogType::PurchaseFailure, true);
  } else {
    HideDialog(DialogType::PurchaseProcessingDiamonds);
  }
}

bool CasinoController::IsPaymentAwaited() const {
  return purchaseDialog == DialogType::PurchaseProcessing ||
         dialogController->CurrentDialog() == DialogType::PurchaseProcessing;
}

// The server has delivered it before, and its word on that got lost. Whoever saw nothing of it would pay once more.
void CasinoController::DeliveredBeforeHandler() {
  if (IsPaymentAwaited()) PurchaseSuccessHandler(ProductCurrencyType::USD);
}

void CasinoController::HandleTransactionFailure(const std::string& productId, const std::string& error) {
  const bool isAwaited = IsPaymentAwaited();
  purchaseDialog = DialogType::None;
  // A receipt of an earlier visit, at which the server cannot look now either. The next start asks again.
  if (productId.empty() && !isAwaited) return;
  if (error == TransactionErrorType::USER_CANCELLED) return HideDialog(DialogType::PurchaseProcessing);
  const bool hasNoStore = error == TransactionErrorType::IAP_INIT_FAILED;
  ShowDialog(hasNoStore ? DialogType::IapFailedToInit : DialogType::PurchaseFailure, !hasNoStore);
}

}  // namespace Vorq::Casino
