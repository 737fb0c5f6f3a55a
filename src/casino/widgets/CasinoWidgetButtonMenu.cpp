/*
 * Folds the column of feature buttons up and down, and ties the two arrows, the column and the
 * scrolling list together. Taps on the arrows lead to MaximizeMenu and MinimizeMenu, which start
 * the animations. Update folds the menu up when a tap ends elsewhere, and clickedThisFrame tells
 * it which taps were the menu's own.
 */
#include "CasinoWidgetButtonMenu.h"

#include "engine/input/Input.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static const Registered<CasinoWidgetButtonMenu> registeredCasinoWidgetButtonMenu;
static const Registered<CasinoWidgetButtonVerticalScrollingMenu> registeredCasinoWidgetButtonVerticalScrollingMenu;

void CasinoWidgetButtonMenu::Describe(Fields& fields) {
  ReversableAnimatedComponent::Describe(fields);
  fields(NAMED(menuContainer));
}

void CasinoWidgetButtonVerticalScrollingMenu::Describe(Fields& fields) {
  CasinoWidgetButtonMenu::Describe(fields);
  fields(NAMED(closeButton, closeButtonContainer, openButton, openButtonContainer));
  fields(NAMED(subMenuAnimator, menuTooltip, scrollingMenu));
}

void CasinoWidgetButtonVerticalScrollingMenu::OnCreated() {
  CasinoWidgetButtonMenu::OnCreated();
  closeButton->ClickEvent.Add(this, &CasinoWidgetButtonVerticalScrollingMenu::CloseButtonClickHandler);
  openButton->ClickEvent.Add(this, &CasinoWidgetButtonVerticalScrollingMenu::OpenButtonClickHandler);
  subMenuAnimator->ComponentShownEvent.Add(this, &CasinoWidgetButtonVerticalScrollingMenu::SubMenuShownHandler);
  subMenuAnimator->ComponentHiddenEvent.Add(this, &CasinoWidgetButtonVerticalScrollingMenu::SubMenuHiddenHandler);
  scrollingMenu->MenuScrollCompleteEvent.Add(this, &CasinoWidgetButtonVerticalScrollingMenu::MenuScrollCompleteHandler);
  ShowAtOnce();
}

// Folded up where that is allowed, otherwise open and without arrows.
void CasinoWidgetButtonVerticalScrollingMenu::ShowAtOnce() {
  // With folding allowed, minimized becomes true, the column is off and the open arrow is on.
  // Without it, minimized is false, the column is on and both arrows are off.
  minimized = minimizeAllowed;
  subMenuAnimator->SetActive(!minimized);
  openButtonContainer->SetActive(minimized);
  closeButtonContainer->SetActive(false);
}

void CasinoWidgetButtonVerticalScrollingMenu::Show(bool autoHide) {
  CasinoWidgetButtonMenu::Show(autoHide);
  if (!minimizeAllowed && menuTooltip) menuTooltip->Hide();
  ShowAtOnce();
}

void CasinoWidgetButtonVerticalScrollingMenu::DisableInteraction() {
  // Stops only the arrows and the folding in Update. MaximizeMenu and MinimizeMenu do not look at
  // this flag, so code can still move the menu.
  isEnabled = false;
  openButton->Disable();
  closeButton->Disable();
}

void CasinoWidgetButtonVerticalScrollingMenu::EnableInteraction() {
  isEnabled = true;
  openButton->Enable();
  closeButton->Enable();
}

void CasinoWidgetButtonVerticalScrollingMenu::MaximizeMenu() {
  if (!Owner().ActiveInScene()) return;
  minimized = false;
  openButtonContainer->Hide();
  closeButtonContainer->Show();
  subMenuAnimator->Show();
}

void CasinoWidgetButtonVerticalScrollingMenu::MinimizeMenu() {
  if (!Owner().ActiveInScene()) return;
  minimized = true;
  closeButtonContainer->Hide();
  openButtonContainer->Show();
  subMenuAnimator->Hide();
  // Raised as the folding begins, whereas MenuMaximizedEvent waits until the column is fully
  // shown.
  MenuMinimizedEvent();
}

// A tap anywhere else folds it up.
void CasinoWidgetButtonVerticalScrollingMenu::Update() {
  CasinoWidgetButtonMenu::Update();
  // Taken and cleared before any return, so that a tap from this frame cannot keep the menu open
  // in a later one.
  const bool wasClicked = std::exchange(clickedThisFrame, false);
  if (!isEnabled || minimized || !minimizeAllowed || wasClicked || scrollingMenu->Scrolling()) return;
  if (Input::Released()) MinimizeMenu();
}

void CasinoWidgetButtonVerticalScrollingMenu::CloseButtonClickHandler(IAnalyticButton&) {
  clickedThisFrame = true;
  MinimizeMenu();
}

void CasinoWidgetButtonVerticalScrollingMenu::OpenButtonClickHandler(IAnalyticButton&) {
  clickedThisFrame = true;
  MaximizeMenu();
}

void CasinoWidgetButtonVerticalScrollingMenu::SubMenuHiddenHandler(Foundation::IVisualComponent&) {
  // The exchange marks the hint as given on the first folding, so later ones pass it by, even if
  // there was no tooltip to show.
  if (!std::exchange(menuTooltipShown, true) && menuTooltip) menuTooltip->Show();
}

}  // namespace Vorq::Casino
