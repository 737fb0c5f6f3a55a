/*
 * Turns a press on a ghost's button into two events, one at once and one when ghostPressedDelay is
 * over, and plays the delay that its controller asks for. A win can be cut short while slammable
 * is set, from WinningGhostReceived until its delay ends. Beside the ghosts, a step shows or hides
 * the ghost it was last given, and a condition follows the list of earlier picks.
 */
#include "Ghost.h"

#include "engine/input/Collider2D.h"
#include "games/core/data/ShortCoins.h"

namespace Games::WelMarrow {

static const Registered<Ghost> registeredGhost;
static const Registered<GhostActivationDelayController> registeredGhostActivationDelayController;
static const Registered<PreviousGhostPickedController> registeredPreviousGhostPickedController;
static const Registered<GhostLoopResetCondition> registeredGhostLoopResetCondition;

void Ghost::Describe(Fields& fields) {
  fields(NAMED(name, button, animationPlayer, loopAnimation, winText, ghostPressedDelay, winningGhostDelay,
               laserGhostPickedDelay, laserGhostNotPickedDelay, pickedGhostActivationDelayController));
}

void Ghost::OnCreated() {
  if (button) button->ButtonPressed.Add(this, &Ghost::InvokeGhostPressedEvent);
}

void Ghost::SetEnabled(bool buttonEnabled, bool colliderEnabled) {
  if (!button) return;
  button->SwitchOn(buttonEnabled);
  if (const auto collider = button->Get<Collider2D>()) collider->SwitchOn(colliderEnabled);
}

void Ghost::Show(bool show) {
  if (button) button->Owner().SetActive(show);
}

void Ghost::SetWin(std::int64_t coins) {
  if (!winText) return;
  winText->text = "+" + ShortCoins(coins, true);
}

void Ghost::PlayGhostLoop() {
  if (animationPlayer && loopAnimation) animationPlayer->Play(loopAnimation->name);
}

void Ghost::UpdateGhostToDeactivate(const Ref<Ghost>& ghost) {
  if (pickedGhostActivationDelayController) pickedGhostActivationDelayController->UpdatedSelectedGhosts(ghost);
}

void Ghost::InvokeGhostPressedEvent(const std::string&) {
  GhostPressedEvent(*this);
  slammable = false;
  ghostPressedDelay->PerformDelayAction({this, &Ghost::OnGhostPressedComplete});
}

void Ghost::WinningGhostReceived(const DelayCallback& callback) {
  slammable = true;
  winSeen = callback;
  winningGhostDelay->PerformDelayAction({this, &Ghost::WinningGhostDelayFinished});
}

void Ghost::WinningGhostDelayFinished(IDelayElement& step) {
  slammable = false;
  winSeen.Take()(step);
}

void Ghost::SlamWinningGhostInProgress() {
  // The flag drops before the interrupt, so a second call, or one with no win on show, does
  // nothing.
  if (std::exchange(slammable, false)) winningGhostDelay->InterruptReset(true);
}

void GhostActivationDelayController::Rest() {
  // The ghost given here is the one picked before. On a first pick there is none, and nothing is
  // shown or hidden.
  if (ghost) ghost->Show(enableGameObject);
}

void GhostLoopResetCondition::OnCreated() {
  if (!previousGhostPickedController) return;
  previousGhostPickedController->PreviousGhostPickUpdated.Add(this, &GhostLoopResetCondition::PreviousGhostPickUpdated);
}

void GhostLoopResetCondition::PreviousGhostPickUpdated(const std::vector<Ref<Ghost>>& ghosts) {
  // An empty list passes, which is how a newly shown scene sets the condition back. Once the list
  // holds ghostName it fails; empty entries are skipped.
  SetPasses(std::ranges::none_of(ghosts, [&](const auto& ghost) { return ghost && ghost->Name() == ghostName; }));
}

}  // namespace Games::WelMarrow
