#pragma once

#include "casino/menus/ScrollingMenu.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/views/ReversableAnimatedComponent.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Holds the buttons of the features. This one is the lobby's footer.
class CasinoWidgetButtonMenu : public Foundation::ReversableAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  SceneObject& MenuContainer() const { return *menuContainer; }

 private:
  Ref<SceneObject> menuContainer;
};

// The column of buttons beside a game. In the lobby it is folded up behind a button of its own, and folds up again when
// the player taps anywhere else.
class CasinoWidgetButtonVerticalScrollingMenu : public CasinoWidgetButtonMenu, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  bool Minimized() const { return minimized; }
  // Whether it folds up at all. Holds from the next time on that it is shown.
  void AllowMinimize(bool allowMinimize) { minimizeAllowed = allowMinimize; }
  void MaximizeMenu();
  void MinimizeMenu();
  // Meanwhile it neither opens nor folds up when it is tapped.
  void DisableInteraction();
  void EnableInteraction();
  // For whoever takes a tap that the menu does not see.
  void PreventAutoMinimizeThisFrame() { clickedThisFrame = true; }

  using CasinoWidgetButtonMenu::Show;
  void Show(bool autoHide) override;

  // Those of the list in it.
  void ResetMenuPosition() { scrollingMenu->ResetMenuPosition(); }
  void UpdateMenuLayout(bool resetPosition) { scrollingMenu->UpdateMenuLayout(resetPosition); }
  float ScrollToIndex(int index, float duration) { return scrollingMenu->ScrollToIndex(index, duration); }

  Event<> MenuMaximizedEvent;
  Event<> MenuMinimizedEvent;  // or about to be: it begins to fold up
  Event<> MenuItemsChangedPositionEvent;

 protected:
  void OnCreated() override;
  void Update() override;
  void OnPointerClick(const PointerEvent&) override { clickedThisFrame = true; }

 private:
  void ShowAtOnce();
  void CloseButtonClickHandler(Foundation::IAnalyticButton& button);
  void OpenButtonClickHandler(Foundation::IAnalyticButton& button);
  void SubMenuShownHandler(Foundation::IVisualComponent&) { MenuMaximizedEvent(); }
  void SubMenuHiddenHandler(Foundation::IVisualComponent& menu);
  void MenuScrollCompleteHandler() { MenuItemsChangedPositionEvent(); }

  Ref<Foundation::AnalyticButton> closeButton, openButton;
  Ref<Foundation::AnimatedComponent> closeButtonContainer, openButtonContainer, subMenuAnimator;
  Ref<Foundation::SelfClosingAnimatedComponent> menuTooltip;  // a hint, the first time that the menu folds up
  Ref<VerticalScrollingMenu> scrollingMenu;
  bool clickedThisFrame = false;
  bool menuTooltipShown = false;
  bool minimizeAllowed = true;
  bool minimized = true;
  bool isEnabled = true;
};

}  // namespace Vorq::Casino
