#pragma once

#include "IDataUpdateModel.h"
#include "casino/events/IEventData.h"
#include "casino/store/ProductData.h"

// The features of the casino as the others ask for them. A feature that is being built takes its contract from here
// into a room of its own.
namespace Vorq::Casino {

class IBingoModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
};

class IPetModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
};

// The toasts that wait for their turn.
class IToastQueueModel : public virtual IDataUpdateModel {
 public:
  virtual std::int64_t TotalCoinsFromQueuedToasts() const { return 0; }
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
};

class IDailyChallengesModel : public virtual IDataUpdateModel {
 public:
  virtual bool IsUnderMaintenance() const { return false; }
  virtual std::string UnderMaintenanceMessage() const { return {}; }
};

class ICasinoStoreModel : public virtual IDataUpdateModel {
 public:
  virtual Counted<IEventData> SaleInfoPopupEventData() const { return {}; }  // empty while there is no sale
};

class ICrashOutModel : public virtual IDataUpdateModel {};
class IDailyBonusModel : public virtual IDataUpdateModel {};
class IDealModel : public virtual IDataUpdateModel {};
class IDebugInfoModel : public virtual IDataUpdateModel {};
class IDoubleXpZandorModel : public virtual IDataUpdateModel {};
class IGiftingModel : public virtual IDataUpdateModel {};
class IIntegratedAdsModel : public virtual IDataUpdateModel {};
class IMysteryBonusModel : public virtual IDataUpdateModel {};
class IPiggyBankModel : public virtual IDataUpdateModel {};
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
