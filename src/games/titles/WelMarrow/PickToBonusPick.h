#pragma once

#include "games/core/dash/Button.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

// In the end it shows what the player has missed at a place. What he has picked he has seen.
class WelMarrowPickRevealDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(valueRevealDelay)); }

  void SetPickPressed(bool pressed) { pickPressed = pressed; }

  DelayObject valueRevealDelay;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Revealed(IDelayElement&) { Finish(); }

  bool pickPressed = false;
};

// One place of the reels, with the symbol that shows there and what is behind it.
class PickToBonusPick : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetWin(std::int64_t coins);
  std::int64_t Win() const { return win; }
  void SetEnabled(bool buttonEnabled, bool colliderEnabled);
  // Shows what the server has said, and calls back when it has been seen.
  void PickResultsReceived(const DelayCallback& callback);
  // The same, as it stood when the player left.
  void ShowAsItStood();

  Event<PickToBonusPick&> PickPressedEvent;

  int pickIndex = 0;  // as the server counts
  Ref<Button> button;
  std::vector<Ref<Label>> pickValueTexts;
  Ref<SpriteRenderer> symbolRenderer;
  DelayObject pickPressedDelay, pickResultsReceivedDelay;
  Ref<WelMarrowPickRevealDelay> welMarrowPickRevealDelay;

 protected:
  void OnCreated() override;

 private:
  void ButtonPressed(const std::string&) { PickPressedEvent(*this); }
  void ShowResults(IDelayElement&);

  std::int64_t win = -1;  // before it is known
  DelayCallback pendingResults;
};

}  // namespace Games::WelMarrow
