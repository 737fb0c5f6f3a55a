#include "CasinoController.h"
#include "base/ServerCommands.h"
#include "base/TakeValue.h"
#include "casino/model/FeatureModels.h"
#include "casino/toasts/ToastKinds.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ChangeRoomRequest.h"
#include "network/requests/gifts/CollectGiftRequest.h"
#include "network/requests/gifts/SendHelpRequest.h"

// Where the player's taps in the lobby and on the panels lead.
namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

// The other features add the tiles that lead to them together with their popups.
void CasinoController::CarouselItemSelectHandler(const Counted<CarouselItemData>& item) {
  using enum CarouselItemType;
  switch (item->Type) {
    case Slot:
      return SelectGame(item.As<CarouselSlotItemData>());
    case PromoSlotGame:
      return LaunchGame(item->Id, false);
    case PromoOpenToAll: {
      const auto games = Integration::ChildrenOf(item->Data["machines"]);
      const bool isFree = !IGameLayer::Instance()->Loading() && !IGameLayer::Instance()->Loaded();
      if (isFree && !games.empty()) Queue(MakeCounted<LaunchGameEvent>(Integration::TextOf(games[0])));
      break;
    }
    case PromoBigWinnerBonus: {
      const auto promotion = casinoModel->PromoBigWinnerBonusModel();
      if (!promotion) return;
      if (promotion->PromotionActive()) return Launch("TriggerPromoBigWinnerBonusProgress");
      [[fallthrough]];
    }
    case PromoCardCollect:
    case PromoCoinStore:
    case PromoGoodieBag:
      return Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
    case PromoDiamondStore:
      return Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::DiamondStore));
    case PromoPiggyBankSale:
      return Launch(ServerCommands::TriggerPiggyBankPopup);
    case PromoSocialLinks:
      return Queue(MakeCounted<TriggerSettingsPopupEvent>(SettingsPopupTab::Social));
    case PromoSpinAndWin: {
      const auto promotion = casinoModel->PromoSpinAndWinModel();
      if (promotion && promotion->ProgressPopupData()) Queue(promotion->ProgressPopupData());
      break;
    }
    default:
      break;
  }
}

void CasinoController::SelectGame(const Counted<CarouselSlotItemData>& game) {
  if (!game || IGameLayer::Instance()->Loading() || IGameLayer::Instance()->Loaded()) return;
  if (game->State == CarouselSlotItemData::StatePlayable) {
    Queue(MakeCounted<LaunchGameEvent>(game->Id));
  } else if (game->State == CarouselSlotItemData::StateUnderMaintenance) {
    Queue(MakeCounted<TriggerUnderMaintenanceEvent>(game->UnderMaintenanceMessage));
  }
}

void CasinoController::CarouselChangeRoomHandler(CarouselRoomType room) {
  toasts->SetCustomBoundsForVerticalToasts(carousel->CarouselItemBounds());
  SendServerRequestEvent(Integration::ChangeRoomRequest(ConvertCarouselRoomTypeToString(room)));
}

void CasinoController::ToastClickHandler(const ToastData& toast) {
  const std::string& type = toast.Type;
  if (type == ToastTypes::InviteRewardReceived || type == ToastTypes::GiftReceived) {
    SendServerRequestEvent(Integration::CollectGiftRequest({toast.Data->Id}));
  } else if (type == ToastTypes::HelpRequestReceived) {
    SendServerRequestEvent(Integration::SendHelpRequest({toast.Data->Id}, false));
  } else if (type == ToastTypes::PiggyBankDealUpgrade) {
    Launch(ServerCommands::TriggerPiggyBankPopup);
  } else if (const auto offer = toast.Data.As<CrashOutToastData>()) {
    MakePurchase(offer->ProductData);
  } else if (const auto product = toast.Data.As<ProductToastData>()) {
    MakePurchase(product->ProductData);
  }
}

void CasinoController::ToastShownHandler(const ToastData& toast) {
  if (toast.Type == ToastTypes::TournamentWin) UpdateCoinBalance(2);
}

void CasinoController::TopHudReturnToLobbyHandler() {
  if (!IGameLayer::Instance()->AllowGameExit()) return;
  ICabinetManager::Instance()->StopAutoPlay();
  ICabinetManager::Instance()->DisableDash();
  topHud->DisableInteraction();
  state->SendReturnToLobbyNetworkRequest();
}

}  // namespace Vorq::Casino
