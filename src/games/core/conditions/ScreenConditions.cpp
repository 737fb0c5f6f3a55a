#include "ScreenConditions.h"

namespace Games::Shared {

static const Registered<ScreenAspectRatioCondition> registeredScreenAspectRatioCondition;
static const Registered<AspectRatioCondition> registeredAspectRatioCondition;

void ScreenAspectRatioCondition::Describe(Fields& fields) {
  VirtualObject::Describe(fields);
  fields(NAMED(rectTransform));
}

float ScreenAspectRatioCondition::AspectRatio() const {
  const glm::vec2 size = rectTransform->Size();
  return size.x / size.y;
}

void ScreenAspectRatioCondition::UpdateRenderArea(const Rect& renderRect, const Foundation::ViewportSetup& setup) {
  if (setup.index == Viewport()) SetVirtualRect(renderRect);
}

void ScreenAspectRatioCondition::SetPasses(bool value) {
  if (std::exchange(passes, value) != value) ConditionChangedEvent(value);
}

void AspectRatioCondition::Describe(Fields& fields) {
  fields(NAMED(referenceCamera, comparisionWidth, comparisionHeight, comparisionDelta));
}

bool AspectRatioCondition::Passes() const {
  if (!referenceCamera) return false;
  return std::abs(referenceCamera->AspectRatio() - comparisionWidth / comparisionHeight) < comparisionDelta;
}

}  // namespace Games::Shared
