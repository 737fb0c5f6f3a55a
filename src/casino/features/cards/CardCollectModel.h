/*
 * Declares the model that holds albums, packs, wildcards, promotion and tooltip state, and answers
 * for them through ICardCollectModel. Server messages enter through UpdateData, and the getters
 * read what is stored. What belongs to the player sits in one Account value, so ForgetAccount can
 * drop it in a single step, while the unlock level and the promotion live outside it and stay.
 */
#pragma once

#include <set>

#include "casino/features/Feature.h"
#include "casino/model/features/ICardCollectModel.h"

namespace Vorq::Casino {

// What the player has collected, as the server last told it. Each of the model's concerns has a file of its own.
class CardCollectModel final : public DataExpirationModel, public virtual ICardCollectModel {
 public:
  // CardCollectModel.cpp: what there is, and until when

  bool Unlocked() const override;
  int CardCollectUnlockLevel() const override { return unlockLevel; }
  CardCollectAlbumData CurrentAlbumData() const override;
  std::vector<CardCollectAlbumData> ArchivedAlbumsData() const override;
  std::optional<CardCollectAlbumData> GetAlbumData(const std::string& albumId) const override;
  std::optional<CardCollectCardData> GetCardData(const std::string& albumId, int setIndex,
                                                 int cardIndex) const override;
  // Handed out as a copy, so changing it does not touch the account.
  BoosterPacks AvailableBoosterPacks() const override { return account.boosterPacks; }
  int AvailableWildcards() const override { return account.wildcards; }
  std::int64_t NextTradeDuplicatesAvailableTimestamp() const override { return account.nextTrade; }
  void ClearDuplicates() override;
  bool ForceUserToCardCollectPopupAfterRewardCollect() const override { return account.returnsToAlbum; }
  bool WildCardTooltipShown() const override { return account.wildCardTooltipShown; }
  // Sends no update event, unlike ClearDuplicates.
  void SetWildCardTooltipShown() override { account.wildCardTooltipShown = true; }

  std::optional<CardCollectPromoType> ActivePromotionType() const override { return promotion.type; }
  std::optional<std::int64_t> ActivePromotionExpirationTime() const override { return promotion.end; }
  Counted<IEventData> ActivePromotionInfoPopupData() const override { return promotion.news; }
  std::optional<Integration::AssetData> ActivePromotionStoreMarqueeAssetData() const override {
    return promotion.marquee;
  }

  // CardCollectUpdates.cpp: what the server tells
  void UpdateData(const INetworkData& message) override;
  // A fresh Account brings back the defaults, not just zeros: the three pack sizes are listed
  // again and checkForTooltipOnNextUpdate is true.
  void ForgetAccount() override { account = {}; }

  // CardCollectTooltips.cpp: what the button of the cards has to tell

  int TooltipNotificationCount() const override;
  CardCollectWidgetTooltipMessage TooltipMessage() const override {
    // The lock outweighs the stored message, which stays in the account and shows through once the
    // level is reached.
    return Unlocked() ? account.tooltipMessage : Message::FeatureLocked;
  }
  void ClearTooltip() override;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void HandleDataExpiration() override;

 private:
  using Message = CardCollectWidgetTooltipMessage;

  // nullptr when nothing was ever told of it.
  static auto* Find(auto& albums, const std::string& albumId) {
    const auto found = std::ranges::find(albums, albumId, &CardCollectAlbumData::Id);
    return found == albums.end() ? nullptr : &*found;
  }
  // Looked up afresh at each call, and nullptr while currentAlbumId matches no album.
  auto* CurrentAlbum() { return Find(account.albums, account.currentAlbumId); }
  auto* CurrentAlbum() const { return Find(account.albums, account.currentAlbumId); }
  // What the promotion or the album reaches first.
  void CalculateNextDataExpirationTime();
  // Clears the promotion as a whole and tells the listeners.
  void HandlePromotionEnded();

  void TakeCollection(const INetworkData& data);
  void TakeAlbum(const INetworkData& data);
  void TakeInventory(const INetworkData& data);
  void TakePromotion(const INetworkData& data);
  void TakeUnlockLevel(const INetworkData& data);
  void BoosterPackOpened(const INetworkData& data);
  void WildCardUsed(const INetworkData& data);
  void RewardCollected(const std::string& command, const INetworkData& data);
  void AlbumExpired(const INetworkData& data);
  void DuplicatesTraded(const INetworkData& data);
  void PlayerSignedIn();
  CardCollectCardData WildCard(int count) const;
  void TellOfNewAlbum(const std::string& bundle, const std::string& accountId, std::optional<float> priority);

  void GameOpened();
  void UpdateWidget();
  void AnnounceNews(const CardCollectAlbumData& album);
  void Announce(Message message, Message key);
  void BetIndexChangedHandler(int index, bool maxBet);

  // All of it is the player's, and goes with him.
  struct Account {
    std::vector<CardCollectAlbumData> albums;  // all that were ever told of, in that order
    // An id rather than a pointer, since the vector may move its albums when it grows.
    std::string currentAlbumId;
    // Every size has an entry from the start, so a reader finds a 0 and not a gap.
    BoosterPacks boosterPacks = {{ProductDeliverableType::CardCollectBoosterPackSmall, 0},
                                 {ProductDeliverableType::CardCollectBoosterPackMedium, 0},
                                 {ProductDeliverableType::CardCollectBoosterPackLarge, 0}};
    int wildcards = 0;
    std::int64_t nextTrade = 0;
    bool returnsToAlbum = false;
    // Raised by HandleDataExpiration when it asks about an expired album, so that the question is
    // not repeated while it is up.
    bool albumExpiredRequestOutbound = false;

    Message tooltipMessage = Message::None;
    std::set<Message> tooltipMessagesPlayed;
    bool checkForTooltipOnNextUpdate = true;
    bool wildCardTooltipShown = false;
  };
  Account account;
  // Outside Account, so it outlives a change of player.
  int unlockLevel = 0;

  // The four values belong together and are reset together. An end may stand without a type; when
  // it passes, the promotion is cleared but CardRewards is not requested.
  struct {
    std::optional<CardCollectPromoType> type;
    std::optional<std::int64_t> end;
    Counted<IEventData> news;
    std::optional<Integration::AssetData> marquee;
  } promotion;
  std::string promotedAccountId;  // it may be told before its player has signed in

  bool isMaxBet = false;
  // What Unlocked answered at the last change of the player's data, kept to notice when the answer
  // flips.
  bool wasUnlocked = false;
};

}  // namespace Vorq::Casino
