/*
 * Works out what a jackpot is worth right now and tells meters and listeners when that has
 * changed. Data from the server just sets an amount and its time; RecalculateCurrentAmount makes
 * the current value of them, by growth for linked jackpots and by a roll-up for personal ones.
 * currentValueSet asks the next UpdateMeters to set the meters outright instead of letting them
 * run. A reference keeps lists of its own, so that it can take its meters and listeners along to
 * another jackpot.
 */
#include "ProgressiveData.h"

#include "engine/Contains.h"

namespace Vorq::Progressives {

// Removes one entry at most. The result tells a reference whether it has to pass the removal on.
template <class T>
static bool RemoveFrom(std::vector<Ref<T>>& list, const Ref<T>& item) {
  const auto found = std::find(list.begin(), list.end(), item);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}

void ProgressiveDataBase::AddProgressiveMeter(const Ref<IProgressiveMeter>& meter, bool setMeterValue) {
  meters.push_back(meter);
  if (setMeterValue) meter->SetMeter(GetCurrentValue());
}

bool ProgressiveDataBase::RemoveProgressiveMeter(const Ref<IProgressiveMeter>& meter) {
  return RemoveFrom(meters, meter);
}

void ProgressiveDataBase::AddAvailabilityListener(const Ref<IProgressiveAvailability>& listener) {
  listeners.push_back(listener);
  // Later rounds report only changes, so a newcomer gets the last answer here. Before the first
  // round there is none, and that round tells him.
  if (toldAvailability) listener->SetAvailability(*toldAvailability);
}

bool ProgressiveDataBase::RemoveAvailabilityListener(const Ref<IProgressiveAvailability>& listener) {
  return RemoveFrom(listeners, listener);
}

void ProgressiveDataBase::UpdateReceived(ProgressiveAmount amount) {
  updateAmount = amount;
  updateTime = Clock::RealNow();
}

void ProgressiveDataBase::ResetReceived(ProgressiveAmount amount, double resetTime) {
  UpdateReceived(amount);
  // Has to follow UpdateReceived, which sets the present time. Growth then counts from the reset,
  // even if it is handled later.
  updateTime = resetTime;
  currentValueSet = true;
}

std::int64_t ProgressiveDataBase::GetCurrentValue() {
  RecalculateCurrentAmount(Clock::RealNow());
  return currentAmount.value;
}

// Whoever is told may leave or come meanwhile.
void ProgressiveDataBase::UpdateMeters() {
  // Comes before the flag is read, as a roll-up that ends in this very call raises it.
  GetCurrentValue();
  const bool jumps = std::exchange(currentValueSet, false);
  // The exchange stands first, so that the told amount is noted even when the meters jump anyway.
  if (std::exchange(toldAmount, currentAmount) != currentAmount || jumps) {
    for (size_t i = 0; i < meters.size(); ++i) {
      if (!meters[i]) continue;
      if (jumps) {
        meters[i]->SetMeter(currentAmount.value);
      } else {
        meters[i]->ChangeMeter(currentAmount.value, currentAmount.growthPerSecond, KnownFinalAmount());
      }
    }
  }
  const bool available = IsAvailable();
  // Nothing has been told at first, which differs from false too, so the listeners hear once in
  // any case.
  if (std::exchange(toldAvailability, available) == available) return;
  for (size_t i = 0; i < listeners.size(); ++i) {
    if (listeners[i]) listeners[i]->SetAvailability(available);
  }
}

// A game without a lowest bet for this trigger is never available. With a lowest index of 3, a bet
// stop of 2 is too low and 3 is enough.
bool ProgressiveDataBase::IsAvailable() const {
  const MinBetIndices& lowest = minBetIndices[triggerType];
  const auto ofGame = lowest.find(gameName);
  return ofGame != lowest.end() && betStopIndex >= ofGame->second;
}

void LinkedProgressiveData::RecalculateCurrentAmount(double now) {
  currentAmount = updateAmount;
  // Counted from the last update each time, so rounding does not add up: 1000 with a growth of 2.5
  // is 1007 after 3 seconds.
  currentAmount.value += static_cast<std::int64_t>(updateAmount.growthPerSecond * (now - updateTime));
}

void PersonalProgressiveData::UpdateReceived(ProgressiveAmount amount) {
  const bool isFirst = !std::exchange(isKnown, true);
  // Has to be read before the new amount overwrites the old one. In the middle of a roll-up it is
  // the value on show, from where the next one goes on.
  previousValue = GetCurrentValue();
  ProgressiveDataBase::UpdateReceived({amount.value, 0});
  // Only a rise after the first amount rolls. From 100 to 150 it counts up, while the first amount
  // or a fall to 80 makes the meters jump.
  isRolling = !isFirst && amount.value > previousValue;
  if (!isRolling) currentValueSet |= amount.value != previousValue;
}

void PersonalProgressiveData::ResetReceived(ProgressiveAmount amount, double resetTime) {
  ProgressiveDataBase::ResetReceived(amount, resetTime);
  // UpdateReceived may have begun a roll-up if the new amount is higher, but a reset is shown at
  // once.
  isRolling = false;
}

void PersonalProgressiveData::SignalBetChanged() {
  if (isOverlay) return;
  isRolling = false;
  currentValueSet = true;
}

void PersonalProgressiveData::RecalculateCurrentAmount(double now) {
  const double share = (now - updateTime) / rollupDuration;
  if (isRolling && share >= 1) {
    isRolling = false;
    // Lets the meters end exactly on the final amount, wherever their own counting has got to.
    currentValueSet = true;
  }
  currentAmount = updateAmount;
  if (!isRolling) return;
  const auto way = static_cast<double>(updateAmount.value - previousValue);
  // From 100 to 200 in 2 seconds, half a second gives a share of 0.25: the value is 125 and the
  // growth 50 per second.
  currentAmount = {previousValue + static_cast<std::int64_t>(way * share), static_cast<float>(way / rollupDuration)};
}

// The meters jump only when there is another value to show. Whoever hears that he is available may switch meters on and
// off, which then come and go by themselves.
void ProgressiveReferenceData::UpdateReferencedProgressives(ProgressiveDataBase& newReferencedProgressive) {
  const Ref<ProgressiveDataBase> before = std::exchange(referenced, &newReferencedProgressive);
  if (before == referenced) return;
  // Nulls have to go first, since a jackpot calls what is added to it.
  std::erase(meters, nullptr);  // a scene may have left its own behind
  std::erase(listeners, nullptr);
  const bool updateMeter = !before || before->GetCurrentValue() != referenced->GetCurrentValue();
  // Goes through a copy, and looks again whether the meter is still in the list before handing it
  // on: the calls may have removed it.
  for (const auto& meter : std::vector(meters)) {
    if (before) before->RemoveProgressiveMeter(meter);
    if (Contains(meters, meter)) referenced->AddProgressiveMeter(meter, updateMeter);
  }
  for (const auto& listener : std::vector(listeners)) {
    if (before) before->RemoveAvailabilityListener(listener);
    if (Contains(listeners, listener)) referenced->AddAvailabilityListener(listener);
  }
}

// Kept here even when there is no jackpot behind it yet; UpdateReferencedProgressives hands it on
// later.
void ProgressiveReferenceData::AddProgressiveMeter(const Ref<IProgressiveMeter>& meter, bool setMeterValue) {
  meters.push_back(meter);
  if (referenced) referenced->AddProgressiveMeter(meter, setMeterValue);
}

bool ProgressiveReferenceData::RemoveProgressiveMeter(const Ref<IProgressiveMeter>& meter) {
  const bool wasThere = ProgressiveDataBase::RemoveProgressiveMeter(meter);
  // Passed on only if it was in this list. Otherwise a meter that is registered with the other
  // jackpot directly would be lost there.
  if (wasThere && referenced) referenced->RemoveProgressiveMeter(meter);
  return wasThere;
}

void ProgressiveReferenceData::AddAvailabilityListener(const Ref<IProgressiveAvailability>& listener) {
  listeners.push_back(listener);
  if (referenced) referenced->AddAvailabilityListener(listener);
}

bool ProgressiveReferenceData::RemoveAvailabilityListener(const Ref<IProgressiveAvailability>& listener) {
  const bool wasThere = ProgressiveDataBase::RemoveAvailabilityListener(listener);
  if (wasThere && referenced) referenced->RemoveAvailabilityListener(listener);
  return wasThere;
}

}  // namespace Vorq::Progressives
