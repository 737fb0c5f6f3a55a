#include "PaginatedComponent.h"

#include "Switch.h"

namespace Vorq::Casino {

static const Registered<PaginatedComponent> registeredPaginatedComponent;

void PageButtons::ShowPage(int page, int pageCount) const {
  const auto show = [this](const Ref<Foundation::AnalyticButton>& button, bool leadsOn) {
    if (!button || action == FirstLastPageButtonAction::Ignore) return;
    if (action == FirstLastPageButtonAction::HideButton) {
      button->SetActive(leadsOn);
    } else {
      Allow(button, leadsOn);
    }
  };
  show(previous, page > 0);
  show(next, page < pageCount - 1);
}

void PaginatedComponent::Describe(Fields& fields) {
  fields(NAMED(dragComponent, paginatedButtons, useAnimator, paginatedAnimator, paginatedAnimationClips, pages));
  fields("nextButton, previousButton, firstLastPageButtonAction", buttons.next, buttons.previous, buttons.action);
}

void PaginatedComponent::OnCreated() {
  if (dragComponent) {
    dragComponent->CurrentPageUpdated.Add(this, &PaginatedComponent::PageUpdatedHandler);
    dragComponent->SetupPages();
  }
  if (buttons.next) buttons.next->ClickEvent.Add(this, &PaginatedComponent::NextClickHandler);
  if (buttons.previous) buttons.previous->ClickEvent.Add(this, &PaginatedComponent::PreviousClickHandler);
  for (size_t i = 0; i < paginatedButtons.size(); ++i) {
    if (!paginatedButtons[i]) continue;
    paginatedButtons[i]->ClickEvent.Add(
        {this, [this, i](Foundation::IAnalyticButton&) { GoToPage(static_cast<int>(i)); }});
  }
}

void PaginatedComponent::GoToPage(int index) {
  if (index < 0 || index >= PageCount()) return;
  currentPageIndex = index;
  if (useAnimator) {
    if (paginatedAnimator) paginatedAnimator->Play(paginatedAnimationClips[static_cast<size_t>(index)]);
  } else {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) == index);
  }
  if (!dragComponent) buttons.ShowPage(index, PageCount());
}

void PaginatedComponent::NextClickHandler(Foundation::IAnalyticButton&) {
  if (!dragComponent) return GoToNextPage();
  if (dragComponent->CurrentPageIndex() < dragComponent->PageCount() - 1) dragComponent->GoToPage(true);
}

void PaginatedComponent::PreviousClickHandler(Foundation::IAnalyticButton&) {
  if (!dragComponent) return GoToPreviousPage();
  if (dragComponent->CurrentPageIndex() > 0) dragComponent->GoToPage(false);
}

void PaginatedComponent::PageUpdatedHandler(Foundation::TouchDragComponent& drag) {
  buttons.ShowPage(drag.CurrentPageIndex(), drag.PageCount());
}

}  // namespace Vorq::Casino
