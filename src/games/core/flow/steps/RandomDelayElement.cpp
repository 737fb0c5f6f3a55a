/*
 * Picks one of several steps at random, runs it and finishes when it does. The base remembers the
 * running step, the last one played and those played recently. The two kinds narrow their choices
 * by that history and then draw, one evenly and the other by weight. Both draw from the powerhit
 * generator if it is set and initialized, and otherwise from the shared one.
 */
#include "RandomDelayElement.h"

#include "engine/math/Random.h"

namespace Games::Shared {

static const Registered<RandomDelayElement> registeredRandomDelayElement;
static const Registered<WeightedRandomDelayElement> registeredWeightedRandomDelayElement;

void RandomDelayElementBase::Perform() {
  playingDelay = Choose();
  // A step without a turn is run as well but leaves no trace in the history, so it doesn't affect
  // what may follow.
  if (HasItsTurn(playingDelay)) {
    lastPlayedDelay = playingDelay;
    recentlyPlayedDelays.push_back(playingDelay);
  }
  DelayObject(playingDelay)->PerformDelayAction({this, &RandomDelayElementBase::DelayFinished});
}

void RandomDelayElementBase::DelayFinished(IDelayElement&) {
  playingDelay = {};
  Finish();
}

void RandomDelayElementBase::Rest() { std::exchange(playingDelay, {})->InterruptReset(false); }

void RandomDelayElementBase::Cleanup() {
  lastPlayedDelay = {};
  recentlyPlayedDelays.clear();
}

bool RandomDelayElementBase::PlayedRecently(const DelayObject& delay) const {
  return std::count(recentlyPlayedDelays.begin(), recentlyPlayedDelays.end(), delay) > 0;
}

void RandomDelayElement::Describe(Fields& fields) {
  fields(NAMED(allowRepeat, exhaustAllDelays, powerhitRNG, availableDelays));
}

DelayObject RandomDelayElement::Choose() {
  std::vector<DelayObject> candidates = availableDelays;
  if (exhaustAllDelays) {
    std::erase_if(candidates, [this](const DelayObject& delay) { return PlayedRecently(delay); });
    if (candidates.empty()) {
      candidates = availableDelays;
      // Starts a new round once everything has been played. lastPlayedDelay is kept, so after A,
      // B, C the check below can still stop C from opening the next round.
      recentlyPlayedDelays.clear();
    }
  }
  // Runs backwards so that erasing doesn't shift the entries still to be looked at. The last
  // candidate is never removed, so a single step repeats even without allowRepeat.
  for (size_t i = candidates.size(); i-- > 0 && !allowRepeat && candidates.size() > 1;) {
    if (candidates[i] == lastPlayedDelay) candidates.erase(candidates.begin() + i);
  }
  if (candidates.empty()) return {};
  const int count = int(candidates.size());
  const bool repeatable = powerhitRNG && powerhitRNG->Initialized();
  return candidates[repeatable ? powerhitRNG->GetRandomValue(0, count, 0) : Random::Shared().Range(0, count)];
}

void WeightedRandomDelayElement::Describe(Fields& fields) {
  fields(NAMED(allowRepeat, exhaustAllDelays, powerhitRng, availableDelays));
}

void WeightedRandomDelayElement::OnCreated() {
  // The order doesn't change the chances, but it decides which element a given draw falls on. The
  // stable sort keeps equal weights in their listed order.
  std::stable_sort(availableDelays.begin(), availableDelays.end(),
                   [](const WeightedElement& a, const WeightedElement& b) { return a.weight < b.weight; });
}

DelayObject WeightedRandomDelayElement::Choose() {
  std::vector<WeightedElement> valid = availableDelays;
  std::erase_if(valid, [](const WeightedElement& element) { return !element.condition.Passes(); });
  // With a single element listed the history is left aside, or it could not be played twice in a
  // row.
  if (availableDelays.size() > 1) {
    // A round ends when the history is as long as the list of passing elements: with three of
    // them, after three plays.
    if (recentlyPlayedDelays.size() >= valid.size()) recentlyPlayedDelays.clear();
    std::erase_if(valid, [this](const WeightedElement& element) {
      return (!allowRepeat && element.delay == lastPlayedDelay) || (exhaustAllDelays && PlayedRecently(element.delay));
    });
  }
  if (valid.empty()) return {};
  float total = 0;
  for (const WeightedElement& element : valid) total += element.weight;
  const bool repeatable = powerhitRng && powerhitRng->Initialized();
  // This generator gives whole numbers, so the draw is made in hundredths. Weights of 0.5 and 1.5
  // make a bound of 201, and a draw of 50 becomes 0.5.
  float left = repeatable ? float(powerhitRng->GetRandomValue(0, int(total * 100) + 1, 0)) / 100
                          : Random::Shared().Range(0.0f, total);
  // Each weight is taken off until nothing is left. With weights 1 and 3, a draw of 2.5 leaves 1.5
  // and then -1.5, so the second is chosen; a draw of 1 leaves 0 and chooses the first.
  for (const WeightedElement& element : valid) {
    left -= element.weight;
    if (left <= 0) return element.delay;
  }
  // Rounding may leave a tiny rest after the last weight; the lightest element is taken then.
  return valid.front().delay;
}

}  // namespace Games::Shared
