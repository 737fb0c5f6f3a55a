#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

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

}  // namespace Vorq::Casino
