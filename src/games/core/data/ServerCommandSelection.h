#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Games::Shared {

// Which replies a scene means. Cheated spins count as spins. An outcome is what a spin has brought: of each new one,
// wherever it was played, and of the last one when a game opens. Here is the same for what lies on the scene's own
// reels: of each spin in this scene, and of its last one when a game opens, whatever was played elsewhere since.
enum class ServerCommandSelection { All, Machine_Info, Machine_Spin, Other, Outcome, Here };

// With this a path begins that leads through what was spun in the manager's own scene.
inline constexpr std::string_view pathFromHere = "<here>\\";

namespace ServerCommandSelectionHelper {

// Other is a command that the scene spells out beside the selection, so it accepts none here.
bool Validate(ServerCommandSelection selection, const std::string& commandToValidate);

// Whether a component listens to that command. Without any choice it listens to all.
bool Validate(const std::vector<ServerCommandSelection>& serverCommands, const std::vector<std::string>& otherCommands,
              const std::string& command);

}  // namespace ServerCommandSelectionHelper

}  // namespace Games::Shared
