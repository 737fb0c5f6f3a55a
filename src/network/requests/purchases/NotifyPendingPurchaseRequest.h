#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Store.h"

namespace Integration {

// The player begins to buy something in the app store.
struct NotifyPendingPurchaseRequest : ServerRequest {
  NotifyPendingPurchaseRequest(std::string productId, std::string storeId)
      : ServerRequest(ServerCommands::NotifyPendingPurchase,
                      {StringData("productId", std::move(productId)), StringData("storeId", std::move(storeId))}) {}
};

}  // namespace Integration
