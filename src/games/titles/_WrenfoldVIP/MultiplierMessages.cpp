/*
 * Hands the free games' parameters to those who need them, and shows a message and particles that
 * fit the game or multiplier. The parameters are stored when they arrive and passed on only when
 * the step performs, so it must run before the message controller can know which game is next. The
 * message is chosen by the number of games used, the particles by the multiplier itself.
 */
#include "MultiplierMessages.h"

namespace Games::_WrenfoldVIP {

static const Registered<FreeGamesParametersController> registeredFreeGamesParametersController{
    "Games._WrenfoldVIP.Control.Multipliers.Flow.FreeGamesParametersController"};
static const Registered<MultiplierMessageController> registeredMultiplierMessageController{
    "Games._WrenfoldVIP.Control.Multipliers.Messages.MultiplierMessageController"};
static const Registered<MultiplierParticleController> registeredMultiplierParticleController{
    "Games._WrenfoldVIP.Control.Multipliers.Particles.MultiplierParticleController"};
static const Registered<MultiplierMusicController> registeredMultiplierMusicController{
    "Games._WrenfoldVIP.Control.Multipliers.Music.MultiplierMusicController"};

void FreeGamesParametersController::Perform() {
  for (const auto& each : freeGamesContainers) {
    // If nothing has arrived yet, the containers keep what they had and the step still finishes.
    if (each && freeGamesParameters) each->SetFreeGamesParameters(*freeGamesParameters);
  }
  Finish();
}

// The messages

void MultiplierMessageController::AnimationPairing::Play() const {
  if (animation && clip) animation->Play(clip->name);
}

void MultiplierMessageController::AnimationPairing::Stop() const {
  if (animation && clip) animation->Pose(clip->name);
}

bool MultiplierMessageController::PreSpinAnimation::IsPlaying() const {
  return std::ranges::any_of(animations, [](const auto& each) { return each.IsPlaying(); });
}

void MultiplierMessageController::PreSpinAnimation::Play() const {
  for (const auto& each : multiplierObjects) each->SetActive(true);
  // This comes second, so an object in both lists ends up switched off.
  for (const auto& each : disabledMultiplierObjects) each->SetActive(false);
  for (const auto& each : animations) each.Play();
}

void MultiplierMessageController::PreSpinAnimation::Stop() const {
  // Only the clips are posed. The objects that Play has switched on or off stay as they are.
  for (const auto& each : animations) each.Stop();
}

void MultiplierMessageController::Describe(Fields& fields) {
  fields(NAMED(logoAnimation, retriggerIntroClip, multiplierMessagesParent, preSpinAnimations));
}

auto MultiplierMessageController::Message(std::int64_t number) const -> const PreSpinAnimation* {
  // The number is -1 as long as there are no parameters, and it may run past the last message.
  // Both give a null pointer, which hides the parent.
  const bool isThere = number >= 0 && number < static_cast<std::int64_t>(preSpinAnimations.size());
  return isThere ? &preSpinAnimations[static_cast<size_t>(number)] : nullptr;
}

void MultiplierMessageController::PerformDelayAction(const Shared::DelayCallback& delayFinished) {
  if (logoAnimation && retriggerIntroClip && logoAnimation->Owner().ActiveInScene()) {
    logoAnimation->Pose(retriggerIntroClip->name, 0);
  }
  const std::int64_t used = freeGames ? freeGames->FreeGamesUsed : -1;
  const PreSpinAnimation* const message = Message(used);
  multiplierMessagesParent->SetActive(message);
  // The number is remembered only if there is a message for it. A second call for the same game
  // therefore doesn't start the message again.
  if (message && std::exchange(messageOnDisplay, used) != used) {
    // With 2 games used, message 2 plays and message 1 is settled if it is still running. With 0
    // used there is no message before it.
    const PreSpinAnimation* const last = Message(used - 1);
    if (last && last->IsPlaying()) last->Stop();
    message->Play();
  }
  delayFinished(*this);
}

// Settles the current message without calling anybody back. Since messageOnDisplay isn't touched,
// a message that hasn't been played yet can still play later.
void MultiplierMessageController::InterruptReset(bool) {
  const PreSpinAnimation* const message = Message(freeGames ? freeGames->FreeGamesUsed : -1);
  multiplierMessagesParent->SetActive(message);
  if (message) message->Stop();
}

// What else grows with the multiplier

void MultiplierParticleController::SetMultiplier(int multiplier) {
  if (std::exchange(currentMultiplier, multiplier) != multiplier) ShowMultiplier();
}

void MultiplierParticleController::ShowMultiplier() const {
  const auto particles = Get<ParticleSystem>();
  for (const ParticleSetting& setting : particleSettings) {
    // A multiplier without a setting changes nothing, so the particles keep their last look.
    if (setting.multiplier != currentMultiplier || !particles) continue;
    particles->rateOverTime = setting.emissionRateOverTime;
    particles->lifetime = glm::vec2(setting.startLifetime);
    particles->speed = glm::vec2(setting.startSpeed);
  }
}

}  // namespace Games::_WrenfoldVIP
