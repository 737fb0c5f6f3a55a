#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Asks where the bundles of this version of the app lie.
struct AssetMapRequest : ServerRequest {
  // The timestamp is that of the last map that was taken over; "0" when there was none.
  explicit AssetMapRequest(std::string lastAssetMapTimestamp);
};

}  // namespace Integration
