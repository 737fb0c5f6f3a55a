#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

// The places at which the casino offers adverts that pay.
enum class AdType {
  BingoPlay,
  BingoStore,
  CrashOut,
  DailyChallenge,
  GameEarlyAccess,
  GameUnlock,
  GiftCollect,
  PeriodicBonus
};

// What the game server and the advert service call these places. They do not always agree.
class IntegratedAdsUtils {
 public:
  static constexpr AdType ALL_AD_TYPES[] = {AdType::BingoPlay,      AdType::BingoStore,      AdType::CrashOut,
                                            AdType::DailyChallenge, AdType::GameEarlyAccess, AdType::GameUnlock,
                                            AdType::GiftCollect,    AdType::PeriodicBonus};

  // Of what the server says about an advert, or of the server's name for the place. Empty when it is none of these.
  static std::optional<AdType> TryGetAdType(const Integration::INetworkData& serverData);
  static std::optional<AdType> TryGetAdType(const std::string& serverId);
  // The name that the advert service knows.
  static std::string AdTypeToString(AdType type);
};

}  // namespace Vorq::Casino
