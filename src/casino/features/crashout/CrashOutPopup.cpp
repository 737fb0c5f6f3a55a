#include "CrashOutPopup.h"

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
  const auto show = [](const auto& view, bool shown) {
    if (view) view->SetActive(shown);
  };
  const bool hasNothing = !model.HasEnoughBet();
  show(reduceBetButton, !hasNothing);
  show(dismissButton, hasNothing && model.FreeSpinType() == FreeSpinType::None);
  show(spinAtMinBetButton, hasNothing && model.FreeSpinType() == FreeSpinType::FreeMinimumBet);
  show(switchGameButton, hasNothing && model.FreeSpinType() == FreeSpinType::SwitchGame);
  ShowPacks(model);
  ShowWatchAd(model.AllowAdWatch());
}

// The server may tell of the packs, or change them, when the popup is open.
void CrashOutPopup::ShowPacks(const ICrashOutModel& model) {
  const std::vector<ProductData> products = model.ProductList();
  if (std::exchange(packs, products) == products) return;
  if (quickReload) quickReload->SetActive(model.CrashOutType() == CrashOutType::QuickReload);
  if (firstTimeOffer) firstTimeOffer->SetActive(model.CrashOutType() == CrashOutType::FirstTimeOffer);
  for (const auto& bundle : bundles) {
    const bool fits = bundle->BundleCount() == products.size();
    if (fits) bundle->AddItems(products, model.CrashOutType());
    bundle->Owner().SetActive(fits);
  }
}

}  // namespace Vorq::Casino
