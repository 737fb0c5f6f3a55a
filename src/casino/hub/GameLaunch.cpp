#include "CasinoController.h"
#include "base/commands/play/Carousel.h"
#include "casino/loading/GameLoadingScreen.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/features/IPetModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/analytics/AnalyticsManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/bundles/CasinoPrefabs.h"
#include "network/requests/game/ReturnToLobby.h"

// The way into a game and back to the lobby.
namespace Vorq::Casino {

using Integration::AnalyticsManager;
using Integration::AssetBundleStatus;
using Integration::ICasinoAssetBundleManager;
using Integration::IGameLayer;

static constexpr double secondsForInGameAssets = 10;

// One game at a time: a second wish while the first is on its way is forgotten.
void CasinoController::LaunchGame(const std::string& gameId, bool renderGlobalLoadingSpinner,
                                  ITournamentModel::Type tournament) {
  const auto games = IGameLayer::Instance();
  if (games->Loading() || launch) return;
  if (games->Loaded()) {
    ICasinoAssetBundleManager::Instance()->CheckIfGameAssetsShouldBeRetained(gameId);
    CloseGameEvent();
  }
  DisableLobbyPanels();
  toasts->PauseQueue(true);
  const bool hasSlate = ShowLoadingSlate(gameId);
  if (!hasSlate && renderGlobalLoadingSpinner) {
    popupController->ShowGlobalLoadingAnimation();
  } else if (!hasSlate && Scene() == ApplicationScene::Lobby) {
    carousel->ShowSlotItemLoadingAnimation(gameId);
  }
  ChooseRoomOf(gameId);
  launch = StartRoutine(LoadGame(gameId, tournament));
}

// False when the game has none, when it is not on this device yet, or when another popup stands there.
bool CasinoController::ShowLoadingSlate(const std::string& gameId) {
  const AssetData view{Network::CasinoAssetBundles::GetGameUnlockedBundleId(gameId),
                       Network::CasinoPrefabs::GetGameLoadingScreenId(gameId)};
  const bool isThere = popupController->CurrentPopupType() == PopupLayerComponentType::GameLoadingScreen;
  const bool exists =
      ICasinoAssetBundleManager::Instance()->CheckBundleForPrefabPresence(view.BundleId, view.PrefabName);
  if (!exists || (IsPopupShowing() && !isThere)) return false;
  const auto popup =
      isThere ? popupController->CurrentPopupLayerComponent() : popupController->CreatePopup(view, nullptr);
  if (const auto slate = popup.As<GameLoadingScreen>()) {
    slate->SetFirstLoad(casinoModel->CarouselModel()->GetGameDownloadedState(gameId));
  }
  popupController->Show();
  return bool(popup);
}

// The slate goes while coins cover the screen, which is no hiding like that of other popups.
void CasinoController::GameLodingPopupSequenceComplete() {
  CasinoComesBack();
  popupController->HideCurrentPopupLayerComponentWithFullscreenTransition(FullScreenTransitionType::CoinShower);
}

// One that the player may enter: he comes back to it.
void CasinoController::ChooseRoomOf(const std::string& gameId) {
  const auto rooms = casinoModel->CarouselModel();
  using enum CarouselRoomType;
  // High rollers go back to the lobby for a game that is still locked among theirs.
  const auto game = rooms->FindGame(gameId);
  const bool isLocked = game && game->State == CarouselSlotItemData::StateLocked;
  if (isLocked && rooms->CurrentRoomData().RoomType == HighLimit) rooms->SetCurrentRoom(Lobby);
  for (const CarouselRoomType type : {rooms->CurrentRoomData().RoomType, Classic, Lobby, Tournament, HighLimit}) {
    const CarouselRoomData room = rooms->GetRoomById(ConvertCarouselRoomTypeToString(type));
    const bool isOpen = room.UnlockLevel <= player->Level();
    // The lobby stands in for a room that the casino does not have.
    if (isOpen && rooms->CheckRoomForGameId(gameId, type)) return rooms->SetCurrentRoom(room.RoomType);
  }
}

// What is shown of the game itself, and of the pet that comes along.
static std::vector<std::string> BundlesBeside(const std::string& gameId) {
  using Network::CasinoAssetBundles;
  std::vector<std::string> bundles = {CasinoAssetBundles::GetGameUnlockedBundleId(gameId)};
  const auto pets = ICasinoModel::Instance()->PetModel();
  if (!pets->Unlocked()) return bundles;
  bundles.push_back("casino_pet");
  bundles.push_back(CasinoAssetBundles::GetPetBundleId(pets->CurrentPetData().Id, true));
  return bundles;
}

Routine CasinoController::LoadGame(std::string gameId, ITournamentModel::Type tournament) {
  const auto games = IGameLayer::Instance();
  co_await Until([] { return !IGameLayer::Instance()->Loaded() && !IGameLayer::Instance()->Unloading(); });
  if (popupController->CurrentPopupType() == PopupLayerComponentType::GameLoadingScreen) {
    co_await Until([this] {
      return !IsPopupShowing() ||
             popupController->CurrentPopupLayerComponent()->VisualState() == Foundation::ComponentState::Shown;
    });
  }
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const std::vector<std::string> needed = BundlesBeside(gameId);
  bundles->LoadRequiredInGameAssets();
  // That of the game went with it, when it is opened again at once.
  for (const std::string& each : needed) {
    const auto status = bundles->CheckBundleLoadedStatus(each);
    if (status != AssetBundleStatus::Unknown && status != AssetBundleStatus::Loaded) {
      bundles->ImmediatelyLoadAssetBundle(each);
    }
  }
  // A game can be played without what is shown beside it.
  const double latest = Clock::RealNow() + secondsForInGameAssets;
  const auto isLoading = [&](const auto& bundle) {
    return bundles->CheckBundleLoadedStatus(bundle) == AssetBundleStatus::Loading;
  };
  co_await Until([&] {
    const bool areThere = bundles->RequiredInGameAssetsLoaded() && std::ranges::none_of(needed, isLoading);
    return areThere || Clock::RealNow() > latest;
  });
  const std::string room = casinoModel->CarouselModel()->CurrentRoomId();
  std::vector<INetworkData> parameters = {Integration::StringData("roomId", room)};
  if (tournament) {
    const std::string type = TournamentTypes::ConvertTournamentTypeEnumToString(*tournament);
    parameters.push_back(Integration::StringData("tournamentId", type));
  }
  if (!games->Load(gameId, parameters) && !games->Loading()) HandleGameLoadError(gameId);
}

void CasinoController::GameLoaded(const std::string& gameId) {
  carousel->FinalizeSlotItemLoadingAnimation(gameId);
  casinoModel->CarouselModel()->SetGameAsDownloaded(gameId);
  popupController->HideGlobalLoadingAnimation();
  // Anything else has opened while the game was loading, and is still to be read.
  if (popupController->CurrentPopupType() == PopupLayerComponentType::GameLoadingScreen) popupController->Hide();
  state->SetCurrentScene(ApplicationScene::Game);
  AnalyticsManager::SendGameLoadedEvent(gameId);
  // A link that still waits would carry the player off when he comes home.
  eventQueue->GetQueuedEventsByType(ServerCommands::DeeplinkIntoLocation, true);

  const bool isClassic = casinoModel->CarouselModel()->CurrentRoomData().RoomType == CarouselRoomType::Classic;
  const auto tournament = casinoModel->TournamentModel()->CurrentType();
  if (!isClassic) {
    carousel->MoveTo(tournament ? TournamentTypes::ConvertTournamentTypeEnumToString(*tournament) : gameId, false);
  }
  carousel->DisableInteraction();
  carousel->SetCarouselMusicVolume(0, 0.5f, false);
  carousel->SetActive(false);
  footer->Hide();
  widgetPanel->Show();
  tournamentPanel->Show();
  // Whoever had left in the middle of a bonus goes on with that first.
  const bool isFreePlay =
      Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration().FreePlay;
  if (!isFreePlay && IGameLayer::Instance()->AllowGameExit()) {
    EnableWidgetPanel();
    EnableTopHud();
  } else {
    DisableTopHud();
    topHud->EnableButton({TopHudButtonType::Settings});  // for the sound
  }
  topHud->SetInGameState();
  topHud->SetBalance(casinoModel->GetVisibleCoinBalance(), 0, false, false);
  gameMusic->Play(1);
  toasts->SetCustomBoundsForVerticalToasts(widgetPanel->PanelBounds());
  toasts->ResumeQueue(false);
  widgetPanel->CheckForAndShowQueuedTooltips();
  ExecuteEventQueue();
  if (!IsPopupShowing()) PopupQueueFinishedEvent();
}

void CasinoController::GameUnloaded(const std::string&) {
  UpdateCoinBalance(2);
  const bool isCovered = dialogController->DialogShown() || IsPopupShowing();
  if (Scene() == ApplicationScene::Lobby && !isCovered) carousel->EnableInteraction();
  toasts->SetCustomBoundsForVerticalToasts(carousel->CarouselItemBounds());
}

void CasinoController::UnloadGameAndLaunchLobby() {
  CloseGameEvent();
  ShowLobby();
  QueueLateEvents("", true, true);
  ExecuteEventQueue();
}

void CasinoController::ShowLobby() {
  state->SetCurrentScene(ApplicationScene::Lobby);
  AnalyticsManager::SendLobbyLoadedEvent();
  tournamentPanel->Hide();
  footer->Show();
  footer->CheckForAndShowQueuedTooltips();
  carousel->SetActive(true);
  carousel->SwitchRoom(casinoModel->CarouselModel()->CurrentRoomData().RoomType);
  topHud->SetLobbyState();
  topHud->Show();
  if (!IsPopupShowing() && !eventQueue->NextEventIsPopup()) {
    footer->EnableInteraction();
    topHud->EnableInteraction();
  }
  topHud->DisableButton({TopHudButtonType::Home});
  const auto popup = popupController->CurrentPopupLayerComponent();
  const bool isHeard = !popup || popup->HiddenOrHiding() || !popup->HasMusic();
  carousel->SetCarouselMusicVolume(isHeard ? 1 : 0, isHeard ? 0.5f : 0, isHeard);
  gameMusic->Play(0);
  eventQueue->ClearEvents(ApplicationScene::Game);
}

bool CasinoController::GameTransitionComplete() {
  music.Stop();
  music = StartRoutine(BringMusicBack());
  toasts->SetCustomBoundsForVerticalToasts(widgetPanel->PanelBounds());
  if (!eventQueue->EventsQueued()) return false;
  ExecuteEventQueue();
  return true;
}

// The player is back in the lobby, knows why, and can try again.
void CasinoController::HandleGameLoadError(const std::string& gameId) {
  if (Scene() == ApplicationScene::Game) {
    // He came from another game, or the server has let him into this one.
    ShowLobby();
    SendServerRequestEvent(Integration::ReturnToLobby());
  }
  EnableLobbyPanels();
  carousel->SetCarouselMusicVolume(1, 1, false);
  gameMusic->Play(0);
  popupController->HideGlobalLoadingAnimation();
  if (const auto slate = popupController->CurrentPopupLayerComponent().As<GameLoadingScreen>()) slate->ForceHide();
  carousel->ResetSlotItemState(gameId);
  if (!IsPopupShowing()) toasts->ResumeQueue(false);
  ShowDialog(DialogType::GameLoadFailed);
}

}  // namespace Vorq::Casino
