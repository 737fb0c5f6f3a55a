#include "AssetData.h"

#include "base/ErrorLogger.h"

namespace Integration {

AssetData AssetData::FromId(std::string_view assetId) {
  const size_t slash = assetId.find('/');
  if (slash == assetId.npos) {
    ErrorLogger::Instance().Log("Possible malformed assetId: " + std::string(assetId), Platform::LogLevel::Warning);
    return {"", std::string(assetId)};
  }
  const std::string_view prefab = assetId.substr(slash + 1);
  return {std::string(assetId.substr(0, slash)), std::string(prefab.substr(0, prefab.find('/')))};
}

}  // namespace Integration
