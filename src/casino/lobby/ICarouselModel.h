#pragma once

#include "CarouselItemData.h"
#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The rooms of the lobby with their games.
class ICarouselModel : public virtual IDataUpdateModel {
 public:
  virtual Integration::AssetData AssetData() const { return {}; }  // the view of all that is around the rooms
  virtual std::vector<CarouselRoomData> Rooms() const { return {}; }
  virtual CarouselRoomData CurrentRoomData() const { return {}; }
  std::string CurrentRoomId() const { return ConvertCarouselRoomTypeToString(CurrentRoomData().RoomType); }
  virtual void SetCurrentRoom(CarouselRoomType roomType) {}
  virtual CarouselRoomData GetRoomById(const std::string& id) const { return {}; }
  // As the present room has it, or else another one. Nullptr when none has it.
  virtual Counted<CarouselSlotItemData> FindGame(const std::string& gameId) const { return nullptr; }
  virtual bool CheckRoomForGameId(const std::string& gameId, CarouselRoomType roomType) const { return false; }

  // Whether the game could start without a download.
  virtual bool GetGameDownloadedState(const std::string& gameId) { return false; }
  virtual void SetGameAsDownloaded(const std::string& gameId) {}

  Event<CarouselRoomType, const CarouselItems&> CarouselRoomItemsUpdateEvent;
};

}  // namespace Vorq::Casino
