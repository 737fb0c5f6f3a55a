/*
 * Two steps for a round of darts: one shows as many darts as there are picks left, the other keeps
 * the round's multiplier on its sign and plays a presentation when the next round has a different
 * one above 1. Both act on the numbers their listener methods stored last, so those have to arrive
 * before Perform runs.
 */
#include "BPSteps.h"

namespace Games::MidvoLarro {

using namespace Shared;

static const Registered<DelayedUpdateDarts> registeredDelayedUpdateDarts;
static const Registered<DelayedPresentMultiplier> registeredDelayedPresentMultiplier;

void DelayedUpdateDarts::Perform() {
  // After 1 pick 2 are left: the first two objects stay on and the third goes off. From 3 picks on
  // all are off.
  int left = PICKS_PER_ROUND - picksMade;
  for (const Ref<SceneObject>& dart : std::vector(dartObjects)) {
    const bool isLeft = left-- > 0;
    if (dart) dart->SetActive(isLeft);
  }
  Finish();
}

void DelayedPresentMultiplier::OnCreated() {
  if (!bonusConstants) return;
  bonusConstants->onDataReceived.Add(this, &DelayedPresentMultiplier::BonusConstants_onDataReceived);
  // Takes in what the forwarder already holds, since the subscription only brings later data.
  BonusConstants_onDataReceived(bonusConstants->LastData());
}

void DelayedPresentMultiplier::BonusConstants_onDataReceived(const ForwarderData& newData) {
  const auto multipliers = newData.FetchData<std::vector<std::int32_t>>("BearMultiplierRounds");
  if (!multipliers) return;
  bearMultipliersPerRound = *multipliers;
  multipliersToPresent.clear();
  for (const std::int32_t multiplier : bearMultipliersPerRound) {
    // Rounds of 1, 2, 2, 5 leave 2 and 5 here. The position in this list chooses the presentation,
    // so the order of first appearance matters.
    if (multiplier != 1 && std::ranges::count(multipliersToPresent, multiplier) == 0) {
      multipliersToPresent.push_back(multiplier);
    }
  }
  WriteRound();
}

void DelayedPresentMultiplier::UpdataCurrentCycleIndex(int cycle) {
  currentRound = cycle;
  WriteRound();
}

void DelayedPresentMultiplier::WriteRound() const {
  if (!roundText) return;
  const int multiplier = MultiplierOf(currentRound);
  roundText->text = std::to_string(multiplier) + "x";
  roundText->Owner().Parent()->SetActive(multiplier > 1);
}

int DelayedPresentMultiplier::MultiplierOf(int round) const {
  // A round beyond the list, or any round before the list has come, counts as 1, which hides the
  // sign.
  const bool isKnown = round >= 0 && round < static_cast<int>(bearMultipliersPerRound.size());
  return isKnown ? bearMultipliersPerRound[static_cast<size_t>(round)] : 1;
}

// It is played at the end of a round. Further multipliers are told like the last one for which the scene has something.
void DelayedPresentMultiplier::Perform() {
  // After the last round there is no next one, and 1 makes the step finish at once.
  const int next = roundsRemaining > 0 ? MultiplierOf(currentRound + 1) : 1;
  const auto place = std::ranges::find(multipliersToPresent, next) - multipliersToPresent.begin();
  if (next <= 1 || next == MultiplierOf(currentRound) || multiplierPresentationDelays.empty()) return Finish();
  for (const Ref<Label>& text : multiplierTexts) text->text = std::to_string(next) + "x";
  const auto last = std::ssize(multiplierPresentationDelays) - 1;
  // With 2 and 5 in the list, a next multiplier of 5 has place 1. If there is only one
  // presentation, min(1, 0) takes that one.
  const DelayObject presentation = multiplierPresentationDelays[static_cast<size_t>(std::min(place, last))];
  // The step stays open until the callback finishes it.
  presentation->PerformDelayAction({this, &DelayedPresentMultiplier::OnMultiplierPresentationComplete});
}

}  // namespace Games::MidvoLarro
