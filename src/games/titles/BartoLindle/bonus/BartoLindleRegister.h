#pragma once

#include "BartoLindleBonusData.h"
#include "engine/text/Label.h"
#include "games/core/dash/slams/TouchSlammableDelayController.h"
#include "games/core/steps/Step.h"

// The cash register says what the last thing is worth.
namespace Games::BartoLindle {

class RegisterTextController : public Component {
 public:
  void Describe(Fields& fields) override;

  void ShowAmountText();
  void ShowUnknownText() { Show(unknownScanText); }
  void ShowTotal();
  // The name of the thing and that of its maker take turns.
  void CycleBartoLindle();
  void HideText();

  Ref<Label> registerText;
  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  Ref<BartoLindlePickInfo> pickNames;
  std::string unknownScanText = "? ? ? ?";
  std::string bartoLindleText = "Barto Lindle";
  float auctionToggleTime = 0.25f;

 private:
  void Show(const std::string& text);
  Routine Alternate(std::string name);
};

class DelayedRegisterText : public Step {
 public:
  enum class RegisterDisplay { Empty, Amount, Unknown, Cycle, Total };

  void Describe(Fields& fields) override { fields(NAMED(type, textController)); }

  RegisterDisplay type = RegisterDisplay::Empty;
  Ref<RegisterTextController> textController;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;  // also when the player is in a hurry
};

// Counts one time more: 1x, 2x, 3x. Whoever is in a hurry hears no more of it; the register then says how many there
// are.
class RegsiterMultiplierIncrement : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(registerText, pickInfo, audioDelays)); }
  void Cleanup() override { currentMultiplier = 0; }

  Ref<Label> registerText;
  Ref<BartoLindlePickInfo> pickInfo;
  std::vector<DelayObject> audioDelays;  // by the multiplier

 protected:
  void Perform() override;

 private:
  int currentMultiplier = 0;
};

// A sequence that leaves the button dark with which the player can cut it short.
class BartoLindleTouchScreenAndButtonSlammableDelay : public TouchAndButtonSlammableDelayController {
 protected:
  void ClearSlamButton() override;
};

}  // namespace Games::BartoLindle
