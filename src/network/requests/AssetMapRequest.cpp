/*
 * Builds the request for the asset map. Besides the timestamp it sends the build of the app and
 * the abilities of the device, such as texture size and memory.
 */
#include "AssetMapRequest.h"

#include "base/AppSettings.h"
#include "base/NetworkUtils.h"
#include "base/commands/Session.h"
#include "platform/device/Device.h"

namespace Integration {

// A free function, because the base class needs the finished list before the request itself
// exists. All values but the timestamp are read anew for each request, so a caller has nothing
// else to supply.
static std::vector<INetworkData> Parameters(std::string lastAssetMapTimestamp) {
  const Platform::DeviceFacts& device = Platform::Device::About();
  return {StringData("clientPlatform", AppSettings::Platform()),
          StringData("clientBuildVersion", AppSettings::ClientBuildVersion()),
          StringData("clientBuildNumber", AppSettings::ClientBuildNumber()),
          StringData("lastAssetMapTimestamp", std::move(lastAssetMapTimestamp)),
          StringData("deviceModel", device.model),
          IntData("maxTextureSize", device.largestTexture),
          IntData("graphicsMemorySize", device.graphicsMemory),
          IntData("systemMemorySize", device.systemMemory),
          StringData("graphicsDeviceName", device.graphicsDevice),
          StringData("processorType", device.processor),
          NetworkUtils::GetScreenResolutionData()};
}

AssetMapRequest::AssetMapRequest(std::string lastAssetMapTimestamp)
    : ServerRequest(ServerCommands::GetAssetMap, Parameters(std::move(lastAssetMapTimestamp))) {}

}  // namespace Integration
