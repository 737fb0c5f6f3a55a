#pragma once

#include "base/commands/offers/Store.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// The player is short of diamonds for what he wanted, and is offered some. The newest offer counts, and has its own
// turn, too.
class TriggerDiamondCrashoutEvent final : public ServerEventData {
 public:
  TriggerDiamondCrashoutEvent()
      : ServerEventData(ServerCommands::TriggerDiamondCrashout, EventPriority::StartOfQueue(), Repeat::RenewsAndStays) {
  }
  void ParseData(const INetworkData& data) override;

  std::vector<Casino::ProductData> Products;
  // He is in the store already: a second one over it would be one too many.
  bool ForceClosePopupWhenStoreButtonClicked = false;
};

}  // namespace Vorq::Casino
