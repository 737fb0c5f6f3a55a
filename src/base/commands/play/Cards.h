#pragma once

// Cards to collect, in sets and albums.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char CardCollectAlbumCollect[] = "cardcollect/collect/albumreward";
inline constexpr char CardCollectClearNewCards[] = "cardcollect/clear/newcards";
inline constexpr char CardCollectExpiredAlbumCollect[] = "cardcollect/collect/albumexpiryreward";
inline constexpr char CardCollectSetCollect[] = "cardcollect/collect/setreward";
inline constexpr char CardCollectOpenBoosterPack[] = "cardcollect/open/cardpack";
inline constexpr char CardCollectTradeDuplicates[] = "cardcollect/tradein/duplicates";
inline constexpr char CardCollectUseWildcard[] = "cardcollect/use/wildcard";

// What is presented to the player, one after the other.
inline constexpr char CardCollectPendingAlbumReward[] = "CardCollectPendingAlbumReward";
inline constexpr char CardCollectPendingSetReward[] = "CardCollectPendingSetReward";
inline constexpr char CardCollectPromoActivatedEvent[] = "CardCollectPromoActivatedEvent";
inline constexpr char CardCollectPromoInfoPopup[] = "CardCollectPromoInfoPopup";
inline constexpr char TriggerCardCollectExpirationPopup[] = "CardCollectExpirationPopup";
inline constexpr char TriggerCardCollectFeatureUnlockedPopup[] = "CardCollectFeatureUnlocked";
inline constexpr char TriggerCardCollectUpcomingSeasonPopup[] = "CardCollectUpcomingSeasonPopup";

// What has happened, and is not shown by itself.
inline constexpr char TriggerCardCollectDuplicateCardRewardsPopup[] = "CardCollectDuplicateCardRewards";

// New values.
inline constexpr char CardCollectUpdate[] = "CardCollectUpdate";

}  // namespace ServerCommands
