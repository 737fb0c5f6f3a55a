#pragma once

#include "CarouselRoom.h"
#include "ICarouselController.h"
#include "SlotItem.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "promos/RotatingPromoItemContainer.h"

namespace Vorq::Casino {

// Builds a view for every room that the model has, with the controls in front of them, and shows one room at a time.
class CarouselController : public CasinoComponentController, public virtual ICarouselController {
 public:
  bool HasRooms() const override { return !rooms.empty(); }
  Rect CarouselItemBounds() const override;
  bool TutorialActive() const override { return tutorialActive; }
  void StartCarouselTutorial() override;
  void SkipCarouselTutorial() { carouselControls->SkipTutorial(); }

  void SwitchRoom(CarouselRoomType roomId) override;
  void MoveTo(const std::string& itemId, bool animate) override;
  void RemoveItem(const std::string& itemId) override;
  void ShowSlotItemLoadingAnimation(const std::string& gameId) override;
  void FinalizeSlotItemLoadingAnimation(const std::string& gameId) override;
  void ResetSlotItemState(const std::string& itemId) override;
  void SetCarouselMusicVolume(float volume, float duration, bool restartPlayback) override;

  void SetActive(bool active) override;
  void DisableInteraction() override;
  void EnableInteraction() override;

 protected:
  const char* PanelId() const override { return "Fullscreen_BehindUI"; }
  void InitializeController() override;
  void PanelActive() override;

 private:
  void BuildCarousel();
  void BuildRoom(const CarouselRoomData& data);
  void ShowUnlockLevels();
  void RoomSelectedHandler(CarouselRoomType room);
  void RoomShownHandler(Foundation::IVisualComponent& room);
  void RoomItemsUpdateHandler(CarouselRoomType roomType, const CarouselItems& items);
  void ItemSelectedHandler(const Counted<CarouselItemData>& item) { CarouselItemSelectEvent(item); }
  void NetworkDataReceivedHandler(const INetworkData& message);
  void TutorialRoomHandler(CarouselRoomType room, bool lastStep);
  void TutorialEndHandler();
  void CardCollectHandler();
  void AdvertHandler();
  void DailyBonusCollectedHandler(const DailyBonusResultData& result);
  void DailyBonusPowerUpHandler(std::int64_t expirationTime);
  // Where promotions take turns, in all rooms.
  std::vector<Ref<RotatingPromoItemContainer>> PromoPanels() const;
  void ForceShowFirstPromoItem();
  // The tiles of a game in the room that is shown, also those that share a tile with others.
  std::vector<Ref<SlotItem>> GameTiles(const std::string& gameId) const;

  Ref<CarouselControls> carouselControls;
  std::map<CarouselRoomType, Ref<CarouselRoom>> rooms;
  Ref<CarouselRoom> currentRoom;
  std::string soughtItem;     // from within a game: the player is led to it when he comes back
  std::string loadingGameId;  // its tiles say so, also those that take their place
  std::string openByAdvertGameId;
  float currentCarouselVolume = 0;
  bool isEnabled = true;
  bool tutorialActive = false;
};

}  // namespace Vorq::Casino
