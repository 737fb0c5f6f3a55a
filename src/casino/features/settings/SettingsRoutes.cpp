#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const TileRoute links(CarouselItemType::PromoSocialLinks, [](CasinoController& hub) {
  hub.Queue(MakeCounted<TriggerSettingsPopupEvent>(SettingsPopupTab::Social));
});

static const TileRoute network(CarouselItemType::PromoFacebookConnect, [](CasinoController& hub) {
  hub.Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
});

}  // namespace Vorq::Casino
