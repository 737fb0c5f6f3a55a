#include "CrashOutEvents.h"
#include "base/commands/offers/CrashOut.h"
#include "casino/features/Feature.h"
#include "casino/lobby/ICarouselModel.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

static const NamedPopup popup(ServerCommands::TriggerCrashoutPopup, {.view = "casino_crashoutpopup/Popup_CrashOut"});
static const ServerEvent<LaunchPopupEvent> event(ServerCommands::TriggerCrashoutPopup);

static const ServerToast<CrashOutToastData> offer(ServerCommands::CrashOut);
static const ToastRoute buy(ServerCommands::CrashOut, [](CasinoHub& hub, const ToastData& toast) {
  if (const auto offer = toast.Data.As<CrashOutToastData>()) hub.MakePurchase(offer->ProductData);
});

// The server gives away the lowest bet, so that nothing is taken from the balance.
static const EventRoute<StartSpinAtMinimumBetEvent> freeSpin([](CasinoHub& hub, const StartSpinAtMinimumBetEvent&) {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  cabinet->SetBetIndex(0, false, false);
  ICasinoModel::Instance()->ApplicationStateModel()->SetSpinActive(true);
  cabinet->SpinSequenceStarted();
  if (Integration::IGameLayer::Instance()->PerformPlay(cabinet->GetCurrentDashConfiguration(), true)) {
    return hub.SpinSequenceStarted(0, false);
  }
  ICasinoModel::Instance()->ApplicationStateModel()->SetSpinActive(false);
  hub.GoOn();
});

// The first game of the room that is open to everybody. High rollers go back to the lobby for it.
static const EventRoute<SwitchGameAtCrashOutEvent> otherGame([](CasinoHub& hub, const SwitchGameAtCrashOutEvent&) {
  const auto rooms = ICasinoModel::Instance()->CarouselModel();
  const std::string current = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameId();
  const bool isHighRoller = rooms->CurrentRoomData().RoomType == CarouselRoomType::HighLimit;
  if (isHighRoller) rooms->SetCurrentRoom(CarouselRoomType::Lobby);
  const CarouselRoomData room = rooms->CurrentRoomData();
  CarouselItems items = room.RoomItems;
  items.insert(items.end(), room.SubItems.begin(), room.SubItems.end());
  const auto tournament = ICasinoModel::Instance()->TournamentModel()->CurrentType();
  for (const auto& item : items) {
    const auto game = item.As<CarouselSlotItemData>();
    const bool isOpen = game && game->State == CarouselSlotItemData::StatePlayable;
    if (!isOpen || game->FeaturedGame || game->Id == current) continue;
    return hub.Queue(MakeCounted<LaunchGameEvent>(game->Id, tournament));
  }
  hub.GoOn();
});

}  // namespace Vorq::Casino
