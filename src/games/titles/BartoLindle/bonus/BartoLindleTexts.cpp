/*
 * Puts the state of the bonus into words: a meter that flashes between a request to pick and the
 * coins won, labels on the things, a bill of the picks and the closing texts. They read the maps
 * of BartoLindleBonusDataForwarder together with its pick data. Labels and bill are refreshed when
 * a reply has been forwarded, the bill only once no picks remain. The meter and the closing texts
 * change in Rest and are put back by Cleanup.
 */
#include "BartoLindleTexts.h"

namespace Games::BartoLindle {

static const Registered<BartoLindleMeterIdle> registeredBartoLindleMeterIdle;
static const Registered<BartoLindleTextController> registeredBartoLindleTextController;
static const Registered<BartoLindleSummaryScreen> registeredBartoLindleSummaryScreen;
static const Registered<DelayedBartoLindleSummaryTextSetup> registeredDelayedBartoLindleSummaryTextSetup;

// The meter

void BartoLindleMeterIdle::Describe(Fields& fields) {
  fields(NAMED(messageText, dataForwarder, pickInfo, flashRate, idleBeforeFlash, pickAnItemText));
}

// Gives the coins before multiplying, by dividing the total by the product of all picked
// multipliers. With a total of 900 after two things with coins and a 3x, it returns 300.
std::int64_t BartoLindleMeterIdle::GetTotalWinMeterAmount() const {
  if (!dataForwarder || !dataForwarder->Data()) return 0;
  const auto& multipliers = dataForwarder->BonusData().MultiplierValues;
  std::int64_t times = 1;
  bool hasCoins = false;
  for (const int pick : dataForwarder->Data()->PreviousPickedIndices) {
    const auto found = multipliers.find(pick);
    if (found == multipliers.end()) {
      // Whatever is not a multiplier counts as coins, a Barto Lindle too.
      hasCoins = true;
    } else {
      times *= found->second;
    }
  }
  // If only multipliers were picked, there are no coins to show yet. The check of times also keeps
  // a multiplier of 0 from dividing by zero.
  return hasCoins && times != 0 ? dataForwarder->Data()->TotalBonusWin / times : 0;
}

void BartoLindleMeterIdle::Show(const std::string& text) {
  messageText->Owner().SetActive(true);
  messageText->text = text;
}

void BartoLindleMeterIdle::SetTotalWinMeter(std::int64_t winAmount) {
  // Below 1 the label is emptied but stays active.
  Show(winAmount < 1 ? "" : pickInfo->Won(winAmount));
}

void BartoLindleMeterIdle::Rest() {
  // Ends the earlier Flash, or two of them would write to the same label in turns.
  StopRoutines();
  Component::StartRoutine(Flash());  // nobody waits for it, and if it failed, resting again wouldn't help
}

Routine BartoLindleMeterIdle::Flash() {
  SetPickNagText();
  // Read once, so a later win shows only after Rest has started the flashing again.
  const std::int64_t amount = GetTotalWinMeterAmount();
  // With nothing won, the request stands still for a while and then blinks against an empty text.
  // With 300 won, it takes turns with that amount from the start.
  if (amount < 1) co_await Seconds(idleBeforeFlash);
  while (true) {
    SetPickNagText();
    co_await Seconds(flashRate);
    SetTotalWinMeter(amount);
    co_await Seconds(flashRate);
  }
}

void BartoLindleMeterIdle::Cleanup() {
  StopRoutines();
  // Leaves the win standing instead of whichever text the flashing had reached.
  SetTotalWinMeter(GetTotalWinMeterAmount());
}

// The things

void BartoLindleTextController::PickTextAreas::SetText(const std::string& text) const {
  for (const Ref<Label>& area : textAreas) {
    if (area) area->text = text;
  }
}

void BartoLindleTextController::SetText(int pickIndex, const std::string& text) const {
  // Places without a label are ignored, so the server may know more things than are shown here.
  if (pickIndex >= 0 && pickIndex < std::ssize(pickTextAreas))
    pickTextAreas[static_cast<size_t>(pickIndex)].SetText(text);
}

void BartoLindleTextController::AllDataForwarded(const std::string& command) {
  if (!BartoLindleBonusDataForwarder::Concerns(command) || !dataForwarder) return;
  if (dataForwarder->Data()) picksRemainingText->text = std::to_string(dataForwarder->Data()->PicksRemaining);
  const BartoLindleBonusData& things = dataForwarder->BonusData();
  // Only places with a known amount are written; the others keep their text. Should a place be in
  // several maps, the last one written stays, so a multiplier wins.
  for (const auto& [pick, coins] : things.PayValues) SetText(pick, ShortCoins(coins));
  for (const auto& [pick, price] : things.BartoLindleValues) SetText(pick, ShortCoins(price));
  for (const auto& [pick, times] : things.MultiplierValues) SetText(pick, pickNames->Times(times));
}

// The bill

void BartoLindleSummaryScreen::SummaryComponent::SetValues(int pickIndex, const std::string& name,
                                                           const std::string& amount) const {
  // Exactly the picture of this thing is left on, so a line can be used again for another pick.
  for (int i = 0; i < std::ssize(pickSymbolObjects); ++i) {
    if (const auto& picture = pickSymbolObjects[static_cast<size_t>(i)]) picture->SetActive(i == pickIndex);
  }
  amountTextArea->text = amount;
  nameTextArea->text = name;
}

std::string BartoLindleSummaryScreen::TextOf(int pickIndex) const {
  const BartoLindleBonusData& things = dataForwarder->BonusData();
  if (things.PayValues.contains(pickIndex)) return ShortCoins(things.PayValues.at(pickIndex));
  if (things.MultiplierValues.contains(pickIndex)) return pickNames->Times(things.MultiplierValues.at(pickIndex));
  // Empty for a place in none of the maps; AllDataForwarded then disables the line.
  return things.BartoLindleValues.contains(pickIndex) ? ShortCoins(things.BartoLindleValues.at(pickIndex)) : "";
}

void BartoLindleSummaryScreen::AllDataForwarded(const std::string& command) {
  if (!BartoLindleBonusDataForwarder::Concerns(command) || !dataForwarder || !dataForwarder->Data()) return;
  const IPickBonusData& picks = *dataForwarder->Data();
  if (picks.PicksRemaining != 0) return;
  for (size_t i = 0; i < summaryComponents.size(); ++i) {
    const SummaryComponent& line = summaryComponents[i];
    // Lines follow the order of picking, and those left over get -1 and are disabled. With 5 lines
    // and 3 picks, the last two go dark.
    const int pick = i < picks.PreviousPickedIndices.size() ? picks.PreviousPickedIndices[i] : -1;
    const std::string text = TextOf(pick);
    // A thing needs both a picture and a name here, since SetValues is given both.
    const bool isKnown = pick >= 0 && pick < std::ssize(line.pickSymbolObjects) && pick < pickNames->Count();
    line.Enable(isKnown && !text.empty());
    if (isKnown && !text.empty()) line.SetValues(pick, (*pickNames)[pick], text);
  }
  totalWinText->text = ShortCoins(picks.TotalBonusWin);
}

// The end

void DelayedBartoLindleSummaryTextSetup::Describe(Fields& fields) {
  fields(NAMED(bartoLindleTextObjects, dimAmountTextObjects, meterText, pickInfo, pickDataForwarder));
}

// An object's index is the place of its thing, so a missing object is skipped without moving the
// others up.
static void ShowThose(const std::vector<Ref<SceneObject>>& objects, const std::function<bool(int)>& isShown) {
  for (int i = 0; i < std::ssize(objects); ++i) {
    if (const auto& object = objects[static_cast<size_t>(i)]) object->SetActive(isShown(i));
  }
}

void DelayedBartoLindleSummaryTextSetup::Rest() {
  const bool isKnown = pickDataForwarder && pickDataForwarder->Data();
  ShowThose(bartoLindleTextObjects,
            [&](int thing) { return isKnown && pickDataForwarder->BonusData().BartoLindleValues.contains(thing); });
  // Without data the Barto Lindle texts have just been hidden, while the dim amounts and the meter
  // stay as they were.
  if (!isKnown) return;
  const IPickBonusData& picks = *pickDataForwarder->Data();
  // Only things that were not picked show their dim amount. If 0 and 2 were picked out of four, 1
  // and 3 show it.
  ShowThose(dimAmountTextObjects,
            [&](int thing) { return std::ranges::count(picks.PreviousPickedIndices, thing) == 0; });
  meterText->text = pickInfo->Won(picks.TotalBonusWin);
}

void DelayedBartoLindleSummaryTextSetup::Cleanup() {
  for (const auto* objects : {&bartoLindleTextObjects, &dimAmountTextObjects}) {
    ShowThose(*objects, [](int) { return false; });
  }
}

}  // namespace Games::BartoLindle
