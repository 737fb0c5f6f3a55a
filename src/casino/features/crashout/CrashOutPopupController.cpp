#include "CrashOutEvents.h"
#include "CrashOutPopup.h"
#include "casino/features/Feature.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

// Every choice but a purchase closes the popup. What follows from it waits until the popup has gone.
class CrashOutPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<CrashOutPopup>();
    if (!popup) return LogIncompatibleComponentError();
    popup->Init(*Model());
    Model()->DataUpdateEvent.Add({this, [this] { popup->ShowPacks(*Model()); }});
    popup->AskFriendsEvent.Add(this, &CrashOutPopupController::AskFriendsHandler);
    popup->CoinStoreEvent.Add(this, &CrashOutPopupController::OpenCoinStoreHandler);
    popup->DismissEvent.Add(this, &CrashOutPopupController::Hide);
    popup->PurchaseEvent.Add(this, &CrashOutPopupController::PurchaseProductHandler);
    popup->ReduceBetEvent.Add(this, &CrashOutPopupController::ReduceBetHandler);
    popup->StartSpinAtMinimumBetEvent.Add(this, &CrashOutPopupController::StartSpinAtMinimumBetHandler);
    popup->SwitchGameEvent.Add(this, &CrashOutPopupController::SwitchGameHandler);
  }

 private:
  static Ref<ICrashOutModel> Model() { return ICasinoModel::Instance()->CrashOutModel(); }
  void Hide() {
    if (popup->ShownOrShowing()) popup->Hide();
  }
  void AskFriendsHandler() {
    Queue(MakeCounted<TriggerGiftingPopupEvent>(GiftingPopupTab::AskForHelp));
    Hide();
  }
  void OpenCoinStoreHandler() {
    Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
    Hide();
  }
  void PurchaseProductHandler(const ProductData& product) {
    Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
  }
  void ReduceBetHandler() {
    const std::int64_t coins = ICasinoModel::Instance()->PlayerModel()->CoinBalance();
    Integration::CabinetInterface::ICabinetManager::Instance()->SetBetIndexToPlayableAmount(coins);
    Hide();
  }
  void StartSpinAtMinimumBetHandler() {
    Hide();
    Queue(MakeCounted<StartSpinAtMinimumBetEvent>());
  }
  void SwitchGameHandler() {
    Hide();
    Queue(MakeCounted<SwitchGameAtCrashOutEvent>());
  }

  Ref<CrashOutPopup> popup;
};

static const PopupControllerFor<CrashOutPopupController> crashOut(PopupLayerComponentType::CrashOut);

}  // namespace Vorq::Casino
