#include "BPSteps.h"

namespace Games::MidvoLarro {

using namespace Shared;

static const Registered<DelayedUpdateDarts> registeredDelayedUpdateDarts;
static const Registered<DelayedPresentMultiplier> registeredDelayedPresentMultiplier;

void DelayedUpdateDarts::Perform() {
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
  BonusConstants_onDataReceived(bonusConstants->LastData());
}

void DelayedPresentMultiplier::BonusConstants_onDataReceived(const ForwarderData& newData) {
  const auto multipliers = newData.FetchData<std::vector<std::int32_t>>("BearMultiplierRounds");
  if (!multipliers) return;
  bearMultipliersPerRound = *multipliers;
  multipliersToPresent.clear();
  for (const std::int32_t multiplier : bearMultipliersPerRound) {
    if (multiplier != 1 && std::ranges::count(multipliersToPresent, multiplier) == 0) {
      multipliersToPresent.push_back(multiplier);
    }
  }
}

void DelayedPresentMultiplier::UpdataCurrentCycleIndex(int cycle) {
  newRound = cycle != currentRound;
  currentRound = cycle;
}

// The step is played at the end of a round. So a round that begins looks ahead to the next one, if there is one.
void DelayedPresentMultiplier::AllPickdataUpdated() {
  if (!newRound) return;
  const bool looksAhead = currentMultiplier != 0 && currentRoundsRemaining != 0;
  const int round = looksAhead ? currentRound + 1 : currentRound;
  if (round < 0 || round >= static_cast<int>(bearMultipliersPerRound.size())) return;
  const int multiplier = bearMultipliersPerRound[static_cast<size_t>(round)];
  if (multiplier == currentMultiplier) return;
  presentMultiplier = currentMultiplier != 0 && multiplier > 1;
  currentMultiplier = multiplier;
}

void DelayedPresentMultiplier::Perform() {
  if (!std::exchange(presentMultiplier, false)) return Finish();
  PresentMultplier();
}

// A multiplier for which the scene has nothing to show is no reason to wait.
void DelayedPresentMultiplier::PresentMultplier() {
  const auto place = std::ranges::find(multipliersToPresent, currentMultiplier) - multipliersToPresent.begin();
  if (place >= std::ssize(multiplierPresentationDelays)) return Finish();
  const DelayObject presentation = multiplierPresentationDelays[static_cast<size_t>(place)];
  presentation->PerformDelayAction({this, &DelayedPresentMultiplier::OnMultiplierPresentationComplete});
}

}  // namespace Games::MidvoLarro
