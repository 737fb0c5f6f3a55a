/*
 * Keeps the known jackpots, hands them what the server says and lets the watched ones tell their
 * meters and listeners on each Update. Who asks for an unknown one waits in a queue until
 * ProcessQueuedRegistrations. When the player wins, the new amount waits in
 * progressivesAwaitingReset, and ProcessResets puts it in place. Identifiers in
 * registeredProgressives and progressivesAwaitingReset also exist in allProgressives, so Find is
 * used on them without a check.
 */
#include "ProgressiveDaemon.h"

namespace Vorq::Progressives {

ProgressiveDataBase* ProgressiveDaemon::Find(int identifier) const {
  const auto found = allProgressives.find(identifier);
  return found == allProgressives.end() ? nullptr : found->second.get();
}

// The jackpot has to exist, which both callers have tested. It stays watched as long as another
// meter or listener is left.
void ProgressiveDaemon::ForgetUnlessWatched(int identifier) {
  if (!Find(identifier)->HasProgressiveItemsToUpdate()) registeredProgressives.erase(identifier);
}

// Takes out one entry at most. Who has queued twice must leave twice.
template <class T>
static void Drop(std::vector<std::pair<int, Ref<T>>>& queue, int identifier, const Ref<T>& item) {
  const auto found = std::find(queue.begin(), queue.end(), std::pair(identifier, item));
  if (found != queue.end()) queue.erase(found);
}

void ProgressiveDaemon::RegisterProgressiveMeter(int identifier, const Ref<IProgressiveMeter>& meter) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive) return (void)queuedProgressiveMeters.emplace_back(identifier, meter);
  // Comes before the meter is added, because that tells it the value at once. If it then
  // unregisters in the middle of the call, the identifier is taken out again and does not stay
  // behind.
  registeredProgressives.insert(identifier);
  progressive->AddProgressiveMeter(meter, true);
}

void ProgressiveDaemon::UnregisterProgressiveMeter(int identifier, const Ref<IProgressiveMeter>& meter) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive) return Drop(queuedProgressiveMeters, identifier, meter);
  progressive->RemoveProgressiveMeter(meter);
  ForgetUnlessWatched(identifier);
}

void ProgressiveDaemon::RegisterProgressiveAvailabilityListener(int identifier,
                                                                const Ref<IProgressiveAvailability>& listener) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive) return (void)queuedAvailabilityListeners.emplace_back(identifier, listener);
  registeredProgressives.insert(identifier);
  progressive->AddAvailabilityListener(listener);
}

void ProgressiveDaemon::UnregisterProgressiveAvailabilityListener(int identifier,
                                                                  const Ref<IProgressiveAvailability>& listener) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive) return Drop(queuedAvailabilityListeners, identifier, listener);
  progressive->RemoveAvailabilityListener(listener);
  ForgetUnlessWatched(identifier);
}

// Those whose jackpot is still unknown queue up again.
void ProgressiveDaemon::ProcessQueuedRegistrations() {
  // The queue is emptied before the loop, as registering may append to it. Refs that have become
  // null meanwhile are dropped.
  for (const auto& [identifier, meter] : std::exchange(queuedProgressiveMeters, {})) {
    if (meter) RegisterProgressiveMeter(identifier, meter);
  }
  for (const auto& [identifier, listener] : std::exchange(queuedAvailabilityListeners, {})) {
    if (listener) RegisterProgressiveAvailabilityListener(identifier, listener);
  }
}

std::int64_t ProgressiveDaemon::GetCurrentProgressiveValue(int identifier) {
  ProgressiveDataBase* const progressive = Find(identifier);
  return progressive ? progressive->GetCurrentValue() : 0;
}

void ProgressiveDaemon::UpdateProgressive(int identifier, ProgressiveAmount amount, const Maker& make) {
  const auto awaiting = progressivesAwaitingReset.find(identifier);
  // While a reset waits, news replaces the waiting amount, and what the player has won stays on
  // show.
  if (awaiting != progressivesAwaitingReset.end()) return (void)(awaiting->second = {amount, Clock::RealNow()});
  Owned<ProgressiveDataBase>& progressive = allProgressives[identifier];
  if (!progressive) progressive = make();
  // The lookup above has already made an entry. It must not stay empty, since Update calls each
  // jackpot without testing it.
  if (!progressive) return (void)allProgressives.erase(identifier);
  progressive->UpdateReceived(amount);
}

// The entry is made even if the other jackpot is still unknown; a later call can then link them.
// An identifier that already has a jackpot of its own is left alone.
void ProgressiveDaemon::UpdateProgressiveReference(int identifier, int referenceIdentifier) {
  Owned<ProgressiveDataBase>& progressive = allProgressives[identifier];
  if (!progressive) progressive = Make<ProgressiveReferenceData>();
  const auto reference = dynamic_cast<ProgressiveReferenceData*>(progressive.get());
  ProgressiveDataBase* const referenced = Find(referenceIdentifier);
  // If 5 stands for 7, then 7 cannot stand for 5: they would hand a meter back and forth without
  // end. An identifier that names itself is refused in the same way.
  const bool standsForAnother = dynamic_cast<ProgressiveReferenceData*>(referenced);  // perhaps for this one
  if (reference && referenced && !standsForAnother) reference->UpdateReferencedProgressives(*referenced);
}

// The player may have just won it himself, and hear of it once more along with everybody else.
void ProgressiveDaemon::ResetProgressive(int identifier, std::int64_t value) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive || value < 1) return;
  const auto awaiting = progressivesAwaitingReset.find(identifier);
  if (awaiting == progressivesAwaitingReset.end()) {
    // The growth is that of before, since only a value has come. If the player's own win is still
    // on show, just the waiting amount is replaced.
    progressive->ResetReceived({value, progressive->UpdateGrowthPerSecond()}, Clock::RealNow());
  } else {
    awaiting->second = {{value, awaiting->second.amount.growthPerSecond}, Clock::RealNow()};
  }
}

// Heard twice, as after a lost connection, it is still one hit: the growth is that of before.
void ProgressiveDaemon::ResetProgressive(int identifier, std::int64_t valueBeforeReset, std::int64_t valueAfterReset) {
  ProgressiveDataBase* const progressive = Find(identifier);
  if (!progressive || valueAfterReset < 1) return;
  const auto awaiting = progressivesAwaitingReset.find(identifier);
  // Read before the jackpot is stopped below with a growth of 0. On a second call that 0 would be
  // found there, so the waiting growth is taken instead.
  const float growth = awaiting == progressivesAwaitingReset.end() ? progressive->UpdateGrowthPerSecond()
                                                                   : awaiting->second.amount.growthPerSecond;
  progressivesAwaitingReset[identifier] = {{valueAfterReset, growth}, Clock::RealNow()};
  // With 5000 before, 1000 after and a growth of 2, it stands at 5000. If ProcessResets comes 10
  // seconds later, a linked jackpot goes on at 1020, because the time of the hit is kept. Without
  // a value from before, it stops at the current one.
  progressive->UpdateReceived({valueBeforeReset > 0 ? valueBeforeReset : progressive->GetCurrentValue(), 0});
}

void ProgressiveDaemon::ProcessResets() {
  for (const auto& [identifier, reset] : std::exchange(progressivesAwaitingReset, {})) {
    Find(identifier)->ResetReceived(reset.amount, reset.time);
  }
}

void ProgressiveDaemon::Update() {
  // However often the bet has changed since the last Update, the jackpots hear of it once,
  // including those that nobody watches.
  if (std::exchange(betChanged, false)) {
    for (const auto& [identifier, progressive] : allProgressives) progressive->SignalBetChanged();
  }
  // A copy, because meters and listeners may unregister while they are told, which changes the
  // set.
  const std::vector<int> watched(registeredProgressives.begin(), registeredProgressives.end());
  for (const int identifier : watched) Find(identifier)->UpdateMeters();
}

}  // namespace Vorq::Progressives
