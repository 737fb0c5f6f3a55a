#include "CasinoController.h"
#include "casino/model/FeatureModels.h"
#include "network/requests/rewards/HourlyBonusCollectRequest.h"

// Where the buttons of the features lead, in the lobby's footer and beside a game.
namespace Vorq::Casino {

// The daily bonus, gifts and pets add theirs together with their own events. Jackpots lead nowhere.
void CasinoController::CasinoWidgetButtonClickHandler(WidgetType type) {
  using enum WidgetType;
  switch (type) {
    case CardCollect:
      if (casinoModel->CardCollectModel()->Unlocked()) OpenCardCollect({});
      break;
    case PromoCardCollect: {
      const auto cards = casinoModel->CardCollectModel();
      const auto sale = casinoModel->CasinoStoreModel()->SaleInfoPopupEventData();
      if (cards->ActivePromotionExpirationTime()) return OpenCardCollect(cards->ActivePromotionInfoPopupData());
      if (sale) Queue(sale);
      break;
    }
    case Bingo:
      if (casinoModel->BingoModel()->Unlocked()) Launch("TriggerBingoPopup");
      break;
    case BingoSale:
    case DoubleXpZandor:
    case PromoGoodieBag:
      Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
      break;
    case DailyChallenges: {
      const auto challenges = casinoModel->DailyChallengesModel();
      if (!challenges->IsUnderMaintenance()) return Launch("TriggerChallengesProgressPopup");
      Queue(MakeCounted<TriggerUnderMaintenanceEvent>(challenges->UnderMaintenanceMessage()));
      break;
    }
    case MysteryBonus:
      Launch("TriggerMysteryBonusProgressPopup");
      break;
    case PeriodicBonus:
      TakePeriodicBonus();
      break;
    case PromoBigWinnerBonus: {
      const auto promotion = casinoModel->PromoBigWinnerBonusModel();
      if (promotion && promotion->PromotionActive()) return Launch("TriggerPromoBigWinnerBonusProgress");
      if (promotion && promotion->InfoPopupData()) Queue(promotion->InfoPopupData());
      break;
    }
    case PromoSpinAndWin: {
      const auto promotion = casinoModel->PromoSpinAndWinModel();
      if (promotion && promotion->ProgressPopupData()) Queue(promotion->ProgressPopupData());
      break;
    }
    case RetentionIncentive:
      if (casinoModel->RetentionIncentiveModel()) Launch("RetentionIncentiveInfoPopup");
      break;
    default:
      break;
  }
}

// The album, or first what is special about it now.
void CasinoController::OpenCardCollect(const Counted<IEventData>& promotion) {
  if (promotion) return Queue(promotion);
  const auto album = MakeCounted<LaunchPopupEvent>("TriggerCardCollectPopup");
  album->AddSecondaryAssetBundle(casinoModel->CardCollectModel()->CurrentAlbumAssetData().BundleId);
  Queue(album);
}

// The button rests until the coins are there.
void CasinoController::TakePeriodicBonus() {
  const auto bonus = casinoModel->PeriodicBonusModel();
  const auto product = bonus->ProductData();
  if (bonus->CurrentState() == PeriodicBonusState::Collect) {
    carousel->DisableInteraction();
    footer->DisableWidgetButton({WidgetType::PeriodicBonus});
    SendServerRequestEvent(Integration::HourlyBonusCollectRequest());
  } else if (product) {
    footer->DisableWidgetButton({WidgetType::PeriodicBonus});
    MakePurchase(*product);
  }
}

}  // namespace Vorq::Casino
