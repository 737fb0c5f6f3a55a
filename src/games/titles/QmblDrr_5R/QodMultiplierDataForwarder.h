#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"

namespace Games::QmblDrr_5R {

using namespace Shared;

// A promise of the crier: a multiplier that waits for its turn, and then for the next win.
struct MultiplierData {
  int currentMultiplier = -1;
  int startingMultiplier = -1;
  int spinsActive = -1;     // 1: it has come with this spin
  int spinsRemaining = -1;  // until it is its turn; 1: with the next one
  bool active = false;
  bool applied = false;  // this spin has paid with it
  int id = -1;
};

// The one that is active comes first, and then those that wait, in their order.
using MultiplierList = std::vector<MultiplierData>;

// Knows the multipliers of each bet, and those that there were before its last spin. A bet of -1 is the one that the
// player has chosen. Answers nothing, or false, for a bet without any.
//
//   "FutureMultState": { "ActiveMultiplier": { "ID": 7, "InitMult": 3, "CurrentMult": 4, "CT": 0, "NumSpinsPresent": 5
//   },
//                        "FutureMultipliers": { "8": { … } } }
class QodMultiplierDataForwarder : public KeptForEachBet<MultiplierList>,
                                   public virtual IDataForwarder,
                                   public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& state) override;
  void AllDataForwarded(const std::string& command) override;
  void Forget() override;

  const MultiplierList* Multipliers(int betIndex = -1) const { return StateAt(BetOr(betIndex)); }
  const MultiplierList* PreviousMultipliers(int betIndex = -1) const;
  const MultiplierData* ActiveMultiplier(int betIndex = -1) const;
  const MultiplierData* PreviousActiveMultiplier(int betIndex = -1) const;
  const MultiplierData* AppliedMultiplier(int betIndex = -1) const;
  bool MultiplierApplied(int betIndex = -1) const { return AppliedMultiplier(betIndex); }
  bool IsMultiplierActive(int betIndex = -1) const { return ActiveMultiplier(betIndex); }
  int NumFutureMultipliers(int betIndex = -1) const;
  const MultiplierData* NewFutureMultiplier(int betIndex = -1) const;
  bool MultiplierActivatesNextSpin(int betIndex = -1) const;
  const MultiplierData* GetMultiplierData(int betIndex, int id) const;

  // What the last spin has changed.
  bool MultiplierActivatedOnSpin = false;
  bool NewFutureMultiplierAdded = false;
  Event<> MultiplierDataReceivedEvent;

  std::string stateName = "BaseState";

 protected:
  std::optional<MultiplierList> ReadState(const INetworkData& savedState) const override;

 private:
  int BetOr(int betIndex) const { return betIndex >= 0 ? betIndex : BetStop(); }
  bool MultiplierActivated() const;

  std::map<int, MultiplierList> previousMultipliers;
  bool dataReceived = false;
};

// The first of the list for which that is so.
template <class Condition>
const MultiplierData* FirstOf(const MultiplierList* list, Condition condition) {
  if (!list) return nullptr;
  const auto found = std::ranges::find_if(*list, condition);
  return found == list->end() ? nullptr : &*found;
}

}  // namespace Games::QmblDrr_5R
