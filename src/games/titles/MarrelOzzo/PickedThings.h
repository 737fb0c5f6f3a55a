#pragma once

#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/bonuses/picks/reveals/DelayedForEach.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "platform/Log.h"

// Bobbers, baskets, wolves and eagles: each lies on a button, and has a step for whatever may happen to it. The flows
// of a bonus say which of them do what.
namespace Games::MarrelOzzo {

using namespace Shared;

enum class ButtonStatus {
  Available,
  Picked,
  Enabled,
  Disabled,
  All,
  Unpicked,
  PreviouslyPicked,  // without the last one
  LastPicked,
  UpToCurrent,  // whose catches have been seen
  Current
};

template <class State>
struct StateDelay {
  void Describe(Fields& fields) { fields(NAMED(state, delay)); }

  State state{};
  DelayObject delay;
};

template <class State>
class PickedThing : public Component, public virtual ICleanup {
 public:
  using FlowState = State;

  // One without a step is done at once.
  DelayObject GetDelay(State state) const {
    const auto found = flows.find(state);
    return found == flows.end() ? DelayObject() : found->second;
  }
  void StartDelay(State state, const DelayCallback& finished) {
    Enter(state, false);
    GetDelay(state)->PerformDelayAction(finished);
  }
  void InterruptDelay(State state, bool callDelayFinished) {
    Enter(state, true);
    GetDelay(state)->InterruptReset(callDelayFinished);
  }
  void CleanupDelay(State state) const {
    if (const auto step = GetDelay(state).template As<ICleanup>()) step->Cleanup();
  }
  void Cleanup() override {
    for (const auto& [state, delay] : flows) CleanupDelay(state);
  }
  // Its place among the others, unless content has named one.
  int Index(int named) const {
    if (named >= 0) return named;
    const auto button = Get<IPickButton>();
    return button ? button->PickIndex() : -1;
  }

 protected:
  // What else changes with it, gradually or at once.
  virtual void Enter(State state, bool atOnce) {}
  void SetFlows(const std::vector<StateDelay<State>>& states) {
    for (const StateDelay<State>& each : states) {
      if (flows.emplace(each.state, each.delay).second) continue;
      Platform::Log::Error("Only one of each state is allowed! " + std::string(NameOf(each.state)));
    }
  }

 private:
  std::map<State, DelayObject> flows;
};

template <class Thing>
class PickedThingHolder : public Component {
 public:
  using Things = std::vector<Ref<Thing>>;

  Ref<Thing> At(int index) const { return index >= 0 && index < std::ssize(things) ? things[index] : Ref<Thing>(); }
  virtual Things Get(ButtonStatus status) const {
    switch (status) {
      case ButtonStatus::All:
        return things;
      case ButtonStatus::Available:
      case ButtonStatus::Unpicked:
        return Where([](const IPickButton& button) { return !button.Picked(); });
      case ButtonStatus::Picked:
        return Where([](const IPickButton& button) { return button.Picked(); });
      case ButtonStatus::Enabled:
        return Where([](const IPickButton& button) { return button.Enabled(); });
      case ButtonStatus::Disabled:
        return Where([](const IPickButton& button) { return !button.Enabled(); });
      default:
        return {};
    }
  }

  Ref<IPickButtonContainer> pickButtonContainer;
  Things things;  // by pick index

 protected:
  Things AtAll(const std::vector<int>& indices) const {
    Things found;
    for (const int index : indices) {
      if (const auto thing = At(index)) found.push_back(thing);
    }
    return found;
  }

 private:
  Things Where(const std::function<bool(const IPickButton&)>& fits) const {
    std::vector<int> indices;
    if (!pickButtonContainer) return {};
    for (const Ref<IPickButton>& button : pickButtonContainer->PickButtons()) {
      if (button && fits(*button)) indices.push_back(button->PickIndex());
    }
    return AtAll(indices);
  }
};

// Lets one of them do something, or all that are in the same situation.
template <class Holder, class Thing>
class PickedThingProxyDelay : public DelayedForEach<Thing>, public virtual ICleanup {
 public:
  void Cleanup() override {
    for (const Ref<Thing>& thing : Chosen()) thing->CleanupDelay(state);
  }

  Ref<Holder> holder;
  typename Thing::FlowState state{};
  ButtonStatus buttonStatus = ButtonStatus::Available;
  int index = -1;  // below 0: those of that status

 protected:
  std::vector<Ref<Thing>> Chosen() const override {
    if (!holder) return {};
    if (index < 0) return holder->Get(buttonStatus);
    const auto one = holder->At(index);
    return one ? std::vector{one} : std::vector<Ref<Thing>>();
  }
  void Begin(Thing& thing, const DelayCallback& finished) override { thing.StartDelay(state, finished); }
  void End(Thing& thing) override { thing.InterruptDelay(state, false); }
  bool EndTogether() const override { return false; }
};

}  // namespace Games::MarrelOzzo
