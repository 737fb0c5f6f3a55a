#pragma once

#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Plays a particle system: a burst of coins, sparkles around a prize.
class DelayedParticleSystem : public Step, public virtual ICleanup {
 public:
  // When the step is over. The first two leave the system playing.
  enum class DelayBehavior { EmitOne, Loop, WhileEmitting, WhilePlaying, WhileAlive };

  void Describe(Fields& fields) override;

  void Cleanup() override;
  void InterruptReset(bool callDelayFinished) override { InterruptReset(callDelayFinished, true); }
  virtual void InterruptReset(bool callDelayFinished, bool stopSystem);

  Ref<ParticleSystem> targetParticleSystem;
  bool playChildParticleSystems = true;
  DelayBehavior delayBehavior = DelayBehavior::EmitOne;
  ParticleSystem::StopMode stopBehavior = ParticleSystem::StopMode::Emitting;
  bool activateOnDelay = false;
  bool deactivateWhenDead = false;

 protected:
  void Perform() override;
  virtual Routine DeactivateWhenDead();

 private:
  Routine WaitForSystem();
  bool GoesOn() const;
};

// Stops particle systems, and waits until nothing flies any more if that is asked for.
class DelayedStopParticleSystem : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<ParticleSystem>> targetParticleSystems;
  bool stopChildParticleSystems = true;
  ParticleSystem::StopMode stopBehavior = ParticleSystem::StopMode::Emitting;
  bool deactivateWhenAllDead = false;
  bool waitUntilDead = false;

 protected:
  void Perform() override;
  virtual Routine DeactivateWhenAllDead();
};

// Plays particle systems for as long as its flow runs. Nobody can wait for it.
class DelayedParticles : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(particlesToPlay)); }

  std::vector<Ref<ParticleSystem>> particlesToPlay;

 protected:
  void Perform() override;
  void Rest() override;
};

// Particles that code lets play. Their object is switched on only meanwhile.
class ParticlePlayer : public Component {
 public:
  void Describe(Fields& fields) override;

  void Play();
  void Stop();

  Ref<ParticleSystem> system;
};

// Keeps a trail as dense on a large screen as on a small one.
class CustomParticleRateOverDistance final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(baseHeight, baseRateOverDistance, targetParticleSystem)); }

  float baseHeight = 750;
  float baseRateOverDistance = 0.25f;
  Ref<ParticleSystem> targetParticleSystem;  // else the one beside it

 protected:
  void OnEnabled() override;
};

}  // namespace Games::Shared
