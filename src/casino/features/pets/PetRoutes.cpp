#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup whistle("TriggerPetPurchaseSuperWhistlePopup", {.view = "casino_pet/Popup_SuperWhistleOffer"});

}  // namespace Vorq::Casino
