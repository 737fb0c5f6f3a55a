#pragma once

#include "BlackoutBonusPopup.h"
#include "ExtraChanceOffer.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/rewards/Presents.h"
#include "casino/popups/GlobalLoadingAnimation.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

class BingoPickBonus;

// Asks the server for each ball, and shows the hall what it has drawn. Rules, store, presents and offers stand over it.
class BingoPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleEventQueue(IEventQueueModel& eventQueue) override;
  bool OutlastsPurchases() const override { return true; }

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override {
    return {ServerCommands::TriggerAwardSequencePresentationEvent, ServerCommands::IntegratedAdReward};
  }
  Ref<SceneObject> OverlayContainer() const override { return bingoPopup ? bingoPopup->OverlayContainer() : nullptr; }

 private:
  using View = Foundation::IVisualComponent;

  void ListenToPopup();
  void RefreshIsBonusActive();
  template <class T>
  Ref<T> CreateOver(const Integration::AssetData& view) const;

  // The game
  void RedeemBallHandler();
  void BingoBallRedeemedHandler(int bingoBallCount, const BingoBallData& ball,
                                const std::optional<BingoSquareData>& stampedSquare);
  void RefusedHandler(const INetworkData& message);
  void BingoCardExpiredHandler();
  void ExtraChanceOfferHandler() { showExtraChanceOffer = true; }
  void DataUpdateHandler();
  void BonusGameCompleteHandler();
  void PowerUpSequenceCompleteHandler();
  void HighlightRemainingSquaresHandler();
  void ClearHighlightHandler() { model->ClearHighlights(); }
  void CoinsCollectedHandler() { model->SetCoinsCollected(bingoPopup->CollectRect()); }
  void PurchaseCelebratedHandler() { model->CompletePurchaseSequence(); }
  void PoweredUpHandler() { model->CompletePoweringUpSequence(); }
  void TooltipHandler() { model->SetHideContributingTooltip(true); }
  void ForceCloseHandler() { model->DispatchForceCloseBingoPopup(); }
  void WelcomeHandler() { model->ClearWelcomeAudioClip(); }
  void SaleToolTipHandler() { model->SetSaleToolTipShown(true); }

  // What stands over it
  void OpenBingoInfoPopupHandler();
  void InfoCloseHandler() { bingoPopup->EnableDash(true); }
  void OpenBingoBallStoreHandler();
  void StoreHidingHandler(View&);
  void NetworkDataHandler(const INetworkData& message);
  void ShownHandler(View&);
  void CelebratePurchase();
  void OfferTime();
  void ShowExtraChanceOfferHandler();
  void CloseExtraChanceOfferHandler(bool returnToLobby);
  void AdRewardClickHandler(PopupCTAComponent&);
  void AdRewardHiddenHandler(View&);

  // BingoBonusLoading.cpp: the presents for a full pattern
  void ShowingHandler(View&) { CreatePickBonusHandler(); }
  void CreatePickBonusHandler();
  void LoadBonus();
  void BundleLoadedHandler(const std::string& bundleId, bool loaded);
  void TryNextIn(float seconds);
  void TimeCompleteHandler(const std::string& id);
  void StopWaiting();
  void CreateBonus(const Integration::AssetData& view);
  void ShowFailure();
  void FailureSeen();
  void ShowLoading(bool show);
  // The hall, behind what the player waits for or reads.
  void Darken(bool dark);
  void BonusPickMadeHandler(const std::vector<INetworkData>& picks);
  void BonusHidingHandler(View&);
  void BonusHiddenHandler(View&) { TearDownBonus(); }
  void TearDownBonus();

  Ref<BingoPopup> bingoPopup;
  Ref<IBingoModel> model;
  Ref<PopupComponent> bingoInfoPopup;
  Ref<PopupLayerComponent> casinoStorePopup;
  Ref<ExtraChanceOfferPopup> extraChanceOfferPopup;
  bool showExtraChanceOffer = false;  // when the player leaves
  bool knewOfNewPet = false;          // before he went to the store

  Ref<BingoPickBonus> pickBonusGame;
  size_t bonusView = 0;  // among those that may be had
  std::string awaitedBundle, retryTimer;
  bool bonusAssetsLoadFailed = false;
  Ref<GenericDialog> assetsLoadFailedDialog;
  Ref<GlobalLoadingAnimation> loadingAnimation;
  Ref<ScreenDim> dim;
};

template <class T>
Ref<T> BingoPopupController::CreateOver(const Integration::AssetData& view) const {
  const auto original = Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<T>(view);
  return original ? original->Owner().Copy(*OverlayContainer()).template Get<T>() : nullptr;
}

}  // namespace Vorq::Casino
