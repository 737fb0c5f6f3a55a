#include "ContentScene.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<ContentScene> registeredContentScene;
static const Registered<ContentSceneWithData> registeredContentSceneWithData;

void ContentSceneWithData::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) OnSceneInitialized(*this);
}

}  // namespace Games::Shared
