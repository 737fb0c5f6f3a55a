#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "platform/bundles/Hash128.h"

namespace Vorq::Network {

using Integration::INetworkData;

// Where the game server says the content is: the lists of bundles, and what of an earlier content has to go.
struct AssetMap {
  // A list of bundles on a content server.
  struct AssetMapping {
    std::string location, fileName;
    std::optional<Platform::Hash128> hash;

    std::string Url() const { return location + fileName; }
  };

  // Takes what the message has. Of two mappings with one address the later holds. They are empty when one of them
  // cannot be read.
  static AssetMap Parse(const INetworkData& assetMapContent);

  std::vector<AssetMapping> assetMappings;
  std::string assetMapTimestamp;
  std::vector<std::string> clearBundles;  // names, or "*" for all
  std::optional<int> stallErrorLimit, maxSimultaneousDownloads;
};

}  // namespace Vorq::Network
