#pragma once

#include "WorldReelsController.h"
#include "games/core/steps/TimedStep.h"

// The calls around the world, step by step.
namespace Games::GabbloWirth {

// A step for the telephones that lie on the reels.
class ActiveColumnsStep : public Step, public virtual IActiveColumns {
 public:
  void SetActiveColumns(const std::vector<int>& columns) override { activeColumns = columns; }
  const std::vector<int>& ActiveColumns() const { return activeColumns; }

 protected:
  // Those of them, from a list by reel.
  template <class T>
  std::vector<Ref<T>> ActiveAmong(const std::vector<Ref<T>>& all) const {
    std::vector<Ref<T>> active;
    for (const int column : activeColumns) active.push_back(all.at(static_cast<size_t>(column)));
    return active;
  }

 private:
  std::vector<int> activeColumns;
};

class DelayedWorldBonusSetup : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(worldReelsController)); }

  Ref<WorldReelsController> worldReelsController;

 protected:
  void Perform() override;
};

class DelayedWorldBonusCleanup : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(worldReelsController, currentSpinData)); }

  Ref<WorldReelsController> worldReelsController;
  Ref<CurrentSpinData> currentSpinData;

 protected:
  void Perform() override;
};

// Whoever comes back finds what the telephones have brought.
class DelayedPowerhitWorldSpins : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(worldReelsController)); }

  Ref<WorldReelsController> worldReelsController;

 protected:
  void Perform() override;
};

// They ring.
class DelayedPlayBonusLoop : public ActiveColumnsStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolAnimationControllers)); }

  std::vector<Ref<WorldSymbolAnimationController>> symbolAnimationControllers;

 protected:
  void Perform() override;
};

class DelayedStopSymbolAnimation : public ActiveColumnsStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolAnimationControllers)); }

  std::vector<Ref<WorldSymbolAnimationController>> symbolAnimationControllers;

 protected:
  void Perform() override;
};

// A meter comes to each of them, one after another.
class DelayedAnimateInMeters : public ActiveColumnsStep {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<WorldMeterController>> meterControllers;
  bool snapMetersIn = false;
  DelayObject onMeterAnimated;

 protected:
  void Perform() override;
  void Rest() override;
  virtual Routine AnimateIn();
};

// In the end each shows what it has brought in all.
class DelayedDisplayTotalCreditOverSymbols : public ActiveColumnsStep {
 public:
  void Describe(Fields& fields) override;

  Ref<WorldBonusParametersForwarder> worldBonusForwarder;
  Ref<CurrentSpinData> currentSpinData;
  std::vector<Ref<WorldColumnController>> columnControllers;
  float delayBeforeNextReel = 0;
  DelayObject onCreditsDisplayed;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;
  virtual Routine DisplayInTurn();

 private:
  void Display(size_t phone) const;

  IWorldBonusParameters currentWorldBonusData;
};

class DelayedSetTotalWorldBonusWin : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(worldBonusParameters, textComponents)); }

  Ref<WorldBonusParametersForwarder> worldBonusParameters;
  std::vector<Ref<Label>> textComponents;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  std::int64_t currentWorldTotalWin = 0;
};

// Each telephone shows what it has brought as soon as it stops. The step is over when all have done so.
class DelayedWorldAwards : public ActiveColumnsStep {
 public:
  void Describe(Fields& fields) override;

  Ref<CurrentSpinData> currentSpinData;
  Ref<WorldBonusParametersForwarder> worldBonusForwarder;
  Ref<WorldReelsController> reelsController;
  std::vector<Ref<WorldColumnController>> columnControllers;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

 private:
  void ReelsController_ReelSpinStarted(const std::vector<int>& columns);
  void ReelsController_ReelStopped(int column);
  void Column_AwardPresentationComplete(int column);
  WorldColumnController& Column(int column) const { return *columnControllers.at(static_cast<size_t>(column)); }

  IWorldBonusParameters currentWorldBonusData;
  std::vector<int> incompleteReelAwards;
  bool acceptingSlams = false;
};

}  // namespace Games::GabbloWirth
