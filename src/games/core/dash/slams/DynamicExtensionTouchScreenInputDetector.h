#pragma once

#include "SlamInputDetectors.h"
#include "games/core/flow/extensions/DynamicExtensionBlueprint.h"

namespace Games::Shared {

// A tap on the pictures of the game that an extension has joined.
class DynamicExtensionTouchScreenInputDetector : public TouchScreenInputDetector {
 public:
  void Describe(Fields& fields) override;
  void Initialize() override;

  Ref<IDynamicExtensionBlueprint> blueprint;
};

}  // namespace Games::Shared
