/*
 * Keeps a queue of ready copies of one template overlay and a list of those on their way out. An
 * overlay that is lent sits in neither, until its removal starts and puts it on the leaving list.
 * When the removal is complete it goes to the end of the queue and back under the pool's object.
 */
#include "OverlayPool.h"

namespace Games::Shared {

static const Registered<OverlayPool> registeredOverlayPool;

void OverlayPool::Describe(Fields& fields) { fields(NAMED(overlayToClone, maxOverlays, reparentOnRemovalStart)); }

void OverlayPool::OnStarted() {
  for (int i = 0; i < maxOverlays; ++i) AddNewInstanceToPool();
  overlayToClone->Owner().SetActive(false);
}

void OverlayPool::AddNewInstanceToPool() {
  SceneObject& copy = overlayToClone->Owner().Copy(Owner());
  copy.SetActive(false);
  Overlay& overlay = *copy.Get<Overlay>();
  overlay.OnRemovalStart.Add(this, &OverlayPool::OnRemovalStart);
  overlay.OnRemovalComplete.Add(this, &OverlayPool::OnRemovalComplete);
  overlaysToPlaceOnReels.push_back(&overlay);
}

Overlay& OverlayPool::GetOverlay() {
  // Some never get to the end of their way out, because their symbols have scrolled away with them.
  for (const Ref<Overlay>& overlay : std::vector(leavingOverlays)) {
    // OnRemovalComplete erases from leavingOverlays, so the loop walks a copy that stays whole
    // meanwhile.
    if (overlay && !overlay->Running()) overlay->EndRemoval();
  }
  std::erase(overlaysToPlaceOnReels, nullptr);
  if (overlaysToPlaceOnReels.empty()) AddNewInstanceToPool();
  const Ref<Overlay> next = overlaysToPlaceOnReels.front();
  overlaysToPlaceOnReels.erase(overlaysToPlaceOnReels.begin());
  return *next;
}

void OverlayPool::OnRemovalStart(Overlay& overlay) {
  leavingOverlays.push_back(&overlay);
  if (!reparentOnRemovalStart) return;
  SceneObject& object = overlay.Owner();
  // Read before SetParent, after which Parent() would be the pool's own object.
  const glm::vec3 place = object.Parent()->WorldPosition();
  object.SetParent(Owner());
  object.SetWorldPosition(place);
}

void OverlayPool::OnRemovalComplete(Overlay& overlay) {
  std::erase(leavingOverlays, Ref<Overlay>(&overlay));
  overlaysToPlaceOnReels.push_back(&overlay);
  overlay.Owner().SetParent(Owner());
}

}  // namespace Games::Shared
