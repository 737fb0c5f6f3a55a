#include "SpinRequest.h"

#include "base/commands/play/Machines.h"

namespace Integration {

using CabinetInterface::DashConfiguration;

static ObjectData BetInformation(const DashConfiguration& bet) {
  return ObjectData("BetInformation",
                    {IntData("BaseBet", bet.BaseBet), LongData("CreditsPerLine", bet.WagerPerLine),
                     IntData("LinesPlayed", bet.NumLines), IntData("Denomination", 1), BoolData("MaxBet", bet.IsMaxBet),
                     IntData("BetStopIndex", bet.BetIndex), IntData("ServerBetStopIndex", bet.ServerBetIndex)});
}

static std::vector<INetworkData> Join(std::vector<INetworkData> data, const std::vector<INetworkData>& more) {
  data.insert(data.end(), more.begin(), more.end());
  return data;
}

SpinRequest::SpinRequest(std::string roomId, std::string machineId, const DashConfiguration& bet,
                         const std::vector<INetworkData>& additionalSpinRequestData, bool useFreeMinBet)
    : ServerRequest(ServerCommands::GetSpinResult,
                    Join({StringData("roomId", std::move(roomId)), StringData("machineId", std::move(machineId)),
                          BoolData("autoSpin", bet.AutoPlayEnabled), BoolData("useFreeMinBet", useFreeMinBet),
                          BetInformation(bet)},
                         additionalSpinRequestData)) {}

CheatSpinRequest::CheatSpinRequest(std::string roomId, std::string machineId, const DashConfiguration& bet,
                                   const std::vector<INetworkData>& additionalSpinRequestData, int cheatCode,
                                   bool triggerMysteryJackpot)
    : ServerRequest(ServerCommands::GetCheatSpinResult,
                    Join({StringData("roomId", std::move(roomId)), StringData("machineId", std::move(machineId)),
                          IntData("cheatCode", cheatCode), BoolData("triggerMysteryJackpot", triggerMysteryJackpot),
                          BetInformation(bet)},
                         additionalSpinRequestData)) {}

}  // namespace Integration
