#pragma once

#include "games/bonuses/freegames/MultiplierController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::TrpMavrin_PM {

// The number that dances. It comes when the wins are multiplied at all, and changes with them.
class PartyMultipliersDisplayController : public Component, public virtual Shared::IMultiplierDisplayElement {
 public:
  void Describe(Fields& fields) override;

  void SetMultiplier(int multiplier) override;

  Shared::DelayObject introDelay;
  Shared::DelayObject transitionDelay;
  Shared::DelayObject objectEnable;

 protected:
  void OnDisabled() override;
  virtual void PlayIntro();
  virtual void TransitionMultipliers() { transitionDelay->PerformDelayAction({}); }

 private:
  int previousMultiplier = 0;
  int currentMultiplier = 0;
};

// Shows what belongs to the multiplier, and hides all else.
class PartyMultipliersObjectEnable : public Shared::Step, public virtual Shared::IMultiplierDisplayElement {
 public:
  struct MultiplierPairing {
    int multiplier = 0;
    std::vector<Ref<SceneObject>> multiplierObjects;
    void Describe(Fields& fields) { fields(NAMED(multiplier, multiplierObjects)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(multiplierList)); }

  void SetMultiplier(int multiplier) override { currentMultiplier = multiplier; }

  std::vector<MultiplierPairing> multiplierList;

 protected:
  void OnDisabled() override;
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  int currentMultiplier = 0;
};

}  // namespace Games::TrpMavrin_PM
