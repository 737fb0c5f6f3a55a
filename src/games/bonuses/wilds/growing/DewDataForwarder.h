#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"

namespace Games::Shared {

// Wilds below each other on a reel, which become one more with each spin, like dew that runs down a window. Rows count
// from the top.
struct IDewSet {
  using Wild = std::pair<int, std::string>;  // row and name: "WX", "WY" or "WZ"

  IDewSet() = default;
  IDewSet(std::vector<Wild> activeWilds, int addedRow, int nextRow);

  // Whether a symbol of that name is such a wild. It may have more to its name.
  static bool IsName(std::string_view symbolName);

  bool Grows() const { return NextRow >= 0; }
  bool LiesOn(int row) const;
  // Empty where none lies.
  std::string NameAt(int row) const;

  std::vector<Wild> ActiveWilds;
  int AddedRow = -1;
  int NextRow = -1;          // where it grows with the next spin; -1 when it leaves then
  int EpandingFromRow = -1;  // its neighbour
};

// Those of each reel, in the order in which they have come.
using DewSets = std::map<int, std::vector<IDewSet>>;

// Knows the growing wilds of the last spin, and those that the player has left with each bet.
//
//   "BaseDEWS": { "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" } ], "AddedRow": 0, "NextRow": 1 } ] }
class DewDataForwarder : public KeptForEachBet<DewSets>,
                         public virtual IDataForwarder,
                         public virtual IDataForwarderPathSettings,
                         public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& savedStates) override;
  void PreDataForwarded(const std::string&) override { dewData.clear(); }

  // None before the first spin.
  const DewSets& DewData() const { return dewData; }

  Event<const DewSets&> SpinResultDataReceived;

  std::string featureName;  // "Base" or "FreeGames"

 protected:
  std::optional<DewSets> ReadState(const INetworkData& savedState) const override;
  virtual DewSets ParseSingleDewData(const INetworkData& node) const;

 private:
  DewSets dewData;
};

// Takes a window in which symbols have more than a name. "WX7" is a WX.
class SubstringSymbolWindowForwarder : public SymbolWindowForwarder {
 public:
  void Describe(Fields& fields) override;

  int startingIndex = 0;  // names that are not longer by so much stay as they are
  int length = 2;

 protected:
  SymbolNames ExtractSymbolWindow(const INetworkData& window) const override;
};

}  // namespace Games::Shared
