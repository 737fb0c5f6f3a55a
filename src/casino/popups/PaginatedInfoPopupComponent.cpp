#include "PopupComponent.h"
#include "casino/views/PaginatedComponent.h"

namespace Vorq::Casino {

// A popup that explains something on pages.
class PaginatedInfoPopupComponent final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(draggableInfoComponent));
    fields("nextPageButton, previousPageButton, firstLastPageButtonAction", buttons.next, buttons.previous,
           buttons.action);
  }

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    if (buttons.next) buttons.next->ClickEvent.Add(this, &PaginatedInfoPopupComponent::NextClickHandler);
    if (buttons.previous) buttons.previous->ClickEvent.Add(this, &PaginatedInfoPopupComponent::PreviousClickHandler);
    draggableInfoComponent->CurrentPageUpdated.Add(this, &PaginatedInfoPopupComponent::PageUpdatedHandler);
    draggableInfoComponent->SetupPages();
    if (draggableInfoComponent->PageCount() > 1) return;
    for (const auto& button : {buttons.next, buttons.previous}) {
      if (button) button->SetActive(false);
    }
  }

 private:
  void NextClickHandler(Foundation::IAnalyticButton&) { Turn(true); }
  void PreviousClickHandler(Foundation::IAnalyticButton&) { Turn(false); }
  void Turn(bool next) {
    const int page = draggableInfoComponent->CurrentPageIndex() + (next ? 1 : -1);
    if (page >= 0 && page < draggableInfoComponent->PageCount()) draggableInfoComponent->GoToPage(next);
  }
  void PageUpdatedHandler(Foundation::TouchDragComponent& drag) {
    buttons.ShowPage(drag.CurrentPageIndex(), drag.PageCount());
  }

  Ref<DragComponent> draggableInfoComponent;
  PageButtons buttons;
};
static const Registered<PaginatedInfoPopupComponent> registeredPaginatedInfoPopupComponent;

}  // namespace Vorq::Casino
