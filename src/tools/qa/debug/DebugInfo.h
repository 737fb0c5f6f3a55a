#pragma once

#include "OnScreenLogConsole.h"

namespace Vorq::Casino::Debug {

// The panel of those who test the casino. So far it opens the log.
class DebugInfo final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(LogsButton, logsConsole)); }

  void Init();

 private:
  void OnLogsButtonClicked(IAnalyticButton&) { logsConsole->ToggleShow(); }

  Ref<DebugButton> LogsButton;
  Ref<OnScreenLogConsole> logsConsole;
};

}  // namespace Vorq::Casino::Debug
