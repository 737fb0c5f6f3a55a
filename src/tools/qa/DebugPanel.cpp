#include "DebugPanel.h"

#include "casino/hud/TopHudController.h"
#include "casino/model/ICasinoModel.h"
#include "messages/TestManager.h"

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
  casino->NetworkDataReceivedEvent.Add(this, &DebugPanel::HearServer);
  OfferMessages();
}

static constexpr std::string_view message = "message ";

// Messages of the server that testers make up.
void DebugPanel::OfferMessages() {
  const auto menu = ICasinoModel::Instance()->DebugInfoModel().As<DebugInfoModel>();
  for (const std::string& label : Manager::TestManager::Instance().Labels()) {
    if (menu) menu->AddOwnCommand("Messages." + label, std::string(message) + label);
  }
}

void DebugPanel::HearServer(const INetworkData& received) {
  if (!Manager::TestManager::CheckWinning(received)) return;
  for (const std::string& label : std::exchange(messagesForWin, {})) Pretend(label);
}

void DebugPanel::Pretend(const std::string& label) {
  ICasinoModel::Instance()->NetworkDataReceivedHandler(Manager::TestManager::Instance().Message(label));
}

void DebugPanel::SendCommand(const std::string& command) {
  if (command.starts_with(message)) {
    const std::string label = command.substr(message.size());
    return Manager::TestManager::ComesWithWin(label) ? messagesForWin.push_back(label) : Pretend(label);
  }
  ITopHudController::Instance().As<TopHudController>()->DebugInfoSendCommandHandler(command);
}

// The button says what the next spin will bring.
void DebugPanel::Update() {
  const std::string next = cheatSelection->NextCheat();
  const std::string label = next.empty() ? "OUTCOMES" : "NEXT: " + next;
  if (cheatsButton->Id() != label) cheatsButton->SetData(label, label);
}

}  // namespace Vorq::Casino::Debug
