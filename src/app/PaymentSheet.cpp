#include "PaymentSheet.h"

#include "casino/model/FeatureModels.h"
#include "casino/model/ICasinoModel.h"
#include "foundation/formats/CoinUtils.h"

namespace App {

using namespace Vorq::Casino;

static const Registered<PaymentSheet> registeredPaymentSheet;

// A real app store has a catalogue of its own. It says the same.
static std::optional<ProductData> FindProduct(const std::string& storeId) {
  const auto store = ICasinoModel::Instance()->CasinoStoreModel();
  for (const auto section : {CasinoStoreSection::CoinStore, CasinoStoreSection::DiamondStore,
                             CasinoStoreSection::BingoStore, CasinoStoreSection::PetStore}) {
    for (const CasinoStorePageData& page : store->GetCasinoStoreSectionData(section).StoreSectionPages) {
      const auto found = std::ranges::find(page.Products, storeId, &ProductData::StoreId);
      if (found != page.Products.end()) return *found;
    }
  }
  return std::nullopt;
}

void PaymentSheet::OnCreated() {
  payButton->ClickEvent.Add(this, &PaymentSheet::PayHandler);
  cancelButton->ClickEvent.Add(this, &PaymentSheet::CancelHandler);
}

void PaymentSheet::Ask(const std::string& storeId, Answer whoAsks) {
  answer = std::move(whoAsks);
  const std::optional<ProductData> offered = FindProduct(storeId);
  price->text = offered ? offered->Price : "";
  product->text = storeId;
  if (offered && !offered->Deliverables.empty()) {
    // What the pack is called after: the coins, not the cards that come along.
    const auto& [type, goods] =
        *std::ranges::max_element(offered->Deliverables, {}, [](const auto& each) { return each.second.Value; });
    product->text = Integration::CoinUtils::ConvertNumberToCoinString(goods.Value) + " " +
                    ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(type);
  }
  Owner().SetActive(true);
}

void PaymentSheet::Close(bool pays) {
  Owner().SetActive(false);
  if (const Answer asked = std::exchange(answer, nullptr)) asked(pays);
}

}  // namespace App
