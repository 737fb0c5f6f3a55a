#include "AssetData.h"

#include "platform/Log.h"

namespace Integration {

AssetData AssetData::FromId(std::string_view assetId) {
  const size_t slash = assetId.find('/');
  if (slash == assetId.npos) {
    Platform::Log::Warning("Possible malformed assetId: " + std::string(assetId));
    return {"", std::string(assetId)};
  }
  const std::string_view prefab = assetId.substr(slash + 1);
  return {std::string(assetId.substr(0, slash)), std::string(prefab.substr(0, prefab.find('/')))};
}

}  // namespace Integration
