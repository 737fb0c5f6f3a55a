#include "CasinoStoreModel.h"

#include "base/ReadEach.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Cards.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/ModelFor.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/SetCasinoStoreSectionDefaultPageRequest.h"

namespace Vorq::Casino {

using Integration::AssetData;
using Integration::ReadEach;

static const ModelFor<ICasinoStoreModel, CasinoStoreModel> model;

// Reading what the server sends

static CasinoStorePageData ReadPage(const INetworkData& data) {
  CasinoStorePageData page;
  page.CasinoStorePage = CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(TextOf(data["tab"]));
  ReadEach(data["inventory"], [&](const INetworkData& child) {
    const ProductData product = ProductData::FromServer(child);
    if (!product.ProductId.empty()) page.Products.push_back(product);
  });
  return page;
}

static void ReadSale(const INetworkData& data, CasinoStoreSectionData& section) {
  section.SaleActive = ValueOr(data["isSaleOn"], false);
  section.SaleExpirationTime.reset();
  section.SaleConfigurationAssetData.reset();
  if (const INetworkData assetId = data["assetId"]) {
    section.SaleConfigurationAssetData = AssetData::FromId(assetId.GetStringData());
  }
  if (!section.SaleActive) return;
  if (const INetworkData end = data["expiryTime"]) section.SaleExpirationTime = end.GetLongData();
  const INetworkData texts = data["promoTextMap"];
  if (texts) section.SalePromoText.clear();
  for (const INetworkData& text : ChildrenOf(texts)) section.SalePromoText[text.Name()] = text.GetStringData();
}

// Where the view of a section is, and the page on which it opens unless the server names another one.
static void Furnish(CasinoStoreSectionData& section) {
  using enum CasinoStoreSection;
  using enum CasinoStorePage;
  static const std::map<CasinoStoreSection, std::pair<AssetData, CasinoStorePage>> views = {
      {BingoStore, {{"casino_store_bingo", "StoreSection_Bingo"}, BingoDefault}},
      {CoinStore, {{"casino_store_coins", "StoreSection_Coins"}, CoinDefault}},
      {DiamondStore, {{"casino_store_diamonds", "StoreSection_Diamonds"}, DiamondDefault}},
      {PetStore, {{"casino_store_pet", "StoreSection_Pet"}, PetFood}}};
  std::tie(section.AssetData, section.DefaultPage) = views.at(section.CasinoStoreSection);
}

// What the message leaves out stays as it was, but for the sale and the next unlock.
static void ReadSection(const INetworkData& data, CasinoStoreSectionData& section) {
  Furnish(section);
  section.SectionLevelNextUnlock.reset();
  if (const INetworkData level = data["sectionLevel"]) section.SectionLevel = level.GetIntData();
  if (const INetworkData next = data["sectionLevelNextUnlock"]) section.SectionLevelNextUnlock = next.GetIntData();
  if (const INetworkData page = data["defaultTab"]) {
    section.DefaultPage = CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(page.GetStringData());
  }
  if (const INetworkData pages = data["tabs"]) {
    section.StoreSectionPages.clear();
    ReadEach(pages, [&](const INetworkData& page) { section.StoreSectionPages.push_back(ReadPage(page)); });
  }
  ReadSale(data, section);
}

void CasinoStoreModel::UpdateData(const INetworkData& message) {
  using namespace ServerCommands;
  const std::string command = TextOf(message["command"]);
  if (command == StoreInventory) {
    TakeInventory(message["data"]);
  } else if (command == CardCollectPromoActivatedEvent || command == TriggerPromoSaleInfoPopup ||
             command == TriggerSalePopup) {
    if (command == CardCollectPromoActivatedEvent && IsAnythingOnSale()) return;  // the sale's banner tells of the sale
    const bool isSuppressed = ValueOr(message["data"]["suppressPopup"], false);   // only for who asks for it
    saleInfoPopupEventData = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(command, isSuppressed);
  }
}

void CasinoStoreModel::TakeInventory(const INetworkData& data) {
  using enum CasinoStoreSection;
  std::vector<CasinoStoreSection> ended;  // by the server, before the model has noticed
  for (const auto& [key, id] : {std::pair{"bingoStore", BingoStore},
                                {"coinStore", CoinStore},
                                {"diamondStore", DiamondStore},
                                {"petStore", PetStore}}) {
    const INetworkData news = data[key];
    if (!news) continue;
    CasinoStoreSectionData section = GetCasinoStoreSectionData(id);
    const bool hadSale = section.SaleActive;
    ReadSection(news, section);
    if (hadSale && !section.SaleActive) ended.push_back(id);
    sections[id] = std::move(section);
  }
  if (const INetworkData usual = data["coinStoreDefault"]) coinStoreDefault = usual;
  for (const CasinoStoreSection section : ended) CasinoStoreSaleEndedEvent(section);
  if (!ended.empty()) DropNewsOfSales();
  CalculateNextSaleExpirationTime();
  DispatchDataUpdateEvent();
}

// The end of a sale

void CasinoStoreModel::CalculateNextSaleExpirationTime() {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  dataExpiryTime.reset();
  for (const auto& [id, section] : sections) {
    const std::optional<std::int64_t> end = section.SaleActive ? section.SaleExpirationTime : std::nullopt;
    if (end > now && (!dataExpiryTime || end < dataExpiryTime)) dataExpiryTime = end;
  }
}

bool CasinoStoreModel::IsAnythingOnSale() const {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  return std::ranges::any_of(sections, [now](const auto& section) {
    const std::optional<std::int64_t> end = section.second.SaleExpirationTime;
    return section.second.SaleActive && (!end || end > now);
  });
}

// They may still wait for the player to leave his game, and promise what is not there any more.
void CasinoStoreModel::DropNewsOfSales() {
  if (IsAnythingOnSale()) return;
  saleInfoPopupEventData = nullptr;
  for (const char* news : {ServerCommands::TriggerSalePopup, ServerCommands::TriggerPromoSaleInfoPopup}) {
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(news);
  }
}

// The other sections wait for what the server sends next.
void CasinoStoreModel::HandleDataExpiration() {
  const CasinoStoreSectionData coins = GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  const bool hasEnded = coins.SaleActive && coins.SaleExpirationTime &&
                        *coins.SaleExpirationTime <= ICasinoModel::Instance()->ServerTime();
  if (hasEnded && coinStoreDefault) {
    CasinoStoreSectionData usual = coins;
    ReadSection(coinStoreDefault, usual);
    sections[CasinoStoreSection::CoinStore] = std::move(usual);
    CasinoStoreSaleEndedEvent(CasinoStoreSection::CoinStore);
  }
  DropNewsOfSales();
  CalculateNextSaleExpirationTime();
  DispatchDataUpdateEvent();
}

// Questions

CasinoStoreSectionData CasinoStoreModel::GetCasinoStoreSectionData(CasinoStoreSection section) const {
  const auto found = sections.find(section);
  if (found != sections.end()) return found->second;
  CasinoStoreSectionData none;
  none.CasinoStoreSection = section;
  return none;
}

CasinoStorePageData CasinoStoreModel::GetCasinoStorePageData(CasinoStoreSection section, CasinoStorePage page) const {
  const auto found = sections.find(section);
  const CasinoStorePageData* const data = found == sections.end() ? nullptr : found->second.FindPage(page);
  return data ? *data : CasinoStorePageData();
}

bool CasinoStoreModel::CheckSectionForSecondaryDeliverableTypes(
    CasinoStoreSection section, const std::vector<ProductDeliverableType>& types) const {
  const auto found = sections.find(section);
  if (found == sections.end()) return false;
  for (const CasinoStorePageData& page : found->second.StoreSectionPages) {
    for (const ProductData& product : page.Products) {
      if (std::ranges::any_of(types, [&](auto type) { return product.Deliverables.contains(type); })) return true;
    }
  }
  return false;
}

void CasinoStoreModel::SetDefaultPage(CasinoStoreSection section, CasinoStorePage page) {
  const auto found = sections.find(section);
  if (found == sections.end()) return;
  found->second.DefaultPage = page;
  Integration::INetworkManager::Send(Integration::SetCasinoStoreSectionDefaultPageRequest(section, page));
}

// Patterns

static ProductData FillIn(ProductData product, std::string_view placeholder, const std::string& value) {
  for (std::string* const id : {&product.ProductId, &product.StoreId}) {
    for (size_t at = 0; (at = id->find(placeholder, at)) != std::string::npos; at += value.size()) {
      id->replace(at, placeholder.size(), value);
    }
  }
  return product;
}

ProductData CasinoStoreModel::GetTemplatedProductData(const ProductData& pattern, const std::string& productId) const {
  return FillIn(pattern, "%productId%", productId);
}

ProductData CasinoStoreModel::GetTemplatedPetProductData(const ProductData& pattern, const std::string& petId) const {
  return FillIn(pattern, "%petId%", petId);
}

ProductData CasinoStoreModel::GetTemplatedPetProductData(const ProductData& pattern, PetPowerUpType powerUp) const {
  return FillIn(pattern, "%powerUpType%", PetPowerUpTypes::ConvertPetPowerUpEnumToString(powerUp));
}

std::optional<ProductData> CasinoStoreModel::GetTemplatedPetProductData(const std::string& petId,
                                                                        const PetItemData& item) const {
  const ProductData* const pattern = ProductData::Template(item.ProductKey);
  if (!pattern) return std::nullopt;
  return GetTemplatedProductData(GetTemplatedPetProductData(*pattern, petId), item.Id);
}

}  // namespace Vorq::Casino
