#include "DiamondEvents.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/popups/PopupController.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"

// A few packs of diamonds, right where the player has found out that he has too few.
namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using Integration::CoinUtils;
using Integration::ICasinoAssetBundleManager;

class DiamondQuickPurchaseBundle final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields("BuyButton, DiamondAmountText, PriceText, VipXpText", buyButton, diamondAmountText, priceText, vipXpText);
  }

  void SetData(const ProductData& product) {
    productData = product;
    const auto write = [&](const Ref<PlaceholderText>& text, ProductDeliverableType type) {
      const auto goods = product.Deliverables.find(type);
      if (text && goods != product.Deliverables.end()) {
        text->SetText(CoinUtils::ConvertNumberToCoinString(goods->second.Value));
      }
    };
    write(diamondAmountText, ProductDeliverableType::Diamonds);
    write(vipXpText, ProductDeliverableType::VipExperience);
    if (priceText) priceText->SetText(product.Price);
  }

  Event<const ProductData&> PurchaseProduct;

 protected:
  void OnCreated() override {
    if (buyButton) buyButton->ClickEvent.Add(this, &DiamondQuickPurchaseBundle::BuyHandler);
  }

 private:
  void BuyHandler(IAnalyticButton&) { PurchaseProduct(productData); }

  Ref<Foundation::AnalyticButton> buyButton;
  Ref<PlaceholderText> diamondAmountText, priceText, vipXpText;
  ProductData productData;
};
static const Registered<DiamondQuickPurchaseBundle> registeredDiamondQuickPurchaseBundle;

class DiamondQuickPurchase final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields("BundlesContainer, SeeMoreOffersButton", bundlesContainer, seeMoreOffersButton);
  }

  void SetData(const TriggerDiamondCrashoutEvent& offer) {
    for (const auto& bundle : std::exchange(bundles, {})) bundle->Owner().Destroy();
    const auto view = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<DiamondQuickPurchaseBundle>(
        {"casino_shared_prefabs", "Dialog_Bundle_DiamondQuickPurchase"});
    if (!view || !bundlesContainer) return;
    for (const ProductData& product : offer.Products) {
      const auto bundle = view->Owner().Copy(*bundlesContainer).Get<DiamondQuickPurchaseBundle>();
      bundle->PurchaseProduct.Add(this, &DiamondQuickPurchase::PurchaseHandler);
      bundle->SetData(product);
      bundles.emplace_back(bundle);
    }
  }

  Event<> OpenDiamondStore;
  Event<const ProductData&> PurchaseProduct;

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    if (seeMoreOffersButton) seeMoreOffersButton->ClickEvent.Add(this, &DiamondQuickPurchase::SeeMoreHandler);
  }

 private:
  void SeeMoreHandler(IAnalyticButton&) { OpenDiamondStore(); }
  void PurchaseHandler(const ProductData& product) { PurchaseProduct(product); }

  Ref<SceneObject> bundlesContainer;
  Ref<Foundation::AnalyticButton> seeMoreOffersButton;
  std::vector<Ref<DiamondQuickPurchaseBundle>> bundles;
};
static const Registered<DiamondQuickPurchase> registeredDiamondQuickPurchase;

class DiamondQuickPurchaseController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<DiamondQuickPurchase>();
    if (!popup) return LogIncompatibleComponentError();
    offer = eventData.As<TriggerDiamondCrashoutEvent>();
    popup->OpenDiamondStore.Add(this, &DiamondQuickPurchaseController::OpenDiamondStoreHandler);
    popup->PurchaseProduct.Add(this, &DiamondQuickPurchaseController::PurchaseHandler);
    if (offer) popup->SetData(*offer);
    popup->SetDiamondBalance(ICasinoModel::Instance()->PlayerModel()->DiamondBalance(), 0);
  }

  // The store over it may have more to sell.
  void HandleDialogClosed(DialogType dialogType) override {
    PopupComponentController::HandleDialogClosed(dialogType);
    if (dialogType == DialogType::PurchaseSuccess && !casinoStorePopup) popup->Hide();
  }

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }

 private:
  void PurchaseHandler(const ProductData& product) { Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product)); }

  void OpenDiamondStoreHandler() {
    const auto wish = MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::DiamondStore);
    if (offer && offer->ForceClosePopupWhenStoreButtonClicked) {
      popup->Hide();
      return Queue(wish);
    }
    if (!casinoStorePopup && OverlayContainer()) {
      const auto view = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<PopupLayerComponent>(
          {"casino_store_shared", "Store_Default"});
      if (!view) return;
      casinoStorePopup = view->Owner().Copy(*OverlayContainer()).Get<PopupLayerComponent>();
      AddChildPopupController(casinoStorePopup,
                              PopupController::CreatePopupComponentController(casinoStorePopup, false, wish));
    }
    if (!casinoStorePopup) return;
    casinoStorePopup->ComponentHidingEvent.AddUnique(this, &DiamondQuickPurchaseController::StoreHidingHandler);
    casinoStorePopup->Show();
  }
  void StoreHidingHandler(Foundation::IVisualComponent&) { popup->Hide(); }

  Ref<DiamondQuickPurchase> popup;
  Ref<PopupLayerComponent> casinoStorePopup;  // opened from here
  Counted<TriggerDiamondCrashoutEvent> offer;
};
static const PopupControllerFor<DiamondQuickPurchaseController> controller(
    PopupLayerComponentType::DiamondQuickPurchase);

}  // namespace Vorq::Casino
