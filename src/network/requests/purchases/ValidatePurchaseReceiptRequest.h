#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Store.h"

namespace Integration {

// The app store's receipt. Only the server can tell whether it is genuine.
struct ValidatePurchaseReceiptRequest : ServerRequest {
  ValidatePurchaseReceiptRequest(std::string productId, std::string receipt)
      : ServerRequest(ServerCommands::ValidatePurchaseReceipt,
                      {StringData("productId", std::move(productId)), StringData("receipt", std::move(receipt)),
                       BoolData("sandbox", false)}) {}
};

}  // namespace Integration
