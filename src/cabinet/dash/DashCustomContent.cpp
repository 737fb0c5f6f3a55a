/*
 * Finds the scene object that marks a position on the dash by searching the list in order, so of
 * two entries for one type the first counts.
 */
#include "DashCustomContent.h"

namespace Vorq::Cabinet {

static const Registered<DashCustomContent> registeredDashCustomContent;

Ref<SceneObject> DashCustomContent::GetPositionObject(CustomDashPositions type) const {
  const auto found = std::find_if(customDashPositions.begin(), customDashPositions.end(),
                                  [type](const CustomDashInfo& each) { return each.positionType == type; });
  return found == customDashPositions.end() ? nullptr : found->position;
}

}  // namespace Vorq::Cabinet
