#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Opens the goodie bag.
struct PromoGoodieBagCollectRequest : ServerRequest {
  PromoGoodieBagCollectRequest() : ServerRequest(ServerCommands::PromoGoodieBagCollect) {}
};

}  // namespace Integration
