#pragma once

// What the server calls its updates: new values for what the client knows.
namespace ServerUpdates {

inline constexpr char AccountConfigUpdate[] = "GenericAccountConfig";
inline constexpr char BetStopsUpdate[] = "BetStopsUpdate";
inline constexpr char BingoBallsAdded[] = "BingoBallsAdded";
inline constexpr char BingoBetStopUpdate[] = "BingoBetStopUpdate";
inline constexpr char BingoCardUpdate[] = "BingoCardUpdate";
inline constexpr char BingoCardBonusUpdate[] = "BingoCardBonus";
inline constexpr char CardCollectUpdate[] = "CardCollectUpdate";
inline constexpr char CarouselUpdate[] = "CarouselUpdate";
inline constexpr char CarouselZeroPositionUpdate[] = "CarouselZeroPositionUpdate";
inline constexpr char DailyBonusWheelValuesUpdate[] = "DailyBonusWheelValuesUpdate";
inline constexpr char DailyChallengesAssets[] = "TaskSetAssets";
inline constexpr char DailyChallengesUpdate[] = "TaskSetUpdate";
inline constexpr char DebugMenuUpdate[] = "DebugMenuUpdate";
inline constexpr char DoubleXpZandorProgressUpdate[] = "DoubleXpZandorProgressUpdate";
inline constexpr char ExpiringPromos[] = "ExpiringPromos";
inline constexpr char HourlyBonusUpdate[] = "HourlyBonusUpdate";
inline constexpr char LinkedProgressiveJackpotUpdate[] = "LinkedProgressiveJackpotUpdate";
inline constexpr char MysteryBonusUpdate[] = "MysteryBonusUpdate";
inline constexpr char PetUpdate[] = "PetCarouselUpdate";
inline constexpr char PiggyBankData[] = "PiggyBankData";
inline constexpr char PiggyBankUpdate[] = "PiggyBankUpdate";
inline constexpr char ProgressiveJackpotUpdate[] = "ProgressiveJackpotUpdate";
inline constexpr char PromoBigWinnerBonusUpdate[] = "BigWinPromoProgressUpdate";
inline constexpr char PromoGoodieBagProgressUpdate[] = "PromoGoodieBagProgressUpdate";
inline constexpr char PromoSpinToWinProgressUpdate[] = "PromoSpinToWinProgressUpdate";
inline constexpr char RetentionIncentiveUpdate[] = "RetentionIncentiveUpdate";
inline constexpr char TournamentsActive[] = "TournamentsActive";
inline constexpr char TournamentConfig[] = "TournamentConfig";
inline constexpr char TournamentPositionChanged[] = "TournamentPositionChanged";
inline constexpr char TournamentUpdate[] = "TournamentUpdate";
inline constexpr char StoreInventory[] = "StoreInventoryUpdate";
inline constexpr char MaxBetStopUpdate[] = "MaxBetStopUpdate";
inline constexpr char StickerCardUpdate[] = "StickerCardUpdate";
inline constexpr char WidgetUpdate[] = "CasinoWidgetPanelUpdate";
inline constexpr char ActiveAdRewardsUpdate[] = "IntegratedAdActiveRewards";

}  // namespace ServerUpdates
