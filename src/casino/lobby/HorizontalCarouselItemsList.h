#pragma once

#include "CarouselItem.h"
#include "engine/ui/LongList.h"

namespace Vorq::Casino {

// Which ends of the strip are near.
enum class BoundProximity { None, Start, End, Both };

// The tiles of a room in a strip that the player pulls along. The list stays where it is, and its tiles move.
//
// Two tiles of half the height share a column. As many columns as there is room for make a page, and spread over it.
class HorizontalCarouselItemsList : public Component, public virtual IPointerHandler, public virtual IFlyingList {
 public:
  void Describe(Fields& fields) override { fields(NAMED(itemOffsetY, itemSpacing)); }

  void SetDataModel(const CarouselItems& dataModel);
  void RemoveItem(const std::string& itemId);
  // What can be seen of the strip, and where it rests: all of it from left to right, in the list's own units.
  void UpdateBounds(const Rect& screen, const Rect& tiles);
  // What the first columns need, as many as fit into a width.
  float WidthOfWholeColumns(float within) const;
  // The first tile that can be seen whole, and where. Other tiles may come before it meanwhile, as that of the games
  // played last: whoever comes back from a game finds each one where it was.
  struct Sight {
    std::string tile;
    float fromEdge = 0;  // of the page
  };
  Sight InSight() const;
  void GoOnFrom(const Sight& sight);
  // Back to the beginning.
  void ResetPositions();
  void Activate();
  void Deactivate();

  // The tile of a game or offer that is nearest to the middle; nullptr when there is none.
  CarouselItem* GetSingleItem(const std::string& itemId) const;
  // Brings a tile to the middle, as far as the strip reaches: with the next frames, or at once if it is out of sight.
  void ScrollTo(const std::string& itemId);
  void MoveTo(const std::string& itemId);

  int GetPageCount() const { return static_cast<int>(pagePositions.size()); }
  // The one that is shown, or to which the strip is on its way.
  int GetCurrentPage() const;
  // Slides there. A new layout on the way stops it.
  void SetCurrentPage(int pageNumber);
  BoundProximity GetProximityBound() const;

  Event<const Counted<CarouselItemData>&> OnItemSelect;
  Event<float> OnUpdate;  // how far the player has moved the strip in this frame
  Event<> OnBoundProxUpdate;
  Event<> OnSettled;

  bool IsFlying() const override { return isMoving && std::abs(lastStep) > 1; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnDisabled() override;
  void Update() override;

 private:
  struct Tile {
    Ref<CarouselItem> view;
    size_t column = 0;
    float x = 0, halfWidth = 0;  // its middle, from the left end of the strip
  };
  struct Column {
    float width = 0, left = 0;
    float Right() const { return left + width; }
  };

  bool IsInSight(const CarouselItem& tile) const;  // as a whole
  void BackgroundItemLoadedHandler(const std::string& assetBundleId, bool success);
  void LayOut();
  void SpreadColumns();
  void CalculatePagination();
  // Puts the left end of the strip somewhere, and switches off the tiles that are out of sight.
  void PlaceAt(float x);
  void Pull(float from, float to, float time);
  void Move(float distance);
  void FollowWheel();
  bool ExtendsOffScreen() const { return contentWidth > tileArea.Size().x; }
  bool IsDragged() const { return finger >= 0; }
  bool IsOnItsWay() const { return isTurningPage && IsFlying(); }
  // Where the left end of the strip comes to rest.
  float Goal() const { return contentX + (isMoving ? springTarget - springPosition : 0); }
  // A short strip stands in the middle.
  float LeftRest() const { return tileArea.min.x + std::max(0.0f, tileArea.Size().x - contentWidth) / 2; }
  float RightRest() const { return std::min(LeftRest(), tileArea.max.x - contentWidth); }
  float PageRest(int page) const {
    return std::max(RightRest(), LeftRest() - pagePositions[static_cast<size_t>(page)]);
  }
  float PointerX(const PointerEvent& event) const;

  float itemOffsetY = 0, itemSpacing = 20;
  std::vector<Tile> tiles;
  std::vector<Column> columns;
  std::vector<float> pagePositions;  // of the columns with which the pages begin
  Rect screenArea, tileArea;
  float contentWidth = 0;
  float contentX = 0;  // the left end of the strip

  // The motion has a coordinate of its own: the place of the finger, or the way that is done. Its changes move the
  // strip.
  float springPosition = 0, springTarget = 0, springVelocity = 0, smoothTime = 0;
  float lastStep = 0;
  int finger = -1;   // that drags
  float pressX = 0;  // where it was put down
  BoundProximity proximity = BoundProximity::Both;
  bool isMoving = false, isEnabled = true;
  bool isTurningPage = false;  // the strip moves by itself, and is not to be stopped while one sees it move
};

}  // namespace Vorq::Casino
