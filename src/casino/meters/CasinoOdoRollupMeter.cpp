#include "CasinoOdoRollupMeter.h"

namespace Vorq::Casino {

static const Registered<CasinoOdoRollupMeter> registeredCasinoOdoRollupMeter;
static const Registered<CarouselProgressiveMeter> registeredCarouselProgressiveMeter;

void CasinoOdoRollupMeter::Describe(Fields& fields) {
  UvOdoRollupMeter::Describe(fields);
  fields(NAMED(availabilityOverlay, scaleReference, activeColor, disabledColor));
}

void CasinoOdoRollupMeter::OnEnabled() {
  UvOdoRollupMeter::OnEnabled();
  if (!scaleReference || !scaleReference->Rect()) return;
  const glm::vec2 scale = scaleReference->Rect()->Size() / meterDimensions;
  Owner().localScale = {glm::vec2(std::min(scale.x, scale.y)), 1};
}

void CasinoOdoRollupMeter::SetAvailability(bool available) {
  if (availabilityOverlay) {
    availabilityOverlay->SetActive(!available);
    if (mesh) mesh->color = available ? activeColor : disabledColor;
  }
  SetAvailabilityEvent(available);
}

void CasinoOdoRollupMeter::SetAlpha(float alpha) {
  if (mesh) mesh->color.a = alpha;
}

void CarouselProgressiveMeter::Describe(Fields& fields) {
  fields(NAMED(progressiveOdometer));
  fields("OdometerAlpha", odometerAlpha);
}

void CarouselProgressiveMeter::OnAnimated() {
  if (progressiveOdometer) progressiveOdometer->SetAlpha(odometerAlpha);
}

}  // namespace Vorq::Casino
