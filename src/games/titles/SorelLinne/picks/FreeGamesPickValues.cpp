/*
 * Turns the integers of a cycle's AvailablePicks array into records, adds up the picked ones as
 * that cycle's win, and writes a picked value as short coin text. The displays differ only in
 * where the text goes and whether postfixString follows it.
 */
#include "FreeGamesPickValues.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::SorelLinne {

using namespace DataForwarderUtility;

static const Registered<FreeGamesPickValueDataHolder> registeredFreeGamesPickValueDataHolder;
static const Registered<FreeGamesRetriggerPickValueDisplay> registeredFreeGamesRetriggerPickValueDisplay;
static const Registered<FreeGamesPickValueDisplay> registeredFreeGamesPickValueDisplay;
static const Registered<PickMeterValueDisplay> registeredPickMeterValueDisplay;

void FreeGamesPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  const INetworkData values = Find(cycleData, "AvailablePicks", Integration::DataType::IntArray);
  if (!values) return;
  // A fresh list is put in place here, so parsing a cycle again replaces its values instead of
  // adding to them. A cycle without the array has returned above and keeps what it had.
  auto& records = GetCycleData(cycle).PickValues.emplace();
  for (const std::int64_t value : values.GetLongArrayData()) records.push_back({value});
}

std::int64_t FreeGamesPickValueDataHolder::CalculateCycleWin(int cycle) const {
  std::int64_t win = 0;
  for (const auto& [index, record] : PickedIn(cycle)) win += record.PickValue;
  return win;
}

void FreeGamesPickValueDisplay::Describe(Fields& fields) {
  FreeGamesRetriggerPickValueDisplay::Describe(fields);
  fields(NAMED(postfixString));
}

std::string FreeGamesPickValueDisplay::GetTextForPick(int, const FreeGamesPickValueData& pickInfo) const {
  return ShortCoins(pickInfo.PickValue, true) + postfixString;
}

void PickMeterValueDisplay::UpdatePickValueData(const Picks& pickData) {
  // Without a pick the labels keep their text.
  if (!pickData.empty()) WriteInto(textAreas, ShortCoins(pickData.front().second.PickValue, true) + postfixString);
}

}  // namespace Games::SorelLinne
