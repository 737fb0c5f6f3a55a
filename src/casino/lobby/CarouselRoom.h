#pragma once

#include "CarouselControls.h"
#include "HorizontalCarouselItemsList.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// Pictures behind the tiles that follow them more slowly, as if they were far away.
class BackgroundLayer final : public Component {
 public:
  void Describe(Fields& fields) override;
  void TranslateX(float step);

 private:
  std::vector<Ref<SceneObject>> tiles;
  float speed = 0;  // as a share of that of the room's tiles
  float reach = 0;  // how far they may leave their places, unless it is 0
  float way = 0;    // that they have gone
};

// The background of a room, in layers that are not all equally far away.
class BackgroundPanel final : public Component {
 public:
  void Describe(Fields& fields) override { fields("_layers", layers); }
  void TranslateX(float step);

 private:
  std::vector<Ref<BackgroundLayer>> layers;
};

// One room of the lobby: its background, its music, and the strip with its tiles. The margins around the tiles depend
// on the shape of the screen.
class CarouselRoom final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void Init(const CarouselRoomData& carouselData);
  void SetItems(const CarouselItems& items);
  CarouselRoomType RoomType() const { return roomType; }
  HorizontalCarouselItemsList& ItemsList() const { return *carouselItemsList; }
  Rect CarouselItemBounds() const;  // in the world
  void UpdateBounds();

  // Only the room that is shown is attached to the controls.
  void AttachControlPanel(const Ref<CarouselControls>& controls);
  void DetachControlPanel();

  using AnimatedComponent::Show;
  void Show() override;

 protected:
  void OnRectChanged() override { UpdateBounds(); }

 private:
  struct Layout {
    glm::vec2 AspectRatio{16, 9};
    float PaddingTop = 0, PaddingBottom = 0, PaddingLeft = 0, PaddingRight = 0;

    void Describe(Fields& fields) { fields(NAMED(AspectRatio, PaddingTop, PaddingBottom, PaddingLeft, PaddingRight)); }
    float Ratio() const { return AspectRatio.x / AspectRatio.y; }
  };

  RectTransform& Bounds() const { return carouselBounds ? *carouselBounds : Owner().EnsureRect(); }
  const Layout& CurrentLayout() const;
  void ShowArrows();
  void ShowPage();
  void TurnTo(int page);
  void NavigationArrowHandler(CarouselNavigationArrow arrow);
  void ScrollHandler(float step);

  Ref<SceneObject> backgroundContainer, foregroundContainer, screenTransition;
  Ref<RectTransform> carouselBounds;  // within which the player sees the tiles; else the room's own
  Ref<HorizontalCarouselItemsList> carouselItemsList;
  Ref<BackgroundPanel> parallaxBackground;
  float backgroundReferenceHeight = 750, foregroundReferenceHeight = 750, referenceWidth = 1334;
  std::vector<Layout> carouselLayout;

  CarouselRoomType roomType = CarouselRoomType::Lobby;
  Ref<CarouselControls> carouselControls;
  Rect itemBounds;      // in the room's own space
  int currentPage = 0;  // or the one to which the strip is on its way
};

}  // namespace Vorq::Casino
