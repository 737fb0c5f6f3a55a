/*
 * Turns the server's messages about cards into account data and events. UpdateData picks a handler
 * by the command; a collection update goes down through TakeAlbum and ReadPlaces to sets and
 * cards, and the totals and flags of each set read are then worked out afresh. Answers to what the
 * player did look their cards up in that data and raise events. Expiry and sign-in share
 * account.albumExpiredRequestOutbound, which marks a request whose answer is still due.
 */
#include "CardCollectModel.h"
#include "CardEvents.h"
#include "base/ReadEach.h"
#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Machines.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/bundles/CasinoPrefabs.h"
#include "network/requests/cards/CardCollectRequests.h"

// The server's messages about the cards.
namespace Vorq::Casino {

using Integration::ReadEach;
using Network::CasinoAssetBundles;
using Network::CasinoPrefabs;

void CardCollectModel::UpdateData(const INetworkData& message) {
  using namespace ServerCommands;
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == CardCollectUpdate) return TakeCollection(data);
  if (command == CardCollectOpenBoosterPack) return BoosterPackOpened(data);
  if (command == CardCollectUseWildcard) return WildCardUsed(data);
  // The stored flags stay as they are here; only the event goes out.
  if (command == CardCollectClearNewCards) return NewCardFlagsClearedEvent();
  if (command == CardCollectSetCollect || command == CardCollectAlbumCollect) return RewardCollected(command, data);
  if (command == CardCollectExpiredAlbumCollect) {
    // The event needs an album in the answer, but the new album is announced either way.
    if (data["albumId"]) ExpiredAlbumCollectedEvent();
    return TellOfNewAlbum(CurrentAlbumData().AssetData.BundleId, "", {});
  }
  if (command == TriggerCardCollectExpirationPopup) return AlbumExpired(data);
  if (command == TriggerCardCollectDuplicateCardRewardsPopup) return DuplicatesTraded(data);
  if (command == ServerCommands::CardCollectPromoActivatedEvent) return TakePromotion(data);
  if (command == RefreshPromo && TextOf(data["promoId"]) == "CardCollect") {
    // The answer has come, so the next sign-in need not ask again.
    account.albumExpiredRequestOutbound = false;
    return AlbumExpiredEvent();
  }
  if (command == AccountConfigUpdate) return TakeUnlockLevel(data);
  if (command == GetMachineInfo) return GameOpened();
  if (Integration::IsLogin(command) || command == AuthenticateUser) PlayerSignedIn();
}

// Albums. What a message leaves out stays as it was.

namespace {

// The entries of a list take their places by their index, or else in their order. One without a place is left out.
template <class Entry, class Read>
void ReadPlaces(const INetworkData& list, std::vector<Entry>& entries, Read read) {
  const size_t count = ChildrenOf(list).size();
  // Grows but does not shrink, so a shorter message keeps the other entries. A lone entry with
  // index 5 lands in a list of 9, but is dropped from an empty one, which grows only to 1.
  if (entries.size() < count) entries.resize(count);
  int place = 0;
  ReadEach(list, [&](const INetworkData& data) {
    // The place moves on for each entry, even one that brings its own index, so a third entry
    // without an index gets 2.
    const int index = ValueOr(data["index"], place++);
    if (index < 0 || index >= std::ssize(entries)) return;
    Entry& entry = entries[static_cast<size_t>(index)];
    // Set before read runs, because the asset ids are built from it.
    entry.Index = index;
    read(entry, data);
  });
}

void Read(CardCollectCardData& card, const INetworkData& data) {
  TakeValue(data["numCollected"], card.CollectCount);
  TakeValue(data["description"], card.Description);
  TakeValue(data["name"], card.Name);
  // A second copy is not news: the flag holds only for a count below 2, which is why the count is
  // read first.
  if (TakeValue(data["newlyCollected"], card.NewlyAcquired)) card.NewlyAcquired &= card.CollectCount < 2;
  TakeValue(data["rarity"], card.Rarity);
}

void Read(CardCollectAlbumSetData& cardSet, const INetworkData& data, const std::string& bundle) {
  cardSet.AssetData = {bundle, CasinoPrefabs::GetCardCollectPopupSetId(cardSet.Index)};
  TakeValue(data["bonusAward"], cardSet.CoinAwardBonus);
  TakeValue(data["coinAward"], cardSet.CoinAward);
  TakeValue(data["numCollected"], cardSet.CollectCount);
  TakeValue(data["name"], cardSet.Name);
  ReadPlaces(data["cards"], cardSet.Cards, [&](CardCollectCardData& card, const INetworkData& cardData) {
    card.AssetData = {bundle, CasinoPrefabs::GetCardCollectCardImageId(cardSet.Index, card.Index)};
    Read(card, cardData);
  });
  const auto count = [&](auto condition) { return static_cast<int>(std::ranges::count_if(cardSet.Cards, condition)); };
  // Counted over the whole stored list and not just the cards in the message, so a partial update
  // still gives full totals. With all 9 of 9 cards owned and a CollectCount of 0 the set is
  // complete and can be collected; a CollectCount of 1 ends the second but not the first.
  cardSet.NewlyAcquiredCards = count(&CardCollectCardData::NewlyAcquired);
  cardSet.CardsCollected = count([](const CardCollectCardData& card) { return card.CollectCount > 0; });
  cardSet.Complete = cardSet.CardsCollected >= std::ssize(cardSet.Cards);
  cardSet.CanBeCollected = cardSet.Complete && cardSet.CollectCount == 0;
}

void CountDuplicates(CardCollectAlbumData& album) {
  album.DuplicateCardCount = 0;
  album.DuplicateCards.clear();
  for (const CardCollectAlbumSetData& cardSet : album.AlbumSets) {
    for (const CardCollectCardData& card : cardSet.Cards) {
      if (card.CollectCount < 2) continue;
      // Three copies add 2 to the count, since one is no duplicate, but the card is listed once.
      album.DuplicateCardCount += card.CollectCount - 1;
      album.DuplicateCards.push_back(card);
    }
  }
}

}  // namespace

void CardCollectModel::TakeAlbum(const INetworkData& data) {
  const std::string id = TextOf(data["id"]);
  CardCollectAlbumData* const known = Find(account.albums, id);
  CardCollectAlbumData& album = known ? *known : account.albums.emplace_back();
  album.Id = id;
  album.AssetData = {CasinoAssetBundles::GetCardCollectAlbumBundleId(id), "Album"};
  if (data["state"]) album.Archived = TextOf(data["state"]) == "archived";
  TakeValue(data["coinAward"], album.CoinAward);
  TakeValue(data["numCollected"], album.CollectCount);
  TakeValue(data["name"], album.Name);
  ReadPlaces(data["cardSets"], album.AlbumSets, [&](CardCollectAlbumSetData& cardSet, const INetworkData& setData) {
    Read(cardSet, setData, album.AssetData.BundleId);
  });
  // Passed down to sets that this message leaves out as well, since the set's page and thumbnail
  // ask the set and not its album.
  for (CardCollectAlbumSetData& cardSet : album.AlbumSets) cardSet.Archived = album.Archived;
  const auto isPaid = [](const CardCollectAlbumSetData& cardSet) { return cardSet.CollectCount > 0; };
  // Each set must have been paid at least once. all_of is true for an empty list, hence the test
  // before it.
  album.CanBeCollected = !album.AlbumSets.empty() && std::ranges::all_of(album.AlbumSets, isPaid);
  // If several albums in a message are not archived, the last one read becomes the current one.
  if (!album.Archived) account.currentAlbumId = id;
}

void CardCollectModel::TakeInventory(const INetworkData& data) {
  if (!data) return;
  // Only sizes already in the map are read; others in the message are passed over.
  for (auto& [size, count] : account.boosterPacks) {
    TakeValue(data[ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(size)], count);
  }
  TakeValue(data["CardCollectWildCard"], account.wildcards);
}

void CardCollectModel::TakeCollection(const INetworkData& data) {
  // A copy, since TakeAlbum may overwrite the id. It is empty until an album has become current,
  // and then the first one does not count as a change of season.
  const std::string before = account.currentAlbumId;
  ReadEach(data["albums"], [this](const INetworkData& album) { TakeAlbum(album); });
  TakeValue(data["tradeInTime"], account.nextTrade);
  // Packs and trade time must be in place before UpdateWidget, which chooses its message by them.
  TakeInventory(data["inventory"]);
  CardCollectAlbumData* const album = CurrentAlbum();
  if (album && !album->AlbumSets.empty()) {
    CountDuplicates(*album);
    if (data["expirationTime"]) album->ExpirationTime = data["expirationTime"].GetLongData();
  }
  CalculateNextDataExpirationTime();
  UpdateWidget();
  DispatchDataUpdateEvent();
  if (!before.empty() && before != account.currentAlbumId) AlbumExpiredEvent();  // the server need not wait to be asked
}

// What the player does with cards

// It has no picture of its own, only the state in which a card shows it.
CardCollectCardData CardCollectModel::WildCard(int count) const {
  CardCollectCardData card;
  card.AssetData = {CurrentAlbumData().AssetData.BundleId, CasinoPrefabs::GetCardCollectCardImageId(0, 0)};
  card.CollectCount = count;
  return card;
}

// The server may answer before it tells what is in the album now.
static CardCollectCardData InHand(CardCollectCardData card) {
  // This is a copy, so the album keeps its own count. A card counted 0 goes out as 1 and new; one
  // counted 2 goes out unchanged.
  if (card.CollectCount > 0) return card;
  card.CollectCount = 1;
  card.NewlyAcquired = true;
  return card;
}

void CardCollectModel::BoosterPackOpened(const INetworkData& data) {
  // UpdateWidget below depends on the first flag: without it AnnounceNews would pass over packs
  // and new cards.
  account.checkForTooltipOnNextUpdate = account.returnsToAlbum = true;
  std::vector<CardCollectCardData> cards;
  ReadEach(data["cards"], [&](const INetworkData& entry) {
    const int cardSet = ValueOr(entry["setIndex"], 0);
    // A negative set index means a wild card. A missing one is read as 0, the first set.
    const auto found = cardSet < 0 ? std::optional(WildCard(1))
                                   : GetCardData(account.currentAlbumId, cardSet, ValueOr(entry["cardIndex"], 0));
    if (!found) return;
    cards.push_back(InHand(*found));
    TakeValue(entry["extraTag"], cards.back().PromoAnimatorStateId);
  });
  UpdateWidget();
  BoosterPackOpenedEvent(cards);
}

void CardCollectModel::WildCardUsed(const INetworkData& data) {
  account.returnsToAlbum = true;
  // Copied, so that a listener of the event below that changes the current album cannot make the
  // request name another one.
  const std::string album = account.currentAlbumId;
  ReadEach(data["cards"], [&](const INetworkData& entry) {
    const int cardSet = ValueOr(entry["setIndex"], 0);
    const auto card = GetCardData(album, cardSet, ValueOr(entry["cardIndex"], 0));
    if (!card) return;
    WildCardUsedEvent(InHand(*card));
    Integration::INetworkManager::Send(Integration::CardCollectClearNewCardsRequest(album, cardSet));
  });
}

void CardCollectModel::RewardCollected(const std::string& command, const INetworkData& data) {
  const auto album = GetAlbumData(TextOf(data["albumId"]));
  if (!album) return;
  // Leaves before the set index is read, which only the reward of a set needs.
  if (command == ServerCommands::CardCollectAlbumCollect) return AlbumCollectedEvent(*album);
  const int cardSet = ValueOr(data["setIndex"], 0);
  if (cardSet >= 0 && cardSet < std::ssize(album->AlbumSets)) {
    SetCollectedEvent(album->AlbumSets[static_cast<size_t>(cardSet)]);
  }
}

void CardCollectModel::DuplicatesTraded(const INetworkData& data) {
  std::vector<CardCollectCardData> cards;
  ReadEach(data["cards"], [&](const INetworkData& entry) {
    const int cardSet = ValueOr(entry["setIndex"], 0), card = ValueOr(entry["cardIndex"], 0);
    // Either index below zero means wild cards, and cardCount says how many this one entry stands
    // for.
    if (cardSet < 0 || card < 0) {
      cards.push_back(WildCard(ValueOr(entry["cardCount"], 0)));
      cards.back().PromoAnimatorStateId = "CardCollectWildCard";
    } else if (const auto found = GetCardData(account.currentAlbumId, cardSet, card)) {
      cards.push_back(*found);
    }
  });
  DuplicateCardsRedeemedEvent(cards, ValueOr(data["coinReward"], std::int64_t{0}));
}

// One season follows another

void CardCollectModel::TellOfNewAlbum(const std::string& bundle, const std::string& accountId,
                                      std::optional<float> priority) {
  const auto news = MakeCounted<LaunchPopupEvent>("TriggerCardCollectNewAlbumStartedPopup", std::nullopt, priority);
  news->SetAccountId(accountId);
  news->AddSecondaryAssetBundle(bundle);
  Queue(news);
}

void CardCollectModel::AlbumExpired(const INetworkData& data) {
  // A missing coinReward is not the same as 0: only one that is given and below 1 brings the new
  // album's popup at once. Otherwise the popup is queued when the answer to
  // CardCollectExpiredAlbumCollect comes.
  const bool isWorthNothing = data["coinReward"] && data["coinReward"].GetLongData() < 1;
  if (isWorthNothing) {
    TellOfNewAlbum(CasinoAssetBundles::GetCardCollectAlbumBundleId(TextOf(data["nextAlbumId"])),
                   TextOf(data["accountId"]), 12.1f);
  }
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  // Rewards still waiting in the queue are dropped whether or not the album was worth something.
  queue->RemoveEventsOfType(ServerCommands::CardCollectPendingSetReward);
  queue->RemoveEventsOfType(ServerCommands::CardCollectPendingAlbumReward);
}

// The coin store advertises the promotion with a marquee that is called like its popup.
void CardCollectModel::TakePromotion(const INetworkData& data) {
  promotion.type = CardCollectPromoTypes::ConvertStringToEnum(TextOf(data["promoType"]));
  promotion.end = data["expiryTime"] ? std::optional(data["expiryTime"].GetLongData()) : std::nullopt;
  promotion.news = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(
      ServerCommands::CardCollectPromoActivatedEvent, false);
  if (!promotion.news && data["assetId"]) {  // it has been presented on an earlier visit
    promotion.news = MakeCounted<Casino::CardCollectPromoActivatedEvent>();
    promotion.news->ParseData(data);
  }
  if (const auto popup = promotion.news ? promotion.news->AssetData() : std::nullopt) {
    // A prefab called Popup_Stars_Activated gives Marquee_Stars. Without news or its asset the
    // earlier marquee stays.
    const std::string marquee = ReplaceAll(ReplaceAll(popup->PrefabName, "Popup_", "Marquee_"), "_Activated", "");
    promotion.marquee = {popup->BundleId, marquee};
  }
  // PlayerSignedIn compares this with the account that signs in and ends the promotion if they
  // differ.
  TakeValue(data["accountId"], promotedAccountId);
  CalculateNextDataExpirationTime();
  ActivePromotionStateChangedEvent();
}

void CardCollectModel::PlayerSignedIn() {
  account.returnsToAlbum = false;
  // The flag is cleared before HandleDataExpiration runs, so a value set in there is not wiped out
  // afterwards.
  if (std::exchange(account.albumExpiredRequestOutbound, false)) HandleDataExpiration();  // its answer got lost
  if (promotedAccountId != ICasinoModel::Instance()->PlayerModel()->AccountId()) HandlePromotionEnded();
}

}  // namespace Vorq::Casino
