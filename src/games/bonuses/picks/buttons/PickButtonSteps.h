#pragma once

#include "IPickButton.h"
#include "games/core/steps/Step.h"

// Steps by which the flows of a bonus rule its buttons.
namespace Games::Shared {

// Opens buttons to touches, or closes them.
class DelayedPickButtonEnabler : public Step {
 public:
  enum class ButtonTypes { All, Available, Picked };

  void Describe(Fields& fields) override { fields(NAMED(handledButtons, enable, performInInterrupt, pickButtons)); }

  ButtonTypes handledButtons = ButtonTypes::All;
  bool enable = false;
  bool performInInterrupt = false;  // whatever interrupts the flow does it, too
  Ref<IPickButtonContainer> pickButtons;

 protected:
  void Perform() override;
  void Rest() override;
  void EnableButtons();
};

// Forgets the picks, so that the buttons can be picked again in the next round.
class ClearPickedFlagDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButtonContainer)); }

  Ref<IPickButtonContainer> pickButtonContainer;

 protected:
  void Perform() override;
  void ClearPickedFlags();
};

// Shows what the player has missed, one button after another.
class DelayedRevealUnpicked : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButtonContainer, timeBetweenReveals, lookTime)); }

  Ref<IPickButtonContainer> pickButtonContainer;
  float timeBetweenReveals = 0.1f;  // seconds
  float lookTime = 1.2f;            // for which all of them stay

 protected:
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  Routine Reveal();
};

}  // namespace Games::Shared
