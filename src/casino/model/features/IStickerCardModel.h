#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// A card that fills up with stickers from purchases. A full one is worth coins.
struct StickerCardData {
  Integration::AssetData AssetData;
  std::int64_t EstimatedCoinAward = 0;  // when it is full
  std::int64_t ExpirationTime = 0;      // by the server's clock, in milliseconds
  int RequiredStickersToComplete = 0;
  std::int64_t StartingDuration = 0;  // milliseconds
  int StickerCount = 0;               // may be more than it has room for
};

class IStickerCardModel : public virtual IDataUpdateModel {
 public:
  virtual Casino::StickerCardData StickerCardData() const { return {}; }
  virtual int PendingStickerCount() const { return 0; }  // that the player has not seen yet
  virtual int StickersAcquiredInLastPurchaseThisSession() const { return 0; }
  virtual std::int64_t PreviousEstimatedCoinAward() const { return 0; }  // before they came
  virtual bool CardExpiredThisSession() const { return false; }
  // He sees them now.
  virtual void ClearPendingValues() {}

  Event<> StickerCardCollectedEvent;
  Event<> StickerCardExpiredEvent;  // a new one has begun
};

}  // namespace Vorq::Casino
