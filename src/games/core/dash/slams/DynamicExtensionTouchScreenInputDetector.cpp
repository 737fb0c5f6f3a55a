/*
 * Adds the cameras of an extension's blueprint to those a tap detector watches, whenever it is
 * initialized.
 */
#include "DynamicExtensionTouchScreenInputDetector.h"

namespace Games::Shared {

static const Registered<DynamicExtensionTouchScreenInputDetector> registeredDynamicExtensionTouchScreenInputDetector;

void DynamicExtensionTouchScreenInputDetector::Describe(Fields& fields) {
  TouchScreenInputDetector::Describe(fields);
  fields(NAMED(blueprint));
}

void DynamicExtensionTouchScreenInputDetector::Initialize() {
  // AddCamera skips known cameras, so initializing again brings no duplicates.
  if (blueprint) AddCamera(blueprint->SceneCameras());
  TouchScreenInputDetector::Initialize();
}

}  // namespace Games::Shared
