#include "CrashOutPopup.h"

namespace Vorq::Casino {

static const Registered<CrashOutPopup> registeredCrashOutPopup;

void CrashOutPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("DismissButton, ReduceBetButton, SpinAtMinBetButton, SwitchGameButton, Overlay", dismissButton,
         reduceBetButton, spinAtMinBetButton, switchGameButton, overlay);
}

void CrashOutPopup::OnCreated() {
  PopupComponent::OnCreated();
  const auto listen = [this](const Ref<Foundation::AnalyticButton>& button, auto handler) {
    if (button) button->ClickEvent.Add(this, handler);
  };
  listen(dismissButton, &CrashOutPopup::DismissHandler);
  listen(reduceBetButton, &CrashOutPopup::ReduceBetHandler);
  listen(spinAtMinBetButton, &CrashOutPopup::StartSpinAtMinimumBetHandler);
  listen(switchGameButton, &CrashOutPopup::SwitchGameHandler);
  listen(overlay, &CrashOutPopup::DismissHandler);
}

void CrashOutPopup::Init(const ICrashOutModel& model) {
  const auto show = [](const Ref<Foundation::AnalyticButton>& button, bool shown) {
    if (button) button->SetActive(shown);
  };
  const bool hasNothing = !model.HasEnoughBet();
  show(reduceBetButton, !hasNothing);
  show(dismissButton, hasNothing && model.FreeSpinType() == FreeSpinType::None);
  show(spinAtMinBetButton, hasNothing && model.FreeSpinType() == FreeSpinType::FreeMinimumBet);
  show(switchGameButton, hasNothing && model.FreeSpinType() == FreeSpinType::SwitchGame);
}

}  // namespace Vorq::Casino
