#include "LoginParameters.h"

#include "base/AppSettings.h"
#include "base/NetworkUtils.h"
#include "platform/device/Device.h"
#include "platform/device/WallClock.h"

namespace Integration::LoginParameters {

Parameters Join(std::initializer_list<Parameters> groups) {
  Parameters all;
  for (const Parameters& group : groups) all.insert(all.end(), group.begin(), group.end());
  return all;
}

Parameters ClientPlatform() { return {StringData("clientPlatform", AppSettings::Platform())}; }

Parameters ClientBuild() {
  const std::int64_t offset = Platform::WallClock::OffsetFromUtc(Platform::WallClock::Now());
  return {StringData("clientBuildVersion", AppSettings::ClientBuildVersion()),
          StringData("clientBuildNumber", AppSettings::ClientBuildNumber()),
          IntData("clientTimeOffset", static_cast<int>(offset))};
}

Parameters DeviceId() { return {StringData("uniqueDeviceId", Platform::Device::About().id)}; }

Parameters Device() {
  const Platform::DeviceFacts& device = Platform::Device::About();
  return {StringData("deviceModel", device.model),
          IntData("maxTextureSize", device.largestTexture),
          IntData("graphicsMemorySize", device.graphicsMemory),
          IntData("systemMemorySize", device.systemMemory),
          StringData("graphicsDeviceName", device.graphicsDevice),
          StringData("processorType", device.processor),
          StringData("osVersion", device.system)};
}

Parameters Screen() { return {NetworkUtils::GetScreenResolutionData()}; }

Parameters Attribution(const InstallDetails& install) {
  return {StringData("appsFlyerId", install.AppsFlyerId), StringData("advertisingId", install.AdvertisingId)};
}

Parameters AppLink(const std::optional<std::string>& appLinkURL) { return {StringData("deeplink", appLinkURL)}; }

Parameters Push(const InstallDetails& install) {
  return {StringData("pushNotificationsToken", install.PushToken),
          BoolData("pushNotificationsEnabled", install.PushEnabled)};
}

Parameters Hash() { return {StringData("hash", "")}; }
Parameters Timestamp() { return {IntData("timestamp", 0)}; }

}  // namespace Integration::LoginParameters
