#pragma once

#include "TalentShowData.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::MrSld_5R {

// The fish that lies in front of a trainer. As a step it becomes one more.
class TalentShowTrainerFishPileController : public TimedStep,
                                            public virtual ICleanup,
                                            public virtual IPowerhitListener {
 public:
  struct FishAnimation {
    void Describe(Fields& fields) { fields(NAMED(fishCount, fishAnimation, fishObject)); }

    int fishCount = 0;
    Ref<Clip> fishAnimation;
    Ref<SceneObject> fishObject;
  };

  void Describe(Fields& fields) override {
    fields(NAMED(fishThrowDelay, FishAnimations, animationComponent, pickDataHolder, trainerPickButton));
  }

  void AddFishToPile(int count);
  void Cleanup() override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  float fishThrowDelay = 0.25f;
  std::vector<FishAnimation> FishAnimations;
  Ref<ClipPlayer> animationComponent;
  Ref<TalentShowPickDataHolder> pickDataHolder;
  Ref<PickButton> trainerPickButton;

 protected:
  void Perform() override;
  Routine DelayForTime() override;

 private:
  const FishAnimation* AnimationFor(int count) const;

  int currentFishCount = 0;
};

// The first pick of a round sounds other than the second.
class TalentShowTrainerPickSoundController : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(trainerPickSounds, pickData)); }

  std::vector<Ref<AudioHolder>> trainerPickSounds;
  Ref<PickDataHolder> pickData;

 protected:
  void Perform() override;
};

// The trainers toss what they hold, one fish after another, in any order. As soon as it is enough, the dolphin does its
// trick meanwhile. Then the player sees what the others would have had.
class DelayedTalentShowTrainerRollup : public Step,
                                       public virtual IPickValueDataListener<std::int64_t>,
                                       public virtual IPicksRemainingListener,
                                       public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickValueData(const Picks& picksData) override { pickValueData = picksData; }
  void UpdatePicksRemaining(int count) override { picksRemaining = count; }
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<RollupMeterWithThreshold> totalWonValue;
  Ref<TalentShowThresholdDataForwarder> thresholdDataForwarder;
  Ref<TalentShowPickDataHolder> pickDataHolder;
  Ref<TalentShowPickDataValueDisplay> pickDataValueDisplay;
  Ref<PickButtonContainer> pickButtonContainer;
  DelayObject thresholdMetDelay, thresholdFailedDelay;
  std::vector<DelayObject> tossFlows;  // by trainer
  std::vector<Ref<TalentShowTrainerFishPileController>> TrainerFishPileControllers;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  struct Toss {
    int trainer = 0;
    std::int64_t amount = 0;
  };

  static std::vector<Toss> CalculateRollupSteps(const Picks& pickedValues);
  Picks PickedValues() const;
  std::int64_t GetValueForIndex(int index) const;
  void StartTrainerTossFlow();
  void TossDelayFinished(IDelayElement&);
  void OnWinMeterThresholdValueMet();
  void ThresholdDelayFinished(IDelayElement&);
  Routine DisplayUnpickedValues(float timeBetweenReveals);

  Picks pickValueData;  // those that were picked come first
  int picksRemaining = 0;
  std::vector<Toss> rollupSteps;
  size_t currentStepIndex = 0;
  std::map<int, std::int64_t> trainerRollupValues;  // that they have tossed
  std::int64_t currentTotalValue = 0;
  bool isRunning = false;
  bool waitForThresholdDelay = false;
  bool dolphinTrickFinished = false;
  bool trainerRollupFinished = false;
};

}  // namespace Games::MrSld_5R
