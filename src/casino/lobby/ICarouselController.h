#pragma once

#include "CarouselItemData.h"
#include "casino/panels/ICasinoComponentController.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"

namespace Vorq::Casino {

// The lobby itself: its rooms, through which the player walks, with a tile for every game and offer.
class ICarouselController : public virtual ICasinoComponentController, public Single<ICarouselController> {
 public:
  virtual bool HasRooms() const = 0;            // unless nothing of the lobby could be built
  virtual Rect CarouselItemBounds() const = 0;  // in the world
  virtual bool TutorialActive() const = 0;
  virtual void StartCarouselTutorial() = 0;

  virtual void SwitchRoom(CarouselRoomType roomId) = 0;
  virtual void MoveTo(const std::string& itemId, bool animate) = 0;
  virtual void RemoveItem(const std::string& itemId) = 0;
  // The tile of a game shows how far the game has come.
  virtual void ShowSlotItemLoadingAnimation(const std::string& gameId) = 0;
  virtual void FinalizeSlotItemLoadingAnimation(const std::string& gameId) = 0;
  virtual void ResetSlotItemState(const std::string& itemId) = 0;

  virtual void SetCarouselMusicVolume(float volume, float duration, bool restartPlayback) = 0;

  Event<const Counted<CarouselItemData>&> CarouselItemSelectEvent;
  Event<const std::string& /*gameId*/, AdType> CarouselItemWatchAdEvent;  // a tile offers an advert for its game
  Event<CarouselRoomType> ChangeRoomEvent;
  Event<> TutorialCompleteEvent;
};

}  // namespace Vorq::Casino
