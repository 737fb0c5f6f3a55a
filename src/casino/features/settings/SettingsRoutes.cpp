#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const TileRoute links(CarouselItemType::PromoSocialLinks, [](CasinoHub& hub) {
  hub.Queue(MakeCounted<TriggerSettingsPopupEvent>(SettingsPopupTab::Social));
});

static const TileRoute network(CarouselItemType::PromoFacebookConnect, [](CasinoHub& hub) {
  hub.Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
});

}  // namespace Vorq::Casino
