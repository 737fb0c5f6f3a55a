#pragma once

#include "foundation/buttons/AnalyticButton.h"
#include "foundation/buttons/GestureComponent.h"

namespace Vorq::Casino {

// A tab of a CarouselMenu. Its pivot is at its left edge.
class CarouselMenuItem final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override;

  const std::string& Id() const { return id; }
  void SetId(const std::string& value) { id = value; }
  std::string DisplayName() const { return menuText ? menuText->text : ""; }
  float Width() const { return Owner().EnsureRect().Size().x; }
  void SetColor(Color color);
  void PlayClickAudio() { audioDown.Play(); }

 private:
  Ref<Label> menuText;
  std::string id;
};

// A ring of tabs, such as the pages of the store. The selected one slides to the middle, and what leaves the menu on
// one side comes back on the other.
class CarouselMenu final : public Component {
 public:
  void Describe(Fields& fields) override;

  // As many as there are tabs.
  void SetMenuIds(const std::vector<std::string>& ids);
  // As if the player had tapped the tab.
  void SelectMenuItem(const std::string& id);
  // For those who know already. While the menu is out of sight there is no slide.
  void SelectMenuItem(const std::string& id, bool animate);

  void Enable();
  void Disable();

  Event<const std::string&> MenuItemSelectedEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  CarouselMenuItem* Find(const std::string& id) const;
  void SelectNeighbour(int step);
  void ItemClickHandler(Foundation::IAnalyticButton& item);
  void LeftArrowClickHandler(Foundation::IAnalyticButton&) { SelectNeighbour(-1); }
  void RightArrowClickHandler(Foundation::IAnalyticButton&) { SelectNeighbour(1); }
  void GestureHandler(Foundation::GestureType gesture);
  void TapHandler(const PointerEvent& event);

  void LayOut();
  // How far the selected tab is from the middle.
  float DistanceToCenter() const;
  void Turn(float distance);
  void ShowState();

  Ref<SceneObject> bounds;  // in whose middle the selected tab stands
  std::vector<Ref<CarouselMenuItem>> carouselMenuItems;
  Ref<Foundation::GestureComponent> gestureComponent;
  Ref<Foundation::AnalyticButton> leftArrowButton, rightArrowButton;
  bool centerSelection = false;
  float moveSpeed = 10;  // a 60th of a second
  float tabSpacing = 30;
  Color selectedColor, unselectedColor{1, 1, 1, 0.5f};

  Ref<CarouselMenuItem> selectedMenuItem;
  bool isSliding = false;
  bool disabledState = false;
};

}  // namespace Vorq::Casino
