#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/effects/SymbolFlights.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/media/steps/ParticleSteps.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/sequences/LegacyDynamicDelayController.h"

// What the bank counts during its free games, and what it opens in the end.
namespace Games::DZB7 {

using Shared::DelayCallback;
using Shared::INetworkData;
using Shared::MeterBase;

// How many points are in the bank after a spin.
class BonusPointsForwarder : public Component, public virtual Shared::IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;

  Event<int> ForwardBonusPoints;

 protected:
  virtual void InvokeForwardBonusPoints(int bonusPoints) { ForwardBonusPoints(bonusPoints); }
};

// What flies into the bank grows first, and then gets smaller and fades.
class DelayedBankingAnimation : public Shared::ProgramaticAnimation {
 public:
  void Describe(Fields& fields) override;

  float Duration() const override { return scaleUpDuration + scaleDownDuration; }

  float fadeOutStartTime = 2.0f / 3;  // times are in seconds
  Color fadeOutColor{1, 1, 1, 0};
  glm::vec3 scaleUpSize{1.25f, 1.25f, 0};
  float scaleUpDuration = 1.0f / 3;
  glm::vec3 scaleDownSize{0.5f, 0.5f, 0};
  float scaleDownDuration = 2.0f / 3;
  int orderInLayer = 10;  // in front of symbols, the higher the nearer

 protected:
  void OnCreated() override;
  Routine AnimateObject() override;
};

// A symbol of each reel flies into the bank, whose meter counts one more for each. In the end it says what the server
// says.
class BankingController : public Shared::SymbolFlights {
 public:
  BankingController();
  void Describe(Fields& fields) override;

  Ref<BonusPointsForwarder> bonusPointsForwarder;
  Ref<Shared::DelayedParticleSystem> delayedParticleSystem;
  Ref<Shared::IncrementalRollupMeterBase> meterRollup;
  Ref<Shared::DelayedOneShotAudio> bankingSound;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void Rest() override;
  void SetOff(const Shared::Symbol& symbol) const override;
  void Arrive(const DelayCallback& done) override { bankingSequence->PerformDelayAction(done); }
  void InterruptArrival() override { bankingSequence->InterruptReset(false); }

  virtual void BonusPointsHandler(int bonusPoints);

 private:
  const Owned<Shared::LegacyDynamicDelayController> bankingSequence = Make<Shared::LegacyDynamicDelayController>();
  int lastSetBonusPoints = 0;
  bool bonusPointsInitialized = false;
};

// A lamp for what the points are enough for. It makes a sound when it climbs.
class BankTracerController : public Shared::DelayedOneShotAudio {
 public:
  struct BankTracerConfiguration {
    void Describe(Fields& fields) { fields(NAMED(bonusPointAmount, tracer)); }

    int bonusPointAmount = 0;  // from which on it is lit
    Ref<SceneObject> tracer;
  };

  void Describe(Fields& fields) override;

  Ref<BonusPointsForwarder> bonusPointsForwarder;
  std::vector<BankTracerConfiguration> bankTracers;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;

  // Whether another one is lit now.
  virtual bool AdjustActiveTracer();
  virtual void BonusPointsHandler(int newBonusPoints) { bonusPoints = newBonusPoints; }

 private:
  Ref<SceneObject> TracerFor(int points) const;

  int bonusPoints = -1;  // nothing is known
  int displayingBonusPoints = -1;
};

// Shows which jackpots the bank has opened: the first with its starting objects, any other with its ending ones. It
// passes when there are any.
class BonusPointsProgressivesController : public Component, public virtual Shared::IConditional {
 public:
  struct ProgressiveEntry {
    void Describe(Fields& fields) {
      fields(NAMED(progressiveName, startingProgressiveObjects, startingProgressiveMeters, endingProgressiveObjects,
                   endingProgressiveMeter));
    }

    std::string progressiveName;
    std::vector<Ref<SceneObject>> startingProgressiveObjects;
    std::vector<Ref<MeterBase>> startingProgressiveMeters;
    std::vector<Ref<SceneObject>> endingProgressiveObjects;
    Ref<MeterBase> endingProgressiveMeter;
  };

  void Describe(Fields& fields) override;

  bool Passes() const override { return anyWon; }

  Ref<Shared::WinsForwarder> winsForwarder;
  Ref<SceneObject> singleProgressiveObject, multipleProgressiveObject;
  std::vector<ProgressiveEntry> progressiveEntries;
  bool registerOnStart = false;  // else when the game has been loaded

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void ProcessCurrentWin(const Shared::WinList& currentWins);
  virtual void UpdateProgressiveMeter(int progressiveEntryIndex, std::int64_t progressiveAmount,
                                      bool initialProgressive);

 private:
  void OnGameLoaded();
  void WinsHandler(const Shared::WinList& wins) { ProcessCurrentWin(wins); }
  void HideAll();

  bool processWins = false;
  bool anyWon = false;
};

}  // namespace Games::DZB7
