#pragma once

#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"

namespace Games::SphrDvl_5R {

using namespace Shared;

// A wild that stays on its cell for some spins. A beetle may wind it up again, at most to where it began.
struct DovelCountdownWildData {
  SymbolLocation wildLocation;
  int LifeTime = 0;
  int Multiplier = 0;
  int MaxLifeTime = 0;
  int SpinsRemaing = 0;  // 0 in its last one
  std::string Symbol;
  int SymbolIndex = 0;
};

// Those of the base game, and those of the free games.
struct ICountdownWildParameters {
  std::vector<DovelCountdownWildData> CountdownWilds, FreeGamesCountdownWilds;
};

// Knows the wilds that stay, with each bet.
//
//   "PersistentCdWilds": { "Base_CdWilds": [ { "Location": { "Column": 1, "Row": 2 }, "SpinsRemaining": 3, … } ] }
class CountdownWildDataForwarder : public KeptForEachBet<ICountdownWildParameters>,
                                   public virtual IDataForwarder,
                                   public virtual IDataReceived<ICountdownWildParameters>,
                                   public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& savedStates) override;

  std::string featureName = "Base";  // or "FreeGames"
  ConditionObject forwardingCondition;

 protected:
  std::optional<ICountdownWildParameters> ReadState(const INetworkData& savedState) const override;
};

// The free games begin with a wild that is there from their first spin to the last.
class DovelFreeGamesParameters : public FreeGamesParametersForwarder {
 public:
  Event<const ICountdownWildParameters&> WildDataReceived;  // after the numbers

 protected:
  bool ExtractFreeGamesData(const INetworkData& freeGamesParameters) override;
  void InvokeForwardFreeGamesParameters(const IFreeGamesParameters& parameters) override;

 private:
  std::optional<ICountdownWildParameters> currentWildData;  // of the last reply
};

}  // namespace Games::SphrDvl_5R
