#include "DailyBonusEvents.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

static void Offer(CasinoController& hub, const Counted<IEventData>& offer) {
  if (offer.As<TriggerDailyBonusPowerUpEvent>()) hub.Queue(offer);
}

static const WidgetRoute button(WidgetType::DailyBonus, [](CasinoController& hub) {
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
static const TileRoute tile(CarouselItemType::PromoDailyBonusPowerUp, [](CasinoController& hub) {
  Offer(hub, ICasinoModel::Instance()->DailyBonusModel()->DailyBonusPowerUpPopupData());
});

}  // namespace Vorq::Casino
