#include "base/commands/offers/Deals.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// In a game it waits until the player asks for it.
class TriggerDealEvent final : public ServerEventData {
 public:
  TriggerDealEvent() : ServerEventData(ServerCommands::TriggerDealPopup, EventPriority::TriggerDealPopup) {
    SetShowInGame(false);
  }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    const INetworkData product = data["product"], price = product["priceList"]["USD"];
    if (product && TextOf(product["id"]) != ProductId) {  // what was promised of the last one
      PromoText.clear();
      VipLevel = Casino::VipLevel::Bronze;
      ExpiryTime = 0;
    }
    TakeValue(data["expiryTime"], ExpiryTime);
    if (!TakeValue(data["promoText"], PromoText)) BadgeIndex = Random::Shared().Range(1, 4);
    const INetworkData goods = product["deliverables"], coins = goods["Coins"];
    if (!product) return;
    ProductData = Casino::ProductData::FromServer(product);
    TakeValue(product["id"], ProductId);
    TakeValue(product["storeId"], StoreId);
    TakeValue(price["currency"], Currency);
    // A number, or "$4.99" as in the store. Not every deal is paid with money.
    const INetworkData amount = price["amount"];
    const bool isNumber = amount && amount.DataType() != Integration::DataType::String;
    if (isNumber) TakeValue(amount, OriginalPrice);
    if (isNumber) TakeValue(price["salePrice"], SalePrice);
    TakeValue(price["percentDiscount"], DiscountPercent);
    TakeValue(coins["totalAmount"] ? coins["totalAmount"] : coins["amount"], Coins);
    TakeValue(goods["VIPXP"]["amount"], VipXp);
    VipLevel = FromServerText(TextOf(goods["VIPLevel"]["id"]), VipLevel);
  }

  int BadgeIndex = 0;  // which of the three badges the popup wears; 0 when the server has words of its own
  std::int64_t Coins = 0;
  float OriginalPrice = 0, SalePrice = 0;
  int DiscountPercent = 0, VipXp = 0;
  Casino::VipLevel VipLevel = Casino::VipLevel::Bronze;
  std::string Currency, ProductId, PromoText, StoreId;
  Casino::ProductData ProductData;
};
static const ServerEvent<TriggerDealEvent> dealFromServer(ServerCommands::TriggerDealPopup);

// One product, cheaper for a short time.
class GenericDeal : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("BadgeAnimator, BonusPercentText, BonusPercentSuffixText, Vips", badgeAnimator, bonusPercentText,
           bonusPercentSuffixText, vips);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto offer = eventData.As<TriggerDealEvent>();
    if (!offer) return;
    SetProductData(offer->ProductData);
    for (size_t level = 0; level < vips.size(); ++level) {
      if (vips[level]) vips[level]->SetActive(level == static_cast<size_t>(offer->VipLevel));
    }
    if (offer->PromoText.empty()) {
      badgeIndex = offer->BadgeIndex;
      return DescribeOpening("array entry " + std::to_string(*badgeIndex));
    }
    // "50% MORE": the two words are written apart. The server may have put them on two lines.
    static constexpr char blanks[] = " \t\r\n";
    const size_t end = offer->PromoText.find_first_of(blanks);
    if (end == std::string::npos) return;
    if (bonusPercentText) bonusPercentText->SetText(offer->PromoText.substr(0, end));
    if (bonusPercentSuffixText) {
      const std::string rest = offer->PromoText.substr(end + 1);
      bonusPercentSuffixText->SetText(rest.substr(0, rest.find_first_of(blanks)));
    }
    DescribeOpening(offer->PromoText);
  }

 protected:
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    if (badgeAnimator) badgeAnimator->Play(badgeIndex ? "Badge_Text" + std::to_string(*badgeIndex) : "Default");
  }

 private:
  void DescribeOpening(const std::string& badge) {
    if (!OpenAnalytic()) return;
    OpenAnalytic()->parameters.Value = badge;
    OpenAnalytic()->parameters.Description = ProductData().Price;
  }

  Ref<Animator> badgeAnimator;  // with a state for each badge
  Ref<Foundation::TextFieldWrapper> bonusPercentText, bonusPercentSuffixText;
  std::vector<Ref<SceneObject>> vips;  // one for each tier
  std::optional<int> badgeIndex;
};
static const Registered<GenericDeal> registeredGenericDeal;

// Shows how long it lasts. Whoever has it open when its time is up may still take it.
class TimedDeal final : public GenericDeal {
 public:
  void Describe(Fields& fields) override {
    GenericDeal::Describe(fields);
    fields("ExpirationClock", expirationClock);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    GenericDeal::SetData(eventData);
    const auto offer = eventData.As<TriggerDealEvent>();
    hasEnd = offer && expirationClock && offer->ExpiryTime > 0;
    if (!hasEnd) return;
    expirationClock->SetTimePrefix("T ");
    expirationClock->SetExpirationTime(offer->ExpiryTime);
  }

  using GenericDeal::Show;
  void Show(bool autoHide) override {
    if (hasEnd) expirationClock->StartCountdown();
    GenericDeal::Show(autoHide);
  }

 private:
  Ref<CountdownClock> expirationClock;
  bool hasEnd = false;
};
static const Registered<TimedDeal> registeredTimedDeal;

}  // namespace Vorq::Casino
