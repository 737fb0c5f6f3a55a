/*
 * Plays the clips of a controller's states on the owning object and moves from state to state.
 * Advance enters the first state if need be, moves its run on, shows the pose, calls the clip
 * events passed and then follows at most one transition. Play, the first step and the transitions
 * all change state through Enter. Listeners and clip events may switch the object off in mid-step,
 * which resets the animator, so a step holds its own share of the runs and checks them afterwards.
 */
#include "Animator.h"

#include <algorithm>
#include <cmath>

namespace Engine {

static const Registered<Animator> registeredAnimator;

void Animator::Describe(Fields& fields) { fields(NAMED(controller, speed)); }

// The state index, the runs and the parameter values belong to the old controller, so they are
// dropped with it. StateExited does not fire.
void Animator::SetController(Ref<AnimatorController> value) {
  controller = value;
  Reset();
}

void Animator::Reset() {
  current = 0;
  runs = nullptr;
  values.clear();
}

void Animator::OnDisabled() {
  // If only this component is switched off while its object stays active, state and parameters are
  // kept.
  if (!Owner().ActiveInScene()) Reset();
}

// False when there is nothing to play. The runs come with the first state that is entered.
bool Animator::Prepare() const {
  if (!controller || controller->states.empty()) return false;
  // Filled on first use, so parameters can be read and set before a state is entered. Enter does
  // not fill them again, and such values survive.
  if (!values.empty()) return true;
  for (const auto& parameter : controller->parameters) values.push_back(parameter.value);
  return true;
}

// Gives the size of the list when the name is unknown; callers compare against that. Of two equal
// names the first counts.
template <class T>
static size_t IndexOf(const std::vector<T>& list, NameHash name) {
  const auto found = std::find_if(list.begin(), list.end(), [&](const T& each) { return NameHash(each.name) == name; });
  return static_cast<size_t>(found - list.begin());
}

bool Animator::HasState(NameHash state) const {
  return controller && IndexOf(controller->states, state) < controller->states.size();
}

void Animator::Play(NameHash state, float normalizedTime) {
  if (HasState(state) && SwitchedOn() && Owner().ActiveInScene())
    Enter(IndexOf(controller->states, state), normalizedTime);
}

void Animator::Enter(size_t state, float normalizedTime) {
  Prepare();
  // The first entry has no state to leave: nothing gives way and StateExited stays silent.
  const bool isFirst = !runs;
  if (isFirst) {
    runs = std::make_shared<Runs>();
    for (const auto& each : controller->states) runs->emplace_back(each.clip);
  }
  // Taken before current changes and the new run is rewound; entering the same state again would
  // otherwise lose the time it had reached.
  const StateInfo before = CurrentState();
  const size_t last = std::exchange(current, state);
  const auto running = runs;  // whoever hears of it may switch this object off
  (*running)[state].SetNormalizedTime(normalizedTime);
  (*running)[state].Begin();
  const StateInfo now = CurrentState();
  // Only a clip cut short by a different state gives way: one left at 0.4 does, one at 1 or one
  // that is merely restarted does not.
  if (!isFirst && last != state && before.normalizedTime < 1) (*running)[last].GiveWay((*running)[state], Owner());
  if (!isFirst) StateExited(*this, before);
  StateEntered(*this, now);
}

Animator::StateInfo Animator::CurrentState() const {
  if (!Prepare()) return {NameHash(0), 0, 0};
  const auto& state = controller->states[current];
  const auto info = [&](const ClipRun& run) { return StateInfo{state.name, run.NormalizedTime(), run.Length()}; };
  // Before the first entry a temporary run supplies the length of the first state's clip without
  // starting it.
  return runs ? info((*runs)[current]) : info(ClipRun(state.clip));
}

void Animator::Advance(float seconds) {
  if (!Prepare()) return;
  if (!runs) Enter(current, 0);
  if (!runs) return;  // whoever heard of it has switched this object off
  const AnimatorController::State& state = controller->states[current];
  // A speed parameter that the controller does not know reads as 0, which holds the pose.
  const float factor = state.speedParameter.empty() ? 1 : Get(state.speedParameter);
  const auto running = runs;  // the clip may switch this very object off
  ClipRun& run = (*running)[current];
  const float timeBefore = run.NormalizedTime();
  std::vector<ClipRun::Passed> passed;
  run.Advance(double(seconds) * speed * state.speed * factor, passed);
  run.Show(Owner());
  ClipRun::Call(*this, passed);
  // A step of 0 only shows the pose. The step also ends here if a clip event has reset the
  // animator or moved it to another state.
  if (seconds == 0 || runs != running || &run != &(*runs)[current]) return;
  // Transitions from any state come first; the state's own are tried only if none of those was
  // followed.
  if (!Follow(controller->transitions, timeBefore)) Follow(controller->states[current].transitions, timeBefore);
}

// A clip that loops is left where it passes the exit time, in whichever round.
static bool IsDue(float exitTime, float before, float now, bool loops) {
  if (exitTime <= 0) return true;
  // With exit time 0.75, a loop going from 1.7 to 1.8 is due, as the floor rises from 0 to 1; from
  // 1.8 to 1.9 it stays 1. A clip that does not loop remains due once past the time, so its
  // conditions may come true later.
  return loops ? std::floor(now - exitTime) > std::floor(before - exitTime) : now >= exitTime;
}

bool Animator::Follow(const std::vector<AnimatorController::Transition>& transitions, float timeBefore) {
  const ClipRun& run = (*runs)[current];
  for (const auto& transition : transitions) {
    const auto holds = [this](const auto& condition) { return Holds(condition); };
    if (!IsDue(transition.exitTime, timeBefore, run.NormalizedTime(), run.loops)) continue;
    if (!std::all_of(transition.conditions.begin(), transition.conditions.end(), holds)) continue;
    // Triggers are spent only when the whole transition holds, and before Enter, so a listener can
    // set them again. The index is valid because Holds refuses unknown parameters.
    for (const auto& condition : transition.conditions) {
      const size_t parameter = IndexOf(controller->parameters, condition.parameter);
      if (controller->parameters[parameter].isTrigger) values[parameter] = 0;
    }
    const size_t next = IndexOf(controller->states, transition.to);
    if (next < controller->states.size()) Enter(next, 0);
    return true;
  }
  return false;
}

bool Animator::Holds(const AnimatorController::Condition& condition) const {
  const size_t parameter = IndexOf(controller->parameters, condition.parameter);
  // An unknown parameter fails every comparison, even NotEqual.
  if (parameter >= values.size()) return false;
  switch (condition.is) {
    case AnimatorController::Condition::Comparison::Equal:
      return values[parameter] == condition.value;
    case AnimatorController::Condition::Comparison::NotEqual:
      return values[parameter] != condition.value;
    case AnimatorController::Condition::Comparison::Greater:
      return values[parameter] > condition.value;
    case AnimatorController::Condition::Comparison::Less:
      return values[parameter] < condition.value;
  }
  return false;
}

float Animator::Get(NameHash parameter) const {
  // Without a controller or states the values are empty, so index 0 is out of range too and the
  // answer is 0.
  const size_t index = Prepare() ? IndexOf(controller->parameters, parameter) : 0;
  return index < values.size() ? values[index] : 0;
}

void Animator::SetNumber(NameHash parameter, float value) {
  const size_t index = Prepare() ? IndexOf(controller->parameters, parameter) : 0;
  if (index < values.size()) values[index] = value;
}

}  // namespace Engine
