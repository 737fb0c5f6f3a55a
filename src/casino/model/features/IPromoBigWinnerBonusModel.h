#pragma once

#include "IPromotionModel.h"
#include "casino/model/IEventData.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// The largest win of these days is paid a second time.
class IPromoBigWinnerBonusModel : public virtual IPromotionModel {
 public:
  virtual bool PromotionActive() const { return false; }
  virtual Counted<IEventData> InfoPopupData() const { return {}; }
  virtual std::int64_t CurrentCoinValue() const { return 0; }
  virtual std::int64_t MaximumCoinValue() const { return 0; }
  bool MaximumCoinsReached() const { return CurrentCoinValue() >= MaximumCoinValue(); }
  virtual int MaximumMultiplier() const { return 0; }
  virtual std::optional<std::int64_t> PromotionExpiryTime() const { return {}; }
  // A sale goes with it, of which the coin store tells.
  virtual bool StoreSaleActive() const { return false; }
  virtual Integration::AssetData StoreMarqueeAssetData() const { return {}; }

  Event<std::int64_t /*before*/, std::int64_t /*now*/> CurrentCoinValueIncreasedEvent;
  Event<> PromotionActivatedEvent;
};

}  // namespace Vorq::Casino
