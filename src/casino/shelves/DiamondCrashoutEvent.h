#pragma once

#include "casino/events/EventData.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// The player is short of diamonds for what he wanted, and is offered some.
class TriggerDiamondCrashoutEvent : public EventData {
 public:
  TriggerDiamondCrashoutEvent();
  std::string Type() const override { return "TriggerDiamondCrashout"; }
  float Priority() const override { return priority; }
  bool ConsolidateEvent(const INetworkData& data) override;
  void ParseData(const INetworkData& data) override;

  std::vector<ProductData> Products;
  // He is in the store already: a second one over it would be one too many.
  bool ForceClosePopupWhenStoreButtonClicked = false;

 private:
  float priority;
};

}  // namespace Vorq::Casino
