#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Store.h"

namespace Integration {

// The app store has sold nothing, and why.
struct CancelPendingPurchaseRequest : ServerRequest {
  CancelPendingPurchaseRequest(std::string productId, std::string storeId, std::string reason)
      : ServerRequest(ServerCommands::CancelPendingPurchase,
                      {StringData("productId", std::move(productId)), StringData("storeId", std::move(storeId)),
                       StringData("reason", std::move(reason))}) {}
};

}  // namespace Integration
