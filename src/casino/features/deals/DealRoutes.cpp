#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDealModel.h"

namespace Vorq::Casino {

// The tile names the price, so a tap buys: what it shows, even if the server has another deal by now.
static const TileRoute tile(CarouselItemType::PromoDeal, [](CasinoHub& hub, const CarouselItemData& item) {
  const auto promo = dynamic_cast<const CarouselPromoItemData*>(&item);
  const auto shown = promo ? promo->ProductData : std::nullopt,
             deal = ICasinoModel::Instance()->DealModel()->ProductData();
  const bool isShown = shown && !shown->ProductId.empty();
  if (deal) hub.Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(isShown ? *shown : *deal));
});

}  // namespace Vorq::Casino
