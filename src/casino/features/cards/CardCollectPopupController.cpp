/*
 * Connects the popup with the card model, the network and the event queue. Init fills the popup
 * and then subscribes to both sides. What the player asks for becomes a request to the server or a
 * queued event, and the outcome comes back through events of the model. Presentations run as child
 * popups over the album, and the full refresh mostly waits until they hide, so that the player
 * sees a change after it has been celebrated. RefreshAlbum and ShowInventory read everything
 * afresh from the models and can be repeated.
 */
#include "CardCollectPopup.h"
#include "CardEvents.h"
#include "base/commands/Session.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/cards/CardCollectRequests.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;
using Integration::INetworkManager;

// Stands behind the player's albums. What his cards bring is presented over them.
class CardCollectPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleEventQueue(IEventQueueModel& eventQueueModel) override;

 protected:
  void OnDestroyed() override;
  // Names the events that are presented over the album. The store and the awards which the
  // handlers below put into the queue rely on being listed here.
  std::vector<std::string> EventsProcessedAsChildPopups() const override {
    using namespace ServerCommands;
    return {"TriggerCasinoStorePopup",
            "TriggerDuplicateCardsAwardSequencePopup",
            CardCollectPendingAlbumReward,
            CardCollectPendingSetReward,
            ServerCommands::TriggerAwardSequencePresentationEvent,
            TriggerCardCollectDuplicateCardRewardsPopup};
  }
  // popup is null until Init has found a component of the right type.
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) override;

 private:
  void ListenToPopup();
  void ListenToModel();
  void RefreshAlbum();
  void ShowInventory();

  void ClearNewCardsHandler(const std::string& albumId, int setIndex);
  void LaunchCoinStoreHandler();
  void OpenBoosterPackHandler(ProductDeliverableType size, int count);
  void WildCardTooltipShownHandler() { Cards()->SetWildCardTooltipShown(); }
  void TradeHandler(const std::string& albumId);
  void UseWildCardHandler(const std::string& albumId, int setIndex, int cardIndex);
  void WildCardPresentationCompleteHandler();

  void AlbumCollectedHandler(const CardCollectAlbumData& album);
  // Closes the whole popup, even if the player is looking at an archived album.
  void AlbumExpiredHandler() { popup->Hide(); }
  void ShowPromotion() {
    popup->SetActivePromotion(Cards()->ActivePromotionType(), Cards()->ActivePromotionExpirationTime());
  }
  void PromotionHandler() {
    ShowPromotion();
    // The mark is only added, never taken away here: a promotion that starts must not wipe out one
    // left by a new login.
    isOutdated |= !Cards()->ActivePromotionType();  // the sets pay less now, and the server says how much
  }
  // Only the counts change at this point. The album itself is refreshed when the child popup that
  // presents the cards hides.
  void PackOpenedHandler(const std::vector<CardCollectCardData>&) { ShowInventory(); }
  void DataUpdateHandler();
  void DuplicatesRedeemedHandler(const std::vector<CardCollectCardData>& cards, std::int64_t coins);
  void SetCollectedHandler(const CardCollectAlbumSetData& cardSet);
  void WildCardUsedHandler(const CardCollectCardData& card);
  void NetworkDataErrorHandler(const INetworkData& message);
  void NetworkDataReceivedHandler(const INetworkData& message);

  Ref<CardCollectPopup> popup;
  // Set by a login and by the end of a promotion, and cleared by the first data update after it.
  bool isOutdated = false;  // the next news concerns the whole album
};
static const PopupControllerFor<CardCollectPopupController> cardCollect(PopupLayerComponentType::CardCollect);

// The popup is filled before the handlers are attached, and ShowPromotion comes after
// RefreshAlbum, which creates the album page. If the component has the wrong type, nothing is
// subscribed, which is why the handlers can use popup without a check.
void CardCollectPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                      Counted<IEventData> eventData) {
  PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  popup = popupComponent.As<CardCollectPopup>();
  if (!popup) return LogIncompatibleComponentError();
  RefreshAlbum();
  ShowPromotion();
  ShowInventory();
  ListenToPopup();
  ListenToModel();
  Cards()->ClearTooltip();
}

void CardCollectPopupController::OnDestroyed() {
  const auto bundles = ICasinoAssetBundleManager::Instance();
  // The manager may be gone by now, and then there is nothing to unload.
  if (!bundles) return;
  bundles->UnloadAssetBundle(Cards()->CurrentAlbumData().AssetData.BundleId);
  // The player may have opened any of the archived albums, so all their bundles are given back and
  // not just that of the last page.
  for (const auto& album : Cards()->ArchivedAlbumsData()) bundles->UnloadAssetBundle(album.AssetData.BundleId);
}

// From the store that lies over the album, the way back is short. A second one would take the pictures of this one
// along when it is closed.
void CardCollectPopupController::HandleEventQueue(IEventQueueModel& eventQueueModel) {
  const Ref<PopupLayerComponent> above = CurrentChildEventPopupComponent();
  const bool isStore = above && above->PopupLayerComponentType() == PopupLayerComponentType::CasinoStore;
  // The event stays in the queue here. ChildEventPopupHidingHandler finds it when the store hides,
  // removes it and clears the way to the album.
  if (isStore && eventQueueModel.CheckEventQueueForType("TriggerCardCollectPopup")) above->Hide();
  PopupComponentController::HandleEventQueue(eventQueueModel);
}

void CardCollectPopupController::ListenToPopup() {
  // The prize for the album may have come while it was being opened.
  popup->ComponentShownEvent.Add({this, [this](Foundation::IVisualComponent&) { CheckForAndShowNextQueuedEvent(); }});
  popup->ClearNewCardsEvent.Add(this, &CardCollectPopupController::ClearNewCardsHandler);
  popup->LaunchCoinStoreEvent.Add(this, &CardCollectPopupController::LaunchCoinStoreHandler);
  popup->OpenBoosterPackEvent.Add(this, &CardCollectPopupController::OpenBoosterPackHandler);
  popup->SetWildCardTooltipShown.Add(this, &CardCollectPopupController::WildCardTooltipShownHandler);
  popup->TradeDuplicateCardsEvent.Add(this, &CardCollectPopupController::TradeHandler);
  popup->UseWildCardEvent.Add(this, &CardCollectPopupController::UseWildCardHandler);
  popup->UseWildCardPresentationCompleteEvent.Add(this,
                                                  &CardCollectPopupController::WildCardPresentationCompleteHandler);
}

void CardCollectPopupController::ListenToModel() {
  const auto cards = Cards();
  cards->AlbumCollectedEvent.Add(this, &CardCollectPopupController::AlbumCollectedHandler);
  cards->AlbumExpiredEvent.Add(this, &CardCollectPopupController::AlbumExpiredHandler);
  cards->ActivePromotionStateChangedEvent.Add(this, &CardCollectPopupController::PromotionHandler);
  cards->BoosterPackOpenedEvent.Add(this, &CardCollectPopupController::PackOpenedHandler);
  cards->DataUpdateEvent.Add(this, &CardCollectPopupController::DataUpdateHandler);
  cards->DuplicateCardsRedeemedEvent.Add(this, &CardCollectPopupController::DuplicatesRedeemedHandler);
  // RefreshAlbum itself is the handler, so it has to keep an empty parameter list.
  cards->NewCardFlagsClearedEvent.Add(this, &CardCollectPopupController::RefreshAlbum);
  cards->SetCollectedEvent.Add(this, &CardCollectPopupController::SetCollectedHandler);
  cards->WildCardUsedEvent.Add(this, &CardCollectPopupController::WildCardUsedHandler);
  const auto casino = ICasinoModel::Instance();
  casino->NetworkDataErrorEvent.Add(this, &CardCollectPopupController::NetworkDataErrorHandler);
  casino->NetworkDataReceivedEvent.Add(this, &CardCollectPopupController::NetworkDataReceivedHandler);
}

// Passes the current album even when the popup shows an archived one, since the popup decides
// which of its pages are concerned.
void CardCollectPopupController::RefreshAlbum() {
  popup->SetData(Cards()->CurrentAlbumData(), Cards()->ArchivedAlbumsData(),
                 Cards()->NextTradeDuplicatesAvailableTimestamp(), Cards()->WildCardTooltipShown());
}

void CardCollectPopupController::ShowInventory() {
  using enum ProductDeliverableType;
  // One answer for all three sizes. It decides which of the two store containers the pack popup
  // shows.
  const bool storeHasPacks = ICasinoModel::Instance()->CasinoStoreModel()->CheckSectionForSecondaryDeliverableTypes(
      CasinoStoreSection::CoinStore,
      {CardCollectBoosterPackLarge, CardCollectBoosterPackMedium, CardCollectBoosterPackSmall});
  popup->SetAvailableBoosterPacks(Cards()->AvailableBoosterPacks(), storeHasPacks);
  popup->SetAvailableWildcardCount(Cards()->AvailableWildcards());
}

// What the player asks for

void CardCollectPopupController::ClearNewCardsHandler(const std::string& albumId, int setIndex) {
  const auto album = Cards()->GetAlbumData(albumId);
  // The model is asked and not the page, whose copy may be older. An unknown album ends the call
  // before at() is reached, and a set without new cards costs no request.
  if (!album || album->AlbumSets.at(static_cast<size_t>(setIndex)).NewlyAcquiredCards < 1) return;
  INetworkManager::Send(Integration::CardCollectClearNewCardsRequest(albumId, setIndex));
}

void CardCollectPopupController::LaunchCoinStoreHandler() {
  // The store goes through the queue like the other child popups, and the check right after it
  // lets it open without waiting for another occasion.
  Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
  CheckForAndShowNextQueuedEvent();
}

void CardCollectPopupController::OpenBoosterPackHandler(ProductDeliverableType size, int count) {
  // A click on a size the player has none of leads to the store: a count of 0 opens it, while a
  // count of 3 queues the presentation for 3 packs.
  if (count < 1) return LaunchCoinStoreHandler();
  // No priority is given, unlike for the coins in DuplicatesRedeemedHandler, which have to keep
  // their place behind the cards.
  Queue(MakeCounted<TriggerAwardSequencePresentationEvent>(size, count, std::nullopt));
  CheckForAndShowNextQueuedEvent();
}

void CardCollectPopupController::TradeHandler(const std::string& albumId) {
  // Nothing changes in the popup yet. Success comes back through DuplicatesRedeemedHandler,
  // failure through NetworkDataErrorHandler.
  INetworkManager::Send(Integration::CardCollectTradeDuplicatesRequest(albumId));
}

void CardCollectPopupController::UseWildCardHandler(const std::string& albumId, int setIndex, int cardIndex) {
  // The celebration starts only when the model reports the card in WildCardUsedHandler.
  INetworkManager::Send(Integration::CardCollectUseWildcardRequest(albumId, setIndex, cardIndex));
}

void CardCollectPopupController::WildCardPresentationCompleteHandler() {
  // While the celebration ran, SetData passed over the page of the open set, so the album is
  // brought up to date now. Prizes that were queued meanwhile follow after that.
  RefreshAlbum();
  ShowInventory();
  CheckForAndShowNextQueuedEvent();
}

// What has come of it

// What has changed comes into the album when it has been celebrated. What got lost with the line never is, nor the end
// of a promotion.
void CardCollectPopupController::DataUpdateHandler() {
  Cards()->ClearTooltip();
  // Reads the mark and clears it in one step, so only the first update after a login or an ended
  // promotion refreshes the album. Updates without the mark stop here.
  if (!std::exchange(isOutdated, false)) return;
  // The pause has to end before the refresh, so that the trade popup can take the new data.
  popup->SetPauseViewUpdateOnTradeDuplicatesPopup(false);
  RefreshAlbum();
  ShowInventory();
}
void CardCollectPopupController::NetworkDataReceivedHandler(const INetworkData& message) {
  // Only the mark is set, because the new data arrives with a later update of the model.
  if (TextOf(message["command"]) == ServerCommands::AuthenticateUser) isOutdated = true;
}

void CardCollectPopupController::AlbumCollectedHandler(const CardCollectAlbumData& album) {
  // The page is reset first, so the new state already lies beneath the prize that the queue may
  // bring up next.
  popup->ResetAfterAlbumCollected(album);
  // The wildcard count is set here directly, since this handler does not go through ShowInventory.
  popup->SetAvailableWildcardCount(Cards()->AvailableWildcards());
  CheckForAndShowNextQueuedEvent();
}

void CardCollectPopupController::SetCollectedHandler(const CardCollectAlbumSetData& cardSet) {
  popup->ResetAfterSetCollected(cardSet);
  CheckForAndShowNextQueuedEvent();
}

// First the cards, then their coins.
void CardCollectPopupController::DuplicatesRedeemedHandler(const std::vector<CardCollectCardData>& cards,
                                                           std::int64_t coins) {
  Queue(MakeCounted<TriggerCardCollectDuplicateCardRewardsPopupEvent>(cards, coins));
  // The coins take the priority of the cards plus one, which keeps them behind the cards although
  // both are queued at the same moment.
  const auto award = MakeCounted<TriggerAwardSequencePresentationEvent>(
      ProductDeliverableType::Coins, coins, float{EventPriority::TriggerCardCollectDuplicateCardRewardsPopup + 1});
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(award, false);
  CheckForAndShowNextQueuedEvent();
  // The album takes the new counts at once. A trade popup that is paused follows when
  // ChildEventPopupHidingHandler lifts the pause.
  RefreshAlbum();
}

void CardCollectPopupController::WildCardUsedHandler(const CardCollectCardData& card) {
  // The album is not refreshed here: WildCardPresentationCompleteHandler does that when the
  // celebration has gone.
  popup->ShowWildCardUsedPresentation(card);
  popup->SetAvailableWildcardCount(Cards()->AvailableWildcards());
}

// Nothing was traded, so nothing is presented for which the cards would have to stay in sight.
void CardCollectPopupController::NetworkDataErrorHandler(const INetworkData& message) {
  // Only a failed trade leaves something to undo in the popup, so errors of other commands are
  // passed over.
  if (TextOf(message["command"]) != ServerCommands::CardCollectTradeDuplicates) return;
  popup->SetPauseViewUpdateOnTradeDuplicatesPopup(false);
  RefreshAlbum();
}

void CardCollectPopupController::ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) {
  PopupComponentController::ChildEventPopupHidingHandler(child);
  // The cast gives null for other children. Once the traded cards have been presented, the trade
  // popup may change again and the model can drop its list of them.
  if (dynamic_cast<const DuplicateCardsAwardSequencePopup*>(&child)) {
    popup->SetPauseViewUpdateOnTradeDuplicatesPopup(false);
    Cards()->ClearDuplicates();
  }
  // Somebody wants the album, and it is open.
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  if (queue->CheckEventQueueForType("TriggerCardCollectPopup")) {
    // All waiting events of this type are removed, since one open album answers them all. What
    // lies over it is closed instead.
    queue->RemoveEventsOfType("TriggerCardCollectPopup");
    popup->HideAllOverlays();
  }
  // Runs after every child, because what it presented or sold may have changed cards, packs or
  // wildcards. It comes last, when a pause has already been lifted.
  RefreshAlbum();
  ShowInventory();
}

}  // namespace Vorq::Casino
