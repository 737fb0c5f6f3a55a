#include "DebugPanel.h"

#include "base/commands/Session.h"
#include "casino/hud/TopHudController.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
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
}

static constexpr std::string_view message = "message ";

// Not every casino has the views of all features.
static bool HasItsView(const std::string& label) {
  const INetworkData data = Manager::TestManager::Instance().Message(label)["data"];
  const std::string view = TextOf((data["carouselData"] ? data["carouselData"] : data)["assetId"]);
  const size_t end = view.find('/');
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  return end == view.npos ||
         bundles->CheckBundleLoadedStatus(view.substr(0, end)) != Integration::AssetBundleStatus::Unknown;
}

// Messages of the server that testers make up.
void DebugPanel::OfferMessages() {
  const auto menu = ICasinoModel::Instance()->DebugInfoModel().As<DebugInfoModel>();
  for (const std::string& label : Manager::TestManager::Instance().Labels()) {
    if (menu && HasItsView(label)) menu->AddOwnCommand("Messages." + label, std::string(message) + label);
  }
}

void DebugPanel::HearServer(const INetworkData& received) {
  const bool isSignIn = Integration::IsLogin(TextOf(received["command"]));  // by now it is known what there is to show
  if (isSignIn && !std::exchange(offersMessages, true)) OfferMessages();
  if (!Manager::TestManager::CheckWinning(received)) return;
  for (const std::string& label : std::exchange(messagesForWin, {})) Pretend(label);
}

// News may be left out, as at the end of a tournament, and those that wait have the same id. A tester has asked for
// them.
void DebugPanel::Pretend(const std::string& label) {
  const auto casino = ICasinoModel::Instance();
  const INetworkData made = Manager::TestManager::Instance().Message(label);
  // Nobody signs in: only the lobby is another one.
  if (Integration::IsLogin(TextOf(made["command"]))) return casino->CarouselModel()->UpdateData(made);
  casino->NetworkDataReceivedHandler(made);
  const auto queue = casino->EventQueueModel();
  const std::string type = TextOf(made["command"]);
  const auto queued = queue->GetQueuedEventsByType(type, false);  // also what the server has sent before
  const auto event = queued.empty() ? queue->GetQueuedEventByType(type, false) : queued.back();
  if (event) queue->AddClientEventToQueue(event, true);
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
