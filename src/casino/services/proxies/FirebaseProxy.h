#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "platform/device/Device.h"
#include "platform/services/Analytics.h"
#include "platform/services/CrashReports.h"

namespace Vorq::Casino {

using Integration::INetworkData;

// Tells the analytics service what players do, as it shows in what the game server says, and the crash reports who was
// playing what. Nothing is told of players who do not want it, nor of our own accounts.
class FirebaseProxy : public Object {
 public:
  void Init();
  // Every message of the server comes by here.
  void UpdateData(const INetworkData& message);
  void SendCheckoutEvent(const std::string& productId, const std::string& storeId);
  void SendShareEvent(const std::string& shareUrl);

 private:
  using Parameters = Platform::Analytics::Parameters;

  void Started(const std::string& fault);
  void CheckWhetherAllowed(const INetworkData& extension);
  void Tell(const std::string& command, const INetworkData& data);
  void TellLogin(const std::string& command, const INetworkData& data);
  void TellGameOpened(const INetworkData& data);
  void TellVipLevel(const std::string& level);
  void TellDailyBonus(const INetworkData& data);
  void Log(const std::string& event, const Parameters& parameters = {});
  void LogCoinsEarned(const std::string& method, const INetworkData& coins);
  void JoinGroup(int id);

  std::unique_ptr<Platform::Analytics> analytics;
  std::unique_ptr<Platform::CrashReports> crashReports;
  bool initialized = false, available = false;
  bool suppressAnalytics = false;
  std::vector<INetworkData> queuedNetworkData;  // what came before the service had started
  bool firstSession = false;                    // the player is new
  std::string currentGameId;
  int bingoUnlockLevel = 0;

  Platform::Notice<>::Listener hearsLowMemory{Platform::Device::LowMemory, [this] {
                                                if (!analytics) return;
                                                crashReports->SetKey("lowMemoryConditionThisSession", "true");
                                                analytics->Log("low_memory_detected");
                                              }};
};

}  // namespace Vorq::Casino
