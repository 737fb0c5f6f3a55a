/*
 * Collects the wins of a throw and shows them together on the table. The wins arrive through
 * ForwardWins and are kept sorted by pay; Perform later starts a routine that lights up each line
 * and then raises the closing events. The flag winsCycling keeps a second routine from starting
 * beside the first. The lists of boxes and of dice belong together by line index, and a line
 * counts only if both have it. The autoplay condition listens to the same forwarder on its own.
 */
#include "HandWins.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::RollaVeen {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<RollaVeenWinCycleController> registeredRollaVeenWinCycleController{
    "Games.RollaVeen.BaseGame.Control.RollaVeenWinCycleController"};
static const Registered<DelayedAutoPlayCondition> registeredDelayedAutoPlayCondition{
    "Games.RollaVeen.BaseGame.Control.DelayedAutoPlayCondition"};

void RollaVeenWinCycleController::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, gameRulesController, diceWinBoxes, diceWinningLines, diceDefaultZPosition,
               diceOffsetZPosition, handLabels));
}

void RollaVeenWinCycleController::OnCreated() {
  if (winsForwarder) {
    winsForwarder->ForwardWins.Add(this, &RollaVeenWinCycleController::WinsForwarder_ForwardWins);
  }
  if (gameRulesController) gameRulesController->Opened.Add(this, &RollaVeenWinCycleController::ClearWins);
}

void RollaVeenWinCycleController::WinsForwarder_ForwardWins(const Shared::WinList& wins) {
  for (const auto& win : wins) {
    const bool isOnLine = win->WinType == Shared::WinType::LineWin;
    // A win that isn't on a line gets -1, and so has neither a box nor a message, but it still
    // keeps the list from being empty.
    currentPokerWinItems.push_back({isOnLine ? win->WinIndex : -1, win->WinName, win->AwardValue});
  }
  // Pays of 5, 20 and 5 become 20, 5 and 5, with equal ones in the order they came.
  // ShowWinningLine relies on this: it takes the first win of a line, which is the highest.
  std::ranges::stable_sort(currentPokerWinItems, std::greater(), &PokerWinItem::pay);
}

void RollaVeenWinCycleController::Perform() {
  // Without wins the step ends here and none of the events are raised.
  if (currentPokerWinItems.empty()) return Finish();
  StartWinCycle();
}

bool RollaVeenWinCycleController::StartWinCycle() {
  if (winsCycling) return false;
  StartRoutine(CycleWins());
  return true;
}

void RollaVeenWinCycleController::StopWinCycle() {
  StopRoutines();
  // A stopped routine never reaches the line that clears this, and StartWinCycle would refuse from
  // then on. Boxes that are already showing stay until they are hidden.
  winsCycling = false;
}

Routine RollaVeenWinCycleController::CycleWins() {
  winsCycling = true;
  // A copy, so that a listener of WinDisplayed may clear the wins without breaking the loop.
  for (const PokerWinItem& win : std::vector(currentPokerWinItems)) {
    ShowWinningLine(win.winLineIndex);
    if (win.winLineIndex >= 0) {
      WinDisplayed(Format("<color=#FFD34D>LINE {0} PAYS {1}</color>", win.winLineIndex + 1, win.pay), 0);
    }
  }
  co_await NextFrame();
  SingleIterationComplete();
  // Cleared before WinCycleFinished, so that a listener can start the next cycle right away.
  winsCycling = false;
  WinCycleFinished();
  Finish();
}

// A line

bool RollaVeenWinCycleController::IsLine(int index) const {
  // With 5 boxes but dice for only 3 lines, just 0 to 2 are lines.
  return index >= 0 && index < static_cast<int>(std::min(diceWinBoxes.size(), diceWinningLines.size()));
}

void RollaVeenWinCycleController::MoveDice(int line, float z) {
  for (const auto& die : diceWinningLines[static_cast<size_t>(line)].diceWinArray) die->localPosition.z = z;
}

// What the player calls a hand. Others have their own name.
std::string RollaVeenWinCycleController::LabelOf(const std::string& hand) const {
  // The game's own labels go first. A hand that is in neither list is shown under the name it came
  // with.
  const auto own = std::ranges::find(handLabels, hand, &HandLabel::hand);
  if (own != handLabels.end()) return own->label;
  static const std::map<std::string, std::string> labels = {{"RoyalFlush", "ROYAL FLUSH JACKPOT"},
                                                            {"StraightFlush", "STRAIGHT FLUSH"},
                                                            {"ThreeOfAKind", "3 OF A KIND"},
                                                            {"Flush", "FLUSH"},
                                                            {"Straight", "STRAIGHT"},
                                                            {"Pair", "PAIR OF Js/Qs/Ks/As"}};
  const auto label = labels.find(hand);
  return label == labels.end() ? hand : label->second;
}

void RollaVeenWinCycleController::ShowWinningLine(int winLineIndex) {
  const auto win = std::ranges::find(currentPokerWinItems, winLineIndex, &PokerWinItem::winLineIndex);
  if (!IsLine(winLineIndex) || win == currentPokerWinItems.end()) return;
  MoveDice(winLineIndex, diceOffsetZPosition);
  const PokerWinBox& box = diceWinBoxes[static_cast<size_t>(winLineIndex)];
  box.payLabelText->text = LabelOf(win->name);
  box.payValueText->text = Format("{0:n0}", win->pay);
  box.winBoxObject->SetActive(true);
}

void RollaVeenWinCycleController::HideWinningLine(int winLineIndex) {
  if (!IsLine(winLineIndex)) return;
  MoveDice(winLineIndex, diceDefaultZPosition);
  diceWinBoxes[static_cast<size_t>(winLineIndex)].winBoxObject->SetActive(false);
}

void RollaVeenWinCycleController::HideAllWinBoxes() {
  // Also moves the dice back. Boxes without dice of their own are skipped by IsLine.
  for (int line = 0; line < static_cast<int>(diceWinBoxes.size()); ++line) HideWinningLine(line);
}

// Between two throws

void DelayedAutoPlayCondition::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedAutoPlayCondition::ProcessWins);
}

void DelayedAutoPlayCondition::ProcessWins(const Shared::WinList& winList) {
  // Settled when the wins arrive. If autoplay is switched on or off later, that counts only from
  // the next list on.
  delayAutoPlay = winList.empty() && ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled;
}

}  // namespace Games::RollaVeen
