#include "ParticleSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedParticleSystem> registeredDelayedParticleSystem;
static const Registered<DelayedStopParticleSystem> registeredDelayedStopParticleSystem;
static const Registered<DelayedParticles> registeredDelayedParticles;
static const Registered<ParticlePlayer> registeredParticlePlayer;
static const Registered<CustomParticleRateOverDistance> registeredCustomParticleRateOverDistance;

void DelayedParticleSystem::Describe(Fields& fields) {
  fields(NAMED(targetParticleSystem, playChildParticleSystems, delayBehavior, stopBehavior, activateOnDelay,
               deactivateWhenDead));
}

void DelayedParticleSystem::Perform() {
  if (activateOnDelay) targetParticleSystem->Owner().SetActive(true);
  if (!Running()) return InterruptReset(true, true);
  targetParticleSystem->Play(playChildParticleSystems);
  StartRoutine(WaitForSystem());
}

bool DelayedParticleSystem::GoesOn() const {
  if (!targetParticleSystem) return false;
  switch (delayBehavior) {
    case DelayBehavior::WhileEmitting:
      return targetParticleSystem->IsEmitting();
    case DelayBehavior::WhilePlaying:
      return targetParticleSystem->IsPlaying();
    case DelayBehavior::WhileAlive:
      return targetParticleSystem->IsAlive(playChildParticleSystems);
    default:
      return false;
  }
}

Routine DelayedParticleSystem::WaitForSystem() {
  const bool playsOn = delayBehavior == DelayBehavior::EmitOne || delayBehavior == DelayBehavior::Loop;
  if (playsOn) co_await NextFrame();
  while (GoesOn()) co_await NextFrame();
  InterruptReset(true, !playsOn);
  if (deactivateWhenDead && Running()) StartRoutine(DeactivateWhenDead());
}

Routine DelayedParticleSystem::DeactivateWhenDead() {
  while (targetParticleSystem->IsAlive(playChildParticleSystems)) co_await NextFrame();
  targetParticleSystem->Owner().SetActive(false);
}

void DelayedParticleSystem::InterruptReset(bool callDelayFinished, bool stopSystem) {
  if (stopSystem) Cleanup();
  Step::InterruptReset(callDelayFinished);
}

void DelayedParticleSystem::Cleanup() {
  if (targetParticleSystem && !targetParticleSystem->IsStopped())
    targetParticleSystem->Stop(playChildParticleSystems, stopBehavior);
}

void DelayedStopParticleSystem::Describe(Fields& fields) {
  fields(NAMED(targetParticleSystems, stopChildParticleSystems, stopBehavior, deactivateWhenAllDead, waitUntilDead));
}

void DelayedStopParticleSystem::Perform() {
  TellEach(targetParticleSystems, "Stop",
           [this](ParticleSystem& system) { system.Stop(stopChildParticleSystems, stopBehavior); });
  const bool canWait = waitUntilDead && Running();
  if ((deactivateWhenAllDead || waitUntilDead) && Running()) StartRoutine(DeactivateWhenAllDead());
  if (!canWait) Finish();
}

Routine DelayedStopParticleSystem::DeactivateWhenAllDead() {
  const auto isAlive = [this](const Ref<ParticleSystem>& each) {
    return each && each->IsAlive(stopChildParticleSystems);
  };
  while (std::any_of(targetParticleSystems.begin(), targetParticleSystems.end(), isAlive)) co_await NextFrame();
  if (deactivateWhenAllDead) {
    TellEach(targetParticleSystems, "SetActive", [](ParticleSystem& system) { system.Owner().SetActive(false); });
  }
  if (waitUntilDead) Finish();
}

void DelayedParticles::Perform() {
  TellEach(particlesToPlay, "Play", [](ParticleSystem& system) { system.Play(); });
}

void DelayedParticles::Rest() {
  TellEach(particlesToPlay, "Stop", [](ParticleSystem& system) { system.Stop(); });
}

void ParticlePlayer::Describe(Fields& fields) {
  fields(NAMED(system));
  fields("Play", &ParticlePlayer::Play);
  fields("Stop", &ParticlePlayer::Stop);
}

void ParticlePlayer::Play() {
  if (!system) return;
  system->Owner().SetActive(true);
  system->Play();
}

void ParticlePlayer::Stop() {
  if (!system) return;
  system->Stop();
  system->Owner().SetActive(false);
}

void CustomParticleRateOverDistance::OnEnabled() {
  if (!targetParticleSystem) targetParticleSystem = Get<ParticleSystem>();
  if (targetParticleSystem) {
    targetParticleSystem->rateOverDistance = baseHeight * baseRateOverDistance / Screen::Size().y;
  }
}

}  // namespace Games::Shared
