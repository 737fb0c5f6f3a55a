#include "CarouselMenu.h"

#include "casino/views/Switch.h"
#include "engine/input/PointerDispatcher.h"

namespace Vorq::Casino {

using Foundation::GestureType;
using Foundation::IAnalyticButton;

static const Registered<CarouselMenuItem> registeredCarouselMenuItem;
static const Registered<CarouselMenu> registeredCarouselMenu;

void CarouselMenuItem::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("MenuText, Id", menuText, id);
}

void CarouselMenuItem::SetColor(Color color) {
  if (menuText) menuText->color = color;
}

void CarouselMenu::Describe(Fields& fields) {
  fields("Bounds, CarouselMenuItems, CenterSelection", bounds, carouselMenuItems, centerSelection);
  fields("GestureComponent, LeftArrowButton, RightArrowButton", gestureComponent, leftArrowButton, rightArrowButton);
  fields("MoveSpeed, TabSpacing", moveSpeed, tabSpacing);
  fields("SelectedColor, UnselectedColor", selectedColor, unselectedColor);
}

void CarouselMenu::OnCreated() {
  for (const auto& item : carouselMenuItems) item->ClickEvent.Add(this, &CarouselMenu::ItemClickHandler);
  if (leftArrowButton) leftArrowButton->ClickEvent.Add(this, &CarouselMenu::LeftArrowClickHandler);
  if (rightArrowButton) rightArrowButton->ClickEvent.Add(this, &CarouselMenu::RightArrowClickHandler);
  if (gestureComponent) gestureComponent->Gesture.Add(this, &CarouselMenu::GestureHandler);
  if (gestureComponent) gestureComponent->Tap.Add(this, &CarouselMenu::TapHandler);
  if (centerSelection) LayOut();
  ShowState();
}

void CarouselMenu::OnEnabled() {
  if (centerSelection) Turn(DistanceToCenter());
}

void CarouselMenu::OnDisabled() {
  isSliding = false;
  ShowState();
}

void CarouselMenu::SetMenuIds(const std::vector<std::string>& ids) {
  for (size_t i = 0; i < std::min(ids.size(), carouselMenuItems.size()); ++i) carouselMenuItems[i]->SetId(ids[i]);
}

CarouselMenuItem* CarouselMenu::Find(const std::string& id) const {
  const auto found = std::find_if(carouselMenuItems.begin(), carouselMenuItems.end(),
                                  [&](const auto& item) { return item->Id() == id; });
  return found == carouselMenuItems.end() ? nullptr : found->Get();
}

void CarouselMenu::SelectMenuItem(const std::string& id) {
  if (!Find(id)) return;
  SelectMenuItem(id, true);
  MenuItemSelectedEvent(id);
}

void CarouselMenu::SelectMenuItem(const std::string& id, bool animate) {
  CarouselMenuItem* const item = Find(id);
  if (!item) return;
  selectedMenuItem = item;
  isSliding = centerSelection && Running();
  if (isSliding && !animate) {
    Turn(DistanceToCenter());
    isSliding = false;
  }
  ShowState();
}

// What the player does

void CarouselMenu::Enable() {
  disabledState = false;
  ShowState();
}

void CarouselMenu::Disable() {
  disabledState = true;
  ShowState();
}

void CarouselMenu::ItemClickHandler(IAnalyticButton& item) {
  SelectMenuItem(std::string(dynamic_cast<CarouselMenuItem&>(item).Id()));
}

void CarouselMenu::SelectNeighbour(int step) {
  const int count = static_cast<int>(carouselMenuItems.size());
  for (int i = 0; i < count && !disabledState; ++i) {
    if (carouselMenuItems[static_cast<size_t>(i)] != selectedMenuItem) continue;
    const int neighbour = (i + step + count) % count;
    if (neighbour != i) SelectMenuItem(std::string(carouselMenuItems[static_cast<size_t>(neighbour)]->Id()));
    return;
  }
}

void CarouselMenu::GestureHandler(GestureType gesture) {
  if (gesture == GestureType::SwipeLeft) SelectNeighbour(1);
  if (gesture == GestureType::SwipeRight) SelectNeighbour(-1);
}

// The area for gestures may lie in front of the tabs and take their taps.
void CarouselMenu::TapHandler(const PointerEvent& event) {
  if (isSliding) return;
  for (const auto& object : PointerDispatcher::ObjectsAt(event.position)) {
    const auto item = object ? object->Get<CarouselMenuItem>() : nullptr;
    if (!item) continue;
    item->PlayClickAudio();
    if (!disabledState) SelectMenuItem(std::string(item->Id()));
    return;
  }
}

// Nothing can be tapped while the tabs slide, and the selected one not at all.
void CarouselMenu::ShowState() {
  for (const auto& item : carouselMenuItems) {
    const bool isSelected = item == selectedMenuItem && !isSliding;
    item->SetColor(isSelected ? selectedColor : unselectedColor);
    Allow(item, !disabledState && !isSliding && !isSelected);
  }
  for (const auto& arrow : {leftArrowButton, rightArrowButton}) Allow(arrow, !disabledState);
}

// The ring

// The first one begins in the middle.
void CarouselMenu::LayOut() {
  if (carouselMenuItems.empty() || !bounds) return;
  if (!selectedMenuItem) selectedMenuItem = carouselMenuItems.front();
  float x = bounds->localPosition.x - carouselMenuItems.front()->Width() / 2;
  for (const auto& item : carouselMenuItems) {
    item->Owner().localPosition.x = x;
    x += item->Width() + tabSpacing;
  }
  Turn(0);
}

float CarouselMenu::DistanceToCenter() const {
  if (!selectedMenuItem || !bounds) return 0;
  const SceneObject& selected = selectedMenuItem->Owner();
  return bounds->localPosition.x - selected.localPosition.x - selectedMenuItem->Width() / 2;
}

void CarouselMenu::Turn(float distance) {
  float length = 0;
  for (const auto& item : carouselMenuItems) length += item->Width() + tabSpacing;
  const Rect menu = Owner().EnsureRect().LocalRect();
  for (const auto& item : carouselMenuItems) {
    float& x = item->Owner().localPosition.x;
    x += distance;
    while (distance >= 0 && x > menu.max.x) x -= length;
    while (distance < 0 && x < menu.min.x) x += length;
  }
}

void CarouselMenu::Update() {
  if (!isSliding) return;
  const float rest = DistanceToCenter(), step = moveSpeed * 60 * Clock::FrameTime();
  Turn(std::clamp(rest, -step, step));
  if (std::abs(rest) > step) return;
  isSliding = false;
  ShowState();
}

}  // namespace Vorq::Casino
