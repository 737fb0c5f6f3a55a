#pragma once

#include "ICarouselModel.h"
#include "casino/model/DataUpdateModel.h"

namespace Vorq::Casino {

class CarouselModel : public DataUpdateModel, public virtual ICarouselModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override {
    currentRoom = CarouselRoomType::Lobby;
    DispatchDataUpdateEvent();
  }

  Integration::AssetData AssetData() const override { return assetData; }
  std::vector<CarouselRoomData> Rooms() const override;
  CarouselRoomData CurrentRoomData() const override;
  void SetCurrentRoom(CarouselRoomType roomType) override;
  CarouselRoomData GetRoomById(const std::string& id) const override;
  Counted<CarouselSlotItemData> FindGame(const std::string& gameId) const override;
  bool CheckRoomForGameId(const std::string& gameId, CarouselRoomType roomType) const override;

  bool GetGameDownloadedState(const std::string& gameId) override;
  void SetGameAsDownloaded(const std::string& gameId) override;

 private:
  using Games = std::vector<Counted<CarouselSlotItemData>>;

  void TakeCarousel(const INetworkData& carousel);
  CarouselRoomData MakeRoom(const INetworkData& node);
  Counted<CarouselItemData> MakeItem(const INetworkData& node);
  Counted<CarouselSlotItemData> MakeGame(const INetworkData& node);
  Counted<CarouselItemData> MakeTournament(const INetworkData& node);
  CarouselItems MakeZeroItems(const INetworkData& container);
  void TakeLogin(const INetworkData& data);
  void ReplaceZeroPosition(const INetworkData& data);
  void UnlockTiles();
  void UnlockTournament(TournamentType type);
  void TournamentRulesHandler();
  void UpdateMergeReward(bool isNews);

  Integration::AssetData assetData;
  std::map<CarouselRoomType, CarouselRoomData> rooms;
  CarouselRoomType currentRoom = CarouselRoomType::Lobby;
  std::map<std::string, bool> isDownloaded;  // by game
};

}  // namespace Vorq::Casino
