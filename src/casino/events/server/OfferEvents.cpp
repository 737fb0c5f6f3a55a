/*
 * Reads what the server says of deals, sales, presents and purchases into popup events. Each
 * ParseData runs the base class first and then takes its own fields; where a view or asset is set
 * here, it comes after the base and so has the last word. Purchase events also add up later
 * messages, while the diamond offer replaces its list of products.
 */
#include "OfferEvents.h"

#include "base/ReadEach.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerDealEvent> deal(ServerCommands::TriggerDealPopup);
static const ServerEvent<TriggerSaleEvent> sale(ServerCommands::TriggerSalePopup);
static const ServerEvent<WelcomeOfferEvent> welcome(ServerCommands::WelcomeBonusPromo);
static const ServerEvent<WelcomeOfferEvent> link(ServerCommands::PromoLinkClaimed);
static const ServerEvent<PurchaseHourlyBonusEvent> hourlyBonus(ServerCommands::PurchaseHourlyBonus);
static const ServerEvent<PurchasePiggyBankEvent> piggyBank(ServerCommands::PurchasePiggyBank);
static const ServerEvent<TriggerDiamondCrashoutEvent> diamonds(ServerCommands::TriggerDiamondCrashout);
static const ServerEvent<CasinoStoreLevelUpEvent> storeLevel(ServerCommands::CasinoStoreLevelUp);

TriggerDealEvent::TriggerDealEvent()
    : ServerEventData(ServerCommands::TriggerDealPopup, EventPriority::TriggerDealPopup) {
  SetShowInGame(false);
}

void TriggerDealEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["expiryTime"], ExpiryTime);
  // A badge is drawn only when there was no promo text to read; otherwise BadgeIndex stays 0.
  if (!TakeValue(data["promoText"], PromoText)) BadgeIndex = Random::Shared().Range(1, 4);
  // These lookups run before the product is tested, so they count on a missing node giving an
  // empty one.
  const INetworkData product = data["product"], price = product["priceList"]["USD"];
  const INetworkData goods = product["deliverables"], coins = goods["Coins"];
  // Without a product the fields below keep their defaults; the expiry time and the promo text or
  // badge are already set.
  if (!product) return;
  ProductData = Casino::ProductData::FromServer(product);
  TakeValue(product["id"], ProductId);
  TakeValue(product["storeId"], StoreId);
  TakeValue(price["currency"], Currency);
  // The type of "amount" decides for both prices: if it is text, OriginalPrice and SalePrice are
  // left alone.
  const bool isNumber = price["amount"].DataType() != Integration::DataType::String;  // or "$4.99", as in the store
  if (isNumber) TakeValue(price["amount"], OriginalPrice);
  if (isNumber) TakeValue(price["salePrice"], SalePrice);
  TakeValue(price["percentDiscount"], DiscountPercent);
  // The total wins over the plain amount: with 100 and a total of 150, Coins is 150.
  TakeValue(coins["totalAmount"] ? coins["totalAmount"] : coins["amount"], Coins);
  TakeValue(goods["VIPXP"]["amount"], VipXp);
  VipLevel = FromServerText(TextOf(goods["VIPLevel"]["id"]), VipLevel);
}

void TriggerSaleEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["promoText"], PromoText);
}

void WelcomeOfferEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["coins"], totalCoinsAwarded);
  TakeValue(data["diamonds"], Diamonds);
  TakeValue(data["vipXP"], VipXP);
  TakeValue(data["vipLevel"], VipTier);
}

void PurchaseCoinsEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  SetView("casino_shared_prefabs/PurchaseAnimation_CoinFlourish");
  TakeValue(data["delivered"]["coins"], totalCoinsAwarded);
}

bool PurchaseCoinsEvent::ConsolidateEvent(const INetworkData& data) {
  // Only the coins are added: 500 here and 300 in the new message make 800. A message without
  // coins adds 0 and is still taken in.
  totalCoinsAwarded += ValueOr(data["delivered"]["coins"], std::int64_t{0});
  return true;
}

void TriggerDiamondCrashoutEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  assetData = Integration::AssetData{"casino_shared_prefabs", "Dialog_DiamondQuickPurchase"};
  // A renewed message without products leaves the earlier list standing. One that has them
  // replaces it as a whole.
  if (!data["products"]) return;
  Products.clear();
  Integration::ReadEach(data["products"], [this](const INetworkData& child) {
    const Casino::ProductData product = Casino::ProductData::FromServer(child);
    // A product without an id is left out of the offer.
    if (!product.ProductId.empty()) Products.push_back(product);
  });
}

void CasinoStoreLevelUpEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  SetView("casino_store_shared/Popup_NewStoreUnlocked");
  // If no section is named, the event keeps the coin store it starts with.
  if (const INetworkData section = data["sectionType"]) {
    CasinoStoreSection = CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum(TextOf(section));
  }
  TakeValue(data["sectionLevel"], Level);
}

}  // namespace Vorq::Casino
