#include "DebugInfo.h"

namespace Vorq::Casino::Debug {

static const Registered<DebugInfo> registeredDebugInfo;

void DebugInfo::Init() {
  LogsButton->ClickEvent.Add(this, &DebugInfo::OnLogsButtonClicked);
  logsConsole->Init();
  logsConsole->Owner().SetActive(false);
}

}  // namespace Vorq::Casino::Debug
