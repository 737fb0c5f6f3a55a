/*
 * Joins media to objects of other scenes. DelayedStaticObjectAnimation takes its clip player by
 * name, and TouchParticlePlayer gathers cameras by name to place particles under the pointer. Each
 * frame in which the game has control, the input starts, moves or stops the particles. Events of
 * the game layer cover the moments when control comes or goes, since Update does nothing without
 * it.
 */
#include "StaticObjectMedia.h"

#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/flow/StaticObjectManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

static const Registered<DelayedStaticObjectAnimation> registeredDelayedStaticObjectAnimation;
static const Registered<TouchParticlePlayer> registeredTouchParticlePlayer;

void DelayedStaticObjectAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(staticObjectAnimatorName, staticObjectAnimationClipName));
}

bool DelayedStaticObjectAnimation::EnsureAnimationPresent() {
  if (const auto known = StaticObjectManager::GetObject<ClipPlayer>(staticObjectAnimatorName))
    animationComponent = known;
  // Looked up at each call, as the player may have changed. Without a player the clip is null, and
  // the base class gives the answer.
  animationClip = animationComponent ? animationComponent->Find(staticObjectAnimationClipName) : nullptr;
  return DelayedAnimation::EnsureAnimationPresent();
}

void TouchParticlePlayer::OnStarted() {
  const auto layer = Integration::IGameLayer::Instance();
  layer->GameReleasedControl.Add(this, &TouchParticlePlayer::GameReleasedControl);
  layer->GameReceivedControl.Add(this, &TouchParticlePlayer::GameReceivedControl);
  StaticObjectManager::OnObjectAdded.Add(this, &TouchParticlePlayer::ObjectAdded);
  // Goes through a copy, because ObjectAdded erases names from the list itself.
  for (const std::string& name : std::vector(staticTouchCameras)) {
    if (const auto known = StaticObjectManager::GetObject(name)) ObjectAdded(name, *known);
  }
}

void TouchParticlePlayer::ObjectAdded(const std::string& name, SceneObject& object) {
  const Ref<Camera> camera = object.Get<Camera>();
  // The erase tells whether the name was still waiting, so each name brings in a camera once. An
  // object without a camera leaves its name waiting.
  if (camera && std::erase(staticTouchCameras, name)) touchCameras.push_back(camera);
}

void TouchParticlePlayer::OnEnabled() {
  // What stands below is enabled after this.
  for (ParticleSystem* each : particles->Owner().AllBelow<ParticleSystem>(true)) each->playOnEnable = false;
  particles->Owner().SetActive(true);
  particles->Stop();
}

void TouchParticlePlayer::Update() {
  if (!GameLoadUtility::GameHasControl()) return;
  // Release is looked at first, so in that frame the particles are neither started nor moved.
  if (Input::Released()) return particles->Stop();
  if (Input::Pressed()) particles->Play();
  if (Input::Held()) PlaceParticles();
}

void TouchParticlePlayer::GameReceivedControl(const std::string&, bool) {
  // A finger may already be down when control arrives. Update passed over that press, so the
  // particles are started here.
  if (!Input::Held()) return;
  particles->Play();
  PlaceParticles();
}

void TouchParticlePlayer::PlaceParticles() {
  const glm::vec2 pointer = Input::Position();
  for (const auto& camera : touchCameras) {
    // Cameras that are gone or not running are skipped, and the first whose picture contains the
    // pointer decides. If none does, the particles stay where they are.
    if (!camera || !camera->Running() || !camera->PixelRect().Contains(pointer)) continue;
    const glm::vec3 place = camera->ScreenToWorld({pointer, 0});
    // Only x and y come from the camera; z is kept, so the particles stay at their depth.
    return particles->Owner().SetWorldPosition({place.x, place.y, particles->Owner().WorldPosition().z});
  }
}

}  // namespace Games::Shared
