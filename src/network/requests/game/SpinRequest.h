#pragma once

#include "base/ServerRequest.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Integration {

// Spins the reels. The server answers with their stops and with what they win.
struct SpinRequest : ServerRequest {
  // What the game itself has to say comes along. The free minimum bet is offered to players who have run out of coins.
  SpinRequest(std::string roomId, std::string machineId, const CabinetInterface::DashConfiguration& bet,
              const std::vector<INetworkData>& additionalSpinRequestData, bool useFreeMinBet);
};

// A spin whose outcome a tester has chosen. Servers for players refuse it.
struct CheatSpinRequest : ServerRequest {
  CheatSpinRequest(std::string roomId, std::string machineId, const CabinetInterface::DashConfiguration& bet,
                   const std::vector<INetworkData>& additionalSpinRequestData, int cheatCode,
                   bool triggerMysteryJackpot);
};

}  // namespace Integration
