#include "integration/ICasinoAssetBundleManager.h"
// The templates below look for views there.
#include "BingoPickBonus.h"
#include "BingoPopupController.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Machines.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/features/IPetModel.h"
#include "casino/popups/PopupController.h"
#include "integration/INetworkManager.h"
#include "network/requests/bingo/BingoBallRedeemRequest.h"
#include "network/requests/game/CasinoPresentationCompleteRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;

static const PopupControllerFor<BingoPopupController> bingo(PopupLayerComponentType::Bingo);

void BingoPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                Counted<IEventData> eventData) {
  PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  model = ICasinoModel::Instance()->BingoModel();
  bingoPopup = popupComponent.As<BingoPopup>();
  if (!bingoPopup) return LogIncompatibleComponentError();
  ListenToPopup();
  model->BingoBallRedeemed.Add(this, &BingoPopupController::BingoBallRedeemedHandler);
  model->BingoCardExpired.Add(this, &BingoPopupController::BingoCardExpiredHandler);
  model->DataUpdateEvent.Add(this, &BingoPopupController::DataUpdateHandler);
  model->ExtraChanceOffer.Add(this, &BingoPopupController::ExtraChanceOfferHandler);
  ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &BingoPopupController::RefusedHandler);
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &BingoPopupController::NetworkDataHandler);
  RefreshIsBonusActive();
  bingoPopup->SetData(model);
}

void BingoPopupController::ListenToPopup() {
  using This = BingoPopupController;
  BingoPopup& popup = *bingoPopup;
  popup.RedeemBall.Add(this, &This::RedeemBallHandler);
  popup.AddTime.Add(this, &This::OfferTime);
  popup.ShowExtraChanceOffer.Add(this, &This::ShowExtraChanceOfferHandler);
  popup.BonusGameComplete.Add(this, &This::BonusGameCompleteHandler);
  popup.CreatePickBonusAfterCardCompleteCelebration.Add(this, &This::CreatePickBonusHandler);
  popup.HighlightRemainingSquares.Add(this, &This::HighlightRemainingSquaresHandler);
  popup.ClearHighlight.Add(this, &This::ClearHighlightHandler);
  popup.CoinsCollected.Add(this, &This::CoinsCollectedHandler);
  popup.CelebrationPurchaseBingoBallsAnimationComplete.Add(this, &This::PurchaseCelebratedHandler);
  popup.CompletePurchaseSequence.Add(this, &This::PurchaseCelebratedHandler);
  popup.CompletePoweringUpSequence.Add(this, &This::PoweredUpHandler);
  popup.ContributingTooltipAcceptButtonClick.Add(this, &This::TooltipHandler);
  popup.ForceCloseBingoPopup.Add(this, &This::ForceCloseHandler);
  popup.PlayWelcomeAudio.Add(this, &This::WelcomeHandler);
  popup.SaleToolTipShown.Add(this, &This::SaleToolTipHandler);
  popup.OpenBingoInfoPopup.Add(this, &This::OpenBingoInfoPopupHandler);
  popup.OpenBingoBallStore.Add(this, &This::OpenBingoBallStoreHandler);
  popup.ComponentShowingEvent.Add(this, &This::ShowingHandler);
  popup.ComponentShownEvent.Add(this, &This::ShownHandler);
  if (const auto blackout = bingoPopup.As<BlackoutBonusPopup>()) {
    blackout->PowerUpSequenceComplete.Add(this, &This::PowerUpSequenceCompleteHandler);
  }
}

void BingoPopupController::RefreshIsBonusActive() {
  bingoPopup->SetIsBonusActive(!pickBonusGame && !bonusAssetsLoadFailed);
}

// The game

void BingoPopupController::RedeemBallHandler() {
  const bool isBlackout = model->CurrentState() == BingoState::BlackoutBonusGame;
  INetworkManager::Send(Integration::BingoBallRedeemRequest(isBlackout));
}

void BingoPopupController::BingoBallRedeemedHandler(int bingoBallCount, const BingoBallData& ball,
                                                    const std::optional<BingoSquareData>& stampedSquare) {
  bingoPopup->SetRedeemedBingoBall(bingoBallCount, ball, stampedSquare);
  const auto end = model->ExpiryTime();
  const bool isOver = !end || *end <= ICasinoModel::Instance()->ServerTime();
  if (bingoBallCount <= 0 && isOver) showExtraChanceOffer = true;
}

// There is no ball to wait for.
void BingoPopupController::RefusedHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::BingoBallRedeem || command == ServerCommands::BingoBlackoutBallRedeem) {
    bingoPopup->EndPlay();
  }
  // The next card has to wait, but nobody has to stay.
  if (command == ServerCommands::CasinoPresentationComplete && pickBonusGame) pickBonusGame->AllowBonusGameExit();
}

void BingoPopupController::BingoCardExpiredHandler() {
  if (model->CurrentState() != BingoState::BlackoutBonusGame) showExtraChanceOffer = true;
  bingoPopup->BingoCardExpired();
}

// While presents are opened, the next card waits.
void BingoPopupController::DataUpdateHandler() {
  RefreshIsBonusActive();
  if (model->CurrentCardData() && bingoPopup->IsBonusActive()) return bingoPopup->UpdateView();
  if (model->CurrentState() == BingoState::BonusGame) return;
  if (pickBonusGame) {
    pickBonusGame->AllowBonusGameExit();
  } else {
    TearDownBonus();
  }
  bonusAssetsLoadFailed = false;
  RefreshIsBonusActive();
  bingoPopup->UpdateView();
}

void BingoPopupController::BonusGameCompleteHandler() {
  if (model->CurrentState() == BingoState::BlackoutBonusGame) {
    INetworkManager::Send(Integration::PresentationCompleteBingoBlackoutResultRequest());
  } else if (model->CurrentState() == BingoState::BonusGame) {
    INetworkManager::Send(Integration::PresentationCompleteBingoBonusGameRequest());
  }
}

void BingoPopupController::PowerUpSequenceCompleteHandler() {
  INetworkManager::Send(Integration::PresentationCompleteBingoBlackoutIntroRequest());
}

void BingoPopupController::HighlightRemainingSquaresHandler() {
  if (const auto open = model->HighlightRemainingSquares()) bingoPopup->ShowHighlights(*open);
}

// The rules

void BingoPopupController::OpenBingoInfoPopupHandler() {
  if (!bingoInfoPopup) {
    const bool isBlackout = model->CurrentState() == BingoState::BlackoutBonusGame;
    bingoInfoPopup = CreateOver<PopupComponent>(Integration::AssetData::FromId(
        isBlackout ? "casino_bingo_blackout/Popup_Rules_Bingo_Blackout" : "casino_bingo/Popup_Rules_Bingo"));
    if (!bingoInfoPopup) return bingoPopup->EnableDash(true);
    bingoInfoPopup->CloseClickEvent.Add(this, &BingoPopupController::InfoCloseHandler);
  }
  bingoInfoPopup->Show();
}

// The store

static bool HasNewPet() { return ICasinoModel::Instance()->PetModel()->PetUnlockPresentationQueued(); }

void BingoPopupController::OpenBingoBallStoreHandler() {
  knewOfNewPet = HasNewPet();
  if (!casinoStorePopup) {
    const auto wish =
        MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::BingoStore, CasinoStorePage::BingoDefault);
    casinoStorePopup = CreateOver<PopupLayerComponent>(*wish->AssetData());
    if (!casinoStorePopup) return bingoPopup->EnableDash(true);
    AddChildPopupController(casinoStorePopup,
                            PopupController::CreatePopupComponentController(casinoStorePopup, false, wish));
  }
  casinoStorePopup->ComponentHidingEvent.AddUnique(this, &BingoPopupController::StoreHidingHandler);
  casinoStorePopup->Show();
}

// A pet that was won there wants to be seen at once. Whoever left another one waiting plays on.
void BingoPopupController::StoreHidingHandler(View&) {
  if (HasNewPet() && !knewOfNewPet) return bingoPopup->Hide();
  CelebratePurchase();
}

// Balls may come after the store has closed.
void BingoPopupController::NetworkDataHandler(const INetworkData& message) {
  const bool isInStore = casinoStorePopup && casinoStorePopup->ShownOrShowing();
  const bool isAtCard = bingoPopup->VisualState() == Foundation::ComponentState::Shown && !isInStore &&
                        model->CurrentState() == BingoState::BaseGame;
  const bool isPurchase = TextOf(message["command"]) == ServerCommands::PurchaseBingo;
  if (isPurchase && isAtCard && model->BingoBallsPending() > 0) CelebratePurchase();
}

void BingoPopupController::ShownHandler(View&) {
  if (model->BingoBallsPending() > 0) CelebratePurchase();
}

// What was bought is counted before the player's eyes.
void BingoPopupController::CelebratePurchase() {
  const bool hasBought = model->BingoBallsPending() > 0;
  bingoPopup->ClosePurchasePopup(!hasBought);
  if (hasBought) bingoPopup->BingoBallStoreShown();
}

// More time

void BingoPopupController::OfferTime() {
  if (!extraChanceOfferPopup) {
    extraChanceOfferPopup = CreateOver<ExtraChanceOfferPopup>(
        Integration::AssetData::FromId("casino_bingo/Popup_TazzleBingo_ExtraChanceOffer"));
    if (!extraChanceOfferPopup) return bingoPopup->EnableDash(true);
    auto controller = Make<ExtraChanceOfferPopupController>();
    controller->CloseExtraChanceOffer.Add(this, &BingoPopupController::CloseExtraChanceOfferHandler);
    controller->Init(extraChanceOfferPopup, false, {});
    AddChildPopupController(extraChanceOfferPopup, std::move(controller));
  }
  extraChanceOfferPopup->SetData(model);
  extraChanceOfferPopup->Show();
}

// Once, unless the player has filled the card or prolonged its time since. Who declines it may leave.
void BingoPopupController::ShowExtraChanceOfferHandler() {
  const bool offers = std::exchange(showExtraChanceOffer, false) && !ExtraChanceOfferPopup::HasTimeEnough(*model);
  if (offers) OfferTime();
  bingoPopup->ClosePopup(offers);
}

// Whoever has given up his card leaves, and is not asked again.
void BingoPopupController::CloseExtraChanceOfferHandler(bool returnToLobby) {
  if (returnToLobby) showExtraChanceOffer = false;
  bingoPopup->ExtraChanceOfferCloseClick(returnToLobby);
}

// What an advert has brought

void BingoPopupController::HandleEventQueue(IEventQueueModel& eventQueue) {
  PopupComponentController::HandleEventQueue(eventQueue);
  const auto next = eventQueue.GetNextQueuedEvent(false);
  const Ref<PopupCTAComponent> news = bingoPopup ? bingoPopup->AdRewardPopup() : nullptr;
  if (!news || !bingoPopup->ShownOrShowing() || !next || next->Type() != ServerCommands::IntegratedAdReward) return;
  const auto reward = eventQueue.GetNextQueuedEvent(true);
  news->SetData(reward);
  if (news->OpenAnalytic()) news->OpenAnalytic()->parameters.Auto = true;
  news->CTAClickEvent.AddUnique(this, &BingoPopupController::AdRewardClickHandler);
  news->ComponentHiddenEvent.AddUnique(this, &BingoPopupController::AdRewardHiddenHandler);
  news->Show();
  bingoPopup->AdjustComponentMusicVolume(0, 0.025f);
  for (const INetworkData& request : AcknowledgementsOf(*reward)) INetworkManager::Send(request);
}

void BingoPopupController::AdRewardClickHandler(PopupCTAComponent& news) {
  CTAClickEvent(news);  // a game is the player's only once he takes it
  bingoPopup->SetData(model);
  news.Hide();
}

void BingoPopupController::AdRewardHiddenHandler(View&) {
  bingoPopup->AdjustComponentMusicVolume(1, 0.025f);
  bingoPopup->AdRewardPopup()->ComponentHiddenEvent.Remove(this, &BingoPopupController::AdRewardHiddenHandler);
  CheckForAndShowNextQueuedEvent();
}

}  // namespace Vorq::Casino
