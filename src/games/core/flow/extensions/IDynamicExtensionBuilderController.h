#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Builds the extensions that the server names for a scene when the game opens.
class IDynamicExtensionBuilderController {
 public:
  virtual ~IDynamicExtensionBuilderController() = default;
  virtual bool Initialized() const = 0;
  Event<> InitializationComplete;
};

}  // namespace Games::Shared
