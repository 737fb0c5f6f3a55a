#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Store.h"

namespace Integration {

// Buys something for diamonds.
struct InGamePurchaseRequest : ServerRequest {
  explicit InGamePurchaseRequest(std::string productId)
      : ServerRequest(ServerCommands::InGamePurchase, {StringData("productId", std::move(productId))}) {}
};

}  // namespace Integration
