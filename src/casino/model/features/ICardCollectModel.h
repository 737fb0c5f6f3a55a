#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

class ICardCollectModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual Integration::AssetData CurrentAlbumAssetData() const { return {}; }
  // The promotion, and what tells of it.
  virtual std::optional<std::int64_t> ActivePromotionExpirationTime() const { return {}; }
  virtual Counted<IEventData> ActivePromotionInfoPopupData() const { return {}; }
  // What the coin store shows of it.
  virtual std::optional<Integration::AssetData> ActivePromotionStoreMarqueeAssetData() const { return {}; }
  Event<> ActivePromotionStateChangedEvent;
};

}  // namespace Vorq::Casino
