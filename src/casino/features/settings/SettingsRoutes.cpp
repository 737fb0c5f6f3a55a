#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const TileRoute links(CarouselItemType::PromoSocialLinks, [](CasinoController& hub) {
  hub.Queue(MakeCounted<TriggerSettingsPopupEvent>(SettingsPopupTab::Social));
});

}  // namespace Vorq::Casino
