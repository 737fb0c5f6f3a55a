#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/features/ICasinoStoreModel.h"

namespace Vorq::Casino {

// Keeps the catalogue that the server sends. When the sale of a section ends, the model puts its usual products back
// by itself, where the server has told them in advance.
class CasinoStoreModel : public DataExpirationModel, public virtual ICasinoStoreModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override { saleInfoPopupEventData = nullptr; }

  CasinoStoreSectionData GetCasinoStoreSectionData(CasinoStoreSection section) const override;
  CasinoStorePageData GetCasinoStorePageData(CasinoStoreSection section, CasinoStorePage page) const override;
  bool CheckSectionForSecondaryDeliverableTypes(CasinoStoreSection section,
                                                const std::vector<ProductDeliverableType>& types) const override;
  Counted<IEventData> SaleInfoPopupEventData() const override { return saleInfoPopupEventData; }
  void SetDefaultPage(CasinoStoreSection section, CasinoStorePage page) override;

  ProductData GetTemplatedProductData(const ProductData& pattern, const std::string& productId) const override;
  ProductData GetTemplatedPetProductData(const ProductData& pattern, const std::string& petId) const override;
  ProductData GetTemplatedPetProductData(const ProductData& pattern, PetPowerUpType powerUp) const override;
  std::optional<ProductData> GetTemplatedPetProductData(const std::string& petId,
                                                        const PetItemData& item) const override;

 protected:
  void HandleDataExpiration() override;

 private:
  void TakeInventory(const INetworkData& data);
  void CalculateNextSaleExpirationTime();
  bool IsAnythingOnSale() const;
  void DropNewsOfSales();

  std::map<CasinoStoreSection, CasinoStoreSectionData> sections;
  INetworkData coinStoreDefault;  // what the coin store sells without a sale
  Counted<IEventData> saleInfoPopupEventData;
};

}  // namespace Vorq::Casino
