/*
 * Gives the feature buttons their common parts: a tooltip, a countdown, a separator and a
 * maintenance icon. A tooltip, separator or icon that the template lacks is passed over. When the
 * tooltip has gone, the button tells its own listeners through TooltipHiddenEvent.
 */
#include "CasinoWidgetButton.h"

namespace Vorq::Casino {

using Foundation::ComponentState;

static const Registered<CasinoWidgetButton> registeredCasinoWidgetButton;

void CasinoWidgetButton::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(widgetType));
  fields("CountdownClock, Tooltip, Separator, UnderMaintenanceIcon", countdownClock, tooltip, separator,
         underMaintenanceIcon);
}

void CasinoWidgetButton::OnCreated() {
  AnimatedButton::OnCreated();
  if (!tooltip) return;
  tooltip->SetActive(false);
  tooltip->autoClose = true;
  tooltip->ComponentHiddenEvent.Add(this, &CasinoWidgetButton::TooltipHiddenHandler);
}

void CasinoWidgetButton::OnDisabled() {
  AnimatedButton::OnDisabled();
  if (tooltip) tooltip->SetActive(false);
}

void CasinoWidgetButton::OnDestroyed() {
  // A virtual call made here and not in a destructor, so the derived button's override still runs
  // and can let go of its model.
  ClearModelReference();
  AnimatedButton::OnDestroyed();
}

bool CasinoWidgetButton::TooltipShowing() const {
  // A tooltip on its way out still counts, whereas HideTooltip leaves such a one alone and does
  // not start its hiding again.
  return tooltip && (tooltip->ShownOrShowing() || tooltip->VisualState() == ComponentState::Hiding);
}

void CasinoWidgetButton::ShowTooltip() {
  if (tooltip) tooltip->Show();
}

void CasinoWidgetButton::HideTooltip() {
  if (tooltip && tooltip->ShownOrShowing()) tooltip->Hide();
}

void CasinoWidgetButton::ShowSeparator(bool show) {
  if (separator) separator->SetActive(show);
}

void CasinoWidgetButton::ShowUnderMaintenance(bool show) {
  if (underMaintenanceIcon) underMaintenanceIcon->SetActive(show);
}

void CasinoWidgetButton::SetCountdownTime(std::int64_t time) { CountDown(countdownClock, time); }

}  // namespace Vorq::Casino
