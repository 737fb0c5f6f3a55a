#include "CarouselController.h"

#include "ICarouselModel.h"
#include "base/TakeValue.h"
#include "base/commands/offers/Deals.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"

namespace Vorq::Casino {

using Foundation::ComponentState;

static Ref<ICarouselModel> Model() { return ICasinoModel::Instance()->CarouselModel(); }

void CarouselController::InitializeController() {
  Model()->DataUpdateEvent.AddUnique(this, &CarouselController::BuildCarousel);
  Model()->CarouselRoomItemsUpdateEvent.AddUnique(this, &CarouselController::RoomItemsUpdateHandler);
  const auto models = ICasinoModel::Instance();
  models->NetworkDataReceivedEvent.AddUnique(this, &CarouselController::NetworkDataReceivedHandler);
  if (const auto cards = models->CardCollectModel()) {
    cards->DataUpdateEvent.AddUnique(this, &CarouselController::CardCollectHandler);
    cards->ActivePromotionStateChangedEvent.AddUnique(this, &CarouselController::CardCollectHandler);
  }
  if (const auto adverts = models->IntegratedAdsModel()) {
    adverts->DataUpdateEvent.AddUnique(this, &CarouselController::AdvertHandler);
  }
  if (const auto wheel = models->DailyBonusModel()) {
    wheel->DailyBonusCollectedEvent.AddUnique(this, &CarouselController::DailyBonusCollectedHandler);
    wheel->StartDailyBonusPowerUpCountdownEvent.AddUnique(this, &CarouselController::DailyBonusPowerUpHandler);
  }
  BuildCarousel();
}

// The rooms

void CarouselController::BuildCarousel() {
  const bool wasShown = currentRoom && currentRoom->ShownOrShowing();
  const CarouselRoomType roomBefore = currentRoom ? currentRoom->RoomType() : CarouselRoomType::Lobby;
  const auto sight = currentRoom ? currentRoom->ItemsList().InSight() : HorizontalCarouselItemsList::Sight();
  const auto music = currentRoom ? currentRoom->CurrentMusic() : CarouselRoom::Music();
  for (const auto& [type, room] : rooms) {
    room->DetachControlPanel();
    room->SetActive(false);
    room->Owner().Destroy();
  }
  rooms.clear();
  currentRoom = nullptr;
  const std::vector<CarouselRoomData> all = Model()->Rooms();
  if (all.empty()) return;
  for (const CarouselRoomData& data : all) BuildRoom(data);
  if (!carouselControls) {
    carouselControls = CreateView<CarouselControls>(Model()->AssetData().AssetId());
    if (carouselControls) {
      carouselControls->CarouselRoomSelectedEvent.Add(this, &CarouselController::RoomSelectedHandler);
      if (!isEnabled) carouselControls->Deactivate();
    }
  }
  if (carouselControls) {
    carouselControls->Owner().SetSiblingIndex(static_cast<int>(Container->Children().size()) - 1);
    std::set<CarouselRoomType> built;
    for (const auto& [type, room] : rooms) built.insert(type);
    carouselControls->ShowRooms(built);
  }
  ShowUnlockLevels();
  if (rooms.empty()) return;
  // The first room stands in for one that could not be built.
  const auto current = rooms.find(Model()->CurrentRoomData().RoomType);
  currentRoom = current == rooms.end() ? rooms.begin()->second : current->second;
  currentRoom->GoOnWithMusic(music);
  if (wasShown || PanelRemote->IsBound()) SetActive(true);
  if (currentRoom->RoomType() == roomBefore) currentRoom->ItemsList().GoOnFrom(sight);
  ForceShowFirstPromoItem();
  CardCollectHandler();
  AdvertHandler();
}

void CarouselController::BuildRoom(const CarouselRoomData& data) {
  const auto room = CreateView<CarouselRoom>(data.AssetData.AssetId());
  if (!room) return;
  room->Init(data);
  room->ItemsList().OnItemSelect.Add(this, &CarouselController::ItemSelectedHandler);
  room->ComponentShownEvent.Add(this, &CarouselController::RoomShownHandler);
  if (!isEnabled) room->ItemsList().Deactivate();
  rooms[data.RoomType] = room;
}

void CarouselController::ShowUnlockLevels() {
  if (!carouselControls) return;
  const int level = ICasinoModel::Instance()->PlayerModel()->Level();
  for (const CarouselRoomData& room : Model()->Rooms()) {
    carouselControls->SetRoomUnlockLevels(room.RoomType, room.UnlockLevel, level);
  }
}

void CarouselController::SetActive(bool active) {
  // Who goes into a game has left the tutorial. Popups wait for its end.
  if (!active && std::exchange(tutorialActive, false)) SkipCarouselTutorial();
  if (currentRoom) {
    currentRoom->AdjustComponentMusicVolume(active ? currentCarouselVolume : 0, 0);
    currentRoom->SetActive(active);
    if (active) {
      currentRoom->AttachControlPanel(carouselControls);
      if (carouselControls) carouselControls->SetCurrentlySelectedRoom(currentRoom->RoomType());
    } else {
      currentRoom->DetachControlPanel();
    }
  }
  CasinoComponentController::SetActive(active);
  // It had begun before the lobby could be seen. Whoever is on his way goes on, also through rooms that are new.
  if (tutorialActive && !carouselControls->TutorialIsUnderWay()) StartCarouselTutorial();
}

void CarouselController::PanelActive() {
  if (currentRoom) {
    currentRoom->AttachControlPanel(carouselControls);
    // Opened from within another one, when nobody knew yet how much room the tiles have.
    if (currentRoom->ItemsList().GetSingleItem(soughtItem)) MoveTo(std::exchange(soughtItem, {}), false);
  }
  const auto tournaments = ICasinoModel::Instance()->TournamentModel();
  const auto own = tournaments ? tournaments->CurrentType() : std::nullopt;
  if (own && currentRoom && currentRoom->RoomType() == CarouselRoomType::Tournament) {
    MoveTo(TournamentTypes::ConvertTournamentTypeEnumToString(*own), false);
  }
  ForceShowFirstPromoItem();
}

void CarouselController::SwitchRoom(CarouselRoomType roomId) {
  const auto next = rooms.find(roomId);
  if (!currentRoom || next == rooms.end() || next->second == currentRoom) return;
  next->second->GoOnWithMusic(currentRoom->CurrentMusic());
  currentRoom->DetachControlPanel();
  currentRoom->Hide();
  currentRoom = next->second;
  currentRoom->Owner().SetSiblingIndex(static_cast<int>(rooms.size()) - 1);  // in front of the one that goes
  currentRoom->AdjustComponentMusicVolume(currentCarouselVolume, 0);
  currentRoom->Show();
  currentRoom->AttachControlPanel(carouselControls);
  if (carouselControls) carouselControls->SetCurrentlySelectedRoom(roomId);
  ForceShowFirstPromoItem();
}

// A room that is still on its way in is not turned away: the next one follows when it has arrived.
void CarouselController::RoomSelectedHandler(CarouselRoomType room) {
  Model()->SetCurrentRoom(room);
  if (currentRoom && currentRoom->VisualState() == ComponentState::Shown) SwitchRoom(room);
  ChangeRoomEvent(room);
}

void CarouselController::RoomShownHandler(Foundation::IVisualComponent&) {
  SwitchRoom(Model()->CurrentRoomData().RoomType);
  MoveTo(std::exchange(soughtItem, {}), true);
}

void CarouselController::RoomItemsUpdateHandler(CarouselRoomType roomType, const CarouselItems& items) {
  const auto room = rooms.find(roomType);
  if (room == rooms.end()) return;
  room->second->SetItems(items);
  ShowSlotItemLoadingAnimation(loadingGameId);
  CardCollectHandler();
}

Rect CarouselController::CarouselItemBounds() const {
  return currentRoom ? currentRoom->CarouselItemBounds() : Container->EnsureRect().WorldRect();
}

void CarouselController::SetCarouselMusicVolume(float volume, float duration, bool restartPlayback) {
  currentCarouselVolume = volume;
  if (!currentRoom) return;
  if (restartPlayback) currentRoom->RestartAlreadyPlayingComponentMusic();
  currentRoom->AdjustComponentMusicVolume(volume, duration);
}

void CarouselController::DisableInteraction() {
  isEnabled = false;
  for (const auto& [type, room] : rooms) room->ItemsList().Deactivate();
  if (carouselControls) carouselControls->Deactivate();
}

void CarouselController::EnableInteraction() {
  isEnabled = true;
  for (const auto& [type, room] : rooms) room->ItemsList().Activate();
  if (carouselControls) carouselControls->Activate();
}

// The tutorial

void CarouselController::StartCarouselTutorial() {
  if (!carouselControls || !currentRoom) return TutorialCompleteEvent();
  tutorialActive = true;
  carouselControls->TutorialButtonClickedEvent.AddUnique(this, &CarouselController::TutorialRoomHandler);
  carouselControls->TutorialCompleteEvent.AddUnique(this, &CarouselController::TutorialEndHandler);
  if (currentRoom->RoomType() != CarouselRoomType::Lobby) RoomSelectedHandler(CarouselRoomType::Lobby);
  carouselControls->StartTutorial();
}

// Not every casino has all the rooms.
void CarouselController::TutorialRoomHandler(CarouselRoomType room, bool) {
  if (rooms.contains(room)) RoomSelectedHandler(room);
}

// Whoever breaks it off stands in a room that may not be open to him yet.
void CarouselController::TutorialEndHandler() {
  if (!std::exchange(tutorialActive, false)) return;
  if (Model()->CurrentRoomData().RoomType != CarouselRoomType::Lobby) RoomSelectedHandler(CarouselRoomType::Lobby);
  TutorialCompleteEvent();
}

// The promotions

std::vector<Ref<RotatingPromoItemContainer>> CarouselController::PromoPanels() const {
  std::vector<Ref<RotatingPromoItemContainer>> panels;
  for (const auto& [type, room] : rooms) {
    for (auto* const panel : room->Owner().AllBelow<RotatingPromoItemContainer>(true)) panels.push_back(panel);
  }
  return panels;
}

void CarouselController::ForceShowFirstPromoItem() {
  if (!currentRoom) return;
  for (auto* const panel : currentRoom->Owner().AllBelow<RotatingPromoItemContainer>(true)) panel->ForceShowFirstItem();
}

void CarouselController::CardCollectHandler() {
  const auto cards = ICasinoModel::Instance()->CardCollectModel();
  if (!cards) return;
  for (const auto& panel : PromoPanels()) {
    panel->UpdateActiveCardCollectValues(cards->ActivePromotionType().has_value(),
                                         cards->ActivePromotionExpirationTime());
  }
}

// The better wheel is bought, or its time runs.
void CarouselController::DailyBonusCollectedHandler(const DailyBonusResultData& result) {
  if (result.Type == DailyBonusType::PowerUp) RemoveItem("DailyBonus");
}
void CarouselController::DailyBonusPowerUpHandler(std::int64_t expirationTime) {
  for (const auto& panel : PromoPanels()) {
    panel->UpdatePromotionExpiryTime(CarouselItemType::PromoDailyBonusPowerUp, expirationTime);
  }
}

// The tiles

// An advert opens a game for a while, or until another advert opens another one.
void CarouselController::AdvertHandler() {
  const auto adverts = ICasinoModel::Instance()->IntegratedAdsModel();
  const bool isOpen = adverts && adverts->GameUnlockExpirationTime();
  const std::string previous = std::exchange(openByAdvertGameId, isOpen ? adverts->ActiveGameUnlockId() : "");
  const int level = ICasinoModel::Instance()->PlayerModel()->Level();
  for (const auto& [type, room] : rooms) {
    for (SlotItem* const tile : room->Owner().AllBelow<SlotItem>(true)) {
      const auto game = tile->CarouselItemData().As<CarouselSlotItemData>();
      const bool isIt = game && game->Id == openByAdvertGameId, wasIt = game && game->Id == previous;
      if (!isIt && !wasIt) continue;
      game->SetOpenByAdvert(isIt, wasIt, level);
      tile->ShowUnlocking();
    }
  }
  ShowSlotItemLoadingAnimation(loadingGameId);
}

void CarouselController::MoveTo(const std::string& itemId, bool animate) {
  if (!PanelRemote->IsPoweredOn()) soughtItem = itemId;
  if (!currentRoom) return;
  if (animate) {
    currentRoom->ItemsList().ScrollTo(itemId);
  } else {
    currentRoom->ItemsList().MoveTo(itemId);
  }
}

void CarouselController::RemoveItem(const std::string& itemId) {
  for (const auto& [type, room] : rooms) {
    room->ItemsList().RemoveItem(itemId);
    room->UpdateBounds();
  }
  for (const auto& panel : PromoPanels()) panel->RemoveItem(itemId);
}

std::vector<Ref<SlotItem>> CarouselController::GameTiles(const std::string& gameId) const {
  std::vector<Ref<SlotItem>> found;
  if (!currentRoom) return found;
  for (SlotItem* const game : currentRoom->Owner().AllBelow<SlotItem>(true)) {
    if (game->Id() == gameId) found.push_back(game);
  }
  return found;
}

void CarouselController::ShowSlotItemLoadingAnimation(const std::string& gameId) {
  loadingGameId = gameId;
  for (const auto& game : GameTiles(gameId)) game->ShowLoadingAnimation();
}

void CarouselController::FinalizeSlotItemLoadingAnimation(const std::string& gameId) {
  loadingGameId.clear();
  for (const auto& game : GameTiles(gameId)) game->FinalizeLoadingAnimation();
}

void CarouselController::ResetSlotItemState(const std::string& itemId) {
  loadingGameId.clear();
  for (const auto& game : GameTiles(itemId)) game->ResetState();
}

void CarouselController::NetworkDataReceivedHandler(const INetworkData& message) {
  const std::string command = Integration::TextOf(message["command"]);
  if (command == ServerCommands::RoomUnlocked) {
    ShowUnlockLevels();
  } else if (command == ServerCommands::PurchaseTimedPromo) {
    RemoveItem(Integration::TextOf(message["data"]["id"]));
  } else if (command == ServerCommands::LevelUp || command == ServerCommands::TournamentUnlocked) {
    ShowUnlockLevels();
    for (const auto& [type, room] : rooms) {
      for (LockableItem* const tile : room->Owner().AllBelow<LockableItem>(true)) tile->ShowUnlocking();
    }
    ShowSlotItemLoadingAnimation(loadingGameId);
  }
}

}  // namespace Vorq::Casino
