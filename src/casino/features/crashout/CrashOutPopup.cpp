#include "CrashOutPopup.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IGiftingModel.h"
#include "engine/scenes/Switch.h"

namespace Vorq::Casino {

static const Registered<CrashOutPopup> registeredCrashOutPopup;

void CrashOutPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("AskFriendsButton, CoinStoreButton, DismissButton", askFriendsButton, coinStoreButton, dismissButton);
  fields("ReduceBetButton, SpinAtMinBetButton, SwitchGameButton, Overlay", reduceBetButton, spinAtMinBetButton,
         switchGameButton, overlay);
  fields("FirstTimeOffer, QuickReload, Bundles", firstTimeOffer, quickReload, bundles);
}

void CrashOutPopup::OnCreated() {
  PopupComponent::OnCreated();
  const auto listen = [this](const Ref<Foundation::AnalyticButton>& button, auto handler) {
    if (button) button->ClickEvent.Add(this, handler);
  };
  listen(askFriendsButton, &CrashOutPopup::AskFriendsHandler);
  listen(coinStoreButton, &CrashOutPopup::CoinStoreHandler);
  listen(dismissButton, &CrashOutPopup::DismissHandler);
  listen(reduceBetButton, &CrashOutPopup::ReduceBetHandler);
  listen(spinAtMinBetButton, &CrashOutPopup::StartSpinAtMinimumBetHandler);
  listen(switchGameButton, &CrashOutPopup::SwitchGameHandler);
  listen(overlay, &CrashOutPopup::DismissHandler);
  for (const auto& bundle : bundles) bundle->PurchaseEvent.Add(this, &CrashOutPopup::PurchaseHandler);
}

void CrashOutPopup::Init(const ICrashOutModel& model) {
  Switch(askFriendsButton, ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimit() > 0);
  const bool hasNothing = !model.HasEnoughBet();
  Switch(reduceBetButton, !hasNothing);
  Switch(dismissButton, hasNothing && model.FreeSpinType() == FreeSpinType::None);
  Switch(spinAtMinBetButton, hasNothing && model.FreeSpinType() == FreeSpinType::FreeMinimumBet);
  Switch(switchGameButton, hasNothing && model.FreeSpinType() == FreeSpinType::SwitchGame);
  ShowPacks(model);
  ShowWatchAd(model.AllowAdWatch());
}

// The server may tell of the packs, or change them, when the popup is open.
void CrashOutPopup::ShowPacks(const ICrashOutModel& model) {
  const auto store = ICasinoModel::Instance()->CasinoStoreModel();
  Switch(coinStoreButton, store->HasSection(CasinoStoreSection::CoinStore));
  const std::vector<ProductData> products = model.ProductList();
  if (std::exchange(packs, products) == products) return;
  Switch(quickReload, model.CrashOutType() == CrashOutType::QuickReload);
  Switch(firstTimeOffer, model.CrashOutType() == CrashOutType::FirstTimeOffer);
  for (const auto& bundle : bundles) {
    const bool fits = bundle->BundleCount() == products.size();
    if (fits) bundle->AddItems(products, model.CrashOutType());
    bundle->Owner().SetActive(fits);
  }
}

}  // namespace Vorq::Casino
