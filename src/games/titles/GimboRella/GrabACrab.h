#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

// The player grabs a crab, and all that he has won is multiplied.
namespace Games::GimboRella {

using namespace Shared;

// Shows what his crab is worth, and then one by one the others.
class DelayedGrabACrabAward final : public Step, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(pickRevealDelays, onDimRevealDelay, dimRevealDelays, waitAfterDimReveal));
  }
  void UpdatedPickedIndices(const std::vector<int>& pickIndices) override {
    if (!pickIndices.empty()) pickedIndex = pickIndices.front();
  }

  std::vector<DelayObject> pickRevealDelays, dimRevealDelays;  // by pick index
  DelayObject onDimRevealDelay, waitAfterDimReveal;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void PickRevealed(IDelayElement&);
  void RevealNext(IDelayElement&);
  void Waited(IDelayElement&) { Finish(); }

  int pickedIndex = 0;
  int nextToReveal = 0;
  DelayObject playing;
};

// Numbers for those that the player will never know.
class DelayedShowRandomCrabAmounts final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(displayFormat, crabTextAreas, availableMultipliers)); }

  std::string displayFormat = "{0}<size=450>x</size>";
  std::vector<Ref<Label>> crabTextAreas;
  std::vector<int> availableMultipliers;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::GimboRella
