#pragma once

#include "IDataUpdateModel.h"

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

class ICardCollectModel : public virtual IDataUpdateModel {};
class ICasinoStoreModel : public virtual IDataUpdateModel {};
class ICrashOutModel : public virtual IDataUpdateModel {};
class IDailyBonusModel : public virtual IDataUpdateModel {};
class IDailyChallengesModel : public virtual IDataUpdateModel {};
class IDealModel : public virtual IDataUpdateModel {};
class IDebugInfoModel : public virtual IDataUpdateModel {};
class IDoubleXpZandorModel : public virtual IDataUpdateModel {};
class IGiftingModel : public virtual IDataUpdateModel {};
class IIntegratedAdsModel : public virtual IDataUpdateModel {};
class IMysteryBonusModel : public virtual IDataUpdateModel {};
class IPeriodicBonusModel : public virtual IDataUpdateModel {};
class IPiggyBankModel : public virtual IDataUpdateModel {};
class IStickerCardModel : public virtual IDataUpdateModel {};
class ITournamentModel : public virtual IDataUpdateModel {};
class IVipRewardsModel : public virtual IDataUpdateModel {};

// Promotions come with their first message and go when they end.
class IPromotionModel : public virtual IDataUpdateModel {
 public:
  Event<> PromotionEndedEvent;
};
class IPromoBigWinnerBonusModel : public virtual IPromotionModel {};
class IPromoGameUnlockModel : public virtual IPromotionModel {};
class IPromoGoodieBagModel : public virtual IPromotionModel {};
class IPromoSpinAndWinModel : public virtual IPromotionModel {};
class IRetentionIncentiveModel : public virtual IPromotionModel {};

}  // namespace Vorq::Casino
