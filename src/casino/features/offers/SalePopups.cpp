#include "base/commands/offers/BuyOneGetOne.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Machines.h"
#include "base/commands/players/Outreach.h"
#include "casino/features/Feature.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/texts/FilledText.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const PlainServerEvent marketing(ServerCommands::TriggerMarketingPopup,
                                        {.priority = EventPriority::TriggerMarketingPopup, .repeat = Repeat::Stays});
static const PlainServerEvent superBet(ServerCommands::TriggerSuperBetActive,
                                       {.priority = EventPriority::TriggerPromoSaleActivatedPopup,
                                        .view = "casino_promo_superbet/Popup_SuperBet"});
static const PlainServerEvent bogoInfo(ServerCommands::TriggerPromoBOGOInfoPopup,
                                       {.priority = EventPriority::TriggerBOGOInfoPopup});

static void ShowItsEnd(PopupCTAComponent& popup, const ServerEventData& news) {
  popup.SetExpirationTime(news.ExpiryTime);
}
static const PopupContent<ServerEventData> end(PopupLayerComponentType::CoinStoreInfo, ShowItsEnd);

class TriggerSaleEvent final : public LobbyEventData {
 public:
  TriggerSaleEvent() : LobbyEventData(ServerCommands::TriggerSalePopup, EventPriority::TriggerSalePopup) {}
  // Whoever taps the banner in a game wants to read it there.
  bool ShowInGame() const override { return !CameUnasked(); }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["expiryTime"], ExpiryTime);
    TakeValue(data["promoText"], PromoText);
  }

  std::string PromoText;
};
static const ServerEvent<TriggerSaleEvent> sale(ServerCommands::TriggerSalePopup);

class TriggerBOGOCongratsPopupEvent final : public ServerEventData {
 public:
  TriggerBOGOCongratsPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBOGOPurchasePopup, EventPriority::TriggerBOGOCongratsPopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["coinsTomorrow"], CoinReward);
  }

  std::int64_t CoinReward = 0;
};
static const ServerEvent<TriggerBOGOCongratsPopupEvent> bogoPurchase(ServerCommands::TriggerPromoBOGOPurchasePopup);

class TriggerBOGORewardPopupEvent final : public ServerEventData {
 public:
  TriggerBOGORewardPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBOGORewardPopup, EventPriority::TriggerBOGORewardPopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["coins"], totalCoinsAwarded);
  }
};
static const ServerEvent<TriggerBOGORewardPopupEvent> bogoReward(ServerCommands::TriggerPromoBOGORewardPopup);

// Everything in the store comes with more. The field's own text says where the words of the sale go.
class BonusSalePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("BonusPercentTextField", bonusPercentTextField);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto sale = eventData.As<TriggerSaleEvent>();
    if (!sale) return;
    ICasinoModel::Instance()->CasinoStoreModel()->CasinoStoreSaleEndedEvent.AddUnique(
        this, &BonusSalePopup::SaleEndedHandler);
    if (!bonusPercentTextField) return;
    if (!authoredText) authoredText = bonusPercentTextField->GetText();
    const bool hasPlace = authoredText->find("%DT%") != std::string::npos;
    Write(bonusPercentTextField, hasPlace ? *authoredText : "%DT%", sale->PromoText);
  }

 private:
  void SaleEndedHandler(CasinoStoreSection section) {
    if (section == CasinoStoreSection::CoinStore) Hide();
  }

  Ref<Foundation::TextFieldWrapper> bonusPercentTextField;
  std::optional<std::string> authoredText;
};
static const Registered<BonusSalePopup> registeredBonusSalePopup;

// What the player has bought today he gets a second time tomorrow.
class BOGOPromoCongratsPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("CoinsTxt, InitialCoinsText", coinsText, initialCoinsText);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto purchase = eventData.As<TriggerBOGOCongratsPopupEvent>();
    if (!purchase) return;
    Write(coinsText, initialCoinsText, CoinUtils::ConvertNumberToCoinString(purchase->CoinReward));
    if (coinsText) coinsText->Owner().SetActive(purchase->CoinReward > 0);  // the server need not say how many
  }

 private:
  Ref<Foundation::TextFieldWrapper> coinsText;
  std::string initialCoinsText;
};
static const Registered<BOGOPromoCongratsPopup> registeredBOGOPromoCongratsPopup;

static const PopupContent<TriggerBOGORewardPopupEvent> secondTime(
    PopupLayerComponentType::BOGOReward, [](PopupCTAComponent& popup, const TriggerBOGORewardPopupEvent& reward) {
      const std::string coins = CoinUtils::ConvertNumberToCoinString(reward.TotalCoinsAwarded());
      popup.SetText("FreeCoinAmount", coins, true);
      popup.SetText("PurchasedCoinAmount", coins, true);
    });

}  // namespace Vorq::Casino
