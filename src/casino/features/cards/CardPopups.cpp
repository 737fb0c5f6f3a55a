#include "CardAwards.h"
#include "CardEvents.h"
#include "casino/features/Feature.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/requests/cards/CardCollectRequests.h"

// The popups that tell of cards and have a button.
namespace Vorq::Casino {

using Integration::INetworkManager;
using PopupKind = PopupLayerComponentType;

static void ShowAlbumThumbnail(const PopupCTAComponent& popup, const std::string& albumId) {
  const std::string bundle = Network::CasinoAssetBundles::GetCardCollectAlbumBundleId(albumId);
  const auto place = popup.DynamicImageContainer();
  if (!place) return;
  const auto picture =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle({bundle, "Album_Thumbnail"});
  if (picture) picture->Copy(*place);
}

static void ShowEndOfAlbum(PopupCTAComponent& popup) {
  if (const auto end = Cards()->CurrentAlbumData().ExpirationTime) popup.SetExpirationTime(*end);
}

// A complete set or album. Its coins are the player's when the server says so; then he goes back to the album, unless
// there is more to collect.
class CardCollectPendingRewardController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& shown) override {
    CTAPopupController::SetUp(shown);
    popup = dynamic_cast<CardCollectPendingRewardPopup*>(&shown);
    if (!popup) return;
    const CardCollectAlbumData album = Cards()->CurrentAlbumData();
    if (const auto complete = EventData().As<TriggerCardCollectPendingSetRewardPopupEvent>()) {
      popup->SetActivePromotion(Cards()->ActivePromotionType());
      const auto isIt = [&](const auto& cardSet) { return cardSet.Index == complete->SetIndex; };
      const auto cardSet = std::ranges::find_if(album.AlbumSets, isIt);
      if (cardSet != album.AlbumSets.end()) popup->SetData(*cardSet);
    } else if (EventData().As<TriggerCardCollectPendingAlbumRewardPopupEvent>()) {
      popup->SetData(album);
    }
    ShowEndOfAlbum(shown);
    shown.CloseClickEvent.Add({this, [this] { CTAClickHandler(*popup); }});  // whoever closes it wants his coins, too
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &CardCollectPendingRewardController::RefusedHandler);
    Cards()->AlbumExpiredEvent.Add(this, &CardCollectPendingRewardController::AlbumExpiredHandler);
    Cards()->AlbumCollectedEvent.Add(this, &CardCollectPendingRewardController::AlbumCollectedHandler);
    Cards()->SetCollectedEvent.Add(this, &CardCollectPendingRewardController::SetCollectedHandler);
  }
  void CTAClickHandler(PopupCTAComponent&) override {
    if (!popup) return;
    if (popup->Album() && popup->RestUntilAnswered(ServerCommands::CardCollectAlbumCollect)) {
      INetworkManager::Send(Integration::CardCollectAlbumCollectRequest(popup->Album()->Id));
    }
    if (!popup->Set() || !popup->RestUntilAnswered(ServerCommands::CardCollectSetCollect)) return;
    INetworkManager::Send(
        Integration::CardCollectSetCollectRequest(Cards()->CurrentAlbumData().Id, popup->Set()->Index));
  }

 private:
  void AlbumExpiredHandler() { popup->Hide(); }
  void AlbumCollectedHandler(const CardCollectAlbumData&) { Finish(popup->Album().has_value()); }
  void SetCollectedHandler(const CardCollectAlbumSetData& cardSet) {
    Finish(popup->Set() && popup->Set()->Index == cardSet.Index);
  }
  // He may try again, unless he has had it already: an answer can get lost.
  void RefusedHandler(const INetworkData& message) {
    const std::string command = TextOf(message["command"]);
    if (command != ServerCommands::CardCollectSetCollect && command != ServerCommands::CardCollectAlbumCollect) return;
    const CardCollectAlbumData album = Cards()->CurrentAlbumData();
    const auto& cardSet = popup->Set();
    const bool isPaid =
        (cardSet ? album.AlbumSets.at(static_cast<size_t>(cardSet->Index)).CollectCount : album.CollectCount) > 0;
    if (isPaid) popup->Hide();
  }
  // An answer that comes twice counts once.
  void Finish(bool isItsOwn) {
    if (!isItsOwn || popup->HiddenOrHiding()) return;
    const auto sets = Cards()->CurrentAlbumData().AlbumSets;
    const bool isMoreToCollect = ICasinoModel::Instance()->EventQueueModel()->CheckEventQueueForType(
                                     ServerCommands::CardCollectPendingSetReward) ||
                                 std::ranges::any_of(sets, &CardCollectAlbumSetData::CanBeCollected);
    const bool returns = Cards()->ForceUserToCardCollectPopupAfterRewardCollect();
    if (returns && (popup->Album() || !isMoreToCollect)) Queue(MakeCounted<TriggerCardCollectPopupEvent>(-34.0f));
    popup->Hide();
  }

  Ref<CardCollectPendingRewardPopup> popup;
};
static const PopupControllerFor<CardCollectPendingRewardController> pendingReward(PopupKind::CardCollectPendingReward);

// An album's time is over. What the player had of it may be worth something.
class AlbumEndedController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& shown) override {
    CTAPopupController::SetUp(shown);
    if (const auto ended = Ended()) ShowAlbumThumbnail(shown, ended->AlbumId);
  }
  void CTAClickHandler(PopupCTAComponent& clicked) override {
    if (!Ended() || clicked.CoinAwardAmount() < 1) return CTAPopupController::CTAClickHandler(clicked);
    CloseWithAnswer(Integration::CardCollectExpiredAlbumCollectRequest());
  }

 private:
  Counted<TriggerCardCollectAlbumExpiredPopupEvent> Ended() const {
    return EventData().As<TriggerCardCollectAlbumExpiredPopupEvent>();
  }
};
static const PopupControllerFor<AlbumEndedController> albumEnded(PopupKind::GenericCallToActionCoinAward);

static const PopupContent<TriggerCardCollectAlbumExpiredPopupEvent> albumEndedWorthless(
    PopupKind::GenericCallToAction,
    [](PopupCTAComponent& popup, const TriggerCardCollectAlbumExpiredPopupEvent& ended) {
      if (!Cards()->CurrentAlbumData().ExpirationTime) return;
      ShowEndOfAlbum(popup);
      ShowAlbumThumbnail(popup, ended.AlbumId.empty() ? Cards()->CurrentAlbumData().Id : ended.AlbumId);
    });

static const PopupContent<> albumNews(PopupKind::CardCollectInfo, [](PopupCTAComponent& popup) {
  ShowEndOfAlbum(popup);
  popup.SetText("AlbumName", Cards()->CurrentAlbumData().Name, true);
  ShowAlbumThumbnail(popup, Cards()->CurrentAlbumData().Id);
});
static const PopupRoute albumNewsRead(PopupKind::CardCollectInfo,
                                      [](CasinoHub& hub) { hub.Queue(MakeCounted<TriggerCardCollectPopupEvent>()); });

static const PopupContent<CardCollectPromoActivatedEvent> activatedPromotion(
    PopupKind::PromoCardCollectActivated, [](PopupCTAComponent& popup, const CardCollectPromoActivatedEvent& event) {
      popup.SetExpirationTime(event.ExpiryTime);
    });
// When complete sets pay more, the player wants to see his.
static const PopupRoute promotionRead(PopupKind::PromoCardCollectActivated, [](CasinoHub& hub) {
  using enum CardCollectPromoType;
  const auto type = Cards()->ActivePromotionType().value_or(None);
  if (type == DoublePrize || type == Zippalong || type == TriplePrize || type == TenXPrize)
    hub.Queue(MakeCounted<TriggerCardCollectPopupEvent>());
});

static const PopupContent<TriggerCardCollectDuplicateCardRewardsPopupEvent> tradedCards(
    PopupKind::DuplicateCardsAwardSequence,
    [](PopupCTAComponent& popup, const TriggerCardCollectDuplicateCardRewardsPopupEvent& event) {
      const auto sequence = dynamic_cast<DuplicateCardsAwardSequencePopup*>(&popup);
      if (sequence) sequence->SetCardCollectDuplicateCardsSequence(event.DuplicateCards, event.CoinReward);
    });
static const PopupRoute tradedCardsSeen(PopupKind::DuplicateCardsAwardSequence, [](CasinoHub&) {});

}  // namespace Vorq::Casino
