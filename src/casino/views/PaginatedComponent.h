#pragma once

#include "DragComponent.h"
#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// What becomes of a button that leads nowhere on the first or the last page.
enum class FirstLastPageButtonAction { DisableButton, HideButton, Ignore };

// The two buttons beside some pages, kept in step with them.
struct PageButtons {
  Ref<Foundation::AnalyticButton> next, previous;
  FirstLastPageButtonAction action = FirstLastPageButtonAction::DisableButton;

  void ShowPage(int page, int pageCount) const;
};

// Pages of information that the player drags or steps through. Each is an object of its own or, with an animator, a
// clip that arranges everything for it.
class PaginatedComponent final : public Component {
 public:
  void Describe(Fields& fields) override;

  int CurrentPageIndex() const { return currentPageIndex; }
  // A page that is not there is passed over.
  void GoToPage(int index);
  void GoToNextPage() { GoToPage(currentPageIndex + 1); }
  void GoToPreviousPage() { GoToPage(currentPageIndex - 1); }

 protected:
  void OnCreated() override;

 private:
  int PageCount() const { return static_cast<int>(useAnimator ? paginatedAnimationClips.size() : pages.size()); }
  void NextClickHandler(Foundation::IAnalyticButton&);
  void PreviousClickHandler(Foundation::IAnalyticButton&);
  void PageUpdatedHandler(Foundation::TouchDragComponent& drag);

  Ref<DragComponent> dragComponent;
  PageButtons buttons;
  std::vector<Ref<Foundation::AnalyticButton>> paginatedButtons;  // one for each page
  bool useAnimator = false;
  Ref<Animator> paginatedAnimator;
  std::vector<std::string> paginatedAnimationClips;  // the states, one for each page
  std::vector<Ref<SceneObject>> pages;
  int currentPageIndex = 0;
};

}  // namespace Vorq::Casino
