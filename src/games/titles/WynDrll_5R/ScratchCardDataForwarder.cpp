/*
 * Reads the scratch card's part of a spin result into fields that buttons, steps and meters
 * consult later, and prints the prizes on labels. Both forwarders check the name of the node they
 * are handed and ignore others. They share Prizes, which yields an empty list when the amounts are
 * absent.
 */
#include "ScratchCardDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::WynDrll_5R {

using namespace DataForwarderUtility;
using Integration::DataType;

static const Registered<ScratchCardDataForwarder> registeredScratchCardDataForwarder;
static const Registered<SetScratchCardWinValues> registeredSetScratchCardWinValues;

static std::vector<std::int64_t> Prizes(const INetworkData& parameters) {
  const INetworkData prizes = Find(parameters, "PrizeAmounts", DataType::IntArray);
  return prizes ? prizes.GetLongArrayData() : std::vector<std::int64_t>();
}

void ScratchCardDataForwarder::ForwardData(const INetworkData& spinResult) {
  if (!spinResult || spinResult.Name() != "SpinResult") return;
  // Taken over even when the spin brought no pick bonus; in that case DataReceivedEvent isn't
  // raised.
  ScratchCardWinAmount = LongAt(spinResult["Winnings"], "Total", ScratchCardWinAmount);
  const INetworkData parameters = Find(spinResult, "PickBonusParameters");
  if (!parameters) return;
  NumInitiations = int(LongAt(parameters, "NumInitiations", NumInitiations));
  if (const INetworkData card = Find(parameters["Rounds"], "0", DataType::Object)) {
    if (const INetworkData picks = Find(card, "AvailablePicks", DataType::IntArray)) PickList = picks.GetIntArrayData();
    PicksPerCycle = int(LongAt(card, "PicksPerCycle", PicksPerCycle));
    // A list of {0, 2, 1} makes kind 1 the winner, TypeOfPick(1) gives 2 and TypeOfPick(3) gives
    // -1.
    if (!PickList.empty()) WinType = PickList.back();
  }
  if (const auto prizes = Prizes(parameters); !prizes.empty()) WinAmounts = prizes;
  TotalPickBonusWin = LongAt(parameters, "TotalPickBonusWin", TotalPickBonusWin);
  // Raised last, so that listeners find all fields up to date.
  DataReceivedEvent();
}

int ScratchCardDataForwarder::TypeOfPick(int pick) const {
  return pick >= 0 && pick < int(PickList.size()) ? PickList[pick] : -1;
}

void SetScratchCardWinValues::ForwardData(const INetworkData& parameters) {
  if (!parameters || parameters.Name() != "PickBonusParameters") return;
  const auto prizes = Prizes(parameters);
  // Stops at the shorter list: surplus labels keep their text and surplus prizes aren't shown.
  for (size_t i = 0; i < std::min(prizes.size(), textAreas.size()); ++i) {
    if (!textAreas[i]) continue;
    textAreas[i]->text = ShortCoins(prizes[i]);
  }
}

}  // namespace Games::WynDrll_5R
