#pragma once

#include <set>

#include "ProgressiveData.h"

namespace Vorq::Progressives {

// Holds all jackpots by their identifiers, and keeps those up to date that somebody looks at.
class ProgressiveDaemon : public Component {
 public:
  // Who asks for a jackpot that nobody has heard of is registered when that has changed.
  void RegisterProgressiveMeter(int identifier, const Ref<IProgressiveMeter>& meter);
  void UnregisterProgressiveMeter(int identifier, const Ref<IProgressiveMeter>& meter);
  void RegisterProgressiveAvailabilityListener(int identifier, const Ref<IProgressiveAvailability>& listener);
  void UnregisterProgressiveAvailabilityListener(int identifier, const Ref<IProgressiveAvailability>& listener);
  void ProcessQueuedRegistrations();

  std::int64_t GetCurrentProgressiveValue(int identifier);

  // The server has said what a jackpot holds. The first time it needs to be made, if somebody knows how.
  using Maker = std::function<Owned<ProgressiveDataBase>()>;
  void UpdateProgressive(int identifier, ProgressiveAmount amount, const Maker& make);
  // Has an identifier stand for another one.
  void UpdateProgressiveReference(int identifier, int referenceIdentifier);

  // Somebody has won it.
  void ResetProgressive(int identifier, std::int64_t value);
  // The player has won it. It shows what he has won until ProcessResets.
  void ResetProgressive(int identifier, std::int64_t valueBeforeReset, std::int64_t valueAfterReset);
  void ProcessResets();

  void SignalBetChange() { betChanged = true; }

  void Update() override;

 private:
  struct ProgressiveReset {
    ProgressiveAmount amount;
    double time = 0;
  };

  ProgressiveDataBase* Find(int identifier) const;
  void ForgetUnlessWatched(int identifier);

  std::map<int, Owned<ProgressiveDataBase>> allProgressives;
  std::set<int> registeredProgressives;  // with meters or listeners
  std::map<int, ProgressiveReset> progressivesAwaitingReset;
  std::vector<std::pair<int, Ref<IProgressiveMeter>>> queuedProgressiveMeters;
  std::vector<std::pair<int, Ref<IProgressiveAvailability>>> queuedAvailabilityListeners;
  bool betChanged = false;
};

}  // namespace Vorq::Progressives
