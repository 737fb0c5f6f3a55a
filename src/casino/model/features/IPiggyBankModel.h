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
  virtual bool PromotionActive() const { return false; }
  virtual Casino::ProductData ProductData() const { return {}; }
};

}  // namespace Vorq::Casino
