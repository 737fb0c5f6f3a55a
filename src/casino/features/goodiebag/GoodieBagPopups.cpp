#include "casino/events/server/PromotionEvents.h"
#include "casino/features/Feature.h"
#include "casino/texts/FilledText.h"

namespace Vorq::Casino {

static const PopupContent<> info(PopupLayerComponentType::GoodieBagInfo, [](PopupCTAComponent& popup) {
  const auto bag = ICasinoModel::Instance()->PromoGoodieBagModel();
  if (!bag) return;
  popup.SetText("Info", std::to_string(bag->MaxBonusPercent()), true);
  if (const auto end = bag->PromotionExpiryTime()) popup.SetExpirationTime(*end);
});

// A purchase has opened the goodie bag, or keeps it open longer.
class PromoGoodieBagActivatePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(firstActivationIcon, timeAddedIcon, descriptionText, descriptionCopyFirstUnlock,
                 descriptionCopyTimeAdded));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    if (const auto bag = ICasinoModel::Instance()->PromoGoodieBagModel()) {
      bag->DataUpdateEvent.AddUnique(this, &PromoGoodieBagActivatePopup::ModelUpdateHandler);
      ModelUpdateHandler();
    }
    const auto purchase = eventData.As<TriggerPromoGoodieBagActivatePopupEvent>();
    if (!purchase) return;
    const bool isFirst = purchase->FirstActivation;
    Write(descriptionText, isFirst ? descriptionCopyFirstUnlock : descriptionCopyTimeAdded,
          FormatNumber(purchase->CoinBonusPercent, "0.##") + "%");
    if (firstActivationIcon) firstActivationIcon->SetActive(isFirst);
    if (timeAddedIcon) timeAddedIcon->SetActive(!isFirst);
  }

 private:
  void ModelUpdateHandler() {
    const auto bag = ICasinoModel::Instance()->PromoGoodieBagModel();
    const auto end = bag ? bag->ActivePromotionExpiryTime() : std::nullopt;
    if (end) SetExpirationTime(*end);
  }

  Ref<SceneObject> firstActivationIcon, timeAddedIcon;
  Ref<Foundation::TextFieldWrapper> descriptionText;
  std::string descriptionCopyFirstUnlock, descriptionCopyTimeAdded;
};
static const Registered<PromoGoodieBagActivatePopup> registeredPromoGoodieBagActivatePopup;

}  // namespace Vorq::Casino
