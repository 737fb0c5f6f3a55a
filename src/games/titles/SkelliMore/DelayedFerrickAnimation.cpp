/*
 * Lets a tester's cheat name replace Ferrick's usual reactions with a prepared list.
 * CheatNameReceived fills cheatDelays from the configured threshold groups, and
 * GetDelayForThreshold hands them out from the back, one a call, until the list is empty and the
 * base class decides again. A spin or machine info command drops what is left, so the name has to
 * come after that command.
 */
#include "DelayedFerrickAnimation.h"

#include "base/commands/play/Machines.h"

namespace Games::SkelliMore {

static const Registered<DelayedFerrickAnimation> registeredDelayedFerrickAnimation;

const std::string DelayedFerrickAnimation::ALL_JUNK_CHEAT =
    "PICKROUND1=NumAwards:3|2|3|3|3|3|3|3|3=AwardIndex:0;1;2|3;4|22;21;23|21;21;21|22;22;22|19;18;17|21;21;21|22;22;22|"
    "19;18;17";
const std::string DelayedFerrickAnimation::ZAZEDAZS1_CHEAT =
    "PICKROUND1=NumAwards:3|3|3|3|3|3|3|3|3=AwardIndex:5;6;7|8;9;10|11;12;13|14;15;16|22;22;22|19;18;17|21;21;21|22;22;"
    "22|19;18;17";
const std::string DelayedFerrickAnimation::ZAZEDAZS2_CHEAT =
    "PICKROUND1=NumAwards:3|3|3|3|3|3|3|3|3=AwardIndex:17;18;19|20;21;22|23;5;6|7;8;9|22;22;22|19;18;17|21;21;21|22;22;"
    "22|19;18;17";

void DelayedFerrickAnimation::Describe(Fields& fields) {
  WinReactionDelay::Describe(fields);
  fields(NAMED(cheatNameForwarder));
}

void DelayedFerrickAnimation::OnStarted() {
  if (!cheatNameForwarder) return;
  cheatNameForwarder->CheatNameReceived.Add(this, &DelayedFerrickAnimation::CheatNameReceived);
}

void DelayedFerrickAnimation::PreDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo) cheatDelays.clear();
}

static bool IsJunk(const DelayObject& delay) {
  const auto step = delay.As<Component>();
  return step && step->Owner().name.find("junk") != std::string::npos;
}

std::vector<DelayObject> DelayedFerrickAnimation::NonJunkDelays() const {
  std::vector<DelayObject> delays;
  for (const ThresholdGroup& group : delayThresholds) {
    for (const DelayObject& delay : group.AllDelays()) {
      // The same delay may stand in several groups; it is kept once, at the place where it first
      // turns up.
      if (!IsJunk(delay) && std::ranges::find(delays, delay) == delays.end()) delays.push_back(delay);
    }
  }
  return delays;
}

void DelayedFerrickAnimation::CheatNameReceived(const std::string& cheatName) {
  cheatDelays.clear();
  if (cheatName == ALL_JUNK_CHEAT) {
    // The threshold has to match exactly: a group set to 10.5 is not found, and the usual
    // reactions stay.
    const auto junk = std::ranges::find(delayThresholds, 10.0f, &ThresholdGroup::threshold);
    if (junk == delayThresholds.end()) return;
    cheatDelays = junk->AllDelays();
    std::erase_if(cheatDelays, [](const DelayObject& delay) { return !IsJunk(delay); });
  } else if (cheatName == ZAZEDAZS1_CHEAT) {
    cheatDelays = NonJunkDelays();
    // Delays are taken from the back, so A, B, C is turned into C, B, A to play as A, B, C.
    std::ranges::reverse(cheatDelays);
  } else if (cheatName == ZAZEDAZS2_CHEAT) {
    cheatDelays = NonJunkDelays();
    // Leaves the last one: of A, B, C just C plays. On an empty list end() - 1 would be invalid,
    // hence the size check.
    if (cheatDelays.size() > 1) cheatDelays.erase(cheatDelays.begin(), cheatDelays.end() - 1);
  }
}

DelayObject DelayedFerrickAnimation::GetDelayForThreshold() {
  if (cheatDelays.empty()) return WinReactionDelay::GetDelayForThreshold();
  const DelayObject next = cheatDelays.back();
  cheatDelays.pop_back();
  return next;
}

}  // namespace Games::SkelliMore
