#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/GoodieBag.h"

namespace Integration {

// Opens the goodie bag.
struct PromoGoodieBagCollectRequest : ServerRequest {
  PromoGoodieBagCollectRequest() : ServerRequest(ServerCommands::PromoGoodieBagCollect) {}
};

}  // namespace Integration
