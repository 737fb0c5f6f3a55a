/*
 * Defines the kinds of promotion tiles, which differ in what they read from the record. Each
 * SetDataModel here calls its base first, which stores the record that ServerData and Promo then
 * read, and afterwards fills in its own prices, icons or numbers. Where a value is missing, the
 * template's content can stay. PromoGameUnlockCountdownItem also follows the availability of
 * adverts while it is enabled, as its button and the effect of a tap depend on it.
 */
#include "PromoItem.h"
#include "base/TakeValue.h"
#include "casino/icons/VipIcon.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/texts/FilledText.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"
#include "foundation/texts/PlaceholderText.h"

// What promotions show besides their words and their time.
namespace Vorq::Casino {

using Integration::CoinUtils;
using Integration::TextOf;
using Integration::ValueOr;

// With the words of the server and a clock, both of which every promotion may have.
class PromoTimedItem final : public PromoItem {};
static const Registered<PromoTimedItem> registeredPromoTimedItem;

// A product at its price.
class PromoPurchaseItem : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields("CoinAmount, Price, VIPAmount", coinAmount, price, vipAmount);
  }

  // The signs before and behind the numbers are pictures in the font.
  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoItem::SetDataModel(dataModel);
    // ServerData goes through the tile's record unchecked, so dataModel must not be null here.
    const INetworkData product = ServerData()["product"], coins = product["deliverables"]["Coins"];
    const INetworkData vip = product["deliverables"]["VIPXP"]["amount"], prices = product["priceList"];
    const std::string dollars = PriceIn(prices["USD"]), diamonds = PriceIn(prices["Diamonds"]);
    // totalAmount is preferred; amount serves only where that is missing.
    if (coins) Write(coinAmount, "*%DT%", Coins(coins["totalAmount"] ? coins["totalAmount"] : coins["amount"]));
    if (vip) Write(vipAmount, "+%DT%V", Coins(vip));
    // Dollars win. Diamonds are written only if there is no USD entry at all; one without a
    // readable price leaves the template's text. A USD amount of "9.99" with a salePrice of "4.99"
    // gives "O$4.99".
    if (!dollars.empty()) {
      Write(price, "O$%DT%", dollars);
    } else if (!diamonds.empty() && !prices["USD"]) {
      Write(price, "D%DT%", diamonds);
    }
  }

 private:
  // What the player will pay, which may be less than usual.
  static std::string PriceIn(const INetworkData& price) {
    const std::string salePrice = TextOf(price["salePrice"]);
    return salePrice.empty() ? TextOf(price["amount"]) : salePrice;
  }
  static std::string Coins(const INetworkData& amount) {
    return CoinUtils::ConvertNumberToCoinString(ValueOr(amount, std::int64_t{0}));
  }

  Ref<Foundation::TextFieldWrapper> coinAmount, price, vipAmount;
};
static const Registered<PromoPurchaseItem> registeredPromoPurchaseItem;

// One that ends. The server hears at which price it was tapped.
class PromoPurchaseTimedItem final : public PromoPurchaseItem {
 public:
  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoPurchaseItem::SetDataModel(dataModel);
    const auto click = Get<Integration::ClickAnalytic>();
    const auto promo = Promo();
    const bool hasPrice = promo && promo->ProductData && !promo->ProductData->Price.empty();
    // With a Price of "4.99", a Description of "promo" becomes "promo_4.99". A tile without the
    // analytic, or without a price, skips this.
    if (click && hasPrice) click->parameters.Description += "_" + promo->ProductData->Price;
  }
};
static const Registered<PromoPurchaseTimedItem> registeredPromoPurchaseTimedItem;

// A game that somebody may play before the others, or everybody for a while.
class PromoGameUnlockItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields("EarlyAccessIcon, FeaturedGameIcon, NewGameIcon, OpenToAllIcon", earlyAccessIcon, featuredGameIcon,
           newGameIcon, openToAllIcon);
  }

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoItem::SetDataModel(dataModel);
    const INetworkData data = ServerData();
    // A null is an answer, too: then the icons stay as they are.
    const bool hasSash = data["sash"] != INetworkData();
    // A record without a sash counts as open to all. One with a null gives an empty text, which
    // matches none of the three below.
    const std::string sash = hasSash ? TextOf(data["sash"]) : CarouselSlotItemData::SashOpenToAll;
    const bool isFeatured = sash == CarouselSlotItemData::SashFeaturedGame;
    const bool isEarly = sash == CarouselSlotItemData::SashEarlyAccess;
    const bool isOpen = sash == CarouselSlotItemData::SashOpenToAll;
    if (data["newGame"]) Switch(newGameIcon, ValueOr(data["newGame"], false));
    // Overrules the line above: a featured game shows no new-game icon even if newGame is true.
    if (isFeatured) Switch(newGameIcon, false);
    // Any other sash ends here, with at most the new-game icon changed.
    if (!isFeatured && !isEarly && !isOpen) return;
    Switch(earlyAccessIcon, isEarly);
    Switch(featuredGameIcon, isFeatured);
    Switch(openToAllIcon, isOpen);
  }

 private:
  Ref<SceneObject> earlyAccessIcon, featuredGameIcon, newGameIcon, openToAllIcon;
};
static const Registered<PromoGameUnlockItem> registeredPromoGameUnlockItem;

// The same until a certain time. Whoever is not among the first may watch an advert instead.
class PromoGameUnlockCountdownItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields("EarlyAccessIcon, NewGameIcon, OpenToAllIcon, VipIcon, WatchAdButton", earlyAccessIcon, newGameIcon,
           openToAllIcon, vipIcon, watchAdButton);
  }

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoItem::SetDataModel(dataModel);
    const INetworkData data = ServerData();
    if (data["newGame"]) Switch(newGameIcon, ValueOr(data["newGame"], false));
    if (data["vipLevel"] && vipIcon) vipIcon->SetVipLevel(TextOf(data["vipLevel"]));
    const std::string sash = TextOf(data["sash"]);
    // Here a missing sash means early access, while PromoGameUnlockItem takes it for open to all.
    const bool isEarly = sash.empty() || sash == CarouselSlotItemData::SashEarlyAccess;
    const bool isOpen = sash == CarouselSlotItemData::SashOpenToAll;
    // The locked sash is neither early nor open, yet it goes on, because an advert may still open
    // the game.
    if (!isEarly && !isOpen && !IsLocked()) return;
    // Only SashOpenToAll lets a tap through without an advert.
    userQualified = isOpen;
    const bool offersAdvert = watchAdButton && IsLocked() && AdvertIsAvailable();
    Switch(earlyAccessIcon, isEarly);
    Switch(openToAllIcon, !isEarly && !offersAdvert);
    Switch(watchAdButton, offersAdvert);
    // The base call may have started the clock from the record's ExpiryTime, so stopping it has to
    // come after that.
    if (offersAdvert && timerClock) timerClock->StopCountdown();
  }

  bool OnItemClick() override {
    // Asked again at the tap, since the adverts may have run out after the button was shown. If
    // neither condition holds, PromoItem never hears of the tap.
    const bool offersAdvert = watchAdButton && watchAdButton->ActiveInScene() && AdvertIsAvailable();
    return (userQualified || offersAdvert) && PromoItem::OnItemClick();
  }

 protected:
  void OnEnabled() override {
    PromoItem::OnEnabled();
    // While disabled, the tile does not listen for changes, so it catches up here.
    AdAvailabilityChangedHandler();
    if (const auto adverts = IIntegratedAdsProxy::Instance()) {
      adverts->AdAvailabilityChanged.AddUnique(this, &PromoGameUnlockCountdownItem::AdAvailabilityChangedHandler);
    }
  }
  void OnDisabled() override {
    PromoItem::OnDisabled();
    if (const auto adverts = IIntegratedAdsProxy::Instance()) {
      adverts->AdAvailabilityChanged.Remove(this, &PromoGameUnlockCountdownItem::AdAvailabilityChangedHandler);
    }
  }

 private:
  static bool AdvertIsAvailable() { return IIntegratedAdsProxy::Offers(AdType::GameEarlyAccess); }
  bool IsLocked() const {
    // OnEnabled can come before the first record, and ServerData would then go through a null; the
    // first test prevents that.
    return CarouselItemData() && TextOf(ServerData()["sash"]) == CarouselSlotItemData::SashEarlyAccessLocked;
  }
  // Touches just the button. The icons and the clock wait for the next SetDataModel.
  void AdAvailabilityChangedHandler() { Switch(watchAdButton, !userQualified && IsLocked() && AdvertIsAvailable()); }

  Ref<SceneObject> earlyAccessIcon, newGameIcon, openToAllIcon, watchAdButton;
  Ref<VipIcon> vipIcon;
  bool userQualified = false;
};
static const Registered<PromoGameUnlockCountdownItem> registeredPromoGameUnlockCountdownItem;

// How much more the player gets for the money.
class PromoBonusSaleItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields("BonusPercentTextField", bonusPercentTextField);
  }

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoItem::SetDataModel(dataModel);
    if (!bonusPercentTextField || !Promo()) return;
    // Read once, before the first Write replaces the placeholder, because later calls need the
    // template's text again. "%DT% more" with "50" gives "50 more"; a text without the placeholder
    // is replaced as a whole.
    if (promoTextOrg.empty()) promoTextOrg = bonusPercentTextField->GetText();
    const bool hasPlace = promoTextOrg.find("%DT%") != std::string::npos;
    Write(bonusPercentTextField, hasPlace ? promoTextOrg : "%DT%", Promo()->PromoText);
  }

 private:
  Ref<Foundation::TextFieldWrapper> bonusPercentTextField;
  std::string promoTextOrg;  // that of the template
};
static const Registered<PromoBonusSaleItem> registeredPromoBonusSaleItem;

// What the player gets for joining two accounts.
class DynamicTextItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields("Textfield", textfield);
  }
  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override {
    PromoItem::SetDataModel(dataModel);
    ShowReward();
  }

 protected:
  void OnEnabled() override {
    PromoItem::OnEnabled();
    // If the tile is enabled before its record arrives, SetDataModel writes the reward later.
    if (CarouselItemData()) ShowReward();
  }

 private:
  void ShowReward() {
    const auto promo = Promo();
    if (textfield && promo) textfield->SetText(CoinUtils::ConvertNumberToCoinString(promo->AccountMergeReward));
  }

  Ref<DynamicTextImage> textfield;
};
static const Registered<DynamicTextItem> registeredDynamicTextItem;

}  // namespace Vorq::Casino
