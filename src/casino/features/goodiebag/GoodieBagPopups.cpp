#include "base/commands/offers/GoodieBag.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoGoodieBagModel.h"
#include "casino/texts/FilledText.h"

namespace Vorq::Casino {

class TriggerPromoGoodieBagActivatePopupEvent final : public ServerEventData {
 public:
  TriggerPromoGoodieBagActivatePopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoGoodieBagActivatePopup,
                        EventPriority::TriggerPromoGoodieBagActivatePopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["goodieBagBonus"], CoinBonusPercent);
    TakeValue(data["goodieBagDuration"], Duration);
    FirstActivation = ValueOr(data["numRewards"], 0) < 2;
  }

  float CoinBonusPercent = 0;
  std::int64_t Duration = 0;
  bool FirstActivation = true;
};
static const ServerEvent<TriggerPromoGoodieBagActivatePopupEvent> goodieBagOpens(
    ServerCommands::TriggerPromoGoodieBagActivatePopup);

class TriggerPromoGoodieBagRewardPopupEvent final : public PromoRewardEvent {
 public:
  TriggerPromoGoodieBagRewardPopupEvent()
      : PromoRewardEvent(ServerCommands::TriggerPromoGoodieBagRewardPopup,
                         EventPriority::TriggerPromoGoodieBagRewardPopup) {}
};
static const ServerEvent<TriggerPromoGoodieBagRewardPopupEvent> goodieBagEnds(
    ServerCommands::TriggerPromoGoodieBagRewardPopup);

static const PlainServerEvent goodieBagInfo(ServerCommands::TriggerPromoGoodieBagInfoPopup,
                                            {.priority = EventPriority::TriggerPromoGoodieBagInfoPopup});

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
