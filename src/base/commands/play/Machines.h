#pragma once

#include <string_view>

// A game and its server.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char GetMachineInfo[] = "machine/info";
inline constexpr char GetSpinResult[] = "machine/spin";
inline constexpr char ReturnToLobby[] = "machine/exit";
inline constexpr char GetCheatSpinResult[] = "machine/spin/cheat";
inline constexpr char CasinoSetPowerHitData[] = "casino/powerHitData/set";
inline constexpr char SetPowerHitData[] = "machine/powerHitData/set";
inline constexpr char CasinoPresentationComplete[] = "casino/presentationComplete";
inline constexpr char PresentationComplete[] = "machine/presentationComplete";

// What is presented to the player, one after the other.
inline constexpr char TriggerSuperBetActive[] = "TriggerSuperBetActive";

// What has happened, and is not shown by itself.
inline constexpr char ForcedToLobby[] = "ForcedToLobby";

// New values.
inline constexpr char BetStopsUpdate[] = "BetStopsUpdate";
inline constexpr char MaxBetStopUpdate[] = "MaxBetStopUpdate";

}  // namespace ServerCommands

namespace Integration {

constexpr bool IsSpin(std::string_view command) {
  return command == ServerCommands::GetSpinResult || command == ServerCommands::GetCheatSpinResult;
}

}  // namespace Integration
