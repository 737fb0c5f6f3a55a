#include "ProductDetails.h"

#include <fmt/format.h>

#include <set>

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPetModel.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<ProductDetailsSecondaryDeliverablesModule> registeredModule;
static const Registered<ProductDetails> registeredProductDetails;
static const Registered<ProductItem> registeredProductItem;

static void Write(const Ref<PlaceholderText>& field, const std::string& text) {
  if (field) field->SetText(text);
}

// The secondary goods

void ProductDetailsSecondaryDeliverablesModule::Describe(Fields& fields) {
  fields(NAMED(animator, secondaryDeliverableConfigurations));
}

void ProductDetailsSecondaryDeliverablesModule::SetData(
    const std::map<ProductDeliverableType, ProductDeliverableData>& deliverables) {
  std::set<std::string> abbreviations;
  for (const DeliverableConfiguration& kind : secondaryDeliverableConfigurations) {
    const auto found = deliverables.find(ProductDeliverableTypes::ConvertTypeStringToEnum(kind.DeliverableType));
    const bool isThere = found != deliverables.end();
    if (kind.DeliverableView) kind.DeliverableView->SetActive(isThere);
    if (!isThere) continue;
    if (!kind.DeliverableAbbreviation.empty()) abbreviations.insert(kind.DeliverableAbbreviation);
    Write(kind.DeliverableValueTextField,
          ProductDetails::FormatProductValueString(found->second.Type, found->second.Value));
  }
  animationState = fmt::format("{}", fmt::join(abbreviations, "_"));
  PlayState();
}

void ProductDetailsSecondaryDeliverablesModule::PlayState() {
  if (animator && Running() && !animationState.empty()) animator->Play(animationState);
}

// The product

void ProductDetails::Describe(Fields& fields) {
  fields(NAMED(primaryDeliverableType, amountTextField, amountRegularTextField, bonusPercentTextField));
  fields(NAMED(currencyTextField, displayNameTextField, priceTextField, promoTextField, freeItemText));
  fields(NAMED(iconContainer, valueSashTemplate, suppressSecondaryDeliverableModule, secondaryDeliverableContainer));
  fields(NAMED(secondaryDeliverablesModuleTemplate));
}

std::string ProductDetails::FormatProductValueString(ProductDeliverableType type, std::int64_t value) {
  if (type == ProductDeliverableType::PetPerk) return fmt::format("{}", static_cast<float>(value) / 86'400'000.0f);
  if (type == ProductDeliverableType::PetPowerUp) {
    return std::to_string(ICasinoModel::Instance()->PetModel()->ConvertPetPowerUpCountToTime(value) / 60'000);
  }
  return Integration::CoinUtils::ConvertNumberToCoinString(value);
}

void ProductDetails::SetData(const Casino::ProductData& product,
                             const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables) {
  productData = product;
  const std::string currency = ProductCurrencyTypes::ConvertTypeEnumToString(product.CurrencyType);
  Write(currencyTextField, currency);
  const bool isFree = product.Price == "0";
  Write(priceTextField, isFree ? "FREE" : product.Price);
  // With the currency in the same text both stay in the middle, however long the number is.
  if (priceTextField) priceTextField->SetText("%DT2%", isFree ? "" : currency);
  if (currencyTextField) currencyTextField->Owner().SetActive(!isFree);
  if (priceTextField && freeItemText) priceTextField->Owner().SetActive(!isFree);
  if (freeItemText) freeItemText->SetActive(isFree);
  // Tiles are used again, and the next product may have no bonus.
  if (amountRegularTextField) amountRegularTextField->Owner().SetActive(false);
  if (!primaryDeliverableType.empty()) {
    const auto main =
        product.Deliverables.find(ProductDeliverableTypes::ConvertTypeStringToEnum(primaryDeliverableType));
    if (main != product.Deliverables.end()) {
      const ProductDeliverableData& goods = main->second;
      Write(amountTextField, FormatProductValueString(goods.Type, goods.Value));
      if (goods.ValueRegular && amountRegularTextField) {
        amountRegularTextField->SetText(FormatProductValueString(goods.Type, *goods.ValueRegular));
        amountRegularTextField->Owner().SetActive(true);
      }
    }
  }
  ShowSecondaryDeliverables(secondaryDeliverables);
  if (product.BonusPercent) Write(bonusPercentTextField, fmt::format("{}", *product.BonusPercent));
  if (bonusPercentTextField) bonusPercentTextField->Owner().SetActive(product.BonusPercent.has_value());
  Write(promoTextField, product.PromoText);
  ShowValueSash();
}

void ProductDetails::SetDisplayName(const std::string& name) { Write(displayNameTextField, name); }

Rect ProductDetails::PriceFieldBounds() const {
  return (priceTextField ? priceTextField->Owner() : Owner()).EnsureRect().WorldRect();
}

void ProductDetails::OnCreated() {
  if (secondaryDeliverableContainer) secondaryDeliverableContainer->SetActive(false);
}

void ProductDetails::OnEnabled() {
  if (secondaryDeliverableContainer && secondaryDeliverablesModule) secondaryDeliverableContainer->SetActive(true);
  ShowValueSash();
}

void ProductDetails::ShowSecondaryDeliverables(Ref<ProductDetailsSecondaryDeliverablesModule> moduleTemplate) {
  if (!secondaryDeliverablesModule && !suppressSecondaryDeliverableModule) {
    if (!moduleTemplate) moduleTemplate = secondaryDeliverablesModuleTemplate;
    if (!moduleTemplate) {
      moduleTemplate = Integration::ICasinoAssetBundleManager::Instance()
                           ->LoadPrefabFromBundle<ProductDetailsSecondaryDeliverablesModule>(
                               {"casino_shared_prefabs", "Module_Global"});
    }
    if (moduleTemplate) {
      SceneObject& place = secondaryDeliverableContainer ? *secondaryDeliverableContainer : Owner();
      secondaryDeliverablesModule =
          moduleTemplate->Owner().Copy(place).Get<ProductDetailsSecondaryDeliverablesModule>();
    }
  }
  if (!secondaryDeliverablesModule) return;
  if (secondaryDeliverableContainer) secondaryDeliverableContainer->SetActive(true);
  auto others = productData.Deliverables;
  if (!primaryDeliverableType.empty()) {
    others.erase(ProductDeliverableTypes::ConvertTypeStringToEnum(primaryDeliverableType));
  }
  secondaryDeliverablesModule->SetData(others);
}

// "Best value", "Most popular": the server says which.
void ProductDetails::ShowValueSash() {
  if (!Running()) return;
  if (productData.ValueFlag.empty()) {
    if (valueSash) valueSash->Play("Hidden");
    return;
  }
  if (!valueSash && valueSashTemplate) {
    SceneObject& sash = valueSashTemplate->Copy(Owner());
    valueSash = sash.Get<Animator>();
    if (!valueSash) sash.Destroy();
  }
  if (valueSash) valueSash->Play(productData.ValueFlag);
}

// A tile of its own

void ProductItem::SetProductData(const ProductData& product) {
  productData = product;
  if (productDetails) productDetails->SetData(product);
}

void ProductItem::OnPointerClick(const PointerEvent&) {
  if (!productData) return;
  const ProductData product = *productData;
  const auto coins = product.Deliverables.find(ProductDeliverableType::Coins);
  const Ref<Integration::ClickAnalytic> analytic = clickAnalytic ? clickAnalytic : Get<Integration::ClickAnalytic>();
  if (analytic && coins != product.Deliverables.end()) {
    analytic->parameters.Description = product.ProductId;
    analytic->parameters.Value = std::to_string(coins->second.Value);
    analytic->Send();
  }
  PurchaseEvent(product);
}

}  // namespace Vorq::Casino
