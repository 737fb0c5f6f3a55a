#pragma once

#include "games/bonuses/freegames/MultiplierController.h"
#include "games/core/media/music/MultiLevelMusicController.h"

namespace Games::_WrenfoldVIP {

class IFreeGamesParametersContainer {
 public:
  virtual ~IFreeGamesParametersContainer() = default;
  virtual void SetFreeGamesParameters(const Shared::IFreeGamesParameters& parameters) = 0;
};

// Keeps what the server has said of the free games until it is time to tell it.
class FreeGamesParametersController : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, freeGamesContainers)); }

  Ref<Shared::FreeGamesParametersForwarder> dataForwarder;
  std::vector<Ref<IFreeGamesParametersContainer>> freeGamesContainers;

 protected:
  void OnCreated() override { dataForwarder->DataReceived.Add(this, &FreeGamesParametersController::OnDataReceived); }
  void Perform() override;

 private:
  void OnDataReceived(const Shared::IFreeGamesParameters& parameters) { freeGamesParameters = parameters; }

  std::optional<Shared::IFreeGamesParameters> freeGamesParameters;
};

// The herald calls out who comes with the next game: the first message belongs to the first one.
class MultiplierMessageController : public Component,
                                    public virtual Shared::IDelayElement,
                                    public virtual Shared::IMultiplierDisplayElement,
                                    public virtual IFreeGamesParametersContainer {
 public:
  struct AnimationPairing {
    Ref<ClipPlayer> animation;
    Ref<Clip> clip;
    void Describe(Fields& fields) { fields(NAMED(animation, clip)); }
    bool IsPlaying() const { return animation && clip && animation->IsPlaying(clip->name); }
    void Play() const;
    void Stop() const;
  };
  struct PreSpinAnimation {
    std::vector<Ref<SceneObject>> multiplierObjects;
    std::vector<Ref<SceneObject>> disabledMultiplierObjects;
    std::vector<AnimationPairing> animations;
    void Describe(Fields& fields) { fields(NAMED(multiplierObjects, disabledMultiplierObjects, animations)); }
    bool IsPlaying() const;
    void Play() const;
    void Stop() const;
  };

  void Describe(Fields& fields) override;

  // It calls, and the game goes on.
  void PerformDelayAction(const Shared::DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  void SetMultiplier(int value) override { multiplier = value; }
  void SetFreeGamesParameters(const Shared::IFreeGamesParameters& parameters) override { freeGames = parameters; }

  Ref<ClipPlayer> logoAnimation;
  Ref<Clip> retriggerIntroClip;  // stands at its beginning again
  Ref<SceneObject> multiplierMessagesParent;
  std::vector<PreSpinAnimation> preSpinAnimations;

 protected:
  void OnEnabled() override { multiplierMessagesParent->SetActive(false); }

 private:
  const PreSpinAnimation* Message(std::int64_t number) const;

  int multiplier = 0;
  std::optional<Shared::IFreeGamesParameters> freeGames;
  std::int64_t messageOnDisplay = -1;
};

// More sparks for more.
class MultiplierParticleController : public Component, public virtual Shared::IMultiplierDisplayElement {
 public:
  struct ParticleSetting {
    int multiplier = 0;
    float emissionRateOverTime = 0;
    float startLifetime = 0;
    float startSpeed = 0;
    void Describe(Fields& fields) { fields(NAMED(multiplier, emissionRateOverTime, startLifetime, startSpeed)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(particleSettings)); }

  void SetMultiplier(int multiplier) override;

  std::vector<ParticleSetting> particleSettings;  // of two for one multiplier the later one counts

 protected:
  void OnEnabled() override { ShowMultiplier(); }

 private:
  void ShowMultiplier() const;

  int currentMultiplier = 0;
};

// Two neighbours share a piece, and every other one has a wilder one.
class MultiplierMusicController : public Shared::MultiLevelMusicController,
                                  public virtual Shared::IMultiplierDisplayElement {
 public:
  void SetMultiplier(int multiplier) override { SetMusicLevel(multiplier == 2 ? 1 : multiplier == 4 ? 3 : multiplier); }
};

}  // namespace Games::_WrenfoldVIP
