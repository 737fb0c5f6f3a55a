/*
 * Keeps an object in place while the pages it spans are turned, and lets it move with them at
 * either end. SetupPages and Update of the base run first, so that PlaceOfHeld works from the page
 * positions and the index that they leave.
 */
#include "GameRulesDragComponent.h"

namespace Games::Shared {

static const Registered<GameRulesDragComponent> registeredGameRulesDragComponent;
static const Registered<HoldingGameRulesDragComponent> registeredHoldingGameRulesDragComponent;

void GameRulesDragComponent::Describe(Fields& fields) {
  TouchDragComponent::Describe(fields);
  fields(NAMED(gameRulesCamera));
}

// Pages that are held

void HoldingGameRulesDragComponent::Describe(Fields& fields) {
  GameRulesDragComponent::Describe(fields);
  fields(NAMED(ListOfHoldingPages));
}

void HoldingGameRulesDragComponent::SetupPages() {
  GameRulesDragComponent::SetupPages();
  PlaceHeldPages();
}

void HoldingGameRulesDragComponent::Update() {
  GameRulesDragComponent::Update();
  PlaceHeldPages();
}

// Some pages come only when the machine has been described.
void HoldingGameRulesDragComponent::PlaceHeldPages() {
  for (const HeldPage& held : ListOfHoldingPages) {
    // A range whose pages aren't complete yet is skipped and tried again at the next Update.
    const bool hasItsPages = held.FirstPage >= 0 && held.LastPage < PageCount();
    if (held.HoldingPageObject && hasItsPages) held.HoldingPageObject->localPosition.x = PlaceOfHeld(held);
  }
}

float HoldingGameRulesDragComponent::PlaceOfHeld(const HeldPage& held) const {
  const float first = PageX(held.FirstPage);
  const float last = PageX(held.LastPage);
  if (currentPageIndex < held.FirstPage || held.FirstPage == held.LastPage) return first;
  if (currentPageIndex > held.LastPage) return last;
  if (currentPageIndex == held.FirstPage && IsLeftOfCurrentPage()) return first;
  if (currentPageIndex == held.LastPage && IsRightOfCurrentPage()) return last;
  // For pages 2 to 4 it stays at 0 on page 3; on page 1 it stands where page 2 is, on page 5 where
  // page 4 is.
  return 0;
}

}  // namespace Games::Shared
