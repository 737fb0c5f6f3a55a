#pragma once

#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/respins/HeldCells.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"

// A bonus in which orbs stay, and some of them hold a wheel. Many games may lead there, and lend it their symbols.
namespace Games::Shared {

// One cell of its grid.
struct SkdSymbolData : IHoldAndRespinSymbolInfo {
  SkdSymbolData() = default;
  explicit SkdSymbolData(const INetworkData& symbol);

  int ProgressiveLevel() const { return ProgressiveAward; }
  // Below 0 the cell turns on the strip of its column, in the game that has led here.
  int ReelStripIndex() const { return ReelIndex; }

  bool HasWheel = false;
  bool HasPresented = false;  // the player has seen what it pays
  bool LockedThisSpin = false;
  bool IsTriggeringSymbol = false;
};
using ISkdSymbolData = SkdSymbolData;
using SkdSymbolRecords = std::vector<SkdSymbolData>;

// Keeps the cells. Each reply that names them brings new ones.
class SkdSymbolDataForwarder : public Component,
                               public virtual IDataForwarder,
                               public virtual IDataReceived<SkdSymbolRecords> {
 public:
  void ForwardData(const INetworkData& symbols) override;

  SkdSymbolRecords SymbolData;
};

// All that the server says of the bonus.
class SkdDataForwarder : public HeldCellsForwarder, public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override { fields(NAMED(respinCondition, symbolDataForwarder)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;

  int TurnsLeft() const override { return GamesRemaining; }
  SkdSymbolRecords& SymbolData() const;
  // Null when nothing was said of that cell.
  SkdSymbolData* SymbolAt(int cell) const;
  std::vector<int> WheelSymbolReelIndices() const;
  bool AllLocked() const;
  // The two top jackpots may be out of reach. Their orbs hold coins then.
  bool IsPresentedAsProgressive(const SkdSymbolData& symbol) const;

  ConditionObject respinCondition;
  Ref<SkdSymbolDataForwarder> symbolDataForwarder;

  int GamesRemaining = 0;
  std::string TriggeringGame;
  std::int64_t BlackoutProgressiveWin = 0;  // what a full grid pays besides its cells
  bool IsHoldAndRespin = false;             // the last reply was one of the bonus
  bool IsWheelResponse = false;
  bool TopProgressivesAvailable = false;
  std::vector<int> WinningWedgeIndices;  // of each wheel, in the order of the cells

 private:
  void ForwardSpinResult(const INetworkData& spinResult);
  void ForwardPowerhitData(const INetworkData& powerhitData);
  void HandleBlackoutWin(const INetworkData& parameters);
  void TakeTriggeringSymbols(const INetworkData& message, const INetworkData& spin);

  std::vector<int> triggeringSymbols;
};

// Free games that lead to the bonus count what it has paid, too.
class SkdFreeGamesParametersForwarder : public FreeGamesParametersForwarder {
 protected:
  bool ExtractFreeGamesData(const INetworkData& freeGamesParameters) override;
};

}  // namespace Games::Shared
