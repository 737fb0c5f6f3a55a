#include "CarouselRoom.h"

namespace Vorq::Casino {

static const Registered<CarouselRoom> registeredCarouselRoom;
static const Registered<BackgroundPanel> registeredBackgroundPanel;
static const Registered<BackgroundLayer> registeredBackgroundLayer;

static constexpr float BackgroundReserve = 1.1f;  // for its movements
static constexpr float MostShrinking = 1.3f;      // of the tiles, to fit the width of the screen

void BackgroundLayer::Describe(Fields& fields) {
  fields("_tiles, _speed", tiles, speed);
  fields(NAMED(reach));
}

void BackgroundLayer::TranslateX(float step) {
  const float before = std::exchange(way, way + speed * step);
  if (reach > 0) way = std::clamp(way, -reach, reach);
  for (const auto& tile : tiles) tile->localPosition.x += way - before;
}

void BackgroundPanel::TranslateX(float step) {
  for (const auto& layer : layers) layer->TranslateX(step);
}

void CarouselRoom::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(backgroundContainer, foregroundContainer, screenTransition, carouselItemsList, parallaxBackground));
  fields(NAMED(backgroundReferenceHeight, foregroundReferenceHeight, referenceWidth, carouselLayout, carouselBounds));
}

void CarouselRoom::Init(const CarouselRoomData& carouselData) {
  roomType = carouselData.RoomType;
  carouselItemsList->OnUpdate.Add(this, &CarouselRoom::ScrollHandler);
  SetItems(carouselData.RoomItems);
  carouselItemsList->ResetPositions();
}

void CarouselRoom::SetItems(const CarouselItems& items) {
  carouselItemsList->SetDataModel(items);
  UpdateBounds();
}

void CarouselRoom::Show() {
  carouselItemsList->ResetPositions();
  AnimatedComponent::Show();
}

void CarouselRoom::ScrollHandler(float step) {
  if (parallaxBackground) parallaxBackground->TranslateX(step);
  ShowPage();  // the next arrow leads on from here
}

// The layouts

// The one made for the narrowest screen that is at least as wide as this one; else the widest.
const CarouselRoom::Layout& CarouselRoom::CurrentLayout() const {
  static const Layout plain;
  const glm::vec2 size = Bounds().Size();
  const float ratio = size.x / size.y - 0.005f;
  const Layout* best = carouselLayout.empty() ? &plain : &carouselLayout[0];
  for (const Layout& layout : carouselLayout) {
    const bool fits = layout.Ratio() >= ratio, bestFits = best->Ratio() >= ratio;
    const bool isCloser = fits ? layout.Ratio() < best->Ratio() : layout.Ratio() > best->Ratio();
    if (fits == bestFits ? isCloser : fits) best = &layout;
  }
  return *best;
}

// The background covers the room, and the tiles fill what the bars above and below them leave. They may be a little
// smaller when one more column fits then.
void CarouselRoom::UpdateBounds() {
  const glm::vec2 size = Bounds().Size();
  const Layout& layout = CurrentLayout();
  const float scale = size.x / referenceWidth;
  const float top = scale * layout.PaddingTop, bottom = scale * layout.PaddingBottom;
  const float height = size.y - top - bottom;
  if (size.x <= 0 || height <= 0) return;
  const float widthScale = BackgroundReserve * size.x / referenceWidth;
  for (const auto& behind : {backgroundContainer, screenTransition}) {
    if (behind) behind->localScale = glm::vec3(std::max(size.y / backgroundReferenceHeight, widthScale));
  }
  if (carouselControls) carouselControls->UpdateBounds();
  const float menu = carouselControls ? carouselControls->LeftMenuWidth() : 0;
  const float arrow = carouselControls ? carouselControls->ArrowWidth() : 0;
  itemBounds = {{menu - size.x / 2, bottom - size.y / 2}, {size.x / 2, size.y / 2 - top}};

  float tileScale = height / foregroundReferenceHeight;
  const float pageWidth = (itemBounds.Size().x - 2 * arrow) / tileScale - layout.PaddingLeft - layout.PaddingRight;
  const float wanted = carouselItemsList->WidthOfWholeColumns(pageWidth * MostShrinking);
  if (wanted > pageWidth) tileScale *= pageWidth / wanted;
  foregroundContainer->localScale = {tileScale, tileScale, 1};
  foregroundContainer->localPosition.y = (bottom - top) / 2;
  const glm::vec2 half = size / 2.0f / tileScale;
  const Rect tiles{{(itemBounds.min.x + arrow) / tileScale + layout.PaddingLeft, -half.y},
                   {half.x - arrow / tileScale - layout.PaddingRight, half.y}};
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
  currentPage = carouselItemsList->GetCurrentPage();
  if (!carouselControls) return;
  carouselControls->SetPageCount(carouselItemsList->GetPageCount());
  carouselControls->SelectPage(currentPage);
}

void CarouselRoom::TurnTo(int page) {
  const int lastPage = std::max(0, carouselItemsList->GetPageCount() - 1);
  currentPage = std::clamp(page, 0, lastPage);
  carouselItemsList->SetCurrentPage(currentPage);
  if (carouselControls) carouselControls->SelectPage(currentPage);
}

void CarouselRoom::NavigationArrowHandler(CarouselNavigationArrow arrow) {
  switch (arrow) {
    case CarouselNavigationArrow::Left:
      return TurnTo(currentPage - 1);
    case CarouselNavigationArrow::LeftEdge:
      return TurnTo(0);
    case CarouselNavigationArrow::Right:
      return TurnTo(currentPage + 1);
    case CarouselNavigationArrow::RightEdge:
      return TurnTo(carouselItemsList->GetPageCount() - 1);
  }
}

}  // namespace Vorq::Casino
