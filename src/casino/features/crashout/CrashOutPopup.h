#pragma once

#include "CrashOutBundle.h"
#include "casino/popups/PopupComponent.h"

namespace Vorq::Casino {

// What is left to a player who cannot pay for the bet: coins from the store or from friends, a film, a lower bet, a
// spin for nothing, or another game.
class CrashOutPopup : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // A shade of its own takes the place of the dimmed screen.
  bool ShowBackground() const override { return false; }
  void Init(const ICrashOutModel& model);
  void ShowPacks(const ICrashOutModel& model);

  Event<> AskFriendsEvent, CoinStoreEvent, DismissEvent, ReduceBetEvent, StartSpinAtMinimumBetEvent, SwitchGameEvent;
  Event<const ProductData&> PurchaseEvent;

 protected:
  void OnCreated() override;

 private:
  using Button = Foundation::IAnalyticButton;
  void AskFriendsHandler(Button&) { AskFriendsEvent(); }
  void CoinStoreHandler(Button&) { CoinStoreEvent(); }
  void DismissHandler(Button&) { DismissEvent(); }
  void ReduceBetHandler(Button&) { ReduceBetEvent(); }
  void StartSpinAtMinimumBetHandler(Button&) { StartSpinAtMinimumBetEvent(); }
  void SwitchGameHandler(Button&) { SwitchGameEvent(); }
  void PurchaseHandler(const ProductData& product) { PurchaseEvent(product); }

  Ref<Foundation::AnalyticButton> askFriendsButton, coinStoreButton;
  Ref<Foundation::AnalyticButton> dismissButton, reduceBetButton, spinAtMinBetButton, switchGameButton;
  Ref<Foundation::AnalyticButton> overlay;  // the shade; a touch of it dismisses, too
  Ref<SceneObject> firstTimeOffer, quickReload;
  std::vector<Ref<CrashOutBundle>> bundles;       // one for each number of packs
  std::optional<std::vector<ProductData>> packs;  // that it shows
};

}  // namespace Vorq::Casino
