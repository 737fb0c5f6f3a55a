#include <set>

#include "CasinoController.h"
#include "Routes.h"
#include "base/TakeValue.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ChangeRoomRequest.h"
#include "platform/Log.h"

// Where the player's taps lead, in the lobby and on the panels. Games are the hub's own.
namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

static bool IsBusyWithAGame() { return IGameLayer::Instance()->Loading() || IGameLayer::Instance()->Loaded(); }

// Whoever watches an advert may play the game before the others.
static void OfferEarlyAccess(const std::string& gameId) {
  const auto adverts = IIntegratedAdsProxy::Instance();
  if (!adverts || !adverts->CheckAvailability(AdType::GameEarlyAccess)) return;
  adverts->ShowRewardAd(AdType::GameEarlyAccess, {{"machineId", gameId}});
}

static const TileRoute game(CarouselItemType::Slot, [](CasinoHub& hub, const CarouselItemData& tile) {
  const auto slot = dynamic_cast<const CarouselSlotItemData*>(&tile);
  if (!slot || IsBusyWithAGame()) return;
  if (slot->State == CarouselSlotItemData::StatePlayable) {
    hub.Queue(MakeCounted<LaunchGameEvent>(slot->Id));
  } else if (slot->State == CarouselSlotItemData::StateUnderMaintenance) {
    hub.Queue(MakeCounted<TriggerUnderMaintenanceEvent>(slot->UnderMaintenanceMessage));
  }
});
static const TileRoute promotedGame(CarouselItemType::PromoSlotGame, [](CasinoHub& hub, const CarouselItemData& tile) {
  if (!IsBusyWithAGame()) hub.Queue(MakeCounted<LaunchGameEvent>(tile.Id));
});
static const TileRoute openGame(CarouselItemType::PromoOpenToAll, [](CasinoHub& hub, const CarouselItemData& tile) {
  const auto games = Integration::ChildrenOf(tile.Data["machines"]);
  const std::string first = games.empty() ? "" : Integration::TextOf(games[0]);
  if (Integration::TextOf(tile.Data["sash"]) == CarouselSlotItemData::SashEarlyAccessLocked) {
    OfferEarlyAccess(first);
  } else if (!IsBusyWithAGame() && !first.empty()) {
    hub.Queue(MakeCounted<LaunchGameEvent>(first));
  }
});

static const EventRoute<LaunchGameEvent> launch([](CasinoHub& hub, const LaunchGameEvent& event) {
  hub.LaunchGame(event.GameId, false, event.TournamentType);
});
static const EventRoute<ShowCasinoWidgetPanelEvent> panel([](CasinoHub& hub, const ShowCasinoWidgetPanelEvent& event) {
  ICasinoWidgetController::Instance()->ShowWidgetPanel(event.WidgetType, true);
  hub.GoOn();
});

// A feature that is still to come, or something that is only to be looked at.
static void TellDeadEnd(std::string_view what) {
  static std::set<std::string> told;
  const auto [name, isNew] = told.emplace(what);
  if (isNew) Platform::Log::Write(Platform::LogLevel::Log, *name + " leads nowhere");
}

void CasinoController::CarouselItemSelectHandler(const Counted<CarouselItemData>& item) {
  if (!TileRoute::Follow(item->Type, *this, *item)) TellDeadEnd(NameOf(item->Type));
}

// The player hears first for how long the game would be open.
void CasinoController::CarouselItemWatchAdHandler(const std::string& gameId, AdType adType) {
  if (adType == AdType::GameEarlyAccess) return OfferEarlyAccess(gameId);
  Queue(MakeCounted<TriggerIntegratedAdsWatchPopupEvent>(adType, gameId, false));
}

void CasinoController::CasinoWidgetButtonClickHandler(WidgetType type) {
  if (!WidgetRoute::Follow(type, *this)) TellDeadEnd(type);
}

void CasinoController::ToastClickHandler(const ToastData& toast) {
  if (!ToastRoute::Follow(toast.Type, *this, toast)) TellDeadEnd(toast.Type);
}

void CasinoController::ToastShownHandler(const ToastData& toast) {
  if (toast.Type == ServerCommands::TournamentComplete) UpdateCoinBalance(2);
  if (toast.Type == ServerCommands::LevelUp) UpdateExperience();  // a win may still be counted for long
}

void CasinoController::CarouselChangeRoomHandler(CarouselRoomType room) {
  toasts->SetCustomBoundsForVerticalToasts(carousel->CarouselItemBounds());
  SendServerRequestEvent(Integration::ChangeRoomRequest(ConvertCarouselRoomTypeToString(room)));
}

void CasinoController::GoToRoom(CarouselRoomType room) {
  casinoModel->CarouselModel()->SetCurrentRoom(room);
  CarouselChangeRoomHandler(room);
  if (Scene() == ApplicationScene::Game) {
    TopHudReturnToLobbyHandler();
  } else {
    carousel->SwitchRoom(room);
  }
}

void CasinoController::TopHudReturnToLobbyHandler() {
  if (!IGameLayer::Instance()->AllowGameExit()) return;
  ICabinetManager::Instance()->StopAutoPlay();
  ICabinetManager::Instance()->DisableDash();
  topHud->DisableInteraction();
  tournamentPanel->DisableInteraction();
  state->SendReturnToLobbyNetworkRequest();
}

}  // namespace Vorq::Casino
