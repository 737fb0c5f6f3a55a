#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Buys something for diamonds.
struct InGamePurchaseRequest : ServerRequest {
  explicit InGamePurchaseRequest(std::string productId)
      : ServerRequest(ServerCommands::InGamePurchase, {StringData("productId", std::move(productId))}) {}
};

}  // namespace Integration
