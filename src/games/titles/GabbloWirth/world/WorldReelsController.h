#pragma once

#include "WorldColumns.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::GabbloWirth {

// Wants to know on which reels the telephones lie.
class IActiveColumns {
 public:
  virtual ~IActiveColumns() = default;
  virtual void SetActiveColumns(const std::vector<int>& columns) = 0;
};

// All telephones on the reels. As a step it spins those that take part, and is over when the last one has stopped.
class WorldReelsController : public Component, public virtual IDelayElement {
 public:
  static constexpr char BONUS_WIN_NAME[] = "B2";

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  virtual void Initialize();
  virtual void SpinReels();
  virtual void Powerhit();
  virtual void Cleanup();

  // What the telephones show, in the order in which they were won.
  std::vector<Ref<Symbol>> DisplayingSymbols() const;

  Event<const std::vector<int>&> ReelSpinStarted;
  Event<int> ReelStopped;
  Event<> SpinComplete;

  std::vector<Ref<WorldColumnController>> columnControllers;  // by reel
  Ref<WorldBonusParametersForwarder> worldBonusForwarder;
  Ref<CurrentSpinData> currentSpinData;
  Ref<WinsForwarder> winsForwarder;
  std::vector<Ref<IActiveColumns>> activeColumnListeners;
  DelayObject onSpinStartDelay, onSpinStopDelay, onReelStopDelay;

 protected:
  void OnCreated() override;

  virtual void GenerateReelStops();
  virtual void WorldBonusForwarder_DataReceived(const IWorldBonusParameters& data) { currentWorldBonusData = data; }
  virtual void WinsForwarder_ForwardWins(const WinList& wins);
  virtual void UpdateActiveColumnListeners(const std::vector<int>& columns);
  virtual void SetupReelStopEvents();
  virtual void ReelContainer_Stopped(int columnIndex);

  bool HasData() const { return currentWorldBonusData.Spins() > 0; }
  void SpinColumns(const std::vector<Ref<WorldColumnController>>& columns);
  // Its symbol lies still, as it came.
  static void CalmDown(const WorldColumnController& column);

  DelayCallback DelayFinished;
  bool savedCallDelayFinished = false;
  IWorldBonusParameters currentWorldBonusData;
  std::vector<Ref<WorldColumnController>> activeColumnControllers;  // in the order in which they were won
  std::vector<int> reelsSpinning;

 private:
  void AllStopped();
};

// The telephones ring before the server has said who answers: they ask it as soon as they turn.
class ModuleWorldReelsController : public WorldReelsController,
                                   public virtual IPreDataForwardedListener,
                                   public virtual IAllDataForwardedListener {
 public:
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void SpinReels() override;
  void Cleanup() override;
  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

 private:
  bool waitingForData = false;
};

}  // namespace Games::GabbloWirth
