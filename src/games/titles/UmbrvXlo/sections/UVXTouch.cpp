/*
 * Lets a touched symbol make one of two characters roar. UVXTouchSymbolFlow switches on the
 * colliders of the displayed symbols when the reels stop and off when they start, and its Perform
 * calls the character controller for its section. The controller moves each character from idling
 * to roaring and back, with roarPlaying as the guard against a second roar.
 */
#include "UVXTouch.h"

#include "games/core/flow/StaticObjectManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::UmbrvXlo {

static const Registered<UVXTouchCharacterController> registeredUVXTouchCharacterController;
static const Registered<UVXTouchSymbolFlow> registeredUVXTouchSymbolFlow;

// The creatures

void UVXTouchCharacterController::Describe(Fields& fields) {
  // Both characters are the same struct, so each field is named by hand with its character in
  // front.
  fields("zoziduRoarDelay", zozidu.roarDelay);
  fields("zoziduIdleBlinkLoopingDelay", zozidu.idleBlinkLoopingDelay);
  fields("zoziduCleanupLoopingDelay", zozidu.cleanupLoopingDelay);
  fields("zoziduRoarAudio", zozidu.roarAudio);
  fields("duvodRoarDelay", duvod.roarDelay);
  fields("duvodIdleBlinkLoopingDelay", duvod.idleBlinkLoopingDelay);
  fields("duvodCleanupLoopingDelay", duvod.cleanupLoopingDelay);
  fields("duvodRoarAudio", duvod.roarAudio);
  fields(NAMED(playAnimCondition));
}

void UVXTouchCharacterController::OnStarted() {
  StartIdleAnimations(playAnimCondition.Passes());
  if (playAnimCondition) {
    playAnimCondition->ConditionChangedEvent.AddUnique(this, &UVXTouchCharacterController::StartIdleAnimations);
  }
}

void UVXTouchCharacterController::StartIdleAnimations(bool passes) {
  // A change that does not pass starts nothing and leaves the handler in place for the next one.
  if (!passes) return;
  if (playAnimCondition) {
    playAnimCondition->ConditionChangedEvent.Remove(this, &UVXTouchCharacterController::StartIdleAnimations);
  }
  zozidu.idleBlinkLoopingDelay->PerformDelayAction({});
  duvod.idleBlinkLoopingDelay->PerformDelayAction({});
}

void UVXTouchCharacterController::Roar(Character& character) {
  // The condition is asked first, so a refused touch does not set roarPlaying. Were it set without
  // a roar, no Settle would follow to clear it, and the character would stay silent for good.
  if (!playAnimCondition.Passes() || std::exchange(character.roarPlaying, true)) return;
  // The idle loop has to end before the roar begins; Settle starts it again afterwards.
  character.cleanupLoopingDelay->PerformDelayAction({});
  if (character.roarAudio) character.roarAudio->Play();
  // The callback does not say whose roar has ended, so the handler is picked by address. The
  // character must therefore be one of the two members, not a copy.
  character.roarDelay->PerformDelayAction({this, &character == &zozidu
                                                     ? &UVXTouchCharacterController::OnZoziduRoarFinished
                                                     : &UVXTouchCharacterController::OnDuvodRoarFinished});
}

void UVXTouchCharacterController::Settle(Character& character) {
  character.roarPlaying = false;
  character.idleBlinkLoopingDelay->PerformDelayAction({});
}

// The symbols

void UVXTouchSymbolFlow::Describe(Fields& fields) { fields(NAMED(reelSection, touchCharacterName, reelContainer)); }

// What scrolls past is not to be touched.
void UVXTouchSymbolFlow::OnCreated() {
  // If a link in this chain is missing, the colliders stay as they were set up.
  if (!reelContainer || !reelContainer->symbolPool || !reelContainer->symbolPool->symbolList) return;
  for (const auto& symbol : reelContainer->symbolPool->symbolList->allSymbolReferences) {
    const Ref<BoxCollider2D> collider = symbol ? symbol->Get<BoxCollider2D>() : nullptr;
    if (collider) collider->SwitchOn(false);
  }
}

void UVXTouchSymbolFlow::OnStarted() {
  if (!reelContainer) return;
  reelContainer->FirstReelStarted.Add(this, &UVXTouchSymbolFlow::OnReelsStarted);
  reelContainer->AllReelsStopped.Add(this, &UVXTouchSymbolFlow::OnReelsStopped);
}

// Also runs when the game is loaded, so the symbols on display can be touched before the first
// spin.
void UVXTouchSymbolFlow::OnReelsStopped() {
  if (!reelContainer) return;
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const auto& symbol : reel) {
      const Ref<BoxCollider2D> collider = symbol ? symbol->Get<BoxCollider2D>() : nullptr;
      if (!collider) continue;
      collider->SwitchOn(true);
      // Remembered because other symbols may be on display by the time these have to be switched
      // off.
      enabledColliders.push_back(collider);
    }
  }
}

void UVXTouchSymbolFlow::OnReelsStarted() {
  // The list is emptied as it is taken, so the next stop begins with a fresh one.
  for (const auto& collider : std::exchange(enabledColliders, {})) {
    if (collider) collider->SwitchOn(false);
  }
}

void UVXTouchSymbolFlow::Perform() {
  // Looked up at the first touch, and again at later ones until it is found; then it is kept.
  if (!touchCharacterController) {
    touchCharacterController = StaticObjectManager::GetObject<UVXTouchCharacterController>(touchCharacterName);
  }
  if (touchCharacterController && !Integration::ICasinoManager::Instance()->UIOverlayingGameWindow()) {
    if (reelSection == UVXConstants::ReelSection::ZOZIDU) {
      touchCharacterController->PlayZoziduRoar();
    } else {
      touchCharacterController->PlayDuvodRoar();
    }
  }
  // Reached even when nobody roars, so a flow that waits for this step is not held up.
  Finish();
}

}  // namespace Games::UmbrvXlo
