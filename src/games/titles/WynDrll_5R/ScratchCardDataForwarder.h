#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::WynDrll_5R {

using namespace Shared;

// What lies on a scratch card: a kind of animal for each spot, in the order in which the player scratches them. The
// last one is the kind that wins. What a reply leaves out stays as it was.
class ScratchCardDataForwarder : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& spinResult) override;

  // The kind that the next spot shows after so many picks; -1 when there is none.
  int TypeOfPick(int pick) const;

  Event<> DataReceivedEvent;

  int NumInitiations = 0;  // the win is paid so many times
  int PicksPerCycle = 0;
  std::vector<int> PickList;
  int WinType = 0;
  std::vector<std::int64_t> WinAmounts;  // of each kind
  std::int64_t TotalPickBonusWin = 0;
  std::int64_t ScratchCardWinAmount = 0;
};

// Prints on the card what each kind pays.
class SetScratchCardWinValues : public Component, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas)); }

  void ForwardData(const INetworkData& pickBonusParameters) override;

  std::vector<Ref<Label>> textAreas;
};

}  // namespace Games::WynDrll_5R
