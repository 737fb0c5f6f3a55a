#include "PopupCTAComponent.h"

#include "network/analytics/CloseAnalytic.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<PopupCTAComponent> registeredPopupCTAComponent;

void PopupCTAComponent::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(CTAButton));
  fields("TextKeys", textKeys);
  fields("TextValues", textValues);
}

void PopupCTAComponent::OnEnabled() {
  PopupComponent::OnEnabled();
  if (!CTAButton) return;
  CTAButton->Enable();
  CTAButton->ClickEvent.AddUnique(this, &PopupCTAComponent::CTAClickHandler);
}

void PopupCTAComponent::OnDisabled() {
  PopupComponent::OnDisabled();
  if (!CTAButton) return;
  CTAButton->Disable();
  CTAButton->ClickEvent.Remove(this, &PopupCTAComponent::CTAClickHandler);
}

void PopupCTAComponent::CTAClickHandler(Foundation::IAnalyticButton&) {
  if (const auto analytic = Get<Integration::CloseAnalytic>()) {
    analytic->parameters.ExitCondition = Integration::AnalyticsManager::UIExitCondition::CTA;
  }
  DispatchCTAClickEvent();
}

void PopupCTAComponent::SetText(const std::string& id, const std::string& value) {
  const auto key = std::find(textKeys.begin(), textKeys.end(), id);
  const auto place = static_cast<size_t>(key - textKeys.begin());
  if (place < textValues.size() && textValues[place]) textValues[place]->text = value;
}

}  // namespace Vorq::Casino
