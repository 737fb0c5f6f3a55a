#include "CarouselModel.h"

#include "base/ReadEach.h"
#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "casino/model/ICasinoModel.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

using Integration::ReadEach;

static const ModelFor<ICarouselModel, CarouselModel> carousel;

void CarouselModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == ServerCommands::CarouselUpdate) {
    TakeCarousel(data);
    DispatchDataUpdateEvent();
  } else if (command == ServerCommands::CarouselZeroPositionUpdate) {
    ReplaceZeroPosition(data);
  } else if (command == ServerCommands::AuthenticateUser || Integration::IsLogin(command)) {
    TakeLogin(data);
  } else if (command == ServerCommands::LevelUp) {
    UnlockTiles();
  } else if (command == ServerCommands::TournamentUnlocked) {
    UnlockTournament(TournamentTypes::ConvertTypeStringToEnum(TextOf(data["tournament"])));
  } else if (command == ServerCommands::AccountConfigUpdate) {
    UpdateMergeReward(true);
  } else if (command == ServerCommands::TournamentConfig) {
    const auto tournaments = ICasinoModel::Instance()->TournamentModel();  // it reads the message after us
    if (tournaments) tournaments->DataUpdateEvent.AddUnique(this, &CarouselModel::TournamentRulesHandler);
  }
}

void CarouselModel::TakeLogin(const INetworkData& data) {
  const INetworkData carousel = data["carouselData"];
  if (carousel) TakeCarousel(carousel);
  const INetworkData defaultRoom = data["player"]["defaultRoom"];
  const CarouselRoomType room = ConvertRoomStringToCarouselRoomType(TextOf(defaultRoom));
  const bool roomChanges = defaultRoom && room != currentRoom;
  if (defaultRoom) SetCurrentRoom(room);
  if (carousel || roomChanges) DispatchDataUpdateEvent();
}

// All games of a room, also those that share a tile.
static std::vector<Counted<CarouselSlotItemData>> GamesOf(const CarouselItems& items) {
  std::vector<Counted<CarouselSlotItemData>> games;
  for (const auto& item : items) {
    if (const auto game = item.As<CarouselSlotItemData>()) games.push_back(game);
    const auto collection = item.As<CarouselSlotCollectionItemData>();
    if (collection) games.insert(games.end(), collection->SlotItems.begin(), collection->SlotItems.end());
  }
  return games;
}

// Of the games in a list only those of the best kind pulse: new ones, else featured ones, else those open to all. When
// there are none of these, the one played last does.
static void ApplyPulseAnimationFlag(const std::vector<Counted<CarouselSlotItemData>>& games) {
  using Kind = bool (*)(const CarouselSlotItemData&);
  static constexpr Kind kinds[] = {
      [](const CarouselSlotItemData& game) { return game.NewGame; },
      [](const CarouselSlotItemData& game) { return game.FeaturedGame; },
      [](const CarouselSlotItemData& game) { return game.PromoSashType == CarouselSlotItemData::SashOpenToAll; }};
  const auto best = std::find_if(std::begin(kinds), std::end(kinds), [&](Kind isOfKind) {
    return std::any_of(games.begin(), games.end(),
                       [&](const auto& game) { return isOfKind(*game) && !game->LastPlayed; });
  });
  for (const auto& game : games) {
    game->PlayPulseAnimation = best == std::end(kinds) ? game->LastPlayed : (*best)(*game) && !game->LastPlayed;
  }
}

Counted<CarouselSlotItemData> CarouselModel::MakeGame(const INetworkData& node) {
  const auto game = MakeCounted<CarouselSlotItemData>(node);
  if (game->Type == CarouselItemType::Slot) game->Downloaded = GetGameDownloadedState(game->Id);
  return game;
}

Counted<CarouselItemData> CarouselModel::MakeTournament(const INetworkData& node) {
  const auto tile = MakeCounted<CarouselTournamentSelectItemData>(node);
  const auto tournaments = ICasinoModel::Instance()->TournamentModel();
  if (!tournaments) return tile;
  tile->SetTournamentConfiguration(tournaments->GetTournamentConfigurationByType(tile->TournamentType));
  const bool isClosed = tile->State == CarouselTournamentSelectItemData::StateUnderMaintenance;
  tournaments->SetTournamentTypeUnderMaintenance(tile->TournamentType, isClosed, tile->UnderMaintenanceMessage);
  return tile;
}

// Empty for what the lobby shows only inside of another tile.
Counted<CarouselItemData> CarouselModel::MakeItem(const INetworkData& node) {
  const std::string type = TextOf(node["type"]);
  if (type == "Slot" || type == "ProgressiveSlot" || type == "ComingSoon") return MakeGame(node);
  if (type == "TournamentSlot") return MakeTournament(node);
  if (type == "PromoPanel") return MakeCounted<CarouselPromoPanelData>(node);
  if (type != "SlotCollection") return {};
  const auto collection = MakeCounted<CarouselSlotCollectionItemData>(node);
  for (const auto& game : collection->SlotItems) game->Downloaded = GetGameDownloadedState(game->Id);
  return collection;
}

CarouselItems CarouselModel::MakeZeroItems(const INetworkData& container) {
  CarouselItems items;
  ReadEach(container["data"]["entries"], [&](const INetworkData& entry) {
    const bool isCollection = TextOf(entry["type"]) == "SlotCollection";
    items.push_back(isCollection ? MakeItem(entry) : Counted<CarouselItemData>(MakeGame(entry)));
  });
  return items;
}

// Puts other items in the place of those that were there.
template <class Item>
static void Replace(std::vector<Item>& list, CarouselZeroPosition& position, const std::vector<Item>& items) {
  if (position.Index < 0) return;
  const auto place = list.begin() + position.Index;
  list.insert(list.erase(place, place + position.Count), items.begin(), items.end());
  position.Count = static_cast<int>(items.size());
}

CarouselRoomData CarouselModel::MakeRoom(const INetworkData& node) {
  CarouselRoomData room;
  room.AssetData = Integration::AssetData::FromId(TextOf(node["assetId"]));
  room.RoomType = ConvertRoomStringToCarouselRoomType(TextOf(node["type"]));
  TakeValue(node["unlockLevel"], room.UnlockLevel);
  ReadEach(node["slots"], [&](const INetworkData& slot) {
    if (TextOf(slot["type"]) == "ZeroHole") {
      room.RoomItemsZeroPosition = {.Index = static_cast<int>(room.RoomItems.size())};
      Replace(room.RoomItems, room.RoomItemsZeroPosition, MakeZeroItems(slot));
    } else if (const auto item = MakeItem(slot)) {
      room.RoomItems.push_back(item);
    }
  });
  ReadEach(node["entries"], [&](const INetworkData& entry) {
    if (TextOf(entry["type"]) == "ZeroHole") {
      room.SubItemsZeroPosition = {.Index = static_cast<int>(room.SubItems.size())};
      Replace(room.SubItems, room.SubItemsZeroPosition, GamesOf(MakeZeroItems(entry)));
    } else if (const auto game = MakeItem(entry).As<CarouselSlotItemData>()) {
      room.SubItems.push_back(game);
    }
  });
  ApplyPulseAnimationFlag(GamesOf(room.RoomItems));
  ApplyPulseAnimationFlag(room.SubItems);
  return room;
}

// Of a damaged room the player keeps what was there before.
void CarouselModel::TakeCarousel(const INetworkData& carousel) {
  decltype(rooms) told;
  ReadEach(carousel["rooms"], [&](const INetworkData& node) {
    const auto old = rooms.find(ConvertRoomStringToCarouselRoomType(node["type"].GetStringData()));
    if (old != rooms.end()) told.insert(*old);
    const CarouselRoomData room = MakeRoom(node);
    told[room.RoomType] = room;
  });
  if (!told.empty()) rooms = std::move(told);
  UpdateMergeReward(false);
  Guard(*this, "assetId", [&] { assetData = Integration::AssetData::FromId(TextOf(carousel["assetId"])); });
}

void CarouselModel::ReplaceZeroPosition(const INetworkData& data) {
  const auto found = rooms.find(ConvertRoomStringToCarouselRoomType(TextOf(data["room"])));
  if (found == rooms.end()) return;
  CarouselRoomData& room = found->second;
  const CarouselItems items = MakeZeroItems(data["slot"]);
  for (const auto& game : GamesOf(items)) game->Downloaded |= game->LastPlayed;
  Replace(room.RoomItems, room.RoomItemsZeroPosition, items);
  // Each list has its own records, for a game may pulse in one and not in the other.
  Replace(room.SubItems, room.SubItemsZeroPosition, GamesOf(MakeZeroItems(data["slot"])));
  ApplyPulseAnimationFlag(GamesOf(room.RoomItems));
  ApplyPulseAnimationFlag(room.SubItems);
  CarouselRoomItemsUpdateEvent(room.RoomType, CarouselItems(room.RoomItems));
}

// Also those whose pictures are still on their way.
void CarouselModel::UnlockTiles() {
  const int level = ICasinoModel::Instance()->PlayerModel()->Level();
  const auto unlock = [&](const Counted<CarouselLockableItemData>& tile) {
    if (tile && tile->OpensAtLevel(level)) tile->State = CarouselLockableItemData::StatePlayable;
  };
  for (const auto& [type, room] : rooms) {
    for (const auto& item : room.RoomItems) unlock(item.As<CarouselLockableItemData>());
    for (const auto& game : GamesOf(room.RoomItems)) unlock(game);
    for (const auto& game : room.SubItems) unlock(game);
  }
}

void CarouselModel::UnlockTournament(TournamentType type) {
  const auto room = rooms.find(CarouselRoomType::Tournament);
  if (room == rooms.end()) return;
  for (const auto& item : room->second.RoomItems) {
    const auto tile = item.As<CarouselTournamentSelectItemData>();
    if (!tile || tile->TournamentType != type) continue;
    if (tile->State == CarouselLockableItemData::StateLocked) tile->State = CarouselLockableItemData::StatePlayable;
  }
}

// The rules may come after the tiles, or change.
void CarouselModel::TournamentRulesHandler() {
  const auto tournaments = ICasinoModel::Instance()->TournamentModel();
  tournaments->DataUpdateEvent.Remove(this, &CarouselModel::TournamentRulesHandler);
  const auto shown = [](const CarouselTournamentSelectItemData& tile) {
    return std::tuple(tile.PayoutPlacings, tile.RoomSize, tile.UnlockLevel);
  };
  bool areNews = false;
  for (const auto& [type, room] : rooms) {
    for (const auto& item : room.RoomItems) {
      const auto tile = item.As<CarouselTournamentSelectItemData>();
      if (!tile) continue;
      const auto before = shown(*tile);
      tile->SetTournamentConfiguration(tournaments->GetTournamentConfigurationByType(tile->TournamentType));
      areNews |= shown(*tile) != before;
    }
  }
  if (areNews) DispatchDataUpdateEvent();
}

// The server tells it apart from the tiles. A tile that comes later may promise something else.
void CarouselModel::UpdateMergeReward(bool isNews) {
  using enum CarouselItemType;
  const std::int64_t reward = ICasinoModel::Instance()->PlayerModel()->AccountMergeReward();
  for (const auto& [type, room] : rooms) {
    for (const auto& item : room.RoomItems) {
      const auto panel = item.As<CarouselPromoPanelData>();
      if (!panel) continue;
      for (const auto& promo : panel->PromoItems) {
        const bool isConnection = promo->Type == PromoFacebookConnect || promo->Type == PromoAppleConnect;
        if (isConnection && (isNews || promo->AccountMergeReward == 0)) promo->AccountMergeReward = reward;
      }
    }
  }
}

std::vector<CarouselRoomData> CarouselModel::Rooms() const {
  std::vector<CarouselRoomData> all;
  for (const auto& [type, room] : rooms) all.push_back(room);
  return all;
}

CarouselRoomData CarouselModel::CurrentRoomData() const {
  const auto room = rooms.find(currentRoom);
  return room == rooms.end() ? CarouselRoomData() : room->second;
}

void CarouselModel::SetCurrentRoom(CarouselRoomType roomType) {
  if (rooms.contains(roomType)) currentRoom = roomType;
}

CarouselRoomData CarouselModel::GetRoomById(const std::string& id) const {
  const auto room = rooms.find(ConvertRoomStringToCarouselRoomType(id));
  return room == rooms.end() ? CarouselRoomData() : room->second;
}

// The lobby answers for a room that is not there.
Counted<CarouselSlotItemData> CarouselModel::FindGame(const std::string& gameId) const {
  std::vector<CarouselRoomData> places = Rooms();
  places.insert(places.begin(), CurrentRoomData());
  for (const CarouselRoomData& room : places) {
    Games games = GamesOf(room.RoomItems);
    games.insert(games.end(), room.SubItems.begin(), room.SubItems.end());
    const auto found = std::ranges::find_if(games, [&](const auto& game) { return game->Id == gameId; });
    if (found != games.end()) return *found;
  }
  return nullptr;
}

bool CarouselModel::CheckRoomForGameId(const std::string& gameId, CarouselRoomType roomType) const {
  const auto room = rooms.find(rooms.contains(roomType) ? roomType : CarouselRoomType::Lobby);
  if (room == rooms.end()) return false;
  const auto isIt = [&](const auto& item) { return item->Id == gameId; };
  const CarouselItems& items = room->second.RoomItems;
  const Games games = GamesOf(items), &list = room->second.SubItems;
  return std::any_of(items.begin(), items.end(), isIt) || std::any_of(games.begin(), games.end(), isIt) ||
         std::any_of(list.begin(), list.end(), isIt);
}

bool CarouselModel::GetGameDownloadedState(const std::string& gameId) {
  const auto known = isDownloaded.find(gameId);
  if (known != isDownloaded.end()) return known->second;
  return isDownloaded[gameId] = Integration::IGameLayer::Instance()->AreAssetsAvailable(gameId);
}

void CarouselModel::SetGameAsDownloaded(const std::string& gameId) {
  isDownloaded[gameId] = true;
  for (const auto& [type, room] : rooms) {
    for (const auto& games : {GamesOf(room.RoomItems), room.SubItems}) {
      for (const auto& game : games) {
        if (game->Id == gameId) game->Downloaded = true;
      }
    }
  }
}

}  // namespace Vorq::Casino
