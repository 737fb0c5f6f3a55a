/*
 * Lets the crow react to the reels, to pokes and to the message on show. Starting reels break off
 * a running poke flow, count towards the next flight and shut the collider; stopping reels open it
 * again if one of the crow's messages is showing. A poke shuts the collider too and plays the next
 * flow, whose end opens it under the same condition.
 */
#include "GabbloWirthCrowController.h"

namespace Games::GabbloWirth {

static const Registered<GabbloWirthCrowController> registeredGabbloWirthCrowController;

void GabbloWirthCrowController::Describe(Fields& fields) {
  fields(NAMED(randomSpinFlyRange, messageCycleManager, messageWaitDelay, reelContainer, allowPokeCondition,
               crowMessageIndices, flyingFlow, crowFlyingCondition, pokedFlow));
}

void GabbloWirthCrowController::OnCreated() {
  colliderReference = Get<Collider2D>();
  EnableCollider(true);
  if (reelContainer) {
    reelContainer->AllReelsStarted.Add(this, &GabbloWirthCrowController::ReelContainer_AllReelsStarted);
    reelContainer->AllReelsStopped.Add(this, &GabbloWirthCrowController::ReelContainer_AllReelsStopped);
  }
  spinsUntilFly = DrawSpinsUntilFly();
}

int GabbloWirthCrowController::DrawSpinsUntilFly() const {
  // The 1 is added because the upper bound is left out of the draw: a range of 3 to 5 gives 3, 4
  // or 5.
  return Random::Shared().Range(static_cast<int>(randomSpinFlyRange.x), static_cast<int>(randomSpinFlyRange.y) + 1);
}

void GabbloWirthCrowController::EnableCollider(bool enable) {
  if (colliderReference) colliderReference->SwitchOn(enable);
}

bool GabbloWirthCrowController::MessageShowing() const {
  using enum MessageCycleManager::MessageState;
  const auto state = messageCycleManager->CurrentMessageState();
  if (state == PlayingIntro || state == PlayingOutro) return false;
  return std::ranges::count(crowMessageIndices, messageCycleManager->CurrentDelayIndex()) > 0;
}

bool GabbloWirthCrowController::ShouldFly() {
  // A spin during a flight is not counted. After a draw of 2, two spins bring the counter to 1 and
  // 0, and the third one flies.
  if (IsFlying() || --spinsUntilFly >= 0) return false;
  spinsUntilFly = DrawSpinsUntilFly();
  return true;
}

void GabbloWirthCrowController::ReelContainer_AllReelsStarted() {
  if (std::exchange(playingPokeFlow, false)) pokedFlow[static_cast<size_t>(pokedFlowIndex)]->InterruptReset(false);
  // ShouldFly comes first because it does the counting. A flight that falls due without a fitting
  // message is dropped, and a new count has already begun.
  if (ShouldFly() && MessageShowing()) flyingFlow->PerformDelayAction({});
  EnableCollider(false);
}

void GabbloWirthCrowController::OnColliderDown() {
  if (!allowPokeCondition.Passes() || IsFlying()) return;
  EnableCollider(false);
  if (!MessageShowing() || pokedFlow.empty()) return;
  if (messageWaitDelay) messageWaitDelay->RestartWaitTime();
  // The index starts at -1, so the first poke plays flow 0. Three flows go 0, 1, 2 and then 0
  // again.
  pokedFlowIndex = (pokedFlowIndex + 1) % static_cast<int>(pokedFlow.size());
  playingPokeFlow = true;
  pokedFlow[static_cast<size_t>(pokedFlowIndex)]->PerformDelayAction(
      {this, &GabbloWirthCrowController::PokeFlowComplete});
}

void GabbloWirthCrowController::PokeFlowComplete(IDelayElement&) {
  EnableCollider(MessageShowing());
  playingPokeFlow = false;
}

}  // namespace Games::GabbloWirth
