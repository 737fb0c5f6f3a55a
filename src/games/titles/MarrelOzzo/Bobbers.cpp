/*
 * Gives each bobber its own win meter and works out which bobbers a status stands for. A bobber
 * that enters a state asks the shared BobberPresentationHelper for an amount and either sets it at
 * once or lets the meter change to it. The holder joins the helper's presenting index with the
 * pick order it was last given.
 */
#include "Bobbers.h"

namespace Games::MarrelOzzo {

static const Registered<BobberMeter> registeredBobberMeter;
static const Registered<Bobber> registeredBobber;
static const Registered<BobberHolder> registeredBobberHolder;
static const Registered<BobberProxyDelay> registeredBobberProxyDelay;

void BobberMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(rollupLoop, rollupTerm));
}

Routine BobberMeter::Rollup(float rollupDuration) {
  // Only a rise is heard; a meter that falls or stays put rolls in silence.
  if (rollupLoop && DeltaRollup() > 0) rollupLoop->Play();
  return TextRollupMeter::Rollup(rollupDuration);
}

void BobberMeter::InterruptReset(bool callDelayFinished) {
  // Asked before the base class resets, so that the answer is about the roll-up being cut short.
  // With a loop its playback decides, without one the roll-up itself.
  const bool isHeard = rollupLoop ? rollupLoop->PlaybackExists() : RollingUp();
  if (isHeard && rollupLoop) rollupLoop->Stop(false);
  if (isHeard && rollupTerm) rollupTerm->Play();
  TextRollupMeter::InterruptReset(callDelayFinished);
}

void Bobber::Enter(BobberState state, bool atOnce) {
  if (!bobberMeter || !bobberHelper) return;
  const int bobber = Index(bobberIndex);
  switch (state) {
    case BobberState::Snap:
      return bobberMeter->SetValue(bobberHelper->GetFinalWinForBobber(bobber));
    case BobberState::CleanUp:
      return bobberMeter->SetValue(0);
    case BobberState::Slam:
    case BobberState::PowerhitSlam:
      return bobberMeter->SetValue(bobberHelper->GetTotalWinForBobber(bobber, false));
    case BobberState::Reveal:
    case BobberState::PostSubBonusReveal:
      // A reveal counts the fish coming up now, while a slam leaves it out. Entered at once, a
      // reveal leaves the meter as it is.
      if (!atOnce) bobberMeter->ChangeValue(bobberHelper->GetTotalWinForBobber(bobber, true));
      return;
    default:
      return;
  }
}

void BobberHolder::Describe(Fields& fields) {
  fields("pickButtonContainer, bobberHelper, bobbers", pickButtonContainer, bobberHelper, things);
}

BobberHolder::Things BobberHolder::Get(ButtonStatus status) const {
  const int current = bobberHelper ? bobberHelper->PresentingPickIndex() : -1;
  std::vector<int> bobbers;
  if (status == ButtonStatus::Current) {
    if (current >= 0 && current < std::ssize(pickOrder)) bobbers = {pickOrder[current].holder};
  } else if (status == ButtonStatus::UpToCurrent) {
    // The current pick itself is left out: with current at 2, entries 0 and 1 count. A bobber
    // picked twice is listed once, and an index of -1 gives an empty list.
    for (int i = 0; i < std::min(current, static_cast<int>(pickOrder.size())); ++i) {
      if (std::ranges::count(bobbers, pickOrder[i].holder) == 0) bobbers.push_back(pickOrder[i].holder);
    }
  } else {
    return PickedThingHolder::Get(status);
  }
  return AtAll(bobbers);
}

}  // namespace Games::MarrelOzzo
