#include "GameListThumbnail.h"
#include "TournamentGameListEvent.h"
#include "casino/features/Feature.h"
#include "casino/features/adverts/AdvertEvents.h"
#include "casino/lobby/CarouselTiles.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/ICasinoAssetBundleManager.h"

// The games that can be played in a tournament.
namespace Vorq::Casino {

class TournamentGameListPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(listContainer, userCountText, winnerCountText));
  }

  void SetTournamentConfiguration(const TournamentConfiguration& configuration) {
    if (userCountText) userCountText->SetText(std::to_string(configuration.RoomSize));
    if (winnerCountText) winnerCountText->SetText(configuration.WinnersText());
  }

  // While the pictures of a game are still on their way, something else stands in its place. It can be chosen as well.
  void SetGameList(const std::vector<Counted<CarouselSlotItemData>>& games) {
    for (const auto& child : listContainer->Children()) child->Destroy();
    for (const auto& game : games) {
      ListenTo(CreateCarouselItem(game, *listContainer, "", "casino_tournaments/Carousel_Tournament_Placeholder"));
    }
    Integration::ICasinoAssetBundleManager::Instance()->BackgroundAssetBundleLoadCompleteEvent.AddUnique(
        this, &TournamentGameListPopup::BundleLoadedHandler);
  }

  void Unlock(const std::string& gameId) {
    for (GameListThumbnail* const game : Owner().AllBelow<GameListThumbnail>(true)) {
      if (game->Id() == gameId) game->Unlock();
    }
  }
  // An advert has opened this game for a while, and no other.
  void SetOpenByAdvert(const std::string& gameId, int userLevel) {
    const std::string before = std::exchange(openByAdvertGameId, gameId);
    for (GameListThumbnail* const game : Owner().AllBelow<GameListThumbnail>(true)) {
      const bool isIt = game->Id() == gameId, wasIt = game->Id() == before;
      if (!isIt && !wasIt) continue;
      game->CarouselItemData().As<CarouselSlotItemData>()->SetOpenByAdvert(isIt, wasIt, userLevel);
      game->ShowUnlocking();
    }
  }

  Event<const CarouselSlotItemData&> GameSelectedEvent;

 private:
  void ListenTo(const Ref<CarouselItem>& item) {
    if (const auto game = item.As<GameListThumbnail>()) {
      game->ClickEvent.Add({this, [this](const CarouselSlotItemData& data) { GameSelectedEvent(data); }});
    }
  }
  void BundleLoadedHandler(const std::string& bundleId, bool success) {
    if (!success) return;
    for (const auto* const loading : listContainer->AllBelow<GameListThumbnail>()) {
      ListenTo(ReplaceLoadingItem(*loading, bundleId));
    }
  }

  Ref<SceneObject> listContainer;
  Ref<PlaceholderText> userCountText, winnerCountText;
  std::string openByAdvertGameId;
};
static const Registered<TournamentGameListPopup> registeredTournamentGameListPopup;

// Offers and rewards of adverts are shown over the list, so that the player need not leave it.
class TournamentGameListPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    gameListPopup = popupComponent.As<TournamentGameListPopup>();
    if (!gameListPopup) return LogIncompatibleComponentError();
    const auto wish = eventData.As<TriggerTournamentGameListPopupEvent>();
    if (!wish) return;
    tournamentType = wish->TournamentType;
    const auto casino = ICasinoModel::Instance();
    gameListPopup->SetTournamentConfiguration(
        casino->TournamentModel()->GetTournamentConfigurationByType(tournamentType));
    gameListPopup->GameSelectedEvent.Add(this, &TournamentGameListPopupController::GameSelectedHandler);
    casino->IntegratedAdsModel()->DataUpdateEvent.Add(this, &TournamentGameListPopupController::AdvertHandler);
    casino->CarouselModel()->DataUpdateEvent.Add(this, &TournamentGameListPopupController::CarouselHandler);
    CarouselHandler();
  }

  void HandleEventQueue(IEventQueueModel& eventQueueModel) override {
    PopupComponentController::HandleEventQueue(eventQueueModel);
    if (gameListPopup && gameListPopup->ShownOrShowing()) CheckForAndShowNextQueuedEvent();
  }

 protected:
  // The lobby has its own word on what is open there.
  void OnDestroyed() override {
    if (gameListPopup) gameListPopup->SetOpenByAdvert("", PlayerLevel());
    PopupComponentController::OnDestroyed();
  }

  std::vector<std::string> EventsProcessedAsChildPopups() const override {
    return {ServerCommands::IntegratedAdReward, "TriggerIntegratedAdsWatchPopup", "TriggerUnderMaintenancePopup"};
  }
  Ref<SceneObject> OverlayContainer() const override {
    return gameListPopup ? gameListPopup->OverlayContainer() : nullptr;
  }
  void ChildEventPopupShowingHandler(Foundation::IVisualComponent&) override {
    CurrentChildEventPopupComponent()->WatchAd.AddUnique(this, &TournamentGameListPopupController::WatchAdHandler);
  }
  // A new game that is open to him before the others stays so.
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) override {
    for (const auto& event : shown) {
      const auto reward = event.As<IntegratedAdRewardEvent>();
      if (reward && reward->AdType == AdType::GameEarlyAccess) gameListPopup->Unlock(reward->GameId);
    }
  }

 private:
  static int PlayerLevel() { return ICasinoModel::Instance()->PlayerModel()->Level(); }

  void CarouselHandler() {
    const auto rooms = ICasinoModel::Instance()->CarouselModel();
    gameListPopup->SetGameList(
        rooms->GetRoomById(ConvertCarouselRoomTypeToString(CarouselRoomType::Tournament)).SubItems);
    AdvertHandler();
  }
  void AdvertHandler() {
    const auto adverts = ICasinoModel::Instance()->IntegratedAdsModel();
    const bool isOpen = adverts->GameUnlockExpirationTime() > ICasinoModel::Instance()->ServerTime();
    gameListPopup->SetOpenByAdvert(isOpen ? adverts->ActiveGameUnlockId() : "", PlayerLevel());
  }
  void WatchAdHandler(const std::string& machineId, AdType adType) {
    CurrentChildEventPopupComponent()->Hide();
    const auto adverts = IIntegratedAdsProxy::Instance();
    if (adverts) adverts->ShowRewardAd(adType, {{"machineId", machineId}});
  }

  void GameSelectedHandler(const CarouselSlotItemData& game) {
    if (game.State == game.StateUnderMaintenance) {
      return Queue(MakeCounted<TriggerUnderMaintenanceEvent>(game.UnderMaintenanceMessage));
    }
    if (game.State != game.StatePlayable) return;
    Queue(MakeCounted<LaunchGameEvent>(game.Id, tournamentType));
    gameListPopup->Hide();
  }

  Ref<TournamentGameListPopup> gameListPopup;
  TournamentType tournamentType = TournamentType::BrimVolt;
};
static const PopupControllerFor<TournamentGameListPopupController> gameList("TriggerTournamentGameListPopup");

}  // namespace Vorq::Casino
