/*
 * Keeps two rows of indicators in step with the lines that the base class shows. A line that is
 * shown lights its number in both rows, and hiding puts it out again. The base then does its own
 * part and gives the result.
 */
#include "WelMarrowPaylineContainer.h"

namespace Games::WelMarrow {

static const Registered<WelMarrowPaylineContainer> registeredWelMarrowPaylineContainer;

void WelMarrowPaylineContainer::Describe(Fields& fields) {
  LegacyPaylineContainer::Describe(fields);
  fields(NAMED(winIndicatorsLeft, winIndicatorsRight));
}

void WelMarrowPaylineContainer::Light(int paylineNumber) {
  for (const auto* indicators : {&winIndicatorsLeft, &winIndicatorsRight}) {
    // Visits the whole row, so a number that fits no entry, such as -1, puts out everything.
    for (int number = 0; number < std::ssize(*indicators); ++number) {
      const auto& indicator = (*indicators)[static_cast<size_t>(number)];
      if (indicator) indicator->SetActive(number == paylineNumber);
    }
  }
}

bool WelMarrowPaylineContainer::ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) {
  Light(paylineNumber);
  return LegacyPaylineContainer::ShowPayline(paylineNumber, winIndexes);
}

bool WelMarrowPaylineContainer::HidePayline(int paylineNumber) {
  for (const auto* indicators : {&winIndicatorsLeft, &winIndicatorsRight}) {
    if (paylineNumber < 0 || paylineNumber >= std::ssize(*indicators)) continue;
    if (const auto& indicator = (*indicators)[static_cast<size_t>(paylineNumber)]) indicator->SetActive(false);
  }
  return LegacyPaylineContainer::HidePayline(paylineNumber);
}

bool WelMarrowPaylineContainer::HideAllPaylines(bool hideAllWinBoxes) {
  Light(-1);
  return LegacyPaylineContainer::HideAllPaylines(hideAllWinBoxes);
}

}  // namespace Games::WelMarrow
