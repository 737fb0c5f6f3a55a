#pragma once

#include <string>
#include <vector>

namespace Games::Shared {

// Which replies a scene means. Cheated spins count as spins.
enum class ServerCommandSelection { All, Machine_Info, Machine_Spin, Other };

namespace ServerCommandSelectionHelper {

// Other is a command that the scene spells out beside the selection, so it accepts none here.
bool Validate(ServerCommandSelection selection, const std::string& commandToValidate);

// Whether a component listens to that command. Without any choice it listens to all.
bool Validate(const std::vector<ServerCommandSelection>& serverCommands, const std::vector<std::string>& otherCommands,
              const std::string& command);

}  // namespace ServerCommandSelectionHelper

}  // namespace Games::Shared
