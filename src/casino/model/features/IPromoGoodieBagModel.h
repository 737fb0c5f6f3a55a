#pragma once

#include "IPromotionModel.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// Whoever buys something gets a bag that his wins fill for a while. Times are the server's, in milliseconds.
enum class GoodieBagState { Inactive, Active, Enabled, Expired };
class IPromoGoodieBagModel : public virtual IPromotionModel {
 public:
  virtual GoodieBagState CurrentState() const { return GoodieBagState::Inactive; }
  virtual double CoinsEarned() const { return 0; }
  virtual float CurrentBonusPercentage() const { return 0; }
  virtual int MaxBonusPercent() const { return 0; }
  virtual Integration::AssetData InfoAssetData() const { return {}; }
  virtual std::optional<std::int64_t> ActivePromotionExpiryTime() const { return {}; }  // of the bag
  virtual std::optional<std::int64_t> PromotionExpiryTime() const { return {}; }
};

}  // namespace Vorq::Casino
