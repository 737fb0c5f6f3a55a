#pragma once

#include "HeldCells.h"
#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/ICleanup.h"

// What the server says of a bonus in which orbs stay while the cells around them turn again, and which has a scene of
// its own. The base game reads it, too: its orbs are already worth there what they are worth in the bonus.
namespace Games::Shared {

class HoldAndRespinDataForwarder : public HeldCellsForwarder, public virtual ICleanup {
 public:
  struct HoldAndRespinParameters {
    int GamesPlayed = 0;
    int GamesRemaining = 0;
    int SpinsAwarded = 0;
    std::int64_t TotalHoldRespinWin = 0;
    Cells WindowPositionSymbols;
  };

  void ForwardData(const INetworkData& node) override;
  void Cleanup() override { cells.clear(); }
  // Where the server doesn't award the turns that another orb has brought, it still says how many remain.
  int TurnsLeft() const override {
    return std::max(CurrentParameters.SpinsAwarded - CurrentParameters.GamesPlayed, CurrentParameters.GamesRemaining);
  }

  // The record of a cell. Where nothing was said of it, it holds nothing, and is locked or not as the asker says.
  IHoldAndRespinSymbolInfo GetInfoForSymbol(int position, bool lockedDefault) const;
  IHoldAndRespinSymbolInfo GetInfoForBaseGameSymbol(int reel, int row, bool lockedDefault) const;
  // One that is worth something, for an orb that only passes by.
  virtual IHoldAndRespinSymbolInfo GetRandomUnlockedInfo() const;
  virtual int GetNumberOfUnlockedReels() const { return NumberOfCells(false); }
  int GetNumberOfLockedReels() const { return NumberOfCells(true); }
  bool OrbExistsAndLockedAtPosition(int position) const { return IsLocked(position); }
  bool OrbExistsAndLockedAtBaseGamePosition(int reel, int row) const;

  Event<const HoldAndRespinParameters&> DataReceived;

  HoldAndRespinParameters CurrentParameters;

 protected:
  virtual IHoldAndRespinSymbolInfo ExtractSymbolInfo(const INetworkData& node) const;
};

// The reels of the base game, for all who look at its orbs.
class HoldAndRespinBaseGameObjectContainer : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(BaseGameReelContainer, baseGameWinsForwarder, reelStopDataForwarder));
  }

  // How many symbols the strip of this reel has, 0 when it doesn't exist.
  static int StripLength(const Ref<IReelContainer>& reels, int reelIndex);

  Ref<IReelContainer> BaseGameReelContainer;
  Ref<WinsForwarder> baseGameWinsForwarder;
  Ref<ReelStopsDataForwarder> reelStopDataForwarder;
};

// What the orbs are worth that are printed on the strips of the reels.
class HoldAndRespinSymbolValuesForwarder : public Component, public virtual IDataForwarder {
 public:
  using Values = std::map<int, std::vector<IHoldAndRespinSymbolData>>;  // by reel

  void Describe(Fields& fields) override { fields(NAMED(alwaysClearSymbolValues, baseGameObjects)); }

  void ForwardData(const INetworkData& node) override;

  // The place on the strip that a row of the base game shows; -1 before the reels have stopped anywhere.
  int GetReelStopForRow(int reelIndex, int rowIndex) const;
  // What an orb there is worth. Where the server has said nothing, it is something that an orb may be worth.
  IHoldAndRespinSymbolData GetSymbolData(int reelIndex, int reelStop) const;
  std::optional<IHoldAndRespinSymbolData> GetReelSymbolData(int reelIndex, int rowIndex) const;
  bool LocationHasValue(int reelIndex, int reelStop) const;
  virtual bool ReelLocationHasValue(int reelIndex, int rowIndex) const;

  Event<const Values&> DataReceived;

  Values SymbolValues;
  bool alwaysClearSymbolValues = false;  // else a reply without orbs leaves the last ones
  Ref<HoldAndRespinBaseGameObjectContainer> baseGameObjects;
};

// The strips on which the cells turn.
class HoldAndRespinReelStripsDataForwarder : public ReelStripsDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(numberOfRows)); }

  void ForwardData(const INetworkData& node) override;

  int numberOfRows = 1;
};

// Asks how many cells are locked.
class GrandaVeloRespinsLockedReelsConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override;

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  ComparisonTypes comparison = ComparisonTypes::Equal;
  int lockedReelsCount = 0;

 protected:
  void OnStarted() override;

 private:
  void CountLockedReels(const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters);
};

}  // namespace Games::Shared
