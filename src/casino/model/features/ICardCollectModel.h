#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

// What the button of the cards has to tell.
enum class CardCollectWidgetTooltipMessage {
  None,
  BoosterPackMultiple,
  BoosterPackSingle,
  CardPackBestChance,
  CardPackBetUp,
  DuplicatesAvailable,
  FeatureLocked,
  NewCardsMultiple,
  NewCardsSingle,
  WhatsNew
};

class ICardCollectModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual Integration::AssetData CurrentAlbumAssetData() const { return {}; }
  virtual int CardCollectUnlockLevel() const { return 0; }
  virtual std::string CurrentAlbumId() const { return {}; }  // empty without an album
  virtual int TooltipNotificationCount() const { return 0; }
  virtual CardCollectWidgetTooltipMessage TooltipMessage() const { return CardCollectWidgetTooltipMessage::None; }
  // The promotion, and what tells of it.
  virtual std::optional<std::int64_t> ActivePromotionExpirationTime() const { return {}; }
  virtual Counted<IEventData> ActivePromotionInfoPopupData() const { return {}; }
  // What the coin store shows of it.
  virtual std::optional<Integration::AssetData> ActivePromotionStoreMarqueeAssetData() const { return {}; }
  Event<> ActivePromotionStateChangedEvent;
};

}  // namespace Vorq::Casino
