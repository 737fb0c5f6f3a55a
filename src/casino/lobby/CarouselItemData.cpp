/*
 * Turns the server's nodes into the records behind the lobby's tiles. The base constructor reads
 * what the kinds share and keeps the data node, from which each derived constructor then takes its
 * own values. Collections and promotion panels build further records from child nodes. Afterwards,
 * SetOpenByAdvert and SetTournamentConfiguration change a record in place, so its other holders
 * see the new state.
 */
#include "CarouselItemData.h"

#include "base/ServerTexts.h"
#include "base/TakeValue.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using Integration::ChildrenOf;
using Integration::TakeValue;
using Integration::TextOf;

// In the order of CarouselRoomType, since the position ties a text to its room: "high_roller"
// stands at 1, as HighLimit does. A new room needs its text at the same place.
static constexpr std::string_view roomNames[] = {"lobby", "high_roller", "brim_volt", "classic"};

CarouselRoomType ConvertRoomStringToCarouselRoomType(const std::string& room) {
  return Integration::FromServerText(roomNames, room, CarouselRoomType::Lobby);
}

std::string ConvertCarouselRoomTypeToString(CarouselRoomType roomType) {
  return Integration::ToServerText(roomNames, roomType, "lobby");
}

static CarouselItemType ConvertItemTypeStringToCarouselItemType(const std::string& itemType) {
  using enum CarouselItemType;
  // The server's names often differ from ours, and several may share a type: "Slot" and
  // "ProgressiveSlot" both give Slot, and the two purchase promotions both give PromoDeal. The
  // match is exact, including upper and lower case.
  static const std::map<std::string, CarouselItemType, std::less<>> types = {
      {"ComingSoon", ComingSoon},
      {"PromoExternalLink", ExternalLink},
      {"PromoAppleConnect", PromoAppleConnect},
      {"BigWinPromo", PromoBigWinnerBonus},
      {"PromoCardCollect", PromoCardCollect},
      {"PromoTimedDailyBonus", PromoDailyBonusPowerUp},
      {"PromoDiscountPurchase", PromoDeal},
      {"PromoBonusPurchase", PromoDeal},
      {"PromoCoinStore", PromoCoinStore},
      {"PromoDiamondStore", PromoDiamondStore},
      {"PromoFacebookConnect", PromoFacebookConnect},
      {"FreeCoinsOffer", PromoFreeCoinsOffer},
      {"PromoVimbleton", PromoFrequentPeriodicBonus},
      {"PromoGoodieBag", PromoGoodieBag},
      {"PromoInvite", PromoInvite},
      {"PromoNoAction", PromoNoAction},
      {"PromoOpenToAll", PromoOpenToAll},
      {"PromoZubberLune", PromoPiggyBankSale},
      {"PromoRateUs", PromoRateUs},
      {"PromoSlotGame", PromoSlotGame},
      {"PromoBeSocialFreeCoins", PromoSocialLinks},
      {"PromoSpinToWin", PromoSpinAndWin},
      {"PromoPanel", RotatingPromoContainer},
      {"Slot", Slot},
      {"ProgressiveSlot", Slot},
      {"SlotCollection", SlotCollection},
      {"TournamentSlot", TournamentSelectItem},
      {"ZeroHole", ZeroPositionContainer},
  };
  const auto type = types.find(itemType);
  if (type != types.end()) return type->second;
  // An unknown type is logged but does not stop the list: the tile becomes a promotion without an
  // action.
  Platform::Log::Error("Unrecognized Carousel Item Type: " + itemType);
  return PromoNoAction;
}

// Runs before the derived constructors, which rely on Data, Id and Type being filled.
CarouselItemData::CarouselItemData(const INetworkData& node)
    : AssetData(Integration::AssetData::FromId(TextOf(node["assetId"]))),
      Data(node["data"]),
      IconSize(TextOf(node["iconSize"])),
      Id(TextOf(node["id"])),
      Type(ConvertItemTypeStringToCarouselItemType(TextOf(node["type"]))) {}

CarouselLockableItemData::CarouselLockableItemData(const INetworkData& node) : CarouselItemData(node) {
  TakeValue(Data["state"], State);
  TakeValue(Data["message"], UnderMaintenanceMessage);
  TakeValue(Data["vipLevel"], VipLevel);
  TakeValue(Data["unlockLevel"], UnlockLevel);
}

bool CarouselLockableItemData::OpensAtLevel(int level) const {
  // With UnlockLevel 20, level 19 gives false and level 20 true. An UnlockLevel of 0 names no
  // level and gives false, as does a tile that is playable already or under maintenance.
  return State == StateLocked && VipLevel.empty() && UnlockLevel > 0 && UnlockLevel <= level;
}

CarouselSlotItemData::CarouselSlotItemData(const INetworkData& node) : CarouselLockableItemData(node) {
  if (Type != CarouselItemType::ComingSoon) {
    // A game's view comes from a bundle found by the game's id. A game still to come keeps the
    // bundle that its asset id gave.
    AssetData.BundleId = Network::CasinoAssetBundles::GetGameLobbyBundleId(Id);
  }
  TakeValue(Data["newGame"], NewGame);
  TakeValue(Data["sash"], PromoSashType);
  const std::string zeroSash = TextOf(Data["zeroSash"]);
  LastPlayed = zeroSash == "LastPlayed";
  // Replaces the sash read above, so it has to come after it and before the two flags. With
  // "EarlyAccess" as sash and "FeaturedGame" here, the game is featured and does not pulse.
  if (zeroSash == SashFeaturedGame) PromoSashType = SashFeaturedGame;
  FeaturedGame = PromoSashType == SashFeaturedGame;
  PlayPulseAnimation = PromoSashType == SashEarlyAccess || PromoSashType == SashEarlyAccessLocked;
}

// Nobody opens a game that is open already: the server may say of it what its advert has just done.
void CarouselSlotItemData::SetOpenByAdvert(bool isOpen, bool wasOpen, int level) {
  // A locked game opens. One that is playable is marked only if the advert had not opened it
  // before, so that it can be closed again later. A game under maintenance stays as it is.
  if (isOpen && (State == StateLocked || (State == StatePlayable && !wasOpen))) {
    State = StatePlayable;
    OpenByAdvert = true;
  } else if (!isOpen && std::exchange(OpenByAdvert, false) && UnlockLevel > level) {
    // Only what the advert opened is closed. With UnlockLevel 30, a player at level 25 finds it
    // locked again, while one who has reached 30 keeps it; the mark is cleared in both cases.
    State = StateLocked;
  }
}

CarouselTournamentSelectItemData::CarouselTournamentSelectItemData(const INetworkData& node)
    : CarouselLockableItemData(node),
      TournamentType(TournamentTypes::ConvertTypeStringToEnum(TextOf(Data["tournamentType"]))) {
  // Tournament tiles that name this one bundle take their view from another; other bundle ids stay
  // as they came.
  if (AssetData.BundleId == "casino_elements_2") AssetData.BundleId = "casino_tournaments";
}

void CarouselTournamentSelectItemData::SetTournamentConfiguration(const TournamentConfiguration& configuration) {
  PayoutPlacings = configuration.WinnersText();
  RoomSize = configuration.RoomSize;
  // Takes the place of the level that the node gave. State is left alone, so whoever calls this
  // has to decide whether the tile opens.
  UnlockLevel = configuration.UnlockLevel;
}

CarouselSlotCollectionItemData::CarouselSlotCollectionItemData(const INetworkData& node) : CarouselItemData(node) {
  // Here the data node is itself the list of games, unlike the panel below, which looks under
  // "promos".
  for (const INetworkData& game : ChildrenOf(Data)) SlotItems.push_back(MakeCounted<CarouselSlotItemData>(game));
}

bool CarouselSlotCollectionItemData::ContainsItem(const std::string& id) const {
  return std::any_of(SlotItems.begin(), SlotItems.end(), [&](const auto& game) { return game->Id == id; });
}

CarouselPromoItemData::CarouselPromoItemData(const INetworkData& node) : CarouselItemData(node) {
  TakeValue(Data["accountMergeReward"], AccountMergeReward);
  // Stays empty when the server names no time, which is not the same as a time of 0.
  if (const INetworkData expiry = Data["expiryTime"]) ExpiryTime = Integration::ValueOr(expiry, std::int64_t{0});
  if (const INetworkData product = Data["product"]) ProductData = Casino::ProductData::FromServer(product);
  TakeValue(Data["promoText"], PromoText);
}

CarouselPromoPanelData::CarouselPromoPanelData(const INetworkData& node) : CarouselItemData(node) {
  for (const INetworkData& each : ChildrenOf(Data["promos"])) {
    const auto promo = MakeCounted<CarouselPromoItemData>(each);
    // This promotion is left out of panels, so PromoItems can be shorter than the server's list,
    // or empty. The others keep their order.
    if (promo->Type != CarouselItemType::PromoAppleConnect) PromoItems.push_back(promo);
  }
}

}  // namespace Vorq::Casino
