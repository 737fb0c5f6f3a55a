#include "CrashOutPopup.h"
#include "casino/events/LaunchPopupEvent.h"
#include "casino/model/ICasinoModel.h"
#include "casino/popups/PopupController.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

// Every choice closes the popup. What the casino hub has to do for it, it finds in the queue.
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
  void StartSpinAtMinimumBetHandler() { HideAndQueue("TriggerStartSpinAtMinimumBet"); }
  void SwitchGameHandler() { HideAndQueue("TriggerSwitchGameAtCrashOut"); }
  void HideAndQueue(const char* wish) {
    Hide();
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<LaunchPopupEvent>(wish), true);
  }

  Ref<CrashOutPopup> popup;
};

static const PopupControllerFor<CrashOutPopupController> crashOut(PopupLayerComponentType::CrashOut);

}  // namespace Vorq::Casino
