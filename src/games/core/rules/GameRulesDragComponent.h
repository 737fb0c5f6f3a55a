#pragma once

#include "foundation/buttons/TouchDragComponent.h"

namespace Games::Shared {

// The pages of the rules, side by side. The player drags them, swipes from one to the next, or turns them with buttons.
class GameRulesDragComponent : public Foundation::TouchDragComponent {
 public:
  void Describe(Fields& fields) override;

  using TouchDragComponent::gameRulesCamera;
  using TouchDragComponent::rulePagesContainers;

  Event<> gameRulesTimedOut;

 protected:
  void OnRectChanged() override { SetupPages(); }

  bool IsRightOfCurrentPage() const { return PageX(currentPageIndex) < 0; }
  bool IsLeftOfCurrentPage() const { return PageX(currentPageIndex) > 0; }
};

// Pages with decorations that stay in the middle while the player turns some of them.
class HoldingGameRulesDragComponent : public GameRulesDragComponent {
 public:
  // Comes in with the first of these pages and leaves with the last.
  struct HeldPage {
    Ref<SceneObject> HoldingPageObject;
    int FirstPage = 0;
    int LastPage = 0;
    void Describe(Fields& fields) { fields(NAMED(HoldingPageObject, FirstPage, LastPage)); }
  };

  void Describe(Fields& fields) override;

  void SetupPages() override;

  std::vector<HeldPage> ListOfHoldingPages;

 protected:
  void Update() override;

 private:
  void PlaceHeldPages();
  float PlaceOfHeld(const HeldPage& held) const;
};

}  // namespace Games::Shared
