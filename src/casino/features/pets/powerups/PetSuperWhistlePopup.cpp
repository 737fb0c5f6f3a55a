#include "casino/features/Feature.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// Sells the whistle that wakes the pet whenever the player likes. Over the pet's home the diamonds are shown there.
class PetSuperWhistlePopup final : public PopupCTAComponent {
 public:
  void SetDiamondBalance(std::int64_t balance, float duration) override {
    if (!diamondMeter) return;
    if (duration > 0) diamondMeter->SetTallyDuration(duration);
    diamondMeter->SetBalance(balance, duration > 0, true);
  }
  void ShowDiamondBalance(bool show) {
    if (diamondMeter) diamondMeter->Owner().SetActive(show);
  }
  // Where none is for sale, it only tells when the player's own is ready.
  void ShowButton(bool show) {
    if (CTAButton) CTAButton->SetActive(show);
  }
};
static const Registered<PetSuperWhistlePopup> registeredPetSuperWhistlePopup;

class PetSuperWhistlePopupController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& shown) override {
    CTAPopupController::SetUp(shown);
    popup = dynamic_cast<PetSuperWhistlePopup*>(&shown);
    const auto showPrice = [&shown, popup = popup] {
      const ProductData product = ICasinoModel::Instance()->PetModel()->PetSuperWhsitleProductData();
      shown.SetProductData(product);
      if (popup) popup->ShowButton(!product.ProductId.empty());
    };
    ICasinoModel::Instance()->CasinoStoreModel()->DataUpdateEvent.Add({&shown, showPrice});  // it may change meanwhile
    showPrice();
    const auto restsUntil = ICasinoModel::Instance()->PetModel()->WhistleAvailableTime();
    if (restsUntil) shown.SetExpirationTime(*restsUntil);
    if (!popup) return;
    if (restsUntil > ICasinoModel::Instance()->ServerTime()) {
      popup->CountdownExpiredEvent.Add(this, &PetSuperWhistlePopupController::OwnWhistleHandler);
    }
    popup->ShowDiamondBalance(RootLevelPopup());
  }
  void CTAClickHandler(PopupCTAComponent& clicked) override {
    isBuying = true;
    CTAPopupController::CTAClickHandler(clicked);
  }

 private:
  // The player's own whistle is there again, and costs nothing.
  void OwnWhistleHandler() {
    if (!isBuying) popup->Hide();
  }

  Ref<PetSuperWhistlePopup> popup;
  bool isBuying = false;
};

static const PopupControllerFor<PetSuperWhistlePopupController> whistle(
    PopupLayerComponentType::PetPurchaseSuperWhistle);

}  // namespace Vorq::Casino
