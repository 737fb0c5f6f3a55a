#pragma once

#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// A dot for each page. The one of the page that is shown cannot be tapped.
class PaginationMenu final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paginationButton, spacing)); }

  void SetPageCount(int count);
  void SetCurrentPage(int pageNumber);
  void Activate() { active = true; }
  void Deactivate() { active = false; }

  Event<int> PaginationButtonClickedEvent;

 protected:
  void OnCreated() override;

 private:
  void AddButton(Foundation::AnalyticButton& button);
  void ButtonClicked(Foundation::IAnalyticButton& button);

  Ref<Foundation::AnalyticButton> paginationButton;  // the first dot, and the model of the others
  float spacing = 40;
  std::vector<Ref<Foundation::AnalyticButton>> buttonPool;  // all dots ever made
  bool active = true;
  int currentPage = -1, currentPageCount = -1;
};

}  // namespace Vorq::Casino
