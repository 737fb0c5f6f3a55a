/*
 * Shows what the debug model holds and turns touches into pages, links and commands. Every menu
 * button carries the id and type of its node, so one handler serves them all: ShowMenu writes both
 * into the buttons, and DebugButtonClickHandler reads them back. A page and the session log take
 * turns on the screen, and Update closes either with the next release of a touch. No button
 * answers before Init has added the handlers.
 */
#include "DebugInfo.h"

#include "casino/model/ICasinoModel.h"
#include "engine/content/EnumNames.h"
#include "engine/input/Input.h"
#include "platform/device/Device.h"

namespace Vorq::Casino::Debug {

static const Registered<DebugInfo> registeredDebugInfo;

void DebugInfo::Describe(Fields& fields) {
  fields(NAMED(DynamicItems, StaticItems, LogsButton, DebugMenuButton, CloseButton, CopyAccountIdButton,
               PlayAutomationButton, logsConsole, SessionLog, SubMenu, SubMenuButton, automatedPlay, UnitTesting));
}

void DebugInfo::Init(const Ref<ICasinoModel>& casinoModel) {
  SubMenu->SetActive(false);
  SubMenuButton->Owner().SetActive(false);
  SubMenuButton->ClickEvent.Add(this, &DebugInfo::DebugButtonClickHandler);
  LogsButton->ClickEvent.Add(this, &DebugInfo::OnLogsButtonClicked);
  logsConsole->Init();
  logsConsole->Owner().SetActive(false);
  // The pattern is also the first button, so AddMenuItem copies it only from the second entry on.
  buttonList = {SubMenuButton};
  if (CloseButton) CloseButton->ClickEvent.Add(this, &DebugInfo::CloseButtonClickHandler);
  if (CopyAccountIdButton) {
    CopyAccountIdButton->SetData("Copy Account Id", "AccountId");
    CopyAccountIdButton->ClickEvent.Add(this, &DebugInfo::CopyAccountIdButtonClickHandler);
  }
  // The way into the menu: the id "Root" and the type "Menu" lead DebugButtonClickHandler to the
  // first page of the model.
  DebugMenuButton->SetData("Debug Menu", "Root", "Menu");
  DebugMenuButton->ClickEvent.Add(this, &DebugInfo::DebugButtonClickHandler);
  if (PlayAutomationButton) {
    PlayAutomationButton->SetData("Automate Play", "Automation");
    PlayAutomationButton->ClickEvent.Add(this, &DebugInfo::PlayAutomationButtonClickHandler);
  }
  if (UnitTesting) UnitTesting->Init();
  casino = casinoModel;
  if (!casino) return;
  debugInfoModel = casino->DebugInfoModel();
  debugInfoModel->DataUpdateEvent.Add(this, &DebugInfo::DebugInfoModelDataUpdateHandler);
  // The model may have taken in data before this panel listened, so the items are filled once by
  // hand.
  DebugInfoModelDataUpdateHandler();
}

void DebugInfo::OnCreated() { SessionLog->Owner().SetActive(false); }

void DebugInfo::OnDestroyed() {
  if (logsConsole) logsConsole->Uninit();
}

void DebugInfo::Update() {
  for (const Ref<DebugItem>& item : DynamicItems) item->SetDebugItem(debugInfoModel);
  // The click that opens a page comes with a release, too, which must not close it at once. The
  // flag is read first so that it is used up even without a release; else it would shield the page
  // from a later touch.
  if (std::exchange(shownThisFrame, false) || !Input::Released()) return;
  SubMenu->SetActive(false);
  SessionLog->Owner().SetActive(false);
}

void DebugInfo::DebugInfoModelDataUpdateHandler() {
  for (const Ref<DebugItem>& item : StaticItems) item->SetDebugItem(debugInfoModel);
}

// The buttons

// Whoever plays now: somebody else may have signed in since the panel was opened.
void DebugInfo::CopyAccountIdButtonClickHandler(IAnalyticButton&) {
  if (casino) Platform::Device::CopyToClipboard(casino->PlayerModel()->AccountId());
}

void DebugInfo::PlayAutomationButtonClickHandler(IAnalyticButton&) {
  if (automatedPlay) automatedPlay->SetActive(!automatedPlay->Active());
}

void DebugInfo::DebugButtonClickHandler(IAnalyticButton& clicked) {
  shownThisFrame = true;
  const auto& button = dynamic_cast<const DebugButton&>(clicked);
  const std::string id = button.Id();  // which goes with the page
  switch (DebugInfoModel::ConvertDebugMenuStringToDebugMenuNodeType(button.Type())) {
    case DebugMenuNodeType::Menu:
      if (id == "Log") return ShowSessionLog();
      if (debugInfoModel) ShowMenu(std::vector(*debugInfoModel->GetDebugMenuPage(id).Children));
      return;
    case DebugMenuNodeType::Data:
      Platform::Device::OpenLink(id);
      return ClearCurrentMenu();
    case DebugMenuNodeType::Command:
      OnSendCommand(id);
      return ClearCurrentMenu();
  }
}

// The menu

void DebugInfo::ShowMenu(const std::vector<DebugMenuNodeData>& nodes) {
  SessionLog->Owner().SetActive(false);
  ClearCurrentMenu();
  for (size_t i = 0; i < nodes.size(); ++i) {
    AddMenuItem(i).SetData(nodes[i].Label, nodes[i].Id, std::string(NameOf(nodes[i].Type)));
  }
  SubMenu->SetActive(true);
}

DebugButton& DebugInfo::AddMenuItem(size_t index) {
  // Buttons are kept and used again: a page of 5 entries leaves 5, and one of 3 after it fills the
  // first 3 while the others stay hidden. The index may be at most the count so far, which
  // ShowMenu ensures by counting up from 0.
  if (index == buttonList.size()) {
    DebugButton* const added = SubMenuButton->Owner().Copy(*SubMenu).Get<DebugButton>();
    added->ClickEvent.Add(this, &DebugInfo::DebugButtonClickHandler);
    buttonList.push_back(added);
  }
  buttonList[index]->Owner().SetActive(true);
  return *buttonList[index];
}

void DebugInfo::ClearCurrentMenu() {
  for (const Ref<DebugButton>& button : buttonList) {
    button->SetData("", "");
    button->Owner().SetActive(false);
  }
}

void DebugInfo::ShowSessionLog() {
  SubMenu->SetActive(false);
  SessionLog->Owner().SetActive(true);
}

}  // namespace Vorq::Casino::Debug
