#include "DailyBonusEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDailyBonusModel.h"

namespace Vorq::Casino {

static void Offer(CasinoHub& hub, const Counted<IEventData>& offer) {
  if (offer.As<TriggerDailyBonusPowerUpEvent>()) hub.Queue(offer);
}

static const WidgetRoute button(WidgetType::DailyBonus, [](CasinoHub& hub) {
  const auto bonus = ICasinoModel::Instance()->DailyBonusModel();
  switch (bonus->CurrentState()) {
    case DailyBonusState::Collect:
      return hub.Queue(MakeCounted<TriggerDailyBonusEvent>());
    case DailyBonusState::Countdown:
      return Offer(hub, bonus->DailyBonusCountdownOfferPopupData());
    case DailyBonusState::PowerUp:
      return Offer(hub, bonus->DailyBonusPowerUpPopupData());
  }
});
static const TileRoute tile(CarouselItemType::PromoDailyBonusPowerUp, [](CasinoHub& hub) {
  Offer(hub, ICasinoModel::Instance()->DailyBonusModel()->DailyBonusPowerUpPopupData());
});

}  // namespace Vorq::Casino
