#include "casino/features/Feature.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// The bonus of the day waits, or the time until the next one runs.
class DailyBonusWidgetButton final : public ModelWidget<CasinoWidgetButton, IDailyBonusModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(collectStateContainer, countdownStateContainer, powerUpStateContainer, powerUpClock));
    fields("countdownClock", collectClock);
    fields(NAMED(tooltipCollectStateContainer, tooltipCountdownStateContainer, tooltipCountdownClock));
  }

  void ShowTooltip() override {
    if (!model) return;
    const DailyBonusState state = model->CurrentState();
    if (state != DailyBonusState::PowerUp) {
      Switch(tooltipCollectStateContainer, state == DailyBonusState::Collect);
      Switch(tooltipCountdownStateContainer, state == DailyBonusState::Countdown);
    }
    if (state == DailyBonusState::Countdown) CountDown(tooltipCountdownClock, model->NextDailyBonusCollectTime());
    CasinoWidgetButton::ShowTooltip();
    Refresh();
  }

 protected:
  void ListenTo(IDailyBonusModel& bonus) override {
    bonus.StartDailyBonusPowerUpCountdownEvent.AddUnique(
        this, &DailyBonusWidgetButton::StartDailyBonusPowerUpCountdownHandler);
  }
  void ModelUpdateHandler() override {
    const DailyBonusState state = model->CurrentState();
    Switch(collectStateContainer, state == DailyBonusState::Collect);
    Switch(countdownStateContainer, state == DailyBonusState::Countdown);
    Switch(powerUpStateContainer, state == DailyBonusState::PowerUp);
    if (state == DailyBonusState::PowerUp) return CountDown(powerUpClock, model->PowerUpExpiryTime());
    if (powerUpClock) powerUpClock->StopCountdown();
    if (state == DailyBonusState::Countdown) return CountDown(collectClock, model->NextDailyBonusCollectTime());
    if (collectClock) collectClock->StopCountdown();
  }

 private:
  void StartDailyBonusPowerUpCountdownHandler(std::int64_t expiryTime) {
    if (collectClock) collectClock->StopCountdown();
    CountDown(powerUpClock, expiryTime);
  }

  Ref<SceneObject> collectStateContainer, countdownStateContainer, powerUpStateContainer;
  Ref<CountdownClock> collectClock, powerUpClock, tooltipCountdownClock;
  Ref<SceneObject> tooltipCollectStateContainer, tooltipCountdownStateContainer;
};
static const Registered<DailyBonusWidgetButton> registeredDailyBonusWidgetButton;

}  // namespace Vorq::Casino
