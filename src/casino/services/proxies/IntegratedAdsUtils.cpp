#include "IntegratedAdsUtils.h"

#include "base/TakeValue.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using Integration::TextOf;

namespace {

struct AdNames {
  const char *placement, *serverId;
};
// In the order of the types.
constexpr AdNames names[] = {{"Bingo", "BingoPlay"},
                             {"Bingo", "BingoStore"},
                             {"CrashOut", "CrashOut"},
                             {"DailyChallenge", "DailyChallenge"},
                             {"EarlyAccess", "EarlyAccess"},
                             {"GameUnlock", "GameUnlock"},
                             {"Gifts", "Gifts"},
                             {"PeriodicBonus", "PeriodicBonus"}};

std::optional<AdType> Find(const std::string& serverId) {
  for (const AdType type : IntegratedAdsUtils::ALL_AD_TYPES) {
    if (names[static_cast<int>(type)].serverId == serverId) return type;
  }
  return {};
}

}  // namespace

std::optional<AdType> IntegratedAdsUtils::TryGetAdType(const Integration::INetworkData& serverData) {
  const std::string id = TextOf(serverData["advertisementId"]), location = TextOf(serverData["location"]);
  return Find(id == "Bingo" && !location.empty() ? location : id);
}

std::optional<AdType> IntegratedAdsUtils::TryGetAdType(const std::string& serverId) {
  const auto type = Find(serverId);
  if (!type) Platform::Log::Error("Could not find an ad type with the name " + serverId + ")");
  return type;
}

std::string IntegratedAdsUtils::AdTypeToString(AdType type) { return names[static_cast<int>(type)].placement; }

}  // namespace Vorq::Casino
