#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup rewards("TriggerVipRewardsPopup", {.view = "casino_vippopups/Popup_VipRewards"});

static void Open(CasinoController& hub) { hub.Launch("TriggerVipRewardsPopup"); }
static const PopupRoute benefits(PopupLayerComponentType::VipBenefits, Open);
static const PopupRoute info(PopupLayerComponentType::VipRewardsInfo, Open);
static const PopupRoute levelUp(PopupLayerComponentType::VipLevelUp, [](CasinoController& hub) {
  if (const auto deal = ICasinoModel::Instance()->DealModel()->DealPopupData()) return hub.Queue(deal);
  hub.Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
});

}  // namespace Vorq::Casino
