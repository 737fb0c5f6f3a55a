/*
 * Decides whether a reply's command is one that a component has chosen. The list version asks the
 * single version about each selection and then looks through the commands spelled out as text.
 */
#include "ServerCommandSelection.h"

#include <algorithm>

#include "base/commands/play/Machines.h"

namespace Games::Shared::ServerCommandSelectionHelper {

bool Validate(ServerCommandSelection selection, const std::string& commandToValidate) {
  switch (selection) {
    case ServerCommandSelection::All:
      return true;
    case ServerCommandSelection::Machine_Info:
      return commandToValidate == ServerCommands::GetMachineInfo;
    case ServerCommandSelection::Machine_Spin:
      return commandToValidate == ServerCommands::GetSpinResult ||
             commandToValidate == ServerCommands::GetCheatSpinResult;
    // Both accept the same commands; a command's name alone can't tell where a spin was played.
    case ServerCommandSelection::Outcome:
    case ServerCommandSelection::Here:
      return Validate(ServerCommandSelection::Machine_Info, commandToValidate) ||
             Validate(ServerCommandSelection::Machine_Spin, commandToValidate);
    case ServerCommandSelection::Other:
      break;
  }
  return false;
}

bool Validate(const std::vector<ServerCommandSelection>& serverCommands, const std::vector<std::string>& otherCommands,
              const std::string& command) {
  const auto accepts = [&](ServerCommandSelection selection) { return Validate(selection, command); };
  // Only two empty lists mean everything. With Other as the single selection and "X" spelled out,
  // "X" passes through the last line alone.
  return (serverCommands.empty() && otherCommands.empty()) ||
         std::any_of(serverCommands.begin(), serverCommands.end(), accepts) ||
         std::count(otherCommands.begin(), otherCommands.end(), command);
}

}  // namespace Games::Shared::ServerCommandSelectionHelper
