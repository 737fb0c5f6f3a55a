#pragma once

#include "IDataUpdateModel.h"
#include "IEventData.h"
#include "casino/store/ProductData.h"
#include "integration/casino/CasinoStorePages.h"

// The features of the casino as the others ask for them. A contract that outgrows this page gets one of its own beside
// it; what stands behind it is in the feature's folder.
namespace Vorq::Casino {

enum class BingoState { BaseGame, BonusGame, BlackoutBonusGame, Intermission };
class IBingoModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual BingoState CurrentState() const { return BingoState::BaseGame; }
};

class IPetModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
};

class ICardCollectModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual Integration::AssetData CurrentAlbumAssetData() const { return {}; }
  // The promotion, and what tells of it.
  virtual std::optional<std::int64_t> ActivePromotionExpirationTime() const { return {}; }
  virtual Counted<IEventData> ActivePromotionInfoPopupData() const { return {}; }
};

// Coins that the player collects every few hours. Who does not want to wait may buy them.
enum class PeriodicBonusState { Countdown, Collect };
class IPeriodicBonusModel : public virtual IDataUpdateModel {
 public:
  virtual PeriodicBonusState CurrentState() const { return PeriodicBonusState::Countdown; }
  virtual std::optional<Casino::ProductData> ProductData() const { return {}; }
  Event<> PeriodicBonusCollectedEvent;
};

// The player who spins often enough today gets a bonus, and more with each day in a row.
enum class MysteryBonusState { Active, Complete };
class IMysteryBonusModel : public virtual IDataUpdateModel {
 public:
  virtual MysteryBonusState CurrentState() const { return MysteryBonusState::Active; }
  virtual int SpinCount() const { return 0; }
  virtual int SpinTarget() const { return 0; }
  virtual int MultiplierCurrent() const { return 0; }
  virtual int MultiplierNext() const { return 0; }  // tomorrow's
  virtual int MultiplierMaximum() const { return 0; }
  virtual bool StreakActive() const { return false; }
  virtual void RemoveWidgetToolTipFromQueue() {}  // the player knows
};

class IDailyChallengesModel : public virtual IDataUpdateModel {
 public:
  virtual bool IsUnderMaintenance() const { return false; }
  virtual std::string UnderMaintenanceMessage() const { return {}; }
};

// One part of the store. Times are the server's, in milliseconds.
struct CasinoStoreSectionData {
  bool SaleActive = false;
  std::optional<std::int64_t> SaleExpirationTime;
};

class ICasinoStoreModel : public virtual IDataUpdateModel {
 public:
  virtual CasinoStoreSectionData GetCasinoStoreSectionData(CasinoStoreSection section) const { return {}; }
  virtual Counted<IEventData> SaleInfoPopupEventData() const { return {}; }  // empty while there is no sale
};

// An offer for a short time.
class IDealModel : public virtual IDataUpdateModel {
 public:
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }  // empty while there is none
  virtual Counted<IEventData> DealPopupData() const { return {}; }       // what presents it
};

// Coins that the player has saved and can buy out.
class IPiggyBankModel : public virtual IDataUpdateModel {
 public:
  virtual bool Capped() const { return false; }  // nothing more fits in
  virtual bool PromotionActive() const { return false; }
  virtual Casino::ProductData ProductData() const { return {}; }
};

// What a server may do for those who cannot pay for any bet.
enum class FreeSpinType { None, FreeMinimumBet, SwitchGame };

// What is left to a player who cannot pay for the bet.
class ICrashOutModel : public virtual IDataUpdateModel {
 public:
  virtual bool HasEnoughBet() const { return true; }  // for the lowest bet of the game
  virtual Casino::FreeSpinType FreeSpinType() const { return Casino::FreeSpinType::None; }
};

// Gifts among friends. A player may take so many a day.
class IGiftingModel : public virtual IDataUpdateModel {
 public:
  virtual int GiftsCollected() const { return 0; }
  virtual int GiftsCollectedLimit() const { return 0; }
  bool GiftsCollectedLimitReached() const { return GiftsCollected() >= GiftsCollectedLimit(); }
};

class IDailyBonusModel : public virtual IDataUpdateModel {};
class IDebugInfoModel : public virtual IDataUpdateModel {};
class IDoubleXpZandorModel : public virtual IDataUpdateModel {};
class IIntegratedAdsModel : public virtual IDataUpdateModel {};
class IStickerCardModel : public virtual IDataUpdateModel {};
class ITournamentModel : public virtual IDataUpdateModel {};
class IVipRewardsModel : public virtual IDataUpdateModel {};

// Promotions come with their first message and go when they end.
class IPromotionModel : public virtual IDataUpdateModel {
 public:
  Event<> PromotionEndedEvent;
};

class IPromoBigWinnerBonusModel : public virtual IPromotionModel {
 public:
  virtual bool PromotionActive() const { return false; }
  virtual Counted<IEventData> InfoPopupData() const { return {}; }
};

enum class GoodieBagState { Inactive, Active, Enabled, Expired };
class IPromoGoodieBagModel : public virtual IPromotionModel {
 public:
  virtual GoodieBagState CurrentState() const { return GoodieBagState::Inactive; }
};

class IPromoSpinAndWinModel : public virtual IPromotionModel {
 public:
  virtual Counted<IEventData> ProgressPopupData() const { return {}; }
};

class IPromoGameUnlockModel : public virtual IPromotionModel {};
class IRetentionIncentiveModel : public virtual IPromotionModel {};

}  // namespace Vorq::Casino
