/*
 * Pairs each command that can bring a spin's outcome with the node that holds it, the last spin or
 * the new one.
 */
#include "IDataForwarderPathSettings.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

std::vector<DataForwardingSetting> SpinOutcomeSettings(const std::string& path) {
  using namespace ServerCommands;
  // An empty path adds no separator.
  const std::string below = path.empty() ? "" : "\\" + path;
  return {{GetMachineInfo, "data\\lastSpin" + below},
          {GetSpinResult, "data\\spinResult" + below},
          {GetCheatSpinResult, "data\\spinResult" + below}};
}

}  // namespace Games::Shared
