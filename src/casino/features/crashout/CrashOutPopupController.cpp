#include "CrashOutEvents.h"
#include "CrashOutPopup.h"
#include "casino/features/Feature.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

// Every choice closes the popup. What follows from it waits until the popup has gone.
class CrashOutPopupController : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<CrashOutPopup>();
    if (!popup) return;
    popup->Init(*ICasinoModel::Instance()->CrashOutModel());
    popup->DismissEvent.Add(this, &CrashOutPopupController::Hide);
    popup->ReduceBetEvent.Add(this, &CrashOutPopupController::ReduceBetHandler);
    popup->StartSpinAtMinimumBetEvent.Add(this, &CrashOutPopupController::StartSpinAtMinimumBetHandler);
    popup->SwitchGameEvent.Add(this, &CrashOutPopupController::SwitchGameHandler);
  }

 private:
  void Hide() {
    if (popup->ShownOrShowing()) popup->Hide();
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
