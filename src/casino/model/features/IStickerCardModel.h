#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// A card that fills up with stickers from purchases. A full one is worth coins.
struct StickerCardData {
  Integration::AssetData AssetData;
  std::int64_t EstimatedCoinAward = 0;
  std::int64_t ExpirationTime = 0;  // by the server's clock, in milliseconds
  int RequiredStickersToComplete = 0;
  std::int64_t StartingDuration = 0;
  int StickerCount = 0;
};

class IStickerCardModel : public virtual IDataUpdateModel {
 public:
  virtual Casino::StickerCardData StickerCardData() const { return {}; }
  virtual int PendingStickerCount() const { return 0; }  // that the player has not seen yet
  virtual bool CardExpiredThisSession() const { return false; }
  Event<> StickerCardExpiredEvent;
};

}  // namespace Vorq::Casino
