#include "DebugPanel.h"

#include "casino/hud/TopHudController.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino::Debug {

static const Registered<DebugPanel> registeredDebugPanel;

void DebugPanel::OnCreated() {
  const auto casino = ICasinoModel::Instance();
  debugInfo->Init(casino);
  debugInfo->OnSendCommand.Add(this, &DebugPanel::SendCommand);
  infoButton->ClickEvent.Add(this, &DebugPanel::InfoButtonClickHandler);
  cheatsButton->ClickEvent.Add(this, &DebugPanel::CheatsButtonClickHandler);
  cheatSelection->Init();
  if (!casino) return;
  casino->NetworkDataReceivedEvent.Add(&*cheatSelection, &AutomationCheatSelection::HearServer);
  casino->NetworkDataErrorEvent.Add(&*cheatSelection, &AutomationCheatSelection::HearServer);
  Integration::IOutcomeChooser::instance = cheatSelection;
}

void DebugPanel::SendCommand(const std::string& command) {
  ITopHudController::Instance().As<TopHudController>()->DebugInfoSendCommandHandler(command);
}

// The button says what the next spin will bring.
void DebugPanel::Update() {
  const std::string next = cheatSelection->NextCheat();
  const std::string label = next.empty() ? "OUTCOMES" : "NEXT: " + next;
  if (cheatsButton->Id() != label) cheatsButton->SetData(label, label);
}

}  // namespace Vorq::Casino::Debug
