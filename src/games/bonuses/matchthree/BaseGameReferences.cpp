/*
 * Merges the reel, camera and wins lists of several scenes into one shared object, and lets steps
 * find the running reels through it. The first object registers itself; later ones hand over their
 * lists and go. The steps ask for the active container only when they start, since it depends on
 * which scene is running.
 */
#include "BaseGameReferences.h"

#include "engine/scenes/World.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/legacyreels/LegacyReelContainer.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

static const Registered<Match3BaseGameReferences> registeredMatch3BaseGameReferences;
static const Registered<Match3ReelEvent> registeredMatch3ReelEvent;
static const Registered<Match3PrecogDelay> registeredMatch3PrecogDelay;

// Climbs to the ancestor directly below the world's root, which stands for the whole scene. An
// object without a parent is its own scene.
const SceneObject& SceneOf(const Component& component) {
  const SceneObject* object = &component.Owner();
  while (object->Parent() && object->Parent() != &World::Instance().Root()) object = object->Parent();
  return *object;
}

// Scenes are compared by the address of their top object. An empty reference, or one that is no
// component, belongs to none.
template <class T>
static bool IsIn(const Ref<T>& reference, const SceneObject& scene) {
  const auto component = reference.template As<Component>();
  return component && &SceneOf(*component) == &scene;
}

Ref<Match3BaseGameReferences> Match3BaseGameReferences::Shared() {
  return StaticObjectManager::GetObject<Match3BaseGameReferences>();
}

void Match3BaseGameReferences::OnCreated() {
  if (const auto shared = Shared()) {
    // The lists are copied before this object goes. Its isStatic stays false, so OnDestroyed
    // leaves the shared entry registered.
    shared->AddReferences(*this);
    return Destroy();
  }
  isStatic = true;
  StaticObjectManager::AddObject(Owner(), Owner().name);
}

void Match3BaseGameReferences::OnDestroyed() {
  if (isStatic) StaticObjectManager::RemoveObject(Owner(), Owner().name);
}

void Match3BaseGameReferences::AddReferences(const Match3BaseGameReferences& other) {
  const auto add = [](auto& to, const auto& from) { to.insert(to.end(), from.begin(), from.end()); };
  add(cameras, other.cameras);
  add(reelContainers, other.reelContainers);
  add(winsForwarders, other.winsForwarders);
  // Sent after the lists have grown, so a listener that asks the shared object already finds the
  // new reels.
  ReferencesMerged(*this, {other.reelContainers});
}

Ref<IReelContainer> Match3BaseGameReferences::ActiveReelContainer() const {
  const auto found = std::ranges::find_if(reelContainers, [](const Ref<IReelContainer>& each) {
    const auto component = each.As<Component>();
    return component && component->Running();
  });
  return found == reelContainers.end() ? nullptr : *found;
}

std::vector<Ref<IReelContainer>> Match3BaseGameReferences::GetReelContainersInScene(const SceneObject& scene) const {
  std::vector<Ref<IReelContainer>> found;
  std::ranges::copy_if(reelContainers, std::back_inserter(found), [&](const auto& each) { return IsIn(each, scene); });
  return found;
}

Ref<WinsForwarder> Match3BaseGameReferences::GetWinsForwarderInScene(const SceneObject& scene) const {
  const auto found = std::ranges::find_if(winsForwarders, [&](const auto& each) { return IsIn(each, scene); });
  return found == winsForwarders.end() ? nullptr : *found;
}

// What the reels do

void Match3ReelEvent::OnStarted() {
  const auto references = Match3BaseGameReferences::Shared();
  if (references) reelContainer = references->ActiveReelContainer().As<ReelContainerBase>();
  // Without a container the base class is not started, and the step stays without reels to listen
  // to.
  if (reelContainer) ReelEventDelay::OnStarted();
}

Routine Match3PrecogDelay::DelayForTime() {
  const auto references = Match3BaseGameReferences::Shared();
  const Ref<IReelContainer> active = references ? references->ActiveReelContainer() : nullptr;
  float seconds = precogDuration;
  if (const auto reels = active.As<ReelContainer>()) {
    held = reels;
    // The first reel's own spin time comes off the wait: with 3.5 seconds and a spin of 2, the
    // reels are held for 1.5. Legacy reels are held for the full time.
    if (!reels->reels.empty()) seconds -= reels->reels.front()->SpinDuration();
  } else {
    held = active.As<LegacyReelContainer>();
  }
  if (!held) co_return;
  held->SpinForever(true, std::vector<int>());
  co_await Seconds(seconds);
}

void Match3PrecogDelay::Rest() {
  TimedStep::Rest();
  // Emptied as it is read, so that a second Rest does not release the reels again.
  if (const auto reels = std::exchange(held, {})) reels->SpinForever(false, std::vector<int>());
}

}  // namespace Games::Shared
