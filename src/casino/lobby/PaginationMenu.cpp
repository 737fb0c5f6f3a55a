/*
 * Shows a row of buttons, one for each page, and reports which one was clicked. A button's index
 * in the pool is its page number. The pool grows when needed and never shrinks; spare buttons are
 * hidden.
 */
#include "PaginationMenu.h"

namespace Vorq::Casino {

static const Registered<PaginationMenu> registeredPaginationMenu;

void PaginationMenu::OnCreated() { AddButton(*paginationButton); }

void PaginationMenu::AddButton(Foundation::AnalyticButton& button) {
  button.ClickEvent.Add(this, &PaginationMenu::ButtonClicked);
  button.SetActive(false);
  buttonPool.push_back(&button);
}

void PaginationMenu::SetPageCount(int count) {
  if (count == currentPageCount) return;
  // No page is current now, so the next SetCurrentPage takes effect even for the same number.
  currentPage = -1;
  currentPageCount = count;
  while (static_cast<int>(buttonPool.size()) < count) {
    AddButton(*paginationButton->Owner().Copy(Owner()).Get<Foundation::AnalyticButton>());
  }
  for (int page = 0; page < static_cast<int>(buttonPool.size()); ++page) {
    Foundation::AnalyticButton& button = *buttonPool[static_cast<size_t>(page)];
    // The button of the former page was disabled, and copies may have been made from it.
    button.Enable();
    button.SetActive(page < count);
    // Centres the row: three pages with a spacing of 30 stand at -30, 0 and 30.
    button.Owner().localPosition.x = spacing * (static_cast<float>(page) - static_cast<float>(count - 1) / 2);
  }
}

void PaginationMenu::SetCurrentPage(int pageNumber) {
  if (pageNumber < 0 || pageNumber >= currentPageCount || pageNumber == currentPage) return;
  if (currentPage >= 0) buttonPool[static_cast<size_t>(currentPage)]->Enable();
  currentPage = pageNumber;
  // The page that is shown cannot be chosen again.
  buttonPool[static_cast<size_t>(currentPage)]->Disable();
}

void PaginationMenu::ButtonClicked(Foundation::IAnalyticButton& button) {
  if (!active) return;
  for (size_t page = 0; page < buttonPool.size(); ++page) {
    if (buttonPool[page].Get() == &button) return PaginationButtonClickedEvent(static_cast<int>(page));
  }
}

}  // namespace Vorq::Casino
