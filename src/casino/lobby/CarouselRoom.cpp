#include "CarouselRoom.h"

namespace Vorq::Casino {

static const Registered<CarouselRoom> registeredCarouselRoom;
static const Registered<BackgroundLayer> registeredBackgroundLayer;

void BackgroundLayer::TranslateX(float step) {
  float& x = Owner().localPosition.x;
  x = std::clamp(x + speed * step, -reach, reach);
}

void CarouselRoom::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(backgroundContainer, foregroundContainer, carouselItemsList, parallaxBackground));
  fields(NAMED(backgroundReferenceHeight, foregroundReferenceHeight, referenceWidth, carouselLayout));
}

void CarouselRoom::Init(const CarouselRoomData& carouselData) {
  roomType = carouselData.RoomType;
  carouselItemsList->OnUpdate.Add(this, &CarouselRoom::ScrollHandler);
  carouselItemsList->SetDataModel(carouselData.RoomItems);
  UpdateBounds();
  carouselItemsList->ResetPositions();
}

void CarouselRoom::Show() {
  carouselItemsList->ResetPositions();
  AnimatedComponent::Show();
}

void CarouselRoom::ScrollHandler(float step) {
  for (const auto& layer : parallaxBackground) layer->TranslateX(step);
}

// The layouts

// The one made for the narrowest screen that is at least as wide as this one; else the widest.
const CarouselRoom::Layout& CarouselRoom::CurrentLayout() const {
  static const Layout plain;
  const glm::vec2 size = Owner().Rect()->Size();
  const float ratio = size.x / size.y - 0.005f;
  const Layout* best = carouselLayout.empty() ? &plain : &carouselLayout[0];
  for (const Layout& layout : carouselLayout) {
    const bool fits = layout.Ratio() >= ratio, bestFits = best->Ratio() >= ratio;
    const bool isCloser = fits ? layout.Ratio() < best->Ratio() : layout.Ratio() > best->Ratio();
    if (fits == bestFits ? isCloser : fits) best = &layout;
  }
  return *best;
}

// The background fills the height of the room, and the tiles what the bars above and below them leave.
void CarouselRoom::UpdateBounds() {
  const glm::vec2 size = Owner().EnsureRect().Size();
  const Layout& layout = CurrentLayout();
  const float scale = size.x / referenceWidth;
  const float top = scale * layout.PaddingTop, bottom = scale * layout.PaddingBottom;
  const float height = size.y - top - bottom;
  if (size.x <= 0 || height <= 0) return;
  if (backgroundContainer) backgroundContainer->localScale = glm::vec3(size.y / backgroundReferenceHeight);
  const float tileScale = height / foregroundReferenceHeight;
  foregroundContainer->localScale = {tileScale, tileScale, 1};
  foregroundContainer->localPosition.y = (bottom - top) / 2;

  if (carouselControls) carouselControls->UpdateBounds();
  const float menu = carouselControls ? carouselControls->LeftMenuWidth() : 0;
  itemBounds = {{menu - size.x / 2, bottom - size.y / 2}, {size.x / 2, size.y / 2 - top}};
  const glm::vec2 half = size / 2.0f / tileScale;
  const Rect tiles{{itemBounds.min.x / tileScale + layout.PaddingLeft, -half.y},
                   {half.x - layout.PaddingRight, half.y}};
  carouselItemsList->UpdateBounds({-half, half}, tiles);
  ShowPage();
  ShowArrows();
}

Rect CarouselRoom::CarouselItemBounds() const {
  return {glm::vec2(Owner().ToWorld({itemBounds.min, 0})), glm::vec2(Owner().ToWorld({itemBounds.max, 0}))};
}

// The controls

void CarouselRoom::AttachControlPanel(const Ref<CarouselControls>& controls) {
  if (!controls) return;
  DetachControlPanel();
  carouselControls = controls;
  carouselItemsList->OnBoundProxUpdate.Add(this, &CarouselRoom::ShowArrows);
  carouselItemsList->OnSettled.Add(this, &CarouselRoom::ShowPage);
  controls->NavigationArrowClickedEvent.Add(this, &CarouselRoom::NavigationArrowHandler);
  controls->CarouselPageSelectedEvent.Add(this, &CarouselRoom::TurnTo);
  UpdateBounds();
}

void CarouselRoom::DetachControlPanel() {
  if (!carouselControls) return;
  carouselItemsList->OnBoundProxUpdate.Remove(this, &CarouselRoom::ShowArrows);
  carouselItemsList->OnSettled.Remove(this, &CarouselRoom::ShowPage);
  carouselControls->NavigationArrowClickedEvent.Remove(this, &CarouselRoom::NavigationArrowHandler);
  carouselControls->CarouselPageSelectedEvent.Remove(this, &CarouselRoom::TurnTo);
  carouselControls = nullptr;
}

void CarouselRoom::ShowArrows() {
  if (!carouselControls) return;
  const BoundProximity near = carouselItemsList->GetProximityBound();
  const bool hasPages = near != BoundProximity::Both;
  carouselControls->ShowNavigationArrows(hasPages && near != BoundProximity::Start,
                                         hasPages && near != BoundProximity::End);
}

void CarouselRoom::ShowPage() {
  if (!carouselControls) return;
  carouselControls->SetPageCount(carouselItemsList->GetPageCount());
  carouselControls->SelectPage(carouselItemsList->GetCurrentPage());
}

void CarouselRoom::TurnTo(int page) {
  const int lastPage = std::max(0, carouselItemsList->GetPageCount() - 1);
  page = std::clamp(page, 0, lastPage);
  carouselItemsList->SetCurrentPage(page);
  if (carouselControls) carouselControls->SelectPage(page);
}

void CarouselRoom::NavigationArrowHandler(CarouselNavigationArrow arrow) {
  const int page = carouselItemsList->GetCurrentPage();
  switch (arrow) {
    case CarouselNavigationArrow::Left:
      return TurnTo(page - 1);
    case CarouselNavigationArrow::LeftEdge:
      return TurnTo(0);
    case CarouselNavigationArrow::Right:
      return TurnTo(page + 1);
    case CarouselNavigationArrow::RightEdge:
      return TurnTo(carouselItemsList->GetPageCount() - 1);
  }
}

}  // namespace Vorq::Casino
