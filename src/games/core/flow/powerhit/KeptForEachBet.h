#pragma once

#include "ChosenBet.h"
#include "SavedStateDataForwarder.h"

namespace Games::Shared {

// Adds to a component what the machine keeps for each bet: wilds that stay, multipliers that wait for their turn. All
// of it comes when the game opens. Then each spin replaces what belongs to its bet, and a player who changes the bet
// finds again what he has left there:
//
//   struct Beetle { int row, spins; };
//
//   class Beetles : public KeptForEachBet<std::vector<Beetle>> {
//     std::optional<std::vector<Beetle>> ReadState(const INetworkData& savedState) const override;
//     void BetChosen() override { Show(Left()); }
//   };
template <class State, class Base = Component>
class KeptForEachBet : public Base {
 public:
  using States = std::map<int, State>;

  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(savedStateForwarder));
  }

  int BetStop() const { return bet->Stop(); }
  // Null for a bet with which nothing has been left.
  const State* StateAt(int betStop) const {
    const auto found = states.find(betStop);
    return found == states.end() ? nullptr : &found->second;
  }
  // What has been left with the bet that the player has chosen.
  const State* Left() const { return StateAt(BetStop()); }
  // What a spin with that bet has left.
  void Keep(int betStop, State state) { states[betStop] = std::move(state); }
  void Keep(State state) { Keep(BetStop(), std::move(state)); }
  // What belongs to free games is over with them.
  virtual void Forget() { states.clear(); }

  // Those of all bets, as the game opens. Comes also when there are none.
  Event<const States&> StateDataReceived;

  Ref<SavedStateDataForwarder> savedStateForwarder;

 protected:
  void OnCreated() override {
    Base::OnCreated();
    if (savedStateForwarder) savedStateForwarder->DataReceived.Add(this, &KeptForEachBet::ReadStates);
    bet->Changed.Add(this, &KeptForEachBet::BetChanged);
  }

  // Reads what the machine has kept for one bet. Nothing when that is about something else.
  virtual std::optional<State> ReadState(const Integration::INetworkData& savedState) const = 0;
  // The player has chosen another one. Comes for the first time before the states of the machine do.
  virtual void BetChosen() {}

 private:
  void BetChanged(int) { BetChosen(); }
  void ReadStates(const std::map<int, Integration::INetworkData>& savedStates) {
    states.clear();
    for (const auto& [betStop, savedState] : savedStates) {
      if (auto state = ReadState(savedState)) states.emplace(betStop, std::move(*state));
    }
    StateDataReceived(States(states));
  }

  const Owned<ChosenBet> bet = Make<ChosenBet>();
  States states;
};

}  // namespace Games::Shared
