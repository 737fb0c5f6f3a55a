#include "CasinoController.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ChangeRoomRequest.h"

// Where the player's taps in the lobby and on the panels lead.
namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

void CasinoController::CarouselItemSelectHandler(const Counted<CarouselItemData>& item) {
  const auto games = IGameLayer::Instance();
  if (item->Type == CarouselItemType::PromoSlotGame) return LaunchGame(item->Id, false);
  const auto slot = item.As<CarouselSlotItemData>();
  if (item->Type != CarouselItemType::Slot || !slot || games->Loading() || games->Loaded()) return;
  if (slot->State == CarouselSlotItemData::StatePlayable) {
    Queue(MakeCounted<LaunchGameEvent>(slot->Id));
  } else if (slot->State == CarouselSlotItemData::StateUnderMaintenance) {
    Queue(MakeCounted<TriggerUnderMaintenanceEvent>(slot->UnderMaintenanceMessage));
  }
}

void CasinoController::CarouselChangeRoomHandler(CarouselRoomType room) {
  toasts->SetCustomBoundsForVerticalToasts(carousel->CarouselItemBounds());
  SendServerRequestEvent(Integration::ChangeRoomRequest(ConvertCarouselRoomTypeToString(room)));
}

void CasinoController::TopHudReturnToLobbyHandler() {
  if (!IGameLayer::Instance()->AllowGameExit()) return;
  ICabinetManager::Instance()->StopAutoPlay();
  ICabinetManager::Instance()->DisableDash();
  topHud->DisableInteraction();
  state->SendReturnToLobbyNetworkRequest();
}

}  // namespace Vorq::Casino
