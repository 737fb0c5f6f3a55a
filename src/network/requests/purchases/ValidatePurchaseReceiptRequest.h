#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Store.h"

namespace Integration {

// The app store's receipt. Only the server can tell whether it is genuine, and whose it is when somebody else plays now
// than the one who has paid.
struct ValidatePurchaseReceiptRequest : ServerRequest {
  ValidatePurchaseReceiptRequest(std::string productId, std::string receipt, std::string otherPayer = "")
      : ServerRequest(ServerCommands::ValidatePurchaseReceipt,
                      Params(std::move(productId), std::move(receipt), std::move(otherPayer))) {}

 private:
  static std::vector<INetworkData> Params(std::string productId, std::string receipt, std::string otherPayer) {
    std::vector<INetworkData> params = {StringData("productId", std::move(productId)),
                                        StringData("receipt", std::move(receipt)), BoolData("sandbox", false)};
    if (!otherPayer.empty()) params.push_back(StringData("accountId", std::move(otherPayer)));
    return params;
  }
};

}  // namespace Integration
