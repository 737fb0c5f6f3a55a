#include "CrashOutModel.h"

#include "base/ServerCommands.h"
#include "base/TakeValue.h"

namespace Vorq::Casino {

using Integration::TextOf;

static const ModelFor<ICrashOutModel, CrashOutModel> model;

static FreeSpinType FreeSpinTypeOf(const INetworkData& data) {
  const std::string name = TextOf(data["freeSpinType"]);
  if (name == "MinBet") return FreeSpinType::FreeMinimumBet;
  return name == "GameSwitch" ? FreeSpinType::SwitchGame : FreeSpinType::None;
}

void CrashOutModel::UpdateData(const INetworkData& message) {
  const INetworkData data = message["data"];
  Integration::TakeValue(data["player"]["coins"], coinBalance);
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::GetMachineInfo) return TakeMachineInfo(data);
  if (command == ServerCommands::MaxBetStopUpdate) {
    for (const INetworkData& game : ChildrenOf(data["casinoMinBetIndices"])) {
      progressiveQualifyingBetLookup[game.Name()] = game.GetIntData();
    }
  } else if (command == ServerCommands::BetStopsUpdate) {
    freeSpinType = FreeSpinTypeOf(data);
    TakeLowestBet(data["BetStops"]);
    if (!currentGameId.empty() && casinoProgressiveActive) AddPremium();
  }
}

void CrashOutModel::TakeMachineInfo(const INetworkData& data) {
  freeSpinType = FreeSpinTypeOf(data);
  TakeLowestBet(data["machineInfo"]["BetStops"]);
  currentGameId = TextOf(data["machineId"]);
  casinoProgressiveActive =
      ValueOr(data["casinoProgressiveActive"], false) && progressiveQualifyingBetLookup.contains(currentGameId);
  if (!casinoProgressiveActive) return;
  progressiveBetMultiplier = ValueOr(data["machineInfo"]["bonusBetPremium"], 1.0f);
  AddPremium();
}

void CrashOutModel::TakeLowestBet(const INetworkData& betStops) {
  const std::vector<INetworkData> stops = ChildrenOf(betStops);
  if (!stops.empty()) Integration::TakeValue(stops[0]["totalWager"], totalWager);
}

void CrashOutModel::AddPremium() {
  if (progressiveQualifyingBetLookup[currentGameId] > 0) return;
  totalWager = static_cast<std::int64_t>(static_cast<double>(totalWager) * progressiveBetMultiplier);
}

}  // namespace Vorq::Casino
