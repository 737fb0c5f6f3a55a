#pragma once

#include <string>
#include <vector>

namespace Games::Shared {

// Which replies a scene means. Cheated spins count as spins. An outcome is what a spin has brought: of each new one,
// and of the last one when a game opens.
enum class ServerCommandSelection { All, Machine_Info, Machine_Spin, Other, Outcome };

namespace ServerCommandSelectionHelper {

// Other is a command that the scene spells out beside the selection, so it accepts none here.
bool Validate(ServerCommandSelection selection, const std::string& commandToValidate);

// Whether a component listens to that command. Without any choice it listens to all.
bool Validate(const std::vector<ServerCommandSelection>& serverCommands, const std::vector<std::string>& otherCommands,
              const std::string& command);

}  // namespace ServerCommandSelectionHelper

}  // namespace Games::Shared
