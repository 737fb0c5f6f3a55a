/*
 * Chooses how Ozzo reacts to each catch and brings him back to his idle flow afterwards. The
 * reveal follows from the kind of award and, for credits, from the win measured in bets on a line.
 * The level found that way is handed to the parameterized steps before the reveal is performed, so
 * they know it when the flow reaches them. A separate step, which takes such a level too, draws at
 * random among the delays of that level and leaves out the latest ones.
 */
#include "OzzoController.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::MarrOzzo_5R_720W {

static const Registered<MRZ2PickRevealDelay> registeredMRZ2PickRevealDelay;
static const Registered<OzzoController> registeredOzzoController;

// Something else each time

void MRZ2PickRevealDelay::Perform() {
  const auto level = std::ranges::find_if(
      levelDelays, [&](const LevelDelays& each) { return currentLevel && each.revealLevel == *currentLevel; });
  // Without a level, or with nothing to play for it, the step ends at once, so the flow around it
  // is not held up.
  if (level == levelDelays.end() || level->delays.empty()) return Finish();
  std::vector<DelayObject> validDelays = level->delays;
  // Leaves out what was played last at any level and what was played last at this one, but never
  // the only one left. Of A and B, with A last overall and B last here, A goes and B stays,
  // although B is then repeated at this level.
  for (const DelayObject& last : {lastPlayedDelay, level->LastDelay}) {
    const auto found = std::ranges::find(validDelays, last);
    if (last && validDelays.size() > 1 && found != validDelays.end()) validDelays.erase(found);
  }
  const int count = static_cast<int>(validDelays.size());
  playingDelay = lastPlayedDelay = level->LastDelay = validDelays[Random::Shared().Range(0, count)];
  playingDelay->PerformDelayAction({this, &MRZ2PickRevealDelay::DelayOver});
}

void MRZ2PickRevealDelay::DelayOver(IDelayElement&) {
  playingDelay = {};
  Finish();
}

void MRZ2PickRevealDelay::Rest() { std::exchange(playingDelay, {})->InterruptReset(false); }

void MRZ2PickRevealDelay::Cleanup() {
  for (LevelDelays& each : levelDelays) each.LastDelay = {};
  currentLevel.reset();
  lastPlayedDelay = {};
}

// Ozzo

void OzzoController::Describe(Fields& fields) {
  fields(NAMED(creditCelebrations, idleDelay, endIntroReveal, endIntroRevealWithVO));
  fields("_pickLevelDelay, _noseBiteLevelDelay, _fingerBiteLevelDelay", pickLevelDelay, noseBiteLevelDelay,
         fingerBiteLevelDelay);
}

void OzzoController::Reveal(const DelayObject& reveal) {
  currentOzzoReveal = reveal;
  reveal->PerformDelayAction({this, &OzzoController::InvokeOzzoCelebrationComplete});
}

void OzzoController::InvokeOzzoCelebrationComplete(IDelayElement&) {
  // Idle is set and begun before the event is raised, so a listener that asks for the next reveal
  // finds Ozzo idle and interrupts that flow first.
  currentOzzoReveal = idleDelay;
  idleDelay->PerformDelayAction({});
  OnOzzoCelebrationComplete();
}

void OzzoController::PlayEndIntroAnimation(int pickCount) {
  Reveal(pickCount == 4 ? endIntroRevealWithVO : endIntroReveal);
}

void OzzoController::PlayOzzoRevealAnimation(MRZ2PickValueType awardType, std::int64_t awardValue) {
  if (currentOzzoReveal == idleDelay) idleDelay->InterruptReset(false);
  Reveal(GetOzzoReveal(awardType, awardValue));
}

void OzzoController::StopOzzoCelebration() {
  StopRoutines();
  std::exchange(currentOzzoReveal, {})->InterruptReset(false);
}

DelayObject OzzoController::GetOzzoReveal(MRZ2PickValueType awardType, std::int64_t awardValue) {
  return awardType == MRZ2PickValueType::Credit ? GetOzzoCreditsCelebration(awardValue) : DelayObject();
}

DelayObject OzzoController::GetOzzoCreditsCelebration(std::int64_t pickValue) {
  const std::int64_t line =
      Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration().WagerPerLine;
  // A line bet of 0 counts as 1, which keeps the division valid. A pick of 500 at 10 a line is 50
  // bets; with thresholds 0, 20 and 100 the search starts at level 2 and stops at 1.
  const float bets = static_cast<float>(pickValue) / static_cast<float>(std::max<std::int64_t>(1, line));
  int level = static_cast<int>(creditCelebrations.size()) - 1;
  while (level > 0 && bets < creditCelebrations[level].minWinThreshold) --level;
  // An empty list starts at -1 and is raised to 0 here, so the steps still get a level and the
  // caller an empty reveal.
  level = std::max(level, 0);
  for (const auto& step : {pickLevelDelay, fingerBiteLevelDelay}) {
    if (step) step->SetParameter(level);
  }
  if (level > 0 && noseBiteLevelDelay) noseBiteLevelDelay->SetParameter(level - 2);
  return creditCelebrations.empty() ? DelayObject() : creditCelebrations[level].ozzoReveal;
}

}  // namespace Games::MarrOzzo_5R_720W
