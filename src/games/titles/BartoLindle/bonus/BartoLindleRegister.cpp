/*
 * Writes on the register what the current pick is worth, what it is called or what the bonus has
 * won, and counts a multiplier up. The texts of RegisterTextController go through Show, which ends
 * any alternation still running. DelayedRegisterText finishes at once and changes the text only in
 * Rest.
 */
#include "BartoLindleRegister.h"

namespace Games::BartoLindle {

static const Registered<RegisterTextController> registeredRegisterTextController;
static const Registered<DelayedRegisterText> registeredDelayedRegisterText;
static const Registered<RegsiterMultiplierIncrement> registeredRegsiterMultiplierIncrement;
static const Registered<BartoLindleTouchScreenAndButtonSlammableDelay>
    registeredBartoLindleTouchScreenAndButtonSlammableDelay;

void RegisterTextController::Describe(Fields& fields) {
  fields(NAMED(registerText, dataForwarder, pickNames, unknownScanText, bartoLindleText, auctionToggleTime));
}

void RegisterTextController::Show(const std::string& text) {
  // Otherwise a running Alternate would soon write over the new text.
  StopRoutines();
  registerText->Owner().SetActive(true);
  registerText->text = text;
}

void RegisterTextController::ShowAmountText() {
  const int pick = dataForwarder->CurrentPick();
  const BartoLindleBonusData& things = dataForwarder->BonusData();
  // A pick found in none of the maps leaves the text as it is, though the alternation stops.
  std::string text = registerText->text;
  if (things.BartoLindleValues.contains(pick)) {
    text = ShortCoins(things.BartoLindleValues.at(pick));
  } else if (things.MultiplierValues.contains(pick)) {
    text = pickNames->Times(things.MultiplierValues.at(pick));
  } else if (things.PayValues.contains(pick)) {
    text = ShortCoins(things.PayValues.at(pick));
  }
  Show(text);
}

void RegisterTextController::ShowTotal() {
  Show(ShortCoins(dataForwarder->Data() ? dataForwarder->Data()->TotalBonusWin : 0));
}

void RegisterTextController::CycleBartoLindle() {
  Show(bartoLindleText);
  // Started after Show, which would stop it again. The routine takes the name by value, since it
  // outlives this call.
  StartRoutine(Alternate((*pickNames)[dataForwarder->CurrentPick()]));
}

Routine RegisterTextController::Alternate(std::string name) {
  for (bool isMaker = true;; isMaker = !isMaker) {
    registerText->text = isMaker ? bartoLindleText : name;
    co_await Seconds(auctionToggleTime);
  }
}

void RegisterTextController::HideText() {
  Show("");
  // Has to follow Show, which switches the label on.
  registerText->Owner().SetActive(false);
}

void DelayedRegisterText::Rest() {
  switch (type) {
    case RegisterDisplay::Empty:
      return textController->HideText();
    case RegisterDisplay::Amount:
      return textController->ShowAmountText();
    case RegisterDisplay::Unknown:
      return textController->ShowUnknownText();
    case RegisterDisplay::Cycle:
      return textController->CycleBartoLindle();
    case RegisterDisplay::Total:
      return textController->ShowTotal();
  }
}

void RegsiterMultiplierIncrement::Perform() {
  // Raised before use, so the first run after Cleanup says 1x and plays entry 1; entry 0 is not
  // played. With three entries, 3x and above are shown without a sound.
  const auto times = static_cast<size_t>(++currentMultiplier);
  if (times < audioDelays.size()) audioDelays[times]->PerformDelayAction({});
  registerText->Owner().SetActive(true);
  registerText->text = pickInfo->Times(currentMultiplier);
  Finish();
}

void BartoLindleTouchScreenAndButtonSlammableDelay::ClearSlamButton() {
  // Cleared before the base class runs, so that it finds the control noted as not enabled.
  controlWasEnabled = false;
  TouchAndButtonSlammableDelayController::ClearSlamButton();
}

}  // namespace Games::BartoLindle
