#include "casino/events/server/FeatureEvents.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup whistle("TriggerPetPurchaseSuperWhistlePopup", {.view = "casino_pet/Popup_SuperWhistleOffer"});

// A purchase has brought time with power-ups. Whoever has no pet yet is told from when on he will have one.
static const PopupContent<TriggerPetPowerUpSelectAwardPopupEvent> powerUps(
    PopupLayerComponentType::PetPowerUpSaleAward,
    [](PopupCTAComponent& popup, const TriggerPetPowerUpSelectAwardPopupEvent& event) {
      const auto pets = ICasinoModel::Instance()->PetModel();
      const auto time = static_cast<float>(pets->ConvertPetPowerUpCountToTime(event.PowerUpsAwarded));
      popup.SetText("Message", "L +" + FormatNumber(std::nearbyint(time / 60'000), "0") + " M", true);
      popup.SetText("Disclaimer", std::to_string(pets->UnlockLevel().value_or(0)), true);
      popup.ShowText("Disclaimer", !pets->Unlocked());
    });

}  // namespace Vorq::Casino
