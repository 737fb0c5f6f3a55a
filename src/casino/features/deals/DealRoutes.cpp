#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDealModel.h"

namespace Vorq::Casino {

// The tile names the price, so a tap buys.
static const TileRoute tile(CarouselItemType::PromoDeal, [](CasinoHub& hub) {
  const auto product = ICasinoModel::Instance()->DealModel()->ProductData();
  if (product) hub.Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(*product));
});

}  // namespace Vorq::Casino
