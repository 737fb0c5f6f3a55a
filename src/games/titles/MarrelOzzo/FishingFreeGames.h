#pragma once

#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/TimedStep.h"

// Free games that several ways have won pay for each of them. The player sees what one way pays, and in the end how
// that comes to the total.
namespace Games::MarrelOzzo {

using namespace Shared;

class FishingSummaryScreenController final : public FreeGames::MultiInitiationSummaryScreenController {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void ForwardData(const INetworkData& count) override;

  Ref<Label> multiTotalWinValue;
};

class FishingFreeGamesDashDataUpdater final : public DashDataUpdater {
 public:
  void ForwardData(const INetworkData& resultData) override;

 protected:
  double GetSpinWinnings(const INetworkData& resultData) const override;
};

// What the free games have paid for one way.
class TotalWinInitiationExtractor final : public Component, public virtual IDataExtractor {
 public:
  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;
};

// Each way brings five more free games.
class MarrelOzzoRetriggerScreenController final : public FreeGames::RetriggerScreenController {
 public:
  void Describe(Fields& fields) override;

  DelayObject multiInitiationDelay;
  Ref<Label> multiplierText, preMultipliedAmountText;

 protected:
  void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) override;
};

// All symbols but those that have won more free games lie in the dark.
class MarrelOzzoRetriggerSymbolDimDelay final : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainerObject, dimClip, resetClip, excludedSymbols)); }
  void Cleanup() override;

  Ref<IReelContainer> reelContainerObject;
  Ref<Clip> dimClip, resetClip;
  std::vector<std::string> excludedSymbols;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;

 private:
  void AllReelsStopped() { displayingSymbols = reelContainerObject->DisplayingSymbols(); }
  std::vector<Ref<ClipPlayer>> Others() const;

  std::vector<std::vector<Ref<Symbol>>> displayingSymbols;
};

}  // namespace Games::MarrelOzzo
