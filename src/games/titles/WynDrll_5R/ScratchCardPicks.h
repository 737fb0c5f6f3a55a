#pragma once

#include "ScratchCardDataForwarder.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/steps/TimedStep.h"

// The spots of a scratch card. Whichever the player scratches, they show what the server has listed, in its order.
namespace Games::WynDrll_5R {

// Shows the winning kind as soon as it is touched.
class ScratchCardPickButton : public PickButton {
 public:
  void Describe(Fields& fields) override;

  Ref<ScratchCardDataForwarder> dataForwarder;
  Ref<ClipPlayer> animationComponent;
  std::vector<Ref<Clip>> clips;  // one for each kind
  int WinType = 0;

 protected:
  void PerformSelectionFlow() override;

 private:
  void SetButtonType();
};

// What the steps and conditions of a card know: the spots that have been scratched, and what they show.
struct ScratchCard {
  void Describe(Fields& fields) { fields("dataForwarder, pickDataHolder", dataForwarder, pickDataHolder); }
  // Of the pick that was just made.
  int CurrentType() const;
  // Of any spot; -1 while it is covered.
  int TypeOfButton(int pickIndex) const;
  Counted<IPickCycleData> Picks() const { return pickDataHolder ? pickDataHolder->CurrentCycleData() : nullptr; }

  Ref<ScratchCardDataForwarder> dataForwarder;
  Ref<PickDataHolder> pickDataHolder;
};

// Shows what is on the spot that was just scratched.
class DelayedSetPickButtonType : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  ScratchCard card;
  Ref<PickButton> pickButton;
  std::vector<Ref<Clip>> clips;  // one for each kind

 protected:
  Routine DelayForTime() override;
};

// Each kind has its own voice, and the last one is followed by a fanfare.
class DelayedPlayIconRevealSound : public Step {
 public:
  void Describe(Fields& fields) override;

  ScratchCard card;
  std::vector<DelayObject> iconRevealDelays;  // one for each kind
  DelayObject scratchCardWinSound;

 protected:
  void Perform() override;
};

// Shows a player who comes back what he has scratched.
class DelayedSetPowerHitPick : public Step {
 public:
  void Describe(Fields& fields) override;

  int pickIndex = -1;  // that of the spot above it, when nothing is set
  ScratchCard card;
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> scratchClip;
  std::vector<Ref<Clip>> setTypeClips;  // one for each kind

 protected:
  void Perform() override;
};

// Whether the spot has been scratched and shows the kind that wins.
class PickWinCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override;
  bool Passes() const override;

  ScratchCard card;
  Ref<IPickButton> pickButton;
};

}  // namespace Games::WynDrll_5R
