/*
 * Plays the open game by touching things at random. Initialize gathers what takes touches in the
 * game's own scenes, and SimulateInput, meant to be called once a frame, acts only while the
 * helper is enabled and the loaded game has control. An offer of the game goes first, then a
 * random collider from the gathered list, while SPIN has a timer of its own. The component at the
 * end hands its scene's ignored names to a helper that it owns.
 */
#include "TestInputHelper.h"

#include "UnitTestUtility.h"
#include "cabinet/dash/SpinButton.h"
#include "engine/input/Collider2D.h"
#include "engine/input/PointerDispatcher.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared::UnitTesting {

static const Registered<TestInputHelperComponent> registeredTestInputHelperComponent;

static constexpr float SPIN_BUTTON_INTERVAL = 0.5f;  // seconds of the game's time

static bool TakesTouches(const Component& component) {
  return component.HasPointerHook(PointerHook::Up) || component.HasPointerHook(PointerHook::Down) ||
         component.HasPointerHook(PointerHook::Click) || dynamic_cast<const Collider2D*>(&component);
}

void TestInputHelper::Initialize() {
  spinTimer = 0;
  const auto buttons = UnitTestUtility::FindObjectsInScenes<Vorq::Cabinet::SpinButton>();
  spinButton = buttons.empty() ? nullptr : buttons.front();
  FindColliders();
  enabled = true;
}

void TestInputHelper::FindColliders() {
  // IsValidCollider compares against this list, so it has to be filled before the loop. It holds
  // bare pointers to scenes and is emptied again at the end, before any of them can go.
  gameScenes = UnitTestUtility::GameScenes();
  colliders.clear();
  for (Component* each : UnitTestUtility::FindObjectsInScenes<Component>()) {
    if (TakesTouches(*each) && IsValidCollider(*each)) colliders.emplace_back(each);
  }
  gameScenes.clear();
}

void TestInputHelper::IgnoreColliders(const std::vector<std::string>& names) {
  ignoredColliders = names;
  // Before the first scan there is nothing to sort out again; the names are kept for Initialize.
  if (!colliders.empty()) FindColliders();
}

bool TestInputHelper::IsValidCollider(const Component& collider) const {
  return std::ranges::count(ignoredColliders, collider.Owner().name) == 0 &&
         std::ranges::count(gameScenes, &UnitTestUtility::SceneOf(collider)) > 0;
}

void TestInputHelper::SimulateInput() {
  const auto game = Integration::IGameLayer::Instance();
  if (!enabled || !game->Loaded() || game->Loading() || game->Unloading() || !game->GameHasControl()) return;
  ExecuteRandomGameCollider();
  spinTimer += Clock::FrameTime();
  if (spinTimer < SPIN_BUTTON_INTERVAL) return;
  // Starts anew even when SPIN cannot be pressed just now, so the next try is half a second away
  // and not in the next frame.
  spinTimer = 0;
  const bool canSpin = spinButton && spinButton->Running() && spinButton->EnabledState();
  if (canSpin) PointerDispatcher::Touch(&spinButton->Owner());
}

std::vector<Ref<Component>> TestInputHelper::ActiveColliders() const {
  std::vector<Ref<Component>> active;
  std::ranges::copy_if(colliders, std::back_inserter(active), [](const Ref<Component>& each) {
    return each && each->Running() && each->Owner().ActiveInScene();
  });
  return active;
}

// Every other frame, so that what was pressed has come up again.
void TestInputHelper::ExecuteRandomGameCollider() {
  // A touch sets the flag, and the next call only clears it: touch, pause, touch, pause.
  if (std::exchange(colliderHitLastFrame, false)) return;
  colliderHitLastFrame = UnitTestUtility::TakeOffer(ignoredColliders);
  if (colliderHitLastFrame) return;
  const auto activeColliders = ActiveColliders();
  if (activeColliders.empty()) return;
  colliderHitLastFrame = true;
  const int chosen = Random::Shared().Range(0, static_cast<int>(activeColliders.size()));
  PointerDispatcher::Touch(&activeColliders[static_cast<size_t>(chosen)]->Owner());
}

void TestInputHelperComponent::Initialize() {
  // The names go first, so that the scan in Initialize already leaves them out.
  testInputHelper->IgnoreColliders(ignoredColliders);
  testInputHelper->Initialize();
}

}  // namespace Games::Shared::UnitTesting
