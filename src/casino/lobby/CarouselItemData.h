#pragma once

#include "casino/model/features/ITournamentModel.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

using Integration::INetworkData;

// The rooms of the lobby, and what the server calls them.
enum class CarouselRoomType { Lobby, HighLimit, Tournament, Classic };
CarouselRoomType ConvertRoomStringToCarouselRoomType(const std::string& room);  // the lobby for unknown texts
std::string ConvertCarouselRoomTypeToString(CarouselRoomType roomType);

enum class CarouselItemType {
  ComingSoon,
  ExternalLink,
  PromoAppleConnect,
  PromoBigWinnerBonus,
  PromoCardCollect,
  PromoDailyBonusPowerUp,
  PromoDeal,
  PromoCoinStore,
  PromoDiamondStore,
  PromoFacebookConnect,
  PromoFreeCoinsOffer,
  PromoFrequentPeriodicBonus,
  PromoGoodieBag,
  PromoInvite,
  PromoNoAction,
  PromoOpenToAll,
  PromoPiggyBankSale,
  PromoRateUs,
  PromoSlotGame,
  PromoSocialLinks,
  PromoSpinAndWin,
  RotatingPromoContainer,
  Slot,
  SlotCollection,
  TournamentSelectItem,
  ZeroPositionContainer
};

// A tile of the lobby. Tiles and models hold the same record, and see each other's changes.
class CarouselItemData {
 public:
  explicit CarouselItemData(const INetworkData& node);
  virtual ~CarouselItemData() = default;

  Integration::AssetData AssetData;  // its view
  INetworkData Data;
  std::string IconSize;  // "HalfSize", "Default" or "DoubleSize"
  std::string Id;        // of a game tile, the game
  CarouselItemType Type = CarouselItemType::PromoNoAction;
};

// A tile that opens when the player has come far enough, and may be closed for a while.
class CarouselLockableItemData : public CarouselItemData {
 public:
  static constexpr char StateLocked[] = "Locked";
  static constexpr char StatePlayable[] = "Playable";
  static constexpr char StateUnderMaintenance[] = "UnderMaintenance";

  explicit CarouselLockableItemData(const INetworkData& node);
  // Whether this level opens it. What names no level waits for something else, such as a VIP level.
  bool OpensAtLevel(int level) const;

  std::string State;
  std::string UnderMaintenanceMessage;
  std::string VipLevel;  // that it takes, instead of a level of the player
  int UnlockLevel = 0;   // of the player
};

// The tile of a game.
class CarouselSlotItemData : public CarouselLockableItemData {
 public:
  static constexpr char SashEarlyAccess[] = "EarlyAccess";
  static constexpr char SashEarlyAccessLocked[] = "EarlyAccessLocked";
  static constexpr char SashFeaturedGame[] = "FeaturedGame";
  static constexpr char SashOpenToAll[] = "OpenToAll";

  explicit CarouselSlotItemData(const INetworkData& node);
  // For a while. Afterwards it is locked again, unless this level opens it.
  void SetOpenByAdvert(bool isOpen, bool wasOpen, int level);

  bool Downloaded = false;
  bool FeaturedGame = false;
  bool LastPlayed = false;
  bool NewGame = false;
  bool PlayPulseAnimation = false;
  bool OpenByAdvert = false;
  std::string PromoSashType;
};

// The tile of a tournament, with what the player should know of it.
class CarouselTournamentSelectItemData : public CarouselLockableItemData {
 public:
  explicit CarouselTournamentSelectItemData(const INetworkData& node);
  void SetTournamentConfiguration(const TournamentConfiguration& configuration);

  Casino::TournamentType TournamentType = Casino::TournamentType::None;
  std::string PayoutPlacings;  // "5", or "25%"
  int RoomSize = 0;
};

// One tile for several games.
class CarouselSlotCollectionItemData : public CarouselItemData {
 public:
  explicit CarouselSlotCollectionItemData(const INetworkData& node);
  bool ContainsItem(const std::string& id) const;

  std::vector<Counted<CarouselSlotItemData>> SlotItems;
};

class CarouselPromoItemData : public CarouselItemData {
 public:
  explicit CarouselPromoItemData(const INetworkData& node);

  std::int64_t AccountMergeReward = 0;
  std::optional<std::int64_t> ExpiryTime;  // by the server's clock, in milliseconds
  std::optional<Casino::ProductData> ProductData;
  std::string PromoText;
};

// Promotions that take turns on one tile.
class CarouselPromoPanelData : public CarouselItemData {
 public:
  explicit CarouselPromoPanelData(const INetworkData& node);

  std::vector<Counted<CarouselPromoItemData>> PromoItems;
};

using CarouselItems = std::vector<Counted<CarouselItemData>>;

// The part of a list that the server replaces while the player is there.
struct CarouselZeroPosition {
  int Index = -1;  // -1 when the list has none
  int Count = 0;
};

struct CarouselRoomData {
  Integration::AssetData AssetData;
  int UnlockLevel = 0;  // of the player
  CarouselRoomType RoomType = CarouselRoomType::Lobby;
  CarouselItems RoomItems;
  CarouselZeroPosition RoomItemsZeroPosition;
  std::vector<Counted<CarouselSlotItemData>> SubItems;  // the list of the room's games
  CarouselZeroPosition SubItemsZeroPosition;
};

}  // namespace Vorq::Casino
