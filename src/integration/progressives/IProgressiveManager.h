#pragma once

#include "engine/Engine.h"

namespace Integration::ProgressiveInterface {

// Who hands out a jackpot: the game itself, or the casino beside it.
enum class ProgressiveTriggerType { GameTriggered, CasinoTriggered };
// All players fill a linked jackpot together; a personal one is the player's own.
enum class ProgressiveRollupType { Unknown, Linked, Personal };
// The bet whose jackpot a meter shows. It goes along with the player's bet, or with the highest that he may choose.
enum class BetLevelType { CurrentBet, MaxBet, Fixed };

// Shows what a jackpot holds.
class IProgressiveMeter {
 public:
  virtual ~IProgressiveMeter() = default;

  // Shows this amount at once.
  virtual void SetMeter(std::int64_t resetAmount) = 0;
  // It holds that much now and goes on growing; where to is known of some, and -1 of the others.
  virtual void ChangeMeter(std::int64_t currentAmount, float growthPerSecond, std::int64_t knownFinalAmount) = 0;
};

// Hears whether a jackpot can be won with its bet.
class IProgressiveAvailability {
 public:
  virtual ~IProgressiveAvailability() = default;
  virtual void SetAvailability(bool available) = 0;
};

// A jackpot that the player has won.
struct IProgressiveHit {
  ProgressiveTriggerType TriggerType = ProgressiveTriggerType::GameTriggered;
  std::string Name;
  ProgressiveRollupType RollupType = ProgressiveRollupType::Unknown;
  std::int64_t Amount = 0;
};

// Knows every jackpot of the casino. The server says now and then what they hold and how they grow; between its words
// the meters move with the clock. Each jackpot goes by an identifier, and a meter may ask for one before anybody has
// heard of it:
//
//   const auto manager = IProgressiveManager::Instance();
//   const int major = manager->GetProgressiveIdentifier("IvrKss_5R", "Major", GameTriggered, /*useMaxBet=*/false);
//   manager->RegisterProgressiveMeter(major, this);
class IProgressiveManager : public Single<IProgressiveManager> {
 public:
  virtual ~IProgressiveManager() = default;

  // Starts listening to server and cabinet.
  virtual void Init() = 0;

  // The jackpot at the player's bet, or at the highest that he may choose.
  virtual int GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                                       ProgressiveTriggerType triggerType, bool useMaxBet) const = 0;
  // The jackpot at one bet stop.
  virtual int GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                                       ProgressiveTriggerType triggerType, int betStopIndex) const = 0;
  // What a meter or listener is set to in its scene.
  int GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                               ProgressiveTriggerType triggerType, BetLevelType betLevel, int betStop) const {
    if (betLevel == BetLevelType::Fixed)
      return GetProgressiveIdentifier(availableGame, progressiveName, triggerType, betStop);
    return GetProgressiveIdentifier(availableGame, progressiveName, triggerType, betLevel == BetLevelType::MaxBet);
  }

  // Who registers twice is told twice.
  virtual void RegisterProgressiveMeter(int progressiveIdentifier, Ref<IProgressiveMeter> progressiveMeter) = 0;
  virtual void UnregisterProgressiveMeter(int progressiveIdentifier, Ref<IProgressiveMeter> progressiveMeter) = 0;
  virtual void RegisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                                       Ref<IProgressiveAvailability> listener) = 0;
  virtual void UnregisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                                         Ref<IProgressiveAvailability> listener) = 0;

  // 0 for one that nobody has heard of.
  virtual std::int64_t GetCurrentProgressiveValue(int progressiveIdentifier) = 0;
  // A jackpot that the player has won keeps showing what he won. Now it may start again.
  virtual void ProcessResets() = 0;

  Event<const IProgressiveHit&> ProgressiveHit;  // the player has won one
};

}  // namespace Integration::ProgressiveInterface
