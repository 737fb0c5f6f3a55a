#pragma once

#include "IPetModel.h"
#include "casino/model/IEventData.h"
#include "casino/store/ProductData.h"
#include "integration/casino/CasinoStorePages.h"
#include "integration/casino/PetPowerUpType.h"

namespace Vorq::Casino {

struct CasinoStorePageData {
  Casino::CasinoStorePage CasinoStorePage = Casino::CasinoStorePage::BingoDefault;
  std::vector<ProductData> Products;

  bool operator==(const CasinoStorePageData&) const = default;
};

// One part of the store. Times are the server's, in milliseconds.
struct CasinoStoreSectionData {
  Casino::CasinoStoreSection CasinoStoreSection = Casino::CasinoStoreSection::CoinStore;
  Integration::AssetData AssetData;  // its view; without a name while the server has sent nothing of the section
  Casino::CasinoStorePage DefaultPage = Casino::CasinoStorePage::CoinDefault;  // on which it opens

  bool SaleActive = false;
  std::optional<std::int64_t> SaleExpirationTime;
  std::optional<Integration::AssetData> SaleConfigurationAssetData;  // how it looks during the sale
  std::map<std::string, std::string> SalePromoText;

  std::optional<int> SectionLevel, SectionLevelNextUnlock;  // more coins for those who have come far
  std::vector<CasinoStorePageData> StoreSectionPages;

  // Nullptr when the section has no such page.
  const CasinoStorePageData* FindPage(CasinoStorePage page) const {
    const auto found = std::ranges::find(StoreSectionPages, page, &CasinoStorePageData::CasinoStorePage);
    return found == StoreSectionPages.end() ? nullptr : &*found;
  }
};

// What the casino sells.
class ICasinoStoreModel : public virtual IDataUpdateModel {
 public:
  // Of a section that the server has not sent, the record has no view and no pages.
  virtual CasinoStoreSectionData GetCasinoStoreSectionData(CasinoStoreSection section) const { return {}; }
  bool HasSection(CasinoStoreSection section) const {
    return !GetCasinoStoreSectionData(section).AssetData.PrefabName.empty();
  }
  // Without products when the section has no such page.
  virtual CasinoStorePageData GetCasinoStorePageData(CasinoStoreSection section, CasinoStorePage page) const {
    return {};
  }
  // Whether anything in the section brings one of these.
  virtual bool CheckSectionForSecondaryDeliverableTypes(CasinoStoreSection section,
                                                        const std::vector<ProductDeliverableType>& types) const {
    return false;
  }
  virtual Counted<IEventData> SaleInfoPopupEventData() const { return {}; }  // empty while there is no sale

  // The page on which the section opens from now on. The server remembers it.
  virtual void SetDefaultPage(CasinoStoreSection section, CasinoStorePage page) {}

  // Products of which the server sends only a pattern, made out for one thing.
  virtual ProductData GetTemplatedProductData(const ProductData& pattern, const std::string& productId) const {
    return pattern;
  }
  virtual ProductData GetTemplatedPetProductData(const ProductData& pattern, const std::string& petId) const {
    return pattern;
  }
  virtual ProductData GetTemplatedPetProductData(const ProductData& pattern, PetPowerUpType powerUp) const {
    return pattern;
  }
  // Empty when the server has never sent a product under the item's key.
  virtual std::optional<ProductData> GetTemplatedPetProductData(const std::string& petId,
                                                                const PetItemData& item) const {
    return {};
  }

  // The section has other products and prices now.
  Event<CasinoStoreSection> CasinoStoreSaleEndedEvent;
};

}  // namespace Vorq::Casino
