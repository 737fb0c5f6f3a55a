/*
 * Connects the VIP popups with their data and with each other. The level-up message becomes an
 * event from which VipStatusUpgradePopup takes the tier reached, and it looks up the worth of that
 * tier in the rewards model. The routes at the end decide where a popup leads: two open the
 * rewards popup by its name, and the one for a level-up queues an offer of coins. That offer comes
 * from CoinOffer, which the controller of the rewards popup uses as well.
 */
#include "VipRewardsPopup.h"
#include "base/AppSettings.h"
#include "base/commands/rewards/Vip.h"
#include "casino/buttons/TextButton.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/features/IDealModel.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

class VIPLevelUpEvent final : public ServerEventData {
 public:
  VIPLevelUpEvent() : ServerEventData(ServerCommands::VIPLevelUp, EventPriority::VIPLevelUp) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_vippopups/Popup_VipLevelUp");
    StartLevel = FromServerText(TextOf(data["startLevel"]), VipLevel::Bronze);
    EndLevel = FromServerText(TextOf(data["endLevel"]), VipLevel::Bronze);
    TakeValue(data["startXP"], StartXP);
    TakeValue(data["endXP"], EndXP);
  }

  VipLevel StartLevel = VipLevel::Bronze, EndLevel = VipLevel::Bronze;
  int StartXP = 0, EndXP = 0;
};
static const ServerEvent<VIPLevelUpEvent> vipLevel(ServerCommands::VIPLevelUp);

// Tells one of the best players of his host.
class VipRewardsInfoPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("CasinoHostEmailText", casinoHostEmailText);
  }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (!casinoHostEmailText) return;
    casinoHostEmailText->SetText(Integration::AppSettings::deployment.CasinoHostEmail);
    // Write is static, so this popup opens the same mail as the host tab of the rewards popup
    // without having such a tab itself.
    casinoHostEmailText->ClickEvent.Add({this, [](TextButton&) { Vip::CasinoHost::Write(); }});
  }

 private:
  Ref<TextButton> casinoHostEmailText;
};
static const Registered<VipRewardsInfoPopup> registeredVipRewardsInfoPopup;

// The player has reached a new tier.
class VipStatusUpgradePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(vips));
    fields("MoreCoinsText", moreCoinsText);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto levelUp = eventData.As<VIPLevelUpEvent>();
    if (!levelUp) return;
    // The tier's number serves as an index, so vips must be listed in the order of VipLevel. For a
    // tier with the value 2, vips[2] is turned on and the others are turned off.
    const auto level = static_cast<size_t>(levelUp->EndLevel);
    for (size_t i = 0; i < vips.size(); ++i) vips[i]->SetActive(i == level);
    const VipLevelData data = ICasinoModel::Instance()->VipRewardsModel()->GetVipDataByLevel(levelUp->EndLevel);
    if (moreCoinsText) moreCoinsText->SetText(std::to_string(data.CoinPurchaseIncrease));
    // With an increase of 0 there is nothing extra to announce, and the text is switched off.
    Switch(moreCoinsText, data.CoinPurchaseIncrease > 0);
  }

 private:
  std::vector<Ref<SceneObject>> vips;  // one for each tier
  Ref<PlaceholderText> moreCoinsText;
};
static const Registered<VipStatusUpgradePopup> registeredVipStatusUpgradePopup;

// Coins make the way to the next tier shorter: those of the deal, while there is one.
static Counted<IEventData> CoinOffer() {
  const auto deal = ICasinoModel::Instance()->DealModel()->DealPopupData();
  if (!deal) return MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore);
  // Only an EventData can be marked for showing in a game. A deal of another kind is returned as
  // it is.
  if (const auto event = deal.As<EventData>()) event->SetShowInGame(true);
  return deal;
}

class VipRewardsPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    const auto popup = popupComponent.As<Vip::VipRewardsPopup>();
    // A popup of another type is reported and gets no handler.
    if (!popup) return LogIncompatibleComponentError();
    // The popup is captured by value, because the handler runs after Init has returned and its
    // local variable is gone.
    popup->CoinOfferClickEvent.Add({this, [popup] {
                                      Queue(CoinOffer());
                                      popup->Hide();
                                    }});
  }
};
static const PopupControllerFor<VipRewardsPopupController> controller(PopupLayerComponentType::VipRewards);

static const NamedPopup rewards("TriggerVipRewardsPopup", {.view = "casino_vippopups/Popup_VipRewards"});

// The name must be the very one that rewards is registered under above.
static void Open(CasinoHub& hub) { hub.Launch("TriggerVipRewardsPopup"); }
static const PopupRoute benefits(PopupLayerComponentType::VipBenefits, Open);
static const PopupRoute info(PopupLayerComponentType::VipRewardsInfo, Open);
static const PopupRoute levelUp(PopupLayerComponentType::VipLevelUp, [](CasinoHub& hub) { hub.Queue(CoinOffer()); });

}  // namespace Vorq::Casino
