#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// Coins that the player has saved and can buy out.
class IPiggyBankModel : public virtual IDataUpdateModel {
 public:
  virtual bool Capped() const { return false; }                                   // nothing more fits in
  virtual std::optional<Integration::AssetData> AssetData() const { return {}; }  // how it looks now
  virtual std::int64_t ExpiryTime() const { return 0; }                           // by the server's clock
  virtual Casino::ProductData ProductData() const { return {}; }
  // Coins on top for a while, of which the product tells.
  virtual bool PromotionActive() const { return false; }
  virtual std::string BonusPercent() const { return {}; }
};

}  // namespace Vorq::Casino
