#pragma once

#include "ProgressiveDaemon.h"
#include "base/INetworkData.h"
#include "integration/cabinet/DashButtonType.h"

namespace Vorq::Progressives {

using Integration::INetworkData;

// Reads what the server says of the jackpots, and has the meters go along with the player's bet.
class ProgressiveManager : public Object, public virtual IProgressiveManager {
 public:
  static constexpr int MAX_BET_STOP_INDEX = -1, CURRENT_BET_STOP_INDEX = -2;  // stand for whichever that is

  void Init() override;

  using IProgressiveManager::GetProgressiveIdentifier;
  int GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                               ProgressiveTriggerType triggerType, bool useMaxBet) const override;
  int GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                               ProgressiveTriggerType triggerType, int betStopIndex) const override;
  // The same jackpot at another bet stop.
  static int ChangeProgressiveIdentifierBetStop(int progressiveIdentifier, int previousBetStop, int newBetStop);

  void RegisterProgressiveMeter(int progressiveIdentifier, Ref<IProgressiveMeter> progressiveMeter) override;
  void UnregisterProgressiveMeter(int progressiveIdentifier, Ref<IProgressiveMeter> progressiveMeter) override;
  void RegisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                               Ref<IProgressiveAvailability> listener) override;
  void UnregisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                                 Ref<IProgressiveAvailability> listener) override;
  std::int64_t GetCurrentProgressiveValue(int progressiveIdentifier) override;
  void ProcessResets() override { daemon->ProcessResets(); }

 protected:
  void OnCreated() override;

 private:
  struct Level {
    std::string game, name;
    ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
    ProgressiveRollupType rollupType = ProgressiveRollupType::Unknown;
    bool isOverlay = false;
  };

  void ServerMessageEvent(const INetworkData& receivedData);
  void BetIndexChanged(int betStopIndex, bool maxBet);
  void EnablingControl(Integration::CabinetInterface::DashButtonType controlType);
  void WinRollupComplete(bool interrupted);

  void ReadUpdate(const INetworkData& currentState);
  void ReadLevel(const Level& level, const INetworkData& data);
  void ReadHit(const INetworkData& data, bool isPlayers);
  void ReadHitLevel(const Level& level, const INetworkData& data, bool isPlayers, bool isLegacy);
  void ReadMaxBet(const INetworkData& data);
  // What older servers say in one word: "LinkedCasinoTriggered".
  static Level ReadLegacyType(const std::string& game, const INetworkData& type);

  // Has the identifiers that stand for a bet stop stand for another one.
  void Point(int pseudoBetStop, int betStopIndex);
  int IdentifierOf(const Level& level, int betStopIndex) const {
    return GetProgressiveIdentifier(level.game, level.name, level.triggerType, betStopIndex);
  }

  Ref<ProgressiveDaemon> daemon;
  bool initialized = false;
  bool waitsForRollup = false;
  int maxBetStopIndex = -1, currentBetStopIndex = -1;
  int betStopCount = 1;                            // as last heard
  std::map<int, std::set<int>> pseudoIdentifiers;  // of all levels, by the pseudo bet stop
};

}  // namespace Vorq::Progressives
