/*
 * Lays a room's tiles out in columns, divides these into pages and moves all of it as one strip.
 * SetDataModel makes the tiles, LayOut gives them columns, SpreadColumns places the columns and
 * CalculatePagination finds the pages; PlaceAt then turns contentX into the positions of the
 * tiles. Drags, flings, page turns and the wheel set a spring through Pull, and Update adds the
 * spring's steps to contentX, while jumps call PlaceAt directly. The columns have to be placed
 * before contentX is clamped, because both rests depend on contentWidth.
 */
#include "HorizontalCarouselItemsList.h"

#include "CarouselTiles.h"
#include "engine/input/Input.h"
#include "engine/math/Easing.h"
#include "engine/ui/CanvasPoint.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;

static const Registered<HorizontalCarouselItemsList> registeredHorizontalCarouselItemsList;

static constexpr float DragAnimSmoothTime = 0.02f;
static constexpr float EndDragAnimSmoothTime = 0.15f;
static constexpr float EndDragAnimStepSize = 8.5f;  // how much farther than the finger a fling goes
static constexpr float OverthrowFriction = 0.25f;
static constexpr float PageFlipSmoothTime = 0.2f;
static constexpr float leastStep = 0.001f;
static constexpr float Tolerance = 1;  // when lengths are compared

// The tiles

static std::string PlaceholderOf(const std::string& iconSize) {
  if (iconSize == CarouselItem::HalfIconSize) return "_1x1";
  if (iconSize == CarouselItem::DefaultIconSize) return "_1x2";
  return iconSize == CarouselItem::DoubleIconSize ? "_2x2" : "";
}

void HorizontalCarouselItemsList::SetDataModel(const CarouselItems& dataModel) {
  // Taken while the old tiles still exist, so that GoOnFrom can put the same tile back at the same
  // distance from the edge.
  const Sight before = InSight();
  for (const Tile& tile : tiles) tile.view->Owner().Destroy();
  tiles.clear();
  bool isAlone = false;             // a tile of half the height, in its column
  std::optional<size_t> wholeTile;  // the last one since then, before which the next half one comes forward
  for (const auto& data : dataModel) {
    const auto view = CreateCarouselItem(data, Owner(), PlaceholderOf(data->IconSize));
    if (!view) {
      Platform::Log::Error("Unable to find carousel item " + data->AssetData.AssetId());
      continue;
    }
    if (!isEnabled) view->Deactivate();
    const bool isHalf = view->IconSize() == CarouselItem::HalfIconSize;
    if (isHalf) isAlone = !isAlone;
    // With half A, whole B, half C, B is noted as place 1 and C is inserted there. The order
    // becomes A, C, B, and LayOut can put C below A instead of leaving a gap.
    if (!isHalf && isAlone) wholeTile = tiles.size();
    const size_t place = isHalf ? std::exchange(wholeTile, {}).value_or(tiles.size()) : tiles.size();
    tiles.insert(tiles.begin() + static_cast<std::ptrdiff_t>(place), {view});
  }
  ICasinoAssetBundleManager::Instance()->BackgroundAssetBundleLoadCompleteEvent.AddUnique(
      this, &HorizontalCarouselItemsList::BackgroundItemLoadedHandler);
  LayOut();
  GoOnFrom(before);
}

void HorizontalCarouselItemsList::BackgroundItemLoadedHandler(const std::string& assetBundleId, bool success) {
  if (!success) return;
  for (Tile& tile : tiles) {
    const Ref<CarouselItem> view = tile.view;  // what has been replaced is still below the list until the frame ends
    for (const CarouselItemLoading* const loading : view->Owner().AllBelow<CarouselItemLoading>(true)) {
      const Ref<CarouselItem> real = ReplaceLoadingItem(*loading, assetBundleId);
      if (real && !isEnabled) real->Deactivate();
      // A waiting tile may also be nested in another one. The list's own entry changes only if the
      // entry itself was waiting.
      if (real && view.Get() == loading) tile.view = real;
    }
  }
  // The real tile may have another width than its placeholder, so columns and pages are worked out
  // again.
  LayOut();
}

void HorizontalCarouselItemsList::RemoveItem(const std::string& itemId) {
  const size_t count = tiles.size();
  std::erase_if(tiles, [&](const Tile& tile) {
    const bool isIt = tile.view->Id() == itemId;
    if (isIt) tile.view->Owner().Destroy();
    return isIt;
  });
  if (tiles.size() != count) LayOut();
}

void HorizontalCarouselItemsList::Activate() {
  isEnabled = true;
  for (const Tile& tile : tiles) tile.view->Activate();
}

void HorizontalCarouselItemsList::Deactivate() {
  isEnabled = false;
  for (const Tile& tile : tiles) tile.view->Deactivate();
}

// A tile with several games stands for each of them.
static bool Matches(const CarouselItem& tile, const std::string& itemId) {
  const auto collection = tile.CarouselItemData().As<CarouselSlotCollectionItemData>();
  return collection ? collection->ContainsItem(itemId) : tile.Id() == itemId;
}

CarouselItem* HorizontalCarouselItemsList::GetSingleItem(const std::string& itemId) const {
  CarouselItem* nearest = nullptr;
  // Positions count from the middle of the list. PlaceAt moves hidden tiles too, so their
  // distances are valid as well.
  const auto distance = [](const CarouselItem& tile) { return std::abs(tile.Owner().localPosition.x); };
  for (const Tile& tile : tiles) {
    if (Matches(*tile.view, itemId) && (!nearest || distance(*tile.view) < distance(*nearest))) nearest = &*tile.view;
  }
  return nearest;
}

// The layout

void HorizontalCarouselItemsList::LayOut() {
  columns.clear();
  bool hasRoomBelow = false;  // a tile of half the height stands alone at the top of the last column
  for (Tile& tile : tiles) {
    const float width = tile.view->ItemWidth();
    const bool isHalf = tile.view->IconSize() == CarouselItem::HalfIconSize;
    const bool isBelow = isHalf && hasRoomBelow;
    if (!isBelow) columns.push_back({width});
    tile.column = columns.size() - 1;
    hasRoomBelow = isHalf && !isBelow;
    tile.halfWidth = width / 2;
    // Of two half tiles 200 wide, the first sits 100 above itemOffsetY and the second 100 below
    // it.
    tile.view->Owner().localPosition.y = itemOffsetY + (!isHalf ? 0 : isBelow ? -width / 2 : width / 2);
  }
  SpreadColumns();
  // The strip may have become shorter, which would leave contentX beyond its new right rest.
  PlaceAt(std::clamp(contentX, RightRest(), LeftRest()));
}

// With columns of 200, a spacing of 20 and 650 to fill, three columns need 640 and a fourth would
// need 860, so the result is 640.
float HorizontalCarouselItemsList::WidthOfWholeColumns(float within) const {
  float width = 0;
  for (const Column& column : columns) {
    const float wider = width + (width > 0 ? itemSpacing : 0) + column.width;
    if (wider > within) break;
    width = wider;
  }
  return width;
}

// The last whole column of a page ends where the page does.
void HorizontalCarouselItemsList::SpreadColumns() {
  const auto place = [this](float spacing) {
    float left = 0;
    for (Column& column : columns) {
      column.left = left;
      left = column.Right() + spacing;
    }
  };
  // The plain spacing comes first, to count the columns that fit. On a page of 700, columns of 200
  // with a spacing of 20 end at 200, 420, 640 and 860, so three are whole. The 60 left over go
  // into two gaps, which grow to 50, and the third column ends at 700.
  place(itemSpacing);
  const float pageWidth = tileArea.Size().x + Tolerance;
  const auto whole = static_cast<size_t>(
      std::count_if(columns.begin(), columns.end(), [&](const Column& column) { return column.Right() <= pageWidth; }));
  // A single whole column has no gap to widen, and would mean a division by zero. If all columns
  // fit, LeftRest centres the strip instead.
  if (whole > 1 && whole < columns.size()) {
    place(itemSpacing + (tileArea.Size().x - columns[whole - 1].Right()) / static_cast<float>(whole - 1));
  }
  contentWidth = columns.empty() ? 0 : columns.back().Right();
  for (Tile& tile : tiles) {
    if (tile.column >= columns.size()) continue;  // a damaged one has no place
    tile.x = columns[tile.column].left + columns[tile.column].width / 2;
  }
  CalculatePagination();
}

void HorizontalCarouselItemsList::CalculatePagination() {
  pagePositions.clear();
  if (columns.empty()) return;
  pagePositions.push_back(0);
  for (const Column& column : columns) {
    const float page = pagePositions.back();
    // A page begins with the first column that the page before cannot show whole. Five columns at
    // 0, 250, 500, 750 and 1000, each 200 wide, give a page of 700 the beginnings 0 and 750. The
    // first condition keeps a column wider than the page from beginning a second page at the same
    // place.
    if (column.left > page && column.Right() > page + tileArea.Size().x + Tolerance)
      pagePositions.push_back(column.left);
  }
}

void HorizontalCarouselItemsList::UpdateBounds(const Rect& screen, const Rect& tilesFrom) {
  // Measured against the old area, before the new one replaces it.
  const Sight before = InSight();
  screenArea = screen;
  tileArea = tilesFrom;
  Owner().EnsureRect().SetSize(0, screen.Size().x);
  SpreadColumns();
  isMoving = isTurningPage = false;
  PlaceAt(std::clamp(contentX, RightRest(), LeftRest()));
  GoOnFrom(before);
}

HorizontalCarouselItemsList::Sight HorizontalCarouselItemsList::InSight() const {
  for (const Tile& tile : tiles) {
    const float fromEdge = contentX + tile.x - tile.halfWidth - tileArea.min.x;
    if (fromEdge > -Tolerance) return {tile.view->Id(), fromEdge};
  }
  return {};
}

void HorizontalCarouselItemsList::GoOnFrom(const Sight& sight) {
  const auto tile = std::ranges::find_if(tiles, [&](const Tile& each) { return each.view->Id() == sight.tile; });
  if (tile == tiles.end()) return;
  // Solves the equation of InSight for contentX, with the tile's new place and width. Near the
  // ends the rests win over the old distance.
  PlaceAt(std::clamp(tileArea.min.x + sight.fromEdge + tile->halfWidth - tile->x, RightRest(), LeftRest()));
  OnSettled();
}

void HorizontalCarouselItemsList::ResetPositions() {
  isMoving = isTurningPage = false;
  PlaceAt(LeftRest());
}

// Does not clamp, since Update lets the strip go beyond its ends; other callers pass a place
// between the rests.
void HorizontalCarouselItemsList::PlaceAt(float x) {
  contentX = x;
  for (const Tile& tile : tiles) {
    SceneObject& object = tile.view->Owner();
    const float middle = contentX + tile.x;
    // The gap between the tile and the screen, negative while they overlap. On a screen from -400
    // to 400, a tile with its middle at 550 and a half width of 100 is 50 away: it is switched
    // off, but its picture is prepared, as it is less than a screen away.
    const float fromScreen = std::max(screenArea.min.x - middle, middle - screenArea.max.x) - tile.halfWidth;
    object.localPosition.x = middle;
    object.SetActive(fromScreen < 0);
    const Image* const picture = object.Get<Image>();
    if (fromScreen >= 0 && fromScreen < screenArea.Size().x && picture && picture->sprite) picture->sprite->Prepare();
  }
  const auto nearBy = GetProximityBound();
  // The new value is stored before the event, which is sent only on a change.
  if (std::exchange(proximity, nearBy) != nearBy) OnBoundProxUpdate();
}

// The pages

BoundProximity HorizontalCarouselItemsList::GetProximityBound() const {
  if (GetPageCount() < 2) return BoundProximity::Both;
  const float fromStart = LeftRest() - contentX, fromEnd = contentX - RightRest();
  // With a first column of 200 and a spacing of 20, an end is near within 180. Two pages imply at
  // least one column, so front() is valid here.
  if (std::min(fromStart, fromEnd) > columns.front().width - itemSpacing) return BoundProximity::None;
  return fromStart < fromEnd ? BoundProximity::Start : BoundProximity::End;
}

int HorizontalCarouselItemsList::GetCurrentPage() const {
  // Goal() makes the page change as soon as a slide begins. The search runs from the last page
  // down, because that page may stop short of its first column, at RightRest().
  int page = std::max(0, GetPageCount() - 1);
  while (page > 0 && Goal() > PageRest(page) + 1) --page;
  return page;
}

void HorizontalCarouselItemsList::SetCurrentPage(int pageNumber) {
  if (pageNumber >= 0 && pageNumber < GetPageCount()) Move(PageRest(pageNumber) - contentX);
}

// The motion

// Lets a spring pull the strip from one place to another.
void HorizontalCarouselItemsList::Pull(float from, float to, float time) {
  springPosition = from;
  springTarget = to;
  smoothTime = time;
  // A strip that fits into the page never starts to move.
  isMoving = ExtendsOffScreen();
}

void HorizontalCarouselItemsList::Move(float distance) {
  if (IsDragged()) return;
  springVelocity = 0;
  // The spring runs from 0 to the distance, and contentX takes over its steps. A drag has
  // precedence over this.
  Pull(0, distance, PageFlipSmoothTime);
  isTurningPage = isMoving;
}

// A column for every notch.
void HorizontalCarouselItemsList::FollowWheel() {
  if (Input::Wheel() == 0 || !isEnabled || IsDragged() || IsOnItsWay() || columns.empty()) return;
  const float step = columns.size() > 1 ? columns[1].left : columns.front().width;
  // Counted from the goal and not from the present place, so that quick notches add up.
  const float goal = Goal() + Input::Wheel() * step;
  isTurningPage = false;
  Pull(0, std::clamp(goal, RightRest(), LeftRest()) - contentX, PageFlipSmoothTime);
}

// Beyond either end the strip follows at a quarter of the way, and comes back when it is let go.
void HorizontalCarouselItemsList::Update() {
  FollowWheel();
  if (!isMoving || Clock::FrameTime() <= 0) return;
  const float left = LeftRest(), right = RightRest();
  float friction = 1;
  // Holds only beyond an end and while the strip does not already move back. A finger that pulls
  // it back therefore moves it at full rate.
  if ((contentX > left && lastStep >= 0) || (contentX < right && lastStep <= 0)) {
    if (IsDragged()) {
      friction = OverthrowFriction;
    } else {
      // Aims the spring at the rest: 40 beyond the left one, the target lies 40 before the
      // spring's position.
      springTarget = springPosition + (contentX > left ? left : right) - contentX;
    }
  }
  const float next = SmoothDamp(springPosition, springTarget, springVelocity, smoothTime, Clock::FrameTime());
  // Friction slows the strip but not the spring, which must keep up with the finger: a spring step
  // of 40 moves the strip by 10.
  lastStep = friction * (next - springPosition);
  springPosition = next;
  isMoving = IsDragged() || std::abs(lastStep) > leastStep;
  PlaceAt(contentX + lastStep);
  if (!isTurningPage) OnUpdate(lastStep);
  // Read again after the events, as a handler may have set the strip moving or stopped it. The
  // flags are cleared before OnSettled, so its handlers find the strip at rest.
  if (isMoving) return;
  isTurningPage = false;
  OnSettled();
}

void HorizontalCarouselItemsList::OnDisabled() {
  // The end of the drag may not arrive any more, and a finger still noted would block later drags
  // and page turns.
  finger = -1;
  isMoving = isTurningPage = false;
}

void HorizontalCarouselItemsList::ScrollTo(const std::string& itemId) {
  const CarouselItem* const tile = GetSingleItem(itemId);
  if (!tile) return;
  // Taking the tile's position from contentX would bring the tile to 0, the middle. Move wants the
  // way there, not the place.
  Move(std::clamp(contentX - tile->Owner().localPosition.x, RightRest(), LeftRest()) - contentX);
}

bool HorizontalCarouselItemsList::IsInSight(const CarouselItem& tile) const {
  const float middle = tile.Owner().localPosition.x, half = tile.ItemWidth() / 2;
  return middle - half > tileArea.min.x - Tolerance && middle + half < tileArea.max.x + Tolerance;
}

void HorizontalCarouselItemsList::MoveTo(const std::string& itemId) {
  const CarouselItem* const tile = GetSingleItem(itemId);
  if (!tile || IsDragged() || IsInSight(*tile)) return;
  isMoving = isTurningPage = false;
  PlaceAt(std::clamp(contentX - tile->Owner().localPosition.x, RightRest(), LeftRest()));
  // Update reports only the end of a motion, so a jump has to report its own.
  OnSettled();
}

// The player's finger

float HorizontalCarouselItemsList::PointerX(const PointerEvent& event) const {
  return FromScreen(event.position, Owner()).x;
}

// A touch stops the strip.
void HorizontalCarouselItemsList::OnPointerDown(const PointerEvent& event) {
  if (IsDragged()) return;
  pressX = PointerX(event);
  // With its target at its position the spring has no way left to go. A page turn keeps its target
  // and finishes.
  if (!isTurningPage) springPosition = springTarget = pressX;
}

void HorizontalCarouselItemsList::OnPointerClick(const PointerEvent& event) {
  // A tap on a strip that still moves by more than 1 a frame only stops it and selects nothing.
  if (!isEnabled || IsDragged() || IsFlying() || !event.pressObject) return;
  const Ref<CarouselItem> tile = event.pressObject->GetAbove<CarouselItem>();
  if (tile && tile->OnItemClick()) OnItemSelect(Counted(tile->CarouselItemData()));
}

void HorizontalCarouselItemsList::OnBeginDrag(const PointerEvent& event) {
  if (!isEnabled || IsDragged() || IsOnItsWay()) return;
  finger = event.id;
  isTurningPage = false;
  // Starting from the point of the press makes up for the way the finger went before the drag was
  // recognised.
  Pull(pressX, PointerX(event), DragAnimSmoothTime);
}

void HorizontalCarouselItemsList::OnDrag(const PointerEvent& event) {
  if (event.id == finger) springTarget = PointerX(event);
}

void HorizontalCarouselItemsList::OnEndDrag(const PointerEvent& event) {
  if (event.id != finger) return;
  finger = -1;
  // The spring trails the finger, so this lead measures the speed. A finger 10 ahead sends the
  // strip 85 on, while one that has paused leaves almost nothing.
  const float ahead = PointerX(event) - springPosition;
  Pull(springPosition, springPosition + ahead * EndDragAnimStepSize, EndDragAnimSmoothTime);
  // Beyond an end the speed of the fling would carry the strip farther out before it returns.
  if (contentX > LeftRest() || contentX < RightRest()) springVelocity = 0;
}

}  // namespace Vorq::Casino
