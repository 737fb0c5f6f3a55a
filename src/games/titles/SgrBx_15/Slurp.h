#pragma once

#include "Mouth.h"
#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/reels/IndividualReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::SgrBx_15 {

using namespace Shared;

// Aunt Eater's tongue. When the cells have stopped, it fetches the sweets that stand in the way of a win, one after
// another, and leaves a wild in the place of each. A slam has all of them in place at once.
class Slurp : public TimedStep, public virtual IDataForwarder, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, mouth, morsel, eachSweet)); }
  void ForwardData(const INetworkData& sweets) override { told = ReadArrivingWilds(sweets); }
  void AllDataForwarded(const std::string& command) override;

  Ref<IndividualReelContainer> reelContainer;
  Ref<Mouth> mouth;
  Ref<SpriteRenderer> morsel;  // the sweet that sticks to her tongue
  DelayObject eachSweet;       // begins with each; nobody waits for it

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  Ref<IReel> CellOf(const SymbolLocation& place) const;
  void Reach(const SymbolLocation& place, float part);
  void Eat();

  std::vector<ArrivingWild> told;
  std::vector<ArrivingWild> left;  // that are still to be eaten in this spin
};

}  // namespace Games::SgrBx_15
