#include "Overlay.h"

namespace Games::Shared {

static const Registered<Overlay> registeredOverlay;

void Overlay::Describe(Fields& fields) {
  fields(NAMED(preserveScale, overlayLocalPosition, onSpawnFlow, onSpawnSlammedFlow, onRemovalFlow, onSpawnInstantFlow,
               spriteSequencePlayer));
}

void Overlay::OnCreated() {
  if (!onSpawnSlammedFlow) onSpawnSlammedFlow = onSpawnFlow;
}

// The arrival

void Overlay::OnSpawn(SceneObject& symbol, const std::string& name, bool instant, bool slammed) {
  EndRemoval();
  SceneObject& object = Owner();
  object.SetParent(symbol);
  object.localPosition = PlaceOnSymbol();
  if (!preserveScale) object.localScale = glm::vec3(1);
  overlayName = name;
  object.SetLayer(symbol.Layer());
  object.SetActive(true);
  if (instant) {
    onSpawnInstantFlow->PerformDelayAction({});
  } else if (onSpawnFlow) {
    spawnInProgress = true;
    currentSpawnFlow = SpawnFlow(slammed);
    currentSpawnFlow->PerformDelayAction({this, &Overlay::OnSpawnFlowFinished});
  }
}

void Overlay::OnSpawnFlowFinished(IDelayElement&) {
  spawnInProgress = false;
  currentSpawnFlow = {};
}

// The end

void Overlay::OnRemoval(bool instant) {
  if (spawnInProgress) currentSpawnFlow->InterruptReset(true);
  const bool playsFlow = onRemovalFlow && !instant && Running();
  removalInProgress = playsFlow;
  SendOnRemovalStart();
  if (playsFlow) {
    onRemovalFlow->PerformDelayAction({this, &Overlay::OnRemovalFlowFinished});
  } else {
    OnRemovalFlowFinished(NoDelay::Instance());
  }
}

void Overlay::OnRemovalFlowFinished(IDelayElement&) {
  removalInProgress = false;
  overlayName.clear();
  SendOnRemovalComplete();
  Owner().SetActive(false);
}

void Overlay::EndRemoval() {
  if (removalInProgress) onRemovalFlow->InterruptReset(true);
}

// Flows end where nobody sees them: in a hidden scene, or on a symbol that has scrolled away. When scene or symbol come
// back, the overlay is either there or gone.
void Overlay::OnDisabled() {
  if (spawnInProgress) currentSpawnFlow->InterruptReset(true);
  if (removalInProgress) Owner().SetActive(false);
}

}  // namespace Games::Shared
