/*
 * Sets up an extension that has joined a game: the base tells each listed part, and the plain
 * blueprint then reports completion.
 */
#include "DynamicExtensionBlueprint.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DynamicExtensionBlueprint> registeredDynamicExtensionBlueprint;

void DynamicExtensionBlueprintBase::Describe(Fields& fields) {
  fields(NAMED(dataForwardingManager, blueprintInitializers, sceneCameras));
}

void DynamicExtensionBlueprintBase::Initialize() {
  TellEach(blueprintInitializers, "Initialize",
           [&](IDynamicExtensionBlueprintInitializer& part) { part.Initialize(*this); });
}

void DynamicExtensionBlueprint::Initialize() {
  DynamicExtensionBlueprintBase::Initialize();
  // Comes last, so that listeners of BlueprintInitialized find the parts already told.
  InvokeInitializationComplete();
}

}  // namespace Games::Shared
