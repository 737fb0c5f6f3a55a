#pragma once

#include "Dice.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/steps/TimedStep.h"

namespace Games::RollaVeen {

// While the sheriff sleeps some dice turn over, one after another, and show another card. Others only try to. It passes
// when there are any in this throw.
class CheatingDice : public Shared::TimedStep,
                     public virtual Shared::IDataForwarder,
                     public virtual Shared::IConditional {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(rollaVeenController, cheatingClip, caughtClip, turnsAfter, pause));
  }
  void ForwardData(const Integration::INetworkData& spinResult) override;
  bool Passes() const override { return !cheats.empty(); }

  // They are thrown like all others, and nobody knows yet.
  void LookHonest();

  Ref<RollaVeenController> rollaVeenController;
  std::string cheatingClip;
  std::string caughtClip;
  float turnsAfter = 0;  // in the clip: then it shows the other card
  float pause = 0;       // before the next one dares to

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  struct Cheat {
    int column = 0, row = 0;
    int thrown = -1;  // the card, unless it is caught
  };

  std::vector<Cheat> cheats;
};

// As soon as it is known what has been thrown.
class HonestThrow : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cheatingDice)); }

  Ref<CheatingDice> cheatingDice;

 protected:
  void Perform() override {
    cheatingDice->LookHonest();
    Finish();
  }
};

}  // namespace Games::RollaVeen
