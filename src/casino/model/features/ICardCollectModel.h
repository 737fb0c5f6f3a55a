#pragma once

#include "base/ServerTexts.h"
#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"
#include "integration/casino/ProductTypes.h"

namespace Vorq::Casino {

// Players collect cards. An album holds sets, and a set holds cards; each knows its place, counted from 0. Cards come
// out of booster packs. A complete set pays coins, and so does an album in which every set is paid.

struct CardCollectCardData {
  Integration::AssetData AssetData;  // its picture
  int CollectCount = 0;              // how many of it the player has
  std::string Description;
  int Index = 0;
  std::string Name;
  bool NewlyAcquired = false;
  std::string PromoAnimatorStateId;  // the promotion under which it was found
  int Rarity = 0;                    // from 1, the more the rarer
};

struct CardCollectAlbumSetData {
  Integration::AssetData AssetData;  // its page
  std::vector<CardCollectCardData> Cards;
  bool Archived = false;
  int CardsCollected = 0;
  bool CanBeCollected = false;  // complete, and not paid yet
  std::int64_t CoinAward = 0;
  std::int64_t CoinAwardBonus = 0;  // on top of it
  int CollectCount = 0;             // how often it was paid
  bool Complete = false;
  int Index = 0;
  std::string Name;
  int NewlyAcquiredCards = 0;
};

struct CardCollectAlbumData {
  Integration::AssetData AssetData;  // its page
  std::vector<CardCollectAlbumSetData> AlbumSets;
  bool Archived = false;        // its season is over
  bool CanBeCollected = false;  // every set is paid
  std::int64_t CoinAward = 0;
  int CollectCount = 0;                             // how often it was paid
  int DuplicateCardCount = 0;                       // spare cards, all together
  std::vector<CardCollectCardData> DuplicateCards;  // each of which the player has more than one
  std::optional<std::int64_t> ExpirationTime;       // by the server's clock, in milliseconds
  std::string Id;                                   // empty while there is no album
  std::string Name;
};

// What the button of the cards has to tell.
enum class CardCollectWidgetTooltipMessage {
  None,
  BoosterPackMultiple,
  BoosterPackSingle,
  CardPackBestChance,
  CardPackBetUp,
  DuplicatesAvailable,
  FeatureLocked,
  NewCardsMultiple,
  NewCardsSingle,
  WhatsNew
};

// For a while there are more packs to be found, or sets pay more.
enum class CardCollectPromoType {
  None,
  CardPackFrenzy,
  DoublePackFrenzy,
  DoublePrize,
  Zippalong,
  TriplePackFrenzy,
  TriplePrize,
  TenXPrize
};

// The server's names for them. The views call by these names what they show of a promotion.
struct CardCollectPromoTypes {
  static CardCollectPromoType ConvertStringToEnum(std::string_view type) {
    return Integration::FromServerText(names, type, CardCollectPromoType::None);
  }
  static std::string ConvertEnumToString(CardCollectPromoType type) {
    return Integration::ToServerText(names, type, names[0]);
  }

 private:
  static constexpr std::string_view names[] = {"None",      "CardPackFrenzy",   "DoublePackFrenzy", "DoublePrize",
                                               "Zippalong", "TriplePackFrenzy", "TriplePrize",      "10XPrize"};
};

// The album of the season, the cards that the player has, and the packs that he may open.
class ICardCollectModel : public virtual IDataUpdateModel {
 public:
  using BoosterPacks = std::map<ProductDeliverableType, int>;  // how many of each size

  virtual bool Unlocked() const { return false; }
  virtual int CardCollectUnlockLevel() const { return 0; }

  virtual CardCollectAlbumData CurrentAlbumData() const { return {}; }
  virtual std::vector<CardCollectAlbumData> ArchivedAlbumsData() const { return {}; }
  virtual std::optional<CardCollectAlbumData> GetAlbumData(const std::string& albumId) const { return {}; }
  virtual std::optional<CardCollectCardData> GetCardData(const std::string& albumId, int setIndex,
                                                         int cardIndex) const {
    return {};
  }

  virtual BoosterPacks AvailableBoosterPacks() const { return {}; }
  virtual int AvailableWildcards() const { return 0; }  // each becomes whatever card the player lacks
  // From when on spare cards can be traded for coins.
  virtual std::int64_t NextTradeDuplicatesAvailableTimestamp() const { return 0; }
  // The player has seen what they brought.
  virtual void ClearDuplicates() {}

  // After a reward the player wants to go on with the album, because that is where he was.
  virtual bool ForceUserToCardCollectPopupAfterRewardCollect() const { return false; }
  // Hints, each shown once in a run of the app.
  virtual bool WildCardTooltipShown() const { return false; }
  virtual void SetWildCardTooltipShown() {}
  virtual int TooltipNotificationCount() const { return 0; }
  virtual CardCollectWidgetTooltipMessage TooltipMessage() const { return CardCollectWidgetTooltipMessage::None; }
  virtual void ClearTooltip() {}

  // The promotion, and what tells of it.
  virtual std::optional<CardCollectPromoType> ActivePromotionType() const { return {}; }
  virtual std::optional<std::int64_t> ActivePromotionExpirationTime() const { return {}; }
  virtual Counted<IEventData> ActivePromotionInfoPopupData() const { return {}; }
  // What the coin store shows of it.
  virtual std::optional<Integration::AssetData> ActivePromotionStoreMarqueeAssetData() const { return {}; }

  Event<> ActivePromotionStateChangedEvent;
  Event<const CardCollectAlbumData&> AlbumCollectedEvent;  // its coins are there; a set's likewise
  Event<const CardCollectAlbumSetData&> SetCollectedEvent;
  Event<> AlbumExpiredEvent;           // another one has taken its place
  Event<> ExpiredAlbumCollectedEvent;  // what was left of the old one is paid
  Event<const std::vector<CardCollectCardData>&> BoosterPackOpenedEvent;
  Event<const std::vector<CardCollectCardData>&, std::int64_t /*coins*/> DuplicateCardsRedeemedEvent;
  Event<> NewCardFlagsClearedEvent;
  Event<const CardCollectCardData&> WildCardUsedEvent;
};

}  // namespace Vorq::Casino
